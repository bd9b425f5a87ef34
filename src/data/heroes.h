#pragma once
// What is fixed about each hero and pet: attributes, evolution, breakthrough and the bonuses of running activities.
#include "data/table.h"

class KMonsterInfo;
class KSkillInfo;

class KCardInfo : public eng::Object {
  CELL(0, int, CardSerialNum)
  CELL(1, std::string, CardName)
  CELL(2, int, CardType, 1) // 1 strength, 2 agility, 3 intelligence; selects the main attribute
  CELL(3, int, CardIngroup)
  CELL(4, int, CardQuality)
  CELL(5, int, CardStarLevel)
  CELL(6, int, CardPrice)
  PROP(int, CardPriceType) // for pets that a shop offers: 1 coins, 2 diamonds
  CELL(7, int, CardLevelLimit)
  CELL(8, int, CardImperiumNeed)
  CELL(9, float, CardIntegratedSub)
  CELL(10, int, CardModeOfAttack)
  CELLS(11, 4, 1, int, cardSkillSerialNums)
  CELL(15, int, CardTypeOfAttack)
  CELL(16, int, CardTypeOfArmor)
  CELL(17, float, CardBlood)
  CELL(18, float, CardBloodGrowth)
  CELL(19, float, CardMana)
  CELL(20, float, CardManaGrowth)
  CELL(21, float, CardDamage)
  CELL(22, float, CardDamageGrowth)
  CELL(23, float, CardImmunity)
  CELL(24, float, CardImmunityGrowth)
  CELL(25, float, CardStrength)
  CELL(26, float, CardStrengthGrowth)
  CELL(27, float, CardAgility)
  CELL(28, float, CardAgilityGrowth)
  CELL(29, float, CardIntelligence)
  CELL(30, float, CardIntelligenceGrowth)
  CELL(31, float, CardDiploidProbability)
  CELL(32, float, CardDiploidProbabilityGrowth)
  CELL(33, float, CardDuckingProbability)
  CELL(34, float, CardDuckingProbabilityGrowth)
  CELL(35, float, CardSpeed)
  CELL(36, float, CardSpeedGrowth)
  CELL(37, float, CardDiabolismAntibody)
  CELL(38, float, CardDiabolismAntibodyGrowth)
  CELL(39, int, CardLickExp)
  CELL(40, std::string, CardDetail)
  CELL(41, int, CardExpSerialNum)
  CELL(42, int, CardQualityValue)
  CELL(43, std::string, VideoName, "0")
  CELL(44, std::string, VideoContent, "0")
  CELL(45, std::string, VideoUrl, "0")
  CELL(46, float, HitValue)
  CELL(47, float, HitValueGrowth)
  CELL(48, float, DodgeValue)
  CELL(49, float, DodgeValueGrowth)
  CELL(50, float, CriValue)
  CELL(51, float, CriValueGrowth)
  CELL(52, float, CriHurtValue)
  CELL(53, float, CriHurtValueGrowth)
  CELL(54, float, TenacityValue)
  CELL(55, float, TenacityValueGrowth)
  CELL(56, float, ArmorValue)
  CELL(57, float, ArmorValueGrowth)
  CELL(58, float, DamageArmorValue)
  CELL(59, float, DamageArmorValueGrowth)
  CELL(60, float, PierceValue)
  CELL(61, float, PierceValueGrowth)
  CELL(62, float, ResisValue)
  CELL(63, float, ResisValueGrowth)
  CELL(72, int, CardTollLuckValue)

  int getSkillIndexBySkillInfo(const KSkillInfo* skill) const; // by kind of skill, whatever its level; -1 when absent
  void setMonsterInfo(const KMonsterInfo& monster);            // monsters are shown and computed like heroes
};

class KCardInfoList : public Table<KCardInfo> {
public:
  KCardInfoList();
  KCardInfo* getCardInfoByCardSerialNum(int serial) const; // never none
};

// What evolving into a hero consumes. The next form of hero S is hero S + 1.
class KCardEvolutionInfo : public eng::Object {
  CELL(0, int, CardSerialNum)
  CELLS(1, 6, 1, int, equipSerialNums) // 0: nothing in that place
  CELL(7, int, Pay)
};

class KCardEvolutionInfoList : public Table<KCardEvolutionInfo> {
public:
  KCardEvolutionInfoList();
  KCardEvolutionInfo* getCardEvolutionInfoByCardSerialNum(int serial) const { return find(serial); }
};

// Percentages that a hero gains with each breakthrough.
struct BreakupBonus {
  int blood = 0, damage = 0, mana = 0;
};
template <> struct Cell<BreakupBonus> {
  static BreakupBonus read(std::string_view cell); // 10:5:8
};

class KCardStrengthInfo : public eng::Object {
  CELL(0, int, CardSerialNum)
  CELL(1, std::string, CardName)
  CELLS(2, 9, 1, BreakupBonus, breakupBonus) // [0] is the first breakthrough's
};

class KCardStrengthInfoList : public Table<KCardStrengthInfo> {
public:
  KCardStrengthInfoList();
  KCardStrengthInfo* getCardStrengthInfoByCardSerialNum(int serial) const { return find(serial); }
};

// An activity that makes one hero stronger while it runs.
class KCardActivityInfo : public eng::Object {
  CELL(0, int, CardActivityInfoSerialNum)
  CELL(1, int, CardSerialNum)
  CELL(2, std::string, AddBlood, "0")
  CELL(3, std::string, AddMana, "0")
  CELL(4, std::string, AddDamage, "0")
  CELL(11, std::string, AddSpeed, "0")
};

class KCardActivityInfoList : public Table<KCardActivityInfo> {
public:
  KCardActivityInfoList();
  KCardActivityInfo* getCardActivityInfoByActivitySerialNum(int serial) const { return find(serial); }
};

// Heroes by number and name, from the file that its user loads into it.
class YCardValueModel : public eng::Object {
  CELL(0, int, CardId)
  CELL(1, std::string, CardName)
};

class YCardValueModelList : public Table<YCardValueModel> {
public:
  YCardValueModelList();
  bool init() override { return true; }
};
