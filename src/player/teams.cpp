#include "player/teams.h"

#include "engine/io/notices.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::HeroTeams, WHeroTeamManager::cleanWHeroTeamManager);
static const systems::Hook load(systems::Load::HeroTeams,
                                [] { WHeroTeamManager::shareWHeroTeamManager()->requestTeamInfo(); });

bool WHeroTeamManager::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{18, &WHeroTeamManager::protocolCallback18}});
  return true;
}

void WHeroTeamManager::requestTeamInfo() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(18); }

// The teams of three kinds of battle, then each team: id, strength, leadership, how many heroes, these, and two pets.
void WHeroTeamManager::protocolCallback18(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  if (result == 0) {
    teams_.clear();
    for (tGameMode mode : {StageMode, PvpMode, BossMode}) teamOfMode_[mode] = answer.num(1 + mode);
    for (tGameMode mode : {FairylandMode, GuildMode, FriendMode}) teamOfMode_[mode] = answer.num(1);
    for (int at = 4; answer.has(at);) {
      auto& team = teams_[answer.num(at)] = {};
      const int end = at + 4 + std::clamp(answer.num(at + 3), 0, answer.count());
      for (at += 4; at < end; at++) team.heroes.push_back(answer.text(at));
      for (; at < end + 2; at++) team.pets.push_back(answer.text(at));
    }
  }
  eng::notices::post("W_Recieve_TeamHero_Notification", eng::list({result}));
}

int WHeroTeamManager::getTeamId(tGameMode mode) const {
  auto id = teamOfMode_.find(mode);
  return id == teamOfMode_.end() ? 0 : id->second;
}

const WTeamInfoModel& WHeroTeamManager::getTeam(tGameMode mode) const {
  static const WTeamInfoModel none;
  auto team = teams_.find(getTeamId(mode));
  return team == teams_.end() ? none : team->second;
}

std::vector<KCardInfoModel*> WHeroTeamManager::cardsOf(const WTeamInfoModel& team) {
  std::vector<KCardInfoModel*> cards;
  for (auto& id : team.heroes)
    if (auto* card = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(id)) cards.push_back(card);
  return cards;
}

int WHeroTeamManager::getTeamLeaderShip(const WTeamInfoModel& team) {
  int all = 0;
  for (auto* card : cardsOf(team)) all += card->getCardModelImperiumNeed();
  return all;
}

// Each hero counts in whole points.
int WHeroTeamManager::getTeamStrength(const WTeamInfoModel& team) {
  int all = 0;
  for (auto* card : cardsOf(team)) all += int(card->getCardModelTotalIntegratedSub());
  return all;
}
