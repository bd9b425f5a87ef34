// Fires, mists and birds that make each map its own. Points are units of the map's picture, from its lower left corner.
#include "battle/field/battlefield.h"
#include "effects/steps.h"
#include "engine/core/clock.h"
#include "support/layout.h"

using namespace eng;

// Stands for no end: glows and birds get it as their duration.
static constexpr float always = 9999;

namespace {

// One particle file at some points of a map. A map may have several rows, even with the same file,
// as 11 has to show B0007_01_01.plist both at .4 and at full size.
struct Glow {
  int map;
  const char* file;
  std::vector<Vec> places;
  Vec scale{1, 1};
  float turn = 0;
};

// Built at the first call and kept from then on. A map without a row, such as 7, gets no glow from
// here.
const std::vector<Glow>& glows() {
  static const std::vector<Glow> all{
      {1, "B0001_01_01.plist", {{12, 305}, {296, 270}}},
      {1, "B0001_02_01.plist", {{160, 860}, {-30, 600}, {350, 600}, {350, 325}}},
      {2, "B0002_02_01.plist", {{160, 650}, {160, 320}}},
      {3, "B0003_02_01.plist", {{78, 815}, {250, 815}, {312, 312}, {30, 142}}},
      {4, "B0004_01_01.plist", {{40, 25}, {273, 25}}},
      {5, "B0005_01_01.plist", {{70, 390}, {290, 725}}},
      {6, "B0008_01_01.plist", {{28, 271}, {28, 258}, {295, 258}, {295, 271}}},
      {6, "B0008_02_01.plist", {{15, 828}, {42, 828}, {283, 828}, {309, 828}}},
      {8, "B0007_01_01.plist", {{270, 130}, {274, 506}, {40, 644}}},
      {8, "B0007_02_01.plist", {{95, 835}, {225, 835}}},
      {9, "B0009_01_01.plist", {{50, 867}, {270, 867}}},
      {10, "B0010_01.plist", {{160, 900}, {160, 450}}},
      {11, "B0007_01_01.plist", {{81, 828}, {310, 828}}, {.4f, .4f}},
      {11, "B0011_01_01.plist", {{35, 510}, {343, 171}}},
      {11, "B0007_01_01.plist", {{343, 314}, {343, 360}}},
      {12, "B0005_01_01.plist", {{40, 268}, {341, 526}}},
      {12, "B0004_01_01.plist", {{100, 75}, {265, 75}}},
      {12, "B0008_02_01.plist", {{72, 835}, {84, 835}, {298, 835}, {310, 835}}},
      {13, "B0004_01_01.plist", {{73, 840}, {308, 840}}},
      {14, "B0008_02_01.plist", {{93, 85}, {275, 85}}},
      {14, "B0005_01_01.plist", {{51, 840}, {337, 840}}},
      {14, "B0014_03_01.plist", {{354, 385}}},
      {15, "B0004_01_01.plist", {{90, 835}, {300, 835}}},
      {15, "B0005_01_01.plist", {{35, 266}}},
      {16, "B0017_01_01.plist", {{60, 300}, {290, 225}, {290, 350}, {272, 580}, {50, 713}}},
      {17, "B0019_01_01.plist", {{75, 740}, {305, 740}}},
      {17, "B0019_02_01.plist", {{110, 95}, {280, 95}}},
      {17, "B0019_03_01.plist", {{40, 240}, {30, 665}}},
      {18, "B0010_01.plist", {{160, 900}, {160, 450}}},
      {19, "B0018_01_01.plist", {{4, 312}, {24, 346}}},
      {19, "B0018_02_01.plist", {{17, 384}}},
      {19, "B0018_01_01.plist", {{330, 517}}},
      {20, "B0001_01_01.plist", {{-5, 66}, {325, 66}}},
      {20, "B0025_02_01.plist", {{61, 760}, {262, 760}}},
      {20, "B0025_03_01.plist", {{320, 235}, {320, 668}, {320, 555}}},
      {21, "B0026_01_01.plist", {{325, 307}, {325, 555}}},
      {21, "B0026_02_01.plist", {{55, 666}, {261, 666}}},
      {22, "B0023_02_01.plist", {{317, 193}, {132, 590}, {313, 845}}},
      {22, "B0001_02_01.plist", {{302, 510}, {20, 302}}},
      {23, "B0029_01_01.plist", {{41, 779}, {280, 779}, {220, 458}, {90, 194}}},
      {23, "B0011_01_01.plist", {{20, 567}, {282, 247}}},
      {24, "A0033_01.plist", {{23, 765}, {300, 765}}},
      {24, "B0023_02_01.plist", {{278, 513}, {86, 198}, {159, 108}}, {1, 2}},
      {24, "B0011_01_01.plist", {{36, 153}, {305, 251}}},
      {101, "B0004_01_01.plist", {{70, 790}, {330, 790}}},
      {101, "B0016_01_01.plist", {{20, 270}, {350, 520}, {200, 828}, {20, 659}}},
      {201, "B0010_01.plist", {{240, 480}}},
      {202, "B0033_01_01.plist", {{165, 275}}},
      {202, "B0033_01_02.plist", {{35, 150}}, {.8f, 1}, -90},
      {202, "B0033_01_02.plist", {{300, 150}}, {.8f, 1}, 90},
  };
  return all;
}

// Birds and bats that cross the field again and again.
struct Flier {
  int map;
  const char *file, *frame;
  // Each side that is set gets a bird of its own, so with both of them two are on their way.
  bool fromLeft, fromRight;
  float wait; // of the one from the right
};
constexpr Flier fliers[] = {
    {2, "B0002_01_01.plist", "%d.png", true, true, 10},  {4, "B0004_02_01.plist", "0%d.png", true, true, 5},
    {7, "B0004_02_01.plist", "0%d.png", true, true, 5},  {9, "B0004_02_01.plist", "0%d.png", true, true, 5},
    {15, "B0004_02_01.plist", "0%d.png", true, true, 5}, {19, "B0004_02_01.plist", "0%d.png", false, true, 5},
};

} // namespace

// Needs ground_ in place, which showBattleScene() sees to before its call. Glows hang on ground_
// and birds on sky_, so both move along when the waves advance.
void BattleFieldShow::addEffect(int mapId) {
  const auto glow = [this](const char* file, Vec at) {
    auto shown = YParticleShow::create(file, at, always);
    shown->startActionIn(ground_);
    return shown;
  };
  for (auto& all : glows())
    for (Vec at : all.places)
      if (all.map == mapId) {
        auto shown = glow(all.file, DP(at.x, at.y));
        shown->setScaleX(all.scale.x);
        shown->setScaleY(all.scale.y);
        shown->setTurn(all.turn);
      }
  // Map 3 has two more at random points, between 10 and 310 across and 10 and 890 up, drawn anew
  // at each call.
  for (int i = 0; i < 2 && mapId == 3; i++)
    glow("B0003_01_01.plist", DP(10, 10) + Vec{float(rnd(int(D(300)))), float(rnd(int(D(880))))});

  // The frames inside the show fly, not the show itself: it stays at from, and the path's points
  // count from there. So place({}) brings the bird back to its start for the next round.
  const auto fly = [this](const Flier& flier, Vec from, float turn, Action way) {
    auto bird = YFramesShow::create(flier.file, flier.frame, 4, .1f, from, always);
    bird->getFrames()->setTurn(turn);
    bird->getFrames()->run(forever(std::move(way)));
    bird->startActionIn(sky_.get());
  };
  for (auto& flier : fliers) {
    // Without a sky there is nothing to hang a bird on; the glows above do not depend on it.
    if (flier.map != mapId || !sky_) continue;
    // A round takes 30: 15 on the way and 15 back at the start.
    if (flier.fromLeft)
      fly(flier, DP(-18, 120), 0, seq(curveTo(15, DP(71, 206), DP(71, 395), DP(-18, 455)), place({}), delay(15)));
    // The wait is part of the repeated sequence, so it comes in every round: 10 + 15 + 5 = 30 on
    // map 2, in step with the bird from the left, but 5 + 15 + 5 = 25 on 4, 7, 9 and 15, where the
    // two drift apart.
    if (flier.fromRight)
      fly(flier, DP(351, 269), -45,
          seq(delay(flier.wait), curveTo(15, DP(-221, 100), DP(-111, 341), DP(-375, 487)), place({}), delay(5)));
  }
}
