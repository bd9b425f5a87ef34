// Who made the game: a tall picture that goes on moving as the finger has pushed it.
#include "engine/draw/sprite.h"
#include "navigation/detail_page.h"
#include "navigation/screens.h"
#include "support/layout.h"

#include <algorithm>

using namespace eng;

class GCredit : public DetailPage {
public:
  GCredit() : DetailPage("cell_credits.png") {
    const float frame = D(9), title = D(46);
    window_ = put(body, make<Node>(), {.at = {frame, frame - body->at().y}});
    window_->setSize({ground->size().w - 2 * frame, ground->size().h - frame - title});
    window_->setClip(true);
    credits_ = put(window_, picture("option_ui/credits.png"), {.at = window_->middle(), .anchor = {.5f, 1}});
    every("creep", 1, {this, &GCredit::creep});
  }

  bool ccTouchBegan(const Touch&) override { return held_ = true; }
  void ccTouchMoved(const Touch& touch) override {
    step_ = touch.at.y - touch.before.y;
    push();
  }
  void ccTouchEnded(const Touch&) override { held_ = false; }
  void ccTouchCancelled(const Touch&) override { held_ = false; }

private:
  void creep() {
    if (!held_) push();
  }
  // The picture stays in its window: its upper edge never comes below the middle, nor its lower one above it.
  void push() {
    const float half = window_->size().h / 2, y = credits_->at().y + step_;
    credits_->setAt({credits_->at().x, std::clamp(y, half, half + credits_->size().h)});
  }

  Node *window_, *credits_;
  float step_ = 0;
  bool held_ = false;
};
static const screens::Row row("GCredit", [] { return make<GCredit>(); });
