/*
 * Fills a scene with nine kinds of input widget and changes them in an order drawn with below(),
 * also from within their own callbacks. fill() creates the parts that are gone through newPart(),
 * and changeAny() makes one drawn change. The listeners, except FirstSelect, call change() from
 * AnyOrder, so a widget may lose its place in the scene while it is still telling something. The
 * fixture holds the widgets by Weak only: once one is destroyed its reference tests false, until
 * fill() replaces it.
 */
#include "any_order.h"
#include "ui/alert_views.h"
#include "ui/cursor_text_field.h"
#include "ui/dialog.h"
#include "ui/paging_scroll.h"
#include "ui/progress_view.h"
#include "ui/quantity_selector.h"
#include "ui/slider.h"
#include "ui/toggles.h"
#include "ui/touch_buttons.h"

using namespace eng;

namespace {

struct Inputs : AnyOrder,
                LSelectDelegate,
                LSliderDelegate,
                LProgressViewDelegate,
                WScrollViewXDelegate,
                RInterfaceMenuEvent,
                KBanlanceAlertDelegate,
                TextFieldOwner {
  // The index is the kind that newPart() builds: nine slots for its cases 0 to 7 and the default.
  // A new kind needs both a slot and a case.
  std::vector<Weak<Node>> parts = std::vector<Weak<Node>>(9);
  Weak<LSlider> number;
  Weak<LProgressView> bar;
  Weak<WScrollViewX> pages;

  Inputs() {
    rig.pictureSize("exp/number_box_bg.png", {180, 24});
    for (auto track : {"exp/number_line_bg.png", "exp/number_line.png"}) rig.pictureSize(track, {180, 14});
    for (auto button : {"picker_handgrip.png", "menu_reduce.png", "menu_add.png"}) rig.pictureSize(button, {24, 24});
    rig.pictureSize("tab.png", {60, 40});
  }
  void relustNumber(int) override { change(); }
  void sliderChanged() override { change(); }
  void isFull() override { change(); }
  void isEmpty() override { change(); }
  void isFinish() override { change(); }
  void scrollViewDidScrollWithPages(int) override { change(); }
  void selectItem(int) override { change(); }
  void unSelectItem(int) override { change(); }
  void FirstSelect(int) override {}
  void eixtBalanceAlert(KBanlanceAlert*) override { change(); }
  // The comma runs change() first and draws the answer afterwards, so the field may be out of the
  // scene by the time it hears it.
  bool refuseOpen(TextField&) override { return change(), below(9) == 0; }
  bool refuseClose(TextField&) override { return change(), false; }

  void changeAny() override {
    const std::function<void()> changes[] = {
        [&] { rig.scene()->clear(); },
        [&] { TAlertController::shareAlertController()->addAlert(make<Node>()); },
        [&] {
          auto* selector = put(rig.scene(), LSelectLayer::create());
          selector->setMaxNumber(below(5));
          // The maximum is 0 to 4 and the number 0 to 8, so a number beyond the maximum, such as 7
          // of 3, is asked for too.
          selector->setNumber(below(9));
          selector->setDelegate(this);
        },
        [&] {
          auto* dialog = put(rig.scene(), KBanlanceAlert::create({200, 100}, below(2)), {.at = {160, 240}});
          dialog->setDelegate(this);
          dialog->addBtn(captioned("Close", {180, 80}, [this] { change(); }), {100, 50}, true);
        },
        [&] { number->setSliderMax(below(9)); },
        [&] { number->setSlider(below(9)); },
        [&] { bar->setExpProgress(float(below(30)) / 10, below(2)); },
        [&] { bar->setProgress(float(below(30)) / 10, below(2)); },
        [&] { pages->setAllPages(below(4)); },
        [&] { pages->setIndexPage(below(4)); },
    };
    const int one = below(int(std::size(changes)) + 8);
    // The ranges follow the order of the table: 0 to 3 need no widget, 4 and 5 the slider, 6 and 7
    // the bar, 8 and 9 the pages. A change inserted above must shift them, or a lambda would go
    // through an empty reference. Numbers from 10 up, and changes whose widget is gone, move a
    // part instead.
    if (one < 4 || (one < 6 ? bool(number) : one < 8 ? bool(bar) : one < 10 && pages)) return changes[one]();
    // The Ref keeps the part alive while it is out of the scene. Its place is read before it
    // leaves, so that it can return to the same spot; if it does not return, this may be its last
    // owner.
    Ref<Node> part = parts[size_t(below(int(parts.size())))].get();
    if (!part) return;
    const Vec at = part->at();
    below(2) ? part->remove() : void(part->detach());
    if (below(2)) put(rig.scene(), part, {.at = at});
  }

  Ref<Node> newPart(int part) {
    auto told = [this] { change(); };
    switch (part) {
    case 0: {
      auto slider = LSlider::create();
      slider->setSliderMax(9);
      slider->setDelegate(this);
      number = slider;
      return slider;
    }
    case 1: {
      auto slider = TSlider::create("exp/number_line_bg.png", "exp/number_line.png", "picker_handgrip.png");
      slider->onChange(told);
      return slider;
    }
    case 2: {
      auto progress = LProgressView::create("exp/number_line_bg.png", "exp/number_line.png");
      progress->setDelegate(this);
      bar = progress;
      return progress;
    }
    case 3: {
      auto view = WScrollViewX::create({200, 60});
      view->setAllPages(3);
      view->setDelegate(this);
      put(view->content(), captioned("Buy", {180, 40}, told), {.at = {100, 30}});
      pages = view;
      return view;
    }
    case 4: {
      auto menu = make<RCCUIMenu>();
      menu->setSize({200, 40});
      for (int i = 0; i < 3; i++) menu->addMenuButton(RCCUIMenuButton::create("tab.png", "tab.png"));
      menu->setRInterfaceMenuEvent(this);
      return menu;
    }
    case 5: {
      auto tabs = WMenuToggle::createWithBackground("tab.png", {200, 40}, -128);
      for (int i = 0; i < 3; i++) tabs->addMenuItem({30 + 70.f * float(i), 20}, "tab.png", "tab.png", i);
      tabs->setTarget(told);
      return tabs;
    }
    case 6: {
      auto state = TStateButton::createWithSprite(picture("tab.png"));
      state->setTarget(told);
      return state;
    }
    case 7: {
      auto button = make<RUICCUIButton>();
      button->initWithNormalAndSelect("tab.png", "tab.png");
      button->setTargetAndFun(told);
      return button;
    }
    default: {
      auto field = make<NCursorTextField>("Name", 12.f, Size{100, 40});
      field->setOwner(this);
      return field;
    }
    }
  }
  void fill() override {
    // Only empty slots are filled, so surviving parts keep their state. The rows stand 48 apart,
    // from 30 for part 0 to 414 for part 8.
    for (size_t i = 0; i < parts.size(); i++)
      if (!parts[i]) parts[i] = put(rig.scene(), newPart(int(i)), {.at = {60 + float(below(200)), 30 + 48 * float(i)}});
  }
};

TEST_F(Inputs, ChangeInAnyOrder) { expectNothingLeft(300); }

} // namespace
