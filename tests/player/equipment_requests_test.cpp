#include "player/equipment_requests.h"

#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/fragments.h"
#include "player/game.h"
#include "player/prepaid.h"
#include "player/user.h"

using Requests = KEquipConnectionServer;
using testing::ElementsAre;

namespace {
KEquipSystem* bag() { return KEquipSystem::shareKEquipSystem(); }

// Writes down what it is told.
struct Listener : KEquipConnectionServerNotification {
  Listener() { Requests::shareKEquipConnectionServer()->registerNotificationList(this); }
  ~Listener() override { Requests::shareKEquipConnectionServer()->removeFromNotificationList(this); }
  template <class... A> void hear(const char* what, const A&... fields) {
    told = what;
    const Fields all{fields...};
    for (auto& field : all.texts()) told += " " + field;
  }
  void equipListRefreshNotification(int kind) override { hear("refresh", kind); }
  void equipSynthesizeNotification(int result) override { hear("made", result); }
  void equipPackExtendNotification(int result) override { hear("extended", result); }
  void equipInstallOrUninstallNotification(int result, int operation) override { hear("fitted", result, operation); }
  void equipSaleNotification(int result) override { hear("sold", result); }
  void equipFixNotification(int result) override { hear("repaired", result); }
  void equipFusionNotification(int result, int smelt, int rare) override { hear("smelted", result, smelt, rare); }
  void useRewardItemNotification(int result, const std::string& id, const std::string& value) override {
    hear("used", result, id, value);
  }
  void equipStrengthenNotification(int result, const EquipStrengthened& done) override {
    hear("strengthened", result, done.equipId, done.newLevel, int(done.outcome), done.gains.gains[4].normal,
         int(done.extraAttributes.size()));
  }
  void equipFreeBaptizeNotification(int result, int count, const std::string& id, int a, int b) override {
    hear("free", result, count, id, a, b);
  }
  void equipBaptizeNotification(int result, const std::string& id, int index, int number, bool baptized,
                                const Texts& values) override {
    hear("baptized", result, id, index, number, int(baptized), int(values.size()));
  }
  void equipTrainingNotification(int result, const std::string& id, int a, int b, int c) override {
    hear("trained", result, id, a, b, c);
  }
  void equipPurgeNotification(int result) override { hear("purged", result); }
  void equipDisassemblyNotification(int result, const Fields& got) override { hear("apart", result, got.joined(0)); }
  std::string told;
};
} // namespace

TEST_F(Game, AnswersAboutEquipmentSettleWhatTheyCost) {
  auto* requests = Requests::shareKEquipConnectionServer();
  auto* user = KUserInformationModel::shareKUserInformationModel();
  auto info = eng::make<KEquipInfo>();
  info->setHPGrowVal(10);
  bag()->addEquipInfoModelToList(eng::make<KEquipInfoModel>("a", info));
  Listener listener;
  struct {
    void (Requests::*callback)(bool, const Fields&);
    Fields answer;
    std::string told;
    std::vector<int> balances = {100, 100, 100, 100}; // coins, diamonds, smelt points, rare ones
  } cases[] = {
      {&Requests::protocolCallback32, {0, 30}, "made 0", {70, 100, 100, 100}},
      {&Requests::protocolCallback32, {2, 30}, "made 2"},
      {&Requests::protocolCallback32, {}, "made -99"},
      {&Requests::protocolCallback36, {0, 1, 5}, "fitted 0 1", {100, 95, 100, 100}},
      {&Requests::protocolCallback36, {3, 1, 5}, "fitted 3 0"},
      {&Requests::protocolCallback39, {0, 30}, "sold 0", {130, 100, 100, 100}},
      {&Requests::protocolCallback40, {0, 300}, "repaired 0", {0, 100, 100, 100}},
      {&Requests::protocolCallback41, {0, 7, 2}, "smelted 0 7 2", {100, 100, 107, 102}},
      {&Requests::protocolCallback41, {1, 7, 2}, "smelted 1 0 0"},
      {&Requests::protocolCallback42,
       {0, "a", 2, 5, 6, 7, 0, 1, 1, 2, 11, 12},
       "strengthened 0 a 5 3 10 2",
       {93, 100, 94, 100}},
      {&Requests::protocolCallback42,
       {0, "gone", 2, 5, 6, 7, 0, 1, 0, 9},
       "strengthened 0 gone 5 2 0 0",
       {93, 100, 94, 100}},
      {&Requests::protocolCallback42, {4}, "strengthened 4  0 1 0 0"},
      {&Requests::protocolCallback63, {0, 10, 65}, "extended 0", {100, 90, 100, 100}},
      {&Requests::protocolCallback90,
       {0, "a", 1, 7, 1, 2, 3, 1, 2, "x", "y"},
       "baptized 0 a 1 7 1 2",
       {99, 97, 100, 98}},
      {&Requests::protocolCallback90, {5, "a"}, "baptized 5 0 0 0 0 0"},
      {&Requests::protocolCallback93, {0, 1, 2, 3, 4}, "purged 0", {101, 104, 102, 103}},
      {&Requests::protocolCallback94, {0, 130001, 2}, "apart 0 1300012"},
      {&Requests::protocolCallback228, {0, "prop", 6, 1, 0, 0, 50}, "used 0 prop 6", {150, 100, 100, 100}},
      {&Requests::protocolCallback228, {4, "prop", 6}, "used 4 prop "},
      {&Requests::protocolCallback228, {3, "prop", 6}, "used 3  "},
      {&Requests::protocolCallback230, {0, 3, "a", 4, 5}, "free 0 3 a 4 5"},
      {&Requests::protocolCallback230, {0, 3, "a", 4}, "free 0 3  0 0"},
      {&Requests::protocolCallback236, {0, "a", 1, 2, 3, 4, 5, 6}, "trained 0 a 1 2 3", {96, 94, 100, 95}},
      {&Requests::protocolCallback236, {1}, "trained 1 0 0 0 0"},
  };
  for (auto& c : cases) {
    KCoinSystem::shareKCoinSystem()->setCoin(100);
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(100);
    user->setFusionPoints(100);
    user->setFusionRarePoints(100);
    (requests->*c.callback)(false, c.answer);
    EXPECT_EQ(listener.told, c.told);
    EXPECT_EQ((std::vector{int(KCoinSystem::shareKCoinSystem()->getCoin()),
                           KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), user->getFusionPoints(),
                           user->getFusionRarePoints()}),
              c.balances)
        << c.told;
  }
  EXPECT_EQ(bag()->getEquipPackLimit(), 65);
}

TEST_F(Game, ChangesInTheBagComeUnasked) {
  write("award_items", "1\nserial;name;\n7;Chest;\n");
  auto* requests = Requests::shareKEquipConnectionServer();
  Listener listener;
  auto push = [&](const Fields& fields) { requests->protocolCallback8(false, fields); };
  auto equip = [](const char* id) { return bag()->getEquipInfoModelFromListByEquipId(id); };

  push({1, 0, "a", 100, 1, 2, 3, 4, 5, 6, "b", 101, 0, 0, 0, 0, 0, 0, "cut"});
  EXPECT_EQ(listener.told, "refresh 1");
  EXPECT_EQ(bag()->getEquipInfoModelList().size(), 2u);
  EXPECT_EQ(equip("a")->getMPCritVal(), 6);
  EXPECT_THAT(equip("a")->getExtAttLevel(), ElementsAre("10", "20"));

  push({2, 0, "a", "card", "unknown", "card"});
  EXPECT_TRUE(equip("a")->isWorn());

  // New values, with another row, and with the same; records of unknown pieces are passed over.
  Fields changed{3, 0};
  for (auto id : {"unknown", "a"}) {
    const Fields record{id, 101, 4, 1, 0, 10, 1, 20, 2, 30, 3, 40, 4, 50, 5, 60, 6, 1, 7, 8, 1, 71, 72, 73, 74, 75};
    for (auto& field : record.texts()) changed.add(field);
  }
  push(changed);
  EXPECT_EQ(equip("a")->getEquipInfo()->getEquipName(), "Shield");
  EXPECT_EQ(equip("a")->getEquipBlood(), 55);
  EXPECT_THAT(equip("a")->getArrExtAttribute(), ElementsAre("7"));
  push({4, 0, "a", 9, 1, 0, 10, 1, 20, 2, 30, 3, 40, 4, 50, 6, 60, 6, 0, 71, 72, 73, 74, 76});
  EXPECT_EQ(equip("a")->getStrengthenLevel(), 9);
  EXPECT_EQ(equip("a")->getPurgeRestorePrepaid(), 76);
  EXPECT_TRUE(equip("a")->getArrExtAttribute().empty());
  push({4, 0, "a", 5, 1, 0, 10, 1, 20, 2, 30, 3, 40, 4, 50, 6, 60, 6, 1, 71, 72, 73, 74, 76});
  EXPECT_EQ(equip("a")->getStrengthenLevel(), 9) << "of a record that is cut off";

  push({0, 0, "a", "unknown"});
  EXPECT_EQ(equip("a"), nullptr);

  auto fragments = [] {
    return KFragmentSystem::shareKFragmentSystem()->getFragmentInfoModelByFragmentSerialNum(5)->getFragmentNum();
  };
  push({5, 0, 5, 3});
  EXPECT_EQ(fragments(), 3);
  push({5, 0, 5, 0});
  EXPECT_EQ(fragments(), 0);

  KUserInformationModel::shareKUserInformationModel()->setDeltaTime(5);
  push({6, 0, "chest", 7, 0, "other", 7, 0, "chest", 7, 1000, "unknown", 8, 0});
  ASSERT_EQ(bag()->getRewardItemInfoModelList().size(), 2u);
  EXPECT_EQ(bag()->getRewardItemInfoModelList()[0]->getRewardItemDeadLine(), 1005);
  push({7, 0, "chest"});
  ASSERT_EQ(bag()->getRewardItemInfoModelList().size(), 1u);
  EXPECT_EQ(bag()->getRewardItemInfoModelList()[0]->getRewardItemId(), "other");

  listener.told.clear();
  push({99, 0, "other"});
  EXPECT_EQ(listener.told, "");
}
