#pragma once
#include "engine/app/app.h"
#include "engine/io/sound.h"
#include "shell/offscreen.h"
#include "shell/options.h"

#include <chrono>

class Window;
namespace server {
class Server;
}

// Stands in for the phone: gives the library its surface, its time and its surroundings, with or without a window.
// The writable folder is set already.
class Desktop : public eng::Platform {
public:
  explicit Desktop(const Options& options); // raises runtime_error
  ~Desktop() override;

  void start();             // the application of the library
  bool run(double seconds); // of game time, at least one frame; false once the game has ended
  void close();             // ends the game as closing the window does
  double time() const { return time_; }

  void goAway();   // to the background
  bool comeBack(); // false when it is not there
  bool away() const { return away_; }

  void touch(eng::Stage::Phase phase, eng::Vec point); // design points, y down from the upper left
  bool shows(eng::Vec point) const;
  bool keyboardOpen() const { return keyboardOpen_; }
  bool savePicture(const std::string& file);
  void
  orderServer(const std::string& order); // raises runtime_error when there is no local one, or it does not understand

  void showKeyboard(bool show, eng::Keyboard keyboard) override;
  void setClipboard(std::string_view text) override;
  std::string clipboard() override;
  void openAddress(std::string_view address) override;
  std::string server() override { return address_; }
  std::string publicAddressHost() override;

private:
  using Clock = std::chrono::steady_clock;
  bool ended() const;
  void frame();
  void keepPace();

  const Options options_;
  std::unique_ptr<server::Server> server_; // none when the game talks to another one
  std::string address_;
  Offscreen surface_;
  std::unique_ptr<Window> window_;
  std::unique_ptr<eng::sound::Output> speaker_;
  double time_ = 0;
  int frames_ = 0;
  Clock::time_point frameDue_ = Clock::now(), frameBegan_ = frameDue_, shown_;
  bool started_ = false, closed_ = false, away_ = false, minimised_ = false, keyboardOpen_ = false;
  std::string clipboard_;
};
