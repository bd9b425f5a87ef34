// The way to the player's heroes and to his pets.
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"

using namespace eng;

namespace {
// Two buttons in one frame, each opening the screen that its entry in ways names; another entry
// adds another button.
class YMyTavern : public FramedScreen {
public:
  YMyTavern() : FramedScreen("title_my_tavern.png") {
    auto* frame = addFrame(19, 266, 280);
    const struct {
      const char *title, *icon, *screen;
    } ways[] = {{"tavern_hero_title.png", "tavern_hero_icon.png", "LCardListShow"},
                {"tavern_pet_title.png", "tavern_pet_icon.png", "KPetListShow"}};
    // Each button stands 75 below the last: in a frame 280 high, at 236 and 161.
    for (float y = frame->size().h - D(44); auto& way : ways) {
      auto* button = put(frame, LMenu::create("blacksmith_cell_bg.png"), {.at = {frame->size().w / 2 + D(10), y}});
      put(button, picture(way.title), {.at = button->middle() + DP(13, 0)});
      put(button, picture(way.icon), {.at = {0, button->middle().y}});
      // Copies the pointer to the literal, which outlives ways.
      button->setTarget([to = way.screen] { pushScreen(screen(to)); });
      y -= D(75);
    }
  }
};
const screens::Row row("YMyTavern", [] { return make<YMyTavern>(); });
} // namespace
