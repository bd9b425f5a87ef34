// The war between servers as the player meets it; the test answers what the screens ask.
#include "battle/replay/hooks.h"
#include "battle/replay/record.h"
#include "battle/replay/scene.h"
#include "data/props.h"
#include "data/texts.h"
#include "engine/core/clock.h"
#include "engine/io/notices.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "player/hooks.h"
#include "ui/champion.h"
#include "war/screens.h"

using namespace eng;
using testing::ElementsAre;

namespace {

// Made before any test runs, so the screen is known by its name and an empty layer stands in its
// place.
const screens::Row duels("RPvpInter", [] { return make<Layer>(); }); // below the war after each battle

// The war runs on a clock that only the tests move: rig.step plays frames, but the time stays
// where at() or an addition to clock has put it. Questions without an answer stay open unless a
// test sets silence otherwise.
struct War : MainScene, StandIn {
  War() : StandIn(Waits) {
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(60);
    // Kept in seconds here and handed out in milliseconds. The function holds this fixture, so the
    // destructor has to take it back before the object is gone.
    setClock([this] { return clock * 1000; });
    at(202701, 2, 10 * 3600);
  }
  ~War() override {
    battleHooks = {};
    setClock(nullptr);
  }

  // By the clock of the war, whose device may be wrong.
  void at(int month, int day, int second, int64_t deviceAhead = 0) {
    using namespace std::chrono;
    const sys_days date(year(month / 100) / (month % 100) / day);
    // The days of the war begin at midnight eight hours east of UTC. Day 2 at 10:00 is therefore
    // 02:00 UTC, and second 0 of day 1 still belongs to the last day of the month before in UTC.
    const int64_t server = duration_cast<seconds>(date.time_since_epoch()).count() + second - 8 * 3600;
    clock = server + deviceAhead;
    KUserInformationModel::shareKUserInformationModel()->setServerTime(server);
    // The difference is device minus server, positive when the device is ahead. The largest one
    // used, twelve years or 378432000 seconds, still fits an int.
    KUserInformationModel::shareKUserInformationModel()->setDeltaTime(int(deviceAhead));
    war()->gainServerTime(server);
    rig.step(1.1); // and it hears of it
  }
  static UMultiSWarManager* war() { return UMultiSWarManager::shareMultiSWarManager(); }
  // The count goes first, then sixteen fields for each hero, so two heroes make 33 fields. The ids
  // run from card-0, which lets a test own the same cards.
  static Fields heroes(int count) {
    Fields told{count};
    for (int i = 0; i < count; i++)
      add(told, {fmt("card-%d", i), 1031221, 0, 1, 600, 20, 100021, 0, 0, 0, 130004, 0, 0, 0, 0, 0});
    return told;
  }
  // needWin is how many victories are still missing, pause the seconds until the next fight may
  // begin. The rivals have teams of different size, so a reader that assumes a fixed length loses
  // its place at Ben.
  static Fields rivals(int needWin, int pause) {
    Fields answer{0, needWin, pause};
    add(answer, {"Alba", 1, 40, 980, 0, "0"});
    add(answer, heroes(2));
    add(answer, {"Ben", 2, 41, 990, 7, "Lions"});
    add(answer, heroes(3));
    return answer;
  }
  // Alba is always first and has the given wins, the opponent has none. The second field is what
  // is missing to three: 3 wins send 0, no wins send 3.
  static Fields pairOf(const char* opponent, int wins) { // of the player's own ones
    Fields answer{0, 3 - wins};
    for (auto [name, won] : {std::pair{"Alba", wins}, {opponent, 0}}) {
      add(answer, {name, won, 12, 1, 40, 980, 0, "0"});
      add(answer, heroes(2));
    }
    return answer;
  }
  // Each entry of wins makes one pair. Members are named by pair and place, the pair from 1 and
  // the place from 0, so "2-1" is the lower one of the second pair. Without a backed member only
  // the flag 0 is sent, and no name follows.
  static Fields pairs(int day, int left, std::initializer_list<std::pair<int, int>> wins,
                      const char* backed = nullptr) {
    Fields answer{0, day, left, backed ? 1 : 0};
    if (backed) answer.add(backed);
    answer.add(int(wins.size()));
    int number = 0;
    for (auto [upper, lower] : wins) {
      add(answer, {++number, 2});
      for (int member : {0, 1}) {
        add(answer, {fmt("%d-%d", number, member), member ? "Lower" : "Upper", 1, 990, 20, member ? lower : upper});
        add(answer, heroes(1));
      }
    }
    return answer;
  }

  int64_t clock = 0;
};

constexpr int hour = 3600;

} // namespace

TEST_F(War, KnowsItsMonth) {
  // Seconds count from midnight: 42000 is 11:40, which leaves 1200 until the first fight at 12:00,
  // and 43500 is 12:05, 1500 before the fight ends at 12:30. finalDay is 1 on the 16th, rises to 6
  // and stays there until the month is over.
  const struct {
    int month, day, second;
    EMSW_Time_State state;
    int left, round, finalDay;
  } cases[] = {
      {202701, 1, 0, SignUp, 9 * 24 * hour, 0, 0},
      {202612, 31, 24 * hour - 1, DayOver, 0, 0, 6},
      {202701, 9, 24 * hour - 1, SignUp, 1, 0, 0},
      {202701, 10, 0, SignUpOver, 12 * hour, 0, 0},
      {202701, 10, 12 * hour, Qualifiers, 108 * hour, 0, 0},
      {202701, 15, 9 * hour, Qualifiers, 0, 0, 0}, // until the group stage begins
      {202701, 15, 10 * hour, GroupStage, 14 * hour, 0, 0},
      {202701, 16, 10 * hour, BetweenFights, 0, -1, 1},
      {202701, 16, 42000, BetweenFights, 1200, 1, 1},
      {202701, 16, 43200, BetweenFights, 0, 1, 1}, // the very second
      {202701, 16, 43500, FightOn, 1500, 2, 1},
      {202701, 16, 45000, FightOn, 0, 2, 1},
      {202701, 16, 45600, BetweenFights, 1200, 2, 1},
      {202701, 17, 57700, FightOn, 1700, 0, 2},
      {202701, 17, 60000, DayOver, 0, 0, 2},
      {202702, 28, 60000, DayOver, 0, 0, 6},
      {202803, 1, 0, SignUp, 9 * 24 * hour, 0, 0},
      {203901, 5, 0, BeforeSignUp, 0, 0, 0}, // a month without war
  };
  // Each case is told four times: by a device that is right, 100 seconds ahead, twelve years
  // behind and a little over nine years ahead. The answers must be the same, because only the
  // server's time counts.
  for (auto& one : cases)
    for (int64_t ahead : {0LL, 100LL, -12LL * 365 * 86400, 9LL * 365 * 86400 + 1}) {
      at(one.month, one.day, one.second, ahead);
      const auto told = fmt("%d, day %d, second %d", one.month, one.day, one.second);
      EXPECT_EQ(war()->refreshTimeState(), one.state) << told;
      EXPECT_EQ(war()->getRemainTime(), one.left) << told;
      EXPECT_EQ(war()->getNextFight3Round(), one.round) << told;
      EXPECT_EQ(war()->getMyForecastCount(), one.finalDay) << told;
      EXPECT_EQ(war()->getSessionKey(), one.month) << told;
    }
  // The 17th is the second day of the finals, and only the pairs of the running day can be backed.
  at(202701, 17, 10 * hour);
  EXPECT_FALSE(war()->isCanForecast(1));
  EXPECT_TRUE(war()->isCanForecast(2));
  EXPECT_FALSE(war()->isCanForecast(3));
  // A long month, a February of 28 days, the one of 2028 with 29, and the turn of the year.
  for (auto [month, day, next] : {std::array{202701, 31, 1}, {202702, 28, 1}, {202802, 28, 29}, {202612, 31, 1}}) {
    at(month, day, 0);
    EXPECT_EQ(war()->dayAfter(), next);
  }
}

// What the main screen offers, and what a tap on it does.
TEST_F(War, OffersWhatCanBeDone) {
  // An empty told is not checked, asks 0 means that nothing is sent, and an empty alert that none
  // is looked for. The numbers follow from the clock: from day 2 to the end of sign-up on day 10
  // are 8 days, and at 42000 the first fight is 20 minutes and 0 seconds away.
  const struct {
    int day, second;
    EMSW_Player_State player;
    const char* button;
    std::string told;
    int asks;
    std::string alert;
  } cases[] = {
      {2, 0, NotJoined, "msw_signup", words("B-727"), 431, ""},
      {2, 0, Joined, "msw_formation", words("B-736", words("A-173", 8)), 446, ""},
      {2, 0, Out, "msw_signup", "", 0, words("B-712")},
      {10, 0, Joined, "msw_btn_lab_fight1", words("B-737", words("B-733", 12)), 0, words("B-753", 10, 12)},
      {10, 0, NotJoined, "msw_btn_lab_fight1", words("B-737", words("B-733", 12)), 0, words("B-752")},
      {12, 0, Joined, "msw_btn_lab_fight1", words("B-738", words("A-173", 3)), 433, ""},
      {12, 0, Out, "msw_btn_lab_fight1", words("B-738", words("A-173", 3)), 0, words("B-754")},
      {15, 12 * hour, Qualified, "msw_btn_lab_fight2", words("B-739", words("B-733", 12)), 443, ""},
      {17, 9 * hour, Fighting, "msw_btn_lab_fight3", words("B-731", 12), 447, ""},
      {17, 42000, Fighting, "msw_btn_lab_fight3", words("B-741", 1, 20, 0), 447, ""},
      {17, 60000, Qualified, "msw_btn_lab_fight3", words("B-730", 16, 8, 12), 447, ""},
      {20, 60000, Qualified, "msw_btn_lab_fight3", words("B-729", 12), 447, ""},
      {21, 9 * hour, Out, "msw_finals_btn_menu_lab", words("B-792", 12), 0, words("B-754")},
      {21, 60000, Qualified, "msw_finals_btn_menu_lab", words("B-728"), 447, ""},
      {25, 9 * hour, Out, "msw_finals_btn_menu_lab", words("B-778"), 0, words("B-754")},
  };
  for (auto& one : cases) {
    at(202701, one.day, one.second);
    war()->setPlayerState(one.player);
    open(make<Layer>());
    open(warHome());
    const auto told = fmt("day %d, state %d", one.day, one.player);
    ASSERT_TRUE(rig.shown(one.button)) << told;
    EXPECT_TRUE(one.told.empty() || rig.shown(one.told)) << told << ": " << one.told;
    // Opening the screen may ask something itself; only what the tap sends should count.
    asked.clear();
    tap(one.button);
    EXPECT_EQ(asked.empty() ? 0 : asked[0], one.asks) << told;
    if (one.alert.empty()) continue;
    EXPECT_TRUE(rig.shown(one.alert)) << told;
    // Closes the alert, so that it does not lie over the screen of the next case.
    tap("OK");
  }
}

TEST_F(War, GoesOnWhileItsScreenIsOpen) {
  at(202701, 9, 24 * hour - 3);
  war()->setPlayerState(Joined);
  open(warHome());
  EXPECT_TRUE(rig.shown("msw_formation"));
  // From three seconds before midnight to one second after it: sign-up ends while the screen is
  // open, and the button has to change without a tap.
  clock += 4;
  rig.step(1.1);
  EXPECT_TRUE(rig.shown("msw_btn_lab_fight1"));

  // With a new day of the finals, whoever has won fights again, and the server is asked how the war stands.
  at(202701, 16, 24 * hour - 2);
  rig.step(1.1);
  war()->setPlayerState(Qualified);
  asked.clear();
  // Set before the clock passes midnight, as the question is sent by the war itself on the new
  // day. The answer turns the winner of yesterday into a fighter again and brings his opponent.
  answers[437] = {0, int(Fighting), 0, 3, "Ben", 1, 60, 9000, 7, "Lions", 1, 1031221, 0, 90};
  clock += 4;
  rig.step(1.1);
  EXPECT_THAT(asked, ElementsAre(437));
  EXPECT_EQ(war()->getPlayerState(), Fighting);
  EXPECT_TRUE(rig.shown("Ben"));
  // The fourth field announces more, but the answer breaks off. It must be dropped as a whole: the
  // state in its second field is not taken over either, and he goes on fighting.
  answers[437] = {0, int(Out), 2, 4, "cut off"};
  war()->request437(false);
  EXPECT_EQ(war()->getPlayerState(), Fighting);

  // After a fight, too, and when the next month's war begins.
  at(202701, 17, 59400 - 1);
  answers[437] = {0, int(Out), 2, 0};
  asked.clear();
  // The last fight of the day ends at 59400, which is 16:30; this goes from one second before it
  // to three after.
  clock += 4;
  rig.step(1.1);
  EXPECT_TRUE(rig.shown(words("B-731", 12)));
  at(202701, 31, 24 * hour - 2);
  answers[437] = {0, int(NotJoined), 0, 0};
  clock += 4;
  rig.step(1.1);
  EXPECT_TRUE(rig.shown(words("B-727")));

  // A month later he has to sign up again, also when only the server's clock was put on.
  war()->changePlayerState(Joined);
  EXPECT_TRUE(rig.shown("msw_formation"));
  // The device stood two seconds into February and now stands at ten, while the server is already
  // in March. A war that went by the device alone would notice only eight seconds and keep him
  // signed up.
  at(202703, 1, 10, -28LL * 24 * hour);
  EXPECT_TRUE(rig.shown(words("B-727")));
}

TEST_F(War, LeadsFromFightToFight) {
  at(202701, 12, 0);
  open(make<Layer>());
  answers[433] = rivals(2, 0);
  war()->request433(true);
  rig.settle();
  EXPECT_TRUE(rig.shown(words("B-759", 2)));
  EXPECT_TRUE(rig.shown("Ben"));
  tap("btn_1_battlefield_normal");
  EXPECT_EQ(asked.back(), 434);

  // After a victory the next rival is there, but has to wait.
  war()->setFightWin(true);
  // Has to be there before 435 is sent, because a counted victory leads straight to the list of
  // rivals.
  answers[433] = rivals(1, 125);
  answers[435] = {0};
  war()->request435(1);
  rig.settle();
  EXPECT_TRUE(rig.shown(words("B-759", 1)));
  // 125 seconds are 2:05; the last digit is left out of what is looked for.
  EXPECT_TRUE(rig.shown("Next fight in 2:0"));
  asked.clear();
  tap("btn_1_battlefield_normal");
  EXPECT_TRUE(asked.empty());
  // One second more than the pause, after which the same button works again.
  clock += 126;
  rig.step(1.1);
  tap("btn_1_battlefield_normal");
  EXPECT_EQ(asked.back(), 434);

  // Two victories were needed at first and one after the last fight, so this one brings no new
  // rival but the message that he is qualified.
  war()->request435(2);
  rig.settle();
  EXPECT_TRUE(rig.shown(words("B-724")));
  EXPECT_EQ(war()->getPlayerState(), Qualified);
  tap("OK");
  // The result is set before the way back is taken, since goBackFight decides by it: the same way
  // that leads on after a victory puts him out here.
  war()->setFightWin(false);
  war()->goBackFight(UMultiSWarManager::FromGroupStage);
  rig.settle();
  EXPECT_TRUE(rig.shown(words("B-716")));
  EXPECT_EQ(war()->getPlayerState(), Out);

  // What the server does not count leads home; without an answer, the battle asks again.
  tap("OK");
  for (int command : {435, 445}) {
    // Going home in the round before may have put another main scene on the stage, so it is
    // fetched anew.
    main = LTabBarController::shareLTabBarController();
    open(make<Layer>());
    answers[command] = {1};
    if (command == 435) war()->request435(3);
    else YNetManager::shareYNetManager()->sendDataAndTestTimeout(445, {3});
    rig.settle();
    EXPECT_TRUE(rig.shown(words("B-712")));
    // Holding the battle keeps its memory in use. Otherwise a new scene could be made at the same
    // address, and the comparison below would fail by chance.
    const Ref<Node> battle = stage().running();
    tap("OK");
    EXPECT_NE(stage().running(), battle.get());
  }

  const int before = int(asked.size());
  // Alba's fields stop after the second one and no heroes follow. The question itself is the only
  // one sent, so the count rises by exactly one.
  answers[433] = Fields({"0", "1", "0", "Alba", "1"});
  war()->request433(true); // an answer that was cut off opens nothing
  EXPECT_EQ(int(asked.size()), before + 1);
}

TEST_F(War, MeetsTheNextOpponentOnAnOpenScreen) {
  at(202701, 17, 60000); // the day's fights are over
  open(make<Layer>());
  answers[437] = {0, int(Fighting), 0, 0};
  // With three wins for Alba and none for Ben this fight is decided, so a new opponent is to come
  // with the next day.
  answers[447] = pairOf("Ben", 3);
  war()->request447();
  rig.settle();
  tap("OK");
  EXPECT_TRUE(rig.shown("msw_32_16"));
  answers[447] = pairOf("Cid", 0);
  // Twelve hours after 16:40 it is 4:40 on the 18th. The open screen has to ask again by itself
  // and move on to the next round's title.
  clock += 12 * hour;
  rig.step(1.1);
  EXPECT_TRUE(rig.shown("Cid"));
  EXPECT_FALSE(rig.shown("Ben"));
  EXPECT_TRUE(rig.shown("msw_16_8"));

  // Also after a lost answer; and when there is nobody left, it closes.
  answers[447] = pairOf("Dora", 0);
  systems::Hook<systems::Load>::run(systems::Load::War, systems::Load::War);
  EXPECT_TRUE(rig.shown("Dora"));
  // Anything but a leading 0 carries no pair, so the screen has nothing left to show.
  answers[447] = {4};
  systems::Hook<systems::Load>::run(systems::Load::War, systems::Load::War);
  rig.settle();
  EXPECT_FALSE(rig.shown("msw_promotion_title"));
}

TEST_F(War, ChangesItsTeamBetweenFights) {
  at(202701, 17, 42000);
  open(make<Layer>());
  // The same ids as in heroes(), so that the player's own cards match the team the server tells
  // of.
  for (const char* id : {"card-0", "card-1"})
    KCardSystem::shareKCardSystem()->addCardInfoModelToList(make<KCardInfoModel>(id, 1031221, 600));
  answers[447] = pairOf("Ben", 0);
  war()->request447();
  rig.settle();
  EXPECT_TRUE(rig.shown(words("B-785", 980)));
  answers[441] = {0};
  // The server gave 980 for two heroes, so one alone is worth half, 490. The player's own cards
  // count 600 each and would give 1200 and 600, which must not be shown.
  for (auto [second, power] : {std::pair{"card-1", 980}, {"0", 490}}) {
    war()->request441({"card-0", second, "0", "0", "0", "0", "-1"});
    EXPECT_EQ(war()->getmyMember()->getFightValue(), power) << "by the measure of the server";
    rig.settle();
    tap("OK");
  }
  EXPECT_TRUE(rig.shown(words("B-785", 490)));
  // The team was passed with card-0 in front, so the request puts a field of its own before it.
  EXPECT_EQ(requests[441].text(0), "0");
}

TEST_F(War, ABattleWhoseEndIsNotAnsweredSaysSo) {
  silence = Fails;
  for (int command : {435, 445}) {
    // The message has to appear over a running battle, so each command gets a new one.
    stage().replace(make<BattleScene>(make<BattleInitInfo>(BattleRecord(ReplayBattle).wave().bytes)));
    rig.step(.1, 5);
    if (command == 435) war()->request435(1);
    else YNetManager::shareYNetManager()->sendDataAndTestTimeout(command, {1});
    EXPECT_TRUE(blinks(rig, "X-054")) << command;
  }
}

TEST_F(War, BacksOneOfEachPair) {
  at(202701, 17, 10 * hour);
  // Two forecasts are left, and one member is already backed: "2-1", the lower one of the second
  // pair.
  answers[439] = pairs(2, 2, {{0, 0}, {0, 0}}, "2-1");
  open(warDays());
  tap("msw_round_32_16_2");
  EXPECT_EQ(requests[439].texts(), (std::vector<std::string>{"0", "2"}));
  // myForecast is the place of the backed member, 0 or 1, and -1 where nobody is backed.
  EXPECT_EQ(war()->lastPairs.pairs[1].myForecast, 1);
  EXPECT_EQ(war()->lastPairs.pairs[0].myForecast, -1);
  EXPECT_TRUE(rig.shown(words("B-756", 2)));
  // A refused forecast must not use one up, which the next, accepted one shows: the count goes
  // from 2 to 1 and not to 0.
  answers[436] = {1};
  tap("msw_menu_forecast.png");
  EXPECT_TRUE(rig.shown(words("B-717")));
  tap("OK");
  answers[436] = {0, "1-1"};
  tap("msw_menu_forecast.png");
  EXPECT_TRUE(rig.shown(words("B-756", 1)));
  // pairs() gives each member 20, and his own forecast makes it 21.
  EXPECT_TRUE(rig.shown(words("B-758", 21)));
  // One forecast is still left, but both pairs are backed, and each can be backed only once.
  EXPECT_FALSE(rig.shown("msw_menu_forecast.png"));
}

TEST_F(War, ShowsFightsThatAreOver) {
  at(202701, 18, 10 * hour);
  // One win against three makes four fights, so there is a fourth to replay but no fifth.
  answers[439] = pairs(2, 0, {{1, 3}});
  open(warHome());
  war()->request439(2, true);
  rig.settle();
  EXPECT_TRUE(rig.shown("msw_win_word"));
  tap("btn_replay_normal");
  tap("msw_round_5_1");
  EXPECT_FALSE(requests.contains(440)) << "it was never fought";
  tap("msw_round_4.png");
  // After the leading 0 come the day, the number of the pair, which starts at 1, and the fight.
  EXPECT_EQ(requests[440].texts(), (std::vector<std::string>{"0", "2", "1", "4"}));
  war()->goBackFight(UMultiSWarManager::FromReplay);
  rig.settle();
  EXPECT_TRUE(rig.shown("msw_win_word"));

  // Who is there while they are fought sees how they end.
  at(202701, 18, 43500);
  // At 12:05 it stands one to nothing. Three wins decide a pair, so no winner may be marked yet.
  answers[439] = pairs(2, 0, {{1, 0}});
  war()->request439(2, true);
  rig.settle();
  // The new result waits at the server and must stay unseen until the fights are over; at 45600,
  // ten minutes after their end, the open screen has fetched it.
  answers[439] = pairs(2, 0, {{3, 0}});
  EXPECT_FALSE(rig.shown("msw_win_word"));
  at(202701, 18, 45600);
  EXPECT_TRUE(rig.shown("msw_win_word"));

  // A -1 in place of the wins means that he gave up. The other wins without three victories, and
  // there is nothing to replay.
  answers[439] = pairs(2, 0, {{-1, 1}});
  war()->request439(2, true);
  rig.settle();
  EXPECT_TRUE(rig.shown("msw_giveup_word"));
  EXPECT_TRUE(rig.shown("msw_win_word"));
  EXPECT_FALSE(rig.shown("btn_replay_normal"));
}

TEST_F(War, MarksItsWinnerEverywhere) {
  systems::Hook<systems::Launch>::run();
  answers[442] = {0, "7", "8"};
  war()->request442();
  EXPECT_TRUE(isMultiSWarWinner("7"));
  EXPECT_FALSE(isMultiSWarWinner("9"));
  // The new list takes the place of the old one instead of being added to it, so "7" loses his
  // mark.
  answers[442] = {0, "0"};
  war()->request442();
  EXPECT_FALSE(isMultiSWarWinner("7"));
}

TEST_F(War, KeepsATeam) {
  open(make<Layer>());
  answers[446] = {0, "1", "0", "0", "0", "0", "0"};
  war()->request446();
  rig.settle();
  EXPECT_TRUE(rig.shown(words("B-721")));
  tap("OK");
  // Six empty places and a locked one, which the -1 marks. There is no hero in it, so saving must
  // be refused before anything is sent.
  answers[446] = {0, "0", "0", "0", "0", "0", "0", "-1"};
  war()->setPlayerState(Joined);
  war()->request446();
  rig.settle();
  EXPECT_TRUE(rig.shown("pushtower_no_open"));
  tap("msw_formation_save");
  EXPECT_TRUE(rig.shown(words("B-508"))) << "nobody would fight";
  EXPECT_FALSE(requests.contains(432));
  tap("OK");
  // The slot is opened elsewhere in the game; the formation that is already on screen has to hear
  // of it and take its sign away.
  notices::post("W_Open_Slot_Notification", list({"0", "2", "100", "2", "1"}));
  rig.settle();
  EXPECT_FALSE(rig.shown("pushtower_no_open"));

  KCardSystem::shareKCardSystem()->addCardInfoModelToList(make<KCardInfoModel>("7", 1031221));
  answers[446] = {0, "7", "0", "0", "0", "0", "0", "-1"};
  war()->request446();
  rig.settle();
  // This time the team has a hero, so only the date can be the reason. The screen was opened in
  // time and is still there when sign-up ends, which is why saving has to look at the clock again.
  at(202701, 10, 0); // sign-up is over
  tap("msw_formation_save");
  EXPECT_TRUE(rig.shown(words("B-719")));
  EXPECT_FALSE(requests.contains(432));
}

TEST_F(War, DescribesItsRewards) {
  int number = 0;
  playerHooks.propDetail = [&](KRewardItemInfoModel& prop) { number = prop.getRewardItemNum(); };
  open(warRewards());
  tap("x3000");
  EXPECT_EQ(number, 3000);
  // The hook writes to a local variable of this test and must not outlive it.
  playerHooks = {};
}
