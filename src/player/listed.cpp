/*
 * Answers from the shared systems at each call and keeps nothing itself, so the results follow the
 * current user, card table and team.
 */
#include "player/listed.h"

#include "data/hero_levels.h"
#include "player/card_system.h"
#include "player/teams.h"
#include "player/user.h"

bool isMe(const std::string& userId) {
  return userId == KUserInformationModel::shareKUserInformationModel()->getMyUserId();
}

int heroLevel(int hero, int experience) {
  const auto info = KCardSystem::shareKCardSystem()->getCardList()->find(hero);
  // Without a row there is neither a level limit nor an experience table to reckon with.
  if (!info) return 0;
  return KCardLevelSystem::shareKCardLevelSystem()
      ->getCurrLevelAndCurrExpByTotalExp(experience, info->getCardLevelLimit(), info->getCardExpSerialNum())
      .level;
}

int myPower() {
  return WHeroTeamManager::getTeamStrength(WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode));
}
