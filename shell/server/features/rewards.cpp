// What the player wins, wherever he wins it.
#include "shell/server/features/rewards.h"

#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// The third field is the level, which is always 1 for a reward.
Fields Reward::fields() const { return {std::to_string(kind), thing, "1", std::to_string(count), byLuck ? "1" : "0"}; }

// Begins at the field "from". Fewer than five fields left at the end are ignored, and the level is
// skipped.
std::vector<Reward> Reward::read(const Fields& fields, std::size_t from) {
  std::vector<Reward> rewards;
  for (std::size_t i = from; i + 5 <= fields.size(); i += 5)
    rewards.push_back({Kind(std::stoi(fields[i])), fields[i + 1], std::stoi(fields[i + 3]), fields[i + 4] == "1"});
  return rewards;
}

std::vector<Reward> readRewards(const std::string& text) {
  std::vector<Reward> rewards;
  for (auto& entry : split(text, ' ')) {
    const Fields parts = split(entry, ':');
    // The order is kind, count, thing, and the thing may be missing: "1:2000" is kind 1, count
    // 2000, thing "0". An entry without a count throws.
    rewards.push_back(
        {Reward::Kind(std::stoi(parts.at(0))), parts.size() > 2 ? parts[2] : "0", std::stoi(parts.at(1))});
  }
  return rewards;
}

// Always writes the thing, so "1:2000" comes back as "1:2000:0", which reads the same. Luck is not
// kept.
std::string formatRewards(const std::vector<Reward>& rewards) {
  std::string text;
  for (auto& reward : rewards)
    text += (text.empty() ? "" : " ") + std::to_string(reward.kind) + ':' + std::to_string(reward.count) + ':' +
            reward.thing;
  return text;
}

std::vector<Reward> readAwards(const std::string& text) {
  std::vector<Reward> awards;
  const Fields parts = split(text, '/');
  // A kind without a count at the end is ignored.
  for (std::size_t i = 0; i + 1 < parts.size(); i += 2)
    awards.push_back({Reward::Kind(std::atoi(parts[i].c_str())), "0", std::atoi(parts[i + 1].c_str())});
  return awards;
}

// Adds to the count of an equal kind and thing, else appends. Merged rewards keep the luck of the
// one that was there first.
void add(std::vector<Reward>& all, const std::vector<Reward>& more) {
  for (auto& reward : more) {
    const auto same =
        std::ranges::find_if(all, [&](auto& one) { return one.kind == reward.kind && one.thing == reward.thing; });
    if (same == all.end()) all.push_back(reward);
    else same->count += reward.count;
  }
}

int takeCoins(std::vector<Reward>& rewards) {
  int coins = 0;
  // The comma adds the count and then yields true, so the coins are summed while they are removed.
  std::erase_if(rewards, [&](auto& one) { return one.kind == Reward::Coins && (coins += one.count, true); });
  return coins;
}

void append(Fields& answer, const std::vector<Reward>& rewards, bool withLuck) {
  for (auto& reward : rewards) {
    const Fields fields = reward.fields();
    // Luck is the last field; !withLuck is 1 when it is unwanted and cuts it off.
    answer.insert(answer.end(), fields.begin(), fields.end() - !withLuck);
  }
}

// Vigour and energy never exceed the most there can be.
static int refresh(Player& player, const std::string& name, int points) {
  Fields& all = player.change(name);
  // With 95 of 100, ten points give 100 and the result is 5. Someone who already has 120 of 100
  // keeps them and gains 0; the inner max also keeps the upper bound of clamp from falling below
  // the lower one.
  const int now = std::stoi(all[0]), then = std::clamp(now + points, now, std::max(now, std::stoi(all[1])));
  all[0] = std::to_string(then);
  return then - now;
}

void give(Call& call, const std::vector<Reward>& rewards) {
  // Kinds that are plain numbers. A new kind needs an entry here or a case below, or at() throws.
  static const std::map<Reward::Kind, const char*> balances = {
      {Reward::Coins, "coins"},
      {Reward::Diamonds, "diamonds"},
      {Reward::CardCores, "card-cores"},
      {Reward::SmeltPoints, "smelt-points"},
      {Reward::RareSmeltPoints, "rare-smelt-points"},
      {Reward::Singularity, "singularity"},
      {Reward::Honour, "honour"},
      {Reward::GoddessTears, "goddess-tears"},
      {Reward::BurningFruit, "burning-fruit"},
      {Reward::BurningScrolls, "burning-scrolls"},
  };
  Player& player = *call.player;
  for (auto& reward : rewards) switch (reward.kind) {
    case Reward::Vigour: refresh(player, "vigour", reward.count); break;
    case Reward::Energy: refresh(player, "energy", reward.count); break;
    case Reward::Card:
      // Each copy is a card of its own, and the client is told of each.
      for (int i = 0; i < reward.count; i++) tellCard(call, CardAdded, addCard(player, reward.thing));
      break;
    case Reward::Equipment: addEquipment(call, reward.thing, reward.count); break;
    case Reward::Fragment: addFragments(call, reward.thing, reward.count); break;
    case Reward::ActiveDegree:
      player.add("today-degree", reward.count);
      player.add("week-degree", reward.count);
      break;
    case Reward::Prop: addProps(call, reward.thing, reward.count); break;
    default: player.add(balances.at(reward.kind), reward.count);
    }
}

// The campaign keeps pace with it for some weeks.
static int toNextLevel(int level) { return 20 + 10 * level + (level + 1) * level * level / 5; }

// The value "experience" holds the total, and where this level and the next one begin.
Growth gainExperience(Player& player, int experience) {
  const Fields& before = player.list("experience");
  // Copied into numbers before the value is set anew below.
  const long long total = std::stoll(before[0]) + experience;
  long long start = std::stoll(before[1]), next = std::stoll(before[2]);
  int level = int(player.number("level")), levels = 0;
  // The step is reckoned with the level just reached. From level 1 with next at 30, a total of 75
  // passes 30 (level 2, next 30 + 42 = 72) and then 72 (level 3, next 72 + 57 = 129), so it ends
  // with start 72 and next 129.
  for (; total >= next; next += toNextLevel(level)) {
    start = next;
    level++;
    levels++;
  }
  player.set("experience", Fields{std::to_string(total), std::to_string(start), std::to_string(next)});
  if (!levels) return {};
  player.set("level", level);
  player.add("leadership", levels);
  player.add("card-limit", levels);
  constexpr int vigourOfLevel = 10;
  // Tells the vigour really gained, which is less than 10 when the player is near the most.
  return {.vigour = refresh(player, "vigour", vigourOfLevel), .leadership = levels, .cards = levels};
}

// Balance, level and experience are read from the player as he is now, so the gains must have been
// added to him before.
void append(Fields& answer, const Player& player, const Gains& gains) {
  const auto add = [&](long long number) { answer.push_back(std::to_string(number)); };
  for (int number : {gains.coins, gains.coinTimes, gains.experience, gains.experienceTimes}) add(number);
  add(player.number("coins"));
  add(player.number("level"));
  const Fields& experience = player.list("experience");
  answer.insert(answer.end(), experience.begin(), experience.begin() + 3);
  const int moreFriends = 0, morePieces = 0;
  for (int number : {gains.growth.vigour, gains.growth.leadership, moreFriends, gains.growth.cards, morePieces})
    add(number);
}

// Only draws; the caller has to give the prize. Prizes above the player's level are left out, and
// the chances of the others are weights that need not sum to 100.
std::vector<Reward> drawPrize(const Player& player, const std::string& pool) {
  std::vector<const Row*> prizes;
  int chances = 0;
  for (auto& [id, prize] : table("prizes"))
    if (prize.text("pool") == pool && prize.number("level") <= player.number("level")) {
      prizes.push_back(&prize);
      chances += prize.number("chance");
    }
  // With chances 5, 3 and 2, a roll of 6 becomes 1 after the first prize and -2 after the second,
  // which wins. So 0 to 4 give the first, 5 to 7 the second, 8 and 9 the third.
  int rolled = dice(chances);
  for (auto* prize : prizes)
    if ((rolled -= prize->number("chance")) < 0) return readRewards(prize->text("reward"));
  return {};
}

} // namespace server
