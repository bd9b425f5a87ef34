#pragma once
// The entrance on a phone, with the operator's servers behind it.
#include "login/account_menu.h"
#include "login/driver.h"
#include "login/entrance_scene.h"
#include "navigation/controller.h"
#include "network/server_address.h"
#include "places.h"
#include "platform/phone.h"
#include "shell/server/fields.h"
#include "shell/server/server.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/busy.h"
#include "ui/labels.h"

// The pictures' own sizes count here.
struct EntranceTest : Phone {
  static constexpr eng::Vec gameLogin{470, 80}, closeNotice{570, 790}, middle{320, 400}, logOut{560, 40},
      changeServer{320, 180};

  EntranceTest() {
    eng::files::addPath("iphonehd");
    CCPDefine::unitIdentifier();
    systems::Hook<systems::Launch>::run();
    openServer();
    eng::stage().replace(WGameEntranceScene::onlyScene());
    rig.step();
  }
  ~EntranceTest() override {
    eng::stage().replace(eng::make<eng::Scene>());
    rig.step();
    YNetManager::cleanAllSystem();
    YNetManager::hooks = {};
    YGameDataManager::tableMissing = nullptr;
    eng::files::clearPaths();
  }

  // With a nickname nobody has to begin with the story. Packs are offered when there are any.
  void openServer(const std::string& nickname = "Alba") {
    const std::string answers = root + "/answers";
    std::filesystem::copy(places::answers, answers,
                          std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
    server = nullptr; // two would not share the folder
    server = std::make_unique<server::Server>(
        server::Settings{.answers = answers,
                         .data = root + "/server",
                         .packs = root + "/packs",
                         .begin = {{"nickname", nickname.empty() ? server::Fields() : server::Fields{nickname}}},
                         .account = server::Account::Veteran});
    ServerConfig::accountPort = server->accountPort();
    ServerConfig::feedbackPort = server->httpPort();
    ServerConfig::setServerInfo("127.0.0.1", std::to_string(server->distributePort()));
  }

  bool says(std::string_view key) {
    return soon([&] { return rig.shown(told(key)); });
  }
  void press(std::string_view key) { // on the alert on top, which opens for touches after a moment
    rig.step(.1, 40);
    ASSERT_TRUE(soon([] { return !KLoadingLayer::isLoading(); }));
    rig.tap(told(key));
    rig.step();
  }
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
  void logIn() {
    ASSERT_TRUE(titleRests());
    rig.tap(gameLogin);
    ASSERT_TRUE(serversShown());
    rig.step();
    rig.tap(closeNotice);
  }

  std::unique_ptr<server::Server> server;
};
