#pragma once
// Pages of the entrance that show a page of the web in a frame.
#include "platform/web_view.h"

// The entrance shows it once somebody calls its addAgreementLayer(); nobody does yet.
class WUserAgreement : public eng::Modal, public IWebViewCallBack {
public:
  WUserAgreement();
  void webViewDidFinishLoad() override { setVisible(true); }
  bool ccTouchBegan(const eng::Touch&) override { return visible(); }

private:
  void agree();
};

class YNoticeView : public eng::Modal {
public:
  explicit YNoticeView(const std::string& address);
};
