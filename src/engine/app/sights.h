#pragma once
// What the player sees, by name: for tests, for roads that play the game, and to find out whether he sees a change.
#include "engine/core/geometry.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace eng {
class Node;

struct Sight {
  std::string name; // of a picture, or the text of a label
  Vec middle;       // in the world
  friend bool operator==(const Sight&, const Sight&) = default;
};
std::vector<Sight> sights();                  // in drawing order
std::vector<std::string> looksOf(Node& node); // these names and all numbers on it, also off stage and cut off

// The middle of what has this in its name, of several the uppermost; none when it is not on the screen.
std::optional<Vec> shown(std::string_view name);
std::string missing(std::string_view name); // tells what is there instead

// What a finger can draw on the screen, the uppermost first.
std::vector<Rect> lists();

} // namespace eng
