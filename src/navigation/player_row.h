#pragma once
// A player, or a guild, as a row of a list. Whatever a list does not tell is left out, and the rest moves together:
//
//   return make<PlayerRow>(PlayerEntry{.userId = friend.id,
//                                      .name = friend.name,
//                                      .hero = friend.hero,
//                                      .level = friend.level,
//                                      .lines = {{"pvp_zdll.png", "12000"}},
//                                      .buttons = {{.picture = "pvp_battle_pk.png", .tapped = fight}}});
//
// With .place it is a row of a ranking; Ranking in navigation/ranking.h lists these. The player's own row is golden.
#include "player/friends.h"
#include "ui/table_cell.h"

#include <optional>
#include <vector>

struct RowLine {
  std::string mark;  // a picture before the slot
  std::string value; // in it
  float width = 40;  // of the slot, in units
};

struct RowButton {
  std::string picture{}; // a round one, with the caption at its foot; without one the caption gets a plate
  std::string caption{}; // a picture, a key of the text table or the text itself
  eng::Call<void()> tapped{};
  bool enabled = true;
  bool darkens = true; // when it is not; a picture may be grey already
};

struct PlayerEntry {
  std::string userId{}, name{};
  int place = 0; // in a ranking, from 1 on; the first three get medals
  int slain = 0; // or the hero whose head stands there: a boss who fell to this player
  int hero = 0, breakthroughs = 0, level = 0;
  std::optional<std::string> photo{}; // its address, for friends of the platform: shown in place of the hero
  std::optional<int> device{};        // 1: Android
  std::optional<int64_t> score{};
  std::vector<RowLine> lines{};
  std::string text{};
  std::optional<int> kills{};       // victories in a row, in large figures at the right
  std::vector<RowButton> buttons{}; // there, too, one below the other
  eng::Call<void()> faceTapped{};
};
PlayerEntry entryOf(const KFriendModel& player); // with his hero or photo, level and device

struct GuildEntry {
  int id = 0, signet = 0;
  std::string name{};
  int place = 0;
  int level = 0, members = 0, room = 0; // for members
  std::string text{};                   // how it describes itself
  std::vector<RowLine> lines{};
  std::vector<RowButton> buttons{};
};

class PlayerRow : public LTableViewCell {
public:
  explicit PlayerRow(const PlayerEntry& player);
  bool ccTouchBegan(const eng::Touch& touch) override; // not for its buttons
};

class GuildRow : public LTableViewCell {
public:
  explicit GuildRow(const GuildEntry& guild);
};

// A player's face alone: the head of his hero with its level, or his photo with marks of platform and device.
eng::Ref<eng::Node> playerFace(const PlayerEntry& player);

// A friend's photo in its rim, and a stand-in until it has come. The name tells players apart.
eng::Ref<eng::Node> playerPhoto(const std::string& address, const std::string& userId);

eng::Ref<eng::Node> placeMark(int place); // a medal for the first three, digits for others, none below 1
