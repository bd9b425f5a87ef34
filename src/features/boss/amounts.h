#pragma once
#include "engine/draw/sprite.h"

// The small marks of what the boss brings: coins, diamonds, hero cards, fragments and souls; none for other kinds.
eng::Ref<eng::Sprite> rewardMark(int kind);
eng::Ref<eng::Node> rewardAmount(int kind, int count, float width = 42); // behind its mark
