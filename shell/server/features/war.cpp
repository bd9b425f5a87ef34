// The war between servers: sign-up, qualifiers, group stage, finals and predictions, month by month.
#include "shell/server/battle/requests.h"
#include "shell/server/features/cards.h"
#include "shell/server/features/war_finals.h"

#include <algorithm>

namespace server {

// A player's way through a month of the war: he signs up, picks a team, must win three fights in
// the qualifiers and three in the group stage, and then appears in the pairs of the finals, on
// which players also place predictions. The handlers that read or change his war values call enter
// first, which clears those of an earlier month. In the two early stages tellRival draws an
// opponent, fight uses him up and keeps its answer, and settle drops that answer. The finals are
// not fought here: WarFinals is asked for pairs, wins and records.
static const std::string done = "0";
static constexpr int heroes = 5;
static constexpr int winsNeeded = 3; // in the qualifiers, and in the group stage
static constexpr std::size_t predictionsADay = 3;

// The player as he stands in this month's war.
static Player& enter(Call& call, const WarMonth& month) {
  Player& player = *call.player;
  if (player.number("war-month") == month.number) return player;
  for (auto name : {"war-joined", "war-lost", "war-rival", "war-next-fight", "war-fights"}) player.set(name, 0);
  player.set("war-wins", Fields{"0", "0"});
  for (auto name : {"war-predictions", "war-record"}) player.set(name, Fields());
  player.set("war-month", month.number);
  return player;
}

// The numbers are stored: they are the places in "war-wins", and the key under which fight keeps
// its answer.
enum Stage { Qualifiers, Groups };
static int wins(const Player& player, Stage stage) { return std::stoi(player.list("war-wins").at(stage)); }

// What others see.

static Fields guildOf(Call& call, const Person& person) {
  if (person.guild.empty()) return {"0", "0"};
  return {person.guild, call.world->guild(person.guild)->text("name")};
}

// Each with his skills and equipment, or only as a head.
enum Detail { Full, Head };
// The first field is the number of heroes that follow. It is filled in at the end, because a card
// that the player has no more is skipped: with one of five gone it says 4.
static Fields heroesOf(Call& call, const Person& person, Detail detail) {
  const Player& player = call.world->player(person.id);
  Fields told = {"0"};
  int count = 0;
  for (auto& id : warTeam(player)) {
    const Fields card = findCard(player, id);
    if (card.empty()) continue;
    count++;
    if (detail == Head) {
      append(told, {card[CardHero], card[CardBreakthroughs], card[CardExperience]});
      continue;
    }
    append(told, {card[CardId], card[CardHero], card[CardOwner], card[CardBreakthroughs], card[CardExperience],
                  card[CardPoints]});
    append(told, Fields(card.begin() + CardSkills, card.begin() + CardItems));
    const Fields items = itemsOf(player, card);
    for (std::size_t i = 0; i < items.size(); i += 2) told.push_back(items[i]);
  }
  told[0] = std::to_string(count);
  return told;
}

static std::string powerOf(Call& call, const Person& person) {
  const Player& player = call.world->player(person.id);
  return std::to_string(powerOf(player, warTeam(player)));
}

static Fields rivalFields(Call& call, const std::string& id) {
  const Person person = call.world->person(id);
  Fields told = {person.name, std::to_string(warServerOf(call, person)), std::to_string(person.level),
                 powerOf(call, person)};
  append(told, guildOf(call, person));
  append(told, heroesOf(call, person, Full));
  return told;
}

// Whom a player backs that day.
static Fields backedOn(int day, const Player& player) {
  const Fields& predictions = player.list("war-predictions");
  Fields backed;
  for (std::size_t i = 0; i + 1 < predictions.size(); i += 2)
    if (predictions[i] == std::to_string(day)) backed.push_back(predictions[i + 1]);
  return backed;
}

// Inhabitants have their favourites, too.
static int fansOf(Call& call, const std::string& id, int day) {
  // The first part depends on nothing but id and day, so each caller sees the same number: id 12
  // on day 3 gives (95028 + 314187) % 400 = 15. To this comes one for each player who backs the id
  // that day; those not yet entered this month are passed over, as their predictions belong to an
  // earlier one.
  const int month = WarMonth().number;
  int fans = int((std::atoll(id.c_str()) * 7919 + day * 104729) % 400);
  for (const Player* player : call.players())
    if (player->number("war-month") == month) fans += int(std::ranges::count(backedOn(day, *player), id));
  return fans;
}

// The main screen.

static Fields tellState(Call& call) {
  enum State { Outside = 1, Joined, Fighting, Qualified, Out, Finished };
  const WarMonth month;
  const Player& player = enter(call, month);
  int state = player.number("war-joined") ? Joined : Outside, lost = 0;
  // The end of the finals comes before all else, even for those who never signed up. Who has not
  // joined is otherwise told Outside, and the stages below are not looked at.
  if (month.row && month.day() > WarMonth::days) {
    state = Finished;
  } else if (month.row && state == Joined) {
    const bool qualified = wins(player, Qualifiers) >= winsNeeded;
    if (player.number("war-lost") || (now() >= month.at("qualifiersEnd") && !qualified)) state = Out;
    else if (qualified) state = Qualified;
    // From the first day of the finals they alone decide, and replace what was found above. lostOn
    // gives the day of the defeat, 0 for who is still in, and less than 0 for who never got there;
    // the last is Out as well, but his day is told as 0. Who is still in counts as Qualified once
    // his pair of today has a winner, and as Fighting until then.
    if (const int day = month.day(); day > 0) {
      const std::string id = player.text("user-id");
      const WarFinals finals(call, month);
      lost = std::max(0, finals.lostOn(id));
      const auto pairs = finals.pairs(day);
      const auto pair = std::ranges::find_if(pairs, [&](auto& one) { return one.memberOf(id) >= 0; });
      state = finals.lostOn(id) != 0 ? Out : pair != pairs.end() && pair->winner() >= 0 ? Qualified : Fighting;
    }
  }
  const auto champions = warChampions(call);
  Fields answer = {done, std::to_string(state), std::to_string(lost),
                   std::to_string(champions.empty() ? 0 : champions.back().session)};
  // Without a champion the answer ends after these four fields.
  if (champions.empty()) return answer;
  const Person person = call.world->person(champions.back().id);
  append(answer,
         {person.name, std::to_string(warServerOf(call, person)), std::to_string(person.level), powerOf(call, person)});
  append(answer, guildOf(call, person));
  append(answer, heroesOf(call, person, Head));
  return answer;
}

static Fields listChampions(Call& call) {
  auto champions = warChampions(call);
  std::ranges::reverse(champions); // the latest first
  Fields answer = {done, std::to_string(champions.size())};
  for (auto& [session, id] : champions) {
    const Person person = call.world->person(id);
    append(answer, {std::to_string(session), person.name, std::to_string(warServerOf(call, person)),
                    std::to_string(person.level), powerOf(call, person)});
    append(answer, guildOf(call, person));
    append(answer, heroesOf(call, person, Head));
  }
  return answer;
}

static Fields tellWinner(Call& call) {
  const auto champions = warChampions(call);
  return {done, champions.empty() ? "0" : champions.back().id};
}

// Sign-up and team.

static Fields signUp(Call& call) {
  const std::string already = "1", closed = "2", tooLow = "3";
  const WarMonth month;
  Player& player = enter(call, month);
  // Asked before the dates, so that who has joined hears so even after the sign-up has closed.
  // enter has cleared the value if it was of another month.
  if (player.number("war-joined")) return {already};
  if (!month.row || !month.isBetween("signUp", "signUpEnd")) return {closed};
  if (player.number("level") < configNumber("Config_of_Across_PVP", "limit_grade")) return {tooLow};
  player.set("war-joined", 1);
  return {done};
}

static Fields tellTeam(Call& call) { return joined({done}, warTeam(*call.player)); }

// A team is seven fields, five heroes and two more, which chosenTeam checks as separate lists.
// Nothing is stored unless it finds no fault, so the former team stays after a refusal.
static bool keepTeam(Player& player, const Fields& team) {
  if (team.size() != heroes + 2) return false;
  if (combat::chosenTeam(player, Fields(team.begin(), team.begin() + heroes), Fields(team.begin() + heroes, team.end()))
          .fault)
    return false;
  player.set("war-team", team);
  return true;
}

static Fields chooseTeam(Call& call) {
  const std::string unfit = "1", notNow = "2";
  const WarMonth month;
  Player& player = enter(call, month);
  if (!month.row || !player.number("war-joined") || !month.isBetween("signUp", "signUpEnd")) return {notNow};
  return {keepTeam(player, call.request) ? done : unfit};
}

static bool isFightOn(const WarMonth& month) {
  for (int fight = 1; fight <= WarMonth::fights; fight++)
    if (month.fightBegins(month.day(), fight) <= now() && now() < month.fightEnds(month.day(), fight)) return true;
  return false;
}

static Fields chooseTeamBetweenFights(Call& call) {
  const std::string unfit = "1", notNow = "2", fightOn = "3";
  const WarMonth month;
  Player& player = enter(call, month);
  // The empty request is refused here because the first field is skipped below; the seven of the
  // team come after it.
  if (!month.row || month.day() < 1 || call.request.empty()) return {notNow};
  // Anything but 0 is refused, so both who has lost and who never reached the finals.
  if (WarFinals(call, month).lostOn(player.text("user-id")) != 0) return {notNow}; // with the former team until now
  if (isFightOn(month)) return {fightOn};
  return {keepTeam(player, Fields(call.request.begin() + 1, call.request.end())) ? done : unfit};
}

// Qualifiers and group stage: who loses is out.

static bool isOpen(const WarMonth& month, Stage stage) {
  return month.row && (stage == Qualifiers ? month.isBetween("qualifiers", "qualifiersEnd")
                                           : month.isBetween("groups", "groupsEnd"));
}

// Each one is stronger than the one before; the last is as strong as the player.
static std::string newRival(Call& call, int fights) {
  // The share of the player's power grows from .5 at the first fight to 1 at the sixth.
  // "war-fights" runs on through both stages, so who has won his three qualifiers meets .8, .9 and
  // 1 in the groups.
  const double share = .5 + .1 * std::min(fights, 5);
  const double wanted = share * double(call.world->person(call.player->text("user-id")).power);
  const auto ranking = call.world->ranking([&](const Person& person) {
    constexpr long long best = 1LL << 40;
    // The nearer to the wanted power, the higher the score: with 5000 wanted, 4800 loses 200 and
    // 5500 loses 500, so the first ranks higher. The large start keeps inhabitants above the 0 of
    // real players.
    return person.isInhabitant ? best - (long long)(std::abs(double(person.power) - wanted)) : 0;
  });
  constexpr int choice = 5;
  // One of the five nearest is drawn, so that rivals vary. With fewer rows in the ranking, at can
  // throw.
  return ranking.rows.at(std::size_t(dice(choice))).person.id;
}

// Why he does not fight there.
static std::string refusal(const Player& player, const WarMonth& month, Stage stage) {
  const std::string notNow = "1", passed = "2", lost = "3";
  if (player.number("war-lost")) return lost;
  if (wins(player, stage) >= winsNeeded) return passed;
  if (!isOpen(month, stage) || !player.number("war-joined")) return notNow;
  return stage == Groups && wins(player, Qualifiers) < winsNeeded ? lost : done;
}

template <Stage stage> static Fields tellRival(Call& call) {
  const WarMonth month;
  Player& player = enter(call, month);
  if (auto why = refusal(player, month, stage); why != done) return {why};
  // The rival is drawn once and stays until the fight, so asking again does not bring an easier
  // one. fight needs this value and does not draw by itself.
  if (!player.number("war-rival")) player.set("war-rival", newRival(call, int(player.number("war-fights"))));
  Fields answer = {done, std::to_string(winsNeeded - wins(player, stage)),
                   std::to_string(std::max(0LL, player.number("war-next-fight") - now()))};
  append(answer, rivalFields(call, player.text("user-id")));
  append(answer, rivalFields(call, player.text("war-rival")));
  return answer;
}

template <Stage stage> static Fields fight(Call& call) {
  const std::string notNow = "1";
  const WarMonth month;
  Player& player = enter(call, month);
  if (!isOpen(month, stage)) return {notNow};
  // No rival means that the fight is over or none was told. Who asks again because the answer was
  // lost gets the kept one of this stage. This must come before refusal, which would turn him away
  // after a defeat or the third win.
  if (!player.number("war-rival")) return player.answerTo("war-record", text(stage), {notNow});
  const bool isOfStageBefore = refusal(player, month, stage) != done;
  if (isOfStageBefore || now() < player.number("war-next-fight")) return {notNow};
  const combat::LineUp team = warLineUp(player);
  // Left before anything is booked, so an empty team costs him no defeat.
  if (team.cards.empty()) return {notNow};
  const auto result = combat::battle(player, {.kind = stage == Qualifiers ? combat::War : combat::NextWar,
                                              .red = team,
                                              .blue = {warLineUp(call.world->player(player.text("war-rival")))}});
  // Wins count for their stage alone, but a single defeat closes both. All is booked before the
  // answer goes out, so breaking off the display does not undo a defeat.
  if (result.won) player.change("war-wins").at(stage) = std::to_string(wins(player, stage) + 1);
  else player.set("war-lost", 1);
  player.add("war-fights", 1);
  player.set("war-rival", 0);
  player.set("war-next-fight", now() + month.row->number("pause"));
  const std::string redSide = "0";
  return player.keepAnswer("war-record", text(stage),
                           joined({done, player.text("war-fights"), redSide}, combat::inPieces(result.record)));
}

// The battle was booked when it was fought.
static Fields settle(Call& call) {
  // The number is the one that fight has told. An older one does not match, so a late message
  // cannot drop the record of a newer fight.
  const std::string unknown = "1";
  if (!call.player->number("war-fights") || call.field(0) != call.player->text("war-fights")) return {unknown};
  call.player->set("war-record", Fields());
  return {done};
}

// The finals.

static Fields tellPair(Call& call) {
  const std::string notNow = "1", notThere = "2", notKnown = "3", nobody = "4";
  const WarMonth month;
  const Player& player = enter(call, month);
  if (!month.row || month.day() < 1) return {notNow};
  const WarFinals finals(call, month);
  const std::string id = player.text("user-id");
  // Who has lost keeps seeing the pair of the day he lost; the others see today's, or that of the
  // last day once the finals are over.
  const int lost = finals.lostOn(id), day = lost > 0 ? lost : std::min(month.day(), WarMonth::days);
  if (lost < 0) return {notThere};
  for (auto& pair : finals.pairs(day)) {
    const int own = pair.memberOf(id);
    if (own < 0) continue;
    if (pair.members[1 - own].empty()) return {nobody};
    Fields answer = {done, std::to_string(WarFinals::Pair::enough - std::max(0, pair.wins(own)))};
    // The player himself comes first, then his rival, whichever place they hold in the pair.
    for (int member : {own, 1 - own}) {
      const Person person = call.world->person(pair.members[member]);
      append(answer, {person.name, std::to_string(pair.wins(member)), std::to_string(fansOf(call, person.id, day)),
                      std::to_string(warServerOf(call, person)), std::to_string(person.level), powerOf(call, person)});
      append(answer, guildOf(call, person));
      append(answer, heroesOf(call, person, Full));
    }
    return answer;
  }
  return {notKnown};
}

static int predictionsLeft(const Player& player, int day) {
  // Cut to three before subtracting, as sizes are unsigned and would wrap below zero: two backed
  // leave 1, three or more leave 0.
  return int(predictionsADay - std::min(backedOn(day, player).size(), predictionsADay));
}

static Fields tellPairs(Call& call) {
  const std::string notNow = "1";
  const WarMonth month;
  const Player& player = enter(call, month);
  const int day = std::atoi(call.field(1).c_str());
  // Past days can be looked at, coming ones not. A day that is no number becomes 0 and is refused
  // too.
  if (!month.row || day < 1 || day > std::min(month.day(), WarMonth::days)) return {notNow};
  const auto pairs = WarFinals(call, month).pairs(day);
  const Fields backed = backedOn(day, player);
  Fields answer = {done, std::to_string(day), std::to_string(predictionsLeft(player, day)),
                   std::to_string(backed.size())};
  append(answer, backed);
  answer.push_back(std::to_string(pairs.size()));
  for (std::size_t i = 0; i < pairs.size(); i++) {
    append(answer, {std::to_string(i + 1), "2"});
    for (int member : {0, 1}) {
      const Person person = call.world->person(pairs[i].members[member]);
      append(answer, {person.id, person.name, std::to_string(warServerOf(call, person)), powerOf(call, person),
                      std::to_string(fansOf(call, person.id, day)), std::to_string(pairs[i].wins(member))});
      append(answer, heroesOf(call, person, Full));
    }
  }
  return answer;
}

static Fields predict(Call& call) {
  const std::string refused = "1";
  const WarMonth month;
  Player& player = enter(call, month);
  const int day = std::atoi(call.field(1).c_str());
  const std::string id = call.field(2);
  // Only today's pairs can be predicted, and only until the fighting begins, so nobody backs a
  // result he has seen.
  if (!month.row || day != month.day() || day > WarMonth::days || now() >= month.fightBegins(day)) return {refused};
  if (predictionsLeft(player, day) == 0) return {refused};
  const auto pairs = WarFinals(call, month).pairs(day);
  const auto pair = std::ranges::find_if(pairs, [&](auto& one) { return one.memberOf(id) >= 0; });
  if (pair == pairs.end()) return {refused};
  // One prediction for each pair: who has backed either member can back neither the other nor the
  // same one again.
  for (auto& backed : backedOn(day, player))
    if (pair->memberOf(backed) >= 0) return {refused};
  append(player.change("war-predictions"), {std::to_string(day), id});
  return {done, id};
}

static Fields showFight(Call& call) {
  const std::string gone = "1";
  const WarMonth month;
  if (!month.row) return {gone};
  const auto number = [&](std::size_t field) { return std::atoi(call.field(field).c_str()); };
  // These fields go to WarFinals as they come, and one that is no number counts as 0. An empty
  // record means there is nothing to show.
  const std::string record = WarFinals(call, month).fight(number(1), number(2), number(3));
  if (record.empty()) return {gone};
  return joined({done}, combat::inPieces(record));
}

// Both stages share settle, since they keep their answer in the same "war-record" and count with
// the same "war-fights". The templates give each stage its own handler.
extern const Commands warCommands = {{431, signUp},
                                     {432, chooseTeam},
                                     {433, tellRival<Qualifiers>},
                                     {434, fight<Qualifiers>},
                                     {435, settle},
                                     {436, predict},
                                     {437, tellState},
                                     {438, listChampions},
                                     {439, tellPairs},
                                     {440, showFight},
                                     {441, chooseTeamBetweenFights},
                                     {442, tellWinner},
                                     {443, tellRival<Groups>},
                                     {444, fight<Groups>},
                                     {445, settle},
                                     {446, tellTeam},
                                     {447, tellPair},
                                     {448, tellTeam}};

} // namespace server
