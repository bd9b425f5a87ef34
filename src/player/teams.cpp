/*
 * Keeps the player's teams as the server tells them. A request method just sends its command; the
 * answer comes to the callback of the same number, which stores what it brings in teams_ or
 * teamOfMode_ and then posts a notice with the result. Heroes and pets come with answer 18, the
 * places in a battle with 216, so either may be the first to name a team. The getters read these
 * two stores, and the sums for strength and leadership are worked out from the player's cards at
 * the time of asking.
 */
#include "player/teams.h"

#include "engine/io/notices.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/prepaid.h"
#include "support/systems.h"

#include <algorithm>
#include <functional>

using Texts = std::vector<std::string>;

static const systems::Hook clean(systems::Clean::HeroTeams, WHeroTeamManager::cleanWHeroTeamManager);
static const systems::Hook load(systems::Load::HeroTeams,
                                [] { WHeroTeamManager::shareWHeroTeamManager()->requestTeamInfo(); });
// Answers 18 and 216 fill different fields of a team and both add a team that is not known yet, so
// neither request has to wait for the other.
static const systems::Hook loadPlaces(systems::Load::TeamPositions,
                                      [] { WHeroTeamManager::shareWHeroTeamManager()->requestTeamHeroPositions(); });

bool WHeroTeamManager::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{18, &WHeroTeamManager::protocolCallback18},
                                                                     {30, &WHeroTeamManager::protocolCallback30},
                                                                     {183, &WHeroTeamManager::protocolCallback183},
                                                                     {197, &WHeroTeamManager::protocolCallback197},
                                                                     {214, &WHeroTeamManager::protocolCallback214},
                                                                     {215, &WHeroTeamManager::protocolCallback215},
                                                                     {216, &WHeroTeamManager::protocolCallback216}});
  return true;
}

// Requests.

static void ask(int command, const Fields& fields) {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(command, fields, 5000);
}

void WHeroTeamManager::requestTeamInfo() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(18); }
void WHeroTeamManager::requestTeamHeroPositions() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(216); }
void WHeroTeamManager::changeTeamHeros(const Fields& teamAndHeroes) { ask(30, teamAndHeroes); }
void WHeroTeamManager::changeTeamPets(const Fields& teamAndPets) { ask(197, teamAndPets); }
void WHeroTeamManager::changeGameModeTeamId(tGameMode mode, int id) { ask(214, {int(mode), id}); }
void WHeroTeamManager::changeTeamHeroPositions(const Fields& places) { ask(215, places); }
void WHeroTeamManager::openSlot(SlotKind kind, int index) { ask(183, {int(kind), index}); }

// Answers.

// Here -1 stands for a failure. A success brings fields up to the last one that is named.
static int resultOf(bool failed, const Fields& answer, int last) {
  // Fields::failed becomes -1 here, so that the callbacks can test for 0 and put the same number
  // into their notice.
  const int result = answer.result(failed, last);
  return result == Fields::failed ? -1 : result;
}

static void tell(const char* notice, int result) { eng::notices::post(notice, eng::list({result})); }

// The teams of three kinds of battle, then each team: id, strength, leadership, how many heroes, these, and two pets.
void WHeroTeamManager::protocolCallback18(bool failed, const Fields& answer) {
  // The teams are first collected in told and stored after the whole answer has been read. One
  // broken team sets result to -1, which ends the loop and leaves the old teams as they were. An
  // answer without teams, which ends at field 3, is still a success.
  int result = resultOf(failed, answer, 3);
  std::vector<WTeamInfoModel> told;
  for (int at = 4; result == 0 && answer.has(at);) {
    // With at = 4 and three heroes, field 7 holds the 3, the heroes are fields 8 to 10, the pets
    // 11 and 12, and the next team begins at 13.
    const int heroes = answer.num(at + 3), pets = at + 4 + heroes;
    // The count comes from the answer, so it is tested before it is used. A negative one would
    // move at too little or backwards: with -6 it would stay where it is and the loop would not
    // end.
    if (heroes < 0 || heroes > answer.count() || !answer.has(pets + 1)) result = -1;
    else told.push_back({answer.num(at), answer.counted(at + 3), {answer.text(pets), answer.text(pets + 1)}, {}});
    at = pets + 2;
  }
  if (result == 0) {
    // The values 0, 1 and 2 of these modes pick fields 1, 2 and 3, so the order in tGameMode must
    // stay as it is.
    for (tGameMode mode : {StageMode, PvpMode, BossMode}) teamOfMode_[mode] = answer.num(1 + mode);
    // These three have no field of their own and take the team of StageMode.
    for (tGameMode mode : {FairylandMode, GuildMode, FriendMode}) teamOfMode_[mode] = answer.num(1);
    for (auto& team : told) {
      // The queue of a known team is kept, since it comes with answer 216. Teams that the answer
      // does not name stay, too.
      auto& known = findOrAdd(team.id);
      known.heroes = std::move(team.heroes);
      known.pets = std::move(team.pets);
    }
  }
  tell("W_Recieve_TeamHero_Notification", result);
}

// The places in a battle change with the heroes.
void WHeroTeamManager::protocolCallback30(bool failed, const Fields& answer) {
  const int result = resultOf(failed, answer, 3);
  // A team that is not known is not added: nothing is stored and no places are asked for, yet the
  // notice still goes out with 0.
  auto* team = result == 0 ? find(answer.num(1)) : nullptr;
  if (team) {
    team->heroes = answer.rest(4).texts();
    requestTeamHeroPositions();
  }
  tell("W_Change_TeamHero_Notification", result);
}

// Of a success: the currency, what it cost, and the kind of place.
void WHeroTeamManager::protocolCallback183(bool failed, const Fields& answer) {
  // Just the result has to be there, so the fields of the payment are tested on their own before
  // they are read.
  const int result = resultOf(failed, answer, 0);
  if (result == 0 && answer.has(2)) {
    payWith(answer.num(1), answer.num64(2));
    // Whether a place for a pet is locked stands in the pets of the teams, so these are fetched
    // anew.
    if (answer.has(4) && answer.num(3) == PetSlot) requestTeamInfo();
  }
  auto told = eng::list({result});
  // A refusal hands on its fields as well. After a failure the list holds -1 alone.
  for (int i = 1; result >= 0 && answer.has(i); i++) told->add(answer.text(i));
  eng::notices::post("W_Open_Slot_Notification", told);
}

void WHeroTeamManager::protocolCallback197(bool failed, const Fields& answer) {
  const int result = resultOf(failed, answer, 3);
  // Unlike answer 30, this one adds a team that is not known yet; its heroes and places stay empty
  // until their answers come.
  if (result == 0) findOrAdd(answer.num(1)).pets = answer.rest(2).texts();
  tell("W_Change_TeamPet_Notification", result);
}

// The team then fights in every kind of battle.
void WHeroTeamManager::protocolCallback214(bool failed, const Fields& answer) {
  const int result = resultOf(failed, answer, 2);
  // Changes the modes that answer 18 has entered. Before that answer the map is empty and nothing
  // is stored.
  if (result == 0)
    for (auto& [mode, team] : teamOfMode_) team = answer.num(2);
  tell("W_Change_TeamId_Notification", result);
}

static constexpr int places = 6;

void WHeroTeamManager::protocolCallback215(bool failed, const Fields& answer) {
  // Field 1 is the team and fields 2 to 7 are its places. Asking for all seven makes sure that
  // there is a first group to take below.
  const int result = resultOf(failed, answer, 1 + places);
  if (auto* team = result == 0 ? find(answer.num(1)) : nullptr) team->queue = answer.groups(2, places)[0].texts();
  tell("W_Change_TeamHero_Position_Notification", result);
}

void WHeroTeamManager::protocolCallback216(bool failed, const Fields& answer) {
  int result = resultOf(failed, answer, 0);
  // After the result each team takes seven fields. Two teams make 15 fields, and 14 % 7 is 0; with
  // 17 fields 2 are left over, and nothing is stored. The result alone also passes and changes no
  // team.
  if (result == 0 && (answer.count() - 1) % (1 + places) != 0) result = -1; // cut short
  if (result == 0)
    for (auto& team : answer.groups(1, 1 + places)) findOrAdd(team.num(0)).queue = team.rest(1).texts();
  tell("W_Recieve_TeamHero_Position_Notification", result);
}

// Stores the places without a request or a notice; a team that is not known is left out.
void WHeroTeamManager::keepPlaces(int team, Texts places) {
  if (auto* known = find(team)) known->queue = std::move(places);
}

// Teams.

WTeamInfoModel* WHeroTeamManager::find(int id) {
  // The pointer leads into teams_ and holds until a team is added, which may move the others.
  // Don't keep it across a call of findOrAdd().
  auto team = std::find_if(teams_.begin(), teams_.end(), [&](auto& team) { return team.id == id; });
  return team == teams_.end() ? nullptr : &*team;
}

WTeamInfoModel& WHeroTeamManager::findOrAdd(int id) {
  auto* team = find(id);
  return team ? *team : teams_.emplace_back(WTeamInfoModel{id, {}, {}, {}});
}

int WHeroTeamManager::getTeamId(tGameMode mode) const {
  // Looks the mode up without adding it, so asking leaves no entry behind.
  auto id = teamOfMode_.find(mode);
  return id == teamOfMode_.end() ? 0 : id->second;
}

const WTeamInfoModel& WHeroTeamManager::getTeamById(int id) const {
  // Static, so that the reference outlives the call.
  static const WTeamInfoModel none;
  const auto* team = const_cast<WHeroTeamManager*>(this)->find(id);
  return team ? *team : none;
}

Texts WHeroTeamManager::getAllTeamHeros() const {
  Texts all;
  // Keeps the order of first sight: teams with a, b and b, c give a, b, c.
  for (auto& team : teams_)
    for (auto& hero : team.heroes)
      if (std::find(all.begin(), all.end(), hero) == all.end()) all.push_back(hero);
  return all;
}

Texts WHeroTeamManager::getTeamHeroQueneWithoutEmployByGameModeId(tGameMode mode) const {
  auto isOwn = [](const std::string& id) {
    return KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(id) != nullptr;
  };
  // A copy, so the moves below leave the stored places alone.
  Texts queue = getTeam(mode).queue;
  // Both back() and pop_back() need at least one element.
  if (queue.empty()) return queue;
  auto free = std::find_if_not(queue.begin(), queue.end(), isOwn);
  // This has to come before the last place is dropped. With own heroes 11, 0, 12, 13, 14, 15 the
  // 15 moves into the second place: 11, 15, 12, 13, 14. A hired hero in the last place is not
  // moved and goes with it. If the first five are taken, an own hero in the sixth is dropped, too.
  if (free != queue.end() && isOwn(queue.back())) *free = queue.back();
  queue.pop_back();
  // Hired heroes, and those that the player has no more.
  std::replace_if(queue.begin(), queue.end(), std::not_fn(isOwn), std::string("0"));
  return queue;
}

// An id without a card is passed over, so the list may be shorter than team.heroes, and the sums
// below leave such heroes out.
std::vector<KCardInfoModel*> WHeroTeamManager::cardsOf(const WTeamInfoModel& team) {
  std::vector<KCardInfoModel*> cards;
  for (auto& id : team.heroes)
    if (auto* card = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(id)) cards.push_back(card);
  return cards;
}

int WHeroTeamManager::getTeamLeaderShip(const WTeamInfoModel& team) {
  int all = 0;
  for (auto* card : cardsOf(team)) all += card->getCardModelImperiumNeed();
  return all;
}

// Each hero counts in whole points.
int WHeroTeamManager::getTeamStrength(const WTeamInfoModel& team) {
  int all = 0;
  // Cut for each card before adding: 10.6 and 20.7 give 30, not 31.
  for (auto* card : cardsOf(team)) all += int(card->getCardModelTotalIntegratedSub());
  return all;
}
