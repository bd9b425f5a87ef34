#pragma once
// The player's coins.
#include "support/notifier.h"
#include "support/single.h"

#include <cstdint>

class KCoinSystemNotification {
public:
  virtual ~KCoinSystemNotification() = default;
  virtual void coinNotification() = 0;
};

class KCoinSystem : public eng::Object, public Notifier<KCoinSystemNotification> {
public:
  SINGLETON(KCoinSystem)

  int64_t getCoin() const { return coin_; }
  void setCoin(int64_t coin);       // listeners are told each time
  void rectifyCoin(int64_t change); // never below 0

private:
  int64_t coin_ = 0;
};
