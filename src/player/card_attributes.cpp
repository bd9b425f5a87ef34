// What a card is worth in battle. The server reckons the same in single precision, so the order of steps counts.
#include "player/card_system.h"
#include "player/equipment_system.h"

#include <algorithm>

namespace {
using Attribute = KCardInfoModel::Attribute;
using SkillText = const std::string& (KSkillInfo::*)() const;

// How one attribute is reckoned: own() reads value and growth, effectOf() the skill texts, base()
// the breakthrough, fromEquipment() the piece and fromExtras() the extra type and row. Null or 0
// means that the source gives nothing.
struct Rule {
  Attribute attribute;
  const float& (KCardInfo::*value)() const;
  const float& (KCardInfo::*growth)() const;
  SkillText skill;                                // an amount, or "*" and a factor
  int extra = 0;                                  // the type of the extra attributes that raise it
  int (*piece)(const KEquipInfoModel&) = nullptr; // what a strengthened piece gives
  int BreakupBonus::*breakthrough = nullptr;      // percentage
  const float& (KEquipInfo::*row)() const = nullptr;
  SkillText rates[2] = {}; // percentages of the base
};

#define HERO(Name) &KCardInfo::get##Name, &KCardInfo::get##Name##Growth
#define SKILL(Name) &KSkillInfo::get##Name
// Fills piece and breakthrough with null to reach row, so it depends on the order of the fields in
// Rule.
#define EQUIP(Name) nullptr, nullptr, &KEquipInfo::get##Name
constexpr Rule rules[] = {
    {Attribute::Strength, HERO(CardStrength), SKILL(SkillStrength), 1,
     [](auto& piece) { return piece.getStrVal() + piece.getStrCritVal(); }},
    {Attribute::Agility, HERO(CardAgility), SKILL(SkillAgility), 2,
     [](auto& piece) { return piece.getAgiVal() + piece.getAgiCritVal(); }},
    {Attribute::Intelligence, HERO(CardIntelligence), SKILL(SkillIntelligence), 3,
     [](auto& piece) { return piece.getIntVal() + piece.getIntCritVal(); }},
    {Attribute::Damage, HERO(CardDamage), SKILL(SkillDamageEffect), 5,
     [](auto& piece) { return piece.getEquipDamage(); }, &BreakupBonus::damage},
    {Attribute::Blood, HERO(CardBlood), SKILL(SkillBloodLimit), 4, [](auto& piece) { return piece.getEquipBlood(); },
     &BreakupBonus::blood},
    {Attribute::Mana, HERO(CardMana), SKILL(SkillManaLimit), 6, [](auto& piece) { return piece.getEquipMana(); },
     &BreakupBonus::mana},
    {Attribute::Speed, HERO(CardSpeed), SKILL(SkillSpeed)},
    {Attribute::Dodge, HERO(DodgeValue), SKILL(DodgeValue), 11, EQUIP(DodgeVal), {SKILL(SkillDuckingProbability)}},
    {Attribute::Hit, HERO(HitValue), SKILL(HitValue), 10, EQUIP(HitVal), {SKILL(HitRate)}},
    {Attribute::Cri, HERO(CriValue), SKILL(CriValue), 7, EQUIP(CritVal), {SKILL(SkillDiploidProbability)}},
    {Attribute::CriHurt, HERO(CriHurtValue), SKILL(CriHurtValue), 8, EQUIP(CritHurtVal), {SKILL(CriValueRate)}},
    {Attribute::Tenacity,
     HERO(TenacityValue),
     SKILL(TenacityValue),
     9,
     EQUIP(TenacityVal),
     {SKILL(ReduceCriRate), SKILL(CriValueReduceRate)}},
    {Attribute::Armor, HERO(ArmorValue), SKILL(ArmorValue), 14, EQUIP(ArmorVal), {SKILL(AtkValueReduceRate)}},
    {Attribute::DamageArmor,
     HERO(DamageArmorValue),
     SKILL(DamageArmorValue),
     15,
     EQUIP(DamageVal),
     {SKILL(AtkValueAddRate)}},
    {Attribute::Pierce, HERO(PierceValue), SKILL(PierceValue), 13, EQUIP(PierceVal), {SKILL(SkillAtkValueAddRate)}},
    {Attribute::Resis, HERO(ResisValue), SKILL(ResisValue), 12, EQUIP(ResisVal), {SKILL(SkillAtkValueReduceRate)}},
    {Attribute::Immunity, HERO(CardImmunity), SKILL(SkillImmunityEffect)},
    {Attribute::DiabolismAntibody, HERO(CardDiabolismAntibody), SKILL(SkillDiabolismAntibody)},
    {Attribute::DiploidProbability, HERO(CardDiploidProbability), SKILL(SkillDiploidProbability)},
    {Attribute::DuckingProbability, HERO(CardDuckingProbability), SKILL(SkillDuckingProbability)},
};
#undef HERO
#undef SKILL
#undef EQUIP
// rules is indexed directly by attribute. A row out of place or a missing one would silently give
// the numbers of another attribute, so the build stops instead.
static_assert([] {
  for (int i = 0; i < int(std::size(rules)); i++)
    if (rules[i].attribute != i) return false;
  return std::size(rules) == Attribute::DuckingProbability + 1;
}());

KSkillInfo* skillOf(int serial) { return KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(serial); }

// Skills set off others; each row counts once, so that a table whose rows lead back to the first has an end.
struct Chain {
  // Each link lives in the stack frame of the effectOf() call that made it and points back to its
  // caller's, so a chain is valid only during the recursion. Rows are compared by address: with A
  // leading to B and B back to A, the second A is found and not added.
  const KSkillInfo* skill;
  const Chain* before = nullptr;
  bool has(const KSkillInfo* other) const { return skill == other || (before && before->has(other)); }
};

float effectOf(const Chain& chain, const Rule& rule, float base) {
  const KSkillInfo& skill = *chain.skill;
  const int type = skill.getSkillType();
  // Only such a skill adds its own amount and rates. The skill that it sets off is followed in
  // either case and judged by its own fields.
  const bool lasting = skill.getSkillTypeOfTouchOff() == 1 && skill.getSkillEffectTargetType() == 1 && type != 3;
  float result = 0;
  if (lasting && type != 5) {
    const std::string_view text = (skill.*rule.skill)();
    // With a base of 200, "*1.5" gives 300 - 200 = 100, while "15" gives 15 whatever the base is.
    result += text.starts_with('*') ? eng::toReal(text.substr(1)) * base - base : eng::toReal(text);
  }
  if (const int next = skill.getSkillBeTouchOffSkillSerialNum())
    if (auto* row = skillOf(next); !chain.has(row)) result += effectOf({row, &chain}, rule, base);
  // Summed apart and added last, after the skills set off, because the order of additions affects
  // single precision rounding. A rate of 5 on a base of 200 adds 10.
  float rates = 0;
  if (lasting)
    for (auto rate : rule.rates)
      if (rate) rates += eng::toReal((skill.*rate)()) / 100 * base;
  return result + rates;
}
// Begins a new chain for each skill, so a row reached from two different skills counts for both.
// No skill gives 0.
float effectOf(const KSkillInfo* skill, const Rule& rule, float base) {
  return skill ? effectOf(Chain{skill}, rule, base) : 0;
}

// The three lists run in parallel: the id leads to the type, the value is the amount and the last
// says whether it is active. Reading ends with the shortest list, so uneven lists are not overrun.
float extrasOf(const KEquipInfoModel& piece, int type) {
  auto &ids = piece.getArrExtAttribute(), &values = piece.getArrExtAttValue(), &active = piece.getArrExtAttIsAct();
  auto* table = KEquipSystem::shareKEquipSystem()->getStrengthenExtAttModel();
  float sum = 0;
  for (size_t i = 0; i < std::min({ids.size(), values.size(), active.size()}); i++) {
    auto* row = table->getStrengthenExtAttInfoByID(eng::toInt(ids[i]));
    if (row && row->gettype() == type && eng::toInt(active[i])) sum += float(eng::toInt(values[i]));
  }
  return sum;
}
} // namespace

// Levels 1 to 9 use entries 0 to 8 of the row. Null means no bonus: no breakthrough yet, a level
// out of range or a card without a row.
const BreakupBonus* KCardInfoModel::breakthrough() const {
  if (CardStrengthLev_ < 1 || CardStrengthLev_ > 9) return nullptr;
  auto* row = KCardSystem::shareKCardSystem()->getCardStrengthInfoByCardSerialNum(CardInfo_->getCardSerialNum());
  return row ? &row->breakupBonus[CardStrengthLev_ - 1] : nullptr;
}

// Empty for hero types other than 1 to 3 and while talents are taken out, the switch by which
// total() measures what they give. Negative serials are dropped.
std::vector<int> KCardInfoModel::talentSkills() const {
  const int type = CardInfo_->getCardType();
  if (TakeOutTalentEffect_ || type < 1 || type > 3) return {};
  auto skills = CardBonus::skills(CardBonus::Talents, *this);
  std::erase_if(skills, [](int serial) { return serial < 0; });
  return skills;
}

// With a value of 10, a growth of 2 and level 5 this is 20. The level is a parameter because
// base() also asks for the level limit.
float KCardInfoModel::own(Attribute attribute, int level) const {
  const Rule& rule = rules[attribute];
  return (CardInfo_.get()->*rule.value)() + float(level) * (CardInfo_.get()->*rule.growth)();
}

// Strength makes blood, intelligence mana, agility speed, and the attribute of the hero's type damage.
template <class F> float KCardInfoModel::share(Attribute attribute, F valueOf) const {
  // valueOf decides which strength, agility or intelligence is meant: own(), added() or preview().
  // These three have no share themselves, so callers that recurse through here stop after one
  // step.
  const int type = CardInfo_->getCardType();
  switch (attribute) {
  // A strength of 20 makes 200 blood. Dividing by 0.1f can round differently from multiplying by
  // 10, so the form matters.
  case Blood: return valueOf(Strength) / 0.1f;
  case Mana: return valueOf(Intelligence) / 0.1f;
  case Speed: return valueOf(Agility) / 1000;
  // Hero types 1, 2 and 3 map to the attributes 0, 1 and 2, which are strength, agility and
  // intelligence.
  case Damage: return type >= 1 && type <= 3 ? valueOf(Attribute(type - 1)) : 0;
  default: return 0;
  }
}

// The hero without equipment, skills and extras: own value, share of the main attribute and
// breakthrough bonus.
float KCardInfoModel::base(Attribute attribute, int level) const {
  auto shareAt = [&](int level) { return share(attribute, [&](Attribute main) { return own(main, level); }); };
  float value = own(attribute, level) + shareAt(level);
  const auto percentage = rules[attribute].breakthrough;
  if (auto* bonus = percentage ? breakthrough() : nullptr) { // of the hero's value at his highest level
    const int limit = CardInfo_->getCardLevelLimit();
    float atLimit = shareAt(limit);
    if (attribute == Damage) atLimit = float(int(atLimit));
    // Cut to whole numbers twice. For damage, 150.5 of its own and a share of 80.7 become 150.5 +
    // 80, then 230; 15 percent of that is 34, not 34.5.
    value += float(int(own(attribute, limit) + atLimit) * bonus->*percentage / 100);
  }
  return value;
}

// What comes on top of base(): the main attribute's added part, extras, equipment and skills.
float KCardInfoModel::added(Attribute attribute, int level) const {
  float base = this->base(attribute, level);
  float value = share(attribute, [&](Attribute main) { return added(main, level); });
  const float extras = fromExtras(attribute);
  value += extras;
  // For these three, percentages of equipment and skills are also taken of the extras. The raised
  // base serves only for that; the extras themselves are already in value.
  if (attribute == Blood || attribute == Mana || attribute == Damage) base += extras;
  value += fromEquipment(attribute, base);
  value += fromSkills(attribute, base);
  return value;
}

// Unlike added(), this includes the share of the hero's own main attribute, leaves out the extras
// and counts equipment only when repaired is set, then with the rows that the pieces change into.
float KCardInfoModel::preview(Attribute attribute, bool repaired) const {
  auto before = [&](Attribute main) { return own(main, CardLevel_); };
  auto gained = [&](Attribute main) { return preview(main, repaired); };
  // Speed adds up agility before dividing, the others divide each part and then add; the two can
  // differ in the last digit.
  float value = attribute == Speed ? share(attribute, [&](Attribute main) { return before(main) + gained(main); })
                                   : share(attribute, before) + share(attribute, gained);
  const float base = this->base(attribute, CardLevel_);
  if (repaired) value += fromEquipment(attribute, base, true);
  return value + fromSkills(attribute, base);
}

int KCardInfoModel::total(Attribute attribute) const {
  if (const int told = serverValues[attribute]; told != notTold) {
    // The server's value lacks the player's own talents, which are reckoned without equipment.
    KCardInfoModel bare(*this);
    bare.cardEquips = {};
    const float with = bare.added(attribute, CardLevel_);
    bare.setTakeOutTalentEffect(true);
    const float without = bare.added(attribute, CardLevel_);
    // With 10.6 and without 9.8, speed gains 10 - 9 = 1, while another attribute gains 0.8, cut to
    // 0.
    return told + (attribute == Speed ? int(with) - int(without) : int(with - without));
  }
  const float base = this->base(attribute, CardLevel_), more = added(attribute, CardLevel_);
  // Mana and speed drop the fraction of each part: 10.6 and 5.6 make 15, where the other
  // attributes make 16.
  return attribute == Mana || attribute == Speed ? int(base) + int(more) : int(base + more);
}

float KCardInfoModel::fromSkills(Attribute attribute, float base) const {
  const Rule& rule = rules[attribute];
  float sum = 0;
  for (auto& skill : cardSkills) sum += effectOf(skill.get(), rule, base);
  for (int serial : talentSkills()) sum += effectOf(skillOf(serial), rule, base);

  // What guild and combinations give loses its fraction after each skill.
  auto whole = [&](const std::vector<int>& serials) {
    // Two skills of 2.7 make 2 and then 4.7, cut to 4, while summing first would give 5.
    int total = 0;
    for (int serial : serials)
      if (serial > 0) total = int(float(total) + effectOf(skillOf(serial), rule, base));
    return float(total);
  };
  if (!TakeOutGuildEffect_) {
    const auto serials = CardBonus::skills(CardBonus::Guild, *this);
    if (!serials.empty() && serials[0] > 0) sum += whole(serials); // the signet is nothing without the guild's skill
  }
  if (!TakeOutCardCombEffect_) sum += whole(CardBonus::skills(CardBonus::Combinations, *this));
  return sum;
}

// Adds the skills of the pieces and what strengthening gives. Percentages refer to the base handed
// in, so one piece does not raise another's.
float KCardInfoModel::fromEquipment(Attribute attribute, float base, bool repaired) const {
  const Rule& rule = rules[attribute];
  float sum = 0;
  int most = 0;
  std::vector<int> seen; // kinds of skills that do not add up
  for (auto& piece : cardEquips) {
    if (!piece) continue;
    auto row = piece->getEquipInfo();
    if (row && repaired)
      row = KEquipSystem::shareKEquipSystem()->getEquipInfoFromListByEquipSerialNum(row->getChangeSerialNum());
    for (int i = 0; row && i < int(row->equipSkills.size()); i++) {
      auto* skill = row->equipSkills[i].get();
      if (!skill) continue;
      // Shoes do not add up for speed. With two shoes alone, effects of 30 and then 50 add 30 and
      // then the difference of 20, which makes 50.
      bool onlyMost = attribute == Speed && skill->getIsShoes() == 1;
      if (!skill->getCanOverlap()) {
        onlyMost |= std::ranges::count(seen, skill->getSkillTypeId()) > 0;
        seen.push_back(skill->getSkillTypeId());
      }
      const float effect = effectOf(skill, rule, base);
      if (!onlyMost) {
        sum += effect;
      } else if (float(most) < effect) {
        sum += effect - float(most);
        most = int(effect);
      }
    }
    // Outside the loop over skills, so it counts once for each piece, even for one without skills.
    if (rule.piece) sum += float(rule.piece(*piece));
  }
  return sum;
}

float KCardInfoModel::fromExtras(Attribute attribute) const {
  const Rule& rule = rules[attribute];
  float sum = 0;
  // Returns before the row is read, so a rule with a row also needs an extra type.
  if (!rule.extra) return sum;
  for (auto& piece : cardEquips) {
    if (!piece || !piece->getEquipInfo()) continue;
    if (rule.row) sum += (piece->getEquipInfo().get()->*rule.row)();
    sum += extrasOf(*piece, rule.extra);
  }
  return sum;
}

bool KCardInfoModel::isPetEffect(const KCardInfoModel& pet) const {
  // The pet's card type is read as the set of hero types that it helps: 1 to 3 name one type, 4
  // covers them all, and 5 to 7 leave out one, as 5 leaves out type 3.
  const int type = CardInfo_->getCardType(), reach = pet.getCardInfo()->getCardType();
  switch (reach) {
  case 1:
  case 2:
  case 3: return type == reach;
  case 4: return true;
  case 5: return type == 1 || type == 2;
  case 6: return type == 1 || type == 3;
  case 7: return type == 2 || type == 3;
  default: return false;
  }
}

// Adds up the pets that help this hero type; the fraction is cut once, at the end.
int KCardInfoModel::fromPets(Attribute attribute, const Texts& pets) const {
  float sum = 0;
  for (auto& serial : pets) {
    auto pet = KCardSystem::shareKCardSystem()->createPetInfoModel(serial);
    if (!isPetEffect(*pet)) continue;
    const float value = (pet->getCardInfo().get()->*rules[attribute].value)();
    if (value > 0) sum += value;
    // A pet's value of -10 on a base of 250 gives 25; a value of 40 is simply 40. The base has no
    // equipment or skills in it.
    if (value < 0) sum += base(attribute, CardLevel_) * (-value / 100); // a percentage
  }
  return int(sum);
}
