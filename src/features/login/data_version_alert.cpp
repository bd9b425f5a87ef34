#include "login/data_version_alert.h"

#include "data/settings.h"
#include "engine/scene/stage.h"
#include "login/driver.h"
#include "network/manager.h"
#include "support/systems.h"
#include "ui/alerts.h"

bool KDataVersionAlert::init() {
  systems::Hook<systems::TableMissing>::run();
  show();
  return true;
}

void KDataVersionAlert::show() {
  // The first tables are read before there is any scene.
  if (!eng::stage().running()) return eng::post(eng::Call<void()>{this, &KDataVersionAlert::show});
  GAlertView::create("B-117", {{"T-009", {this, &KDataVersionAlert::needUpdate}}});
}

void KDataVersionAlert::needUpdate() {
  YSettingSystem::shareYSettingSystem()->setDataVersion(firstDataVersion);
  if (!YNetManager::shareYNetManager()->getIsInGame()) // the list's answer names what is to be loaded
    return WConnectAction::sharedConnection()->startToRequestServerList();
  YNetManager::needUpdate();
  cleanKDataVersionAlert();
}
