#pragma once
#include "engine/app/app.h"

// The application as long as the game has no screens: a title that shows the taps.
class TitleApp : public eng::App {
public:
  void launched() override;
  void toBackground() override {}
  void toForeground() override {}
};
