#pragma once
#include "engine/scene/node.h"

#include <vector>

// Wheels of rows that spin like those of a slot machine and stop where the caller has decided; the player cannot turn
// them. Shows what lies within its size. A wheel turns upwards through its rows backwards: position p of n rows shows
// row (n - p) % n, so that whoever wants row r asks for n - r.
class CCPickerView : public eng::Node {
public:
  struct Wheel {
    eng::Size row;
    eng::Call<std::vector<eng::Ref<eng::Node>>()> rows; // new nodes for all rows, several times at each reload
  };
  CCPickerView(eng::Size size, std::vector<Wheel> wheels, float space = 0);
  void setDoneSpinning(eng::Call<void(int component)> done) { done_ = std::move(done); }

  void reloadComponent(int component); // back to the first row; ends a spin without a word
  void selectRowInComponentAnimated(int position, int component, bool animated);
  int selectedRowInComponent(int component) const; // the position
  // To the next first row, through all rows `repeat` times, and on to the position; direction 1 upwards, else down to
  // row `position`. The speed is rows a second; a rate above 1 starts faster and comes to rest slowly.
  void spinComponentSpeedEaseRateRepeatStopRow(int direction, int component, float speed, float easeRate, int repeat,
                                               int position);

private:
  struct Turning : Wheel {
    eng::Node* band; // moves; its rows lie around its origin
    int count = 0, position = 0;
  };
  Turning* wheel(int component);
  std::vector<Turning> wheels_;
  eng::Call<void(int)> done_;
};
