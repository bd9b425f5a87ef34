/*
 * Works out which combinations a set of cards makes up, which skills they give a card, and at what
 * level. The server's answers fill levels_, while the rows of table_ name heroes and skills. A
 * card's bonus runs from the main team through getCardCombDICTByTeamCardID() and combinationsOf()
 * to the skill for the current level. While locked() holds, lookups give null, 0 or something
 * empty, but answers are still stored, so levels may be known before the feature opens.
 */
#include "player/combinations.h"

#include "data/texts.h"
#include "engine/io/notices.h"
#include "network/manager.h"
#include "player/teams.h"
#include "player/user.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Combinations, MCardsCombSystem::cleanMCardsCombSystem);
static const systems::Hook load(systems::Load::Combinations,
                                [] { MCardsCombSystem::shareMCardsCombSystem()->requestCardCombDetail(); });

static const CardBonus bonus(CardBonus::Combinations, [](const KCardInfoModel& card) {
  std::vector<int> skills;
  auto* system = MCardsCombSystem::peekMCardsCombSystem();
  if (!system) return skills;
  // The row can be used without a check: these ids come from rows of the table, and there are none
  // while locked() holds.
  for (int id : system->getActiveCardCombsByHeroModel(card))
    skills.push_back(system->getCardsCombInfoById(id)->getSkillIdByLevel(system->getCardsCombLevel(id)));
  return skills;
});

// An entry in this dictionary means that hero teams are still closed.
static bool locked() {
  return KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic().contains("Config_of_HeroTeam");
}

bool MCardsCombSystem::init() {
  table_ = eng::make<MCardsCombInfoList>();
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(
      this, {{368, &MCardsCombSystem::protocolCallback368}, {369, &MCardsCombSystem::protocolCallback369}});
  return true;
}

void MCardsCombSystem::requestCardCombDetail() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(368); }

void MCardsCombSystem::requestCardCombLevelup(int combination) {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(369, {combination, 1});
}

// For each combination its id and a number of triples, whose third field is the level; the last one counts.
void MCardsCombSystem::protocolCallback368(bool failed, const Fields& answer) {
  // A failed answer leaves the old levels in place and posts no notice.
  if (answer.result(failed) != 0) return;
  levels_.clear();
  for (int at = 1; answer.has(at + 1);) {
    // Fields 7, 2 and then six more, starting at 1, give end = 1 + 2 + 6 = 9, so field 8 is the
    // level of combination 7. The clamp keeps a huge count from overflowing the product, yet still
    // leaves end beyond the answer, so the next line stops there. Combinations read before that
    // stay.
    const int triples = answer.num(at + 1), end = at + 2 + 3 * std::clamp(triples, 0, answer.count());
    if (triples < 0 || end > answer.count()) break;
    // Without triples nothing is stored, and getCardsCombLevel() then answers 1.
    if (triples > 0) levels_[answer.num(at)] = answer.num(end - 1);
    at = end;
  }
  eng::notices::post("combinations");
}

void MCardsCombSystem::protocolCallback369(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 5);
  // Here the delegate hears nothing. Any other result reaches it, but only 0 changes the level and
  // the balance.
  if (result == Fields::failed) return;
  if (result == 0) {
    auto* user = KUserInformationModel::shareKUserInformationModel();
    levels_[answer.num(1)] = answer.num(3);
    enum { Fruit };
    const int cost = answer.num(5);
    if (answer.num(4) == Fruit) user->setBurningFruit(user->getBurningFruit() - cost);
    else user->setBurningVolume(user->getBurningVolume() - cost);
  }
  // Told last, so the delegate finds the new level and balance in place.
  delegate_.tell(&CardsCombsNoti::updateCardCombInfo, result);
}

MCardsCombInfo* MCardsCombSystem::getCardsCombInfoById(int combination) const {
  return locked() ? nullptr : table_->find(combination);
}

int MCardsCombSystem::getCardsCombLevel(int combination) const {
  if (locked()) return 0;
  auto level = levels_.find(combination);
  // A stored level below 1 counts as 1 too, so that a skill can be looked up for it.
  return level == levels_.end() ? 1 : std::max(1, level->second);
}

// Who makes up what.

static MCardsCombSystem::Cards mainTeam() {
  const auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  return teams->cardsOf(teams->getTeam(StageMode));
}

static int heroOf(const KCardInfoModel* card) { return card->getCardInfo()->getCardSerialNum(); }

MCardsCombSystem::Combinations MCardsCombSystem::activeFirst(Combinations rows) const {
  std::vector<int> team;
  for (auto* card : mainTeam()) team.push_back(heroOf(card));
  // Stable, so both the active rows and the rest keep the table's order among themselves.
  std::stable_partition(rows.begin(), rows.end(), [&](auto* row) { return row->isActiveComb(team); });
  return rows;
}

MCardsCombSystem::Combinations MCardsCombSystem::getAllCardCombs() const {
  Combinations all;
  if (!locked())
    for (auto& row : table_->rows()) all.push_back(row.get());
  return activeFirst(all);
}

MCardsCombSystem::Combinations MCardsCombSystem::getAllCardComsByheroModel(const KCardInfoModel& card) const {
  Combinations all = getAllCardCombs();
  std::erase_if(all, [&](auto* row) { return !row->isContainheroID(heroOf(&card)); });
  return all;
}

MCardsCombSystem::Groups MCardsCombSystem::getCardCombDICTByTeamCardID(Cards formation) const {
  Groups groups;
  if (locked()) return groups;
  // Sorts its own copy by hero, with the better card of a hero first. The search below takes the
  // first card that fits, so this order decides which of two cards belongs to the combination.
  std::stable_sort(formation.begin(), formation.end(), [](auto* a, auto* b) {
    if (heroOf(a) != heroOf(b)) return heroOf(a) < heroOf(b);
    return a->getCardModelTotalIntegratedSub() > b->getCardModelTotalIntegratedSub();
  });
  for (auto& row : table_->rows()) {
    Cards members;
    // One pass over the cards, looking for the row's next hero. For heroes 3 and 7 and cards 3
    // (strong), 3 (weak), 7 it takes the first and the last. This needs the row's heroes in
    // ascending order, as the cards are. The size is tested first because a complete row has no
    // next hero.
    for (auto* card : formation)
      if (members.size() < row->heroes.size() && heroOf(card) == row->heroes[members.size()]) members.push_back(card);
    if (members.size() == row->heroes.size()) groups.emplace_back(row->getMCardsCombInfoID(), members);
  }
  return groups;
}

std::vector<int> MCardsCombSystem::combinationsOf(const KCardInfoModel& card, const Groups& groups) {
  std::vector<int> ids;
  // Compares cards, not heroes: a weaker second card of the same hero is in no group and gets
  // nothing.
  for (auto& [id, members] : groups)
    if (std::ranges::any_of(members, [&](auto* member) { return member->getCardId() == card.getCardId(); }))
      ids.push_back(id);
  return ids;
}

std::vector<int> MCardsCombSystem::getActiveCardCombsByHeroModel(const KCardInfoModel& card) const {
  const Cards team = mainTeam();
  // A card outside the main team gets nothing, so the groups need not be built for it.
  const bool inTeam = std::ranges::any_of(team, [&](auto* member) { return member->getCardId() == card.getCardId(); });
  return inTeam ? combinationsOf(card, getCardCombDICTByTeamCardID(team)) : std::vector<int>();
}

// What they are.

std::string MCardsCombSystem::getCombsDescByLevel(int combination, int level) const {
  if (locked()) return "";
  const auto* row = table_->find(combination);
  const int skill = row ? row->getSkillIdByLevel(std::max(1, level)) : 0;
  return KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(skill)->getSkillDescription();
}

std::string MCardsCombSystem::getCombsDescByID(int combination) const {
  return getCombsDescByLevel(combination, getCardsCombLevel(combination));
}

std::string MCardsCombSystem::getCombsHeroDesc(int combination) const {
  if (locked()) return "";
  const auto* row = table_->find(combination);
  if (!row || row->heroes.empty()) return "nohero";
  std::string text = words("B-544");
  // The first hero follows the introduction after a space, the others after a comma: "... A, B,
  // C".
  for (int hero : row->heroes)
    text += (hero == row->heroes.front() ? " " : ", ") +
            KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero)->getCardName();
  return text;
}

std::string MCardsCombSystem::getCombsHeroAndSkillDesc(int combination) const {
  // Without this test a closed feature would show a lone ". " between two empty texts.
  return locked() ? "" : getCombsHeroDesc(combination) + ". " + getCombsDescByID(combination);
}
