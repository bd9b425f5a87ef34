/*
 * Turns touches into button events and looks. An accepted touch sets click_ and the Highlighted
 * state; moves switch between Highlighted and Normal as the finger enters and leaves; the release
 * clears click_ and then tells the events. Each change of state ends in show(), which picks a
 * background and a foreground and darkens the children where the state has no foreground. LMenu
 * and LButton add their own tell(), which passes events to the target and decides on sound and
 * selection.
 */
#include "ui/buttons.h"

#include "engine/io/sound.h"
#include "engine/scene/draggable.h"
#include "support/layout.h"
#include "ui/labels.h"

#include <cmath>

using namespace eng;

PressSprite::PressSprite() {
  cascade(true, false);
  takeTouches({.priority = -128, .swallow = true, .sparesLists = true, .afterChildren = true});
}

// Enabling also ends a Selected state, since it sets Normal. With TouchSpecially off the state
// stays as it is, and only enabled_ turns presses away.
void PressSprite::setTouchEnabled(bool enabled) {
  enabled_ = enabled;
  if (getTouchSpecially()) setTouchState(enabled ? Normal : Disabled);
}

void PressSprite::setTouchClick(bool click) {
  if (click == click_) return;
  click_ = click;
  // A button disabled during its press goes to Disabled here, not back to Normal.
  setTouchState(click ? Highlighted : enabled_ || !getTouchSpecially() ? Normal : Disabled);
}

void PressSprite::setTouchState(LButtonTouchState state) {
  if (state == state_) return;
  state_ = state;
  if (getTouchSpecially()) show();
}

void PressSprite::show() {
  const auto look = lookOf(state_);
  auto choose = [look](auto& parts) {
    for (auto& part : parts)
      if (part) part->setVisible(false);
    // A state without a part of its own shows the Normal one.
    if (auto& shown = parts[look] ? parts[look] : parts[Normal]) shown->setVisible(true);
  };
  choose(backgrounds_);
  choose(foregrounds_);
  // With only a Normal foreground a pressed button is darkened; with a Highlighted one as well,
  // that one shows undarkened.
  const bool ownForeground =
      foregrounds_[Disabled] || (look == Highlighted && (foregrounds_[Highlighted] || foregrounds_[Selected]));
  darken((look == Highlighted || look == Disabled) && !ownForeground);
}

void PressSprite::darken(bool dark) {
  if (dark == darkened_.on()) return;
  // Lightened first, so that the children are gathered anew each time. Backgrounds made for a
  // special state are left as they are.
  darkened_.lighten();
  for (int i = 0; dark && i < count(); i++) {
    Node* child = childAt(i);
    if (child != background(Highlighted) && child != background(Disabled) && child != background(Selected))
      darkened_.darken(child);
  }
}

void PressSprite::fitBackground(Sprite& background) { background.setAt(middle()); }

void PressSprite::setBackground(LButtonTouchState state, Ref<Sprite> background) {
  if (!background) return;
  // The darkening is lifted before the children change; show() lays it over those that are there
  // afterwards.
  darken(false);
  if (auto* old = backgrounds_[state].get()) old->remove();
  fitBackground(*background);
  background->setVisible(state == Normal);
  backgrounds_[state] = background;
  add(background, -1);
  if (getTouchSpecially()) show();
}

void PressSprite::setForeground(LButtonTouchState state, Ref<Node> foreground, Vec point) {
  darken(false);
  // The old foreground goes even when the new one is null, which is how a caller removes it.
  if (auto* old = foregrounds_[state].get()) old->remove();
  foregrounds_[state] = foreground;
  if (foreground) foreground->setVisible(state == Normal);
  put(this, foreground, {.at = point});
  if (getTouchSpecially()) show();
}

void PressSprite::setSize(Size size) {
  Sprite::setSize(size);
  for (auto& background : backgrounds_)
    if (background) fitBackground(*background.get());
}

void PressSprite::setColor(Color color) {
  const bool dark = darkened_.on();
  // The darkening comes off first and goes back on over the new colour.
  darken(false);
  Sprite::setColor(color);
  for (int i = 0; i < count(); i++) childAt(i)->setColor(color);
  darken(dark);
}

void PressSprite::onExit() {
  setTouchClick(false); // the end of the touch will not be heard
  Sprite::onExit();
}

bool PressSprite::ccTouchBegan(const Touch& touch) {
  if (!enabled_ || !hit(touch.at) || !takesPress()) return false;
  // click_ stays false here, so the moves and the release of this touch do nothing.
  if (Draggable::drags(this)) return true; // no press, and nothing for what lies below
  const Vec point = fromWorld(touch.at);
  start_ = touch.view;
  if (!tell(TouchBegin, point)) return false;
  // The TouchBegin target may have taken the button off the stage. onExit() has then already run,
  // and a click_ set now would leave the button pressed.
  if (onStage()) setTouchClick(true);
  return true;
}

// A finger that drags a list has left the buttons on it.
bool PressSprite::covers(Vec point) const {
  return Rect{0, 0, size().w, size().h}.has(point) && !Draggable::drags(this);
}

void PressSprite::ccTouchMoved(const Touch& touch) {
  const Vec way = touch.view - start_;
  if (!click_ || std::hypot(way.x, way.y) < D(3)) return;
  const Vec point = fromWorld(touch.at);
  const bool inside = covers(point);
  // A button disabled while pressed keeps its Disabled look, though its events go on.
  if (enabled_) setTouchState(inside ? Highlighted : Normal);
  tell(inside ? TouchMoved : TouchMovedOutSide, point);
}

void PressSprite::ccTouchEnded(const Touch& touch) {
  if (!click_) return;
  const Vec point = fromWorld(touch.at);
  const bool inside = covers(point);
  // Before the events, because this sets Normal: done later, it would undo the Selected state that
  // LButton sets on a tap.
  setTouchClick(false);
  tell(TouchUpSide, point);
  if (inside) tell(TouchUpInSide, point);
}

void PressSprite::tapSound() const {
  if (!getCloseTapSound()) sound::effect("audio/tap.mp3");
}

// LMenu

Ref<LMenu> LMenu::create(Size size) {
  auto menu = make<LMenu>();
  menu->setSize(size);
  return menu;
}

Ref<LMenu> LMenu::create(std::string_view normal, std::string_view pressed) {
  auto menu = make<LMenu>();
  menu->setTex(normal, pressed);
  return menu;
}

void LMenu::setTex(std::string_view normal, std::string_view pressed) {
  // setBackground() ignores null, so without this an empty name would leave the old picture in
  // place.
  for (auto* old : {getBackGround(), getHighBackGround()})
    if (old) old->remove();
  auto ground = normal.empty() ? nullptr : slice(normal);
  // Only a button without a size takes the picture's, and it must do so before setBackground(),
  // which stretches the picture to the button.
  if (ground && size() == Size{}) setSize(ground->size());
  setBackground(Normal, ground);
  setBackground(Highlighted, pressed.empty() ? nullptr : slice(pressed));
}

void LMenu::fitBackground(Sprite& background) {
  background.setSize(size());
  background.setAt(middle());
}

void LMenu::setSprite(Ref<Node> sprite, Vec point) {
  if (sprite) setForeground(Normal, sprite, point);
}

void LMenu::setHighSprite(Ref<Node> sprite, Vec point) {
  if (sprite) setForeground(Highlighted, sprite, point);
}

void LMenu::onExit() {
  Pressable::onExit();
  setDelegate(nullptr);
}

bool LMenu::tell(LButtonType event, Vec point) {
  // Indexed by the event, so the order must be that of LButtonType: TouchUpSide is 4 and finds the
  // fifth entry.
  constexpr void (LMenuDelegate::*told[])(LMenu*, Vec) = {
      &LMenuDelegate::setTouchBegin, &LMenuDelegate::setTouchMoved, &LMenuDelegate::setTouchMovedOutSide,
      &LMenuDelegate::setTouchUpInSide, &LMenuDelegate::setTouchUpSide};
  delegate_.tell(told[event], this, point);
  // The target's answer is dropped, so an LMenu target cannot refuse a press by returning false.
  Pressable::tell(event, point);
  if (event == TouchUpInSide) tapSound();
  return true;
}

Ref<LMenu> captioned(std::string_view caption, Size size, Call<void()> tapped) {
  auto menu = LMenu::create("button_bg.png", "button_bg_pressed.png");
  // Comes before setSprite(), which places the caption in the middle of the size held at that
  // moment.
  menu->setSize(size);
  const Size room{size.w - D(12), size.h - D(14)};
  if (caption.ends_with(".png")) menu->setSprite(picture(caption));
  else menu->setSprite(fitted(told(caption), D(12), room, {.box = {room.w, 0}}));
  menu->setTarget(tapped);
  return menu;
}

LButton* addCross(Node* panel, Call<void()> tapped, Cross kind) {
  const bool small = kind == Cross::Box;
  const Vec corner{panel->size().w, panel->size().h};
  put(panel, picture(small ? "close_bg_2.png" : "info_card_super_exit.png"), {.at = corner, .anchor = {1, 1}, .z = 20});
  // The touch area is a button of its own, one z above the plate, and its size does not depend on
  // the pictures.
  auto* cross = put(panel, LButton::create(DS(46, 46)), {.at = corner - (small ? DP(23, 21) : DP(30, 26)), .z = 21});
  auto face = picture("info_close_left_btn.png");
  if (small) face->setScale(.8f);
  cross->setSprite(Normal, face);
  cross->setTarget([tapped] { tapped(); });
  return cross;
}

// LButton

Ref<LButton> LButton::create(Size size) {
  auto button = make<LButton>();
  button->setSize(size);
  return button;
}

Ref<LButton> LButton::create(std::string_view normal, std::string_view highlighted) {
  auto button = make<LButton>();
  button->setBgTexture(Normal, normal);
  // Without a normal picture the button keeps its empty size.
  if (auto* ground = button->getBackGround(Normal)) button->setSize(ground->size());
  button->setBgTexture(Highlighted, highlighted);
  return button;
}

void LButton::setBgTexture(LButtonTouchState state, std::string_view name) {
  if (!name.empty()) setBackground(state, picture(name));
}

void LButton::setSprite(LButtonTouchState state, Ref<Node> node, Vec point) { setForeground(state, node, point); }

bool LButton::tell(LButtonType event, Vec point) {
  // Selected is set before the target hears of the tap, so the target can set Normal again. Until
  // someone does, takesPress() refuses further presses.
  if (event == TouchUpInSide && getStateSelected()) setTouchState(Selected);
  const bool answer = Pressable::tell(event, point);
  if (event == TouchBegin && answer) tapSound();
  return answer;
}
