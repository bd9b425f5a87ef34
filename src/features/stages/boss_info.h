#pragma once
// Before a battle: who waits at the end of the stage, what he can drop, and what the player hopes for. From here the
// player goes to the battle, or sweeps a stage that he has won well.
#include "heroes/stage_progress.h"
#include "navigation/framed_screen.h"

class KMonsterInfo;
class LTableView;
class LTableViewCell;
class LMopUpBattleObject;

class LBossInfoLayer : public FramedScreen, public StageProgressListener {
public:
  explicit LBossInfoLayer(eng::Ref<KStageInfo> stage);
  // Runs when the player has the vigour, and has agreed to the price of a further try.
  void adjustStageInfo(eng::Call<void()> then);

private:
  struct Trophy {
    enum Kind { Hero = 4, Equipment, Fragment } kind;
    int serial, hero; // of a fragment, whose it is
  };
  void readTrophies();
  void addBoss();
  void addButtons();
  void addTrophies(eng::Node* page);

  eng::Ref<LTableViewCell> trophyRow(int row);
  void choose(const Trophy& trophy);
  void showLuck();
  void stageLuckNotification() override;

  eng::Ref<KStageInfo> stage_;
  KMonsterInfo* boss_ = nullptr;
  std::vector<Trophy> trophies_;
  WTollGateLuckInfo luck_;
  LMopUpBattleObject* sweep_;
  eng::Node* luckBar_;
  LTableView* list_;
  eng::Weak<eng::Node> arrows_[2];
};

void chooseTeam(KStageInfo& stage); // to hire a hero and set up the team, and from there to the battle
