// From the entrance into the main scene and back, on a phone, with the operator's servers in good and bad moods.
#include "data/accounts.h"
#include "engine/io/prefs.h"
#include "login/account_menu.h"
#include "login/account_server.h"
#include "login/driver.h"
#include "login/entrance_scene.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "network/server_address.h"
#include "platform/phone.h"
#include "shell/server/fields.h"
#include "shell/server/server.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/busy.h"
#include "ui/labels.h"

using namespace eng;

namespace {

// The pictures' own sizes count here.
struct EntranceTest : Phone {
  // Taps at these points reach whatever lies there, so moving a button or a notice in the layout
  // breaks the tests without any compile error.
  static constexpr Vec gameLogin{470, 80}, closeNotice{570, 790}, middle{320, 400}, logOut{560, 40},
      changeServer{320, 180};

  EntranceTest() {
    files::addPath("iphonehd");
    CCPDefine::unitIdentifier();
    systems::Hook<systems::Launch>::run();
    // The server picks its ports itself, so its address has to be published before the entrance
    // scene goes on the stage.
    openServer();
    stage().replace(WGameEntranceScene::onlyScene());
    rig.step();
  }
  ~EntranceTest() override {
    // The game's scene leaves first, and a step carries out the change, so no screen is left when
    // the network systems are cleaned. The member `server` is destroyed only after this body and
    // is still up meanwhile. What follows is static and would leak into the next test.
    stage().replace(make<Scene>());
    rig.step();
    YNetManager::cleanAllSystem();
    YNetManager::hooks = {};
    YGameDataManager::tableMissing = nullptr;
    files::clearPaths();
  }

  // Also called in the middle of a test, after the server was taken down. Overwriting lets the
  // second copy succeed and brings back fresh answers before the nickname is written into them.
  void openServer() {
    const std::string answers = root + "/answers", newPlayer = answers + "/new_player.txt";
    std::filesystem::copy(ANSWERS, answers,
                          std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
    auto values = server::readValues(newPlayer);
    values["nickname"] = {"Alba"}; // so that nobody has to begin with the story
    server::writeValues(newPlayer, values);
    server = std::make_unique<server::Server>(server::Settings{.answers = answers, .data = root + "/server"});
    ServerConfig::setServerInfo("127.0.0.1", std::to_string(server->distributePort()));
  }

  // Matches the whole text of a label, not a part. Children are searched from the last to the
  // first, so of two equal texts the one drawn on top is found.
  static Node* find(Node* from, std::string_view words) {
    if (auto* label = as<Label>(from); label && label->text() == words) return from;
    for (int i = from->count() - 1; i >= 0; i--)
      if (auto* found = find(from->childAt(i), words)) return found;
    return nullptr;
  }
  // Waits for the words to appear. Takes the key of a text or, as for messages sent by the server,
  // the sentence itself.
  bool says(std::string_view key) {
    return soon([&] { return find(rig.scene(), told(key)); });
  }
  void press(std::string_view key) { // on the alert on top, which opens for touches after a moment
    rig.step(.1, 40);
    // A loading layer would take the tap meant for the alert. Note that a failed ASSERT in this
    // helper leaves only the helper, and the test goes on.
    ASSERT_TRUE(soon([] { return !KLoadingLayer::isLoading(); }));
    auto* caption = find(rig.scene(), told(key));
    ASSERT_TRUE(caption);
    rig.tap(caption);
    rig.step();
  }
  // Null while there is no driver or the driver has no entrance scene, so waiting functions may
  // ask at any time.
  static TBaseLayerMorvel* title() {
    auto* driver = WConnectAction::peekConnection();
    return driver && driver->entranceScene ? driver->entranceScene->getBaseLayer() : nullptr;
  }
  bool titleRests() {
    return soon([] { return title() && title()->bAnimationStop; });
  }
  bool serversShown() {
    return soon([] { return WConnectAction::sharedConnection()->serverListReady; });
  }
  bool inGame() {
    return soon([] { return LTabBarController::shareLTabBarController() && !KLoadingLayer::isLoading(); });
  }
  // Starts from the title at rest and ends with the server list there and the notice closed.
  // Entering the game takes one more tap in the middle.
  void logIn() {
    ASSERT_TRUE(titleRests());
    rig.tap(gameLogin);
    ASSERT_TRUE(serversShown());
    rig.step();
    rig.tap(closeNotice);
  }

  std::unique_ptr<server::Server> server;
};

TEST_F(EntranceTest, LeadsIntoTheGameAndBack) {
  logIn();
  // Fetched once and read after each tap: the choice changes this object in place.
  const auto* chosen = YNetManager::shareYNetManager()->getServerData();
  constexpr Vec secondRow{320, 415}, closedRow{320, 300};
  // Picks the first server and then the second, so that the second round shows a real change.
  for (auto [row, server] : {std::pair{closedRow, 1}, {secondRow, 2}}) {
    rig.tap(changeServer);
    rig.step();
    rig.tap(row);
    EXPECT_EQ(chosen->getServerId(), server);
  }
  rig.tap(middle);
  ASSERT_TRUE(inGame());

  // The push carries a text of its own, which the game has to show. Confirming it leads back to
  // the title, and the stored account is then "0", nobody.
  server->control("push 88 1; Somebody else plays");
  ASSERT_TRUE(says("Somebody else plays"));
  press("T-009");
  ASSERT_TRUE(titleRests());
  EXPECT_EQ(make<WAccountData>()->getGUID(), "0");
  logIn();
  rig.tap(logOut);
  press("T-009");
  // Logging out must also drop the server list; otherwise the tap in the middle would start
  // loading without an account.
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
    // The first two rounds may still fill caches. The count after the second is the measure, and
    // the third and fourth must end with exactly as many objects.
    if (round == 1) before = Object::alive();
    EXPECT_TRUE(round < 2 || Object::alive() == before) << Object::alive() - before;
  }
}

TEST_F(EntranceTest, TellsWhatIsWrongAndTriesAgain) {
  // With no server at all the login fails. openServer() then brings up another one and publishes
  // its port, and the tap in the middle has to try again from there.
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

  // Each trouble changes the server's answer to one command, 1 or 12, and the cure without a code
  // restores it. The cure matters: the cases run on one server, and a trouble left in place would
  // hide the next one.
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
    // A failure at any stage, even after the login itself, must not leave a main scene behind.
    EXPECT_FALSE(LTabBarController::shareLTabBarController());
    press("T-009");
    server->control(cure);
  }
  rig.tap(middle);
  EXPECT_TRUE(inGame());
}

TEST_F(EntranceTest, LoadsPacksAndOffersUpdatesBeforeTheServers) {
  std::vector<std::string> packs;
  // Stands in for the loading screen and notes the address of the pack, item 1 of the list. It
  // loads nothing, so the test itself reports the end of each pack below.
  const screens::Row row("WResourceLoadingLayer", [&](const Value& about) {
    packs.emplace_back(about.list()->text(1));
    return make<Layer>();
  });
  server->control("offer 2 2; 7; http://pictures; 2.4; http://data; versions");
  ASSERT_TRUE(titleRests());
  rig.tap(gameLogin);
  auto* driver = WConnectAction::sharedConnection();
  ASSERT_TRUE(soon([&] { return packs.size() == 1; }));
  driver->entranceScene->requestCompleted(true);
  // Set before the second pack ends, because the client asks again after the last one and must
  // then meet the new offer.
  server->control("offer 2 1; 9.0; http://shop");
  driver->entranceScene->requestCompleted(true);
  // The data comes before the pictures, though the offer names them the other way round.
  EXPECT_THAT(packs, testing::ElementsAre("http://data", "http://pictures"));
  ASSERT_TRUE(says("B-119"));
  press("T-009");
  EXPECT_THAT(rig.opened, testing::ElementsAre("http://shop"));

  // This offer brings an update that may be declined together with the server list. The list is
  // held back until the player has answered.
  server->control("offer 2 0; 3.5; http://shop; 0; 0; 1; 1; Dawn; {host}; {game-port}; 2; 1");
  rig.tap(middle);
  ASSERT_TRUE(says("A-210"));
  EXPECT_FALSE(driver->serverListReady);
  press("T-010");
  EXPECT_TRUE(driver->serverListReady);
  EXPECT_EQ(prefs::text("ignore-version-code"), "3.5");
  // A restart asks the server again. The declined version 3.5 is remembered in the preferences, so
  // this time the list comes without a question.
  driver->restart();
  rig.tap(middle);
  EXPECT_TRUE(serversShown()) << "the same version is offered once";
}

TEST_F(EntranceTest, TellsWhyThePlatformRefuses) {
  ASSERT_TRUE(titleRests());
  struct {
    int flag;
    bool tokens;
    // The flag alone does not decide: 2003 with a token is a silent retreat but without one an
    // error, and 2000 changes its message. 2002 is silent either way.
    const char* words; // none: the player gave up by himself
  } cases[] = {{0, false, "A-025"},   {2000, true, "A-028"},  {2000, false, "A-025"},
               {2001, true, "A-025"}, {2002, true, nullptr},  {2002, false, nullptr},
               {2003, true, nullptr}, {2003, false, "A-025"}, {2007, true, "A-025"}};
  for (auto& [flag, tokens, words] : cases) {
    SCOPED_TRACE(fmt("%d %d", flag, int(tokens)));
    // Handed straight to the title as if the platform had called back, so no platform is needed.
    LoginRet result{.flag = flag, .platform = 1, .openId = "alba", .tokens = {}};
    if (tokens) result.tokens.emplace_back();
    title()->OnLoginNotify(result);
    // Compares a count with a yes or no: exactly one alert where words are expected, and none
    // otherwise.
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
  // Sent twice on purpose. Only one alert may come of it, so after one press none is open.
  server->control("push 88 0");
  server->control("push 88 0");
  ASSERT_TRUE(says("A-025"));
  press("T-009");
  EXPECT_EQ(GAlertView::open(), 0);
  // The renewal gives another GUID and a new connection, while the player stays in the main scene.
  ASSERT_TRUE(soon([&] { return make<WAccountData>()->getGUID() != before; }));
  EXPECT_TRUE(soon([] { return YNetManager::shareYNetManager()->isConnected(); }));
  EXPECT_TRUE(LTabBarController::shareLTabBarController());
}

TEST_F(EntranceTest, AsksTheAccountServerOneThingAtATime) {
  ServerConfig::accountPort = server->accountPort();
  auto accounts = make<WConnectAccountServer>();
  std::vector<std::string> heard;
  const auto ask = [&](int command, const char* password) {
    accounts->sendDataAndTestTimeout(
        command, {"alba@example.com", password, 26},
        [&](bool failed, const Fields& answer) { heard.push_back(failed ? "failed" : answer.text(0)); });
  };
  enum { Register = 1, LogIn };
  // The second request replaces the first, so only one answer is heard. The login with "secret"
  // below then proves which password was registered.
  ask(Register, "given up");
  ask(Register, "secret");
  ASSERT_TRUE(soon([&] { return heard.size() == 1; }));
  for (const char* password : {"secret", "guess"}) {
    const auto before = heard.size();
    ask(LogIn, password);
    ASSERT_TRUE(soon([&] { return heard.size() > before; }));
  }
  // Registered, logged in, and refused with 2 for the wrong password.
  EXPECT_THAT(heard, testing::ElementsAre("0", "0", "2"));
  EXPECT_FALSE(KLoadingLayer::isLoading());

  server = nullptr;
  ask(LogIn, "secret");
  ASSERT_TRUE(says("A-025"));
  // Without a server the caller is told as well, besides the alert, and the loading layer must be
  // gone again.
  EXPECT_EQ(heard.back(), "failed");
  EXPECT_FALSE(KLoadingLayer::isLoading());
}

} // namespace
