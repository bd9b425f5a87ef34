/*
 * Shows a talent as a dimmed button that opens its page; reload() sets the level and lifts the
 * dimming.
 */
#include "talents/icon.h"

#include "navigation/screens.h"
#include "player/levels.h"
#include "talents/detail.h"
#include "ui/skill_icon.h"

#include <algorithm>

using namespace eng;

MTalentIcon::MTalentIcon(int talent) : talent_(talent) {
  auto icon = LSkillShow::create(
      WTalentSystem::shareSystem()->getTalentInfoByTalentId(talent)->getTalentDescSkillIdByTalentLev(1) * 10, true);
  icon->setColor({127, 127, 127});
  setSize(icon->size());
  icon_ = put(this, icon, {.at = middle()});
  // Takes the number by value, so the action doesn't depend on the icon's members.
  setTarget([talent] { overlayScreen(make<MTalentDesc>(talent)); });
}

// It stays bright from then on: its next level may need a stronger player.
void MTalentIcon::reload() {
  const auto* talents = WTalentSystem::shareSystem();
  const auto* row = talents->getTalentInfoByTalentId(talent_);
  icon_->setTalentLevel(talents->getCurLevel(talent_));
  // A talent that requires no others passes the second test at once, so the player's level alone
  // decides.
  if (KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= talents->getPlayerLevelNeeded(talent_) &&
      std::ranges::all_of(row->getRequireMents(), [&](auto& need) { return talents->isMet(need); }))
    icon_->setColor(white);
}
