#pragma once
// The scene in which a battle is shown. Its entries are the way into a battle; the battle's mode leads out of it.
#include "battle/replay/set_up.h"
#include "engine/draw/sheet.h"
#include "engine/scene/node.h"

class BattleScene : public eng::Scene {
public:
  explicit BattleScene(eng::Ref<BattleInitInfo> battle);

  // Shows the battle in place of the running scene, once its pictures are loaded.
  static void replaceToBattleScene(eng::Ref<BattleInitInfo> battle);
  // Battles that were fought before, and those of a war.
  enum Video { PvpVideo = 1, FriendVideo = 3, WarVideo, WarTurnVideo, WarFight = 9, WarTurn, WarView };
  static void replaceToPvpReplayScene(eng::Ref<BattleInitInfo> battle, int video, bool isMultiSWar);

  // Battles from the package: that of the hero whom a guest chose, and one with linked skills. The first one of a new
  // player is the screen "FirstBattle".
  static void gotoFristHeroBattleScene();
  static void gotoSkillLinkBattleScene();

  // The ways out: home, with a result over the main scene when its screen is there, or back to the stored battles.
  static void leave(std::string_view result = {}, const eng::Value& about = {});
  static void replaceToReplay();

  static eng::Ref<BattleScene> behindCurtains(eng::Ref<BattleInitInfo> battle);
  void fadeOutWriteLayer(); // opens them
  void onEnter() override;
  void onExit() override;

private:
  std::vector<eng::Sheet> sheets_;
};
