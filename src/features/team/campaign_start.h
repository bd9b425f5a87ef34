#pragma once
#include "data/stages.h"
#include "team/battle_start.h"

// A stage of the campaign. Screens that know only its number open "WStarGameLayer" with it, or with a list of it and
// the card of a hired hero.
class CampaignStart : public BattleStart {
public:
  explicit CampaignStart(eng::Ref<KStageInfo> stage);
  void dress(eng::Node* board) override;
  bool mayStart() override;
  void start(const BattleTeam& team) override;
  static inline eng::Call<bool()> costsDiamonds; // whether further tries of a stage do; the stages fill it

protected:
  Fields request(const BattleTeam& team) const override;

private:
  eng::Ref<KStageInfo> stage_;
};
