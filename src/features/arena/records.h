#pragma once
// The arena as the server tells it. Its seasons are short: whoever wins a first fight joins, then each fight brings
// points, and those with the most are rewarded at the end.
#include "ladder/records.h"
#include "player/rewards.h"

struct RCCPvpStartModel {
  int code = Fields::failed;
  int rank = 0, score = 0;
  bool joinBattle = false; // he has joined the season; else rank and score are those of his last one
  bool haveQua = false;    // the next fight decides whether he joins
  int left = 0;            // seconds until the season ends; 0 when that is not known
};

struct RCCPvpRankItem : RHightLadderRankItem {
  int score = 0, kills = 0; // kills: victories in a row
};

struct RCCPvpRankModel {
  int code = Fields::failed;
  std::vector<eng::Ref<YDropNode>> rewards{}; // that the player would get now
  std::vector<RCCPvpRankItem> players{};
};

enum RivalType { StrongRivals, EqualRivals, WeakRivals, Qualifier };

// Rivals to choose from. Others cost nothing (0), coins or diamonds.
struct RCCPvpFindOpponent {
  enum { NoneFree = 1 }; // the code when others cost something by now
  int code = Fields::failed;
  int type = StrongRivals; // perhaps another one than was asked for, as a season may have ended
  int nextCurrency = 0, nextPrice = 0;
  std::vector<RCCPvpRankItem> players{};
};

// A bonus for the next fight. The wheel for coins has those of types 2 and 3, the one for diamonds those of 1 and 3.
class WPvpBuffItem : public eng::Object {
  CELL(0, int, ID)
  CELL(1, std::string, Content) // such as "Attack+10%"
  CELL(2, std::string, Des)
  CELL(3, int, Color)
  CELL(4, int, SkillId)
  CELL(5, int, BuffType)
};
enum BonusWheel { CoinWheel, DiamondWheel };

void request205(BonusWheel wheel, Answer<int> told); // draws a bonus and pays for it; 0 for none
void request206(Answer<RCCPvpStartModel> told);
void request207(Answer<RCCPvpRankModel> told);
void request208(int type, Answer<RCCPvpFindOpponent> told);
void request210(const RCCPvpFindOpponent& known, Answer<RCCPvpFindOpponent> told); // others of the same type

PlayerEntry entryOf(const RCCPvpRankItem& player);
