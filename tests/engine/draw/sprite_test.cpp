/*
 * Paints sprites and slices into a small grid and compares it, letter by letter, with the expected
 * rows, top row first. The tests stand a node with its lower left at the origin and then vary how
 * the picture is stored, which part is shown, how it is flipped or how far it is stretched. Sizes
 * are compared as well, because they follow the full picture, the chosen part or a set size, not
 * the area stored in the texture.
 */
#include "engine/draw/sprite.h"

#include "letters.h"

using namespace eng;

namespace {

// Stands with its lower left at the origin.
template <class T> Ref<T> atOrigin(Ref<T> node) {
  node->setAnchor({0, 0});
  return node;
}

// r g b y over c m w k, stored at once with its neighbours, trimmed, a quarter turn clockwise, and upside down.
const Rows upright{"rgby", "cmwk"};
// Gives the same 4 by 2 picture however it is stored. The b pixels around the packed and turned
// ones would show if a neighbour were read.
Ref<Frame> stored(std::string_view how) {
  if (how == "plain") return frameOf(upright);
  auto frame = make<Frame>();
  frame->full = {4, 2};
  if (how == "packed") {
    frame->texture = textureOf({"bbbbbb", "brgbyb", "bcmwkb", "bbbbbb"});
    frame->area = {1, 1, 4, 2};
  } else if (how == "turned") {
    frame->texture = textureOf({"bbbb", "bcrb", "bmgb", "bwbb", "bkyb"});
    // The area is measured as it lies in the texture, 2 wide and 4 high, while full stays upright.
    // The top row r g b y runs down the right column here.
    frame->area = {1, 1, 2, 4};
    frame->turned = true;
  } else if (how == "lowest first") {
    frame->texture = textureOf({"cmwk", "rgby"});
    frame->area = {0, 0, 4, 2};
    frame->lowestFirst = true;
  }
  return frame;
}

} // namespace

class Sprites : public Drawing {};

TEST_F(Sprites, ShowThePictureHoweverItIsStored) {
  struct Case {
    const char* what;
    Rect part; // none: the whole
    bool flipX, flipY;
    Rows shown;
  };
  // Storage must not change what is seen, so one table serves all four. Parts count from the upper
  // left, and pixels beyond an edge repeat it: {3, -1, 3, 3} asks for columns 3 to 5 and rows -1
  // to 1, which become column 3 and rows 0, 0, 1, hence y, y, k.
  for (auto how : {"plain", "packed", "turned", "lowest first"})
    for (auto& [what, part, flipX, flipY, shown] : {
             Case{"whole", {}, false, false, {"....", "rgby", "cmwk"}},
             Case{"flipped in x", {}, true, false, {"....", "ybgr", "kwmc"}},
             Case{"flipped in y", {}, false, true, {"....", "cmwk", "rgby"}},
             Case{"a part, from the upper left", {1, 0, 2, 1}, false, false, {"....", "....", "gb.."}},
             Case{"a part, flipped", {1, 0, 2, 1}, true, false, {"....", "....", "bg.."}},
             Case{"beyond the right and upper edge", {3, -1, 3, 3}, false, false, {"yyy.", "yyy.", "kkk."}},
             Case{"beyond the left and lower edge", {-1, 1, 3, 2}, false, false, {"....", "ccm.", "ccm."}},
             Case{"no width", {1, 0, 0, 1}, false, false, {"....", "....", "...."}},
         }) {
      auto sprite = atOrigin(make<Sprite>(stored(how)));
      if (part != Rect{}) sprite->setPart(part);
      sprite->flip(flipX, flipY);
      EXPECT_EQ(drawn(sprite.get(), 4, 3), shown) << how << ", " << what;
      EXPECT_EQ(sprite->size(), (part == Rect{} ? Size{4, 2} : Size{part.w, part.h})) << what;
    }
}

TEST_F(Sprites, DrawTrimmedPicturesAtTheirOffset) {
  auto frame = frameOf({"rg", "by"});
  // The offset counts from the upper left of the full picture: columns 0 and 3 and the lowest row
  // are clear.
  frame->offset = {1, 0};
  frame->full = {4, 3};
  auto sprite = atOrigin(make<Sprite>(frame));
  EXPECT_EQ(sprite->size(), (Size{4, 3}));
  EXPECT_EQ(drawn(sprite.get(), 4, 3), (Rows{".rg.", ".by.", "...."}));
  sprite->flip(true, false);
  EXPECT_EQ(drawn(sprite.get(), 4, 3), (Rows{".gr.", ".yb.", "...."}));
  sprite->flip(false, false);
  sprite->setPart({2, -1, 3, 3}); // the upper edge is stored and repeats, the right one is clear
  EXPECT_EQ(drawn(sprite.get(), 4, 3), (Rows{"g...", "g...", "y..."}));
}

TEST_F(Sprites, TakeAnotherPictureAndKeepTheRest) {
  auto sprite = make<Sprite>(frameOf({"rg", "by"}));
  sprite->add(make<Node>());
  sprite->setAt({5, 6});
  sprite->setFrame(frameOf({"rrr"}));
  EXPECT_EQ(sprite->size(), (Size{3, 1}));
  sprite->setPart({0, 0, 2, 1});
  sprite->setTexture(textureOf({"gbbb", "gbbb"})); // only the texture: the rectangle stays
  EXPECT_EQ(sprite->size(), (Size{2, 1}));
  EXPECT_EQ(sprite->count(), 1);
  EXPECT_EQ(sprite->at(), (Vec{5, 6}));
  atOrigin(sprite)->setAt({0, 0});
  EXPECT_EQ(drawn(sprite.get(), 3, 1), (Rows{"gb."}));

  auto empty = make<Sprite>();
  EXPECT_EQ(empty->size(), (Size{}));
  // With no frame there is no rectangle to keep, so the whole texture is shown.
  empty->setTexture(textureOf({"gb"}));
  EXPECT_EQ(empty->size(), (Size{2, 1}));
}

TEST_F(Sprites, StretchBetweenTheBordersOfASlice) {
  const Rows thirds{"rgb", "cwm", "ykr"};
  struct Case {
    const char* what;
    Size size;
    Rect stretch;
    Rows shown;
  };
  // An empty rectangle stretches the middle third. Others are clipped to the picture: {2, 1, 90,
  // 90} leaves columns 0 and 1 at their size, and column 2 fills the remaining 3 of 5.
  for (auto& [what, size, stretch, shown] : {
           Case{"thirds", {5, 4}, {}, {"rgggb", "cwwwm", "cwwwm", "ykkkr"}},
           Case{"as large as its borders", {2, 2}, {}, {"rb", "yr"}},
           Case{"no left column", {5, 3}, {0, 1, 2, 1}, {"rrggb", "ccwwm", "yykkr"}},
           Case{"the lower rows only", {3, 5}, {0, 2, 3, 1}, {"rgb", "cwm", "ykr", "ykr", "ykr"}},
           Case{"beyond the picture", {5, 3}, {2, 1, 90, 90}, {"rgbbb", "cwmmm", "ykrrr"}},
           Case{"quite outside", {4, 3}, {30, 30, 5, 5}, {"rgbb", "cwmm", "ykrr"}},
           Case{"no stretching width", {4, 3}, {1, 1, 0, 0}, {"rggb", "cwwm", "ykkr"}},
       }) {
    auto slice = atOrigin(make<Slice>(frameOf(thirds), stretch));
    EXPECT_EQ(slice->size(), (Size{3, 3}));
    slice->setSize(size);
    EXPECT_EQ(drawn(slice.get(), int(size.w), int(size.h)), shown) << what;
  }

  // Smaller than its borders it shrinks them in proportion: 4 and 2 columns in 3.
  auto slice = atOrigin(make<Slice>(frameOf({"rrrrgbb", "rrrrgbb"}), Rect{4, 0, 1, 2}));
  // The borders want 4 + 2 = 6 columns and get half of that: 2 of r and 1 of b, with none left for
  // g.
  slice->setSize({3, 2});
  EXPECT_EQ(drawn(slice.get(), 3, 2), (Rows{"rrb", "rrb"}));
  slice->flip(true, false);
  EXPECT_EQ(drawn(slice.get(), 3, 2), (Rows{"brr", "brr"}));
  // A size once set outlasts a new frame, whereas a sprite takes the size of its frame.
  slice->setFrame(frameOf({"k"}));
  EXPECT_EQ(slice->size(), (Size{3, 2}));
}
