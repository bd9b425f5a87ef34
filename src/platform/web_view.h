#pragma once
// A web page above the game. While it is on stage no alerts open and the chat is hidden, since the page would cover them. Links that begin
// with "openurloutside://" open in the browser.
#include "engine/scene/node.h"
#include "platform/components.h"

class LWebViewLayer : public eng::Node, private IWebViewCallBack {
public:
  ~LWebViewLayer() override { removeWebView(); }
  void setDelegate(IWebViewCallBack* delegate) { delegate_.add(delegate); } // hears of the page's loading
  void openWebView(const std::string& address);                             // at its usual place
  void removeWebView();
  void setWebViewVisible(bool visible) { page_.setVisible(visible); }
  void setPos(float x, float y);     // in points of a 640 points wide screen
  void setPosX(float x);             // and at the lower edge
  void setWebSize(float w, float h); // in units of a 320 points wide screen
  static bool isOnStage() { return onStage_ > 0; }
  void onEnter() override;
  void onExit() override;

private:
  void webViewDidFinishLoad() override;
  bool webViewShouldStartLoadWithURL(const std::string& address) override;
  eng::Listeners<IWebViewCallBack, 1> delegate_;
  CtrlWebView page_;
  static inline int onStage_ = 0;
};
