// How a battle is set up from the player's cards, the heroes and enemies of the tower, and the table of monsters. Each
// skill that one of its cards may come to use enters the catalogue, the first one under a key for good.
#include "battle/simulation/set_up.h"
#include "data/config.h"
#include "player/card_system.h"

using namespace eng;

// Skills

// With all that it touches off, and the skills of the hero whom it turns a card into.
void YGameInitDataNode::initSkillInfo(int serial, int equip, int key) {
  // Serials 0 and -1 name no skill and end the chain.
  if (serial == 0 || serial == -1) return;
  auto skill = make<YSkillNode>(*KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(serial), equip);
  if (!skill->costsMana()) skill->setSkillManaCost(0);
  // The entry is made before the calls below, so two skills that touch each other off end here at
  // the second visit instead of calling on for ever.
  if (!skillNodeDic.emplace(key == -1 ? serial : key, skill).second) return; // and all that follows from it
  initSkillInfo(skill->getSkillBeTouchOffSkillSerialNum());
  if (const int hero = skill->getSkillChangeCard()) {
    const auto& row = *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero);
    initSkillInfo(row.getCardModeOfAttack());
    for (int own : row.cardSkillSerialNums) initSkillInfo(own);
  }
}

void YGameInitDataNode::initHeroSkills(const YCardNode& node) {
  initSkillInfo(node.getCardModeOfAttack());
  // The skill is told which piece brings it, but its key is the plain serial, so a skill on two
  // pieces has one entry, that of the first to come.
  for (auto& piece : node.equipNodes)
    for (int skill : piece.equipSkillSerialNums) initSkillInfo(skill, piece.EquipSerialNum);
}

// What strengthening has added to its equipment counts as one more skill of the card.
void YGameInitDataNode::addEquipBonus(YCardNode& node, const KCardInfoModel& card, int index) {
  int strength = 0, agility = 0, intelligence = 0;
  for (auto& piece : card.cardEquips) {
    if (!piece) continue;
    strength += piece->getValueOfStrength();
    agility += piece->getValueOfAgility();
    intelligence += piece->getValueOfIntelligence();
  }
  if (strength <= 0 && agility <= 0 && intelligence <= 0) return;
  KSkillInfo row;
  // Keys lie 100 apart by index: 11099 for 0, 11299 for 2.
  const int key = index * 100 + 11099;
  row.setSkillSerialNum(key);
  row.setSkillType(1);
  row.setSkillTypeOfTouchOff(YSkillNode::Passive);
  row.situationTargets.fill("0");
  row.setSkillEffectTargetType(1);
  row.setSkillStrength(std::to_string(strength));
  row.setSkillAgility(std::to_string(agility));
  row.setSkillIntelligence(std::to_string(intelligence));
  // Slot 4 lies beyond the four slots that initArrayPositionWith gives new keys, so this key
  // reaches YCardSystem unchanged.
  node.cardSkillSerialNums[4] = key;
  skillNodeDic.emplace(key, make<YSkillNode>(row));
}

// The own side

static Ref<YCardNode> ownCard(const KCardInfoModel& card) {
  auto node = make<YCardNode>();
  node->setDataByModel(card);
  node->setCardManaCostIndex1(card.getManaCost1BySkillIndex());
  node->setCardManaCostIndex2(card.getManaCost2BySkillIndex());
  node->setCardId(card.getCardId());
  return node;
}

std::optional<YArrayPositionNode> YGameInitDataNode::initArrayPositionWith(const Value& entry, int index, bool isPet) {
  // Text gives a place without cards, while nullopt, further down, means no place at all.
  if (entry.isText()) return YArrayPositionNode();
  const auto* hero = entry.as<ZPushTowerHeroInfo>();
  const auto* card = hero ? hero->getCardInfoModel().get() : entry.as<KCardInfoModel>();
  // The player's own cards are looked up afresh by id, and what is found there counts, not the
  // model passed in. Tower heroes and pets are used as they come.
  if (card && !hero && !isPet)
    card = KCardSystem::shareKCardSystem()->getCardInfoModelFromBattleDicByCardId(card->getCardId());
  if (!card) return std::nullopt;

  auto node = ownCard(*card);
  if (!isPet) {
    // Limits are raised first and copied to the current values, so the card starts full; for a
    // tower hero the blood that is left replaces this below.
    node->setCardBlood(node->getCardBlood() * GodAddBloodRate_);
    node->setCurrCardBlood(node->getCardBlood());
    node->setCardMana(node->getCardMana() * GodAddManaRate_);
    node->setCurrCardMana(node->getCardMana());
    node->setCardDamage(node->getCardDamage() * GodAddDamageRate_);
    node->setCardSpeed(node->getCardSpeed() * GodAddSpeedRate_);
  }
  if (hero && battleType == PushTower) {
    node->setCurrCardBlood(hero->getRemainingHP());
    // Buffs are percentages on top: 25 gives a rate of 1.25.
    node->setCardDamageAddRate(float(hero->getAttackBuff() + 100) / 100);
    node->setCardBloodAddRate(float(hero->getHPBuff() + 100) / 100);
    node->setCardManaAddRate(float(hero->getMagicBuff() + 100) / 100);
  }
  addEquipBonus(*node, *card, index);
  // Cards of one quality share a skill.
  for (int i = 0; i < 4; i++) {
    int& skill = node->cardSkillSerialNums[i];
    // Serial 1203 at quality 4 becomes key 12034. The slot then holds the key, by which
    // YCardSystem looks the skill up. Serial 0 gets a key too, but nothing is entered for it.
    const int key = skill * 10 + card->getCardInfo()->getCardQuality();
    initSkillInfo(skill, -1, key);
    skill = key;
  }
  initHeroSkills(*node);
  return YArrayPositionNode{.cardNodes = {node}};
}

void YGameInitDataNode::setSelfArray(const List& entries) {
  // This also empties the relief, the pets and the friend's place, so it has to run before the
  // methods that fill those.
  selfArrayNode = {};
  for (int i = 0; i < std::min(entries.count(), int(selfArrayNode.positionNodes.size())); i++)
    selfArrayNode.positionNodes[i] = initArrayPositionWith(entries.at(i), i, false);
}
void YGameInitDataNode::setReliefArray(const List& entries) {
  // Entries without a usable card are skipped and those after them move up.
  for (int i = 0; i < entries.count(); i++)
    if (auto place = initArrayPositionWith(entries.at(i), i, false)) selfArrayNode.ArrRelief.push_back(*place);
}
void YGameInitDataNode::setPetArray(const List& entries) {
  for (int i = 0; i < entries.count(); i++)
    if (auto place = initArrayPositionWith(entries.at(i), i, true)) selfArrayNode.ArrPet.push_back(*place);
}

void YGameInitDataNode::setPetAddArray(const List& pairs) {
  // Pairs of a pet's id and a percentage: 150 multiplies its values by 1.5, and 0 leaves them
  // alone. The pets must be set before.
  for (int i = 0; i + 1 < pairs.count(); i += 2) {
    const float share = pairs.at(i + 1).real() / 100;
    if (share == 0) continue;
    for (auto& place : selfArrayNode.ArrPet) {
      auto* pet = place.first();
      if (!pet || pet->getCardId() != pairs.text(i)) continue;
      pet->setCardBlood(pet->getCardBlood() * share);
      pet->setCardMana(pet->getCardMana() * share);
      pet->setCardDamage(pet->getCardDamage() * share);
    }
  }
}

bool YGameInitDataNode::setFriendArray(const KCardInfoModel& lent) {
  auto* card = KCardSystem::shareKCardSystem()->getCardInfoModelFromBattleDicByCardId(lent.getCardId());
  if (!card) return false;
  FriendCardInfoModel_ = card;
  auto node = ownCard(*card);
  // Here the skills keep their plain serials as keys, without the quality, so the slots need no
  // change.
  for (int i = 0; i < 4; i++) initSkillInfo(node->cardSkillSerialNums[i]);
  initHeroSkills(*node);
  selfArrayNode.positionNodes[YArraySystemNode::friendPlace] = YArrayPositionNode{.cardNodes = {node}};
  return true;
}

// The enemy

static Ref<YCardNode> enemyCard(const KMonsterInfo& monster, float manaCost, int drop) {
  auto node = make<YCardNode>();
  node->setCardIsEnemy(true);
  node->setCardManaCostIndex2(manaCost);
  node->setDataByModel(monster);
  node->setCardDropType(drop);
  return node;
}

bool YGameInitDataNode::setEnemyArray(const List& waves) {
  // What is not a list counts as empty, so a wave or place without one needs no check of its own.
  const auto at = [](const Value& list, int index) { return list.list() ? list.list()->at(index) : Value(); };
  const auto countOf = [](const Value& list) { return list.list() ? list.list()->count() : 0; };
  for (int wave = 0; wave < 3; wave++) {
    auto& side = enemyArrayNodes[wave] = {};
    const Value places = waves.at(wave);
    for (int k = 0; k < YArraySystemNode::friendPlace && countOf(places) > 0; k++) {
      const Value monsters = at(places, k);
      const int count = countOf(monsters);
      // Each place is a flat list of pairs, monster serial then drop, so an odd count is refused;
      // what was read before it stays set.
      if (count % 2 != 0) return false;
      // In a wave that lists places, the first three exist even when empty, the others only with
      // monsters.
      if (count == 0 && k > 2) continue;
      auto& place = side.positionNodes[k].emplace();
      for (int i = 0; i < count; i += 2) {
        const auto& row =
            *KMonsterSystem::shareKMonsterSystem()->getMonsterInfoFromListByMonsterSerialNum(at(monsters, i).number());
        auto node = enemyCard(row, row.getMonsterMana(), at(monsters, i + 1).number());
        if (battleType == WorldBoss) {
          const float most = float(config::num("Boss_MAX_HPMP", {}, 100000));
          node->setCardBlood(most);
          node->setCurrCardBlood(most);
          node->setCardMana(most);
          node->setCurrCardMana(most);
        }
        initMonsterSkills(*node);
        place.cardNodes.push_back(node);
      }
    }
  }
  for (int i = 0; i < countOf(waves.at(3)); i++) {
    // The fourth list names the boss places of the last wave, counted from 1: 5 means index 4.
    const int place = at(waves.at(3), i).number() - 1;
    if (place < 0 || place >= YArraySystemNode::friendPlace) continue;
    if (auto& boss = enemyArrayNodes[2].positionNodes[place]) boss->PositionIsBoss = true;
  }
  return true;
}

void YGameInitDataNode::initMonsterSkills(const YCardNode& node) {
  initSkillInfo(node.getCardModeOfAttack());
  for (int i = 0; i < 4; i++) initSkillInfo(node.cardSkillSerialNums[i]);
}

void YGameInitDataNode::setRushTowerEnemyArray(const std::vector<ZPushTowerEnemyInfo>& enemies, bool withBoss) {
  // The enemies of a floor stand in the last wave; the other two stay empty.
  enemyArrayNodes = {};
  auto& places = enemyArrayNodes[2].positionNodes;
  for (size_t i = 0; i < std::min<size_t>(enemies.size(), YArraySystemNode::friendPlace); i++) {
    const auto& enemy = enemies[i];
    auto node =
        enemyCard(*KMonsterSystem::shareKMonsterSystem()->getMonsterInfoFromListByMonsterSerialNum(enemy.enemyId),
                  float(enemy.magic), 0);
    // The floor's own numbers replace those that enemyCard took from the monster's row, so they
    // must come after it.
    node->setCardBlood(float(enemy.HP));
    node->setCurrCardBlood(float(enemy.HP));
    node->setCardMana(float(enemy.magic));
    node->setCurrCardMana(float(enemy.magic));
    node->setCardDamage(float(enemy.attack));
    initMonsterSkills(*node);
    places[i] = YArrayPositionNode{.cardNodes = {node}};
  }
  // The boss is the fifth enemy; with fewer there is none to mark.
  if (withBoss && places[4]) places[4]->PositionIsBoss = true;
}
