// The ladder as the player walks over it; the test answers what the screens ask.
#include "battle/replay/record.h"
#include "battle/replay/scene.h"
#include "data/texts.h"
#include "engine/core/clock.h"
#include "ladder/screens.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "player/lost_answers.h"
#include "player/user.h"
#include "time_of.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

namespace {

// A static object, so the name is registered before the tests run. An empty layer will do, as they
// look only at what is opened from it.
const screens::Row duels("RPvpInter", [] { return make<Layer>(); }); // from where the ladder is entered

// Requests are answered from a table by command, so a test sets the answer it needs before the tap
// that asks for it. Command 242 serves five lists, which is why its answer is exchanged for each
// request.
struct Ladder : MainScene, StandIn {
  Ladder() {
    KUserInformationModel::shareKUserInformationModel()->setUserId("1");
    heard = [this](int command, const Fields& request) {
      if (command == 242) answers[242] = rankings[size_t(request.num(0))];
    };
    answers[241] = entry(2);
    // The player is third among all players and in group 2, which is his own according to the
    // entry above. In the other groups he has rank 0, which means that he is not listed.
    for (int list = 0; list <= 4; list++) rankings[size_t(list)] = ranking(list, list == 0 || list == 2 ? 3 : 0);
  }

  // The player's group, and whether he sees it for the first time.
  static Fields entry(int group, int first = 0) {
    // Two stages follow one another, and each begins with whether it is open: the second one at
    // index 7, which a test below sets to 0. The first has 3600 seconds left, and 555 is the
    // honour.
    return {0, 1, 1000, 2000, 7, 28800, 3600, 1, 2000, 3000, 8, 7200, 555, group, first, 0};
  }
  // Five players, of whom the own one has that rank. He may challenge the one right above him.
  static Fields ranking(int list, int own, int count = 5) {
    // With rank 3 the best rival is 2; with rank 1 or 0 it is held at 1, so that it stays a valid
    // rank. The own row has the user id 1 set above, the others 50 + rank, so Rival 2 is player
    // 52.
    Fields answer{0, list, own, std::max(1, own - 1)};
    for (int rank = 1; rank <= count; rank++)
      add(answer,
          {rank, 100 / rank, rank == own ? 1 : 50 + rank, "Rival " + std::to_string(rank), 30, 1031221, 0, 5000, 900});
    return answer;
  }
  // A part of the name is enough, and a picture counts as often as it is shown.
  static int countOf(std::string_view picture) {
    return int(
        std::ranges::count_if(sights(), [=](auto& sight) { return sight.name.find(picture) != sight.name.npos; }));
  }

  std::array<Fields, 5> rankings; // all players, and the four groups
};

} // namespace

TEST_P(LostAnswers, OfTheLadder) {
  std::string places;
  // Both ranks together are the truth that is compared after an answer was lost. The text changes
  // only when command 241 is answered.
  const auto told = [&](const RHightLadderInterInfor& ladder) {
    places = fmt("%d %d", ladder.qualifying.rank, ladder.total.rank);
  };
  // When the screens are loaded again, the ranks are asked for anew, as a real screen would do.
  // The hook is declared after the function it calls and so ends before it.
  const systems::Hook<systems::Load> screen(systems::Load::Screens, [&] { request241(told); });
  server->control("clock Saturday 12:00");
  ASSERT_TRUE(upToDate());
  server->control("set odds 3000");
  net->ask(2, {"Alba"}, {}); // nobody fights without a name
  RHightLadderRankData all;
  request242(AllPlayers, [&](const RHightLadderRankData& list) { all = list; });
  request241(told);
  ASSERT_TRUE(upToDate());
  showsWhatIsTrue(
      {{"honour buys souls", [] { request243({5}, {}); }},
       {"a place is won",
        [&] {
          // Ranks start at 1 and rows at 0. The list is read when the action runs, and the wait
          // above has made sure that it has arrived.
          const auto& rival = all.rows.at(size_t(all.bestRival - 1));
          net->ask(246, {rival.userId, 1, "card-2009331", 0, 0, 0, 0, 0, 0, 0, 0, rival.rank, all.myRank}, {});
        }}},
      [&] { return places; });
}

TEST_F(Ladder, ShowsStagesThatAreOpenAndAsksAnewWhenTheyEnd) {
  auto closed = entry(2).texts();
  closed[7] = "0";
  answers[241] = Fields(closed);
  open(make<Layer>());
  RHightLadderController::shareHightLadderController()->open();
  rig.settle();
  EXPECT_EQ(countOf("pvp_nidepaiming"), 1);
  EXPECT_TRUE(rig.shown("555")) << "honour";
  tap("pvp_zengbangzheng");
  EXPECT_FALSE(rig.shown("pvp_guize")) << "closed";
  // The new answer lies ready but is not asked for yet, because the open stage still has an hour
  // to go.
  answers[241] = entry(2);
  rig.step(1, 2);
  EXPECT_EQ(countOf("pvp_nidepaiming"), 1) << "an hour is left";
  // The time is reckoned once, when the function is made, so the clock stands still one second
  // after the end of the hour.
  setClock([then = nowMs() + 3601000] { return then; });
  rig.step(1, 2);
  EXPECT_EQ(countOf("pvp_nidepaiming"), 2);
  // The clock is shared by the whole program; left in place, it would hold for the tests that
  // follow.
  setClock(nullptr);
  answers[213] = {0, 600};
  tap("pvp_duihuanzia");
  EXPECT_TRUE(rig.shown("600"));
}

TEST_F(Ladder, OffersFightsWithinReachAndInTheOwnGroupOnly) {
  RHightLadderInterInfor ladder{.code = 0, .group = 2, .isFirst = true};
  LadderGroups groups;
  requestGroups([&](const LadderGroups& all) { groups = all; });
  ASSERT_EQ(groups.size(), 4u);
  open(ladderGroups(ladder, groups));
  EXPECT_TRUE(rig.shown(words("B-363")));
  tap("OK");
  // Of the five rows only rank 2, right above the player, has the button. In another group he has
  // no rank and may fight nobody.
  EXPECT_EQ(countOf("pvp_battle_pk"), 1);
  tap("pvp_bingfengwang");
  EXPECT_EQ(countOf("pvp_battle_pk"), 0);

  open(totalRanking({}));
  EXPECT_EQ(countOf("pvp_battle_pk"), 1);
  rankings[AllPlayers] = ranking(AllPlayers, 0);
  open(totalRanking({}));
  EXPECT_EQ(countOf("pvp_battle_pk"), 0);
  EXPECT_TRUE(rig.shown(words("B-375", 1000)));
}

// After a victory two answers are needed, the settlement 247 and then the state of the ladder 241.
// Whichever is lost, the player is told.
TEST_F(Ladder, ABattleWhoseEndIsNotAnsweredSaysSo) {
  for (int lost : {247, 241}) {
    stage().replace(make<BattleScene>(make<BattleInitInfo>(BattleRecord(ReplayBattle).wave().bytes)));
    rig.step(.1, 5);
    // Set anew in each round, because the first one has erased it.
    answers[247] = {0, 1, 9, 4, 0};
    answers.erase(lost);
    RHightLadderController::shareHightLadderController()->balanceAction(true);
    EXPECT_TRUE(blinks(rig, "X-054")) << lost;
  }
}

// Where a settled fight leads.
TEST_F(Ladder, LeadsBackToTheListOfRivals) {
  constexpr auto home = "pvp_paiweisai", groups = "pvp_pipeizhanchang", total = "pvp_zongbangzhengduos",
                 town = "main_title_home";
  // The next screen depends on the code, the group and the kind of fight. Going from place 9 to 4
  // wins 5 places, the number in the message. Without a group, a player cannot return to the list
  // of groups. An unknown code, like no answer, leads to the town.
  const struct {
    Fields settlement;
    int group;
    bool qualifying;
    const char *screen, *told;
  } cases[] = {
      {{0, 1, 9, 4, 0}, 2, true, groups, "5"}, // places won
      {{0, 1, 9, 4, 0}, 0, true, home, nullptr},
      {{0, 0, 9, 9, 0}, 2, false, total, nullptr},
      {{1}, 2, true, groups, "B-360"},
      {{2}, 2, false, home, "B-361"},
      {{2}, 0, false, total, "B-361"},
      {{7}, 2, true, town, nullptr},
      {{}, 2, true, town, nullptr},
  };
  auto* controller = RHightLadderController::shareHightLadderController();
  for (auto& one : cases) {
    SCOPED_TRACE(one.settlement.joined(0) + one.screen);
    open(make<Layer>());
    controller->fight({.rank = 2, .userId = "52", .name = "Rival 2", .power = 900}, 3, one.qualifying, {});
    rig.settle();
    answers[247] = one.settlement;
    // Empty fields stand for a server that keeps silent, so the answer is removed instead of sent
    // without values.
    if (!one.settlement.count()) answers.erase(247);
    answers[241] = entry(one.group);
    controller->balanceAction(true);
    rig.settle();
    EXPECT_TRUE(rig.shown(one.screen)) << missing(one.screen);
    if (!one.told) continue;
    // What is told is either the key of a text or a number of places that is put into the text
    // B-366.
    const std::string text = one.told[0] == 'B' ? words(one.told) : words("B-366", toInt(one.told));
    EXPECT_TRUE(rig.shown(text)) << missing(text);
    // The message must be gone, or it would cover the next case.
    tap("OK");
  }
  EXPECT_EQ(controller->getNickName(), "Rival 2");
}

TEST_F(Ladder, HonourIsSpentOnMarkedGoodsWithinItsLimits) {
  KUserInformationModel::shareKUserInformationModel()->setMarking(600);
  open(honourShop());
  // This picture marks goods the player cannot pay for. Choosing Thrain leaves 100 of the 600, so
  // more goods get the mark, and the tap on Elowen chooses nothing.
  const int dear = countOf("pvp_rongytubuzu");
  tap("pvp_shuaxinaza");
  EXPECT_TRUE(rig.shown(words("B-379")));
  tap("OK");
  tap("Thrain");
  EXPECT_GT(countOf("pvp_rongytubuzu"), dear) << "100 are left";
  tap("Elowen");
  EXPECT_EQ(countOf("world_yixuanze"), 1);
  // A refusal keeps the choice, so that the purchase can be repeated without marking the goods
  // again.
  answers[243] = {1};
  tap("pvp_shuaxinaza");
  EXPECT_EQ(requests[243].texts(), Fields({1}).texts());
  EXPECT_TRUE(rig.shown(words("Z-771")));
  tap("OK");
  EXPECT_EQ(countOf("world_yixuanze"), 1) << "he can try again";
  // The second value is the honour that is left. It replaces the player's 600, so the count on the
  // device follows the server.
  answers[243] = {0, 100, 1, 0, 0, 50};
  tap("pvp_shuaxinaza");
  tap("OK");
  EXPECT_EQ(countOf("world_yixuanze"), 0);
  EXPECT_EQ(KUserInformationModel::shareKUserInformationModel()->getMarking(), 100);
}

TEST_F(Ladder, ShowsPlayersInDetailUnlessTheyAreGone) {
  open(make<Layer>());
  // The data of the hero end after his serial number. The rest of the answer must still be shown.
  answers[209] = {0, 52, "Rival 2", 33, 52, 0, 0, 0, 1031221};
  overlayScreen(screen("RCCpvpOppInfor", list({"52", 900})));
  rig.settle();
  EXPECT_TRUE(rig.shown("Rival 2")) << "the hero that is cut off is left out";
  EXPECT_TRUE(rig.shown("900"));
  tap("push_friend");
  EXPECT_FALSE(rig.shown("push_friend"));
  tap("info_close");
  answers[209] = {1};
  overlayScreen(screen("RCCpvpOppInfor", list({"53", 900})));
  rig.settle();
  // If the player does not exist any more, the page closes instead of staying empty.
  EXPECT_EQ(main->getShowLayer(0), nullptr);
}

TEST_F(Ladder, ListsOfAThousandOpenInTime) {
  rankings[AllPlayers] = ranking(AllPlayers, 700, 1000);
  open(make<Layer>());
  EXPECT_LT(timeOf([&] { main->setLayerNoVisible(totalRanking({})); }), 50) << "ms";
  rig.settle();
  // The player has rank 700, so the row above him is visible only if the list opens at his own
  // place and not at the top.
  EXPECT_TRUE(rig.shown("Rival 699"));
}

// Its advice leads elsewhere, and nobody settles it later.
TEST_F(Ladder, ADefeatIsSettledBeforeItIsShown) {
  // The settlement is asked for as soon as the battle is lost, while the advice is on the screen.
  // Going back then leads to the rivals and must not send 247 a second time, hence the count
  // before and after.
  answers[247] = {0, 0, 9, 9, 0};
  auto* controller = RHightLadderController::shareHightLadderController();
  open(make<Layer>());
  controller->fight({.rank = 2, .userId = "52", .name = "Rival 2", .power = 900}, 3, true, {});
  rig.settle();
  controller->balanceAction(false);
  rig.settle();
  EXPECT_TRUE(rig.shown("battleFail_vs"));
  EXPECT_EQ(std::ranges::count(asked, 247), 1);
  rig.key(Key::Back);
  rig.settle();
  EXPECT_TRUE(rig.shown("pvp_pipeizhanchang"));
  EXPECT_EQ(std::ranges::count(asked, 247), 1);
}
