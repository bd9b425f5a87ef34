#include "navigation/controller.h"

#include "app/exit_scene.h"
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/draw/particles.h"
#include "engine/io/notices.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "navigation/guide.h"
#include "navigation/home_menu.h"
#include "navigation/info_bar.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "platform/web_view.h"
#include "player/card_system.h"
#include "player/hooks.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/back_button.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"
#include "ui/no_click.h"
#include "ui/shared_sheets.h"

#include <algorithm>

using namespace eng;

static Weak<LTabBarController> current;
static constexpr size_t depth = 10; // of pushed screens, with the root screen, and of overlays

LTabBarController* LTabBarController::shareLTabBarController() { return current.get(); }

std::vector<Sheet> LTabBarController::sheets() {
  YSystemManager::shareYSystemManager()->initAllSystem();
  std::vector<Sheet> sheets;
  for (auto name :
       {"usually_1_default.plist", "usually_2_default.plist", "usually_3_default.plist", "usually_4_default.plist",
        "equipment_stren_default.plist", "combination_1_default.plist", "messageBox.plist", "award_detail.plist"})
    sheets.emplace_back(name);
  return sheets;
}

LTabBarController::LTabBarController() {
  current = this;
  takeKeys(true);

  const Size window = size();
  auto* user = KUserInformationModel::shareKUserInformationModel();
  put(this, picture(fmt("other/main_interface_background_%s.jpg", user->getDaylightOrNight() ? "night" : "day")),
      {.at = {window.w / 2, window.h / 2}});
  bottomBar_ =
      put(this, picture("other/main_interface_bottom_bar.png"), {.at = {window.w / 2, 0}, .anchor = {.5f, 0}, .z = 1});
  topBar_ = put(this, make<InfoBar>(), {.at = {window.w / 2, window.h}, .anchor = {.5f, 1}, .z = 10});
  container_ = put(this, make<Node>(), {.at = getOffPoint(), .z = 15});
  tabBar_ = put(this, make<LTabBarLayer>(getOffPoint().y), {.z = 20});
  chat_ = put(this, tryScreen("LCharInterface"), {.z = 40});
  everyFrame(bool(chat_));
  if (config::num("Config_of_Snow") == 1)
    put(this, particles("A0066_01.plist"), {.at = {window.w / 2, window.h}, .z = 9999999});

  KCardConnectionServer::shareKCardConnectionServer()->registerNotificationList(this);
  if (user->getLevelOpenDic().empty()) user->initLevelOpen();
  user->registerNotificationList(this);
  notices::on(this, "home", &LTabBarController::greetSoon);
  greetSoon();
}

void LTabBarController::onEnter() {
  LNoClickLayer::barHeight = getOffPoint().y;
  Layer::onEnter();
}

void LTabBarController::onExit() {
  Layer::onExit();
  LNoClickLayer::barHeight = 0;
  if (auto* alerts = Single<LAlertViewController>::peek()) alerts->removeAllKeys(); // they go with the scene
}

// The area for screens: as wide as whole layouts fit, and over the shadow of the bottom bar.

Size LTabBarController::getWindowSize() const {
  const int width = int(size().w);
  return {float(width - width % 320), size().h - bottomBar_->size().h - topBar_->size().h + D(15)};
}

Vec LTabBarController::getOffPoint() const {
  return {float(int(size().w) % 320 / 2), std::floor(bottomBar_->size().h - D(15))};
}

// Scenes.

Ref<Scene> LTabBarController::scene() {
  auto scene = goBackScene();
  auto* controller = shareLTabBarController();
  controller->gotoHomeMenuLayer();
  controller->after(.1f, [] { KPlayerGuideSystem::shareKPlayerGuideSystem()->judgeNewPlayer(); });
  KUserInformationModel::shareKUserInformationModel()->requestUserStateInformation(false);
  return scene;
}

Ref<Scene> LTabBarController::goBackScene(Call<Ref<Node>()> result) {
  auto scene = make<Scene>();
  auto* controller = put(scene.get(), make<LTabBarController>());
  controller->addLayer(result());
  return scene;
}

Ref<Scene> LTabBarController::goBackReplay() {
  auto scene = LTabBarController::scene();
  shareLTabBarController()->addLayer(tryScreen("KMailBoxLayer", 1));
  return scene;
}

void LTabBarController::gotoHomeMenuLayer() {
  if (setLayer(make<LHomeMenu>())) tabBar_->setBtnSelected(0);
}

void LTabBarController::setCurrentMenuPageAndShowMenu(int page, int tab) {
  tabBar_->setTabPage(page);
  tabBar_->setBtnSelected(tab);
}

// What waits for a player who comes in.
void LTabBarController::greet() {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  if (user->getIsLoginRewards() && !dailyReward_) {
    auto reward = tryScreen("WDailyLogRewardLayer");
    dailyReward_ = reward;
    addLayer(reward);
  }
  if (!user->getIsAllServerReward()) giftAsked_ = false;
  else if (!std::exchange(giftAsked_, true)) user->requestRewardAllServer();
}

// A new day may begin while he is there. Whoever is busy elsewhere hears of it when he comes home.
void LTabBarController::userStateNotification(int) {
  prune();
  if (screens_.size() == 1 && overlays_.empty() && as<LHomeMenu>(getLayer(0))) greetSoon();
}

void LTabBarController::greetSoon() { after("greet", .8f, {this, &LTabBarController::greet}); }

// What the server answers about cards; the screens of the cards hear it too.

void LTabBarController::cardStrengthenNotification(int code, int) {
  if (code == 1) alert("B-015");
  else if (code == 2)
    alert("B-007", [] { KUserInformationModel::shareKUserInformationModel()->accordCardAndEquipDataWithServer(); });
  else if (code == 3) alert("B-013");
  else if (code > 0) alert("B-107");
}

void LTabBarController::cardPackExtendNotification(int code) {
  if (code == 0) alert(words("B-012", KCardSystem::shareKCardSystem()->getCardPackLimit()));
  else if (code == 1) playerHooks.recharge("Expand_Tavern_Prepaid_Shortage");
  else if (code == 2) alert("B-052");
}

// Screens.

void LTabBarController::prune() {
  std::erase_if(screens_, [&](auto& screen) { return !screen || screen->parent() != container_; });
  std::erase_if(overlays_, [&](auto& overlay) { return !overlay.node || overlay.node->parent() != this; });
}

Node* LTabBarController::getLayer(int index) const {
  return index >= 0 && size_t(index) < screens_.size() ? screens_[index].get() : nullptr;
}

bool LTabBarController::setLayer(Ref<Node> screen) {
  prune();
  if (!screen || changing_) return false;
  notices::post("closeBigHornChat");
  if (screens_.size() == 1 && typeid(*getLayer(0)) == typeid(*screen)) return false;
  sound::effect("audio/liantiao.mp3");
  changing_ = true;
  blockTouches(false);
  replaceAll(screen);
  container_->setZ(1); // it drops in from behind the upper bar
  const Vec place = getOffPoint();
  container_->setAt({place.x, size().h});
  slide(seq(delay(.1f), moveTo(.3f, place), sineOut(moveBy(.05f, DP(0, -8))), sineOut(moveBy(.2f, DP(0, 20))),
            sineOut(moveBy(.25f, DP(0, -12)))));
  after("changed", .8f, [this] { changing_ = false; }); // the tabs answer while it still swings
  return true;
}

void LTabBarController::setLayerNoVisible(Ref<Node> screen) {
  if (!screen) return;
  prune();
  replaceAll(screen);
  container_->stopActions();
  container_->setAt(getOffPoint());
  finishSlide();
}

// The old screens leave before the new one enters. Overlays that slid away from one of them have no way back.
void LTabBarController::replaceAll(Ref<Node> screen) {
  const auto old = std::exchange(screens_, {});
  const auto overlays = overlays_;
  for (auto& gone : old)
    if (Ref<Node> node = gone.get()) node->remove();
  for (auto& overlay : overlays)
    if (overlay.away) closeShowLayerToLayer(overlay.node.get());
  screens_ = {screen};
  if (!as<LHomeMenu>(screen))
    addBackButton(screen.get(), {this, [this] {
                                   tabBar_->joinHomeMenu();
                                   guideDid({38, 107, 49, 1042});
                                 }});
  put(container_, screen);
}

bool LTabBarController::pushable(const Ref<Node>& screen) {
  prune();
  return screen && !screens_.empty() && screens_.size() < depth && !changing_;
}

void LTabBarController::pushLayer(Ref<Node> screen) {
  if (!pushable(screen)) return;
  const bool overlaid =
      std::any_of(overlays_.begin(), overlays_.end(), [](auto& one) { return one.node->scale() > 0; });
  blockTouches(true);
  slide(seq(delay(overlaid ? .3f : .1f), sineOut(moveTo(.25f, placeFor(push(screen))))));
}

void LTabBarController::pushLayerNoVisible(Ref<Node> screen) {
  if (!pushable(screen)) return;
  container_->stopActions();
  container_->setAt(placeFor(push(screen)));
  finishSlide();
}

Node* LTabBarController::push(Ref<Node> screen) {
  notices::post("closeBigHornChat");
  for (auto& overlay : overlays_) {
    if (overlay.away) continue;
    overlay.away = screens_.size();
    overlay.node->run(moveBy(.3f, {-size().w - overlay.offset, 0}));
  }
  const float right = screens_.back()->at().x + size().w;
  screens_.push_back(screen);
  addBackButton(screen.get(), {this, &LTabBarController::goBackLayer});
  return put(container_, screen, {.at = {right, 0}});
}

void LTabBarController::goBackLayer() {
  prune();
  if (screens_.size() < 2 || changing_) return;
  for (auto& overlay : overlays_) {
    if (overlay.away != screens_.size() - 1) continue;
    overlay.away = 0;
    overlay.node->run(moveBy(.3f, {size().w + overlay.offset, 0}));
  }
  changing_ = true;
  blockTouches(true);
  auto leave = [this, screen = screens_.back()] {
    if (Ref<Node> gone = screen.get()) gone->remove();
    prune();
  };
  slide(seq(delay(.1f), sineOut(moveTo(.25f, placeFor(screens_[screens_.size() - 2].get()))),
            delay(overlays_.empty() ? 0 : .5f), Call<void()>(this, leave)));
  delegates_.tell(&LTabBarControllerDelegate::goBackLayer);
}

Vec LTabBarController::placeFor(Node* screen) const { return getOffPoint() - screen->at(); }

void LTabBarController::slide(Action way) {
  stopTimer("changed");
  container_->stopActions();
  container_->run(seq(way, Call<void()>(this, &LTabBarController::finishSlide)));
}

void LTabBarController::finishSlide() {
  container_->setZ(15);
  changing_ = false;
  LNoClickLayer::RemoveNoClickLayer(this);
}

void LTabBarController::blockTouches(bool all) {
  if (all || !onStage()) LNoClickLayer::shareLNoAllClickLayer(this);
  else LNoClickLayer::shareLNoClickLayer(this);
}

void LTabBarController::addBackButton(Node* screen, Call<void()> tapped) {
  const Size area = getWindowSize();
  ::addBackButton(screen, {area.w + D(3), area.h + D(5)}, {this, [this, tapped] {
                                                             if (!changing_) tapped();
                                                           }});
}

// Overlays.

void LTabBarController::addLayer(Ref<Node> overlay, int z, float offset) {
  prune();
  if (!overlay || overlays_.size() == depth) return;
  overlays_.push_back({overlay, offset});
  put(this, overlay, {.at = overlay->at(), .z = z}); // some know their place
}

void LTabBarController::addLayerAndSetUnVisiable(Ref<Node> overlay, int z, float offset) {
  addLayer(overlay, z, offset);
  for (auto& one : overlays_) one.node->setVisible(one.node.get() == overlay.get());
}

void LTabBarController::closeShowLayer() {
  prune();
  if (!overlays_.empty()) closeShowLayerToLayer(overlays_.back().node.get());
}

void LTabBarController::closeShowLayerAndSetVisiable() {
  closeShowLayer();
  for (auto& one : overlays_) one.node->setVisible(true);
}

void LTabBarController::closeShowLayerToLayer(Node* overlay) {
  for (auto& one : overlays_)
    if (one.node.get() == overlay) {
      Ref<Node>(overlay)->remove();
      break;
    }
  prune();
}

Node* LTabBarController::getShowLayer(int index) const {
  return index >= 0 && size_t(index) < overlays_.size() ? overlays_[index].node.get() : nullptr;
}

void LTabBarController::close(Node* node) {
  prune();
  for (Node* one = node; one; one = one->parent()) {
    if (std::any_of(overlays_.begin(), overlays_.end(), [=](auto& overlay) { return overlay.node.get() == one; })) {
      closeShowLayerToLayer(one);
      for (auto& other : overlays_) other.node->setVisible(true);
      return;
    }
    if (std::none_of(screens_.begin(), screens_.end(), [=](auto& screen) { return screen.get() == one; })) continue;
    if (one == getLayer(0)) tabBar_->joinHomeMenu();
    else if (one == screens_.back().get()) goBackLayer();
    return;
  }
  Ref<Node>(node)->remove();
}

void LTabBarController::update(float) {
  prune();
  if (chat_) chat_->setVisible(overlays_.empty() && !LWebViewLayer::isOnStage());
}

// The device's back key closes what lies on top, then leads home, and then out of the game.
bool LTabBarController::key(Key key) {
  if (key != Key::Back) return false;
  prune();
  const bool overlaid = !overlays_.empty() && !overlays_.back().away;
  if (overlaid) closeShowLayerAndSetVisiable();
  if (overlaid && !screens_.empty()) return true;
  if (screens_.size() > 1) goBackLayer();
  else if (as<LHomeMenu>(getLayer(0))) ask("A-023", [] { stage().replace(LNullLayer::scene()); });
  else if (overlays_.empty()) tabBar_->joinHomeMenu(); // also when a battle's result lay over nothing
  return true;
}
