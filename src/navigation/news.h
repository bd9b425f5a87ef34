#pragma once
// What waits for the player in a screen. Features tell it, and the buttons that lead there show it:
//
//   setNews("KMailBoxLayer", "guild", mails);
//
// The counts of all that is new in a screen are added up. -1 stands for something new that is not counted: it shows as
// an N until the player looks.
#include "engine/scene/node.h"

#include <string_view>

void setNews(std::string_view screen, std::string_view what, int count);
int newsOf(std::string_view screen);
int newsOf(std::string_view screen, std::string_view what);
void seeNews(std::string_view screen); // the player has looked

// Hidden while there is nothing, or no screen that could show it.
eng::Ref<eng::Node> newsBadge(std::string_view screen);
