/*
 * Checks a board whose pages turn sideways and whose parts follow each other up and down. The
 * fixture's string collects turns, as page and part, as well as taps on items, so a drag that
 * fired an item would show in the same comparison. The pages read their item counts through
 * references into counts, so a test changes a number there and reloads, and the vector must not be
 * resized.
 */
#include "engine/core/text.h"
#include "ui/item_menu.h"
#include "ui/scroll_board.h"
#include "widgets.h"

using namespace eng;

namespace {

// Three pages; the first one has 50 items in parts of 20, four in a row.
struct BoardTest : Widgets {
  std::string told;
  std::vector<int> counts{50, 3, 0};
  KScrollBoard* board;
  std::string heard() { return std::exchange(told, ""); }

  BoardTest() {
    rig.pictureSize("tableView_slider_out.png", {8, 24});
    rig.pictureSize("tableView_slider_in.png", {6, 16});
    auto* slider = put(rig.scene(), KSlider::create(), {.at = {250, 200}});
    slider->setSize({8, 160});
    board = put(rig.scene(), KScrollBoard::create({200, 160}, slider), {.at = {20, 100}});
    for (auto& count : counts)
      board->addPage(
          {50, 50}, [&count] { return count; }, [this](int index) { return cell(index); }, 20);
    board->setTurned([this] { told += fmt("%d.%d ", board->getPage(), board->getPart()); });
  }
  Ref<Node> cell(int index) {
    auto ground = make<Sprite>();
    ground->setSize({50, 50});
    auto menu = make<KMenu>();
    put(menu.get(), item(ground, nullptr, [=, this] { told += fmt("tap%d ", index); }));
    return menu;
  }
  // Without frames of rest the finger lets go in motion, which makes a swipe or a flick. Settling
  // and 200 more frames bring the board to a stand before the result is read.
  void drag(Vec from, Vec step, int steps, int rest = 0) {
    rig.down(from);
    for (int i = 0; i < steps; i++) {
      rig.move(from += step);
      rig.step();
    }
    rig.step(1. / 60, rest);
    rig.up();
    rig.settle();
    rig.step(1. / 60, 200);
  }
};

TEST_F(BoardTest, TurnsPagesSidewaysAndPartsUpAndDown) {
  EXPECT_EQ(heard(), "0.0 ");
  const float top = 160 - 260; // five rows and a margin
  EXPECT_EQ(board->getContainerY(), top);
  const Rect thumb = rig.scene()->childAt(0)->childAt(0)->box();
  EXPECT_EQ(thumb.w, 6);
  EXPECT_NEAR(thumb.h, 160 * 160 / 260.f, .1);
  EXPECT_NEAR(thumb.y + thumb.h, 160, .1);
  const struct {
    const char* name;
    Vec from, step;
    int steps, rest;
    const char* told;
    // Each case starts where the one before ended. The container's y runs from top, -100, at the
    // first row to 0 at the last: the third case starts at -50, is pulled up by 140 and so passes
    // the end into part 1. The way back enters part 0 at its end, 0.
    float y;
  } cases[] = {
      {"no part before the first", {100, 240}, {0, -10}, 12, 20, "", top},
      {"up a little", {100, 150}, {0, 5}, 10, 20, "", top + 50},
      {"past the lower end", {100, 110}, {0, 10}, 14, 20, "0.1 ", top},
      {"and back", {100, 240}, {0, -10}, 12, 20, "0.0 ", 0},
      {"a swipe", {100, 150}, {-10, 0}, 2, 0, "1.0 ", 0},
      {"a slow way back, not far enough", {100, 150}, {5, 1}, 10, 20, "1.0 ", 0},
      {"far enough", {60, 150}, {10, 1}, 13, 20, "0.0 ", 0},
      {"a swipe before the first page", {100, 150}, {10, 0}, 3, 0, "0.0 ", 0},
  };
  for (auto& one : cases) {
    drag(one.from, one.step, one.steps, one.rest);
    EXPECT_EQ(heard(), one.told) << one.name;
    EXPECT_EQ(board->getContainerY(), one.y) << one.name;
  }
  board->gotoPage(2);
  board->reloadData(0);
  EXPECT_EQ(heard(), "2.0 0.0 ");
  EXPECT_EQ(board->getPage(), 0);
}

TEST_F(BoardTest, OnlyATapFiresAnItem) {
  heard();
  rig.tap({100, 150});
  // 80 across and 50 up in the board is the second column of the third row: 2 * 4 + 1 = 9. At the
  // lower end the same spot shows the fifth row: 4 * 4 + 1 = 17.
  EXPECT_EQ(heard(), "tap9 ");
  drag({100, 150}, {0, 5}, 4);
  drag({100, 150}, {0, 40}, 4); // leaves the board on its way
  EXPECT_EQ(heard(), "");
  rig.tap({100, 150});
  EXPECT_EQ(heard(), "tap17 ");
}

TEST_F(BoardTest, FollowsItsData) {
  EXPECT_EQ(board->getPartCount(), 3);
  board->reloadData(0, 2);
  EXPECT_EQ(board->getItem(0, 39), nullptr);
  EXPECT_EQ(board->getItem(0, 41)->toWorld({}) - board->getItem(0, 40)->toWorld({}), (Vec{50, 0}));
  board->reloadData(0, 1);
  board->setContainerY(-20);
  counts[0] = 39;
  board->reloadData(0, 1); // in its place
  EXPECT_EQ(board->getContainerY(), -20);
  counts[0] = 20; // this part is no more
  board->reloadData(0, 1);
  EXPECT_EQ(board->getPart(), 0);
  EXPECT_TRUE(board->getItem(0, 19));
}

TEST_F(BoardTest, CoastsAfterAFlick) {
  const float before = board->getContainerY();
  drag({100, 120}, {0, 6}, 3);
  // From -100 this ends near -49, short of the end at 0, which would cut the coasting off.
  EXPECT_NEAR(board->getContainerY(), before + 18 + 33, 1); // 5.5 + 5 + … + .5
}

} // namespace
