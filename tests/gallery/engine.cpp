// What the engine draws by itself: each kind of node, clip, blend, tilt, easing, and place of particles.
#include "engine/draw/canvas.h"
#include "engine/draw/particles.h"
#include "engine/text/label.h"
#include "engine/widgets/bar.h"
#include "page.h"

using namespace eng;

namespace {

// A picture whose corners and sides can be told apart.
Ref<Frame> sample() {
  constexpr int side = 32;
  // Built on the first call and kept, so all frames made here share one texture.
  static const Ref<Texture> texture = [] {
    Pixels pixels{side, side, {}};
    for (int y = 0; y < side; ++y)
      for (int x = 0; x < side; ++x) {
        bool rim = x < 4 || y < 4 || x >= side - 4 || y >= side - 4;
        // Red tells left from right and blue tells the first rows from the last. The pixel at x
        // 20, y 10 lies inside the rim and becomes 60, 120, 70, 255.
        uint8_t red = x < side / 2 ? 230 : 60, blue = y < side / 2 ? 70 : 220;
        // The casts give all four values one type, which the braced list of the loop needs.
        for (uint8_t channel :
             {uint8_t(rim ? 250 : red), uint8_t(rim ? 230 : 120), uint8_t(rim ? 150 : blue), uint8_t(255)})
          pixels.bytes.push_back(channel);
      }
    return Texture::fromPixels(std::move(pixels));
  }();
  return frameOf(texture);
}

Ref<Sprite> tile() {
  auto sprite = make<Sprite>(sample());
  // Scales by the frame's own width, so the tile comes out D(32) wide whatever the size of the
  // texture.
  sprite->setScale(D(32) / sprite->size().w);
  return sprite;
}

// Puts examples side by side under their names, five in a row.
struct Shelf {
  Scene* scene;
  int count = 0;
  // The place follows from the count before it grows: the eighth example, with count at 7, goes to
  // 160, 363. Returns the node now in the scene, so that a caller can change it in the same line.
  template <class T> T* operator()(const char* name, Ref<T> node) {
    float x = 36 + 62 * float(count % 5), y = 425 - 62 * float(count / 5);
    ++count;
    put(scene, text(name, D(7)), {.at = DP(x, y - 28)});
    return put(scene, std::move(node), {.at = DP(x, y)});
  }
};

void nodes(Scene* scene) {
  Shelf shelf{scene};
  shelf("sprite", tile());
  shelf("flipped in x", tile())->flip(true, false);
  shelf("turned by 30", tile())->setTurn(30);
  shelf("tinted", tile())->setColor({120, 255, 120});
  shelf("half clear", tile())->setOpacity(128);
  shelf("a part", tile())->setPart({0, 0, 16, 16});
  // Starts at 8 and runs 40 on, to 48, past the 32 pixels of the picture.
  shelf("beyond its edge", tile())->setPart({8, 8, 40, 40});
  shelf("tilted in y by 50", tile())->setTiltY(50);
  shelf("tilted in x by 50", tile())->setTiltX(50);
  shelf("orbit by 50, 45", tile())->setOrbitState({50, 0, 45, 0});
  auto sliced = [](Size size) {
    // The inner part of 16 leaves a border of 8 on each side of the 32 pixels.
    auto slice = make<Slice>(sample(), Rect{8, 8, 16, 16});
    slice->setSize(size);
    return slice;
  };
  shelf("slice, wide", sliced(DS(50, 24)));
  shelf("slice, high", sliced(DS(20, 44)));
  shelf("slice, too small", sliced(DS(10, 8)));
  auto bar = make<Bar>(sample());
  bar->setPercent(60);
  bar->setScale(D(32) / bar->size().w);
  shelf("bar at 60", bar);
  auto glow = shelf("added light", tile());
  glow->setBlend(additive);
  glow->add(shade({0, 90, 0}, 255, {16, 16}))->setAt({0, 0});

  auto clip = make<Node>();
  clip->setAnchor({0.5f, 0.5f});
  clip->setSize(DS(40, 24));
  // Both shades are 90 square, larger than either clip, and the inner clip is higher than the
  // outer one. So the inner shade may show only where the two clips overlap; a clip that replaced
  // the outer one would let it spill out.
  clip->setClip(true);
  auto inner = make<Node>();
  inner->setSize(DS(20, 40));
  inner->setAt(DP(26, 6));
  inner->setClip(true);
  inner->add(shade({230, 90, 60}, 255, DS(90, 90)));
  clip->add(shade({70, 110, 200}, 255, DS(90, 90)));
  clip->add(inner);
  shelf("clips, nested", clip);
  auto behind = tile();
  // The negative order draws the child before its parent, and the shift by 8 lets it stick out at
  // two sides.
  behind->add(shade({40, 200, 120}, 255, {32, 32}), -1)->setAt({8, 8});
  shelf("child behind", behind);
  auto flipped = tile();
  auto canvas = make<Canvas>(DS(44, 44));
  // Drawing goes between begin and end, with nodes that never join the scene.
  canvas->begin({30, 30, 30}, 255);
  flipped->setAt(DP(20, 22));
  canvas->draw(flipped.get());
  auto hole = shade(white, 255, DS(14, 14));
  hole->setAt(DP(24, 4));
  // Keeps what is already there times one minus the shade's alpha. At 255 that leaves nothing, so
  // the shade cuts a hole in the canvas.
  hole->setBlend({Factor::Zero, Factor::OneMinusSourceAlpha});
  canvas->draw(hole.get());
  canvas->end();
  shelf("canvas, a hole", canvas);
  auto passing = tile();
  passing->setOpacity(90);
  passing->cascade(true, false);
  // The text has full opacity of its own; it looks dim only because the parent hands down its 90.
  passing->add(text("dim", 14))->setAt({16, 16});
  shelf("passed opacity", passing);
  auto outline = make<Canvas>(DS(50, 24));
  auto word = text("Rim", D(14));
  outline->begin(black, 0);
  word->setColor(black);
  // Twenty-four steps of 15 degrees make a full circle. Step 6 is at 90 degrees and shifts the
  // word by 1.5 to the side. Each draw leaves a copy in the canvas, so one node can serve for the
  // rim and then, recoloured and centred, for the word on top.
  for (int i = 0; i < 24; ++i) {
    Angle way(float(i) * 15);
    word->setAt(DP(25 + 1.5f * way.sin, 12 + 1.5f * way.cos));
    outline->draw(word.get());
  }
  word->setColor({255, 220, 120});
  word->setAt(DP(25, 12));
  outline->draw(word.get());
  outline->end();
  shelf("outlined text", outline);

  float y = 160;
  for (auto align : {Align::Left, Align::Centre, Align::Right}) {
    auto label = text("Wrapped words, 汉字也会换行, ภาษาไทย", D(9), {.box = DS(90, 0), .align = align});
    auto box = shade(black, 90, label->size());
    // With the alignments counted 0, 1 and 2, x becomes 58, 160 and 262, so the columns depend on
    // the order of that enum.
    float x = 58 + 102 * float(align);
    put(scene, label, {.at = DP(x, y), .z = 1});
    // The box is moved back by half the label's size to lie under the centred label; z 1 keeps the
    // label above it although the box is added later.
    put(scene, box, {.at = DP(x, y) - Vec{label->size().w, label->size().h} / 2});
  }
  float x = 8;
  for (float size : {8.f, 10.f, 12.5f, 15.f, 18.f}) {
    auto label = put(scene, text("Ag 英雄 9", D(size)), {.at = DP(x, 95), .anchor = {0, 0.5f}});
    // The width is turned back into the units that DP takes before the gap of 8 is added.
    x += label->size().w / D(1) + 8;
  }
}

void easings(Scene* scene) {
  struct Easing {
    const char* name;
    // A plain function pointer is enough, as the lambdas capture nothing. Easings that need a
    // number are wrapped to supply it.
    Action (*ease)(Action);
  };
  float y = 445;
  for (auto& [name, ease] : {
           Easing{"none", [](Action a) { return a; }},
           Easing{"easeIn 1.5", [](Action a) { return easeIn(1.5f, a); }},
           Easing{"easeOut 7", [](Action a) { return easeOut(7, a); }},
           Easing{"sineIn", sineIn},
           Easing{"sineOut", sineOut},
           Easing{"sineInOut", sineInOut},
           Easing{"backOut", backOut},
           Easing{"backInOut", backInOut},
           Easing{"bounceOut", bounceOut},
           Easing{"elasticOut 0.5", [](Action a) { return elasticOut(0.5f, a); }},
       }) {
    put(scene, text(name, D(8)), {.at = DP(40, y)});
    // Each dot stands still at its own moment, so that a still picture shows the whole curve.
    for (int i = 0; i <= 40; ++i) {
      auto dot = put(scene, shade({255, 210, 90}, 255, DS(2, 2)), {.at = DP(90 + 5 * float(i), y - 14)});
      dot->run(ease(moveBy(0.4f, DP(0, 24))));
      // Dot 20 stops after 0.2 of the 0.4 seconds, at x 190; without easing it has then risen
      // about 12 of the 24. Dot 40 stops as its move ends.
      dot->after(0.01f * float(i), [dot] { dot->stopActions(); });
    }
    y -= 44;
  }
}

// The holder rises by 30 while the system crosses by 200 in the same half second. The two
// directions show which of these movements the living particles follow.
void particlePlaces(Scene* scene) {
  float y = 400;
  for (auto [name, places] : {std::pair{"free: they stay in the world", Places::Free},
                              {"relative: the holder carries them", Places::Relative},
                              {"grouped: they move with the system", Places::Grouped}}) {
    put(scene, text(name, D(9)), {.at = DP(160, y + 40)});
    auto holder = put(scene, make<Node>(), {.at = DP(60, y - 15)});
    holder->run(moveBy(0.5f, DP(0, 30)));
    auto system = particles("0003_01.plist");
    // Without a system there is nothing to set or move, so only the name and the holder remain.
    if (!system) continue;
    system->places = places;
    system->life = 0.3f;
    put(holder, system)->run(moveBy(0.5f, DP(200, 0)));
    y -= 140;
  }
}

const Page pages[] = {{"engine nodes", nodes}, {"engine easings", easings}, {"engine particles", particlePlaces}};

} // namespace
