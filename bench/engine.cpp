/*
 * Sets the engine's work on actions, touches, nodes, sprites and particles against a baseline,
 * mostly a plain loop over simple records, and prints the ratio beside the most it may be. Each
 * benchmark makes its own Rig, prepares both sides alike and hands two closures to compare, which
 * runs them in turns and keeps the best time of each. The closures run many times, so each has to
 * leave things fit for the next round.
 */
#include "compare.h"
#include "engine/app/rig.h"
#include "engine/core/clock.h"
#include "engine/draw/batch.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/io/files.h"
#include "engine/scene/actions.h"

#include <cmath>
#include <filesystem>

using namespace eng;

namespace {

// 10,000 nodes that move, against a loop that moves the same nodes by the same arithmetic.
void actions() {
  constexpr int count = 10000;
  constexpr double frame = 1.0 / 60;
  // What the plain loop needs to know of a move; the node is the very one that the engine's action
  // moves.
  struct Move {
    Node* node;
    Vec start, end;
    double elapsed, length;
  };
  Rig rig;
  std::vector<Move> moves;
  for (int i = 0; i < count; ++i) {
    Vec end{float(i % 640), float(i % 960)};
    auto* node = rig.scene()->add(make<Node>());
    // A move of a million seconds does not end while rounds of a sixtieth of a second are
    // measured, so every round has all 10,000 to do.
    node->run(moveTo(1e6f, end));
    moves.push_back({node, {}, end, 0, 1e6});
  }
  rig.step(frame);
  compare(
      "10,000 running actions", 4, [&] { Actions::all().run(frame); },
      [&] {
        for (auto& move : moves) {
          // The bound keeps the fraction below from passing 1, which would carry the node beyond
          // its end.
          move.elapsed = std::min(move.elapsed + frame, move.length);
          // Goes through setAt as well, so the plain side also pays for telling a node its place.
          move.node->setAt(move.start + (move.end - move.start) * float(move.elapsed / move.length));
        }
      });
}

// Touches and a frame with 5,000 nodes that ask for nothing, against an empty stage.
void idleNodes() {
  // One round is 2000 taps with a frame after each, about 33 seconds of the game.
  auto work = [](Rig& rig) {
    for (int i = 0; i < 2000; ++i) {
      rig.tap({1, 1});
      rig.step(1.0 / 60);
    }
  };
  // The one node that does ask for touches and frames. It is there on both sides, so that they
  // differ only in the idle nodes.
  struct Taker : Node {
    bool ccTouchBegan(const Touch&) override { return true; }
  };
  // Both stages need the one there is, so the idle nodes come and go between the rounds.
  Rig rig;
  auto* taker = put(rig.scene(), make<Taker>());
  taker->takeTouches();
  taker->everyFrame(true);
  auto idle = make<Node>();
  // All of them hang below one node, so a single detach or add takes them off the stage or brings
  // them back.
  for (int i = 0; i < 5000; ++i) idle->add(make<Node>());
  rig.scene()->add(idle);
  // The two closures depend on their order: the first finds the idle nodes on the stage and takes
  // them off, the second works without them and brings them back for the next round. The reference
  // in idle keeps them alive in between.
  compare(
      "touches and timers with 5,000 idle nodes", 1.2,
      [&] {
        work(rig);
        idle->detach();
      },
      [&] {
        work(rig);
        rig.scene()->add(idle);
      });
}

// Plain records that are filled, stand in their parent's list, and are told of coming and going.
void makingNodes() {
  constexpr int count = 100000;
  // Stands in for a node: its fields have to be filled and its virtual methods called, as a bare
  // struct would make the baseline too cheap.
  struct Plain {
    virtual ~Plain() = default;
    virtual void enter() { phase = 1; }
    virtual void settle() { phase = 2; }
    virtual void startLeaving() { phase = 3; }
    virtual void leave() { phase = 0; }
    Plain* parent = nullptr;
    int phase = 0, z = 0, tag = -1;
    Vec at, anchor;
    Size size;
    float scaleX = 1, scaleY = 1, turn = 0;
    Color color;
    Transform local;
    std::vector<std::unique_ptr<Plain>> children;
    std::unique_ptr<Plain> extra;
  };
  // The plain record may not be larger than a Node, or the baseline would be slowed by filling
  // more memory.
  static_assert(sizeof(Plain) <= sizeof(Node));
  Rig rig;
  auto* parent = rig.scene()->add(make<Node>());
  Plain plain;
  compare(
      "adding and dropping 100,000 nodes", 2,
      [&] {
        for (int i = 0; i < count; ++i) parent->add(make<Node>());
        parent->clear();
      },
      [&] {
        for (int i = 0; i < count; ++i) {
          // The reference is good only until the next emplace_back, which may move the list's
          // elements.
          auto& child = plain.children.emplace_back(std::make_unique<Plain>());
          child->parent = &plain;
          child->enter();
          child->settle();
        }
        for (auto& child : plain.children) {
          child->startLeaving();
          child->leave();
          child->parent = nullptr;
        }
        // The vector keeps its room when cleared, so only the first round pays for its growth, and
        // the best round is what counts.
        plain.children.clear();
      });
}

// What a frame costs the processor, against loops over plain records that fill one vertex buffer with the same quads.
void sprites() {
  constexpr int count = 20000;
  struct Plain {
    Vec at, anchor{0.5f, 0.5f};
    Size size;
    float scaleX = 1, scaleY = 1, turn = 0;
    Color color{};
    uint8_t opacity = 255;
    Rect part{};
  };
  Rig rig;
  auto sheet = Texture::blank({256, 256});
  std::vector<Ref<Frame>> frames;
  // Cuts the sheet into four rows of four frames: number 6 begins at 128, 64.
  for (int i = 0; i < 16; ++i) frames.push_back(frameOf(sheet, {float(i % 4 * 64), float(i / 4 * 64), 64, 64}));
  std::vector<Sprite*> ours;
  std::vector<Plain> plain(count);
  for (int i = 0; i < count; ++i) {
    auto& frame = frames[size_t(i % 16)];
    Vec at{float(i % 640), float(i % 960)};
    ours.push_back(put(rig.scene(), make<Sprite>(frame), {.at = at, .turn = float(i % 360)}));
    plain[size_t(i)] = {.at = at, .size = {64, 64}, .turn = float(i % 360), .part = frame->area};
  }
  const Vec step{0.01f, 0.01f};
  Painter painter;
  // Four corners for each sprite, 80,000 in all; the plain loop starts at the front in every
  // round, so it fills the buffer exactly.
  std::vector<Vertex> vertices(count * 4);
  compare(
      "20,000 moving, turning sprites of one sheet", 1.5,
      [&] {
        // Everything moves and turns in each round, so no corner worked out for the last frame can
        // be used again.
        for (auto* sprite : ours) {
          sprite->setAt(sprite->at() + step);
          sprite->setTurn(sprite->turn() + 1);
        }
        painter.begin();
        rig.scene()->visit(painter);
        painter.end();
      },
      [&] {
        Vertex* out = vertices.data();
        for (auto& p : plain) {
          p.at += step;
          p.turn += 1;
          // The turn is in degrees and runs clockwise with y upwards: at 90 the point 1, 0 comes
          // to 0, -1.
          float angle = p.turn * float(M_PI / 180), sine = std::sin(angle), cosine = std::cos(angle);
          // The anchor is the point that stays in place: at 0.5 a width of 64 reaches from -32 to
          // 32.
          float left = -p.anchor.x * p.size.w * p.scaleX, right = left + p.size.w * p.scaleX;
          float bottom = -p.anchor.y * p.size.h * p.scaleY, top = bottom + p.size.h * p.scaleY;
          // Pixels of the sheet become fractions of it: a part 64 wide at 128 of 256 runs from 0.5
          // to 0.75.
          float u = p.part.x / sheet->size().w, uTo = (p.part.x + p.part.w) / sheet->size().w;
          float v = p.part.y / sheet->size().h, vTo = (p.part.y + p.part.h) / sheet->size().h;
          // Multiplies the colour by the opacity beforehand: 200 at an opacity of 51 becomes 40.
          auto channel = [&](unsigned c) { return c * p.opacity / 255; };
          // Red lies in the lowest byte and the opacity in the highest.
          uint32_t color =
              channel(p.color.r) | channel(p.color.g) << 8 | channel(p.color.b) << 16 | uint32_t(p.opacity) << 24;
          auto corner = [&](float x, float y, float u, float v) {
            *out++ = {{p.at.x + x * cosine + y * sine, p.at.y - x * sine + y * cosine}, {u, v}, color};
          };
          // The lower corners take the larger v, as y grows upwards while the rows of a picture
          // are counted downwards.
          corner(left, bottom, u, vTo);
          corner(right, bottom, uTo, vTo);
          corner(left, top, u, v);
          corner(right, top, uTo, v);
        }
      });
  // The painter still holds the count of the last round. Sprites of one sheet should share calls,
  // so 20,000 of them may take no more than three.
  std::printf("%-52s %10d%34s(at most 3)%s\n", "  their drawing calls", painter.calls(), "",
              painter.calls() > 3 ? "  TOO MANY" : "");
}

// Fifty systems of sparks, moved and drawn by the engine, against a loop that ages, moves and
// turns 200 plain particles for each system and writes their quads.
void particleSystems() {
  constexpr int systems = 50, most = 200;
  struct Plain {
    Vec at, speed;
    float age, life, spin, spinBy;
  };
  Rig rig;
  auto folder = std::filesystem::temp_directory_path() / "engine_bench";
  std::filesystem::create_directories(folder);
  files::write((folder / "spark").string(),
               "<plist><dict><key>picture</key><string>dot</string><key>rate</key><real>1000</real><key>life</"
               "key><real>0.6</real>"
               "<key>lifeVar</key><real>0.1</real><key>speed</key><real>100</real><key>angleVar</key><real>180</real>"
               "<key>pullY</key><real>-50</real><key>endSize</key><real>4</real><key>endSpinVar</key><real>180</real></"
               "dict></plist>");
  // No such picture is written anywhere; the rig is only told its size, and the plain loop starts
  // with the same 32.
  rig.pictureSize("dot", {32, 32});
  for (int i = 0; i < systems; ++i)
    put(rig.scene(), particles((folder / "spark").string()), {.at = {float(i * 10), 300}});
  // The description is needed only while the systems are made, so it can go before the first step.
  std::filesystem::remove_all(folder);
  // Runs on well beyond the longest life of 0.7 seconds, so that the rounds meet systems in which
  // sparks are dying and being born.
  rig.step(1.0 / 60, 200);

  // Follows the numbers of the description: any direction at a speed of 100, a life of 0.5 to 0.7
  // seconds, and a spin by up to 180 degrees either way.
  auto born = [] {
    float angle = float(rnd(360)) * float(M_PI / 180);
    return Plain{
        {}, {100 * std::sin(angle), 100 * std::cos(angle)}, 0, 0.5f + float(rnd(200)) / 1000, 0, float(rnd(360)) - 180};
  };
  std::vector<Plain> plain(systems * most);
  for (auto& p : plain) {
    p = born();
    // Ages are spread over the whole life, or all particles would die and be born in the same few
    // frames.
    p.age = p.life * float(rnd(100)) / 100;
  }
  Painter painter;
  std::vector<Vertex> vertices(plain.size() * 4);
  const float frame = 1 / 60.f;
  compare(
      "50 particle systems with 200 living particles", 1.5,
      [&] {
        Particles::advanceAll(frame);
        painter.begin();
        rig.scene()->visit(painter);
        painter.end();
      },
      [&] {
        Vertex* out = vertices.data();
        for (size_t i = 0; i < plain.size(); ++i) {
          Plain& p = plain[i];
          p.age += frame;
          // A dead particle is replaced in its own place, so there are always 10,000 to draw.
          if (p.age >= p.life) p = born();
          p.speed.y -= 50 * frame;
          p.at += p.speed * frame;
          // The size shrinks from 32 to 4 over the life: halfway it is 18, which makes half 9.
          float t = p.age / p.life, spin = (p.spin + p.spinBy * t) * float(M_PI / 180), half = (32 - 28 * t) / 2;
          float c = std::cos(spin) * half, s = std::sin(spin) * half;
          // Whole division finds the system: particle 450 belongs to number 2, which stands at x
          // 20.
          Vec at = p.at + Vec{float(i / most * 10), 300};
          *out++ = {{at.x - c - s, at.y + s - c}, {0, 1}, 0x00ffffff};
          *out++ = {{at.x + c - s, at.y - s - c}, {1, 1}, 0x00ffffff};
          *out++ = {{at.x - c + s, at.y + s + c}, {0, 0}, 0x00ffffff};
          *out++ = {{at.x + c + s, at.y - s + c}, {1, 0}, 0x00ffffff};
        }
      });
}

} // namespace

// Each benchmark's Rig is gone when it returns, before the next one makes its own.
int main() {
  actions();
  idleNodes();
  makingNodes();
  sprites();
  particleSystems();
}
