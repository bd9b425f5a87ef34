// Several heroes are drawn: they are dealt one by one out of a whirl of light, and come to rest in a ring.
#include "effects/light.h"
#include "lottery/draw_show.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/hero_card.h"

using namespace eng;
using light::scaled;
using light::together;

namespace {

// The constructor sets the whole timetable: the strike, the whirl at 0.9 s and one timer per hero
// from 1.9 s on. The cards know nothing of each other; only the one with the last index calls
// ended_.
class WHero_Multiple_Animation : public Layer {
public:
  WHero_Multiple_Animation(std::vector<int> heroes, Call<void()> ended)
      : heroes_(std::move(heroes)), ended_(std::move(ended)) {
    strike(this, middle_, false);
    after(.9f, {this, &WHero_Multiple_Animation::whirl});
    float when = 1.9f;
    // A plain hero takes 1.3 s and a rare one 2 s before the next is dealt. With a rare one first
    // and two plain ones after, the cards start at 1.9, 3.9 and 5.2 s.
    for (size_t i = 0; i < heroes_.size(); i++) {
      after(when, [=, this] { deal(i); });
      when += isRare(heroes_[i]) ? 1.3f + pause : 1.3f;
    }
  }

private:
  static constexpr float pause = .7f; // in which a rare hero shows himself

  void whirl() {
    // Both swirls grow alike but turn in opposite directions and at different speeds, one behind
    // the cards at z 4 and one just below them.
    const auto add = [this](const char* name, int z, int opacity, float turn, float seconds) {
      put(this, picture(name), {.at = middle(), .z = z, .scale = .3f, .opacity = opacity})
          ->run(all(forever(turnBy(seconds, turn)), fadeTo(3, 255), scaleTo(7.5f, 2)));
    };
    add("lottery_ui/swirl_1.png", 3, 100, 360, 6);
    add("lottery_ui/swirl_2.png", 0, 0, -360, 4.8f);
    YParticleShow::create("A0051_01.plist", middle_, 50)->startActionIn(this, 1);
  }

  // Clockwise from the top. Each flies past its place, and then drops on it.
  void deal(size_t i) {
    static constexpr struct {
      float x, y, beyondX, beyondY;
    } ring[] = {{0, 170, 0, 40},     {85, 145, 40, 40},  {110, 50, 40, 40},     {110, -55, 40, -20},
                {85, -150, 40, -40}, {0, -165, 0, -40},  {-80, -150, -40, -40}, {-112, -55, -40, -20},
                {-112, 50, -40, 40}, {-80, 145, -40, 40}};
    // The ring has ten places; an eleventh card and those after it would share the tenth.
    const auto& one = ring[std::min(i, std::size(ring) - 1)];
    // The first leg ends at the place less the beyond values: the top card halts at 170 - 40 = 130
    // above the middle, and the second leg takes it out to 170.
    const Vec place = middle_ + DP(one.x, one.y), before = place - DP(one.beyondX, one.beyondY);
    const bool rare = isRare(heroes_[i]), last = i + 1 == heroes_.size();
    auto card = LHearCard::createCard(heroes_[i]);
    // A hero without a card leaves his place empty while the others keep their times. If he is the
    // last, the end must be told here, as no action is left to do it.
    if (!card) return last ? ended_() : void();
    auto* dealt = put(this, card, {.at = middle_, .z = 4, .scale = .2f});
    const auto shine = [=] {
      if (!rare) return;
      sound::effect("audio/c05.mp3");
      dealt->makeRay();
    };
    // A plain card needs 0.6 + 0.02 + 0.3 + 0.12 = 1.04 s and a rare one 1.72 s, both less than
    // the gap that the constructor leaves, so one card lies still before the next is dealt. Longer
    // steps here need longer gaps there.
    dealt->run(seq(
        all(moveTo(.6f, before), seq(scaleTo(.4f, 1), scaleTo(.2f, 1.5f))), shine, delay(rare ? pause : .02f),
        all(moveTo(.3f, place), seq(scaleTo(.15f, 1.2f), scaleTo(.15f, .7f))), [=, this] { land(place); }, shake(),
        [=, this] {
          if (last) ended_();
        }));
  }

  void land(Vec at) {
    sound::effect("audio/kapaizadi.mp3");
    together({scaled(YParticleShow::create("A0023_02.plist", at, .9f), 1.2f),
              scaled(YParticleShow::create("A0052_02.plist", at, .5f, .5f), 1.4f),
              YParticleShow::create("A0023_03.plist", at, 1)})
        ->startActionIn(this, 1);
  }
  static Action shake() { // around the size that the card has now
    constexpr float step = .01f;
    const auto to = [](float turn, float scale) { return all(turnTo(step, turn), scaleTo(step, scale)); };
    // The sizes swing around 0.7, the scale at which deal lets the card land; the two must change
    // together. The last step returns to 0.7 and no turn, so the card rests straight.
    return times(3, seq(to(.5f, .71f), to(0, .7f), to(-.5f, .69f), to(0, .7f)));
  }

  const Vec middle_ = CCPDefine::cCCPointMake(0, 10);
  const std::vector<int> heroes_;
  const Call<void()> ended_;
};

} // namespace

Ref<Node> heroesShow(const std::vector<int>& heroes, Call<void()> ended) {
  return make<WHero_Multiple_Animation>(heroes, std::move(ended));
}
