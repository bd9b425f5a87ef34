#include "team/pre_battle.h"

#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "network/stand_in.h"
#include "player/card_system.h"
#include "player/user.h"
#include "player/vigor.h"
#include "team/campaign_start.h"
#include "team/special_starts.h"
#include "ui/alerts.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

// A kind of battle that tells who was sent into it.
struct Told : BattleStart {
  explicit Told(tGameMode mode = StageMode) : BattleStart(mode, 0, {}) {}
  void start(const BattleTeam& team) override { sent.push_back(team); }
  std::vector<BattleTeam> sent;
};

// Heroes a, b and c stand in the first, third and fourth place.
struct PreBattle : MainScene {
  PreBattle() {
    auto* cards = KCardSystem::shareKCardSystem();
    for (const char* id : {"a", "b", "c"}) cards->addCardInfoModelToList(make<KCardInfoModel>(id, 1006114));
    cards->setPetInfoModelList({cards->createPetInfoModel("3002322")});
    auto* teams = WHeroTeamManager::shareWHeroTeamManager();
    teams->protocolCallback18(false, {0, 7, 7, 7, 7,   0, 0, 3, "a", "b", "c", "3002322", "-1", //
                                      8, 0, 0, 1, "b", 0, 0});
    teams->protocolCallback216(false, {0, 7, "a", 0, "b", "c", 0, 0, 8, 0, "b", 0, 0, 0, 0});
    KUserInformationModel::shareKUserInformationModel()->setImperium(1000);
  }
  WStarGameLayer* open(Ref<BattleStart> battle) {
    main->setLayerNoVisible(make<WStarGameLayer>(battle));
    rig.step();
    return as<WStarGameLayer>(main->getLayer(0));
  }
  void drag(Vec from, Vec to) { // in the units of the screen
    const Vec corner = main->getOffPoint() + Vec{0, main->getWindowSize().h / 2 - 178};
    rig.down(corner + from);
    rig.move(corner + to);
    rig.up();
    rig.settle();
  }
  static constexpr Vec first{160, 257}, second{58, 210}, third{260, 210}, hiredPlace{70, 132}, start{235, 45};
  void tapStart() { drag(start, start); }
};

TEST_F(PreBattle, SendsTheTeamAsItStands) {
  auto battle = make<Told>();
  auto* screen = open(battle);
  drag(first, second);
  WHeroTeamManager::shareWHeroTeamManager()->protocolCallback216(false, {0, 7, "a", 0, "b", "c", 0, 0}); // no news
  tapStart();
  tapStart();
  ASSERT_EQ(battle->sent.size(), 1u) << "once until it is answered";
  EXPECT_EQ(battle->sent[0].id, 7);
  EXPECT_THAT(battle->sent[0].heroes, ElementsAre("0", "a", "b", "c", "0", "0"));
  EXPECT_THAT(battle->sent[0].pets, ElementsAre("3002322", "0"));

  battle->refuse(Fields::failed);
  EXPECT_EQ(GAlertView::open(), 0);
  screen->showEmployHero(make<KCardInfoModel>("1000077", 1050136));
  drag(hiredPlace, third);
  tapStart();
  ASSERT_EQ(battle->sent.size(), 2u);
  EXPECT_THAT(battle->sent[1].heroes, ElementsAre("0", "a", "1000077", "c", "0", "b"));
  battle->refuse(Fields::failed);

  WHeroTeamManager::shareWHeroTeamManager()->protocolCallback214(false, {0, 0, 8}); // another team is to fight
  rig.settle();
  tapStart();
  ASSERT_EQ(battle->sent.size(), 3u);
  EXPECT_EQ(battle->sent[2].id, 8);
  EXPECT_THAT(battle->sent[2].heroes, ElementsAre("0", "b", "0", "0", "0", "1000077"));
  EXPECT_THAT(battle->sent[2].pets, ElementsAre("0", "0"));
  battle->refuse(11); // the hired hero has gone
  EXPECT_EQ(GAlertView::open(), 1);
  rig.settle();
  rig.tap({160, 190});
  rig.settle();
  EXPECT_EQ(GAlertView::open(), 0);
  tapStart();
  ASSERT_EQ(battle->sent.size(), 4u);
  EXPECT_THAT(battle->sent[3].heroes, ElementsAre("0", "b", "0", "0", "0", "0"));
}

TEST_F(PreBattle, SaysSoWhenAnAnswerWasCutShort) {
  StandIn server;
  int alerts = 0;
  YNetManager::hooks.alert = [&](const NetAlert&) { alerts++; };
  open(make<BattleStart>(StageMode, 55, Fields{}));
  for (const Fields& cut : {Fields{}, Fields{0}, Fields{0, 900, "abc"}}) {
    server.answers[55] = cut;
    server.asked.clear();
    alerts = 0;
    tapStart();
    EXPECT_THAT(server.asked, testing::Contains(55)) << "the button is dead";
    EXPECT_EQ(alerts, 1);
  }
  YNetManager::hooks.alert = {};
}

// A guild battle has no replay, and is fought once.
struct Once : Told {
  Look look() const override { return {.open = sent.empty(), .choosesTeam = false}; }
};

TEST_F(PreBattle, StaysWhenThereIsNoBattleToShow) {
  auto battle = make<Once>();
  int left = 0;
  battle->left = [&] { left++; };
  auto* screen = open(battle);
  constexpr Vec middle{160, 45};
  drag(first, second);
  drag(middle, middle);
  ASSERT_EQ(battle->sent.size(), 1u);
  battle->enter(nullptr);
  EXPECT_EQ(WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode).queue, battle->sent[0].heroes);
  drag(middle, middle);
  EXPECT_EQ(battle->sent.size(), 1u);
  EXPECT_TRUE(screen->onStage());
  EXPECT_EQ(left, 0);
  screen->remove();
  EXPECT_EQ(left, 1);
}

TEST_F(PreBattle, KeepsTeamsBackThatCannotFight) {
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  KUserInformationModel::shareKUserInformationModel()->setImperium(1);
  auto battle = make<Told>();
  open(battle);
  tapStart();
  EXPECT_EQ(GAlertView::open(), 1) << "too heavy";
  rig.scene()->remove();
  MainScene::open(LTabBarController::goBackScene());
  main = LTabBarController::shareLTabBarController();

  teams->protocolCallback216(false, {0, 7, 0, 0, 0, 0, 0, 0});
  open(battle);
  tapStart();
  EXPECT_EQ(GAlertView::open(), 1) << "nobody";
  EXPECT_TRUE(battle->sent.empty());
}

TEST_F(PreBattle, TellsOfAPetWhileAFingerRestsOnIt) {
  const screens::Row panel("WHeaderDetailInfo", [] { return make<Layer>(); });
  KCardSystem::shareKCardSystem()->setPetInfoModelList(
      {KCardSystem::shareKCardSystem()->createPetInfoModel("3002322"),
       KCardSystem::shareKCardSystem()->createPetInfoModel("3003323")});
  WHeroTeamManager::shareWHeroTeamManager()->protocolCallback197(false, {0, 7, "3002322", "3003323"});
  open(make<Told>());
  const Vec corner = main->getOffPoint() + Vec{0, main->getWindowSize().h / 2 - 178};
  rig.down(corner + Vec{62, 275}, 0);
  EXPECT_TRUE(main->getShowLayer(0));
  rig.down(corner + Vec{260, 275}, 1);
  rig.up(1);
  rig.up(0);
  rig.step();
  EXPECT_FALSE(main->getShowLayer(0));
}

template <class Start> struct Open : Start {
  using Start::reasonOf;
  using Start::request;
  using Start::Start;
};

TEST_F(PreBattle, AsksForEachKindOfBattleInItsWay) {
  const BattleTeam team{3, {"a", "0", "b", "0", "0", "77"}, {"p", "0"}};
  const auto stage = [](int serial) {
    auto stage = make<KStageInfo>();
    stage->setStageSerialNum(serial);
    return stage;
  };
  const auto asks = [](const Fields& fields, std::string first, const std::vector<std::string>& last) {
    auto texts = fields.texts();
    const std::vector<std::string> heroes{"a", "0", "b", "0", "0"};
    EXPECT_EQ(texts[0], first);
    EXPECT_EQ(texts[1], "3");
    EXPECT_EQ(std::vector(texts.begin() + 2, texts.begin() + 7), heroes);
    texts.erase(texts.begin(), texts.begin() + 7);
    for (auto& text : texts)
      if (text.size() > 5) text = "time";
    EXPECT_EQ(texts, last) << first;
  };
  CampaignStart::costsDiamonds = [] { return true; };
  asks(make<Open<CampaignStart>>(stage(100005))->request(team), "100005", {"77", "p", "0", "time", "0"});
  asks(make<Open<CampaignStart>>(stage(200000))->request(team), "200000", {"77", "p", "0", "time", "1"});
  CampaignStart::costsDiamonds = {};
  asks(make<Open<CampaignStart>>(stage(200000))->request(team), "200000", {"77", "p", "0", "time", "0"});
  asks(make<Open<BossStart>>(stage(400101), BossStart::Super)->request(team), "400101", {"77", "p", "0", "time", "2"});
  asks(make<Open<FairylandStart>>(stage(500105))->request(team), "500105", {"77", "p", "0", "time"});
  asks(make<Open<FriendStart>>("1000078")->request(team), "1000078", {"p", "0", "time"});
  const auto whole = [&](auto start) {
    std::string all;
    const Fields request = start->request(team);
    for (auto& text : request.texts()) all += (text.size() > 5 ? "time" : text) + " ";
    return all;
  };
  EXPECT_EQ(whole(make<Open<LadderStart>>(LadderOpponent{.userId = 78, .rank = 5, .myRank = 9})),
            "78 1 a 0 b 0 0 77 p 0 time 5 9 ");
  EXPECT_EQ(whole(make<Open<LadderRevengeStart>>("mail")), "mail 3 a 0 b 0 0 77 p 0 time ");
  EXPECT_EQ(whole(make<Open<ArenaStart>>(2, 78)), "2 78 3 a 0 b 0 0 77 p 0 time ");
  EXPECT_EQ(whole(make<Open<GuildStart>>(GuildStart::Open)), "a 0 b 0 0 p 0 ");

  EXPECT_EQ(make<Open<BossStart>>(stage(1), BossStart::None)->reasonOf(2, {}), 15);
  EXPECT_EQ(make<Open<BossStart>>(stage(1), BossStart::None)->reasonOf(3, {}), 3);
  EXPECT_EQ(make<Open<FairylandStart>>(stage(1))->reasonOf(11, {}), 14);
  EXPECT_LT(make<Open<FriendStart>>("1")->reasonOf(1, {1, 3}), 0);
  EXPECT_EQ(GAlertView::open(), 1);
}

// What stands before the record: a duel's energy, and in the arena also what has been won.
TEST_F(PreBattle, BattlesBringWhatTheyCostAndGive) {
  auto* vigour = KVigorSystem::shareKVigorSystem();
  vigour->setEnergyMaxLimit(50);
  vigour->setEnergy(20);
  struct Arena : ArenaStart {
    using ArenaStart::ArenaStart;
    using ArenaStart::battleOf;
  };
  const auto arena = make<Arena>(2, 78);
  const auto battle = arena->battleOf({0, 0, 0, 0, 5, 3, 1, int(DropCoin), 0, 0, 40, 3, "abc"});
  ASSERT_TRUE(battle);
  EXPECT_EQ(battle->record, "abc");
  EXPECT_EQ(battle->getKillCount(), 3);
  EXPECT_EQ(battle->getDropArr().size(), 1u);
  EXPECT_EQ(vigour->getEnergy(), 15);
  for (auto& cut :
       {Fields{0, 0, 0, 0, 5, 3, 900, int(DropCoin), 0, 0, 40}, Fields{0}, Fields{0, 0, 0, 0, 5, 3, -1, 3, "ab"}})
    EXPECT_FALSE(arena->battleOf(cut));
  EXPECT_EQ(vigour->getEnergy(), 15);
}
