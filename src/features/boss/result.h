#pragma once
// What both the end of a battle with the world boss and the report of an event show: four numbers, and the things won.
#include "engine/scene/node.h"
#include "player/boss_report.h"

#include <vector>

namespace boss {

// Rank, attacks, coins and damage, one below the other; the width is that of their bars, in units.
eng::Ref<eng::Node> numbersOf(const ZWorldbossResultInfo& result, float width, float distance);

// In the order of these kinds; others are left out.
eng::Ref<eng::Node> thingsOf(const ZWorldbossResultInfo& result, const std::vector<tDropType>& kinds, float distance);

} // namespace boss
