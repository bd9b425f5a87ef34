/*
 * Drags cards between the places of a queue and checks who stands where afterwards. The fixture
 * writes exchanges as "0>2 " and taps as "0 " into one string, so a gesture that does both or
 * neither shows at once. After a gesture settle() lets the cards finish their flight before places
 * and scales are compared. The second test looks into the middle of a drag: the grip of the
 * finger, the glow, a second finger, and a queue that leaves the scene.
 */
#include "ui/change_queue.h"

#include "widgets.h"

#include <gmock/gmock.h>

using namespace eng;

// Four places in a row, at 40, 120, 200 and 280: A, B, a free one, and one that takes nobody.
struct Queue : Widgets {
  Queue() {
    std::vector<WQueueObjectInfo> places;
    for (int i = 0; i < 4; i++) {
      auto ground = make<Sprite>();
      ground->setSize({50, 50});
      ground->setAnchor({.5f, .5f});
      // The second place shows its object at half size, so the tests can tell that an object takes
      // on the scale of the place it lands in.
      places.push_back({.closed = i == 3, .ground = ground, .at = at(i), .scale = i == 1 ? .5f : 1.f});
    }
    for (auto* card : {&a, &b}) {
      *card = make<Sprite>();
      (*card)->setSize({40, 40});
    }
    places[0].object = a;
    places[1].object = b;
    queue->setQueueObjects(std::move(places));
    queue->exchanged = [this](int from, int to) { told += std::to_string(from) + ">" + std::to_string(to) + " "; };
    queue->tapped = [this](int place) { told += std::to_string(place) + " "; };
  }
  static Vec at(int place) { return {40 + 80 * float(place), 200}; }
  // Null for a place that nobody stands in.
  Sprite* standsAt(int place) { return queue->getQueueObjectAtIndex(place).object.get(); }

  WChangeQueueLayer* queue = put(rig.scene(), make<WChangeQueueLayer>(Rect{20, 150, 280, 100}));
  Ref<Sprite> a, b;
  std::string told;
};

TEST_F(Queue, CarriesObjectsToPlacesThatTakeThem) {
  struct Case {
    std::vector<Vec> way;
    const char* told;
    std::vector<Sprite*> order;
  };
  // The cases build on each other, as the queue is not reset: once A and B have changed places, B
  // moves from place 0 to the free place 2, and the last three cases find place 0 empty. Tapping
  // an empty place is still told, but dragging from it does nothing.
  for (auto& [way, expected, order] : std::vector<Case>{
           {{at(0)}, "0 ", {a.get(), b.get()}},                   // a tap
           {{at(0), {45, 210}, at(0)}, "", {a.get(), b.get()}},   // back again
           {{at(0), at(3)}, "", {a.get(), b.get()}},              // that one takes nobody
           {{at(0), {900, -900}}, "", {a.get(), b.get()}},        // far outside
           {{at(0), at(1)}, "0>1 ", {b.get(), a.get()}},          //
           {{at(0), at(2)}, "0>2 ", {nullptr, a.get(), b.get()}}, //
           {{at(0)}, "0 ", {nullptr, a.get(), b.get()}},          // the free place
           {{at(0), at(1)}, "", {nullptr, a.get(), b.get()}},     //
           {{{10, 10}, at(1)}, "", {nullptr, a.get(), b.get()}},  // began beside all places
       }) {
    told.clear();
    rig.down(way[0]);
    // The way starts with the point of the press again, so the single-point cases include a move
    // over no distance, which must still count as a tap.
    for (auto point : way) rig.move(point);
    rig.up();
    rig.settle();
    EXPECT_EQ(told, expected);
    for (size_t i = 0; i < order.size(); i++) {
      ASSERT_EQ(standsAt(int(i)), order[i]) << expected;
      if (!order[i]) continue;
      EXPECT_EQ(order[i]->at(), at(int(i)));
      EXPECT_EQ(order[i]->scale(), i == 1 ? .5f : 1.f);
    }
  }
}

TEST_F(Queue, FollowsOneFingerAndShowsWhereItLeads) {
  const int shown = queue->count();
  rig.down(at(0) + Vec{10, 0});
  rig.move(at(2) + Vec{10, 5});
  // The finger took hold 10 to the right of the middle and keeps that distance: at 210, 205 it
  // holds the card at 200, 205.
  EXPECT_EQ(a->at(), (at(2) + Vec{0, 5}));
  EXPECT_EQ(queue->count(), shown + 1) << "the place glows";
  rig.down(at(1), 1);
  rig.move(at(0), 1);
  EXPECT_EQ(b->at(), at(1)) << "one at a time";
  rig.up(1);
  rig.cancel();
  rig.settle();
  EXPECT_EQ(queue->count(), shown);
  // A cancelled touch ends like a release here: the card goes to the place it was over.
  EXPECT_EQ(told, "0>2 ");

  rig.down(at(1));
  rig.move({200, 230});
  auto kept = queue->detach(); // the screen goes with a finger on it
  put(rig.scene(), kept);
  // The interrupted drag is undone and B stands in its own place, although the finger was last at
  // 200, 230.
  EXPECT_EQ(b->at(), at(1));
}
