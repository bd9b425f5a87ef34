// What a side does in a battle: its runs along the time bar, its turns, and its changes.
#include "battle/field/attack.h"
#include "battle/field/formation.h"
#include "battle/view/battle_ui.h"
#include "battle/view/blood_bar.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/hero_card.h"

#include <algorithm>

using namespace eng;

void BattleArrayNode::timeStartAction(const battle::MoveEvent& event) {
  for (auto& soldier : event.soldier())
    if (auto* card = getCardNodeById(soldier.id())) card->timeStartAction(float(soldier.distance()));
}

// The rows are worked out anew at each step, since heads move at different paces and those that
// overlapped may have parted.
void BattleArrayNode::timeMoveAction(float progress) {
  for (auto& card : cards_) card->timeMoveAction(progress);
  spreadHeads();
}

// Heads that would lie on each other stand in rows.
void BattleArrayNode::spreadHeads() {
  constexpr float width = 15, height = 14;
  std::vector<std::pair<float, int>> placed; // where along the bar, and in which row
  for (auto& card : cards_) {
    auto* head = card->head();
    if (!head) continue;
    const float at = CCPDefine::fValue(head->at().x);
    int row = 0;
    // Takes the lowest row in which no head placed so far is nearer than the width. Heads at 100,
    // 110 and 120 get rows 0, 1 and 0: the third is only 10 from the second, but that one is in
    // another row, and it is 20 from the first.
    while (
        std::ranges::any_of(placed, [&](auto& one) { return one.second == row && std::abs(one.first - at) < width; }))
      row++;
    placed.emplace_back(at, row);
    card->liftHead(height * float(row));
  }
}

// Brings the heads to the end of their run before the cards stop, so that a last step that fell
// short does not leave them behind.
void BattleArrayNode::timeStopAction() {
  timeMoveAction(1);
  for (auto& card : cards_) card->timeStopAction();
}

void BattleArrayNode::refresh(const Soldiers& soldiers) {
  for (auto& soldier : soldiers)
    if (auto* card = getCardNodeById(soldier.id())) {
      card->setHeroStep(float(soldier.distance()));
      card->showRates(soldier.hp_rate(), soldier.mp_rate());
    }
}

void BattleArrayNode::cardMoveAction() {
  // walks_ remembers whether the side is walking, so a repeated call does not start the animation
  // again; cardStopAction() likewise stops only a side that walks.
  if (std::exchange(walks_, true)) return;
  for (auto& card : cards_) card->standAnimation();
}

void BattleArrayNode::cardStopAction() {
  if (!std::exchange(walks_, false)) return;
  for (auto& card : cards_) card->stopAnimation();
}

void BattleArrayNode::unboundAllaction() {
  for (auto& card : cards_) card->unboundAllaction();
}

// A soldier with an ordinary card moves to his new place within half a second. One without a card,
// or whose card is there only for links, gets a new card, set in place before it appears. Both
// ways end in done, which the law waits for.
void BattleArrayNode::changeFormation(int count, const battle::Soldier& soldier) {
  places_ = count;
  const Call<void()> done{this, [this] { law_.changeFormationFinished(); }};
  auto* card = getCardNodeById(soldier.id());
  if (card && !card->onlyLinks()) {
    card->getCardInfo().cardPlace = soldier.position();
    return card->run(seq(moveTo(.5f, getCardNodeBattlePosition(*card)), done));
  }
  BattleCardInfo info(soldier);
  info.cardType = BattleCardInfo::Ordinary;
  card = addCard(info);
  card->setAt(getCardNodeBattlePosition(*card));
  card->newCardShowAnimation(done);
}

void BattleArrayNode::cardDeadNotify(BattleCardNode& card) {
  const auto found = byId_.find(card.getCardInfo().cardId);
  // The id is dropped only if it still leads to this very card; another card with the same id must
  // stay findable.
  if (found != byId_.end() && found->second == &card) byId_.erase(found);
  std::erase(cards_, &card); // it stays a child, as others may still look at it
}

// Turns. One is over when none of its attacks runs and none will follow.

void BattleArrayNode::convergeNotify(std::vector<battle::Attack> attacks, BattleCardNode* target) {
  // Only stores the attacks. The first of them is not started here or in converge(), which begins
  // at index 1; the others wait until attackStruck() is called.
  turn_.attacks = std::move(attacks);
  turn_.converges = true;
  turn_.target = target;
  if (target) target->setIsBeConverge(true);
}

void BattleArrayNode::skillLinkNotify(std::vector<battle::Attack> attacks, BattleCardNode* opener) {
  turn_.attacks = std::move(attacks);
  turn_.opener = opener;
}

// Each attack counted here must be reported to attackOver() with the number returned, or the turn
// never ends. The number tells a late report of an earlier turn from those of the present one.
int BattleArrayNode::attackBegins() {
  turn_.running++;
  return turn_.number;
}

void BattleArrayNode::attackStruck() {
  // The flag is cleared as it is read, so that the strikes of those who join in do not set off the
  // whole convergence again. In a skill link, by contrast, each strike calls up the next card.
  if (std::exchange(turn_.converges, false)) converge();
  else if (turn_.opener) linkOn();
}

// All others join in against one card, one after another.
void BattleArrayNode::converge() {
  if (auto* hud = law_.getBattleUI())
    hud->convergeAnimation(turn_.target ? turn_.target->at() : getArrCenterPosition());
  if (turn_.target && turn_.target->picture())
    turn_.target->picture()->run(KCommonFunction::shakeAction(.5f, .02f, 20, .01f));
  float wait = 1.3f;
  for (size_t i = 1; i < turn_.attacks.size(); i++) {
    // The attacks start 1.7, 2.1, 2.5 seconds from now and so on. The wait grows before the card
    // is looked up, so a missing card leaves a gap and the others keep their times.
    wait += .4f;
    auto* card = getCardNodeById(turn_.attacks[i].attacker().id());
    if (!card) continue;
    card->startConvergeAnimation();
    make<Attack>(*card, turn_.attacks[i])->start(wait);
  }
}

// The next card of a skill link gets ready.
void BattleArrayNode::linkOn() {
  if (turn_.next >= turn_.attacks.size()) return;
  const bool first = turn_.next == 1;
  if (auto* hud = law_.getBattleUI(); hud && first) hud->skillLinkAnimation();
  // The wait itself counts as a running attack. Otherwise the attack that has just struck could
  // end the turn before the next one begins.
  turn_.running++;
  after(first ? 1.5f : .7f, {this, &BattleArrayNode::linkNext});
}

void BattleArrayNode::linkNext() {
  const auto& attack = turn_.attacks[turn_.next];
  if (auto* card = getCardNodeById(attack.attacker().id())) {
    if (auto* hud = law_.getBattleUI()) {
      hud->skillLinkComboStart(); // once; not before the flash is over
      hud->skillLinkComboAdd();
    }
    if (card->onlyLinks()) card->takeLinkPlace(int(turn_.next));
    // Moved on before the attack starts, as its strike leads back to linkOn(), which reads next.
    turn_.next++;
    make<Attack>(*card, attack)->start();
  }
  // Must stay last: it can end the turn, and endTurn() throws away turn_.attacks, into which
  // attack refers.
  attackOver(turn_.number); // this wait; without the card the link ends here
}

void BattleArrayNode::attackOver(int turn) {
  // Reports with an old number are ignored: one from turn 3 that arrives in turn 4 must not count
  // down the attacks of turn 4.
  if (turn == turn_.number && --turn_.running == 0) endTurn();
}

// The card does not die at once; endTurn() starts its death when the last attack is over.
void BattleArrayNode::dieWithTurn(BattleCardNode& card) { turn_.dying.push_back(&card); }

// Runs twice when cards die. The first pass opens a new turn in which each death counts as
// running; the last death to finish brings attackOver() back here, and with nobody left to die the
// next message is read. With two deaths running goes 2, 1, 0.
void BattleArrayNode::endTurn() {
  setZ(0);
  if (turn_.target) turn_.target->setIsBeConverge(false);
  if (auto* hud = law_.getBattleUI(); hud && turn_.opener) hud->skillLinkComboStop();
  // Taken out before turn_ is emptied. The list is local, so it outlasts a nested endTurn() that
  // the last over() may set off within the loop, and the check at the end still sees the deaths of
  // this pass.
  const auto dying = std::move(turn_.dying);
  const int number = turn_.number + 1;
  turn_ = {};
  turn_.number = number;
  turn_.running = int(dying.size());
  for (auto& card : dying) {
    const Call<void()> over{this, [this, number] { attackOver(number); }};
    // An entry whose card is gone must be counted off all the same, or the new turn would never
    // come to its end.
    if (card) card->deadAnimation(over);
    else over();
  }
  if (dying.empty()) law_.parseNextMessage();
}
