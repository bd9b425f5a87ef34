#pragma once
// What is fixed about each piece of equipment and each material: values, recipes, and the costs of strengthening.
#include "data/skills.h"

class KEquipInfo : public eng::Object {
  CELL(0, int, EquipSerialNum)
  CELL(1, std::string, EquipName)
  CELL(2, std::string, EquipDescription)
  CELL(3, int, EquipType)
  CELL(4, int, EquipQuality)
  CELL(5, int, EquipUnladePay)
  CELL(6, int, EquipPrice)
  CELL(7, float, EquipIntegratedSub)
  CELL(8, int, EquipQualityNeed)
  CELLS(9, 4, 1, eng::Ref<KSkillInfo>, equipSkills)
  CELL(13, int, PackTabTag)
  CELL(14, std::string, CommendCard)
  CELL(15, std::string, HowToGet)
  CELL(16, int, IsFray)
  CELL(17, int, ChangeSerialNum)
  CELL(18, int, FixCost)
  CELL(19, int, MaterialSerialNum)
  CELL(20, int, MaterialNum)
  CELL(21, int, SmeltCount)
  CELL(22, int, StrVal)
  CELL(23, int, AgiVal)
  CELL(24, int, IntVal)
  CELL(25, int, HPVal)
  CELL(26, int, APVal)
  CELL(27, int, MPVal)
  CELL(28, float, StrGrowVal)
  CELL(29, float, AgiGrowVal)
  CELL(30, float, IntGrowVal)
  CELL(31, float, HPGrowVal)
  CELL(32, float, APGrowVal)
  CELL(33, float, MPGrowVal)
  CELL(34, int, AttachAttribute30)
  CELL(35, int, AttachAttribute60)
  CELL(36, int, AttachAttribute90)
  CELL(37, int, AttachAttribute120)
  CELL(38, int, CostLevel1)
  CELL(39, int, CostLevel2)
  CELL(40, int, CostLevel3)
  CELL_WHOLE(41, HitVal)
  CELL_WHOLE(42, DodgeVal)
  CELL_WHOLE(43, CritVal)
  CELL_WHOLE(44, CritHurtVal)
  CELL_WHOLE(45, TenacityVal)
  CELL_WHOLE(46, ArmorVal)
  CELL_WHOLE(47, DamageVal)
  CELL_WHOLE(48, PierceVal)
  CELL_WHOLE(49, ResisVal)
  CELL(50, int, EquipLevNeed)
  CELL(51, int, IfSmelt)
  CELL(52, int, LuckVal)
  CELL(55, int, IfDisassembly)
};

class KEquipInfoList : public Table<KEquipInfo> {
public:
  KEquipInfoList();
  KEquipInfo* getEquipInfoByEquipSerialNum(int serial) const; // never none
};

// The recipe of an item.
class KEquipSynthesizeInfo : public eng::Object {
  CELL(0, int, EquipSerialNum)
  CELLS(1, 4, 2, int, materialSerialNums) // 0: no material in that place
  CELLS(2, 4, 2, int, materialNums)
  CELL(9, int, Pay)
  CELL(10, std::vector<int>, CanSynthesizeArr)
  CELL(11, int, MainMenuTab)
  CELL(12, int, SubMenuTab)
  CELL(13, int, IsSynthesized) // 1: in use
};

class KEquipSynthesizeInfoList : public Table<KEquipSynthesizeInfo> {
public:
  KEquipSynthesizeInfoList();
  KEquipSynthesizeInfo* getEquipSynthesizeInfoByEquipSerialNum(int serial) const { return find(serial); }
};

// What a strengthening level adds and costs on the fusion screen.
class KStrengthenInfo : public eng::Object {
  CELL(0, int, Level)
  CELL(1, int, NormalValue)
  CELL(2, int, PerfectValue)
  CELL(3, int, CoinCost)
  CELL(4, int, FusionCost)
  CELL(5, int, BaseRate)
  CELL(6, int, PrepaidCostPerCell)
};

class KStrengthenInfoList : public Table<KStrengthenInfo> {
public:
  KStrengthenInfoList();
  KStrengthenInfo* getStrengthenInfoByLevel(int level) const; // never none: zeros beyond the table
};

// Coins and smelt points for one step to a strengthening level, at each of nine cost levels.
class TStrengthenCostLevelInfo : public eng::Object {
  CELL(0, int, StrengthenLevel)
  CELLS(1, 9, 2, int, coins)
  CELLS(2, 9, 2, int, smelts)
};

class TStrengthenCostLevelModel : public Table<TStrengthenCostLevelInfo> {
public:
  TStrengthenCostLevelModel();
  // False for a level without row; the total then still counts the levels below it.
  bool getStrengthenCostByLevel(int level, int costLevel, int& coin, int& smelt) const;
  bool getStrengthenTotalCostByLevel(int level, int costLevel, int& coin, int& smelt) const;
};

// The extra attributes that strengthening can give a piece.
class TStrengthenExtAttInfo : public eng::Object {
  CELL(0, int, AttID)
  CELL(2, std::string, Des, "0")
  CELL(3, int, type) // which of the hero's attributes it raises
  CELL(4, int, attValue)
  CELL(8, int, MaxVal)
  CELL(9, int, Para_base) // counts for the combat rating
};

class TStrengthenExtAttModel : public Table<TStrengthenExtAttInfo> {
public:
  TStrengthenExtAttModel();
  TStrengthenExtAttInfo* getStrengthenExtAttInfoByID(int id) const { return find(id); }
};
