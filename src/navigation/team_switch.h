#pragma once
#include "engine/draw/sprite.h"

class LButton;

// The round button that turns a team over from its heroes to its pets, and back. On its plate it sparkles.
class TeamSwitch : public eng::Sprite {
public:
  explicit TeamSwitch(bool plate, eng::Call<void(bool pets)> switched);
  void show(bool pets); // tells nobody

private:
  LButton* button_;
  bool pets_ = false;
};
