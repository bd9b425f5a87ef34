#pragma once
// What the app's Java components do for the game.
#include "platform/java.h"

namespace ApkInfo {
int getSourceId(); // the shop that the app came from: 2, or 2000 without a shop
}
namespace PushHelper {
void pushRegster(const std::string& openId, const std::string& tags);
}
namespace OpenBrowser {
bool isWebAddress(const std::string& address);
void openUrl(const std::string& address); // of the web, or of a shop on the phone; others are refused
} // namespace OpenBrowser
namespace Clipboard {
void setClipboard(const std::string& text);
std::string getClipboard();
} // namespace Clipboard

namespace CtrlVideoView {
void play(const std::string& path);
void setSkip(bool skippable);
bool finished(); // also when there is nothing that plays
} // namespace CtrlVideoView

// A web page above the game. Lengths are pixels of the screen.
class CtrlWebView {
public:
  void open(const std::string& address) const { view_.call("openWebView", "(Ljava/lang/String;)V", address); }
  void remove() const { view_.call("removeWebView", "()V"); }
  void setPos(int x, int y) const { view_.call("setWebViewPos", "(II)V", x, y); }
  void setPosX(int x) const { view_.call("setWebViewPosX", "(I)V", x); }
  void setSize(int w, int h) const { view_.call("setWebViewSize", "(II)V", w, h); }
  void setVisible(bool visible) const { view_.call("setVisible", "(Z)V", visible); }

private:
  java::Object view_ = java::instance("com/component/impl/WebViewCtrl");
};

class IWebViewCallBack {
public:
  virtual ~IWebViewCallBack() = default;
  virtual void webViewDidFinishLoad() {}
  virtual bool webViewShouldStartLoadWithURL(const std::string&) { return true; }
};

// Who hears of the web page: one receiver, for one callback. To hear more it registers again, also inside the callback.
class WebViewDelegate {
public:
  static WebViewDelegate* GetInstance();
  void SetDelegate(IWebViewCallBack* receiver) { receiver_ = receiver; }
  IWebViewCallBack* GetDelegate() const { return receiver_; }

  void finished();
  bool mayLoad(const std::string& address);

private:
  IWebViewCallBack* receiver_ = nullptr;
};
