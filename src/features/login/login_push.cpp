#include "login/login_push.h"

#include "data/accounts.h"
#include "login/account_menu.h"
#include "login/driver.h"
#include "login/entrance_data.h"
#include "login/entrance_scene.h"
#include "network/manager.h"
#include "platform/platform_service.h"
#include "player/user.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/busy.h"

static const systems::Hook clean(systems::Clean::Network, WLoginNotification::purgeCache);

static WGameEntranceScene* entrance() {
  auto* driver = WConnectAction::peekConnection();
  return driver ? driver->entranceScene.get() : nullptr;
}

// The title page offers the login at once; from everywhere else the way leads over a new entrance.
static void logInAgain() {
  auto* scene = entrance();
  if (auto* title = scene ? scene->getBaseLayer() : nullptr) return title->reLoginNotificaction();
  VJPlatformService::sharedVJPlatformService()->logoutToEntrance();
}

// Also while the guide is on the screen.
static eng::Ref<GAlertView> tell(std::string_view message, eng::Call<void()> then = {}) {
  return GAlertView::create(message, {{"T-009", then}}, overGuide);
}

void WLoginNotification::registerProtocol() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{88, &WLoginNotification::protocolCallback88}});
}

void WLoginNotification::protocolCallback88(bool failed, const Fields& answer) {
  enum { TokenExpired, LoggedOut, Message };
  const int code = answer.result(failed);
  const std::string& message = answer.text(1);
  if (code == Message && !message.empty()) tell(message);
  if (code != TokenExpired && code != LoggedOut) return;

  if (auto* scene = entrance()) scene->getEntranceData()->block();
  if (code == LoggedOut) YNetManager::shareYNetManager()->disconnectGameServer(); // else he logs in again by himself
  if (alert_ || refreshPending_) return;
  if (code == TokenExpired) alert_ = tell("A-025", {this, &WLoginNotification::refreshToken});
  else {
    KUserInformationModel::shareKUserInformationModel()->setIsLogin(false); // nor on the way back from the background
    alert_ = tell(message.empty() ? "B-156" : message, logInAgain);
  }
}

void WLoginNotification::refreshToken() {
  refreshPending_ = true;
  KLoadingLayer::loadingStar();
  auto* service = VJPlatformService::sharedVJPlatformService();
  service->registerDelegate(this);
  service->refreshToken();
}

void WLoginNotification::OnLoginNotify(const LoginRet& result) {
  auto* service = VJPlatformService::sharedVJPlatformService();
  service->unregisterDelegate(this);
  // Whoever is told of the same result after this one shall still see whose it is.
  eng::post(eng::Call<void()>{this, [this] { refreshPending_ = false; }});
  KLoadingLayer::loadingStop();
  if (!result.logged()) return logInAgain();
  eng::make<WAccountData>()->logIn(service->getGUID(), service->getLoginRet().platform);
  YNetManager::shareYNetManager()->reconnectGameServer();
}
