#pragma once
// The lotteries that are open now, and what the player draws in them. The answers settle what was paid and gained, also
// when the screen that asked has gone.
//
//   lotteries()->sendLottery(id, {this, &GLotteryList::drawn});
#include "data/table.h"
#include "network/fields.h"
#include "player/cards.h"
#include "player/equipment.h"

// What is fixed about a lottery.
class GLotteryNodeInfor : public eng::Object {
  CELL(0, int, LotteryId)
  CELL(1, std::string, LotteryName) // pictures, without their ends: its name,
  CELL(2, std::string, LotteryInfo) // what it brings,
  CELL(3, std::string, LotteryIcon) // the ground of its row,
  CELL(4, std::string, LotteryTime) // and when it is open
  CELL(5, bool, LotteryFestival)
  CELL(6, int, LotteryMark)   // of the corner, 1 to 3; 0: none
  CELL(7, int, LotteryReward) // coins that come with each draw, or with new cards on the board
};

// The lucky value that brings a hero.
class WLuckyHeroLotteryInfo : public eng::Object {
  CELL(0, int, LuckyHeroSerialNum)
  CELL(1, int, LuckyValue)
};

enum LotteryType { BlueLottery, PurpleLottery, PlainLottery, EquipLottery, SoulExchange = 5, DiamondExchange = 10001 };
enum LotteryCurrency { LotteryDiamonds, LotteryCoins, LotteryFree = 3 };

struct LotteryPrice {
  int currency = LotteryFree;
  int amount = 0;
};
// Whether the player can pay it; else he is told, or led to the shop if there is a reason for that.
bool suffices(const LotteryPrice& price, const char* shopReason);

// One that is open now.
struct GLotteryNodeInforModel {
  eng::Ref<GLotteryNodeInfor> info;
  int type = PlainLottery;
  int times = 0;                   // how often it can be drawn; 0: that is not told
  int64_t readyAt = 0, endsAt = 0; // by this device's clock; endsAt is 0 when no end is in sight
  LotteryPrice price{}, refresh{}; // of a draw, and of new cards on a board
  int luckyHero = 0, luck = 0;

  int id() const { return info->getLotteryId(); }
  bool bringsLuck() const { return type == BlueLottery || type == PurpleLottery; }
};

// A hero or a piece of equipment.
struct Prize {
  static std::vector<Prize> read(const Fields& answer, int from, int width); // kind, serial, level, number, …
  enum Kind { Hero = 4, Equipment };

  int kind, serial, level, number;
  std::string last;                // the fifth field: the card's id, or whether it has been taken
  eng::Ref<KCardInfoModel> hero{}; // one of them, as it was drawn
  eng::Ref<KEquipInfoModel> equip{};
};

struct LotteryDraw {
  int result = 0;
  std::vector<Prize> prizes{};
  std::vector<int> luckyHeroes{}; // that the lucky value has brought besides
  int luckAdded = 0, crit = 0;
};

// Nine prizes that are drawn one after another.
struct LotteryBoard {
  static constexpr int cells = 9;
  int result = 0;
  int price = 0;   // of the next draw
  int seconds = 0; // until its cards go
  std::vector<Prize> cards{};
};

class GLotteryNodeSystem : public eng::Object {
public:
  static GLotteryNodeSystem* shareLotterySystem() { return Single<GLotteryNodeSystem>::share(); }
  static void cleanLotterySystem() { Single<GLotteryNodeSystem>::clean(); }
  bool init() override;

  const std::vector<GLotteryNodeInforModel>& getCurrentLotteryList() const { return open_; }
  const GLotteryNodeInforModel* find(int lottery) const; // none when it is not open
  int getLuckyValue(int hero) const;                     // that he needs; 0 for one who needs none
  void setLuckyHero(int hero);                           // of all lotteries that bring luck

  // The notice "lotteries" tells of each change. The first one lets the player wait.
  void requestList();
  void refreshTaskList();
  void sendLottery(int lottery, Answer<LotteryDraw> told);
  void getEquipLottery(int lottery, Answer<LotteryBoard> told);
  void refreshEquipLottery(int lottery, Answer<LotteryBoard> told); // new cards
  void drawEquipLottery(int lottery, Answer<LotteryBoard> told);    // the cards are the one that was won, or none

private:
  void protocolCallback83(bool failed, const Fields& answer);
  LotteryDraw protocolCallback84(bool failed, const Fields& answer, int reward);

  eng::Ref<Table<GLotteryNodeInfor>> lotteries_;
  eng::Ref<Table<WLuckyHeroLotteryInfo>> luckyHeroes_;
  std::vector<GLotteryNodeInforModel> open_;
};
inline auto* lotteries() { return GLotteryNodeSystem::shareLotterySystem(); }
