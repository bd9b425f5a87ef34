/*
 * Joins the players of accounts and the reckoned inhabitants into one population, and keeps what
 * they share in records under the data folder. The constructor loads those records first and then
 * makes the inhabitants from the seed in the "world" record, so that the same people come back
 * after each start. Lists and rankings use light Person values; player() builds a whole Player for
 * an inhabitant and holds it in known_. From there keep() writes what differs from the made values
 * into kept_, out of which the next day's player is built.
 */
#include "shell/server/world/world.h"

#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/teams.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace server {

int Ranking::placeOf(const std::string& id) const {
  const auto found = std::ranges::find(rows, id, [](const Row& row) { return row.person.id; });
  return found == rows.end() ? 0 : int(found - rows.begin()) + 1;
}

World::World(Host host) : host_(std::move(host)) {
  for (auto folder : {"shared", "people"}) create_directories(host_.data / folder);
  // The stem "guild-7" is looked up by its kind, guild.txt. A file whose kind is gone is passed
  // over and stays on the disk.
  for (auto& file : std::filesystem::directory_iterator(host_.data / "shared"))
    if (const std::string name = file.path().stem().string();
        file.path().extension() == ".txt" && exists(firstValues(name))) // of a kind that there still is
      shared(name);
  // Loaded at the start, so that correct() and score() can find what was kept before anybody calls
  // player().
  for (auto& file : std::filesystem::directory_iterator(host_.data / "people"))
    if (file.path().extension() == ".txt") keptFor(file.path().stem().string());

  // Without these texts inhabitants_ stays null, which is why the other methods test it before
  // they use it.
  if (!exists(host_.texts / "world")) return;
  words_ = readValues(host_.texts / "world");
  Record& world = shared("world");
  // A missing or zero "since" marks the first start. Seed and time are set only then, as another
  // seed would make other people.
  const bool isNew = !world.number("since");
  if (isNew) {
    world.set("seed", (long long)(chance()));
    world.set("since", now());
  }
  inhabitants_ =
      std::make_unique<Inhabitants>(words_.at("people"), std::uint64_t(world.number("seed")), world.number("since"));
  // Needs inhabitants_, so it comes after they are made; the save below then puts seed and guilds
  // on the disk together.
  if (isNew) settle();
  save();
}

// The strongest lead the guilds, and the others join where chance takes them; some stay alone.
void World::settle() {
  auto people = inhabitants_->all(now());
  std::ranges::sort(people, std::ranges::greater(), &Person::power);
  constexpr std::size_t width = 2; // name and motto
  const Fields& guilds = words_.at("guilds");
  const std::size_t count = guilds.size() / width;
  for (std::size_t i = 0; i < people.size(); i++) {
    const std::string& id = people[i].id;
    // Sorting has changed the places, so the position i is no longer the index that chance()
    // needs.
    const int index = inhabitants_->indexOf(id);
    if (i < count) {
      Record& guild = foundGuild(guilds[i * width], id);
      guild.set("motto", guilds[i * width + 1]);
      // With 10 guilds the first gets level 7 and the last 7 - 54 / 10 = 2, in whole numbers.
      guild.set("level", (long long)(7 - 6 * i / count));
      // Reads the level set just above, so the order matters. At level 3 and a chance of .6 it
      // adds 1, the whole part of 1.8.
      guild.set("signet", 500104 + (long long)(double(std::min(4LL, guild.number("level"))) *
                                               inhabitants_->chance(index, "signet")));
      continue;
    }
    if (inhabitants_->chance(index, "alone") < .15) continue;
    // Better guilds have more members.
    const auto which = std::size_t(double(count) * std::pow(inhabitants_->chance(index, "guild"), 1.3));
    // The exponent draws people to the low numbers, which were founded first and have the higher
    // levels: of 10 guilds, a chance of .5 gives 4.06 and so guild-5, not guild-6.
    Record& guild = shared("guild-" + std::to_string(which + 1));
    Fields& members = guild.change("members");
    // Whoever meets a full guild stays without one; no other is tried.
    if (members.size() >= std::size_t(guild.number("most-members"))) continue;
    members.push_back(id);
  }
}

// People.

Player* World::accountOf(const std::string& id) const {
  for (auto& [name, player] : host_.accounts)
    if (player->text("user-id") == id) return player.get();
  return nullptr;
}

// Leaves the guild empty, since finding it means going through the guilds; people() and person()
// fill it in.
Person World::personOf(const Player& player) const {
  Person person{.id = player.text("user-id"),
                .name = player.text("nickname"),
                .level = int(player.number("level")),
                .vip = int(player.number("vip")),
                .power = powerOf(player),
                .coins = player.number("coins"),
                .isOnline = host_.isOnline(player),
                .seen = player.number("seen")};
  // The first card of the shown team leads. With an empty team, or a card that is not found, the
  // defaults of Person stay.
  if (const Fields& team = player.list("team-" + shownTeam(player)); !team.empty())
    if (const Fields card = findCard(player, team[0]); !card.empty()) {
      person.hero = card[CardHero];
      person.breakthroughs = std::stoi(card[CardBreakthroughs]);
      person.experience = std::stoll(card[CardExperience]);
    }
  return person;
}

static bool isOfToday(const Record& kept) { return kept.text("today") == day(); }

// The player in memory goes before the kept record, which is only as new as the last keep(). When
// neither is of today, the reckoned coins stand.
void World::correct(Person& inhabitant) const {
  const auto known = known_.find(inhabitant.id);
  const auto kept = kept_.find(inhabitant.id);
  if (known != known_.end() && known->second.day == day()) inhabitant.coins = known->second.player->number("coins");
  else if (kept != kept_.end() && isOfToday(kept->second))
    if (kept->second.values().contains("coins")) inhabitant.coins = kept->second.number("coins");
}

std::vector<Person> World::people() {
  std::vector<Person> people;
  if (inhabitants_) people = inhabitants_->all(now());
  for (auto& person : people) correct(person);
  for (auto& [name, player] : host_.accounts)
    if (!player->text("nickname").empty()) people.push_back(personOf(*player));
  // Built once for everybody, so that the member lists are not searched again for each person as
  // guildOf() would do.
  std::map<std::string, std::string> guilds;
  for (Record* guild : allShared("guild"))
    for (auto& member : guild->list("members")) guilds[member] = guild->text("id");
  for (auto& person : people)
    if (auto guild = guilds.find(person.id); guild != guilds.end()) person.guild = guild->second;
  return people;
}

Person World::person(const std::string& id) {
  Person person;
  const int index = inhabitants_ ? inhabitants_->indexOf(id) : -1;
  // The assignment makes a copy and correct() changes that copy, so the list inside inhabitants_
  // stays as it was reckoned.
  if (index >= 0) correct(person = inhabitants_->all(now())[std::size_t(index)]);
  else if (const Player* player = accountOf(id)) person = personOf(*player);
  else return person;
  if (const Record* guild = guildOf(id)) person.guild = guild->text("id");
  return person;
}

Player& World::player(const std::string& id) {
  if (Player* account = accountOf(id)) {
    account->startDay(); // or what he is given for today would be gone when he comes
    return *account;
  }
  const int index = inhabitants_ ? inhabitants_->indexOf(id) : -1;
  if (index < 0) throw std::runtime_error("nobody has the number " + id);
  auto known = known_.find(id);
  if (known != known_.end() && known->second.day == day()) return *known->second.player;

  // Yesterday's changes must be written before the object is filled anew, and before kept_ is read
  // below, or they would be lost.
  if (known != known_.end()) keep(id, known->second);
  const Values reckoned = inhabitants_->values(index, now());
  Values made = host_.fresh;
  for (auto& [name, fields] : reckoned) made[name] = fields;
  Player player("", made);
  // The kept values go over the fresh and reckoned ones. Those of today all count; of an earlier
  // day only those that are not reckoned, so a changed balance lasts until midnight while other
  // progress stays.
  if (auto kept = kept_.find(id); kept != kept_.end())
    for (auto& [name, fields] : kept->second.values())
      if (isOfToday(kept->second) || !reckoned.contains(name)) player.set(name, fields);
  player.startDay();
  // Building the player has marked it as changed. Taking the mark here lets keep() pass over
  // players that nobody touches afterwards.
  player.takeChange();
  // Whoever holds the player of yesterday keeps the same object.
  if (known == known_.end()) known = known_.emplace(id, Known{"", {}, std::make_unique<Player>("", Values())}).first;
  known->second.day = day();
  // Holds the fresh and reckoned values without the kept ones. Kept values thus still count as
  // differences in keep(), which replaces the whole record and would otherwise drop them.
  known->second.made = std::move(made);
  *known->second.player = std::move(player);
  return *known->second.player;
}

// Rankings.

double World::success(const Person& person, const std::string& what) const {
  const int index = inhabitants_ ? inhabitants_->indexOf(person.id) : -1;
  if (index < 0) return 0;
  // From day to day it moves without a leap.
  const Today today(now());
  const double part = double(today.seconds - today.midnight) / 86400;
  // At six in the morning this is .75 of today's form and .25 of tomorrow's. At midnight
  // tomorrow's has the full weight and goes on as today's.
  const double form = inhabitants_->chance(index, what, today.day) * (1 - part) +
                      inhabitants_->chance(index, what, today.day + 1) * part;
  // The weights add up to 1, and levels from 80 on count in full. Level 40 with a liking of .6 and
  // a form of .5 gives .5 * (.65 + .15 + .05) = .425.
  return std::min(1., person.level / 80.) * (.65 + .25 * inhabitants_->chance(index, what) + .1 * form);
}

Ranking World::ranking(const std::function<long long(const Person&)>& score) {
  Ranking ranking;
  for (auto& person : people())
    if (const long long points = score(person)) ranking.rows.push_back({points, std::move(person)});
  // Stable, so equal scores keep the order of people(), with inhabitants before accounts.
  std::ranges::stable_sort(ranking.rows, std::ranges::greater(), &Ranking::Row::score);
  return ranking;
}

Ranking World::ranking(const std::string& value, long long best) {
  return ranking([&](const Person& person) { return score(person, value, best); });
}

long long World::score(const Person& person, const std::string& value, long long best) {
  if (!person.isInhabitant) return player(person.id).number(value);
  const auto known = known_.find(person.id);
  if (known != known_.end()) {
    const Player& now = *known->second.player;
    // A value that was really changed goes before the estimate. It must be among the made values,
    // as at() throws for others.
    if (now.list(value) != known->second.made.at(value)) return now.number(value);
  } else if (const auto kept = kept_.find(person.id); kept != kept_.end())
    if (kept->second.values().contains(value) && !kept->second.list(value).empty()) return kept->second.number(value);
  // For a best of 80 and a success of .425 this is 34.
  return std::llround(double(best) * success(person, value));
}

// What inhabitants do when they are asked.

bool World::agrees(const Person& person, const std::string& what, const std::string& asker) const {
  const int index = inhabitants_ ? inhabitants_->indexOf(person.id) : -1;
  // The limit lies between .4 and 1: somebody with a friendliness of .5 agrees when his chance is
  // below .7. The asker is part of the key, so asking the same again brings the same answer.
  return index >= 0 && inhabitants_->chance(index, what + asker) < .4 + .6 * inhabitants_->chance(index, "friendly");
}

long long World::answersAt(const Person& person, long long asked) const {
  const int index = inhabitants_ ? inhabitants_->indexOf(person.id) : -1;
  if (index < 0) return asked;
  // He answers from 5 seconds after his next visit on, and up to a minute later; a chance of .5
  // makes it 35 seconds.
  return inhabitants_->nextVisit(index, asked) + 5 + (long long)(60 * inhabitants_->chance(index, "answer", asked));
}

std::string World::says(const Person& person, const std::string& kind, long long when,
                        const std::string& listener) const {
  const int index = inhabitants_ ? inhabitants_->indexOf(person.id) : -1;
  const Fields& words = words_.at(kind);
  if (index < 0 || words.empty()) return "";
  // The moment is part of the choice, so the same message reads the same each time. Of 4 texts a
  // chance of .6 takes the third.
  std::string text = words[std::size_t(inhabitants_->chance(index, kind, when) * double(words.size()))];
  const std::string place = "{name}";
  if (auto at = text.find(place); at != text.npos) text.replace(at, place.size(), listener);
  return text;
}

void World::later(long long when, std::function<void(Call&)> happens) { plans_.emplace(when, std::move(happens)); }

void World::passPlans(Call& call) {
  while (!plans_.empty() && plans_.begin()->first <= now()) {
    // A plan that is added for now or earlier still runs in this loop, so one that always renewed
    // itself for the present moment would never let it end.
    const auto plan = plans_.extract(plans_.begin()); // as it may make others
    plan.mapped()(call);
  }
}

// What all share.

static bool isPlain(const std::string& name) {
  // The name becomes part of a path, so dots and slashes are refused.
  return !name.empty() && std::ranges::all_of(name, [](char c) { return std::isalnum(c) || c == '-'; });
}

std::filesystem::path World::firstValues(const std::string& name) const {
  const auto dash = name.rfind('-');
  // Only a last part that ends in a digit is cut off: "world-boss" stays whole, and "world-boss-2"
  // begins as world-boss does.
  const bool isNumbered = dash != name.npos && std::isdigit(name.back());
  return host_.texts / "shared" / ((isNumbered ? name.substr(0, dash) : name) + ".txt");
}

Record& World::shared(const std::string& name) {
  if (auto found = shared_.find(name); found != shared_.end()) return found->second;
  if (!isPlain(name)) throw std::runtime_error("no record can have the name " + name); // which may come from a client
  // A map does not move its elements, so references to other records stay valid while new ones are
  // added; foundGuild() relies on this.
  return shared_.try_emplace(name, host_.data / "shared" / (name + ".txt"), readValues(firstValues(name)))
      .first->second;
}

std::vector<Record*> World::allShared(const std::string& kind) {
  std::vector<Record*> all;
  // The names are sorted as text, so all of a kind stand together, with guild-10 before guild-2.
  for (auto at = shared_.lower_bound(kind + "-"); at != shared_.end() && at->first.starts_with(kind + "-"); ++at)
    all.push_back(&at->second);
  return all;
}

void World::remove(const std::string& name) {
  // Files are touched only for a record that was loaded. Pointers to it that allShared() gave out
  // end here.
  if (!shared_.erase(name)) return;
  for (auto ending : {".txt", ".txt.before"}) std::filesystem::remove(host_.data / "shared" / (name + ending));
}

Record* World::guild(const std::string& id) {
  // Looks without shared(), which would make a new record for any number that is asked for.
  const auto found = shared_.find("guild-" + id);
  return found == shared_.end() ? nullptr : &found->second;
}

Record* World::guildOf(const std::string& id) {
  for (Record* guild : allShared("guild"))
    if (std::ranges::count(guild->list("members"), id)) return guild;
  return nullptr;
}

Record& World::foundGuild(const std::string& name, const std::string& leader) {
  Record& world = shared("world");
  // Numbers come from a counter that only grows here, not from how many guilds there are, so a new
  // guild does not take the number of a removed one.
  world.add("guilds", 1);
  Record& guild = shared("guild-" + world.text("guilds"));
  guild.set("id", world.text("guilds"));
  guild.set("name", name);
  guild.set("leader", leader);
  guild.set("members", Fields{leader});
  return guild;
}

Record& World::keptFor(const std::string& id) {
  return kept_.try_emplace(id, host_.data / "people" / (id + ".txt"), Values{{"today", {}}}).first->second;
}

void World::keep(const std::string& id, Known& known) {
  if (!known.player->takeChange()) return;
  Values changed;
  for (auto& [name, fields] : known.player->values())
    if (auto made = known.made.find(name); made == known.made.end() || made->second != fields) changed[name] = fields;
  Record& kept = keptFor(id);
  kept.replace(std::move(changed));
  kept.save();
}

void World::save() {
  for (auto& [name, record] : shared_) record.save();
  for (auto& [id, known] : known_) keep(id, known);
}

} // namespace server
