#pragma once
// What every player of a server gets at once. Confirming it makes it the player's.
#include "player/rewards.h"
#include "ui/alert_views.h"

#include <string>

class PKingRewardAlertView : public TCommonAlertView {
public:
  // The name of whom they owe it to, the number of rewards, and the rewards.
  static void show(const Fields& gift); // the guide waits until it is confirmed

  explicit PKingRewardAlertView(const Fields& gift);

protected:
  bool initView() override;

private:
  void leave() override; // with it
  std::string winner_;
  std::vector<eng::Ref<YDropNode>> rewards_;
};
