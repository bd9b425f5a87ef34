#pragma once
#include "engine/draw/sprite.h"

// The hint above everything that something is not available yet. One at a time. It stays for a moment, and as
// long as the finger that opened it, so a locked button only opens it at TouchBegin.
class LPromptBox : public eng::Sprite {
public:
  static LPromptBox* shareLPromptBox(std::string_view picture, bool animated = true);
  static LPromptBox* shareLPromptBox(int level, bool animated = true); // opens at that level; below 0: not open yet
  static void promptFinish();
  static bool isOpen(); // while one shows; every change posts the notice "alerts"

  LPromptBox();
  void onEnter() override;
  void onExit() override;

protected:
  void update(float dt) override;

private:
  static LPromptBox* open(bool animated);
  void stay();
  eng::Sheet words_{"words_default.plist"}, ground_{"usually_1_default.plist"};
  float left_; // seconds that it stays at least
};
