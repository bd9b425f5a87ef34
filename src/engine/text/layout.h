#pragma once
// Breaks a text into lines and places their glyphs. Needs no graphics.
#include "engine/text/faces.h"
#include "engine/text/label.h"

namespace eng {

struct Layout {
  struct Glyph {
    faces::Face* face;
    uint32_t number;
    Vec pen; // on the base line, from the lower left of the size
  };
  Size size;
  std::vector<Glyph> glyphs;
};
Layout layOut(std::string_view text, float fontSize, const Style& style);

} // namespace eng
