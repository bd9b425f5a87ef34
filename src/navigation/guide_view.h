#pragma once
// A step of the guide on the screen: a shade with a hole over what the player is to press, and a character who talks.
#include "engine/draw/sprite.h"
#include "navigation/guide_table.h"

class LMenu;

// Lets touches through in one place only.
class KTouchNode : public eng::Node {
public:
  explicit KTouchNode(eng::Rect open);
  bool ccTouchBegan(const eng::Touch& touch) override;

private:
  eng::Rect open_;
};

class KPlayerGuideView : public eng::Sprite {
public:
  explicit KPlayerGuideView(eng::Ref<KGuideInfo> step);
  void showGuide(bool follows); // another step, so that the shade is there already
  KGuideInfo* getGuideInfo() const { return step_.get(); }

  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override;
  void ccTouchCancelled(const eng::Touch&) override { pressed_ = false; }
  bool key(eng::Key key) override { return key == eng::Key::Back; }
  void update(float dt) override;
  bool waits() const { return waits_; } // until there is something to tap; nothing is covered meanwhile

private:
  void addShade(eng::Rect hole);
  void addTalk();
  void addArrow();
  void addHand();
  void addButton(eng::Ref<LMenu> button, eng::Vec at, eng::Call<void()> tapped);
  void showOrHide();
  bool isTarget(eng::Vec point) const;

  eng::Ref<KGuideInfo> step_;
  eng::Node* talkBox_ = nullptr;
  eng::Node* talkHint_ = nullptr; // blinks: tap to go on
  bool pressed_ = false, waits_ = false;
  int vainTouches_ = 0;
};
