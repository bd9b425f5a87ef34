#pragma once
// The player's cards and pets, the cards of a battle, the tables of heroes, and lists of cards for the screens.
#include "network/fields.h"
#include "player/cards.h"
#include "player/lists.h"

using CardList = std::vector<eng::Ref<KCardInfoModel>>;

// What lists are sorted and filtered by.
enum tCardAttributeType {
  CardSerial,
  CardType,
  CardGroup,
  CardQuality,
  CardStars,
  CardPrice,
  CardLevelLimit,
  CardLeadership,
  CardRating,
  CardModeOfAttack,
  CardTypeOfAttack,
  CardTypeOfArmor,
  CardBlood,
  CardMana,
  CardDamage,
  CardImmunity,
  CardStrength,
  CardAgility,
  CardIntelligence,
  CardDiploidProbability,
  CardDuckingProbability,
  CardSpeed,
  CardDiabolismAntibody,
  CardLevel,
  CardProtect,
  CardSkillPoint,
  CardLickExp,
  CardEvolved,
  CardCanEvolve,
  CardStrengthLev,
  CardLinked,
};

class KCardSystem : public YGameDataModel {
public:
  static KCardSystem* shareKCardSystem() { return Single<KCardSystem>::share(); }
  static KCardSystem* peekKCardSystem() { return Single<KCardSystem>::peek(); }
  static void cleanKCardSystem() { cleanKept<KCardSystem>(); }
  bool init() override;
  void encodeWithArray(eng::List& saved) const override;

  PROP(bool, IsInited) // the list has come from the server
  PROP(int, CardPackLimit)
  void requestList(); // cards, pets and the activities that run; cards that the server does not name any more go

  const CardList& getCardInfoModelList() const { return cards_.list(); }
  KCardInfoModel* getCardInfoModelFromListByCardId(const std::string& id) const { return cards_.find(id); }
  static constexpr int recordWidth = 17;
  static eng::Ref<KCardInfoModel> readRecord(const Fields& record); // as the server describes a card
  void addArrayToList(const Fields& answer, int from);
  void addCardInfoModelToList(eng::Ref<KCardInfoModel> card); // takes the place of one with the same id
  eng::Ref<KCardInfoModel> removeCardInfoModelFromListByCardId(const std::string& id); // and its links
  static void judgeDelLinkInfoByCardInfoModel(const KCardInfoModel& card); // ends the skill link that the card heads
  // The card with more equipment, as far as it has room.
  static eng::Ref<KCardInfoModel> copyCardInfoModel(const KCardInfoModel& card, const EquipList& more);

  PROP(CardList, PetInfoModelList)
  eng::Ref<KCardInfoModel> createPetInfoModel(const std::string& serial) const;
  KCardInfoModel* getPetInfoModelFromListByPetId(const std::string& id) const;

  // Cards that a battle record describes.
  std::vector<std::string> addBattleArray(const Fields& fields); // gives their ids
  void removeBattleArray() { battleCards_.clear(); }
  auto& getCardInfoModelInBattleDic() { return battleCards_; } // by id
  KCardInfoModel* getCardInfoModelFromBattleDicByCardId(const std::string& id) const;

  // Tables.
  KCardInfo* getCardInfoFromListByCardSerialNum(int serial) const; // never none
  KCardEvolutionInfo* getEvolutionInfoByCardSerialNum(int serial) const;
  KCardStrengthInfo* getCardStrengthInfoByCardSerialNum(int serial) const;
  KCardInfoList* getCardList() const { return heroes_.get(); }

  // Activities that make a hero stronger just now.
  PROP(bool, IsCardActivityInited) // known from the server
  void initCurrCardActivityInfoArray(const Fields& answer, int from);
  KCardActivityInfo* getCardActivityInfoFromArr(int hero); // asks the server as long as it is not known

  static CardList sortCardInfoModelList(const CardList& list, tCardAttributeType type, tSortOrder order);
  static CardList getCardInfoModelListByStrainer(const CardList& list, tCardAttributeType type,
                                                 const std::string& value, tStrainerMode mode = KeepMatching);
  // By how much a is ahead of b in blood, mana, damage or speed; 0 for others.
  static float getAddValueByAttributeType(const KCardInfoModel& a, const KCardInfoModel& b, tCardAttributeType type);

private:
  Owned<KCardInfoModel, &KCardInfoModel::getCardId> cards_;
  std::unordered_map<std::string, eng::Ref<KCardInfoModel>> battleCards_;
  eng::Ref<KCardInfoList> heroes_;
  eng::Ref<KCardEvolutionInfoList> evolutions_;
  eng::Ref<KCardActivityInfoList> activities_;
  eng::Ref<KCardStrengthInfoList> breakthroughs_;
  std::vector<KCardActivityInfo*> running_;
};
