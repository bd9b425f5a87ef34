/*
 * Lays out buttons in rows, one kind to a row, with columns for the normal, pressed and disabled
 * state. A wide button closes the page below the last row.
 */
#include "ui/buttons.h"
#include "page.h"

using namespace eng;

static void showButtons(Scene* scene) {
  float y = 430;
  // Calls make three times, since each column needs a button of its own to hold its state. y is
  // shared by reference and drops by 48 a row: the first row stands at 430, the eighth at 94.
  // Returns the normal button for further changes.
  auto row = [&](const char* name, auto make) {
    put(scene, text(name, D(9)), {.at = DP(38, y)});
    auto normal = make(), pressed = make(), disabled = make();
    put(scene, normal, {.at = DP(115, y)});
    put(scene, pressed, {.at = DP(195, y)})->setTouchState(Highlighted);
    put(scene, disabled, {.at = DP(275, y)})->setTouchEnabled(false);
    y -= 48;
    return normal;
  };
  row("caption", [] { return captioned("OK", DS(70, 39)); });
  row("long", [] { return captioned("Strengthen everything", DS(70, 39)); });
  row("Chinese", [] { return captioned("强化所有装备吧朋友", DS(70, 39)); });
  row("small", [] { return captioned("Buy", DS(55, 33)); });
  row("icon", [] {
    auto menu = LMenu::create("button_bg_max.png", "button_bg_max_pressed.png");
    menu->setSprite(picture("picker_handgrip.png"));
    return menu;
  });
  row("pictures", [] { return LButton::create("bg_btn_normal.png", "bg_btn_selected.png"); });
  row("round", [] { return LButton::create("btn_auto_power_1.png"); });
  auto tab = row("tab", [] {
    auto tab = LButton::create("bg_tab_btn_normal.png");
    tab->setBgTexture(Selected, "bg_tab_btn_selected.png");
    tab->setSprite(Normal, text("Guild", D(11)));
    tab->setStateSelected(true);
    return tab;
  });
  // Turns the left one of the three tabs to its selected look, which the columns don't cover.
  tab->setTouchState(Selected);
  put(scene, captioned("A wide button across the whole page", DS(280, 40)), {.at = DP(160, 40)});
}
static Page page("buttons", showButtons);
