#pragma once
// The bosses of an event, side by side. While one of them stands there, his page shows him in action and what is left
// of his health; when he is away, the player can look at all of them.
#include "boss/event.h"
#include "engine/draw/sprite.h"
#include "ui/paging_scroll.h"

class LBossInfo;
class ZWorldbossHpBar;
namespace eng {
class Digits;
class Label;
} // namespace eng

class WWorldBossInfoLayer : public eng::Node, public WScrollViewXDelegate {
public:
  WWorldBossInfoLayer();
  ~WWorldBossInfoLayer() override;
  void reloadData(const BossEvent& event);

private:
  void addPage(const LBossInfo& boss);
  void addPageMarks();
  void showPage(int page);
  void scrollViewDidScrollWithPages(int page) override;
  void setScroll(bool scrolls);

  void setCardAnimation(); // of the boss who stands there
  void bossSkillEffect();
  void fallEffect(eng::Node* card);
  bool isSeen() const;
  void silence();

  struct Page {
    int stage, boss;
    eng::Node* card;
    ZWorldbossHpBar* health;
  };
  std::vector<Page> pages_;
  int current_ = -1; // the page of the boss who stands there
  WScrollViewX* pager_;
  eng::Label* players_;
  eng::Node *playersRow_, *effects_;
  eng::Digits* counter_;
  eng::Node *marks_, *mark_;
  eng::Sprite* arrows_[2];
  int skillSound_ = 0, slamSound_ = 0;
};
