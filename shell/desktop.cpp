/*
 * Runs the game as a desktop program, either in a window with sound or headless, without both. The
 * constructor prepares the surface, the server and the clock and makes the object the engine's
 * platform; the destructor takes that back. After start(), run() calls frame() until its time is
 * over or the game has ended. A frame waits for its moment, moves the clock on, hears the window
 * and then lets the stage draw, unless the game is away in the background.
 */
#include "shell/desktop.h"

#include "engine/core/clock.h"
#include "engine/draw/canvas.h"
#include "engine/draw/graphics.h"
#include "engine/io/files.h"
#include "network/server_address.h"
#include "shell/operator_pages.h"
#include "shell/server/clock.h"
#include "shell/server/dice.h"
#include "shell/server/server.h"
#include "shell/speaker.h"
#include "shell/window.h"
#include "ui/busy.h"

#include <atomic>
#include <csignal>
#include <fstream>
#include <stdexcept>
#include <thread>

namespace {
constexpr double frameLength = 1. / 60;

// A signal handler may do little more than set a flag of this type; ended() looks at it before
// each frame.
volatile std::sig_atomic_t interrupted = 0;
void interrupt(int) { interrupted = 1; }

std::atomic<int64_t> gameMs = 0; // other threads read the clock too
} // namespace

Desktop::Desktop(const Options& options) : options_(options), surface_(options.width(), options.height()) {
  if (!surface_) throw std::runtime_error("cannot draw: " + surface_.error());
  // Comes before the server is made, so that whatever it draws by lot while starting is already
  // repeatable.
  if (options.headless) server::seedDice(1); // the same people and prizes each time
  address_ = options.server;
  // A server of its own is started only if the options name none and the configuration keeps none.
  // Without one, server_ stays empty and orders are refused.
  if (address_.empty() && !ServerConfig::isServerKept()) {
    server_ = std::make_unique<server::Server>(
        server::Settings{.answers = SERVER_ANSWERS,
                         .data = eng::files::writable() + "server",
                         .packs = options.packs ? SERVER_PACKS : "",
                         // Roads begin with everything open, unless they order something else.
                         .account = options.roads.empty() ? server::Account::AsPicked : server::Account::Veteran,
                         .clock = options.headless ? server::quietMoment : ""});
    // The ports are asked of the running server, so this has to follow its making.
    address_ = "127.0.0.1:" + std::to_string(server_->distributePort());
    ServerConfig::accountPort = server_->accountPort();
    ServerConfig::feedbackPort = server_->httpPort();
  }
  const int64_t start = server_ ? server::now() * 1000 : eng::nowMs(); // orders put on only the server's clock
  for (auto& order : options.orders) orderServer(order);
  if (options.headless) {
    // Headless time moves only with the frames: after 90 of them it is about 1500 milliseconds
    // past the start, however long they really took.
    eng::setClock([start] { return start + gameMs; });
    eng::seed(1);
  } else {
    window_ = std::make_unique<Window>(options.width(), options.height());
    speaker_ = openSpeaker();
    eng::sound::setOutput(speaker_.get());
  }
  std::signal(SIGINT, interrupt);
  std::signal(SIGTERM, interrupt);
  // Put last, so that the engine gets this pointer only when the rest of the constructor has
  // succeeded.
  eng::setPlatform(this);
}

// The engine holds bare pointers to the speaker and to this object. They are withdrawn here, as
// the members are destroyed only after this body.
Desktop::~Desktop() {
  eng::sound::setOutput(nullptr);
  eng::setPlatform(nullptr);
  eng::setClock(nullptr);
  eng::graphics::ended();
}

void Desktop::start() {
  eng::start(options_.width(), options_.height());
  eng::stage().frame(0); // at its end the first scene comes in
}

// Gives false once the game has ended. At least one frame runs, even for 0 seconds. The small
// allowance makes up for rounding in the sum of frame lengths, so a headless second is 60 frames
// and not 61.
bool Desktop::run(double seconds) {
  const double end = time_ + seconds - 1e-6;
  do {
    if (ended()) return false;
    frame();
  } while (time_ < end);
  return true;
}

// The game is sent to the background first, as if the player had left, but not twice if it is
// there already.
void Desktop::close() {
  closed_ = true;
  if (!away_) goAway();
}

// The limit of seconds counts only after the first frame; otherwise a limit of 0 would end the
// game before anything was shown.
bool Desktop::ended() const {
  return closed_ || interrupted || eng::stage().ended() || (window_ && window_->closed()) ||
         (options_.seconds && started_ && time_ > *options_.seconds - 1e-6);
}

void Desktop::frame() {
  keepPace();
  const auto now = Clock::now();
  // Without a player every run is to be the same: then a frame has always the same length, and the clock follows the
  // game.
  const double length =
      window_ ? std::chrono::duration<double>(now - frameBegan_).count() * options_.speed.value_or(1) : frameLength;
  frameBegan_ = now;
  started_ = true;
  // Time goes on while the game is away too, so a limit of seconds is still reached.
  time_ += length;
  gameMs = int64_t(time_ * 1000);

  if (window_) {
    window_->hear();
    // Acts only when the state changes, not in every frame of a minimised window.
    if (window_->minimised() != minimised_) {
      minimised_ = !minimised_;
      if (minimised_ && !away_) goAway();
      if (!minimised_) comeBack();
    }
  }
  if (away_) return;
  constexpr int drawn = 15; // of so many one, as without a window only pictures are seen
  // Headless, the frames 15, 30, 45 and so on are drawn and the others rest. With a window the
  // count is not even touched and nothing rests.
  eng::graphics::rest(!window_ && ++frames_ % drawn != 0);
  eng::stage().frame(length);
  surface_.finish();
  // Pictures are at least 12 milliseconds apart, so no more than about 83 a second are copied to
  // the window.
  if (window_ && now - shown_ > std::chrono::milliseconds(12)) { // fast games have more frames than anyone can see
    window_->show(readSurface(options_.width(), options_.height()));
    shown_ = now;
  }
}

// Sleeps until the next frame is due. At a speed of 2 that is 8.3 milliseconds after the last, but
// 16.7 while an answer is awaited.
void Desktop::keepPace() {
  const bool asFastAsItCan = !window_ && !options_.speed && !eng::Outside::awaited();
  const bool answerAwaited = KLoadingLayer::isLoading(); // which comes no sooner in a faster game
  const auto now = Clock::now();
  frameDue_ += std::chrono::duration_cast<Clock::duration>(
      std::chrono::duration<double>(frameLength / (answerAwaited ? 1 : options_.speed.value_or(1))));
  // A delay of up to 100 milliseconds is made good by shorter sleeps; after a longer one the count
  // begins again from now. Setting it to now also means no sleep at all for a run without a pace.
  if (asFastAsItCan || now - frameDue_ > std::chrono::milliseconds(100))
    frameDue_ = now; // what is lost is not caught up
  std::this_thread::sleep_until(frameDue_);
}

// Does not look whether the game is away already, so its callers check that first.
void Desktop::goAway() {
  away_ = true;
  eng::background();
}

// Tells whether the game had been away; if not, nothing happens.
bool Desktop::comeBack() {
  if (!away_) return false;
  away_ = false;
  eng::foreground();
  return true;
}

// Turns a point of the stage into pixels of the surface. The vertical margin is measured from the
// opposite edge: with a height of 960 and an area of 900 at 20 it is 40, so y 10 at a scale of 2
// becomes 60.
void Desktop::touch(eng::Stage::Phase phase, eng::Vec point) {
  const auto& stage = eng::stage();
  const eng::Rect area = stage.toPixels({0, 0, stage.windowSize().w, stage.windowSize().h});
  const float scale = stage.viewScale();
  eng::touched(phase, 0, {area.x + point.x * scale, options_.height() - area.y - area.h + point.y * scale});
}

bool Desktop::shows(eng::Vec point) const {
  const eng::Size size = eng::stage().windowSize();
  return eng::Rect{0, 0, size.w, size.h}.has(point);
}

bool Desktop::savePicture(const std::string& file) {
  // The last frame may have rested and left an older picture. A frame of length 0 draws the
  // present state without moving the game on.
  if (eng::graphics::resting()) {
    eng::graphics::rest(false);
    eng::stage().frame(0);
  }
  std::ofstream out(file, std::ios::binary);
  out << eng::encodePicture(readSurface(options_.width(), options_.height()), ".png");
  // Flushing first makes a failed write show in the result.
  return bool(out.flush());
}

void Desktop::orderServer(const std::string& order) {
  if (!server_) throw std::runtime_error("there is no local server");
  try {
    // A bad order comes out as the same kind of error as a missing server, so callers need to
    // catch only one.
    server_->control(order);
  } catch (const std::invalid_argument& error) { throw std::runtime_error(error.what()); }
}

std::string Desktop::publicAddressHost() {
  return server_ ? "http://127.0.0.1:" + std::to_string(server_->httpPort()) + "/" : "";
}

void Desktop::showKeyboard(bool show, eng::Keyboard) {
  keyboardOpen_ = show;
  if (window_) window_->takeText(show);
}

// The copy serves runs without a window; with one, clipboard() asks the window, where other
// programs may have put something newer.
void Desktop::setClipboard(std::string_view text) {
  clipboard_ = text;
  if (window_) window_->setClipboard(text);
}

std::string Desktop::clipboard() { return window_ ? window_->clipboard() : clipboard_; }

// Without a window nothing is opened and the address is only logged, up to its question mark or
// whole if it has none.
void Desktop::openAddress(std::string_view address) {
  if (window_) window_->openAddress(operatorPage(std::string(address)));
  else eng::log("play", eng::Info, "opens %s", address.substr(0, address.find('?'))); // a query may hold a token
}
