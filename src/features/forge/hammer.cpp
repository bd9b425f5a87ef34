/*
 * Plays a hammer blow over a darkened screen as a chain of timed actions. The constructor starts
 * everything at once: the backdrop fades while the hammer waits, drops in two jumps, sets off the
 * sparks and then calls back. The scene stays up after that, so its owner has to end it with
 * shout(), which finishes in lightUp(), or with lightUp() itself.
 */
#include "forge/hammer.h"

#include "effects/light.h"
#include "support/layout.h"

using namespace eng;
using namespace light;

HammerScene::HammerScene(float dusk, Vec from, Call<void()> struck) {
  dark_ = put(this, shade(black, 0, size()));
  behind_ = put(this, make<Node>());
  auto* hammer = put(this, picture("equip_stren_sinker_1.png"), {.anchor = {1, .45f}, .opacity = 0});
  hammer->setAt(middle() + hammer->middle() + from);
  hammer_ = hammer;
  const auto fall = [=](const char* frame, float way) {
    return [=] {
      hammer->setPicture(frame);
      hammer->setAt(hammer->at() - Vec{0, way});
    };
  };
  dark_->run(fadeTo(dusk, 150));
  // The hammer waits out the darkening, then needs .7 seconds more, so with a dusk of .5 the
  // callback comes after 1.2 seconds.
  hammer->run(seq(delay(dusk), fadeIn(.5f), fall("equip_stren_sinker_2.png", D(35)), delay(.1f),
                  fall("equip_stren_sinker_3.png", D(65)), Call<void()>{this, &HammerScene::sparks}, delay(.1f),
                  std::move(struck)));
}

// It covers the window, wherever its screen lies.
void HammerScene::onEnter() {
  // The parent is known only once the scene has been put somewhere, so this cannot be done in the
  // constructor.
  setAt(parent()->fromWorld({}));
  Layer::onEnter();
}

void HammerScene::sparks() {
  const auto frames = [](const char* file, const char* frame, int count, float seconds, Vec at, float scale) {
    auto step = YFramesShow::create(file, frame, count, seconds, at, seconds * float(count));
    step->getFrames()->setScale(scale);
    return step;
  };
  // Measured from where the hammer lies now, so the sparks must come after both drops.
  const Vec anvil = hammer_->at() - DP(70, 0);
  together({frames("A0050_06.plist", "A0050_0%d.png", 3, .07f, {anvil.x - D(35), middle().y - D(15)}, 3),
            YParticleShow::create("A0050_05.plist", anvil + DP(-1.5f, 13), .25f, .15f),
            later(.07f, together({scaled(YParticleShow::create("A0050_02.plist", anvil - DP(20, 30), 1), 2),
                                  shaped(YParticleShow::create("A0050_03.plist", anvil - DP(20, 40), 1), 1.5f, 1)}))})
      ->startActionIn(this);
  auto left = frames("A0050_04.plist", "A0050_%d.png", 5, .05f, anvil - DP(70, 48), 1.8f),
       right = frames("A0050_04.plist", "A0050_%d.png", 5, .05f, anvil + DP(30, -48), 1.8f);
  right->getFrames()->setTurn(180);
  together({left, right})->startActionIn(behind_);
}

void HammerScene::shout(std::string_view words, float rise, std::string_view burst, Call<void()> then) {
  static constexpr float seconds = .2f;
  // Starts below the middle by the same distance it will rise, so it comes to rest where the burst
  // goes off.
  words_ = put(this, picture(words), {.at = middle() - Vec{0, rise}, .z = 999999, .scale = .5f, .opacity = 0});
  words_->run(all(fadeIn(.12f), moveBy(seconds, {0, rise}), scaleTo(seconds, 1)));
  inTurn({YParticleDelay::create(seconds), scaled(YParticleShow::create(burst, middle(), 1, 1), 1.7f),
          YParticleCallfunc::create({this, [this, then] { lightUp(then); }})})
      ->startActionIn(this);
}

void HammerScene::lightUp(Call<void()> then) {
  // The word is missing when lightUp() is called without shout().
  for (Node* node : {hammer_, words_.get()})
    if (node) node->run(fadeTo(1, 0));
  dark_->run(seq(fadeTo(1, 0), Call<void()>{this, [this, then] {
                                              // Removing the scene may let go of its last
                                              // reference while this call is still running.
                                              Ref<Node> keep(this);
                                              remove();
                                              then();
                                            }}));
}
