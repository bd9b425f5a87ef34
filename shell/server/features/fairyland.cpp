// The fairyland: ten gates that are fought one after another, once a day, with a bag behind each; and adventures that
// come and go: a stage, a task and a trader.
#include "shell/server/battle/requests.h"
#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/goods.h"
#include "shell/server/features/tasks.h"

#include <algorithm>

namespace server {

// Lets a player fight gates and meet adventures that last for a set time. start checks the
// request, fights the battle and keeps its outcome in the player's values; finish settles it once,
// opens the bag through openGate and may begin an adventure through meet. An adventure is there
// while the moment at the head of its value lies ahead, and end puts "0" there; a task that is
// done waits under "done" until it is claimed. state gathers this for the client, on request and
// as message 401 when something has changed.
static const std::string done = "0";
// Stage, Task and Trader must follow one another without a gap: meet steps from one to the next by
// adding 1, and finish tells them as 1 to 3.
enum Adventure { Nothing, Stage = 4, Task, Trader }; // as the client numbers them
// The number less one is the place of the count in "fairyland-bags", and openBag ends the name of
// its prize with the number.
enum Bag { CopperBag = 1, GoldBag, SilverBag };
constexpr int gates = 10;

// Adventures. Each has a value that begins with the moment when it is over.

static const char* valueOf(int adventure) {
  return adventure == Stage ? "fairyland-stage" : adventure == Task ? "fairyland-task" : "fairyland-trader";
}
// The single field also drops the task's id or the trader's goods, so taskOf finds nothing
// afterwards.
static void end(Player& player, int adventure) { player.set(valueOf(adventure), Fields{"0"}); }

enum TaskField { TaskEnd, TaskId, TaskStart };
static const Row* taskOf(const Player& player) {
  const Fields& task = player.list("fairyland-task");
  return task.size() > TaskStart ? findRow("activity", task[TaskId]) : nullptr;
}
// Counts from the number of deeds that begin noted: noted at 12 and now at 15, a task for 5 stands
// at 3. It needs a task that taskOf has found.
static int progress(const Player& player, const Row& task) {
  const int before = std::stoi(player.list("fairyland-task")[TaskStart]);
  return std::clamp(timesDone(player, task.text("deed")) - before, 0, task.number("count"));
}
static const char* const ready = "done"; // in place of the moment: the reward waits as long as it takes
static bool isDone(const Player& player) { return player.text("fairyland-task") == ready && taskOf(player); }

static long long secondsLeft(const Player& player, int adventure) {
  return std::max(0LL, player.number(valueOf(adventure)) - now());
}
// A task that is done has no moment any more, so it is asked for separately.
static bool isThere(const Player& player, int adventure) {
  return secondsLeft(player, adventure) > 0 || (adventure == Task && isDone(player));
}

static void begin(Player& player, int adventure) {
  // How long it stays is configured for each adventure by its number.
  const auto over = std::to_string(now() + configNumber("SecretPlace_Stay", std::to_string(adventure)));
  Fields value = {over};
  if (adventure == Task) {
    std::vector<std::string> tasks;
    for (auto& [id, task] : table("activity"))
      if (id.starts_with("701") && player.number("level") >= task.number("level")) tasks.push_back(id);
    const std::string& id = tasks[std::size_t(dice(int(tasks.size())))];
    // The deeds done so far are noted, so that progress counts those that follow. At least one
    // task must suit the player's level, or there is nothing to draw from.
    append(value, {id, std::to_string(timesDone(player, rowOf("activity", id).text("deed")))});
  }
  if (adventure == Trader) {
    constexpr std::size_t most = 3;
    std::vector<std::string> goods;
    for (auto& [id, row] : table("mystic_goods"))
      if (row.number("label") == 5) goods.push_back(id);
    while (goods.size() > most) goods.erase(goods.begin() + dice(int(goods.size())));
    for (auto& id : goods) append(value, {id, "0"});
  }
  player.set(valueOf(adventure), value);
}

// After a victory the player may meet the next one that is not there yet. Every third time he surely does.
static int meet(Player& player) {
  constexpr int patience = 3;
  player.add("fairyland-calm", 1);
  // The count was raised just before, so the first victory brings somebody with a chance of 1 in
  // 3, the second with 2 in 3, and the third surely, as dice(3) gives at most 2.
  if (dice(patience) >= player.number("fairyland-calm")) return Nothing;
  int next = int(player.number("fairyland-next"));
  // Tries the three in turn, beginning with the one whose turn it is, and goes from the trader
  // back to the stage.
  for (int i = 0; i < 3; i++, next = next == Trader ? Stage : next + 1)
    if (!isThere(player, next)) {
      begin(player, next);
      player.set("fairyland-calm", 0);
      player.set("fairyland-next", next == Trader ? Stage : next + 1);
      return next;
    }
  // Everybody is there already. The count is not set back, so the next victory tries again.
  return Nothing;
}

// What is there

static bool isOpen(const Player& player) {
  return player.number("level") >= configNumber("Config_of_SecretPlace", "limit_grade");
}

static Fields state(const Player& player) {
  Fields answer = {done, player.text("fairyland-gate")};
  for (auto& count : player.list("fairyland-bags")) answer.push_back(count);
  for (int adventure : {Stage, Task, Trader}) {
    // 0 is not there, 1 is there, and 2 is a task whose reward can be claimed. The seconds follow;
    // they are 0 for the last.
    const int there = adventure == Task && isDone(player) ? 2 : isThere(player, adventure);
    answer.push_back(std::to_string(there));
    answer.push_back(std::to_string(secondsLeft(player, adventure)));
  }
  append(answer, {"0", player.text("today-fairyland-resets"), "0", "0", "0"});
  return answer;
}

static Fields tellState(Call& call) { return isOpen(*call.player) ? state(*call.player) : Fields{"1"}; }

static Fields tellGates(Call& call) {
  Fields answer = {done};
  // Gates that are still closed to the player are told as "1", too: this is about having been
  // fought today, and not about how far he has come.
  for (int gate = 1; gate <= gates; gate++)
    answer.push_back(call.player->numberOf("today-fairyland-fought", std::to_string(gate)) ? "0" : "1");
  return answer;
}

static void tellAll(Call& call, bool (*changes)(Player&)) {
  for (Player* player : call.players()) {
    if (!isOpen(*player)) continue;
    // The change comes first in the condition, so that it also happens to players who are not
    // here. They are merely not told.
    if (changes(*player) && call.isHere(*player)) call.tell(player->text("user-id"), 401, state(*player));
  }
}
// Changes nothing by itself and answers true, so that whoever is here and has the fairyland open
// gets the state.
static const Moment gatesOpen(dailyAt(0), [](Call& call) { tellAll(call, [](Player&) { return true; }); });

// At noon and in the evening the trader comes by himself.
static void traderComes(Call& call) {
  tellAll(call, [](Player& player) {
    // A trader who is still there keeps his goods and his time, and the player is not told.
    if (isThere(player, Trader)) return false;
    begin(player, Trader);
    return true;
  });
}
static const Moment noon(dailyAt(12), traderComes), evening(dailyAt(19), traderComes);

// Battles. The one that is fought stands in "fairyland-battle" until it is settled, its record in "fairyland-record".

enum BattleField { BattleStage, BattleWon, BattleCoins, BattleDrops };

// Answers done when the stage may be fought, otherwise the code to send back. The stage must be in
// the table before its number is read, so an invented serial ends at the first check.
static std::string refusal(const Player& player, const std::string& stage) {
  const std::string notOpen = "1", notNow = "2", tooManyCards = "3", tooManyPieces = "4", fought = "11";
  if (!isOpen(player) || !findRow("stage_info", stage)) return notOpen;
  if (player.list("cards").size() / CardWidth >= std::size_t(player.number("card-limit"))) return tooManyCards;
  if (placesTaken(player) >= player.number("bag-limit")) return tooManyPieces;
  // The adventure's stage depends on its time alone and is settled before the number is taken for
  // a gate.
  if (stage == config("SecretPlace_Special_Stageid")) return secondsLeft(player, Stage) > 0 ? done : notNow;
  // Gates are numbered from the configured base: with a base of 1000, stage 1003 is gate 3.
  const int gate = std::stoi(stage) - configNumber("SecretPlace_Stageid");
  if (gate < 1 || gate > gates || gate > player.number("fairyland-gate")) return notOpen;
  return player.numberOf("today-fairyland-fought", std::to_string(gate)) ? fought : done;
}

static bool bringsWhoIsWanted(const Player& player, const std::string& stage, const Fields& places) {
  const int type = configNumber("SecretPlace_Need_Team", stage);
  // Type 0 asks for nobody; otherwise one hero of the type is enough. Empty places find no card
  // and are passed over.
  return type == 0 || std::ranges::any_of(places, [&](auto& id) {
           const Fields card = findCard(player, id);
           return !card.empty() && rowOf("hero_info", card[CardHero]).number("type") == type;
         });
}

// The request is the stage, the team, six places, two pets and the time. Who has left a battle goes on with it. Heroes
// of others do not come here.
static Fields start(Call& call) {
  constexpr std::size_t firstHero = 2, firstPet = 8, time = 10;
  const std::string tooHeavy = "6", teamChanged = "10", petGone = "12", badTeam = "13";
  Player& player = *call.player;
  const std::string serial = call.field(0);
  // A battle that is not settled yet skips all of this and gets its kept record again, so asking
  // twice does not roll a new outcome. The empty serial is caught because it would equal the value
  // of a player without a battle.
  if (player.text("fairyland-battle") != serial || serial.empty()) {
    if (auto why = refusal(player, serial); why != done) return {why};
    if (call.request.size() < time) return {badTeam};
    const Fields places = call.fields(firstHero, firstPet);
    if (std::ranges::any_of(places, [&](auto& id) { return id != "0" && findCard(player, id).empty(); }))
      return {teamChanged};
    auto team = combat::chosenTeam(player, places, call.fields(firstPet, time));
    if (team.fault == combat::Team::PetGone) return {petGone};
    if (team.fault == combat::Team::TooLittleLeadership) return {tooHeavy};
    if (team.fault || !bringsWhoIsWanted(player, serial, places)) return {badTeam};
    // Places are kept under a name that the player already has; the request cannot create a new
    // value.
    if (const std::string kept = "places-" + call.field(1); player.values().contains(kept)) player.set(kept, places);

    const Row& stage = rowOf("stage_info", serial);
    const auto result = combat::battle(player, {.kind = combat::Fairyland,
                                                .stage = stage.number("serial"),
                                                .red = std::move(team.lineUp),
                                                .blue = combat::enemies(serial)});
    // Coins and drops are fixed now, and finish pays out what stands here. The boss's drop joins
    // in one of two cases, whether the battle is won or not, but finish reads it after a victory
    // only.
    Fields kept = {serial, std::to_string(result.won), stage.text("coins")};
    const Row& boss = rowOf("boss_info", serial);
    if (dice(2)) append(kept, {{Reward::Kind(boss.number("kind1")), boss.text("drop1")}}, true);
    player.set("fairyland-battle", kept);
    player.keepAnswer("fairyland-record", serial, joined({done}, combat::inPieces(result.record)));
  }
  return player.answerTo("fairyland-record", serial);
}

// A gate is closed once it has been fought. Behind it lies a bag, shown as a prop; an adventure's stage has a golden
// one.
static Reward openGate(Player& player, const std::string& serial) {
  const std::string base = config("SecretPlace_Stageid");
  const int gate = std::stoi(serial) - std::stoi(base);
  // What the adventure's stage gives: a golden bag, shown as prop 30000078.
  int kind = 3;
  if (serial == config("SecretPlace_Special_Stageid")) {
    end(player, Stage);
  } else {
    kind = std::atoi(config("SecretPlace_Pos", std::to_string(gate)).c_str());
    // The next gate opens when the furthest one is won; winning an earlier one again changes
    // nothing. After the tenth the value stands at 11, and refusal still stops at ten.
    if (gate == player.number("fairyland-gate")) player.add("fairyland-gate", 1);
  }
  // The configuration numbers silver 2 and gold 3, but Bag has them the other way round. Kind 2
  // therefore becomes SilverBag and raises the third count.
  const Bag bag = kind == 1 ? CopperBag : kind == 2 ? SilverBag : GoldBag;
  std::string& count = player.change("fairyland-bags")[std::size_t(bag - 1)];
  count = std::to_string(std::stoi(count) + 1);
  return {Reward::Prop, std::to_string(30000075 + kind)};
}

// There is one battle to settle.
static Fields finish(Call& call) {
  Player& player = *call.player;
  const Fields battle = player.list("fairyland-battle");
  // Already settled: the kept answer is told again, and nothing is given twice.
  if (battle.empty()) return player.answerTo("fairyland-settlement", "", {"1"});
  const std::string& serial = battle[BattleStage];
  const Row& stage = rowOf("stage_info", serial);
  const bool won = battle[BattleWon] == "1";
  // The gate counts as fought after a defeat, too. A stage whose number lies beyond the ten gates
  // is not marked.
  if (const int gate = std::stoi(serial) - configNumber("SecretPlace_Stageid"); gate <= gates)
    player.setNumberOf("today-fairyland-fought", std::to_string(gate), 1);
  const int coinTimes = timesNow(player, "coin-buff"), expTimes = timesNow(player, "exp-buff");
  const int coins = won ? std::stoi(battle[BattleCoins]) * coinTimes : 0,
            exp = won ? stage.number("exp") * expTimes : 0;
  auto drops = won ? Reward::read(battle, BattleDrops) : std::vector<Reward>();
  Growth growth;
  int met = Nothing;
  if (won) {
    player.add("coins", coins);
    growth = gainExperience(player, exp);
    give(call, drops);
    // Put in after give, for openGate has already counted the bag; its prop is there for the
    // client to show.
    drops.insert(drops.begin(), openGate(player, serial));
    did(call, "battle won");
    did(call, "fairyland battle won");
    if (growth.leadership) did(call, "level", 0);
    // Comes after the deeds above, so that a task that begins here notes its starting count behind
    // them. The adventures 4 to 6 are told as 1 to 3, and 0 stays nobody.
    if (met = meet(player); met) met -= Stage - 1;
  }
  // Without these a further request would settle the same battle again.
  for (auto over : {"fairyland-battle", "fairyland-record"}) player.set(over, Fields());
  Fields answer = {done, std::to_string(won)};
  append(answer, player, {coins, coinTimes, exp, expTimes, growth});
  answer.push_back(std::to_string(met));
  append(answer, drops, true);
  return player.keepAnswer("fairyland-settlement", "", answer);
}

// The gates that have been fought open again.
static Fields reset(Call& call) {
  const std::string noneLeft = "1", noDiamonds = "3", nothingToDo = "4";
  Player& player = *call.player;
  const int left = int(player.number("today-fairyland-resets"));
  const Fields prices = split(config("SecretPlace_ExtraTime_Cost"), ',');
  if (left <= 0 || prices.empty()) return {noneLeft};
  // Asked before the payment, so that a reset without effect costs nothing.
  if (player.list("today-fairyland-fought").empty()) return {nothingToDo};
  // The prices rise along the list as resets are used: of three prices, 3 left means the first and
  // 1 left the last. With more left than there are prices, the first one holds.
  const std::string price = prices[std::size_t(std::max(0, int(prices.size()) - left))];
  if (!player.pay("diamonds", std::stoi(price))) return {noDiamonds};
  player.set("today-fairyland-resets", left - 1);
  player.set("today-fairyland-fought", Fields());
  return {done, price};
}

static Fields openBag(Call& call) {
  const int kind = std::atoi(call.field(0).c_str());
  // SilverBag is the highest number, so this range covers the three bags and keeps the place below
  // within the list.
  if (kind < CopperBag || kind > SilverBag) return {"1"};
  std::string& count = call.player->change("fairyland-bags")[std::size_t(kind - 1)];
  if (std::stoi(count) <= 0) return {"1"};
  // The count refers to the player's own value, so the bag is gone before its contents are drawn
  // and given.
  count = std::to_string(std::stoi(count) - 1);
  const auto rewards = drawPrize(*call.player, "bag" + std::to_string(kind));
  give(call, rewards);
  Fields answer = {done, "0", "0", std::to_string(kind)};
  append(answer, rewards, false);
  return answer;
}

// The task

static Fields tellTask(Call& call) {
  const Row* task = isThere(*call.player, Task) ? taskOf(*call.player) : nullptr;
  if (!task) return {"1"};
  return {done, call.player->list("fairyland-task")[TaskId], std::to_string(progress(*call.player, *task))};
}

static void payFor(Call& call, const Row& task, Fields& answer) {
  const auto rewards = readRewards(task.text("rewards"));
  // The task ends before the reward is given, so it cannot be claimed again. The row belongs to
  // the table and stays valid.
  end(*call.player, Task);
  give(call, rewards);
  append(answer, rewards, false);
}

static Fields finishTask(Call& call) {
  const std::string noDiamonds = "2";
  const Row* task = isThere(*call.player, Task) ? taskOf(*call.player) : nullptr;
  if (!task) return {"1"};
  // The player buys the rest of the task: its progress is not looked at, and the full reward
  // follows.
  if (!call.player->pay("diamonds", task->number("valueB"))) return {noDiamonds};
  Fields answer = {done, task->text("valueB")};
  payFor(call, *task, answer);
  return answer;
}

static Fields claimTask(Call& call) {
  if (!isDone(*call.player)) return {"1"};
  Fields answer = {done};
  // isDone has made sure that taskOf finds a row.
  payFor(call, *taskOf(*call.player), answer);
  return answer;
}

static Fields giveUpTask(Call& call) {
  // This holds for a task that is done as well; giving it up forfeits the reward.
  if (!isThere(*call.player, Task)) return {"1"};
  end(*call.player, Task);
  return {done};
}

// The map shows at once that the reward is ready.
static const DeedListener taskMoves([](Call& call) {
  Player& player = *call.player;
  // Asks for the time and not isThere, which is also true for a task whose reward already waits.
  const Row* task = secondsLeft(player, Task) > 0 ? taskOf(player) : nullptr;
  if (!task || progress(player, *task) < task->number("count")) return;
  // Only the moment is replaced. The id and the starting count stay, as taskOf and progress still
  // need them.
  player.change("fairyland-task")[TaskEnd] = ready;
  call.pushes.push_back({401, state(player)});
});

// What is sold

static Reward rewardOf(const Row& goods) {
  // Goods without a count are sold singly.
  return {Reward::Kind(goods.number("type")), goods.text("thing"), std::max(1, goods.number("count"))};
}

static Fields tellTrader(Call& call) {
  if (!isThere(*call.player, Trader)) return {"1"};
  Fields answer = call.player->list("fairyland-trader");
  // The moment at the head of this copy makes way for the answer code; pairs of goods and sold
  // marks follow.
  answer[0] = done;
  return answer;
}

static Fields buy(Call& call) {
  const std::string notOffered = "3", gone = "4", tooPoor = "5";
  Player& player = *call.player;
  if (!isThere(player, Trader)) return {gone};
  Fields& trader = player.change("fairyland-trader");
  // Goods stand at 1, 3 and 5, their sold marks behind them at 2, 4 and 6. What is sold gets the
  // same answer as what he never had.
  std::size_t at = 1;
  while (at + 1 < trader.size() && trader[at] != call.field(0)) at += 2;
  const Row* goods = at + 1 < trader.size() && trader[at + 1] == "0" ? findRow("mystic_goods", trader[at]) : nullptr;
  if (!goods) return {notOffered};
  if (!pay(player, goods->number("currency"), goods->number("price"))) return {tooPoor};
  trader[at + 1] = "1";
  bool more = false;
  for (std::size_t i = 2; i < trader.size(); i += 2) more |= trader[i] == "0";
  // The trader leaves with his last piece sold. This replaces the value that trader refers to, so
  // it must not be used below; goods is a row of the table and stays.
  if (!more) end(player, Trader);
  give(call, {rewardOf(*goods)});
  Fields answer = {done, goods->text("currency"), goods->text("price")};
  append(answer, {rewardOf(*goods)}, false);
  return answer;
}

static Fields sendTraderAway(Call& call) {
  if (!isThere(*call.player, Trader)) return {"1"};
  end(*call.player, Trader);
  return {done};
}

static Fields exchangeTears(Call& call) {
  const std::string tooPoor = "1", notOffered = "2";
  const auto contents = [](const Row& goods) {
    // Goods of other shops have no contents here, so that tears buy from shop 1.
    return goods.number("shop") == 1 ? std::vector{rewardOf(goods)} : std::vector<Reward>();
  };
  const Exchange bought = exchange(call, {"mystic_goods", "price", "goddess-tears", contents}, call.request);
  if (bought.refusal) return {bought.refusal == Exchange::TooPoor ? tooPoor : notOffered};
  Fields answer = {done, call.player->text("goddess-tears")};
  append(answer, bought.rewards, false);
  return answer;
}

// 401 is also the number under which tellAll and taskMoves send the state unasked, so its layout
// must stay the same in both uses.
extern const Commands fairylandCommands = {
    {401, tellState},  {402, tellTask},  {403, finishTask},    {404, giveUpTask},    {405, claimTask},
    {406, tellTrader}, {407, buy},       {408, exchangeTears}, {409, start},         {410, finish},
    {411, reset},      {412, tellGates}, {413, openBag},       {414, sendTraderAway}};

} // namespace server
