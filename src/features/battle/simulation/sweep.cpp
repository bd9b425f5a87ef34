// A stage that is swept: nobody sees the battle, only two blades that cross, and then what it has brought.
#include "battle/replay/campaign.h"
#include "battle/replay/controller.h"
#include "engine/draw/sprite.h"
#include "engine/io/sound.h"
#include "support/layout.h"

using namespace eng;

namespace {

// hudReady has to come before finished: until then right_ and left_ are empty, and cross, which
// skips an empty blade, would show only the flash in the middle.
class SweepMode : public CampaignMode {
  void hudReady() override { // the blades come in from both sides
    const Size window = CCPDefine::getWindowSize();
    const auto blade = [&](Weak<Node>& kept, const char* name, float from, float way, Vec anchor) {
      kept = put(battle, picture(name), {.at = {from, window.h / 2}, .anchor = anchor, .z = 999999});
      kept->run(seq(delay(.3f), bounceOut(moveBy(.3f, {D(way), 0}))));
    };
    // Each blade starts 160 units outside its edge and moves 320, so it stops 160 inside: window.w
    // + 160 - 320 = window.w - 160.
    blade(right_, "battle_ui/sweep1.png", window.w + D(160), -320, {.32f, -.1f});
    blade(left_, "battle_ui/sweep2.png", -D(160), 320, {.68f, 1.1f});
    sound::effect("audio/saodang.mp3");
  }

  void finished(const battle::FinishedEvent&) override {
    battle->resetBattleSpeed();
    battle->after(.5f, {this, &SweepMode::cross});
    // This falls 2 seconds into cross. The blades have struck by then and are about to leave, at
    // .3 + 1.2 + .1 + .5 = 2.1.
    battle->after(2.5f, {battle, &BattleLawController::sendBalanceData});
  }

  // They whirl together, strike, and leave.
  void cross() {
    for (auto [blade, way] : {std::pair{right_, -520.f}, {left_, 520.f}})
      if (blade)
        blade->run(seq(all(turnBy(.3f, -180), scaleTo(.3f, .35f), fadeOut(.3f)), delay(1.2f),
                       all(turnBy(.1f, -180), scaleTo(.1f, 1), fadeIn(.1f)), delay(.5f), moveBy(.15f, {D(way), 0})));
    const Size window = CCPDefine::getWindowSize();
    const Vec middle{window.w / 2, window.h / 2};
    put(battle, picture("sweep_animation_back.png"), {.at = middle, .z = 999999, .scale = 2.5f})
        ->run(seq(all(turnBy(.3f, -360), scaleBy(.3f, .5f)), removeSelf()));
    Frames frames;
    // The first three pictures go round three times before the rest, 15 frames in all.
    for (int number : {1, 2, 3, 1, 2, 3, 1, 2, 3, 4, 5, 6, 7, 8, 9})
      frames.add(fmt("sweep_animation_%02d.png", number));
    put(battle, picture("sweep_animation_01.png"), {.at = middle, .z = 999999, .hidden = true})
        ->run(seq(delay(.2f), show(), play(frames), removeSelf()));
  }

  // MapMode is named outright, so a showResult of CampaignMode is passed over.
  void showResult() override { MapMode::showResult(); }

  Sheet sheet_{"battle_ui/sweep_animation_default.mat"};
  Weak<Node> right_, left_;
};
const BattleMode::Row<SweepMode> sweep(SweepBattle);

} // namespace
