#pragma once
// Buttons that stay chosen, alone or one of a group.
#include "ui/buttons.h"
#include "ui/darkening.h"

#include <map>

enum TStateButtonState { TStateButtonStateSelected, TStateButtonStateUnselected };

// Any node as a button with two states; unselected it is dark. Every tap changes the state. Touches go on to others. No
// screen uses it yet.
class TStateButton : public eng::Node {
public:
  using Told = eng::Call<void(TStateButton*, TStateButtonState)>;
  static eng::Ref<TStateButton> createWithSprite(eng::Ref<eng::Node> content); // none without content
  void setButtonState(TStateButtonState state);                                // tells nobody
  void setButtonStateWithEvent(TStateButtonState state);
  void setTarget(Told told) { told_ = std::move(told); }
  void activate() { told_(this, state_); }

  explicit TStateButton(eng::Ref<eng::Node> content);
  bool ccTouchBegan(const eng::Touch& touch) override { return hit(touch.at); }
  void ccTouchEnded(const eng::Touch& touch) override;

private:
  Darkening look_;
  TStateButtonState state_ = TStateButtonStateSelected;
  Told told_;
};

// State buttons of which exactly one is selected, at first the first. A tap tells the target of the one that it
// selects. No screen uses it yet.
class TSwitchButton : public eng::Layer {
public:
  static eng::Ref<TSwitchButton> create(const std::vector<eng::Ref<TStateButton>>& items);
  void buttonSelected(TStateButton* item); // tells nobody

  bool ccTouchBegan(const eng::Touch& touch) override { return itemForTouch(touch) != nullptr; }
  void ccTouchEnded(const eng::Touch& touch) override;

private:
  TStateButton* itemForTouch(const eng::Touch& touch) const;
  TStateButton* current_ = nullptr;
};

// Tabs on a common ground. Targets hear of all tabs, and tell them apart by their tags:
//
//   tabs->setTarget(this, &Screen::showPage);
//   tabs->setSelectedMenuItemAndActive(1);
class WMenuToggle : public eng::Slice, public PressTargets<LButton> {
public:
  static eng::Ref<WMenuToggle> createWithBackground(std::string_view picture, eng::Size size, int priority);
  void addMenuItem(eng::Vec point, std::string_view normal, std::string_view selected, int tag); // once for each tag
  void setSelectedMenuItem(int tag);
  void setSelectedMenuItemAndActive(int tag);    // as if tapped
  void setStateSelected(bool selected, int tag); // false: a tap tells the target, but selects nothing
  // Closed below the level that opens a feature: a finger sees the level, and nobody is told of it. The key is that of
  // isOpenForPlayer().
  void lock(int tag, std::string key) { locks_[tag] = std::move(key); }

  WMenuToggle(eng::Ref<eng::Frame> ground, int priority) : Slice(std::move(ground)), priority_(priority) {}

private:
  bool relay(LButtonType event, LButton* item, eng::Vec point);
  const int priority_;
  std::map<int, std::string> locks_; // by tag
};
