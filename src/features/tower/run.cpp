/*
 * Asks the server about the tower and keeps what it answers as the state of the run. Each answer
 * goes through ask(): its code is brought to one meaning, a success is taken apart by take(), and
 * only then does the caller hear the code. Answers are plain rows of fields, so the order in which
 * values are read is the protocol itself.
 */
#include "tower/run.h"

#include "engine/io/notices.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/prepaid.h"

#include <algorithm>
#include <map>

using namespace eng;

// How many fields a success brings at least. What it tells beyond its code differs for two of them: rewards come with
// 0, or 1 when there are none, and after a jump with 2; and the shop that has closed meanwhile counts as visited.
static int resultOf(ZPushTowerDataModel::Question question, const Fields& request, bool failed, const Fields& answer) {
  using Model = ZPushTowerDataModel;
  static const std::map<int, int> last{{Model::FloorsAhead, 7}, {Model::Run, 13},         {Model::LineUp, 12},
                                       {Model::Records, 6},     {Model::Battle, 3},       {Model::Result, 1},
                                       {Model::Rewards, 2},     {Model::RevivalPrice, 2}, {Model::Revival, 2}};
  // A question that is not in the table needs no more than its code.
  const auto found = last.find(question);
  const int code = answer.result(failed, found == last.end() ? 0 : found->second);
  const bool isSuccess =
      (question == Model::Rewards && code == (request.num(0) ? 2 : 1)) || (question == Model::Purchase && code == 3);
  return isSuccess ? 0 : code;
}

void ZPushTowerDataModel::ask(Question question, const Fields& fields, bool quietly, Answer<> told) {
  const auto heard = [=, this](bool failed, const Fields& answer) {
    int code = resultOf(question, fields, failed, answer);
    constexpr int tooPoor = 1, notOpen = 1;
    // Taken before the caller is told, so that he finds the new state when he hears of the
    // success. After a failure the old state stays.
    if (code == 0) take(question, answer);
    if (question == Battle && code == 0 && !battle) code = notOpen; // its record cannot be read
    if (code == tooPoor) price = {answer.num(1), answer.num(2)};
    told(code);
  };
  auto* net = YNetManager::shareYNetManager();
  quietly ? net->askQuietly(question, fields, {this, heard}) : net->ask(question, fields, {this, heard});
}

void ZPushTowerDataModel::take(Question question, const Fields& answer) {
  switch (question) {
  case FloorsAhead: return takeFloorsAhead(answer);
  case Run: return takeRun(answer);
  case LineUp: return takeLineUp(answer);
  case Records: return takeRecords(answer);
  case Battle:
    CurrentLevId_ = answer.num(1);
    battle = BattleInitInfo::read(answer, 2);
    break;
  case Result: stars = answer.num(1); break;
  // The coins come in a field of their own, before the list. They are put in front as a reward
  // like the others: 300 in field 2 gives a first entry of 300 coins. That happens before the
  // loop, so that it reaches them too.
  case Rewards:
    rewards = YDropNode::read(answer, 3);
    if (const int coins = answer.num(2); coins > 0)
      rewards.insert(rewards.begin(), make<YDropNode>(DropCoin, 0, 0, coins));
    for (auto& reward : rewards) reward->getAwardLogic();
    break;
  case RevivalPrice: price = {answer.num(1), answer.num(2)}; break;
  case Revival: payWith(answer.num(1), answer.num64(2)); break;
  case Offers:
    offers.clear();
    // Five fields to an offer, and below seven to a row of the ranking, just as many as their
    // constructors read. The old entries are cleared first, or they would stay in front.
    for (auto& offer : answer.groups(1, 5)) offers.emplace_back(offer);
    break;
  case Purchase: payWith(answer.num(2), answer.num64(3)); break;
  case Ranking:
    ranking.clear();
    for (auto& row : answer.groups(2, 7)) ranking.emplace_back(row);
    break;
  case Blessing: hadSelectedBasicBuff_ = true; break;
  }
}

static std::vector<int> numbers(const std::vector<std::string>& texts) {
  std::vector<int> numbers;
  for (auto& text : texts) numbers.push_back(toInt(text));
  return numbers;
}

// The boss's place among the enemies, these, the pets, and the bonuses. Numbers stand before both lists.
void ZPushTowerDataModel::takeFloorsAhead(const Fields& answer) {
  // A new object each time, so whoever still holds the previous one does not see it change.
  ahead = make<ZPushTowerBossInfo>();
  auto enemies = numbers(answer.counted(2));
  // Each list stands behind its own count, so the places of what follows depend on the lengths.
  // With 4 enemies from field 3 on, the count of the pets is field 7; with 2 pets, the bonuses
  // begin at field 10.
  const int boss = answer.num(1), pets = 3 + int(enemies.size()), bonuses = pets + 1 + int(answer.counted(pets).size());
  // Brings the boss to the front and keeps the order of the others: boss 3 of a, b, c, d gives c,
  // a, b, d. Counted from 1, a boss in first place or outside the list changes nothing.
  if (boss > 1 && boss <= int(enemies.size()))
    std::rotate(enemies.begin(), enemies.begin() + boss - 1, enemies.begin() + boss);
  ahead->setEnemyArr(enemies);
  ahead->setPetArr(numbers(answer.counted(pets)));
  ahead->setPetPercentage(answer.num(bonuses));
  ahead->setHeroType(answer.num(bonuses + 1));
  ahead->setBuffType(answer.num(bonuses + 2));
  ahead->setPercentage(answer.num(bonuses + 3));
  ahead->setSpecificPercentage(answer.num(bonuses + 4));
  ahead->setSpecificHeroArr(numbers(answer.rest(bonuses + 5).texts()));
}

// Reads the fields 1 to 13 in turn. The order of the pointers is that of the server, so a value
// moved or added in a list shifts all after it.
void ZPushTowerDataModel::takeRun(const Fields& answer) {
  int field = 1;
  constexpr int highest = 100000; // floors that are reckoned with
  for (int* value : {&CurrentLev_, &CurrentLevId_}) *value = std::clamp(answer.num(field++), 0, highest);
  IsDead_ = answer.num(field++) != 0;
  RemainingTimes_ = answer.num(field++);
  hadSelectedBasicBuff_ = answer.num(field++) != 0;
  for (int* value : {&TotalAttackBuff_, &TotalHpBuff_, &TotalMagicBuff_, &LevsToReward_, &LevsToShop_, &TodayStar_,
                     &SecondShop_, &TodayTreeTop_})
    *value = answer.num(field++);
  // Comes last, so that whoever listens reads a run that is renewed as a whole.
  notices::post("PTPuahJump180");
}

void ZPushTowerDataModel::takeRecords(const Fields& answer) {
  int field = 1;
  for (int* value : {&TopStar_, &HistoryLev_, &TodayLevs_, &BasicAttackBuff_, &BasicHpBuff_, &BasicMagicBuff_})
    *value = answer.num(field++);
}

// A hero as the run has him: his card, his health as a share, and what he has more of.
static Ref<ZPushTowerHeroInfo> heroOf(const Fields& told) {
  // The fields of one hero: four skills from 4 on, six items of seven fields from 8 on, then
  // health at 50 and the bonuses up to 53. That makes 54, the width that takeLineUp() cuts by.
  enum { Id, Hero, Breakthroughs, Experience, Skills, Items = Skills + 4, Health = Items + 6 * 7, Attack, Hp, Magic };
  // The player's own card is preferred. If he does not have it, one is built from what was told; a
  // hero whom the card list does not know gives null, and his place is then empty.
  Ref<KCardInfoModel> card = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(told.text(Id));
  if (!card) {
    if (!KCardSystem::shareKCardSystem()->getCardList()->find(told.num(Hero))) return nullptr;
    KCardInfoModel::Texts skills, items;
    for (int i = Skills; i < Items; i++) skills.push_back(told.text(i));
    for (int item = Items; item < Health; item += 7)
      for (int i : {0, 1}) items.push_back(told.text(item + i)); // with its level
    card = KCardInfoModel::createStrengthen(told.num(Hero), told.num(Experience), skills, items);
    card->setCardId(told.text(Id));
    card->setCardStrengthLev(told.num(Breakthroughs));
  }
  auto hero = make<ZPushTowerHeroInfo>();
  hero->setCardInfoModel(card);
  // The share becomes a whole percentage, with the rest cut off: 0.455 gives 45.
  hero->setRemainingHP(float(int(told.real(Health) * 100)));
  hero->setAttackBuff(told.num(Attack));
  hero->setHPBuff(told.num(Hp));
  hero->setMagicBuff(told.num(Magic));
  return hero;
}

// Field 0 is the code, 1 to 10 are the places and 11 and 12 the pets; the heroes follow from 13
// on. They are read first, because a place names only the id of its hero.
void ZPushTowerDataModel::takeLineUp(const Fields& answer) {
  constexpr int blocks = 13, width = 54;
  std::map<std::string, Ref<ZPushTowerHeroInfo>> heroes;
  for (auto& told : answer.groups(blocks, width)) heroes[told.text(0)] = heroOf(told);
  int field = 1;
  for (auto& place : places) {
    const std::string& told = answer.text(field++);
    const auto hero = heroes.find(told);
    // "-1" is a locked place. An id without a block, such as "0", leaves the place open and empty.
    place = {hero == heroes.end() ? nullptr : hero->second, told == "-1"};
  }
  for (auto& place : pets) {
    const std::string& told = answer.text(field++);
    place = {KCardSystem::shareKCardSystem()->getPetInfoModelFromListByPetId(told), told == "-1"};
  }
}

// The same twelve fields as takeLineUp() reads, in the same order. A fallen hero is still named
// here, unlike in what the screen sends to a battle.
Fields ZPushTowerDataModel::lineUp() const {
  Fields fields;
  for (auto& place : places)
    fields.add(place.hero ? place.hero->getCardInfoModel()->getCardId() : place.locked ? "-1" : "0");
  for (auto& place : pets) fields.add(place.pet ? place.pet->getCardId() : place.locked ? "-1" : "0");
  return fields;
}
