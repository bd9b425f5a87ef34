/*
 * Hands the stored login's open id and first token to the SDK for a purchase. True only means that
 * the request went out; the result comes later through VJPlatformService, which the constructor
 * creates to observe the SDK.
 */
#include "platform/pay_service.h"

#include "platform/platform_service.h"

VJPayService::VJPayService() { VJPlatformService::sharedVJPlatformService(); } // brings the results

bool VJPayService::ProcessPayment(int roleId, const std::string& serverId) {
  constexpr int application = 4658; // the game, to the payment service
  const LoginRet record = VJPlatformService::sharedVJPlatformService()->getLoginRet();
  if (record.platform == NoPlatform || record.tokens.empty()) return false;
  VJ::VJPlatform::GetInstance()->VJProcessPayment(
      record.openId, record.tokens[0].value, "th_TH", "Diamonds", application,
      {{"serverId", serverId}, {"roleId", std::to_string(roleId)}, {"platform", std::to_string(record.platform)}});
  return true;
}
