#include "network/manager.h"

#include "data/accounts.h"
#include "data/device.h"
#include "engine/app/rig.h"
#include "engine/io/prefs.h"
#include "network/connector.h"
#include "network/server_address.h"
#include "network/sockets/peer.h"
#include "network/sockets/time_utils.h"
#include "places.h"
#include "soon.h"
#include "support/device.h"
#include "support/systems.h"

#include <algorithm>
#include <future>

using namespace std::chrono_literals;
using testing::Test;

namespace {
using Line = std::shared_ptr<network::IChannel>;
using Texts = std::vector<std::string>;

// The game with a server at the other end that does what the test wants.
class Game : public Device, public YNetManagerDelegate {
protected:
  Game() {
    eng::files::setPackage(places::package);
    EXPECT_EQ(ServerConfig::getServerPort(), 26000); // as packaged
    YNetManager::hooks = {.busy = [this](bool on) { busy += on ? 1 : -1; },
                          .alert = [this](const NetAlert& alert) { alerts.push_back(alert); },
                          .startScreen = [this] { note("start screen"); },
                          .facts = [] { return ClientFacts{5, 3, "6.1", "phone", "0", "0", "0", "1 GB"}; }};
    ServerConfig::setServerInfo("127.0.0.1", std::to_string(peer.port));
    net()->setDelegate(this);
  }
  ~Game() override {
    YNetManager::cleanAllSystem();
    YNetManager::hooks = {};
  }
  static YNetManager* net() { return YNetManager::shareYNetManager(); }

  // The other side works while frames go by.
  template <class F> auto meanwhile(F function) {
    auto result = std::async(std::launch::async, function);
    while (result.wait_for(1ms) != std::future_status::ready) rig.step();
    return result.get();
  }
  Line accept() {
    return meanwhile([this] { return peer.accept(); });
  }
  Texts read(const Line& line, int command) {
    auto message = meanwhile([&] { return network::readMessage(*line); });
    EXPECT_EQ(message->getCommandId(), command);
    return network::splitFields(message->getData());
  }
  static void write(const Line& line, int command, const Texts& fields) {
    network::writeMessage(*line, network::Message(command, network::joinFields(fields)));
  }
  static std::string joined(const Texts& fields) {
    std::string text;
    for (auto& field : fields) text += field + "|";
    return text;
  }
  // To the first connection, after which the login flow would log in.
  Line connect() {
    net()->getServerData()->setServerIp("127.0.0.1");
    net()->getServerData()->setServerPort(peer.port);
    net()->connectGameConnectServer();
    auto line = accept();
    EXPECT_TRUE(soon([&] { return !heard.empty(); }));
    EXPECT_EQ(heard.substr(0, 6), "login ");
    heard.clear();
    return line;
  }

  void note(const std::string& text) { heard += text + "\n"; }
  void showNoticeBoard(const std::string& address) override { note("notice " + address); }
  void showServerList(const std::vector<ServerInfoModel>& servers) override {
    for (auto& server : servers)
      note(eng::fmt("%d %s %d", server.getServerOrder(), server.getServerName(), server.getIsNew()));
  }
  void updateGameVersion(const std::string& version, const std::string& address) override {
    note("must " + version + address);
  }
  void updateGameVersionunforce(const std::string& version, const std::string& address) override {
    note("may " + version + address);
  }
  void updateGameResources(const Fields& answer) override { note(eng::fmt("resources %d", answer.count())); }
  void gameServerConnectSuccess(const std::string& timeZone) override { note("login " + timeZone); }

  eng::Rig rig;
  Peer peer;
  int busy = 0;
  std::vector<NetAlert> alerts;
  std::string heard;
};

struct Feature : eng::Object, WNetAlertDelegate {
  void protocolCallback40(bool failed, const Fields& answer) {
    heard += failed ? "failed" : "answer";
    for (auto& field : answer.texts()) heard += " " + field;
    heard += "\n";
  }
  void protocolCallbackEnd(bool, const Fields&) { YNetManager::needUpdate(); }
  void netError() override {
    errors++;
    if (partner) partner = nullptr;
  }
  std::string heard;
  int errors = 0;
  eng::Ref<Feature> partner; // dies at the first error
};
} // namespace

TEST_F(Game, ServerListIsAskedForAndOneServerChosen) {
  auto account = eng::make<WAccountData>();
  account->setGUID("abc&77&x");
  account->saveDataWithArray();
  net()->initServerDataModel();

  auto answered = [&](const Texts& answer) {
    heard.clear();
    net()->requestServerList();
    EXPECT_EQ(busy, 1);
    auto line = accept();
    EXPECT_EQ(read(line, 2), (Texts{"77", "5", "1", "3", "3.4.1", "2.3.60", "0", "1"}));
    write(line, 2, answer);
    EXPECT_TRUE(soon([&] { return busy == 0; }));
    return heard;
  };
  const Texts list = {"0", "3.5", "http://new", "http://notice", "",     "12", "11", "North", "10.0.0.1", "7000", "2",
                      "0", "12",  "South",      "10.0.0.2",      "7001", "1",  "1",  "13",    "cut",      "off"};
  EXPECT_EQ(answered(list), "may 3.5http://new\nnotice http://notice\n0 North 0\n1 South 1\n");
  EXPECT_EQ(net()->getServerData()->getServerId(), 12); // the operator's proposal

  net()->selectNewGameServer(0);
  net()->selectNewGameServer(2);
  YNetManager::cleanAllSystem();
  EXPECT_EQ(net()->getServerData()->getServerName(), "North");
  net()->setDelegate(this);
  answered(list);
  EXPECT_EQ(net()->getServerData()->getServerId(), 11); // the player's own choice stays
  EXPECT_EQ(net()->getServerData()->getServerPort(), 7000);

  EXPECT_EQ(answered({"1", "4.0", "http://shop"}), "must 4.0http://shop\n");
  EXPECT_EQ(answered({"2", "1", "0"}), "resources 3\n");
  EXPECT_TRUE(alerts.empty());
  for (auto& broken : {Texts{}, Texts{"9", "x"}}) {
    answered(broken);
    EXPECT_EQ(std::exchange(alerts, {}).size(), 1u);
  }

  net()->requestServerList(); // given up for the next one
  read(accept(), 2);
  answered(list);
  EXPECT_TRUE(alerts.empty());
}

TEST_F(Game, EveryConnectionButTheFirstLogsInByItself) {
  auto account = eng::make<WAccountData>();
  account->setGUID(std::string(600, 'g'));
  account->saveDataWithArray();
  eng::prefs::set("ipAdress", std::string(300, 'i')); // whatever the host has answered
  int refreshed = 0;
  systems::Hook load(systems::Load::Player, [&] { refreshed++; });

  auto line = connect();
  line->disconnect(); // the next one comes unasked
  line = accept();
  const std::string full(255, 'g');
  const std::string login = eng::fmt("%s|%d|0|5|1|3.4.1|2.3.60|13|xk|0|6.1|phone|0|0|640|960|0|0|1 GB|||%s|%s|%s|%s|",
                                     MacAddressUdid::imitateDeviceIdentifer(), network::TimeUtils::getCurrentTimeZone(),
                                     full, full, full.substr(0, 90), std::string(255, 'i'));
  EXPECT_EQ(joined(read(line, 1)), login);
  write(line, 1, {"1"});
  EXPECT_TRUE(soon([&] { return net()->isConnected(); }));
  EXPECT_EQ(refreshed, 0);
  net()->setIsInGame(true);
  EXPECT_TRUE(soon([&] { return refreshed == 1; })) << "what the server said meanwhile is lost";

  net()->disconnectGameServer(); // to the background and back
  EXPECT_FALSE(net()->isConnected());
  net()->reconnectGameServer();
  line = accept();
  EXPECT_EQ(joined(read(line, 1)), login);
  write(line, 1, {"0"});
  EXPECT_TRUE(soon([&] { return refreshed == 2; }));
  EXPECT_EQ(heard + std::to_string(busy), "0");

  struct {
    const char *result, *alert;
  } refusals[] = {{"3", "A-0160"}, {"4", "A-0250"}, {"9", "A-0251"}};
  net()->setIsInGame(false); // else the third one leads to the start
  for (auto& [result, alert] : refusals) {
    alerts.clear();
    net()->reconnectGameServer();
    line = accept();
    read(line, 1);
    write(line, 1, {result});
    EXPECT_TRUE(soon([&] { return !alerts.empty(); }));
    EXPECT_EQ(alerts[0].message + std::to_string(alerts[0].key), alert);
  }
  net()->setIsInGame(true);
  net()->reconnectGameServer();
  for (const char* result : {"8", "0"}) { // what the game holds is old
    line = accept();
    read(line, 1);
    write(line, 1, {result});
  }
  EXPECT_EQ(read(line, 100), Texts{"3"});
  EXPECT_TRUE(soon([&] { return refreshed == 3; }));
}

TEST_F(Game, ServerThatSaysThatAllIsOldForEverIsNotFlooded) {
  auto line = connect();
  net()->setIsInGame(true);
  int logins = 0;
  auto refusing = std::async(std::launch::async, [&] {
    try {
      while (true) {
        auto next = peer.accept(1s);
        network::readMessage(*next);
        logins++;
        write(next, 1, {"8"});
      }
    } catch (const std::runtime_error&) {} // the game has given up
  });
  net()->reconnectGameServer();
  EXPECT_TRUE(soon([&] { return refusing.wait_for(0s) == std::future_status::ready; }));
  EXPECT_LT(logins, 6);
}

TEST_F(Game, AllIsAskedAnewAfterAnAnswerThatWasNotWhole) {
  const auto hear = [](bool failed, const Fields& answer) { answer.result(failed, 2); };
  systems::Hook load(systems::Load::Player, [&] {
    net()->askQuietly(10, {}, [=](bool failed, const Fields&) {
      if (!failed) net()->ask(11, {}, hear);
    });
  });
  const auto answerAll = [&](const Line& line) {
    for (int command : {10, 11}) {
      read(line, command);
      EXPECT_GE(busy, 1) << "the player taps on what is old";
      write(line, command, {"0"});
    }
    EXPECT_TRUE(soon([&] { return busy == 0; }));
  };
  auto line = connect();
  net()->setIsInGame(true);
  net()->ask(40, {}, hear);
  read(line, 40);
  write(line, 40, {"0", "cut off"});
  answerAll(line); // the last answer is cut, too, but this makes no rounds
  EXPECT_TRUE(alerts.empty());

  net()->ask(40, {}, hear, 50);
  read(line, 40);
  EXPECT_TRUE(soon([&] { return !alerts.empty(); })) << "the player hears of what he waited for";
  line = accept(); // before his next tap
  read(line, 1);
  write(line, 1, {"0"});
  answerAll(line);

  int more = 100; // questions, to be heard of as lost one by one while the next line is there already
  systems::Hook others(systems::Load::Screens, [&] {
    for (; more > 0; more--) net()->askQuietly(12, {}, hear);
  });
  net()->renew();
  read(line, 10);
  line->disconnect();
  line = accept();
  read(line, 1);
  write(line, 1, {"0"});
  answerAll(line);

  auto screen = eng::make<Feature>();
  net()->ask(40, {}, {screen.get(), hear});
  read(line, 40);
  screen = nullptr; // nobody takes what it has cost
  write(line, 40, {"0", "1"});
  answerAll(line);

  net()->ask(40, {}, hear);
  net()->disconnectGameServer();
  EXPECT_TRUE(soon([&] { return busy == 0; })) << "covered for ever";
  EXPECT_EQ(alerts.size(), 2u);
}

TEST_F(Game, TapWaitsAlsoWhenNobodyHasHeardYetThatTheLineWasLost) {
  systems::Hook load(systems::Load::Player, [&] { net()->askQuietly(10, {}, [](bool, const Fields&) {}); });
  auto line = connect();
  net()->setIsInGame(true);
  line->disconnect();
  line = peer.accept(); // no frame goes by
  network::readMessage(*line);
  write(line, 1, {"0"});
  std::this_thread::sleep_for(50ms);
  bool refused = false;
  net()->ask(40, {}, [&](bool failed, const Fields&) { refused = failed; });
  read(line, 10);
  write(line, 10, {"0"});
  EXPECT_TRUE(soon([&] { return busy == 0; }));
  EXPECT_TRUE(refused);
}

TEST_F(Game, WhoHasNotTappedIsLeftInPeaceWhileTheLineIsAway) {
  int renewed = 0;
  systems::Hook load(systems::Load::Player, [&] { renewed++; });
  auto line = connect();
  EXPECT_TRUE(net()->mayAskUntapped());
  net()->setIsInGame(true);
  EXPECT_TRUE(net()->mayAskUntapped());
  line->disconnect();
  EXPECT_TRUE(soon([&] { return !net()->isConnected(); }));
  EXPECT_FALSE(net()->mayAskUntapped());
  EXPECT_EQ(busy, 0);
  line = accept();
  read(line, 1);
  write(line, 1, {"0"});
  EXPECT_TRUE(soon([&] { return renewed == 1; }));
  EXPECT_TRUE(net()->mayAskUntapped());
  EXPECT_TRUE(alerts.empty());
}

// Whatever happens to the line, the player sees what is true in the end, or is told that he does not.
TEST_F(Game, WhatIsLostOfARenewalIsAskedAgain) {
  int answers = 0;
  systems::Hook load(systems::Load::Player, [&] {
    for (int i = 0; i < 20; i++) net()->askQuietly(10, {}, [&](bool failed, const Fields&) { answers += !failed; });
  });
  const auto login = [this] {
    auto line = accept();
    read(line, 1);
    write(line, 1, {"0"});
    return line;
  };
  const auto answerAll = [&](const Line& line) {
    answers = 0;
    for (int i = 0; i < 20; i++) {
      read(line, 10);
      write(line, 10, {"0"});
    }
    EXPECT_TRUE(soon([&] { return busy == 0 && answers == 20; }));
  };
  auto line = connect(); // kept, else the game opens another one before it reconnects
  net()->setIsInGame(true);
  net()->reconnectGameServer();
  line = login();
  read(line, 10);
  line->disconnect(); // its failures come one a frame, and the new login before them
  answerAll(login());
  EXPECT_TRUE(alerts.empty());

  // A server that drops each line at the first question is not asked for ever.
  const auto droppedLines = [&] {
    auto dropping = std::async(std::launch::async, [&] {
      int lines = 0;
      try {
        for (; lines < 50; lines++) {
          auto next = peer.accept(1s);
          network::readMessage(*next);
          write(next, 1, {"0"});
          next->limitReads(500);
          network::readMessage(*next);
        }
      } catch (const std::runtime_error&) {} // the game has given up
      return lines;
    });
    EXPECT_TRUE(soon([&] { return dropping.wait_for(0s) == std::future_status::ready; }));
    EXPECT_TRUE(soon([&] { return busy == 0; })) << "covered for ever";
    return dropping.get();
  };
  net()->reconnectGameServer();
  EXPECT_LT(droppedLines(), 10);
  EXPECT_EQ(std::exchange(alerts, {}).size(), 1u) << "who comes back waits for it";
  int refused = 0;
  net()->ask(40, {}, [&](bool failed, const Fields&) { refused += failed; });
  EXPECT_LT(droppedLines(), 10);
  EXPECT_EQ(refused, 1);
  EXPECT_FALSE(alerts.empty()) << "he has tapped";
}

TEST_F(Game, WhatTheServerLeavesOutKeepsNobodyFromPlaying) {
  systems::Hook load(systems::Load::Player, [&] {
    for (int command : {10, 12}) net()->askQuietly(command, {}, [](bool, const Fields&) {});
  });
  auto line = connect();
  net()->setIsInGame(true);
  net()->renew();
  for (int command : {10, 12}) read(line, command);
  write(line, 10, {"0"});
  line->limitReads(10000);
  eng::Ticker page(1, [] { net()->askQuietly(41, {}, [](bool, const Fields&) {}); });
  const auto nextButThePage = [&] {
    while (true) {
      const int asked = meanwhile([&] { return network::readMessage(*line); })->getCommandId();
      if (asked != 41) return asked;
      write(line, 41, {"0"});
      write(line, 7, {"news"});
    }
  };
  EXPECT_EQ(nextButThePage(), 11) << "whether the server is there at all";
  EXPECT_EQ(busy, 1);
  write(line, 11, {"0"});
  EXPECT_TRUE(soon([&] { return busy == 0; }));
  net()->ask(40, {}, [](bool, const Fields&) {});
  EXPECT_EQ(nextButThePage(), 40);
}

// Signs of life are questions of the same command, so their answers go to the one that was lost.
TEST_F(Game, WhatIsLeftOutTakesNoAnswerOfTheNextTap) {
  std::vector<int> asked;
  systems::Hook load(systems::Load::Player, [&] {
    for (int command : asked) net()->askQuietly(command, {}, [](bool, const Fields&) {});
  });
  auto line = connect();
  line->limitReads(60000);
  net()->setIsInGame(true);
  for (const std::vector<int>& lost : {std::vector{11}, {11, 12}}) {
    asked = lost;
    net()->renew();
    for (int command : lost) read(line, command);
    for (int signs = 0; signs < 4 && busy > 0; signs++) {
      read(line, 11);
      write(line, 11, {"0"});
      const auto end = std::chrono::steady_clock::now() + 1s;
      while (busy > 0 && std::chrono::steady_clock::now() < end) rig.step();
    }
    ASSERT_EQ(busy, 0) << "covered for ever";
    for (int command : lost) {
      std::string answer;
      net()->ask(command, {}, [&](bool, const Fields& fields) { answer = fields.text(0); });
      read(line, command);
      write(line, command, {"his own"});
      EXPECT_TRUE(soon([&] { return busy == 0; }));
      EXPECT_EQ(answer, "his own") << command;
    }
  }
  EXPECT_TRUE(alerts.empty());
}

TEST_F(Game, WhoTapsIsToldWhyTheLineStaysAway) {
  auto line = connect();
  net()->setIsInGame(true);
  net()->reconnectGameServer();
  line = accept();
  read(line, 1);
  write(line, 1, {"0"});
  EXPECT_TRUE(soon([&] { return net()->isConnected(); }));
  const auto isTold = [this] { return soon([this] { return busy == 0 && !alerts.empty(); }); };
  const auto hear = [](bool, const Fields&) {};
  net()->ask(40, {}, hear, 200);
  read(line, 40);
  EXPECT_TRUE(isTold());
  // Over the title leads what ends only there, and the third failure in a row.
  const struct {
    const char* result;
    bool leadsOn;
  } refusals[] = {{"9", false}, {"4", true}, {"3", false}, {"3", true}};
  for (auto& [result, leadsOn] : refusals) {
    alerts.clear();
    net()->ask(40, {}, hear);
    auto next = accept();
    read(next, 1);
    write(next, 1, {result});
    EXPECT_TRUE(isTold());
    EXPECT_EQ(std::ranges::any_of(alerts, [](auto& alert) { return bool(alert.pressed); }), leadsOn) << result;
  }
}

TEST_F(Game, AnswersAndFailuresReachTheHandlerOfTheirCommand) {
  auto feature = eng::make<Feature>(), rival = eng::make<Feature>();
  for (auto& owner : {feature, rival})
    net()->setCallBackTargetAndProtocolList(owner.get(),
                                            {{40, &Feature::protocolCallback40}, {401, &Feature::protocolCallback40}});
  net()->removeCallBackTargetAndProtocolList(feature.get(), {40}); // it is the rival's
  net()->setCallBackTargetAndProtocolList(feature.get(), {{401, &Feature::protocolCallback40}});

  net()->sendDataToGameConnectServer(40, {"early"}); // before any connection
  EXPECT_TRUE(soon([&] { return rival->heard == "failed early\n"; }));
  EXPECT_TRUE(alerts.empty());

  auto line = connect();
  net()->sendDataAndTestTimeout(40, {"card", 7, std::string(300, 'x')});
  EXPECT_EQ(busy, 1);
  EXPECT_EQ(read(line, 40), (Texts{"card", "7", std::string(255, 'x')}));
  write(line, 40, {"0", ""});
  write(line, 40, {"nobody asked"});
  write(line, 401, {"news"});
  rival->heard.clear();
  EXPECT_TRUE(soon([&] { return !feature->heard.empty(); }));
  EXPECT_EQ(rival->heard + feature->heard, "answer 0 \nanswer news\n");
  EXPECT_EQ(busy, 0);

  net()->setAlertDel(feature.get());
  net()->setAlertDel(nullptr);
  feature->partner = eng::make<Feature>();
  net()->setAlertDel(feature->partner.get());
  rival->heard.clear();
  net()->sendDataAndTestTimeout(40, {"slow"}, 50);
  EXPECT_TRUE(soon([&] { return busy == 0; }));
  EXPECT_EQ(rival->heard, "failed slow\n");
  ASSERT_EQ(alerts.size(), 1u);
  EXPECT_EQ(alerts[0].message + std::to_string(alerts[0].key), "A-0251");
  EXPECT_EQ(feature->errors, 1);

  rival = nullptr; // what it waits for goes nowhere
  net()->sendDataToGameConnectServer(40, {});
}

TEST_F(Game, AnswersGoToWhoAsked) {
  auto feature = eng::make<Feature>(), closed = eng::make<Feature>();
  net()->setCallBackTargetAndProtocolList(feature.get(), {{40, &Feature::protocolCallback40}});
  auto line = connect();
  std::string told;
  const auto tell = [&](std::string who) {
    return
        [&told, who](bool failed, const Fields& answer) { told += who + (failed ? "-" : "+") + answer.text(0) + " "; };
  };
  net()->ask(40, {"a"}, tell("first"));
  net()->ask(40, {"b"}, tell("second"));
  net()->ask(40, {"c"}, {closed.get(), tell("closed")});
  net()->askQuietly(40, {"d"}, tell("quiet"));
  EXPECT_EQ(busy, 3);
  closed = nullptr;
  for (int i = 0; i < 4; i++) write(line, 40, {"re " + read(line, 40)[0]});
  EXPECT_TRUE(soon([&] { return busy == 0; }));
  EXPECT_TRUE(soon([&] { return told == "first+re a second+re b quiet+re d "; })) << told;
  EXPECT_EQ(feature->heard, "") << "the handler of the command";

  // A system brings itself up to date, also when the screen that asked has gone.
  struct System : eng::Object {
    int taken(bool failed, const Fields& answer) { return last = answer.result(failed, 1); }
    int last = -1;
  };
  auto system = eng::make<System>(), screen = eng::make<System>();
  int code = -1;
  net()->ask(41, {}, system.get(), &System::taken,
             eng::Call<void(int)>{screen.get(), [&](int result) { code = result; }});
  read(line, 41);
  screen = nullptr;
  write(line, 41, {"3"});
  EXPECT_TRUE(soon([&] { return system->last == 3; }));
  EXPECT_EQ(code, -1);

  told.clear();
  net()->ask(40, {"e"}, tell("late"), 50);
  EXPECT_TRUE(soon([&] { return busy == 0; }));
  EXPECT_EQ(told, "late-e ");
  EXPECT_EQ(alerts.size(), 1u);
}

TEST(Fields, RecordsComeWhole) {
  const std::string full(255, 'a');
  const struct {
    Fields answer;
    size_t size;
  } cases[] = {{{"0", "3", "abc"}, 3},
               {{"0", "258", full, "abc"}, 258},
               {{"0", "255", full}, 255},
               {{"0", "0"}, 0},
               {{"0", "0", ""}, 0},
               {{"0", "4", "abc"}, 0},
               {{"0", "258", "abc", full}, 0},
               {{"0", "510", full}, 0},
               {{"0", "x", "abc"}, 0},
               {{"0"}, 0}};
  for (auto& [answer, size] : cases) EXPECT_EQ(answer.record(1).size(), size) << answer.count() << answer.text(1);
}

TEST_F(Game, EntriesArriveOneAFrameInTheirOrder) {
  auto feature = eng::make<Feature>();
  net()->setCallBackTargetAndProtocolList(feature.get(),
                                          {{7, &Feature::protocolCallback40}, {40, &Feature::protocolCallback40}});
  auto line = connect();
  net()->sendDataToGameConnectServer(40);
  read(line, 40);
  for (int i = 0; i < 5; i++) write(line, 7, {std::to_string(i)});
  write(line, 40, {"5"});
  std::this_thread::sleep_for(100ms);
  for (int i = 0; i < 6; i++) {
    EXPECT_TRUE(soon([&] { return !feature->heard.empty(); }));
    EXPECT_EQ(feature->heard, eng::fmt("answer %d\n", i));
    feature->heard.clear();
  }
}

TEST_F(Game, OnlyWhoWaitsHearsOfALostLine) {
  auto place = std::make_unique<Peer>();
  net()->getServerData()->setServerIp("127.0.0.1");
  net()->getServerData()->setServerPort(place->port);
  net()->connectGameConnectServer();
  auto line = meanwhile([&] { return place->accept(); });
  EXPECT_TRUE(soon([&] { return !heard.empty(); }));
  place = nullptr;
  line->disconnect();
  int lost = 0;
  const auto hear = [&](bool failed, const Fields&) { lost += failed; };
  net()->askQuietly(40, {}, hear);
  EXPECT_TRUE(soon([&] { return lost == 1; }));
  EXPECT_TRUE(alerts.empty());
  net()->setIsInGame(true);
  for (int i = 0; i < 4; i++) net()->ask(40, {}, hear); // as one screen does
  EXPECT_TRUE(soon([&] { return lost == 5 && busy == 0; }));
  EXPECT_FALSE(alerts.empty());
  for (auto& alert : alerts) EXPECT_FALSE(alert.pressed) << "one tap leads to the start";
}

TEST_F(Game, ThirdFailureInARowLeadsBackToTheStart) {
  connect();
  net()->disconnectGameServer();
  net()->getServerData()->setServerPort(Peer().port); // nobody listens there any more
  net()->setIsInGame(true);
  for (int i = 1; i <= 6; i++) {
    net()->connectGameConnectServer();
    EXPECT_TRUE(soon([&] { return int(alerts.size()) == i; }));
    EXPECT_EQ(busy, 0);
    EXPECT_EQ(alerts.back().lockable, i % 3 == 0);
  }
  alerts[2].pressed();
  EXPECT_EQ(heard, "start screen\n");
  EXPECT_FALSE(YNetManager::isExistYNetManager());
}

TEST_F(Game, HandlerMayEndEverything) {
  auto feature = eng::make<Feature>();
  net()->setCallBackTargetAndProtocolList(feature.get(), {{40, &Feature::protocolCallbackEnd}});
  auto line = connect();
  net()->sendDataAndTestTimeout(40);
  read(line, 40);
  write(line, 40, {"0"});
  EXPECT_TRUE(soon([&] { return !YNetManager::isExistYNetManager(); }));
  EXPECT_EQ(heard, "start screen\n");

  auto account = eng::make<WAccountData>();
  account->setGUID("somebody");
  account->saveDataWithArray();
  YNetManager::logout();
  EXPECT_EQ(eng::make<WAccountData>()->getGUID(), "0");
  EXPECT_FALSE(YNetManager::isExistYNetManager());
}

TEST_F(Game, DemoAnswersAtOnceWithoutServer) {
  auto feature = eng::make<Feature>();
  net()->setCallBackTargetAndProtocolList(feature.get(), {{3, &Feature::protocolCallback40},
                                                          {50, &Feature::protocolCallback40},
                                                          {1, &Feature::protocolCallback40},
                                                          {233, &Feature::protocolCallback40}});
  net()->setSataSimulationMode(true);
  net()->sendDataAndTestTimeout(3, {"2009331"});
  net()->sendDataToGameConnectServer(50, {"x"});
  EXPECT_EQ(feature->heard, "answer 0 2009331\nanswer\n");
  EXPECT_EQ(net()->getSelectHeroId(), "2009331");
  EXPECT_EQ(busy, 0);

  feature->heard.clear();
  net()->sendDataToGameConnectServer(1);
  EXPECT_EQ(feature->heard.substr(0, 16), "answer 1 999999 ");
  feature->heard.clear();
  net()->sendDataToGameConnectServer(233); // over several lines of the file
  EXPECT_EQ(std::ranges::count(feature->heard, ' '), 2298);
}

TEST_F(Game, NoServerChosen) {
  net()->connectGameConnectServer();
  ASSERT_EQ(alerts.size(), 1u);
  EXPECT_EQ(alerts[0].message, "A-027");
  EXPECT_EQ(busy, 0);
}
