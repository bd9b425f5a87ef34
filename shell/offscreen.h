#pragma once
// OpenGL ES 2 without window and display: for the headless game and for tests that look at pixels.
#include <memory>
#include <string>

namespace eng {
struct Pixels;
}

class Offscreen {
public:
  // Makes a surface and binds its context to the calling thread. After a failure error() tells why.
  Offscreen(int width, int height);
  ~Offscreen();
  const std::string& error() const { return error_; }
  explicit operator bool() const { return error_.empty(); }
  // Ends a frame, as swapping the buffers of a window does: until then the driver keeps all that was drawn.
  void finish();

private:
  struct State;
  std::unique_ptr<State> state_;
  std::string error_;
  int waiting_ = 0; // frames
};

// What stands in the bound framebuffer, highest row first. In a window call it before the buffers are swapped.
eng::Pixels readSurface(int width, int height);
