#include "data/device.h"
#include "data/settings.h"
#include "data/texts.h"
#include "engine/app/rig.h"
#include "engine/scene/stage.h"
#include "login/data_version_alert.h"
#include "login/network_hooks.h"
#include "login/server_info_layer.h"
#include "network/manager.h"
#include "network/server_address.h"
#include "places.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/busy.h"

// The real alerts, on a device that knows no server.
struct Alerts : Device {
  Alerts() {
    eng::files::setPackage(places::package);
    CCPDefine::unitIdentifier();
    fillNetworkHooks();
  }
  ~Alerts() override {
    YNetManager::cleanAllSystem();
    Single<LAlertViewController>::clean();
    YNetManager::hooks = {};
    YGameDataManager::tableMissing = nullptr;
  }
  void tap(std::string_view text) {
    rig.step(.3); // alerts do not hear the first moment
    rig.tap(text);
    rig.step();
  }
  eng::Rig rig{{320, 480}};
};

TEST_F(Alerts, NetworkErrorsShowOneAtATimeAndNothingWhileLocked) {
  rig.scene();
  auto* net = YNetManager::shareYNetManager();
  net->netErrorAlertShow();
  net->netErrorAlertShow();
  EXPECT_EQ(GAlertView::open(), 1);
  net->serverErrorAlertShow();
  EXPECT_EQ(GAlertView::open(), 2);
  LAlertViewController::shareAlertViewController()->setLockState(true);
  net->jumpToGameStartAlertShow();
  EXPECT_EQ(GAlertView::open(), 2);

  YNetManager::addLoading();
  YNetManager::cleanAllSystem();
  EXPECT_FALSE(KLoadingLayer::isLoading());
}

TEST_F(Alerts, MissingTableIsToldOnceThereIsAScene) {
  int reset = 0;
  systems::Hook guide(systems::TableMissing::Guide, [&] { reset++; });
  YGameDataManager::tableMissing();
  YGameDataManager::tableMissing();
  rig.step();
  EXPECT_EQ(GAlertView::open(), 0);
  rig.scene();
  rig.step();
  EXPECT_EQ(GAlertView::open(), 1);
  EXPECT_EQ(reset, 1);

  auto* settings = YSettingSystem::shareYSettingSystem();
  settings->setDataVersion("2.4");
  tap(words("T-009"));
  EXPECT_EQ(settings->getDataVersion(), "2.3.60");
  EXPECT_TRUE(KLoadingLayer::isLoading()); // the servers are asked what to load
  EXPECT_TRUE(KDataVersionAlert::isExistKDataVersionAlert());

  YNetManager::cleanAllSystem();
  KDataVersionAlert::cleanKDataVersionAlert();
  YGameDataManager::tableMissing();
  YNetManager::shareYNetManager()->setIsInGame(true);
  tap(words("T-009"));
  EXPECT_FALSE(KDataVersionAlert::isExistKDataVersionAlert());
  EXPECT_FALSE(YNetManager::isExistYNetManager());
}

TEST_F(Alerts, ServerAddressIsCheckedBeforeItIsSaved) {
  const auto touch = [&](const char* place) { rig.tap(*rig.shown(place) + eng::Vec{D(50), 0}); };
  put(rig.scene(), eng::make<ServerInfoLayer>());
  touch("IP:");
  tap(words("T-010"));
  EXPECT_EQ(GAlertView::open(), 0) << "who gives up needs no good address";
  put(rig.scene(), eng::make<ServerInfoLayer>());
  struct {
    const char *ip, *port;
    bool good;
  } cases[] = {{"172.16.5.20", "26000", true}, {"0.1.2.3", "26000", false}, {"10.0.0.256", "26000", false},
               {"10.0.0.1", "65536", false},   {"10.0.0.1", "", false},     {"10.0.0.1", "65535", true}};
  for (auto& [ip, port, good] : cases) {
    for (auto [place, text] : {std::pair{"IP:", ip}, {"PORT:", port}}) {
      touch(place);
      auto* field = eng::TextField::current();
      ASSERT_TRUE(field) << place;
      field->setText(text);
    }
    rig.tap({10, 10});
    EXPECT_EQ(GAlertView::open(), good ? 0 : 1) << ip << ":" << port;
    if (!good) tap(words("T-009"));
  }
  tap(words("B-551"));
  EXPECT_TRUE(eng::stage().ended());
  EXPECT_EQ(ServerConfig::getServerIp(), "10.0.0.1");
  EXPECT_EQ(ServerConfig::getServerPort(), 65535);
}
