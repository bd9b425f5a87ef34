#pragma once
// The hero that a draw has brought: his page with what may come next, and a button to show him to friends.
//
//   auto page = make<DrawnHeroPage>(card, DrawnHero{.again = {this, &GLotteryList::draw}, .back = …, .luck = 3});
#include "heroes/detail.h"

struct DrawnHero {
  bool ofTen = false;        // one of ten draws
  bool small = false;        // one of several pages side by side: it is dark and quiet until it is chosen
  eng::Call<void()> again{}; // draws the same once more; none when the player cannot
  eng::Call<void()> back{};
  int luck = 0, luckCrit = 0; // that the draw has added
};

class DrawnHeroPage : public GCardInforUI {
public:
  DrawnHeroPage(eng::Ref<KCardInfoModel> card, DrawnHero about);
  void setScelcet(bool dark); // of small ones

private:
  void addDrawButtons();
  void addLuckyValueInstruction(bool sharable);
  void shareRelust();
  const DrawnHero drawn_;
  eng::Node* veil_ = nullptr;
};
