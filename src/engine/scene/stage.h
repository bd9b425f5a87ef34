#pragma once
// The running scene, the window and the frame.
#include "engine/scene/node.h"

namespace eng {

class Stage {
public:
  Scene* running() const; // none before the first
  void run(Ref<Scene> scene) { replace(std::move(scene)); }
  // Changes over at the end of the frame; with seconds, a still picture of the old scene fades out over the new one.
  void replace(Ref<Scene> scene, float fade = 0);

  Size windowSize() const; // the surface in pixels until a design size is set
  Size surfaceSize() const;
  void setSurface(Size pixels);
  void setDesign(Size points); // shown whole, with one scale and bars around
  float viewScale() const;
  Vec viewOrigin() const;           // of the design area in the surface, bars included, in pixels from the lower left
  Rect toPixels(Rect points) const; // surface pixels from the lower left
  Vec fromPixels(Vec pixels) const; // surface pixels, y down from the upper left, to world points

  void pause(); // stops timers, actions and particles; drawing, touches and scene changes go on
  void resume();
  bool paused() const;
  void stopLoop(); // the whole loop
  void startLoop();
  bool looping() const;
  void end(); // closes the application after this frame
  bool ended() const;
  float timeScale = 1; // of updates, timers, actions, particles and frame animations alike

  // One frame, in this order: posted functions, touches and keys, timers, actions, particles, drawing, scene change,
  // clean-up. realSeconds is the time since the last frame.
  void frame(double realSeconds);
  void forgetTime(); // the next frame counts as 0 seconds long (start, return from the background, new graphics)

  // Input, queued for the next frame. Points are world points.
  enum class Phase { Down, Move, Up, Cancel };
  void touch(Phase phase, int finger, Vec at);
  void cancelTouches();
  bool touched() const;            // a finger lies on it
  bool hasTouchable(Vec at) const; // something that takes touches lies there, and no page or list
  void key(Key key);

private:
  friend Stage& stage();
  friend class Rig;
  friend void start(int width, int height);
  Stage();
  ~Stage();
  void frame(double seconds, double cutSeconds); // cut for actions and particles, whole for timers
  void draw();
  void change();
  void finishFade();
  void leaveScene();
  void reset();
  struct State;
  std::unique_ptr<State> state_;
};

Stage& stage();

// A timer for objects that are no nodes or never on stage: runs always, in game time, and ends with its owner.
class Ticker {
public:
  Ticker() = default;
  Ticker(float seconds, Call<void(float)> function, float first = -1, int calls = -1);
  ~Ticker();
  Ticker(Ticker&&) noexcept;
  Ticker& operator=(Ticker&&) noexcept;
  void stop();
  bool running() const;

private:
  std::shared_ptr<struct Timer> timer_;
};

} // namespace eng
