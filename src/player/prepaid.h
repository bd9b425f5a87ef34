#pragma once
// The player's diamonds, which are bought.
#include "support/notifier.h"
#include "support/single.h"

#include <cstdint>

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

// Takes what an answer tells that something has cost, in the currency that it names: 1 for coins, 2 for diamonds.
void payWith(int currency, int64_t price);
