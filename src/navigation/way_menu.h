#pragma once
// A menu of ways to other screens, one below the other.
#include "engine/core/call.h"
#include "engine/core/value.h"
#include "navigation/framed_screen.h"

class KScrollBoard;

struct Way {
  const char *title, *icon;                // pictures; all rows of a menu have an icon, or none has, ""
  const char* lock;                        // a key of lockFeature(), "" for what is always open
  eng::Call<eng::Ref<eng::Node>()> screen; // none where something is done without one
  std::vector<int> steps{};                // of the guide, that lead there
  struct {
    int guide = 0, step = 0;
  } firstVisit{}; // what begins then
};
eng::Call<eng::Ref<eng::Node>()> opens(const char* screen, const eng::Value& about = {});

class WayMenu : public FramedScreen {
protected:
  WayMenu(std::string_view title, const std::vector<Way>& ways);
  eng::Node* addMark(int way, eng::Ref<eng::Node> mark); // in the corner of its row
  void scrollDown(int ways);
  KScrollBoard* const board;
};
