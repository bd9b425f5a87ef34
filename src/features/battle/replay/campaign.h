/*
 * Shares one course among the battles fought on maps: the end of the record leads to the
 * settlement, its answer goes through lead() into result, and showResult() presents that. Modes
 * differ by overriding single steps. CampaignMode puts a menu before the result of a victory.
 */
#pragma once
// Battles on the maps of the campaign. What one has brought is shown over the main scene.
#include "battle/replay/mode.h"
#include "battle/view/balance_data.h"
#include "data/stages.h"

class MapMode : public BattleMode {
protected:
  KStageInfo* row() const;
  // Handed to the battlefield when its scene is built.
  virtual int waves() const { return 3; }
  void showField(BattleFieldShow& field, const battle::InitEvent& opening, eng::Node* below, eng::Node* above) override;
  eng::Ref<YBattleUI> createHud() override;
  void finished(const battle::FinishedEvent& event) override { finishWithSurvivors(event); }
  void showBanner(bool win) override;

  void lead(eng::Ref<YBalanceDataNode> won);
  virtual void showResult();
  // Empty until lead() has run, so showResult() may be called only after it.
  eng::Ref<YBalanceDataNode> result;
};

class CampaignMode : public MapMode {
protected:
  void nextWave() override;
  void settle() override;
  bool settled(int code, const Fields& answer) override;
  void showResult() override;
  void eixtBalanceMenu(int menu, int button) override;
};
