// Lists of cards for the screens: sorted and filtered.
#include "player/card_system.h"

#include <optional>

// What a card is compared by; none for a type that it does not have. Reals hold every whole number exactly.
using Key = std::optional<double>;

// Turns each kind of attribute into one number, so that sorting and filtering share a single
// comparison. A card without a hero and a type not handled below have no key.
static Key keyOf(const KCardInfoModel& card, tCardAttributeType type) {
  const auto& hero = card.getCardInfo();
  if (!hero) return {};
  auto* tables = KCardSystem::shareKCardSystem();
// The base and the added part together; it expects the variable to be called card.
#define SUM(Name) card.getCardModelBase##Name() + card.getCardModelAdd##Name()
  switch (type) {
  case CardSerial: return hero->getCardSerialNum();
  case CardType: return hero->getCardType();
  case CardGroup: return hero->getCardIngroup();
  case CardQuality: return hero->getCardQuality();
  case CardStars: return hero->getCardStarLevel();
  case CardPrice: return card.getCardModelTotalPrice();
  case CardLevelLimit: return hero->getCardLevelLimit();
  case CardLeadership: return card.getCardModelImperiumNeed();
  case CardRating: return card.getCardModelTotalIntegratedSub();
  case CardModeOfAttack: return hero->getCardModeOfAttack();
  case CardTypeOfAttack: return hero->getCardTypeOfAttack();
  case CardTypeOfArmor: return hero->getCardTypeOfArmor();
  case CardBlood: return SUM(Blood);
  case CardMana: return SUM(Mana);
  case CardDamage: return SUM(Damage);
  case CardImmunity: return SUM(Immunity);
  case CardStrength: return SUM(Strength);
  case CardAgility: return SUM(Agility);
  case CardIntelligence: return SUM(Intelligence);
  case CardDiploidProbability: return SUM(DiploidProbability);
  case CardDuckingProbability: return SUM(DuckingProbability);
  case CardSpeed: return SUM(Speed);
  case CardDiabolismAntibody: return SUM(DiabolismAntibody);
  case CardLevel: return card.getCardLevel();
  case CardProtect: return card.getCardIsProtect();
  case CardSkillPoint: return card.getCardSkillPoint();
  case CardLickExp: return card.getCardModelTotalLickExp();
  // Evolved means that the evolution table has a row for this very serial.
  case CardEvolved: return tables->getEvolutionInfoByCardSerialNum(hero->getCardSerialNum()) != nullptr;
  case CardCanEvolve:
    // The next stage is looked up under the following serial: hero 100 can evolve if he is at his
    // level limit and there is a row for 101.
    return card.isGotLevelLimit() && tables->getEvolutionInfoByCardSerialNum(hero->getCardSerialNum() + 1);
  case CardStrengthLev: return card.getCardStrengthLev();
  case CardLinked: return card.getLinkedState();
  }
#undef SUM
  return {};
}

CardList KCardSystem::sortCardInfoModelList(const CardList& list, tCardAttributeType type, tSortOrder order) {
  // These yes-or-no types give an empty list, not the unsorted one.
  if (type == CardEvolved || type == CardCanEvolve || type == CardLinked) return {};
  return sorted(
      list, [&](auto& card) { return keyOf(card, type); }, order);
}

CardList KCardSystem::getCardInfoModelListByStrainer(const CardList& list, tCardAttributeType type,
                                                     const std::string& value, tStrainerMode mode) {
  // The range relies on the order of tCardAttributeType: a type placed between these two is read
  // as a real, one placed outside as a whole number, which loses a fraction in the value.
  const bool real = type == CardRating || (type >= CardBlood && type <= CardDiabolismAntibody);
  double wanted = real ? eng::toReal(value) : eng::toInt(value);
  if (type == CardEvolved || type == CardCanEvolve) wanted = 1; // whatever the value says
  // A missing key is unequal to every number, so a card without a hero is no match.
  return kept(list, mode, [&](auto& card) { return keyOf(card, type) == wanted; });
}

// How much a has more than b, negative when it has less: 250 blood against 300 gives -50. Types
// other than these four give 0, which a caller cannot tell from equal values.
float KCardSystem::getAddValueByAttributeType(const KCardInfoModel& a, const KCardInfoModel& b,
                                              tCardAttributeType type) {
  switch (type) {
  case CardBlood: return float(a.getCardModelBlood() - b.getCardModelBlood());
  case CardMana: return float(a.getCardModelMana() - b.getCardModelMana());
  case CardDamage: return float(a.getCardModelDamage() - b.getCardModelDamage());
  case CardSpeed: return float(a.getCardModelSpeed() - b.getCardModelSpeed());
  default: return 0;
  }
}
