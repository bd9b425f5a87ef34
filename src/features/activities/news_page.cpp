// The operator's page of news, within a window with tabs.
#include "data/config.h"
#include "navigation/content_page.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "platform/web_view.h"

using namespace eng;

namespace {

// Keeps a web view in step with the page: made on each entry, shown and hidden along with it,
// removed on exit. page_ is null while there is no view, also when no address is known, so each
// use outside onEnter checks it.
class ZMessageInfoLayer : public RMessageContentBaseLayer {
public:
  void onEnter() override {
    RMessageContentBaseLayer::onEnter();
    const std::string address = newsAddress();
    if (address.empty()) return;
    page_ = put(this, make<LWebViewLayer>());
    page_->openWebView(address);
    page_->setPos(40, 90);
    page_->setWebSize(280, 360);
  }
  void setVisible(bool visible) override {
    RMessageContentBaseLayer::setVisible(visible);
    if (page_) page_->setWebViewVisible(visible);
  }
  void onExit() override {
    RMessageContentBaseLayer::onExit();
    // Clears page_ before the view goes, so that a later setVisible finds null and not a removed
    // view.
    if (page_) std::exchange(page_, nullptr)->remove();
  }

private:
  static std::string newsAddress() {
    // A text of "0" counts as no address. The config goes first, then the network manager's
    // notice, then an empty text, which leaves the page without a view.
    const auto known = [](const std::string& address) { return !address.empty() && address != "0"; };
    const std::string own = config::text("Messagebox_Url", {}, "http://herocards.example/news"),
                      notice = YNetManager::shareYNetManager()->getNoticeUrl();
    return known(own) ? own : known(notice) ? notice : "";
  }
  LWebViewLayer* page_ = nullptr;
};
const screens::Row row("ZMessageInfoLayer", [] { return make<ZMessageInfoLayer>(); });

} // namespace
