// The war between servers, in its main states.
#include "war/screens.h"

#include "engine/core/clock.h"
#include "navigation/screens.h"
#include "page.h"
#include "player/user.h"

using namespace eng;

// The name doubles as the GUID, so two members made with the same name count as the same person
// wherever GUIDs are compared.
static Ref<UMSWMemberModel> member(const char* name, int wins) {
  auto member = make<UMSWMemberModel>();
  member->setGUID(name);
  member->setMemberName(name);
  member->setServerName("Dawn Harbour");
  member->setGuildName("Lions of the North");
  member->setSession(12);
  member->setLevel(62);
  member->setFightValue(10420);
  member->setForecastCount(215);
  member->setWinFight(wins);
  CardList heroes;
  for (int hero : {1031223, 1028125, 1041236, 1002114, 1006115}) heroes.push_back(make<KCardInfoModel>(hero, 90000));
  member->setCardInfoArray(heroes);
  return member;
}

// The war at a moment of January 2027, by its own clock.
static UMultiSWarManager* at(int day, int hour, int minute = 0) {
  // Midnight of 1 January 2027 at UTC+8, which is 16:00 UTC on the day before.
  constexpr int64_t january = 1798732800;
  auto* user = KUserInformationModel::shareKUserInformationModel();
  const int ahead = user->getDeltaTime();
  // For at(17, 11, 15) this adds 16 days, 11 hours and 15 minutes, or 1422900 seconds, to the
  // start of the month.
  const int64_t now = january + (day - 1) * 86400 + hour * 3600 + minute * 60;
  UMultiSWarManager::cleanMultiSWarManager();
  // Device time less this difference gives `now`. The old manager is dropped first, so that the
  // next call makes a new one while the shifted clock is in force; then the user's own difference
  // is put back for the pages that follow.
  user->setDeltaTime(int(KUserInformationModel::deviceTime() - now));
  auto* war = UMultiSWarManager::shareMultiSWarManager();
  user->setDeltaTime(ahead);
  war->setMainMember(member("Alexandrina", 0));
  war->setmyMember(member("Alba", 2));
  war->lastPairs = {.day = 2, .forecastsLeft = 2, .pairs = {}};
  const std::pair<int, int> wins[] = {{2, 3}, {-1, 3}, {3, 0}, {1, 1}};
  for (auto [upper, lower] : wins)
    war->lastPairs.pairs.push_back({{member("Alexandrina the Magnificent", upper), member("Ben", lower)}, -1});
  // The pairs are made with -1 here, so only the first one carries a forecast of the player.
  war->lastPairs.pairs[0].myForecast = 1;
  return war;
}

// The comma runs at() first and drops its result; the page is what warHome() returns. The state
// has to stand before the screen is built.
static Page signUp("war 1 sign-up", [] { return at(2, 10), warHome(); });
static Page noChampion("war 2 no champion", [] {
  // Must follow at(), which sets a main member each time.
  at(12, 10)->setMainMember(nullptr);
  return warHome();
});
static Page finals("war 3 finals", [] {
  at(17, 11, 15)->setPlayerState(Fighting);
  return warHome();
});
static Page fight("war 4 fight", [] { return at(12, 10), warFight(2, member("Ben", 0)); });
static Page pair("war 5 pair", [] { return at(17, 14, 45), warFight(2, member("Ben", 1)); });
static Page team("war 6 team", [] {
  at(2, 10);
  std::vector<std::string> heroes;
  for (auto& hero : KCardSystem::shareKCardSystem()->getCardInfoModelList()) heroes.push_back(hero->getCardId());
  // Always five places: two cards would give two ids and three times "0", and seven cards would be
  // cut to five.
  heroes.resize(5, "0");
  return warFormation(heroes, {"0", "-1"});
});
static Page days("war 7 days", [] { return at(21, 10), warDays(); });
static Page open("war 8 predictions", [] { return at(17, 10), warPairs(); });
static Page closed("war 9 pairs", [] { return at(18, 10), warPairs(); });
// This page and the next two do not call at(), so they take the war as they find it.
static Page replays("war 10 replays", [] { return warReplays(2, 1, 3); });
static Page champions("war 11 champions", [] { return warChampions(); });
static Page rewards("war 12 rewards", [] { return warRewards(); });
static Page row("war 13 row", [](Scene* scene) {
  keepSheets();
  at(12, 10);
  put(scene, screen("UPvpMultiSWarCell"), {.at = scene->middle()});
});
