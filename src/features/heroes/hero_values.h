#pragma once
// How strong a hero is: at a glance, and in full.
#include "engine/scene/node.h"
#include "player/cards.h"

struct ShownValues {
  bool whole = false; // with equipment in one number, else what it adds stands apart
  bool bare = false;  // without equipment
};
// Beside his card; its lower left corner is that of the page.
eng::Ref<eng::Node> heroValues(const KCardInfoModel& hero, ShownValues how);
// What a running event adds to him; none without one.
eng::Ref<eng::Node> eventBonus(int hero, eng::Size room);

eng::Ref<eng::Node> attributePage(const KCardInfoModel& hero); // a box with a closing cross
