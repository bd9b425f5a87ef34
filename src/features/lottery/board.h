#pragma once
// A board of nine cards with equipment. The player draws one after another; a light wanders over the board until it
// stops on what he has won. Others are dealt for diamonds, or once the time is up.
#include "lottery/system.h"
#include "lottery/timer.h"
#include "navigation/framed_screen.h"
#include "support/systems.h"

#include <random>

class LMenu;
class NumberSlot;

class GEquipLottery : public FramedScreen {
public:
  GEquipLottery(const GLotteryNodeInforModel& lottery, const LotteryBoard& board);
  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override; // ends the walk at once

private:
  using Cell = size_t;
  static constexpr Cell cells = LotteryBoard::cells;
  eng::Vec placeOf(Cell cell) const;
  void lay(const LotteryBoard& board);
  void showCards();
  void hideCards(); // their time is up
  void showCard(Cell cell);
  void mark(Cell cell); // as taken
  void enableButtons();

  void askBoard();
  void refreshBoard();
  void beginLottery();
  void dealt(const LotteryBoard& board);
  void won(const LotteryBoard& board);
  void refuse(int result);

  void flash(Cell cell, float seconds);
  void walkOn();
  void endWalk();

  const int id_;
  LotteryPrice price_, refreshPrice_;
  std::vector<Prize> cards_; // none while backs show
  std::array<bool, cells> taken_{};
  std::array<LMenu*, cells> faces_{};
  std::array<eng::Weak<eng::Node>, cells> marks_;
  LMenu *refresh_, *draw_;
  NumberSlot* drawPrice_;
  GTimer* left_;

  Cell won_ = 0;
  int lit_ = 0;            // the card on which the last walk ended
  std::vector<int> steps_; // of the walk
  size_t step_ = 0;
  bool busy_ = false, walks_ = false;
  std::mt19937 random_{std::random_device()()};
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askBoard(); }};
};
