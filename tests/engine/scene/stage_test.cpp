/*
 * Drives the stage frame by frame and checks what happens when: the order of work inside a frame,
 * the moment at which scenes change, and the time that timers and actions are given. Calls such as
 * replace, end and post merely leave a request, and the next step carries it out, so the tests
 * look at the state both before and after a step. The rest covers pausing, the fit of a design to
 * the surface, objects left over, and the record of sounds and addresses.
 */
#include "engine/app/app.h"
#include "engine/app/rig.h"
#include "engine/io/sound.h"

#include <gmock/gmock.h>

namespace eng {
namespace {
using testing::ElementsAre;

// Notes the life of a scene in a story that must outlive it, as the destructor still writes to it.
struct Place : Scene {
  std::string name;
  std::vector<std::string>& story;
  Place(std::string name, std::vector<std::string>& story) : name(std::move(name)), story(story) {}
  ~Place() override { story.push_back("~" + name); }
  void onEnter() override {
    Scene::onEnter();
    story.push_back(name + " enters");
  }
  void onEnterTransitionDidFinish() override { story.push_back(name + " settled"); }
  void onExit() override {
    Scene::onExit();
    story.push_back(name + " exits");
  }
};

TEST(Stage, RunsAFrameInOrder) {
  struct Worker : Node {
    std::string& story;
    explicit Worker(std::string& story) : story(story) {}
    void update(float) override { story += "update "; }
    bool key(Key) override { return story += "key ", true; }
    bool ccTouchBegan(const Touch&) override { return story += "touch ", false; }
  };
  struct Late : Scene {
    std::string& story;
    explicit Late(std::string& story) : story(story) {}
    void onEnter() override { story += "scene "; }
  };
  struct Parked : Object {
    std::string& story;
    explicit Parked(std::string& story) : story(story) {}
    ~Parked() override { story += "parked "; }
  };
  std::string story;
  Rig rig;
  auto* worker = put(rig.scene(), make<Worker>(story));
  worker->takeTouches();
  worker->takeKeys(true);
  // The work is registered in an order unlike the expected one, so the story shows the order of
  // the frame and not that of the calls.
  worker->run([&] { story += "action "; });
  worker->after(0, [&] { story += "timer "; });
  worker->everyFrame(true);
  stage().touch(Stage::Phase::Down, 0, {});
  stage().key(Key::Back);
  post([&] { story += "posted "; });
  stage().replace(make<Late>(story));
  park(make<Parked>(story));
  rig.step();
  EXPECT_EQ(story, "posted touch key timer update action scene parked ");
}

TEST(Stage, ChangesScenesAtTheEndOfTheFrame) {
  std::vector<std::string> story;
  Rig rig;
  EXPECT_EQ(stage().running(), nullptr);
  auto first = make<Place>("first", story);
  // Kept as a bare pointer, since the reference itself moves to the stage. It is valid until the
  // scene is replaced.
  Scene* kept = first.get();
  stage().run(std::move(first));
  EXPECT_EQ(stage().running(), nullptr);
  rig.step();
  EXPECT_EQ(stage().running(), kept);
  EXPECT_THAT(story, ElementsAre("first enters", "first settled"));

  story.clear();
  kept->after(0, [&] {
    stage().replace(make<Place>("never", story));
    // The later request displaces the earlier one, whose scene dies without having entered. Until
    // the frame ends the old scene is still the running one.
    stage().replace(make<Place>("second", story), 1);
    EXPECT_EQ(stage().running(), kept);
  });
  rig.step();
  // Even with a fade of one second the old scene is gone before the new one enters.
  EXPECT_THAT(story, ElementsAre("~never", "first exits", "~first", "second enters"));

  story.clear();
  struct Touched : Node {
    int touches = 0;
    bool ccTouchBegan(const Touch&) override { return ++touches, false; }
  };
  auto* touched = put(stage().running(), make<Touched>());
  touched->takeTouches();
  // Two frames of 0.4 s stay within the fade, and touches do not reach the new scene. The third
  // passes the full second, the scene settles, and the next tap arrives.
  rig.step(0.4, 2);
  rig.tap(Vec{});
  EXPECT_TRUE(story.empty());
  EXPECT_EQ(touched->touches, 0);
  rig.step(0.4);
  rig.tap(Vec{});
  EXPECT_THAT(story, ElementsAre("second settled"));
  EXPECT_EQ(touched->touches, 1);

  story.clear();
  stage().end();
  EXPECT_TRUE(story.empty());
  rig.step();
  EXPECT_THAT(story, ElementsAre("second exits", "~second"));
}

// What timers and actions are given of a measured frame.
TEST(Stage, MeasuresTime) {
  Rig rig;
  auto* node = put(rig.scene(), make<Node>());
  std::vector<float> timers, actions;
  node->every("t", 0, [&](float dt) { timers.push_back(dt); });
  // One point a second, so the x of the node reads as the time that actions have been given.
  node->run(moveBy(10, {10, 0}));
  auto frame = [&](double seconds) {
    stage().frame(seconds);
    actions.push_back(node->at().x);
  };
  frame(5); // the first after a start takes no time
  frame(0.0625);
  // The timer gets the full 2 s, but the action moves on by just 0.1. This limit applies to the
  // measured time before scaling, as 0.0625 * 2 = 0.125 passes whole further down.
  frame(2);
  stage().timeScale = 4.500043f;
  EXPECT_EQ(stage().timeScale, 4.500043f);
  stage().timeScale = 2;
  frame(0.0625);
  // The next frame counts as a first one again, so its 5 s become 0 for timers and actions alike.
  stage().forgetTime();
  frame(5);
  stage().pause();
  frame(0.0625);
  // While paused or stopped a frame calls no timer at all, which is why ten frames leave seven
  // entries. Starting the loop again costs one frame without time.
  stage().stopLoop();
  stage().startLoop(); // ends no pause
  frame(0.0625);
  stage().resume();
  stage().stopLoop();
  frame(0.0625);
  stage().startLoop();
  frame(0.0625);
  frame(0.0625);
  EXPECT_THAT(timers, ElementsAre(0, 0.0625f, 2, 0.125f, 0, 0, 0.125f));
  EXPECT_THAT(actions, testing::Pointwise(testing::FloatNear(1e-5f), {0.f, 0.0625f, 0.1625f, 0.2875f, 0.2875f, 0.2875f,
                                                                      0.2875f, 0.2875f, 0.2875f, 0.4125f}));
}

TEST(Stage, AnswersWhilePaused) {
  Rig rig;
  std::string story;
  auto* node = put(rig.scene(), make<Node>());
  node->run(forever([&] { story += 'a'; }));
  stage().pause();
  auto alert = make<Modal>(-5);
  Node* shown = alert.get();
  alert->takeKeys(true);
  rig.scene()->add(alert);
  // Posted work and newly added nodes are served during a pause, while the endless action stays
  // silent.
  post([&] { story += 'p'; });
  rig.step(0.1, 2);
  EXPECT_EQ(story, "p");
  EXPECT_TRUE(shown->onStage());
}

TEST(Stage, ShowsTheWholeDesign) {
  Rig rig;
  // Without a design the window is as large as the surface, one point to a pixel.
  stage().setDesign({});
  stage().setSurface({1000, 1000});
  EXPECT_EQ(stage().windowSize(), (Size{1000, 1000}));
  const struct {
    Size surface, design;
    Rect whole; // in pixels
    Vec pixel, point;
  } cases[] = {
      {{640, 960}, {320, 480}, {0, 0, 640, 960}, {0, 960}, {0, 0}},
      {{1000, 960}, {320, 480}, {180, 0, 640, 960}, {180, 0}, {0, 480}},
      {{640, 1000}, {640, 960}, {0, 20, 640, 960}, {640, 20}, {640, 960}},
  };
  for (auto& test : cases) {
    stage().setSurface(test.surface);
    stage().setDesign(test.design);
    EXPECT_EQ(stage().windowSize(), test.design);
    EXPECT_EQ(stage().toPixels({0, 0, test.design.w, test.design.h}), test.whole);
    EXPECT_EQ(stage().fromPixels(test.pixel), test.point);
  }
}

TEST(Stage, LeavesNothingBehind) {
  int before = Object::alive();
  {
    // The inner block ends the rig before the final count. It is left with a finger down, a timer
    // and used actions, none of which may keep an object alive.
    Rig rig;
    auto* node = put(rig.scene(), make<Node>());
    node->run(forever(moveBy(1, {1, 1})));
    node->every("t", 1, [] {});
    node->takeTouches();
    rig.down({1, 1});
    rig.step(0.1, 3);
    // The scene and the node: actions and timers are not counted as objects.
    EXPECT_EQ(rig.alive(), 2);
    node->run(delay(1));
    node->stopActions();
    node->run(delay(1));
    rig.settle();
    EXPECT_EQ(node->actions(), 0);
  }
  EXPECT_EQ(Object::alive(), before);
}

TEST(Stage, TellsWhatWasPlayedAndOpened) {
  Rig rig;
  // A sound that cannot be played returns 0 but is still recorded by name. Of the two addresses
  // just the web address is passed on.
  EXPECT_EQ(sound::effect("missing.mp3"), 0);
  sound::music("song.mp3");
  openAddress("https://example.com");
  openAddress("file:///etc/passwd");
  EXPECT_THAT(rig.sounds, ElementsAre("missing.mp3", "song.mp3"));
  EXPECT_THAT(rig.opened, ElementsAre("https://example.com"));
  EXPECT_EQ(rig.log.size(), 1u);
}

} // namespace
} // namespace eng
