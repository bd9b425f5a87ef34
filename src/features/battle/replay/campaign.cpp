// Battles on the maps of the campaign: its stages, the fairyland, and those that show the game to a new player.
#include "battle/replay/campaign.h"

#include "battle/field/battlefield.h"
#include "battle/field/formation.h"
#include "battle/replay/controller.h"
#include "battle/replay/scene.h"
#include "engine/scene/stage.h"
#include "heroes/stage_progress.h"
#include "login/entrance_scene.h"
#include "navigation/controller.h"
#include "navigation/guide.h"

using namespace eng;

// None when the stage is not known; the users of this check it before they read from it.
KStageInfo* MapMode::row() const { return StageProgress::shareStageProgress()->getStage(about().getStageId()); }

void MapMode::showField(BattleFieldShow& field, const battle::InitEvent& opening, Node* below, Node* above) {
  // The map named in the record comes first, then that of the stage, and map 1 when neither is
  // there.
  const int map = opening.has_map_id() ? opening.map_id() : row() ? row()->getMapId() : 1;
  field.showBattleScene(map, below, above, waves());
}

Ref<YBattleUI> MapMode::createHud() {
  auto hud = YBattleUI::create();
  hud->hideScore = about().isExercise();
  return hud;
}

void MapMode::showBanner(bool win) {
  // An exercise is shown without stars, whatever the controller has counted.
  BattleMode::showBanner(win, about().isExercise() ? int(YBattleUI::NoStars) : battle->getStarCount());
  // Coins are added only for a victory on a known stage.
  if (win && row()) battle->getBattleUI()->addGoldCount(row()->getRewardCoin());
}

// Completes what the answer brought with what only this side knows: the stage's name, the outcome
// and the helpers. The outcome is copied here, so a mode that corrects it must do so beforehand.
// showResult() is virtual, so a second later the mode's own version runs.
void MapMode::lead(Ref<YBalanceDataNode> won) {
  result = std::move(won);
  result->setStageName(row() ? row()->getStageName() : "");
  result->setIsWin(battle->getIsWin());
  result->setFriendCardInfoModel(about().getFriendCardInfoModel());
  result->setEmployHeroInfoModel(about().getEmployHeroInfoModel());
  battle->after(1, {this, &MapMode::showResult});
}

void MapMode::showResult() { BattleScene::leave("GAccountUI", result); }

// The own side walks there.
void CampaignMode::nextWave() {
  auto* side = battle->getSelfArrayNode();
  // With no side there is nobody to walk, and the battle must still read on.
  if (!side) return battle->parseNextMessage();
  side->cardMoveAction();
  side->unboundAllaction();
  battle->getBattleFieldShow()->moveAction(.4f, 2);
  battle->getBattleFieldShow()->moveAnimation(.4f, 2);
  battle->refreshTime();
}

void CampaignMode::settle() { request(56, told({about().getStageId(), now()})); }

bool CampaignMode::settled(int code, const Fields& answer) {
  // Other codes and answers that cannot be read both leave won empty, and then false is returned
  // before any progress is changed.
  auto won = code == 0 || code == 2 ? YBalanceDataNode::readStage(answer) : nullptr;
  if (!won) return false;
  const int stars = answer.num(2), unlocked = int(won->getUnlockStageNumber().size());
  auto* progress = StageProgress::shareStageProgress();
  // Stars are noted only for a victory, but the luck below is stored after a defeat too.
  if (battle->getIsWin()) progress->setTollResStarLevel(stars);
  // The unlocked stages push the later fields back by one each: with two of them the luck is in
  // field 22, with none in field 20.
  progress->getTollLuckInfoDic()[about().getStageId()].value = answer.num(20 + unlocked);

  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  guide->raiseGuideFinishState(GuideOpening, 2);
  constexpr int afterFewStars = 20; // a kind of guide
  // The guide is called up only after a real victory with two stars or fewer, and only while no
  // other condition is waiting, so as not to overwrite it.
  if (battle->getIsWin() && !about().isExercise() && stars <= 2 && guide->getInsertCondition() == 0)
    guide->setInsertCondition(afterFewStars);
  lead(won);
  return true;
}

// A real victory goes through the menu first, and eixtBalanceMenu() then leads on to the result.
// Defeats and exercises go there directly.
void CampaignMode::showResult() {
  if (battle->getIsWin() && !about().isExercise()) openMenu(WonStage, result->getNewLevel());
  else MapMode::showResult();
}

// The parameters have no names because menu means the member here; naming the first as the header
// does would hide it. The base version is called by name, as the mode's own showResult() would
// open the menu again after a victory.
void CampaignMode::eixtBalanceMenu(int, int) {
  menu->locked = true;
  MapMode::showResult();
}

namespace {

class FairylandMode : public MapMode {
  void hudReady() override { battle->getBattleUI()->addJumpMenu(); }
  void jump() override { battle->sendBalanceData(); }
  void settle() override { request(410); }
  bool settled(int code, const Fields& answer) override {
    auto won = code == 0 ? YBalanceDataNode::readFairyland(answer) : nullptr;
    if (!won) return false;
    // The server decides the outcome here, and it has to be set before lead() copies it into the
    // result.
    battle->setIsWin(answer.flag(1));
    enum { Nothing, Stage, Task, Trader };
    const int met = won->getAdventureState();
    auto* progress = StageProgress::shareStageProgress();
    // What was met raises only its own flag and leaves the other two as they are; meeting nothing
    // lowers all three. With Task, for example, only the task's flag changes.
    if (met == Stage || met == Nothing) progress->setIsFirstAdventureStage(met == Stage);
    if (met == Task || met == Nothing) progress->setIsFirstAdventureTask(met == Task);
    if (met == Trader || met == Nothing) progress->setIsFirstMysteryTrader(met == Trader);
    lead(won);
    return true;
  }
};

// Nothing is won here; the second wave leads out.
class DemoMode : public MapMode {
protected:
  int waves() const override { return 1; }
  Ref<YBattleUI> createHud() override {
    auto hud = YBattleUI::create();
    hud->hideScore = hud->speedLocked = true;
    return hud;
  }
  // Asks no server: where other modes settle, this one leaves by the same way as at a second wave,
  // so each demo must override nextWave().
  void settle() override { nextWave(); }
};

class HomeDemoMode : public DemoMode {
  void hudReady() override { battle->setBattleSpeed(2); }
  void nextWave() override { stage().replace(LTabBarController::scene()); }
};

class HeroDemoMode : public DemoMode {
  void enter() override {
    auto* side = battle->getSelfArrayNode();
    // A side that already has cards enters in the usual way. An empty one is filled here first and
    // shown a second later.
    if (side->count()) return DemoMode::enter();
    if (auto* scene = as<BattleScene>(stage().running())) scene->fadeOutWriteLayer();
    side->createArray();
    side->after(1, [side] { side->startSelfShowAnimationInShowBattle(); });
  }
  void nextWave() override { stage().replace(WGameEntranceScene::heroScene(), 1); }
};

const BattleMode::Row<CampaignMode> campaign(CampaignBattle);
const BattleMode::Row<FairylandMode> fairyland(FairylandBattle);
const BattleMode::Row<HomeDemoMode> homeDemo(HomeDemoBattle);
const BattleMode::Row<HeroDemoMode> heroDemo(HeroDemoBattle);

} // namespace
