#pragma once
// The player's diamonds, which are bought.
#include "support/notifier.h"
#include "support/single.h"

class KPrepaidSystemNotification {
public:
  virtual ~KPrepaidSystemNotification() = default;
  virtual void prepaidNotification() = 0;
};

class KPrepaidSystem : public eng::Object, public Notifier<KPrepaidSystemNotification> {
public:
  SINGLETON(KPrepaidSystem)

  int getPrepaid() const { return prepaid_; }
  void setPrepaid(int prepaid);    // listeners are told each time
  void rectifyPrepaid(int change); // never below 0

private:
  int prepaid_ = 0;
};
