#pragma once
// The shipped faces: a regular and a bold one, each with fall-backs for the characters that it lacks.
#include "engine/core/geometry.h"

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vector>

namespace eng::faces {

class Face;

// One glyph of a shaped line. Lengths are shares of the font size.
struct Glyph {
  Face* face;      // none when no face could be read: takes its room, draws nothing
  uint32_t number; // in its face
  Vec offset;      // from the pen
  float advance;
  size_t from; // first byte of its character; glyphs of one character stay together
};

// Places the glyphs of one line of text, left to right, kerned, and marks over their letters.
std::vector<Glyph> shape(std::string_view line, bool bold);
bool isBold(std::string_view fontName); // "Helvetica-Bold", "Avenir-Black"; every other name means the regular face

// The share of the font size above and below the base line; the same for all texts, whatever they are written in.
inline constexpr float ascent = 0.98f, lineHeight = 1.2f;

// How much of each pixel a glyph covers, highest row first.
struct Coverage {
  int w = 0, h = 0;
  int left = 0, top = 0; // of the upper left corner from the pen, in pixels; top counts upwards
  std::vector<uint8_t> bytes;
};
// shift moves the glyph to the right by so many quarters of a pixel.
Coverage draw(Face& face, uint32_t glyph, float pixels, int shift);

} // namespace eng::faces
