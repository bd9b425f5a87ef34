#include "shell/server/world/inhabitants.h"

#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/tables.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <functional>

namespace server {

static constexpr long long firstId = 900001, hour = 3600, wholeDay = 24 * hour;
static constexpr int highestLevel = 99, teamSize = 5, reserves = 2;

Today::Today(long long seconds) : seconds(seconds) {
  const std::time_t time = seconds;
  std::tm local;
  localtime_r(&time, &local);
  const long long here = seconds + local.tm_gmtoff;
  day = here / wholeDay;
  midnight = seconds - here % wholeDay;
}

// Power. Each hero and piece adds an amount that grows with its level; ten points of health weigh as much as one of
// attack.

namespace {
struct Might {
  const Row* row = nullptr;
  double base = 0, growth = 0;
  int levelLimit = 0, curve = 1;
  double at(int level) const { return base + growth * level; }
};
using Mights = std::map<std::string, Might>;
} // namespace

static const Mights& heroes() {
  static const Mights all = [] {
    Mights all;
    for (auto& [serial, row] : table("hero_info")) {
      const int type = row.number("type");
      const std::string main = type == 2 ? "agility" : type == 3 ? "intelligence" : "strength";
      const auto sum = [&](const std::string& end) {
        return row.real("blood" + end) / 10 + row.real("strength" + end) + row.real("damage" + end) +
               row.real(main + end);
      };
      all[serial] = {&row, sum(""), sum("Growth"), row.number("levelLimit"), std::max(1, row.number("curve"))};
    }
    return all;
  }();
  return all;
}

static const Mights& items() {
  static const Mights all = [] {
    Mights all;
    for (auto& [serial, row] : table("item_info")) {
      const auto sum = [&](const std::string& end) {
        double sum = row.real("hp" + end) / 10;
        for (auto value : {"str", "agi", "int", "ap"}) sum += row.real(value + end);
        return sum;
      };
      all[serial] = {&row, sum(""), sum("Growth")};
    }
    return all;
  }();
  return all;
}

static double withBreakthroughs(double might, int breakthroughs) { return might * (1 + .05 * breakthroughs); }

long long powerOf(const Player& player) { return powerOf(player, player.list("team-1")); }
long long powerOf(const Player& player, const Fields& team) {
  double power = 0;
  for (auto& id : team) {
    const Fields card = findCard(player, id);
    if (card.empty()) continue;
    power += withBreakthroughs(heroes().at(card[CardHero]).at(cardLevel(card)), std::stoi(card[CardBreakthroughs]));
    for (auto& piece : wornBy(player, card)) power += items().at(piece[PieceItem]).at(std::stoi(piece[PieceLevel]));
  }
  return std::llround(power);
}

// Chance.

static std::uint64_t mixed(std::uint64_t number) {
  number = (number ^ (number >> 30)) * 0xbf58476d1ce4e5b9u;
  number = (number ^ (number >> 27)) * 0x94d049bb133111ebu;
  return number ^ (number >> 31);
}

double Inhabitants::chance(int index, const std::string& what, long long when) const {
  std::uint64_t number = mixed(seed_ + std::uint64_t(index) * 0x9e3779b97f4a7c15u);
  for (unsigned char letter : what) number = (number ^ letter) * 1099511628211u;
  return double(mixed(number + std::uint64_t(when) * 0xd1342543de82ef95u) >> 11) / double(1ull << 53);
}

Inhabitants::Inhabitants(Fields names, std::uint64_t seed, long long since)
    : names_(std::move(names)), seed_(seed), since_(since) {}

int Inhabitants::indexOf(const std::string& id) const {
  const long long number = std::atoll(id.c_str());
  return number >= firstId && number < firstId + std::ssize(names_) && std::to_string(number) == id
             ? int(number - firstId)
             : -1;
}

// How far they have come.

// Each week brings progress or rest. Beginners climb quickest.
int Inhabitants::levelOf(int index, const Today& now) const {
  const double start = 1 + 70 * std::pow(chance(index, "level"), 1.5);
  const double ambition = .3 + 6 * std::pow(chance(index, "ambition"), 2);
  const double weeks = double(std::max(0ll, now.midnight + wholeDay - since_)) / double(7 * wholeDay);
  double progress = 0;
  for (int week = 0; week < weeks; week++)
    progress += std::min(1., weeks - week) * std::max(0., chance(index, "week", week) - .3);
  return int(highestLevel - (highestLevel - start) * std::exp(-progress * ambition / 20));
}

int Inhabitants::vipOf(int index) const { return int(6 * std::pow(chance(index, "vip"), 4)); }

long long Inhabitants::coinsOf(int index, int level, const Today& now) const {
  const double thrift = 100 + 300 * chance(index, "thrift") + 100 * chance(index, "coins", now.day);
  return (long long)(level * level * thrift);
}

struct Inhabitants::Fighter {
  const Might* hero;
  int level, breakthroughs;
  std::vector<const Might*> items;
  int itemLevel;

  double power() const {
    double power = withBreakthroughs(hero->at(level), breakthroughs);
    for (auto* item : items) power += item->at(itemLevel);
    return power;
  }
};

static std::vector<std::vector<const Might*>> byQuality(const Mights& all, const std::function<bool(const Row&)>& fit) {
  std::vector<std::vector<const Might*>> result(7);
  for (auto& [serial, might] : all)
    if (const int quality = might.row->number("quality"); fit(*might.row) && quality < std::ssize(result))
      result[std::size_t(quality)].push_back(&might);
  return result;
}

std::vector<Inhabitants::Fighter> Inhabitants::team(int index, int level) const {
  static const auto fighters =
      byQuality(heroes(), [](const Row& row) { return row.number("leadership") > 0 && row.number("levelLimit") > 1; });
  static const auto pieces =
      byQuality(items(), [](const Row& row) { return row.number("type") == 1 && row.number("unladePay") > 0; });
  const auto pick = [&](auto& all, const std::string& what, double quality) -> const Might* {
    const auto& some = all[std::size_t(std::clamp(quality, 1., 6.))];
    return some.empty() ? nullptr : some[std::size_t(chance(index, what) * double(some.size()))];
  };
  std::vector<Fighter> team;
  const int size = std::min(teamSize + reserves, 2 + level / 4), tries = 3 * size; // as nobody has a hero twice
  for (int i = 0; std::ssize(team) < size && i < tries; i++) {
    const std::string what = "hero" + std::to_string(i);
    const Might* hero = pick(fighters, what, .6 + level / 14. + chance(index, what + "luck"));
    if (!hero || std::ranges::count(team, hero, &Fighter::hero)) continue;
    Fighter& one = team.emplace_back(Fighter{hero, std::min(level, hero->levelLimit), 0, {}, level / 6});
    one.breakthroughs = int(level / 15. * chance(index, what + "breakthroughs"));
    for (int piece = 0; piece < std::min(4, level / 10); piece++)
      if (auto* item = pick(pieces, what + "item" + std::to_string(piece), level / 16.)) one.items.push_back(item);
  }
  std::ranges::stable_sort(team, std::ranges::greater(), &Fighter::power);
  return team;
}

static long long experienceAt(const Might& hero, int level) {
  const Row* row = findRow("hero_upgrade", std::to_string(level));
  return row ? row->number("curve" + std::to_string(hero.curve)) : 0;
}

// When they are there: in the evening, some at noon, and for moments at any time of the day or night.
std::vector<Inhabitants::Visit> Inhabitants::visits(int index, long long midnight, long long day) const {
  std::vector<Visit> visits;
  const auto add = [&](double from, double length) {
    const long long start = midnight + (long long)(from * hour);
    visits.push_back({start, start + (long long)(length * hour)});
  };
  if (chance(index, "rest", day) < .15) return visits;
  add(23.5 * chance(index, "moment", day), .5);
  add(23 * chance(index, "glance", day), 1);
  if (chance(index, "noon") < .4) add(11.5 + 2 * chance(index, "noon", day), .3 + .5 * chance(index, "lunch", day));
  const double evening = 16 + 5 * chance(index, "evening");
  add(evening + chance(index, "late", day), .5 + 3 * chance(index, "stay") * (.5 + chance(index, "stay", day)));
  return visits;
}

long long Inhabitants::nextVisit(int index, long long now) const {
  const Today today(now);
  for (int later = -1; later < 30; later++)
    for (auto& visit : visits(index, today.midnight + later * wholeDay, today.day + later))
      if (visit.to > now) return std::max(now, visit.from);
  return now + 30 * wholeDay;
}

const std::vector<Person>& Inhabitants::all(long long now) {
  if (now == second_) return people_;
  const Today today(now);
  if (today.day != day_) {
    people_.assign(names_.size(), {});
    for (int i = 0; i < std::ssize(people_); i++) {
      Person& person = people_[std::size_t(i)];
      person.isInhabitant = true;
      person.id = std::to_string(firstId + i);
      person.name = names_[std::size_t(i)];
      person.level = levelOf(i, today);
      person.vip = vipOf(i);
      person.coins = coinsOf(i, person.level, today);
      const auto fighters = team(i, person.level);
      if (fighters.empty()) continue;
      person.hero = fighters[0].hero->row->text("serial");
      person.breakthroughs = fighters[0].breakthroughs;
      person.experience = experienceAt(*fighters[0].hero, fighters[0].level);
      double power = 0;
      for (int at = 0; at < std::min<int>(teamSize, int(fighters.size())); at++)
        power += fighters[std::size_t(at)].power();
      person.power = std::llround(power);
    }
    day_ = today.day;
  }
  for (int i = 0; i < std::ssize(people_); i++) {
    Person& person = people_[std::size_t(i)];
    person.isOnline = false;
    person.seen = now - 3 * wholeDay;
    for (int earlier = 3; earlier >= 0; earlier--)
      for (auto& visit : visits(i, today.midnight - earlier * wholeDay, today.day - earlier))
        if (visit.from <= now) {
          person.seen = std::min(visit.to, now);
          person.isOnline = visit.to > now;
        }
  }
  second_ = now;
  return people_;
}

Values Inhabitants::values(int index, long long now) const {
  const Today today(now);
  const int level = levelOf(index, today);
  const std::string id = std::to_string(firstId + index);
  Fields cards, equipment, ids;
  for (auto& fighter : team(index, level)) {
    const Row& row = *fighter.hero->row;
    Fields card(CardWidth, "0");
    card[CardId] = id + "-" + std::to_string(ids.size() + 1);
    card[CardHero] = row.text("serial");
    card[CardBreakthroughs] = std::to_string(fighter.breakthroughs);
    card[CardExperience] = std::to_string(experienceAt(*fighter.hero, fighter.level));
    for (int i = 0; i < 4; i++)
      if (auto& skill = row.text("skill" + std::to_string(i + 1)); !skill.empty()) card[CardSkills + i] = skill;
    for (std::size_t i = 0; i < fighter.items.size(); i++) {
      const Row& item = *fighter.items[i]->row;
      Fields piece = newPiece(card[CardId] + "-" + std::to_string(i + 1), item);
      piece[PieceOwner] = card[CardId];
      piece[PieceLevel] = std::to_string(fighter.itemLevel);
      int at = PieceValues;
      for (auto value : {"str", "agi", "int", "ap", "hp", "mp"}) {
        piece[at] =
            std::to_string(int(item.number(value) + fighter.itemLevel * item.real(value + std::string("Growth"))));
        at += 2;
      }
      card[CardItems + i] = piece[PieceId];
      append(equipment, piece);
    }
    ids.push_back(card[CardId]);
    append(cards, card);
  }
  Values values = {{"user-id", {id}},
                   {"nickname", {names_[std::size_t(index)]}},
                   {"level", {std::to_string(level)}},
                   {"vip", {std::to_string(vipOf(index))}},
                   {"coins", {std::to_string(coinsOf(index, level, today))}},
                   {"leadership", {std::to_string(100 + level)}},
                   {"cards", cards},
                   {"equipment", equipment},
                   {"skill-links", {}}};
  Fields pets;
  for (auto& [serial, row] : table("pet_info"))
    if (pets.size() < std::size_t(level / 15) && chance(index, "pet" + serial) < .6) pets.push_back(serial);
  values["pets"] = pets;
  pets.resize(2, "0");
  // The best fight in stages; elsewhere one of the others has his turn.
  for (int team = 1; team <= 4; team++) {
    Fields chosen(ids.begin(), ids.begin() + std::min<long>(teamSize, std::ssize(ids)));
    if (team > 1 && ids.size() > std::size_t(teamSize))
      chosen.back() = ids[teamSize + std::size_t(team) % (ids.size() - teamSize)];
    const std::string number = std::to_string(team);
    values["team-" + number] = chosen;
    chosen.resize(teamSize + 1, "0");
    values["places-" + number] = chosen;
    values["team-pets-" + number] = pets;
  }
  return values;
}

} // namespace server
