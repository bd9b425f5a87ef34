/*
 * Turns taps into lasting choices. A single button flips its own state on release and shows it by
 * its darkening; a group takes the touches in place of its buttons, and passes a choice on through
 * buttonSelected() and then activate() of the chosen one. Tabs leave the touches to their
 * LButtons, whose events come through relay(): it first looks for a lock on the tag, then moves
 * the selection, and last tells the shared target.
 */
#include "ui/toggles.h"

#include "player/levels.h"
#include "ui/prompt.h"

#include "engine/scene/draggable.h"

using namespace eng;

// TStateButton

Ref<TStateButton> TStateButton::createWithSprite(Ref<Node> content) {
  // The constructor reads the size of the content, so it must not be reached without one.
  return content ? make<TStateButton>(content) : nullptr;
}

TStateButton::TStateButton(Ref<Node> content) {
  takeTouches({.priority = -128});
  setSize(content->size());
  put(this, content, {.at = middle(), .anchor = {.5f, .5f}});
}

// A new button counts as selected and its content is not darkened yet, so a first call with the
// selected state has nothing to do.
void TStateButton::setButtonState(TStateButtonState state) {
  if (state == state_) return;
  state_ = state;
  if (state == TStateButtonStateSelected) return look_.lighten();
  for (int i = 0; i < count(); i++) look_.darkenAll(childAt(i));
}

void TStateButton::setButtonStateWithEvent(TStateButtonState state) {
  if (state == state_) return;
  setButtonState(state);
  activate();
}

void TStateButton::ccTouchEnded(const Touch& touch) {
  if (hit(touch.at) && !Draggable::drags(this))
    setButtonStateWithEvent(state_ == TStateButtonStateSelected ? TStateButtonStateUnselected
                                                                : TStateButtonStateSelected);
}

// TSwitchButton

Ref<TSwitchButton> TSwitchButton::create(const std::vector<Ref<TStateButton>>& items) {
  auto group = make<TSwitchButton>();
  for (auto& item : items) {
    if (!item) continue;
    item->setTouchEnabled(false); // the group takes them for all
    group->add(item, group->count());
  }
  if (group->count()) group->buttonSelected(static_cast<TStateButton*>(group->childAt(0)));
  group->takeTouches({.priority = -129});
  return group;
}

// An item from outside the group, or null, leaves all of its buttons unselected.
void TSwitchButton::buttonSelected(TStateButton* item) {
  current_ = item;
  for (int i = 0; i < count(); i++)
    if (auto* other = as<TStateButton>(childAt(i)))
      other->setButtonState(other == item ? TStateButtonStateSelected : TStateButtonStateUnselected);
}

TStateButton* TSwitchButton::itemForTouch(const Touch& touch) const {
  for (int i = 0; i < count(); i++)
    if (auto* item = as<TStateButton>(childAt(i)); item && item->hit(touch.at)) return item;
  return nullptr;
}

void TSwitchButton::ccTouchEnded(const Touch& touch) {
  auto* item = itemForTouch(touch);
  if (!item || item == current_ || Draggable::drags(this)) return;
  buttonSelected(item);
  // Comes after buttonSelected(), so that the target finds the whole group in its new state.
  item->activate();
}

// WMenuToggle

Ref<WMenuToggle> WMenuToggle::createWithBackground(std::string_view picture, Size size, int priority) {
  auto toggle = make<WMenuToggle>(picture.empty() ? nullptr : findPicture(picture), priority);
  if (!picture.empty()) toggle->setSize(size);
  return toggle;
}

void WMenuToggle::addMenuItem(Vec point, std::string_view normal, std::string_view selected, int tag) {
  if (child(tag)) return;
  auto button = LButton::create(normal, normal);
  button->setBgTexture(Selected, selected);
  button->setTouchDispatcher(true, priority_);
  button->setStateSelected(true);
  for (auto event : {TouchBegin, TouchMoved, TouchMovedOutSide, TouchUpSide, TouchUpInSide})
    button->setTarget(
        this, [=, this](LButton* item, Vec at) { return relay(event, item, at); }, event);
  put(this, button, {.at = point, .z = 2, .tag = tag});
}

bool WMenuToggle::relay(LButtonType event, LButton* item, Vec point) {
  // Looked up at each event, so a lock may be set before or after its tab is added, and opens as
  // soon as isOpenForPlayer() agrees.
  if (const auto lock = locks_.find(item->tag()); lock != locks_.end() && !isOpenForPlayer(lock->second)) {
    if (event == TouchBegin) LPromptBox::shareLPromptBox(levelOpenClass(lock->second));
    if (event == TouchUpInSide) item->setTouchState(Normal);
    return true;
  }
  // The selection moves first, so the target already sees the new tab lit. A tab with
  // setStateSelected(false) skips this step, but its target is still told.
  if (event == TouchUpInSide && item->getStateSelected()) setSelectedMenuItem(item->tag());
  return tellTarget(event, item, point);
}

void WMenuToggle::setSelectedMenuItem(int tag) {
  for (int i = 0; i < count(); i++)
    if (auto* item = as<LButton>(childAt(i))) item->setTouchState(item->tag() == tag ? Selected : Normal);
}

// Goes past relay(), so locks are not asked here. An unknown tag puts all tabs back to Normal and
// tells nobody.
void WMenuToggle::setSelectedMenuItemAndActive(int tag) {
  setSelectedMenuItem(tag);
  if (auto* chosen = as<LButton>(child(tag))) tellTarget(TouchUpInSide, chosen, {});
}

void WMenuToggle::setStateSelected(bool selected, int tag) {
  if (auto* chosen = as<LButton>(child(tag))) chosen->setStateSelected(selected);
}
