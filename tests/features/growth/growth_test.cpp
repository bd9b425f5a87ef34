/*
 * Tests how heroes grow, with a server that really answers: evolution, breakthrough, devouring,
 * sacrifices and skills. Growth enters itself in the notification lists before each test and
 * gathers the result codes in one vector, on which answered() waits. The client's own data may
 * follow a moment after the code, so checks on them wait with soon(). Answers adds a table of
 * requests with the taps that lead to each, and runs every row twice: with a cut answer, which
 * must change nothing, and with a full one that comes after the screen has gone, which must still
 * count.
 */
#include "data/texts.h"
#include "heroes/combination_list.h"
#include "heroes/detail.h"
#include "heroes/hire_screen.h"
#include "heroes/hub.h"
#include "heroes/skill_info.h"
#include "navigation/at_home.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/coins.h"
#include "player/equipment_requests.h"
#include "player/equipment_system.h"
#include "player/fragments.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/skill_requests.h"
#include "player/user.h"
#include "ui/alerts.h"

using namespace eng;

struct Growth : AtHome, KCardConnectionServerNotification, KFragmentSystemNotification {
  KCardSystem* cards = KCardSystem::shareKCardSystem();
  KCardConnectionServer* server = KCardConnectionServer::shareKCardConnectionServer();
  KFragmentSystem* fragments = KFragmentSystem::shareKFragmentSystem();
  KUserInformationModel* user = KUserInformationModel::shareKUserInformationModel();
  LHeroCardListController* hub = LHeroCardListController::shareHeroCardListController();
  std::vector<int> codes; // that the server has answered

  // The lists know the fixture by its address, so TearDown() has to take it out again before it is
  // destroyed.
  void SetUp() override {
    AtHome::SetUp();
    server->registerNotificationList(this);
    fragments->registerNotificationList(this);
  }
  void TearDown() override {
    server->removeFromNotificationList(this);
    fragments->removeFromNotificationList(this);
  }
  void cardListNotification(int code) override { codes.push_back(code); }
  void cardStrengthenNotification(int code, int) override { codes.push_back(code); }
  void cardEvolutionNotification(int code, int, int) override { codes.push_back(code); }
  // This and the next one are for requests that take their own receiver instead of telling the
  // lists. The codes end up in the same vector, so answered() serves both ways.
  Answer<> done = [this](int code) { codes.push_back(code); };
  Answer<SoulsGained> gained = [this](auto& souls) { codes.push_back(souls.result); };
  // Clears first and then waits, so a code that has already come is lost. Call it right after the
  // request, before anything else lets time pass. Without an answer it returns -1000, which is
  // none of the expected codes.
  int answered() { // to the request that was just sent
    codes.clear();
    return soon([this] { return !codes.empty(); }) ? codes[0] : -1000;
  }
  Ref<KCardInfoModel> card(const char* id) { return cards->getCardInfoModelFromListByCardId(id); }
  using AtHome::tap;
  // Without the using-declaration above, this overload would hide the inherited taps.
  void tap(float x, float y) { rig.tap(main->getOffPoint() + DP(x, y)); }
};

TEST_F(Growth, TheServerChecksEachEvolution) {
  // The order matters. The sixth case succeeds and leaves the hero at level 1 in his new form, so
  // the same request once more gives 5, the code of a level that is too low.
  const struct {
    const char* hero;
    KCardConnectionServer::Ids pieces;
    int code;
  } cases[] = {
      {"nobody", {}, 2},
      {"card-12", {}, 4},      // in his last form
      {"card-1006113", {}, 5}, // still of a low level
      {"card-1036111", {"equip-4"}, 3},
      {"card-1036111", {"equip-4", "equip-5"}, 3},
      {"card-1036111", {"equip-4", "equip-7"}, 0},
      {"card-1036111", {"equip-4", "equip-7"}, 5},
  };
  for (auto& c : cases) {
    server->protocol_35_cardEvolution(c.hero, c.pieces);
    EXPECT_EQ(answered(), c.code) << c.hero << " " << c.pieces.size();
  }
  EXPECT_TRUE(soon([&] { return card("card-1036111")->getCardInfo()->getCardSerialNum() == 1036112; }));
  EXPECT_EQ(card("card-1036111")->getCardLevel(), 1);
  // Puts the old form back on the client alone. The server knows better and refuses with 5, and
  // the client must then take over the new form from it.
  card("card-1036111")->setCardInfo(cards->getCardInfoFromListByCardSerialNum(1036111));
  server->protocol_35_cardEvolution("card-1036111", {});
  EXPECT_EQ(answered(), 5);
  EXPECT_TRUE(soon([&] { return card("card-1036111")->getCardInfo()->getCardSerialNum() == 1036112; }))
      << "the answer may have been lost";
  EXPECT_TRUE(soon([] { return !KEquipSystem::shareKEquipSystem()->getEquipInfoModelFromListByEquipId("equip-7"); }));
}

TEST_F(Growth, WhatAHeroLacksForHisNextFormCanBeMade) {
  // The loop walks over a copy, because each removal changes the list itself.
  for (auto& other : CardList(cards->getCardInfoModelList()))
    cards->removeCardInfoModelFromListByCardId(other->getCardId());
  cards->addCardInfoModelToList(make<KCardInfoModel>("apprentice", 1032133)); // needs a staff that the player lacks
  main->pushLayerNoVisible(screen("WEvoleHeroLayer"));
  rig.step();
  tap(85, 235); // his place
  rig.step(.5, 4);
  tap(130, 230);
  tap(260, 35);
  rig.step(.5, 4);
  std::string piece;
  bool onlyLooks = false;
  // Opened in place of the real detail screen: it notes which piece it was given and whether the
  // player may only look, and returns an empty node.
  const screens::Row detail("KEquipDetail", [&](const Value& about) {
    piece = about.list()->at(1).as<KEquipInfoModel>()->getEquipId();
    onlyLooks = about.list()->number(2);
    return make<Node>();
  });
  const Vec staff = *rig.shown("skill_equipment_slot") + DP(0, 56); // above the last place
  rig.tap(staff);
  // The player has no such staff, so the detail gets a piece with the id "0" and is not limited to
  // looking.
  EXPECT_EQ(piece, "0");
  EXPECT_FALSE(onlyLooks);
  // Delivers a staff as if it had just been made. The same tap must now find the player's own
  // piece by its id, and there is nothing left to do but look.
  KEquipConnectionServer::shareKEquipConnectionServer()->protocolCallback8(false,
                                                                           {1, 0, "made", 130021, 0, 0, 0, 0, 0, 0});
  rig.step();
  rig.tap(staff);
  EXPECT_EQ(piece, "made");
  EXPECT_TRUE(onlyLooks);
}

TEST_F(Growth, TheServerChecksEachBreakthrough) {
  // Each success changes what the next rows meet: without material the first breakthrough
  // succeeds, the second gives 4, and after two the answer is 7. A hero cannot be his own
  // material, which also gives 4, and one of another kind gives 6.
  const struct {
    const char *hero, *material;
    int code;
  } cases[] = {
      {"nobody", "0", 3},
      {"card-1032134", "0", 0}, // the first needs nobody
      {"card-1032134", "0", 4},
      {"card-1032134", "card-1032134", 4},
      {"card-1032134", "card-1036111", 6},
      {"card-1032134", "card-1032134-2", 0},
      {"card-1032134", "0", 7},
  };
  for (auto& c : cases) {
    fragments->protocol_135_cardStrength({c.hero, c.material}, done);
    EXPECT_EQ(answered(), c.code) << c.hero << " " << c.material;
  }
  // The second hero has been used up, and the first has risen twice.
  EXPECT_TRUE(soon([&] { return !card("card-1032134-2") && card("card-1032134")->getCardStrengthLev() == 2; }));
  // The two successes cost 20 and 80 souls, so 400 of the 500 are left.
  EXPECT_TRUE(soon([&] { return user->getCardCore() == 500 - 20 - 80; })) << "as the server tells after each answer";
}

TEST_F(Growth, AHeroWhoDevoursHisLenderHasNoLinks) {
  ASSERT_EQ(card("card-1006114")->getLinkedState(), KCardInfoModel::OwnLink);
  // The hub keeps the choice between these calls: the first names the hero who grows, the second
  // those whom he devours, and the third sends the request.
  hub->goUpHeroCard({card("card-1006114")});
  hub->choose(LHeroCardListController::Devour, {card("card-1002115")});
  hub->goUpHeroReady();
  EXPECT_EQ(answered(), 0);
  EXPECT_TRUE(soon([&] { return !card("card-1002115"); }));
  const int experience = card("card-1006114")->getCardTotalExp();
  EXPECT_GT(experience, 0) << "also after all that the server tells of him";
  server->protocol_33_cardStrengthen("card-1006114", {"card-1036111"}); // whose answer the hub does not await
  EXPECT_TRUE(soon([&] { return card("card-1006114")->getCardTotalExp() > experience; }));
  // The whole list comes anew, so the last check is made on what the server says and not only on
  // what the client has worked out.
  cards->requestList();
  EXPECT_EQ(answered(), 0);
  EXPECT_EQ(card("card-1006114")->getLinkedState(), KCardInfoModel::NotLinked);
}

TEST_F(Growth, SacrificesBringWhatTheScreenSays) {
  // Added up beforehand, since both heroes are gone once the sacrifice has succeeded.
  const int souls = user->getCardCore(),
            more = card("card-1032134")->getCardCore() + card("card-1036111")->getCardCore();
  const auto team = WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode).heroes;
  fragments->protocol_134_cardFusion({"card-1036111", team[0]}, gained);
  EXPECT_EQ(answered(), 1) << "he stands in a team";
  // A hero who is named twice must not bring his souls twice, so the whole request is refused.
  fragments->protocol_134_cardFusion({"card-1036111", "card-1036111"}, gained);
  EXPECT_EQ(answered(), 1);
  // Only the client knows this hero. The server refuses the request as a whole, and afterwards the
  // client has to drop him.
  cards->addCardInfoModelToList(make<KCardInfoModel>("long gone", 1036111));
  fragments->protocol_134_cardFusion({"card-1036111", "long gone"}, gained);
  EXPECT_EQ(answered(), 1);
  EXPECT_TRUE(soon([&] { return !card("long gone"); })) << "which the server tells again";
  fragments->protocol_134_cardFusion({"card-1036111", "card-1032134"}, gained);
  EXPECT_EQ(answered(), 0);
  EXPECT_EQ(user->getCardCore(), souls + more);

  const auto pieces = [this] { return fragments->getFragmentInfoModelByFragmentSerialNum(10281241); };
  ASSERT_EQ(pieces()->getFragmentNum(), 6);
  fragments->protocol_137_fragmentFusion({10281241, 7}, gained);
  EXPECT_EQ(answered(), 1) << "there are fewer";
  // Two of the six pieces go: the souls rise by twice the worth of one piece, and four are left.
  fragments->protocol_137_fragmentFusion({10281241, 2}, gained);
  EXPECT_EQ(answered(), 0);
  EXPECT_EQ(user->getCardCore(), souls + more + 2 * pieces()->getFragmentInfo()->getCardCore());
  EXPECT_TRUE(soon([&] { return pieces()->getFragmentNum() == 4; }));
}

TEST_F(Growth, FragmentsAreChosenAndSacrificed) {
  const auto single = [this] { return fragments->getFragmentInfoModelByFragmentSerialNum(10341251); };
  ASSERT_EQ(single()->getFragmentNum(), 1);
  const int souls = user->getCardCore();
  main->pushLayerNoVisible(screen("ZHeroImmolationView", 1));
  rig.settle();
  tap(66, 118); // a slot of the altar
  rig.settle();
  tap(53, 139); // behind the four kinds of which there are more
  rig.settle();
  tap(256, 34);
  rig.settle();
  // The chosen piece is taken away on the client alone. The server still has it, so the second try
  // can succeed once the client has it back.
  fragments->updataFragmentFromList(10341251, 0);
  rig.step();
  tap(164, 32); // the piece has gone meanwhile
  fragments->updataFragmentFromList(10341251, 1);
  tap(66, 118);
  rig.settle();
  tap(53, 139);
  rig.settle();
  tap(256, 34);
  rig.settle();
  tap(164, 32);
  EXPECT_TRUE(soon([&] { return user->getCardCore() == souls + single()->getFragmentInfo()->getCardCore(); }));
  EXPECT_TRUE(soon([&] { return single()->getFragmentNum() == 0; }));
}

TEST_F(Growth, AHeroDevoursOthersAndRisesLevelByLevel) {
  main->pushLayerNoVisible(screen("LHearUpgrade"));
  const auto hero = card("card-1006113");
  hub->goUpHeroCard({hero});
  // The choice is made in the hub and not by taps, so the screen needs the answer in the next line
  // to show it.
  hub->choose(LHeroCardListController::Devour, {card("card-1036111"), card("card-1032134-2")});
  server->protocolCallback7(false, {2, 0}); // the screen looks again
  rig.step();
  server->protocolCallback33(false, {0, 5, 77}); // an answer that nobody awaits
  EXPECT_FALSE(LNoClickLayer::getIsExist());
  EXPECT_EQ(hero->getCardTotalExp(), 0);

  tap(160, 53);
  EXPECT_TRUE(soon([] { return LNoClickLayer::getIsExist(); })) << "the effect plays";
  EXPECT_TRUE(soon([] { return !LNoClickLayer::getIsExist(); })) << "and ends";
  EXPECT_GT(hero->getCardLevel(), 1);
  EXPECT_FALSE(card("card-1036111"));
  EXPECT_EQ(GAlertView::open(), 0);
  tap(160, 53);
  EXPECT_FALSE(LNoClickLayer::getIsExist()) << "there is nobody left to devour";
}

TEST_F(Growth, ScreensThatGoDuringTheirEffectsLeaveNothingBehind) {
  main->pushLayerNoVisible(screen("LHearUpgrade"));
  hub->goUpHeroCard({card("card-1006113")});
  hub->choose(LHeroCardListController::Devour, {card("card-1036111")});
  server->protocolCallback7(false, {2, 0});
  rig.step();
  tap(160, 53);
  EXPECT_TRUE(soon([] { return LNoClickLayer::getIsExist(); }));
  main->setLayerNoVisible(make<Layer>());
  rig.settle();
  EXPECT_FALSE(LNoClickLayer::getIsExist());
  // The hub is shared and outlives the screen, so the hero has to be cleared when the screen goes.
  // The next screen would otherwise begin with him.
  EXPECT_FALSE(hub->getGoUpHero());
}

TEST_F(Growth, AHeroIsShownWithTheSkillsThatHeHasNow) {
  const auto open = [this](const Value& hero) {
    main->setLayerNoVisible(make<Layer>());
    main->pushLayerNoVisible(screen("GTechUpgradeUI", hero));
    rig.step();
  };
  // Without a hero the screen has no skills to show until the player has chosen one through the
  // slot.
  open({});
  EXPECT_FALSE(rig.shown("skill_lv1"));
  rig.tap("main_card_slot");
  rig.step(.5, 4);
  tap(130, 230);
  tap(260, 35);
  rig.step(.5, 4);
  EXPECT_TRUE(rig.shown("skill_lv1")) << "of the hero whom the player has chosen";

  open(card("card-11"));
  auto* teacher = KSkillConnectionServer::shareKSkillConnectionServer();
  EXPECT_FALSE(rig.shown("skill_lv2"));
  // The screen stays open during this request and the next, so it has to follow the hero's skills
  // as the answers come.
  teacher->protocol_34_skillLevelUp("card-11", 1);
  EXPECT_TRUE(soon([&] { return rig.shown("skill_lv2"); }));
  teacher->protocol_358_skillLevelDown("card-11", 0, 100042);
  EXPECT_TRUE(soon([&] { return !rig.shown("skill_lv2"); }));
  std::string reason;
  // The hook refers to a local variable and is itself global, so it is emptied again right after
  // the one call that needs it.
  playerHooks.recharge = [&](const char* why) { reason = why; };
  teacher->protocolCallback34(false, {1});
  playerHooks.recharge = {};
  EXPECT_EQ(reason, "SkillUpgrade_Prepaid_Shortage");
}

TEST_F(Growth, ASkillIsTaughtAtItsPriceAfterTheListCameAnew) {
  // Holding the old object keeps it alive, so the new one cannot get the same address and the
  // comparison below is sound.
  const Ref<KCardInfoModel> before = card("card-11");
  main->pushLayerNoVisible(screen("GTechUpgradeUI", before));
  rig.step();
  KCardSystem::shareKCardSystem()->requestList();
  // The hero is now another object with the same id, while the screen was opened with the old one.
  // It has to go on with the new one.
  EXPECT_TRUE(soon([&] { return card("card-11") != before; }));
  rig.tap("skill_icon/skill_10004");
  rig.step(.5, 4);
  EXPECT_TRUE(rig.shown("8000"));
  KSkillConnectionServer::shareKSkillConnectionServer()->protocol_34_skillLevelUp("card-11", 1);
  // The price shown is that of the next step, so it rises from 8000 to 30000 as soon as the hero
  // has learned.
  EXPECT_TRUE(soon([&] { return rig.shown("30000"); }));
}

// What the player does on a screen, up to the tap that asks the server.
struct Request {
  int command;
  // A function and not a finished screen, because each row opens its screen twice.
  std::function<Ref<Node>()> open;
  std::vector<const char*> taps; // pictures or texts
};

struct Answers : Growth {
  // Waits until something is shown whose name contains the given text, so part of a picture's name
  // is enough. When nothing turns up, the test is marked as failed but goes on, and the result
  // tells the caller to stop.
  bool tap(const std::string& name) { // of several the first one
    rig.step(.25, 4);
    std::optional<Vec> place;
    soon([&] {
      for (auto& sight : sights())
        if (!place && sight.name.find(name) != name.npos) place = sight.middle;
      return place.has_value();
    });
    EXPECT_TRUE(place) << missing(name);
    if (place) rig.tap(*place);
    return place.has_value();
  }
  // Up to the last tap, which answers whether it was there.
  bool prepare(const Request& request) {
    leave();
    auto node = request.open();
    // A framed screen goes into the main scene. Any other is laid over it and remembered, because
    // replacing the main layer would not close it.
    if (as<FramedScreen>(node.get())) main->pushLayerNoVisible(node);
    else overlayScreen(node), overlay_ = node.get();
    // For the taps a, b and c this does a and b and leaves c to the caller, who can change the
    // server's behaviour just before it. It stops at the first one that is missing. The list must
    // not be empty, as end() - 1 would then lie before its beginning.
    return std::all_of(request.taps.begin(), request.taps.end() - 1, [this](auto* name) { return tap(name); });
  }
  // Ends both kinds of screen. The reference is weak, so an overlay that has already closed itself
  // is not closed again.
  void leave() {
    if (overlay_) closeScreen(overlay_.get());
    main->setLayerNoVisible(make<Layer>());
    rig.step(.25, 4);
  }
  // All that growth costs and brings.
  std::string state() {
    // One string for everything, so that a single comparison also catches an answer that was
    // counted in part, such as coins taken for a hero who has not risen.
    std::string all =
        fmt("%d coins, %d diamonds, %d souls, %d honour, %d fruit, %d pieces, %d places;",
            int(KCoinSystem::shareKCoinSystem()->getCoin()), KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(),
            user->getCardCore(), user->getMarking(), user->getBurningFruit(),
            int(KEquipSystem::shareKEquipSystem()->getEquipInfoModelList().size()), cards->getCardPackLimit());
    for (auto& kind : fragments->getFragmentInfoModelList()) all += fmt(" %d", kind->getFragmentNum());
    for (auto& card : cards->getCardInfoModelList()) {
      all += fmt("; %d %d %d %s", card->getCardInfo()->getCardSerialNum(), card->getCardTotalExp(),
                 card->getCardStrengthLev(), card->getAdscriptionCardId());
      // An empty place is written as 0, so a skill that changes its place changes the string as
      // well.
      for (auto& skill : card->cardSkills) all += fmt(" %d", skill ? skill->getSkillSerialNum() : 0);
    }
    return all;
  }
  Weak<Node> overlay_; // when the screen is one
};

TEST_F(Answers, CountWhenTheScreenHasGoneButNotWhenTheyAreCut) {
  KNoticeInfoList::cleanKNoticeInfoList(); // those of the package
  // Five of each of the four parts are what the hero 1028124 takes, and request 131 in the table
  // makes him. The wait below sees to it that the client knows of them first.
  AtHome::server->control("set fragments 10281241; 5; 10281242; 5; 10281243; 5; 10281244; 5; 10341251; 1");
  fragments->requestInitData();
  ASSERT_TRUE(soon([this] { return fragments->countOf(10281244) == 5; }));
  // The functions that this and the next helper return run later and more than once, so they copy
  // their arguments.
  const auto opens = [](const char* name, const Value& about = {}) { return [=] { return screen(name, about); }; };
  const auto teaches = [this](const char* id, int place) {
    // The hero is looked up when the screen opens, since the rows before may have brought the list
    // anew.
    return [=, this] { return make<GTechInfor>(card(id), place, true); };
  };
  // All rows run on the same player, one after the other, and each succeeds once in the end. What
  // a row uses up must therefore not be needed by a later one.
  const std::vector<Request> requests = {
      {23, [] { return make<LEmployLayer>(100101); }, {"btn_refresh_pub_normal", "OK"}},
      {31, opens("LCardListShow", "sell"), {"s2_strength", "Barrow Maiden", "btn_confirm_normal"}},
      {34, teaches("card-11", 0), {"btn_skills_upgrad_normal"}},
      {358, teaches("card-10", 1), {"skill_clean_btn_sel", "skill_clean_btn.png", "OK"}},
      {369, [] { return make<MCardCombView>(); }, {"CardCombLevelUp", "CardCombLevelUp"}},
      {131, opens("ZCompoundFragmentView", list({list({1028124}), 0})), {"fragment_compound_hero", "OK"}},
      {249,
       [this] {
         return screen("GCardInforUI", list({card("card-1006114"), kShowStyleSkillLink}));
       },
       {"skill_link_click_card", "Durin", "btn_confirm_normal"}},
      {133, opens("WPrepaidExchange"), {"btn_title_free"}},
      {136, opens("WPrepaidExchange"), {"btn_title_refresh"}},
      {135,
       opens("YCardBreakthrough"),
       {"click_select", "s2_brains", "Thrain", "btn_confirm_normal", "btn_breakthrough"}},
      {35, opens("WEvoleHeroLayer"), {"click_select", "Brom", "btn_confirm_normal", "btn_evolve_normal", "OK"}},
      {134,
       opens("ZHeroImmolationView", 0),
       {"none_card_slot", "Snik", "btn_confirm_normal", "btn_confirm_-sacrifice"}},
      {137,
       opens("ZHeroImmolationView", 1),
       {"none_card_slot", "Greenfeather", "btn_confirm_normal", "btn_confirm_-sacrifice"}},
      {33,
       opens("LHearUpgrade"),
       {"click_select", "s2_agile", "Greenfeather", "btn_confirm_normal", "none_card_slot", "Grand Tutor",
        "btn_confirm_normal", "btn_verify_upgrade"}},
  };
  for (auto& request : requests) {
    SCOPED_TRACE(request.command);
    const std::string before = state();
    // For these two a bare 0 would already be a complete success, so their cut answer has to be
    // empty. The others are cut right after the code.
    const bool codeIsAll = request.command == 131 || request.command == 135; // the rest may be missing
    AtHome::server->control(fmt("answer %d %s", request.command, codeIsAll ? "\"\"" : "0"));
    ASSERT_TRUE(prepare(request) && tap(request.taps.back()));
    EXPECT_TRUE(upToDate());
    rig.step(.25, 4); // a list that closes has slid away
    EXPECT_FALSE(LNoClickLayer::getIsExist()) << "no effect plays";
    EXPECT_EQ(state(), before);
    // Closes what the cut answer may have raised, so that the check for alerts at the end sees
    // only the second round. The loop also ends when no "OK" is found and so cannot run on for
    // ever.
    while (GAlertView::open() > 0 && tap("OK")) {}

    // Without a text after the number, the server goes back to its own full answer.
    AtHome::server->control(fmt("answer %d", request.command));
    ASSERT_TRUE(prepare(request));
    // The delay begins only before the last tap, so that the way there is not slowed down. It
    // makes sure that leave() comes between the request and its answer, and ends before the waits
    // below.
    AtHome::server->control("late 200");
    ASSERT_TRUE(tap(request.taps.back()));
    leave();
    AtHome::server->control("late 0");
    // The answer has to reach the player's data without the screen that asked, and must neither
    // start an effect nor raise an alert over the empty one.
    EXPECT_TRUE(soon([&] { return state() != before; }));
    EXPECT_TRUE(upToDate());
    EXPECT_FALSE(LNoClickLayer::getIsExist());
    EXPECT_EQ(GAlertView::open(), 0);
  }
}
