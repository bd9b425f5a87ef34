#pragma once
// What an LTableView shows beside and beyond its rows.
#include "engine/text/label.h"

// The bar beside a list: its length tells how much of the rows is seen, its place how far they are scrolled. It shrinks
// while they are pulled past an end.
class LIndicator : public eng::Sprite {
public:
  LIndicator();
  void refresh(eng::Size list); // stands at its right edge
  void setPointOff(float x);
  void setIndicator(float viewHeight, float rowsHeight, float scrolled);

private:
  eng::Slice *track_, *bar_;
  float beside_ = 0, offset_ = 0;
};

// Tells beyond the rows of a page that pulling on leads to another page.
class LPullShowSprite : public eng::Sprite {
public:
  explicit LPullShowSprite(bool nextPage);
  void pullWhack() { show(false); }
  void loosen() { show(true); } // letting go turns the page
  void inWaiting();             // until one of the others

private:
  void show(bool release);
  void refurbishPoint();
  const bool nextPage_;
  eng::Sprite* arrow_;
  eng::Label* tip_;
};
