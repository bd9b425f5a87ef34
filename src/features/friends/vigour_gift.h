#pragma once
#include "engine/scene/node.h"
#include "player/friends.h"

// Gives a friend vigour, which then flies off in a letter. Friends of the platform can be told of it.
void giveVigour(eng::Node* screen, eng::Ref<KFriendModel> player);

// A letter that opens in the middle of a screen and flies off, with all touches kept off meanwhile.
void showLetter(eng::Node* screen, eng::Call<void()> then = {});
