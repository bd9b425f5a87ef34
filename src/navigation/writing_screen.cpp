#include "navigation/writing_screen.h"

#include "engine/scene/action.h"

using namespace eng;

void WritingScreen::liftFor(NCursorTextField* field, float height) {
  field_ = field;
  height_ = height;
  field->setNCursorTextFieldDelegate(this);
}

void WritingScreen::onGTextFieldAttachWithIME(NCursorTextField* field) {
  if (field == field_) moveTo(height_, .2f);
}
void WritingScreen::onGTextFieldDetachWithIME(NCursorTextField* field) {
  if (field == field_) moveTo(0, .1f);
}

void WritingScreen::moveTo(float y, float seconds) {
  stopActions(); // the keyboard may go before it has come
  run(eng::moveTo(seconds, {at().x, y}));
}

void WritingScreen::onExit() {
  if (auto* field = TextField::current()) field->close();
  FramedScreen::onExit();
}
