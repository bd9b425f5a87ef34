#pragma once
// Every screen is laid out in the units of a 320 points wide portrait screen; these turn units into points.
#include "engine/core/geometry.h"

class CCPDefine {
public:
  static void unitIdentifier(); // takes the window's size; once, at launch
  static eng::Size getWindowSize();
  static float extraHeight(); // of windows longer than those that the layouts are made for
  static int screenClass();   // 0: 320 x 480, 1: 320 x 568, 2: 640 x 960 with two points to a unit

  static float dValue(float units);
  static float fValue(float points); // back to units
  static eng::Vec dCCPointMake(float x, float y);
  static eng::Vec cCCPointMake(float x, float y);  // from the window's centre
  static eng::Vec ltCCPointMake(float x, float y); // from a corner: left or right, top or bottom; towards the inside
  static eng::Vec rtCCPointMake(float x, float y);
  static eng::Vec lbCCPointMake(float x, float y);
  static eng::Vec rbCCPointMake(float x, float y);
  static eng::Rect dCCRectMake(float x, float y, float w, float h);
};

// The short forms, for lengths, points and sizes.
inline float D(float units) { return CCPDefine::dValue(units); }
inline eng::Vec DP(float x, float y) { return CCPDefine::dCCPointMake(x, y); }
inline eng::Size DS(float w, float h) { return {D(w), D(h)}; }
