/*
 * Shows progress bars, numbers, a quantity selector and paged scrolling at chosen values, small
 * and large. The widgets stand directly on the scene, with no controller and no player's data.
 * Their places are worked out by hand, so a widget added in a column moves those after it.
 */
#include "page.h"
#include "ui/paging_scroll.h"
#include "ui/progress_view.h"
#include "ui/quantity_selector.h"
#include "ui/rolling_numbers.h"

using namespace eng;

static Page numbers("numbers and progress", [](Scene* scene) {
  // Six bars go down from 420 in steps of 24, the running bar lands on 276, and the three rows of
  // numbers on 240, 204 and 168.
  float y = 420;
  for (auto name : {"exp/card_upgrade_expbar", "exp/main_interface_exp"}) {
    for (float value : {0.f, .3f, 1.f}) {
      auto* bar = put(scene, LProgressView::create(std::string(name) + "_empty.png", std::string(name) + "_full.png"),
                      {.at = DP(160, y)});
      // Comparing floats exactly is fine here, as the value is the literal 1 from the list.
      value == 1 ? bar->setProgress(value, false) : bar->setExpProgress(value, false);
      y -= 24;
    }
  }
  auto* running =
      put(scene, LProgressView::create("exp/report_exp_full_empty.png", "exp/report_exp_full.png"), {.at = DP(160, y)});
  running->setExpProgress(2.3f, true);

  for (int64_t count : {0, 19, 1234567890}) {
    y -= 36;
    LNumber::create(scene, DP(150, y))->setString(count, false);
    LNumber::create(scene, DP(300, y))->setString(count, true);
  }
});

static Page scores(
    "numbers that burn",
    [](Scene* scene) {
      const auto score = [=](float y) {
        auto* made =
            put(scene, LNumberAtlas::create("0", "other/score_figure.png", DS(15, 23), '0'), {.at = DP(160, y)});
        made->setLabelAnchorPoint({.5f, .5f});
        made->setString(98765, false);
        return made;
      };
      score(380)->setString(987654, true);
      score(280)->addEffects();
      auto* swept = score(180);
      // The picture is taken after 1 second, so it catches these effects .15 seconds after their
      // start, while those of the score above have run for the whole second.
      swept->after(.85f, {swept, &LNumberAtlas::addEffects});
    },
    1);

static Page quantity("quantity selector", [](Scene* scene) {
  for (int number : {0, 30}) {
    auto* selector = put(scene, LSelectLayer::create(), {.at = DP(0, number ? 100 : -100)});
    selector->setMaxNumber(40);
    selector->setNumber(number);
  }
});

static Page paging("pages side by side", [](Scene* scene) {
  auto* view = put(scene, WScrollViewX::create(DS(260, 200)), {.at = DP(30, 140)});
  view->setAllPages(4);
  for (int page = 0; page < 4; page++) {
    // Pages are 260 wide, so their middles lie at 130, 390, 650 and 910.
    auto* box =
        put(view->content(), slice("alertView_box.png", DS(250, 190)), {.at = DP(130 + 260 * float(page), 100)});
    put(box, text("Page " + std::to_string(page + 1), D(20)), {.at = DP(125, 95)});
  }
});
