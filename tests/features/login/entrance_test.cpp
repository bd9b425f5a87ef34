// From the entrance into the main scene and back, on a phone, with the operator's servers in good and bad moods.
#include "login/entrance.h"

#include "data/accounts.h"
#include "engine/io/prefs.h"
#include "login/account_server.h"
#include "navigation/screens.h"

using namespace eng;

TEST_F(EntranceTest, LeadsIntoTheGameAndBack) {
  logIn();
  const auto* chosen = YNetManager::shareYNetManager()->getServerData();
  constexpr Vec secondRow{320, 415}, closedRow{320, 300};
  for (auto [row, server] : {std::pair{closedRow, 1}, {secondRow, 2}}) {
    rig.tap(changeServer);
    rig.step();
    rig.tap(row);
    EXPECT_EQ(chosen->getServerId(), server);
  }
  rig.tap(middle);
  ASSERT_TRUE(inGame());

  server->control("push 88 1; Somebody else plays");
  ASSERT_TRUE(says("Somebody else plays"));
  press("T-009");
  ASSERT_TRUE(titleRests());
  EXPECT_EQ(make<WAccountData>()->getGUID(), "0");
  logIn();
  rig.tap(logOut);
  press("T-009");
  EXPECT_FALSE(WConnectAction::sharedConnection()->serverListReady);
  rig.tap(middle);
  EXPECT_FALSE(KLoadingLayer::isLoading()) << "nobody is logged in";
  logIn();
  rig.tap(middle);
  EXPECT_TRUE(inGame());
}

TEST_F(EntranceTest, LeavesNothingBehind) {
  int before = 0;
  for (int round = 0; round < 4; round++) {
    logIn();
    rig.tap(middle);
    ASSERT_TRUE(inGame());
    YNetManager::logout();
    ASSERT_TRUE(titleRests());
    EXPECT_FALSE(findFrame("main_home_bg.png")) << "the main scene's pictures";
    if (round == 1) before = Object::alive();
    EXPECT_TRUE(round < 2 || Object::alive() == before) << Object::alive() - before;
  }
}

TEST_F(EntranceTest, TellsWhatIsWrongAndTriesAgain) {
  server = nullptr;
  ASSERT_TRUE(titleRests());
  rig.tap(gameLogin);
  ASSERT_TRUE(says("A-025"));
  press("T-009");
  openServer();
  rig.tap(middle);
  ASSERT_TRUE(serversShown());
  rig.step();
  rig.tap(closeNotice);

  struct {
    const char *trouble, *words, *cure;
  } cases[] = {
      {"answer 1 2", "A-015", "answer 1"},
      {"answer 1 3; Closed until noon", "Closed until noon", "answer 1"},
      {"answer 1 3", "A-016", "answer 1"},
      {"answer 1 0; 1000001; 0", "A-016", "answer 1"}, // cut short
      {"answer 1 7", "A-022", "answer 1"},
      {"answer 12 1", "A-025", "answer 12"}, // logged in, but the equipment does not come
  };
  for (auto& [trouble, words, cure] : cases) {
    SCOPED_TRACE(trouble);
    server->control(trouble);
    rig.tap(middle);
    ASSERT_TRUE(says(words));
    EXPECT_FALSE(LTabBarController::shareLTabBarController());
    rig.key(Key::Back);
    EXPECT_EQ(GAlertView::open(), 1) << "it has to be answered first";
    press("T-009");
    server->control(cure);
  }
  rig.tap(middle);
  EXPECT_TRUE(inGame());
}

TEST_F(EntranceTest, OffersUpdatesBeforeTheServers) {
  server->control("offer 2 1; 9.0; market://shop");
  ASSERT_TRUE(titleRests());
  rig.tap(gameLogin);
  ASSERT_TRUE(says("B-119"));
  press("T-009");
  EXPECT_THAT(rig.opened, testing::ElementsAre("market://shop"));

  server->control("offer 2 0; 3.5; http://shop; 0; 0; 1; 1; Dawn; {host}; {game-port}; 2; 1");
  rig.tap(middle);
  ASSERT_TRUE(says("A-210"));
  auto* driver = WConnectAction::sharedConnection();
  EXPECT_FALSE(driver->serverListReady);
  press("T-010");
  EXPECT_TRUE(driver->serverListReady);
  EXPECT_EQ(prefs::text("ignore-version-code"), "3.5");
  driver->restart();
  rig.tap(middle);
  EXPECT_TRUE(serversShown()) << "the same version is offered once";
}

TEST_F(EntranceTest, BeginsWithAStoryAndTheUserAgreement) {
  WGameEntranceScene::prologue = true;
  stage().replace(WGameEntranceScene::onlyScene());
  rig.step();
  WGameEntranceScene::prologue = false;
  rig.tap(middle); // too early
  rig.step(.1, 10);
  EXPECT_FALSE(title());
  rig.tap(middle);
  ASSERT_TRUE(titleRests());

  constexpr Vec accept{150, 230}, decline{490, 230};
  for (auto [button, accepted] : {std::pair{decline, 0}, {accept, 1}}) {
    auto* entrance = WConnectAction::sharedConnection()->entranceScene.get();
    entrance->addAgreementLayer();
    const Ref<Node> page = entrance->childAt(entrance->count() - 2); // below the version
    ASSERT_TRUE(soon([&] { return page->visible(); }));
    rig.tap(button);
    EXPECT_FALSE(page->parent());
    EXPECT_EQ(make<WAgreementData>()->getDataIndentifier(), accepted);
  }
}

TEST_F(EntranceTest, GoesOnWithABattleThatWasLeft) {
  const std::string record(600, 'r'),
      pieces = std::string(255, 'r') + "; " + std::string(255, 'r') + "; " + std::string(90, 'r');
  Ref<List> shown;
  const screens::Row row("BattleScene", [&](const Value& about) {
    shown = about.list();
    return make<Scene>();
  });
  struct {
    std::string left, answer;
    int numbers; // of a boss, or -1 when the main scene opens
  } cases[] = {{"pve.100101", "answer 55 0; 600; " + pieces, 0},
               {"pve.400000", "answer 164 0; 3; 1; 0.5; 2; 600; " + pieces, 4},
               {"mystic_stage.7", "answer 409 0; 600; " + pieces, 0},
               {"pvp.5", "answer 55 0; 600; " + pieces, -1},
               {"pve.100101", "answer 55 0; 601; " + pieces, -1}, // not all of it came
               {"pve.100101", "answer 55 3", -1}};
  for (auto& [left, answer, numbers] : cases) {
    SCOPED_TRACE(left + " " + answer.substr(0, 20));
    shown = nullptr;
    server->control("answer 11 0; 0; 0; 0; 0; 0; " + left + "; 0; 0; 0; 0; 0; 0; 0; 0");
    server->control(answer);
    logIn();
    rig.tap(middle);
    ASSERT_TRUE(soon([] { return YNetManager::shareYNetManager()->getIsInGame(); }));
    ASSERT_EQ(bool(shown), numbers >= 0);
    if (shown) {
      EXPECT_EQ(shown->text(0), record);
      EXPECT_EQ(shown->count(), 1 + numbers);
    }
    YNetManager::logout();
  }
}

TEST_F(EntranceTest, WaitsForAServerThatIsClosed) {
  const char* offers[] = {
      "offer 2 0; 3.4.1; 0; 0; 0; 1",                                     // none at all
      "offer 2 0; 3.4.1; 0; 0; 0; 1; 1; Dawn; {host}; {game-port}; 3; 1", // the player's own is closed
      "offer 2 0; 3.4.1; 0; 0; 0; 1; 1; Dawn; {host}; {game-port}; 2; 1"};
  server->control(offers[0]);
  ASSERT_TRUE(titleRests());
  rig.tap(gameLogin);
  ASSERT_TRUE(serversShown());
  for (const char* next : {offers[1], offers[2]}) {
    rig.tap(middle);
    ASSERT_TRUE(says("A-014"));
    server->control(next);
    press("T-009"); // and looks again
    ASSERT_TRUE(soon([] { return !KLoadingLayer::isLoading(); }));
  }
  rig.tap(middle);
  EXPECT_TRUE(inGame());
}

TEST_F(EntranceTest, TellsWhyThePlatformRefuses) {
  ASSERT_TRUE(titleRests());
  struct {
    int flag;
    bool tokens;
    const char* words; // none: the player gave up by himself
  } cases[] = {{0, false, "A-025"},   {2000, true, "A-028"},  {2000, false, "A-025"},
               {2001, true, "A-025"}, {2002, true, nullptr},  {2002, false, nullptr},
               {2003, true, nullptr}, {2003, false, "A-025"}, {2007, true, "A-025"}};
  for (auto& [flag, tokens, words] : cases) {
    SCOPED_TRACE(fmt("%d %d", flag, int(tokens)));
    LoginRet result{.flag = flag, .platform = 1, .openId = "alba", .tokens = {}};
    if (tokens) result.tokens.emplace_back();
    title()->OnLoginNotify(result);
    EXPECT_EQ(GAlertView::open(), words != nullptr);
    if (words) {
      EXPECT_TRUE(says(words));
      press("T-009");
    }
  }
  logIn(); // the buttons still work
}

TEST_F(EntranceTest, AnExpiredTokenIsRenewed) {
  logIn();
  rig.tap(middle);
  ASSERT_TRUE(inGame());
  const std::string before = make<WAccountData>()->getGUID();
  server->control("push 88 0");
  server->control("push 88 0");
  ASSERT_TRUE(says("A-025"));
  press("T-009");
  EXPECT_EQ(GAlertView::open(), 0);
  ASSERT_TRUE(soon([&] { return make<WAccountData>()->getGUID() != before; }));
  EXPECT_TRUE(soon([] { return YNetManager::shareYNetManager()->isConnected(); }));
  EXPECT_TRUE(LTabBarController::shareLTabBarController());
}

TEST_F(EntranceTest, AsksTheAccountServerOneThingAtATime) {
  auto accounts = make<WConnectAccountServer>();
  std::vector<std::string> heard;
  const auto ask = [&](int command, const char* password) {
    accounts->sendDataAndTestTimeout(
        command, {"alba@example.com", password, 26},
        [&](bool failed, const Fields& answer) { heard.push_back(failed ? "failed" : answer.text(0)); });
  };
  enum { Register = 1, LogIn };
  ask(Register, "given up");
  ask(Register, "secret");
  ASSERT_TRUE(soon([&] { return heard.size() == 1; }));
  for (const char* password : {"secret", "guess"}) {
    const auto before = heard.size();
    ask(LogIn, password);
    ASSERT_TRUE(soon([&] { return heard.size() > before; }));
  }
  EXPECT_THAT(heard, testing::ElementsAre("0", "0", "2"));
  EXPECT_FALSE(KLoadingLayer::isLoading());

  server = nullptr;
  ask(LogIn, "secret");
  ASSERT_TRUE(says("A-025"));
  EXPECT_EQ(heard.back(), "failed");
  EXPECT_FALSE(KLoadingLayer::isLoading());
}
