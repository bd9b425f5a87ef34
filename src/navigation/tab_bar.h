#pragma once
// The tabs along the lower edge of the main scene, on two pages that a finger turns.
#include "engine/scene/draggable.h"

#include <vector>

class LButton;

class LTabBarLayer : public eng::Layer, public eng::Draggable {
public:
  explicit LTabBarLayer(float height); // of the part that takes touches

  void joinHomeMenu(); // what a tap on the first tab does
  void setTabPage(int page);
  void setBtnSelected(int tab); // draws it as the chosen one
  void setBattleSelected() { setBtnSelected(1); }
  void setExperienceSelected() { setBtnSelected(3); }
  void changeLastBtnSprite() { setBtnSelected(previous_); } // for a feature that refuses the player after his tap
  int getMaxPage() const;
  bool isMoved() const override { return false; } // its buttons see to that themselves

  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override;

private:
  struct Button {
    LButton* button;
    eng::Weak<eng::Node> mark; // until the player opens it for the first time
  };
  void addTab(int index);
  bool press(int index);
  void open(int index);
  void draw(int index);
  void showArrows();

  eng::Node* tabs_; // moves when the pages turn
  eng::Node *left_, *right_;
  std::vector<Button> buttons_;
  int selected_ = 0, previous_ = 0, page_ = 0;
  float speed_ = 0; // of the last move
};
