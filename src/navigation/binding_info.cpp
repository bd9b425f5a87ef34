// The operator's page on how to link a guest's account, which the options open by its name.
#include "data/config.h"
#include "navigation/controller.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "platform/web_view.h"
#include "support/layout.h"

#include <cmath>
#include <utility>

using namespace eng;

class LBindInfoLayer : public FramedScreen, public LTabBarControllerDelegate {
public:
  LBindInfoLayer() : FramedScreen("title_binding_info.png") {
    page_ = put(this, make<LWebViewLayer>());
    page_->openWebView(config::text("Bind_Info_Url", {}, "http://herocards.example/bind"));
    everyFrame(true);
    LTabBarController::shareLTabBarController()->addWebLayerDelegate(this);
  }

  void update(float) override { // the page slides with the screen
    const float x = 2 * CCPDefine::fValue(toWorld({0, 0}).x);
    if (std::exchange(x_, x) != x) page_->setPos(40 + x, 246); // below the title
  }
  void goBackLayer() override { page_->removeWebView(); }
  void onExit() override {
    if (auto* main = LTabBarController::shareLTabBarController()) main->removeWebLayerDelegate(this);
    Layer::onExit();
  }

private:
  LWebViewLayer* page_;
  float x_ = NAN;
};

static const screens::Row row("LBindInfoLayer", [] { return make<LBindInfoLayer>(); });
