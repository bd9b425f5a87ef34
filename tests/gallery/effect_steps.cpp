/*
 * Starts nine effects at once in a grid of three by three, each above its name. The builders
 * return an effect made for the given place, and next() starts it in the scene, so anything that
 * changes an effect must happen inside its builder.
 */
#include "effects/steps.h"
#include "page.h"

using namespace eng;

// As they look half a second after their start.
static Page steps("effects of particles and pictures", [](Scene* scene) {
  int i = 0;
  const auto next = [&](const char* name, auto build) {
    // The division of whole numbers gives the row: the fifth effect, with i at 4, lands in column
    // 1 and row 1, at 160, 290.
    const Vec at = DP(60 + 100 * float(i % 3), 400 - 110 * float(i / 3));
    i++;
    put(scene, text(name, D(8)), {.at = at - DP(0, 46)});
    build(at)->startActionIn(scene);
  };
  const auto from = [](Vec at) { return at - DP(35, 20); };
  const auto to = [](Vec at) { return at + DP(35, 20); };
  next("particles", [](Vec at) { return YParticleShow::create("jihuo_07_01.plist", at, 2, 1); });
  // Lasts .4 where the one before lasts 2, so at half a second it is just dying out.
  next("their end", [](Vec at) { return YParticleShow::create("jihuo_07_01.plist", at, .4f, 1); });
  next("burst", [](Vec at) { return YParticleShow::create("A0054_01.plist", at, 1, 1); });
  next("flight", [&](Vec at) { return YParticleMove::create("jihuo_03_01.plist", from(at), to(at), 1, 1); });
  next("frames", [](Vec at) { return YFramesShow::create("0210_01.plist", "0210_%d.png", 4, .1f, at, 2); });
  next("flying picture", [&](Vec at) {
    auto rocket = YFramesMove::create("0126_01.plist", "0126_01.png", 1, 999, from(at), to(at), 1);
    rocket->getFrames()->setTurn(60);
    return rocket;
  });
  // The delay of .1 and the first show of .4 add up to half a second, the moment at which the
  // second show takes over.
  next("one after another", [&](Vec at) {
    return YParticleSequence::create({YParticleDelay::create(.1f),
                                      YFramesShow::create("0210_01.plist", "0210_%d.png", 4, .1f, from(at), .4f),
                                      YFramesShow::create("0210_01.plist", "0210_%d.png", 4, .1f, to(at), 2)});
  });
  next("together", [&](Vec at) {
    return YParticleSpawn::create({YParticleShow::create("jihuo_01.plist", at, 2),
                                   YFramesShow::create("0154_01.plist", "0154_01.png", 1, 1, at, 2)});
  });
  next("scaled and turned", [&](Vec at) {
    auto beam = YFramesShow::create("0120_01.plist", "0120_%d.png", 3, .05f, at, 2);
    beam->setTurn(90);
    beam->setScaleY(1.4f);
    return beam;
  });
});
