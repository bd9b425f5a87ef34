/*
 * Lays out reward icons side by side in a strip that scrolls when they don't fit. The constructor
 * works out the slots, addIcon() fills one with a button, an icon and its caption, and
 * showArrows() follows the scrolling. The buttons also keep iconTouched_, by which a surrounding
 * row tells a tap on an icon from one on itself.
 */
#include "ui/reward_board.h"

#include "engine/core/text.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/reward_icon.h"

#include <cmath>

using namespace eng;

void KScrollViewLayer::ccTouchMoved(const Touch& touch) {
  const Vec way = fromWorld(touch.at) - fromWorld(touch.before);
  // A locked strip ignores a move of (3, 10) but follows one of (10, 3). lastPoint still moves
  // along, or the next sideways move would jump by the distance left out.
  if (getGestureLockState() && std::abs(way.x) < std::abs(way.y)) lastPoint = fromWorld(touch.at);
  else Scroll::ccTouchMoved(touch);
}

static std::string countOf(const YDropNode& reward, const TDropIcon& icon) {
  return fmt("%sx%d", reward.getDropType() == DropBossRank ? icon.getIconName() : "", reward.getDropThingCount());
}

RewardBoard::RewardBoard(const std::vector<Ref<YDropNode>>& rewards, float width,
                         const std::vector<std::string>& captions)
    : Slice(nullptr) {
  setPicture("rewards_background.png");
  if (width) setSize({width, size().h});
  const Size view{size().w - D(28), size().h - D(8)};
  // Whole icons share the view evenly: D(140) has room for three of D(43), so each slot becomes
  // about D(46.7). A given width must leave room for at least one, that is D(71).
  const int inView = int(view.w / D(43));
  auto strip = make<KScrollViewLayer>(view);
  strip->setGestureLockState(true);
  strip_ = put(this, strip, {.at = {(size().w - view.w) / 2, (size().h - view.h) / 2 - D(2)}});

  const float slot = view.w / float(inView);
  int icons = 0;
  for (size_t i = 0; i < rewards.size(); i++)
    if (auto icon = TDropIcon::createWithInfo(rewards[i]))
      addIcon(icon, i < captions.size() ? captions[i] : countOf(*rewards[i], *icon),
              {slot * (float(icons++) + .5f), view.h / 2 + D(4)}, slot - D(2));
  strip_->setContentSize({slot * float(icons), view.h});
  strip_->draggable = icons > inView;
  // Without arrows onScroll stays unset, so showArrows() doesn't meet null pointers.
  if (icons <= inView) return;

  left_ = put(this, make<Sprite>());
  right_ = put(this, make<Sprite>());
  right_->flip(true, false);
  strip_->onScroll = {this, &RewardBoard::showArrows};
  // Gives the arrows their pictures, and with them the width that the next lines need.
  showArrows();
  const float side = D(2) + left_->size().w / 2;
  left_->setAt({side, size().h / 2});
  right_->setAt({size().w - side, size().h / 2});
}

void RewardBoard::addIcon(Ref<TDropIcon> icon, std::string_view caption, Vec at, float room) {
  const auto& reward = icon->getDropNode();
  const float scale = reward->getDropType() == DropBossRank ? 1 : .7f;
  // The caption is a child of the icon and shrinks with it, so its room is divided by the scale:
  // at .7, D(44.7) becomes about D(63.8).
  put(icon.get(), fitted(caption, D(13), {room / scale, D(20)}, {.color = {252, 184, 0}}),
      {.at = {icon->size().w / 2, -D(7)}});

  auto* button = put(strip_->content(), LButton::create(icon->size()), {.at = at});
  auto drag = [this](LButton* button) { // describes nothing
    button->setTouchClick(false);
    iconTouched_ = false;
  };
  auto end = [this] { after("touched", 0, [this] { iconTouched_ = false; }); }; // the row may hear of it later
  button->setTarget(
      this, [this] { iconTouched_ = true; }, TouchBegin);
  button->setTarget(this, drag, TouchMoved);
  button->setTarget(this, end, TouchUpSide);
  // The lambda holds its own reference to the reward.
  button->setTarget([reward] { reward->addAwardDetail(); });
  put(button, icon, {.at = icon->middle(), .scale = scale});
}

// The offset is 0 at the left end and falls to minOffset() at the right one; in between both
// arrows shine.
void RewardBoard::showArrows() {
  const float x = strip_->offset().x;
  auto light = [](Sprite* arrow, bool on) { arrow->setPicture(on ? "arrow_selected.png" : "arrow_unselected.png"); };
  light(left_, x < 0);
  light(right_, x > strip_->minOffset().x);
}
