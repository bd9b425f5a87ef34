/*
 * Starts battles that are computed on this device and steers them while they run. Both ways in put
 * a YGameManager into a BattleShow and hand that to the scene; the later calls find the show again
 * through BattleLawController and do nothing when there is none. In the tower the same battle goes
 * on: the change of line-up is passed to the show as a function, and what next() returns goes to
 * the tower mode.
 */
#include "battle/simulation/entry.h"

#include "battle/replay/controller.h"
#include "battle/replay/scene.h"
#include "battle/replay/tower.h"
#include "engine/scene/stage.h"
#include "player/card_system.h"

using namespace eng;

void YGameScene::replaceToGameScene(Ref<YGameInitDataNode> setUp, unsigned seed) {
  // Has to be set here, as setUp is moved away in the next statement.
  setUp->teachesConverge = KPlayerGuideSystem::shareKPlayerGuideSystem()->getGuideFinishState(GuideOpening) == 1;
  BattleScene::replaceToBattleScene(BattleShow::of(make<YGameManager>(std::move(setUp), seed)));
}

BattleShow* YGameScene::running() {
  auto* battle = BattleLawController::getInstance();
  return battle ? as<BattleShow>(battle->getBattleInitInfo()->getLive()) : nullptr;
}

void YGameScene::battleGG() {
  auto* show = running();
  // When giveUp() answers false, nothing is sent. Otherwise the loss is set first, so that it is
  // in place when the result goes out.
  if (!show || !show->giveUp()) return;
  BattleLawController::getInstance()->setIsWin(false);
  BattleLawController::getInstance()->sendBalanceData();
}

// The tower

void YGameScene::initNewEnemyArray(const YGameInitDataNode& floor) {
  auto* show = running();
  auto* floors = TowerMode::running();
  if (!show || !floors) return;
  // The battle keeps its first set-up, so the tower data of the new floor is copied into it before
  // the enemies change.
  show->battle().getGameInitData().setPushTowerBattleInfo(floor.getPushTowerBattleInfo());
  floors->initNewEnemyArray(show->next([&](auto& law) { law.initNewEnemyArray(floor); }));
}
void YGameScene::initNewSelfArray(const YGameInitDataNode& heroes) {
  auto* show = running();
  auto* floors = TowerMode::running();
  if (!show || !floors) return;
  floors->initNewSelfArray(show->next([&](auto& law) { law.initNewSelfArray(heroes); }));
}

// The show battle

void YGameScene::replaceToBattleShowScene() {
  auto battle = BattleShow::of(make<YGameManager>(getGameInfo(), rnd()));
  stage().replace(BattleScene::behindCurtains(std::move(battle)));
}

Ref<YGameInitDataNode> YGameScene::getGameInfo() {
  constexpr int experience = 999999, none = -1;
  static constexpr struct {
    const char* id;
    int hero, pieces[6];
  } heroes[] = {{"1", 1006114, {130023, 130028, 130021, 130021, 130009, 130009}},
                {"2", 1002114, {130025, 130028, 130021, 130009, 130009, none}},
                {"3", 1020134, {130008, 130008, 130008, 130008, 130008, 130034}},
                {"4", 1028124, {130008, 130008, 130008, 130008, 130008, 130034}},
                {"5", 1019134, {130024, 130024, 130024, 130024, 130024, 130033}}};
  auto team = list();
  for (auto& hero : heroes) {
    auto card = make<KCardInfoModel>(hero.id, hero.hero, experience);
    // The table has six pieces for each hero, so cardEquips must not have more slots than that.
    // Where it says none, the slot stays as the card was made.
    for (size_t i = 0; i < card->cardEquips.size(); i++)
      if (hero.pieces[i] != none) card->cardEquips[i] = make<KEquipInfoModel>("0", hero.pieces[i]);
    for (size_t i = 0; i < 3; i++) { // learned as far as they go
      // Three serial numbers above the one that the hero begins with. If find() does not know that
      // skill, the card keeps what it had.
      const int best = card->getCardInfo()->cardSkillSerialNums[i] + 3;
      if (auto* skill = KSkillSystem::shareKSkillSystem()->find(best)) card->cardSkills[i] = skill;
    }
    // This dictionary is shared and outlives the call; calling again replaces the cards under the
    // same ids.
    KCardSystem::shareKCardSystem()->getCardInfoModelInBattleDic()[hero.id] = card;
    team->add(card);
  }

  auto setUp = YGameInitDataNode::create();
  setUp->isGuideBattle = true;
  auto ground = make<KStageInfo>();
  ground->setMapId(5);
  setUp->setStageInfo(ground);
  setUp->setSelfArray(*team);
  auto boss = list();
  for (int monster : {1999947, 1999949, 1999955, 1999952, 1999948}) boss->add(list({monster, 0}));
  setUp->setEnemyArray(*list({list(), list(), boss, list({5})}));
  return setUp;
}
