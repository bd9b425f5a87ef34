// Battles of many against many: a guild's war, whose battles follow each other on one field, and the war between
// servers.
#include "battle/replay/controller.h"
#include "battle/replay/scene.h"
#include "engine/io/notices.h"
#include "network/manager.h"

using namespace eng;

namespace {

class GuildMode : public BattleMode {
  const char* music() const override { return "audio/pvp_bgm.mp3"; }
  void hudReady() override { battle->getBattleUI()->addJumpMenu(); }
  bool hasBossWave() const override { return false; }

  // Who has won stays for the next one.
  bool bringsRed(int wave) const override { return wave == 0 || !redWon_; }
  bool bringsBlue(int wave) const override { return wave == 0 || redWon_; }
  void finished(const battle::FinishedEvent& event) override {
    redWon_ = event.result();
    askNext();
  }
  void askNext() {
    awaitsNext_ = true;
    notices::once(this, next, &GuildMode::goOn);
    if (!battleHooks.guild.requstNextFight()) goOn({});
  }
  void goOn(const Value& fight) {
    awaitsNext_ = false;
    notices::off(this, next);
    if (auto* battleAfter = fight.as<BattleInitInfo>()) {
      battle->goOnWith(battleAfter);
      return battle->parseNextMessage();
    }
    battle->settleFurther(); // a touch may have asked for it
    battle->getBattleUI()->holdJumpButton();
    battle->balanceAction(redWon_);
  }

  void settle() override {
    if (awaitsNext_) askNext(); // its answer was lost
    else if (battle->getIsWin()) openMenu(WonGuildBattle);
    else battle->after(1, {this, &GuildMode::showResult});
  }
  void eixtBalanceMenu(int, int) override {
    menu->locked = true;
    showResult();
  }
  void jump() override {
    battleHooks.guild.cleanFightData();
    showResult();
  }
  static void showResult() { BattleScene::leave("NGuildAccountUI", battleHooks.guild.result()); }

  static constexpr auto next = "NGuildRefreshFightContinuNotify";
  bool redWon_ = false, awaitsNext_ = false;
};

// The player stands on either side. He goes on when he has seen how it ended.
class WarMode : public BattleMode {
  void finished(const battle::FinishedEvent& event) override { end(event.result() != about().getIsMultiSWar()); }
  void cutShort() override { end(false); }
  void end(bool won) {
    if (battle->getBattleType() != WarViewBattle) battleHooks.war.setFightWin(won);
    battle->getBattleUI()->addLayer();
    battle->getBattleUI()->defenseAnimation(won);
    battle->settleOnTouch("B-371");
  }

  void settle() override {
    const auto& war = battleHooks.war;
    const int type = battle->getBattleType(), count = about().getMultiSWarCount();
    if (about().getIsKFZReplay()) return BattleScene::replaceToReplay();
    if (!war.goBackFight) return BattleScene::leave();
    constexpr int lastDays = 3;
    if (type == WarViewBattle) return war.goBackFight(lastDays);
    if (type == WarBattle) war.request435(count);
    else YNetManager::shareYNetManager()->sendDataAndTestTimeout(445, {count});
  }
};

const BattleMode::Row<GuildMode> guild(GuildBattle);
const BattleMode::Row<WarMode> war(WarBattle), nextDays(WarTurnBattle), lastDays(WarViewBattle);

} // namespace
