#pragma once
// Pictures of glyphs, drawn once and gathered in few textures, so that many labels go out in few calls.
#include "engine/draw/texture.h"
#include "engine/text/faces.h"

namespace eng {

struct GlyphPicture {
  Ref<Texture> sheet; // none for blanks
  Rect area;          // in the sheet, from its upper left, in pixels
  Vec corner;         // of the lower left from the pen, in pixels
};
// pixels is the font size, shift moves the glyph to the right by so many quarters of a pixel.
GlyphPicture glyphPicture(faces::Face& face, uint32_t glyph, float pixels, int shift);
void forgetGlyphs(); // labels keep those that they show

} // namespace eng
