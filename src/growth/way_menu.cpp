#include "growth/way_menu.h"

#include "support/layout.h"
#include "ui/badge.h"
#include "ui/buttons.h"
#include "ui/feature_lock.h"
#include "ui/scroll_board.h"

using namespace eng;

static Size cell() { return DS(280, 75); }

WayMenu::WayMenu(std::string_view title, std::vector<Way> ways) : FramedScreen(title), ways_(std::move(ways)) {
  auto* frame = addFrame(19, 266, 280);
  const Size room{frame->size().w, frame->size().h - D(1)};
  auto* slider = put(frame, KSlider::create(), {.at = {room.w - D(4), room.h / 2}});
  slider->setSize({slider->size().w, room.h - D(30)});
  board_ = put(frame, KScrollBoard::create(room, slider));
  board_->addPage(
      cell(), [this] { return int(ways_.size()); }, [this](int index) { return rowOf(ways_[index]); });
}

void WayMenu::scrollDown(int ways) { board_->setContainerY(board_->getContainerY() + float(ways) * cell().h); }

// The icon lies over the button's left edge.
Ref<Node> WayMenu::rowOf(const Way& way) const {
  auto button = LButton::create("blacksmith_cell_bg.png");
  const Vec middle = button->middle();
  put(button.get(), picture(way.title), {.at = middle - DP(13, 0)});
  put(button.get(), picture(way.icon), {.at = middle - DP(120, 0)});
  if (way.isNew)
    put(button.get(), TNumberIcon::create(-1), {.at = {button->size().w - D(11), button->size().h - D(7)}});
  if (*way.lock) lockFeature(button.get(), way.lock, way.enter, DP(0, 30));
  else button->setTarget([enter = way.enter]() mutable { enter(); });
  auto row = make<Node>();
  row->setSize(DS(260, 66));
  row->setAnchor({.5f, .5f});
  put(row.get(), button, {.at = {row->size().w - button->size().w / 2, row->size().h / 2}});
  return row;
}
