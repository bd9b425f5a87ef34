/*
 * Plays requests about equipment through to their end: a test sends one, waits for the result it
 * is told, then waits for the bag or the hero to show the change. The result and the change are
 * waited for apart, since the one does not prove the other. Steps build on those before them,
 * because worn pieces, sold pieces and coins carry over within a test, so their order matters.
 */
#include "player/card_system.h"
#include "player/coins.h"
#include "player/equipment_requests.h"
#include "player/equipment_system.h"
#include "player/play.h"
#include "player/prepaid.h"

namespace {
// Holds the latest result. Once the expected one has come, gives puts the waiting value back, so
// that an old 0 cannot pass for the answer to the next request. After a failed wait nothing is put
// back. The callback captures this, so the object must stay where it is and outlive the requests.
struct Results {
  bool gives(int result) {
    return soon([&] { return last == result; }) && (last = waiting, true);
  }
  // Lies outside the results expected below, which run from 0 to 5, so a check cannot succeed
  // before an answer has come.
  static constexpr int waiting = 1000;
  int last = waiting;
  const Answer<> told = [this](int result) { last = result; };
};
} // namespace

TEST_F(Play, DressesHeroesFromTheBag) {
  auto* bag = KEquipSystem::shareKEquipSystem();
  auto* cards = KCardSystem::shareKCardSystem();
  auto* requests = KEquipConnectionServer::shareKEquipConnectionServer();
  // Both lists must be in first: the lookups below use the found card and pieces without a check
  // for null.
  ASSERT_TRUE(soon([&] { return bag->getIsInited() && cards->getIsInited(); }));
  Results results;
  const std::string hero = "card-2009331";
  // Looks the card up anew at each call, so a polled condition sees the present piece; a bare
  // place reads as empty text.
  auto worn = [&](size_t slot) {
    auto& piece = cards->getCardInfoModelFromListByCardId(hero)->cardEquips[slot];
    return piece ? piece->getEquipId() : "";
  };

  requests->protocol_36_equipInstallOrUninstallMore(hero, PutOn, {{0, "equip-7"}, {5, "equip-1"}}, results.told);
  EXPECT_TRUE(results.gives(0));
  EXPECT_TRUE(soon([&] { return worn(0) == "equip-7" && worn(5) == "equip-1"; }));
  EXPECT_TRUE(soon([&] { return bag->getEquipInfoModelFromListByEquipId("equip-1")->isWorn(); }));
  // The piece sits in place 5. Putting it into place 1 therefore gives 3, and taking it off from
  // place 1 gives 4.
  requests->protocol_36_equipInstallOrUninstall(hero, 1, "equip-1", PutOn, results.told);
  EXPECT_TRUE(results.gives(3)) << "somebody wears it";
  requests->protocol_36_equipInstallOrUninstall(hero, 1, "equip-1", TakeOff, results.told);
  EXPECT_TRUE(results.gives(4)) << "it is not there";
  requests->protocol_39_equipSale({"equip-1"}, results.told);
  EXPECT_TRUE(results.gives(1)) << "what is worn is not sold";

  requests->protocol_36_equipInstallOrUninstall(hero, 0, "equip-2", PutOn, results.told); // in place of the other
  EXPECT_TRUE(results.gives(0));
  // The piece that is replaced must also be set free, not just vanish from the hero.
  EXPECT_TRUE(
      soon([&] { return worn(0) == "equip-2" && !bag->getEquipInfoModelFromListByEquipId("equip-7")->isWorn(); }));
  // Place 0 is named, yet place 5 has to come free as well.
  requests->protocol_36_equipInstallOrUninstall(hero, 0, "0", TakeAllOff, results.told);
  EXPECT_TRUE(results.gives(0));
  EXPECT_TRUE(soon([&] { return worn(0).empty() && worn(5).empty(); }));

  // What is not in the bag, or beyond the places of a hero, is not even asked for.
  requests->protocol_36_equipInstallOrUninstall(hero, 0, "unknown", PutOn, results.told);
  // The places run from 0 to 5, so 6 is the first one beyond them; the seven pieces of the next
  // call are one more than fit.
  requests->protocol_36_equipInstallOrUninstall(hero, 6, "equip-2", PutOn, results.told);
  requests->protocol_36_equipInstallOrUninstallMore(
      hero, PutOn, std::vector(7, KEquipConnectionServer::Placed{0, "equip-2"}), results.told);
  // No result is checked for the three calls above. This accepted request gives something to wait
  // for before place 0 is seen to be still bare.
  requests->protocol_63_equipPackExtend(results.told);
  EXPECT_TRUE(results.gives(0));
  EXPECT_EQ(bag->getEquipPackLimit(), 70);
  EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 4980);
  EXPECT_TRUE(worn(0).empty());
}

TEST_F(Play, SellsRepairsAndUsesWhatIsInTheBag) {
  auto* bag = KEquipSystem::shareKEquipSystem();
  auto* requests = KEquipConnectionServer::shareKEquipConnectionServer();
  ASSERT_TRUE(soon([&] { return bag->getIsInited() && !bag->getRewardItemInfoModelList().empty(); }));
  Results results;
  auto coins = [] { return KCoinSystem::shareKCoinSystem()->getCoin(); };

  // Read before the sale, because afterwards the lookup of the piece gives null.
  const int price = bag->getEquipInfoModelFromListByEquipId("equip-1")->getFinalEquipPrice();
  requests->protocol_39_equipSale({"equip-1"}, results.told);
  EXPECT_TRUE(results.gives(0));
  EXPECT_EQ(coins(), 100000 + price);
  EXPECT_TRUE(soon([&] { return !bag->getEquipInfoModelFromListByEquipId("equip-1"); }));

  // The pointer is kept over the repair: the checks below expect this same object to take on the
  // new row and values.
  auto* broken = bag->getEquipInfoModelFromListByEquipId("equip-10");
  requests->protocol_40_equipFix("equip-10", {"equip-4", "equip-5"}, results.told);
  EXPECT_TRUE(results.gives(2)) << "it takes three";
  requests->protocol_40_equipFix("equip-10", {"equip-4", "equip-5", "equip-11"}, results.told);
  EXPECT_TRUE(results.gives(0));
  EXPECT_TRUE(soon([&] { return broken->getEquipInfo()->getEquipName() == "Steel Sword"; }));
  // The refused repair with two pieces cost nothing; 1200 is taken once, for the one with three.
  EXPECT_EQ(coins(), 100000 + price - 1200);
  EXPECT_EQ(broken->getAPVal(), broken->getEquipInfo()->getAPVal());

  // A short bow of a hunting bow, four lumps of iron and two of copper.
  const KEquipConnectionServer::Ids parts = {"equip-6",  "equip-17", "equip-18", "equip-19",
                                             "equip-20", "equip-12", "equip-13"};
  // The range ends one early, which leaves out equip-13.
  requests->protocol_32_equipSynthesize(130017, {parts.begin(), parts.end() - 1}, results.told);
  EXPECT_TRUE(results.gives(2)) << "one is missing";
  requests->protocol_32_equipSynthesize(130017, parts, results.told);
  EXPECT_TRUE(results.gives(0));
  EXPECT_TRUE(soon([&] { return bag->getArrOfEquipBySerialNum(130017).size() == 1; }));
  EXPECT_FALSE(bag->getEquipInfoModelFromListByEquipId("equip-13"));

  // Counted just before the chest is opened, since the sale, the repair and the making above have
  // changed the number.
  const size_t pieces = bag->getEquipInfoModelList().size();
  requests->protocol_228_useRewardItem("prop-1", [&](const PropUsed& done) { results.last = done.result; }); // a chest
  EXPECT_TRUE(results.gives(0));
  EXPECT_TRUE(soon([&] { return bag->getEquipInfoModelList().size() == pieces + 1; }));
  EXPECT_TRUE(soon([&] { return !bag->getRewardItemInfoModelFromListById("prop-1"); }));
  // The chest is used up by now, so the same request gives 5.
  requests->protocol_228_useRewardItem("prop-1", [&](const PropUsed& done) { results.last = done.result; });
  EXPECT_TRUE(results.gives(5));
  requests->protocol_228_useRewardItem(
      "prop-3", [&](const PropUsed& done) { results.last = done.result; }); // takes the key along
  EXPECT_TRUE(results.gives(0));
  EXPECT_TRUE(soon([&] { return !bag->getRewardItemInfoModelFromListById("prop-4"); }));
}
