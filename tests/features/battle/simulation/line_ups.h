/*
 * Builds line-ups for the tests of computed battles. A single seeded generator draws everything in
 * any, so a battle can be fought again from its seed; heroes are made by hero and enemy places by
 * place. Each hero is also entered in the shared card dictionary under his id, where he replaces
 * an earlier one, so cards of a former set-up do not stay there under the same ids.
 */
#pragma once
// Set-ups of computed battles, with heroes and monsters of the game's own tables.
#include "battle/simulation/manager.h"
#include "data/device.h"
#include "places.h"
#include "player/card_system.h"

#include <random>

class LineUps : public Device {
protected:
  LineUps() { eng::files::setPackage(places::package); }

  // A hero with his skills and a few pieces, among the cards of the battle.
  static eng::Ref<KCardInfoModel> hero(const std::string& id, int serial, int experience = 20000) {
    auto card = eng::make<KCardInfoModel>(id, serial, experience);
    // A serial number of 0 marks a place without a skill, which is left as it is.
    for (size_t i = 0; i < card->cardSkills.size(); i++)
      if (const int skill = card->getCardInfo()->cardSkillSerialNums[i])
        card->cardSkills[i] = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(skill);
    KCardSystem::shareKCardSystem()->getCardInfoModelInBattleDic()[id] = card;
    return card;
  }
  // Every monster takes two entries, its serial number and a 0: place({a, b}) becomes a, 0, b, 0.
  static eng::Value place(std::initializer_list<int> monsters) {
    auto list = eng::list();
    for (int serial : monsters) {
      list->add(serial);
      list->add(0);
    }
    return list;
  }

  // Any heroes against any monsters, up to three waves of them. Full: five against five each time.
  static eng::Ref<YGameInitDataNode> any(unsigned seed, bool full = false, int type = YGameInitDataNode::Stage) {
    std::mt19937 random(seed);
    const auto below = [&](size_t count) { return random() % count; };
    auto setUp = YGameInitDataNode::create();
    setUp->battleType = type;
    auto own = eng::list();
    std::vector<KCardInfo*> heroes;
    // Heroes without speed are left out, as they would never act.
    for (auto& row : KCardSystem::shareKCardSystem()->getCardList()->rows())
      if (row->getCardModeOfAttack() >= 400000 && row->getCardSpeed() > 0) heroes.push_back(row.get());
    for (int i = 0; i < 5; i++) {
      // The first place is always filled, so the own side is never empty. Each other place stays
      // empty one time in four, unless the line-up is to be full.
      if (!full && i > 0 && below(4) == 0) {
        own->add("0");
        continue;
      }
      auto card = hero(std::to_string(i + 1), heroes[below(heroes.size())]->getCardSerialNum(), int(below(200000)));
      auto inTower = eng::make<ZPushTowerHeroInfo>();
      inTower->setCardInfoModel(card);
      if (type == YGameInitDataNode::PushTower) own->add(inTower);
      else own->add(card);
    }
    setUp->setSelfArray(*own);
    const auto& monsters = KMonsterSystem::shareKMonsterSystem()->rows();
    auto waves = eng::list();
    for (int wave = 0; wave < 3; wave++) {
      auto places = eng::list();
      // This gives 0 to 5 places, so a wave can be empty. One place in five holds two monsters
      // when the line-up is not full.
      const size_t count = full ? 5 : below(6);
      for (size_t i = 0; i < count; i++) {
        const auto one = [&] { return monsters[below(monsters.size())]->getMonsterSerialNum(); };
        places->add(full || below(5) ? place({one()}) : place({one(), one()}));
      }
      waves->add(places);
    }
    waves->add(eng::list({5}));
    EXPECT_TRUE(setUp->setEnemyArray(*waves));
    return setUp;
  }
};
