#pragma once
// The chat, for other screens: its window lies beside the main scene, and a handle at the edge opens it. It fills this
// at the start of the game; until then, nothing happens.
//
//   chatHooks.talkTo(friend.getUserId(), friend.getNickName());
#include "engine/core/call.h"

#include <string>

struct ChatHooks {
  eng::Call<void()> open;                                                         // openBigHornChat
  eng::Call<void(const std::string& userId, const std::string& nickname)> talkTo; // the same, with him alone
  eng::Call<void(bool visible)> showHandle; // of the chat, which may be in the way
};
inline ChatHooks chatHooks;
