/*
 * Checks which pieces a choice lists and how the pack screen turns taps into an answer. The first
 * test compares lists written as text; the others open a pack whose callbacks write into local
 * variables, tap cells, confirm and count the alerts. Cells are tapped by position, so the order
 * of the lists matters throughout.
 */
#include "equipment/bag_fixture.h"

#include "ui/quantity_selector.h"

using namespace eng;
using testing::ElementsAre;
using Kind = EquipChoice::Kind;

// Writes a list as ids with spaces between. A pile becomes its count and the id of its first
// material, so three pieces of copper read "3copper".
static std::string ids(const EquipList& list) {
  std::string result;
  for (auto& equip : list) {
    result += result.empty() ? "" : " ";
    result +=
        isPile(*equip) ? fmt("%d%s", countOf(*equip), equip->getMaterialArr()[0]->getEquipId()) : equip->getEquipId();
  }
  return result;
}

TEST_F(Equipment, EachListHasItsPiecesInItsOrder) {
  add("short", ShortSword);
  add("steel", SteelSword, 4);
  add("knight", KnightsSword, 12);
  add("dawn", Dawnblade);
  add("broken", BrokenSword);
  add("worn", SteelSword, 1, "somebody");
  add("best", KnightsSword, 30, "somebody");
  for (auto id : {"copper", "ingot", "bar"}) add(id, Copper);
  add("iron", Iron);

  // Where a row has three tabs, the second and third share out what the first holds. Browse and
  // Sell leave out "worn" and "best", which belong to a card.
  const struct {
    Kind kind;
    std::vector<std::string> tabs;
  } lists[] = {
      {Kind::Browse, {"dawn knight steel broken short", "iron 3copper"}},
      {Kind::Sell, {"dawn knight steel short broken", "iron 3copper"}},
      {Kind::Repair, {"broken", "broken", ""}},
      {Kind::Strengthen, {"dawn knight steel worn short", "steel worn short", "dawn knight"}},
      {Kind::Baptize, {"best knight", "", "best knight"}},
      {Kind::Disassemble, {"dawn", "", "dawn"}},
      {Kind::Purge, {"best knight steel worn", "steel worn", "best knight"}},
  };
  for (auto& [kind, tabs] : lists) {
    std::vector<std::string> found;
    for (auto& tab : EquipChoice{.kind = kind}.tabs()) found.push_back(ids(tab));
    EXPECT_EQ(found, tabs) << kind;
  }
  // The ignored piece is "short", the first one added, so the second tab shrinks from "steel worn
  // short" to "steel worn".
  EquipChoice ignoring{.kind = Kind::Strengthen, .ignored = {bag->getEquipInfoModelList()[0]}};
  EXPECT_EQ(ids(ignoring.tabs()[1]), "steel worn");

  const EquipChoice recipes{.kind = Kind::BasicRecipes}, all{.kind = Kind::BasicRecipes, .library = true};
  EXPECT_FALSE(recipes.tabs()[0].empty());
  EXPECT_GT(all.tabs()[0].size(), recipes.tabs()[0].size());
  EXPECT_EQ(EquipChoice{.kind = Kind::MaterialRecipes}.tabs().size(), 1u);
}

TEST_F(Equipment, PilesAreChosenInPart) {
  for (auto id : {"a", "b", "c", "d"}) add(id, Copper);
  add("sword", ShortSword);
  bag->getEquipInfoFromListByEquipSerialNum(Copper)->setIfSmelt(1);
  std::vector<std::string> chosen;
  EquipList last;
  // Opens a pack with the given pieces chosen beforehand. The result is kept in last as well as in
  // ids, so that the second round can hand the same list back.
  auto fuse = [&](EquipList before) {
    open(make<KEquipPack>(EquipChoice{.kind = Kind::Fuse,
                                      .chosen =
                                          [&](const EquipList& list) {
                                            last = list;
                                            chosen = idsOf(list);
                                          },
                                      .preselected = std::move(before)}));
  };
  fuse({});
  confirm();
  EXPECT_EQ(GAlertView::open(), 1) << "nothing is chosen";
  tap("OK");
  const auto list = EquipChoice{.kind = Kind::Fuse}.tabs()[0];
  ASSERT_EQ(list.size(), 2u);
  // Looks up whether the pile is cell 0 or 1 instead of relying on an order; 1 - pile is then the
  // sword.
  const int pile = isPile(*list[0]) ? 0 : 1;
  tapCell(pile);
  auto* picker = as<LSelectLayer>(main->getShowLayer(0));
  ASSERT_TRUE(picker);
  EXPECT_EQ(picker->getMaxNumber(), 4);
  add("late", ShortSword); // the lists are made anew behind the question
  KEquipConnectionServer::shareKEquipConnectionServer()->protocolCallback8(false, {2, 0});
  // Three of the four are taken from the front of the pile: a, b and c go, d stays.
  picker->setNumber(3);
  tap("btn_confirm_normal");
  tapCell(1 - pile);
  confirm();
  EXPECT_THAT(chosen, testing::UnorderedElementsAre("a", "b", "c", "sword"));
  EXPECT_FALSE(as<KEquipPack>(main->getLayer(1))) << "it closes";

  // Without this the old ids would satisfy the last check even if the second pack reported
  // nothing.
  chosen.clear();
  fuse(last);
  confirm();
  EXPECT_THAT(chosen, testing::UnorderedElementsAre("a", "b", "c", "sword")) << "each of them once";
}

TEST_F(Equipment, AHeroIsDressedWithWhatHeCanWear) {
  hero("hero", 40);
  add("dawn", Dawnblade);
  add("short", ShortSword);
  add("buckler", Buckler);
  open(make<KEquipPack>(EquipChoice{.kind = Kind::Dress, .card = "hero", .slots = {2}}));
  // Taps OK only if an alert is open, so a failed count does not lead to a tap on a missing
  // button.
  auto alerts = [&](const char* why) {
    EXPECT_EQ(GAlertView::open(), 1) << why;
    if (GAlertView::open()) tap("OK");
  };
  confirm();
  alerts("nothing is chosen");
  tapCell(0);
  alerts("his quality is too low for the best");
  tapCell(1);
  tapCell(2);
  confirm();
  EXPECT_EQ(GAlertView::open(), 1) << "one place, one piece, one question";
  tap("Cancel");
  // The pack was given the hero's id alone, so he can vanish while it is open; confirming must
  // then end in a message.
  KCardSystem::shareKCardSystem()->removeCardInfoModelFromListByCardId("hero");
  confirm();
  alerts("he is gone");
}

// One choice takes the place of the other.
TEST_F(Equipment, OnePieceIsChosenForTheSmith) {
  add("steel", SteelSword, 2);
  add("short", ShortSword);
  std::string chosen;
  // Adds to the text instead of replacing it, so a second piece or a second call would show.
  const auto take = [&](const EquipList& list) {
    for (auto& equip : list) chosen += equip->getEquipId();
  };
  open(make<KEquipPack>(EquipChoice{.kind = Kind::Strengthen, .chosen = take}));
  tapCell(0);
  tapCell(1);
  confirm();
  EXPECT_EQ(chosen, "short");
}

TEST_F(Equipment, TheGuildTakesNoMoreThanCounts) {
  for (auto id : {"a", "b", "c"}) add(id, ShortSword); // worth 150 each
  int given = 0;
  // Half of the worth counts, so an allowance of 100 is used up by 200 coins. One sword is worth
  // 150, which leaves room for a second; with two the sum is 300, and the third tap is refused.
  EquipChoice about{.kind = Kind::Contribute, .rate = .5f, .allowance = [] { return 100; }};
  // A refusal adds 0. The choice outlives it, so the next confirm gives both swords without new
  // taps.
  about.given = [&](const EquipList& list, bool agreed) { given += agreed ? int(list.size()) : 0; };
  open(make<KEquipPack>(about));
  tapCell(0);
  tapCell(1);
  EXPECT_EQ(GAlertView::open(), 0);
  tapCell(2);
  EXPECT_EQ(GAlertView::open(), 1) << "300 coins are more than 200 already";
  tap("OK");
  confirm();
  tap("Cancel");
  EXPECT_EQ(given, 0);
  confirm();
  tap("OK");
  EXPECT_EQ(given, 2);
}
