#pragma once
// Everything in the player's bag, the tables that describe it, and lists of it for the screens.
#include "data/props.h"
#include "network/fields.h"
#include "player/equipment.h"
#include "player/lists.h"
#include "support/notifier.h"

using PropList = std::vector<eng::Ref<KRewardItemInfoModel>>;
using RecipeList = std::vector<eng::Ref<KEquipSynthesizeInfo>>;

// What lists are sorted and filtered by.
enum tEquipAttributeType {
  EquipSerial,
  EquipType,
  EquipQuality,
  EquipUnloadPay,
  EquipPrice,
  EquipIntegrated,
  EquipQualityNeed,
  EquipWorn,
  EquipProtect,
  EquipPackTab,
  EquipFray,
  EquipChangeSerial,
  EquipFixCost,
  EquipMaterialSerial,
  EquipMaterialNum,
  EquipStrengthen,
  EquipCommendCard,
};
enum tRewardItemAttributeType { PropSerial, PropType, PropQuality, PropNeedLevel, PropDeadline, PropCount };

class KEquipSystemNotification {
public:
  virtual ~KEquipSystemNotification() = default;
  virtual void canSynthesizedNotification() {}
  virtual void timeOutRewardItemInfoNotification(int /*count*/) {} // props that expire within 12 hours
};

class KEquipSystem : public YGameDataModel, public Notifier<KEquipSystemNotification> {
public:
  static KEquipSystem* shareKEquipSystem() { return Single<KEquipSystem>::share(); }
  static void cleanKEquipSystem() { cleanKept<KEquipSystem>(); }
  bool init() override;
  void encodeWithArray(eng::List& saved) const override;

  PROP(bool, IsInited) // the list has come from the server
  PROP(int, EquipPackLimit)
  void requestList(); // equipment and props; equipment that the server does not name any more goes

  // Pieces and units of material, also those that cards wear.
  const EquipList& getEquipInfoModelList() const { return equips_.list(); }
  KEquipInfoModel* getEquipInfoModelFromListByEquipId(const std::string& id) const { return equips_.find(id); }
  void addArrayToList(const Fields& answer, int from);
  void addEquipInfoModelToList(eng::Ref<KEquipInfoModel> equip); // takes the place of one with the same id
  void removeEquipInfoModelFromListByEquipId(const std::string& id) { equips_.remove(id); }
  EquipList getArrOfEquipBySerialNum(int serial) const; // that nobody wears
  int getEquipNum() const;                              // places taken in the bag

  PROP(PropList, RewardItemInfoModelList)
  KRewardItemInfoModel* getRewardItemInfoModelFromListById(const std::string& id) const;
  int analyzeRewardItemInfoTimeOut(); // how many expire within 12 hours; listeners are told

  // Tables.
  KEquipInfo* getEquipInfoFromListByEquipSerialNum(int serial) const; // never none
  KEquipSynthesizeInfo* getEquipSynthesizeInfoByEquipSerialNum(int serial) const;
  KEquipInfoList* getEquipList() const { return equipTable_.get(); }
  KEquipSynthesizeInfoList* getEquipSynthesizeInfoList() const { return recipes_.get(); }
  KRewardItemInfoList* getRewardItemList() const { return propTable_.get(); }
  TStrengthenCostLevelModel* getStrengthenCostLevelModel() const { return strengthenCosts_.get(); }
  TStrengthenExtAttModel* getStrengthenExtAttModel() const { return extraAttributes_.get(); }

  // Recipes for which the bag holds everything, as last looked through.
  void analyzeSynthesizeInfoFromList();
  const RecipeList& getCanSynthesizeEquipList() const { return canMakeEquips_; }
  const RecipeList& getCanSynthesizeMaterialList() const { return canMakeMaterials_; }
  bool analyzeCanSynthesized(int serial, int kind) const; // kind 0: equipment, 1: material

  // Fills in what a strengthening has added to the piece of the result's row.
  void calculateEquipAttribute(int levelAfter, int critSteps, int perfectSteps, TEquipStrenAttInfo& result,
                               int levelBefore) const;

  // New lists from old ones. Values are numbers in decimal, or the id of a card for EquipWorn.
  static EquipList sortEquipInfoModelList(const EquipList& list, tEquipAttributeType type, tSortOrder order);
  static PropList sortRewardItemInfoList(const PropList& list, tRewardItemAttributeType type, tSortOrder order);
  static EquipList getEquipInfoModelListByStrainer(const EquipList& list, tEquipAttributeType type,
                                                   const std::string& value, tStrainerMode mode = KeepMatching);
  static EquipList getEquipInfoModelListByStrainer(const EquipList& list, tEquipAttributeType type,
                                                   const std::string& low, const std::string& high,
                                                   tStrainerMode mode = KeepMatching);
  static PropList getRewardItemInfoListByStrainer(const PropList& list, tRewardItemAttributeType type,
                                                  const std::string& value, tStrainerMode mode = KeepMatching);
  static EquipList pileWithMaterial(const EquipList& list); // up to 20 units in a pile
  static PropList pileWithRewardItem(const PropList& list); // those that never expire

private:
  Owned<KEquipInfoModel, &KEquipInfoModel::getEquipId> equips_;
  eng::Ref<KEquipInfoList> equipTable_;
  eng::Ref<KEquipSynthesizeInfoList> recipes_;
  eng::Ref<KRewardItemInfoList> propTable_;
  eng::Ref<TStrengthenCostLevelModel> strengthenCosts_;
  eng::Ref<TStrengthenExtAttModel> extraAttributes_;
  RecipeList canMakeEquips_, canMakeMaterials_;
};
