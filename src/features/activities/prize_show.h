#pragma once
#include "engine/scene/node.h"
#include "player/rewards.h"

class LMenu;
class YParticleAction;

// Presents a prize with light and music; a tap brings it at once. As large as a page of a window with tabs, whose
// touches it takes until the player confirms.
class JShowAward : public eng::Node {
public:
  JShowAward(eng::Ref<YDropNode> prize, eng::Call<void()> closed);
  bool ccTouchBegan(const eng::Touch&) override;
  bool key(eng::Key key) override;
  void onEnter() override;

private:
  void addStage();
  void addLamps();
  void startCeremony();
  void showPrize(bool rushed);
  void finish();
  const eng::Ref<YDropNode> prize_;
  const eng::Call<void()> closed_;
  eng::Node *board_, *title_;
  eng::Node* ceremony_ = nullptr;
  LMenu* confirm_;
};
