#pragma once
// What the player says in the chat. His words appear there once the server has taken them; else he is told why not.
#include "player/chat.h"

bool askForHorn();                            // whether he has one; else he may go to the shop
void say(const std::string& text, bool horn); // to everybody
void sayTo(const KRecentChatPlayerInfo& partner, const std::string& text);
