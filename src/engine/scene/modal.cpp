/*
 * Sets the page's touch rule and lays a shade, if dim is positive, lowest.
 */
#include "engine/draw/sprite.h"

#include <limits>

namespace eng {

Modal::Modal(int priority, int dim) {
  takeTouches({.priority = priority, .swallow = true, .leads = true});
  if (dim > 0) add(shade(black, dim), std::numeric_limits<int>::min());
}

} // namespace eng
