#pragma once
// The player's systems and the operator's server together.
#include "data/accounts.h"
#include "network/server_address.h"
#include "places.h"
#include "player/game.h"
#include "shell/server/server.h"
#include "soon.h"

struct Play : Game, YNetManagerDelegate {
  // A veteran, or server::Account::Newcomer, with first values that differ from those of others. The answers, too, may be
  // changed before the server reads them.
  explicit Play(const server::Values& begin = {}, const std::function<void(const std::string& folder)>& prepare = {},
                server::Account begins = server::Account::Veteran) {
    const std::string answers = root + "/answers";
    std::filesystem::copy(places::answers, answers, std::filesystem::copy_options::recursive);
    if (prepare) prepare(answers + "/game/");
    server = std::make_unique<server::Server>(server::Settings{.answers = answers, .data = root + "/server", .begin = begin, .account = begins});
    eng::files::setPackage(places::package);
    std::filesystem::remove_all(root + "/game_rec_default"); // the package has the true tables
    eng::setClock(nullptr);
    auto account = eng::make<WAccountData>();
    account->setGUID("1&somebody&token");
    account->saveDataWithArray();
    ServerConfig::setServerInfo("127.0.0.1", std::to_string(server->distributePort()));
    net->setSataSimulationMode(false);
    net->setDelegate(this);
    net->requestServerList();
  }
  void showServerList(const std::vector<ServerInfoModel>&) override { net->connectGameConnectServer(); }
  void gameServerConnectSuccess(const std::string&) override {
    net->sendDataAndTestTimeout(1, YNetManager::loginFields(true));
    systems::Hook<systems::Load>::run();
  }

  std::unique_ptr<server::Server> server;
  YNetManager* net = YNetManager::shareYNetManager();
};
