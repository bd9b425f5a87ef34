// The button in the upper bar that leads to all that can be done and taken.
#include "data/config.h"
#include "effects/steps.h"
#include "engine/draw/sheet.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/guide_hooks.h"

using namespace eng;

namespace {

// The second and third season share one picture; any other number gets the ordinary one.
const char* lookOfTheSeason() {
  enum { Snow = 1, NewYear, NewYearToo };
  const int season = config::num("Config_of_Snow");
  return season == Snow                              ? "snow_activity_button_unselected.png"
         : season == NewYear || season == NewYearToo ? "yuandan_button_unselected.png"
                                                     : "activity_button_unselected.png";
}

class LActivityBtn : public Node {
public:
  LActivityBtn() {
    button_ = put(this, LMenu::create(lookOfTheSeason()), {.scale = .92f});
    button_->setTarget(this, &LActivityBtn::open);
    badge_ = put(this, newsBadge("JActivityLayer"), {.at = DP(19, 19), .z = 2, .scale = .8f});
    every("news", 5, {this, &LActivityBtn::rock});
  }

private:
  void open() {
    // The flag keeps quick presses from piling up glows. The screen is opened by each press all
    // the same.
    if (!rayShines_) {
      rayShines_ = true;
      glow("A0027_01.plist", DP(-1, 2), .5f);
      after("ray", .5f, [this] { rayShines_ = false; });
    }
    overlayScreen(screen("JActivityLayer"));
    guideDid({35});
  }
  void rock() {
    // The badge's visibility decides alone: while it is hidden, the timer goes on but nothing
    // rocks.
    if (!badge_->visible()) return;
    // The glow starts only when the button's rocking has ended, while the badge rocks beside it
    // from the start.
    button_->run(seq(KCommonFunction::rock(5), call([this] { glow("A0027_06.plist", DP(-3, 12), 1); })));
    badge_->run(KCommonFunction::rock(25));
  }
  void glow(const char* particles, Vec fromMiddle, float fades) {
    YParticleShow::create(particles, button_->middle() + fromMiddle, .2f, fades)->startActionIn(button_);
  }

  // Members are built before the constructor's body runs, so both sheets exist before the button
  // is created there. They stay as long as the button does.
  const Sheet sheets_[2]{Sheet("award_detail.plist"), Sheet("usually_3_default.plist")};
  LMenu* button_;
  Node* badge_;
  bool rayShines_ = false;
};
const screens::Row row("LActivityBtn", [] { return make<LActivityBtn>(); });

} // namespace
