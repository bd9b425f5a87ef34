#pragma once
#include "engine/draw/sprite.h"
#include "engine/widgets/scroll.h"
#include "player/rewards.h"

#include <string>
#include <vector>

class TDropIcon;

// A strip for rows of a list: the list sees its touches, too. Locked, it leaves upright drags to the list.
class KScrollViewLayer : public eng::Scroll {
public:
  explicit KScrollViewLayer(eng::Size view, eng::Ref<eng::Node> content = {}) : Scroll(view, std::move(content)) {
    direction = Horizontal;
  }
  PROP(bool, GestureLockState, false)
  void ccTouchMoved(const eng::Touch& touch) override;
};

// A tray with the icons of rewards and their counts, or captions in place of these. With more than it has room for
// (three on a tray of its own width) it scrolls, and arrows tell where there are more. A tap on an icon describes the
// reward.
class RewardBoard : public eng::Slice {
public:
  explicit RewardBoard(const std::vector<eng::Ref<YDropNode>>& rewards, float width = 0,
                       const std::vector<std::string>& captions = {});
  bool isIconTouched() const { return iconTouched_; } // by the touch that just ends, or is still on

private:
  void addIcon(eng::Ref<TDropIcon> icon, std::string_view caption, eng::Vec at, float room);
  void showArrows();
  KScrollViewLayer* strip_;
  eng::Sprite *left_ = nullptr, *right_ = nullptr;
  bool iconTouched_ = false;
};
