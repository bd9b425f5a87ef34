/*
 * Turns payments that the publisher reports into diamonds, VIP levels and days of the rebate card,
 * and tells the client of them. A payment is first stored with the time from which it counts;
 * deliverPayments credits it once that time has come, and marks it so that it is not credited
 * twice. This happens when the client asks, or by itself some seconds after takePayment. News is
 * due while "recharged" differs from "recharged-told", so it is pushed again until the client's
 * acknowledgement levels the two. "rebates" holds the days still to be paid out, oldest first, and
 * tellCard pays those that are due.
 */
#include "shell/server/features/payments.h"

#include "shell/server/tables.h"

#include <algorithm>
#include <ctime>

namespace server {

// In the player's "payments".
enum { Transaction, Product, State, PaymentWidth }; // the state is a time until which nobody has heard of it, or:
static const std::string delivered = "delivered", confirmed = "confirmed"; // and so the client knows

// The table has no row for those who have bought nothing.
static int benefit(int level, const std::string& name) {
  static const std::map<std::string, int> withoutVip = {
      {"refills", 3}, {"vigour", 100}, {"bagRoom", 60}, {"heroRoom", 50}};
  return level ? rowOf("vip_info", std::to_string(level)).number(name) : withoutVip.at(name);
}

// Adds only the difference between the two levels, so what the player has gained otherwise, such
// as room from levelling up, stays. "vip" is set last; "before" was read from it.
static void riseTo(Player& player, int level) {
  const int before = int(player.number("vip"));
  const auto more = [&](const std::string& name) { return benefit(level, name) - benefit(before, name); };
  const auto raise = [&](const std::string& value, const std::string& name) {
    Fields& points = player.change(value);
    // The second field is the most there can be; the points that the player has now stay as they
    // are.
    points.at(1) = std::to_string(std::stoi(points[1]) + more(name));
  };
  raise("vigour", "vigour");
  raise("today-vigour-refills", "refills");
  player.add("more-vigour-refills", more("refills"));
  player.add("bag-limit", more("bagRoom"));
  player.add("card-limit", more("heroRoom"));
  player.set("score-bonus", std::to_string(rowOf("vip_info", std::to_string(level)).number("scoreBonus") / 100.));
  player.set("vip", level);
}

// Without a last date it counts from today. mktime carries days over the end of a month:
// "20240131" and 1 day make 32 January, which becomes "20240201".
static std::string dateAfter(const std::string& last, int days) {
  std::tm date = {};
  if (last.empty()) {
    const std::time_t time = now();
    localtime_r(&time, &date);
  } else {
    strptime(last.c_str(), "%Y%m%d", &date);
  }
  date.tm_mday += days;
  // Noon keeps the date right when mktime shifts the hour for summer time.
  date.tm_hour = 12;
  std::mktime(&date);
  char text[16];
  std::strftime(text, sizeof text, "%Y%m%d", &date);
  return text;
}

static void deliver(Player& player, const Row& product) {
  const int diamonds = std::atoi(entry(product.text("settings"), "money").c_str());
  player.add("diamonds", diamonds + std::atoi(entry(product.text("settings"), "extra").c_str()));
  // The extra diamonds are a gift and do not count towards the VIP level.
  player.add("recharged", diamonds);
  int level = int(player.number("vip"));
  for (auto& [name, row] : table("vip_info"))
    if (row.number("recharged") <= player.number("recharged")) level = std::max(level, std::stoi(name));
  // One payment may skip several levels, and the level never falls.
  if (level > player.number("vip")) riseTo(player, level);

  Fields& rebates = player.change("rebates");
  const std::string last = rebates.empty() ? "" : rebates.back();
  // Products without "days" give 0 here and add no dates. A second card continues on the day after
  // the last date; a first one starts today.
  const int days = std::atoi(entry(product.text("settings"), "days").c_str());
  for (int i = 0; i < days; i++) rebates.push_back(dateAfter(last, i + !last.empty()));
}

void deliverPayments(Player& player) {
  // A copy, because the loop changes the player's own list while it reads this one.
  const Fields payments = player.list("payments");
  for (std::size_t i = 0; i < payments.size(); i += PaymentWidth) {
    const std::string& state = payments[i + State];
    // The two words must be ruled out first, since stoll throws on them.
    if (state == delivered || state == confirmed || std::stoll(state) > now()) continue;
    player.change("payments")[i + State] = delivered;
    deliver(player, rowOf("recharge_ios", payments[i + Product]));
  }
}

int battleSpeed(const Player& player) {
  if (player.number("level") < 5) return 1;
  return player.number("vip") ? rowOf("vip_info", player.text("vip")).number("speed") : 2;
}

// What has changed since the client last confirmed that the player knows; empty when nothing has.
static Fields news(const Player& player) {
  // Compares the sums paid, not the diamonds, which change for other reasons too.
  if (player.text("recharged") == player.text("recharged-told")) return {};
  const std::string before = player.text("vip-told"), now = player.text("vip"), recharged = "2", show = "1",
                    none = "-1";
  const Fields& refills = player.list("today-vigour-refills");
  return {recharged,
          player.text("diamonds"),
          show,
          before,
          now == before ? none : now,
          std::to_string(battleSpeed(player)),
          std::to_string(std::stoi(refills[0]) + std::stoi(refills[1])),
          player.list("vigour").at(1),
          player.text("bag-limit"),
          player.text("card-limit"),
          player.text("score-bonus"),
          "0",
          player.text("coins"),
          "0",
          "0",
          player.text("recharged")};
}

static Fields stateOfCard(const Player& player, const std::string& state, int diamonds) {
  constexpr int day = 86400;
  const Fields& rebates = player.list("rebates");
  // The time left is whole days: 30 dates make 30 * 86400 = 2592000 seconds.
  Fields answer = {"0", state, std::to_string(diamonds), std::to_string(rebates.size() * day),
                   std::to_string(rebates.size())};
  const std::string inDiamonds = "2";
  for (auto& date : rebates)
    append(answer, {date, inDiamonds, entry(rowOf("recharge_ios", "201").text("settings"), "daily")});
  return answer;
}

// By itself, a moment after something has come or the player has.
static void tellLater(Call& call, int seconds) {
  // Keeps the id and looks the player up again when the time comes, as this call is over by then.
  call.world->later(now() + seconds, [id = call.player->text("user-id")](Call& later) {
    Player& player = later.world->player(id);
    // Counted before the delivery, so that a longer list shows that a card has come.
    const auto before = player.list("rebates").size();
    deliverPayments(player);
    if (const Fields told = news(player); !told.empty()) later.tell(id, 9, told);
    if (player.list("rebates").size() > before) later.tell(id, 174, stateOfCard(player, "2", 0));
  });
}

void takePayment(Call& call, const std::string& product, const std::string& transaction, int secondsLate) {
  rowOf("recharge_ios", product);
  Fields& payments = call.player->change("payments");
  // The publisher may repeat itself; a transaction that is already listed is not stored again.
  for (std::size_t i = 0; i < payments.size(); i += PaymentWidth)
    if (payments[i + Transaction] == transaction) return;
  append(payments, {transaction, product, std::to_string(now() + secondsLate)});
  constexpr int clientAsks = 8; // before that, mostly
  // Runs after the stored time has passed, so the payment is due by then even if the client never
  // asks.
  tellLater(call, secondsLate + clientAsks);
}

// The client has heard of a payment, and asks whether it has arrived.
static Fields confirm(Call& call) {
  Player& player = *call.player;
  const auto rebates = player.list("rebates").size();
  deliverPayments(player);
  const Fields payments = player.list("payments");
  // For an empty list this wraps round to a huge number, so the next line must test for empty
  // before it uses the index.
  const std::size_t latest = payments.size() - PaymentWidth; // earlier ones may have arrived without being asked for
  const bool arrived = !payments.empty() && payments[latest + State] == delivered;
  // The client gets "1" once for each payment; asked again, the state is no longer "delivered" and
  // the answer is "0".
  if (arrived) player.change("payments")[latest + State] = confirmed;
  if (const Fields told = news(player); !told.empty()) call.pushes.push_back({9, told});
  if (player.list("rebates").size() > rebates) call.pushes.push_back({174, stateOfCard(player, "2", 0)});
  return {"0", "0", arrived ? "1" : "0"};
}

// May he buy the product now?
static Fields allow(Call& call) {
  const std::string notNow = "1", unknown = "2";
  if (!findRow("recharge_ios", call.field(0))) return {unknown};
  // Dates remain until tellCard has paid the last of them.
  return {call.player->list("rebates").empty() ? "0" : notNow};
}

// Also gives what the card brings today, and what it has brought since the player was last there.
static Fields tellCard(Call& call) {
  Player& player = *call.player;
  const std::string nothingNew = "0", broughtDiamonds = "1";
  if (!news(player).empty()) tellLater(call, 5);
  const std::string today = dateAfter("", 0);
  // Dates written as year, month and day sort as text in order of time. They are appended in
  // rising order, so those due are the first ones and can be cut off the front.
  const auto due = std::ranges::count_if(player.list("rebates"), [&](auto& date) { return date <= today; });
  if (!due) return stateOfCard(player, nothingNew, 0);
  Fields& rebates = player.change("rebates");
  rebates.erase(rebates.begin(), rebates.begin() + due);
  // Days missed are paid together: three dates due at 100 a day bring 300.
  const int diamonds = int(due) * std::atoi(entry(rowOf("recharge_ios", "201").text("settings"), "daily").c_str());
  player.add("diamonds", diamonds);
  return stateOfCard(player, broughtDiamonds, diamonds);
}

// The player has seen that something came.
static Fields seen(Call& call) {
  const std::string recharge = "1";
  if (call.field(0) == recharge) {
    call.player->set("recharged-told", call.player->text("recharged"));
    call.player->set("vip-told", call.player->text("vip"));
  }
  return {"0"};
}

// Without extern, a const at namespace level would be visible in this source alone.
extern const Commands paymentCommands = {{91, confirm}, {92, allow}, {100, seen}, {174, tellCard}};

} // namespace server
