#include "guild/member_row.h"

#include "engine/core/text.h"
#include "navigation/screens.h"
#include "player/teams.h"
#include "player/user.h"
#include "support/layout.h"

using namespace eng;

// The player's own strength is that of his team as it stands now.
static int attackOf(const NGuildMemberInfoItem& member) {
  if (member.uid != KUserInformationModel::shareKUserInformationModel()->getMyUserId()) return member.attack;
  return WHeroTeamManager::getTeamStrength(WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode));
}

Ref<PlayerRow> memberRow(const NGuildMemberInfoItem& member, std::vector<RowButton> buttons) {
  const int attack = attackOf(member);
  auto row = make<PlayerRow>(PlayerEntry{.userId = member.uid,
                                         .name = member.userName,
                                         .hero = member.heroId,
                                         .breakthroughs = member.breakthroughtLevel,
                                         .level = member.userLevel,
                                         .lines = {{"ico_contribution_value.png", fmt("%d", member.contribution), 70}},
                                         .buttons = std::move(buttons),
                                         .faceTapped = [id = member.uid, attack] {
                                           overlayScreen(screen("RCCpvpOppInfor", list({id, attack, "guild"})));
                                         }});
  put(row.get(), picture(member.identity == Leader ? "guild_other_leader_text.png" : "guild_other_member_text.png"),
      {.at = {row->size().w - D(76), row->size().h - D(17)}});
  return row;
}

void markFighter(PlayerRow& row) {
  put(&row, picture("guild_have_fighting_icon.png"), {.at = {0, row.size().h}, .anchor = {0, 1}, .z = 2});
}
