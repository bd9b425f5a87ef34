/*
 * Shows the screens that rest on the phone's services and checks them from two sides: what their
 * delegates hear, and what the rig logged, opened or drew. Screens adds its node to the rig's
 * scene with show(), then the test acts on it and lets frames pass, since logins, page loads and
 * the end of a movie come later than the call that starts them. The alert controller and the
 * platform service are shared by the process, so the fixtures drop them after each test.
 */
#include "data/accounts.h"
#include "engine/scene/stage.h"
#include "platform/guest_binding.h"
#include "platform/movie_player.h"
#include "platform/phone.h"
#include "platform/wake_up.h"
#include "platform/web_view.h"
#include "support/layout.h"
#include "ui/alerts.h"

using testing::Contains;
using testing::ElementsAre;

namespace {

class Screens : public Phone {
protected:
  Screens() { CCPDefine::unitIdentifier(); }
  // Runs before the destructor of Phone, so the alerts go while the platform service and the rig
  // still exist.
  ~Screens() override { Single<LAlertViewController>::clean(); }
  // The log is cleared only after a frame, so that what the node logs while it appears stays out
  // of the comparisons.
  template <class T> T* show() {
    auto* node = put(rig.scene(), eng::make<T>());
    rig.step();
    rig.log.clear();
    return node;
  }
};

TEST_F(Screens, AsksWhoComesFromAnotherAccount) {
  // The platform is compared before the id: a login on 1 woken from 3 gives W-017 though both ids
  // are "a". On the same platform only another id raises a question, and with platform 0, nobody
  // logged in, there is none.
  const struct {
    int platform;
    const char* id;
    int from;
    const char* fromId;
    const char* question;
  } cases[] = {{1, "a", 1, "b", "W-015"}, {3, "a", 3, "b", "W-016"}, {1, "a", 3, "a", "W-017"},
               {3, "a", 1, "a", "W-018"}, {1, "a", 1, "a", ""},      {3, "a", 3, "a", ""},
               {0, "", 1, "a", ""}};
  for (auto& [platform, id, from, fromId, question] : cases) {
    const LoginRet login{.flag = 0, .platform = platform, .openId = id, .tokens = {}};
    const WakeUpRet wakeUp{.flag = 0, .platform = from, .openId = fromId, .mediaTag = {}, .extras = {}};
    EXPECT_EQ(TWakeUpNotifyDelegate::question(login, wakeUp), question) << platform << id << from << fromId;
  }
}

TEST_F(Screens, ForgetsTheAccountForAnother) {
  struct Screen : TWakeUpNotifyDelegate {
    using TWakeUpNotifyDelegate::OnWakeUpEnter;
    int cleared = 0;
    bool loggedIn = false;
    void otherLogic() override { cleared++; }
    void OnLoginNotify(const LoginRet&) override { loggedIn = true; }
  };
  auto* screen = show<Screen>();
  auto* service = VJPlatformService::sharedVJPlatformService();
  const WakeUpRet wakeUp{.flag = 0, .platform = FacebookPlatform, .openId = "b", .mediaTag = {}, .extras = {}};
  VJ::VJPlatform::GetInstance()->notifyWakeUpObserver(wakeUp);
  rig.step();
  EXPECT_EQ(screen->cleared, 0); // nobody is logged in
  // The result comes in a later frame, and the second wake-up must not be sent before it, or it
  // would count as one without a login.
  service->login(PublisherPlatform);
  ASSERT_TRUE(soon([&] { return screen->loggedIn; }));
  VJ::VJPlatform::GetInstance()->notifyWakeUpObserver(wakeUp);
  rig.step();
  EXPECT_EQ(screen->cleared, 1);
  EXPECT_EQ(GAlertView::open(), 1);

  auto account = eng::make<WAccountData>();
  account->setGUID("1&a&token");
  account->setPassword("secret");
  account->saveDataWithArray();
  screen->OnWakeUpEnter();
  // A second object, so that the values can't be those set on the first one above; "0" and "-1"
  // stand for an account that was forgotten.
  account = eng::make<WAccountData>();
  EXPECT_EQ(account->getGUID(), "0");
  EXPECT_EQ(account->getPassword(), "-1");
  EXPECT_FALSE(service->logged());
}

TEST_F(Screens, PlaysMovies) {
  struct Host : YMovePlayerDelegate {
    std::string heard;
    void movieStartsPlaying() override { heard += "starts "; }
    void moviePlaybackFinished() override { heard += "ends "; }
  } host;
  auto* player = show<YMoviePlayer>();
  player->setDelegate(&host);
  player->setSkip(true);
  player->playVideo("start.mp4");
  EXPECT_THAT(rig.log, ElementsAre("movie skippable false", "movie start.mp4"));
  EXPECT_EQ(host.heard, "starts ");
  // 60 frames of 1/60 make one second. The start was heard within playVideo, but the end is
  // noticed only as frames pass.
  rig.step(1. / 60, 60);
  EXPECT_EQ(host.heard, "starts ends ");
}

TEST_F(Screens, ShowsPages) {
  struct Host : IWebViewCallBack {
    std::vector<std::string> heard;
    void webViewDidFinishLoad() override { heard.push_back("loaded"); }
    bool webViewShouldStartLoadWithURL(const std::string& address) override {
      heard.push_back(address);
      return address != "http://refused";
    }
  } host;
  auto* page = show<LWebViewLayer>();
  page->setDelegate(&host);
  EXPECT_TRUE(LAlertViewController::shareAlertViewController()->getLockState());
  for (auto address : {"http://refused", "openurloutside://b/c", "http://localhost:1/a"}) page->openWebView(address);
  // Three entries from three addresses: the refused one is asked about but not loaded, the one for
  // outside goes to the browser without a question, and the last is asked about and then loaded.
  EXPECT_TRUE(soon([&] { return host.heard.size() == 3; }));
  EXPECT_THAT(host.heard, ElementsAre("http://refused", "http://localhost:1/a", "loaded"));
  EXPECT_THAT(rig.opened, ElementsAre("http://b/c"));
  EXPECT_THAT(rig.log, Contains("page at 40, 206"));
  EXPECT_THAT(rig.log, Contains("page 554 x 540"));
  auto alert = GAlertView::create("T-009", {}); // the page would cover it
  EXPECT_EQ(rig.log.back(), "page visible false");
  alert->remove();
  EXPECT_EQ(rig.log.back(), "page visible true");
  {
    // There is one page on the phone, and the layer that opened it last owns it. From here on the
    // older layer may move, resize or go without touching it.
    auto next = eng::make<LWebViewLayer>();
    next->openWebView("http://e");
    rig.log.clear();
    page->setPos(1, 2);
    page->setWebSize(3, 4);
    page->remove();
    EXPECT_THAT(rig.log, ElementsAre()); // the page is the other's
  }
  // The end of the block destroyed next, and as the owner it took the page with it.
  EXPECT_THAT(rig.log, ElementsAre("page removed"));
  EXPECT_EQ(WebViewDelegate::GetInstance()->GetDelegate(), nullptr);
  EXPECT_FALSE(LAlertViewController::shareAlertViewController()->getLockState());
}

TEST_F(Screens, DrawPagesWhoseLinksCanBeTapped) {
  auto* page = show<LWebViewLayer>();
  page->openWebView("file:///android_asset/tessaly_user_agreement.htm");
  EXPECT_TRUE(soon([&] { return rig.shown("Your account"); }));
  page->openWebView("http://localhost:1/a"); // nobody is there
  ASSERT_TRUE(soon([&] { return rig.shown("try again"); }));
  // Without this the line of the first load would satisfy the check, even if the tap did nothing.
  rig.log.clear();
  rig.tap("try again");
  EXPECT_THAT(rig.log, Contains("page http://localhost:1/a"));
  page->remove();
  EXPECT_FALSE(rig.shown("try again"));
}

TEST_F(Screens, LinksGuests) {
  auto* guest = VJGuestBinding::shareBinding();
  const int before = rig.scene()->count();
  guest->createServeceSelect();
  guest->createServeceSelect();
  EXPECT_EQ(rig.scene()->count(), before + 1);
  guest->guestServiceSelectClose();
  EXPECT_EQ(rig.scene()->count(), before);

  // Both pairs for "a" are kept and the older one counts: "1" comes first, and "4" only once
  // cleanCoupleIDs has dropped it. An old id with & in it is not kept, so "b" has none.
  for (auto [id, old] : {std::pair("a", "1"), {"b", "2&3"}, {"a", "4"}, {"c", "5"}})
    VJGuestBinding::setCoupleIDs(id, old);
  EXPECT_EQ(VJGuestBinding::getOldOpenID("a"), "1");
  EXPECT_EQ(VJGuestBinding::getOldOpenID("b"), std::nullopt);
  VJGuestBinding::cleanCoupleIDs("a");
  EXPECT_EQ(VJGuestBinding::getOldOpenID("a"), "4");
  EXPECT_EQ(VJGuestBinding::getOldOpenID("c"), "5");
  // The id is the part between the two & signs; a text without them gives an empty id.
  EXPECT_EQ(VJGuestBinding::getOpenID("3&777&token"), "777");
  EXPECT_EQ(VJGuestBinding::getOpenID("0"), "");
}
} // namespace
