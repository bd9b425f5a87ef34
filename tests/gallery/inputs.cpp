/*
 * Shows the controls that take input in the states where their drawing is likely to differ: empty
 * and overlong text, sliders at both ends, and a picker at rest beside one that spins. On each
 * page a running y goes down the screen, so the order of the loops is the order from top to
 * bottom.
 */
#include "page.h"
#include "ui/count_down_alert.h"
#include "ui/cursor_text_field.h"
#include "ui/number_slider.h"
#include "ui/picker.h"
#include "ui/slider.h"

using namespace eng;

// The scene stays unused, since the alert is created without being given one.
static Page locked("count-down alert", [](Scene*) { KCountDownAlert::create(3, "A-015"); });
static Page fields("cursor text field", [](Scene* scene) {
  float y = 400;
  for (const char* text : {"", "Written", "We meet every evening at the northern gate and fight",
                           "每天晚上我们在北门集合一起战斗欢迎所有的勇士加入"}) {
    auto* box = put(scene, slice("bg_words.png", DS(220, 80)), {.at = DP(160, y)});
    auto* field = put(box, make<NCursorTextField>("Tell about your guild", D(15), DS(210, 50)), {.at = DP(110, 40)});
    field->open();
    field->insert(text);
    // Reads the text back and sets it again, to show the field after both ways of filling it. The
    // copy keeps the argument apart from the field's own text while that is replaced.
    field->setText(std::string(field->text()));
    y -= 100;
  }
});
static Page sliders("sliders and a picker", [](Scene* scene) {
  // All three loops share y: the first sliders stand at 420, 380 and 340, the bars at 300 and 280,
  // and the last two sliders at 250 and 210.
  float y = 420;
  for (float value : {0.f, 5.f, 10.f}) {
    auto* slider =
        put(scene, TSlider::create("exp/report_exp_slot.png", "exp/stren_slider_progress.png", "exp/stren_slider.png"),
            {.at = DP(160, y)});
    slider->setProgressSpriteOffset(DP(7, 1.5f));
    slider->setProressBgOffset(int(D(7)));
    slider->setMaximumValue(10);
    slider->setValue(value);
    // The slider at its maximum of 10 is the one that is disabled.
    slider->enable(value < 10);
    y -= 40;
  }
  for (float percent : {30.f, 80.f}) {
    put(scene, make<ZProgressTimer>("exp/main_interface_exp_full.png", D(200)), {.at = DP(60, y)})
        ->setPercentage(percent);
    y -= 20;
  }
  // With 0 there is nothing to choose, and maximum and value are equal; the other slider stands at
  // its end as well.
  for (int most : {0, 9}) {
    auto* slider = put(scene, LSlider::create(), {.at = DP(160, y - 10)});
    slider->setSliderMax(most);
    slider->setSlider(most);
    y -= 40;
  }
  // Handed to the wheels as a function, so that each call makes new labels and the two wheels
  // share no nodes.
  auto rows = [] {
    std::vector<Ref<Node>> rows;
    for (auto name : {"Strength", "Armour", "Speed", "Luck"}) rows.push_back(text(name, D(14)));
    return rows;
  };
  put(scene, shade({30, 26, 22}, 255, DS(200, 75)), {.at = DP(60, 62.5f)});
  auto* picker = put(
      scene,
      make<CCPickerView>(DS(200, 75), std::vector<CCPickerView::Wheel>{{DS(90, 25), rows}, {DS(90, 25), rows}}, D(10)),
      {.at = DP(160, 100)});
  // Wheels count from 0: the first is put on a row without animation, while the second is set
  // spinning.
  picker->selectRowInComponentAnimated(1, 0, false);
  picker->spinComponentSpeedEaseRateRepeatStopRow(1, 1, 15, 7, 3, 2);
});
