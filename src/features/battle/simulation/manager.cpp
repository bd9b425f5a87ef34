/*
 * Holds what one battle needs and leads it from start to result. begin() replaces clock and law,
 * so the same object can compute a battle and then play it again; after that the law does the
 * work, step by step through goOn().
 */
#include "battle/simulation/manager.h"

#include "data/config.h"

using namespace eng;

YGameManager::YGameManager(Ref<YGameInitDataNode> setUp, unsigned seed)
    : manaCoefficient(config::real("Factor_of_Coefficient_Mp", {}, 1)),
      timeLimit(float(config::num("LimitTime_for_Level", {}, 180))), setUp_(std::move(setUp)), report_(seed) {
  for (int attack = 1; attack <= 3; attack++)
    for (int armour = 1; armour <= 4; armour++)
      attackDefense_[size_t(attack - 1)][size_t(armour - 1)] =
          config::real("Config_of_Attack_Defense", fmt("%d-%d", attack, armour), 1);
}
YGameManager::~YGameManager() = default;

// Kinds count from 1 and the table from 0, so attack 2 against armour 3 reads [1][2].
float YGameManager::getValueOfAttackDefense(int attack, int armour) const {
  const bool known = attack >= 1 && attack <= 3 && armour >= 1 && armour <= 4;
  return known ? attackDefense_[size_t(attack - 1)][size_t(armour - 1)] : 1;
}

void YGameManager::begin(BattleWitness* witness) {
  witness_ = nullptr;
  law_ = nullptr; // before the clock, on which its cards are
  clock_.emplace();
  report_.resetBattleControlCount();
  setUp_->forgetRecords();
  witness_ = witness;
  // law_ is set before init() runs, because the sides built there receive this battle and law()
  // reads through law_.
  law_ = construct<YGameLawController>(*this);
  law_->init();
  law_->startGame();
}

void YGameManager::calculateBattleResult() {
  begin(nullptr);
  while (!law_->isOver()) law_->goOn();
}

void YGameManager::playBattleResult(BattleWitness* witness) { begin(witness); }

bool YGameManager::goOn() {
  if (law_->isOver()) return false;
  law_->goOn();
  return true;
}
