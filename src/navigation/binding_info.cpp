// The operator's page on how to link a guest's account, which the options open by its name.
#include "data/config.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "platform/web_view.h"
#include "support/layout.h"

#include <cmath>
#include <utility>

using namespace eng;

class LBindInfoLayer : public Layer, LTabBarControllerDelegate {
public:
  LBindInfoLayer() {
    auto* main = LTabBarController::shareLTabBarController();
    const Size area = main->getWindowSize();
    put(this, picture("other/card_upgrade_evolve_background_box.png"), {.at = {area.w / 2, area.h / 2 - D(4)}});
    put(this, picture("title_binding_info.png"), {.at = {area.w / 2, area.h}, .anchor = {.5f, 1}, .z = 5});
    page_ = put(this, make<LWebViewLayer>());
    page_->openWebView(config::text("Bind_Info_Url", {}, "http://herocards.example/bind"));
    everyFrame(true);
    main->addWebLayerDelegate(this);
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
