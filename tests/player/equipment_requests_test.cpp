/*
 * Hands answers of the server straight to the callbacks and checks what the asker is told, what is
 * paid or gained, and what changes in the bag. The first test runs through answers to requests in
 * one table, with unlike results turned into text so that they can be compared alike. The second
 * sends changes that come unasked, one kind after another on the same bag, so each step relies on
 * those before it.
 */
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

// An empty field still gets its blank, so a missing id shows as two blanks in a row, as in "4  0 1
// 0 0".
std::string joined(const Fields& fields) {
  std::string all;
  for (auto& field : fields.texts()) all += (all.empty() ? "" : " ") + field;
  return all;
}
// What who asked is told.
std::string textOf(int result) { return joined({result}); }
std::string textOf(const EquipMelted& done) { return joined({done.result, done.smelt, done.rareSmelt}); }
std::string textOf(const EquipStrengthened& done) {
  // Of the gains just number 4 is shown. It is 10 for the piece in the bag, from the growth set in
  // its row, and 0 for one that is gone.
  return joined({done.result, done.equipId, done.newLevel, int(done.outcome), done.gains.gains[4].normal,
                 int(done.extraAttributes.size())});
}
std::string textOf(const EquipRerolled& done) {
  return joined({done.result, done.equipId, done.place, done.attribute, int(done.rerolled), int(done.types.size())});
}
std::string textOf(const EquipTrained& done) { return joined({done.result, done.equipId, done.gain, done.value}); }
// What was got is run together without blanks: 130001 and 2 read 1300012.
std::string textOf(const EquipDisassembled& done) { return joined({done.result, done.got.joined(0)}); }
std::string textOf(const PropUsed& done) { return joined({done.result, done.propId, done.value}); }
// Wraps a callback so that its answer comes back as text, whatever type it returns; this lets them
// share one table. The forms of textOf must stand above this template, or the one for int would
// not be found.
template <class R> std::function<std::string(const Fields&)> hear(R (Requests::*callback)(bool, const Fields&)) {
  return
      [=](const Fields& answer) { return textOf((Requests::shareKEquipConnectionServer()->*callback)(false, answer)); };
}

// Writes down what it is told.
struct Listener : KEquipConnectionServerNotification {
  // Registers itself and leaves again in the destructor, so no pointer to it is left behind when a
  // test stops early.
  Listener() { Requests::shareKEquipConnectionServer()->registerNotificationList(this); }
  ~Listener() override { Requests::shareKEquipConnectionServer()->removeFromNotificationList(this); }
  // Overwrites what was told before, so a test sees the latest notice and not their number.
  template <class... A> void hear(const char* what, const A&... fields) {
    told = what;
    const Fields all{fields...};
    for (auto& field : all.texts()) told += " " + field;
  }
  void equipListRefreshNotification(int kind) override { hear("refresh", kind); }
  std::string told;
};
} // namespace

TEST_F(Game, AnswersAboutEquipmentSettleWhatTheyCost) {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  auto info = eng::make<KEquipInfo>();
  info->setHPGrowVal(10);
  // The piece the answers below call "a". It stays in the bag for the whole table, so what one row
  // does to it is there for the next.
  bag()->addEquipInfoModelToList(eng::make<KEquipInfoModel>("a", info));
  struct {
    std::function<std::string(const Fields&)> hear;
    Fields answer;
    std::string told;
    // Rows that name no balances expect all four to stay at 100, which covers each refusal, even
    // where it carries a cost such as {2, 30}.
    std::vector<int> balances = {100, 100, 100, 100}; // coins, diamonds, smelt points, rare ones
  } cases[] = {
      {hear(&Requests::protocolCallback32), {0, 30}, "0", {70, 100, 100, 100}},
      {hear(&Requests::protocolCallback32), {2, 30}, "2"},
      {hear(&Requests::protocolCallback32), {}, "-99"},
      {hear(&Requests::protocolCallback36), {0, 1, 5}, "0", {100, 95, 100, 100}},
      {hear(&Requests::protocolCallback36), {3, 1, 5}, "3"},
      {hear(&Requests::protocolCallback39), {0, 30}, "0", {130, 100, 100, 100}},
      {hear(&Requests::protocolCallback40), {0, 300}, "0", {0, 100, 100, 100}},
      {hear(&Requests::protocolCallback41), {0, 7, 2}, "0 7 2", {100, 100, 107, 102}},
      {hear(&Requests::protocolCallback41), {1, 7, 2}, "1 0 0"},
      {hear(&Requests::protocolCallback42),
       {0, "a", 2, 5, 6, 7, 0, 1, 1, 2, 11, 12},
       "0 a 5 3 10 2",
       {93, 100, 94, 100}},
      {hear(&Requests::protocolCallback42), {0, "gone", 2, 5, 6, 7, 0, 1, 0, 9}, "0 gone 5 2 0 0", {93, 100, 94, 100}},
      {hear(&Requests::protocolCallback42), {4}, "4  0 1 0 0"},
      {hear(&Requests::protocolCallback63), {0, 10, 65}, "0", {100, 90, 100, 100}},
      {hear(&Requests::protocolCallback90), {0, "a", 1, 7, 1, 2, 3, 1, 2, "x", "y"}, "0 a 1 7 1 2", {99, 97, 100, 98}},
      {hear(&Requests::protocolCallback90), {5, "a"}, "5  0 0 0 0"},
      {hear(&Requests::protocolCallback93), {0, 1, 2, 3, 4}, "0", {101, 104, 102, 103}},
      {hear(&Requests::protocolCallback94), {0, 130001, 2}, "0 1300012"},
      {hear(&Requests::protocolCallback228), {0, "prop", 6, 1, 0, 0, 50}, "0 prop 6", {150, 100, 100, 100}},
      {hear(&Requests::protocolCallback228), {4, "prop", 6}, "4 prop "},
      {hear(&Requests::protocolCallback228), {3, "prop", 6}, "3  "},
      {hear(&Requests::protocolCallback230), {0, 3, "a", 4, 5}, "3"},
      {hear(&Requests::protocolCallback230), {0, 3, "a", 4}, "3"},
      {hear(&Requests::protocolCallback236), {0, "a", 1, 2, 3, 4, 5, 6}, "0 a 2 3", {96, 94, 100, 95}},
      {hear(&Requests::protocolCallback236), {1}, "1  0 0"},
  };
  // An empty answer is told as -99. A cost of 300 against 100 coins leaves 0 and not a debt.
  // Strengthening a piece that is gone is still paid for, though it shows no gain.
  for (auto& c : cases) {
    // Set back for each row, so that no expected balance depends on the rows before.
    KCoinSystem::shareKCoinSystem()->setCoin(100);
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(100);
    user->setFusionPoints(100);
    user->setFusionRarePoints(100);
    // The callback runs here and settles the cost, so the balances have to be read after it.
    EXPECT_EQ(c.hear(c.answer), c.told);
    EXPECT_EQ((std::vector{int(KCoinSystem::shareKCoinSystem()->getCoin()),
                           KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), user->getFusionPoints(),
                           user->getFusionRarePoints()}),
              c.balances)
        << c.told;
  }
  // Left by the answer to protocol 63, the one row above that tells a limit.
  EXPECT_EQ(bag()->getEquipPackLimit(), 65);
}

TEST_F(Game, ChangesInTheBagComeUnasked) {
  // Row 7 is the one known prop; a prop with row 8 is passed over further down.
  write("award_items", "1\nserial;name;\n7;Chest;\n");
  auto* requests = Requests::shareKEquipConnectionServer();
  Listener listener;
  auto push = [&](const Fields& fields) { requests->protocolCallback8(false, fields); };
  auto equip = [](const char* id) { return bag()->getEquipInfoModelFromListByEquipId(id); };

  // A new piece takes eight fields: its id, its row and six values, of which the last is read back
  // below. The lone field at the end is too short for a piece.
  push({1, 0, "a", 100, 1, 2, 3, 4, 5, 6, "b", 101, 0, 0, 0, 0, 0, 0, "cut"});
  EXPECT_EQ(listener.told, "refresh 1");
  EXPECT_EQ(bag()->getEquipInfoModelList().size(), 2u);
  EXPECT_EQ(equip("a")->getMPCritVal(), 6);
  EXPECT_THAT(equip("a")->getExtAttLevel(), ElementsAre("10", "20"));

  push({2, 0, "a", "card", "unknown", "card"});
  EXPECT_TRUE(equip("a")->isWorn());

  // New values, with another row, and with the same; records of unknown pieces are passed over.
  Fields changed{3, 0};
  // The unknown piece comes first on purpose: its whole record has to be stepped over, or the
  // fields of "a" would be read from the wrong place.
  for (auto id : {"unknown", "a"}) {
    const Fields record{id, 101, 4, 1, 0, 10, 1, 20, 2, 30, 3, 40, 4, 50, 5, 60, 6, 1, 7, 8, 1, 71, 72, 73, 74, 75};
    for (auto& field : record.texts()) changed.add(field);
  }
  push(changed);
  EXPECT_EQ(equip("a")->getEquipInfo()->getEquipName(), "Shield");
  // The base 50 and the 5 that follows it.
  EXPECT_EQ(equip("a")->getEquipBlood(), 55);
  EXPECT_THAT(equip("a")->getArrExtAttribute(), ElementsAre("7"));
  // This kind names no row, so the piece keeps the one it has. The 0 before the last five fields
  // says that no extra attributes follow, which must clear the old one.
  push({4, 0, "a", 9, 1, 0, 10, 1, 20, 2, 30, 3, 40, 4, 50, 6, 60, 6, 0, 71, 72, 73, 74, 76});
  EXPECT_EQ(equip("a")->getStrengthenLevel(), 9);
  EXPECT_EQ(equip("a")->getPurgeRestorePrepaid(), 76);
  EXPECT_TRUE(equip("a")->getArrExtAttribute().empty());
  // Now a 1 promises an extra attribute that is not there, so the record is too short. None of it
  // may be used, not even the level that stands before the gap.
  push({4, 0, "a", 5, 1, 0, 10, 1, 20, 2, 30, 3, 40, 4, 50, 6, 60, 6, 1, 71, 72, 73, 74, 76});
  EXPECT_EQ(equip("a")->getStrengthenLevel(), 9) << "of a record that is cut off";

  push({0, 0, "a", "unknown"});
  EXPECT_EQ(equip("a"), nullptr);

  auto fragments = [] {
    return KFragmentSystem::shareKFragmentSystem()->getFragmentInfoModelByFragmentSerialNum(5)->getFragmentNum();
  };
  push({5, 0, 5, 3});
  EXPECT_EQ(fragments(), 3);
  // The number told replaces the old one; were it added, 3 would remain.
  push({5, 0, 5, 0});
  EXPECT_EQ(fragments(), 0);

  KUserInformationModel::shareKUserInformationModel()->setDeltaTime(5);
  // The chest comes twice under one id: it is updated in its place and not listed again. Its
  // deadline is 1000 plus the 5 by which the clocks differ.
  push({6, 0, "chest", 7, 0, "other", 7, 0, "chest", 7, 1000, "unknown", 8, 0});
  ASSERT_EQ(bag()->getRewardItemInfoModelList().size(), 2u);
  EXPECT_EQ(bag()->getRewardItemInfoModelList()[0]->getRewardItemDeadLine(), 1005);
  push({7, 0, "chest"});
  ASSERT_EQ(bag()->getRewardItemInfoModelList().size(), 1u);
  EXPECT_EQ(bag()->getRewardItemInfoModelList()[0]->getRewardItemId(), "other");

  // Emptied so that silence can be seen: an unknown kind must not tell the listeners anything.
  listener.told.clear();
  push({99, 0, "other"});
  EXPECT_EQ(listener.told, "");
}
