// The network client and the operator's server together, through good and bad times.
#include "data/accounts.h"
#include "data/device.h"
#include "engine/app/rig.h"
#include "network/manager.h"
#include "network/server_address.h"
#include "places.h"
#include "shell/server/server.h"
#include "soon.h"

#include <unistd.h>

using namespace std::chrono_literals;

struct Login : Device, YNetManagerDelegate {
  Login() {
    eng::files::setPackage(places::package);
    auto account = eng::make<WAccountData>();
    account->setGUID("1&somebody&token");
    account->saveDataWithArray();
    YNetManager::hooks = {.busy = [this](bool on) { busy += on ? 1 : -1; },
                          .alert = [this](const NetAlert&) { alerts++; }};
    ServerConfig::setServerInfo("127.0.0.1", std::to_string(server->distributePort()));
    net->setDelegate(this);
    net->setCallBackTargetAndProtocolList(
        this, {{1, &Login::protocolCallback1}, {100, &Login::protocolCallback100}, {401, &Login::protocolCallback100}});
  }
  ~Login() override {
    YNetManager::cleanAllSystem();
    YNetManager::hooks = {};
  }

  void showServerList(const std::vector<ServerInfoModel>&) override { net->connectGameConnectServer(); }
  void gameServerConnectSuccess(const std::string&) override {
    net->sendDataAndTestTimeout(1, YNetManager::loginFields(true));
  }
  void protocolCallback1(bool failed, const Fields& answer) { heard = failed ? "no login" : "login " + answer.text(0); }
  void protocolCallback100(bool failed, const Fields& answer) {
    heard = failed ? "failed" : "answer " + answer.text(0);
  }

  std::string wait() {
    soon([this] { return !heard.empty(); });
    rig.step();
    return std::exchange(heard, "");
  }
  std::string ask(int timeoutMs = -1) {
    net->sendDataAndTestTimeout(100, {}, timeoutMs);
    return wait();
  }

  eng::Life life;
  eng::Rig rig;
  // The ports are the same after a new start, and none that the system gives to others meanwhile.
  server::Settings settings{.answers = places::answers,
                            .data = root + "/server",
                            .account = server::Account::Veteran,
                            .distributePort = 12000 + getpid() % 10000,
                            .gamePort = 22000 + getpid() % 10000};
  std::unique_ptr<server::Server> server = std::make_unique<server::Server>(settings);
  YNetManager* net = YNetManager::shareYNetManager();
  int busy = 0, alerts = 0;
  std::string heard;
};

TEST_F(Login, LastsThroughBadTimes) {
  net->requestServerList();
  EXPECT_EQ(wait(), "login 1"); // a new player
  EXPECT_EQ(ask(), "answer 0");

  server->control("drop");
  ask(500); // may still be written to the old line
  alerts = 0;
  EXPECT_EQ(ask(), "answer 0");
  server->control("pieces on");
  EXPECT_EQ(ask(), "answer 0");
  server->control("pieces off");
  server->control("push 401 news");
  EXPECT_EQ(wait(), "answer news");
  EXPECT_EQ(alerts, 0);

  for (const char* trouble : {"silent on", "late 300"}) {
    server->control(trouble);
    EXPECT_EQ(ask(100), "failed") << trouble;
    server->control("silent off");
    server->control("late 0");
    EXPECT_EQ(ask(), "answer 0") << trouble;
  }
  EXPECT_EQ(alerts, 2);
  server->control("closed on"); // each new line, too
  server->control("drop");
  EXPECT_EQ(ask(100), "failed");
  server->control("closed off");
  EXPECT_EQ(ask(), "answer 0");

  server = nullptr;
  EXPECT_EQ(ask(500), "failed");
  server = std::make_unique<server::Server>(settings);
  EXPECT_EQ(ask(), "answer 0");

  net->disconnectGameServer(); // to the background
  EXPECT_EQ(ask(), "failed");
  net->reconnectGameServer();
  EXPECT_EQ(ask(), "answer 0");
  EXPECT_EQ(busy, 0);
}
