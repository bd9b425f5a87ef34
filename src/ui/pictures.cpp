/*
 * Finds a picture with a second choice and builds actions for icons and cards.
 */
#include "ui/pictures.h"

using namespace eng;

Ref<Sprite> pictureOr(std::string_view name, std::string_view other) {
  auto found = tryPicture(name);
  return found ? found : picture(other);
}

Action pulse(float up, float down) { return forever(seq(fadeIn(up), fadeOut(down))); }

// The turn ends at -45 + 45 = 0 degrees.
Action turnIn() { return orbit(.5f, {.turn = -45, .turnBy = 45, .axis = -45, .axisBy = -45}); }

Action turnOver(float seconds, Call<void()> changeFace) {
  // The first half goes from 0 to 90 degrees, the second from 90 to 180.
  return seq(orbit(seconds / 2, {.turnBy = 90}), std::move(changeFace), orbit(seconds / 2, {.turn = 90, .turnBy = 90}));
}
