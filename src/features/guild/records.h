#pragma once
// What the server tells of guilds, their members and their letters.
#include <string>
#include <vector>

struct NGuildInfoItem {
  int guildId = 0, guildLevel = 0;
  int guildSignet = 0;                        // serial of its skill, and number of its picture
  int guildCurCount = 0, guildTotalCount = 0; // members, and places for them
  int guildRes = 0;                           // what a victory over it brings, see NGuildManager::getResIcon
  std::string guildName{}, guildDes{};
};
using GuildList = std::vector<NGuildInfoItem>;

// One of the guilds around the player's own, of which it can fight one.
struct NGuildIconInfoItem {
  int guildId = 0, guildLevel = 0, guildSignet = 0, guildRes = 0;
  std::string guildName{};
};

enum GuildMemberType { Member, Leader };

struct NGuildMemberInfoItem {
  std::string uid{}, userName{};
  GuildMemberType identity = Member;
  int contribution = 0, attack = 0;
  bool cheered = false, fights = false; // by the player, today; in the guild's war
  int heroId = 0, breakthroughtLevel = 0;
  int userLevel = 0;
};

// A guild with its members.
struct NGuildOtherInfoModel {
  NGuildInfoItem guild{};
  std::vector<NGuildMemberInfoItem> members{};
  int cheerCount = 0; // that the player has left, in his own guild
};

// A letter to the player as a member, or as one who would like to be one.
struct NGuildMessageInfoItem {
  enum Kind { Application = 1, Accepted, Refused, Left, NewLeader, WarReport, WarBegins, WarReward };
  int messageType = 0;
  std::string messageId{}, guildName{}, memberName{}, masterName{}, masterNameNew{};
  int contribution = 0;
  int resType = 0, resCount = 0;                     // a reward
  std::vector<std::string> ownFights{}, allFights{}; // of a war, to be seen
  std::string message{};
  int time = 0; // days ago
  bool opened = false;
};
using GuildMessages = std::vector<NGuildMessageInfoItem>;
