#pragma once
// Particle systems from files.
#include "engine/draw/painter.h"
#include "engine/scene/node.h"

namespace eng {

// What living particles follow: the world, the emitter's parent, the system.
enum class Places { Free, Relative, Grouped };

class Particles : public Node {
public:
  struct Look; // what the file says, shared by all systems of that file
  Particles(); // emits nothing
  explicit Particles(std::shared_ptr<const Look> look);
  ~Particles() override;

  float life, lifeVar, speed, speedVar, startSpin, endSpin; // for particles born later
  float seconds;                                            // emission time, -1 for ever
  Places places;
  bool autoRemove; // the node removes itself once the last particle is gone
  void stop();     // ends emission; living particles finish their lives
  int living() const;

  static void advanceAll(float dt); // the stage calls it once a frame, behind the actions
  static void forgetFiles();        // parsed files are kept until then

protected:
  void onEnter() override;
  void onExit() override;
  void draw(Painter& painter) override;

private:
  struct Swarm;
  void advance(float dt);
  Vec follow();
  void emit(float dt, Vec way);
  void leaveList();

  std::shared_ptr<const Look> look_;
  std::unique_ptr<Swarm> swarm_;
};

Ref<Particles> particles(std::string_view file); // none, quietly, when unreadable

} // namespace eng
