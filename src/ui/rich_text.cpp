/*
 * Cuts a text into plain and marked pieces and sets them side by side as labels. takeMarked()
 * reads one mark, cut() applies it along the whole text, and the public functions work on the
 * pieces: they show them, measure them or join them without marks. Pieces are views into the
 * caller's text, which has to outlive them.
 */
#include "ui/rich_text.h"

#include "engine/core/text.h"
#include "engine/text/label.h"
#include "support/layout.h"

#include <algorithm>
#include <cctype>
#include <optional>
#include <vector>

using namespace eng;

namespace {

struct Piece {
  std::string_view text;
  std::optional<Color> color{};
  bool number = false;
};

// Takes "text/red/green/blue/" off the front.
std::optional<Piece> takeMarked(std::string_view& from) {
  // Works on a copy, so from stays untouched when the mark turns out to be none.
  std::string_view fields[4], rest = from;
  for (auto& field : fields) {
    const size_t end = rest.find('/');
    if (end == std::string_view::npos) return {};
    field = rest.substr(0, end);
    rest.remove_prefix(end + 1);
  }
  uint8_t channels[3];
  for (int i = 0; i < 3; i++) {
    const auto digit = fields[i + 1].find_first_not_of(" +");
    // Each channel has to begin with a digit after blanks or plus signs, so -5 or a word makes the
    // whole mark plain text. Values above 255 are capped: 300 becomes 255.
    if (digit == std::string_view::npos || !std::isdigit(uint8_t(fields[i + 1][digit]))) return {};
    channels[i] = uint8_t(std::min(toInt(fields[i + 1]), 255));
  }
  from = rest;
  return Piece{fields[0], Color{channels[0], channels[1], channels[2]}};
}

// Plain and marked pieces in turn, plain ones at both ends, though they may be empty.
std::vector<Piece> cut(std::string_view text) {
  std::vector<Piece> pieces;
  for (size_t mark = text.find_first_of("#@"); mark != std::string_view::npos; mark = text.find_first_of("#@", mark)) {
    std::string_view rest = text.substr(mark + 1);
    if (auto marked = takeMarked(rest)) {
      marked->number = text[mark] == '#';
      pieces.push_back({text.substr(0, mark)});
      pieces.push_back(*marked);
      // "Win #50/255/200/0/ gold" has given "Win " and 50 by now, and the search starts afresh in
      // " gold".
      text = rest;
      mark = 0;
    } else {
      // Not a mark: the character stays in the plain text, and the search goes on behind it.
      mark++;
    }
  }
  // Added even when empty, so there is at least one piece and showRetSize has a last label to tag.
  pieces.push_back({text});
  return pieces;
}

} // namespace

Size FuctionSet::showRetSize(std::string_view text, Vec at, Node* node, float fontSize, int tag, Color plain) {
  Size row;
  Label* last = nullptr;
  for (auto& piece : cut(text)) {
    last = put(node, eng::text(piece.text, D(fontSize)),
               {.at = at + Vec{row.w, 0}, .anchor = {0, .5f}, .color = piece.color.value_or(plain)});
    // Each label starts where the one before ended: widths of 30, 16 and 40 put them at 0, 30 and
    // 46, and the line is 86 wide. The height is that of the tallest.
    row = {row.w + last->size().w, std::max(row.h, last->size().h)};
  }
  if (tag) last->setTag(tag);
  return row;
}

int FuctionSet::show(std::string_view text, Vec at, Node* node, float fontSize, int tag) {
  showRetSize(text, at, node, fontSize, tag);
  int number = 0;
  for (auto& piece : cut(text))
    if (piece.number) number = toInt(piece.text);
  return number;
}

Size FuctionSet::getRetSize(std::string_view text, float fontSize) {
  // Lays the text out in a node that is thrown away after measuring.
  return showRetSize(text, {}, make<Node>().get(), fontSize);
}

std::string FuctionSet::getStr(std::string_view text) {
  std::string plain;
  for (auto& piece : cut(text)) plain += piece.text;
  return plain;
}
