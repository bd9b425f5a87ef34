#pragma once
// A stage without window, graphics, sound device or real clock, stepped by hand: for tests.
#include "engine/app/sights.h"
#include "engine/draw/painter.h"
#include "engine/scene/stage.h"

#include <concepts>
#include <string>

namespace eng {

class Rig {
public:
  explicit Rig(Size design = {640, 960});
  ~Rig(); // the last scene goes, and everything that the engine keeps

  Scene* scene();                                     // the running scene; an empty one is made when there is none
  void step(double dt = 1.0 / 60, int frames = 1);    // whole frames of exactly dt
  void settle(double limit = 10);                     // steps 1/60 s until no action and no delayed call is pending
  void pictureSize(std::string_view name, Size size); // a picture that needs no file

  // Touches and keys arrive at once.
  void down(Vec at, int finger = 0);
  void move(Vec to, int finger = 0);
  void up(int finger = 0);
  void up(Vec at, int finger = 0);
  void cancel(int finger = 0);
  void tap(Vec at);
  void tap(Node* node); // its middle
  // A picture, or a part of a text: rig.tap("Accept"). Raises runtime_error when it is not on the screen.
  void tap(const std::convertible_to<std::string_view> auto& name) { tapSight(name); }
  std::optional<Vec> shown(std::string_view name) const { return eng::shown(name); }
  void key(Key key);
  void type(std::string_view text); // "\b" deletes, "\n" is the return key

  std::vector<std::string> sounds; // asked for, also when the file is missing
  std::vector<std::string> log;
  std::vector<std::string> opened;     // addresses
  std::vector<Painter::Drawn> drawn(); // in drawing order
  int alive() const;                   // living objects since the rig was made

private:
  void tapSight(std::string_view name);
  struct Surroundings;
  std::unique_ptr<Surroundings> surroundings_;
  int aliveBefore_;
};

} // namespace eng
