/*
 * Shows a web page inside a drawn frame, either as an agreement with two buttons or as a notice
 * with a close button. The agreement stays hidden and claims no touches until the web view reports
 * its page as loaded, while the notice shows its frame at once. Agreeing stores a record before
 * the layer goes; disagreeing just removes the layer.
 */
#include "login/web_pages.h"

#include "data/accounts.h"
#include "support/layout.h"
#include "ui/buttons.h"

using namespace eng;

WUserAgreement::WUserAgreement() : Modal(-128) {
  auto* box = put(this, picture("other/card_upgrade_evolve_background_box.png"), {.at = middle()});
  put(box, picture("title_userAgreement.png"), {.at = DP(160, 328), .z = 1});
  auto* strip = put(box, slice("bg_title_second.png", DS(190, 23)), {.at = DP(160, 291)});
  put(strip, picture("user_agreement.png"), {.at = strip->middle()});
  // The anchor decides which edge of the button x stands for, 0 the left and 1 the right, so both
  // buttons keep D(30) from their side of the box.
  const auto button = [&](const char* caption, float x, float anchor, Call<void()> tapped) {
    put(box, captioned(caption, DS(90, 39), tapped), {.at = {x, D(30)}, .anchor = {anchor, 0}});
  };
  button("btn_agree_normal.png", D(30), 0, {this, &WUserAgreement::agree});
  button("btn_disagree_normal.png", box->size().w - D(30), 1, {this, &Node::remove});
  setVisible(false); // until there is something to read

  auto* page = put(this, make<LWebViewLayer>());
  // Must come before the page opens: the layer becomes visible only through
  // webViewDidFinishLoad().
  page->setDelegate(this);
  page->openWebView("file:///android_asset/tessaly_user_agreement.htm");
  page->setPos(40, 270);
  page->setWebSize(277, 209);
}

void WUserAgreement::agree() {
  auto record = make<WAgreementData>();
  record->setDataIndentifier(1);
  record->saveDataWithArray();
  remove();
}

// The frame is there before the page, so that a page which never comes can be closed.
YNoticeView::YNoticeView(const std::string& address) : Modal(-129) {
  put(this, picture("other/card_upgrade_evolve_background_box.png"), {.at = middle()});
  put(this, picture("title_notice.png"), {.at = CCPDefine::cCCPointMake(0, 155), .z = 1});
  put(this, picture("notice_ui/notice_button_bg.png"), {.at = CCPDefine::cCCPointMake(124, 156), .z = 2});
  auto* close =
      put(this, LButton::create("notice_ui/notice_close.png"), {.at = CCPDefine::cCCPointMake(125, 155), .z = 3});
  close->setTarget(this, &Node::remove);

  auto* page = put(this, make<LWebViewLayer>());
  page->openWebView(address);
  page->setPos(40, 206);
  page->setWebSize(277, 281);
}
