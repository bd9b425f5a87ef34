#pragma once
// What the player can do with somebody whom he has tapped in a list or in the chat: look at his hero, write to him, ask
// him to be a friend. What comes of it belongs to the screen, and goes with it.
//
//   showPlayerMenu(this, friend->getUserId(), friend->getNickName());
#include "network/fields.h"

#include <string>
#include <string_view>
#include <vector>

namespace eng {
class Node;
}

void showPlayerMenu(eng::Node* screen, const std::string& userId, const std::string& name);
void showPlayersHero(eng::Node* screen, const std::string& userId); // in detail
// Also tells the player when they are friends at once, or when one of them has no room for more.
void befriend(eng::Node* screen, const std::string& userId, Answer<> told = {});

// A small box with buttons below each other, each of which closes it.
struct Choice {
  std::string_view caption; // a picture
  eng::Call<void()> chosen;
  bool enabled = true;
};
void showChoices(eng::Node* screen, std::string_view title, const std::vector<Choice>& choices, float width = 100);
