// A set-up as a list of texts, as play files keep it. Most numbers lose their fractions there.
#include "battle/simulation/set_up.h"
#include "support/local_files.h"

using namespace eng;

namespace {

// One place of a form, with a function for each direction. The lambdas in the macros below capture
// nothing, so they turn into plain function pointers and the tables can be constexpr. An entry's
// position in its table is its value's position in the list, so moving, adding or dropping one
// changes what existing play files mean.
template <class Node> struct Entry {
  Value (*write)(const Node&);
  void (*read)(Node&, const Value&);
};
// int() cuts towards zero on the way out, so a getter that gives 12.9 leaves 12 in the list.
#define WHOLE(Name)                                                                                                    \
  {                                                                                                                    \
    [](const auto& node) -> Value { return int(node.get##Name()); },                                                   \
        [](auto& node, const Value& entry) { node.set##Name(entry.number()); }                                         \
  }
// Kept as text with six decimals, 0.25 as 0.250000, and read back with its fraction.
#define REAL(Name)                                                                                                     \
  {                                                                                                                    \
    [](const auto& node) -> Value { return fmt("%f", node.get##Name()); },                                             \
        [](auto& node, const Value& entry) { node.set##Name(entry.real()); }                                           \
  }
// The fraction goes out but does not come back: 12.5 is written as 12.500000, and reading through
// number() gives a whole value. A card that went through a list can therefore differ slightly from
// the one it came from.
#define REAL_READ_WHOLE(Name)                                                                                          \
  {                                                                                                                    \
    [](const auto& node) -> Value { return fmt("%f", node.get##Name()); },                                             \
        [](auto& node, const Value& entry) { node.set##Name(float(entry.number())); }                                  \
  }
#define TEXT(Name)                                                                                                     \
  {                                                                                                                    \
    [](const auto& node) -> Value { return node.get##Name(); },                                                        \
        [](auto& node, const Value& entry) { node.set##Name(entry.string()); }                                         \
  }
#define ELEMENT(list, index)                                                                                           \
  {                                                                                                                    \
    [](const auto& node) -> Value { return node.list[index]; },                                                        \
        [](auto& node, const Value& entry) { node.list[index] = entry.number(); }                                      \
  }

// These 23 entries fill places 0 to 22 of a card's list, the four skills at 14 to 17. What follows
// from 23 on is equipment, so a new entry here also moves where YCardNode::setData() looks for it.
constexpr Entry<YCardNode> cardForm[] = {WHOLE(CardSerialNum),
                                         WHOLE(CardModeOfAttack),
                                         WHOLE(CardTypeOfAttack),
                                         WHOLE(CardTypeOfArmor),
                                         REAL_READ_WHOLE(CardBlood),
                                         REAL_READ_WHOLE(CardMana),
                                         WHOLE(CardImmunity),
                                         WHOLE(CardStrength),
                                         WHOLE(CardAgility),
                                         WHOLE(CardIntelligence),
                                         WHOLE(CardDiploidProbability),
                                         WHOLE(CardDuckingProbability),
                                         REAL_READ_WHOLE(CardSpeed),
                                         WHOLE(CardDiabolismAntibody),
                                         ELEMENT(cardSkillSerialNums, 0),
                                         ELEMENT(cardSkillSerialNums, 1),
                                         ELEMENT(cardSkillSerialNums, 2),
                                         ELEMENT(cardSkillSerialNums, 3),
                                         WHOLE(CardDropType),
                                         REAL_READ_WHOLE(CardDamage),
                                         WHOLE(CardType),
                                         WHOLE(CardTotalExp),
                                         WHOLE(IsMonster)};

#define TARGETS(index)                                                                                                 \
  {                                                                                                                    \
    [](const auto& node) -> Value { return node.situationTargets[index]; },                                            \
        [](auto& node, const Value& entry) { node.situationTargets[index] = entry.string(); }                          \
  }
constexpr Entry<YSkillNode> skillForm[] = {WHOLE(SkillSerialNum),
                                           WHOLE(SkillType),
                                           WHOLE(SkillTypeOfTouchOff),
                                           TARGETS(0),
                                           TARGETS(1),
                                           TARGETS(2),
                                           TARGETS(3),
                                           WHOLE(SkillCD),
                                           WHOLE(SkillContinuance),
                                           WHOLE(SkillTypeOfAttack),
                                           TEXT(SkillBlood),
                                           TEXT(SkillBloodLimit),
                                           TEXT(SkillMana),
                                           TEXT(SkillManaLimit),
                                           TEXT(SkillImmunityEffect),
                                           TEXT(SkillDamage),
                                           TEXT(SkillDamageEffect),
                                           TEXT(SkillStrength),
                                           TEXT(SkillAgility),
                                           TEXT(SkillIntelligence),
                                           TEXT(SkillDiploidProbability),
                                           TEXT(SkillDuckingProbability),
                                           TEXT(SkillSpeed),
                                           TEXT(SkillDiabolismAntibody),
                                           WHOLE(SkillSilence),
                                           WHOLE(SkillVertigo),
                                           WHOLE(SkillRelive),
                                           WHOLE(SkillFocusAttackProbability),
                                           WHOLE(SkillBeTouchOffProbability),
                                           WHOLE(SkillBeTouchOffSkillSerialNum),
                                           WHOLE(SkillEffectType),
                                           WHOLE(SkillEffectTargetType),
                                           TEXT(SkillEffName),
                                           WHOLE(SkillAttackerAction),
                                           WHOLE(SkillReceptorAction),
                                           REAL(SkillManaCost),
                                           WHOLE(SkillChangeSheep),
                                           WHOLE(SkillChangeCard),
                                           WHOLE(SkillChangeShow),
                                           WHOLE(EquipSerialNum),
                                           WHOLE(CanOverlap),
                                           WHOLE(HitNum),
                                           REAL(BlinkSpace),
                                           WHOLE(BlinkEffType),
                                           REAL(BloodTouchOff),
                                           REAL(AttackBackPercent),
                                           TEXT(StartAudio),
                                           TEXT(StopAudio),
                                           WHOLE(IsShoes),
                                           WHOLE(SkillTypeId),
                                           REAL(SkillManaCostRatio)};
#undef WHOLE
#undef REAL
#undef REAL_READ_WHOLE
#undef TEXT
#undef ELEMENT
#undef TARGETS

// The compiler takes count from the table itself, so the list grows with the table and no number
// has to be kept in step. The overloads with one argument below serve what has no table.
template <class Node, size_t count> Ref<List> write(const Node& node, const Entry<Node> (&form)[count]) {
  auto list = eng::list();
  for (auto& entry : form) list->add(entry.write(node));
  return list;
}
// The length is checked before the first setter runs, so a list that is too short leaves the node
// untouched. A longer one passes, which a card needs for the equipment behind its fixed entries.
template <class Node, size_t count> bool read(Node& node, const Entry<Node> (&form)[count], const Value& from) {
  const auto* list = from.list();
  if (!list || list->count() < int(count)) return false;
  for (size_t i = 0; i < count; i++) form[i].read(node, list->at(int(i)));
  return true;
}

Ref<List> write(const YEquipNode& piece) {
  auto list = eng::list({piece.EquipSerialNum});
  for (int skill : piece.equipSkillSerialNums) list->add(skill);
  return list;
}
// Five values make a piece: its serial at 0, then four skill serials at 1 to 4, which go to slots
// 0 to 3. Anything beyond is ignored.
bool read(YEquipNode& piece, const Value& from) {
  const auto* list = from.list();
  if (!list || list->count() < 5) return false;
  piece.EquipSerialNum = list->number(0);
  for (int i = 0; i < 4; i++) piece.equipSkillSerialNums[size_t(i)] = list->number(i + 1);
  return true;
}

// A side has six places, and each tells first whether a boss stands there.
Ref<List> write(const YArraySystemNode& side) {
  auto places = eng::list();
  for (auto& place : side.positionNodes) {
    // An empty place still gets a list, holding just a false, so that a place keeps its index in
    // the file. place is tested first because the right half reads through it.
    auto list = eng::list({place && place->PositionIsBoss});
    if (place)
      for (auto& card : place->cardNodes) list->add(card->getData());
    places->add(list);
  }
  return places;
}
// Gives up at the first thing that does not fit and leaves what was read so far in the side, so
// after a false the caller has to give up the whole set-up.
bool read(YArraySystemNode& side, const Value& from) {
  const auto* places = from.list();
  if (!places || places->count() < int(side.positionNodes.size())) return false;
  for (int i = 0; i < int(side.positionNodes.size()); i++) {
    const auto* list = places->at(i).list();
    if (!list || list->count() == 0) return false;
    // emplace() makes the place even where the list holds the flag alone. After a successful read
    // no place is missing, and YGameInitDataNode::setData() relies on that when it goes through
    // the enemies' cards without a test.
    auto& place = side.positionNodes[size_t(i)].emplace();
    place.PositionIsBoss = list->number(0) != 0;
    for (int k = 1; k < list->count(); k++) {
      place.cardNodes.push_back(make<YCardNode>());
      if (!place.cardNodes.back()->setData(list->at(k))) return false;
    }
  }
  return true;
}

} // namespace

// No count is stored for the equipment: each piece is a list of its own at the end, and setData()
// takes all that follows the fixed entries for pieces.
Ref<List> YCardNode::getData() const {
  auto list = write(*this, cardForm);
  for (auto& piece : equipNodes) list->add(write(piece));
  return list;
}
// Meant for a new card, as pieces are added to equipNodes and none are removed before.
bool YCardNode::setData(const Value& form) {
  if (!read(*this, cardForm, form)) return false;
  // The form holds no current blood or mana, so a card that has been read starts with the values
  // just set for CardBlood_ and CardMana_.
  CurrCardBlood_ = CardBlood_;
  CurrCardMana_ = CardMana_;
  for (int i = int(std::size(cardForm)); i < form.list()->count(); i++)
    if (!read(equipNodes.emplace_back(), form.list()->at(i))) return false;
  return true;
}

// The order is fixed: the own side, the waves, BattleData_, then a list for each skill. The keys
// of skillNodeDic are not written, so setData() files the skills anew by their serials.
Ref<List> YGameInitDataNode::getData() const {
  auto list = eng::list({write(selfArrayNode)});
  for (auto& wave : enemyArrayNodes) list->add(write(wave));
  list->add(BattleData_);
  for (auto& [key, skill] : skillNodeDic) list->add(write(*skill, skillForm));
  return list;
}

// With the own side at 0, three waves at 1 to 3 and BattleData_ at 4, a list of exactly five is a
// set-up without skills. A false can come when part of the node is already replaced.
bool YGameInitDataNode::setData(const Value& form) {
  constexpr int firstSkill = 5;
  const auto* list = form.list();
  if (!list || list->count() < firstSkill) return false;
  selfArrayNode = {};
  enemyArrayNodes = {};
  if (!read(selfArrayNode, list->at(0))) return false;
  for (int wave = 0; wave < 3; wave++) {
    if (!read(enemyArrayNodes[size_t(wave)], list->at(wave + 1))) return false;
    // The form does not say which cards are enemies; that follows from their place in the list
    // alone, so the flag is set here, once the wave is read.
    for (auto& place : enemyArrayNodes[size_t(wave)].positionNodes)
      for (auto& card : place->cardNodes) card->setCardIsEnemy(true);
  }
  BattleData_ = list->at(4);
  for (int i = firstSkill; i < list->count(); i++) {
    auto skill = make<YSkillNode>();
    if (!read(*skill, skillForm, list->at(i))) return false;
    // emplace() keeps what is already under a serial, so of two skills with the same one the first
    // stays. The own cards are matched to these serials below: one that names 1234567 gets 123456
    // if that is known and 1234567 is not.
    skillNodeDic.emplace(skill->getSkillSerialNum(), skill);
  }
  // The list knows skills by their serials only, and the own cards may name them by keys made of these.
  for (auto* card : selfArrayNode.getTeamArr())
    for (int& key : card->cardSkillSerialNums)
      if (!skillNodeDic.contains(key) && skillNodeDic.contains(key / 10)) key /= 10;
  return true;
}

bool YGameInitDataNode::readPlayFile(const std::string& name) {
  return setData(FSFileManager::readArrayFromFile(name, WritableFolder, BuiltInKey));
}
