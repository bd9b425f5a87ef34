#pragma once
#include "battle/view/battle_ui.h"
#include "battle/view/boss_bar.h"

namespace eng {
class Label;
}

// The HUD of a battle with a world boss: his health, the damage done to him, and what he has to say.
class ZWorldbossBattleUI : public YBattleUI {
public:
  static eng::Ref<ZWorldbossBattleUI> create() { return eng::make<ZWorldbossBattleUI>(); }
  ZWorldbossBattleUI();

  void setBossHp(float percent) { health_->setHPpercentage(percent); }
  void setBossDamageScore(int total) { damage_->setString(total, true); }
  void setWorldBossWave(int boss, int count);
  void showBossDialog(const std::string& line, eng::Vec at, eng::Call<void()> then);

  void onEnter() override;

protected:
  void showScoreLabelAction() override {} // only the total is shown

private:
  void addPassButton();
  ZWorldbossHpBar* health_;
  LNumberAtlas* damage_;
  eng::Digits* wave_;
  eng::Weak<eng::Node> speech_;
};
