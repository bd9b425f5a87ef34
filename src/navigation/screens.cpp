/*
 * Makes screens by name from a table that Row objects fill, and hands them to the main scene's
 * controller. Rows put their makers in when they are built and take them out when they go;
 * screen() and tryScreen() look them up. Opening, pushing and overlaying go through the
 * controller, and do nothing while there is none.
 */
#include "navigation/screens.h"

#include "navigation/controller.h"
#include "navigation/guide.h"
#include "platform/tracking.h"
#include "ui/prompt.h"

#include <map>

using namespace eng;

// Built on first use, so a static Row in any file can fill it whatever order the files start in.
// It also outlives those rows, whose destructors still need it.
static auto& rows() {
  static std::map<std::string, screens::Row::Maker, std::less<>> rows;
  return rows;
}

screens::Row::Row(std::string_view name, Maker maker)
    : name_(name), filled_(rows().emplace(name, std::move(maker)).second) {}
screens::Row::~Row() {
  // A second row of the same name has added nothing, and must not take the first one's maker away.
  if (filled_) rows().erase(name_);
}

bool screens::filled(std::string_view name) { return rows().contains(name); }

Ref<Node> tryScreen(std::string_view name, const Value& about) {
  auto row = rows().find(name);
  return row == rows().end() ? nullptr : row->second(about);
}

Ref<Node> screen(std::string_view name, const Value& about) {
  if (screens::filled(name)) return tryScreen(name, about);
  KPlayerGuideSystem::shareKPlayerGuideSystem()->stop(); // it must not wait for a screen that cannot open
  LPromptBox::shareLPromptBox(-1);
  return nullptr;
}

bool openScreen(Ref<Node> screen) {
  auto* controller = LTabBarController::shareLTabBarController();
  return controller && controller->setLayer(std::move(screen));
}
void pushScreen(Ref<Node> screen) {
  if (auto* controller = LTabBarController::shareLTabBarController()) controller->pushLayer(std::move(screen));
}
void overlayScreen(Ref<Node> screen) {
  if (auto* controller = LTabBarController::shareLTabBarController()) controller->addLayer(std::move(screen));
}

void closeScreen(Node* node) {
  if (auto* controller = LTabBarController::shareLTabBarController()) controller->close(node);
  else node->remove();
}

void openShop(const char* reason) {
  // Counted before the screen is looked up, so also when the shop cannot open.
  AppsFlyManager::addTrackEvent(reason);
  overlayScreen(screen("WRechargeLayerAll"));
}
