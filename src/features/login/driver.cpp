#include "login/driver.h"

#include "data/accounts.h"
#include "data/settings.h"
#include "engine/io/prefs.h"
#include "engine/scene/stage.h"
#include "login/account_menu.h"
#include "login/entrance_data.h"
#include "login/entrance_scene.h"
#include "login/login_push.h"
#include "navigation/screens.h"
#include "platform/platform_service.h"
#include "platform/tracking.h"
#include "ui/alerts.h"
#include "ui/count_down_alert.h"

using namespace eng;

WConnectAction::WConnectAction() = default;
WConnectAction::~WConnectAction() {
  if (auto* net = YNetManager::peekYNetManager()) net->removeDelegate(this);
}

// The way to the login

void WConnectAction::startToLogin() {
  if (!dataUpToDate || !picturesUpToDate) return loadPack();
  if (!serverListReady) return startToRequestServerList();
  auto* net = YNetManager::shareYNetManager();
  if (net->serverList.empty() || net->getServerData()->getServerState() == ClosedServer) {
    alert("A-014", {this, &WConnectAction::startToRequestServerList}); // it may be open again
    return;
  }
  net->setDelegate(this);
  net->disconnectGameServer();
  net->connectGameConnectServer();
}

void WConnectAction::startToRequestServerList() {
  auto* net = YNetManager::shareYNetManager();
  net->setDelegate(this);
  net->requestServerList();
}

void WConnectAction::restart() {
  serverListReady = false;
  dataUpToDate = picturesUpToDate = true;
}

void WConnectAction::loadPack() {
  if (!entranceScene) return;
  if (!dataUpToDate) entranceScene->addResourceLayer(getDataVersion(), getDataResUrl(), DataPack);
  else entranceScene->addResourceLayer(getResVersion(), getPicResUrl(), PicturePack);
}

void WConnectAction::updateGameVersion(const std::string&, const std::string& address) {
  if (entranceScene) entranceScene->showUpdateAlert(address);
}

void WConnectAction::updateGameVersionunforce(const std::string& version, const std::string& address) {
  updateAlertShown_ = version != clientVersion && version != prefs::text("ignore-version-code") && !address.empty() &&
                      address != "0" && entranceScene;
  if (updateAlertShown_) entranceScene->showUpdateAlertUnforce(version, address);
}

void WConnectAction::updateGameResources(const Fields& answer) {
  const auto offered = [](const std::string& address) { return !address.empty() && address != "0"; };
  const int data = answer.count() >= 6 ? 3 : 1; // the pictures come first, unless only the data are named
  if (data == 3) {
    setResVersion(answer.text(1));
    setPicResUrl(answer.text(2));
    if (offered(getPicResUrl())) picturesUpToDate = false;
  }
  setDataVersion(answer.text(data));
  setDataResUrl(answer.text(data + 1));
  if (offered(getDataResUrl())) dataUpToDate = false;
  if (dataUpToDate && picturesUpToDate) return YNetManager::shareYNetManager()->netErrorAlertShow(); // nothing to load
  loadPack();
}

void WConnectAction::showNoticeBoard(const std::string& address) {
  if (!updateAlertShown_ && entranceScene) entranceScene->addNoticeLayer(address);
}

void WConnectAction::showServerList(const std::vector<ServerInfoModel>&) {
  if (updateAlertShown_) return;
  serverListReady = true;
  if (entranceScene) entranceScene->addServerLayer();
}

void WConnectAction::showBoard() {
  updateAlertShown_ = false;
  auto* net = YNetManager::shareYNetManager();
  showNoticeBoard(net->getNoticeUrl());
  showServerList(net->serverList);
}

// The login

void WConnectAction::gameServerConnectSuccess(const std::string&) {
  auto* net = YNetManager::shareYNetManager();
  net->setCallBackTargetAndProtocolList(this, {{1, &WConnectAction::protocolCallback1}});
  WLoginNotification::sharedNotification()->registerProtocol();
  net->sendDataAndTestTimeout(1, YNetManager::loginFields(true), 5000);
}

void WConnectAction::protocolCallback1(bool failed, const Fields& answer) {
  if (failed) return;
  int code = answer.result();
  constexpr int complete = 8;
  if (code == 0 && answer.count() >= complete) return existingPlayer(answer);
  if (code == 1 && answer.count() >= complete) return newPlayer(answer);

  YNetManager::shareYNetManager()->disconnectGameServer();
  switch (code) {
  case 2: KCountDownAlert::create(3, "A-015"); return;
  case 3: alert(answer.text(1).empty() ? "A-016" : answer.text(1)); return;
  case 4: // what the game holds is out of date
    restart();
    return startToLogin();
  case 6: ask("B-118", {this, &WConnectAction::startToLogin}); return;
  case 7: alert("A-022"); return;
  default: alert("A-016");
  }
}

static void track(const std::string& userId) {
  AppsFlyManager::setCustomerUserID(userId);
  const int platform = VJPlatformService::sharedVJPlatformService()->getLoginRet().platform;
  const char* event = YNetManager::shareYNetManager()->getSataSimulationMode() ? "guest login"
                      : platform == MessengerPlatform                          ? "Tindle login"
                      : platform == FacebookPlatform                           ? "Facebook login"
                      : platform == GuestPlatform                              ? "Guest login"
                                                                               : "Morvel login";
  AppsFlyManager::addTrackEvent(event, "1");
}

// Fields 1, 4, 6 and 7 mean the same for known and new players.
static void remember(WLoginData& record, const std::string& nickname, const Fields& answer) {
  if (record.getUserID() != answer.text(1)) {
    KCommonFunction::cleanLocalCache();
    record.setCheckState(-1);
  }
  record.setUserID(answer.text(1));
  record.setNickName(nickname);
  record.setUserCode(answer.text(4));
  record.setInvitationCode(answer.text(4));
  record.setCurVipLevel(answer.num(6));
  record.setXKVIP(answer.text(7) == "1");
}

void WConnectAction::existingPlayer(const Fields& answer) {
  auto record = make<WLoginData>();
  remember(*record, answer.text(3), answer);
  record->setFirstLogin(1);
  if (record->getCheckState() != 1) record->setCheckState(answer.num(5));
  record->saveDataWithArray();
  track(record->getUserID());
  if (entranceScene) entranceScene->gotoMainLayer();
}

void WConnectAction::newPlayer(const Fields& answer) {
  auto record = make<WLoginData>();
  track(record->getUserID()); // who was here before
  remember(*record, answer.text(5), answer);
  record->setFirstLogin(0);
  record->saveDataWithArray();

  enum { Story = 1, Nickname };
  const int next = answer.num(3);
  if (next == Story)
    question_ = ask("W-014", {this, &WConnectAction::startNewJourney}, {this, &WConnectAction::cancelNewJourney});
  else if (next != Nickname) alert("A-016");
  else if (entranceScene) entranceScene->gotoNickLayer();
}

void WConnectAction::closeQuestion() {
  if (Ref<Node> question = question_.get()) question->remove();
}

void WConnectAction::startNewJourney() {
  if (Ref<Scene> story = as<Scene>(screen("LIntroduceScene"))) stage().replace(story);
}

void WConnectAction::cancelNewJourney() {
  auto* net = YNetManager::shareYNetManager();
  net->disconnectGameServer();
  if (net->getSataSimulationMode()) {
    net->setSataSimulationMode(false);
    return restart();
  }
  if (auto* title = entranceScene ? entranceScene->getBaseLayer() : nullptr) title->changeServer();
}
