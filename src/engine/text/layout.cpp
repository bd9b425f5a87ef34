#include "engine/text/layout.h"

#include "engine/core/text.h"
#include "engine/text/thai.h"

#include <algorithm>
#include <cmath>

namespace eng {
namespace {

constexpr float hair = 0.01f; // sums of widths may be off by so much

// A character with all its marks: no line is broken inside of it.
struct Piece {
  size_t glyph; // its first one
  float width;
  char32_t character;
  bool word; // a Thai one begins here
  bool blank() const { return character == ' ' || character == 0x3000 || character == 0x200B; }
};

struct Line {
  std::vector<faces::Glyph> glyphs;
  float width;
};

bool isIdeograph(char32_t c) {
  return (c >= 0x2E80 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFE30 && c < 0xFFE7) || c >= 0x20000;
}

// Signs that stay with what stands before or behind them, in foreign texts between ideographs, too.
bool closes(char32_t c) {
  return std::u32string_view(U",.:;!?%)]}’”…·、。，．：；！？％）］｝〉》」』】〕ๆฯ").find(c) !=
         std::u32string_view::npos;
}
bool opens(char32_t c) { return std::u32string_view(U"([{‘“（［｛〈《「『【〔").find(c) != std::u32string_view::npos; }

bool mayBreak(const Piece& before, const Piece& after) {
  if (before.blank() || after.blank()) return !after.blank();
  if (opens(before.character) || closes(after.character)) return false;
  return after.word || isIdeograph(before.character) || isIdeograph(after.character);
}

std::vector<Piece> cutPieces(std::string_view paragraph, const std::vector<faces::Glyph>& glyphs, float fontSize) {
  std::vector<Piece> pieces;
  const auto thai = thaiWords(paragraph);
  for (size_t i = 0; i < glyphs.size(); i++) {
    if (i == 0 || glyphs[i].from != glyphs[i - 1].from) {
      auto rest = paragraph.substr(glyphs[i].from);
      pieces.push_back({i, 0, nextChar(rest), std::binary_search(thai.begin(), thai.end(), glyphs[i].from)});
    }
    pieces.back().width += glyphs[i].advance * fontSize;
  }
  return pieces;
}

// Breaks at blanks, beside ideographs, between Thai words, and inside a word only when it is wider than the room.
// Blanks at a break hang over.
void addLines(std::string_view paragraph, bool bold, float fontSize, float room, std::vector<Line>& lines) {
  auto glyphs = faces::shape(paragraph, bold);
  auto pieces = cutPieces(paragraph, glyphs, fontSize);
  size_t from = 0, chance = 0;
  auto widthTo = [&](size_t to) {
    float width = 0;
    for (size_t i = from; i < to; i++) width += pieces[i].width;
    return width;
  };
  auto finish = [&](size_t to) {
    size_t solid = to;
    while (solid > from && pieces[solid - 1].blank()) solid--;
    float width = widthTo(solid);
    if (to == pieces.size()) width = room > 0 ? std::max(width, std::min(widthTo(to), room)) : widthTo(to);
    auto at = [&](size_t piece) {
      return glyphs.begin() + (piece < pieces.size() ? pieces[piece].glyph : glyphs.size());
    };
    lines.push_back({{at(from), at(to)}, width});
    from = to;
  };
  float width = 0;
  for (size_t i = 0; i < pieces.size(); i++) {
    const Piece& piece = pieces[i];
    if (i > 0 && mayBreak(pieces[i - 1], piece)) chance = i;
    while (room > 0 && !piece.blank() && i > from && width + piece.width > room + hair) {
      finish(chance > from ? chance : i);
      width = widthTo(i);
    }
    width += piece.width;
  }
  finish(pieces.size());
}

// Whole points, so that neighbours placed by a size stand on whole points too.
float whole(float length) { return std::ceil(length - hair); }

} // namespace

Layout layOut(std::string_view given, float fontSize, const Style& style) {
  fontSize = fontSize > 0 ? std::min(fontSize, 1000.f) : 0;
  std::string printable(given);
  std::replace(printable.begin(), printable.end(), '\t', ' ');
  std::erase_if(printable, [](char c) { return c >= 0 && c < ' ' && c != '\n'; });
  std::string_view text = printable;
  std::vector<Line> lines;
  for (size_t end = 0; end != std::string_view::npos;) {
    end = text.find('\n');
    addLines(text.substr(0, end), faces::isBold(style.font), fontSize, style.box.w, lines);
    if (end != std::string_view::npos) text.remove_prefix(end + 1);
  }

  Layout result;
  float lineHeight = whole(fontSize * faces::lineHeight), widest = 0;
  for (auto& line : lines) widest = std::max(widest, line.width);
  result.size = {style.box.w > 0 ? style.box.w : whole(widest),
                 style.box.h > 0 ? style.box.h : lineHeight * float(lines.size())};

  // Lines that lie outside the box by more than half are left out; the first one always shows.
  size_t shown = lines.size();
  if (style.box.h > 0 && lineHeight > 0)
    shown = std::min(shown, size_t(std::max(1.f, std::floor(style.box.h / lineHeight + 0.5f))));
  float slack = result.size.h - lineHeight * float(shown);
  float top = result.size.h - (style.valign == VAlign::Top ? 0 : style.valign == VAlign::Centre ? slack / 2 : slack);
  for (size_t i = 0; i < shown; i++) {
    float free = result.size.w - lines[i].width;
    float left = style.align == Align::Left ? 0 : style.align == Align::Centre ? free / 2 : free;
    Vec pen{left, top - lineHeight * float(i) - faces::ascent * fontSize};
    for (auto& glyph : lines[i].glyphs) {
      result.glyphs.push_back({glyph.face, glyph.number, pen + glyph.offset * fontSize});
      pen.x += glyph.advance * fontSize;
    }
  }
  return result;
}

Size measure(std::string_view text, std::string_view font, float fontSize, float width) {
  return layOut(text, fontSize, {.font = std::string(font), .box = {width, 0}}).size;
}

} // namespace eng
