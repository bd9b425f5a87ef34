/*
 * Passes the game's wishes on to Java, to static methods or to the single instance of a component,
 * each with its JNI signature beside it. The only state kept here is the receiver of web page
 * events, which serves for one event and then has to register again.
 */
#include "platform/components.h"

#include <utility>

// Whatever Java answers other than 2000 becomes 2.
int ApkInfo::getSourceId() {
  return java::call<int>("com/component/impl/ApkInfo", "getSourceId", "()I") == 2000 ? 2000 : 2;
}

void PushHelper::pushRegster(const std::string& openId, const std::string& tags) {
  java::call("com/component/impl/PushHelper", "pushRegister", "(Ljava/lang/String;Ljava/lang/String;)V", openId, tags);
}

bool OpenBrowser::isWebAddress(const std::string& address) {
  return address.starts_with("http://") || address.starts_with("https://");
}
void OpenBrowser::openUrl(const std::string& address) {
  if (!isWebAddress(address) && !address.starts_with("market://")) return;
  java::instance("com/component/impl/WebViewCtrl").call("browserOpenURL", "(Ljava/lang/String;)V", address);
}

void Clipboard::setClipboard(const std::string& text) {
  java::call("com/component/impl/Clipboard", "setClipboard", "(Ljava/lang/String;)V", text);
}
std::string Clipboard::getClipboard() {
  return java::call<std::string>("com/component/impl/Clipboard", "getClipboard", "()Ljava/lang/String;");
}

namespace {
java::Object video() { return java::instance("com/component/impl/VideoViewCtrl"); }
} // namespace

void CtrlVideoView::play(const std::string& path) { video().call("play", "(Ljava/lang/String;Z)V", path, true); }
void CtrlVideoView::setSkip(bool skippable) { video().call("setSkipable", "(Z)V", skippable); }
// No answer from Java counts as finished, so a failed call does not hold up whoever waits for the
// end.
bool CtrlVideoView::finished() { return video().call<std::optional<bool>>("finished", "()Z").value_or(true); }

WebViewDelegate* WebViewDelegate::GetInstance() {
  static WebViewDelegate instance;
  return &instance;
}

void WebViewDelegate::finished() {
  // The receiver is taken out before it is told: clearing it afterwards would wipe out a
  // registration made inside the callback.
  if (auto* receiver = std::exchange(receiver_, nullptr)) receiver->webViewDidFinishLoad();
}

bool WebViewDelegate::mayLoad(const std::string& address) {
  auto* receiver = std::exchange(receiver_, nullptr);
  return !receiver || receiver->webViewShouldStartLoadWithURL(address);
}
