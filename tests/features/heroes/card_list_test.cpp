/*
 * Checks which heroes a list offers for a purpose, in which order, and how the player's choice
 * gets from the rows to the one who asked. A HeroChoice carries the purpose and a callback; its
 * rows give the candidates, and LCardListShow shows them and hands over the chosen cards on
 * confirmation. The tests on HeroLists put cards straight into the shared card system and feed
 * server answers in by calling the protocol callbacks. They tap at fixed places, so the layout of
 * the list is part of what they rely on. The sale at the end runs against a server instead.
 */
#include "heroes/card_list.h"

#include "engine/all_of.h"
#include "engine/draw/painter.h"
#include "navigation/at_home.h"
#include "navigation/screens.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/user.h"
#include "time_of.h"
#include "ui/alerts.h"

#include <ctime>
#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// Cards must be added before the list is opened, or a server answer must follow, as in the test
// that keeps a choice.
struct HeroLists : MainScene {
  KCardSystem* cards = KCardSystem::shareKCardSystem();
  // A card whose hero has another group and quality than the table says.
  KCardInfoModel* add(const std::string& id, int group, int quality, int level = 1, int serial = 1006114) {
    // The entry of the table is copied, since the setters below would otherwise change the hero
    // for every card that shares it. The serial number has to be in the table, because the result
    // is dereferenced unchecked.
    auto hero = make<KCardInfo>(*cards->getCardInfoFromListByCardSerialNum(serial));
    hero->setCardIngroup(group);
    hero->setCardQuality(quality);
    hero->setCardStarLevel(quality);
    // Price and experience rise with the quality, so sorting by either agrees with sorting by
    // quality: quality 4 costs 40 and feeds 400.
    hero->setCardPrice(quality * 10);
    hero->setCardLickExp(quality * 100);
    auto card = make<KCardInfoModel>(id, hero);
    card->setCardLevel(level);
    cards->addCardInfoModelToList(card);
    // The plain pointer stays good after the local reference ends, because the card system's list
    // holds the card.
    return card.get();
  }
  static std::vector<std::string> rows(const HeroChoice& choice, int type = AllTypes) {
    std::vector<std::string> ids;
    for (auto& card : choice.rows(type)) ids.push_back(card->getCardId());
    return ids;
  }
  static void team(const std::vector<std::string>& heroes) {
    // The number of heroes stands before their names, so the two must agree. For captain and
    // member the answer reads 0, 1, 1, 1, 1, 0, 0, 2, captain, member, 0, 0.
    Fields fields{0, 1, 1, 1, 1, 0, 0, heroes.size()};
    for (auto& hero : heroes) fields.add(hero);
    fields.add(0), fields.add(0);
    WHeroTeamManager::shareWHeroTeamManager()->protocolCallback18(false, fields);
  }

  // The list lies on an empty bottom layer and so becomes layer 1; tests ask for that layer to
  // learn whether the list has closed. The pointer is good only while the main scene keeps the
  // list.
  LCardListShow* open(HeroChoice about) {
    auto list = make<LCardListShow>(std::move(about));
    main->setLayerNoVisible(make<Layer>());
    main->pushLayerNoVisible(list);
    rig.step();
    return list.get();
  }
  void tap(float x, float y) { rig.tap(main->getOffPoint() + Vec{x, y}); }
  // Rows are 71 apart and y grows upwards: row 0 is tapped at 230, row 2 at 88.
  void tapRow(int row) { tap(130, 230 - 71 * float(row)); }
  void confirm() { tap(260, 35); }
  void answer(bool yes) { // the question that lies on top
    // The question must have come up before its button can be found, and what the answer sets off
    // must be over before the next check.
    rig.settle();
    rig.tap(yes ? "OK" : "Cancel");
    rig.settle();
  }
};

// Cards differ in just what the order depends on: group, quality, level, lock, link and team. A
// card that is missing from an expected list is as much a part of the check as the order of the
// others.
TEST_F(HeroLists, ShowWhoSuitsInTheirOrder) {
  add("captain", 1, 5);
  add("member", 2, 1);
  add("good", 1, 4, 20);
  add("weak", 3, 1, 9);
  add("weaker", 2, 1, 2);
  add("locked", 1, 1)->setCardIsProtect(1);
  add("lent", 1, 4)->setAdscriptionCardId("good");
  add("food", 5, 2);
  add("better food", 5, 3);
  add("soul", 4, 2);
  add("gold", 6, 2);
  add("more gold", 6, 3);
  team({"captain", "member"});

  // Selling starts with group 6 and ends with group 5, devouring the other way round. Between them
  // the ordinary heroes go from low to high quality, and the level decides among equals: weaker
  // with level 2 comes before weak with level 9. Both leave out the team and the locked card.
  const struct {
    HeroChoice choice;
    std::vector<std::string> ids;
  } lists[] = {
      {{.kind = HeroChoice::Sell},
       {"more gold", "gold", "soul", "weaker", "weak", "lent", "good", "food", "better food"}},
      {{.kind = HeroChoice::Contribute}, {"more gold", "gold", "soul", "weaker", "weak", "lent", "good"}},
      {{.kind = HeroChoice::Devour},
       {"better food", "food", "soul", "weaker", "weak", "lent", "good", "gold", "more gold"}},
      {{.kind = HeroChoice::Skill}, {"captain", "member", "good", "lent", "weak", "weaker", "locked"}},
      {{.kind = HeroChoice::Breakthrough}, {"good", "lent"}},
      {{.kind = HeroChoice::LinkSub, .master = "captain"}, {"good"}},
      {{.kind = HeroChoice::LinkSub, .master = "good", .linked = "lent"}, {"lent"}},
      {{.kind = HeroChoice::LinkMaster}, {"captain", "good"}},
  };
  for (auto& [choice, ids] : lists) EXPECT_EQ(rows(choice), ids) << choice.kind;

  const auto members = rows({.kind = HeroChoice::Member, .team = 1, .place = 2});
  EXPECT_EQ(members[0], "member") << "those of the team first, but not their captain";
  EXPECT_EQ(std::ranges::count(members, "captain") + std::ranges::count(members, "lent"), 0);
  // The types split the nine cards of the first case without overlap: a card counted under two
  // types, or under none, would change the sum.
  EXPECT_THAT(rows({.kind = HeroChoice::Sell}, StrengthType).size() +
                  rows({.kind = HeroChoice::Sell}, AgilityType).size() +
                  rows({.kind = HeroChoice::Sell}, IntelligenceType).size(),
              9u);
}

// Three chosen cards raise two questions in turn: good and master are of high quality, and master
// has linked skills. A refusal at either has to leave the choice and the list as they were.
TEST_F(HeroLists, AskBeforeAnythingOfValueGoes) {
  add("plain", 1, 2);
  add("good", 2, 4);
  add("master", 3, 5)->setAdscriptionCardId("master");
  std::vector<std::string> given;
  // The callback only notes the ids and takes no card out of the system, which is why the same
  // three can be chosen again further down.
  const auto note = [&](const CardList& chosen) {
    for (auto& card : chosen) given.push_back(card->getCardId());
  };
  const HeroChoice devour{.kind = HeroChoice::Devour, .limit = 6, .chosen = note};
  open(devour);
  confirm();
  EXPECT_EQ(GAlertView::open(), 1) << "nobody is chosen";
  answer(true);
  tapRow(0);
  tapRow(1);
  tapRow(2);
  confirm();
  answer(true);
  // Yes to the first question and no to the second: nothing may be handed over halfway.
  answer(false);
  EXPECT_THAT(given, IsEmpty());
  EXPECT_TRUE(as<LCardListShow>(main->getLayer(1)));
  confirm();
  answer(true);
  EXPECT_THAT(given, IsEmpty()) << "one question each for value and for linked skills";
  answer(true);
  EXPECT_THAT(given, UnorderedElementsAre("plain", "good", "master"));
  EXPECT_FALSE(main->getLayer(1));

  given.clear();
  // The twin is added while the argument is built, so it exists before the list opens. Row 0 is
  // good, which matches it in group and quality, and not the twin itself.
  open({.kind = HeroChoice::BreakthroughMaterial, .chosen = note, .hero = add("twin", 2, 4)});
  tapRow(0);
  confirm();
  EXPECT_THAT(given, ElementsAre("good")) << "good ones are no loss there";
  EXPECT_EQ(GAlertView::open(), 0);

  given.clear();
  // No row is tapped this time. The three cards come from the choice confirmed above, which
  // outlives the list it was made in.
  open(devour);
  confirm();
  answer(true);
  answer(true);
  EXPECT_EQ(given.size(), 3u) << "the last choice is still there";
}

// The choice belongs to the player, not to the rows that show it.
TEST_F(HeroLists, KeepAChoiceOverTabsAndChanges) {
  KUserInformationModel::shareKUserInformationModel()->setImperium(1000);
  add("a", 1, 3, 1, 1006114);
  add("b", 1, 2, 1, 1002114);
  add("c", 1, 1, 1, 1006114);
  CardList chosen;
  auto* list = open({.kind = HeroChoice::GoUp, .chosen = [&](const CardList& cards) { chosen = cards; }});
  tapRow(0);
  tapRow(1);
  // The tabs lie 46 below the upper edge, so this place is reckoned from the height of the list.
  // Changing the tab builds other rows while the choice is pending.
  tap(195, float(list->size().h) - 46);
  // A second card under the id b, now with level 5. The comparison below is by pointer, so the
  // choice has to find its card by id again instead of keeping the old object.
  auto* anew = add("b", 1, 2, 5);
  KCardConnectionServer::shareKCardConnectionServer()->protocolCallback7(false, {0, 0, "a"});
  rig.step();
  confirm();
  rig.settle();
  ASSERT_EQ(chosen.size(), 1u);
  EXPECT_EQ(chosen[0], anew) << "as he is now";
}

// The sum counts, not the single hero. If heavy became captain, member would stay in the team: 11
// + 10 = 21 is more than the 20 the player has, and the 5 of the old captain help too little.
TEST_F(HeroLists, RefuseWhoIsTooHeavyForTheTeam) {
  KUserInformationModel::shareKUserInformationModel()->setImperium(20);
  const auto weigh = [&](const char* id, int leadership) {
    add(id, 1, 3)->getCardInfo()->setCardImperiumNeed(leadership);
  };
  weigh("captain", 5);
  weigh("member", 10);
  weigh("heavy", 11);
  team({"captain", "member"});
  auto* table = allOf<LTableView>(open({.kind = HeroChoice::Captain, .team = 1})).at(0);
  // The cell is fetched from the table on each call, since a tap may have rebuilt the rows and
  // left an old pointer dangling.
  const auto mayBeChosen = [&] { return table->getTableViewCellAtIndex(2)->getTouchEnabled(); };
  EXPECT_FALSE(mayBeChosen());
  tapRow(1);
  EXPECT_FALSE(mayBeChosen()) << "the member would stay beside him";
}

// Confirming a link does not close the list, unlike devouring: it waits for answer 249. A failed
// answer keeps it open, a good one closes it, and the callback has run once by then.
TEST_F(HeroLists, CloseOnceTheServerHasLinkedThem) {
  add("lender", 1, 4);
  int asked = 0;
  open({.kind = HeroChoice::LinkSub, .chosen = [&](const CardList&) { asked++; }});
  tapRow(0);
  confirm();
  auto* server = KSkillConnectionServer::shareKSkillConnectionServer();
  server->protocolCallback249(true, {});
  rig.settle();
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(main->getLayer(1)) << "another one may be chosen";
  server->protocolCallback249(false, {0});
  rig.settle();
  EXPECT_FALSE(main->getLayer(1));
}

TEST_F(HeroLists, TurnRowsOver) {
  const auto health = std::to_string(add("a", 1, 3)->getCardModelBlood());
  open({});
  const auto turn = [&] {
    tap(281, 246);
    rig.settle();
  };
  EXPECT_TRUE(rig.shown(health));
  turn();
  EXPECT_FALSE(rig.shown(health));
  // The answer arrives while row 0 shows its back. The rebuilt front must stay hidden until the
  // row is turned again, and then has to be there.
  KCardConnectionServer::shareKCardConnectionServer()->protocolCallback7(false, {2, 0});
  rig.settle();
  EXPECT_FALSE(rig.shown(health)) << "that side is built anew, but hidden";
  turn();
  EXPECT_TRUE(rig.shown(health));
}

// Without the share of the graphics driver, which there is none of here.
TEST_F(HeroLists, OpenAndScrollFiveHundredHeroesAtOnce) {
  auto& heroes = cards->getCardList()->rows();
  auto& skills = KSkillSystem::shareKSkillSystem()->rows();
  auto& items = KEquipSystem::shareKEquipSystem()->getEquipList()->rows();
  for (size_t i = 0; i < 500; i++) {
    auto card = make<KCardInfoModel>(std::to_string(i), heroes[i % heroes.size()], int(i) * 1000);
    // The steps of 7 and 5 spread skills and items over the cards, so that neighbouring rows need
    // different pictures: card 3 takes skill 21 and item 15, wrapped round at the end of the
    // tables.
    for (auto& skill : card->cardSkills) skill = skills[i * 7 % skills.size()];
    for (auto& piece : card->cardEquips) piece = make<KEquipInfoModel>("1", items[i * 5 % items.size()]);
    cards->addCardInfoModelToList(card);
  }
  for (auto kind : {HeroChoice::Browse, HeroChoice::Sell, HeroChoice::Member, HeroChoice::Equip}) {
    const HeroChoice about{.kind = kind, .limit = 30, .equip = make<KEquipInfoModel>("2", items[0])};
    LCardListShow* list = nullptr;
    EXPECT_LT(timeOf([&] { list = open(about); }), 50) << kind;
    auto* table = allOf<LTableView>(list).at(0);
    Painter painter;
    // One whole frame: the step lets the table build its cells, then the scene is painted. Both
    // belong to the time the player waits for.
    const auto draw = [&] {
      rig.step();
      painter.begin();
      rig.scene()->visit(painter);
      painter.end();
    };
    EXPECT_LT(scrolling(draw), 4) << kind;
    int page = 0;
    EXPECT_LT(timeOf([&] {
                // The page is counted up inside the measured code, so a repeated run reaches a new
                // page instead of drawing cells that are already built.
                table->setPage(++page);
                draw();
              }),
              4)
        << kind << ", the next page";
  }
}

// The whole way of a sale: the row is tapped, the request goes out, and the card leaves the list
// only after the answer, hence the waiting. The tapped places are those of HeroLists, but scaled
// by DP.
TEST_F(AtHome, SellsHeroes) {
  open(make<Layer>());
  main->pushLayerNoVisible(screen("LCardListShow", "sell"));
  rig.step();
  auto* cards = KCardSystem::shareKCardSystem();
  const size_t before = cards->getCardInfoModelList().size();
  const auto coins = KCoinSystem::shareKCoinSystem()->getCoin();
  const auto tap = [&](Vec at) { rig.tap(main->getOffPoint() + DP(at.x, at.y)); };
  tap({130, 230});
  tap({260, 35});
  EXPECT_TRUE(soon([&] { return cards->getCardInfoModelList().size() == before - 1; }));
  EXPECT_GT(KCoinSystem::shareKCoinSystem()->getCoin(), coins);
  EXPECT_EQ(GAlertView::open(), 1) << "it tells how much they brought";

  // The server does not know this card. The count goes from before - 1 up to before, and the sale
  // must bring it down again, or such a card would stay with the player for good.
  cards->addCardInfoModelToList(make<KCardInfoModel>("sold, but the answer was lost", 1006114));
  KCardConnectionServer::shareKCardConnectionServer()->protocol_31_cardSale({"sold, but the answer was lost"});
  EXPECT_TRUE(soon([&] { return cards->getCardInfoModelList().size() == before - 1; }));
}
