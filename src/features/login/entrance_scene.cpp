#include "login/entrance_scene.h"

#include "app/exit_scene.h"
#include "app/opening.h"
#include "data/settings.h"
#include "engine/core/clock.h"
#include "engine/io/prefs.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "engine/text/label.h"
#include "login/account_menu.h"
#include "login/driver.h"
#include "login/entrance_data.h"
#include "login/prologue.h"
#include "login/web_pages.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "platform/components.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"

using namespace eng;

static const systems::Hook launch(systems::Launch::Entrance, [] {
  openEntrance = [] { stage().replace(WGameEntranceScene::scene()); };
  YNetManager::hooks.startScreen = [] { stage().replace(WGameEntranceScene::onlyScene()); };
});

Ref<Scene> WGameEntranceScene::scene() {
  auto scene = make<Scene>();
  const Vec middle = scene->middle();
  for (auto [name, from] : {std::pair{"logo_animation/logo_6.png", 0.f}, {"logo_animation/logo_7.png", .05f}})
    put(scene.get(), picture(name), {.at = middle, .z = -1, .scale = 5 / 6.f, .hidden = from > 0})
        ->run(seq(delay(from), show(), delay(1 - from), removeSelf()));
  sound::effect("audio/liantiao.mp3");
  const auto settle = [](float seconds, float way) { return sineOut(moveBy(seconds, DP(0, way))); };
  put(scene.get(), make<WGameEntranceScene>(), {.at = DP(0, 480)})
      ->run(seq(delay(.1f), moveTo(.38f, {}), settle(.05f, -8), settle(.2f, 20), settle(.2f, -12)));
  return scene;
}

Ref<Scene> WGameEntranceScene::onlyScene() {
  auto scene = make<Scene>();
  put(scene.get(), make<WGameEntranceScene>());
  return scene;
}

Ref<Scene> WGameEntranceScene::heroScene() {
  auto scene = make<Scene>();
  put(scene.get(), make<WGameEntranceScene>())->gotoHeroLayer();
  return scene;
}

WGameEntranceScene::WGameEntranceScene() {
  takeKeys(true);
  sound::music(fmt("audio/denglu%d.mp3", rnd(2) + 1));
  if (prologue) put(this, make<WPrologueLayer>(), {.z = 2});
  else initElement();
}

WGameEntranceScene::~WGameEntranceScene() {
  // A younger entrance has a driver of its own.
  if (auto* driver = WConnectAction::peekConnection(); driver && !driver->entranceScene) WConnectAction::purgeCache();
}

void WGameEntranceScene::onExit() {
  Layer::onExit();
  if (auto* alerts = Single<LAlertViewController>::peek()) alerts->removeAllKeys(); // they go with the scene
}

// What is left of the demo or of another player, and all tables.
static void cleanDataSystem() { systems::Hook<systems::Clean>::run(systems::Clean::Config, systems::Clean::Lottery); }

void WGameEntranceScene::initElement() {
  WConnectAction::purgeCache();
  WConnectAction::sharedConnection()->entranceScene = this;
  entranceData_ = make<KEntranceData>(KEntranceData::Done{this, &WGameEntranceScene::dataCallBackNotification});
  baseLayer_ = put(this, make<TBaseLayerMorvel>());
  put(this, text(fmt("Ver. : %s", clientVersion), D(9), {.font = "Arial"}),
      {.at = CCPDefine::ltCCPointMake(10, 15), .anchor = {0, 1}, .z = 9999});
  after(.1f, cleanDataSystem); // the scene before this one still uses it
}

void WGameEntranceScene::addServerLayer() {
  if (baseLayer_) baseLayer_->showServerName();
}

// Notices and updates; their addresses come from the server

void WGameEntranceScene::addNoticeLayer(const std::string& address) {
  closeNotice();
  if (OpenBrowser::isWebAddress(address)) notice_ = put(this, make<YNoticeView>(address));
}

void WGameEntranceScene::closeNotice() {
  if (Ref<Node> notice = notice_.get()) notice->remove();
}

void WGameEntranceScene::addAgreementLayer() { agreement_ = put(this, make<WUserAgreement>(), {.z = 2}); }

void WGameEntranceScene::showUpdateAlert(const std::string& address) {
  alert("B-119", [=] { OpenBrowser::openUrl(address); });
}

void WGameEntranceScene::showUpdateAlertUnforce(const std::string& version, const std::string& address) {
  ask(
      "A-210", [=] { OpenBrowser::openUrl(address); },
      [=] {
        prefs::set("ignore-version-code", version);
        WConnectAction::sharedConnection()->showBoard();
      });
}

// Packs

void WGameEntranceScene::addResourceLayer(const std::string& version, const std::string& address,
                                          tLoadResourceType type) {
  if (resources_) return; // whoever logs in meanwhile waits for the same one
  resourceType_ = type;
  if (baseLayer_) baseLayer_->hiddenStartWord(); // nothing starts before the pack is there
  auto about = make<List>();
  for (const Value& value : {Value(version), Value(address), Value(int(type))}) about->add(value);
  resources_ = put(this, screen("WResourceLoadingLayer", about), {.z = 999});
}

void WGameEntranceScene::requestCompleted(bool ok) {
  if (Ref<Node> resources = resources_.get()) resources->remove();
  resources_ = nullptr; // it still lives, since it tells this itself
  if (baseLayer_) baseLayer_->ShowStartWord();
  if (!ok) return YNetManager::shareYNetManager()->netErrorAlertShow();
  auto* driver = WConnectAction::sharedConnection();
  auto* settings = YSettingSystem::shareYSettingSystem();
  if (resourceType_ == DataPack) {
    driver->dataUpToDate = true;
    settings->setDataVersion(driver->getDataVersion());
    cleanDataSystem(); // the new tables count from now on
  } else {
    driver->picturesUpToDate = true;
    settings->setResVersion(driver->getResVersion());
    Texture::dropUnused(); // their files may be newer now
  }
  settings->saveDataWithArray();
  driver->serverListReady = false; // it may say something else by now
  driver->startToLogin();
}

// Where the login leads to

void WGameEntranceScene::gotoHeroLayer() { showPage("WSelectHeroLayer"); }
void WGameEntranceScene::gotoNickLayer() { showPage("WRegisterNameLayer"); }

void WGameEntranceScene::showPage(const char* name) {
  auto page = screen(name);
  if (!page) return;
  baseLayer_ = nullptr;
  clear();
  put(this, page);
  YNetManager::shareYNetManager()->setIsInGame(true); // a connection that stays lost leads back to the title
}

void WGameEntranceScene::gotoMainLayer() {
  mainSheets_ = LTabBarController::sheets();
  entranceData_->startLoadData();
}

void WGameEntranceScene::dataCallBackNotification(int code, Ref<Scene> battle) {
  auto* net = YNetManager::shareYNetManager();
  if (code) return net->netErrorAlertShow(); // the next tap tries again
  KUserInformationModel::shareKUserInformationModel()->setIsLogin(true);
  net->setIsInGame(true);
  stage().replace(battle ? battle : LTabBarController::scene());
}

bool WGameEntranceScene::key(Key key) {
  const bool busy = !baseLayer_ || !baseLayer_->bAnimationStop || notice_ || agreement_ || resources_;
  if (key != Key::Back || busy) return false;
  if (!baseLayer_->closeServerList()) ask("A-023", [] { stage().replace(LNullLayer::scene()); });
  return true;
}
