/*
 * Makes a sample row for list pages whose content follows from its index alone, so a list can drop
 * a row and ask for it again without a visible change.
 */
#pragma once
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/hero_card.h"
#include "ui/table_cell.h"

// A row as most lists have it: a picture, texts and a button.
inline eng::Ref<LTableViewCell> heroRow(int index) {
  constexpr int heroes[] = {1031221, 1031222, 1031223, 1028124, 1028125, 1041236, 1002114};
  auto row = LTableViewCell::create("blacksmith_cell_bg.png");
  // Seven heroes and ten values of the second number share no factor, so a pair comes back after
  // 70 rows: index 9 gives heroes[2] with 9, index 16 gives heroes[2] with 6.
  put(row.get(), LHearCard::createHead(heroes[index % 7], index % 10), {.at = DP(34, 33), .scale = .8f});
  put(row.get(), eng::text(eng::fmt("Hero %d", index + 1), D(13)), {.at = DP(110, 42)});
  put(row.get(), eng::text(eng::fmt("Level %d", index * 3), D(10), {.color = {252, 184, 0}}), {.at = DP(110, 22)});
  put(row.get(), captioned("T-009", DS(64, 34)), {.at = DP(200, 33)});
  return row;
}
