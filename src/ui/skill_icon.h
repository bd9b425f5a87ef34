#pragma once
#include "engine/draw/sprite.h"

// A skill, or a talent, as a picture in a rim. The last digit of a skill's serial is its level and does not count.
class LSkillShow : public eng::Sprite {
public:
  static eng::Ref<LSkillShow> create(int skill, bool shifted = false); // a little, to the upper left
  int getNumber() const { return number_; }
  void setSkillLevel(int level) { setLevel(level, 4); } // 0: none; does nothing beyond the highest
  void setTalentLevel(int level) { setLevel(level, 9); }
  static constexpr int unknownTag = 552; // of icons whose picture is missing

private:
  void setLevel(int level, int highest);
  int number_ = 0;
  eng::Sprite* level_ = nullptr;
};
