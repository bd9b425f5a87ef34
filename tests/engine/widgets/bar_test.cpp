/*
 * Draws a bar over a picture of four by two coloured pixels and compares the rows that show.
 */
#include "engine/widgets/bar.h"

#include "engine/draw/letters.h"

using namespace eng;

class Bars : public Drawing {};

TEST_F(Bars, ShowAPartOfTheirPicture) {
  struct {
    Vec origin, grow;
    float percent;
    Rows rows;
  } cases[]{
      {{0, 0}, {1, 0}, 50, {"rg..", "cm.."}},  {{0, 0.5f}, {1, 0}, 25, {"r...", "c..."}},
      {{1, 0}, {1, 0}, 50, {"..by", "..wk"}},  {{0.5f, 0}, {1, 0}, 50, {".gb.", ".mw."}},
      {{0, 0}, {0, 1}, 50, {"....", "cmwk"}},  {{0, 1}, {0, 1}, 50, {"rgby", "...."}},
      {{0, 0}, {1, 0}, 130, {"rgby", "cmwk"}}, {{0, 0}, {1, 0}, -5, {"....", "...."}},
      {{0, 0}, {1, 0}, NAN, {"....", "...."}},
  };
  auto bar = make<Bar>(frameOf({"rgby", "cmwk"}));
  bar->setAnchor({0, 0});
  for (auto& c : cases) {
    bar->origin = c.origin;
    bar->grow = c.grow;
    bar->setPercent(c.percent);
    EXPECT_EQ(drawn(bar.get(), 4, 2), c.rows) << c.percent;
    EXPECT_EQ(bar->size(), (Size{4, 2}));
  }
  bar->setPercent(25);
  // Mirrors the picture but not the origin, so the left column now shows y and k.
  bar->flip(true, false);
  EXPECT_EQ(drawn(bar.get(), 4, 2), (Rows{"y...", "k..."}));
}
