/*
 * Plays a whole battle at once and records it, event by event, for the client to show. Red meets
 * the blue waves in turn; within a wave, passTime jumps to the next moment that matters, ends
 * effects, lets at most one card act and closes the ranks. A turn goes from choose through strike
 * to hit or help, which change the cards and note the change in the message. The lists of
 * standing, waiting and fallen cards tie these steps together. One seeded generator serves every
 * roll, so the order of the rolls is part of the outcome.
 */
#include "shell/server/battle/fight.h"

#include "battle/record/frames.h"
#include "shell/server/battle/card.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <random>

namespace server::combat {
namespace {

using battle::Attack;
using battle::Target;

constexpr std::size_t fieldSize = 5;
// Starting value when the shortest pause is sought; passTime cuts it to the time that is left.
constexpr double never = 1e9;

// The rules in numbers. Chances are percentages; health, energy and the time bar are shares.
constexpr double pace = 1.6;         // the higher, the fewer blows a card stands
constexpr double mostHeadStart = .4; // on the time bar, when a wave begins
constexpr double breath = .1;        // health that heroes get back after a wave
constexpr double revivedHealth = .3;

constexpr std::size_t reach = 2; // a normal attack finds one of so many in front
// The combination is rolled only after converging has failed, so its real chance is a little
// lower: 8 of the remaining 86 percent, about 7.
constexpr double attacksInstead = 15, converges = 14, combines = 8, quickOnesCombine = 20, combinesTwice = 30;
constexpr double links = 25; // and what the skill adds
constexpr double hurt = .65; // with less health, a card wants to be healed
constexpr double energyOfAttack = .25, energyOfHit = .1;

constexpr double spread = .1; // of the damage, both ways
constexpr double criticalFactor = 1.6, mostProtection = 60;
constexpr double strongOnesStrikeBack = 8;
// Whole-number division: a blow of 3 points or fewer strikes nothing back.
constexpr int shareStruckBack = 4; // one of so many points
constexpr double ragesBelow = .35; // health of a boss
constexpr double bossResists = 3;  // states hold him so many times less often

constexpr int mostStars = 3;
constexpr double scoreOfStar = .05, scoreOfEnergy = 100;

// Damage of slashes, thrusts and magic against light, medium, heavy and no armour.
double against(int attack, int armour) {
  // The key joins both numbers, as in 2-3. A pair without an entry is neutral and leaves the
  // damage as it is.
  const std::string factor = config("Config_of_Attack_Defense", std::to_string(attack) + "-" + std::to_string(armour));
  return factor.empty() ? 1 : std::atof(factor.c_str());
}

// Good for one run, which moves the result out at its end. The cards point to the fighters inside
// the setup, so the setup must stay alive and unchanged meanwhile.
class Fight {
public:
  Fight(const Setup& setup, unsigned seed) : setup_(setup), random_(seed) {}

  Result run() {
    battle::InitEvent init;
    init.set_kind(setup_.kind);
    init.set_stage_id(setup_.stage);
    if (setup_.map) init.set_map_id(setup_.map);
    add(init);
    // Red is set up once, so health and energy carry over from wave to wave; begin sets up blue
    // anew each time.
    takeField(0, setup_.red);
    bool won = false;
    for (std::size_t wave = 0; wave < setup_.blue.size(); wave++) {
      if (wave > 0) add(battle::NextRoundEvent());
      begin(wave);
      if (setup_.kind == Tower) closeRanks(); // who has waited joins those who stand there
      while (!field_[0].empty() && !field_[1].empty() && passTime()) {}
      // When the time runs out, blue still stands and the fight counts as lost. An empty field
      // means that nobody waits either, because closeRanks refills it after each turn.
      won = !field_[0].empty() && field_[1].empty();
      rest();
      if (!won) break;
    }
    result_.won = won;
    // The fallen are in neither list, so an id that is absent here belongs to a card that did not
    // survive or never came up.
    for (auto* cards : {&field_[0], &waiting_[0], &field_[1], &waiting_[1]})
      for (const Card* card : *cards) result_.standing[card->fighter->id] = card->health;
    for (const Card* card : field_[0]) result_.line.push_back(card->fighter->id);
    if (won && setup_.kind == Tower) add(battle::NextRoundEvent()); // the heroes walk on to the next floor
    if (setup_.kind < Campaign) add(battle::NextRoundEvent());
    else finish(won);
    return std::move(result_);
  }

private:
  // Ids count from 1 in the order of the calls, so an event must be added when it happens. A turn
  // is added only once it is complete.
  template <class Event> void add(Event&& event) {
    event.set_id(++events_);
    battle::addFrame(result_.record, event);
  }
  bool rolls(double percentage) { return std::uniform_real_distribution(0., 100.)(random_) < percentage; }
  double between(double low, double high) { return std::uniform_real_distribution(low, high)(random_); }

  // Waves.

  void takeField(int side, const LineUp& lineUp) {
    // Only the pointers go; cards_ keeps the cards of earlier waves until the fight ends.
    for (auto* list : {&field_[side], &waiting_[side], &fallen_[side]}) list->clear();
    for (auto& fighter : lineUp.cards) waiting_[side].push_back(newCard(fighter, side));
    // A limit of 0 means a full field. A smaller first line leaves the others waiting until
    // closeRanks calls them.
    fill(side, side == 0 && setup_.standing ? std::size_t(setup_.standing) : fieldSize);
  }
  Card* newCard(const Fighter& fighter, int side) {
    auto& card =
        *cards_.emplace_back(std::make_unique<Card>(Card{.fighter = &fighter, .side = side, .health = fighter.health}));
    // New entries are 0, so each skill can be used from the start.
    card.ready.resize(fighter.skills.size());
    card.at = between(0, mostHeadStart);
    return &card;
  }
  // Who waits comes onto the field; true when somebody has.
  bool fill(int side, std::size_t most = fieldSize) {
    const auto before = field_[side].size();
    while (field_[side].size() < most && !waiting_[side].empty()) {
      field_[side].push_back(waiting_[side].front());
      waiting_[side].erase(waiting_[side].begin());
    }
    // Only a field that was empty is numbered here. Who joins others keeps place 0 until
    // closeRanks numbers the side.
    if (before == 0) renumber(side);
    return field_[side].size() > before;
  }
  // Who is alone stands in the middle, which is the last of three places.
  void renumber(int side) {
    auto& field = field_[side];
    for (std::size_t i = 0; i < field.size(); i++) field[i]->place = int(i) + 1;
    if (field.size() == 1) field[0]->place = 3;
  }

  const LineUp& lineUp(int side) const { return side == 0 ? setup_.red : setup_.blue[wave_]; }

  void begin(std::size_t wave) {
    wave_ = wave;
    // Elsewhere the clock runs on, and all waves share the seconds of the setup. Effects must have
    // ended before this reset, which rest sees to, since they hold times of the old clock.
    if (setup_.kind == Campaign) time_ = 0; // as the client's clock
    takeField(1, setup_.blue[wave]);
    battle::RoundEvent round;
    for (Card* card : field_[0]) {
      card->at = between(0, mostHeadStart);
      // These are times of the clock as well; without this, a skill used late in one wave could
      // stay locked through the next.
      std::ranges::fill(card->ready, 0);
      write(*card, *round.add_red_soldier());
    }
    for (Card* card : field_[1]) write(*card, *round.add_blue_soldier());
    // Red's pets and links stay the same for the whole fight, so they are told once, while each
    // blue wave brings its own.
    if (wave == 0) {
      for (auto& pet : setup_.red.pets) write(pet, *round.add_red_pet());
      for (auto& fighter : setup_.red.links) write(Card{&fighter, 0}, *round.add_red_chain_soldier());
    }
    for (auto& pet : setup_.blue[wave].pets) write(pet, *round.add_blue_pet());
    for (auto& fighter : setup_.blue[wave].links) write(Card{&fighter, 1}, *round.add_blue_chain_soldier());
    add(round);
  }

  // After a wave all effects end and the heroes catch their breath, but not in the tower.
  void rest() {
    for (auto& side : field_)
      for (Card* card : side) {
        // Setting the end to now lets endEffects remove everything and tell the client in the
        // usual way.
        for (auto& one : card->lasting) one.until = time_;
        endEffects(*card);
      }
    if (setup_.kind == Tower) return;
    // This follows the last wave too, so the health in the result includes it.
    for (Card* card : field_[0]) card->health = std::min(1., card->health + breath);
  }

  // Time.

  // Goes to the next turn or the next end of an effect; false when the time is up.
  bool passTime() {
    // The pause is the shortest time until a bar is full or an effect ends. A card at .4 with
    // speed 60 fills .2 bars a second and needs 3 seconds; if a stun ends in 1 second, the pause
    // is 1 and the bar reaches .6. Stopping at each end matters because speeds are constant only
    // between them.
    double pause = never;
    for (auto& side : field_)
      for (Card* card : side) {
        if (!card->stands()) pause = std::min(pause, (1 - card->at) / card->speed());
        for (auto& one : card->lasting) pause = std::min(pause, one.until - time_);
      }
    pause = std::clamp(pause, 0., setup_.seconds - time_);
    time_ += pause;
    battle::MoveEvent move;
    move.set_dt(float(pause * 1000));
    for (auto& side : field_)
      for (Card* card : side) {
        if (!card->stands()) card->at = std::min(1., card->at + pause * card->speed());
        // The bar shows one side only: the player's.
        if (card->side == 0 || isDuel()) write(*card, *move.add_soldier());
      }
    // A tiny pause is not told, though the clock and the bars have moved by it.
    if (pause > .001) add(move);
    // Comes before the turn: a bar that fills just as the time runs out no longer counts.
    if (time_ >= setup_.seconds) return false;

    // Effects end before the next card is picked, so one whose stun is over at this moment can act
    // at once if its bar is full.
    for (auto& side : field_)
      for (Card* card : side) endEffects(*card);
    // Among full bars the fastest goes first, and on a tie the one found first, red before blue.
    // The others keep their full bars, so the next pause is 0. The margin below 1 allows for
    // rounding.
    Card* next = nullptr;
    for (auto& side : field_)
      for (Card* card : side)
        if (card->at > .9999 && !card->stands() && (!next || card->speed() > next->speed())) next = card;
    if (next) {
      act(*next);
      next->at = 0;
      // Waits until the turn is in the record, because the new places hold only after its blows.
      closeRanks();
    }
    return true;
  }
  bool isDuel() const { return setup_.kind >= Ladder && setup_.kind != Fairyland; }

  void endEffects(Card& card) {
    std::vector<Card::Lasting> over;
    std::erase_if(card.lasting, [&](auto& one) {
      // The margin keeps rounding from leaving an effect with next to no time, which would cost
      // another empty step.
      if (one.until > time_ + 1e-6) return false;
      over.push_back(one);
      return true;
    });
    for (auto& one : over) {
      if (one.figure) restore(card);
      // The client takes all marks of a card away at once, so they wait for the last one.
      const bool hasOwnFigure = one.bound == Frozen || one.bound == Sheep;
      // Changes of strength end without an event. If a silence ends at 5 seconds and a stun at 7,
      // nothing is told at 5 and the stun's end clears both marks.
      if (!one.bound || (!hasOwnFigure && card.isBound({Stunned, Silenced}))) continue;
      battle::UnboundEvent end;
      end.set_target_id(card.fighter->id);
      end.set_color(card.side);
      end.set_kind(one.bound);
      add(end);
    }
  }
  void restore(const Card& card) {
    battle::RetransformBody end;
    end.set_target_id(card.fighter->id);
    end.set_color(card.side);
    end.set_hero_no(card.fighter->hero);
    add(end);
  }

  // Turns.

  void act(Card& card) {
    // Both fields must hold somebody here, as the loop in run ensures; index cannot choose from
    // none.
    auto& foes = field_[1 - card.side];
    battle::TurnEvent turn;
    turn.set_kind(Plain);
    if (const Skill* skill = choose(card)) {
      *turn.add_attack() = strike(card, *skill);
      if (!skill->forAllies && skill->linkable) link(card, turn);
      if (skill->revives) revive(card.side);
    } else {
      // A reference to the card itself, not to its slot in the field, so it stays valid when the
      // blow fells the target and converge looks at its health.
      Card& target = *foes[index(std::min(foes.size(), reach))];
      *turn.add_attack() = strike(card, card.fighter->attack, {&target});
      if (rolls(converges)) converge(card, target, turn);
      else if (rolls(card.fighter->isQuick ? quickOnesCombine : combines)) combine(card, turn);
    }
    add(turn);
  }
  enum { Plain, Converge, Combo, Link };
  // The count must be at least 1.
  std::size_t index(std::size_t count) { return std::uniform_int_distribution<std::size_t>(0, count - 1)(random_); }

  // The skill to use now, none for a normal attack.
  const Skill* choose(Card& card) {
    // Costs, pauses and usefulness narrow the skills down, then chance decides. Attacking skills
    // are always useful, healing needs somebody below .65 health or a card to revive, and other
    // help needs more than one foe.
    if (card.isBound({Silenced})) return nullptr;
    const bool someIsHurt = std::ranges::any_of(field_[card.side], [](Card* one) { return one->health < hurt; });
    const bool someHasFallen = !fallen_[card.side].empty() && field_[card.side].size() < fieldSize;
    std::vector<const Skill*> possible;
    for (auto& skill : card.fighter->skills) {
      if (card.energy < skill.energy || card.ready[number(card, skill)] > time_) continue;
      const bool revives = skill.revives && someHasFallen;
      // Reviving goes before everything gathered so far, and the break keeps later skills out.
      if (revives) possible.clear();
      const bool helps = skill.healing > 0 ? someIsHurt || revives : field_[1 - card.side].size() > 1;
      if (!skill.forAllies || helps) possible.push_back(&skill);
      if (revives) break;
    }
    // Even with a skill at hand, 15 percent of such turns become normal attacks.
    if (possible.empty() || rolls(attacksInstead)) return nullptr;
    const Skill* chosen = possible[index(possible.size())];
    card.ready[number(card, *chosen)] = time_ + chosen->pause;
    return chosen;
  }
  // Works by address, so the skill must be the element in this card's own list and not a copy.
  static std::size_t number(const Card& card, const Skill& skill) { return &skill - card.fighter->skills.data(); }

  std::vector<Card*> targetsOf(const Card& card, const Skill& skill) {
    // A copy, because fall takes cards out of the field while strike still goes through the
    // targets.
    std::vector<Card*> targets = field_[skill.forAllies ? card.side : 1 - card.side];
    if (skill.targets == Skill::All) return targets;
    if (skill.targets == Skill::Any) std::ranges::shuffle(targets, random_);
    // The sort is stable, so cards of equal health keep their order in the field.
    if (skill.targets == Skill::Weakest || skill.targets == Skill::SelfAndWeakest)
      std::ranges::stable_sort(targets, {}, [](Card* one) { return one->health; });
    std::size_t count = skill.count;
    // The card itself comes on top of the count: with a count of 2, it and the two weakest others
    // are chosen.
    if (skill.targets == Skill::SelfAndWeakest) {
      std::ranges::stable_partition(targets, [&](Card* one) { return one == &card; });
      count++;
    }
    if (targets.size() > count) targets.resize(count);
    return targets;
  }

  Attack strike(Card& card, const Skill& skill) { return strike(card, skill, targetsOf(card, skill)); }
  Attack strike(Card& card, const Skill& skill, const std::vector<Card*>& targets) {
    Attack attack;
    attack.mutable_skill()->set_no(skill.number);
    for (Card* target : targets) {
      Target& told = *attack.add_target();
      told.set_id(target->fighter->id);
      told.set_color(target->side);
      if (skill.forAllies) help(*target, skill, told);
      else hit(card, *target, skill, told);
      told.set_hp_rate(shown(target->health));
      told.set_mp_rate(float(target->energy));
    }
    // A skill with a cost takes it; one without gives energy, as a normal attack does, so .9 rises
    // to 1 and not to 1.15. The attacker is described after the blows because a strike back may
    // have lowered its health.
    card.energy = std::clamp(card.energy + (skill.energy > 0 ? -skill.energy : energyOfAttack), 0., 1.);
    auto& attacker = *attack.mutable_attacker();
    attacker.set_id(card.fighter->id);
    attacker.set_color(card.side);
    attacker.set_hp_rate(shown(card.health));
    attacker.set_mp_rate(float(card.energy));
    return attack;
  }

  void help(Card& target, const Skill& skill, Target& told) {
    if (skill.healing > 0) {
      const double before = target.health;
      target.health = std::min(1., target.health + skill.healing);
      // Tells the points really gained: at .95 health, healing of .2 adds only .05, which is 100
      // points of 2000.
      tell(told, 1, (target.health - before) * target.fighter->strength.health);
    }
    change(target, skill, told);
  }

  void hit(Card& card, Card& target, const Skill& skill, Target& told) {
    // A card that is stunned, frozen or a sheep cannot dodge. A dodge ends the blow here, so it
    // brings neither energy nor effects.
    if (!target.stands() && rolls(target.now(&Strength::dodge))) {
      told.mutable_dodge()->set_result(true);
      return;
    }
    // With damage 100, a skill factor of 1, neutral armour, protection 25 and no spread, this
    // gives 1.6 * 100 * .75 = 120, and 192 when critical. Protection of 80 counts as 60, so at
    // least 40 percent gets through.
    double damage = pace * card.now(&Strength::damage) * skill.damage * between(1 - spread, 1 + spread) *
                    against(card.fighter->attackType, target.fighter->armourType) *
                    (1 - std::min(mostProtection, target.now(&Strength::protection)) / 100);
    const bool critical = rolls(card.now(&Strength::critical));
    if (critical) {
      damage *= criticalFactor;
      told.mutable_crit()->set_result(true);
    }
    const int points = std::max(1, int(damage));
    told.mutable_hurt()->set_value(points);
    // Health is a share, so 120 points against a card of 960 take .125.
    target.health -= points / target.fighter->strength.health;
    target.energy = std::min(1., target.energy + energyOfHit);
    // Counts the full blow, even where the target had fewer points left.
    if (target.side == 1) result_.damage += points;
    if (target.health <= 0) {
      target.health = 0;
      told.mutable_die()->set_result(true);
      // Who falls gets no effects and does not strike back.
      fall(target);
      return;
    }
    change(target, skill, told);
    if (skill.knocksBack) {
      target.at = 0;
      told.mutable_jump()->set_value(0);
    }
    // A figure is not replaced while another lasts, so restore is due once for each change.
    if (skill.figure && !std::ranges::any_of(target.lasting, [](auto& one) { return one.figure != 0; })) {
      told.mutable_transform()->set_hero_no(skill.figure);
      target.lasting.push_back({.until = time_ + skill.lasting, .figure = skill.figure});
    }
    // Checked after the effects, so a blow that stuns also prevents the answer.
    if (target.fighter->isStrong && !target.stands() && rolls(strongOnesStrikeBack)) {
      const int back =
          std::min(points / shareStruckBack, int(card.health * card.fighter->strength.health) - 1); // never kills
      if (back > 0) {
        card.health -= back / card.fighter->strength.health;
        told.mutable_rebound()->set_hp(back);
        told.mutable_rebound()->set_skill_no(target.fighter->attack.number);
      }
    }
    // Rage comes once and stays, even if the boss is healed above the limit.
    if (target.fighter->boss && !target.isRaging && target.health < ragesBelow) {
      target.isRaging = true;
      told.mutable_crazy()->set_result(true);
    }
  }

  void change(Card& target, const Skill& skill, Target& told) {
    for (auto& change : skill.changes) {
      target.lasting.push_back({.until = time_ + skill.lasting, .change = change});
      // A change without an amount is told as a percentage: a factor of 1.2 as 20, of .7 as -30.
      // Changes need no roll, and repeated ones add up in lasting.
      tell(told, change.kind, change.amount ? change.amount : (change.factor - 1) * 100);
    }
    for (auto& bound : skill.bounds) {
      // A state the target already has is neither rolled, renewed nor told. A failed roll is told
      // as a miss. A chance of 60 is 20 against a boss.
      const bool known = target.isBound({bound.kind});
      const bool holds = !known && rolls(target.fighter->boss ? bound.chance / bossResists : bound.chance);
      if (known) continue;
      auto& status = *told.add_bound();
      status.set_kind(bound.kind);
      status.set_hit(holds);
      // At least a second, even when the skill itself names no duration.
      if (holds) target.lasting.push_back({.until = time_ + std::max(1., skill.lasting), .bound = bound.kind});
    }
  }
  static void tell(Target& told, int kind, double value) {
    auto& attribute = *told.add_attr();
    attribute.set_kind(kind);
    attribute.set_value(int(std::round(value)));
    attribute.set_hit(true);
  }

  // Others join the blow until the target falls.
  void converge(Card& card, Card& target, battle::TurnEvent& turn) {
    for (Card* friends : field_[card.side]) {
      if (friends == &card || friends->stands() || target.health <= 0) continue;
      *turn.add_attack() = strike(*friends, friends->fighter->attack, {&target});
      turn.set_kind(Converge);
    }
    // Nobody joined, so the turn stays a plain one without a common target.
    if (turn.kind() != Converge) return;
    turn.set_gank_target(target.fighter->id);
    turn.set_gank_target_color(target.side);
  }

  void combine(Card& card, battle::TurnEvent& turn) {
    const auto& foes = field_[1 - card.side];
    // Each further blow picks anew among those still standing, also behind the front two, and the
    // loop ends early when none is left.
    for (int more = rolls(combinesTwice) ? 2 : 1; more > 0 && !foes.empty(); more--) {
      *turn.add_attack() = strike(card, card.fighter->attack, {foes[index(foes.size())]});
      turn.set_kind(Combo);
    }
  }

  void link(Card& card, battle::TurnEvent& turn) {
    for (auto& fighter : lineUp(card.side).links) {
      // The skill or an earlier partner may have felled the last foe, and targets are needed.
      if (field_[1 - card.side].empty()) return;
      auto skill = std::ranges::find_if(fighter.skills, [](auto& one) { return one.linkable && !one.forAllies; });
      // A skill with a link chance of 10 joins in 35 percent of the cases. Its cost and pause are
      // not checked.
      if (skill == fighter.skills.end() || !rolls(links + skill->linkChance)) continue;
      // Who also fights joins in as he stands there.
      const auto& side = field_[card.side];
      const auto fights = std::ranges::find(side, fighter.id, [](Card* one) { return one->fighter->id; });
      // A card for this one strike, so nothing may keep a pointer to it. It starts with full
      // health and the default energy unless the fighter is on the field; then both are taken from
      // his card and written back, so that costs and blows struck back reach him.
      Card partner{&fighter, card.side};
      if (fights != side.end()) {
        if ((*fights)->stands()) continue;
        partner.health = (*fights)->health;
        partner.energy = (*fights)->energy;
      }
      *turn.add_attack() = strike(partner, *skill);
      if (fights != side.end()) {
        (*fights)->health = partner.health;
        (*fights)->energy = partner.energy;
      }
      turn.set_kind(Link);
    }
  }

  // Losses.

  void fall(Card& card) {
    std::erase(field_[card.side], &card);
    // No events for these ends; the client learns of the death from the blow.
    card.lasting.clear();
    fallen_[card.side].push_back(&card);
    // A card that is revived and falls again counts twice.
    if (card.side == 0) losses_++;
  }

  void revive(int side) {
    if (fallen_[side].empty() || field_[side].size() == fieldSize) return;
    // The last to fall returns first, with the energy he had. His loss still counts against the
    // stars.
    Card* card = fallen_[side].back();
    fallen_[side].pop_back();
    card->health = revivedHealth;
    card->at = 0;
    card->place = 0; // until the ranks close
    field_[side].push_back(card);
  }

  // The client lays the cards of a side out by their number, so their places must fit it.
  void closeRanks() {
    battle::CampChangedEvent change;
    for (int side : {0, 1}) {
      auto& field = field_[side];
      if (field.empty() && waiting_[side].empty()) return; // it is over
      // Up to three cards may use places 1 to 3, so two cards at 1 and 3 stay. Of five, if those
      // at 1, 2 and 5 are left, 5 does not fit and the side is numbered 1, 2, 3.
      const int last = std::max(3, int(field.size()));
      const bool fits = std::ranges::all_of(field, [&](Card* card) { return card->place > 0 && card->place <= last; });
      // The call to fill must come first, since it has to run even when the places do not fit.
      // Newcomers force new numbers as well.
      if (!fill(side) && fits) continue;
      renumber(side);
      for (Card* card : field) write(*card, side == 0 ? *change.add_red_soldier() : *change.add_blue_soldier());
    }
    if (change.red_soldier_size() + change.blue_soldier_size() > 0) add(change);
  }

  void finish(bool won) {
    battle::FinishedEvent end;
    end.set_result(won);
    // A win without losses gives 3 stars, one loss 2, and more losses still 1.
    result_.stars = won ? std::max(1, mostStars - losses_) : 0;
    double score = double(result_.damage);
    if (won)
      for (Card* card : field_[0]) {
        auto& record = *end.add_record();
        record.set_id(card->fighter->id);
        // Half of 1000 health and .4 energy give 500 + 40 = 540. Survivors add to the score only
        // after a win; after a loss it is the damage alone.
        record.set_score(int(card->health * card->fighter->strength.health + scoreOfEnergy * card->energy));
        score += record.score();
      }
    // With 3 stars, 2000 becomes about 2300. That is the star score; a bonus of .1 then makes the
    // total about 2530.
    score *= 1 + scoreOfStar * result_.stars;
    end.set_star(result_.stars);
    end.set_star_score(int(score));
    end.set_total_score(result_.score = int(score * (1 + setup_.bonus)));
    add(end);
  }

  const Setup& setup_;
  std::mt19937 random_;
  Result result_;
  int events_ = 0, losses_ = 0;
  std::size_t wave_ = 0;
  double time_ = 0;
  // Owns the cards. Each is allocated by itself, so the pointers in the lists below hold while
  // this grows.
  std::vector<std::unique_ptr<Card>> cards_;
  // Index 0 is red and 1 is blue. A card of the current line-ups is in just one of the three
  // lists.
  std::vector<Card*> field_[2], waiting_[2], fallen_[2];
};

} // namespace

// The same setup and seed give the same fight as long as the configuration and the standard
// library's distributions stay the same.
Result fight(const Setup& setup, unsigned seed) { return Fight(setup, seed).run(); }

} // namespace server::combat
