/*
 * Gathers the client's facts from the shop number, the platform of the login result and texts
 * asked of one Java object.
 */
#include "platform/device_information.h"

#include "platform/components.h"
#include "platform/platform_service.h"

ClientFacts deviceInformation() {
  const auto phone = java::instance("com/component/impl/PhoneInfo");
  auto fact = [&](const char* method) {
    // Stands in for a missing answer only; an empty text from Java stays empty.
    return phone.call<std::optional<std::string>>(method, "()Ljava/lang/String;").value_or("0");
  };
  return {.source = ApkInfo::getSourceId(),
          .platform = VJPlatformService::sharedVJPlatformService()->getLoginRet().platform,
          .system = fact("getSysVersion"),
          .device = fact("getProductName"),
          .provider = fact("getISP"),
          .network = fact("getConnectTypeName"),
          .processor = fact("getCpuInfo"),
          .memory = fact("getMem")};
}
