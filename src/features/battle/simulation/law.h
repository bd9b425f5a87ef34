#pragma once
// The referee of a computed battle: wave after wave, until one side is gone or the time is up; and the score.
#include "battle/simulation/clock.h"
#include "battle/simulation/side.h"

class YGameLawController : public YTimeProcessNode {
public:
  explicit YGameLawController(YGameManager& battle);
  bool init() override;

  void startGame(); // the first wave stands there
  void goOn();      // until the clock is stopped
  bool isOver() const { return over_; }
  bool getIsWin() const { return isWin_; }
  void balanceAction(bool win); // the first result holds

  // In the tower the battle goes on after its end: against those of the next floor, or with other heroes on this one.
  void initNewEnemyArray(const YGameInitDataNode& floor);
  void initNewSelfArray(const YGameInitDataNode& heroes);

  YArraySystem& getSelfArray() const { return *selfArray_; }
  YArraySystem* getCurrentEnemyArray() const {
    return enemyArrayList_.empty() ? nullptr : enemyArrayList_.front().get();
  }
  YArraySystem* getCurrentEnemyArray(const YArraySystem& of) const; // whom that side fights; none when nobody is left

  void notifyArraySystemTotalDead(YArraySystem& side);
  void refreshPassiveEffect();

  bool convergeDue = false; // the player is to see one now

  // The score, and what else the server is told.
  int starLevel = 3; // one less for each hero who falls
  int getScore() const { return score_; }
  int getStarScore() const { return starScore_; } // with what its stars bring
  int getSurplusScore(const YCardSystem& survivor) const;
  int getHurtValue() const { return hurtValue_; } // of a world boss
  void addCommonDamage(int damage);
  void addHurtValue(int damage) { hurtValue_ += std::max(damage, 0); }
  int nextEnemyAttack() { return enemyAttackNum_++; } // of a world boss, who uses his skills in turn
  bool judgeWorldBossIsDead();

  struct Action { // a line of the log
    int skill;
    float time;
    bool byMonster;
    int by, code;
    bool onMonster;
    int on;
    float value;
    std::string text() const;
  };
  std::vector<Action> arrActionLog;

  void updateAction(float dt) override; // ends a wave that lasts too long

private:
  void useFirst(const KSkillInfo& skill);
  void gotoNextArraySystem();
  void begin();
  void beginWave();
  void beginAgain();
  void resetSelfArray();
  void scoreSurvivors();

  YGameManager& battle_;
  eng::Ref<YArraySystem> selfArray_;
  std::vector<eng::Ref<YArraySystem>> enemyArrayList_, gone_;
  int selfArrayCount_ = 0, enemyArrayCount_ = 0;
  bool over_ = false, isWin_ = false, waveFell_ = false;
  float waveStart_ = 0;
  int score_ = 0, starScore_ = 0, hurtValue_ = 0, enemyAttackNum_ = 0;
  float surplusBloodRatio_, manaRatio_, starRatio_, balanceRatio_;
};
