#pragma once
// What a draw has brought, as pages that fill the screen. A finger drags them sideways, in a ring.
#include "engine/scene/draggable.h"
#include "lottery/system.h"

struct DrawResult {
  std::vector<Prize> prizes;
  int luck = 0, crit = 0;    // that the draw has added
  eng::Call<void()> again{}; // the same draw once more; none when it is not possible
};

class ResultRing : public eng::Modal, public eng::Draggable {
public:
  bool isMoved() const override { return moved_; }
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch&) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

protected:
  struct Look {
    float left, right; // where the pages beside the front one lie
    float scale;       // of all pages, when there are several
    float far;         // a finger must drag them, or they come back
    bool dark;         // those at the side
  };
  ResultRing(DrawResult about, Look look);

private:
  enum Side { Left, Front, Right };
  eng::Ref<eng::Node> page(int index);
  void addPage(int index, Side side);
  void arrange(Side side, float seconds);
  void turn(int by);

  const DrawResult about_;
  const Look look_;
  int front_ = 0;
  std::array<eng::Ref<eng::Node>, 3> sides_; // only the front one when there are no others
  bool moved_ = false;
};

// Side by side, each as large as the screen.
class GLotteryResultLayer : public ResultRing {
public:
  explicit GLotteryResultLayer(DrawResult about);
};
// In a pile: the last one lies below the front one, and the next one waits at the right edge.
class JLotteryLayer : public ResultRing {
public:
  explicit JLotteryLayer(DrawResult about);
};

// A piece of equipment with its description.
eng::Ref<eng::Node> equipmentPage(const KEquipInfoModel& equip, const eng::Call<void()>& again = {},
                                  bool sharable = false);

// Tells of heroes whom the player's luck has brought, one after another.
void showLuckyHeroes(const std::vector<int>& heroes);
