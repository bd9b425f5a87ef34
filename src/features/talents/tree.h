#pragma once
// A tree of talents, whose arrows light up when the next talent asks no more of the one before.
#include "navigation/detail_page.h"
#include "player/talents.h"

class MTalentArrow;
class MTalentIcon;

class MTalentTree : public DetailPage, public WTalentSystemNotification {
public:
  explicit MTalentTree(WTalentSystem::TALENTKIND kind);

private:
  void TalentUpdate(int result) override;
  void reload();
  std::vector<MTalentIcon*> icons_;
  std::vector<MTalentArrow*> arrows_;
};
