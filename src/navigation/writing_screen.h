#pragma once
// A screen on which the player writes. It makes way for the keyboard while one of its fields is open:
//
//   GFeedback::GFeedback() : WritingScreen("feedback_title.png") { liftFor(content_, D(75)); }
#include "navigation/framed_screen.h"
#include "ui/cursor_text_field.h"

class WritingScreen : public FramedScreen, public NCursorTextFieldDelegate {
public:
  void onGTextFieldAttachWithIME(NCursorTextField* field) override;
  void onGTextFieldDetachWithIME(NCursorTextField* field) override;
  void onExit() override;

protected:
  using FramedScreen::FramedScreen;
  void liftFor(NCursorTextField* field, float height);

private:
  void moveTo(float y, float seconds);
  NCursorTextField* field_ = nullptr;
  float height_ = 0;
};
