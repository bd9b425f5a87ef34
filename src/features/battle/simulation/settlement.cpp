/*
 * Turns a computed battle into the flat list of fields that tells its outcome, or into a shorter
 * one when the player gives up. settlementOf writes the result, a check text and who is left, in
 * one form for the tower and in another for the rest. Then come the time, one field for each
 * column of two tables, and the action log. The tables read the CardRecord that a card has
 * gathered during the battle. Fields are added without names, so their order is the format: a
 * column put in or taken out shifts all that follow.
 */
#include "battle/simulation/settlement.h"

#include "engine/core/clock.h"
#include "support/text.h"

#include <span>

using namespace eng;

// The sum is written in decimal with the key behind it, so 1501 is hashed as "1501" and the key.
// With 64 bits, stage, result and score can't overflow when they are added.
std::string checkText(int64_t sum) { return CCStringExtend::getStringMd5(std::to_string(sum) + SETTLEMENT_KEY); }

// Statistics. Each field lists one value of all cards.

namespace {

// The lambdas capture nothing, so a plain function pointer holds them and the tables can be
// constexpr. Where `whole` is set, addColumns cuts off the fraction; otherwise it writes two
// decimals.
struct Column {
  double (*of)(const YCardNode&);
  bool whole = true;
};
#define RECORD(field)                                                                                                  \
  {                                                                                                                    \
    [](const YCardNode& card) { return double(card.record.field); }                                                    \
  }
#define EXACT(field)                                                                                                   \
  {                                                                                                                    \
    [](const YCardNode& card) { return double(card.record.field); }, false                                             \
  }
constexpr Column ownColumns[] = {
    {[](const YCardNode& card) { return double(card.getCardSerialNum()); }},
    {[](const YCardNode& card) { return double(!card.record.hasDied); }},
    RECORD(deaths),
    RECORD(initialBlood),
    RECORD(mostCured),
    RECORD(mostCuredTargets),
    RECORD(recovered),
    RECORD(damageTaken),
    RECORD(mostDamage),
    RECORD(mostCriticalDamage),
    RECORD(mostTargets),
    RECORD(attacks),
    RECORD(mostSkillDamage),
    RECORD(mostCriticalSkillDamage),
    RECORD(mostSkillTargets),
    RECORD(skills),
    EXACT(mostImmunity),
    EXACT(leastImmunity),
    EXACT(immuneTime),
    EXACT(mostArmorBroken),
    EXACT(leastArmorBroken),
    EXACT(mostDucking),
    EXACT(leastDucking),
    EXACT(duckingTime),
    {[](const YCardNode&) { return 0.; }, false}, // resistance to magic, which nothing tests
    {[](const YCardNode&) { return 0.; }, false},
    RECORD(mostRebound),
    RECORD(leastRebound),
    RECORD(rebound),
    EXACT(longestStun),
    EXACT(shortestStun),
    RECORD(mostStunned),
    RECORD(stuns),
    RECORD(converges),
    RECORD(surplusBlood),
    RECORD(surplusMana),
    RECORD(attackDamage),
    RECORD(skillDamage),
    RECORD(cured),
    RECORD(wasCured),
    RECORD(criticalAttacks),
    RECORD(criticalSkills)};
constexpr Column enemyColumns[] = {{[](const YCardNode& card) { return double(card.getMonsterSerialNum()); }},
                                   RECORD(initialBlood),
                                   RECORD(mostCured),
                                   RECORD(mostCuredTargets),
                                   RECORD(recovered),
                                   RECORD(damageTaken),
                                   RECORD(mostDamage),
                                   RECORD(mostCriticalDamage),
                                   RECORD(mostTargets),
                                   RECORD(attacks),
                                   RECORD(mostSkillDamage),
                                   RECORD(mostCriticalSkillDamage),
                                   RECORD(mostSkillTargets),
                                   RECORD(skills),
                                   RECORD(converges)};
#undef RECORD
#undef EXACT

// A gap is written as 0, so that a card has the same index in each field. For 99.9, a gap and
// 12.5, a whole column gives "99,0,12" and an exact one "99.90,0,12.50".
void addColumns(Fields& fields, std::span<const Column> columns, const YArraySystemNode::Cards& cards) {
  for (auto& column : columns) {
    std::string values;
    for (auto* card : cards) {
      if (!values.empty()) values += ',';
      if (!card) values += '0';
      else if (column.whole) values += std::to_string(int64_t(column.of(*card)));
      else values += fmt("%0.2f", column.of(*card));
    }
    fields.add(values);
  }
}

// Who lives, in the order of the places.
Targets living(const YArraySystem& side) {
  Targets cards = side.cards();
  auto* friendPlace = side.getFriendCardPosition();
  if (friendPlace && friendPlace->getCardSystem()) cards.push_back(friendPlace->getCardSystem());
  return cards;
}

void addIds(Fields& fields, const Targets& cards) {
  for (auto* card : cards) fields.add(card->getCardNode().getCardId());
}

// A fallen card is still named. "0" stands for an index beyond the list and for a place with
// neither a living nor a dead card.
std::string idAt(const YArraySystem::Places& places, size_t index) {
  if (index >= places.size()) return "0";
  auto* card = places[index]->getCardSystem();
  if (!card) card = places[index]->getDeadCardSystem();
  return card ? card->getCardNode().getCardId() : "0";
}

void addTower(Fields& fields, const YArraySystem& side) {
  const auto& relief = side.getReliefCardPostionSystemList();
  Targets alive = side.cards();
  // Ten ids are wanted on top of what the list already holds: four living cards and a relief of
  // three give seven ids and then "0" three times.
  const int places = fields.count() + 10;
  addIds(fields, alive);
  for (size_t i = 0; fields.count() < places; i++) fields.add(idAt(relief, i));
  for (size_t i = 0; i < 2; i++) fields.add(idAt(side.getPetPostionSystemList(), i));
  for (auto& place : relief)
    if (auto* card = place->getCardSystem(); card && card->getCardCurrentBlood() > 0) alive.push_back(card);
  fields.add(alive.size());
  for (auto* card : alive) {
    fields.add(card->getCardNode().getCardId());
    fields.add(int(card->getCardCurrentBlood()));
  }
}

} // namespace

Fields settlementOf(YGameManager& battle) {
  const auto& setUp = battle.getGameInitData();
  auto& law = battle.law();
  auto& side = law.getSelfArray();
  const int stage = setUp.getStageId(), result = law.getIsWin() ? 0 : 2;
  const int score = battle.isWorldBoss() ? law.getHurtValue() : law.getScore();
  // The tower's form leaves out stage and score, but its check text covers them all the same.
  const std::string check = checkText(int64_t(stage) + result + score);

  Fields fields;
  side.removeAllCardPassiveEffect(); // health counts without it
  if (battle.isPushTower()) {
    fields = {result, check};
    addTower(fields, side);
  } else {
    const auto alive = living(side);
    fields = {stage, result, score, check, alive.size()};
    addIds(fields, alive);
  }
  side.startAllCardPassiveEffect();
  fields.add(nowMs());

  auto team =
      battle.isPushTower() ? setUp.selfArrayNode.getTeamAndReliefArrWithSeq() : setUp.selfArrayNode.getTeamArrWithSeq();
  team.resize(std::min<size_t>(team.size(), 10));
  addColumns(fields, ownColumns, team);
  // Has to come after addColumns, which still reads this value. A second settlement of the same
  // records tells 0 here.
  for (auto* card : team) // told once
    if (card && card->record.hasDied) card->record.initialBlood = 0;
  YArraySystemNode::Cards enemies;
  for (auto& wave : setUp.enemyArrayNodes) {
    const auto cards = wave.getTeamArrWithSeq();
    // The last entry is the friend's place, which is left out for enemies. Five remain for each
    // wave, so three waves give 15 values in a field, gaps included.
    enemies.insert(enemies.end(), cards.begin(), cards.end() - 1);
  }
  addColumns(fields, enemyColumns, enemies);
  for (auto& action : law.arrActionLog) fields.add(action.text());
  return fields;
}

// The 3 stands where settlementOf has its result. No score is told or summed, so the check covers
// stage + 3, and the ids follow without their number.
Fields concessionOf(const YGameManager& battle) {
  constexpr int givenUp = 3;
  const int stage = battle.getGameInitData().getStageId();
  Fields fields{stage, givenUp, checkText(int64_t(stage) + givenUp)};
  addIds(fields, living(battle.law().getSelfArray()));
  return fields;
}
