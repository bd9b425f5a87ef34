// The whole application on a device without saved files, with the operator's server, from its start on.
#include "app/game_application.h"

#include "app/exit_scene.h"
#include "app/opening.h"
#include "data/accounts.h"
#include "data/device.h"
#include "data/settings.h"
#include "engine/app/rig.h"
#include "engine/core/clock.h"
#include "engine/io/prefs.h"
#include "engine/io/sound.h"
#include "network/manager.h"
#include "network/server_address.h"
#include "places.h"
#include "player/user.h"
#include "shell/server/server.h"
#include "soon.h"
#include "support/layout.h"

#include <csignal>
#include <gmock/gmock.h>
#include <sys/resource.h>

using namespace eng;
using testing::Contains;
using testing::Not;

namespace {

// Hooks and search paths belong to the process, so the destructor clears them for the next test.
// The application is declared after the rig, and so is made after it and destroyed before it.
struct Application : Device {
  Application() { files::setPackage(places::package); }
  ~Application() override {
    files::onRead({});
    files::clearPaths();
    openEntrance = nullptr;
    YNetManager::hooks = {};
  }
  Rig rig;
  std::unique_ptr<GameApplication> app = std::make_unique<GameApplication>();
};

// The two cases lie on either side of the border: a width of 599 still gets the small window and
// pictures, 600 the large ones.
TEST_F(Application, FitsTheSurface) {
  struct {
    int width, height;
    Size window;
    const char* pictures;
  } cases[] = {{599, 900, {320, 480}, "iphone/"}, {600, 900, {640, 960}, "iphonehd/"}};
  for (auto& [width, height, window, pictures] : cases) {
    // The old application goes first; assigning the new one directly would have both alive for a
    // moment.
    app = nullptr;
    app = std::make_unique<GameApplication>();
    // Otherwise the folders of the case before could still answer the search.
    files::clearPaths();
    start(width, height);
    EXPECT_EQ(CCPDefine::getWindowSize(), window);
    EXPECT_EQ(files::find("register_bg_a.jpg"), files::package() + pictures + "register_bg_a.jpg");
    // Whatever its suffix says, the content read must begin as a PNG does.
    EXPECT_TRUE(files::read("share/share_icon.map").value_or("").starts_with("\x89PNG"));
  }
}

TEST_F(Application, OpensWithLogoAndMovie) {
  int entrances = 0;
  start(640, 960);
  // Counts the entrance instead of opening it, so the test ends where the opening does.
  openEntrance = [&] { entrances++; };
  rig.step();
  rig.step(.05, 49); // 2.45 s
  EXPECT_THAT(rig.sounds, Not(Contains("audio/logo.mp3")));
  rig.tap({320, 480});
  rig.step(.05, 2);
  EXPECT_THAT(rig.sounds, Contains("audio/logo.mp3"));
  // The tap must not bring the movie forward: with the 2 steps above these make 40, or 2 s, and it
  // is still not running. Four more steps bring it.
  rig.step(.05, 38);
  EXPECT_FALSE(as<YMovieAnimation>(stage().running()));
  rig.step(.05, 4);
  EXPECT_TRUE(as<YMovieAnimation>(stage().running()));
  rig.step(.05, 4); // without a phone there is nothing to see
  EXPECT_EQ(entrances, 1);
}

TEST_F(Application, CountsPauses) {
  start(640, 960);
  // Nothing is paused yet, so this must not count below zero, or it would cancel the pause that
  // follows. From there the count goes 1, 2, 1, and the last resume brings it to 0.
  app->gameResume();
  app->gamePause();
  EXPECT_TRUE(stage().paused());
  app->gamePause();
  app->gameResume();
  background();
  EXPECT_FALSE(stage().looping());
  foreground();
  EXPECT_TRUE(stage().looping());
  // The way through the background stops and starts the loop, but leaves the one open pause alone.
  EXPECT_TRUE(stage().paused());
  app->gameResume();
  EXPECT_FALSE(stage().paused());
}

TEST_F(Application, LeavesTheMusicToWhoAskedForThat) {
  struct Speaker : sound::Output {
    bool music = false;
    void preload(std::string_view) override {}
    bool start(int, std::string_view, bool) override { return music = true; }
    void stop(int) override {}
    void pause(int number, bool paused) override {
      // The music has a number of its own; pauses of other sounds must not change the flag.
      if (number == Music) music = !paused;
    }
    void volumes(float, float) override {}
    bool plays(int) override { return true; }
  } speaker;
  start(640, 960);
  sound::setOutput(&speaker);
  sound::music("audio/logo.mp3");
  // The round that resumes comes first, because it leaves the music playing. The other way round,
  // the second round would find it silent before background() had done anything.
  for (bool resumes : {true, false}) {
    app->resumesMusic = resumes;
    background();
    EXPECT_FALSE(speaker.music);
    foreground();
    EXPECT_EQ(speaker.music, resumes);
  }
  // The speaker lives on this stack, so it has to be taken out before the test returns.
  sound::setOutput(nullptr);
}

TEST_F(Application, SavesInTheBackgroundOrLater) {
  start(640, 960);
  // Reads the file itself rather than the settings in memory, which would show the new value even
  // if saving had failed.
  auto leave = [](int battleSpeed) { // answers what the file has then
    YSettingSystem::shareYSettingSystem()->battleSpeed = battleSpeed;
    background();
    foreground();
    return FSFileManager::readArrayFromFile("setting.plist", WritableFolder, DeviceKey)->number(2);
  };
  EXPECT_EQ(leave(2), 2);

  // To a program a full disk and a forbidden size look alike.
  rlimit usual;
  getrlimit(RLIMIT_FSIZE, &usual);
  // Only the soft limit drops to 0. The hard one stays, or the process could not raise the limit
  // again.
  const rlimit full{0, usual.rlim_max};
  // A write beyond the limit raises this signal, which by default ends the process. Ignored, it
  // lets the write fail with an error, as on a full disk.
  auto* before = std::signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &full);
  // The failed save must leave the old file whole, so 2 is still read.
  EXPECT_EQ(leave(3), 2);
  EXPECT_THAT(rig.log, Contains("cannot save setting.plist"));
  // The limit goes back before the signal does, so that no write can meet the limit with the
  // deadly default in force.
  setrlimit(RLIMIT_FSIZE, &usual);
  std::signal(SIGXFSZ, before);
  // The value is the same 3 as before, so a failed save must not count as done.
  EXPECT_EQ(leave(3), 3);
}

// Logs in as the login screens do.
struct Player : YNetManagerDelegate {
  // Account, address, delegate and callbacks are all set before the request, whose answer starts
  // the chain: showServerList() connects, gameServerConnectSuccess() sends the login, and its
  // answer arrives in answered().
  explicit Player(int port) {
    auto account = make<WAccountData>();
    account->setGUID("1&somebody&token");
    account->saveDataWithArray();
    ServerConfig::setServerInfo("127.0.0.1", std::to_string(port));
    net->setDelegate(this);
    net->setCallBackTargetAndProtocolList(this,
                                          {{1, &Player::answered}, {10, &Player::answered}, {62, &Player::answered}});
    net->requestServerList();
  }
  void showNoticeBoard(const std::string&) override {}
  void showServerList(const std::vector<ServerInfoModel>&) override { net->connectGameConnectServer(); }
  void updateGameVersion(const std::string&, const std::string&) override {}
  void updateGameVersionunforce(const std::string&, const std::string&) override {}
  void updateGameResources(const Fields&) override {}
  void gameServerConnectSuccess(const std::string&) override {
    net->sendDataAndTestTimeout(1, YNetManager::loginFields(true));
  }
  // Serves all three protocols, so the counts run over them together; last keeps the final field
  // of an answer.
  void answered(bool failed, const Fields& answer) {
    failed ? failures++ : answers++;
    last = failed ? "failed" : answer.text(answer.count() - 1);
  }

  Life life;
  YNetManager* net = YNetManager::shareYNetManager();
  int answers = 0, failures = 0;
  std::string last;
};

TEST_F(Application, IsOnlineOnlyInTheForeground) {
  server::Server server({.answers = places::answers, .data = root + "/server", .account = server::Account::Veteran});
  // Written before the start, so that the address is asked of the test server.
  write("base_config", fmt("1\nkey;type;value;\nIP_GET_URL;STR;http://127.0.0.1:%d/;\n", server.httpPort()));
  start(640, 960);
  EXPECT_TRUE(soon([] { return prefs::text("ipAdress") == "127.0.0.1"; }));

  auto* user = KUserInformationModel::shareKUserInformationModel();
  Player player(server.distributePort());
  ASSERT_TRUE(soon([&] { return player.answers == 1; }));
  background(); // in the middle of the login the line stays
  EXPECT_TRUE(player.net->isConnected());
  foreground();
  // This flag makes the difference: with it the same background() drops the line.
  user->setIsLogin(true);
  background();
  EXPECT_FALSE(player.net->isConnected());
  foreground();
  // Nobody reconnects by hand here; the request has to be answered all the same, without a failure
  // on the way.
  player.net->sendDataAndTestTimeout(10);
  EXPECT_TRUE(soon([&] { return player.answers == 2; }));
  EXPECT_EQ(player.failures, 0);
}

TEST_F(Application, LosesNothingWhenTheServerStopsAndStarts) {
  server::Settings settings{.answers = places::answers, .data = root + "/server", .account = server::Account::Veteran};
  auto server = std::make_unique<server::Server>(settings);
  start(640, 960);
  Player player(server->distributePort());
  ASSERT_TRUE(soon([&] { return player.answers == 1; }));
  auto buyRoomForCards = [&] { // answers how many there is room for
    // Without this the wait below would end at once on the answer before.
    player.last.clear();
    player.net->sendDataAndTestTimeout(62);
    EXPECT_TRUE(soon([&] { return !player.last.empty(); }));
    return player.last;
  };
  EXPECT_EQ(buyRoomForCards(), "99");
  // The second server has to listen on the same port as the first, and can take it only once the
  // first is gone.
  settings.gamePort = server->gamePort();
  server = nullptr;
  EXPECT_EQ(buyRoomForCards(), "failed");
  server = std::make_unique<server::Server>(settings);
  // 99 again would mean that the first purchase was lost with the old server, so its data folder
  // has to bring it back.
  EXPECT_EQ(buyRoomForCards(), "104");
}

TEST_F(Application, EndsByItsLastScene) {
  start(640, 960);
  rig.step();
  // Never saved by the test itself; the last line expects it from the second application.
  YSettingSystem::shareYSettingSystem()->battleSpeed = 2;
  stage().replace(LNullLayer::scene());
  rig.step();
  EXPECT_FALSE(stage().ended());
  // The last scene does not end the game in its first step, but within the next .3 s.
  rig.step(.1, 3);
  EXPECT_TRUE(stage().ended());

  // A phone may keep the process, and start the game in it again.
  app = nullptr;
  app = std::make_unique<GameApplication>();
  start(640, 960);
  rig.step();
  EXPECT_FALSE(stage().ended());
  EXPECT_TRUE(stage().running());
  // Sound has to work again too after the first application has shut down.
  sound::music("audio/denglu1.mp3");
  EXPECT_TRUE(sound::musicPlays());
  EXPECT_EQ(YSettingSystem::shareYSettingSystem()->battleSpeed, 2);
}

} // namespace
