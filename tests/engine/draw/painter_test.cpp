/*
 * Checks what the painter puts on canvases and on the surface: blending, inherited looks, clips,
 * the fit of the design, child order and perspective. The tests build small node trees out of
 * plain shades and compare pixels or letter rows with values worked out by hand. The last two
 * visit a scene between begin() and end() and count the painter's calls, which shows what was left
 * out or sent together. SetUp() gives each test a design of one point a pixel.
 */
#include "engine/draw/painter.h"

#include "engine/scene/stage.h"
#include "letters.h"

using namespace eng;

namespace {

Ref<Shade> shadeAt(Rect box, Color color, int opacity = 255) {
  auto result = shade(color, opacity, {box.w, box.h});
  result->setAt({box.x, box.y});
  return result;
}

struct Rgba {
  int r, g, b, a;
};
// Four bytes a pixel, row after row: in a picture 3 wide, x = 1, y = 2 starts at byte (2 * 3 + 1)
// * 4 = 28. There is no range check.
Rgba pixel(const Pixels& pixels, int x = 0, int y = 0) {
  const uint8_t* p = &pixels.bytes[size_t(y * pixels.w + x) * 4];
  return {p[0], p[1], p[2], p[3]};
}
// Two steps of slack a channel, as products like 204 * 128 / 255 = 102.4 may be rounded at more
// than one stage.
void expectNear(Rgba found, Rgba wanted, const char* what) {
  for (auto part : {&Rgba::r, &Rgba::g, &Rgba::b, &Rgba::a}) EXPECT_NEAR(found.*part, wanted.*part, 2) << what;
}

constexpr Color red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255};

} // namespace

class Painting : public Drawing {
protected:
  // Set before each test because the stage keeps its design: the test that fits 32 x 24 points
  // does not put it back.
  void SetUp() override {
    Drawing::SetUp();
    stage().setSurface({64, 64});
    stage().setDesign({64, 64});
  }
};

TEST_F(Painting, BlendsPremultipliedPictures) {
  constexpr Blend hole{Factor::Zero, Factor::OneMinusSourceAlpha}, copy{Factor::One, Factor::Zero};
  struct Case {
    const char* what;
    Color below;
    int belowOpacity;
    Color color;
    int opacity;
    Blend blend;
    Rgba seen;
  };
  // Colours are multiplied by their opacity before blending: red at 128 is (128, 0, 0, 128). Over
  // full blue 127/255 of the blue remains, giving (128, 0, 127, 255); a half hole adds nothing and
  // leaves (0, 0, 127, 127); a copy at opacity 0 replaces the blue with zeros.
  for (auto& [what, below, belowOpacity, color, opacity, blend, seen] : {
           Case{"half over full", blue, 255, red, 128, {}, {128, 0, 127, 255}},
           Case{"white on white stays white", white, 255, white, 128, {}, {255, 255, 255, 255}},
           Case{"half over nothing", blue, 0, red, 128, {}, {128, 0, 0, 128}},
           Case{"added light", blue, 255, red, 128, additive, {128, 0, 255, 255}},
           Case{"a hole", blue, 255, red, 255, hole, {0, 0, 0, 0}},
           Case{"half a hole", blue, 255, red, 128, hole, {0, 0, 127, 127}},
           Case{"copied as it is", blue, 255, red, 0, copy, {0, 0, 0, 0}},
       }) {
    Canvas canvas({1, 1});
    canvas.begin(below, belowOpacity);
    auto top = shadeAt({0, 0, 1, 1}, color, opacity);
    top->setBlend(blend);
    canvas.draw(top.get());
    canvas.end();
    expectNear(pixel(canvas.image()), seen, what);
    // Drawing must leave the node's own blend as it was set.
    EXPECT_EQ(top->blend(), blend);
  }
}

TEST_F(Painting, PassesColourAndOpacityOnlyWhenTold) {
  struct Picky : Sprite {
    using Sprite::Sprite;
    bool inherits() const override { return false; }
  };
  struct Case {
    const char* what;
    bool opacity, color, refuses;
    Rgba seen;
  };
  // White at 204 under a parent at 128 gives 204 * 128 / 255 = 102 in all four channels, and red
  // keeps only red and alpha of it. The refusing child comes out as if nothing had been passed on.
  for (auto& [what, opacity, color, refuses, seen] : {
           Case{"neither", false, false, false, {204, 204, 204, 204}},
           Case{"opacity", true, false, false, {102, 102, 102, 102}},
           Case{"colour", false, true, false, {204, 0, 0, 204}},
           Case{"both", true, true, false, {102, 0, 0, 102}},
           Case{"refused", true, true, true, {204, 204, 204, 204}},
       }) {
    auto parent = make<Sprite>();
    parent->setOpacity(128);
    parent->setColor(red);
    parent->cascade(opacity, color);
    auto holder = make<Node>(); // passes on what it gets, though it has no look of its own
    holder->cascade(opacity, color);
    parent->add(holder);
    Ref<Sprite> child = refuses ? Ref<Sprite>(make<Picky>(frameOf({"w"}))) : make<Sprite>(frameOf({"w"}));
    child->setAnchor({0, 0});
    child->setOpacity(204);
    holder->add(child);
    expectNear(pixel(snapshot(parent.get(), {1, 1})->image()), seen, what);
    // What is inherited counts for the drawing only; the child's own value stays.
    EXPECT_EQ(child->opacity(), 204);
  }
}

TEST_F(Painting, HoldsSubtreesToTheirClips) {
  auto root = make<Node>();
  auto outer = make<Node>(), inner = make<Node>();
  outer->setSize({4, 2});
  outer->setAt({1, 1});
  outer->setClip(true);
  inner->setSize({4, 4});
  inner->setAt({2, -1});
  inner->setClip(true);
  root->add(outer);
  outer->add(inner);
  // The outer clip covers x 1 to 4 and y 1 to 2 of the root. The inner one starts at (1 + 2, 1 -
  // 1) = (3, 0) and is cut by the outer, so red is left with x 3 to 4 in two rows. Green starts at
  // (0, 2) and shows at x 1 to 2 in the upper row alone.
  inner->add(shadeAt({-9, -9, 30, 30}, red));
  outer->add(shadeAt({-1, 1, 3, 9}, green)); // behind the inner clip the outer one holds again
  root->add(shadeAt({5, 0, 1, 1}, blue));
  EXPECT_EQ(drawn(root.get(), 6, 4), (Rows{"......", ".ggrr.", "...rr.", ".....b"}));
  outer->setAt({0, 0}); // read anew each time
  EXPECT_EQ(drawn(root.get(), 6, 4), (Rows{"......", "......", "ggrr..", "..rr.b"}));
  // Clips shrink with their node: the outer one is now two pixels wide, and the inner one starts
  // at 2 * 0.5 = 1, which leaves one column for each colour.
  outer->setScaleX(0.5f);
  EXPECT_EQ(drawn(root.get(), 6, 4), (Rows{"......", "......", "gr....", ".r...b"}));
}

// On the surface of 64 x 64 a design of 32 x 24 points is shown twice as large, with bars of 8 pixels below and above.
TEST_F(Painting, FitsTheDesignIntoTheSurface) {
  stage().setDesign({32, 24});
  auto scene = make<Scene>();
  scene->add(shadeAt({-50, -50, 200, 200}, red));
  auto page = make<Node>();
  // Clip edges between pixels go down to whole ones. Twice 2.2 is 4.4, so blue starts at column 4
  // and ends before 24; upwards it runs from 8 + 2 = 10 to 8 + 2 * 6.3 = 20.6, so row 19 is the
  // last.
  page->setSize({10, 5.3f});
  page->setAt({2.2f, 1});
  page->setClip(true);
  page->add(shadeAt({-9, -9, 90, 90}, blue));
  scene->add(page);
  Painter painter;
  painter.begin();
  scene->visit(painter);
  painter.end();
  Rows rows = rowsOf(readSurface(64, 64));
  // Rows are stored highest first, while the table below counts from the lower edge.
  auto row = [&](int fromBelow) { return rows[size_t(63 - fromBelow)]; };
  const std::string bar(64, 'k'), plain(64, 'r'), clipped = "rrrr" + std::string(20, 'b') + std::string(40, 'r');
  for (auto& [y, seen] : {std::pair{0, bar},
                          {7, bar},
                          {8, plain},
                          {9, plain},
                          {10, clipped},
                          {19, clipped},
                          {20, plain},
                          {55, plain},
                          {56, bar},
                          {63, bar}})
    EXPECT_EQ(row(y), seen) << y;
}

TEST_F(Painting, DrawsChildrenBelowZeroFirst) {
  for (auto kind : {0, 1, 2}) {
    Ref<Node> parent;
    if (kind == 0) parent = make<Sprite>(frameOf({"rr"}));
    if (kind == 1) parent = make<Slice>(frameOf({"rr"}));
    if (kind == 2) parent = shadeAt({0, 0, 2, 1}, red);
    parent->setAnchor({0, 0});
    // Green is three wide and lies under the parent, which hides all but its last column; blue has
    // the default order and lies above the parent. This must hold for each kind of node that draws
    // something itself.
    parent->add(shadeAt({0, 0, 3, 1}, green), -10);
    parent->add(shadeAt({1, 0, 1, 1}, blue));
    EXPECT_EQ(drawn(parent.get(), 3, 1), (Rows{"rbg"})) << kind;
  }
}

TEST_F(Painting, ShowsTiltsInPerspective) {
  struct Case {
    const char* what;
    float x, y;
    Orbit orbit;
    int width, height;           // about, through the middle
    int leftHeight, rightHeight; // how high the outer columns are, compared
    char upperLeft;              // colour of that quarter
  };
  // Four quarters of 20 x 20, seen from 64 away.
  for (auto& [what, x, y, orbit, width, height, left, right, upperLeft] : {
           Case{"face-on", 0, 0, {}, 40, 40, 0, 0, 'r'},
           Case{"the right edge away", 0, 45, {}, 30, 40, 1, 0, 'r'},
           Case{"the left edge away", 0, -45, {}, 30, 40, 0, 1, 'r'},
           Case{"edge-on", 0, 90, {}, 0, 0, 0, 0, '.'},
           Case{"edge-on, the other way", -90, 0, {}, 0, 0, 0, 0, '.'},
           Case{"mirrored left to right", 0, 180, {}, 40, 40, 0, 0, 'g'},
           Case{"mirrored upside down", 180, 0, {}, 40, 40, 0, 0, 'b'},
           Case{"orbit like a tilt", 0, 0, {45, 0, 0, 0}, 30, 40, 1, 0, 'r'},
           Case{"orbit about a lying axis", 0, 0, {180, 0, 90, 0}, 40, 40, 0, 0, 'b'},
           Case{"orbit half round", 0, 0, {180, 0, 0, 0}, 40, 40, 0, 0, 'g'},
       }) {
    auto holder = make<Node>(); // the children turn with it
    holder->setSize({40, 40});
    holder->setAnchor({0.5f, 0.5f});
    holder->setAt({32, 32});
    for (auto& [box, color] : {std::pair{Rect{0, 20, 20, 20}, red},
                               {Rect{20, 20, 20, 20}, green},
                               {Rect{0, 0, 20, 20}, blue},
                               {Rect{20, 0, 20, 20}, white}})
      holder->add(shadeAt(box, color));
    // With a tilt of 45 an edge 20 from the middle moves to 14.1 across and 14.1 in depth. The far
    // one is seen at 14.1 * 64 / 78.1 = 11.6 and the near one at 14.1 * 64 / 49.9 = 18.1, together
    // about 30 wide.
    holder->setTiltX(x);
    holder->setTiltY(y);
    holder->setOrbitState(orbit);
    Rows rows = drawn(holder.get(), 64, 64);
    auto heightAt = [&](int column) {
      return int(std::count_if(rows.begin(), rows.end(), [&](auto& row) { return row[size_t(column)] != '.'; }));
    };
    int wide = 64 - int(std::count(rows[32].begin(), rows[32].end(), '.'));
    EXPECT_NEAR(wide, width, 2) << what;
    EXPECT_NEAR(heightAt(31), height, 2) << what;
    // This pixel is only a few steps left of and above the middle at 32, so it stays inside its
    // quarter when the picture gets narrower.
    EXPECT_EQ(rows[26][27], upperLeft) << what;
    // The table's 1 and 0 only say which side is higher. Columns 20 and 43 lie equally far from
    // the middle, just inside the far edge at 32 + 11.6, and the 2 keeps ragged edges from
    // counting as a difference.
    EXPECT_EQ(heightAt(20) > heightAt(43) + 2, left > right) << what;
    EXPECT_EQ(heightAt(43) > heightAt(20) + 2, right > left) << what;
  }
}

TEST_F(Painting, LeavesOutWhatABackgroundHides) {
  struct Case {
    const char* what;
    Rect box;
    int opacity;
    bool clipped;
    int calls;
  };
  drawn(shadeAt({0, 0, 1, 1}, red).get(), 1, 1); // from its first drawing on a texture knows that it is opaque
  // One call means that the sprite underneath was dropped, two that it was drawn as well. A single
  // free column or row, or an opacity of 254, is enough to keep it.
  for (auto& [what, box, opacity, clipped, calls] : {
           Case{"all over", {0, 0, 64, 64}, 255, false, 1},
           Case{"larger than the window", {-9, -9, 99, 99}, 255, false, 1},
           Case{"a gap on the left", {1, 0, 64, 64}, 255, false, 2},
           Case{"a gap above", {0, 0, 64, 63}, 255, false, 2},
           Case{"a dim page", {0, 0, 64, 64}, 254, false, 2},
           Case{"held to a part", {0, 0, 64, 64}, 255, true, 2},
       }) {
    auto scene = make<Scene>(), page = make<Scene>();
    scene->add(make<Sprite>(frameOf({"rg"})))->setAt({9, 9});
    scene->add(page);
    // Narrower than the window, so that with the clip on, columns 60 to 63 stay uncovered although
    // the shade itself would fill them.
    page->setSize({60, 64});
    page->setClip(clipped);
    page->add(shadeAt(box, blue, opacity));
    Painter painter;
    painter.begin();
    scene->visit(painter);
    painter.end();
    EXPECT_EQ(painter.calls(), calls) << what;
  }
}

TEST_F(Painting, SendsNeighboursTogether) {
  auto texture = textureOf({"rg"}), other = textureOf({"b"});
  struct Case {
    const char* what;
    std::function<void(Sprite&, int)> change;
    int calls;
  };
  // A new call starts where the texture or the clip changes, not for another place, turn, opacity
  // or one of these two blends. Textures in turn give ten calls; a clip on sprite 5 alone splits
  // the row into 0 to 4, 5 and 6 to 9. Opacity starts at 1, since a sprite at 0 is not drawn.
  for (auto& [what, change, calls] : {
           Case{"one texture",
                [](Sprite&s, int i) {
                  s.setAt({float(i), 0}), s.setTurn(float(i)), s.setOpacity(i + 1);
                },
                1},
           Case{"added light among them", [](Sprite&s, int i) { s.setBlend(i % 2 ? additive : Blend()); }, 1},
           Case{"two textures in turn",
                [&](Sprite&s, int i) {
                  if (i % 2) s.setTexture(other);
                },
                10},
           Case{"another clip", [](Sprite&s, int i) { s.setClip(i == 5); }, 3},
           Case{"nothing to see", [](Sprite&s, int) { s.setOpacity(0); }, 0},
       }) {
    auto scene = make<Scene>();
    for (int i = 0; i < 10; ++i) {
      auto sprite = make<Sprite>(eng::frameOf(texture));
      sprite->setAt({5, 5});
      change(*sprite, i);
      scene->add(sprite);
    }
    // Recording keeps one entry a visible sprite; they are joined into calls only when painted.
    EXPECT_EQ(Painter::record(*scene).size(), calls ? 10u : 0u) << what;
    Painter painter;
    painter.begin();
    scene->visit(painter);
    painter.end();
    EXPECT_EQ(painter.calls(), calls) << what;
  }
}
