#include "compare.h"
#include "engine/app/rig.h"
#include "engine/scene/actions.h"

using namespace eng;

namespace {

// 10,000 nodes that move, against a loop that moves the same nodes by the same arithmetic.
void actions() {
  constexpr int count = 10000;
  constexpr double frame = 1.0 / 60;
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
    node->run(moveTo(1e6f, end));
    moves.push_back({node, {}, end, 0, 1e6});
  }
  rig.step(frame);
  compare(
      "10,000 running actions", 4, [&] { Actions::all().run(frame); },
      [&] {
        for (auto& move : moves) {
          move.elapsed = std::min(move.elapsed + frame, move.length);
          move.node->setAt(move.start + (move.end - move.start) * float(move.elapsed / move.length));
        }
      });
}

// Touches and a frame with 5,000 nodes that ask for nothing, against an empty stage.
void idleNodes() {
  auto work = [](Rig& rig) {
    for (int i = 0; i < 2000; ++i) {
      rig.tap({1, 1});
      rig.step(1.0 / 60);
    }
  };
  struct Taker : Node {
    bool ccTouchBegan(const Touch&) override { return true; }
  };
  // Both stages need the one there is, so the idle nodes come and go between the rounds.
  Rig rig;
  auto* taker = put(rig.scene(), make<Taker>());
  taker->takeTouches();
  taker->everyFrame(true);
  auto idle = make<Node>();
  for (int i = 0; i < 5000; ++i) idle->add(make<Node>());
  rig.scene()->add(idle);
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

void makingNodes() {
  constexpr int count = 100000;
  struct Block {
    char bytes[sizeof(Node)];
  };
  Rig rig;
  auto* parent = rig.scene()->add(make<Node>());
  std::vector<Block*> blocks;
  compare(
      "adding and dropping 100,000 nodes", 3,
      [&] {
        for (int i = 0; i < count; ++i) parent->add(make<Node>());
        parent->clear();
      },
      [&] {
        for (int i = 0; i < count; ++i) blocks.push_back(new Block);
        for (auto* block : blocks) delete block;
        blocks.clear();
      });
}

} // namespace

int main() {
  actions();
  idleNodes();
  makingNodes();
}
