#pragma once
// Buys premium currency through the publisher's SDK. Who registers hears how a purchase ended.
#include "platform/delegates.h"
#include "support/single.h"

class VJPayService : public eng::Object {
public:
  static VJPayService* sharedVJPayService() { return Single<VJPayService>::share(); }
  static VJPayService* peekVJPayService() { return Single<VJPayService>::peek(); }

  VJPayService();
  void registerDelegate(IAPPayServiceDelegate* delegate) { delegates_.add(delegate); }
  void unregisterDelegate(IAPPayServiceDelegate* delegate) { delegates_.remove(delegate); }

  bool ProcessPayment(int roleId, const std::string& serverId); // false, and no result, when nobody is logged in
  void tell(const PurchaseRet& result) { delegates_.tell(&IAPPayServiceDelegate::OnPurchaseNotify, result); }

private:
  Delegates<IAPPayServiceDelegate> delegates_;
};
