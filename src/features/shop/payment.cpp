// Buying diamonds, and whatever else costs money, from the publisher, who shows what there is and takes the money. Of
// the game only the busy overlay shows meanwhile. What has been paid comes as a notice of the server: mostly at once,
// but also later or at the next login.
#include "engine/core/text.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "platform/pay_service.h"
#include "platform/tracking.h"
#include "ui/alerts.h"
#include "ui/busy.h"

using namespace eng;

namespace {

class WRechargeLayer_Morvel : public Layer, public IAPPayServiceDelegate {
public:
  WRechargeLayer_Morvel() {
    KLoadingLayer::loadingStar();
    VJPayService::sharedVJPayService()->registerDelegate(this);
    after(1, {this, &WRechargeLayer_Morvel::startToPurcharse});
  }
  ~WRechargeLayer_Morvel() override {
    if (auto* payments = VJPayService::peekVJPayService()) payments->unregisterDelegate(this);
    KLoadingLayer::loadingStop();
  }

private:
  void startToPurcharse() {
    constexpr float patience = 300; // the player may take his time, but must not be locked out for ever
    const int server = YNetManager::shareYNetManager()->getServerData()->getServerId();
    paying_ = VJPayService::sharedVJPayService()->ProcessPayment(0, fmt("%d", server));
    if (paying_) after("end", patience, {this, [this] { end("B-033"); }});
    else end("A-026");
  }

  void OnPurchaseNotify(const PurchaseRet& result) override {
    enum { Paid = 6004, NotPaid = 6006, Cancelled = 7003 };
    if (!std::exchange(paying_, false)) return; // another one, or the same told twice
    if (result.transactionStatus == Paid) {
      AppsFlyManager::addTrackEvent("Purcharse_Diamond", fmt("%d", result.appPoints));
      after("end", 3, {this, &WRechargeLayer_Morvel::settle});
    } else if (result.transactionStatus == NotPaid && result.flag != Cancelled) {
      after("end", 1, {this, [this] { end("A-026"); }});
    } else {
      after("end", 1, {this, [this] { end(); }});
    }
  }

  void settle() {
    after("end", 10, {this, [this] { end("B-033"); }});
    YNetManager::shareYNetManager()->askQuietly(91, {}, {this, [this](bool failed, const Fields& answer) {
                                                           enum { Arrived = 2, Known = 99 };
                                                           const int code = answer.result(failed);
                                                           const bool arrived = code == 0 && answer.num(Arrived) != 0;
                                                           end(arrived || code == Known ? "" : "B-033");
                                                         }});
  }

  void end(const char* reason = "") {
    if (*reason) alert(reason);
    closeScreen(this);
  }

  bool paying_ = false; // and no result yet
};

const screens::Row row("WRechargeLayerAll", [] { return make<WRechargeLayer_Morvel>(); });

} // namespace
