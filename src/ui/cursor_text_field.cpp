/*
 * Keeps a text broken into lines that fit the box, with a blinking cursor behind its end. Typed
 * characters are tested one by one against the character limit and the height of the box before
 * they are appended. setText() breaks whatever it is given and then moves the cursor. The listener
 * hears of typed and erased text and of the keyboard.
 */
#include "ui/cursor_text_field.h"

#include "engine/core/text.h"

#include <algorithm>

using namespace eng;

// Without a break rfind() gives npos, and npos + 1 is 0: the whole text is the last line.
static std::string_view lastLine(std::string_view text) { return text.substr(text.rfind('\n') + 1); }
static size_t breaks(std::string_view text) { return size_t(std::count(text.begin(), text.end(), '\n')); }

NCursorTextField::NCursorTextField(std::string_view placeholder, float fontSize, Size box, std::string font)
    : TextField(placeholder, fontSize, {.font = font, .box = box, .align = Align::Left}),
      lineHeight_(measure("d", font, fontSize).h),
      cursor_(put(this, shade(white, 255, {2, fontSize}), {.hidden = true})) {
  limit = 100;
  takeTouches({.priority = -130});
  cursor_->run(forever(seq(fadeOut(.25f), fadeIn(.25f))));
  moveCursor();
}

// Where the line would be broken for a further character: before a word of letters, else at its end.
static size_t breakOf(std::string_view line) {
  // For "hello wor" this is 6, so "wor" moves down as a whole. Without a space it is 0, and the
  // line is broken at its end.
  const size_t word = line.rfind(' ') + 1;
  const bool letters = std::all_of(line.begin() + ptrdiff_t(word), line.end(), [](uint8_t byte) { return byte < 128; });
  return letters && word ? word : line.size();
}

// Builds the lines anew, character by character. Breaks that the text already has stay, even where
// the lines would now fit together.
std::string NCursorTextField::broken(std::string_view text) const {
  std::string lines;
  while (!text.empty()) {
    const auto character = cutChars(text, 1);
    text.remove_prefix(character.size());
    const auto line = lastLine(lines);
    // A space or a break may stand beyond the edge, so no line is broken for it. An empty line
    // takes any character, or one wider than the box would only add empty lines.
    if (!line.empty() && character != "\n" && character != " " &&
        measure(std::string(line) + std::string(character), style().font, fontSize()).w > size().w)
      lines.insert(lines.size() - line.size() + breakOf(line), "\n");
    lines += character;
  }
  return lines;
}

void NCursorTextField::setText(std::string_view text) {
  TextField::setText(broken(text));
  moveCursor();
}

void NCursorTextField::moveCursor() {
  const auto line = lastLine(text());
  const float x = line.empty() ? 0 : measure(line, style().font, fontSize()).w;
  const float bottom = size().h - lineHeight_ * float(breaks(text()) + 1);
  // Spaces at the end can make the line wider than the box; the cursor then stays at the edge.
  cursor_->setAt({std::min(x, size().w - cursor_->size().w), bottom + (lineHeight_ - cursor_->size().h) / 2});
}

void NCursorTextField::insert(std::string_view typed) {
  // A listener may let go of the field while the loop still runs.
  Ref<NCursorTextField> self(this);
  while (!typed.empty()) {
    const auto character = cutChars(typed, 1);
    typed.remove_prefix(character.size());
    // Skips only this character, since a break further on does not count towards the limit and may
    // still go in.
    if (character != "\n" && chars(text()) - breaks(text()) >= size_t(limit)) continue;
    // Counts the lines as they would become, with the breaks that this character brings about.
    const size_t lines = breaks(broken(text() + std::string(character))) + 1;
    // A full box closes the keyboard and drops the rest of the input. A single line is let in even
    // if the box is lower than it.
    if (lines > 1 && lineHeight_ * float(lines) > size().h) return close();
    if (append(character)) delegate_.tell(&NCursorTextFieldDelegate::onGTextFieldInsertText, this, character);
  }
}

void NCursorTextField::erase() {
  Ref<NCursorTextField> self(this);
  const std::string before = text();
  TextField::erase();
  // An empty text gets no shorter, so nobody is told.
  if (text().size() < before.size())
    delegate_.tell(&NCursorTextFieldDelegate::onGTextFieldDeleteBackward, this,
                   std::string_view(before).substr(text().size()));
}

void NCursorTextField::ccTouchEnded(const Touch& touch) {
  // ccTouchBegan() claims touches beside the box too, so they end here as well.
  if (hit(touch.at)) open();
  else close();
}

void NCursorTextField::keyboardDidShow() {
  cursor_->setVisible(true);
  delegate_.tell(&NCursorTextFieldDelegate::onGTextFieldAttachWithIME, this);
}

void NCursorTextField::keyboardWillHide() {
  cursor_->setVisible(false);
  delegate_.tell(&NCursorTextFieldDelegate::onGTextFieldDetachWithIME, this);
}
