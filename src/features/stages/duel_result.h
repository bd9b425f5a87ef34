#pragma once
// How a battle with another player has ended: a box over the main scene, which a touch anywhere leaves.
//
//   class RaidResult : public DuelResult {
//     explicit RaidResult(bool won) : DuelResult(won ? "win_title.png" : "failed_title.png") { …; letLeave(); }
//     void leave() override; // closes it, and leads on
//   };
#include "engine/scene/node.h"

#include <string_view>

class DuelResult : public eng::Modal {
public:
  explicit DuelResult(std::string_view title); // a picture
  void ccTouchEnded(const eng::Touch& touch) override;

protected:
  virtual void leave() = 0;
  void letLeave(); // from half a second on
  eng::Node* box;  // 320 x 402 units

private:
  bool mayLeave_ = false;
};
