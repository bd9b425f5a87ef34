#include "ui/picker.h"
#include "ui/slider.h"
#include "widgets.h"

#include <cmath>

using namespace eng;

namespace {

struct PickerTest : Widgets {
  std::string told;
  std::vector<Node*> made;
  int rows = 16;
  Ref<CCPickerView> picker;
  PickerTest() {
    const CCPickerView::Wheel wheel{{100, 20}, [this] {
                                      std::vector<Ref<Node>> nodes;
                                      for (int i = 0; i < rows; i++) {
                                        nodes.push_back(make<Node>());
                                        nodes.back()->setTag(i);
                                      }
                                      return nodes;
                                    }};
    picker = make<CCPickerView>(Size{200, 60}, std::vector{wheel, {{60, 20}, wheel.rows}}, 10.f);
    picker->setDoneSpinning([this](int component) { told += std::to_string(component); });
    put(rig.scene(), picker, {.at = {160, 240}});
  }
  // The rows that show from the top to the bottom.
  std::vector<int> shown(int component) {
    std::vector<int> rows;
    const Node* band = picker->childAt(component)->childAt(0);
    for (int i = 0; i < band->count(); i++) {
      const float y = band->toWorld(band->childAt(i)->at()).y - 240;
      if (std::abs(y) < 30) rows.push_back(band->childAt(i)->tag());
    }
    return rows;
  }
};

TEST_F(PickerTest, LaysItsWheelsSideBySide) {
  EXPECT_EQ(picker->childAt(0)->at(), (Vec{100 - 35, 30}));
  EXPECT_EQ(picker->childAt(1)->at(), (Vec{100 + 55, 30}));
}

TEST_F(PickerTest, ComesToRestWhereAsked) {
  using Rows = std::vector<int>;
  EXPECT_EQ(shown(0), (Rows{15, 0, 1}));
  picker->selectRowInComponentAnimated(2, 0, false);
  EXPECT_EQ(shown(0), (Rows{13, 14, 15}));
  picker->selectRowInComponentAnimated(7, 0, true);
  rig.step(1. / 60, 45);
  EXPECT_NE(shown(0), (Rows{8, 9, 10}));
  rig.step(1. / 60, 16);
  EXPECT_EQ(shown(0), (Rows{8, 9, 10}));

  struct {
    int rows, direction, stop;
    float ease;
    Rows shown;
  } cases[]{
      {16, 1, 16 - 3, 1, {2, 3, 4}}, {16, 1, 16, 7, {15, 0, 1}}, {16, 0, 3, 1, {2, 3, 4}},
      {3, 1, 3 - 1, 7, {0, 1, 2}},   {1, 1, 1, 7, {0, 0, 0}},
  };
  for (auto& c : cases) {
    rows = c.rows;
    picker->reloadComponent(0);
    picker->spinComponentSpeedEaseRateRepeatStopRow(c.direction, 0, 15, c.ease, 3, c.stop);
    for (int i = 0; i < 600 && told.empty(); i++) {
      EXPECT_GE(shown(0).size(), 2) << "a gap on the wheel";
      rig.step();
    }
    EXPECT_EQ(std::exchange(told, ""), "0");
    EXPECT_EQ(shown(0), c.shown);
    const auto position = picker->selectedRowInComponent(0);
    picker->selectRowInComponentAnimated(position, 0, true); // is there already
    rig.step();
    EXPECT_EQ(shown(0), c.shown);
  }
  picker->spinComponentSpeedEaseRateRepeatStopRow(1, 0, 15, 1, 3, 0);
  rig.step();
  picker->reloadComponent(0);
  rig.settle();
  EXPECT_EQ(told, "");
}

TEST_F(PickerTest, StaysEmptyWithoutRows) {
  rows = 0;
  picker->reloadComponent(0);
  picker->spinComponentSpeedEaseRateRepeatStopRow(1, 0, 15, 1, 3, 2);
  picker->selectRowInComponentAnimated(2, 0, true);
  picker->selectRowInComponentAnimated(2, 7, true);
  EXPECT_TRUE(shown(0).empty());
}

struct SliderTest : Widgets {
  std::string told;
  Ref<TSlider> slider;
  SliderTest() {
    rig.pictureSize("track.png", {200, 14});
    rig.pictureSize("fill.png", {190, 8});
    rig.pictureSize("thumb.png", {20, 22});
    slider = TSlider::create("track.png", "fill.png", "thumb.png");
    slider->setProressBgOffset(10);
    put(rig.scene(), slider, {.at = {160, 240}}); // its track from 60 to 260
    slider->onChange([this](Control*) { told += '.'; });
  }
};

TEST_F(SliderTest, FollowsTheFinger) {
  slider->setMaximumValue(10);
  struct {
    float x, value;
  } cases[]{{70, 0}, {250, 10}, {160, 5}, {52, 0}, {268, 10}};
  for (auto [x, value] : cases) {
    told.clear();
    rig.down({160, 240});
    rig.move({x, 300});
    EXPECT_EQ(told, "..");
    rig.up();
    EXPECT_FLOAT_EQ(slider->getValue(), value);
    EXPECT_FLOAT_EQ(slider->getThumbSpritePoint().x, 10 + 18 * value);
    rig.tap({x, 240}); // the thumb can be taken at its ends
    EXPECT_FLOAT_EQ(slider->getValue(), value);
  }
  slider->enable(false);
  rig.tap({160, 240});
  EXPECT_EQ(slider->getValue(), 10);
}

TEST_F(SliderTest, ObeysOneFingerAsLongAsItMay) {
  slider->setMaximumValue(10);
  rig.down({160, 240});
  rig.down({250, 240}, 1);
  rig.move({70, 240}, 1);
  EXPECT_EQ(slider->getValue(), 5);
  rig.up(1);
  rig.move({178, 240});
  EXPECT_FLOAT_EQ(slider->getValue(), 6);
  slider->enable(false);
  slider->enable(true);
  rig.move({70, 240});
  EXPECT_FLOAT_EQ(slider->getValue(), 6);
  rig.up();

  rig.down({160, 240});
  slider->detach();
  rig.up();
  put(rig.scene(), slider, {.at = {160, 240}});
  rig.tap({250, 240});
  EXPECT_EQ(slider->getValue(), 10);
}

TEST_F(SliderTest, KeepsItsRange) {
  slider->setMinimumValue(5);
  EXPECT_EQ(slider->getMaximumValue(), 6);
  EXPECT_EQ(slider->getValue(), 5);
  slider->setMaximumValue(3);
  EXPECT_EQ(slider->getMinimumValue(), 2);
  EXPECT_EQ(slider->getValue(), 3);
  slider->setValue(9);
  EXPECT_EQ(slider->getValue(), 3);
}

} // namespace
