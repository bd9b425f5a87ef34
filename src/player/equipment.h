#pragma once
// A piece of equipment, or a unit of material, that the player owns.
#include "data/equipment.h"
#include "engine/core/geometry.h"

#include <array>

enum tEquipTypeTag { StrengthTrack, AgilityTrack, IntelligenceTrack };

class KEquipInfoModel : public eng::Object {
public:
  static constexpr char materialPileId[] = "EQUIP_MATERIAL_DRAWER_ID";
  static constexpr char foreignId[] = "employee_equip_id"; // of pieces on cards that are not the player's

  KEquipInfoModel(); // id, card and serial number 0
  KEquipInfoModel(std::string id, int serial, std::string cardId = "0", int isProtect = 0);
  KEquipInfoModel(std::string id, eng::Ref<KEquipInfo> info, std::string cardId = "0", int isProtect = 0);
  eng::Ref<KEquipInfoModel> copyWithZone() const; // without materials and choice

  PROP(std::string, EquipId)
  PROP(eng::Ref<KEquipInfo>, EquipInfo)
  PROP(std::string, EquipAdscriptionCardId) // the card that wears it, "0" for none
  PROP(int, EquipIsProtect)
  PROP(std::vector<eng::Ref<KEquipInfoModel>>, MaterialArr) // members of a pile
  PROP(int, ChooseNum)

  // Three tracks of strengthening.
  PROP(int, LevelOfStrength)
  PROP(int, ValueOfStrength)
  PROP(int, LevelOfAgility)
  PROP(int, ValueOfAgility)
  PROP(int, LevelOfIntelligence)
  PROP(int, ValueOfIntelligence)

  // The six values, and what lucky strokes of the hammer have added to them.
  PROP(int, StrVal)
  PROP(int, AgiVal)
  PROP(int, IntVal)
  PROP(int, APVal)
  PROP(int, HPVal)
  PROP(int, MPVal)
  PROP(int, StrCritVal)
  PROP(int, AgiCritVal)
  PROP(int, IntCritVal)
  PROP(int, APCritVal)
  PROP(int, HPCritVal)
  PROP(int, MPCritVal)
  PROP(int, StrengthenLevel)
  PROP(int, CritCount)
  PROP(int, PerfectCritCount)

  // Extra attributes: their ids, values and whether they count, side by side, and the levels that add one.
  PROP(std::vector<std::string>, ArrExtAttribute)
  PROP(std::vector<std::string>, ArrExtAttValue)
  PROP(std::vector<std::string>, ArrExtAttIsAct)
  PROP(std::vector<std::string>, ExtAttLevel)
  void setExtAttLevelByQuality(); // as the configuration tells

  // What it gives back when it is smelted or purged.
  PROP(int, RestoreSmelt)
  PROP(int, PurgeRestoreCoin)
  PROP(int, PurgeRestoreSmelt)
  PROP(int, PurgeRestoreRareSmelt)
  PROP(int, PurgeRestorePrepaid)

  bool isWorn() const { return EquipAdscriptionCardId_ != "0"; }
  std::string getEquipDescription() const;
  int getFinalEquipPrice() const;

  int getTotalStrengthenLevel() const { return LevelOfStrength_ + LevelOfAgility_ + LevelOfIntelligence_; }
  eng::Color getStrengthenLevelColor() const;
  int getGradeLine() const; // from this level on, strengthening costs diamonds
  int getStrengthenLimitMax() const;
  int getStrengthenLimit() const; // at the player's level
  int getStrengthenValueByLevel(tEquipTypeTag track, int level) const;
  int getTotalStrengthenValue(tEquipTypeTag track, int level) const;
  int getStrengthenCost(int kind, tEquipTypeTag track) const; // of the next level; kind 0: in smelt points
  int getStrengthenCostType(tEquipTypeTag track) const;       // 0 coins, 1 diamonds
  int getEquipStrengthenMaxLevel() const;                     // by quality; -1: none
  bool getEquipCanStrengthen() const;

  int getFusionPoints() const { return EquipInfo_ ? RestoreSmelt_ : 0; }
  int getEquipBlood() const { return HPVal_ + HPCritVal_; }
  int getEquipMana() const { return MPVal_ + MPCritVal_; }
  int getEquipDamage() const { return APVal_ + APCritVal_; }
  int getEquipTotalParaBase() const; // of the extra attributes

private:
  int nextLevel(tEquipTypeTag track) const;
};
using EquipList = std::vector<eng::Ref<KEquipInfoModel>>;

// A piece and the place of a card that it belongs to.
class KEquipInfoModelAndIndex : public eng::Object {
public:
  KEquipInfoModelAndIndex(std::string cardId, int index, eng::Ref<KEquipInfoModel> model)
      : CardId_(std::move(cardId)), Index_(index), EquipInfoModel_(std::move(model)) {}
  PROP(std::string, CardId)
  PROP(int, Index)
  PROP(eng::Ref<KEquipInfoModel>, EquipInfoModel)
};

// What one strengthening has added to strength, agility, intelligence, attack, health and mana. Lucky and perfect
// strokes bring the share of ordinary ones, and more.
class TEquipStrenAttInfo : public eng::Object {
public:
  PROP(eng::Ref<KEquipInfo>, EquipInfo)
  struct Gain {
    int normal = 0, crit = 0, critMore = 0, perfect = 0, perfectMore = 0;
  };
  std::array<Gain, 6> gains{};
};
