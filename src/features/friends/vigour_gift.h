#pragma once
#include "engine/scene/node.h"
#include "player/friends.h"

// Gives a friend vigour, which then flies off in a letter. Friends of the platform can be told of it.
void giveVigour(eng::Node* screen, eng::Ref<KFriendModel> player);
