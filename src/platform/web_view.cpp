/*
 * Keeps a native web page aligned with the game's view and passes its loading reports on to one
 * listener. Being the registered delegate is what makes a layer the owner of the page, so the
 * methods that place or show it do nothing for another layer.
 */
#include "platform/web_view.h"

#include "engine/io/notices.h"
#include "engine/scene/stage.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/prompt.h"

namespace {
int pixels(float units) { return int(D(units) * eng::stage().viewScale()); }
} // namespace

LWebViewLayer::LWebViewLayer() { eng::notices::on(this, "alerts", &LWebViewLayer::show); }

void LWebViewLayer::openWebView(const std::string& address) {
  // Must come first: placing, sizing and showing below check isOpen(), which holds only once this
  // layer is the delegate.
  WebViewDelegate::GetInstance()->SetDelegate(this);
  page_.open(address);
  setPos(40, 206);
  setWebSize(277, 270);
  show();
}

void LWebViewLayer::removeWebView() {
  // Keeps a layer that leaves late from clearing the registration of another one.
  if (!isOpen()) return;
  WebViewDelegate::GetInstance()->SetDelegate(nullptr);
  page_.remove();
}

void LWebViewLayer::setWebViewVisible(bool visible) {
  visible_ = visible;
  show();
}

void LWebViewLayer::show() {
  if (isOpen()) page_.setVisible(visible_ && !GAlertView::open() && !LPromptBox::isOpen());
}

void LWebViewLayer::setPos(float x, float y) {
  if (!isOpen()) return;
  const eng::Vec origin = eng::stage().viewOrigin();
  page_.setPos(pixels(x / 2) + int(origin.x), pixels(y / 2) + int(origin.y));
}

void LWebViewLayer::setPosX(float x) {
  if (!isOpen()) return;
  const eng::Vec origin = eng::stage().viewOrigin();
  page_.setPos(pixels(x / 2) + int(origin.x), int(origin.y));
}

void LWebViewLayer::setWebSize(float w, float h) {
  // Halving first and doubling the truncated pixels makes both sides an even number.
  if (isOpen()) page_.setSize(2 * pixels(w / 2), 2 * pixels(h / 2));
}

void LWebViewLayer::onEnter() {
  Node::onEnter();
  onStage_++;
  LAlertViewController::shareAlertViewController()->setLockState(true);
}

void LWebViewLayer::onExit() {
  onStage_--;
  // Counted down before this, so the lock stays while another such layer is on stage: from 2 to 1
  // keeps it, from 1 to 0 releases it.
  LAlertViewController::shareAlertViewController()->setLockState(isOnStage());
  removeWebView();
  Node::onExit();
}

// Each report ends the registration.
void LWebViewLayer::webViewDidFinishLoad() {
  WebViewDelegate::GetInstance()->SetDelegate(this);
  delegate_.tell(&IWebViewCallBack::webViewDidFinishLoad);
}

bool LWebViewLayer::webViewShouldStartLoadWithURL(const std::string& address) {
  WebViewDelegate::GetInstance()->SetDelegate(this);
  constexpr std::string_view outside = "openurloutside://";
  if (auto at = address.find(outside); at != address.npos) {
    // The marker may stand anywhere in the address; what precedes it is dropped.
    OpenBrowser::openUrl("http://" + address.substr(at + outside.size()));
    return false;
  }
  // Without a listener the page loads.
  bool load = true;
  delegate_.each([&](IWebViewCallBack& delegate) { load = delegate.webViewShouldStartLoadWithURL(address); });
  return load;
}
