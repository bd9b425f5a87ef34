#pragma once
// A talent, what its next level brings and costs, and the button that raises it.
#include "navigation/detail_page.h"
#include "player/talents.h"

class LSkillShow;

class MTalentDesc : public DetailPage, public WTalentSystemNotification {
public:
  explicit MTalentDesc(int talent); // one of the table

private:
  void reload();
  void showNeeds();
  void showPrice();
  void describe(eng::Node* box, int level);
  int level() const { return WTalentSystem::shareSystem()->getCurLevel(talent_); }

  void btnLevelupClicked();
  std::string refusal() const;
  void TalentUpdate(int result) override;
  void talentLevUp();

  const int talent_;
  const WTalentInfo& row_;
  LSkillShow* icon_;
  eng::Node *needs_, *now_, *next_, *price_;
};
