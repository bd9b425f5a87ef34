#pragma once
// A hero on his slot with level and four values: as he is, and beside that as he will be.
//
//   now_ = put(board, make<HeroPanel>(HeroPanel::Now, Call<void()>{this, &Screen::choose}), {.at = DP(85, 240)});
//   now_->show(*hero);
#include "engine/text/label.h"
#include "player/cards.h"

class LButton;

class HeroPanel : public eng::Node {
public:
  enum Side { Now, Then };
  HeroPanel(Side side, eng::Call<void()> tapped);
  // Of what he will be all values are green, or only those that differ from before.
  void show(const KCardInfoModel& hero, const KCardInfoModel* before = nullptr);
  void appear(); // slowly
  void clear();
  void clearValues();
  void clearHero(float fade = 0); // an empty place for the present hero blinks
  eng::Node* slot() const;        // for effects
  eng::Vec heroAt() const;        // in the panel's parent

private:
  const Side side_;
  LButton* slot_;
  eng::Weak<eng::Node> card_, mark_;
  eng::Node* box_; // of the values
  eng::Label* name_;
  std::array<eng::Label*, 4> values_;
};
