#pragma once
#include "guild/records.h"
#include "navigation/player_row.h"

// A member of a guild in a list, with one of his numbers; a tap on his face shows his team.
eng::Ref<PlayerRow> memberRow(const NGuildMemberInfoItem& member, RowLine line, std::vector<RowButton> buttons = {});
RowLine contributionOf(const NGuildMemberInfoItem& member);
void markFighter(PlayerRow& row); // who takes part in the war
