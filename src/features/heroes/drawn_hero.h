#pragma once
// The hero that a draw has brought: his page with what may come next, and a button to show him to friends.
//
//   auto page = make<DrawnHeroPage>(card, DrawnHero{.again = {this, &GLotteryList::draw}, .luck = 3});
#include "heroes/detail.h"

struct DrawnHero {
  bool ofTen = false;         // one of ten draws
  eng::Call<void()> again{};  // draws the same once more; none when the player cannot
  int luck = 0, luckCrit = 0; // that the draw has added
};

// What can be done after a draw, on the page of what it has brought: once more, if that is possible, and back.
void addDrawButtons(eng::Node* body, const eng::Call<void()>& again);
// Only for players who can share; answers whether it is there.
bool addShareButton(eng::Node* body, eng::Call<void()> share);

class DrawnHeroPage : public GCardInforUI {
public:
  DrawnHeroPage(eng::Ref<KCardInfoModel> card, DrawnHero about);

private:
  void addLuckyValueInstruction(bool sharable);
  void shareRelust();
  const DrawnHero drawn_;
};
