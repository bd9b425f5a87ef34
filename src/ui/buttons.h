#pragma once
// The kit's two buttons: LMenu, stretched behind a caption, and LButton, which can also stay selected.
#include "engine/draw/sprite.h"
#include "support/property.h"
#include "ui/darkening.h"

#include <array>
#include <functional>
#include <string>

enum LButtonType {
  TouchBegin,
  TouchMoved,        // inside the button
  TouchMovedOutSide, // the press goes on, and counts again once the finger is back
  TouchUpInSide,     // a tap
  TouchUpSide,       // every release, told before TouchUpInSide
};
enum LButtonTouchState { Normal, Highlighted, Disabled, Selected };

// What both share: a sprite that is pressed, with a background and a foreground for its states, which it darkens where
// a state has no foreground of its own. It is asked at -128, swallowing, but leaves the touch to a list it lies on,
// whose drags take its press away; setTouchDispatcher() changes the rule.
class PressSprite : public eng::Sprite {
public:
  PROP(int, Sign, 0) // this and the tag are free for the owner
  PROP(std::string, TextTag)
  PROP(bool, TouchSpecially, true) // false: neither pressing nor disabling shows
  PROP(bool, CloseTapSound, false)
  bool isTextTagEqual(std::string_view text) const { return !getTextTag().empty() && getTextTag() == text; }
  bool getTouchEnabled() const { return enabled_; }
  void setTouchEnabled(bool enabled);
  bool getTouchClick() const { return click_; } // from an accepted press until its release
  void setTouchClick(bool click);               // false gives the press up: nothing is told of its end
  LButtonTouchState getTouchState() const { return state_; }
  void setTouchState(LButtonTouchState state);

  void setSize(eng::Size size) override;
  void setColor(eng::Color color) override; // goes to all children
  void onExit() override;
  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

protected:
  PressSprite();
  virtual bool tell(LButtonType event, eng::Vec point) = 0; // the answer counts for TouchBegin: false refuses
  virtual bool takesPress() const { return true; }
  virtual LButtonTouchState lookOf(LButtonTouchState state) const { return state; }
  virtual void fitBackground(eng::Sprite& background);
  void setBackground(LButtonTouchState state, eng::Ref<eng::Sprite> background); // none keeps the old one
  void setForeground(LButtonTouchState state, eng::Ref<eng::Node> foreground, eng::Vec point);
  eng::Sprite* background(LButtonTouchState state) const { return backgrounds_[state].get(); }
  eng::Node* foreground(LButtonTouchState state) const { return foregrounds_[state].get(); }
  void tapSound() const;

private:
  void show();
  void darken(bool dark);
  bool covers(eng::Vec point) const;
  std::array<eng::Weak<eng::Sprite>, 4> backgrounds_; // children, like the foregrounds
  std::array<eng::Weak<eng::Node>, 4> foregrounds_;
  Darkening darkened_; // children
  eng::Vec start_;     // of the touch
  LButtonTouchState state_ = Normal;
  bool enabled_ = true, click_ = false;
};

// The callbacks get the button as what it is. They take (button, point in the button), (button) or nothing, and answer
// a bool or nothing. Their owner is held weakly: put(…)->setTarget(this, &Screen::buy).
template <class Button> class PressTargets {
public:
  template <class O, class F> void setTarget(O* owner, F function, LButtonType event = TouchUpInSide) {
    if constexpr (std::is_member_function_pointer_v<F>)
      targets_[event] = {owner, adapt(std::bind_front(function, owner))};
    else targets_[event] = {owner, adapt(function)};
  }
  template <class F> void setTarget(F function, LButtonType event = TouchUpInSide) {
    targets_[event] = adapt(function);
  }

protected:
  bool tellTarget(LButtonType event, Button* button, eng::Vec point) {
    auto target = targets_[event]; // it may set another one
    return !target || target(button, point);
  }

private:
  template <class F> static auto adapt(F function) {
    return [function](Button* button, eng::Vec point) mutable -> bool {
      auto call = [&](auto... arguments) {
        if constexpr (std::is_same_v<std::invoke_result_t<F&, decltype(arguments)...>, bool>)
          return function(arguments...);
        else return function(arguments...), true;
      };
      if constexpr (std::is_invocable_v<F&, Button*, eng::Vec>) return call(button, point);
      else if constexpr (std::is_invocable_v<F&, Button*>) return call(button);
      else return call();
    };
  }
  std::array<eng::Call<bool(Button*, eng::Vec)>, 5> targets_;
};

template <class Self> class Pressable : public PressSprite, public PressTargets<Self> {
protected:
  bool tell(LButtonType event, eng::Vec point) override {
    return this->tellTarget(event, static_cast<Self*>(this), point);
  }
};

class LMenu;
// Hears everything that happens to a button, before the button's own target.
class LMenuDelegate {
public:
  virtual ~LMenuDelegate() = default;
  virtual void setTouchBegin(LMenu*, eng::Vec) {}
  virtual void setTouchMoved(LMenu*, eng::Vec) {}
  virtual void setTouchMovedOutSide(LMenu*, eng::Vec) {}
  virtual void setTouchUpInSide(LMenu*, eng::Vec) {}
  virtual void setTouchUpSide(LMenu*, eng::Vec) {}
};

// Pictures are names of loaded frames or files. They are stretched to the button's size; without one the first
// picture's own size holds. A disabled button looks pressed. Sounds when tapped.
class LMenu : public Pressable<LMenu> {
public:
  static eng::Ref<LMenu> create(eng::Size size); // only a place to touch, for children to lie on
  static eng::Ref<LMenu> create(std::string_view normal, std::string_view pressed = {});
  void setTex(std::string_view normal, std::string_view pressed = {});
  void setSprite(eng::Ref<eng::Node> sprite) { setSprite(sprite, middle()); }
  void setSprite(eng::Ref<eng::Node> sprite, eng::Vec point);
  void setHighSprite(eng::Ref<eng::Node> sprite) {
    setHighSprite(sprite, middle());
  } // in place of the other while pressed
  void setHighSprite(eng::Ref<eng::Node> sprite, eng::Vec point);
  eng::Sprite* getBackGround() const { return background(Normal); }
  eng::Sprite* getHighBackGround() const { return background(Highlighted); }
  eng::Node* getSprite() const { return foreground(Normal); }
  eng::Node* getHighSprite() const { return foreground(Highlighted); }
  // Until the button leaves the stage.
  void setDelegate(eng::Listener<LMenuDelegate> delegate) { delegate_.set(delegate); }
  void onExit() override;

protected:
  bool tell(LButtonType event, eng::Vec point) override;
  LButtonTouchState lookOf(LButtonTouchState state) const override { return state == Normal ? Normal : Highlighted; }
  void fitBackground(eng::Sprite& background) override;

private:
  eng::Listeners<LMenuDelegate, 1> delegate_;
};

// A state for each picture. Takes a press only in the normal state, and sounds when pressed; a TouchBegin target may
// refuse the press.
class LButton : public Pressable<LButton> {
public:
  static eng::Ref<LButton> create(eng::Size size); // only a place to touch, for children to lie on
  static eng::Ref<LButton> create(std::string_view normal, std::string_view highlighted = {});
  void setBgTexture(LButtonTouchState state, std::string_view picture);
  eng::Sprite* getBackGround(LButtonTouchState state) const { return background(state); }
  void setSprite(LButtonTouchState state, eng::Ref<eng::Node> node) { setSprite(state, node, middle()); }
  void setSprite(LButtonTouchState state, eng::Ref<eng::Node> node, eng::Vec point); // none removes
  eng::Node* getSprite(LButtonTouchState state) const { return foreground(state); }
  PROP(bool, StateSelected, false) // a tap leaves it selected, until setTouchState(Normal)

protected:
  bool tell(LButtonType event, eng::Vec point) override;
  bool takesPress() const override { return getTouchState() == Normal; }
};

// A closing cross on its plate in the upper right corner of a panel: one as wide as the screen, or a small box. What it
// closes is up to the caller, mostly closeScreen(this) of navigation/screens.h.
enum class Cross { Screen, Box };
LButton* addCross(eng::Node* panel, eng::Call<void()> tapped, Cross kind = Cross::Screen);

// An LMenu on the common red ground with a caption: a key of the text table, the text itself, or the name of a picture.
eng::Ref<LMenu> captioned(std::string_view caption, eng::Size size, eng::Call<void()> tapped = {});
