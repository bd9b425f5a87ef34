/*
 * Draws a panel with rewards below each other, as high as their number needs. Up to three stand
 * directly on it; more go into a list that scrolls. For a place where nothing can scroll,
 * firstThree() makes a second panel from the start of the same rewards.
 */
#include "tower/rewards.h"

#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "support/layout.h"
#include "ui/column.h"
#include "ui/reward_icon.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

static constexpr size_t most = 3; // without scrolling

// Null for a reward that has no icon; columnOf() then leaves its row out.
static Ref<Node> rowOf(const Ref<YDropNode>& reward) {
  auto icon = TDropIcon::createWithInfo(reward);
  if (!icon) return nullptr;
  auto row = make<Node>();
  row->setSize({D(165), icon->size().h});
  put(row.get(), icon, {.at = {D(2), row->size().h / 2}, .anchor = {0, .5f}});
  put(row.get(),
      digits(fmt(":%d", reward->getDropThingCount()), "other/push_tower_today_addtion_number.png", DS(11, 15)),
      {.at = {row->size().w / 2 - D(10), row->size().h / 2}, .anchor = {0, .5f}});
  return row;
}

static Ref<Node> columnOf(const std::vector<Ref<YDropNode>>& rewards) {
  std::vector<Ref<Node>> rows;
  for (auto& reward : rewards)
    if (auto row = rowOf(reward)) rows.push_back(row);
  return TViewNode::createWithInfo(rows, TNodeAlignmentCenter, 5);
}

TPushTowerAwardView::TPushTowerAwardView(std::vector<Ref<YDropNode>> rewards) : rewards_(std::move(rewards)) {
  // By the number of rewards, from none to four; the last height serves for all larger numbers, as
  // the list scrolls then.
  constexpr float heights[]{200, 200, 240, 305, 310};
  auto face = slice("other/award_alert_view.png");
  const Size drawn = face->size();
  // Only a strip one unit high is stretched, so the rest of the picture keeps its shape at each
  // height.
  face->setStretch({0, drawn.h / 2 - D(10), drawn.w, 1});
  face->setSize({drawn.w, D(heights[std::min(rewards_.size(), most + 1)])});
  setSize(face->size());
  Node* ground = put(this, face, {.at = middle()});
  put(ground, picture("messge_box_menu_title_reward.png"), {.at = {size().w / 2, size().h - D(44)}});

  auto column = columnOf(rewards_);
  if (!column) return;
  if (rewards_.size() <= most) {
    put(ground, column, {.at = {size().w / 2, D(40)}, .anchor = {.5f, 0}});
    return;
  }
  auto* list = put(this, LTableView::create(D(190)), {.at = {size().w / 2 - D(90), D(35)}});
  list->setSize(DS(180, 190));
  list->setIndicatorPointOff(-D(7));
  // The whole column is a single row of the list. It is built anew from a copy of the rewards
  // whenever the list wants the row.
  list->setRows([] { return 1; },
                [rewards = rewards_](int) {
                  auto column = columnOf(rewards);
                  auto row = LTableViewCell::create(column->size());
                  row->setTouchEnabled(false);
                  put(row.get(), column, {.at = row->middle(), .anchor = {.5f, .5f}});
                  return row;
                });
}

// Null when nothing scrolls, as the panel itself will do then. The new one has exactly three, so
// it has no list, and takes over the anchor to lie in the same way.
Ref<Node> TPushTowerAwardView::firstThree() const {
  if (rewards_.size() <= most) return nullptr;
  auto three = make<TPushTowerAwardView>(std::vector(rewards_.begin(), rewards_.begin() + most));
  three->setAnchor(anchor());
  return three;
}
