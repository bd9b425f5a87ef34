// The stages: battles, what they bring, and how far the player has come.
#include "shell/server/battle/requests.h"
#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/goods.h"
#include "shell/server/features/hire.h"
#include "shell/server/features/tasks.h"
#include "shell/server/features/world_boss.h"
#include "shell/server/tables.h"

#include <openssl/evp.h>

#include <algorithm>

namespace server {

enum StageType { Normal = 1, Elite, Activity };
static const std::string done = "0", notOpen = "1", tooManyCards = "3", tooManyPieces = "4", noVigour = "5",
                         noDiamonds = "7", tooFewStars = "8", noPurchaseLeft = "10", heroGone = "11", noTeam = "13",
                         noBattleLeft = "14";

// The groups of stages that are open at times, from midnight to midnight: the first serial, whether it is open now, and
// the seconds until that changes.
static std::vector<Fields> activities() {
  const std::time_t time = now();
  const std::tm day = *std::localtime(&time);
  const int left = int(secondsUntil(dailyAt(0)));
  std::vector<Fields> groups;
  for (auto& [serial, row] : table("stage_info"))
    if (row.number("type") == Activity && serial.ends_with("00")) {
      const bool open = (day.tm_yday + groups.size()) % 2 == 0;
      groups.push_back({serial, std::to_string(open), std::to_string(left)});
    }
  return groups;
}

static Fields tellActivities(Call&) {
  Fields answer = {done};
  for (auto& group : activities()) append(answer, group);
  return answer;
}

static bool isOpen(const Player& player, const Row& stage) {
  const int serial = stage.number("serial");
  if (serial % 100 == 0) return false;
  switch (stage.number("type")) {
  case Normal: return serial <= player.number("stage");
  case Elite: // in chapters that the normal campaign has left behind
    return serial <= player.number("challenge-stage") && serial / 100 % 100 < player.number("stage") / 100 % 100;
  case Activity:
    return player.number("level") >= stage.number("unlockLevel") && std::ranges::any_of(activities(), [&](auto& group) {
             return group[1] == "1" && std::stoi(group[0]) / 100 == serial / 100;
           });
  default: return false;
  }
}

static int attemptsLeft(const Player& player, const Row& stage) {
  return player.numberOf("today-attempts", stage.text("serial"), stage.number("timesLimit"));
}

// Attempts cost diamonds when the day's own are used up. The client's tables have the prices, too.
static int priceOfAttempt(const Row& stage, int bought) {
  if (stage.number("type") == Elite)
    return configNumber("PurchaseVigor_of_EliteStage", std::to_string(std::min(bought + 1, 3)));
  const Fields prices = split(config("PurchaseVigor_of_ActivityStage", stage.text("serial").substr(5)), '/');
  return prices.empty() ? 0 : std::stoi(prices[std::min<std::size_t>(bought, prices.size() - 1)]);
}

// Of attempts that are bought in a day. The client knows those of single stages from its tables.
constexpr int mostElite = 3, mostActivity = 4;
static int mostPurchases(const Row& stage) {
  const std::string& serial = stage.text("serial");
  const bool single = serial.back() < '1' || serial.back() > '3';
  if (stage.number("type") == Elite) return mostElite;
  return single ? configNumber("PurchaseTimes_of_Stage", serial) : mostActivity;
}

static Fields tellPurchases(Call& call) {
  const std::string activity = std::to_string(mostActivity);
  Fields answer = {done, std::to_string(mostElite), activity, activity, activity};
  const Fields& bought = call.player->list("today-purchases");
  append(answer, bought);
  return answer;
}

// Takes what a try costs besides vigour: one of the day's, or diamonds. The result is why it cannot be.
static std::string takeAttempt(Player& player, const Row& stage, bool paid) {
  const std::string serial = stage.text("serial");
  if (!stage.number("timesLimit")) return done;
  if (const int left = attemptsLeft(player, stage); left > 0) {
    player.setNumberOf("today-attempts", serial, left - 1);
    return done;
  }
  const int bought = player.numberOf("today-purchases", serial);
  if (!paid || bought >= mostPurchases(stage)) return noBattleLeft;
  if (!player.pay("diamonds", priceOfAttempt(stage, bought))) return noDiamonds;
  player.setNumberOf("today-purchases", serial, bought + 1);
  return done;
}

static std::string refusal(const Player& player, const Row* stage) {
  if (!stage || !isOpen(player, *stage)) return notOpen;
  if (player.list("cards").size() / CardWidth >= std::size_t(player.number("card-limit"))) return tooManyCards;
  if (placesTaken(player) >= player.number("bag-limit")) return tooManyPieces;
  return player.number("vigour") < stage->number("vigour") ? noVigour : done;
}

// Luck.

enum LuckField { LuckStage, LuckValue, LuckType, LuckThing, LuckWidth };

static Fields luckOf(const Player& player, const std::string& stage) {
  const Fields& all = player.list("stage-luck");
  for (std::size_t i = 0; i + LuckWidth <= all.size(); i += LuckWidth)
    if (all[i] == stage) return {all.begin() + long(i), all.begin() + long(i + LuckWidth)};
  return {stage, "0", "0", "0"};
}
static void setLuck(Player& player, const Fields& luck) {
  Fields& all = player.change("stage-luck");
  std::size_t i = 0;
  while (i + LuckWidth <= all.size() && all[i] != luck[LuckStage]) i += LuckWidth;
  all.resize(std::max(all.size(), i + LuckWidth));
  std::ranges::copy(luck, all.begin() + long(i));
}

// What the boss of a stage can drop.
static std::vector<Reward> prizes(const std::string& stage) {
  std::vector<Reward> prizes;
  if (const Row* boss = findRow("boss_info", stage))
    for (auto place : {"1", "2", "3", "4", "5"})
      if (const std::string drop = place; boss->number("drop" + drop))
        prizes.push_back({Reward::Kind(boss->number("kind" + drop)), boss->text("drop" + drop)});
  return prizes;
}

// The player says which prize his luck is to bring; 0 for none.
static Fields chooseLuck(Call& call) {
  const std::string type = call.field(1), thing = call.field(2);
  const bool none = type == "0" && thing == "0";
  const bool possible = std::ranges::any_of(
      prizes(call.field(0)), [&](auto& one) { return std::to_string(one.kind) == type && one.thing == thing; });
  if (!findRow("boss_info", call.field(0)) || (!none && !possible)) return {"1"};
  Fields luck = luckOf(*call.player, call.field(0));
  luck[LuckType] = type;
  luck[LuckThing] = thing;
  setLuck(*call.player, luck);
  return {done, luck[LuckStage], luck[LuckType], luck[LuckThing]};
}

static std::vector<Reward> roll(const Row& stage) {
  const auto possible = prizes(stage.text("serial"));
  std::vector<Reward> drops;
  const int least = stage.number("leastDrops"), most = std::max(least, stage.number("mostDrops"));
  for (int count = least + dice(most - least + 1); count > 0 && !possible.empty(); count--) {
    const Reward& drop = possible[std::size_t(dice(int(possible.size())))];
    if (drop.kind != Reward::Card || dice(2) == 0) drops.push_back(drop); // cards are rarer
  }
  return drops;
}

// The luck of a stage grows with each battle until it brings the chosen prize. The result is what was added.
static int growLuck(Player& player, const std::string& stage, bool won, std::vector<Reward>& drops, bool& critical) {
  Fields luck = luckOf(player, stage);
  critical = won && dice(10) == 0;
  const int added = !won ? 1 : critical ? 6 : 2;
  int value = std::stoi(luck[LuckValue]) + added;
  const auto kind = Reward::Kind(std::stoi(luck[LuckType]));
  const Row* thing = findRow(kind == Reward::Card ? "hero_info" : "item_info", luck[LuckThing]);
  if (won && thing && value >= thing->number("luck")) {
    drops.push_back({kind, luck[LuckThing], 1, true});
    value = 0;
  }
  luck[LuckValue] = std::to_string(value);
  setLuck(player, luck);
  return added;
}

// Stages open when the one before is won and the player has their level, which he may reach on another stage.
static Fields unlock(Player& player) {
  Fields unlocked;
  for (auto& [serial, row] : table("stage_info")) {
    if (player.number("level") < row.number("unlockLevel")) continue;
    if (player.numberOf("stage-stars", row.text("unlockStage")) == 0) continue;
    const std::string progress = row.number("type") == Elite ? "challenge-stage" : "stage";
    if (std::stoi(serial) <= player.number(progress)) continue;
    player.set(progress, serial);
    unlocked.push_back(serial);
  }
  return unlocked;
}

// Books what battles on a stage have brought, and tells the client. A lost one costs nothing.
static Fields settle(Call& call, const Row& stage, int stars, int battles, int coins, std::vector<Reward> drops) {
  Player& player = *call.player;
  const std::string serial = stage.text("serial");
  const bool won = stars > 0;
  int luck = 0, critical = 0;
  for (int i = 0; i < battles; i++) {
    bool isCritical = false;
    luck += growLuck(player, serial, won, drops, isCritical);
    critical += isCritical;
  }
  const int coinTimes = timesNow(player, "coin-buff"), expTimes = timesNow(player, "exp-buff");
  const int vigour = won ? battles * stage.number("vigour") : 0;
  const int experience = won ? battles * stage.number("exp") * expTimes : 0;
  Growth growth;
  Fields unlocked;
  if (won) {
    std::string& points = player.change("vigour")[0];
    points = std::to_string(std::max(0, std::stoi(points) - vigour));
    coins *= coinTimes;
    player.add("coins", coins);
    growth = gainExperience(player, experience);
    const int newStars = stars - player.numberOf("stage-stars", serial);
    if (newStars > 0) player.setNumberOf("stage-stars", serial, stars);
    unlocked = unlock(player);
    did(call, "battle won", battles);
    if (stage.number("type") == Elite) did(call, "elite battle won", battles);
    if (newStars > 0) did(call, "stars won", newStars);
    if (growth.leadership) did(call, "level", 0);
    did(call, "vigour spent", vigour);
    give(call, drops);
  } else {
    coins = 0;
    drops.clear();
  }
  Fields answer = {done, "0", text(stars), text(vigour)}; // not revived
  append(answer, player, {coins, coinTimes, experience, expTimes, growth});
  append(answer, {text(attemptsLeft(player, stage)), text(std::ssize(unlocked))});
  append(answer, unlocked);
  append(answer, {luckOf(player, serial)[LuckValue], text(luck), text(critical)});
  append(answer, drops, true);
  return answer;
}

// Battles. The one that is fought stands in "battle", its record in "battle-record".

enum BattleField { BattleStage, BattleStars, BattleCoins, BattleScore, BattlePaid, BattleDrops };

// Enemies drop the prizes before the player's eyes: the boss the first one, the others coins. The result is how many
// coins.
static int hide(const std::vector<Reward>& drops, int coins, std::vector<combat::LineUp>& waves) {
  int hidden = 0;
  std::size_t next = 0;
  for (auto wave = waves.rbegin(); wave != waves.rend(); ++wave)
    for (auto fighter = wave->cards.rbegin(); fighter != wave->cards.rend(); ++fighter)
      if (next < drops.size()) fighter->award = drops[next++].kind;
      else if (dice(3) == 0) hidden += fighter->award = std::max(20, coins / 20);
  return hidden;
}

// The request is the stage, the team, six places, the pets, the time, and 1 to pay for one more try.
static Fields start(Call& call) {
  constexpr std::size_t firstHero = 2, firstPet = 8, atEnd = 2;
  Player& player = *call.player;
  const std::string serial = call.field(0);
  if (const Fields left = player.lostAnswer("battle-record", serial); !left.empty()) return left;
  const Row* stage = findRow("stage_info", serial);
  if (auto why = refusal(player, stage); why != done) return {why};
  if (call.request.size() < firstPet + atEnd) return {noTeam};

  const Fields places = call.fields(firstHero, firstPet);
  auto team = combat::chosenTeam(player, places, call.fields(firstPet, call.request.size() - atEnd));
  if (team.fault) return {refusalOf(team.fault)};
  const long long fee = hireFee(player, places);
  if (player.number("coins") < fee) return {heroGone};
  Player after = player; // only a victory takes the try
  if (auto why = takeAttempt(after, *stage, call.request.back() == "1"); why != done) return {why};
  player.set("hire-fee", std::to_string(fee)); // only a victory takes that, too
  hire(player, places);
  if (const std::string team = "places-" + call.field(1); player.values().contains(team)) player.set(team, places);

  auto waves = combat::enemies(serial);
  const auto drops = roll(*stage);
  const int coins = stage->number("coins") + hide(drops, stage->number("coins"), waves);
  const auto result = combat::battle(
      player, {.stage = stage->number("serial"), .red = std::move(team.lineUp), .blue = std::move(waves)});
  Fields kept = {serial, std::to_string(result.stars), std::to_string(coins), std::to_string(result.score),
                 call.request.back()};
  append(kept, drops, true);
  player.set("battle", kept);
  return player.keepAnswer("battle-record", serial, joined({done}, combat::inPieces(result.record)));
}

static std::string digest(const std::string& text) {
  unsigned char bytes[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  EVP_Digest(text.data(), text.size(), bytes, &size, EVP_md5(), nullptr);
  std::string result;
  for (unsigned i = 0; i < size; i++) result += {"0123456789ABCDEF"[bytes[i] >> 4], "0123456789ABCDEF"[bytes[i] & 15]};
  return result;
}

// A battle that the client has fought by itself: the stage, the result, the score, a check that nobody has changed
// them, who lives, the time, and then one value of all cards in each field: who they are, and whether they have
// survived.
static Fields finishForeign(Call& call) {
  enum { Stage, Result, Score, Check, Living, Ids };
  constexpr int won = 0, lost = 2, givenUp = 3; // then the check takes the place of the score
  const Row* stage = findRow("stage_info", call.field(Stage));
  if (auto why = refusal(*call.player, stage); why != done) return {"1"};
  const int result = std::atoi(call.field(Result).c_str());
  const bool complete = result != givenUp;
  const long long score = complete ? std::atoll(call.field(Score).c_str()) : 0;
  const std::string check = digest(std::to_string(stage->number("serial") + result + score) + SETTLEMENT_KEY);
  if ((complete && result != won && result != lost) || call.field(complete ? Check : Score) != check) return {"1"};

  const std::size_t types = Ids + std::size_t(std::max(0, std::atoi(call.field(Living).c_str()))) + 1;
  const Fields heroes = split(call.field(types), ','), survived = split(call.field(types + 1), ',');
  int stars = result == won ? 3 : 0;
  for (std::size_t i = 0; i < std::min(heroes.size(), survived.size()); i++)
    if (stars > 1 && heroes[i] != "0" && survived[i] == "0") stars--;
  if (stars)
    if (auto why = takeAttempt(*call.player, *stage, false); why != done) return {"1"};
  return settle(call, *stage, stars, 1, stage->number("coins"), stars ? roll(*stage) : std::vector<Reward>());
}

// The request is the stage and the time. Who asks again because the answer was lost hears the same.
static Fields finish(Call& call) {
  Player& player = *call.player;
  if (call.request.size() > 2) return finishForeign(call);
  const Fields battle = player.list("battle");
  const Row* stage = findRow("stage_info", call.field(0));
  if (!stage || battle.empty() || battle[BattleStage] != call.field(0))
    return player.answerTo("last-settlement", call.field(0), {"1"});
  const int stars = std::stoi(battle[BattleStars]);
  if (stars) {
    takeAttempt(player, *stage, battle[BattlePaid] == "1");
    player.pay("coins", std::min(player.number("coins"), player.number("hire-fee")));
    player.set("battle-score", std::max(player.number("battle-score"), std::stoll(battle[BattleScore])));
  }
  for (auto over : {"battle", "battle-record"}) player.set(over, Fields());
  return player.keepAnswer(
      "last-settlement", call.field(0),
      settle(call, *stage, stars, 1, std::stoi(battle[BattleCoins]), Reward::read(battle, BattleDrops)));
}

// Wins a stage several times without a fight. The request is the stage, how often, and 1 to pay for more tries.
static Fields sweep(Call& call) {
  Player& player = *call.player;
  const Row* stage = findRow("stage_info", call.field(0));
  if (auto why = refusal(player, stage); why != done) return {why};
  const int count = std::clamp(std::atoi(call.field(1).c_str()), 1, 100);
  if (player.number("level") < configNumber("Config_of_QuickFighting", "limit_grade")) return {notOpen};
  const int stars = player.numberOf("stage-stars", call.field(0));
  if (stars < configNumber("Config_of_QuickFighting", "limit_stars")) return {tooFewStars};
  if (player.number("vigour") < count * stage->number("vigour")) return {noVigour};
  std::vector<Reward> drops;
  Player after = player; // all or nothing
  if (!after.pay("diamonds", configNumber("Config_of_QuickFighting", "money"))) return {noDiamonds};
  for (int i = 0; i < count; i++) {
    if (auto why = takeAttempt(after, *stage, call.field(2) == "1"); why != done)
      return {why == noBattleLeft ? noPurchaseLeft : why};
    for (auto& drop : roll(*stage)) drops.push_back(drop);
  }
  player = after;
  return settle(call, *stage, stars, count, count * stage->number("coins"), drops);
}

// The player's state tells of a battle that he has left.
static Fields tellState(Call& call) {
  Player& player = *call.player;
  const std::string boss = bossBattleLeft(call), stage = boss.empty() ? player.text("battle") : boss,
                    fairyland = player.text("fairyland-battle");
  player.set("battle-left", !stage.empty() ? "pve." + stage : !fairyland.empty() ? "mystic_stage." + fairyland : "0");
  return call.file("11");
}

// The furthest stage, and then the elite one. A level that was reached elsewhere, as in the fairyland, may open both.
static Fields tellProgress(Call& call) {
  unlock(*call.player);
  return call.file("19");
}

extern const Commands campaignCommands = {{11, tellState}, {19, tellProgress}, {21, tellActivities}, {55, start},
                                          {56, finish},    {58, sweep},        {140, tellPurchases}, {234, chooseLuck}};

} // namespace server
