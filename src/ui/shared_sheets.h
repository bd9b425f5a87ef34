#pragma once
// The sheets of buttons and words that screens all over the game share.
#include "engine/draw/sheet.h"
#include "support/single.h"

class YSystemManager : public eng::Object {
public:
  SINGLETON(YSystemManager)
  void initAllSystem(); // loads them; they stay until the player leaves the game

private:
  std::vector<eng::Sheet> sheets_;
};
