#pragma once
#include "guild/records.h"
#include "navigation/player_row.h"

// A member of a guild in a list; a tap on his face shows his team. The player's own guild tells what he has given it.
eng::Ref<PlayerRow> memberRow(const NGuildMemberInfoItem& member, std::vector<RowButton> buttons = {});
// The mark of who takes part in the war.
void markFighter(PlayerRow& row);
