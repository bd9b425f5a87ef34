#pragma once
// The application's life, and what the platform below it offers.
#include "engine/scene/stage.h"

#include <string>
#include <string_view>

namespace eng {

class App { // one per process; makes itself known when constructed
public:
  App();
  virtual ~App();
  virtual void launched() = 0; // all three on the game thread
  virtual void toBackground() = 0;
  virtual void toForeground() = 0;
  static App* get();
};

enum class Keyboard { Plain, Email, Number };

// The surroundings: a phone's activity, a desktop window, or nothing at all in tests.
class Platform {
public:
  virtual ~Platform() = default;
  virtual void showKeyboard(bool, Keyboard) {}
  virtual void setClipboard(std::string_view) {}
  virtual std::string clipboard() { return {}; }
  virtual void openAddress(std::string_view) {}          // of the web or a shop, as openAddress() below sees to
  virtual std::string server() { return {}; }            // HOST:PORT that goes before every address that the game knows
  virtual std::string publicAddressHost() { return {}; } // an http address, likewise
};
Platform& platform();
void setPlatform(Platform* platform); // none = the silent one
bool openAddress(std::string_view address);
std::string graphicsDevice(); // names of the graphics device, "" without graphics
std::string graphicsVersion();

// The entry points of the platform. start(), background() and foreground() are called on the game thread, between
// frames.
//
// The first start() runs the application, every later one means that the graphics context was lost: then all of it is
// built again and "event_come_to_foreground" is posted. After the stage has ended, a new App begins anew.
void start(int width, int height); // of the surface, in pixels; its graphics context is current
void background();                 // cancels all touches; the loop stands still until foreground()
void foreground();

// Input, from any thread.
void touched(Stage::Phase phase, int finger, Vec pixels); // of the surface, y down from the upper left
void pressed(Key key);
void typed(std::string_view piece); // from the soft keyboard: text, "\b" or "\n"

} // namespace eng
