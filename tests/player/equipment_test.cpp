/*
 * Checks the bag of equipment and props: how the server's answers fill it, and how pieces are
 * priced, strengthened, sorted, filtered, piled and used for recipes. The tests hand answers
 * straight to the callbacks of KEquipConnectionServer or add pieces themselves, then read
 * KEquipSystem back, often as the line of text that ids() makes of a list. Expected numbers follow
 * from the small tables that the Game fixture writes, so a change there changes them too. The bag
 * is shared, and Game's destructor clears it after a test.
 */
#include "player/equipment_requests.h"
#include "player/equipment_system.h"
#include "player/game.h"
#include "player/levels.h"
#include "player/user.h"

using testing::ElementsAre;

namespace {
KEquipSystem* bag() { return KEquipSystem::shareKEquipSystem(); }

// A piece as the server describes it.
void describe(Fields& answer, const char* id, int serial, const char* card = "0",
              std::initializer_list<int> extras = {}) {
  answer.add(id);
  answer.add(serial);
  answer.add(card);
  // The last of these sixteen numbers is the count of extras. Each extra then takes three fields
  // and five closing fields follow, so a wrong count would shift the start of the next piece.
  for (int field : {4, 1, 0, 10, 1, 20, 2, 30, 3, 40, 4, 50, 5, 60, 6, int(extras.size())}) answer.add(field);
  for (int extra : extras)
    for (int field : {extra, 9, 1}) answer.add(field);
  for (int field : {71, 72, 73, 74, 75}) answer.add(field);
}

// Writes a piece as its id and a space, with the number of pieces in brackets for a pile, so that
// one comparison covers members, order and piling. An empty list gives an empty string.
std::string ids(const EquipList& list) {
  std::string result;
  for (auto& equip : list) {
    result += equip->getEquipId() == KEquipInfoModel::materialPileId ? "pile" : equip->getEquipId();
    if (!equip->getMaterialArr().empty()) result += eng::fmt("(%d)", int(equip->getMaterialArr().size()));
    result += " ";
  }
  return result;
}

eng::Ref<KEquipInfoModel> piece(const char* id, int serial, const char* card = "0") {
  return eng::make<KEquipInfoModel>(id, serial, card);
}
} // namespace

TEST_F(Game, EquipmentComesFromTheServer) {
  auto* requests = KEquipConnectionServer::shareKEquipConnectionServer();
  Fields first{0, 80};
  describe(first, "a", 100, "0", {101, 102});
  describe(first, "b", 101, "12ab");
  requests->protocolCallback12(false, first);
  EXPECT_EQ(bag()->getEquipPackLimit(), 80);
  EXPECT_EQ(ids(bag()->getEquipInfoModelList()), "a b ");
  auto* a = bag()->getEquipInfoModelFromListByEquipId("a");
  EXPECT_EQ(a->getEquipInfo()->getEquipName(), "Sword");
  EXPECT_THAT(a->getArrExtAttribute(), ElementsAre("101", "102"));
  // Sword has quality 3, for which the fixture's ItemQuality_add holds 10/20.
  EXPECT_THAT(a->getExtAttLevel(), ElementsAre("10", "20"));
  // The pair 50 and 5 from describe() adds up to 55.
  EXPECT_EQ(a->getEquipBlood(), 55);
  EXPECT_EQ(a->getPurgeRestorePrepaid(), 75);
  EXPECT_EQ(bag()->getEquipInfoModelFromListByEquipId("b")->getEquipAdscriptionCardId(), "12ab");

  // Later answers add to the list, or stand for all of it after a loss of step. What is cut off does not count.
  Fields second{0, 80};
  describe(second, "c", 100);
  describe(second, "a", 101);
  describe(second, "d", 100, "0", {101});
  // Without its last field piece d is incomplete and has to be left out, while c and a before it
  // still count.
  second = Fields({second.texts().begin(), second.texts().end() - 1});
  requests->protocolCallback12(false, second);
  // The new a takes the place of the old one, now as a Shield, and c goes to the end.
  EXPECT_EQ(ids(bag()->getEquipInfoModelList()), "a b c ");
  EXPECT_EQ(bag()->getEquipInfoModelFromListByEquipId("a")->getEquipInfo()->getEquipName(), "Shield");
  // After this request the same answer replaces the list instead of adding to it: b, which it does
  // not name, goes. The known a stays ahead of c, although the answer names c first.
  bag()->requestList();
  requests->protocolCallback12(false, second);
  EXPECT_EQ(ids(bag()->getEquipInfoModelList()), "a c ");
  EXPECT_EQ(bag()->getEquipInfoModelFromListByEquipId("b"), nullptr);
  bag()->removeEquipInfoModelFromListByEquipId(bag()->getEquipInfoModelList()[0]->getEquipId()); // its own
  EXPECT_EQ(ids(bag()->getEquipInfoModelList()), "c ");
}

TEST_F(Game, PropsExpireByTheServersClock) {
  write("award_items", "1\nserial;name;\n7;Chest;\n");
  KUserInformationModel::shareKUserInformationModel()->setDeltaTime(1000);
  // The server's clock is the device's less the delta of 1000 seconds. One deadline lies exactly
  // twelve hours ahead and one a second beyond, an edge that reading the device's clock would
  // shift.
  const int64_t server = now - 1000, soon = 12 * 3600;
  // After the leading 0 come threes of id, serial and deadline in server seconds; a deadline of 0
  // means none and is read back as -1.
  KEquipConnectionServer::shareKEquipConnectionServer()->protocolCallback227(
      false, {0, "ever", 7, 0, "gone", 7, server - 1, "soon", 7, server + soon, "later", 7, server + soon + 1,
              "unknown", 8, 0});
  EXPECT_EQ(bag()->getRewardItemInfoModelList().size(), 4u);
  EXPECT_EQ(bag()->getRewardItemInfoModelFromListById("ever")->getRewardItemDeadLine(), -1);
  EXPECT_EQ(bag()->analyzeRewardItemInfoTimeOut(), 1);
}

TEST_F(Game, StrengtheningOfEquipment) {
  auto info = eng::make<KEquipInfo>();
  info->setEquipQuality(3);
  info->setEquipPrice(500);
  info->setStrVal(10);
  info->setHPVal(100);
  info->setEquipDescription("+%STRength, +%HP health, 5% of %X and %");
  // The piece shares info rather than copying it, so what is set on info further down, such as the
  // fray mark, shows in sword.
  auto sword = eng::make<KEquipInfoModel>("1", info);
  sword->setStrCritVal(5);
  // %STR becomes 10 + 5 = 15 and leaves the rest of the word standing; an unknown %X and a lone %
  // stay as they are.
  EXPECT_EQ(sword->getEquipDescription(), "+15ength, +100 health, 5% of %X and %");
  EXPECT_EQ(sword->getFinalEquipPrice(), 500);
  sword->setStrengthenLevel(2);
  // Quality 3 times the sale factor 20 times level 2 adds 120 to the base price, which gives 620.
  EXPECT_EQ(sword->getFinalEquipPrice(), 500 + 3 * 20 * 2);
  EXPECT_TRUE(sword->getEquipCanStrengthen());
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(12);
  // The player's level 12 plus greater_grade 5.
  EXPECT_EQ(sword->getStrengthenLimit(), 17);

  // Around the level from which diamonds are paid.
  EXPECT_EQ(sword->getStrengthenValueByLevel(StrengthTrack, 20), 22);
  // Level 20 still grows by the coin rule, 2 + 1 * 20 = 22; level 21 is the first by the other
  // rule, 4 + 2 * 21 = 46.
  EXPECT_EQ(sword->getStrengthenValueByLevel(StrengthTrack, 21), 46);
  // The sum over levels 1 to 3, each 2 + level, which makes 12.
  EXPECT_EQ(sword->getTotalStrengthenValue(StrengthTrack, 3), 3 + 4 + 5);
  // The cost is that of the next level: from 18 it is 19 * 150 coins and 19 * 3 smelt points, from
  // 19 it is 20 * 2 diamonds and 20 * 3. At the top grade of 60 nothing is left to pay.
  struct {
    int level, coins, smelt, currency;
  } costs[] = {{18, 19 * 150, 57, 0}, {19, 40, 60, 1}, {60, 0, 0, 1}};
  for (auto& c : costs) {
    sword->setLevelOfAgility(c.level);
    // The first argument picks the price: 1 for coins or diamonds, 0 for smelt points.
    EXPECT_EQ(sword->getStrengthenCost(1, AgilityTrack), c.coins) << c.level;
    EXPECT_EQ(sword->getStrengthenCost(0, AgilityTrack), c.smelt) << c.level;
    EXPECT_EQ(sword->getStrengthenCostType(AgilityTrack), c.currency) << c.level;
  }
  // Levels 10 and 51 lie just outside the coloured range, 11 and 50 just inside it.
  for (auto [level, color] : {std::pair{10, eng::white}, {11, {255, 202, 10}}, {50, {255, 35, 70}}, {51, eng::white}}) {
    sword->setLevelOfAgility(level);
    EXPECT_EQ(sword->getStrengthenLevelColor(), color) << level;
  }

  info->setStrGrowVal(2.5f);
  TEquipStrenAttInfo gains;
  gains.setEquipInfo(info);
  // Fills gains, which needs its info beforehand, as the growth value lies there.
  bag()->calculateEquipAttribute(5, 1, 0, gains, 3);
  const auto& strength = gains.gains[0];
  EXPECT_THAT((std::vector{strength.normal, strength.crit, strength.critMore, strength.perfectMore}),
              ElementsAre(3, 2, 2, 0));

  info->setIsFray(1);
  EXPECT_FALSE(sword->getEquipCanStrengthen());
}

TEST_F(Game, RecipesForWhichTheBagHoldsEverything) {
  write("item_combine", "1\nitem;m1;n1;m2;n2;m3;n3;m4;n4;coins;makes;tab;kind;open;\n"
                        "100;200;2;0;0;0;0;0;0;9;;1;0;1;\n101;200;3;0;0;0;0;0;0;9;;1;0;1;\n"
                        "201;200;1;0;0;0;0;0;0;9;;4;0;1;\n300;0;0;0;0;0;0;0;0;9;;1;0;0;\n");
  // Two loose pieces of 200 are in the bag. The worn one must not count, or 101, which needs
  // three, would come out as possible.
  for (auto id : {"a", "b"}) bag()->addEquipInfoModelToList(piece(id, 200));
  bag()->addEquipInfoModelToList(piece("worn", 200, "5"));
  bag()->analyzeSynthesizeInfoFromList();
  // The second argument goes with the tab column, not with kind: tab 1 answers to 0 and tab 4 to
  // 1. Recipe 300 needs no material but is not open.
  for (auto [serial, kind, can] :
       {std::tuple{100, 0, true}, {101, 0, false}, {201, 1, true}, {201, 0, false}, {300, 0, false}})
    EXPECT_EQ(bag()->analyzeCanSynthesized(serial, kind), can) << serial;
}

TEST_F(Game, ListsOfEquipment) {
  EquipList list{piece("a", 100), piece("b", 101, "5"), piece("c", 100), piece("d", 200)};
  list[1]->setStrengthenLevel(7);
  EXPECT_EQ(ids(KEquipSystem::sortEquipInfoModelList(list, EquipQuality, Ascending)), "d b a c ");
  // Equal pieces keep their order both ways, so a stays before c; descending is not simply the
  // reverse.
  EXPECT_EQ(ids(KEquipSystem::sortEquipInfoModelList(list, EquipQuality, Descending)), "a c b d ");
  // A key that cannot be sorted by gives an empty list, not the unsorted one.
  EXPECT_EQ(ids(KEquipSystem::sortEquipInfoModelList(list, EquipCommendCard, Ascending)), "");
  EXPECT_EQ(ids(KEquipSystem::getEquipInfoModelListByStrainer(list, EquipWorn, "5")), "b ");
  auto dear = eng::make<KEquipInfo>();
  // This is 2^24 + 1, the first whole number that a float cannot hold. Compared as floats, it
  // would also match 16777216.
  dear->setEquipPrice(16'777'217);
  const EquipList one{eng::make<KEquipInfoModel>("e", dear)};
  EXPECT_EQ(ids(KEquipSystem::getEquipInfoModelListByStrainer(one, EquipPrice, "16777217")), "e ");
  EXPECT_EQ(ids(KEquipSystem::getEquipInfoModelListByStrainer(one, EquipPrice, "16777216")), "");
  EXPECT_EQ(ids(KEquipSystem::getEquipInfoModelListByStrainer(list, EquipSerial, "100", KeepOthers)), "b d ");
  // Two values make a range: qualities 3, 2 and 3 lie within it, the copper's 1 does not.
  EXPECT_EQ(ids(KEquipSystem::getEquipInfoModelListByStrainer(list, EquipQuality, "2", "99")), "a b c ");
  // The wearer cannot be asked for as a range, so even b, worn by 5, is not found.
  EXPECT_EQ(ids(KEquipSystem::getEquipInfoModelListByStrainer(list, EquipWorn, "0", "9")), "");
}

TEST_F(Game, PilesOfMaterial) {
  EquipList list{piece("sword", 100)};
  for (int i = 0; i < 45; i++) {
    list.push_back(piece(std::to_string(i).c_str(), 200));
    if (i < 21) list.push_back(piece("tin", 201));
  }
  // A pile holds at most 20 and stands where its first piece stood: 45 coppers make 20, 20 and 5,
  // and 21 tins make 20 and a single one, which stays a plain piece.
  EXPECT_EQ(ids(KEquipSystem::pileWithMaterial(list)), "sword pile(20) pile(20) pile(20) tin pile(5) ");

  int id = 0;
  for (auto [serial, count] : {std::pair{200, 25}, {100, 3}, {300, 4}})
    for (int i = 0; i < count; i++) bag()->addEquipInfoModelToList(piece(std::to_string(id++).c_str(), serial));
  bag()->addEquipInfoModelToList(piece("worn", 100, "5"));
  // The 25 coppers take two places and the three swords one each; the splinters and the worn sword
  // take none.
  EXPECT_EQ(bag()->getEquipNum(), 5);
}

TEST_F(Game, PilesOfProps) {
  // Neither info gets a serial, so props are told apart by the info they share.
  auto chest = eng::make<KRewardItemInfo>(), key = eng::make<KRewardItemInfo>();
  PropList list;
  for (auto& [info, end] : {std::pair{chest, 900}, {chest, -1}, {key, -1}, {chest, -1}, {chest, 900}, {chest, -1}}) {
    list.push_back(eng::make<KRewardItemInfoModel>());
    list.back()->setRewardItemInfo(info);
    list.back()->setRewardItemDeadLine(end);
  }
  std::vector<std::pair<int, int>> piles; // pieces and deadline
  for (auto& prop : KEquipSystem::pileWithRewardItem(list))
    piles.emplace_back(prop->getStackCount(), prop->getRewardItemDeadLine());
  // Only chests without deadline are piled, in the place of the first. The two that end at 900
  // stay single although their deadlines agree.
  EXPECT_THAT(piles, ElementsAre(std::pair(1, 900), std::pair(3, -1), std::pair(1, -1), std::pair(1, 900)));
}
