#pragma once
// What lies below the boss in his room: the time, and what the player can do now. Each tells when its time is over, and
// shows what the room has heard meanwhile.
#include "boss/event.h"
#include "boss/time_left.h"
#include "ui/buttons.h"
#include "ui/number_slot.h"

class WorldBossPanel : public eng::Node {
public:
  void refresh(int seconds) { time_->set(seconds); } // until he goes, or comes
  virtual void show(const BossEvent&) {}

protected:
  WorldBossPanel(std::string_view caption, float fontSize, float y, eng::Call<void()> over);
  LMenu* addButton(std::string_view caption, eng::Vec at, float width, eng::Call<void()> tapped);
  eng::Node* board_;

private:
  TimeLeft* time_;
};

// The player can fight.
class WWorldBossNormalLayer : public WorldBossPanel {
public:
  explicit WWorldBossNormalLayer(eng::Call<void()> over);
  void show(const BossEvent& event) override { stage_ = event.stage; }

private:
  int stage_ = 0;
};

// He rests from a battle, unless he pays for the next one.
class WWorldBossRevivalLayer : public WorldBossPanel {
public:
  WWorldBossRevivalLayer(eng::Call<void()> over, eng::Call<void()> rested);
  void show(const BossEvent& event) override;

private:
  void revive(int kind); // of BossStart
  TimeLeft* rest_;
  int stage_ = 0;
  struct {
    NumberSlot* slot;
    int amount = 0;
  } prices_[2]; // of a plain revival, and of a super one
};

// The boss is away.
class WActivityEndInfoLayer : public WorldBossPanel {
public:
  explicit WActivityEndInfoLayer(eng::Call<void()> over);
};
