#include "navigation/way_menu.h"

#include "navigation/guide.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/feature_lock.h"
#include "ui/scroll_board.h"

using namespace eng;

// Ways with icons stand on larger rows.
static Size cellOf(const Way& way) { return DS(280, *way.icon ? 75 : 60); }

Call<Ref<Node>()> opens(const char* name, const Value& about) {
  return [=] { return screen(name, about); };
}

static void take(const Way& way) {
  auto opened = way.screen();
  if (!opened) return;
  pushScreen(opened);
  guideDid(way.steps);
  if (way.firstVisit.guide) guideOnce(way.firstVisit.guide, way.firstVisit.step);
}

static Ref<Node> rowOf(const Way& way) {
  auto button = LButton::create(*way.icon ? "blacksmith_cell_bg.png" : "cell_bg.png");
  auto row = make<Node>();
  row->setSize({*way.icon ? D(260) : button->size().w, button->size().h}); // the icon lies over the button's left edge
  row->setAnchor({.5f, .5f});
  put(row.get(), button, {.at = {row->size().w - button->size().w / 2, row->size().h / 2}});
  if (*way.icon) {
    put(button.get(), picture(way.title), {.at = button->middle() + DP(-13, 3)});
    put(button.get(), picture(way.icon), {.at = button->middle() - DP(120, 0)});
  } else button->setSprite(Normal, picture(way.title));

  if (*way.lock)
    lockFeature(
        button.get(), way.lock, [way] { take(way); }, DP(0, 30));
  else button->setTarget([way] { take(way); });
  return row;
}

WayMenu::WayMenu(std::string_view title, const std::vector<Way>& ways)
    : FramedScreen(title), board([this] {
        auto* frame = addFrame(19, 266, 280);
        const Size room{frame->size().w, frame->size().h - D(1)};
        auto* slider = put(frame, KSlider::create(), {.at = {room.w - D(4), room.h / 2}});
        slider->setSize({slider->size().w, room.h - D(30)});
        return put(frame, KScrollBoard::create(room, slider));
      }()) {
  board->addPage(
      cellOf(ways[0]), [count = int(ways.size())] { return count; },
      [ways](int index) { return rowOf(ways[size_t(index)]); });
}

Node* WayMenu::addMark(int way, Ref<Node> mark) {
  auto* row = board->getItem(0, way);
  return put(row, mark, {.at = {row->size().w - D(12), row->size().h - D(5)}});
}

void WayMenu::scrollDown(int ways) {
  const Node *first = board->getItem(0, 0), *next = board->getItem(0, 1);
  board->setContainerY(board->getContainerY() + float(ways) * (first->at().y - next->at().y));
}
