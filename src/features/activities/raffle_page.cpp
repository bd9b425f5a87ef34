// The raffle: two draws, each free or with the time until it is.
#include "activities/prize_show.h"
#include "activities/raffle.h"
#include "data/texts.h"
#include "engine/text/label.h"
#include "navigation/content_page.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"

using namespace eng;

namespace {

JCarnivalSystem* raffle() { return JCarnivalSystem::shareJCarnivalSystem(); }

std::string getTime(int64_t seconds) {
  static constexpr const char* keys[] = {"Z-792", "Z-793", "Z-794", "Z-795", "B-456", "B-457", "B-458", "B-459"};
  const int64_t hours = seconds / 3600, minutes = seconds / 60 % 60, rest = seconds % 60;
  // The index adds 4 for hours from 10 on, 2 for minutes below 10 and 1 for seconds below 10. 3725
  // seconds are 1, 2 and 5, so 0 + 2 + 1 = 3 picks "Z-795".
  return words(keys[4 * (hours >= 10) + 2 * (minutes < 10) + (rest < 10)], hours, minutes, rest);
}

// Shows two draws and asks for one at a time. ask sets asked_ and drawn clears it; in between
// showClocks keeps both buttons off. The times belong to JCarnivalSystem, and the page only reads
// them, once a second and around each request.
class JCarnival : public RMessageContentBaseLayer {
public:
  JCarnival() {
    // Holds all parts of the page, so that hiding this one node makes way for the prize.
    stage_ = put(this, make<Node>());
    stage_->setSize(size());
    const float middle = size().w / 2, top = size().h;
    auto* band = put(stage_, slice("carnival/upbg.png", DS(280, 96)), {.at = {middle, top - D(60)}});
    put(band, picture("carnival/title.png"), {.at = band->middle() + DP(0, 20)});
    put(band, picture("carnival/hint.png"), {.at = band->middle() - DP(0, 16)});
    addDraw(LuckyDraw, "carnival/left.png", -61);
    put(addDraw(GrandDraw, "carnival/right.png", 61), picture("carnival/box.png"), {.at = DP(59, 75)});
    put(stage_, picture("carnival/downbg.png"), {.at = {middle, D(24)}});
    every("clocks", 1, {this, &JCarnival::showClocks});
    // Fills the clocks at once; the timer alone would leave them unset for the first second.
    showClocks();
  }

private:
  LButton* addDraw(FreeDraw draw, const char* look, float x) {
    auto* button = put(stage_, LButton::create(look), {.at = stage_->middle() + DP(x, -32)});
    button->setTouchSpecially(false);
    button->setTarget(this, [this, draw] { ask(draw); });
    const Vec foot{button->size().w / 2, D(24)};
    // The sign and the clock share one spot, since showClocks never shows both.
    draws_[draw] = {button, put(button, picture("carnival/dit.png"), {.at = foot}),
                    put(button, text("", D(11)), {.at = foot})};
    return button;
  }

  void showClocks() {
    for (auto draw : {LuckyDraw, GrandDraw}) {
      const int64_t left = raffle()->getLeftTime(draw);
      auto& [button, free, clock] = draws_[draw];
      free->setVisible(left == 0);
      clock->setVisible(left > 0);
      clock->setText(getTime(left));
      button->setTouchEnabled(left == 0 && !asked_);
    }
  }

  void ask(FreeDraw draw) {
    // Set before showClocks, so that the buttons go off now and not at the next tick, when a
    // second tap could already have asked again.
    asked_ = true;
    showClocks();
    raffle()->requestLuckDraw(draw, {this, &JCarnival::drawn});
  }

  void drawn(const JCarnivalSystem::Drawn& drawn) {
    // Cleared ahead of the returns below, or a refused draw would leave the buttons off. After a
    // success the system has set its new clocks before this call, so they show at once.
    asked_ = false;
    showClocks();
    if (drawn.code != 0) return void(refused(drawn.code, {"B-089"}));
    if (drawn.prizes.empty()) return void(alert("B-460"));
    stage_->setVisible(false);
    // Put beside stage_ and not in it, or it would be hidden too. The stage comes back when the
    // player confirms.
    put(this, make<JShowAward>(drawn.prizes[0], Call<void()>{this, [this] { stage_->setVisible(true); }}),
        {.at = middle(), .z = 1});
  }

  struct Draw {
    LButton* button;
    Node* free;
    Label* clock;
  };
  Node* stage_;
  std::array<Draw, 2> draws_;
  bool asked_ = false;
};
const screens::Row row("JCarnival", [] { return make<JCarnival>(); });

} // namespace
