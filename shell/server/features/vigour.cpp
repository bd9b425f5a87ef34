// What a player sees of himself at a glance. Vigour and energy come back with time, and for diamonds.
#include "shell/server/features/vigour.h"

#include "shell/server/features/payments.h"
#include "shell/server/tables.h"

namespace server {

// The values "vigour" and "energy" are the points and the most there can be. "…-next" is when a point comes, 0 when
// full.
static void grow(Player& player, const std::string& name) {
  constexpr long long secondsForPoint = 300;
  const long long time = now(), most = std::stoll(player.list(name).at(1));
  long long points = player.number(name), next = player.number(name + "-next");
  if (next == 0) next = time + secondsForPoint;
  for (; points < most && next <= time; next += secondsForPoint) points++;
  if (points >= most) next = 0;
  player.set(name, Fields{std::to_string(points), std::to_string(most)});
  player.set(name + "-next", next);
}

bool payEnergy(Player& player) {
  grow(player, "energy");
  const int price = configNumber("Consume_of_Vigor_PVP");
  const long long energy = player.number("energy");
  if (energy < price) return false;
  player.change("energy")[0] = std::to_string(energy - price); // behind it is the limit
  return true;
}

static Fields tellInformation(Call& call) {
  grow(*call.player, "vigour");
  grow(*call.player, "energy");
  call.player->set("battle-speed", battleSpeed(*call.player));
  return call.file("10");
}

// The request is 0 for vigour and 1 for energy. Later refills cost more.
static Fields refill(Call& call) {
  const bool energy = call.field(0) == "1";
  const std::string name = energy ? "energy" : "vigour", kind = energy ? "1" : "0", full = "4";
  grow(*call.player, name);
  if (call.player->number(name) >= std::stoll(call.player->list(name).at(1))) return {full, kind};
  const Fields& refills = call.player->list("today-" + name + "-refills");
  const int made = std::stoi(refills.at(0)), left = std::stoi(refills.at(1));
  const std::string prices = energy ? "Money_for_PurchaseVigor_PVP" : "Money_for_PurchaseVigor";
  const bool listed = !config(prices, std::to_string(made + 1)).empty();
  const int price = configNumber(prices, listed ? std::to_string(made + 1) : "0");
  if (left <= 0) return {"3", kind};
  if (!call.player->pay("diamonds", price)) return {"1", kind};
  const std::string most = call.player->list(name).at(1);
  call.player->set(name, Fields{most, most});
  call.player->set("today-" + name + "-refills", Fields{std::to_string(made + 1), std::to_string(left - 1)});
  return {"0", kind, std::to_string(price), std::to_string(made + 1), std::to_string(left - 1)};
}

extern const Commands vigourCommands = {{10, tellInformation}, {61, refill}};

} // namespace server
