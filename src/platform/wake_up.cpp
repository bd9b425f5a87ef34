/*
 * Compares the account that is logged in with the one a wake-up names and, where they differ, asks
 * the player whether to log out.
 */
#include "platform/wake_up.h"

#include "data/accounts.h"
#include "platform/platform_service.h"
#include "ui/alerts.h"

TWakeUpNotifyDelegate::TWakeUpNotifyDelegate() { VJPlatformService::sharedVJPlatformService()->registerDelegate(this); }

std::string TWakeUpNotifyDelegate::question(const LoginRet& login, const WakeUpRet& wakeUp) {
  const bool facebook = login.platform == FacebookPlatform;
  if (!facebook && login.platform != PublisherPlatform) return "";
  // The platform is compared first, so two ids are compared only within one platform.
  if (login.platform != wakeUp.platform) return facebook ? "W-018" : "W-017";
  if (login.openId != wakeUp.openId) return facebook ? "W-016" : "W-015";
  return "";
}

void TWakeUpNotifyDelegate::OnWakeUpNotify(const WakeUpRet& wakeUp) {
  const std::string text = question(VJPlatformService::sharedVJPlatformService()->getLoginRet(), wakeUp);
  if (text.empty()) return;
  // Runs only when there is something to ask, and before the alert exists, so an override may
  // clear the screen without touching the question.
  otherLogic();
  GAlertView::create(text,
                     {{"T-009", {this, &TWakeUpNotifyDelegate::OnWakeUpEnter}},
                      {"T-010", {this, &TWakeUpNotifyDelegate::OnWakeUpCancel}}},
                     overGuide);
}

void TWakeUpNotifyDelegate::OnWakeUpEnter() {
  auto account = eng::make<WAccountData>();
  account->setLastAccountType(1);
  account->logOut();
  VJPlatformService::sharedVJPlatformService()->logout();
}
