#include "login/base_layer.h"

#include "effects/steps.h"
#include "engine/io/sound.h"
#include "login/driver.h"
#include "login/server_list.h"
#include "platform/components.h"
#include "platform/tracking.h"
#include "support/layout.h"
#include "ui/labels.h"

using namespace eng;

WBaseLayer::WBaseLayer() {
  takeTouches({.priority = -127, .swallow = true});
  background_ = put(this, picture("register_bg_a.jpg"), {.at = middle()});
  after(.6f, {this, &WBaseLayer::addAnimation});
  const int shop = ApkInfo::getSourceId();
  if (shop == 2) AppsFlyManager::addTrackEvent("GooglePlay", "1");
  if (shop == 2000) AppsFlyManager::addTrackEvent("StandAlone", "1");
}

void WBaseLayer::addAnimation() {
  put(this, picture("guang.png"), {.at = DP(144, 146), .scale = 2})
      ->run(forever(seq(scaleTo(1.3f, 2.5f), scaleTo(1.3f, 2))));
  sound::effect("audio/liantiao.mp3");
  const Vec top{size().w / 2, size().h};
  title_ = put(this, picture("logo_animation/game_logo1.png"), {.at = top, .anchor = {.5f, 0}, .z = 1});
  const auto down = [&](float part) { return top - Vec{0, title_->size().h * part}; };
  title_->run(seq(
      moveTo(.5f, down(1)), moveTo(.07f, down(.98f)), moveTo(.05f, down(1)), [this] { addSparks(title_); },
      Call<void()>{this, &WBaseLayer::stopAnimation}));
  const Size window = CCPDefine::getWindowSize();
  YParticleShow::create("A0072_02.plist", {window.w / 2 - D(30), window.h / 2 - D(60)}, 1e9f, 5)
      ->startActionIn(background_);
}

void WBaseLayer::addSparks(Sprite* title) {
  auto turned = YParticleShow::create("A0125_01.plist", DP(146, 165), 100, 1.5f);
  if (auto* sparks = turned->getParticle()) sparks->setTurn(-150);
  for (auto& effect : {YParticleShow::create("A0125_01.plist", DP(166, 168), 100, 1.5f), turned,
                       YParticleShow::create("A0125_02.plist", DP(172, 90), 100, .5f)})
    effect->startActionIn(title, 4);
}

// The start

void WBaseLayer::ShowStartWord() {
  if (++startWordCount_ < 0) return;
  touchToStart_ = true;
  if (startWord_) return startWord_->setVisible(true);
  startWord_ = put(this, picture("tab_start_word.png"),
                   {.at = CCPDefine::cCCPointMake(0, -200), .z = 1, .scale = 1.2f, .opacity = 246});
  startWord_->run(forever(seq(fadeTo(.9f, 246), fadeTo(.9f, 0))));
}

void WBaseLayer::hiddenStartWord() {
  if (!startWord_ || --startWordCount_ > 0) return;
  touchToStart_ = false;
  startWord_->setVisible(false);
}

void WBaseLayer::removeStartWord() {
  startWordCount_ = std::min(startWordCount_, 1);
  hiddenStartWord();
  startWordCount_ = 0;
}

void WBaseLayer::ccTouchEnded(const Touch&) {
  if (!touchToStart_) return;
  sound::effect("audio/tap.mp3");
  WConnectAction::sharedConnection()->startToLogin();
}

// The chosen server

void WBaseLayer::showServerName() {
  removeServerName();
  const auto* server = YNetManager::shareYNetManager()->getServerData();
  serverButton_ =
      put(this, LMenu::create("selected_server_bg.png"), {.at = DP(160, 75), .anchor = {.5f, 0}, .tag = 20});
  serverButton_->setTarget(this, &WBaseLayer::changeServer);
  const auto [w, h] = serverButton_->size();
  put(serverButton_, fitted(server->getServerName(), D(16), DS(114, 24), {.color = {246, 226, 154}}),
      {.at = {w / 2 - D(5), h / 2}});
  put(serverButton_, tryPicture(WServerCell::stateMark(server->getServerState())), {.at = {D(30), h / 2}});
  put(serverButton_, text(told("W-001"), D(12)), {.at = {w - D(8), h / 2}, .anchor = {1, .5f}, .scale = .8f});
}

void WBaseLayer::removeServerName() {
  if (auto* button = std::exchange(serverButton_, nullptr)) button->remove();
}

void WBaseLayer::changeServer() {
  if (serverList_) return;
  hiddenStartWord();
  serverList_ = put(this, make<WSelectServerLayer>(this), {.z = 2});
}

bool WBaseLayer::closeServerList() {
  Ref<Node> list = serverList_.get();
  if (!list) return false;
  ShowStartWord();
  list->remove();
  return true;
}
