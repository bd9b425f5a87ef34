/*
 * Lays a badge at the left edge of a plate and the level right of its middle, in smaller digits
 * from 100 on.
 */
#include "ui/level_plate.h"

#include "engine/core/text.h"
#include "engine/draw/sprite.h"
#include "engine/text/digits.h"
#include "support/layout.h"

using namespace eng;

Ref<Node> levelPlate(int level, std::string_view name) {
  auto plate = slice(name, DS(34, 13));
  put(plate.get(), picture("grade_badge.png"), {.at = {D(1), plate->middle().y}, .anchor = {0, .5f}});
  put(plate.get(), digits(fmt("%d", level), "other/lv_number.png", DS(10, 13.5f)),
      {.at = plate->middle() + DP(7, 0), .anchor = {.5f, .5f}, .scale = level > 99 ? .6f : .8f});
  return plate;
}
