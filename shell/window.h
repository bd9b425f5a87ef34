#pragma once
#include "engine/scene/stage.h"

#include <memory>
#include <string>
#include <string_view>

namespace eng {
struct Pixels;
}

// Shows a surface scaled to the screen, and takes the mouse for a finger.
class Window {
public:
  Window(int width, int height); // of the surface; raises runtime_error without a display
  ~Window();

  void hear(); // what the player did since the last time goes to the library
  bool closed() const;
  bool minimised() const;
  void show(const eng::Pixels& surface);

  void takeText(bool on);
  void setClipboard(std::string_view text);
  std::string clipboard() const;
  void openAddress(std::string_view address);

private:
  struct State;
  std::unique_ptr<State> state_;
};
