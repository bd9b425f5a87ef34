#include "navigation/home_menu.h"

#include "engine/draw/sprite.h"
#include "navigation/controller.h"
#include "support/layout.h"

using namespace eng;

LHomeMenu::LHomeMenu() {
  const Size area = LTabBarController::shareLTabBarController()->getWindowSize();
  put(this, picture("other/main_interface_optin_box.png"), {.at = {area.w / 2, area.h / 2 - D(4)}});
}
