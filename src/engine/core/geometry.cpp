/*
 * Does the rectangle and affine transform arithmetic too long for inline code. Boxes are a lower
 * corner plus a size, so the methods work on edges and turn them back into sizes at the end. An
 * inverse depends on the determinant test, which runs first.
 */
#include "engine/core/geometry.h"

#include <algorithm>
#include <cmath>

namespace eng {

Rect Rect::joined(Rect other) const {
  float left = std::min(x, other.x), bottom = std::min(y, other.y);
  return {left, bottom, std::max(x + w, other.x + other.w) - left, std::max(y + h, other.y + other.h) - bottom};
}

Rect Rect::cut(Rect other) const {
  float left = std::max(x, other.x), bottom = std::max(y, other.y);
  float width = std::min(x + w, other.x + other.w) - left, height = std::min(y + h, other.y + other.h) - bottom;
  // Boxes that merely touch share no area: x from 0 to 2 and from 2 to 5 gives width 0, hence an
  // empty box.
  return width <= 0 || height <= 0 ? Rect{left, bottom, 0, 0} : Rect{left, bottom, width, height};
}

float Angle::reduced(float degrees) { return std::isfinite(degrees) ? std::fmod(degrees, 360.f) : 0; }

Rect Transform::operator()(Rect box) const {
  Vec corners[] = {(*this)(Vec{box.x, box.y}), (*this)(Vec{box.x + box.w, box.y}), (*this)(Vec{box.x, box.y + box.h}),
                   (*this)(Vec{box.x + box.w, box.y + box.h})};
  auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return {left, bottom, right - left, top - bottom};
}

bool Transform::invertible() const {
  // Products of two floats are exact in double, so only the subtraction can round.
  double determinant = double(a) * d - double(b) * c;
  return std::abs(determinant) > 1e-12;
}

Transform Transform::inverse() const {
  if (!invertible()) return {0, 0, 0, 0, -1e9f, -1e9f};
  double k = 1 / (double(a) * d - double(b) * c);
  // The offset is the inverted matrix applied to the negated translation: for x' = 2x + 10 it
  // gives x = 0.5x' - 5.
  return {float(d * k),
          float(-b * k),
          float(-c * k),
          float(a * k),
          float((double(c) * ty - double(d) * tx) * k),
          float((double(b) * tx - double(a) * ty) * k)};
}

} // namespace eng
