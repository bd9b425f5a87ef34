#pragma once
// The steps of the guide. Its lengths are points of a 640 x 960 screen with the origin at the lower left; the rows hold
// those of this one.
#include "data/table.h"
#include "support/layout.h"

struct GuideLength {
  float points = 0;
  operator float() const { return points; }
};
template <> struct Cell<GuideLength> {
  static GuideLength read(std::string_view cell) { return {D(eng::toReal(cell) / 2)}; }
};

enum class GuideEnd {
  Tap,        // anywhere
  TapInHole,  // on the lit part of the screen
  TapInField, // in the touch field
  Screen,     // the screen tells that the player did it
  Button,     // confirm or cancel
};

class KGuideInfo : public eng::Object {
  CELL(0, int, GuideSerialNum)
  CELL(1, std::string, Text)
  CELLS(2, 2, 1, GuideLength, npc)  // the guide's place, over the talk box
  CELLS(4, 4, 1, GuideLength, hole) // lit; none when it is 0 wide or high
  CELL(10, GuideLength, TextFieldW, 200)
  CELL(11, GuideLength, TextFieldH, 66.5f)
  CELLS(12, 4, 1, GuideLength, touchField)
  CELLS(16, 2, 1, GuideLength, arrow)
  CELL(18, int, ArrowType) // 0: none; 1 to 4 point to a corner
  CELL(19, int, EndType)
  CELL(20, int, NextGuideSerialNum)          // 0: the guide ends
  CELL(21, bool, ShowFieldTouchEbable, true) // touches in the hole reach the screen
  CELL(23, int, HandType)                    // 1 taps, 2 drags
  CELLS(24, 2, 1, GuideLength, handStart)
  CELLS(26, 2, 1, GuideLength, handEnd)
  CELL(28, int, handArrow) // 2 to 4 turn the hand
  CELL(29, bool, ComfirmType)
  CELL(30, bool, CancelType)
  CELL(31, int, ComfirmNext)
  CELL(32, int, CancelNext)
  CELL(33, int, SkipToSerialNum) // 0: it cannot be skipped

  static eng::Vec vec(const std::array<GuideLength, 2>& cells) { return {cells[0], cells[1]}; }
  static eng::Rect rect(const std::array<GuideLength, 4>& cells) { return {cells[0], cells[1], cells[2], cells[3]}; }
  GuideEnd ends() const { return GuideEnd(getEndType()); }
};

class KGuideInfoList : public Table<KGuideInfo> {
public:
  KGuideInfoList() : Table("newbee_guide") {}
};
