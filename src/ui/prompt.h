#pragma once
#include "engine/draw/sprite.h"

// The hint above everything while a finger holds something that is not available yet. One at a time: opened at
// TouchBegin, and closed at TouchUpSide.
class LPromptBox : public eng::Sprite {
public:
  static LPromptBox* shareLPromptBox(std::string_view picture,
                                     bool animated = true);            // the one that shows, else a new one
  static LPromptBox* shareLPromptBox(int level, bool animated = true); // opens at that level; below 0: not open yet
  static void promptFinish();

  LPromptBox();
  bool ccTouchBegan(const eng::Touch& touch) override; // closes it, when the end of its own touch was lost

private:
  static LPromptBox* open(eng::Ref<LPromptBox> prompt, bool animated);
  eng::Sheet words_{"words_default.plist"}, ground_{"usually_1_default.plist"};
};
