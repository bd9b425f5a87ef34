/*
 * Checks a scrolling, paged list of rows: taps, drags, coasting, page turns, selecting, deleting
 * by a swipe, and rebuilding while a finger is down. The base fixture puts 20 rows of 50 into a
 * list 300 high, which therefore scrolls from 0 to 700. Callbacks add words and indices to one
 * string, and heard() returns and empties it, so the order and number of calls are compared
 * together. The list asks for the row count through a function that reads a member; a test that
 * changes the member then reloads the list or names the row that changed.
 */
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/table_view.h"
#include "widgets.h"

using namespace eng;

namespace {

constexpr float rowHeight = 50;

struct TableTest : Widgets {
  std::string told;
  int rows = 20;
  LTableView* list;
  TableTest() {
    for (auto name : {"tableView_slider_out2.png", "tableView_slider_in2.png"}) rig.pictureSize(name, {4, 12});
    rig.pictureSize("tableView_arrows_down.png", {16, 16});
    rig.pictureSize("share_py.png", {60, 30});
    list = put(rig.scene(), LTableView::create(300), {.at = {10, 100}});
    list->setRows([this] { return rows; }, [](int) { return LTableViewCell::create(Size{200, rowHeight}); });
    list->setTapped([this](LTableViewCell*, int index) { tell(index); });
    list->readData(true);
  }
  void tell(int index, const char* what = "") { told += what + std::to_string(index) + " "; }
  std::string heard() { return std::exchange(told, ""); }
  // Rows count from the top, y from the bottom: row 3 lies 300 - 50 * 3.5 = 125 above the list's
  // lower edge. This holds at offset 0, so tests go back with setNodePosY(0) before they use it
  // again.
  Vec middle(int row) const { // of a row on the first page while the list shows its top
    return list->toWorld({100, 300 - rowHeight * (float(row) + .5f)});
  }
  // At the top the inner node stands at 300, the height of the list, and scrolling on raises it.
  float scrolled() const { return list->getNode()->at().y - 300; }
  // Leaves the finger down: the caller has to lift it and can look at the list or let frames pass
  // first. A frame goes by before each move, which gives a flick its pace.
  void drag(Vec from, std::vector<Vec> steps) {
    rig.down(from);
    for (Vec step : steps) {
      rig.step();
      rig.move(from += step);
    }
  }
  void pull(float way) { // slowly, so that nothing coasts
    drag(middle(2), std::vector<Vec>(size_t(std::abs(way)), {0, way > 0 ? 1.f : -1.f}));
    rig.step(1. / 60, 10);
    rig.up();
  }
};

TEST_F(TableTest, RowsTakeTapsAndTheListTakesDrags) {
  rig.tap(middle(3));
  EXPECT_EQ(heard(), "3 ");
  drag(middle(3), {{0, 1}, {1, 1}}); // a finger is never quite still
  // Two points already scroll the list, but the row still gets its tap.
  EXPECT_EQ(scrolled(), 2);
  rig.up();
  EXPECT_EQ(heard(), "3 ");
  drag(middle(3), {{0, 30}});
  EXPECT_EQ(scrolled(), 32);
  rig.up();
  EXPECT_EQ(heard(), "");
  rig.tap(list->toWorld({100, -5})); // half of a row lies beyond the end
  EXPECT_EQ(heard(), "");
  list->setTouchMoved(false);
  list->setNodePosY(0);
  drag(middle(3), {{0, 30}});
  EXPECT_EQ(scrolled(), 0);
}

TEST_F(TableTest, CoastsAfterAFlickAndStopsAtItsEnds) {
  const struct {
    std::vector<float> moves;
    int rest; // frames before the finger lets go
    // A pace that loses a 48th each frame runs at most 48 times its start: 2 gives 96 after the 12
    // dragged, 108 in all, and 10 gives 480 after 20, 500 in all. It may stop sooner, hence the
    // ranges. The last flick has pace for more than the list is long and must be held at 700.
    float least, most;
  } flicks[] = {
      {{10, 1}, 0, 11, 11},    // slowed down before
      {{10, 2}, 0, 30, 110},   // 2 a frame, less a 48th each frame
      {{10, 10}, 0, 450, 500}, // 10 a frame
      {{10, 10}, 2, 450, 500}, // the touch screen's pace is not the game's
      {{10, 10}, 20, 20, 20},  // rested before
      {{40, 60}, 0, 700, 700}, // up to the last row, no further
  };
  for (auto& flick : flicks) {
    list->setNodePosY(0);
    std::vector<Vec> steps;
    for (float move : flick.moves) steps.push_back({0, move});
    drag(middle(5), steps);
    rig.step(1. / 60, flick.rest);
    rig.up();
    float before = scrolled();
    for (int frame = 0; frame < 400; frame++) {
      rig.step();
      // The pace is capped at 320 / 15, about 21.3 points a frame, so a last move of 60 does not
      // count in full.
      EXPECT_LE(scrolled() - before, 320 / 15.f + .01f);
      EXPECT_LE(scrolled(), 700);
      before = scrolled();
    }
    EXPECT_GE(scrolled(), flick.least) << flick.moves.back();
    EXPECT_LE(scrolled(), flick.most) << flick.moves.back();
  }
}

TEST_F(TableTest, SpringsBackWhenPulledPastAnEnd) {
  float before = 0, step = 1;
  rig.down(middle(1));
  for (int i = 1; i <= 250; i++) { // follows ever slower, and never back
    rig.move(middle(1) - Vec{0, float(i)});
    EXPECT_LT(scrolled(), before);
    // No step may be longer than the one before, and the first no longer than the finger's own 1
    // point; .001 allows for rounding.
    EXPECT_LE(before - scrolled(), step + .001f);
    step = before - scrolled();
    before = scrolled();
  }
  EXPECT_GT(scrolled(), -150);
  rig.up();
  rig.settle();
  EXPECT_EQ(scrolled(), 0);
  list->setCanSkip(false);
  drag(middle(1), {{0, -50}});
  EXPECT_EQ(scrolled(), 0);
}

TEST_F(TableTest, PullingPastAnEndTurnsThePage) {
  rows = 65;
  list->readData(true);
  EXPECT_EQ(list->getMaxPage(), 3);
  const auto end = [&](int pages) {
    pull(pages > 0 ? 80 : -80);
    rig.settle();
    rig.step(1. / 60, 60);
  };
  end(-1); // nothing before the first
  EXPECT_EQ(list->getPage(), 1);
  // Far beyond the page, so the list is held at its end, from where a pull turns the page.
  list->setNodePosY(10000);
  end(1);
  EXPECT_EQ(list->getPage(), 2);
  EXPECT_EQ(scrolled(), 0);
  rig.tap(middle(0));
  EXPECT_EQ(heard(), "30 ");
  end(-1);
  EXPECT_EQ(list->getPage(), 1);
  EXPECT_EQ(scrolled(), 30 * rowHeight - 300); // the end of the page before
  list->setPage(7);
  EXPECT_EQ(list->getPage(), 3);
  EXPECT_EQ(list->getTableViewHight(), 5 * rowHeight);
  EXPECT_EQ(scrolled(), 0);

  // Whatever comes in the middle of a turn, the list goes on.
  for (auto& [name, disturb] :
       std::map<std::string, std::function<void()>>{{"new data", [&] { list->readData(false); }},
                                                    {"fewer rows", [&] { rows = 3, list->readData(false); }},
                                                    {"scrolled", [&] { list->setNodePosY(0); }},
                                                    {"away and back", [&] { rig.scene()->add(list->detach()); }}})
    for (int frames : {5, 15}) {
      rows = 65;
      // Goes back to the first page, whichever one the round before ended on.
      list->readData(true);
      list->setNodePosY(10000);
      pull(80);
      rig.step(1. / 60, frames);
      disturb();
      rig.settle();
      list->setNodePosY(0);
      rig.tap(middle(0));
      // After 5 frames the page has not changed yet and its first row is 0. After 15 the second
      // page stands, which begins with 30, unless only 3 rows are left.
      EXPECT_EQ(heard(), frames == 5 || rows == 3 ? "0 " : "30 ") << name << frames;
      drag(middle(0), {{0, 10}});
      EXPECT_EQ(scrolled(), rows == 3 ? scrolled() : 10) << name;
      rig.up();
    }
}

// For the row that then stands there, if the player sees the same.
TEST_F(TableTest, ATapCountsWhileItsListIsBuiltAnew) {
  std::vector<std::string> names{"Ada", "Ben", "Cy", "Dan", "Eve", "Flo", "Gus", "Hal"};
  std::string price = "10";
  rig.pictureSize("numbers.png", {100, 10});
  list->setRows([&] { return int(names.size()); },
                [&](int index) {
                  auto row = LTableViewCell::create(Size{200, rowHeight});
                  auto* room = put(row.get(), make<Node>(), {.at = {40, 25}});
                  room->setSize({30, 20});
                  room->setClip(true);
                  put(room, text(names[size_t(index)], 12), {.at = room->middle()});
                  put(row.get(), digits(price, "numbers.png", {10, 10}), {.at = {80, 25}});
                  auto* button = put(row.get(), LButton::create(Size{40, 40}), {.at = {150, 25}});
                  button->setTarget([=, this] { tell(index, "button "); });
                  return row;
                });
  list->readData(true);
  // Has the list rebuilt between touch and release, and again a frame later. Changes to the names
  // and the price stay for the calls that follow.
  const auto tapped = [&](Vec at, const std::function<void()>& change) {
    rig.down(at);
    change();
    list->readData(false);
    rig.step();
    list->reLoadData();
    rig.up();
    return heard();
  };
  const Vec button{50, 0};
  EXPECT_EQ(tapped(middle(3), [] {}), "3 ");
  EXPECT_EQ(tapped(middle(3) + button, [&] { names.back() = "Ida"; }), "3 button 3 ") << "as without it";
  EXPECT_EQ(tapped(middle(3), [&] { names.insert(names.begin(), "New"); }), "") << "somebody else stands there";
  EXPECT_EQ(tapped(middle(3), [&] { price = "90"; }), "") << "at another price";
  EXPECT_EQ(tapped(middle(3) + button, [&] { names.erase(names.begin()); }), "");
  EXPECT_EQ(tapped(middle(3), [&] { rig.move(middle(3) + Vec{0, 30}); }), "") << "a drag";
  EXPECT_EQ(scrolled(), 30);
}

TEST_F(TableTest, ADragFiresNoButton) {
  LMenu* button = nullptr;
  list->setRows([this] { return rows; },
                [&](int index) {
                  auto row = LTableViewCell::create(Size{200, rowHeight});
                  auto* own = put(row.get(), LMenu::create(Size{80, 40}), {.at = {100, 25}});
                  own->setTarget([this, index] { tell(index, "button"); });
                  own->setTarget([this, index] { tell(index, "up"); }, TouchUpSide);
                  if (index == 3) button = own;
                  return row;
                });
  list->readData(true);
  rig.tap(middle(3));
  EXPECT_EQ(heard(), "3 up3 button3 "); // the row hears the end first
  drag(middle(3), {{0, 20}});
  EXPECT_EQ(scrolled(), 20);
  // The button is still lit after the first 20 points; one more puts it out, and the release then
  // reaches the TouchUpSide target but not the other one.
  rig.step(1. / 60, 20);
  EXPECT_EQ(button->getTouchState(), Highlighted);
  rig.move(middle(3) + Vec{0, 21});
  EXPECT_EQ(button->getTouchState(), Normal);
  rig.up(); // the button has come along below the finger
  EXPECT_EQ(heard(), "up3 ");
}

// Not what lies below it, and nothing while the list or the row moves. The list follows the finger all the same.
TEST_F(TableTest, ATapFiresOneButtonAtMost) {
  auto* behind = put(rig.scene(), LMenu::create(Size{320, 480}), {.at = {160, 240}, .z = -1});
  behind->setTouchDispatcher(true, 0);
  behind->setTarget([this] { told += "behind "; });
  list->setTapped([](LTableViewCell*, int) {});
  list->setRows(
      [this] { return rows; },
      [&](int index) {
        auto row = LTableViewCell::create(Size{200, rowHeight});
        // Both cover the same 200 x 40; the one added later lies on top and has to be the one that
        // fires.
        for (const char* name : {"ground", "top"})
          put(row.get(), LMenu::create(Size{200, 40}), {.at = {100, 25}})->setTarget([=, this] { tell(index, name); });
        return row;
      });
  list->readData(true);
  list->setEdit(true);
  const Vec deleteButton = middle(3) + Vec{50, 0};
  const struct {
    const char* what;
    std::function<void()> before;
    Vec at;
    // The first is for a tap amid the movement, the second for a tap at the place of row 3 a
    // second later. A tap on the flying list just stops it, and by then it has run far enough for
    // row 4 to lie there.
    const char *told, *toldLater;
  } cases[] = {
      {"rests", [] {}, middle(3), "top3 ", "top3 "},
      {"flies",
       [&] {
         drag(middle(5), {{0, 20}, {0, 20}}), rig.up(), rig.step();
       },
       middle(3), "", "top4 "},
      {"swiped",
       [&] {
         drag(middle(3), {{-10, 1}}), rig.up(), rig.step(1. / 60, 30);
       },
       deleteButton, "", "top3 "},
      {"slides out", [&] { list->removeTableCellAtIndex(3, true), rig.step(); }, middle(3), "", "top3 "},
  };
  for (auto& one : cases) {
    list->readData(true);
    one.before();
    rig.tap(one.at);
    EXPECT_EQ(heard(), one.told) << one.what;
    const float stopped = scrolled();
    rig.step(1. / 60, 60);
    EXPECT_EQ(scrolled(), stopped) << one.what;
    rig.tap(middle(3));
    EXPECT_EQ(heard(), one.toldLater) << one.what;
  }
}

struct Selecting : TableTest, LTableViewDelegate {
  bool agrees = true;
  void tableCellTouched(LTableView*, LTableViewCell*, unsigned index) override { tell(int(index), "+"); }
  void tableCellNoTouched(LTableView*, LTableViewCell* cell, unsigned index) override {
    // A row comes with an index on another page too, such as 33 in the selection test, and it has
    // to know that index.
    EXPECT_EQ(cell->getSign(), int(index));
    tell(int(index), "-");
  }
  void tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned index) override {
    tell(int(index), "image");
  }
  bool removeTableCell(LTableView*, LTableViewCell*, unsigned index) override {
    tell(int(index), "x");
    rows -= agrees;
    return agrees;
  }
  Selecting() {
    list->setTapped({});
    list->setIsCellTouch0Selected(false);
    list->setTableViewDelegate(this);
  }
  std::string shown() const {
    std::string marked;
    for (int i = 0; i < 6; i++) marked += list->getTableViewCellAtIndex(i)->getPitchOn() ? 'X' : '.';
    return marked;
  }
};

// A button on a row may stand for the row, or for its picture.
TEST_F(Selecting, RowsReportTheirOwnButtons) {
  list->setIsCellTouch0Selected(true);
  list->setRows([this] { return rows; },
                [](int) {
                  auto row = LTableViewCell::create(Size{200, rowHeight});
                  // The row itself takes no touch, so a tap at its middle reports nothing; the
                  // buttons at 25 and 175 do.
                  row->setTouchEnabled(false);
                  put(row.get(), LMenu::create(Size{40, 40}), {.at = {25, 25}})
                      ->setTarget(row.get(), &LTableViewCell::setTouchImageView);
                  put(row.get(), LMenu::create(Size{40, 40}), {.at = {175, 25}})
                      ->setTarget(row.get(), &LTableViewCell::setTouchPitchOn);
                  return row;
                });
  list->readData(true);
  for (float x : {-75, 0, 75}) rig.tap(middle(3) + Vec{x, 0});
  EXPECT_EQ(heard(), "image3 +3 ");
}

TEST_F(Selecting, SelectsAsManyRowsAsAllowed) {
  const struct {
    int most;
    bool canCancel;
    std::vector<int> taps;
    // With one row allowed, another replaces it, and a second tap on the chosen row cancels it if
    // canCancel is set. With two allowed, a third is refused, not swapped in: tap 3 does nothing,
    // tap 1 lets go of 1, and then 3 finds room.
    const char *told, *shown;
  } cases[] = {
      {0, false, {1, 2}, "", "......"},
      {1, false, {1, 2, 2}, "+1 -1 +2 ", "..X..."},
      {1, true, {1, 2, 2}, "+1 -1 +2 -2 ", "......"},
      {2, false, {1, 2, 3, 1, 3}, "+1 +2 -1 +3 ", "..XX.."},
  };
  for (auto& one : cases) {
    list->setSelectedCount(one.most);
    list->setCanCancelOne(one.canCancel);
    list->readData(true);
    for (int row : one.taps) rig.tap(middle(row));
    EXPECT_EQ(heard(), one.told);
    EXPECT_EQ(shown(), one.shown);
  }
  list->setSelectedCount(1);
  list->setSelectedArray({33}); // on another page
  EXPECT_EQ(shown(), "......");
  rig.tap(middle(1));
  // Setting the array reported nothing, but the row it named is let go like one that was tapped.
  EXPECT_EQ(heard(), "-33 +1 ");
  list->getTableViewCellAtIndex(2)->setIsLevelNotEnough(true);
  rig.tap(middle(2));
  EXPECT_EQ(heard(), "");
  list->setNoClickOtherArray({4});
  rig.tap(middle(4));
  EXPECT_EQ(heard(), "");
  // The choice and the blocked rows are kept by the list, so both outlast a rebuild.
  list->reLoadData();
  EXPECT_EQ(shown(), ".X....");
  EXPECT_FALSE(list->getTableViewCellAtIndex(4)->getTouchEnabled());
}

TEST_F(TableTest, RowsDarkenOnceForEachState) {
  auto* row = list->getTableViewCellAtIndex(3);
  auto* caption = put(row, text("Caption", 12, {.color = {200, 100, 40}}));
  const struct {
    // The red of a caption that starts at 200. Each state that shows halves it once: pressed and
    // selected together give 200 / 2 / 2 = 50. Looks of 7 show all these states, ShowsPress the
    // pressed one alone, and 0 none.
    int looks, pressed, selected, both, disabled;
  } cases[] = {{7, 100, 100, 50, 100}, {LTableViewCell::ShowsPress, 100, 200, 100, 200}, {0, 200, 200, 200, 200}};
  for (auto& one : cases) {
    row->setLooks(one.looks);
    rig.down(middle(3));
    EXPECT_EQ(caption->color().r, one.pressed);
    rig.move(middle(3) + Vec{0, 10}); // now the finger drags the list
    EXPECT_EQ(caption->color().r, 200);
    rig.up();
    list->setNodePosY(0);
    row->setPitchOn(true);
    row->setPitchOn(true);
    EXPECT_EQ(caption->color().r, one.selected);
    rig.down(middle(3));
    EXPECT_EQ(caption->color().r, one.both);
    // The selection ends while the finger still presses, so the release must lead back to 200, not
    // to 100.
    row->setPitchOn(false);
    rig.up();
    row->setTouchEnabled(false);
    EXPECT_EQ(caption->color().r, one.disabled);
    rig.tap(middle(3));
    row->setTouchEnabled(true);
    EXPECT_EQ(caption->color().r, 200);
  }
}

TEST_F(Selecting, ASwipeOffersToDeleteARow) {
  const auto swipe = [&] {
    drag(middle(2), {{-20, 2}});
    rig.up();
    rig.step(0); // the first frame after a pause
    rig.step(1. / 60, 30);
  };
  const Vec button = middle(2) + Vec{50, 0};
  swipe(); // not unless allowed
  rig.tap(button);
  EXPECT_EQ(heard(), "");
  list->setEdit(true);
  list->setNodePosY(0);
  swipe();
  rig.tap(middle(4)); // only takes the button away
  rig.step(1. / 60, 30);
  rig.tap(button);
  rig.step(1. / 60, 30);
  EXPECT_EQ(heard(), "");
  // The refusal comes first, as it leaves the row in place for the second round. After a yes the
  // next row moves up to index 2, at -2.5 * 50 = -125, since rows hang down from 0.
  for (bool agrees : {false, true}) {
    this->agrees = agrees;
    auto* row = list->getTableViewCellAtIndex(2);
    auto* next = list->getTableViewCellAtIndex(3);
    swipe();
    rig.tap(button);
    rig.step(1. / 60, 30);
    EXPECT_EQ(heard(), "x2 ");
    EXPECT_EQ(list->getTableViewCellAtIndex(2), agrees ? next : row);
    EXPECT_EQ(list->getTableViewCellAtIndex(2)->at(), (Vec{100, -2.5f * rowHeight}));
    EXPECT_EQ(list->getTableViewCellAtIndex(2)->opacity(), 255);
    EXPECT_EQ(list->getTableViewHight(), rowHeight * float(rows));
  }
  // The last row of the last page takes its page along.
  rows = 31;
  // 31 rows are a page of 30 and one of a single row. The delegate still agrees from the last
  // round, so 30 rows on one page remain.
  list->setPage(1);
  list->removeLastTableCell(true);
  rig.step(1. / 60, 30);
  EXPECT_EQ(list->getPage(), 1);
  EXPECT_EQ(list->getTableViewHight(), 30 * rowHeight);
}

TEST_F(TableTest, SingleRowsChange) {
  int built = 0;
  list->setRows([this] { return rows; },
                [&](int index) {
                  auto row = LTableViewCell::create(Size{200, rowHeight});
                  // The thousands count the rows built, the rest is the index a row was built for:
                  // 31004 is the 31st one, built for index 4. The tag thus tells a row that moved
                  // from one built anew.
                  row->setTag(1000 * ++built + index);
                  return row;
                });
  rows = 31;
  list->readData(true);
  const auto tag = [&](int index) { return list->getTableViewCellAtIndex(index)->tag(); };
  list->replaceTableCellAtIndex(4);
  EXPECT_EQ(tag(4), 31004);
  // The data grows first, then the list is told. The page keeps its 30 rows, so its last one gives
  // way and index 30 has none here.
  rows++;
  list->insertFirstTableCell();
  EXPECT_EQ(tag(0), 32000);
  EXPECT_EQ(tag(1), 1000);
  EXPECT_EQ(list->getTableViewCellAtIndex(30), nullptr);
  EXPECT_EQ(list->getTableViewHight(), 30 * rowHeight);
  list->exchangeTableCellAtIndex(1, 2);
  EXPECT_EQ(tag(1), 2001);
  list->exchangeTableCellAtIndex(1, 30); // with the next page
  EXPECT_EQ(tag(1), 33001);
}

TEST_F(TableTest, SurvivesItsEndInAnyCallback) {
  // Calls end from inside the list's own callbacks, which then removes the list or has it read its
  // data anew before the callback returns.
  struct Ending : LTableViewDelegate {
    std::function<void()> end;
    void tableCellNoTouched(LTableView*, LTableViewCell*, unsigned) override { end(); }
    bool removeTableCell(LTableView*, LTableViewCell*, unsigned) override { return end(), true; }
    void tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned) override { end(); }
    void tableViewUpdate(LTableView*) override {
      if (updates) end();
    }
    bool updates = false;
  } delegate;
  for (int way = 0; way < 6; way++)
    for (bool leaves : {true, false}) {
      // Stands exactly where the fixture's list does, so middle(), which asks that one, fits this
      // one too.
      auto* list = put(rig.scene(), LTableView::create(300), {.at = {10, 100}});
      list->setRows([] { return 40; },
                    [](int) {
                      auto row = LTableViewCell::create(Size{200, rowHeight});
                      row->setImageView(make<Sprite>());
                      row->getImageView()->setSize({40, 40});
                      return row;
                    });
      bool ended = false;
      delegate.end = [&] {
        // Cleared first, since readData below could otherwise come back here through
        // tableViewUpdate.
        delegate.updates = false;
        ended = true;
        if (leaves) list->remove();
        else list->readData(true);
      };
      list->setTableViewDelegate(&delegate);
      list->readData(true);
      list->setSelectedCount(1);
      // Row 0 has to be chosen beforehand: the tap on row 3 then lets go of it, which leads way 0
      // into tableCellNoTouched.
      list->setSelectedArray({0});
      if (way == 0) rig.tap(middle(3));
      if (way == 1) list->removeTableCellAtIndex(3, false);
      if (way == 2) rig.tap(middle(3) - Vec{90, 0});
      if (way == 3) delegate.updates = true, list->readData(false);
      // Ways 4 and 5 call end from outside the list, with a finger on it or a row sliding out, and
      // then go on with touches and frames.
      if (way == 4) drag(middle(3), {{0, 30}}), delegate.end(), rig.move({0, 0}), rig.up();
      if (way == 5) list->removeTableCellAtIndex(3, true), rig.step(), delegate.end();
      rig.step(1. / 60, 40);
      EXPECT_TRUE(ended) << way;
      if (!leaves) list->remove();
    }
}

// A list within a row of another one is cut by both, and what comes after it by the outer one.
TEST_F(TableTest, InnerListsLeaveTheClipOfTheOuterOne) {
  list->setRows([] { return 2; },
                [](int) {
                  auto row = LTableViewCell::create(Size{200, 200});
                  auto* inner = put(row.get(), LTableView::create(100), {.at = {0, 50}});
                  inner->setRows([] { return 4; }, [](int) { return LTableViewCell::create(Size{200, 100}); });
                  put(row.get(), make<Sprite>())->setSize({200, 200});
                  return row;
                });
  list->readData(true);
  auto* row = list->getTableViewCellAtIndex(1); // its lower half is cut off
  auto* inner = as<LTableView>(row->childAt(0))->getTableViewCellAtIndex(0);
  // Measured in the outer list, this row reaches from -100 to 100 and the inner list from -50 to
  // 50. So 25 lies within both, -25 below the outer list's edge and 75 above the inner list.
  EXPECT_TRUE(inner->reachable(list->toWorld({100, 25})));
  EXPECT_FALSE(inner->reachable(list->toWorld({100, -25})));
  EXPECT_FALSE(inner->reachable(list->toWorld({100, 75})));
  // The sprite comes after the inner list; if that left its own clip in force, 75 would be cut off
  // here too.
  EXPECT_TRUE(row->childAt(1)->reachable(list->toWorld({100, 75})));
  EXPECT_FALSE(row->childAt(1)->reachable(list->toWorld({100, -25})));
}

} // namespace
