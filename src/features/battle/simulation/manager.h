#pragma once
// A battle that this device computes, without any screen:
//
//   auto battle = make<YGameManager>(setUp, seed);
//   battle->calculateBattleResult();
//   battle->law().getIsWin();
//
// The same set-up and seed give the same battle on each machine, computed at once or step by step for a witness, who
// shows it; see show.h. Every battle ends: a wave that lasts too long is lost.
#include "battle/simulation/clock.h"
#include "battle/simulation/law.h"
#include "battle/simulation/report.h"
#include "battle/simulation/set_up.h"

#include <optional>

class BattleWitness;

class YGameManager : public eng::Object {
public:
  YGameManager(eng::Ref<YGameInitDataNode> setUp, unsigned seed);
  ~YGameManager() override;

  void calculateBattleResult(); // from its start to its end

  // From its start again, with the same luck: goOn() computes until there is something to show, and answers whether
  // there was. The witness outlives the battle, or is taken away.
  void playBattleResult(BattleWitness* witness);
  bool goOn();
  void setWitness(BattleWitness* witness) { witness_ = witness; }

  YGameInitDataNode& getGameInitData() const { return *setUp_; }
  YTimeProcessManager& getTimeProcessManager() { return *clock_; }
  YBattleReportManager& getBattleReportManager() { return report_; }
  YGameLawController& law() const { return *law_; }
  BattleWitness* witness() const { return witness_; } // none when nobody looks on
  bool isWorldBoss() const { return setUp_->battleType == YGameInitDataNode::WorldBoss; }
  bool isPushTower() const { return setUp_->battleType == YGameInitDataNode::PushTower; }

  // What the configuration sets.
  float manaCoefficient;
  float timeLimit;                                             // seconds of a wave
  float getValueOfAttackDefense(int attack, int armour) const; // 1 for what it does not know

private:
  void begin(BattleWitness* witness);
  eng::Ref<YGameInitDataNode> setUp_;
  YBattleReportManager report_;
  std::optional<YTimeProcessManager> clock_;
  eng::Ref<YGameLawController> law_;
  BattleWitness* witness_ = nullptr;
  std::array<std::array<float, 4>, 3> attackDefense_;
};
