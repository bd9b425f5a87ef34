#pragma once
// Who fights in a battle that this device computes, and with what:
//
//   auto battle = YGameInitDataNode::create();
//   battle->setStageInfo(stage);
//   battle->setSelfArray(list({card, "0", card}));
//   battle->setEnemyArray(waves);
//
// While the battle runs, the cards keep what its settlement tells about them.
#include "battle/view/tower_ui.h"
#include "data/monsters.h"
#include "data/stages.h"
#include "player/cards.h"

#include <map>
#include <optional>

// A skill as the battle uses it. Texts that change an attribute are an amount, or "*" and a factor.
class YSkillNode : public KSkillInfo {
public:
  enum Kind { Attack, Auxiliary, Rebound, AnswersHits }; // the skill's type
  enum { Active, Passive };                              // what touches it off
  YSkillNode() = default;
  explicit YSkillNode(const KSkillInfo& row, int equip = -1); // of no kind is a kind of its own

  PROP(int, EquipSerialNum, -1) // that it comes from
  bool isCommon() const { return isCommon(getSkillSerialNum()); }
  bool costsMana() const {
    return getSkillTypeOfTouchOff() != Passive && getSkillType() != Rebound && getSkillType() != AnswersHits;
  }
  static bool isCommon(int serial) { return serial >= 400000 && serial < 500000; } // a normal attack

  static float getProcessValue(float base, std::string_view text); // by how much the text changes the base
};

struct YEquipNode {
  int EquipSerialNum = 0;
  std::array<int, 4> equipSkillSerialNums{-1, -1, -1, -1};
};

// What a card did and suffered. A highest or lowest value is `none` until there is one.
struct CardRecord {
  static constexpr float none = -1;
  static void raise(float& most, float value) { most = most == none || most < value ? value : most; }
  static void lower(float& least, float value) { least = least == none || least > value ? value : least; }

  float initialBlood = 0, recovered = 0, damageTaken = 0, surplusBlood = none, surplusMana = none;
  bool hasDied = false;
  int deaths = 0, attacks = 0, skills = 0, converges = 0, criticalAttacks = 0, criticalSkills = 0;
  // At most by one use, and by all together. A critical one counts apart.
  float mostDamage = 0, mostCriticalDamage = 0, mostSkillDamage = 0, mostCriticalSkillDamage = 0, mostCured = 0;
  float attackDamage = 0, skillDamage = 0, cured = 0, wasCured = 0;
  int mostTargets = 0, mostSkillTargets = 0, mostCuredTargets = 0;
  // As it stood when it was struck, in percent, and for how many seconds nothing could harm it.
  float mostImmunity = none, leastImmunity = none, immuneTime = 0;
  float mostArmorBroken = none, leastArmorBroken = none; // of those it struck
  float mostDucking = none, leastDucking = none, duckingTime = 0;
  float mostRebound = none, leastRebound = none, rebound = 0;
  float longestStun = 0, shortestStun = 0;
  int stuns = 0, mostStunned = 0;
};

class YCardNode : public eng::Object {
public:
  PROP(std::string, CardId)   // of the player's cards
  PROP(int, CardSerialNum)    // the hero; of a monster the one whose picture it has
  PROP(int, MonsterSerialNum) // 0 for heroes
  PROP(int, CardModeOfAttack) // its normal attack
  PROP(int, CardTypeOfAttack) // 1 to 3, which each armour stands in its own way
  PROP(int, CardTypeOfArmor)  // 1 to 4
  PROP(float, CardBlood)      // at most, like the mana
  PROP(float, CardBloodAddRate, 1)
  PROP(float, CurrCardBlood)
  PROP(float, CardMana)
  PROP(float, CardManaAddRate, 1)
  PROP(float, CurrCardMana)
  PROP(float, CardDamage)
  PROP(float, CardDamageAddRate, 1)
  PROP(float, CardSpeed)
  PROP(float, CardImmunity)
  PROP(float, CardStrength)
  PROP(float, CardAgility)
  PROP(float, CardIntelligence)
  PROP(float, CardDiploidProbability)
  PROP(float, CardDuckingProbability)
  PROP(float, CardDiabolismAntibody)
  PROP(float, CardManaCostIndex1) // what its skills cost
  PROP(float, CardManaCostIndex2)
  PROP(bool, CardIsEnemy)
  PROP(int, CardDropType, -1)
  PROP(int, CardType) // 1 strength, 2 agility, 3 intelligence
  PROP(int, CardTotalExp)
  PROP(int, IsMonster)
  std::array<int, 5> cardSkillSerialNums{-1, -1, -1, -1, -1}; // keys of the catalogue; the last: what equipment adds
  std::vector<YEquipNode> equipNodes;
  CardRecord record;

  void setDataByModel(const KCardInfoModel& card);
  void setDataByModel(const KMonsterInfo& monster);
  bool setData(const eng::Value& form); // false for what is no card
  eng::Ref<eng::List> getData() const;
};

// One place: whoever stands in it, and who comes after him.
struct YArrayPositionNode {
  bool PositionIsBoss = false;
  std::vector<eng::Ref<YCardNode>> cardNodes;
  YCardNode* first() const { return cardNodes.empty() ? nullptr : cardNodes.front().get(); }
};

struct YArraySystemNode {
  static constexpr int friendPlace = 5;
  std::array<std::optional<YArrayPositionNode>, 6> positionNodes; // which may be no place at all
  std::vector<YArrayPositionNode> ArrRelief, ArrPet;
  YCardNode* cardAt(int place) const { return positionNodes[place] ? positionNodes[place]->first() : nullptr; }

  // Whom the settlement tells of, in its order; none for an empty place.
  using Cards = std::vector<YCardNode*>;
  Cards getTeamArr() const; // without gaps
  Cards getTeamArrWithSeq() const;
  Cards getTeamAndReliefArrWithSeq() const;
  int getPosSysCount() const;
};

// A hero in the tower, who keeps his wounds and blessings from floor to floor.
class ZPushTowerHeroInfo : public eng::Object {
public:
  PROP(eng::Ref<KCardInfoModel>, CardInfoModel)
  PROP(float, RemainingHP, -1) // -1: unhurt
  PROP(int, AttackBuff)        // percent
  PROP(int, HPBuff)
  PROP(int, MagicBuff)
};
struct ZPushTowerEnemyInfo {
  int enemyId = 0, attack = 0, HP = 0, magic = 0;
};

class YGameInitDataNode : public eng::Object {
public:
  static eng::Ref<YGameInitDataNode> create() { return eng::make<YGameInitDataNode>(); }

  enum Type { Stage, Sweep, WorldBoss = 3, PushTower };
  int battleType = Stage;
  bool isGuideBattle = false; // shows the game to a new player, and brings nothing
  YArraySystemNode selfArrayNode;
  std::array<YArraySystemNode, 3> enemyArrayNodes;  // one after another; who has no cards is left out
  std::map<int, eng::Ref<YSkillNode>> skillNodeDic; // by their serials, or keys made of them

  bool teachesConverge = false; // to a new player: the first strike of a skill is joined by all
  PROP(int, StageId)
  PROP(eng::Ref<KStageInfo>, StageInfo)
  PROP(eng::Ref<KCardInfoModel>, FriendCardInfoModel)
  PROP(eng::Ref<eng::Object>, EmployHeroInfoModel)
  // What raises the own cards, as factors.
  PROP(float, GodAddBloodRate, 1)
  PROP(float, GodAddDamageRate, 1)
  PROP(float, GodAddManaRate, 1)
  PROP(float, GodAddSpeedRate, 1)
  // Of a world boss.
  PROP(bool, IsKiller) // the player is the one who finishes him off
  PROP(int, BattleNum)
  PROP(float, BossBloodRate)
  PROP(int, BossCurrWave)
  PROP(int, BossMaxWave)
  // Of the tower.
  PROP(eng::Ref<YPushTowerBattleInfo>, PushTowerBattleInfo)
  PROP(int, RushSkillId) // a skill that opens the battle, and health that it brings back, in percent
  PROP(int, RushReHP)
  PROP(eng::Value, BattleData) // is only carried along

  bool isExercise() const { return StageInfo_ && StageInfo_->getStageSerialNum() / 100000 == 3; }
  YSkillNode* getSkillNodeBySkillNum(int key) const;
  void forgetRecords(); // of all its cards, for a battle that begins anew

  // An own side is a list of the player's cards, ZPushTowerHeroInfo, and texts for empty places.
  void setSelfArray(const eng::List& entries);
  void setReliefArray(const eng::List& entries);
  void setPetArray(const eng::List& entries);
  void setPetAddArray(const eng::List& pairs);     // card ids, each with the percentage that is left of it
  bool setFriendArray(const KCardInfoModel& card); // false when it is not among the cards of the battle

  // Three waves, then the numbers of the last one's places where a boss stands. A wave lists its places, and a place
  // the serial of each monster with what it drops. False when a serial has no such partner.
  bool setEnemyArray(const eng::List& waves);
  void setRushTowerEnemyArray(const std::vector<ZPushTowerEnemyInfo>& enemies, bool withBoss);

  // The same as a list, and such a list from a file of this device. False for what is none.
  bool setData(const eng::Value& form);
  eng::Ref<eng::List> getData() const;
  bool readPlayFile(const std::string& name);

private:
  std::optional<YArrayPositionNode> initArrayPositionWith(const eng::Value& entry, int index, bool isPet);
  void addEquipBonus(YCardNode& node, const KCardInfoModel& card, int index);
  void initHeroSkills(const YCardNode& node);
  void initSkillInfo(int serial, int equip = -1, int key = -1);
  void initMonsterSkills(const YCardNode& node);
};
