// The guide book: six themes, each with its page.
#include "data/texts.h"
#include "navigation/detail_page.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/scroll_board.h"

using namespace eng;

// The page of a theme. Its text scrolls when it is longer than the page.
struct GStrategyCell : DetailPage {
  explicit GStrategyCell(std::string_view title) : DetailPage("cell_guide_book.png") {
    const Size room = DS(256, 330);
    put(body, fitted(title, D(20), DS(250, 28)), {.at = DP(160, 400)});
    auto* page = put(body, KScrollBoard::create(room), {.at = DP(32, 36)});
    // Made anew on each call, since one label is only measured and another goes on the page.
    const auto text = [room] {
      return make<Label>(words("Z-580"), D(14), Style{.box = {room.w, 0}, .align = Align::Left});
    };
    // At least the height of the window: in units of D, a text of 200 gets a page of 330, one of
    // 500 a page of 500 that scrolls.
    const float height = std::max(text()->size().h, room.h);
    page->addPage(
        {room.w, height}, [] { return 1; },
        [=](int) {
          auto sheet = make<Node>();
          sheet->setSize({room.w, height});
          sheet->setAnchor({.5f, .5f});
          // Hung from the top, so that a short text doesn't sink to the page's bottom.
          put(sheet.get(), text(), {.at = {0, height}, .anchor = {0, 1}});
          return sheet;
        });
  }
};

struct GStrategy : FramedScreen {
  GStrategy() : FramedScreen("cell_guide_book.png") {
    // The six buttons come at 280, 234, 188, 142, 96 and 50; a seventh would land at 4.
    float y = 280;
    for (const char* theme : {"Z-570", "Z-571", "Z-572", "Z-573", "Z-574", "Z-575"}) {
      put(ground, captioned(theme, DS(200, 39), [=] { overlayScreen(make<GStrategyCell>(told(theme))); }),
          {.at = DP(160, y)});
      y -= 46;
    }
  }
};
static const screens::Row row("GStrategy", [] { return make<GStrategy>(); });
