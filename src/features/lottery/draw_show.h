#pragma once
// The moment before a draw shows what it has brought: one hero, several, or a piece of equipment out of its chest. A
// tap cuts it short; it closes by itself a while after its end.
//
//   overlayScreen(make<WLotteryAnimation>(prizes, Call<void()>{this, &GLotteryList::showResult}));
#include "lottery/system.h"

#include "ui/modal_page.h"

class WLotteryAnimation : public ModalPage {
public:
  WLotteryAnimation(const std::vector<Prize>& prizes, eng::Call<void()> over);
  void ccTouchEnded(const eng::Touch&) override { tryToLeave(); }
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

private:
  void leave() override;
  bool mayLeave() const override { return closable_; }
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
