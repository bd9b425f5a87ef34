/*
 * Turns a label into a field for typed text, with at most one field holding the keyboard at a
 * time. The file-wide pointer names that field; open and close move it after asking the owner,
 * with hooks called around each change. Typed pieces and deletions also pass the owner before
 * setText and edited.
 */
#include "engine/text/field.h"

#include "engine/app/app.h"
#include "engine/core/text.h"

namespace eng {
namespace {
TextField* withKeyboard = nullptr;
} // namespace

TextField::TextField(std::string_view placeholder, float fontSize, Style style)
    : Label("", fontSize, std::move(style)), placeholder_(placeholder) {
  // While Label's constructor ran, shown() was still Label's own, so the placeholder is laid out
  // only here.
  TextField::layOutAnew();
}

TextField::~TextField() {
  if (isOpen()) hideKeyboard();
}

TextField* TextField::current() { return withKeyboard; }

void TextField::setPlaceholder(std::string_view placeholder, Color color) {
  placeholder_ = placeholder;
  placeholderColor_ = color;
  if (text().empty()) layOutAnew();
}

void TextField::setMask(bool password) {
  mask_ = password;
  layOutAnew();
}

std::string TextField::shown() const {
  if (text().empty()) return placeholder_;
  if (!mask_) return text();
  std::string dots;
  for (size_t i = chars(text()); i > 0; i--) dots += "•";
  return dots;
}

Color TextField::ink(const Painter& painter) const { return text().empty() ? placeholderColor_ : painter.color(); }

template <class... A> bool TextField::refused(bool (TextFieldOwner::*question)(TextField&, A...), A... about) {
  // Without an owner this stays false, and nothing is refused.
  bool answer = false;
  owner_.each([&](TextFieldOwner& owner) { answer = (owner.*question)(*this, about...); });
  return answer;
}

void TextField::open() {
  Ref<TextField> self(this);
  if (isOpen() || refused(&TextFieldOwner::refuseOpen)) return;
  if (withKeyboard) withKeyboard->close();
  if (withKeyboard) return; // it refuses, or another one was opened meanwhile
  withKeyboard = this;
  keyboardWillShow();
  platform().showKeyboard(true, keyboard_);
  keyboardDidShow();
}

void TextField::close() {
  Ref<TextField> self(this);
  // Asked twice, as the owner may close the field while answering, and the hooks would run again.
  if (isOpen() && !refused(&TextFieldOwner::refuseClose) && isOpen()) hideKeyboard();
}

void TextField::hideKeyboard() {
  keyboardWillHide();
  // Cleared between the hooks: the first still finds the field open, the second may open another.
  withKeyboard = nullptr;
  platform().showKeyboard(false, keyboard_);
  keyboardDidHide();
}

void TextField::onExit() {
  if (isOpen()) {
    refused(&TextFieldOwner::refuseClose);
    if (isOpen()) hideKeyboard();
  }
  Label::onExit();
}

bool TextField::append(std::string_view piece) {
  if (refused<std::string_view>(&TextFieldOwner::refuseInsert, piece)) return false;
  setText(text() + std::string(piece));
  edited();
  return true;
}

void TextField::insert(std::string_view given) {
  Ref<TextField> self(this);
  size_t end = given.find('\n');
  std::string piece(given.substr(0, end));
  // With 12 bytes present and bytes at 10, the room of -2 becomes 0; cast unclamped, it would be
  // huge.
  if (bytes > 0) piece = cutBytes(piece, size_t(std::max(0, bytes - int(text().size()))));
  // Counted before the piece: at limit 5, four characters plus a piece of three give seven.
  bool full = limit > 0 && chars(text()) >= size_t(limit);
  if (!piece.empty() && !full) append(piece);
  // Of "ab\ncd", "ab" is appended and "cd" dropped.
  if (end == std::string_view::npos || refused<std::string_view>(&TextFieldOwner::refuseInsert, "\n")) return;
  returned();
  close();
}

void TextField::erase() {
  if (text().empty()) return;
  Ref<TextField> self(this);
  size_t kept = cutBytes(text(), text().size() - 1).size();
  std::string last = text().substr(kept);
  if (refused<std::string_view>(&TextFieldOwner::refuseDelete, last)) return;
  if (text().size() > kept) setText(text().substr(0, kept)); // the owner may have shortened it already
  edited();
}

} // namespace eng
