#pragma once
#include "engine/draw/sprite.h"
#include "engine/scene/draggable.h"
#include "support/property.h"
#include "ui/darkening.h"

#include <string>

class LTableView;

// A row of an LTableView, and the base of every screen's own rows. Its size is that of its picture, or what setSize()
// says. Pressed, selected and disabled rows are darker, each by half.
class LTableViewCell : public eng::Sprite, public eng::Draggable {
public:
  static eng::Ref<LTableViewCell> create(std::string_view picture);
  static eng::Ref<LTableViewCell> create(eng::Size size); // without a picture
  LTableViewCell();

  PROP(int, Sign, 0)                  // its index in the whole list, which sets it
  PROP(bool, IsLevelNotEnough, false) // does not take the place of another selected row
  PROP(bool, TouchSpecially, false)   // this and the tag are free for the owner
  PROP(std::string, TextTag)
  bool isTextTagEqual(std::string_view text) const { return getTextTag() == text; }
  enum { ShowsPress = 1, ShowsChoice = 2, ShowsDisabled = 4 };
  PROP(int, Looks, ShowsPress | ShowsChoice | ShowsDisabled) // those that the row has
  bool getTouchEnabled() const { return enabled_; }
  void setTouchEnabled(bool enabled); // for taps on the row; those on its image view go on
  void setTouchBegin(bool pressed);
  bool getPitchOn() const { return selected_; }
  void setPitchOn(bool selected); // only shows it; the list keeps the selection

  // A picture with taps of its own, at the left edge and no higher than the row.
  void setImageView(eng::Ref<eng::Sprite> picture);
  void setImageInvariability(eng::Sprite* child); // the same for one that the row has placed already
  eng::Sprite* getImageView() const { return imageView_.get(); }

  // For buttons that stand for the row or for its picture: button->setTarget(this, &LTableViewCell::setTouchPitchOn).
  void setTouchPitchOn();   // tells the list of a tap on the row
  void setTouchImageView(); // of one on its picture

  void showDelBtn();                                                 // slides in at the right edge
  void removeDelBtnParent();                                         // slides out again
  void removeThis();                                                 // asks the list's delegate
  void removeThisAndActions();                                       // slides the row out first
  bool isMoved() const override { return deleteButton_ || leaves_; } // buttons on it take no taps then

  void onExit() override;
  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

protected:
  // For rows with looks of their own.
  virtual void setTouchedEffect() { pressedLook_.darkenAll(this); }
  virtual void setNoTouchedEffect() { pressedLook_.lighten(); }
  virtual void setPitchOnEffect(); // the row and its direct children
  virtual void setNoPitchOnEffect() { selectedLook_.lighten(); }
  virtual void setClickEffect() { disabledLook_.lighten(); } // enabled again
  virtual void setNoClickEffect() { disabledLook_.darkenAll(this); }
  void update(float dt) override;

private:
  friend LTableView;
  enum class Press { None, Row, Image, Delete };
  bool lies(const eng::Touch& touch, Press press) const; // on this part

  eng::Weak<LTableView> table_;
  eng::Weak<eng::Sprite> imageView_, deleteButton_;
  Darkening pressedLook_, selectedLook_, disabledLook_;
  eng::Vec start_; // of the touch
  int finger_ = -1;
  bool deleteShows_ = false, leaves_ = false;
  Press press_ = Press::None;
  bool enabled_ = true, pressed_ = false, selected_ = false;
};
