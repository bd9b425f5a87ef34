/*
 * Opens the pages of pieces and props over the main scene and checks what they show and which
 * buttons they offer. The tests change the models directly or run a server callback while a page
 * is open, then read the screen again. Props builds on the same fixture with items from the reward
 * table, whose pages are opened as overlays too.
 */
#include "equipment/detail.h"

#include "equipment/bag_fixture.h"
#include "equipment/prop_detail.h"
#include "heroes/detail.h"
#include "navigation/screens.h"
#include "player/vigor.h"

using namespace eng;

// A piece that the player looks at may be sold, repaired or strengthened meanwhile, and its pages lie over each other.
TEST_F(Equipment, PagesFollowThePiece) {
  auto* sword = add("sword", SteelSword, 3);
  overlayScreen(make<KEquipDetail>(nullptr, sword, Vec{10, 10}, EquipInBag));
  rig.settle();
  EXPECT_TRUE(rig.shown("LV 3/20")) << missing("LV");

  auto* detail = as<KEquipDetail>(main->getShowLayer(0));
  // The second page is entered on the same overlay, so back leads to the sword's page and does not
  // close anything yet.
  detail->enter(nullptr, make<KEquipInfoModel>("0", ShortSword), {20, 20}, EquipRecipe);
  rig.settle();
  EXPECT_TRUE(rig.shown("Short Sword")) << missing("LV");
  EXPECT_FALSE(rig.shown("LV 3/20")) << "the page below is hidden";

  // The sword changes while its page is hidden. Its limit is 20, as "LV 3/20" told, so level 20
  // reads "LV MAX" once the page is back.
  sword->setStrengthenLevel(20);
  KEquipConnectionServer::shareKEquipConnectionServer()->protocolCallback8(false, {4, 0});
  detail->back();
  rig.settle();
  EXPECT_TRUE(rig.shown("LV MAX")) << missing("LV");
  KEquipConnectionServer::shareKEquipConnectionServer()->protocolCallback8(false, {0, 0, "sword"});
  rig.settle();
  EXPECT_TRUE(rig.shown("LV 0/20")) << "what it was like when new";
  // Just the first page is left, so this step back removes the whole overlay.
  detail->back();
  rig.settle();
  EXPECT_FALSE(main->getShowLayer(0));
}

TEST_F(Equipment, IsTakenOffOnlyWhereTheHeroIsChanged) {
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(40);
  auto* card = hero("hero");
  card->installEquipByIndex(add("sword", SteelSword), 1);
  for (auto style : {kShowStyleOwnView, kShowStyleOwnCard}) {
    overlayScreen(make<GCardInforUI>(HeroDetail{.card = card, .style = style}));
    rig.settle(1);
    rig.tap({60, 125});
    rig.settle(1);
    EXPECT_NE(read().find("Steel Sword"), std::string::npos) << read();
    // press returns false for a button that is not shown, so one line covers both styles: absent
    // in the plain view, present and tapped for the own card.
    EXPECT_EQ(press("btn_unsnatch_normal.png"), style == kShowStyleOwnCard);
    while (auto* top = main->getShowLayer(0)) top->remove();
  }
}

TEST_F(Equipment, IsMadeForAHeroWhoLacksIt) {
  KCoinSystem::shareKCoinSystem()->setCoin(4000);
  add("short", ShortSword);
  for (int i = 0; i < 4; i++) add(fmt("iron %d", i), Iron);
  for (int i = 0; i < 2; i++) add(fmt("copper %d", i), Copper);
  // The model with id "0" was not added to the bag; it names the sword to be made, while the bag
  // holds the short sword, four iron and two copper.
  overlayScreen(screen("KEquipDetail", list({hero("hero"), make<KEquipInfoModel>("0", SteelSword)})));
  rig.settle(1);
  EXPECT_TRUE(press("btn_compose_normal.png"));
  EXPECT_GT(GAlertView::open(), 0) << read();
}

struct Props : Equipment {
  // A deadline is a device time in seconds; the default of -1 means that the prop lasts forever.
  Ref<KRewardItemInfoModel> prop(const std::string& id, int serial, int deadline = -1) {
    auto prop = make<KRewardItemInfoModel>();
    prop->setRewardItemId(id);
    prop->setRewardItemInfo(bag->getRewardItemList()->getRewardItemInfoBySerialNum(serial));
    prop->setRewardItemDeadLine(deadline);
    return prop;
  }
  // Hides the fixture's open for screens: this one lays the prop's page over the scene instead of
  // pushing a layer.
  void open(const Ref<KRewardItemInfoModel>& prop) {
    overlayScreen(make<KRewardItemDetail>(prop));
    rig.settle();
  }
  void tapUse() { rig.tap(Vec{160, 75}); }
  enum { CopperChest = 9, SilverChest = 8, Flask = 12 };
};

TEST_F(Props, TellTheTimeThatIsLeft) {
  // The ends lie well away from the borders, so a slow run changes nothing. Thirty seconds are
  // raised to one minute, thirty seconds short of four hours count as 3 h, and 53 hours as 2 days.
  const int now = int(KUserInformationModel::deviceTime());
  for (auto [end, told] : {std::pair{-1, "Forever"},
                           {now - 10, "Expired"},
                           {now + 90, "1 min"},
                           {now + 30, "1 min"},
                           {now + 4 * 3600 - 30, "3 h"},
                           {now + 53 * 3600, "2 days"}})
    EXPECT_EQ(lifeOf(*prop("p", CopperChest, end)), told);
}

TEST_F(Props, AskBeforeTheyAreWasted) {
  auto* vigor = KVigorSystem::shareKVigorSystem();
  vigor->setVigorMaxLimit(100);
  const struct {
    int vigour, serial, deadline;
    const char* why;
  } cases[] = {{100, Flask, -1, "there is enough vigour"},
               {40, Flask, -1, "some is there"},
               {40, SilverChest, -1, "it takes a key"},
               {40, CopperChest, 1, "it has expired"}};
  for (auto& c : cases) {
    vigor->setVigor(c.vigour);
    open(prop("p", c.serial, c.deadline));
    tapUse();
    rig.settle();
    EXPECT_EQ(GAlertView::open(), 1) << c.why;
    // Full vigour and an expired prop bring a plain message with OK. The other two are questions,
    // and Cancel leaves the prop unused for the next round.
    tap(c.vigour == 100 || c.deadline > 0 ? "OK" : "Cancel");
    main->closeShowLayer();
    rig.settle();
  }
}

TEST_F(Props, CloseBehindTheirMessageOnceAllAreUsed) {
  enum { Horn = 14 };
  PropList horns{prop("h1", Horn), prop("h2", Horn), prop("h3", Horn)};
  open(KEquipSystem::pileWithRewardItem(horns)[0]);
  rig.tap(Vec{213, 75}); // all at once
  // Each horn of the pile has its own answer; the message must wait for the third and come once.
  for (auto id : {"h1", "h2", "h3"}) answer(228, {0, id, 5});
  rig.settle();
  EXPECT_EQ(GAlertView::open(), 1) << "one message for all";
  tap("OK");
  // A missing use button shows that the page has gone together with the message.
  EXPECT_FALSE(press("btn_reward_item_use_normal.png"));
}
