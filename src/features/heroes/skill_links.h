#pragma once
// The skills that a hero is lent by others, for the lower half of his page: four places in a row, each with a hero and
// a skill of his. A place opens once the one before it has its hero.
#include "engine/scene/node.h"
#include "player/cards.h"
#include "player/skill_requests.h"

class LMenu;

class SkillLinks : public eng::Node, public KSkillConnectionServerNotification {
public:
  SkillLinks(eng::Ref<KCardInfoModel> card, bool changes); // or are they only shown
  void show(eng::Ref<KCardInfoModel> card);

private:
  // What the tables ask of the lender: any hero and skill where they are silent.
  struct Wanted {
    int hero = 0, skill = -1; // his serial, and a place among his skills
  };
  Wanted wanted(int place) const;
  eng::Ref<KCardSkillLinkInfo> links() const; // empty ones when he has none yet
  void addPlace(int place);
  void addArrow(int gap);
  void chooseLender(int place);
  void link(int place, const KCardInfoModel* lender);
  void chooseSkill(int place);
  void changed();
  void skillLinkListNotification(int result) override;
  void openSkillLinkNotification(int result) override { skillLinkListNotification(result); }

  eng::Ref<KCardInfoModel> card_;
  const bool changes_;
  eng::Node* board_ = nullptr;
};
