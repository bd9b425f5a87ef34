// Where the tower leads the player; the test answers what the server is asked.
#include "battle/replay/controller.h"
#include "battle/replay/record.h"
#include "battle/replay/scene.h"
#include "battle/replay/tower.h"
#include "battle/view/tower_ui.h"
#include "engine/io/notices.h"
#include "engine/scene/stage.h"
#include "engine/text/digits.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "soon.h"
#include "support/systems.h"
#include "tower/blessings.h"
#include "tower/controller.h"
#include "tower/floors.h"
#include "tower/line_up.h"
#include "tower/rewards.h"
#include "tower/start.h"

using namespace eng;
using testing::ElementsAre;

namespace {

using Model = ZPushTowerDataModel;

// The run as the server tells it.
struct Told {
  // The defaults are a run at its very start with nothing due, so a test names only what differs.
  // A 0 in toReward or toShop means that the rewards or the shop are due now.
  int floor = 0, tries = 3;
  bool blessed = true;
  int toReward = 5, toShop = 3;
  Fields fields() const {
    // Read by position, so the order counts. toShop goes out twice, the second time three higher:
    // the default 3 becomes 3 and 6. Floor 20 is sent as 20, 21 and, at the end, 20 again.
    return {0, floor, floor + 1, 0, tries, int(blessed), 5, 10, 0, toReward, toShop, 12, toShop + 3, floor};
  }
};

// Every test starts from one full set of good answers. It replaces an entry to change the story or
// takes one out to lose that answer, then reads in asked and requests what the tower sent.
struct Tower : MainScene, StandIn {
  Tower() {
    KCardSystem::shareKCardSystem()->addCardInfoModelToList(make<KCardInfoModel>("card-1", 1002114, 5000));
    tell({});
    endBattles(true);
    answers[Model::Records] = {0, 57, 60, 7, 10, 15, 20};
    answers[Model::FloorsAhead] = {0, 2, 2, 1003011, 1003045, 1, 3002322, 10, 1, 2, 15, 20, 1002114};
    answers[Model::LineUp] = Fields{0, "card-1", 0, 0, 0, 0, 0, 0, 0, -1, -1, 0, -1, "card-1", 1002114, 0, 5000};
    // The hero's first four fields already stand in the answer, so the count starts at 4. Zeros
    // fill fields 4 to 49, and the four strings of the next line become fields 50 to 53.
    for (int i = 4; i < 50; i++) answers[Model::LineUp].add(0);
    for (const char* field : {"0.756", "5", "10", "0"}) answers[Model::LineUp].add(field);
    answers[Model::Result] = {0, 3};
    answers[Model::Rewards] = {0, 15, 2000, 8, 0, 1, 10};
    answers[Model::Offers] = {0, 20, 0, 0, 0, 0, 35, 5, 0, 1, 3000};
    answers[Model::Purchase] = {0, 5, 1, 3000};
    answers[Model::Blessing] = Fields{0};
  }
  // The manager is shared by the whole program; without this the next test would go on with this
  // one's run.
  ~Tower() override { ZPushTowerManager::destroy(); }
  void tell(const Told& run) { answers[Model::Run] = run.fields(); }
  void endBattles(bool won) {
    const std::string record = BattleRecord(TowerBattle).wave().nextWave().finished(won).bytes;
    answers[Model::Battle] = Fields{0, 1, int(record.size())};
    // The full length goes first, then pieces of at most 255 bytes: a record of 600 would be sent
    // as 255, 255 and 90. substr shortens the last piece by itself.
    for (size_t at = 0; at < record.size(); at += 255) answers[Model::Battle].add(record.substr(at, 255));
  }
  // Leads into a running battle and forgets what was asked on the way, so that a test counts from
  // there. A failed ASSERT leaves only this method; the calling test would still go on.
  void fight() {
    ZPushTowerManager::serveBattles();
    tower->lookAround([] {});
    tower->beginToBattle(tower->run().lineUp());
    ASSERT_TRUE(soon([] { return TowerMode::running() != nullptr; }));
    asked.clear();
  }
  // Returns a copy of what was asked while the step ran. Questions that come only with later
  // frames are missing from it; for those a test settles the rig and reads asked itself.
  std::vector<int> after(const std::function<void()>& step) {
    asked.clear();
    step();
    return asked;
  }
  Node* top() { return main->getLayer(1) ? main->getLayer(1) : main->getLayer(0); }

  // Takes the node's own digits first and then its children's in their order, so the result also
  // shows in which order the numbers stand.
  static std::string digitsOn(Node& node) {
    std::string all;
    if (auto* digits = as<Digits>(&node)) all = digits->text();
    for (int i = 0; i < node.count(); i++) all += digitsOn(*node.childAt(i));
    return all;
  }

  ZPushTowerManager* tower = ZPushTowerManager::getInstance();
};

} // namespace

TEST_F(Tower, TheWayUpBeginsWithWhatIsNext) {
  // Without a blessing the choice of one comes first. At floor 20 the stage screen opens, and at
  // floor 4 the line-up is asked for at once.
  const struct {
    Told run;
    std::vector<int> asked;
    bool (*shows)(Node*);
  } cases[] = {
      {{.blessed = false}, {}, [](Node* screen) { return as<YPushTowerTodayAdditionView>(screen) != nullptr; }},
      {{.floor = 20},
       {Model::Battle, Model::Run, Model::FloorsAhead},
       [](Node* screen) { return as<YPushTowerStageInfoView>(screen) != nullptr; }},
      {{.floor = 4},
       {Model::Battle, Model::LineUp},
       [](Node* screen) { return as<WStartGamePTLayer>(screen) != nullptr; }},
  };
  // The fixture's answer holds a battle, which would come before everything else. It is put aside
  // for the three cases and brought back below, where the same call must lead into that battle.
  const Fields unsettled = std::exchange(answers[Model::Battle], Fields{1});
  for (auto& [run, questions, shows] : cases) {
    tell(run);
    main->setLayerNoVisible(screen("RPushTowerStartLayer"));
    rig.settle();
    // The start screen was opened and settled before, so its own questions do not count here; the
    // case without a blessing has to ask nothing.
    EXPECT_EQ(after([&] { tower->beginInterfaceToNewInterface(); }), questions) << run.floor;
    rig.settle();
    EXPECT_TRUE(shows(top())) << run.floor;
  }
  answers[Model::Battle] = unsettled;
  tower->beginInterfaceToNewInterface();
  EXPECT_TRUE(soon([] { return TowerMode::running() != nullptr; })) << "a battle that he has left comes first";
}

TEST_F(Tower, ReadsWhatTheServerTells) {
  tower->openFormationInterface();
  const auto& run = tower->run();
  ASSERT_TRUE(run.places[0].hero);
  // The server sent 0.756; whole percents are kept and the rest is cut off, not rounded to 76.
  EXPECT_EQ(run.places[0].hero->getRemainingHP(), 75);
  EXPECT_EQ(run.places[0].hero->getHPBuff(), 10);
  EXPECT_FALSE(run.places[1].hero || run.places[1].locked);
  EXPECT_TRUE(run.places[9].locked && run.pets[1].locked);
  // The same twelve fields that came after the leading 0: ten places, then two pets. A 0 is an
  // empty place and a -1 a locked one, which is why places[9] and pets[1] are locked above while
  // places[1] is not.
  EXPECT_THAT(run.lineUp().texts(), ElementsAre("card-1", "0", "0", "0", "0", "0", "0", "0", "-1", "-1", "0", "-1"));

  tower->lookAhead([] {});
  // The answer names 1003011 before 1003045, so the list is turned round when it is read.
  EXPECT_THAT(run.ahead->getEnemyArr(), ElementsAre(1003045, 1003011)) << "the boss first";
  EXPECT_THAT(run.ahead->getPetArr(), ElementsAre(3002322));
  EXPECT_THAT(run.ahead->getSpecificHeroArr(), ElementsAre(1002114));
  EXPECT_EQ(run.ahead->getSpecificPercentage(), 20);
  // All three fit half the record cut down to a whole ten: 57 gives 28 and then 20, 9 gives 4 and
  // then 0.
  const std::pair<int, int> targets[] = {{57, 20}, {9, 0}, {100, 50}};
  for (auto [record, target] : targets) EXPECT_EQ(YPushTowerStageInfoView::jumpTarget(record), target);

  // Read before the jump, because only the difference shows that the 500 were booked a single
  // time.
  const auto coins = KCoinSystem::shareKCoinSystem()->getCoin();
  answers[Model::Rewards] = {2, 15, 500};
  bool jumped = false;
  tower->jumpStageInterface(20, [&] { jumped = true; });
  EXPECT_TRUE(jumped);
  EXPECT_EQ(requests[Model::Rewards].text(0), "20");
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), coins + 500) << "once";
}

TEST_F(Tower, ANewLoginIsHeardWhileALostAnswerIsAwaited) {
  silence = Waits;
  // With no answer and silence set to wait, the jump stays open while the login comes. The reload
  // must ask its three questions all the same and not queue behind it.
  answers.erase(Model::Rewards);
  tower->jumpStageInterface(20, {});
  EXPECT_THAT(after([] { systems::Hook<systems::Load>::run(systems::Load::Screens, systems::Load::Screens); }),
              ElementsAre(Model::Records, Model::Run, Model::FloorsAhead));
}

TEST_F(Tower, WithTheDayItsRunEnds) {
  const auto nextDay = [this] {
    systems::Hook<systems::Load>::run(systems::Load::Screens, systems::Load::Screens);
    rig.settle();
  };
  tell({.floor = 20});
  // No battle is left over, so the reload finds the run where the open screen has it and may leave
  // that screen alone.
  answers[Model::Battle] = Fields{1};
  tower->lookAhead([this] { main->setLayerNoVisible(make<YPushTowerStageInfoView>()); });
  nextDay();
  EXPECT_TRUE(as<YPushTowerStageInfoView>(top())) << "it is the same one";
  // Now the server tells of a fresh run at floor 0, which no longer fits the open stage screen;
  // after a message the player lands at the start.
  tell({.blessed = false});
  answers[Model::Battle] = Fields{2};
  nextDay();
  rig.tap("OK");
  rig.settle();
  EXPECT_TRUE(as<RPushTowerStartLayer>(top()));

  tower->beginInterfaceToNewInterface();
  rig.settle();
  // The last three fields of the records are 10, 15 and 20, and the first of them is shown last.
  // With 20, 10, 15 the open screen must change to 10, 15, 20.
  EXPECT_EQ(digitsOn(*top()), ":15<:20<:10<");
  answers[Model::Records] = {0, 57, 60, 7, 20, 10, 15};
  nextDay();
  EXPECT_EQ(digitsOn(*top()), ":10<:15<:20<");
}

TEST_F(Tower, TheBackKeyLeadsThroughAJump) {
  answers[Model::Rewards] = {2, 15, 500};
  answers[Model::Offers] = {0, 20, 0, 0, 0, 0, 35, 5, 0, 1, 3000, 60, 10, 0, 2, 10};
  tower->lookAhead([this] { main->setLayerNoVisible(make<YPushTowerStageInfoView>()); });
  rig.settle();
  const auto back = [this] {
    rig.key(Key::Back);
    rig.step(.1);
  };
  rig.tap("btn_skip_normal");
  back();
  EXPECT_FALSE(rig.shown("word_wenxinti")) << "he does not jump";
  rig.tap("btn_skip_normal");
  rig.tap("btn_confirm_normal");
  rig.step(.1);
  back();
  EXPECT_TRUE(rig.shown("title_sweep_count")) << "it ends by itself";
  // Waits at most five seconds of game time, 100 steps of .05, for the jump to end; going back
  // before that would only test the jump again.
  for (int i = 0; i < 100 && !rig.shown("messge_box_menu_title_reward"); i++) rig.step(.05);
  back();
  EXPECT_TRUE(rig.shown("word_xuanzejiacheng"));
  asked.clear();
  back();
  EXPECT_FALSE(rig.shown("word_xuanzejiacheng"));
  EXPECT_THAT(asked, ElementsAre()) << "he buys nothing";
  EXPECT_TRUE(as<YPushTowerStageInfoView>(main->getLayer(0)));
}

TEST_F(Tower, NothingIsLeftOutAfterAFloor) {
  fight();
  std::vector<Value> goneOn;
  // Each notice is one step onwards, so the size of goneOn tells whether the tower moved on too
  // early or twice.
  notices::on(tower, "PTBatlleFinishedToNextStep", [&](const Value& rewards) { goneOn.push_back(rewards); });
  const auto& battle = battleHooks.tower;
  EXPECT_THAT(after([&] { battle.battleFinished(true, {1}); }), ElementsAre(Model::Result, Model::Run));

  // The shop waits for the player; then come the rewards.
  tell({.floor = 15, .toReward = 0, .toShop = 0});
  // Shop and rewards are both due at once here, which is what makes their order visible.
  battle.battleFinished(true, {1});
  EXPECT_THAT(after([&] { battle.battleFinishedToNextStep(); }), ElementsAre(Model::Offers));
  EXPECT_THAT(after([&] { battle.battleFinishedToNextStep(); }), ElementsAre()) << "a touch asks again";
  EXPECT_TRUE(goneOn.empty());
  rig.settle();
  // Told before the tap, since the purchase is followed by a new look at the run. If toShop were
  // still 0 there, the shop would be due again instead of the rewards.
  tell({.floor = 15, .toReward = 0});
  asked.clear();
  answers[Model::Rewards].add(0); // whole groups only
  rig.tap("btn_confirm_normal");
  rig.settle();
  EXPECT_THAT(asked, ElementsAre(Model::Purchase, Model::Run, Model::Rewards));
  // Has to stop the test on failure, as the next line reads the first element.
  ASSERT_EQ(goneOn.size(), 1u);
  EXPECT_TRUE(goneOn[0].as<TPushTowerAwardView>());

  // By itself it buys, also past the tenth floors; without the money it stops, and the player chooses.
  TowerMode::running()->setAutoPower(1);
  tell({.floor = 20});
  battle.battleFinished(true, {1});
  // On the way up floor 20 opens the stage screen; when the tower plays by itself it goes straight
  // into the next battle.
  EXPECT_THAT(after([&] { battle.battleToNext(); }), ElementsAre(Model::LineUp, Model::Battle, Model::Run));
  // A lost line only delays it.
  const Fields result = std::exchange(answers[Model::Result], Fields{});
  answers.erase(Model::Result);
  EXPECT_THAT(after([&] { battle.battleFinished(true, {1}); }), ElementsAre(Model::Result));
  answers[Model::Result] = result;
  // Nobody touches anything here: the result is asked a second time by itself, and only its answer
  // lets the run be asked for.
  EXPECT_TRUE(soon([&] { return asked == std::vector<int>{Model::Result, Model::Result, Model::Run}; }));
  EXPECT_FALSE(rig.shown("OK"));

  tell({.floor = 21, .toShop = 0});
  battle.battleFinished(true, {1});
  answers[Model::Purchase] = {1, 1, 3000};
  EXPECT_THAT(after([&] { battle.battleFinishedToNextStep(); }), ElementsAre(Model::Purchase));
  EXPECT_EQ(requests[Model::Purchase].text(0), "2");
  // The refused purchase switches playing by itself off, so the next OK opens the shop for the
  // player.
  EXPECT_EQ(TowerMode::running()->getAutoPower(), -1);
  rig.settle();
  EXPECT_THAT(after([&] { rig.tap("OK"); }), ElementsAre(Model::Offers));
}

TEST_F(Tower, WhatIsLostAfterAFloorIsAskedForByATouch) {
  tell({.floor = 15, .toReward = 0, .toShop = 0});
  fight();
  const auto& battle = battleHooks.tower;
  for (int lost : {Model::Result, Model::Offers, Model::Rewards}) {
    // extract takes the entry out of the map and hands over its answer, so the question stays
    // unanswered until the end of the round puts it back. The key must exist, as it does for all
    // three.
    const Fields answer = answers.extract(lost).mapped();
    // The shop comes before the rewards, so it must not be due when the rewards are to be the lost
    // question.
    if (lost == Model::Rewards) tell({.floor = 15, .toReward = 0});
    battle.battleFinished(true, {1});
    // The result is asked for by battleFinished itself, the other two only by the step after it.
    if (lost != Model::Result) battle.battleFinishedToNextStep();
    EXPECT_EQ(asked.back(), lost);
    EXPECT_TRUE(blinks(rig, "X-054")) << lost;
    // Ends this round's waiting, which would otherwise run on into the next one.
    BattleLawController::getInstance()->getBattleUI()->stopAsking();
    answers[lost] = answer;
  }
}

TEST_F(Tower, ByItselfItGoesOnWhateverThePlayerTouches) {
  fight();
  TowerMode::running()->setAutoPower(0);
  tell({.floor = 5, .toReward = 0});
  const auto& battle = battleHooks.tower;
  battle.battleFinished(true, {1});
  int goneOn = 0;
  notices::on(tower, "PTBatlleFinishedToNextStep", [&] { goneOn++; });
  const Fields rewards = answers.extract(Model::Rewards).mapped();
  silence = Waits;
  // Both touches fall while the one question is open. When its answer comes, the tower must go on
  // once, not once for each touch.
  for (int touch = 0; touch < 2; touch++) battle.battleFinishedToNextStep();
  EXPECT_EQ(goneOn, 0);
  answer(Model::Rewards, rewards);
  EXPECT_EQ(goneOn, 1);
}

TEST_F(Tower, ADefeatIsThePlayersOwnAffair) {
  // Comes before fight(), which already fetches the record of the battle.
  endBattles(false);
  fight();
  TowerMode::running()->setAutoPower(2);
  answers[Model::RevivalPrice] = {0, 2, 20};
  answers[Model::Revival] = {1, 2, 20};
  ASSERT_TRUE(soon([&] { return rig.shown("btn_relive").has_value(); }));
  rig.tap("btn_relive");
  rig.settle();
  EXPECT_THAT(after([&] { rig.tap("OK"); }), ElementsAre(Model::Revival));
  rig.settle();
  EXPECT_THAT(after([&] { rig.tap("OK"); }), ElementsAre()) << "no shop opens for who cannot pay";
  // Unlike a refused blessing, which sets it to -1, a refused revival leaves playing by itself as
  // it was.
  EXPECT_EQ(TowerMode::running()->getAutoPower(), 2);

  // What he has paid for comes, also when its first answer was lost and he would rather leave.
  answers[Model::Revival] = {0, 2, 20};
  // From here the revival is paid for but the battle it leads to gets no answer. That is why Run
  // is missing from the next two lists.
  const Fields battle = answers.extract(Model::Battle).mapped();
  rig.settle();
  rig.tap("btn_relive");
  rig.settle();
  EXPECT_THAT(after([&] { rig.tap("OK"); }), ElementsAre(Model::Revival, Model::LineUp, Model::Battle));
  // Even the wish to leave asks for the battle again, and Revival is not among the questions: he
  // pays once.
  EXPECT_THAT(after([&] { battleHooks.tower.cancelResurgence(); }), ElementsAre(Model::LineUp, Model::Battle));
  answers[Model::Battle] = battle;
  EXPECT_THAT(after([&] { battleHooks.tower.reviveAllHero(); }), ElementsAre(Model::LineUp, Model::Battle, Model::Run));
  EXPECT_TRUE(TowerMode::running()->isFighting());
}

TEST_F(Tower, WhatIsRefusedInABattleLeadsBackToTheStart) {
  fight();
  answers[Model::Result] = Fields{2};
  battleHooks.tower.battleFinished(true, {1});
  rig.settle();
  rig.tap("OK");
  EXPECT_TRUE(soon([&] { return rig.shown("push_tower_start_title").has_value(); }));

  // A lost battle needs no tap on OK; the refused result above did.
  answers[Model::Result] = {0, 0};
  fight();
  battleHooks.tower.battleFinished(false, {1});
  EXPECT_TRUE(soon([&] { return rig.shown("push_tower_start_title").has_value(); })) << "so does a defeat";
}
