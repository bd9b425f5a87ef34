/*
 * Builds the row that shows one guild member in a list. memberRow turns the record into a
 * PlayerEntry, then hangs the plate for leader or member on the finished row and returns it. The
 * caller supplies the one line of text, for which contributionOf makes a ready form, and buttons
 * if it wants them. markFighter comes afterwards, since it puts its icon on a row that already
 * exists.
 */
#include "guild/member_row.h"

#include "engine/core/text.h"
#include "navigation/screens.h"
#include "player/listed.h"
#include "support/layout.h"

using namespace eng;

// The player's own strength is that of his team as it stands now.
static int attackOf(const NGuildMemberInfoItem& member) {
  if (!isMe(member.uid)) return member.attack;
  return myPower();
}

Ref<PlayerRow> memberRow(const NGuildMemberInfoItem& member, RowLine line, std::vector<RowButton> buttons) {
  // Rows with buttons need more room at the right edge, so the plate moves further in.
  const float fromRight = D(buttons.empty() ? 36 : 78);
  // Uid and strength are copied when the row is made, so the tap does not need the record. The
  // strength shown is that of the moment the row was built.
  const auto showHim = [id = member.uid, attack = attackOf(member)] {
    overlayScreen(screen("RCCpvpOppInfor", list({id, attack, "guild"})));
  };
  auto row = make<PlayerRow>(PlayerEntry{.userId = member.uid,
                                         .name = member.userName,
                                         .hero = member.heroId,
                                         .breakthroughs = member.breakthroughtLevel,
                                         .level = member.userLevel,
                                         .lines = {std::move(line)},
                                         .buttons = std::move(buttons),
                                         .faceTapped = showHim});
  auto* rank =
      put(row.get(), picture("guild_search_desBack.png"), {.at = {row->size().w - fromRight, row->size().h - D(17)}});
  put(rank, picture(member.identity == Leader ? "guild_other_leader_text.png" : "guild_other_member_text.png"),
      {.at = rank->middle()});
  return row;
}

RowLine contributionOf(const NGuildMemberInfoItem& member) {
  return {"ico_contribution_value.png", fmt("%d", member.contribution), 70};
}

void markFighter(PlayerRow& row) {
  put(&row, picture("guild_have_fighting_icon.png"), {.at = {0, row.size().h}, .anchor = {0, 1}, .z = 2});
}
