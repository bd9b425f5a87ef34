// The ladder: its seasons, its places, and the fights for them.
#include "shell/server/features/ladder.h"

#include "shell/server/battle/requests.h"
#include "shell/server/dice.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/goods.h"
#include "shell/server/features/mail.h"
#include "shell/server/features/tasks.h"
#include "shell/server/features/teams.h"
#include "shell/server/features/vigour.h"
#include "shell/server/tables.h"

#include <algorithm>
#include <cmath>
#include <set>

namespace server {

static const std::string done = "0", all = "total";
static constexpr int groups = 4;
static std::string groupName(int group) { return "group-" + std::to_string(group); }

// The calendar.

static const When seasonBegins = weeklyAt(1, 0), togetherBegins = weeklyAt(5, 0);

struct Season {
  long long begins, together, ends;
  bool isQualifying() const { return now() < together; }
};
static Season season() {
  static Season known = {}; // asked for often
  if (now() >= known.begins && now() < known.ends) return known;
  const long long begins = last(seasonBegins);
  return known = {begins, togetherBegins(begins), seasonBegins(begins)};
}

// Places.

static std::vector<Person> fighters(Call& call) {
  auto people = call.world->people();
  std::erase_if(people, [](auto& person) { return person.level < configNumber("Config_of_PVP", "limit_grade"); });
  std::ranges::stable_sort(people, std::ranges::greater(), &Person::power);
  return people;
}

// Each season begins with groups of about equal strength.
static void fillGroups(Record& ladder, const std::vector<Person>& people) {
  for (int group = 1; group <= groups; group++) ladder.set(groupName(group), Fields());
  for (std::size_t i = 0; i < people.size(); i++)
    ladder.change(groupName(groups - int(i * groups / people.size()))).push_back(people[i].id);
}

// Whoever has done better in the qualifying stage begins higher.
static void joinGroups(Record& ladder) {
  Fields together;
  for (int group = groups; group >= 1; group--) {
    const Fields& members = ladder.list(groupName(group));
    append(together, members);
  }
  ladder.set(all, together);
}

// Newcomers begin at the lower end, in the group of those who are as strong.
static void addNewcomers(Record& ladder, const std::vector<Person>& people) {
  std::set<std::string> known;
  for (int group = 1; group <= groups; group++)
    known.insert(ladder.list(groupName(group)).begin(), ladder.list(groupName(group)).end());
  for (std::size_t i = 0; i < people.size(); i++) {
    if (known.contains(people[i].id)) continue;
    ladder.change(groupName(groups - int(i * groups / people.size()))).push_back(people[i].id);
    ladder.change(all).push_back(people[i].id);
  }
}

static Record& ladderOf(Call& call, const std::vector<Person>& people) {
  Record& ladder = call.world->shared("ladder");
  if (ladder.list(all).empty()) {
    fillGroups(ladder, people);
    joinGroups(ladder);
  }
  addNewcomers(ladder, people);
  return ladder;
}
static Record& ladderOf(Call& call) { return ladderOf(call, fighters(call)); }

static int placeIn(const Fields& list, const std::string& id) {
  const auto found = std::ranges::find(list, id);
  return found == list.end() ? 0 : int(found - list.begin()) + 1;
}
static int groupOf(const Record& ladder, const std::string& id) {
  for (int group = 1; group <= groups; group++)
    if (placeIn(ladder.list(groupName(group)), id)) return group;
  return 0;
}
// Where he fights now; "" when he is not on the ladder.
static std::string listOf(const Record& ladder, const std::string& id) {
  const int group = groupOf(ladder, id);
  return !group ? "" : season().isQualifying() ? groupName(group) : all;
}

// How far up the player may reach.
static int bestRival(int place) { return std::max(1, place - std::max(5, place / 8)); }

int placeOnLadder(Call& call, const std::string& id) {
  const Record& ladder = ladderOf(call);
  const std::string list = listOf(ladder, id);
  return list.empty() ? 0 : placeIn(ladder.list(list), id);
}

static void takePlace(Record& ladder, const std::string& winner, const std::string& loser) {
  const std::string name = listOf(ladder, winner);
  if (name.empty() || name != listOf(ladder, loser)) return;
  Fields& list = ladder.change(name);
  const auto above = std::ranges::find(list, loser), below = std::ranges::find(list, winner);
  if (above < below) std::rotate(above, below, below + 1);
}
void takePlaceOf(Call& call, const std::string& winner, const std::string& loser) {
  takePlace(ladderOf(call), winner, loser);
}

// What places bring.

static const When resultTimes[] = {dailyAt(6), dailyAt(14), dailyAt(22)};
static constexpr int hoursBetweenResults = 8;

static int honourOf(int group, int place) { return (10 + 10 * group) * std::max(30, 100 - 2 * (place - 1)) / 100; }

static const Row* seasonReward(int place) {
  for (auto& [id, band] : table("pvp_rank_reward"))
    if (place >= band.number("first") && place <= band.number("last")) return &band;
  return nullptr;
}
static int seasonHonour(int place) {
  if (const Row* band = seasonReward(place))
    for (auto& reward : readRewards(band->text("rewards")))
      if (reward.kind == Reward::Honour) return reward.count;
  return 0;
}

// What happens by itself.

static void payResults(Call& call) {
  if (!season().isQualifying()) return;
  const Record& ladder = ladderOf(call);
  for (Player* player : call.players()) {
    const std::string id = player->text("user-id");
    if (const int group = groupOf(ladder, id))
      player->add("honour", honourOf(group, placeIn(ladder.list(groupName(group)), id)));
  }
}
static const Moment morningResults(resultTimes[0], payResults), dayResults(resultTimes[1], payResults),
    eveningResults(resultTimes[2], payResults);

static const Moment groupsEnd(togetherBegins, [](Call& call) { joinGroups(ladderOf(call)); });

static const Moment seasonEnds(seasonBegins, [](Call& call) {
  const auto people = fighters(call);
  Record& ladder = ladderOf(call, people);
  for (Player* player : call.players())
    if (const Row* band = seasonReward(placeIn(ladder.list(all), player->text("user-id"))))
      sendReward(call, *player, band->text("letter"), readRewards(band->text("rewards")));
  fillGroups(ladder, people);
});

// Inhabitants try their luck on those right before them. Nobody sees these fights.
static void inhabitantsFight(Call& call) {
  const auto people = fighters(call);
  Record& ladder = ladderOf(call, people);
  std::map<std::string, const Person*> byId;
  for (auto& person : people) byId[person.id] = &person;
  for (auto& [id, person] : byId) {
    const std::string name = listOf(ladder, id);
    if (!person->isInhabitant || name.empty() || dice(3)) continue;
    const Fields& list = ladder.list(name);
    const int place = placeIn(list, id), rivalPlace = place - 1 - dice(5);
    if (rivalPlace < 1) continue;
    const std::string rival = list[std::size_t(rivalPlace - 1)];
    if (!byId.contains(rival) || !byId[rival]->isInhabitant) continue;
    const double own = std::pow(double(person->power), 7), other = std::pow(double(byId[rival]->power), 7);
    if (dice(1000) < 1000 * own / (own + other)) takePlace(ladder, id, rival);
  }
}
static const Moment night(dailyAt(3, 30), inhabitantsFight), noon(dailyAt(11, 30), inhabitantsFight),
    afternoon(dailyAt(16, 30), inhabitantsFight), evening(dailyAt(20, 30), inhabitantsFight);

// Twice a day somebody from right below him, or above when nobody is there, tries his luck on each player.
static void attack(Call& call, Player& player) {
  const std::string id = player.text("user-id");
  Record& ladder = ladderOf(call);
  const std::string name = listOf(ladder, id);
  if (name.empty()) return;
  const Fields& list = ladder.list(name);
  constexpr int reach = 8;
  const int place = placeIn(list, id), count = int(list.size());
  const auto inhabitants = [&](int first, int last) {
    Fields found;
    for (int at = std::max(1, first); at <= std::min(count, last); at++)
      if (call.world->person(list[std::size_t(at - 1)]).isInhabitant) found.push_back(list[std::size_t(at - 1)]);
    return found;
  };
  Fields rivals = inhabitants(place + 1, place + reach);
  if (rivals.empty()) rivals = inhabitants(place - reach, place - 1);
  if (rivals.empty()) return;
  const std::string rival = rivals[std::size_t(dice(int(rivals.size())))];
  Player& attacker = call.world->player(rival);
  const auto result = combat::battle(attacker, {.kind = combat::Ladder,
                                                .red = combat::keptTeam(attacker, combat::Ladder),
                                                .blue = {combat::keptTeam(player, combat::Ladder)}});
  if (result.won) takePlace(ladder, rival, id);
  tellOfBattle(call, player,
               {.from = rival, .won = !result.won, .lost = placeIn(ladder.list(name), id), .record = result.record});
}
static void attackAll(Call& call) {
  for (Player* player : call.players()) attack(call, *player);
}
static const Moment morningAttack(dailyAt(8, 40), attackAll), eveningAttack(dailyAt(18, 15), attackAll);

// Questions.

static Fields tellLadder(Call& call) {
  Player& player = *call.player;
  const std::string id = player.text("user-id");
  const Record& ladder = ladderOf(call);
  const Season season = server::season();
  const int group = groupOf(ladder, id);
  const bool qualifying = season.isQualifying();
  long long nextResults = season.together;
  for (auto& when : resultTimes) nextResults = std::min(nextResults, when(now()));
  const int groupPlace = group ? placeIn(ladder.list(groupName(group)), id) : 0;
  const bool isFirst = qualifying && group && group != player.number("ladder-group");
  const std::string noOtherChange = "0";
  return {done,
          text(qualifying),
          text(season.begins),
          text(season.together - 1), // still on the last day
          text(groupPlace),
          text(hoursBetweenResults * 3600),
          text(qualifying ? nextResults - now() : 0),
          text(!qualifying),
          text(season.together),
          text(season.ends - 1),
          text(placeIn(ladder.list(all), id)),
          text(qualifying ? 0 : season.ends - now()),
          player.text("honour"),
          text(group),
          text(isFirst),
          noOtherChange};
}

// The request is a group, or 0 for all.
static Fields tellList(Call& call) {
  const int group = std::atoi(call.field(0).c_str());
  if (group < 0 || group > groups) return {"1"};
  const auto people = fighters(call);
  const Record& ladder = ladderOf(call, people);
  std::map<std::string, const Person*> byId;
  for (auto& person : people) byId[person.id] = &person;

  const std::string id = call.player->text("user-id");
  const std::string name = group ? groupName(group) : all;
  const Fields& list = ladder.list(name);
  const int place = placeIn(list, id), most = configNumber("UserNum_of_AllRank");
  if (group && place) call.player->set("ladder-group", group);
  call.player->set("ladder-list", group);
  const bool fightsHere = place && name == listOf(ladder, id);
  Fields answer = {done, std::to_string(group), std::to_string(place),
                   std::to_string(fightsHere ? bestRival(place) : place)};
  for (int at = 1; at <= std::min(most, int(list.size())); at++) {
    const auto found = byId.find(list[std::size_t(at - 1)]);
    if (found == byId.end()) continue; // he is gone
    const Person& person = *found->second;
    for (auto& field : {std::to_string(at), std::to_string(group ? honourOf(group, at) : seasonHonour(at)), person.id,
                        person.name, std::to_string(person.level), person.hero, std::to_string(person.breakthroughs),
                        std::to_string(person.experience), std::to_string(person.power)})
      answer.push_back(field);
  }
  return answer;
}

static Fields tellPerson(Call& call) {
  const Person person = call.world->person(call.field(0));
  if (person.id.empty()) return {"1"};
  const Player& player = call.world->player(person.id);
  const std::string unused = "0";
  const std::string team = shownTeam(player);
  const Fields& pets = player.list("team-pets-" + team);
  Fields answer = {done, person.id, person.name, std::to_string(person.level), person.id};
  for (std::size_t i = 0; i < 2; i++) {
    const Fields pet = i < pets.size() ? findCard(player, pets[i]) : Fields();
    answer.push_back(pet.empty() ? "0" : pet[CardHero]);
  }
  answer.push_back(unused);
  for (auto& id : player.list("team-" + team))
    if (const Fields card = findCard(player, id); !card.empty()) {
      const Fields told = cardForOthers(player, card);
      append(answer, told);
    }
  return answer;
}

// Fights.

// The request is the rival, the kind of battle, the team as for others, the time, and both places as the client knows
// them.
static Fields fight(Call& call) {
  enum { Rival, Kind, FirstHero, FirstPet = FirstHero + 6, Time = FirstPet + 2, RivalPlace, OwnPlace, End };
  static const std::string notNow = "2", tooHeavy = "5", ownPlaceChanged = "6", rivalPlaceChanged = "7",
                           listChanged = "8", unknownRival = "10", closed = "11";
  Player& player = *call.player;
  const std::string id = player.text("user-id"), rival = call.field(Rival);
  if (call.request.size() < End) return {notNow};
  const std::string about = rival + " " + call.field(OwnPlace);
  if (const Fields before = player.lostFight("ladder-record", about); !before.empty()) return before;
  Record& ladder = ladderOf(call);
  const std::string name = listOf(ladder, id);
  if (name.empty() || rival == id || call.world->person(rival).id.empty()) return {unknownRival};
  if ((player.number("ladder-list") == 0) != (name == all)) return {closed};
  const Fields& list = ladder.list(name);
  const int place = placeIn(list, id), rivalPlace = placeIn(list, rival);
  if (std::to_string(place) != call.field(OwnPlace)) return {ownPlaceChanged};
  if (std::to_string(rivalPlace) != call.field(RivalPlace)) return {rivalPlaceChanged};
  if (rivalPlace >= place || rivalPlace < bestRival(place)) return {listChanged};

  auto team = combat::chosenTeam(player, call.fields(FirstHero, FirstPet), call.fields(FirstPet, Time));
  if (team.fault) return {team.fault == combat::Team::TooLittleLeadership ? tooHeavy : notNow};
  if (!payEnergy(player)) return {notNow};

  const auto result = combat::battle(player, {.kind = combat::Ladder,
                                              .red = std::move(team.lineUp),
                                              .blue = {combat::keptTeam(call.world->player(rival), combat::Ladder)}});
  if (result.won) takePlace(ladder, id, rival);
  const int after = placeIn(ladder.list(name), id);
  player.set("ladder-fight", Fields{std::to_string(after < place), std::to_string(place), std::to_string(after)});
  for (auto deed : {"ladder fight won", "rival beaten"})
    if (result.won) did(call, deed);
  if (!call.world->person(rival).isInhabitant)
    tellOfBattle(call, call.world->player(rival),
                 {.from = id, .won = !result.won, .lost = placeOnLadder(call, rival), .record = result.record});
  const Fields record = combat::inPieces(result.record);
  player.keepAnswer("ladder-record", about, joined({done, "0"}, record)); // the energy is paid
  return joined({done, config("Consume_of_Vigor_PVP")}, record);
}

// What the last fight has changed. It is asked for again when the answer was lost.
static Fields settle(Call& call) {
  const std::string notCounted = "2", unused = "0";
  const Fields& fight = call.player->list("ladder-fight");
  if (fight.size() < 3 || fight[1] == "0") return {notCounted};
  call.player->set("ladder-record", Fields());
  return {done, fight[0], fight[1], fight[2], unused};
}

// Honour.

static Fields tellHonour(Call& call) { return {done, call.player->text("honour")}; }

static Fields exchangeHonour(Call& call) {
  const std::string tooLittle = "1", impossible = "2";
  const Exchange bought = exchange(call, {"honour_exchange", "cost", "honour", exchanged}, call.request);
  if (bought.refusal) return {bought.refusal == Exchange::TooPoor ? tooLittle : impossible};
  Fields answer = {done, call.player->text("honour")};
  append(answer, bought.rewards, false);
  return answer;
}

extern const Commands ladderCommands = {{209, tellPerson},     {213, tellHonour}, {241, tellLadder}, {242, tellList},
                                        {243, exchangeHonour}, {246, fight},      {247, settle}};

} // namespace server
