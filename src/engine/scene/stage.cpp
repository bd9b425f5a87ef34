/*
 * Drives the main loop: one frame takes queued input, advances time, draws and then changes
 * scenes, all on a single State. Touches, keys and replacement scenes are only stored when they
 * are handed in and take effect at their place in the next or current frame. The public frame
 * turns real time into two durations, and the private one spends them. A change passes through
 * change, leaveScene and finishFade, with the touches refused while a fade lasts.
 */
#include "engine/scene/stage.h"

#include "engine/draw/canvas.h"
#include "engine/draw/graphics.h"
#include "engine/draw/particles.h"
#include "engine/scene/actions.h"
#include "engine/scene/timers.h"
#include "engine/scene/touches.h"

#include <algorithm>

namespace eng {

struct Stage::State {
  Ref<Scene> scene, next;
  float nextFade = 0;
  double fadeLength = 0, fadeLeft = 0;
  Ref<Canvas> faded; // a still picture of the old scene
  Size surface, design;
  bool paused = false, looping = true, ended = false;
  bool timeForgotten = true;
  struct Input {
    std::optional<Key> key;
    Phase phase{};
    int finger = 0;
    Vec at{};
  };
  std::vector<Input> input;
};

Stage::Stage() : state_(std::make_unique<State>()) {}
Stage::~Stage() = default;

Stage& stage() {
  static auto* stage = new Stage; // static nodes may ask for it at exit
  return *stage;
}

Scene* Stage::running() const { return state_->scene.get(); }

void Stage::replace(Ref<Scene> scene, float fade) {
  if (!scene) return;
  state_->next = std::move(scene);
  state_->nextFade = fade;
}

Size Stage::windowSize() const { return state_->design.w > 0 ? state_->design : state_->surface; }
Size Stage::surfaceSize() const { return state_->surface; }
void Stage::setSurface(Size pixels) { state_->surface = pixels; }
void Stage::setDesign(Size points) { state_->design = points; }

// The smaller ratio makes the whole design fit. A surface of 1920 x 1080 with a design of 960 x
// 640 gives min(2, 1.6875) = 1.6875, so 1620 pixels are used across and viewOrigin is (150, 0). An
// empty window gives 1, which keeps fromPixels from dividing by zero.
float Stage::viewScale() const {
  Size window = windowSize();
  return window.w > 0 && window.h > 0 ? std::min(state_->surface.w / window.w, state_->surface.h / window.h) : 1;
}
Vec Stage::viewOrigin() const {
  Size shown = windowSize() * viewScale();
  return {(state_->surface.w - shown.w) / 2, (state_->surface.h - shown.h) / 2};
}
Rect Stage::toPixels(Rect points) const {
  float scale = viewScale();
  Vec origin = viewOrigin();
  return {origin.x + points.x * scale, origin.y + points.y * scale, points.w * scale, points.h * scale};
}
// The y axis is turned before the origin is subtracted, as the origin counts from the lower left.
// With the sizes above, pixel (150, 0) becomes (0, 640), the upper left corner of the design.
Vec Stage::fromPixels(Vec pixels) const {
  return (Vec{pixels.x, state_->surface.h - pixels.y} - viewOrigin()) / viewScale();
}

void Stage::pause() { state_->paused = true; }
void Stage::resume() { state_->paused = false; }
bool Stage::paused() const { return state_->paused; }
void Stage::stopLoop() { state_->looping = false; }
void Stage::startLoop() {
  state_->looping = true;
  forgetTime();
}
bool Stage::looping() const { return state_->looping; }
void Stage::end() { state_->ended = true; }
bool Stage::ended() const { return state_->ended; }
void Stage::forgetTime() { state_->timeForgotten = true; }

void Stage::touch(Phase phase, int finger, Vec at) { state_->input.push_back({{}, phase, finger, at}); }
void Stage::key(Key key) { state_->input.push_back({key}); }
bool Stage::touched() const { return Touches::all().any(); }
bool Stage::hasTouchable(Vec at) const { return Touches::all().anyoneAt(at); }

// Queued touches go too, else a Down still waiting would start a touch in the next frame. Queued
// keys stay.
void Stage::cancelTouches() {
  std::erase_if(state_->input, [](auto& input) { return !input.key; });
  Touches::all().cancelAll();
}

// A forgotten time is used up by one frame, and a clock that runs backwards counts as 0. After a
// hitch of 0.5 seconds timers get all 0.5, actions and particles only 0.1.
void Stage::frame(double realSeconds) {
  if (std::exchange(state_->timeForgotten, false)) realSeconds = 0;
  realSeconds = std::max(realSeconds, 0.0);
  frame(realSeconds, std::min(realSeconds, 0.1));
}

void Stage::frame(double seconds, double cutSeconds) {
  // Input stays queued while the loop stands. Such frames have already used up the forgotten time,
  // so startLoop sets it anew.
  if (!state_->looping) return;
  Timers::all().frameBegins();
  detail::runPosted();
  // The queue is emptied before it is walked: what a handler adds waits for the next frame and
  // cannot disturb this loop.
  for (auto& input : std::exchange(state_->input, {}))
    if (input.key) Touches::all().send(*input.key);
    else Touches::all().send(input.phase, input.finger, input.at, windowSize());
  if (!state_->paused) {
    Timers::all().run(seconds * timeScale);
    Actions::all().run(cutSeconds * timeScale);
    Particles::advanceAll(float(cutSeconds * timeScale));
  }
  // Fades go on while paused and ignore timeScale. Finishing before the drawing means that draw
  // never computes an opacity from a remainder that has run out.
  if (state_->fadeLeft > 0 && (state_->fadeLeft -= cutSeconds) <= tolerance) finishFade();
  draw();
  // With the waiting scene dropped, leaveScene below leaves no scene running.
  if (state_->ended) state_->next = nullptr;
  if (state_->next) change();
  else if (state_->ended) leaveScene();
  detail::releaseParked();
}

void Stage::draw() {
  if (!graphics::ready() || graphics::resting() || !state_->scene) return;
  static auto* painter = new Painter;
  painter->begin();
  state_->scene->visit(*painter);
  if (state_->faded) {
    // With 0.25 of 0.5 seconds left this is int(127.5) = 127.
    state_->faded->setOpacity(int(255 * state_->fadeLeft / state_->fadeLength));
    state_->faded->visit(*painter);
  }
  painter->end();
}

void Stage::finishFade() {
  state_->fadeLeft = 0;
  state_->faded = nullptr;
  Touches::all().refused = false;
  if (Ref<Scene> scene = state_->scene) scene->settle();
}

// The old scene is gone before the new one enters: its exit resets music, volumes and speed.
void Stage::change() {
  state_->faded = nullptr;
  if (state_->scene && state_->nextFade > 0 && graphics::ready()) {
    // Taken before leaveScene, while the old scene is still whole. Without a picture a positive
    // fade still runs its time.
    state_->faded = snapshot(state_->scene.get(), windowSize(), black, 255);
    state_->faded->setAnchor({});
  }
  leaveScene();
  Ref<Scene> scene = state_->scene;
  state_->fadeLength = state_->fadeLeft = std::max(state_->nextFade, 0.0f);
  // The time that enter takes would otherwise be counted in the next frame.
  forgetTime();
  scene->enter();
  Texture::sceneWent();
  if (state_->fadeLeft > 0) Touches::all().refused = true;
  else finishFade();
}

void Stage::leaveScene() {
  // This reference keeps the scene alive until the function returns, when running() already gives
  // the next one.
  Ref<Scene> old = state_->scene;
  if (old) {
    old->leaveStage();
    old->cleanUp();
  }
  state_->scene = std::exchange(state_->next, nullptr); // before the old one's end, which may ask for it
}

void Stage::reset() {
  state_->next = nullptr;
  leaveScene();
  // Only now, since the leaving scene may still use the state. Surface and design sizes are lost
  // with it and must be set again.
  state_ = std::make_unique<State>();
  timeScale = 1;
  cancelTouches();
  Touches::all().refused = false;
}

} // namespace eng
