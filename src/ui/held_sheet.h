#pragma once
#include "engine/draw/sprite.h"

// The first base of a screen whose title, too, lies in a sheet of its own:
//
//   class Room : HeldSheet, public FramedScreen {
//     Room() : HeldSheet("worldboss.plist"), FramedScreen("worldboss_title_worldboss.png") {
struct HeldSheet {
  explicit HeldSheet(std::string_view name) : held(name) {}
  const eng::Sheet held;
};
