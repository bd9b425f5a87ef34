/*
 * Drives the bridge to the phone's SDK from both ends. Calls into the services are checked by the
 * lines they leave in the rig's log, and results by what a Hearer is told. Results wait in the
 * platform object and go out one a frame on the thread that runs the frames, so a test has to let
 * frames pass before it looks. The services, the network manager and the Java machine are shared
 * by the process, and tests that change the latter two put them back at their end.
 */
#include "engine/app/app.h"
#include "engine/draw/canvas.h"
#include "network/manager.h"
#include "platform/components.h"
#include "platform/device_information.h"
#include "platform/pay_service.h"
#include "platform/phone.h"
#include "platform/push.h"
#include "platform/tracking.h"
#include "player/coins.h"
#include "player/levels.h"

using testing::ElementsAre;

namespace {
using Texts = std::vector<std::string>;

// Looked up on each call, because the fixture purges the instance after every test and a kept
// pointer would go stale.
VJPlatformService* service() { return VJPlatformService::sharedVJPlatformService(); }

// Listens to both services for as long as it lives and turns each result into one line of text, so
// that a test can compare kind, content and order at once. Registering may also bring results that
// came in before, with the next frames.
struct Hearer : VJPlatformDelegate, IAPPayServiceDelegate {
  Texts heard;
  std::thread::id thread;
  // Does nothing by default rather than being empty, as calling an empty std::function throws.
  std::function<void()> meanwhile = [] {};
  Hearer() {
    service()->registerDelegate(this);
    VJPayService::sharedVJPayService()->registerDelegate(this);
  }
  ~Hearer() override {
    service()->unregisterDelegate(this);
    VJPayService::sharedVJPayService()->unregisterDelegate(this);
  }
  // The line is stored before meanwhile runs, so that whatever meanwhile does to the list of
  // delegates can't lose it.
  void hear(std::string what) {
    heard.push_back(std::move(what));
    thread = std::this_thread::get_id();
    meanwhile();
  }
  void OnLoginNotify(const LoginRet& r) override {
    hear(eng::fmt("login %d %s %d", r.platform, r.openId, r.tokens.size()));
  }
  void OnShareNotify(const ShareRet& r) override { hear(eng::fmt("share %d %s", r.flag, r.desc)); }
  void OnShareCallback(const ShareRet& r) override { hear(eng::fmt("shared %d %s", r.flag, r.desc)); }
  void OnWakeUpNotify(const WakeUpRet& r) override {
    // at() throws when there are no extras, so a wake-up sent while a Hearer listens needs at
    // least one pair.
    hear(eng::fmt("wake-up %s %s=%s", r.openId, r.extras.at(0).key, r.extras[0].value));
  }
  void OnFeedbackNotify(const VJCallbackFlag& r) override { hear(eng::fmt("feedback %d %s", r.flag, r.desc)); }
  void OnFBInfoNotify(const FacebookInfo& r) override { hear(eng::fmt("profile %s %s", r.userId, r.userName)); }
  void OnPurchaseNotify(const PurchaseRet& r) override { hear(eng::fmt("purchase %s %d", r.name, r.appPoints)); }
};

class Sdk : public Phone {
protected:
  // The same as a Java thread does, with a result whose fields are 0 and null.
  static void report(const char* operation, const char* result,
                     const char* type = "com/tindle/sdk/ndk/VJPlatformSupport") {
    // The Java methods take a plain Object, so one signature serves for every class of result.
    java::call(type, operation, "(Ljava/lang/Object;)V", java::make(result));
  }
};

TEST_F(Sdk, LogsInAndOut) {
  EXPECT_FALSE(service()->logged());
  EXPECT_EQ(service()->getGUID(), "0&&");
  Hearer hearer;
  service()->login(FacebookPlatform);
  ASSERT_TRUE(soon([&] { return !hearer.heard.empty(); }));
  EXPECT_THAT(hearer.heard, ElementsAre("login 3 desktop-friend 1"));
  // The answer starts in Java, but delegates must be called on the thread that runs the frames,
  // where they may touch the scene.
  EXPECT_EQ(hearer.thread, std::this_thread::get_id());

  // A copy, since refreshToken replaces the stored token and the test compares the two.
  const std::string token = service()->getLoginRet().tokens.at(0).value;
  EXPECT_TRUE(service()->logged());
  // Platform, id and token, joined by &. With nobody logged in this is 0 and two empty parts,
  // hence "0&&" above.
  EXPECT_EQ(service()->getGUID(), "3&desktop-friend&" + token);
  // The token must not appear in the log in any line, whatever else is written about the login.
  for (auto& line : rig.log) EXPECT_EQ(line.find(token), line.npos) << line;

  service()->refreshToken();
  ASSERT_TRUE(soon([&] { return hearer.heard.size() == 2; }));
  EXPECT_NE(service()->getLoginRet().tokens.at(0).value, token);
  EXPECT_TRUE(service()->logout());
  EXPECT_FALSE(service()->logged());
}

TEST_F(Sdk, KeepsResultsUntilSomebodyHears) {
  const auto sdk = VJ::VJPlatform::GetInstance();
  // One login result is kept at a time, so "new" replaces "old". A wake-up is kept as well, but a
  // share result with nobody registered is dropped.
  sdk->setLoginRet({.flag = 0, .platform = 1, .openId = "old", .tokens = {}});
  sdk->setLoginRet({.flag = 0, .platform = 1, .openId = "new", .tokens = {}});
  sdk->notifyShareObserver({.platform = 1, .flag = 0, .desc = "lost"});
  sdk->notifyWakeUpObserver({.flag = 0, .platform = 1, .openId = "friend", .mediaTag = {}, .extras = {{"a", "b"}}});
  Hearer hearer;
  rig.step(); // one a frame
  // The wake-up goes first although the login was set before it; the order is fixed by kind, not
  // by arrival.
  EXPECT_THAT(hearer.heard, ElementsAre("wake-up friend a=b"));
  rig.step();
  EXPECT_THAT(hearer.heard, ElementsAre("wake-up friend a=b", "login 1 new 0"));
  rig.step();
  EXPECT_EQ(hearer.heard.size(), 2u);
}

TEST_F(Sdk, TellsWhoIsRegistered) {
  Hearer first, second;
  std::optional<Hearer> late;
  // Runs while "a" is being handed out. second is unregistered before its turn and must not hear
  // even "a"; late joins in the middle of the round and hears only from "b" on. At "b" this runs
  // again, so unregistering somebody who is already gone has to be harmless, as it is once more in
  // the destructor of second.
  first.meanwhile = [&] {
    service()->unregisterDelegate(&second);
    if (!late) late.emplace();
  };
  for (auto text : {"a", "b"})
    VJ::VJPlatform::GetInstance()->notifyShareCallback({.platform = 1, .flag = 1, .desc = text});
  // Two results need two frames; the third would show a result that was handed out twice.
  rig.step(1. / 60, 3);
  EXPECT_THAT(first.heard, ElementsAre("shared 1 a", "shared 1 b"));
  EXPECT_THAT(second.heard, ElementsAre());
  EXPECT_THAT(late->heard, ElementsAre("shared 1 b"));
}

TEST_F(Sdk, ReadsEveryKindOfResult) {
  Hearer hearer;
  // Empty Java results stand for the worst an SDK may send: null texts must arrive as empty ones,
  // which is why "login 0  0" has two spaces with no id between them.
  report("OnLoginNotify", "com/tindle/sdk/ndk/LoginRet");
  report("OnShareNotify", "com/tindle/sdk/ndk/ShareRet");
  report("OnShareCallback", "com/tindle/sdk/ndk/ShareRet");
  report("OnWakeupNotify", "com/tindle/sdk/ndk/WakeUpRet");
  report("OnPurchaseNotify", "com/morvel/pay/android/ndk/PurchaseRet",
         "com/morvel/pay/android/ndk/VJPayPlatformSupport");
  VJ::VJPlatform::GetInstance()->VJFeedback("Hello");
  VJ::VJPlatform::GetInstance()->VJRequestFacebookInfo();
  ASSERT_TRUE(soon([&] { return hearer.heard.size() == 7; }));
  EXPECT_THAT(hearer.heard, ElementsAre("login 0  0", "share 0 ", "shared 0 ", "wake-up  from_open_id=", "purchase  0",
                                        "feedback 0 ", "profile desktop-friend Friend"));
}

TEST_F(Sdk, Shares) {
  const eng::Pixels picture{2, 2, std::vector<uint8_t>(16, 255)};
  // The log gives the size of the encoded picture, which depends on the encoder, so it is worked
  // out here instead of written down. The picture has 2 x 2 pixels of 4 bytes, 16 in all.
  const auto bytes = std::to_string(eng::encodePicture(picture, ".jpg").size());
  // The order of the rows matters. The last two reported fields are the numbers given to the
  // share, and a call without numbers reports those of the one before: the invitation sends 2 and
  // 7 from the shareFacebook above it. In shareViaServer the 5 reaches the phone only together
  // with an address; without one it becomes 1.
  const struct {
    std::function<void()> share;
    std::string heard;
    Texts reported; // to the game server
  } cases[] = {
      {[&] { service()->sharePhotoChat(picture, 1, 6); },
       "picture to 0 MSG_SHARE_RAFFLE_SINGLE_CARD|" + bytes,
       {"0", "1", "1", "6"}},
      {[&] { service()->sharePhotoMurmur(picture, 1, 12); },
       "picture to 1 MSG_SHARE_BATTLE_SCORE|" + bytes,
       {"0", "1", "1", "12"}},
      {[&] { service()->shareFacebook(picture, 2, 7); },
       "picture MSG_SHARE_FRIEND_INVITE|" + bytes,
       {"0", "1", "2", "7"}},
      {[] { service()->shareFacebookInvite("Join"); }, "invitation Come and Play With Me!|Join", {"1", "1", "2", "7"}},
      {[] { service()->shareNormal("I won", 1, 1); }, "text Come and Play With Me!|I won|tag|0", {"1", "1", "1", "1"}},
      {[] { service()->shareViaServer("ann", "Hi", "http://a", 5); },
       "message ann|Come and Play With Me!|Hi|null|5|null|0",
       {"1", "1", "1", "1"}},
      {[] { service()->shareViaServer("ann", "Hi", {}, 5); },
       "message ann|Come and Play With Me!|Hi|null|1|null|0",
       {"1", "1", "1", "1"}},
      {[] { service()->shareLintoFacebook("Me", "Won", "http://a", {}); },
       "link Me|Come and Play With Me!|Won|http://a|null",
       {"0", "1", "1", "1"}},
  };
  struct Server : eng::Object { // nobody answers, and the request comes back
    Texts reported;
    void protocolCallback151(bool, const Fields& fields) { reported = fields.texts(); }
  };
  auto server = eng::make<Server>();
  // The hooks that would show something do nothing here, while facts stays the real one, as
  // requests describe the device.
  YNetManager::hooks = {
      .busy = [](bool) {}, .alert = [](const NetAlert&) {}, .startScreen = [] {}, .facts = deviceInformation};
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(server.get(),
                                                                    {{151, &Server::protocolCallback151}});
  // Both records are emptied before each share, or soon() would be content with the report of the
  // row before.
  for (auto& [share, heard, reported] : cases) {
    rig.log.clear();
    server->reported.clear();
    share();
    EXPECT_THAT(rig.log, testing::Contains("shares " + heard));
    EXPECT_TRUE(soon([&] { return !server->reported.empty(); })) << heard;
    EXPECT_EQ(server->reported, reported) << heard;
  }
  // The manager still points at server, which ends with this test, and the hooks are static; both
  // would reach into the next test.
  YNetManager::cleanYNetManager();
  YNetManager::hooks = {};
}

TEST_F(Sdk, Buys) {
  Hearer hearer;
  auto* payments = VJPayService::sharedVJPayService();
  payments->ProcessPayment(12, "3"); // for nobody
  service()->login(PublisherPlatform);
  ASSERT_TRUE(soon([&] { return hearer.heard.size() == 1; }));
  rig.log.clear();
  payments->ProcessPayment(12, "3");
  // Role and server are the two arguments, 12 and "3"; the player's id and the platform come from
  // the login, which is why the call before it had nobody to pay for.
  EXPECT_THAT(rig.log, ElementsAre("pays for desktop-player th_TH Diamonds 4658 {serverId=3, roleId=12, platform=1}"));
  ASSERT_TRUE(soon([&] { return hearer.heard.size() == 2; }));
  EXPECT_EQ(hearer.heard.back(), "purchase Diamonds 60");
}

TEST_F(Sdk, KnowsThePhone) {
  const ClientFacts facts = deviceInformation();
  EXPECT_EQ(facts.source, 2000);
  EXPECT_EQ(facts.device, "Desktop");
  EXPECT_EQ(facts.provider, "0"); // a desktop has none
  OpenBrowser::openUrl("http://example.com/ü");
  EXPECT_THAT(rig.opened, ElementsAre("http://example.com/ü"));

  struct : eng::Platform {
    std::string text;
    void setClipboard(std::string_view copied) override { text = copied; }
    std::string clipboard() override { return text; }
  } desk;
  // Takes the place of the rig's platform, so that the text can be seen where it arrives after its
  // way through Java, and read back the same way. 😀 needs two UTF-16 units there and shows whether
  // they stay together.
  eng::setPlatform(&desk);
  Clipboard::setClipboard("公 😀");
  EXPECT_EQ(desk.text, "公 😀");
  EXPECT_EQ(Clipboard::getClipboard(), "公 😀");
}

TEST_F(Sdk, AsksForTheRest) {
  auto* sdk = VJ::VJPlatform::GetInstance();
  EXPECT_EQ(sdk->VJGetSDKVersion(), "1.0");
  EXPECT_EQ(sdk->VJPlatformInstalledVersion(FacebookPlatform), "1.0");
  EXPECT_TRUE(sdk->VJIsLoginForPlatformAvailable(PublisherPlatform));
  EXPECT_FALSE(sdk->VJIsPlatformInstalled(2));
  sdk->VJEnableDebugLog();
  sdk->VJLaunchStore(2);
  sdk->VJSetEnvironment(2);
  sdk->VJSendLinkToSession(1, "a", "b", "c", "d", "e", {});
  AppsFlyManager::setCurrenyCode(7);
  AppsFlyManager::setCustomerUserID("ann");
  // The comparison is exact, so the questions above and VJEnableDebugLog must log nothing.
  // VJSetEnvironment leaves two lines, one for the platform and one for payments, and its 2
  // arrives as 0.
  EXPECT_THAT(rig.log, ElementsAre("store 2", "environment 0", "payment environment 0",
                                   "shares link to 1 a|b|c|d|e|null", "currency 7", "customer ann"));
}

TEST_F(Sdk, GoesOnWithoutJava) {
  // Kept to be put back at the end, because the process has only this one machine and later tests
  // need it. Hence EXPECT throughout: a failed ASSERT would leave the test before that line.
  auto* machine = java::setMachine(nullptr);
  const ClientFacts facts = deviceInformation();
  EXPECT_THAT((Texts{facts.system, facts.device, facts.provider, facts.network, facts.processor, facts.memory}),
              testing::Each("0"));
  EXPECT_EQ(facts.source, 2);
  Hearer hearer; // whose screen waits for a result
  service()->login(PublisherPlatform);
  service()->refreshToken();
  // One frame for each of the two results. Login and refresh must both answer even now, with
  // platform 0, no id and no tokens, so that a waiting screen goes on.
  rig.step(1. / 60, 2);
  EXPECT_THAT(hearer.heard, ElementsAre("login 0  0", "login 0  0"));
  EXPECT_FALSE(service()->logged());
  EXPECT_EQ(service()->getGUID(), "0&&");
  CtrlVideoView::play("start.mp4");
  EXPECT_TRUE(CtrlVideoView::finished()); // or the game would wait for ever
  Clipboard::setClipboard("a");
  EXPECT_EQ(Clipboard::getClipboard(), "");
  CtrlWebView().open("http://a");
  java::setMachine(machine);
}

TEST_F(Sdk, TellsOthersAboutThePlayer) {
  AppsFlyManager::addTrackEvent("Buy_Vigour", "5");
  AppsFlyManager::addTrackEvent("Shop_Recharge");
  EXPECT_THAT(rig.log, ElementsAre("event Buy_Vigour 5", "event Shop_Recharge null"));

  // Values on the edge of a range show to which side it belongs. Gold is counted in millions: 4 is
  // still in 1m-5m, 5 starts 5m-10m and 10 is already >10m. Levels go in tens up to 149 and share
  // one range from 150.
  const struct {
    std::string tag;
    std::vector<std::pair<int, std::string>> ranges;
  } cases[] = {
      {"level", {{9, "1-9"}, {10, "10-19"}, {149, "140-149"}, {150, ">=150"}}},
      {"normal_stage", {{100401, "1-4"}, {100501, "5-9"}, {101204, "10-14"}}},
      {"challenge_stage", {{200100, "0"}, {200301, "1-4"}}},
      {"gold", {{0, "<1m"}, {4, "1m-5m"}, {5, "5m-10m"}, {10, ">10m"}}},
      {"diamond_balance", {{18, "<19"}, {149, "19-149"}, {150, ">149"}}},
      {"purple_card", {{5, "5"}, {6, ">5"}}},
      {"vip_level", {{0, "0"}}},
  };
  for (auto& [tag, ranges] : cases)
    for (auto& [value, range] : ranges) {
      // A new manager for each value, so that tags from earlier rows don't join the line.
      MorvelPushManager push;
      push.setTag(tag, value);
      rig.log.clear();
      // Without an open id nothing is sent; the single line expected below is that of the second
      // call.
      push.sendPushRegister(); // nobody yet
      push.setOpenID("ann");
      push.sendPushRegister();
      EXPECT_THAT(rig.log, ElementsAre("push ann " + tag + ":" + range));
    }

  KExpLevelSystem::shareKExpLevelSystem()->setLevel(37);
  // More than 32 bits hold: cut down to an int it would be -884,901,888, which is far from >10m.
  KCoinSystem::shareKCoinSystem()->setCoin(12'000'000'000);
  MorvelPushManager push;
  push.setOpenID("ann");
  rig.log.clear();
  push.sendPushRegister();
  // No setTag was called on this manager, so both tags come from the level and the coins set
  // above: 37 falls in 30-39.
  EXPECT_THAT(rig.log, ElementsAre("push ann gold:>10m,level:30-39"));
}
} // namespace
