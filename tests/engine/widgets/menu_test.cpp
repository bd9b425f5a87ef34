/*
 * Drives menus, items and a bare control with a simulated finger and checks what fires and which
 * picture shows. The fixture puts one menu with two items into the rig's scene. Each item appends
 * its letter to one shared string, so a single comparison tells which items fired and in what
 * order. The last two tests do without the fixture and look at an item and a control alone.
 */
#include "engine/widgets/menu.h"

#include "engine/app/rig.h"
#include "engine/draw/sprite.h"
#include "engine/widgets/control.h"

#include <gtest/gtest.h>

using namespace eng;

namespace {

Ref<Node> box(Size size) {
  auto node = make<Sprite>();
  node->setSize(size);
  return node;
}

// Two items of 20 x 20 around a and b.
constexpr Vec a{50, 50}, b{100, 50}, off{200, 200};

// The order of the members matters, as they are initialised from top to bottom: the menu needs the
// rig's scene, and the items need the menu.
struct MenuTest : testing::Test {
  Rig rig;
  std::string fired;
  Menu* menu = put(rig.scene(), make<Menu>());
  Item* addItem(Menu* menu, Vec at, char name) {
    // The callback holds this and a copy of the letter, so it outlives the call. The parameter
    // hides the member menu, which lets a test fill other menus.
    return put(menu, item(box({20, 20}), box({10, 10}), [=, this] { fired += name; }), {.at = at});
  }
  Item* first = addItem(menu, a, 'a');
  Item* second = addItem(menu, b, 'b');
  bool looksPressed(Item* item) { return item->pressed()->visible() && !item->normal()->visible(); }
};

TEST_F(MenuTest, FiresWhatTheFingerEndsOn) {
  // The first point is the touch, the rest are moves. A touch that begins beside the items fires
  // nothing, even if it ends on one. An item reaches 10 to each side of its middle: {10, 10} still
  // hits its corner, {11, 0} misses.
  struct {
    std::vector<Vec> way;
    const char* fired;
  } cases[]{
      {{a}, "a"},     {{a, off}, ""},           {{a, off, a}, "a"},     {{a, b}, "b"},
      {{off, a}, ""}, {{a + Vec{10, 10}}, "a"}, {{a + Vec{11, 0}}, ""},
  };
  for (auto& c : cases) {
    fired.clear();
    rig.down(c.way[0]);
    for (size_t i = 1; i < c.way.size(); i++) rig.move(c.way[i]);
    EXPECT_EQ(looksPressed(first) || looksPressed(second), *c.fired != 0);
    rig.up();
    EXPECT_FALSE(looksPressed(first) || looksPressed(second));
    EXPECT_EQ(fired, c.fired);
  }
  fired.clear();
  // The second finger must neither fire b nor take the touch away from a; the tap at the end shows
  // that the menu listens again.
  rig.down(a);
  rig.down(b, 1); // refused meanwhile
  rig.up(1);
  rig.cancel(); // only releases
  EXPECT_EQ(fired, "");
  EXPECT_FALSE(looksPressed(first));
  rig.tap(b);
  EXPECT_EQ(fired, "b");
}

TEST_F(MenuTest, RefusesWhatCannotBeSeenOrUsed) {
  struct {
    const char* what;
    std::function<void(bool)> set;
  } cases[]{
      {"disabled item", [&](bool on) { first->enable(!on); }},
      {"hidden item", [&](bool on) { first->setVisible(!on); }},
      {"menu switched off", [&](bool on) { menu->enable(!on); }},
      {"hidden above", [&](bool on) { rig.scene()->setVisible(!on); }},
      {"scaled away", [&](bool on) { menu->setScale(on ? 0 : 1); }},
      {"outside of a clip",
       [&](bool on) {
         // The item covers 40 to 60 both ways, so a clip of 30 x 30 leaves nothing of it.
         menu->setClip(on), menu->setSize(on ? Size{30, 30} : Size{640, 960});
       }},
  };
  for (auto& c : cases) {
    for (bool before : {true, false}) { // the touch, or while it lasts
      fired.clear();
      if (before) c.set(true);
      rig.down(a);
      if (!before) c.set(true);
      if (!before) rig.move(a);
      rig.up();
      EXPECT_EQ(fired, "") << c.what;
      c.set(false);
    }
    rig.tap(a);
    EXPECT_EQ(fired, "a") << c.what;
  }
}

TEST_F(MenuTest, TakesTheTopmostItem) {
  // This one covers 45 to 65 across, so a lies on both items. At equal z the later one wins, and z
  // -1 puts it below.
  auto* above = addItem(menu, a + Vec{5, 0}, 'c');
  rig.tap(a);
  above->setZ(-1);
  rig.tap(a);
  EXPECT_EQ(fired, "ca");
}

TEST_F(MenuTest, InnerMenusFireBeforeOuterOnes) {
  auto* inner = put(first, make<Menu>());
  addItem(inner, {10, 10}, 'i');
  // With equal priorities the order of registration could decide, and it would favour the outer
  // menu.
  for (auto* each : {menu, inner}) each->retake({.priority = -128});
  rig.scene()->add(menu->detach()); // entering registers the outer one first
  rig.tap(a);
  EXPECT_EQ(fired, "ia");
}

TEST_F(MenuTest, MayVanishInItsOwnCallbacks) {
  first->setFired([&] { menu->remove(); });
  rig.tap(a);
  EXPECT_EQ(rig.scene()->count(), 0);

  auto* other = put(rig.scene(), make<Menu>());
  addItem(other, a, 'x');
  // Phase 0 is the beginning. The menu goes away during that call, and the end must still be told.
  other->setPressMode({other, [&](Item* item, int phase) {
                         fired += phase ? '1' : '0';
                         if (!phase) item->parent()->remove();
                       }});
  rig.down(a);
  rig.up();
  EXPECT_EQ(fired, "01");
}

TEST_F(MenuTest, WorksAgainAfterLeavingInTheMiddleOfATouch) {
  rig.down(a);
  auto kept = menu->detach();
  rig.up();
  EXPECT_FALSE(looksPressed(first));
  rig.scene()->add(kept);
  rig.tap(a);
  EXPECT_EQ(fired, "a");
}

TEST_F(MenuTest, TellsBeginAndEndInPressMode) {
  // Sliding from a to b begins nothing on b, and a cancelled touch is ended like a lifted one.
  menu->setPressMode([&](Item* item, int phase) { fired += (item == first ? "a" : "b") + std::to_string(phase); });
  rig.down(a);
  rig.move(b);
  rig.up();
  rig.down(b);
  rig.cancel();
  EXPECT_EQ(fired, "a0a1b0b1");
}

TEST(Items, ShowTheirPictures) {
  Rig rig;
  auto normal = box({40, 20}), small = box({10, 10}), label = box({8, 8});
  // The same node is the normal and the pressed picture, so pressing must not hide it.
  auto button = item(normal, normal, small, {});
  EXPECT_EQ(button->count(), 2) << "one node for two pictures is added once";
  EXPECT_EQ(button->size(), (Size{40, 20}));
  EXPECT_EQ(small->at(), (Vec{20, 10}));
  button->press(true);
  EXPECT_TRUE(normal->visible());
  button->enable(false);
  EXPECT_TRUE(small->visible() && !normal->visible());
  button->setOpacity(100);
  EXPECT_EQ(small->opacity(), 100);
  button->setPictures(small);
  EXPECT_EQ(button->size(), (Size{10, 10}));
  EXPECT_EQ(small->at(), (Vec{5, 5}));
  EXPECT_EQ(normal->parent(), nullptr);
  EXPECT_TRUE(small->visible());
}

TEST(Controls, TellEverySetAlsoFromInside) {
  Rig rig;
  auto* control = put(rig.scene(), make<Control>());
  int first = 0, second = 0;
  control->onChange([&](Control* changed) {
    // The first call starts a second round inside the first. That inner round removes the control,
    // yet the outer one still reaches the second listener: two calls for each.
    if (++first == 1) changed->changed();
  });
  control->onChange([&] {
    ++second;
    control->remove();
  });
  control->changed();
  EXPECT_EQ(first, 2);
  EXPECT_EQ(second, 2);
}

} // namespace
