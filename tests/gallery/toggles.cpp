/*
 * Registers two gallery pages of small controls. The first sets tabs, a row menu, a switch of
 * three buttons and a column menu on one scene; the second shows number badges and moving labels.
 * The widgets are filled by hand, and no choice leads anywhere.
 */
#include "ui/toggles.h"
#include "page.h"
#include "ui/badge.h"
#include "ui/moving_label.h"
#include "ui/touch_buttons.h"

using namespace eng;

static Page tabs("tabs", [](Scene* scene) {
  auto* toggle =
      put(scene, WMenuToggle::createWithBackground("bg_title_second.png", DS(280, 23), -128), {.at = DP(160, 400)});
  // Centres at 35, 105, 175 and 245, which leaves the same margin at both ends of the 280 wide
  // bar.
  for (int i = 0; i < 4; i++)
    toggle->addMenuItem(DP(35 + 70 * float(i), 10.5f), "tab_base_attribute_1.png", "tab_base_attribute_2.png", i);
  toggle->setSelectedMenuItem(1);

  // Static because both menus are given its address and may report to it long after this function
  // has returned.
  static struct : RInterfaceMenuEvent {
    void selectItem(int) override {}
    void unSelectItem(int) override {}
    void FirstSelect(int) override {}
  } nobody;
  auto menu = make<RCCUIMenu>();
  menu->setSize(DS(280, 30));
  for (int i = 0; i < 3; i++)
    menu->addMenuButton(RCCUIMenuButton::create("bg_tab_btn_normal.png", "bg_tab_btn_selected.png"));
  menu->setRInterfaceMenuEvent(&nobody);
  put(scene, menu, {.at = DP(20, 320)});

  std::vector<Ref<TStateButton>> states;
  for (int i = 0; i < 3; i++) {
    states.push_back(TStateButton::createWithSprite(picture("button_bg_max.png")));
    // The caption is centred by the button's own size, so it follows the picture.
    const Size size = states.back()->size();
    put(states.back().get(), text("State", D(11)), {.at = {size.w / 2, size.h / 2}});
    states.back()->setAt(DP(15 + 100 * float(i), 250));
  }
  put(scene, TSwitchButton::create(states));

  auto column = make<RCCUIMenu>(RCCUIMenu::Column);
  column->setSize(DS(252, 178));
  Sheet::keep("pushTowerShop.plist");
  for (int i = 0; i < 2; i++)
    column->addMenuButton(RCCUIMenuButton::create("push_tower_shop_item.png", "push_tower_shop_item_sel.png"));
  column->setRInterfaceMenuEvent(&nobody);
  put(scene, column, {.at = DP(34, 30)});
});
static Page small("badges", [](Scene* scene) {
  float x = 40;
  // Zero, one digit, the last number of two digits, the first of three, and a negative one.
  for (int number : {0, 7, 99, 100, -1}) {
    put(scene, TNumberIcon::create(number), {.at = DP(x, 400)});
    x += 60;
  }
  float y = 330;
  // Three widths for the same text, first as a plain label and then as a loop, in six rows from y
  // 330 down to 180.
  for (float room : {200.f, 100.f, 54.f})
    for (bool loop : {false, true}) {
      auto* label = put(scene, make<GLabelMoveable>("Guardian of the northern gate", D(12)), {.at = DP(160, y)});
      loop ? label->makeLoop(D(room)) : label->makeLabel(D(room));
      y -= 30;
    }
});
