#pragma once
// After a victory that has opened a chapter or brought a great level: congratulates, and lets the player tell his
// friends.
#include "platform/delegates.h"
#include "sharing/share.h"

#include <string>

class KStageInfo;

class LShareAccountUi : public eng::Modal, public VJPlatformDelegate {
public:
  // What lies below waits until the panel has gone.
  static void showClearance(const KStageInfo& chapter, bool elite, eng::Node* below);
  static void showUpGrade(int level);

  struct News {
    std::string title;
    float titleSize;
    std::string words; // to friends
    ShareOccasion occasion;
  };
  LShareAccountUi(News news, eng::Node* below);
  bool ccTouchBegan(const eng::Touch&) override { return panel_->visible(); }
  void onEnterTransitionDidFinish() override;
  void onExitTransitionDidStart() override;

private:
  eng::Ref<eng::Node> show(eng::Size size, float y) const;
  void share();
  void OnShareNotify(const ShareRet& result) override;

  const News news_;
  eng::Weak<eng::Node> below_;
  eng::Node* panel_;
};
