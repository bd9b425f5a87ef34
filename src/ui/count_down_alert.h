#pragma once
#include "engine/text/label.h"
#include "ui/dialog.h"

// A message whose only button opens after some seconds, which it counts down.
class KCountDownAlert : public KBanlanceAlert {
public:
  static eng::Ref<KCountDownAlert> create(int seconds, std::string_view message); // shows itself on the running scene

  KCountDownAlert(int seconds, std::string_view message);
  bool key(eng::Key key) override { return key == eng::Key::Back; } // it has to be answered

private:
  void updateCountDown();
  void updatePoints();
  LMenu* confirm_;
  eng::Label *count_, *dots_;
  int secondsLeft_;
};
