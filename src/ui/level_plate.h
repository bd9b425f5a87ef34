#pragma once
#include "engine/scene/node.h"

#include <string_view>

// The level of a player or a guild on its plate, 34 x 13 units.
eng::Ref<eng::Node> levelPlate(int level, std::string_view plate = "parameter_yellow_min.png");
