/*
 * Runs a board of cards on which prizes are drawn one at a time. lay() takes a dealt board and
 * starts its timer, which ends in hideCards(); won() takes the reply to a draw, finds the card and
 * sends a light along steps_ through walkOn() to endWalk(), which marks the prize. busy_ locks the
 * buttons from that reply until the closing animation is over, while walks_ covers just the
 * wandering, which a tap can cut short.
 */
#include "lottery/board.h"

#include "data/texts.h"
#include "effects/light.h"
#include "lottery/results.h"
#include "lottery/walk.h"
#include "navigation/screens.h"
#include "player/hooks.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/number_slot.h"

#include <algorithm>

using namespace eng;
using light::scaled;

static constexpr const char* shortage = "EquipLottery_Prepaid_Shortage";

static Ref<NumberSlot> priceTag(const LotteryPrice& price) {
  return make<NumberSlot>(price.currency == LotteryCoins ? "jinbi.png" : "mozuan.png", 70, fmt("%d", price.amount));
}

GEquipLottery::GEquipLottery(const GLotteryNodeInforModel& lottery, const LotteryBoard& board)
    : FramedScreen("tittle_equip_lottery.png"), id_(lottery.id()), price_(lottery.price),
      refreshPrice_(lottery.refresh) {
  put(body, picture("other/lottery_show_board.png"), {.at = DP(160, 204)});
  for (Cell i = 0; i < cells; i++) {
    faces_[i] = put(body, LMenu::create(DS(58, 58)), {.at = placeOf(i)});
    faces_[i]->setTarget(this, [this, i] { showCard(i); });
  }
  left_ = put(body, make<GTimer>(D(11), Call<void()>{this, &GEquipLottery::hideCards}),
              {.at = DP(163, 17), .anchor = {0, .5f}});
  put(left_, picture("lottery_remaining_time_label.png"), {.at = {-D(30), left_->size().h / 2}});

  put(body, fitted(words("G-010", lottery.info->getLotteryReward()), D(10), DS(280, 14)),
      {.at = DP(160, 91), .color = Color{240, 218, 142}});
  refresh_ = put(body, captioned("btn_clip_normal.png", DS(100, 39), {this, &GEquipLottery::refreshBoard}),
                 {.at = DP(100, 65)});
  draw_ = put(body, captioned("btn_begin_lottery_normal.png", DS(100, 39), {this, &GEquipLottery::beginLottery}),
              {.at = DP(220, 65)});
  put(body, priceTag(refreshPrice_), {.at = DP(100, 38)});
  drawPrice_ = put(body, priceTag(price_), {.at = DP(220, 38)});
  takeTouches({.priority = -127}); // after the buttons

  // Has to stay last, since lay() uses the timer, both buttons and the price tag made above.
  lay(board);
}

// Counts from the top left, row by row. Cell 0 lies at (86, 262), cell 4 in the middle at (156,
// 201) and cell 8 at (226, 140), before DP is applied.
Vec GEquipLottery::placeOf(Cell cell) const {
  return DP(156 + 70 * (float(cell % 3) - 1), 201 + 61 * (1 - float(cell / 3)));
}

// Old marks, cards and time are cleared first, so a new board never mixes with the last one. Cards
// beyond the ninth are dropped, and with fewer than nine the remaining cells show backs.
void GEquipLottery::lay(const LotteryBoard& board) {
  hideCards();
  cards_ = board.cards;
  cards_.resize(std::min(cards_.size(), cells));
  showCards();
  for (Cell i = 0; i < cards_.size(); i++)
    if (toInt(cards_[i].last) == 1) mark(i);
  price_.amount = board.price;
  drawPrice_->setText(fmt("%d", price_.amount));
  left_->makeTime(board.seconds);
  enableButtons();
}

void GEquipLottery::showCards() {
  for (Cell i = 0; i < cells; i++) {
    auto face =
        i < cards_.size() ? Ref<Sprite>(LEquipShow::create(cards_[i].serial)) : picture("equip_lottery_back.png");
    face->setScale(1.17f);
    faces_[i]->setSprite(face);
  }
}

// Can also run in the middle of a walk. busy_ is left alone then, so the buttons stay locked until
// endWalk() has finished its sequence.
void GEquipLottery::hideCards() {
  left_->clearTimer();
  cards_.clear();
  taken_ = {};
  for (auto& mark : marks_)
    if (mark) mark->remove();
  showCards();
  enableButtons();
}

void GEquipLottery::showCard(Cell cell) {
  if (busy_ || cell >= cards_.size() || !cards_[cell].equip) return;
  overlayScreen(equipmentPage(*cards_[cell].equip));
}

void GEquipLottery::mark(Cell cell) {
  taken_[cell] = true;
  marks_[cell] = put(body, picture("lottery_getted.png"), {.at = placeOf(cell) + DP(5, -15), .z = 2});
}

// Drawing needs a card that is not yet taken: with nine cards it is possible at eight taken, but
// not at nine. Without cards 0 < 0 fails, so a hidden board cannot be drawn from.
void GEquipLottery::enableButtons() {
  refresh_->setTouchEnabled(!busy_);
  draw_->setTouchEnabled(!busy_ && std::ranges::count(taken_, true) < std::ssize(cards_));
}

// What the player asks for.

void GEquipLottery::askBoard() {
  // A board that arrives during a draw is dropped, because laying it would replace the cards under
  // the moving light.
  lotteries()->getEquipLottery(id_, {this, [this](const LotteryBoard& board) {
                                       if (board.result == 0 && !busy_) lay(board);
                                     }});
}
void GEquipLottery::refreshBoard() {
  if (suffices(refreshPrice_, shortage)) lotteries()->refreshEquipLottery(id_, {this, &GEquipLottery::dealt});
}
void GEquipLottery::beginLottery() {
  if (suffices(price_, shortage)) lotteries()->drawEquipLottery(id_, {this, &GEquipLottery::won});
}

// Result 1 leads to recharging and 3 to an alert, and the board stays open. Result 2 reloads the
// list and closes this screen.
void GEquipLottery::refuse(int result) {
  enum { TooFewDiamonds = 1, Closed, TooFewCoins };
  if (result == TooFewDiamonds) playerHooks.recharge(shortage);
  if (result == TooFewCoins) alert("B-015");
  if (result != Closed) return;
  lotteries()->refreshTaskList();
  closeScreen(this);
}

void GEquipLottery::dealt(const LotteryBoard& board) {
  if (board.result == 0) lay(board);
  else refuse(board.result);
}

void GEquipLottery::won(const LotteryBoard& board) {
  if (board.result != 0) return refuse(board.result);
  if (board.cards.empty()) return hideCards();
  // The new price counts from now on, but its tag changes only when the walk is over.
  price_.amount = board.price;
  if (cards_.empty()) { // their time was up meanwhile
    if (board.cards[0].equip) overlayScreen(equipmentPage(*board.cards[0].equip));
    return;
  }
  const int before = lit_;
  // Equal cards may lie on the board, so those already taken are passed over. Of several free ones
  // the last is chosen: with the same serial on cells 2 and 6, both free, it is 6.
  for (Cell i = 0; i < cards_.size(); i++)
    if (cards_[i].serial == board.cards[0].serial && !taken_[i]) won_ = i;
  lit_ = int(won_);
  busy_ = true;
  enableButtons();
  steps_.clear();
  // With a single free cell there is nowhere to wander. steps_ then stays empty, and the draw goes
  // straight to endWalk().
  if (std::ranges::count(taken_, false) > 1) steps_ = BoardWalk::find(before, lit_, taken_, random_);
  step_ = 0;
  if (steps_.empty()) return endWalk();
  walks_ = true;
  after("walk", BoardWalk::secondsBefore(0, int(steps_.size())), {this, &GEquipLottery::walkOn});
}

// The light.

void GEquipLottery::flash(Cell cell, float seconds) {
  // The shade is placed by its corner, so half of its 58 is taken off to centre it on the cell.
  auto* light = put(body, shade({255, 236, 150}, 200, DS(58, 58)), {.at = placeOf(cell) - DP(29, 29), .z = 2});
  light->setBlend(additive);
  light->run(seq(fadeTo(seconds, 0), removeSelf()));
  // Lifted while it is enlarged, so that neighbouring cards do not cover its edges.
  faces_[cell]->setZ(1);
  faces_[cell]->run(seq(scaleTo(.08f, 1.18f), scaleTo(.2f, 1), [face = faces_[cell]] { face->setZ(0); }));
}

void GEquipLottery::walkOn() {
  const int all = int(steps_.size());
  const Cell cell = Cell(steps_[step_++]);
  // The last step is not lit here, because endWalk() gives the final card a longer flash. Of five
  // steps, four flash on the way.
  if (int(step_) == all) return endWalk();
  sound::effect("audio/lottery_move.mp3");
  flash(cell, .45f);
  scaled(YParticleShow::create("A0047_01_01.plist", placeOf(cell), .5f, 1), 1.6f)->startActionIn(body, 3);
  after("walk", BoardWalk::secondsBefore(int(step_), all), {this, &GEquipLottery::walkOn});
}

// Reached from the last step, from a tap, or directly from won(). Clearing walks_ and stopping the
// timer first keeps a further tap or a pending step from starting the sequence twice.
void GEquipLottery::endWalk() {
  walks_ = false;
  stopTimer("walk");
  run(seq(
      delay(.3f),
      [this] {
        sound::effect("audio/lottery_down.mp3");
        flash(won_, 1.6f);
        scaled(YParticleShow::create("faguang_fang.plist", placeOf(won_), 1.5f, 1), 2)->startActionIn(body, 3);
      },
      delay(1.5f),
      [this] {
        // The time may have run out during the walk, and then there is no card left to mark.
        if (!cards_.empty()) mark(won_);
      },
      delay(1),
      [this] {
        busy_ = false;
        drawPrice_->setText(fmt("%d", price_.amount));
        enableButtons();
      }));
}

bool GEquipLottery::ccTouchBegan(const Touch& touch) { return walks_ && ground->hit(touch.at); }
// Asked again, since the walk may have ended by itself while the finger was down.
void GEquipLottery::ccTouchEnded(const Touch&) {
  if (walks_) endWalk();
}
