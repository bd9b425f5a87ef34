// The tower. A run begins at its foot and goes up floor by floor; the heroes keep their wounds, and come to themselves
// again on each tenth floor, where others may take their places. It ends with a defeat, or with the day.
#include "shell/server/battle/requests.h"
#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/goods.h"
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace server {

static constexpr int places = 10, fighting = 5, stretch = 10, rewardEvery = 5, shopEvery = 3;
static const std::string done = "0", nobody = "0", locked = "-1";
static int top() { return configNumber("Tower_MaxStage"); }
static int passed(const Player& player) { return int(player.number("today-tower-floor")); }

// The table's row for a floor, from 1 on.
static const Row& rowOfFloor(int floor) {
  return rowOf("tower", text((std::clamp(floor, 1, top()) - 1) / stretch * stretch + 1));
}

// Heroes.

static constexpr int unhurt = 1000;
static int healthOf(const Player& player, const std::string& card) {
  return player.numberOf("today-tower-health", card, unhurt);
}
static Fields heroes(const Player& player) { // who still belong to him
  Fields line = player.list("today-tower-line");
  line.resize(places, nobody);
  for (auto& card : line)
    if (findCard(player, card).empty()) card = nobody;
  return line;
}
static bool canFight(const Player& player) { // he may have given away who could
  return std::ranges::any_of(heroes(player), [&](auto& id) { return id != nobody && healthOf(player, id) > 0; });
}
// Then, and on these floors, he chooses them anew.
static bool chooses(const Player& player) { return passed(player) % stretch == 0 || !canFight(player); }

// Percent more attack, health and mana.
using Bonus = std::array<int, 3>;
static void addBonus(Bonus& bonus, int attribute, int percent) { // 1 to 3, or 4 for all
  for (int i = 0; i < 3; i++)
    if (attribute == i + 1 || attribute == 4) bonus[std::size_t(i)] += percent;
}
static Bonus bonusOf(const Player& player, const std::string& hero, int floor) {
  Bonus bonus{};
  for (std::size_t i = 0; i < bonus.size(); i++) bonus[i] = std::stoi(player.list("today-tower-bonus")[i]);
  const Row& row = rowOfFloor(floor);
  if (rowOf("hero_info", hero).number("type") == row.number("type"))
    addBonus(bonus, row.number("attribute"), row.number("bonus"));
  const Fields named = split(row.text("heroes"), ' '), pets = split(row.text("pets"), ' ');
  if (std::ranges::count(named, hero)) addBonus(bonus, 4, row.number("heroBonus"));
  for (auto& pet : player.list("today-tower-pets"))
    if (std::ranges::count(pets, pet)) addBonus(bonus, 4, row.number("petBonus"));
  return bonus;
}

// What he is told.

static Fields tellFloors(Call& call) {
  const Row& row = rowOfFloor(passed(*call.player) + 1);
  Fields foes = split(row.text("enemies"), ' ');
  foes.back() = row.text("boss");
  const Fields pets = split(row.text("pets"), ' '), named = split(row.text("heroes"), ' ');
  Fields answer = {done, text(std::ssize(foes)), text(std::ssize(foes))};
  append(answer, foes);
  answer.push_back(text(std::ssize(pets)));
  append(answer, pets);
  for (auto column : {"petBonus", "type", "attribute", "bonus"}) answer.push_back(text(row.number(column)));
  if (!named.empty()) answer.push_back(row.text("heroBonus"));
  append(answer, named);
  return answer;
}

static Fields tellRun(Call& call) {
  const Player& player = *call.player;
  const int floor = passed(player);
  const bool shop = player.number("today-tower-shop"), reward = !player.list("tower-rewards").empty();
  const int toShop = shopEvery - floor % shopEvery;
  const Fields& bonus = player.list("today-tower-bonus");
  return {done,
          text(floor),
          text(floor + 1),
          player.text("today-tower-dead"),
          player.text("today-tower-tries"),
          player.number("today-tower-blessing") ? "1" : "0",
          bonus[0],
          bonus[1],
          bonus[2],
          text(reward ? 0 : rewardEvery - floor % rewardEvery),
          text(shop ? 0 : toShop),
          player.text("today-tower-stars"),
          text(shop ? toShop : toShop + shopEvery),
          player.text("today-tower-best")};
}

static Fields tellHeroes(Call& call) {
  const Player& player = *call.player;
  const Fields line = heroes(player);
  Fields answer = {done}, cards;
  for (int place = 0; place < places; place++) {
    const std::string& id = line[std::size_t(place)];
    answer.push_back(id == nobody && place >= player.number("tower-places") ? locked : id);
    if (id == nobody) continue;
    const Fields card = findCard(player, id);
    append(cards, {id, card[CardHero], card[CardBreakthroughs], card[CardExperience]});
    cards.insert(cards.end(), card.begin() + CardSkills, card.begin() + CardItems);
    for (auto worn = card.begin() + CardItems; worn != card.end(); ++worn) {
      const Fields piece = *worn == "0" ? Fields() : findPiece(player, *worn);
      cards.push_back(piece.empty() ? "0" : piece[PieceItem]);
      for (int i = 0; i < 3; i++) { // strength, agility and intelligence
        cards.push_back(piece.empty() ? "0" : piece[PieceLevel]);
        cards.push_back(piece.empty() ? "0" : piece[std::size_t(PieceValues + 2 * i)]);
      }
    }
    cards.push_back(std::to_string(healthOf(player, id) / double(unhurt)));
    for (int percent : bonusOf(player, card[CardHero], passed(player) + 1)) cards.push_back(text(percent));
  }
  for (std::size_t i = 0; i < 2; i++) {
    const bool isLocked = player.list("team-pets-1").at(i) == locked;
    answer.push_back(isLocked ? locked : player.list("today-tower-pets").at(i));
  }
  append(answer, cards);
  return answer;
}

// The blessings of the day, from which he chooses one: attack, health and mana.
static Bonus blessings() {
  const std::string today = day();
  const int number = std::stoi(today.substr(today.size() - 2));
  return {10 + number % 3 * 5, 10 + (number + 1) % 3 * 5, 10 + (number + 2) % 3 * 5};
}

static void endRun(Player& player) {
  player.pay("today-tower-tries", 1);
  player.set("today-tower-dead", 1);
  for (auto value : {"floor", "skill", "shop", "revived", "walked"}) player.set(std::string("today-tower-") + value, 0);
  for (auto value : {"line", "health", "battle", "record", "foes"})
    player.set(std::string("today-tower-") + value, Fields());
  player.set("today-tower-pets", Fields(2, nobody));
  player.set("today-tower-perfect", 1);
  Bonus bonus{};
  const int blessing = int(player.number("today-tower-blessing"));
  if (blessing) addBonus(bonus, blessing, blessings()[std::size_t(blessing - 1)]);
  player.set("today-tower-bonus", {text(bonus[0]), text(bonus[1]), text(bonus[2])});
}

// He asks for it whenever he comes to the tower.
static Fields tellRecords(Call& call) {
  Player& player = *call.player;
  if (passed(player) >= top()) endRun(player); // there is nothing above
  const auto today = blessings();
  return {done,
          player.text("tower-star-floor"),
          player.text("tower-floor"),
          player.text("today-tower-passed"),
          text(today[0]),
          text(today[1]),
          text(today[2])};
}

static Fields bless(Call& call) {
  Player& player = *call.player;
  const int kind = std::atoi(call.field(0).c_str());
  if (kind < 1 || kind > 3 || player.number("today-tower-blessing")) return {"1"};
  player.set("today-tower-blessing", kind);
  std::string& bonus = player.change("today-tower-bonus")[std::size_t(kind - 1)];
  bonus = text(std::stoi(bonus) + blessings()[std::size_t(kind - 1)]);
  return {done};
}

// Battles.

// After a revival those are left who had not fallen, with their wounds: on the client's field they still stand.
static combat::LineUp enemies(const Player& player, int floor) {
  constexpr double stronger = 1.025, slower = 1.02; // with each floor; blows grow slower than health
  const Row& row = rowOfFloor(floor);
  const int above = (floor - 1) % stretch;
  Fields foes = split(row.text("enemies"), ' ');
  const bool boss = floor % stretch == 0;
  if (boss) foes.back() = row.text("boss");
  combat::LineUp lineUp;
  for (auto& serial : foes) {
    auto& foe = lineUp.cards.emplace_back(
        combat::monster(rowOf("monster_info", serial), "floor-" + text(std::ssize(lineUp.cards) + 1)));
    const bool leads = boss && &serial == &foes.back();
    foe.strength.health = row.number("health") * std::pow(stronger, above) * (leads ? 2.5 : 1);
    foe.strength.damage = row.number("damage") * std::pow(slower, above) * (leads ? 1.3 : 1);
    if (leads) foe.boss = 1;
  }
  if (player.list("today-tower-foes").empty()) return lineUp;
  for (auto& foe : lineUp.cards) foe.health = player.numberOf("today-tower-foes", foe.id, 0) / double(unhurt);
  std::erase_if(lineUp.cards, [](auto& foe) { return foe.health <= 0; });
  return lineUp;
}

// The client counts in whole percents, and takes who has none for fallen.
static int leftOf(double health) { return health <= 0 ? 0 : std::max(unhurt / 100, int(std::lround(health * unhurt))); }

// Who can fight; the first ones stand on the field.
struct Climbers {
  Fields ids{};
  int standing = 0;
};
static Climbers climbers(const Player& player) {
  Climbers climbers;
  const Fields line = heroes(player);
  for (int place = 0; place < places; place++) {
    const std::string& id = line[std::size_t(place)];
    if (id == nobody || healthOf(player, id) <= 0) continue;
    climbers.ids.push_back(id);
    climbers.standing += place < fighting;
  }
  // Who has come to himself on the tenth floor joins those who walked on from there.
  if (const int walked = int(player.number("today-tower-walked")))
    climbers.standing = std::min(climbers.standing, walked);
  return climbers;
}

// With their wounds, and all that strengthens them on this floor.
static combat::LineUp lineUpOf(const Player& player, const Climbers& climbers, int floor) {
  const Row* skill = findRow("skill_info", player.text("today-tower-skill"));
  const int heals = skill ? int(std::lround(combat::Skill(*skill).healing * unhurt)) : 0;
  combat::LineUp lineUp = combat::lineUp(player, climbers.ids, player.list("today-tower-pets"));
  for (auto& fighter : lineUp.cards) {
    const Bonus bonus = bonusOf(player, text(fighter.hero), floor);
    fighter.health = std::min(unhurt, healthOf(player, fighter.id) + heals) / double(unhurt);
    fighter.strength.damage *= 1 + bonus[0] / 100.;
    fighter.strength.health *= 1 + bonus[1] / 100.;
    for (auto& one : fighter.skills) one.damage *= 1 + bonus[2] / 100.;
  }
  return lineUp;
}

// The stars, and what has become of his heroes, or after a defeat of the enemies, until the client has shown it.
static void keepResult(Player& player, const combat::Result& result, const Climbers& climbers,
                       const combat::LineUp& foes) {
  Fields battle = {text(result.stars)};
  const auto healthAfter = [&](const std::string& id) {
    const auto left = result.standing.find(id);
    return left == result.standing.end() ? 0 : leftOf(left->second);
  };
  if (result.won) {
    Fields order = result.line;
    for (auto& id : climbers.ids)
      if (!std::ranges::count(order, id)) order.push_back(id);
    for (auto& id : order) append(battle, {id, text(healthAfter(id)), text(std::ranges::count(result.line, id))});
  } else
    for (auto& foe : foes.cards) append(battle, {foe.id, text(healthAfter(foe.id))});
  player.set("today-tower-battle", battle);
}

static std::string fight(Player& player) {
  const int floor = passed(player) + 1;
  const Climbers climbers = server::climbers(player);
  const combat::LineUp foes = enemies(player, floor);
  const auto result = combat::battle(player, {.kind = combat::Tower,
                                              .red = lineUpOf(player, climbers, floor),
                                              .blue = {foes},
                                              .map = rowOfFloor(floor).number("map"),
                                              .standing = climbers.standing});
  keepResult(player, result, climbers, foes);
  return result.record;
}

// The request's ten places and two pets. Between two choices he can only arrange those whom he has; who has fallen, or
// is missing, keeps a place.
static bool takeLine(Player& player, const Call& call) {
  if (call.request.size() < places + 2) return false;
  const Fields before = heroes(player);
  const bool free = chooses(player);
  Fields line(call.request.begin(), call.request.begin() + places), rest;
  for (int place = 0; place < places; place++) {
    std::string& id = line[std::size_t(place)];
    if (id == locked) id = nobody;
    if (id == nobody) continue;
    const bool known = free ? !findCard(player, id).empty() : std::ranges::count(before, id) > 0;
    if (!known || std::ranges::count(line, id) > 1) return false;
  }
  if (!free)
    for (auto& id : before)
      if (id != nobody && !std::ranges::count(line, id)) *std::ranges::find(line, nobody) = id;
  const auto count = places - std::ranges::count(line, nobody);
  if (count == 0 || count > player.number("tower-places")) return false;
  if (free) {
    Fields pets(call.request.begin() + places, call.request.begin() + places + 2);
    for (std::size_t i = 0; i < 2; i++)
      if (!std::ranges::count(player.list("pets"), pets[i]) || player.list("team-pets-1")[i] == locked ||
          (i == 1 && pets[0] == pets[1]))
        pets[i] = nobody;
    player.set("today-tower-pets", pets);
    player.set("today-tower-health", Fields());
  }
  if (line != before) player.set("today-tower-walked", 0); // he comes from the line-up
  player.set("today-tower-line", line);
  return true;
}

// A battle that he has not settled is shown again as it was. Who comes back asks for it without a line-up.
static Fields start(Call& call) {
  const std::string notOpen = "1", hasEnded = "2", noTries = "3";
  Player& player = *call.player;
  if (const Fields unsettled = player.answerTo("today-tower-record"); !unsettled.empty()) return unsettled;
  if (player.number("level") < configNumber("Config_of_Tower", "limit_grade")) return {notOpen};
  if (player.number("today-tower-tries") <= 0) return {noTries};
  if (!player.number("today-tower-blessing") || passed(player) >= top()) return {hasEnded};
  if (!takeLine(player, call)) return {notOpen};
  player.set("today-tower-dead", 0);
  return player.keepAnswer("today-tower-record", "",
                           joined({done, text(passed(player) + 1)}, combat::inPieces(fight(player))));
}

// Who has stood up to the end fights on in the same order; the fallen fill what they leave free. Tells how many stand.
static int takeWounds(Player& player, const Fields& battle) {
  Fields line, waiting, fallen;
  for (std::size_t i = 1; i + 3 <= battle.size(); i += 3) {
    player.setNumberOf("today-tower-health", battle[i], std::stoi(battle[i + 1]));
    (battle[i + 2] == "1" ? line : battle[i + 1] == "0" ? fallen : waiting).push_back(battle[i]);
  }
  for (auto& id : heroes(player)) // of earlier floors
    if (id != nobody && !std::ranges::count(battle, id)) fallen.push_back(id);
  const int standing = int(line.size());
  while (line.size() < fighting) {
    line.push_back(fallen.empty() ? nobody : fallen.front());
    if (!fallen.empty()) fallen.erase(fallen.begin());
  }
  append(line, waiting);
  append(line, fallen);
  line.resize(places, nobody);
  player.set("today-tower-line", line);
  return standing;
}

// The heroes have been revived, and have not fought since.
static bool standsAgain(const Player& player) {
  return player.number("today-tower-revived") && player.list("today-tower-battle").empty();
}

// Who asks again because the answer was lost hears the same. Who leaves after a revival finds the floor before him.
static Fields finish(Call& call) {
  const std::string hasEnded = "2", lost = "0";
  Player& player = *call.player;
  const Fields battle = player.list("today-tower-battle");
  if (battle.empty())
    return player.answerTo("today-tower-settled", "", standsAgain(player) ? Fields{done, lost} : Fields{hasEnded});
  const int stars = std::stoi(battle[0]), floor = passed(player) + 1;
  if (stars == 0) {
    endRun(player);
  } else {
    const int walked = takeWounds(player, battle);
    for (auto over : {"battle", "record", "foes"}) player.set(std::string("today-tower-") + over, Fields());
    player.set("today-tower-floor", floor);
    player.add("today-tower-passed", 1);
    player.add("today-tower-stars", stars);
    for (auto best : {"today-tower-best", "tower-floor"})
      player.set(best, std::max<long long>(player.number(best), floor));
    if (stars < 3) player.set("today-tower-perfect", 0);
    if (player.number("today-tower-perfect"))
      player.set("tower-star-floor", std::max<long long>(player.number("tower-star-floor"), floor));
    if (floor % rewardEvery == 0) player.change("tower-rewards").push_back(text(floor));
    if (floor % shopEvery == 0) player.set("today-tower-shop", 1);
    player.set("today-tower-walked", floor % stretch ? 0 : walked);
    if (floor % stretch == 0) player.set("today-tower-health", Fields());
  }
  return player.keepAnswer("today-tower-settled", "", {done, text(stars)});
}

static bool hasFallen(const Player& player) {
  const Fields& battle = player.list("today-tower-battle");
  return !battle.empty() && battle[0] == "0";
}

// Rewards.

static std::vector<Reward> rewardsOf(int floor) {
  return readRewards(rowOfFloor(floor).text(floor % stretch ? "half" : "end"));
}

// To a tenth floor, as far as his record reaches.
static bool mayJump(const Player& player, int floor) {
  const double reach = double(player.number("tower-star-floor")) * std::atof(config("Tower_Jump_Ratio").c_str());
  return floor % stretch == 0 && floor > passed(player) && floor <= reach && floor < top() &&
         passed(player) % stretch == 0 && !hasFallen(player);
}

// The result is what the floors between would have given.
static std::vector<Reward> jump(Player& player, int floor) {
  std::vector<Reward> all;
  for (int next = passed(player) + 1; next <= floor; next++)
    if (next % rewardEvery == 0) add(all, rewardsOf(next));
  player.add("today-tower-passed", floor - passed(player));
  player.set("today-tower-floor", floor);
  player.set("today-tower-best", std::max<long long>(player.number("today-tower-best"), floor));
  player.set("today-tower-dead", 0);
  player.set("today-tower-shop", 1);
  player.set("today-tower-walked", 0);
  for (auto over : {"battle", "record", "foes"}) // not seen to its end
    player.set(std::string("today-tower-") + over, Fields());
  return all;
}

// The request is 0 for what waits, or the floor to jump to. Each is given once.
static Fields reward(Call& call) {
  const std::string nothing = "1", jumped = "2", hasEnded = "3", notOpen = "4";
  Player& player = *call.player;
  const int floor = std::atoi(call.field(0).c_str());
  std::vector<Reward> all;
  if (floor == 0) {
    for (auto& waits : player.list("tower-rewards")) add(all, rewardsOf(std::stoi(waits)));
    if (all.empty()) return {nothing};
    player.set("tower-rewards", Fields());
  } else {
    if (player.number("today-tower-tries") <= 0 || !player.number("today-tower-blessing")) return {hasEnded};
    if (!mayJump(player, floor)) return {notOpen};
    all = jump(player, floor);
  }
  give(call, all);
  const int coins = takeCoins(all);
  Fields answer = {floor ? jumped : done, player.text("today-tower-stars"), text(coins)};
  append(answer, all, false);
  return answer;
}

// What can be bought.

static Fields answerWith(const Fields& first, const Price& price) {
  return joined(first, {text(price.currency), text(price.amount)});
}
static const std::string tooPoor = "1";

// After a defeat all heroes can stand up again, and fight once more. Each time of a run costs more.
static Price priceOfRevival(const Player& player) {
  const Fields price =
      split(config("Tower_Revive_Price", text(std::min<long long>(player.number("today-tower-revived"), 3) + 1)), '/');
  return {std::stoi(price.at(0)), std::stoi(price.at(1))};
}
// Nothing more is paid by who asks again because the answer was lost.
static Fields tellRevival(Call& call) {
  if (standsAgain(*call.player)) return answerWith({done}, {});
  return hasFallen(*call.player) ? answerWith({done}, priceOfRevival(*call.player)) : Fields{"2"};
}
static Fields revive(Call& call) {
  Player& player = *call.player;
  if (standsAgain(player)) return answerWith({done}, {});
  if (!hasFallen(player)) return {"2"};
  const Price price = priceOfRevival(player);
  if (!pay(player, price)) return answerWith({tooPoor}, price);
  player.add("today-tower-revived", 1);
  player.set("today-tower-walked", 0);
  const Fields& battle = player.list("today-tower-battle");
  player.set("today-tower-foes", Fields(battle.begin() + 1, battle.end()));
  for (auto gone : {"battle", "record", "health", "settled"}) player.set(std::string("today-tower-") + gone, Fields());
  return answerWith({done}, price);
}

static Price priceOf(const Player& player, const Row& offer) {
  return {offer.number("currency"), offer.number("price") * (2 + passed(player) / stretch) / 2};
}
static Fields tellOffers(Call& call) {
  Fields answer = {done};
  for (auto& [number, offer] : table("tower_offers")) {
    append(answer, {offer.text("heals"), offer.text("bonus"), offer.text("skill")});
    answer = answerWith(answer, priceOf(*call.player, offer));
  }
  return answer;
}
static Fields buy(Call& call) {
  const std::string closed = "3";
  Player& player = *call.player;
  const Row* offer = findRow("tower_offers", call.field(0));
  if (!offer) return {"2"};
  if (!player.number("today-tower-shop")) return {closed};
  const Price price = priceOf(player, *offer);
  if (!pay(player, price)) return answerWith({tooPoor}, price);
  for (auto& id : heroes(player))
    if (const int health = healthOf(player, id); id != nobody && health > 0)
      player.setNumberOf("today-tower-health", id, std::min(unhurt, health + offer->number("heals") * unhurt / 100));
  for (auto& bonus : player.change("today-tower-bonus")) bonus = text(std::stoi(bonus) + offer->number("bonus"));
  player.set("today-tower-skill", offer->text("skill"));
  player.set("today-tower-shop", 0);
  return answerWith({done, offer->text("bonus")}, price);
}

// The ranking: the best, and the player himself.

static constexpr int highest = 170; // that inhabitants climb
static Fields tellRanking(Call& call) {
  constexpr std::size_t best = 20;
  const auto ranking = call.world->ranking("tower-floor", highest);
  const int own = ranking.placeOf(call.player->text("user-id"));
  Fields answer = {done, text(own)};
  for (std::size_t i = 0; i < ranking.rows.size(); i++) {
    if (i >= best && int(i) + 1 != own) continue;
    const auto& [floor, person] = ranking.rows[i];
    append(answer, {text((long long)i + 1), person.id, person.name, person.hero, text(person.breakthroughs),
                    text(person.experience), text(floor)});
  }
  return answer;
}

// Each week ends with a letter to the first ten.
static const Moment weekEnds(weeklyAt(1, 0, 10), [](Call& call) {
  const auto ranking = call.world->ranking("tower-floor", highest);
  for (Player* player : call.players()) {
    const int place = ranking.placeOf(player->text("user-id"));
    if (const auto prize = readAwards(config("Tower_Top10_Award_Txt", text(place))); !prize.empty())
      sendReward(call, *player, "600701", prize);
  }
});

extern const Commands towerCommands = {{179, tellFloors}, {180, tellRun},    {181, tellHeroes}, {182, tellRecords},
                                       {184, start},      {185, finish},     {186, reward},     {187, tellRevival},
                                       {188, revive},     {189, tellOffers}, {190, buy},        {191, tellRanking},
                                       {192, bless}};

} // namespace server
