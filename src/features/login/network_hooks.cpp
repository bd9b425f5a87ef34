#include "login/network_hooks.h"

#include "login/data_version_alert.h"
#include "platform/device_information.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/busy.h"

static void show(const NetAlert& alert) {
  auto* controller = LAlertViewController::shareAlertViewController();
  if (alert.key) return controller->createAlertView(alert.message, alert.key);
  if (alert.lockable && controller->getLockState()) return;
  GAlertView::create(alert.message, {{"T-009", alert.pressed}}, overAll);
}

void fillNetworkHooks() {
  YNetManager::hooks.busy = [](bool on) { on ? KLoadingLayer::loadingStar() : KLoadingLayer::loadingStop(); };
  YNetManager::hooks.alert = show;
  YNetManager::hooks.facts = deviceInformation;
  YGameDataManager::tableMissing = [] { KDataVersionAlert::shareKDataVersionAlert(); };
}

static const systems::Hook launch(systems::Launch::Network, fillNetworkHooks);
