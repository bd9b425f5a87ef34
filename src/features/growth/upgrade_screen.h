#pragma once
// Raises a hero by other heroes, whom he devours.
#include "heroes/hub.h"
#include "navigation/framed_screen.h"
#include "ui/progress_view.h"

namespace eng {
class Label;
}
class LHearCard;
class LMenu;
class NumberSlot;

class LHearUpgrade : public FramedScreen, public LProgressViewDelegate {
public:
  LHearUpgrade();
  void onExit() override;

private:
  void addSlots();
  void addExperienceBar();
  void addAttributes();
  void addButton();
  void chooseHero();
  void chooseDevoured();

  void show(); // the hero and those that he is to devour, as the player has chosen them
  void showHeads(const CardList& devoured);
  void showNow(const KCardInfoModel& hero);
  void showPreview(const KCardInfoModel& hero, const CardList& devoured);
  void showValues(int level);
  void blink(bool gained);

  void ask();
  void devour();
  void flyIn();
  void flash();
  void isEmpty() override;  // a level more
  void isFinish() override; // all of them

  eng::Node *marks_, *flying_, *details_, *experience_, *attributes_;
  eng::Weak<LHearCard> card_;
  std::array<eng::Weak<eng::Node>, 2> captions_; // inside the bar: what is missing, what is gained
  LProgressView* bar_;
  eng::Label *number_, *level_, *newLevel_;
  NumberSlot* cost_;
  std::array<eng::Label*, 4> values_, gains_;
  LMenu* button_;
  std::vector<eng::Node*> heads_; // on flying_

  // Levels count whole, and the way into the next one as their fraction.
  float now_ = 0, after_ = 0;
  int missing_ = 0, gained_ = 0, price_ = 0;
  bool devouring_ = false;
  int sound_ = 0;
};
