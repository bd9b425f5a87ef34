/*
 * Reloads, pages, edits and removes a table, a paged board and a button in a drawn order, with
 * questions and prompts in between. fill() rebuilds whichever of the three is gone, and
 * changeAny() makes one change. Their callbacks, even the one that builds an item for the board,
 * can call change(), so the row count and the widgets may differ after a callback from what they
 * were before it.
 */
#include "any_order.h"
#include "ui/alerts.h"
#include "ui/item_menu.h"
#include "ui/prompt.h"
#include "ui/scroll_board.h"
#include "ui/table_view.h"

using namespace eng;

namespace {

struct Lists : AnyOrder, LTableViewDelegate {
  int rows = 0;
  Weak<LTableView> list;
  Weak<KScrollBoard> board;
  Weak<LMenu> button;

  void changeAny() override {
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
    // Changes 4 and 5 go through the button, 6 to 8 through the board and the rest through the
    // list; the ranges must move with the table. A change whose widget is gone is skipped.
    if (one < 4 || (one < 6 ? bool(button) : one < 9 ? bool(board) : bool(list))) changes[one]();
  }

  void tableCellTouched(LTableView*, LTableViewCell*, unsigned) override { change(); }
  void tableCellNoTouched(LTableView*, LTableViewCell*, unsigned) override { change(); }
  void tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned) override { change(); }
  void tableViewUpdate(LTableView*) override {
    if (!below(9)) change();
  }
  bool removeTableCell(LTableView*, LTableViewCell*, unsigned) override {
    change();
    // Drawn after change(), which may itself have altered the rows. The count drops only when the
    // answer is yes: with one row left, rows-- yields 1, which is true, and leaves 0.
    return below(2) && rows > 0 && rows--;
  }

  Ref<LMenu> newButton() {
    auto made = LMenu::create(Size{80, 40});
    for (auto event : {TouchBegin, TouchMoved, TouchMovedOutSide, TouchUpInSide, TouchUpSide})
      made->setTarget([this] { change(); }, event);
    return made;
  }
  Ref<Node> newItem() {
    if (!below(99)) change();
    auto cell = make<Sprite>();
    cell->setSize({50, 50});
    auto menu = make<KMenu>();
    put(menu.get(), item(cell, nullptr, [this] { change(); }));
    return menu;
  }
  void fill() override {
    if (!button) button = put(rig.scene(), newButton(), {.at = {260, 240}});
    if (!board) {
      board = put(rig.scene(), KScrollBoard::create({200, 160}), {.at = {10, 50}});
      // newItem() can call change(), which may remove the board, so the reference is tested again
      // before each page and before setTurned().
      for (int page = 0; page < 3 && board; page++)
        board->addPage(
            {50, 50}, [this] { return below(50); }, [this](int) { return newItem(); }, 20);
      if (board) board->setTurned([this] { change(); });
    }
    if (list) return;
    rows = 40;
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
};

TEST_F(Lists, ChangeInAnyOrder) { expectNothingLeft(300); }

} // namespace
