#pragma once
// A web page above the game, which covers whatever lies there. While it is on stage the chat is hidden and no network
// alerts open; other alerts hide the page until they are closed, and so do hints. Links that begin with
// "openurloutside://" open in the browser.
#include "engine/scene/node.h"
#include "platform/components.h"

class LWebViewLayer : public eng::Node, private IWebViewCallBack {
public:
  LWebViewLayer();
  ~LWebViewLayer() override { removeWebView(); }
  void setDelegate(eng::Listener<IWebViewCallBack> delegate) { delegate_.set(delegate); } // hears of the page's loading
  void openWebView(const std::string& address);                                           // at its usual place
  void removeWebView();
  // There is one page at most, and it may be another layer's by now.
  bool isOpen() const { return WebViewDelegate::GetInstance()->GetDelegate() == this; }
  void setWebViewVisible(bool visible);
  void setPos(float x, float y);     // in points of a 640 points wide screen
  void setPosX(float x);             // and at the lower edge
  void setWebSize(float w, float h); // in units of a 320 points wide screen
  static bool isOnStage() { return onStage_ > 0; }
  void onEnter() override;
  void onExit() override;

private:
  void show();
  void webViewDidFinishLoad() override;
  bool webViewShouldStartLoadWithURL(const std::string& address) override;
  eng::Listeners<IWebViewCallBack, 1> delegate_;
  CtrlWebView page_;
  bool visible_ = true;
  static inline int onStage_ = 0;
};
