/*
 * Splits each touch into hooks, and builds buttons and tabs on them. A release inside runs
 * TouchEndInArea(), which buttons turn into runEvent(), and then TouchEnded(), which takes the
 * pressed look away. A tab's event hands its index to the menu, which lights the new tab at once
 * but tells its listener later, from freshItemEvent(). Between the two, lit_ runs ahead of
 * current_.
 */
#include "ui/touch_buttons.h"

using namespace eng;

void RCCUITouchSprite::onEnter() {
  Sprite::onEnter();
  setTouchEnabled(true); // after the children, and so asked before them
}

void RCCUITouchSprite::onExit() {
  setTouchEnabled(false);
  Sprite::onExit();
}

void RCCUITouchSprite::setVisible(bool visible) {
  Sprite::setVisible(visible);
  // Off the stage nothing is registered here, as onEnter() will do it.
  if (visible && onStage()) setTouchEnabled(true);
}

bool RCCUITouchSprite::ccTouchBegan(const Touch& touch) {
  if (!isTouchInArea(touch)) return false;
  TouchBeganInArea(touch);
  return true;
}

void RCCUITouchSprite::ccTouchEnded(const Touch& touch) {
  // A sprite hidden under the finger runs no event, but TouchEnded() still comes, so that a button
  // drops its pressed look.
  if (visible()) isTouchInArea(touch) ? TouchEndInArea(touch) : TouchEndOutArea(touch);
  TouchEnded(touch);
}

bool RCCUIBaseButton::initWithNormalAndSelect(Ref<Frame> normal, Ref<Frame> selected) {
  // Tested before anything is stored, so a failed call leaves the button as it was.
  if (!normal || !selected) return false;
  normal_ = normal;
  selected_ = selected;
  setFrame(normal);
  return true;
}

bool RCCUIBaseButton::initWithNormalAndSelect(std::string_view normal, std::string_view selected) {
  return initWithNormalAndSelect(findPicture(normal), findPicture(selected));
}

void RUICCUIButton::setTargetAndFun(Call<void(RUICCUIButton*)> tapped) {
  if (tapped) tapped_ = tapped;
}

void RUICCUIButton::TouchBeganInArea(const Touch&) {
  pressed_ = true;
  setVisibleSelect();
}

void RUICCUIButton::TouchEnded(const Touch&) {
  // Cancelled touches come here too. The exchange makes a second end harmless to the look.
  if (std::exchange(pressed_, false)) setVisbleUnselect();
}

void RCCUISelectButton::setSelectTargetAndFun(Call<void(RCCUISelectButton*)> selected) {
  if (selected) selected_ = selected;
}

void RCCUISelectButton::setUnselectTargetAndFun(Call<void(RCCUISelectButton*)> unselected) {
  if (unselected) unselected_ = unselected;
}

void RCCUISelectButton::setSelectState(bool select) {
  if (select == select_) return;
  select_ = select;
  select ? setVisibleSelect() : setVisbleUnselect();
  // Called from a copy, so a handler may set another one on this button without destroying the one
  // that is running.
  auto told = select ? selected_ : unselected_;
  told(this);
}

Ref<RCCUIMenuButton> RCCUIMenuButton::create(std::string_view normal, std::string_view selected) {
  auto button = make<RCCUIMenuButton>();
  return button->initWithNormalAndSelect(normal, selected) ? button : nullptr;
}

void RCCUIMenuButton::setSelect(bool select) {
  select_ = select;
  select ? setVisibleSelect() : setVisbleUnselect();
}

void RCCUIMenuButton::runEvent() {
  // The menu is held weakly: a tab without one, or one that outlives it, does nothing.
  if (menu_) menu_->buttonSelect(getIndex());
}

void RCCUIMenuButton::TouchEnded(const Touch& touch) {
  RUICCUIButton::TouchEnded(touch);
  // By now the tap has already lit this tab through runEvent(), and the base class has just put
  // the normal look back. Without this line the chosen tab would go dark at the end of its own
  // tap.
  if (select_) setVisibleSelect();
}

Ref<RMessageBoxMenuItem> RMessageBoxMenuItem::create(std::string_view normal, std::string_view selected,
                                                     std::string_view title, std::string_view litTitle) {
  auto item = make<RMessageBoxMenuItem>();
  if (!item->initWithNormalAndSelect(normal, selected) || !findPicture(title)) return nullptr;
  item->words_ = title;
  item->litWords_ = litTitle.empty() ? title : litTitle;
  // Both looks reach for title_, so it must be there before either is set. The init above may come
  // earlier because it sets the frame directly.
  item->title_ = put(item.get(), picture(title), {.at = {item->size().w / 2, 0}, .anchor = {.5f, 0}});
  return item;
}

void RMessageBoxMenuItem::setVisbleUnselect() {
  RCCUIMenuButton::setVisbleUnselect();
  title_->setPicture(words_);
}
void RMessageBoxMenuItem::setVisibleSelect() {
  RCCUIMenuButton::setVisibleSelect();
  title_->setPicture(litWords_);
}

// Places all tabs anew for each one added, with the space that is left shared out between them. In
// a row 300 wide, three tabs of 80 leave 60, so the gap is 30 and the middles lie at 40, 150 and
// 260. Tabs too long for the menu get a negative gap and overlap; a single tab sits at the start.
void RCCUIMenu::addMenuButton(Ref<RCCUIMenuButton> button) {
  if (!button) return;
  const float height = button->size().h;
  button->setMenu(this);
  button->setIndex(int(buttons_.size()));
  buttons_.push_back(button);
  put(this, button, {.anchor = {.5f, .5f}});
  auto lengthOf = [this](const Node& node) { return direction_ == Row ? node.size().w : node.size().h; };
  float gap = lengthOf(*this), gone = 0;
  for (auto& other : buttons_) gap -= lengthOf(*other);
  if (buttons_.size() > 1) gap /= float(buttons_.size() - 1);
  for (auto& other : buttons_) {
    const float middle = gone + lengthOf(*other) / 2;
    other->setAt(direction_ == Row ? Vec{middle, height / 2} : Vec{size().w / 2, size().h - middle});
    gone += lengthOf(*other) + gap;
  }
}

// Has to come before the menu enters the stage if FirstSelect() is wanted, because onEnter() stops
// early while heard_ is false.
void RCCUIMenu::setRInterfaceMenuEvent(RInterfaceMenuEvent* listener) {
  if (!listener) return;
  listener_.set(listener);
  heard_ = true;
}

RCCUIMenuButton* RCCUIMenu::getItemByIndex(int index) const {
  return index >= 0 && index < int(buttons_.size()) ? buttons_[index].get() : nullptr;
}

void RCCUIMenu::light(int index, bool on) {
  if (auto* button = getItemByIndex(index)) button->setSelect(on);
}

void RCCUIMenu::onEnter() {
  Node::onEnter();
  if (!heard_) return;
  // A choice that was lit but not yet told is taken over here, so FirstSelect() names the tab that
  // is seen.
  light(current_ = lit_, true);
  listener_.tell(&RInterfaceMenuEvent::FirstSelect, current_);
}

void RCCUIMenu::buttonSelect(int index) {
  if (index == lit_ || !heard_) return;
  light(lit_, false);
  light(lit_ = index, true);
  after("select", 0, {this, &RCCUIMenu::freshItemEvent});
}

void RCCUIMenu::freshItemEvent() {
  // Several choices may come before this runs. From 0 to 1 to 2 the listener hears only that 0
  // went and 2 came; from 0 to 1 and back it hears nothing.
  if (lit_ == current_) return;
  // The listener may drop the menu while it is being told, and the lines after still use its
  // fields.
  Ref<RCCUIMenu> self(this);
  listener_.tell(&RInterfaceMenuEvent::unSelectItem, current_);
  current_ = lit_;
  listener_.tell(&RInterfaceMenuEvent::selectItem, current_);
}
