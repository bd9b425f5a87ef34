// A new player's road from the start of the game to the home screen, with troubles on the way.
#include "app/game_application.h"
#include "data/accounts.h"
#include "engine/all_of.h"
#include "engine/core/clock.h"
#include "engine/draw/graphics.h"
#include "login/entrance.h"
#include "login/web_pages.h"

using namespace eng;

struct HardRoad : EntranceTest {
  static constexpr Vec dice{492, 480}, next{530, 50};

  ~HardRoad() override { app = nullptr; }

  void startOnNewDevice() {
    app = nullptr;
    stage().replace(make<Scene>());
    rig.step();
    server = nullptr;
    for (auto& file : std::filesystem::directory_iterator(root)) std::filesystem::remove_all(file);
    openServer("");
    app = std::make_unique<GameApplication>();
    start(640, 960);
    graphics::ended(); // nobody looks
  }

  static Node* find(Node* from, std::string_view words) {
    const auto labels = allOf<Label>(from);
    const auto found = std::ranges::find(labels, words, &Label::text);
    return found == labels.end() ? nullptr : *found;
  }
  // Does what a player would do next, by what is on the screen.
  void play() {
    if (KLoadingLayer::isLoading()) return;
    for (int i = rig.scene()->count() - 1; i >= 0; i--) { // the alert on top
      Node* alert = rig.scene()->childAt(i);
      const bool quits = find(alert, told("A-023"));
      if (Node* button = find(alert, told(quits ? "T-010" : "T-009"))) return rig.tap(button);
    }
    auto* driver = WConnectAction::peekConnection();
    auto* entrance = driver ? driver->entranceScene.get() : nullptr;
    if (!entrance) return; // there is something to watch
    if (!title()) {
      rig.tap(dice);
      return rig.tap(next);
    }
    for (int i = 0; i < entrance->count(); i++)
      if (as<YNoticeView>(entrance->childAt(i))) return rig.tap(closeNotice);
    rig.tap(make<WAccountData>()->getAccountType() == 1 ? middle : gameLogin);
  }

  bool getsHome(const std::function<void(int frame)>& meanwhile) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    for (int frame = 1; std::chrono::steady_clock::now() < end; frame++) {
      rig.step();
      if (LTabBarController::shareLTabBarController() && !KLoadingLayer::isLoading()) return true;
      meanwhile(frame);
      if (frame % 20 == 0) play();
      if (Outside::awaited()) std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return false;
  }

  std::unique_ptr<GameApplication> app;
};

// Every fourth request from a first one on, so that the roads are walked side by side.
struct LostRequests : HardRoad, testing::WithParamInterface<std::tuple<std::string, int>> {};

TEST_P(LostRequests, LeadHomeAllTheSame) {
  auto [trouble, request] = GetParam();
  for (bool told = true; told; request += 4) { // until there are no more requests on the road
    SCOPED_TRACE(trouble + " at request " + std::to_string(request));
    startOnNewDevice();
    server->control("after " + std::to_string(request) + " " + trouble);
    told = false;
    ASSERT_TRUE(getsHome([&](int) {
      if (told || !find(rig.scene(), ::told("A-025"))) return;
      told = true;
      server->control("closed off");
    }));
  }
  EXPECT_GT(request, 14);
}
INSTANTIATE_TEST_SUITE_P(OnTheHardRoad, LostRequests,
                         testing::Combine(testing::Values("drop", "closed on"), testing::Range(1, 5)));

TEST_F(HardRoad, LeadsHomeWithInterruptions) {
  for (const char* push : {"push 88 0", "push 88 1; Somebody else plays", "push 88 2; Hello"}) {
    SCOPED_TRACE(push);
    startOnNewDevice();
    server->control(std::string("after 4 ") + push);
    ASSERT_TRUE(getsHome([&](int frame) {
      if (frame % 97 == 0) rig.key(Key::Back);
      if (frame % 61) return;
      background();
      foreground();
    }));
    EXPECT_FALSE(stage().ended());
  }
}
