#pragma once
// The game as the phone and the desktop start it, send it to the background and bring it back.
#include "engine/app/app.h"

class GameApplication : public eng::App {
public:
  static GameApplication* shareGameApplication() { return dynamic_cast<GameApplication*>(get()); }

  ~GameApplication() override; // ends all systems, before the engine goes
  void launched() override;
  void toBackground() override; // saves, since a phone may end the game there
  void toForeground() override;

  // Pauses are counted: the game goes on when all who asked for one have taken theirs back.
  void gamePause();
  void gameResume();

  bool resumesMusic = true; // on the way back from the background

private:
  int pauses_ = 0;
};
