#pragma once
// The moment before a draw shows what it has brought: one hero, several, or a piece of equipment out of its chest. A
// tap cuts it short; it closes by itself a while after its end.
//
//   overlayScreen(make<WLotteryAnimation>(prizes, Call<void()>{this, &GLotteryList::showResult}));
#include "engine/scene/node.h"
#include "lottery/system.h"

class WLotteryAnimation : public eng::Modal {
public:
  WLotteryAnimation(const std::vector<Prize>& prizes, eng::Call<void()> over);
  bool key(eng::Key key) override; // back is a tap
  void ccTouchEnded(const eng::Touch&) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

private:
  void close();
  const eng::Call<void()> over_;
  const bool oneHero_;
  bool closable_ = false;
};

// What it plays; each tells its end.
eng::Ref<eng::Node> heroShow(int hero, eng::Call<void()> ended);
eng::Ref<eng::Node> heroesShow(const std::vector<int>& heroes, eng::Call<void()> ended);
eng::Ref<eng::Node> chestShow(int equip, eng::Call<void()> ended);

// A ball of fire falls from the sky and bursts; from then on, light stays if that is wanted. It takes 0.6 s to land.
void strike(eng::Node* layer, eng::Vec to, bool staysLit);
inline bool isRare(int hero) { return hero % 10 >= 5; } // he is worth a pause
