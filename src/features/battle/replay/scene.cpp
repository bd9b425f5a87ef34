/*
 * Builds the scene in which a record is played, and holds the ways into and out of it. Most ways
 * in prepare a BattleInitInfo and end in replaceToBattleScene(), which loads the pictures before
 * it changes the scene; a battle that is resumed, and one behind curtains, are built directly. The
 * constructor starts the controller, so the battle info must be complete by then. The ways out
 * replace the scene with one from LTabBarController. onEnter() and onExit() switch the state
 * shared with the rest of the game: the battle flag, the volumes and the speed of the stage.
 */
#include "battle/replay/scene.h"

#include "battle/replay/controller.h"
#include "data/settings.h"
#include "data/texts.h"
#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/io/files.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "engine/text/label.h"
#include "navigation/controller.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "platform/platform_service.h"
#include "platform/wake_up.h"
#include "player/user.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/busy.h"
#include "ui/preloading.h"

using namespace eng;

namespace {

// Changing the account ends the battle.
class WakeUp : public TWakeUpNotifyDelegate {
  void OnWakeUpEnter() override {
    TWakeUpNotifyDelegate::OnWakeUpEnter();
    YNetManager::shareYNetManager()->needUpdate();
  }
};

// Only a switch of exactly 1 lets sound through. With music on and effects off, .8 gives .8 and 0.
void volumes(float loud) {
  auto* settings = YSettingSystem::shareYSettingSystem();
  sound::volumes(settings->getAudioBGSwitch() == 1 ? loud : 0, settings->getAudioEffectSwitch() == 1 ? loud : 0);
}

Ref<BattleInitInfo> packaged(const std::string& file) { return make<BattleInitInfo>(files::read(file).value_or("")); }

enum Curtain { Caption = 9997, Upper, Lower };

// A battle that the player left in the middle goes on: its record, and the numbers of a world boss.
Ref<Node> goOn(const Value& about) {
  // Anything but a list gives no scene. The positions are fixed: the record comes first, then the
  // boss's count, sequence and health, and the number of attacks.
  auto* list = about.list();
  if (!list) return nullptr;
  auto battle = make<BattleInitInfo>(std::string(list->text(0)));
  battle->setBossCount(list->number(1));
  battle->setBossSeq(list->number(2));
  battle->setbossHp(list->at(3).real());
  battle->setAttackBossTimes(list->at(4).real());
  return make<BattleScene>(battle);
}

const screens::Row first("FirstBattle", [] { return BattleScene::behindCurtains(packaged("ftueBattle.dat")); });
const screens::Row left("BattleScene", goOn);
// The guide's hook is filled at this step of the launch, not while globals are still being
// constructed.
const systems::Hook linkedSkills(systems::Launch::Entrance,
                                 [] { guideNeeds.linkedSkillsBattle = BattleScene::gotoSkillLinkBattleScene; });

} // namespace

BattleScene::BattleScene(Ref<BattleInitInfo> battle) {
  for (const char* sheet :
       {"button_bg_default.plist", "usually_1_default.plist", "usually_2_default.plist", "usually_3_default.plist",
        "usually_4_default.plist", "combination_1_default.plist", "words_default.plist", "words_default2.plist"})
    sheets_.emplace_back(sheet);
  put(this, make<WakeUp>());
  auto* field = put(this, make<Node>()); // which zooms
  // The controller sits in a node of its own, so zooming leaves the curtains alone, which hang on
  // the scene itself. It is started only once it has its place there.
  put(field, make<BattleLawController>(std::move(battle)))->startInitBattleAndPlay();
}

// The ways in

void BattleScene::replaceToBattleScene(Ref<BattleInitInfo> battle) {
  KLoadingLayer::loadingStar();
  // Holds its own reference to the battle, which has to last until the pictures are loaded.
  const auto show = [battle] {
    KLoadingLayer::loadingStop();
    stage().replace(make<BattleScene>(battle));
  };
  // A copy, so the names added below do not end up in the battle's own list.
  auto pictures = battle->getPictures();
  for (const char* name : {"button_bg_default.png", "usually_1_default.png", "usually_2_default.png",
                           "usually_3_default.png", "words_default.png", "battle_ui/battle_ui.png",
                           "battle_ui/battle_number_diploid.png", "battle_ui/battle_number_red.png"})
    pictures.emplace_back(name);
  // With true, show is left to the loader. With false it has to be called here, or the loading
  // layer would stay.
  const bool loads = YAddImagesAsync::shareAddImagesAsync()->addImagesAndCallback(pictures, show);
  if (!loads) show(); // others are loading; these come when they are needed
}

void BattleScene::replaceToPvpReplayScene(Ref<BattleInitInfo> battle, int video, bool isMultiSWar) {
  // The flags are set before the scene is built, because the opening event reads them to choose
  // the mode. A friend's video sets both of the first two.
  battle->setIsPvpReplay(video == PvpVideo || video == FriendVideo);
  battle->setIsFriendReplay(video == FriendVideo);
  battle->setIsKFZReplay(video == WarVideo || video == WarTurnVideo);
  // The range relies on WarFight and WarView enclosing the war's other kinds in the enum.
  battle->setIsMultiSWar(isMultiSWar && (battle->getIsKFZReplay() || (video >= WarFight && video <= WarView)));
  replaceToBattleScene(battle);
}

void BattleScene::gotoFristHeroBattleScene() {
  // The hero's id picks the record: an id of 12 reads guanqia_12.txt.
  const std::string hero = YNetManager::shareYNetManager()->getSelectHeroId();
  replaceToBattleScene(packaged(fmt("guanqia_%s.txt", hero)));
}
void BattleScene::gotoSkillLinkBattleScene() { replaceToBattleScene(packaged("skill_chain_battle.dat")); }

// The ways out

void BattleScene::leave(std::string_view result, const Value& about) {
  if (!screens::filled(result)) return stage().replace(LTabBarController::scene());
  // The name is copied because the view may be gone by the time the result screen is built.
  stage().replace(LTabBarController::goBackScene([=, name = std::string(result)] { return screen(name, about); }));
}
void BattleScene::replaceToReplay() { stage().replace(LTabBarController::goBackReplay()); }

Ref<BattleScene> BattleScene::behindCurtains(Ref<BattleInitInfo> battle) {
  auto scene = make<BattleScene>(std::move(battle));
  // Two halves of 320 by 240, one at the bottom and one 240 higher, cover 320 by 480 together.
  put(scene.get(), shade(black, 255, DS(320, 240)), {.z = 998, .tag = Lower});
  put(scene.get(), shade(black, 255, DS(320, 240)), {.at = DP(0, 240), .z = 998, .tag = Upper});
  put(scene.get(), text(words("A-150"), D(13)), {.at = DP(280, 20), .z = 998, .tag = Caption});
  return scene;
}

void BattleScene::fadeOutWriteLayer() {
  if (auto* caption = child(Caption)) caption->remove();
  // Each half moves by its own height, the lower one down and the upper one up, and is then
  // removed. In a scene without curtains nothing is found and nothing happens.
  for (auto [tag, way] : {std::pair{Lower, -240.f}, {Upper, 240.f}})
    if (auto* curtain = child(tag)) curtain->run(seq(moveBy(1, DP(0, way)), removeSelf()));
}

void BattleScene::onEnter() {
  Scene::onEnter();
  KUserInformationModel::shareKUserInformationModel()->setIsBattle(true);
  volumes(.8f);
}

void BattleScene::onExit() {
  Scene::onExit();
  sound::music(fmt("audio/denglu%d.mp3", rnd(2) + 1));
  // Looks without creating: the user and the settings may already be gone when the last scene
  // leaves.
  if (auto* user = KUserInformationModel::peekKUserInformationModel()) user->setIsBattle(false);
  if (Single<YSettingSystem>::peek()) volumes(1);
  // The speed belongs to the stage and not to this scene, so the next scene would otherwise keep
  // the pace of the battle.
  stage().timeScale = 1;
}
