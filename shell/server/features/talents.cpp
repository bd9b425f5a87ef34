// Talents, which strengthen all heroes of a type. The value "talents" holds the levels of those that have been learned.
#include "shell/server/features/talents.h"

#include "shell/server/commands.h"
#include "shell/server/features/tasks.h"

#include <algorithm>

namespace server {

// Asked for "0" it tells all three kinds, otherwise only the one named. Talents not yet learned
// are left out.
static Fields tellAll(Call& call) {
  const std::string asked = call.field(0);
  Fields answer = {"0"};
  for (std::string kind : {"1", "2", "3"}) {
    if (asked != "0" && asked != kind) continue;
    Fields levels;
    for (auto& [id, row] : table("talent"))
      if (const int level = call.player->numberOf("talents", id); level > 0 && row.text("kind") == kind)
        append(levels, {id, std::to_string(level)});
    // Halved because each talent takes two fields, its id and its level.
    append(answer, {kind, std::to_string(levels.size() / 2)});
    append(answer, levels);
  }
  return answer;
}

// Whether he has the levels that a talent needs of others.
static bool meetsNeeds(const Player& player, const Row& talent) {
  // The needs are looked up by the id of every talent, and one without an entry there asks
  // nothing. If 3 is needed and he has 2, the answer is no.
  for (auto& [id, row] : table("talent")) {
    const std::string needed = entry(talent.text("needs"), id);
    if (!needed.empty() && player.numberOf("talents", id) < std::stoi(needed)) return false;
  }
  return true;
}

// Every refusal comes before the first payment, so a refused request changes nothing.
static Fields raise(Call& call) {
  const std::string beginner = "1", highest = "2", needsOthers = "3", tooLittle = "4", unknown = "5";
  Player& player = *call.player;
  const std::string id = call.field(0);
  const Row* talent = findRow("talent", id);
  if (!talent) return {unknown};
  const int level = player.numberOf("talents", id) + 1;
  if (level > talent->number("levels")) return {highest};
  const std::string next = std::to_string(level);
  // Without an entry for this level std::atoi gives 0, and no player level is asked.
  if (player.number("level") < std::atoi(entry(talent->text("playerLevels"), next).c_str())) return {beginner};
  if (!meetsNeeds(player, *talent)) return {needsOthers};

  Fields costs = split(entry(talent->text("costs"), next), '/');
  // Purses left out at the end cost nothing: "500/20" becomes 500, 20 and 0.
  costs.resize(3, "0");
  const char* const purses[] = {"coins", "honour", "singularity"};
  // All three are checked before any is charged, or a lack of the last would come after the first
  // was paid.
  for (int i = 0; i < 3; i++)
    if (player.number(purses[i]) < std::stoi(costs[i])) return {tooLittle};
  for (int i = 0; i < 3; i++) player.pay(purses[i], std::stoi(costs[i]));
  player.setNumberOf("talents", id, level);
  did(call, "talent raised");
  return {"0", id, next, costs[0], costs[1], costs[2]};
}

// Only the skill of the level reached counts, not those below it: at level 3 the column "skill3"
// is read. The pointers lead to table rows and aren't the caller's to free.
std::vector<const Row*> talentSkills(const Player& player, int heroType) {
  std::vector<const Row*> skills;
  if (player.list("talents").empty()) return skills; // as with all inhabitants
  for (auto& [id, talent] : table("talent"))
    if (const int level = player.numberOf("talents", id); level > 0 && talent.number("kind") == heroType)
      skills.push_back(findRow("skill_info", talent.text("skill" + std::to_string(level))));
  // findRow() gives null where a level names no known skill; callers get only real rows.
  std::erase(skills, nullptr);
  return skills;
}

extern const Commands talentCommands = {{356, tellAll}, {357, raise}};

} // namespace server
