#include "login/account_menu.h"

#include "data/accounts.h"
#include "data/config.h"
#include "login/driver.h"
#include "login/entrance_data.h"
#include "login/entrance_scene.h"
#include "login/login_push.h"
#include "navigation/screens.h"
#include "platform/platform_service.h"
#include "platform/push.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/busy.h"

using namespace eng;

static VJPlatformService* platform() { return VJPlatformService::sharedVJPlatformService(); }

// What the SDK tells of a login that failed.
enum { NotInstalled = 2000, Cancelled = 2002, Refused = 2003, TokenExpired = 2007 };

TBaseLayerMorvel::TBaseLayerMorvel() {
  exitAccountButton_ = put(this, LMenu::create("account_exit_bg.png"),
                           {.at = CCPDefine::rbCCPointMake(5, 5), .anchor = {1, 0}, .hidden = true});
  exitAccountButton_->setSprite(picture("title_account_exit_2.png"));
  exitAccountButton_->setTarget(this, &TBaseLayerMorvel::exitAccountAction);
  platform()->registerDelegate(this);
}

void TBaseLayerMorvel::stopAnimation() {
  WBaseLayer::stopAnimation();
  if (make<WAccountData>()->getAccountType() != 1) platform()->logout();
  const LoginRet record = platform()->getLoginRet();
  if (platform()->logged()) return enterAccount(record);
  addDZLoginMenu();
  if (record.flag != TokenExpired) return;
  tokenRefreshPending_ = true;
  KLoadingLayer::loadingStar();
  platform()->refreshToken();
}

void TBaseLayerMorvel::enterAccount(const LoginRet& record) {
  for (auto& button : {publisherLoginButton_, facebookLoginButton_})
    if (Ref<Node> gone = button.get()) gone->remove();
  make<WAccountData>()->logIn(platform()->getGUID(), record.platform);
  KBaseConfigInfoList::cleanKBaseConfigInfoList(); // some values are others on another platform
  MorvelPushManager::shareMorvelPushManager()->setOpenID(record.openId);

  YNetManager::shareYNetManager()->initServerDataModel(); // this account may have chosen another server
  auto* driver = WConnectAction::sharedConnection();
  removeStartWord();
  if (!driver->entranceScene->isResourceLoading()) ShowStartWord(); // which comes with the pack's end
  exitAccountButton_->setVisible(true);
  driver->restart(); // the servers are told who plays
  driver->startToLogin();
}

void TBaseLayerMorvel::addDZLoginMenu() {
  if (publisherLoginButton_) return;
  const auto button = [&](const char* ground, const char* words, float x, float wordsX, int kind) {
    auto* menu = put(this, LMenu::create(ground), {.at = CCPDefine::lbCCPointMake(x, 18), .anchor = {0, 0}});
    auto caption = picture(words);
    caption->setAnchor({0, .5f});
    menu->setSprite(caption, {D(wordsX), menu->size().h / 2});
    menu->setTarget(this, [=, this] {
      setLoginMenuEnable(false);
      platform()->logout();
      platform()->login(kind);
    });
    return menu;
  };
  facebookLoginButton_ = button("other/account_FB_BG.png", "other/login_FB.png", 20, 37, FacebookPlatform);
  publisherLoginButton_ = button("other/account_KZ_BG.png", "other/login_KZ.png", 170, 40, PublisherPlatform);
}

void TBaseLayerMorvel::setLoginMenuEnable(bool enable) {
  for (auto& button : {publisherLoginButton_, facebookLoginButton_})
    if (button) button->setTouchEnabled(enable);
}

void TBaseLayerMorvel::OnLoginNotify(const LoginRet& result) {
  if (auto* push = WLoginNotification::peekNotification(); push && push->refreshing()) return;
  const bool refreshed = std::exchange(tokenRefreshPending_, false), tokens = !result.tokens.empty();
  if (refreshed) KLoadingLayer::loadingStop();
  if (result.logged() && tokens) return enterAccount(result);

  setLoginMenuEnable(true);
  if (result.flag == Cancelled || (result.flag == Refused && tokens)) return;
  if (result.flag == NotInstalled && tokens) {
    alert("A-028");
    return;
  }
  if (tokens) reLoginNotificaction();
  if (!tokens || !refreshed) alert("A-025");
}

void TBaseLayerMorvel::loginWithGuest() {
  YNetManager::shareYNetManager()->setSataSimulationMode(true);
  auto* driver = WConnectAction::sharedConnection();
  driver->serverListReady = true;
  driver->gameServerConnectSuccess("8");
}

static const screens::Row demo("loginWithGuest", [] {
  if (auto* scene = WConnectAction::sharedConnection()->entranceScene.get())
    if (auto* title = scene->getBaseLayer()) title->loginWithGuest();
  return Ref<Node>();
});

void TBaseLayerMorvel::exitAccountAction() { ask("A-020", {this, &TBaseLayerMorvel::reLoginNotificaction}); }

void TBaseLayerMorvel::reLoginNotificaction() {
  auto* driver = WConnectAction::sharedConnection();
  driver->closeQuestion();
  driver->restart();
  driver->entranceScene->getEntranceData()->block();
  YNetManager::closeNetConnect();
  auto account = make<WAccountData>();
  account->setLastAccountType(1);
  account->logOut();
  platform()->logout();

  closeServerList();
  removeServerName();
  removeStartWord();
  exitAccountButton_->setVisible(false);
  addDZLoginMenu();
}

// The SDK is about to log in with the account that the message was sent to.
void TBaseLayerMorvel::OnWakeUpNotify(const WakeUpRet& wakeUp) {
  if ((wakeUp.platform != PublisherPlatform && wakeUp.platform != FacebookPlatform) || wakeUp.openId.empty()) return;
  auto* driver = WConnectAction::sharedConnection();
  driver->entranceScene->closeNotice();
  driver->entranceScene->getEntranceData()->block();
  driver->closeQuestion();
  closeServerList();
}
