/*
 * Sets copies of one picture at multiples of the pitch; a count of zero or less gives an empty
 * node.
 */
#include "ui/mark_row.h"

#include <algorithm>

using namespace eng;

Ref<Node> markRow(const std::string& name, int marks, float pitch, float scale) {
  auto row = make<Node>();
  for (int i = 0; i < std::min(marks, 10); i++)
    put(row.get(), picture(name), {.at = {pitch * float(i), 0}, .scale = scale});
  return row;
}
