#pragma once
// The player's diamonds, which are bought.
#include "engine/core/call.h"
#include "support/single.h"

class KPrepaidSystemNotification {
public:
  virtual ~KPrepaidSystemNotification() = default;
  virtual void prepaidNotification() = 0;
};

class KPrepaidSystem : public eng::Object {
public:
  SINGLETON(KPrepaidSystem)

  int getPrepaid() const { return prepaid_; }
  void setPrepaid(int prepaid);    // listeners are told each time
  void rectifyPrepaid(int change); // never below 0

  void registerNotificationList(KPrepaidSystemNotification* listener) { listeners_.add(listener); }
  void removeFromNotificationList(KPrepaidSystemNotification* listener) { listeners_.remove(listener); }

private:
  int prepaid_ = 0;
  eng::Listeners<KPrepaidSystemNotification> listeners_;
};
