#pragma once
// The ladder as the server tells it. Its season has two stages: in the qualifying one the players fight within four
// groups, in the total one all of them for the places of the season. Ranks count from 1 on; 0 is none.
//
//   request242(AllPlayers, {this, &Screen::show}); // void show(const RHightLadderRankData& list)
//
// Any list of players can show one of them in detail, with the power that it shows itself; members of a guild see more
// of each other's heroes:
//
//   overlayScreen(screen("RCCpvpOppInfor", list({player.userId, player.power})));
//   overlayScreen(screen("RCCpvpOppInfor", list({member.userId, member.power, "guild"})));
#include "navigation/player_row.h"
#include "player/cards.h"

#include <vector>

struct LadderStage {
  bool isOpen = false;
  int64_t from = 0, to = 0; // by the server's clock
  int rank = 0;             // of the player
  int left = 0;             // seconds until it ends, or until it begins
};

struct RHightLadderInterInfor {
  int code = Fields::failed;
  LadderStage qualifying{}, total{};
  int resultsEvery = 0; // seconds between the rewards of the qualifying stage
  int honour = 0;
  int group = 0;        // of the player, 1 to 4; 0 when he is in none
  bool isFirst = false; // he has not seen his group yet
  int nextChange = 0;   // seconds until there is something else to tell; 0 when that is not known
};

// Somebody in a list.
struct RHightLadderRankItem {
  int rank = 0;
  int honour = 0; // that the rank earns
  std::string userId{}, name{};
  int level = 0;
  int hero = 0, breakthroughs = 0, experience = 0; // who leads his team
  int power = 0;                                   // of his team
};

enum LadderList { AllPlayers }; // or a group, 1 to 4
struct RHightLadderRankData {
  int code = Fields::failed;
  int battleId = AllPlayers;
  int myRank = 0;
  int bestRival = 0; // the best rank that the player may challenge
  std::vector<RHightLadderRankItem> rows{};
};

// Somebody as others see him.
struct RCCPvpOpponent {
  int code = Fields::failed;
  std::string userId{}, name{}, account{};
  int level = 0;
  int pets[2]{};
  std::vector<eng::Ref<KCardInfoModel>> heroes{}; // with their equipment and the server's values
};

void request241(Answer<RHightLadderInterInfor> told);
void request242(int list, Answer<RHightLadderRankData> told);
void request209(const std::string& userId, Answer<RCCPvpOpponent> told);
// What the player has of honour, which the server tells, goes to KUserInformationModel.
void request213(Answer<> told);
void request243(const std::vector<int>& offers, Answer<> told); // exchanges it; the player hears of everything

// With the level that the hero's experience gives, his power, and the way to see his team.
PlayerEntry entryOf(const RHightLadderRankItem& player);
