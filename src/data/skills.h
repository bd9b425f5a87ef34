#pragma once
// Skills, the cost of learning them better, and the skills that cards lend each other.
#include "data/table.h"

// One level of one skill. Attribute texts are an amount, or "*" and a factor.
class KSkillInfo : public eng::Object {
  CELL(0, int, SkillSerialNum)
  CELL(1, std::string, SkillName, "0")
  CELL(2, std::string, SkillDescription, "0")
  CELL(3, int, SkillType)
  CELL(4, int, SkillTypeOfTouchOff, 1)
  CELL(5, int, SkillPrice)
  CELL(6, float, SkillIntegratedSub)
  CELL(7, std::string, SkillPicName, "0")
  CELL(8, std::string, SkillEffName, "0")
  CELLS(9, 4, 1, std::string, situationTargets) // whom it strikes of 5, 4, 3 and 2 enemies
  CELL_WHOLE(13, SkillCD)
  CELL_WHOLE(14, SkillContinuance)
  CELL(15, int, SkillTypeOfAttack)
  CELL(16, std::string, SkillBlood, "0")
  CELL(17, std::string, SkillBloodLimit, "0")
  CELL(18, std::string, SkillMana, "0")
  CELL(19, std::string, SkillManaLimit, "0")
  CELL(20, std::string, SkillImmunityEffect, "0")
  CELL(21, std::string, SkillDamageEffect, "0")
  CELL(22, std::string, SkillDamage, "0")
  CELL(23, std::string, SkillStrength, "0")
  CELL(24, std::string, SkillAgility, "0")
  CELL(25, std::string, SkillIntelligence, "0")
  CELL(26, std::string, SkillDiploidProbability, "0")
  CELL(27, std::string, SkillDuckingProbability, "0")
  CELL(28, std::string, SkillSpeed, "0")
  CELL(29, std::string, SkillDiabolismAntibody, "0")
  CELL(30, int, SkillSilence)
  CELL(31, int, SkillVertigo)
  CELL(32, int, SkillRelive)
  CELL(33, float, SkillFocusAttackProbability)
  CELL(34, float, SkillBeTouchOffProbability)
  CELL(35, int, SkillBeTouchOffSkillSerialNum)
  CELL(36, int, SkillAttackerAction)
  CELL(37, int, SkillReceptorAction)
  CELL(38, int, SkillEffectType)
  CELL(39, int, SkillEffectTargetType)
  CELL(40, int, SkillLearnRequire)
  CELL(41, int, SkillChangeSheep)
  CELL(42, int, SkillChangeCard)
  CELL(43, int, SkillChangeShow)
  CELL(44, float, SkillManaCost)
  CELL(45, int, CanOverlap, 1)
  CELL(46, int, HitNum, 1)
  CELL(47, float, BlinkSpace)
  CELL(48, int, BlinkEffType)
  CELL(49, float, BloodTouchOff)
  CELL(50, float, AttackBackPercent)
  CELL(51, std::string, StartAudio, "0")
  CELL(52, std::string, StopAudio, "0")
  CELL(53, int, IsShoes)
  CELL(54, int, SkillTypeId)
  CELL(55, float, SkillManaCostRatio)
  CELL(56, bool, IsOpen)
  CELL(57, std::string, HitValue, "0")
  CELL(58, std::string, DodgeValue, "0")
  CELL(59, std::string, CriValue, "0")
  CELL(60, std::string, CriHurtValue, "0")
  CELL(61, std::string, TenacityValue, "0")
  CELL(62, std::string, ArmorValue, "0")
  CELL(63, std::string, DamageArmorValue, "0")
  CELL(64, std::string, PierceValue, "0")
  CELL(65, std::string, ResisValue, "0")
  CELL(66, std::string, HitRate, "0")
  CELL(67, std::string, ReduceCriRate, "0")
  CELL(68, std::string, CriValueRate, "0")
  CELL(69, std::string, CriValueReduceRate, "0")
  CELL(70, std::string, AtkValueAddRate, "0")
  CELL(71, std::string, AtkValueReduceRate, "0")
  CELL(72, std::string, SkillAtkValueAddRate, "0")
  CELL(73, std::string, SkillAtkValueReduceRate, "0")
  CELL(74, float, AtkBackNum)
  CELL(75, int, StopAtk)
  CELL(76, int, ReduceBuffType)
  CELL(77, int, IsJumpSword)
  CELL(78, int, ReviveRate)
  CELL(79, int, DecAbnormalTime)
  CELL(80, int, IsSkillLink)
  CELL(81, int, SkillLinkValue)
};

// What learning a skill's next level costs.
class KSkillLevelUpInfo : public eng::Object {
  CELL(0, int, SkillSerialNum)
  CELL(1, int, MaterialSerialNum)
  CELL(2, int, MaterialNum)
  CELL(3, int, Pay)
};

// Which heroes lend a hero their skills in its first two places; in the others any hero may.
class KSkillLinkInfo : public eng::Object {
  CELL(0, int, CardSerialNum)
  CELLS_PACKED(1, 2, 2, int, CardLinkSerialNumArr)
  CELLS_PACKED(2, 2, 2, int, SkillLinkSerialNumTypeArr) // the skill's first level is type * 10 + 1
};

class KSkillLinkInfoList : public Table<KSkillLinkInfo> {
public:
  KSkillLinkInfoList();
  KSkillLinkInfo* getSkillLinkInfoByCardSerialNum(int serial) const { return find(serial); }
};

// The cards that lend skills to one of the player's cards; "0" for none.
class KCardSkillLinkInfo : public eng::Object {
  PROP(std::string, CardId, "0")

  struct Link {
    std::string cardId = "0", skillSerialNum = "0";
  };
  std::array<Link, 4> links;
  void setCardSkillLink(std::string cardId, std::string skillSerialNum,
                        int place); // other places than 0 to 3 do nothing
};

class KSkillSystem : public Table<KSkillInfo> {
public:
  SINGLETON(KSkillSystem)
  KSkillSystem();
  bool init() override;

  KSkillInfo* getSkillInfoBySkillSerialNum(int serial) const; // never none
  KSkillLevelUpInfo* getSkillLevelUpInfoBySkillSerialNum(int serial) const { return levelUps_->find(serial); }
  KSkillLinkInfoList* getSkillLinkInfoList() const { return linkTable_.get(); }

  // The links of the player's cards, as the server tells them.
  std::vector<eng::Ref<KCardSkillLinkInfo>>& getSkillLinkArr() { return links_; }
  KCardSkillLinkInfo* getCardSkillLinkInfoByCardId(std::string_view cardId) const;
  void delLinkByCardId(std::string_view cardId);   // what is lent to the card
  void delLinkedByCardId(std::string_view cardId); // what the card lends: the first such link

private:
  eng::Ref<Table<KSkillLevelUpInfo>> levelUps_;
  eng::Ref<KSkillLinkInfoList> linkTable_;
  std::vector<eng::Ref<KCardSkillLinkInfo>> links_;
};

// Other tables name skills by serial number, and hold their rows.
template <> struct Cell<eng::Ref<KSkillInfo>> { static eng::Ref<KSkillInfo> read(std::string_view cell); };
