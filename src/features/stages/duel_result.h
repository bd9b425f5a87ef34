#pragma once
// How a battle with another player has ended: a box over the main scene, which a touch anywhere leaves.
//
//   class RaidResult : public DuelResult {
//     explicit RaidResult(bool won) : DuelResult(won ? "win_title.png" : "failed_title.png") { …; letLeave(); }
//     void leave() override; // closes it, and leads on
//   };
#include "player/rewards.h"

#include "ui/modal_page.h"

class DuelResult : public ModalPage {
public:
  explicit DuelResult(std::string_view title); // a picture
  void ccTouchEnded(const eng::Touch& touch) override;

protected:
  void letLeave(float seconds = .5f); // once they are over
  eng::Node* box;                     // 320 x 402 units

  // What the battle has brought, in strips across the box. The height is that of their middle, in units.
  void addHeading(const char* key, float y);
  void addLine(const char* key, const std::string& value, float y);
  void addRewards(const std::vector<eng::Ref<YDropNode>>& rewards, float y);

private:
  bool mayLeave_ = false;
};
