/*
 * Builds the line-ups that a battle starts from, out of a player's stored cards or the tables of
 * stages and monsters. Heroes and monsters share the first steps, which read the normal attack and
 * the types from a row. For a hero, growth, equipment and lasting skills are then summed up by
 * name before they become his Strength, and pets come last, on the finished values. Enemies are
 * dealt out of one list of guards, wave after wave, with the boss at the end.
 */
#include "shell/server/battle/line_ups.h"

#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/hire.h"
#include "shell/server/features/talents.h"

#include <algorithm>

namespace server::combat {

// Health that each point of strength is worth, for heroes and monsters alike.
static constexpr double healthOfStrength = 10;
enum { WorldBossStage = 4 };      // types of stages
enum { Boss = 1, GreatBoss = 2 }; // of cards

// Null stands for an empty place, written as "" or "0", as well as for a serial that is not in the
// table, so callers test the result before they use it.
static const Row* skillRow(const std::string& serial) {
  return serial.empty() || serial == "0" ? nullptr : findRow("skill_info", serial);
}

// The texts of the tables are amounts, or "*" and a factor.
static double raised(double value, const std::string& text) {
  // With a value of 200, "*1.1" gives 220 and "30" gives 230. The factor takes the value as it is
  // by now, so the order of several calls matters.
  return text.starts_with('*') ? value * std::atof(text.c_str() + 1) : value + std::atof(text.c_str());
}

// What heroes and monsters have in common; strength and skills are left to the callers. Skill has
// no default constructor, so a row without a usable attack needs the fallback here.
static Fighter fighter(const Row& row, const std::string& id, int hero) {
  const Row* attack = skillRow(row.text("attack"));
  Fighter fighter{.id = id, .hero = hero, .attack = Skill(attack ? *attack : rowOf("skill_info", "400001"))};
  fighter.attackType = row.number("attackType");
  fighter.armourType = row.number("armourType");
  return fighter;
}

// The lasting skills that heroes have because they fight together. Each of a combination needs a card of its own.
static std::vector<const Row*> combinationSkills(const Player& player, const std::string& hero, const Fields& team) {
  std::vector<const Row*> skills;
  for (auto& [id, row] : table("combine")) {
    const Fields heroes = split(row.text("heroes"), ',');
    // Counting on both sides makes a hero who is named twice in a combination need two cards in
    // the team.
    const bool complete = std::ranges::all_of(
        heroes, [&](auto& one) { return std::ranges::count(team, one) >= std::ranges::count(heroes, one); });
    if (!complete || !std::ranges::count(heroes, hero)) continue;
    const Fields levels = split(entry(row.text("skills"), "1"), '-');
    // At least 1, since 1 is taken off for the index below; a level beyond the list gets its last
    // skill. With two skills listed, level 3 still gives the second.
    const std::size_t level = std::max(1, player.numberOf("combinations", id, 1));
    if (!levels.empty()) skills.push_back(skillRow(levels[std::min(level, levels.size()) - 1]));
  }
  // The caller reads through each of these pointers, so serials without a row must go.
  std::erase(skills, nullptr);
  return skills;
}

// What a card has by itself, with its equipment, and with all lasting skills.
static Fighter fighter(const Player& player, const Fields& card, std::vector<const Row*> passive = {}) {
  const Row& hero = rowOf("hero_info", card[CardHero]);
  const int level = cardLevel(card);
  // A base of 20 with a growth of 1.5 makes 35 at level 10.
  const auto own = [&](const std::string& name) { return hero.real(name) + level * hero.real(name + "Growth"); };
  std::map<std::string, double> value;
  for (auto name :
       {"strength", "agility", "intelligence", "damage", "blood", "speed", "immunity", "doubleHit", "ducking"})
    value[name] = own(name);

  Fighter result = fighter(hero, card[CardId], hero.number("serial"));
  for (int place = 0; place < 4; place++)
    if (const Row* skill = skillRow(card[CardSkills + place])) {
      // Skills with trigger 1 work all the time and go into the attributes below; the others come
      // along as active skills for the fight.
      if (skill->number("trigger") == 1) passive.push_back(skill);
      else result.skills.emplace_back(*skill);
    }
  // A piece of equipment has its extras behind each of six values.
  for (auto& piece : wornBy(player, card)) {
    const char* const names[] = {"strength", "agility", "intelligence", "damage", "blood"};
    // Value i lies 2 * i behind PieceValues and its extra one further, so "agility" takes the
    // fields at 2 and 3. The names must keep the order of these fields.
    for (int i = 0; i < 5; i++)
      value[names[i]] +=
          std::atof(piece[PieceValues + 2 * i].c_str()) + std::atof(piece[PieceValues + 2 * i + 1].c_str());
    if (const Row* item = findRow("item_info", piece[PieceItem]))
      if (const Row* skill = skillRow(item->text("skill1"))) passive.push_back(skill);
  }
  const int type = hero.number("type");
  for (const Row* skill : talentSkills(player, type)) passive.push_back(skill);
  for (auto& serial : player.list("guild-skills"))
    if (const Row* skill = skillRow(serial)) passive.push_back(skill);
  // Applied in the order in which they were collected: combinations, own skills, equipment,
  // talents, guild. A "*" multiplies all that came before it, so another order would give other
  // values.
  for (const Row* skill : passive)
    for (auto [name, column] : {std::pair{"strength", "strength"},
                                {"agility", "agility"},
                                {"intelligence", "intelligence"},
                                {"damage", "damageValue"},
                                {"blood", "bloodLimit"},
                                {"speed", "speed"},
                                {"immunity", "immunity"}})
      if (!skill->text(column).empty()) value[name] = raised(value[name], skill->text(column));

  // The attribute that adds to damage depends on the hero's type, while strength adds to the
  // health of all types.
  const char* const main = type == 2 ? "agility" : type == 3 ? "intelligence" : "strength";
  double health = value["blood"] + healthOfStrength * value["strength"], damage = value["damage"] + value[main];
  result.breakthroughs = std::atoi(card[CardBreakthroughs].c_str());
  if (const Row* bonus = findRow("hero_breakup", card[CardHero]); bonus && result.breakthroughs > 0) {
    // Shares are percentages, health first, then damage: "10:5" turns 1000 health into 1100. There
    // are steps up to 9, and more breakthroughs use the ninth. The resize fills up missing shares
    // with empty texts, which count as 0.
    Fields shares = split(bonus->text("step" + std::to_string(std::min(result.breakthroughs, 9))), ':');
    shares.resize(3);
    health *= 1 + std::atof(shares[0].c_str()) / 100;
    damage *= 1 + std::atof(shares[1].c_str()) / 100;
  }
  result.strength = {.health = health,
                     .damage = damage,
                     .speed = value["speed"] + value["agility"] / 1000,
                     .protection = value["immunity"],
                     .critical = value["doubleHit"],
                     .dodge = value["ducking"]};
  result.isStrong = type == 1;
  result.isQuick = type == 2;
  return result;
}

// Pets strengthen heroes of certain types by an amount or, below 0, a percentage.
static bool reaches(int pet, int hero) {
  // Heroes have types 1 to 3. A pet of such a type reaches only its own, 4 reaches all, and 5, 6
  // and 7 leave out type 3, 2 and 1.
  return pet == hero || pet == 4 || (pet == 5 && hero != 3) || (pet == 6 && hero != 2) || (pet == 7 && hero != 1);
}
// With a base of 2000, a bonus of -10 gives 200 and one of 150 gives 150.
static double petBonus(double base, double bonus) { return bonus < 0 ? -base * bonus / 100 : bonus; }

// Works in two passes, because a combination can only be judged when the heroes of the whole team
// are known. Ids are looked up among the player's own cards first, then among the hired ones.
LineUp lineUp(const Player& player, const Fields& cards, const Fields& pets) {
  LineUp result;
  std::vector<Fields> owned;
  Fields team;
  for (auto& id : cards) {
    Fields card = findCard(player, id);
    if (card.empty()) card = hiredCard(player, id);
    if (!card.empty()) {
      team.push_back(card[CardHero]);
      owned.push_back(std::move(card));
    }
  }
  for (auto& card : owned)
    result.cards.push_back(fighter(player, card, combinationSkills(player, card[CardHero], team)));
  for (auto& id : pets) {
    // A pet that the player does not own, or that has no row, is passed over.
    const Row* row = std::ranges::count(player.list("pets"), id) ? findRow("hero_info", id) : nullptr;
    if (!row) continue;
    Pet pet{.id = id, .number = row->number("serial")};
    for (auto& card : result.cards) {
      if (!reaches(row->number("type"), rowOf("hero_info", std::to_string(card.hero)).number("type"))) continue;
      // Changes the card itself, so the percentage of a second pet counts from what the first has
      // already added.
      card.strength.health += petBonus(card.strength.health, row->real("blood"));
      card.strength.damage += petBonus(card.strength.damage, row->real("damage"));
      pet.strengthens.push_back(card.id);
    }
    result.pets.push_back(std::move(pet));
  }
  // A link is a card, then four times who lends a skill and which.
  constexpr std::size_t width = 9;
  const Fields& links = player.list("skill-links");
  // An incomplete group at the end is ignored. In a group, the lenders stand at 1, 3, 5 and 7,
  // each with the skill right behind him.
  for (std::size_t at = 0; at + width <= links.size(); at += width) {
    if (!std::ranges::count(cards, links[at])) continue;
    for (std::size_t place = at + 1; place < at + width; place += 2) {
      const Fields card = findCard(player, links[place]);
      const Row* skill = skillRow(links[place + 1]);
      if (card.empty() || !skill) continue;
      // The lender is built without combinations and after the pets have done their work, so
      // neither strengthens him. His own active skills give way to the one he lends.
      Fighter& lender = result.links.emplace_back(fighter(player, card));
      lender.skills = {Skill(*skill)};
    }
  }
  return result;
}

// Unlike a hero, a monster has no level or growth, and its strength adds to damage whatever its
// type. Skills with trigger 1 are left out, so they change nothing here.
Fighter monster(const Row& row, const std::string& id) {
  Fighter result = fighter(row, id, row.number("picture"));
  for (auto name : {"skill1", "skill2", "skill3", "skill4"})
    if (const Row* skill = skillRow(row.text(name)); skill && skill->number("trigger") != 1)
      result.skills.emplace_back(*skill);
  result.strength = {.health = row.real("blood") + healthOfStrength * row.real("strength"),
                     .damage = row.real("damage") + row.real("strength"),
                     .speed = row.real("speed"),
                     .protection = row.real("immunity"),
                     .critical = row.real("doubleHit"),
                     .dodge = row.real("ducking")};
  return result;
}

// The column "waves" tells how many come each time, such as 2,2,3; who comes with the boss stands in "guards", or has
// the stage's number in front of his own.
std::vector<LineUp> enemies(const std::string& stage) {
  const Row *row = findRow("stage_info", stage), *boss = findRow("boss_info", stage);
  if (!row || !boss) return {};
  std::vector<const Row*> guards;
  for (auto& serial : split(row->text("guards"), ',')) guards.push_back(findRow("monster_info", serial));
  const Table& monsters = table("monster_info");
  // Keys with the same beginning lie side by side in the sorted table, so the walk can stop at the
  // first that does not fit. The boss is skipped because he is added on his own.
  for (auto at = monsters.lower_bound(stage); at != monsters.end() && at->first.starts_with(stage); ++at)
    if (at->first != boss->text("monster")) guards.push_back(&at->second);

  std::vector<LineUp> waves;
  std::size_t guard = 0;
  const Fields sizes = split(row->text("waves"), ',');
  for (std::size_t wave = 0; wave < sizes.size(); wave++) {
    const bool last = wave + 1 == sizes.size();
    auto& cards = waves.emplace_back().cards;
    // Ids are wave and place, both from 1: "2-1" is the first of the second wave.
    const auto add = [&](const Row& monster_) {
      cards.push_back(monster(monster_, std::to_string(wave + 1) + "-" + std::to_string(cards.size() + 1)));
    };
    // The size of the last wave includes the boss, hence one guard less. The guards go round
    // across waves: with three of them, 2,2,3 brings 1 2, then 3 1, then 2 3 and the boss.
    for (int i = std::atoi(sizes[wave].c_str()) - last; i > 0 && !guards.empty(); i--)
      add(*guards[guard++ % guards.size()]);
    if (!last) continue;
    // The boss stands behind all others, and calls for help when skills can be linked.
    add(rowOf("monster_info", boss->text("monster")));
    if (!row->number("boss")) continue;
    cards.back().boss = row->number("type") == WorldBossStage ? GreatBoss : Boss;
    // At most the first two guards are ready to help, under ids that no place in a wave has.
    for (std::size_t i = 0; i < guards.size() && i < 2; i++)
      waves.back().links.push_back(monster(*guards[i], "link-" + std::to_string(i + 1)));
  }
  return waves;
}

} // namespace server::combat
