#pragma once
// The signets that a guild can carry. Each of them strengthens the heroes of all members in its own way.
#include <vector>

struct GuildSignetConfig {
  int signetId = 0;           // the serial of its skill, which also names its picture
  int requiredLevel = 0;      // of the guild
  int payKind = 0, price = 0; // 1 coins, 2 diamonds
};

// What can follow the guild's present signet, in the order of the configuration. The guild may be too low for it yet.
std::vector<GuildSignetConfig> laterSignets();
