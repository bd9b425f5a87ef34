#include "shell/server/world/inhabitants.h"

#include "shell/server/features/cards.h"
#include "shell/server/features/equipment.h"
#include "shell/server/features/talents.h"
#include "shell/server/features/teams.h"
#include "shell/server/tables.h"

#include <algorithm>
#include <cmath>
#include <ctime>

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

// Power. Clients show the same of their own teams, so each step is theirs: single precision, and whole numbers for each
// breakthrough and each card.

namespace {
struct Rated { // a hero or an item
  explicit Rated(const Row& row) : row(&row), rating(float(row.real("rating"))), quality(row.number("quality")) {}
  const Row* row;
  float rating;
  int quality;
};

float ratingOfSkill(const std::string& serial) {
  const Row* skill = findRow("skill_info", serial);
  return skill ? float(skill->real("rating")) : 0;
}

struct Hero : Rated {
  explicit Hero(const Row& row)
      : Rated(row), levelLimit(row.number("levelLimit")), curve(std::max(1, row.number("curve"))) {
    for (auto skill : {"skill1", "skill2", "skill3", "skill4"}) skills += ratingOfSkill(row.text(skill));
    const Row* steps = findRow("hero_breakup", row.text("serial"));
    for (std::size_t i = 1; steps && i < std::size(shares); i++)
      for (auto& percentage : split(steps->text("step" + std::to_string(i)), ':'))
        shares[i] += std::strtof(percentage.c_str(), nullptr) / 300;
  }
  int levelLimit, curve;
  float skills = 0, shares[10] = {}; // for each number of breakthroughs

  float at(int level, int breakthroughs) const {
    return rating * float(level) * float(quality) +
           float(int(float(levelLimit * quality) * rating * shares[std::clamp(breakthroughs, 0, 9)]));
  }
};

struct Item : Rated {
  using Rated::Rated;
  float at(int level, int lucky = 0, int perfect = 0, int extras = 0) const {
    return rating * float(quality) *
           (float(level - lucky - perfect) * .03f + 1 + float(lucky) * .06f + float(perfect) * .09f +
            float(extras) * .01f);
  }
};

template <class Kind> const std::map<std::string, Kind>& all(const char* table) {
  static const auto all = [table] {
    std::map<std::string, Kind> all;
    for (auto& [serial, row] : server::table(table)) all.emplace(serial, row);
    return all;
  }();
  return all;
}
const std::map<std::string, Hero>& heroes() { return all<Hero>("hero_info"); }
const std::map<std::string, Item>& items() { return all<Item>("item_info"); }

float ratingOf(const Fields& piece) {
  constexpr int widthOfExtra = 3;
  int extras = 0;
  for (int i = 0; i < std::stoi(piece[PieceExtras]); i++)
    if (const Row* row = findRow("strengthen_adds", piece[std::size_t(PieceExtras + 1 + i * widthOfExtra)]))
      extras += row->number("rating");
  return items()
      .at(piece[PieceItem])
      .at(std::stoi(piece[PieceLevel]), std::stoi(piece[PieceLevel + 1]), std::stoi(piece[PieceLevel + 2]), extras);
}
} // namespace

long long powerOf(const Player& player) { return powerOf(player, player.list("team-" + shownTeam(player))); }
long long powerOf(const Player& player, const Fields& team) {
  long long power = 0;
  for (auto& id : team) {
    const Fields card = findCard(player, id);
    if (card.empty()) continue;
    const Hero& hero = heroes().at(card[CardHero]);
    float rating = hero.at(cardLevel(card), std::stoi(card[CardBreakthroughs]));
    for (const Row* skill : talentSkills(player, hero.row->number("type"))) rating += float(skill->real("rating"));
    for (auto& piece : wornBy(player, card)) rating += ratingOf(piece);
    for (int i = 0; i < 4; i++) rating += ratingOfSkill(card[std::size_t(CardSkills + i)]);
    power += int(rating);
  }
  return power;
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

// Each week brings progress or rest. Beginners climb quickest. Only some want to get to the end, and others rest as
// soon as the ladder is open to them: who begins when the server is years old still meets people of his own strength
// there.
int Inhabitants::levelOf(int index, const Today& now) const {
  const double start = 1 + 70 * std::pow(chance(index, "level"), 1.5);
  const double zeal = chance(index, "ambition"), ambition = .3 + 6 * std::pow(zeal, 2);
  constexpr int ladderOpens = 12;
  const double enough = std::max(start, ladderOpens + (highestLevel - ladderOpens) * std::pow(zeal, 1.5));
  const double weeks = double(std::max(0ll, now.midnight + wholeDay - since_)) / double(7 * wholeDay);
  double progress = 0;
  for (int week = 0; week < weeks; week++)
    progress += std::min(1., weeks - week) * std::max(0., chance(index, "week", week) - .3);
  return int(std::min(enough, highestLevel - (highestLevel - start) * std::exp(-progress * ambition / 20)));
}

int Inhabitants::vipOf(int index) const { return int(6 * std::pow(chance(index, "vip"), 4)); }

long long Inhabitants::coinsOf(int index, int level, const Today& now) const {
  const double thrift = 100 + 300 * chance(index, "thrift") + 100 * chance(index, "coins", now.day);
  return (long long)(level * level * thrift);
}

struct Inhabitants::Fighter {
  const Hero* hero;
  int level, breakthroughs;
  std::vector<const Item*> items;
  int itemLevel;

  int power() const {
    float power = hero->at(level, breakthroughs);
    for (auto* item : items) power += item->at(itemLevel);
    return int(power + hero->skills);
  }
};

template <class Kind, class Fits>
static std::vector<std::vector<const Kind*>> byQuality(const std::map<std::string, Kind>& all, Fits fits) {
  std::vector<std::vector<const Kind*>> result(7);
  for (auto& [serial, one] : all)
    if (fits(*one.row) && one.quality < std::ssize(result)) result[std::size_t(one.quality)].push_back(&one);
  return result;
}

std::vector<Inhabitants::Fighter> Inhabitants::team(int index, int level) const {
  static const auto fighters =
      byQuality(heroes(), [](const Row& row) { return row.number("leadership") > 0 && row.number("levelLimit") > 1; });
  static const auto pieces =
      byQuality(items(), [](const Row& row) { return row.number("type") == 1 && row.number("unladePay") > 0; });
  const auto pick = [&](auto& all, const std::string& what, double quality) {
    const auto& some = all[std::size_t(std::clamp(quality, 1., 6.))];
    return some.empty() ? nullptr : some[std::size_t(chance(index, what) * double(some.size()))];
  };
  std::vector<Fighter> team;
  const int size = std::min(teamSize + reserves, 2 + level / 4), tries = 3 * size; // as nobody has a hero twice
  for (int i = 0; std::ssize(team) < size && i < tries; i++) {
    const std::string what = "hero" + std::to_string(i);
    const Hero* hero = pick(fighters, what, std::min(5.5, 1.2 + level / 14.) + chance(index, what + "luck"));
    if (!hero || std::ranges::count(team, hero, &Fighter::hero)) continue;
    Fighter& one = team.emplace_back(Fighter{hero, std::min(level, hero->levelLimit), 0, {}, level / 6});
    one.breakthroughs = int(level / 15. * chance(index, what + "breakthroughs"));
    for (int piece = 0; piece < std::min(4, level / 10); piece++)
      if (auto* item = pick(pieces, what + "item" + std::to_string(piece), level / 16.)) one.items.push_back(item);
  }
  std::ranges::stable_sort(team, std::ranges::greater(), &Fighter::power);
  return team;
}

static long long experienceAt(const Hero& hero, int level) {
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
      for (int at = 0; at < std::min<int>(teamSize, int(fighters.size())); at++)
        person.power += fighters[std::size_t(at)].power();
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
