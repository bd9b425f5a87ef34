#pragma once
// The rebate card, which brings diamonds each day for as long as it runs. It is bought from the publisher.
#include "network/fields.h"
#include "support/notifier.h"
#include "support/single.h"

class RebateCardNotification {
public:
  virtual ~RebateCardNotification() = default;
  virtual void rebateCardNotification() = 0; // how long it still runs
};

class WPropsConnectServer : public eng::Object, public Notifier<RebateCardNotification> {
public:
  SINGLETON(WPropsConnectServer)
  bool init() override;

  void requestRebateCardInfoProtocol(); // also brings what is due today
  int getRemainTime() const { return remainTime_; }
  void startToBuy(int product); // the server has to allow it

  void protocolCallback174(bool failed, const Fields& answer);

private:
  void tell(const std::string& message);
  int remainTime_ = 0; // in seconds
};
