// Three fingers tap and drag at random on a page of widgets, and whatever a widget tells of them changes or removes
// another one, or itself. Nothing may crash, stay blocked or stay alive afterwards.
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/item_menu.h"
#include "ui/prompt.h"
#include "ui/scroll_board.h"
#include "ui/table_view.h"
#include "widgets.h"

#include <random>

using namespace eng;

namespace {

struct AnyOrder : Widgets, LTableViewDelegate, KScrollBoardDataSource {
  std::mt19937 dice;
  int rows = 0, depth = 0;
  Weak<LTableView> list;
  Weak<KScrollBoard> board;
  Weak<LMenu> button;

  int below(int most) { return int(dice() % unsigned(most)); }

  void change() {
    if (below(3) || depth > 3) return;
    depth++;
    const std::function<void()> changes[] = {
        [&] { rig.scene()->clear(); },
        [&] {
          ask(
              "Sure?", [this] { change(); }, [this] { change(); });
        },
        [&] { LPromptBox::shareLPromptBox(below(9) - 1); },
        [&] { LPromptBox::promptFinish(); },
        [&] { button->remove(); },
        [&] { button->setTouchEnabled(below(2)); },
        [&] { board->remove(); },
        [&] { board->reloadData(below(3), below(3)); },
        [&] { board->gotoPage(below(4)); },
        [&] { list->remove(); },
        [&] { list->readData(below(2)); },
        [&] { list->setPage(below(4)); },
        [&] { list->removeTableCellAtIndex(below(rows + 2), below(2)); },
        [&] { rows = below(70), list->reLoadData(); },
        [&] { rows++, list->insertTableCellAtIndex(below(rows)); },
        [&] { rig.scene()->add(list->detach()); },
    };
    const int one = below(int(std::size(changes)));
    if (one < 4 || (one < 6 ? bool(button) : one < 9 ? bool(board) : bool(list))) changes[one]();
    depth--;
  }

  void tableCellTouched(LTableView*, LTableViewCell*, unsigned) override { change(); }
  void tableCellNoTouched(LTableView*, LTableViewCell*, unsigned) override { change(); }
  void tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned) override { change(); }
  void tableViewUpdate(LTableView*) override {
    if (!below(9)) change();
  }
  bool removeTableCell(LTableView*, LTableViewCell*, unsigned) override {
    change();
    return below(2) && rows > 0 && rows--;
  }
  Ref<KScrollBoardContainer> scrollBoardContainerAtIndex(unsigned, unsigned part) override {
    auto made = make<KScrollBoardContainer>(200, 160, Size{50, 50}, 50, 20, int(part));
    auto cell = make<Sprite>();
    cell->setSize(made->size());
    put(put(made.get(), make<KMenu>()), item(cell, nullptr, [this] { change(); }), {.at = {100, made->size().h / 2}});
    return made;
  }
  void turnHorizontalPage(int) override { change(); }
  void turnVerticalPage(int) override { change(); }

  Ref<LMenu> newButton() {
    auto made = LMenu::create(Size{80, 40});
    for (auto event : {TouchBegin, TouchMoved, TouchMovedOutSide, TouchUpInSide, TouchUpSide})
      made->setTarget([this] { change(); }, event);
    return made;
  }
  void fill() {
    if (!button) button = put(rig.scene(), newButton(), {.at = {260, 240}});
    if (!board) {
      auto made = KScrollBoard::create(this, {200, 160}, 3);
      board = put(rig.scene(), made, {.at = {10, 50}});
    }
    if (list) return;
    list = put(rig.scene(), LTableView::create(200), {.at = {10, 240}});
    list->setRows([this] { return rows; },
                  [this](int) {
                    auto row = LTableViewCell::create(Size{200, 40.f + float(below(20))});
                    put(row.get(), newButton(), {.at = {150, 20}});
                    auto image = make<Sprite>();
                    image->setSize({30, 30});
                    row->setImageView(image);
                    return row;
                  });
    list->setTableViewDelegate(this);
    list->setSelectedCount(below(3));
    list->setEdit(below(2));
    list->readData(true);
  }
  void play(unsigned seed) {
    dice.seed(seed);
    rows = 40;
    Vec at[3];
    bool down[3]{};
    for (int step = 0; step < 200; step++) {
      if (!below(5)) fill();
      for (int finger = 0; finger < 3; finger++) {
        if (down[finger]) {
          rig.move(at[finger] = at[finger] + Vec{float(below(21) - 10), float(below(41) - 20)}, finger);
          if (below(6)) continue;
          below(9) ? rig.up(finger) : rig.cancel(finger);
          down[finger] = false;
        } else if (!below(5)) {
          rig.down(at[finger] = {float(below(320)), float(below(480))}, finger);
          down[finger] = true;
        }
      }
      rig.step(1. / 60, below(4));
    }
    stage().cancelTouches();
    rig.scene()->clear();
    rig.step(1. / 60, 90); // what was left to timers
    rig.scene()->clear();
  }
};

TEST_F(AnyOrder, NothingStaysBlockedOrAlive) {
  play(0); // fills the stores of pictures and texts
  const int alive = rig.alive();
  for (unsigned seed = 1; seed <= 300; seed++) {
    play(seed);
    EXPECT_EQ(rig.alive(), alive) << seed;
    bool reached = false;
    auto* everywhere = put(rig.scene(), LMenu::create(Size{320, 480}), {.at = {160, 240}});
    everywhere->setTarget([&] { reached = true; });
    rig.tap({5, 5});
    EXPECT_TRUE(reached) << seed;
    everywhere->remove();
  }
}

} // namespace
