#pragma once
// Sweeps: battles that are not shown, on stages that the player has won well enough.
#include "data/stages.h"
#include "engine/scene/node.h"
#include "network/fields.h"

class LBossInfoLayer;

class LMopUpBattleObject : public eng::Node {
public:
  explicit LMopUpBattleObject(eng::Ref<KStageInfo> stage);
  bool isOpen() const; // to players of this level
  void promptLevel() const;
  bool hasStars() const; // enough of them

  void mopUp(LBossInfoLayer& screen); // once
  void repeateSweep();                // as often as vigour, tries and diamonds allow
  void protocolCallback58(bool failed, const Fields& answer);

private:
  bool maySweep() const; // else the player hears why not
  void sweepElite(int byVigour);
  void askOnce(const std::string& question, int count);
  void joinBattle(); // once
  void skipBattle();
  void send();
  void refused(int code);

  eng::Ref<KStageInfo> stage_;
  int level_, stars_, fee_, count_ = 1;
  bool ready_ = true;
};
