#pragma once
// Elite and activity stages can be tried a few times a day, and some times more for diamonds.
#include "network/fields.h"
#include "support/property.h"
#include "support/single.h"

#include <array>
#include <map>

class ZTollGateSystem : public eng::Object {
public:
  static ZTollGateSystem* getInstance() { return Single<ZTollGateSystem>::share(); }
  static void clean() { Single<ZTollGateSystem>::clean(); }
  bool init() override;
  void refreshData();

  int getTheBuyTimes(int stage) const; // today
  void setNoMoreToBuy(int stage);      // the server has said so

  // Tries that are left today, those to be bought among them; without end for normal stages.
  static constexpr int unlimited = 9999;
  int todayDemainderTimes(int stage) const;
  int needCashForBuy(int stage, int tries) const; // diamonds for so many of them
  int playCountWithPrepaid(int stage) const;      // tries that the player can pay
  bool didMaxBuyTimes(int stage) const;           // false: there is nothing more to buy

  PROP(bool, IsCostCash) // the player has agreed to pay for the next try

  void protocolCallback140(bool failed, const Fields& answer);

private:
  static constexpr int endless = -1, unpayable = 9999;
  int mostToBuy(int stage) const;
  int left(int stage) const;              // of the tries that the day brings
  int price(int stage, int number) const; // of the number-th that is bought on one day, from 1 on

  int mostElite_ = 0;
  std::array<int, 3> mostActivity_{}; // by the last digit of the stage, from 1 on
  std::map<int, int> bought_;
};
