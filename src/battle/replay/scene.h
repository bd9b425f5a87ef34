#pragma once
// The scene in which a battle is shown. These entries are the way into a battle; from there its mode leads out again.
#include "battle/replay/set_up.h"
#include "engine/draw/sheet.h"

class BattleLawController;

class BattleScene : public eng::Scene {
public:
  explicit BattleScene(eng::Ref<BattleInitInfo> battle);

  // Loads the pictures first, then shows the battle in place of the running scene.
  static void replaceToBattleScene(eng::Ref<BattleInitInfo> battle);
  // Battles that were fought before, by the kind of their video.
  enum Video { PvpVideo = 1, FriendVideo = 3, WarVideo, WarVideoToo, WarFight = 9, WarTurn, WarView };
  static void replaceToPvpReplayScene(eng::Ref<BattleInitInfo> battle, int video, bool isMultiSWar);
  // Battles of the package that show the game to a new player.
  static void gotoFTUEBattleScene();
  static void gotoFristHeroBattleScene();
  static void gotoSkillLinkBattleScene();

  // Out of the battle: the main scene with a result over it, the mailbox with the videos, or another scene.
  static void leave(eng::Call<eng::Ref<eng::Node>()> result = {});
  static void replaceToReplay();
  static void leaveFor(eng::Ref<eng::Scene> scene);

  void fadeOutWriteLayer(); // opens the curtains of the first battle
  void onEnter() override;
  void onExit() override;

private:
  std::vector<eng::Sheet> sheets_;
  BattleLawController* controller_;
};
