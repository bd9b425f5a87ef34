#pragma once
#include "engine/draw/sprite.h"

// The same picture several times side by side, such as the stars of a hero. The first one's middle lies at the node's
// place. A number out of a table counts up to ten.
eng::Ref<eng::Node> markRow(const std::string& name, int marks, float pitch, float scale = 1);
