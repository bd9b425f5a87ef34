#pragma once
// The player's systems and the operator's server together.
#include "data/accounts.h"
#include "network/server_address.h"
#include "places.h"
#include "player/game.h"
#include "shell/server/clock.h"
#include "shell/server/server.h"
#include "soon.h"

// Somebody logs in, and his systems ask for all that he has.
struct LoggedIn : YNetManagerDelegate {
  // A veteran, or server::Account::Newcomer, with first values that differ from those of others. The answers, too, may
  // be changed before the server reads them.
  LoggedIn(const std::string& root, const server::Values& begin,
           const std::function<void(const std::string& folder)>& prepare, server::Account begins) {
    const std::string answers = root + "/answers";
    std::filesystem::copy(places::answers, answers, std::filesystem::copy_options::recursive);
    if (prepare) prepare(answers + "/game/");
    server = std::make_unique<server::Server>(server::Settings{
        .answers = answers, .data = root + "/server", .begin = begin, .account = begins, .clock = server::quietMoment});
    eng::setClock([start = server::now() * 1000, began = std::chrono::steady_clock::now()] {
      const auto since = std::chrono::steady_clock::now() - began;
      return start + std::chrono::duration_cast<std::chrono::milliseconds>(since).count();
    });
    auto account = eng::make<WAccountData>();
    account->setGUID("1&somebody&token");
    account->saveDataWithArray();
    logIn();
  }
  void logIn() {
    asked_ = false;
    net = YNetManager::shareYNetManager();
    ServerConfig::setServerInfo("127.0.0.1", std::to_string(server->distributePort()));
    net->setSataSimulationMode(false);
    net->setDelegate(this);
    net->requestServerList();
  }
  // Waits until the server has answered all that was asked: answers come in order.
  bool upToDate() {
    if (!soon([this] { return asked_; })) return false;
    const auto told = std::make_shared<bool>();
    net->askQuietly(19, {}, [told](bool, const Fields&) { *told = true; });
    if (!soon([&] { return *told; })) return false;
    if (net->isConnected()) return true;
    net->ask(19, {}, [](bool, const Fields&) {}); // who taps does not have to wait for the next line
    return soon([this] { return net->isConnected() && !net->awaits(); });
  }
  // With the line. Requests that are on their way would count, too.
  void loseNextAnswer() {
    EXPECT_TRUE(upToDate());
    server->control("after 1 drop");
  }
  void showServerList(const std::vector<ServerInfoModel>&) override { net->connectGameConnectServer(); }
  void gameServerConnectSuccess(const std::string&) override {
    net->sendDataAndTestTimeout(1, YNetManager::loginFields(true));
    systems::Hook<systems::Load>::run();
    net->setIsInGame(true);
    asked_ = true;
  }

  std::unique_ptr<server::Server> server;
  YNetManager* net = nullptr;

private:
  bool asked_ = false;
};

struct Play : Game, LoggedIn {
  explicit Play(const server::Values& begin = {}, const std::function<void(const std::string& folder)>& prepare = {},
                server::Account begins = server::Account::Veteran)
      : LoggedIn(withPackage(), begin, prepare, begins) {}

private:
  const std::string& withPackage() {
    eng::files::setPackage(places::package);
    std::filesystem::remove_all(root + "/game_rec_default"); // the package has the true tables
    return root;
  }
};
