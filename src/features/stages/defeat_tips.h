#pragma once
#include "engine/scene/node.h"

// What can be done about a defeat: buttons that lead to where heroes grow stronger, and close the result.
void addDefeatTips(eng::Node* result);
