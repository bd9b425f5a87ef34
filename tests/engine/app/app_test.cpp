/*
 * Drives the application the way a phone does: start, touches, keys, background and return, with
 * an offscreen surface for the graphics. What the application and its scene hear goes into one
 * list, so the order between them is checked too. The second test replaces the platform to see
 * which addresses reach it.
 */
#include "engine/app/app.h"

#include "engine/app/rig.h"
#include "engine/core/clock.h"
#include "engine/draw/graphics.h"
#include "engine/io/notices.h"
#include "shell/offscreen.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

namespace {

using Words = std::vector<std::string>;

struct Phone : Platform {
  Words opened;
  void openAddress(std::string_view address) override { opened.emplace_back(address); }
};

struct Recorder : App {
  Words& heard;
  explicit Recorder(Words& heard) : heard(heard) {}
  void launched() override {
    heard.push_back("launched");
    stage().setDesign({320, 480});
  }
  void toBackground() override { heard.push_back("background"); }
  void toForeground() override { heard.push_back("foreground"); }
};

struct Screen : Offscreen {
  using Offscreen::Offscreen;
  // Runs before the base class goes, so the graphics are ended while their surface still exists.
  ~Screen() { graphics::ended(); }
};

struct Finger : Scene {
  Words& heard;
  explicit Finger(Words& heard) : heard(heard) {
    takeTouches();
    takeKeys(true);
    everyFrame(true);
  }
  void update(float) override { frames++; }
  bool ccTouchBegan(const Touch& touch) override {
    heard.push_back(fmt("began %d %d", touch.at.x, touch.at.y));
    return true;
  }
  void ccTouchCancelled(const Touch&) override { heard.push_back("cancelled"); }
  bool key(Key) override {
    heard.push_back("key");
    return true;
  }
  int frames = 0;
};

} // namespace

TEST(App, LivesAsThePhoneSays) {
  // Declared first and so destroyed last, after the rig and the scene that draw on it.
  Screen surface(640, 1160);
  ASSERT_TRUE(surface) << surface.error();
  Rig rig;
  Words heard;
  Recorder app(heard);
  start(640, 1160);
  EXPECT_EQ(stage().windowSize(), (Size{320, 480}));

  auto scene = make<Finger>(heard);
  stage().run(scene);
  stage().frame(1. / 60);
  // The 320 by 480 design is doubled to 640 by 960, which leaves bars of 100 above and below.
  // Touches count from the top, the design from the bottom, hence "began 0 480".
  touched(Stage::Phase::Down, 0, {0, 100}); // the upper left corner of the design area, below a bar
  pressed(Key::Back);
  stage().frame(1. / 60);
  // The finger is still down, so its touch is cancelled before the application hears of the
  // background.
  background();
  const int frames = scene->frames;
  stage().frame(1);
  EXPECT_EQ(scene->frames, frames) << "the loop stands still in the background";
  foreground();
  stage().frame(1. / 60);
  EXPECT_EQ(scene->frames, frames + 1);
  EXPECT_THAT(heard, ElementsAre("launched", "began 0 480", "key", "cancelled", "background", "foreground"));

  // A later start means new graphics, not a new application.
  heard.clear();
  // The notice is bound to the life of this object, which needs no other base.
  struct {
    Life life;
  } owner;
  notices::on(&owner, "event_come_to_foreground", [&] { heard.push_back("new graphics"); });
  start(640, 1160);
  EXPECT_THAT(heard, ElementsAre("new graphics"));
  EXPECT_NE(graphicsDevice(), "");
  stage().frame(1. / 60);
}

TEST(App, OpensOnlyAddressesOfTheWebAndOfShops) {
  Phone phone;
  setPlatform(&phone);
  // Keeps the refusals below out of the test output.
  setLog([](auto...) {});
  // The scheme may be in capitals, and the address is handed on unchanged.
  const Words good = {"http://example.org/a?b=c&d=$(e)", "HTTPS://example.org", "market://details?id=a.b"};
  for (auto& address : good) EXPECT_TRUE(openAddress(address));
  for (auto address :
       {"", "example.org", "file:///etc/passwd", "javascript:alert(1)", "httpx://a", "http://a b", "http://a\n--help"})
    EXPECT_FALSE(openAddress(address)) << address;
  setLog(nullptr);
  // The phone is a local, so the pointer to it must not outlast the test.
  setPlatform(nullptr);
  EXPECT_EQ(phone.opened, good);
}
