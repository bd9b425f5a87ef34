/*
 * Spins bands of rows behind a clipped window. Each wheel has a fixed axle in the window and a
 * band on it, which carries the rows in several copies. A spin runs the band through whole turns,
 * sets it back to its origin after each, which nobody sees because the copies look alike, and then
 * moves on to the stop.
 */
#include "ui/picker.h"

#include <cmath>

using namespace eng;

// A band carries its rows this many times over, so that both ways the window stays full for a whole turn.
static constexpr int copies = 4;

CCPickerView::CCPickerView(Size size, std::vector<Wheel> wheels, float space) {
  setSize(size);
  setAnchor({.5f, .5f});
  setClip(true);
  // There is one gap fewer than wheels. The cast comes before the subtraction, which would wrap
  // around for an empty list.
  float width = space * float(int(wheels.size()) - 1);
  for (auto& wheel : wheels) width += wheel.row.w;
  float x = (size.w - width) / 2;
  for (auto& wheel : wheels) {
    auto* axle = put(this, make<Node>(), {.at = {x + wheel.row.w / 2, size.h / 2}});
    x += wheel.row.w + space;
    wheels_.push_back({std::move(wheel), put(axle, make<Node>())});
  }
  for (size_t i = 0; i < wheels_.size(); i++) reloadComponent(int(i));
}

CCPickerView::Turning* CCPickerView::wheel(int component) {
  return component >= 0 && component < int(wheels_.size()) ? &wheels_[component] : nullptr;
}

void CCPickerView::reloadComponent(int component) {
  auto* wheel = this->wheel(component);
  if (!wheel) return;
  wheel->band->stopActions();
  wheel->band->clear();
  wheel->band->setAt({});
  wheel->position = 0;
  for (int copy = 0; copy < copies; copy++) {
    // Asked for anew for each copy, as a node can have only one parent.
    auto rows = wheel->rows();
    wheel->count = int(rows.size());
    // With 5 rows the first copy starts 10 rows above the origin and the third right at it. The
    // band can thus move 5 rows either way and still have rows around the middle.
    for (int i = 0; i < wheel->count; i++)
      put(wheel->band, rows[i],
          {.at = {0, wheel->row.h * float(copies / 2 * wheel->count - copy * wheel->count - i)}, .anchor = {.5f, .5f}});
  }
}

void CCPickerView::selectRowInComponentAnimated(int position, int component, bool animated) {
  auto* wheel = this->wheel(component);
  if (!wheel || !wheel->count) return;
  // Also brings negative positions into range: -1 of 5 becomes 4.
  wheel->position = (position % wheel->count + wheel->count) % wheel->count;
  const Vec at{0, -wheel->row.h * float(wheel->position)};
  wheel->band->stopActions();
  // Takes .2 seconds for each row of the way.
  if (animated) wheel->band->run(moveTo(.2f * std::abs(at.y - wheel->band->at().y) / wheel->row.h, at));
  else wheel->band->setAt(at);
}

int CCPickerView::selectedRowInComponent(int component) const {
  return component >= 0 && component < int(wheels_.size()) ? wheels_[component].position : 0;
}

void CCPickerView::spinComponentSpeedEaseRateRepeatStopRow(int direction, int component, float speed, float easeRate,
                                                           int repeat, int position) {
  auto* wheel = this->wheel(component);
  // Keeps the divisions by the count and the speed below from zero.
  if (!wheel || !wheel->count || !(speed > 0)) return;
  const int n = wheel->count, stop = (position % n + n) % n;
  const float way = direction == 1 ? -wheel->row.h : wheel->row.h;
  // Both directions must end on a place that selectRowInComponentAnimated() could have set. With 5
  // rows and stop 2, the other direction ends 2 rows above the origin; position 3 lies 3 rows
  // below it and shows the same row 2.
  wheel->position = direction == 1 ? stop : (n - stop) % n;
  const Action back = place({}), turn = moveTo(float(n) / speed, {0, way * float(n)});
  // The band may stand anywhere, so the first stretch is only what remains of the turn: from -2
  // rows to -5 it is 3 rows, from -2 to 5 it is 7.
  const float first = std::abs(way * float(n) - wheel->band->at().y) / wheel->row.h;
  std::vector<Action> steps{moveTo(first / speed, {0, way * float(n)})};
  if (repeat > 0) steps.push_back(times(uint32_t(repeat), seq(back, turn)));
  steps.push_back(back);
  steps.push_back(moveTo(float(stop) / speed, {0, way * float(stop)}));
  wheel->band->stopActions();
  // The easing covers the whole run, so the speed holds only on average. Before the caller is
  // told, the band jumps to the place of its position.
  wheel->band->run(seq(easeOut(easeRate, seq(steps)), place({0, -wheel->row.h * float(wheel->position)}),
                       [this, component] { done_(component); }));
}
