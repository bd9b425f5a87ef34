/*
 * Turns the texts of a skill's row into the numbers, changes and statuses of a Skill. The helpers
 * keep factors, with "*" in front, apart from plain amounts.
 */
#include "shell/server/battle/fighter.h"

namespace server::combat {

// An attribute's text is an amount, or "*" and a factor.
static void addChange(std::vector<Skill::Change>& changes, int kind, double Strength::*what, const std::string& text,
                      double weight = 1) {
  if (text.empty() || text == "0") return;
  const bool factor = text[0] == '*';
  const double value = std::atof(text.c_str() + factor);
  // "*1.5" becomes factor 1.5 and amount 0, "30" factor 1 and amount 30 times the weight, so the
  // half not given changes nothing.
  changes.push_back({kind, what, factor ? value : 1, factor ? 0 : value * weight});
}

static double factorOf(const std::string& text) { return text.starts_with('*') ? std::atof(text.c_str() + 1) : 0; }

// Healing counts only as a factor: "*1.3" in "blood" heals .3 of the health, a plain amount or
// nothing heals 0.
Skill::Skill(const Row& row)
    : number(row.number("serial")), targets(), count(), forAllies(row.number("effectTarget") == 1),
      linkable(row.number("linkable")), knocksBack(row.number("headJump")), revives(row.number("relive")),
      linkChance(row.number("linkValue")), damage(factorOf(row.text("damage"))),
      healing(std::max(0., factorOf(row.text("blood")) - 1)), energy(row.real("manaCost")), pause(row.number("cd")),
      lasting(row.number("continuance")), figure(row.number("changeCard")) {
  // "-2,3" means three of Any; a text of another form leaves All, with a count of 0.
  if (const Fields rule = split(row.text("targets5"), ','); rule.size() == 2 && rule[0][0] == '-') {
    targets = decltype(targets)(std::atoi(rule[0].c_str()));
    count = std::atoi(rule[1].c_str());
  }
  addChange(changes, 8, &Strength::damage, row.text("damageValue"));
  addChange(changes, 28, &Strength::speed, row.text("speed"));
  // The weight touches only amounts: "50" of armour gives 20 points of protection.
  addChange(changes, 14, &Strength::protection, row.text("armor"), .4);
  if (row.number("vertigo")) bounds.push_back({Stunned, 70});
  if (row.number("silence")) bounds.push_back({Silenced, 80});
  if (row.number("sheep")) bounds.push_back({Sheep, 75});
  if (int chance = row.number("freezes")) bounds.push_back({Frozen, chance});
}

} // namespace server::combat
