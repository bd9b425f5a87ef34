#pragma once
// The player's run up the tower, as the server has told it last. Screens read it; what is asked, and what then follows,
// belongs to the table of ways in controller.cpp.
#include "battle/replay/set_up.h"
#include "battle/simulation/set_up.h"
#include "player/pet_teams.h"

#include <array>

// What waits on ten floors, and who is stronger there.
class ZPushTowerBossInfo : public eng::Object {
public:
  PROP(std::vector<int>, EnemyArr) // monsters, the boss first
  PROP(int, HeroType)              // 1 to 3: who has more
  PROP(int, BuffType)              // of 1 attack, 2 health, 3 mana, 4 all
  PROP(int, Percentage)            // 0: nobody
  PROP(int, SpecificPercentage)    // these heroes have more of all
  PROP(std::vector<int>, SpecificHeroArr)
  PROP(int, PetPercentage) // all have, with one of these pets
  PROP(std::vector<int>, PetArr)
};

// Currencies are 0 for nothing, 1 for coins and 2 for diamonds.
struct TowerPrice {
  int currency = -1, amount = 0;
};

// One of the shop's offers, as the server tells it.
class ZPushTowerBuffInfo {
public:
  explicit ZPushTowerBuffInfo(const Fields& told)
      : BloodPercentage_(told.num(0)), AtttributeAddCount_(told.num(1)),
        skllId_(told.num(2)), Price_{told.num(3), told.num(4)} {}
  PROP(int, BloodPercentage)    // that it heals
  PROP(int, AtttributeAddCount) // percent more of all attributes
  PROP(int, skllId)
  PROP(TowerPrice, Price)
};

// A row of the ranking.
class ZPushTowerRankInfo {
public:
  explicit ZPushTowerRankInfo(const Fields& told)
      : Rank_(told.num(0)), UID_(told.text(1)), Name_(told.text(2)), HeroId_(told.num(3)),
        BreakThroughLev_(told.num(4)), HeroExp_(told.num(5)), TowerLev_(told.num(6)) {}
  PROP(int, Rank)
  PROP(std::string, UID)
  PROP(std::string, Name)
  PROP(int, HeroId) // who leads his team
  PROP(int, BreakThroughLev)
  PROP(int, HeroExp)
  PROP(int, TowerLev) // the highest floor that he has passed
};

struct TowerPlace {
  eng::Ref<ZPushTowerHeroInfo> hero; // none in a free or locked place; without health he has fallen
  bool locked = false;
};

enum zPTBuffType { AttackBuff = 1, HpBuff, MagicBuff };

class ZPushTowerDataModel : public eng::Object {
public:
  // The server's commands for the tower.
  enum Question {
    FloorsAhead = 179,
    Run,
    LineUp,
    Records,
    Battle = 184,
    Result,
    Rewards,
    RevivalPrice,
    Revival,
    Offers,
    Purchase,
    Ranking,
    Blessing,
  };
  // Keeps what the answer tells, and pays what it has cost, before it tells the result. Quietly, the player hears of no
  // failure.
  void ask(Question question, const Fields& fields, bool quietly, Answer<> told);

  static constexpr int stretch = 10; // floors between two choices of heroes
  bool isTenthLev() const { return CurrentLev_ % stretch == 0; }

  PROP(int, CurrentLev)   // the last floor that was passed,
  PROP(int, CurrentLevId) // and the next one
  PROP(bool, IsDead)      // the last run is over
  PROP(int, RemainingTimes)
  PROP(bool, hadSelectedBasicBuff)
  PROP(int, TotalAttackBuff) // of the whole run, in percent
  PROP(int, TotalHpBuff)
  PROP(int, TotalMagicBuff)
  PROP(int, LevsToReward, 1) // 0: they wait
  PROP(int, LevsToShop, 1)
  PROP(int, SecondShop)
  PROP(int, TodayStar)
  PROP(int, TodayTreeTop)

  PROP(int, TopStar)
  PROP(int, HistoryLev)
  PROP(int, TodayLevs)
  PROP(int, BasicAttackBuff) // that he can choose today
  PROP(int, BasicHpBuff)
  PROP(int, BasicMagicBuff)

  // What was told last of each.
  std::array<TowerPlace, 10> places;
  std::array<PetPlace, 2> pets;
  eng::Ref<ZPushTowerBossInfo> ahead = eng::make<ZPushTowerBossInfo>();
  eng::Ref<BattleInitInfo> battle;
  int stars = 0; // of the floor that was settled, 0 for a defeat
  std::vector<eng::Ref<YDropNode>> rewards;
  TowerPrice price; // of a revival, or what something would have cost
  std::vector<ZPushTowerBuffInfo> offers;
  std::vector<ZPushTowerRankInfo> ranking;

  Fields lineUp() const; // as the server wants it

private:
  void take(Question question, const Fields& answer);
  void takeFloorsAhead(const Fields& answer);
  void takeRun(const Fields& answer); // then the notice "PTPuahJump180"
  void takeLineUp(const Fields& answer);
  void takeRecords(const Fields& answer);
};
