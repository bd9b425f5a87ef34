#include "navigation/way_back.h"

#include "engine/scene/stage.h"
#include "navigation/screens.h"

using namespace eng;

LTabBarController* mainScene() {
  if (!LTabBarController::shareLTabBarController()) stage().replace(LTabBarController::goBackScene());
  return LTabBarController::shareLTabBarController();
}

void backToMail(int tab) {
  mainScene()->gotoHomeMenuLayer();
  overlayScreen(screen("KMailBoxLayer", tab));
}

LTabBarController* backTo(MainTab tab, const Call<Ref<Node>()>& first) {
  auto* main = mainScene();
  main->setLayerNoVisible(first());
  main->setCurrentMenuPageAndShowMenu(tab.page, tab.number);
  return main;
}
