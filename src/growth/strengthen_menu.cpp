// The way to all that makes heroes stronger.
#include "navigation/framed_screen.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/badge.h"
#include "ui/buttons.h"
#include "ui/feature_lock.h"
#include "ui/scroll_board.h"

using namespace eng;

namespace {
struct Way {
  const char *title, *icon, *lock, *screen;
  Value about{};
  int step = 0;              // of the guide, that leads there
  int guide = 0, begins = 0; // what begins on the first visit
};
const std::vector<Way> ways{
    {"CardComb_titletxt.png", "CardComb_Icon.png", "Config_of_HeroTeam", "MCardCombView", {}, 1122},
    {"talent_title.png", "talent_icon.png", "Config_of_Talent", "MTalentSelect", {}, 1117},
    {"blacksmith_evolution_titile.png", "blacksmith_evolution_icon.png", "", "WEvoleHeroLayer", {}, 1065},
    {"blacksmith_fragment_words.png", "blacksmith_fragment_icon.png", "", "KFragmentLayer", {}, 0, 23, 1067},
    {"blacksmith_breakthrough_title.png", "blacksmith_breakthrough_icon.png", "Config_of_Breakup", "YCardBreakthrough"},
    {"blacksmith_immolation_title.png", "blacksmith_immolation_icon.png", "Hero_Sacrifice", "ZHeroImmolationView", 0, 0,
     24, 1069},
    {"blacksmith_fragemtn_immolation_title.png", "blacksmith_fragment_immolation_icon.png", "BreakCard_Sacrifice",
     "ZHeroImmolationView", 1, 0, 25, 1070},
};

void go(const Way& way) {
  auto opened = screen(way.screen, way.about);
  if (!opened) return;
  pushScreen(opened);
  if (way.step) guideDid({way.step});
  if (way.guide) guideOnce(way.guide, way.begins);
}

// The icon lies over the button's left edge.
Ref<Node> rowOf(const Way& way) {
  auto button = LButton::create("blacksmith_cell_bg.png");
  const Vec middle = button->middle();
  put(button.get(), picture(way.title), {.at = middle - DP(13, 0)});
  put(button.get(), picture(way.icon), {.at = middle - DP(120, 0)});
  if (&way == &ways.front())
    put(button.get(), TNumberIcon::create(-1), {.at = {button->size().w - D(11), button->size().h - D(7)}});
  if (*way.lock)
    lockFeature(
        button.get(), way.lock, [&way] { go(way); }, DP(0, 30));
  else button->setTarget([&way] { go(way); });
  auto row = make<Node>();
  row->setSize(DS(260, 66));
  row->setAnchor({.5f, .5f});
  put(row.get(), button, {.at = {row->size().w - button->size().w / 2, row->size().h / 2}});
  return row;
}
} // namespace

class YCardIntensifyMenu : public FramedScreen {
public:
  YCardIntensifyMenu() : FramedScreen("blacksmith_strengthe_title.png") {
    auto* frame = addFrame(19, 266, 280);
    const Size room{frame->size().w, frame->size().h - D(1)}, cell = DS(280, 75);
    auto* slider = put(frame, KSlider::create(), {.at = {room.w - D(4), room.h / 2}});
    slider->setSize({slider->size().w, room.h - D(30)});
    auto* board = put(frame, KScrollBoard::create(room, slider));
    board->addPage(
        cell, [] { return int(ways.size()); }, [](int index) { return rowOf(ways[index]); });
    const int step = guideHooks.getGuideSerialNum();
    if (step == 1072 || step == 1073) board->setContainerY(board->getContainerY() + 2 * cell.h); // to the breakthroughs
  }
};
static const screens::Row row("YCardIntensifyMenu", [] { return make<YCardIntensifyMenu>(); });
