#pragma once
// What the player sees while he holds a finger on the upper bar: the time, his level and his bonuses. It keeps to the
// other half of the screen than the finger.
#include "engine/text/label.h"

#include <functional>
#include <vector>

class LUseInfoBombBox : public eng::Sprite {
public:
  explicit LUseInfoBombBox(float fingerX);
  void follow(float fingerX); // changes the side
  void close();

private:
  eng::Vec place() const;
  void refresh();
  struct Line {
    eng::Label* label;
    std::function<std::string()> text;
  };
  std::vector<Line> lines_;
  bool left_;
};
