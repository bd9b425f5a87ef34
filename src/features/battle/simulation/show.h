#pragma once
// Shows a battle while it is computed: it writes the battle's record turn by turn, and the replay shows that.
//
//   BattleScene::replaceToBattleScene(BattleShow::of(make<YGameManager>(setUp, seed)));
#include "battle/record/battle.pb.h"
#include "battle/replay/set_up.h"
#include "battle/simulation/manager.h"
#include "battle/simulation/witness.h"
#include "navigation/guide.h"

#include <map>

class BattleShow : public LiveBattle, public KPlayerGuideNotification, private BattleWitness {
public:
  static eng::Ref<BattleInitInfo> of(eng::Ref<YGameManager> battle);
  explicit BattleShow(eng::Ref<YGameManager> battle);
  ~BattleShow() override;
  YGameManager& battle() const { return *battle_; }
  bool giveUp(); // false when it is decided
  // The same battle, which goes on after its end.
  eng::Ref<BattleInitInfo> next(const std::function<void(YGameLawController&)>& change);

  std::string goOn() override;
  bool teaches(Moment moment, eng::Call<void()> then) override;
  void guideEndNotification(int next) override;
  Fields settlement() override;
  void settled() override;
  float timeLimit() const override { return battle_->timeLimit; }
  std::vector<std::string> getEffects() const override;

private:
  eng::Ref<BattleInitInfo> info();
  void waveBegins() override;
  void useBegins(const YInitiativeEffect& skill, const YCardSystem* convergedTarget) override;
  void reaches(YCardSystem& target, const YSkillEffectObject& effect, bool alreadyLasts) override;
  void dodges(YCardSystem& target) override;
  void isHurt(YCardSystem& target, int damage, bool critical) override;
  void settles(YCardSystem& target) override;
  void useEnds() override;
  void effectEnds(YCardSystem& card, const YSkillEffectObject& effect) override;
  void dies(YCardSystem& card) override;

  template <class Event> void add(Event event);
  void opening();
  void ending();
  void passTime();
  void turnsOver();
  void settleConverge(battle::TurnEvent& turn);
  void closeRanks();
  const std::string& idOf(const YCardSystem& card);
  void write(const YCardSystem& card, int place, battle::Soldier& soldier);
  void write(const YCardSystem& card, battle::Target& target);

  eng::Ref<YGameManager> battle_;
  std::string record_; // that nobody has fetched yet
  int events_ = 0, waves_ = 0;
  float told_ = 0; // until when
  int lesson_ = 0; // the step of the guide for which the battle waits
  eng::Call<void()> afterLesson_;
  bool ended_ = false, givenUp_ = false;
  std::map<const YCardSystem*, std::string> ids_;

  // Where the cards of both sides were told to stand.
  struct Ranks {
    int count = 0;
    std::vector<std::pair<const YCardSystem*, int>> places;
  };
  static Ranks ranksOf(const YArraySystem& side);
  Ranks ranks_[2];

  // Turns that are under way, and who acts in them, the latest one last.
  std::vector<std::unique_ptr<battle::TurnEvent>> turns_;
  struct Use {
    battle::TurnEvent* turn;
    battle::Attack* attack;
  };
  std::vector<Use> uses_;
  std::map<const YCardSystem*, battle::Target*> latest_; // what was told last of each
  std::vector<std::function<void()>> afterwards_;
  struct Converge {
    const YCardSystem* target;
    float blood; // before it
  };
  std::map<battle::TurnEvent*, Converge> converges_;
};
