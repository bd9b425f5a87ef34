#pragma once
// Sprites that hear touches by hooks, plain buttons made of them, and a row of tabs of which one is chosen.
#include "engine/draw/sprite.h"
#include "support/property.h"

#include <vector>

// Swallows the touches that begin on it. Lists have LMenu and LButton, which leave drags to them.
class RCCUITouchSprite : public eng::Sprite {
public:
  // A new priority counts from the next registration on: entering the stage, or touches switched off and on.
  virtual void setTouchPriority(int priority) { priority_ = priority; }
  bool isTouchInArea(const eng::Touch& touch) const { return hit(touch.at); }

  void setVisible(bool visible) override; // showing it also switches its touches on
  void onEnter() override;
  void onExit() override;
  void registerWithTouchDispatcher() override { takeTouches({.priority = priority_, .swallow = true}); }
  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override { TouchMoved(touch); }
  void ccTouchEnded(const eng::Touch& touch) override;
  void ccTouchCancelled(const eng::Touch& touch) override { TouchCancel(touch); }

protected:
  virtual void TouchBeganInArea(const eng::Touch&) {}
  virtual void TouchMoved(const eng::Touch&) {}
  virtual void TouchEndInArea(const eng::Touch&) {}
  virtual void TouchEndOutArea(const eng::Touch&) {}
  virtual void TouchEnded(const eng::Touch&) {} // after either of them
  virtual void TouchCancel(const eng::Touch&) {}

private:
  int priority_ = 0;
};

// Has a picture for each of two looks, and runs its event when tapped.
class RCCUIBaseButton : public RCCUITouchSprite {
public:
  bool initWithNormalAndSelect(eng::Ref<eng::Frame> normal, eng::Ref<eng::Frame> selected); // false when one is missing
  bool initWithNormalAndSelect(std::string_view normal, std::string_view selected);
  virtual void setVisbleUnselect() { setFrame(normal_); }
  virtual void setVisibleSelect() { setFrame(selected_); }

protected:
  virtual void runEvent() {}
  void TouchEndInArea(const eng::Touch&) override { runEvent(); }

private:
  eng::Ref<eng::Frame> normal_, selected_;
};

// Looks selected while a finger presses it.
class RUICCUIButton : public RCCUIBaseButton {
public:
  void setTargetAndFun(eng::Call<void(RUICCUIButton*)> tapped);

protected:
  void runEvent() override { tapped_(this); }
  void TouchBeganInArea(const eng::Touch&) override;
  void TouchEnded(const eng::Touch&) override;
  void TouchCancel(const eng::Touch& touch) override { TouchEnded(touch); }

private:
  eng::Call<void(RUICCUIButton*)> tapped_;
  bool pressed_ = false;
};

// Every tap selects or unselects it.
class RCCUISelectButton : public RCCUIBaseButton {
public:
  void setSelectTargetAndFun(eng::Call<void(RCCUISelectButton*)> selected);
  void setUnselectTargetAndFun(eng::Call<void(RCCUISelectButton*)> unselected);
  void setSelectState(bool select); // tells of a change

protected:
  void runEvent() override { setSelectState(!select_); }

private:
  eng::Call<void(RCCUISelectButton*)> selected_, unselected_;
  bool select_ = false;
};

class RCCUIMenu;

// A tab. The chosen one stays lit.
class RCCUIMenuButton : public RUICCUIButton {
public:
  static eng::Ref<RCCUIMenuButton> create(std::string_view normal, std::string_view selected); // none without pictures
  PROP(int, Index, -1)
  void setMenu(RCCUIMenu* menu) { menu_ = menu; }
  void setSelect(bool select);

protected:
  void runEvent() override;
  void TouchEnded(const eng::Touch& touch) override;

private:
  eng::Weak<RCCUIMenu> menu_;
  bool select_ = false;
};

// With a picture of its words at the foot; while the tab is lit, another one may take its place.
class RMessageBoxMenuItem : public RCCUIMenuButton {
public:
  static eng::Ref<RMessageBoxMenuItem> create(std::string_view normal, std::string_view selected,
                                              std::string_view title, std::string_view litTitle = {});
  void setVisbleUnselect() override;
  void setVisibleSelect() override;

private:
  std::string words_, litWords_;
  eng::Sprite* title_ = nullptr;
};

class RInterfaceMenuEvent {
public:
  virtual ~RInterfaceMenuEvent() = default;
  virtual void selectItem(int index) = 0;
  virtual void unSelectItem(int index) = 0; // before the new one is told
  virtual void FirstSelect(int index) = 0;  // whenever the menu enters the stage
};

// Spreads its tabs over its width, or over its height from the top down; its size is set before they come. Ignores taps
// as long as nobody listens.
class RCCUIMenu : public eng::Node {
public:
  enum Direction { Row, Column };
  explicit RCCUIMenu(Direction direction = Row) : direction_(direction) {}
  void addMenuButton(eng::Ref<RCCUIMenuButton> button);
  void setRInterfaceMenuEvent(RInterfaceMenuEvent* listener);
  void setDefaultSelect(int index) { current_ = lit_ = index; } // before it enters the stage
  RCCUIMenuButton* getItemByIndex(int index) const;             // none beyond the ends
  void buttonSelect(int index); // the listener hears of it in the next frame, when the touch is over

  void onEnter() override;

private:
  void light(int index, bool on);
  void freshItemEvent();
  const Direction direction_;
  std::vector<eng::Ref<RCCUIMenuButton>> buttons_;
  eng::Listeners<RInterfaceMenuEvent, 1> listener_;
  bool heard_ = false;
  int current_ = 0, lit_ = 0; // what the listener knows, and what the player has chosen since
};
