#pragma once
// A hero card: of the player, of somebody else, or made to show what a change would bring. Pets are cards, too.
#include "data/heroes.h"
#include "player/equipment.h"

#include <functional>

class KCardInfoModel : public eng::Object {
public:
  // The places of skills and equipment are filled in order from such lists.
  using Texts = std::vector<std::string>;

  // A card of the player, who owns the equipment.
  KCardInfoModel() : KCardInfoModel("0", 0) {}
  KCardInfoModel(std::string id, eng::Ref<KCardInfo> hero, int totalExp = 0, int isProtect = 0, int skillPoint = 0,
                 const Texts& skillSerials = {}, const Texts& equipIds = {});
  KCardInfoModel(std::string id, int hero, int totalExp = 0, int isProtect = 0, int skillPoint = 0,
                 const Texts& skillSerials = {}, const Texts& equipIds = {});
  // Somebody else's card, with equipment of its own.
  KCardInfoModel(int hero, int totalExp, const Texts& skillSerials = {}, const Texts& equipSerials = {});
  explicit KCardInfoModel(const KMonsterInfo& monster);
  // Somebody else's card, where the serial of each piece is followed by its strengthening level.
  static eng::Ref<KCardInfoModel> createStrengthen(int hero, int totalExp, const Texts& skillSerials,
                                                   const Texts& equips);
  // What a card becomes by evolution, with the pieces that its equipment turns into.
  static eng::Ref<KCardInfoModel> createEvole(std::string id, eng::Ref<KCardInfo> hero, int totalExp, int isProtect,
                                              int skillPoint, const Texts& skillSerials, const Texts& equipIds);

  eng::Ref<KCardInfoModel> copyWithZone() const;                  // without link, switches and the server's values
  eng::Ref<KCardInfoModel> copyCardInfoModelWithoutEquip() const; // without the server's values
  eng::Ref<KCardInfoModel> getCardInfoModelWithoutEquip() const;

  PROP(std::string, CardId)
  PROP(eng::Ref<KCardInfo>, CardInfo)
  int getCardTotalExp() const { return totalExp_; }
  void setCardTotalExp(int total); // gives the level, too
  PROP(int, CardLevel)
  PROP(int, CardIsProtect)
  PROP(int, CardSkillPoint)
  PROP(int, CardStrengthLev)                // breakthroughs, up to 9
  PROP(std::string, AdscriptionCardId, "0") // the card whose skill link this one belongs to, maybe its own; "0": none
  std::array<eng::Ref<KSkillInfo>, 4> cardSkills;
  std::array<eng::Ref<KEquipInfoModel>, 6> cardEquips;
  std::array<std::string, 6> awaitedEquips; // ids of pieces that have not come from the server yet

  bool isGotLevelLimit() const { return CardLevel_ >= CardInfo_->getCardLevelLimit(); }
  enum Linked { NotLinked, LinkedToOther, OwnLink };
  Linked getLinkedState() const;
  int getIndexBySkillInfo(const KSkillInfo* skill) const;               // -1: none
  int getIndexByEquipInfoModel(const KEquipInfoModel* equip) const;     // -1: none
  void takeEquip(KEquipInfoModel& equip);                               // a piece that it wears comes only now, or anew
  bool uninstallEquip(const KEquipInfoModel* equip);                    // false when it is not worn
  bool installEquipByIndex(eng::Ref<KEquipInfoModel> equip, int place); // 1 to 6

  // Attributes: what the hero has by himself, and what skills, equipment and other systems add.
  enum Attribute {
    Strength,
    Agility,
    Intelligence,
    Damage,
    Blood,
    Mana,
    Speed,
    Dodge,
    Hit,
    Cri,
    CriHurt,
    Tenacity,
    Armor,
    DamageArmor,
    Pierce,
    Resis,
    ServerCount,
    Immunity = ServerCount,
    DiabolismAntibody,
    DiploidProbability,
    DuckingProbability,
  };
  // Those of other players' cards as the server reckons them, in the order in which it sends them.
  static constexpr int notTold = -99;
  std::array<int, ServerCount> serverValues;

#define ATTRIBUTE(Type, Name)                                                                                          \
  float getCardModelBase##Name##ByLevel(int level) const { return base(Name, level); }                                 \
  float getCardModelAdd##Name##ByLevel(int level) const { return added(Name, level); }                                 \
  Type getCardModelBase##Name() const { return Type(base(Name, CardLevel_)); }                                         \
  Type getCardModelAdd##Name() const { return Type(added(Name, CardLevel_)); }
#define FINAL_ATTRIBUTE(Type, Name, ServerName)                                                                        \
  ATTRIBUTE(Type, Name)                                                                                                \
  int getCardModel##Name() const { return total(Name); }                                                               \
  int get##ServerName##Server() const { return serverValues[Name]; }                                                   \
  void set##ServerName##Server(int value) { serverValues[Name] = value; }
  FINAL_ATTRIBUTE(float, Strength, CardStrength)
  FINAL_ATTRIBUTE(float, Agility, CardAgility)
  FINAL_ATTRIBUTE(float, Intelligence, CardIntelligence)
  FINAL_ATTRIBUTE(float, Damage, CardDamage)
  FINAL_ATTRIBUTE(float, Blood, CardBlood)
  FINAL_ATTRIBUTE(float, Mana, CardMana)
  FINAL_ATTRIBUTE(int, Speed, CardSpeed)
  FINAL_ATTRIBUTE(float, Dodge, DodgeValue)
  FINAL_ATTRIBUTE(float, Hit, HitValue)
  FINAL_ATTRIBUTE(float, Cri, CriValue)
  FINAL_ATTRIBUTE(float, CriHurt, CriHurtValue)
  FINAL_ATTRIBUTE(float, Tenacity, TenacityValue)
  FINAL_ATTRIBUTE(float, Armor, ArmorValue)
  FINAL_ATTRIBUTE(float, DamageArmor, DamageArmorValue)
  FINAL_ATTRIBUTE(float, Pierce, PierceValue)
  FINAL_ATTRIBUTE(float, Resis, ResisValue)
  ATTRIBUTE(float, Immunity)
  ATTRIBUTE(float, DiabolismAntibody)
  ATTRIBUTE(float, DiploidProbability)
  ATTRIBUTE(float, DuckingProbability)
#undef ATTRIBUTE
#undef FINAL_ATTRIBUTE

  // What would be added by skills alone, and by skills and equipment after its repair.
#define PREVIEWS(Name)                                                                                                 \
  float getCardModelAddSkill##Name() const { return preview(Name, false); }                                            \
  float getCardModelAdd##Name##ByFray() const { return preview(Name, true); }
  PREVIEWS(Strength)
  PREVIEWS(Agility)
  PREVIEWS(Intelligence)
  PREVIEWS(Damage)
  PREVIEWS(Blood)
  PREVIEWS(Mana)
  PREVIEWS(Speed)
#undef PREVIEWS

  // Without the share that comes from strength, agility or intelligence.
  float getCardModelBaseManaWithoutStrength() const { return own(Mana, CardLevel_); }

  // Leave out what comes from there.
  PROP(bool, TakeOutTalentEffect)
  PROP(bool, TakeOutGuildEffect)
  PROP(bool, TakeOutCardCombEffect)

  // What pets add, by their serials.
  int getCardModelBloodWithPetAdd(const Texts& pets) const { return fromPets(Blood, pets); }
  int getCardModelManaWithPetAdd(const Texts& pets) const { return fromPets(Mana, pets); }
  int getCardModelDamageWithPetAdd(const Texts& pets) const { return fromPets(Damage, pets); }
  bool isPetEffect(const KCardInfoModel& pet) const;

  // Costs and yields.
  static int getCardFactorOfQuality(int quality);
  int getCardEatCost(int count) const { return getCardEatCostByLevel(CardLevel_, count); } // coins for devouring cards
  int getCardEatCostByLevel(int level, int count) const;
  static int getCardModelTotalLickExpResistance();
  int getCardModelTotalLickExp() const { return getCardModelTotalLickExpByLevel(CardLevel_); } // when it is devoured
  int getCardModelTotalLickExpByLevel(int level) const;
  static int getCardBasePriceResistance();
  int getCardModelTotalPrice() const { return getCardModelTotalPriceByLevel(CardLevel_); } // when it is sold
  int getCardModelTotalPriceByLevel(int level) const;
  float getCardModelTotalIntegratedSub() const { return getCardModelTotalIntegratedSubByLevel(CardLevel_); } // rating
  float getCardModelTotalIntegratedSubByLevel(int level) const;
  int getCardModelImperiumNeed() const; // leadership that it takes in a team
  int getCardCore() const;              // hero souls when it is sacrificed
  int getEquipNumFromCardModel() const;
  // Of the mana that a skill costs.
  float getManaCost1BySkillIndex() const;
  float getManaCost2BySkillIndex() const;

private:
  void fillSkills(const Texts& serials);
  Texts skillSerials() const;
  const BreakupBonus* breakthrough() const; // what the last one has brought
  std::vector<int> talentSkills() const;

  float own(Attribute attribute, int level) const;
  template <class F> float share(Attribute attribute, F valueOf) const;
  float base(Attribute attribute, int level) const;
  float added(Attribute attribute, int level) const;
  float preview(Attribute attribute, bool repaired) const;
  int total(Attribute attribute) const;
  float fromSkills(Attribute attribute, float base) const;
  float fromEquipment(Attribute attribute, float base, bool repaired = false) const;
  float fromExtras(Attribute attribute) const;
  int fromPets(Attribute attribute, const Texts& pets) const;

  int totalExp_ = 0;
};

// Skills that strengthen a card although they are not its own. The system that gives them hooks itself in:
//
//   static const CardBonus bonus(CardBonus::Guild, [](const KCardInfoModel&) { return std::vector{skillSerial}; });
class CardBonus {
public:
  enum Source { Talents, Guild, Combinations }; // the guild's skill goes before that of its signet
  using Skills = std::function<std::vector<int>(const KCardInfoModel& card)>;
  CardBonus(Source source, Skills skills) : source_(source), skills_(std::move(skills)) {
    std::swap(from(source_), skills_);
  }
  ~CardBonus() { std::swap(from(source_), skills_); } // whoever was there before comes back
  CardBonus(const CardBonus&) = delete;
  static std::vector<int> skills(Source source, const KCardInfoModel& card) {
    return from(source) ? from(source)(card) : std::vector<int>();
  }

private:
  static Skills& from(Source source) {
    static Skills sources[Combinations + 1];
    return sources[source];
  }
  Source source_;
  Skills skills_; // of who was there before
};
