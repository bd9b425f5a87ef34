#pragma once
// The ladder's own screens. Others open them through the controller, see ladder/fights.h.
#include "ladder/fights.h"

#include <ctime>

eng::Ref<eng::Node> ladderHome(const RHightLadderInterInfor& ladder);
eng::Ref<eng::Node> ladderGroups(const RHightLadderInterInfor& ladder, const LadderGroups& groups);
eng::Ref<eng::Node> totalRanking(const LadderStage& season);
eng::Ref<eng::Node> honourShop();

// A row of either list, with a button to fight whom the player may challenge there. The list asks anew when it is
// outdated; without that he only looks at it.
PlayerEntry ladderRow(const RHightLadderRankItem& player, const RHightLadderRankData& list, eng::Call<void()> outdated);
std::tm calendarDay(int64_t moment); // where this device is
