/*
 * Turns touches on a layer into pressed looks and callbacks of its items. A touch that begins on
 * an item claims the menu for its finger, and moves pass the press from item to item. End, cancel,
 * disabling and leaving the scene all go through release, which resets the menu first. In press
 * mode the callback stands in for firing, and the chosen item stays the same until the end.
 */
#include "engine/widgets/menu.h"

#include <algorithm>

namespace eng {

Item::Item(Ref<Node> normal, Ref<Node> pressed, Ref<Node> disabled, Call<void(Item*)> fired)
    : fired_(std::move(fired)) {
  setAnchor({0.5f, 0.5f});
  setTintable(true);
  setPictures(std::move(normal), std::move(pressed), std::move(disabled));
}

void Item::setPictures(Ref<Node> normal, Ref<Node> pressed, Ref<Node> disabled) {
  // The new pictures are in place before the old ones go, so a node that serves again is found
  // among them and stays a child.
  auto old = std::exchange(pictures_, {std::move(normal), std::move(pressed), std::move(disabled)});
  for (auto& picture : old)
    if (picture && picture->parent() == this &&
        std::find(pictures_.begin(), pictures_.end(), picture) == pictures_.end())
      picture->remove();
  if (pictures_[0]) setSize(pictures_[0]->size());
  for (auto& picture : pictures_) {
    if (!picture) continue;
    Rect box = picture->box();
    // Centres what the picture covers, wherever its own box starts. In an item 100 wide, a box
    // from 10 with width 60 moves by (100 - 60) / 2 - 10 = 10.
    picture->setAt(picture->at() + Vec{(size().w - box.w) / 2 - box.x, (size().h - box.h) / 2 - box.y});
    if (opacity() != 255) picture->setOpacity(opacity());
    if (color() != white) picture->setColor(color());
    if (picture->parent() != this) add(picture);
  }
  show();
}

void Item::show() {
  // Disabled wins over pressed, so a press that is still down does not show on a disabled item.
  Node* shown = !enabled_ ? disabled() : down_ ? pressed() : nullptr;
  if (!shown) shown = normal();
  for (auto& picture : pictures_)
    if (picture) picture->setVisible(picture == shown);
}

void Item::enable(bool enabled) {
  enabled_ = enabled;
  show();
}

void Item::press(bool down) {
  down_ = down;
  show();
}

void Item::fire() { fired_(this); }

void Item::setOpacity(int opacity) {
  Node::setOpacity(opacity);
  for (auto& picture : pictures_)
    if (picture) picture->setOpacity(opacity);
}

void Item::setColor(Color color) {
  Node::setColor(color);
  for (auto& picture : pictures_)
    if (picture) picture->setColor(color);
}

Ref<Item> item(Ref<Node> normal, Ref<Node> pressed, Call<void(Item*)> fired) {
  return make<Item>(std::move(normal), std::move(pressed), nullptr, std::move(fired));
}
Ref<Item> item(Ref<Node> normal, Ref<Node> pressed, Ref<Node> disabled, Call<void(Item*)> fired) {
  return make<Item>(std::move(normal), std::move(pressed), std::move(disabled), std::move(fired));
}

Menu::Menu() { takeTouches({.priority = -128, .swallow = true}); }

void Menu::enable(bool enabled) {
  enabled_ = enabled;
  if (!enabled) release(false);
}

Item* Menu::itemAt(Vec world) {
  for (int i = count(); i-- > 0;)
    if (auto* item = as<Item>(childAt(i)); item && item->enabled() && item->hit(world)) return item;
  return nullptr;
}

bool Menu::ccTouchBegan(const Touch& touch) {
  // One finger at a time: a second one is refused until release sets finger_ back to -1.
  if (!enabled_ || finger_ != -1) return false;
  Ref<Item> item = itemAt(touch.at);
  if (!item) return false;
  finger_ = touch.finger;
  chosen = item;
  item->press(true);
  pressMode_(item.get(), 0);
  return true;
}

void Menu::ccTouchMoved(const Touch& touch) {
  if (touch.finger != finger_) return;
  Item *before = chosen.get(), *now = itemAt(touch.at);
  if (pressMode_) { // the item that was told of the begin is told of the end
    if (before) before->press(now == before);
    return;
  }
  if (now == before) return;
  if (before) before->press(false);
  if (now) now->press(true);
  chosen = now;
}

void Menu::ccTouchEnded(const Touch& touch) {
  if (touch.finger == finger_) release(true);
}

void Menu::ccTouchCancelled(const Touch& touch) {
  if (touch.finger == finger_) release(false);
}

// Everything may go inside the callbacks; the menu is ready for the next touch before they run.
void Menu::release(bool fires) {
  finger_ = -1;
  // chosen is weak, so a strong reference is taken here to keep the item alive while its own
  // callbacks run.
  Ref<Item> item = std::exchange(chosen, {}).get();
  if (!item) return;
  item->press(false);
  // Press mode hears of a cancel as well. Firing needs a real end, and an item that is still
  // enabled and still in this menu.
  if (pressMode_) pressMode_(item.get(), 1);
  else if (fires && item->enabled() && item->parent() == this) item->fire();
}

void Menu::onExit() {
  release(false); // the end of the touch will not be heard
  Layer::onExit();
}

} // namespace eng
