/*
 * Runs the engine without a device, so that a test can drive it and look at the outcome. The rig
 * puts itself behind platform, sound and log, and collects what they are asked for. Touches and
 * keys go straight to Touches without being posted, so their effects can be checked right after
 * the call. Time passes only through step() and settle(). The hooks are global, so one rig at a
 * time can be in use.
 */
#include "engine/app/rig.h"

#include "engine/app/app.h"
#include "engine/core/clock.h"
#include "engine/draw/particles.h"
#include "engine/draw/sheet.h"
#include "engine/io/files.h"
#include "engine/io/sound.h"
#include "engine/scene/actions.h"
#include "engine/scene/timers.h"
#include "engine/scene/touches.h"
#include "engine/text/field.h"
#include "engine/text/glyphs.h"

#include <stdexcept>

namespace eng {
namespace {
// Particle files and glyphs are let go first, as they may hold textures that would otherwise still
// count as used.
void dropUnused() { // what the engine keeps for the next use counts for nobody
  Particles::forgetFiles();
  forgetGlyphs();
  Texture::dropUnused();
}
} // namespace

struct Rig::Surroundings : Platform, sound::Silence {
  Rig& rig;
  explicit Surroundings(Rig& rig) : rig(rig) {}

  void openAddress(std::string_view address) override { rig.opened.emplace_back(address); }

  bool start(int number, std::string_view path, bool loop) override {
    rig.sounds.emplace_back(path);
    return Silence::start(number, path, loop);
  }
};

Rig::Rig(Size design) : surroundings_(std::make_unique<Surroundings>(*this)), aliveBefore_(Object::alive()) {
  setPlatform(surroundings_.get());
  sound::setOutput(surroundings_.get());
  stage().reset();
  stage().setSurface(design);
  stage().setDesign(design);
  setLog([this](std::string_view, int level, std::string_view line) {
    if (level > Debug) log.emplace_back(line); // other threads write those
  });
}

// The scene goes first, since its nodes hold what the next lines drop. Posted functions run while
// the platform still stands. The hooks end last, because the steps before may still write to the
// log and the hooks refer to this rig.
Rig::~Rig() {
  stage().reset();
  Sheet::dropAll();
  dropUnused();
  files::clearPaths();
  detail::runPosted();
  detail::releaseParked();
  sound::setOutput(nullptr);
  setPlatform(nullptr);
  setLog(nullptr);
  setClock(nullptr);
}

Scene* Rig::scene() {
  if (!stage().running()) {
    stage().replace(make<Scene>());
    // replace() alone only plans the change. Made at once, the scene can be used without a frame
    // in between.
    stage().change();
  }
  return stage().running();
}

void Rig::step(double dt, int frames) {
  while (frames-- > 0) stage().frame(dt, dt);
}

void Rig::settle(double limit) {
  constexpr double frame = 1.0 / 60;
  // Asked before each frame, so nothing pending means no frame at all. The limit counts game
  // seconds: 10 allows about 600 frames, and ends the loop when something never finishes.
  for (; limit > 0 && (Actions::all().pending() || Timers::all().delayPending()); limit -= frame) step(frame);
}

void Rig::down(Vec at, int finger) { Touches::all().send(Stage::Phase::Down, finger, at, stage().windowSize()); }
void Rig::move(Vec to, int finger) { Touches::all().send(Stage::Phase::Move, finger, to, stage().windowSize()); }
void Rig::up(Vec at, int finger) { Touches::all().send(Stage::Phase::Up, finger, at, stage().windowSize()); }
// Lifts the finger where it was last, so a drag needs no second mention of its end.
void Rig::up(int finger) { up(Touches::all().at(finger), finger); }
void Rig::cancel(int finger) {
  Touches::all().send(Stage::Phase::Cancel, finger, Touches::all().at(finger), stage().windowSize());
}
void Rig::tap(Vec at) {
  down(at);
  up(at);
}
void Rig::tap(Node* node) { tap(node->toWorld(node->middle())); }
void Rig::tapSight(std::string_view name) {
  const auto at = shown(name);
  if (!at) throw std::runtime_error(missing(name));
  tap(*at);
}
void Rig::key(Key key) { Touches::all().send(key); }
void Rig::type(std::string_view text) {
  // The field is asked for anew before each piece, since a piece may close it. The rest of the
  // text is then dropped.
  while (TextField::current() && !text.empty()) {
    // Cuts at each "\b": "ab\bc" arrives as "ab", "\b" and "c".
    auto piece = text.substr(0, text.starts_with('\b') ? 1 : text.find('\b'));
    text.remove_prefix(piece.size());
    if (piece == "\b") TextField::current()->erase();
    else TextField::current()->insert(piece);
  }
}

std::vector<Painter::Drawn> Rig::drawn() {
  return stage().running() ? Painter::record(*stage().running()) : std::vector<Painter::Drawn>();
}

void Rig::pictureSize(std::string_view name, Size size) { Texture::keep(name, Texture::blank(size)); }

int Rig::alive() const {
  dropUnused();
  return Object::alive() - aliveBefore_;
}

} // namespace eng
