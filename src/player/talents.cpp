/*
 * Keeps the levels of the player's talents and combines them with the table of talents to answer
 * what is learned, required or granted. init() registers the callbacks for both protocols, so
 * requests can be sent without naming one. An answer to 356 replaces all levels, while one to 357
 * changes a single talent and takes its price. Skills of learned talents reach the cards through
 * the bonus hook.
 */
#include "player/talents.h"

#include "engine/io/notices.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/user.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Talents, WTalentSystem::exitSystem);
static const systems::Hook load(systems::Load::Talents,
                                [] { WTalentSystem::shareSystem()->requestTalentTree(WTalentSystem::AllTalents); });

static const CardBonus bonus(CardBonus::Talents, [](const KCardInfoModel& card) {
  // While no system exists no levels are known either, and the card simply gets no skills from
  // talents.
  auto* system = Single<WTalentSystem>::peek();
  return system ? system->skillsOf(card.getCardInfo()->getCardType()) : std::vector<int>();
});

bool WTalentSystem::init() {
  table_ = eng::make<WTalentInfoList>();
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(
      this, {{356, &WTalentSystem::protocolCallback356}, {357, &WTalentSystem::protocolCallback357}});
  return true;
}

void WTalentSystem::requestTalentTree(TALENTKIND kind) {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(356, {int(kind)});
}

void WTalentSystem::requestTalentLevelup(int talent) {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(357, {talent});
}

// For each tree its kind, a number of talents, and for each of them its id and level.
void WTalentSystem::protocolCallback356(bool failed, const Fields& answer) {
  if (answer.result(failed) != 0) return;
  // Cleared only once the answer is known to be good, so a failed request leaves the old levels
  // standing.
  levels_.clear();
  for (int at = 1; answer.has(at + 1);) {
    // With at = 1 and 3 talents, the pairs fill fields 3 to 8 and end is 9, where the next tree
    // begins. The clamp keeps a negative number from moving end backwards, which could repeat the
    // loop without end.
    const int end = at + 2 + 2 * std::clamp(answer.num(at + 1), 0, answer.count());
    for (at += 2; at < end && answer.has(at + 1); at += 2) upTalentLevel(answer.num(at), answer.num(at + 1));
    at = end;
  }
  eng::notices::post("talents");
}

void WTalentSystem::protocolCallback357(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 5);
  // Listeners hear nothing in this case, but other refusals reach them with their code.
  if (result == Fields::failed) return;
  if (result == 0) {
    auto* user = KUserInformationModel::shareKUserInformationModel();
    auto* coins = KCoinSystem::shareKCoinSystem();
    upTalentLevel(answer.num(1), answer.num(2));
    coins->setCoin(coins->getCoin() - answer.num64(3));
    user->setMarking(user->getMarking() - answer.num(4));
    user->setCardCoreSingularity(user->getCardCoreSingularity() - answer.num(5));
  }
  listeners_.tell(&WTalentSystemNotification::TalentUpdate, result);
}

void WTalentSystem::upTalentLevel(int talent, int level) {
  // Ids that the table lacks are dropped: skillsOf() uses the row of every entry without testing
  // it for null.
  if (table_->find(talent)) levels_[talent] = level;
}

int WTalentSystem::getCurLevel(int talent) const {
  auto level = levels_.find(talent);
  return level == levels_.end() ? 0 : level->second;
}

int WTalentSystem::getPlayerLevelNeeded(int talent) const {
  const auto* row = table_->find(talent);
  // Asks for the level after the present one, up to 9: a talent at 4 asks for 5, one at 9 for 9
  // again.
  return row ? row->getLevelRequire(std::min(getCurLevel(talent) + 1, 9)) : 0;
}

bool WTalentSystem::getChildReqirementByFaminlyId(int parent, int child) const {
  const auto* row = table_->find(child);
  // One met requirement that names the parent is enough; those that name other talents are not
  // looked at.
  return row && std::ranges::any_of(row->getRequireMents(), [&](auto& requirement) {
           return requirement.talent == parent && isMet(requirement);
         });
}

std::vector<WTalentInfo*> WTalentSystem::getTalentArrayByTalentKind(TALENTKIND kind) const {
  std::vector<WTalentInfo*> talents;
  for (auto& row : table_->rows())
    if (kind == AllTalents || row->getTalentKind() == kind) talents.push_back(row.get());
  return talents;
}

std::string WTalentSystem::getTalentNameByTalentId(int talent, int level) const {
  const auto* row = table_->find(talent);
  if (!row) return "";
  // A talent not learned yet has level 0 and borrows the name of its skill at level 1.
  const int skill = row->getTalentDescSkillIdByTalentLev(std::max(1, level));
  return KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(skill)->getSkillName();
}

std::vector<int> WTalentSystem::skillsOf(int heroType) const {
  std::vector<int> skills;
  for (auto& [talent, level] : levels_)
    if (auto* row = table_->find(talent); row->getTalentKind() == heroType && level > 0)
      skills.push_back(row->getTalentDescSkillIdByTalentLev(level));
  return skills;
}
