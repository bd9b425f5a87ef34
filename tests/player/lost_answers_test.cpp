/*
 * Lists the deeds of the player's systems, of heroes and of equipment for LostAnswers, and checks
 * apart from these that a player whose line stays away does not pay twice. The deeds of one test
 * share one account and run in the order of the list. On an open line no answer comes between
 * them, so a deed cannot rely on the game having seen the one before. A new deed therefore needs
 * pieces that earlier ones have not used up.
 */
#include "player/lost_answers.h"

#include "player/card_requests.h"
#include "player/equipment_requests.h"
#include "player/skill_requests.h"

TEST_P(LostAnswers, OfThePlayersSystems) {
  ASSERT_TRUE(upToDate());
  // Set once the login's answers are in and before the first picture is taken, so that it belongs
  // to the state from which the deeds start.
  server->control("set energy 3; 20");
  showsWhatIsTrue({
      {"energy is bought", [] { KVigorSystem::shareKVigorSystem()->buyEnergy(); }},
      {"room for heroes", [] { KCardConnectionServer::shareKCardConnectionServer()->protocol_62_cardPackExtend(); }},
      {"room in the bag",
       [] { KEquipConnectionServer::shareKEquipConnectionServer()->protocol_63_equipPackExtend({}); }},
      {"a pet is bought", [] { KCardConnectionServer::shareKCardConnectionServer()->protocol_195_buyPet("3002322"); }},
      {"a piece is melted",
       [] { KEquipConnectionServer::shareKEquipConnectionServer()->protocol_41_equipFusion({"equip-9"}, {}); }},
      {"a talent grows", [] { WTalentSystem::shareSystem()->requestTalentLevelup(101); }},
  });
}

// These fetch the shared object at each call. A kept pointer would not outlast showsWhatIsTrue(),
// which clears all systems before its second login.
static auto* cards() { return KCardConnectionServer::shareKCardConnectionServer(); }
// The sender of requests, not the KEquipSystem that holds the pieces.
static auto* bag() { return KEquipConnectionServer::shareKEquipConnectionServer(); }
static auto* skills() { return KSkillConnectionServer::shareKSkillConnectionServer(); }
static auto* fragments() { return KFragmentSystem::shareKFragmentSystem(); }

TEST_P(LostAnswers, OfHeroes) {
  showsWhatIsTrue({
      {"one is sold", [] { cards()->protocol_31_cardSale({"card-1"}); }},
      {"one devours another", [] { cards()->protocol_33_cardStrengthen("card-3", {"card-2"}); }},
      {"one evolves",
       [] {
         // These two pieces are named in OfEquipment too; that does no harm, as each test starts a
         // server of its own.
         cards()->protocol_35_cardEvolution("card-1036111", {"equip-4", "equip-7"});
       }},
      {"one breaks through",
       [] {
         fragments()->protocol_135_cardStrength({"card-1032134", "card-1032134-2"});
       }},
      {"one is protected", [] { cards()->protocol_37_cardProtect("card-5", 1); }},
      {"one becomes souls", [] { fragments()->protocol_134_cardFusion({"card-4"}); }},
      {"a skill is learnt", [] { skills()->protocol_34_skillLevelUp("card-11", 1); }},
      {"a skill is forgotten", [] { skills()->protocol_358_skillLevelDown("card-10", 1, 100381); }},
      {"a bond grows", [] { MCardsCombSystem::shareMCardsCombSystem()->requestCardCombLevelup(107); }},
      {"fragments are exchanged", [] { fragments()->protocol_133_exchange(SoulShop, 10341252, true); }},
      {"fragments become souls",
       [] {
         fragments()->protocol_137_fragmentFusion({10341251, 1});
       }},
      {"other fragments are offered", [] { fragments()->protocol_136_refreshExchangeList(DiamondShop); }},
  });
}

TEST_P(LostAnswers, OfEquipment) {
  showsWhatIsTrue({
      {"a piece is sold", [] { bag()->protocol_39_equipSale({"equip-2"}, {}); }},
      {"a piece is put on",
       [] { bag()->protocol_36_equipInstallOrUninstall("card-2009331", 0, "equip-1", PutOn, {}); }},
      {"a piece is made",
       [] {
         // None of the seven may be sold, worn or used up by the deeds above, which is why equip-1
         // and equip-2 are not among them.
         bag()->protocol_32_equipSynthesize(
             130017, {"equip-6", "equip-17", "equip-18", "equip-19", "equip-20", "equip-4", "equip-5"}, {});
       }},
      {"a piece is repaired",
       [] {
         // The first id is the piece to repair, the list holds the three given for it.
         bag()->protocol_40_equipFix("equip-10", {"equip-11", "equip-12", "equip-13"}, {});
       }},
      {"a piece is strengthened", [] { bag()->protocol_42_equipStrengthen("equip-3", 1, 1, {}); }},
      {"a piece is purged", [] { bag()->protocol_93_purge("bow-1", {}); }},
      {"a piece is taken apart", [] { bag()->protocol_94_disassembly("equip-9", {}); }},
      {"an attribute is unlocked", [] { bag()->protocol_90_baptize("sword-1", 1, {}); }},
      {"an attribute is trained", [] { bag()->protocol_236_baptizeConfrim("sword-1", 0, 1, {}); }},
      {"an attribute is exchanged", [] { bag()->protocol_90_baptize("sword-1", 0, {}); }},
      {"a chest is opened", [] { bag()->protocol_228_useRewardItem("prop-1", {}); }},
  });
}

TEST_F(Play, ALineThatStaysAwayIsNoReasonToPayUnseen) {
  auto* talents = WTalentSystem::shareSystem();
  ASSERT_TRUE(upToDate());
  // Counts from the next request, so the wait above must have emptied the line first. The talent's
  // answer is then lost and no new line can be had until "closed off".
  server->control("after 1 closed on");
  talents->requestTalentLevelup(101);
  EXPECT_TRUE(soon([this] { return !net->awaits(); }));
  server->control("closed off");
  EXPECT_EQ(talents->getCurLevel(101), 0) << "nobody has told";
  // This tap brings the line back and with it the level that the first request had already bought.
  // Level 2 here would mean that he paid a second time without knowing of the first.
  talents->requestTalentLevelup(101);
  EXPECT_TRUE(soon([&] { return !net->awaits() && talents->getCurLevel(101) > 0; }));
  EXPECT_EQ(talents->getCurLevel(101), 1) << "he sees this before he pays for more";
  // Now that he has seen level 1, a tap buys again.
  talents->requestTalentLevelup(101);
  EXPECT_TRUE(soon([&] { return talents->getCurLevel(101) == 2; }));
}
