#pragma once
// Which skill a hero lends to another one: those that he has learnt, and those that he could learn for it.
#include "heroes/hero_skills.h"
#include "navigation/detail_page.h"
#include "player/card_requests.h"

class LTableView;
class LTableViewCell;

class KSkillLinkLayer : public DetailPage {
public:
  // For a place among the links; the skill is the only one that may be lent there, by its place, or -1 for any.
  KSkillLinkLayer(eng::Ref<KCardSkillLinkInfo> links, int place, int skill);

private:
  KCardInfoModel* lender() const;
  eng::Ref<LTableViewCell> addRow(int place);
  void choose(int skill);

  const eng::Ref<KCardSkillLinkInfo> links_;
  const int place_;
  std::vector<int> skills_; // by their places
  LTableView* list_;
};
