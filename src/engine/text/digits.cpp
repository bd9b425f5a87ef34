/*
 * Draws a text by cutting one cell out of a picture for each character and setting the cells side
 * by side. Text and cell size together give the node's size, so a change of either ends in
 * setText.
 */
#include "engine/text/digits.h"

#include "engine/core/clock.h"
#include "engine/core/text.h"

#include <cmath>

namespace eng {

Digits::Digits(std::string_view text, std::string_view picture, Size cell, char first) : text_(text) {
  setTintable(true);
  setPicture(picture, cell, first);
}

void Digits::setText(std::string_view text) {
  text_ = text;
  setSize({cell_.w * float(chars(text)), cell_.h});
}

void Digits::setPicture(std::string_view picture, Size cell, char first) {
  frame_ = findPicture(picture);
  if (!frame_) log("text", Warning, "no picture %s", picture);
  cell_ = {std::floor(cell.w), std::floor(cell.h)};
  first_ = first;
  // The size depends on the new cell. A copy is passed so that text_ is not assigned from a view
  // of itself.
  setText(std::string(text_));
}

// Characters outside the picture take a cell and draw nothing.
void Digits::draw(Painter& painter) {
  // Cells below 1 were rounded down to 0 and would divide by zero in the next line.
  if (!frame_ || cell_.w < 1 || cell_.h < 1) return;
  int columns = int(frame_->full.w / cell_.w), rows = int(frame_->full.h / cell_.h);
  float x = 0;
  for (std::string_view rest = text_; !rest.empty(); x += cell_.w) {
    // With first '0' the character '7' gives cell 7; in a picture of 4 columns that is column 3 of
    // row 1.
    int cell = int(nextChar(rest)) - first_;
    if (cell >= 0 && cell < columns * rows)
      paint(painter, *frame_, {float(cell % columns) * cell_.w, float(cell / columns) * cell_.h, cell_.w, cell_.h},
            {x, 0, cell_.w, cell_.h}, blend_);
  }
}

Ref<Digits> digits(std::string_view text, std::string_view picture, Size cell, char first) {
  return make<Digits>(text, picture, cell, first);
}

} // namespace eng
