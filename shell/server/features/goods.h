#pragma once
#include "shell/server/features/rewards.h"
#include "shell/server/tables.h"

namespace server {

enum Currency { ForCoins = 1, ForDiamonds, ForVigour };  // as tables and requests number them
bool pay(Player& player, int currency, long long price); // false, and nothing changes, when there is less
struct Price {
  int currency = 0, amount = 0; // both 0 for nothing
};
inline bool pay(Player& player, const Price& price) { return pay(player, price.currency, price.amount); }

// For some time, battles give twice as much: "exp-buff", "coin-buff".
int timesNow(const Player& player, const std::string& buff);          // 2 during that, else 1
long long prolong(Player& player, const std::string& buff, int more); // by so many seconds; the result is the end

std::vector<Reward> exchanged(const Row& goods); // what one of the goods of "honour_exchange" is

// A shop whose goods the player marks, and exchanges all at once for points of his.
struct ExchangeShop {
  std::string table, price, balance;           // the price is a column
  std::vector<Reward> (*contents)(const Row&); // none when it is not for sale
};
struct Exchange {
  enum Refusal { None, NotForSale, TooPoor } refusal = None;
  long long price = 0;
  std::vector<Reward> rewards = {}; // which he has got
};
Exchange exchange(Call& call, const ExchangeShop& shop, const Fields& goods);

} // namespace server
