#pragma once
// The ladder's own screens. Others open them through the controller, see ladder/fights.h.
#include "ladder/fights.h"

#include <ctime>

eng::Ref<eng::Node> ladderHome(const RHightLadderInterInfor& ladder);
eng::Ref<eng::Node> ladderGroups(const RHightLadderInterInfor& ladder, const LadderGroups& groups);
eng::Ref<eng::Node> totalRanking(const LadderStage& season);
eng::Ref<eng::Node> honourShop();

// How rows of both lists look: with a button to fight those whom the player may challenge.
PlayerEntry ladderRow(const RHightLadderRankItem& player, eng::Call<void()> fight);
std::tm calendarDay(int64_t moment); // where this device is
