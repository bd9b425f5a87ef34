// The battle with a world boss, whom many players fight.
#include "battle/field/battlefield.h"
#include "battle/field/formation.h"
#include "battle/replay/controller.h"
#include "battle/replay/results.h"
#include "battle/replay/scene.h"
#include "battle/view/boss_ui.h"
#include "data/monsters.h"
#include "data/texts.h"
#include "heroes/stage_progress.h"
#include "player/user.h"
#include "support/layout.h"

using namespace eng;

namespace {

// Keeps the damage dealt so far and whether the boss has spoken. A finished record and one that
// breaks off take the same way out: both ask for the settlement directly, and settled() turns the
// answer into the result view.
class BossMode : public BattleMode {
  // None when the stage is not known, so users check it: the field then falls back to map 1, and
  // the boss says nothing.
  KStageInfo* row() const { return StageProgress::shareStageProgress()->getStage(about().getStageId()); }
  // The cast holds because createHud() of this mode makes just this type; change both together.
  ZWorldbossBattleUI* hud() const { return static_cast<ZWorldbossBattleUI*>(battle->getBattleUI()); }

  void showField(BattleFieldShow& field, const battle::InitEvent&, Node* below, Node* above) override {
    field.showBattleScene(row() ? row()->getMapId() : 1, below, above, 3);
  }
  Ref<YBattleUI> createHud() override {
    auto hud = ZWorldbossBattleUI::create();
    hud->setWorldBossWave(about().getBossSeq(), about().getBossCount());
    hud->setBossHp(about().getbossHp() * 100);
    return hud;
  }
  void hudReady() override { battle->setBattleSpeed(2); }
  const char* timeLimit() const override { return "boss"; }
  const char* music() const override { return "audio/bossout%d.mp3"; }

  // At the player's first attack the boss has something to say.
  void enemyShown() override {
    // Whichever way this goes, parseNextMessage() must follow once, or the battle stands still.
    // spoken_ is set only at the first attack, and a second showing of the enemy then reads on at
    // once.
    if (about().getAttackBossTimes() != 1 || std::exchange(spoken_, true)) return battle->parseNextMessage();
    battle->after(1, {this, [this] {
                        auto* boss = battle->getEnemyArrayNode()->getBossCardNode();
                        // Looked up after the wait, as the card may be gone by then; without it or
                        // the stage the battle goes on in silence.
                        if (!boss || !row()) return battle->parseNextMessage();
                        hud()->showBossDialog(row()->getBossSay(), boss->at() + DP(36, 30),
                                              {battle, &BattleLawController::parseNextMessage});
                      }});
  }
  // The display gets the running total and not the single blow: after 300 and 200 it shows 500.
  void damaged(int damage) override { hud()->setBossDamageScore(damage_ += damage); }

  void finished(const battle::FinishedEvent&) override { battle->sendBalanceData(); }
  void cutShort() override { battle->sendBalanceData(); }
  void settle() override { request(165, told({about().getStageId(), now()})); }
  bool settled(int code, const Fields& answer) override {
    constexpr int drops = 9;
    // Refused before any field is read, so a short answer leaves no half-filled result. Codes 0
    // and 2 both count as success here.
    if ((code != 0 && code != 2) || answer.count() < drops) return false;
    auto result = make<ZWorldbossResultInfo>();
    result->setStartState(answer.num(1));
    result->setCountDown(answer.num(2));
    const auto* boss = KMonsterSystem::shareKMonsterSystem()->find(answer.num(3));
    // A monster that the data does not know gets a general name instead of none.
    result->setBossName(boss ? boss->getMonsterName() : words("A-149"));
    result->setIsKiller(answer.flag(4));
    result->setCurrentRank(answer.num(5));
    result->setAttackTimes(answer.num(6));
    result->setGlod(answer.num(7));
    result->setTotalDamage(answer.num(8));
    // The drops begin at field 9, behind the eight single values.
    result->setDropArray(YDropNode::read(answer, drops));
    KUserInformationModel::shareKUserInformationModel()->requestUserInformation(false);
    // The capture holds the result until the scene is left a second later.
    battle->after(1, [result] { BattleScene::leave("ZWorldBossBattleResultView", result); });
    return true;
  }

  int damage_ = 0;
  bool spoken_ = false;
};
const BattleMode::Row<BossMode> boss(BossBattle);

} // namespace
