/*
 * Builds the list as a heading with a button for each partner, and reports a choice by its index
 * through the callback. It does not close itself: whoever is told must remove it.
 */
#include "chat/recent_board.h"

#include "data/texts.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/moving_label.h"

using namespace eng;

KRecentBoard::KRecentBoard(const std::deque<KRecentChatPlayerInfo>& partners, Call<void(int)> chosen)
    : chosen_(chosen) {
  const float width = D(210), row = D(30), margin = D(10);
  // No partners still leave room for one blank row. Three partners make four rows with the
  // heading, 120 units high.
  const auto rows = float(std::max<size_t>(partners.size(), 1));
  ground_ = put(this, slice("center_duihao_box.png", {width, (rows + 1) * row}), {.anchor = {0, 1}, .opacity = 235});
  put(this, text(words("B-685"), D(13)), {.at = {margin, -row / 2}, .anchor = {0, .5f}});
  for (int i = 0; i < int(partners.size()); i++) {
    auto* button = put(this, LMenu::create(Size{width, row}), {.at = {0, -row * float(i + 1)}, .anchor = {0, 1}});
    button->setTarget([=] { chosen(i); });
    put(button, fittedName(partners[size_t(i)].nickName, D(13), width - 2 * margin),
        {.at = {margin, row / 2}, .anchor = {0, .5f}, .color = Color{251, 216, 73}});
  }
  takeTouches({.priority = -130, .swallow = true, .leads = true});
}

// A tap on the ground beside a button reports nothing, so the list stays open.
bool KRecentBoard::ccTouchBegan(const Touch& touch) {
  if (!ground_->hit(touch.at)) chosen_(-1);
  return true;
}
