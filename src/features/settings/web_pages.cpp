// The operator's web pages that open within the game, each by its name.
#include "data/config.h"
#include "navigation/controller.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "platform/web_view.h"
#include "support/layout.h"

#include <cmath>
#include <utility>

using namespace eng;

namespace {

bool overlaid() { // what slid away from this screen does not count
  const auto* main = LTabBarController::shareLTabBarController();
  for (int i = 0; const Node* overlay = main->getShowLayer(i); i++)
    if (overlay->at().x >= 0) return true;
  return false;
}

class WebPage : public FramedScreen, public LTabBarControllerDelegate {
public:
  WebPage(std::string_view title, std::string_view address) : FramedScreen(title), address_(address) {
    page_ = put(this, make<LWebViewLayer>());
    if (!address_.empty()) page_->openWebView(address_);
    everyFrame(true);
    LTabBarController::shareLTabBarController()->addWebLayerDelegate(this);
  }

  void update(float) override { // the page slides with the screen, and makes way for what lies over it
    const bool covered = overlaid();
    if (std::exchange(covered_, covered) != covered) {
      if (!covered && !page_->isOpen() && !address_.empty()) { // what lay over it has shown a page of its own
        page_->openWebView(address_);
        x_ = NAN;
      }
      page_->setWebViewVisible(!covered);
    }
    const float x = 2 * CCPDefine::fValue(toWorld({0, 0}).x);
    if (std::exchange(x_, x) != x) page_->setPos(40 + x, 246); // below the title
  }
  void goBackLayer() override { page_->removeWebView(); }
  void onExit() override {
    if (auto* main = LTabBarController::shareLTabBarController()) main->removeWebLayerDelegate(this);
    Layer::onExit();
  }

private:
  const std::string address_;
  LWebViewLayer* page_;
  float x_ = NAN;
  bool covered_ = false;
};

Call<Ref<Node>()> configured(const char* title, const char* key) {
  return [=] { return make<WebPage>(title, config::text(key)); };
}

const screens::Row binding("LBindInfoLayer", configured("title_binding_info.png", "Bind_Info_Url"));
const screens::Row gifts("WShowCDKWeb", configured("cell_exchange_gifts.png", "Quillon_CDK_Url"));
const screens::Row strategy("LStrategyLayer", configured("title_capture.png", "Config_of_Strategy_Url"));
const screens::Row agreement("LUserAgreementLayer",
                             configured("title_userAgreement.png", "Config_of_UserAgreement_Url"));

// The news of the day, or another page with its title: screen("LNoticeLayer", list({address, "title_notice.png"})).
const screens::Row notice("LNoticeLayer", [](const Value& page) {
  if (auto* other = page.list()) return make<WebPage>(other->text(1), other->text(0));
  return make<WebPage>("title_notice.png", YNetManager::shareYNetManager()->getNoticeUrl());
});

} // namespace
