// The tables of the package, as the game reads them.
#include "data/config.h"
#include "data/device.h"
#include "data/equipment.h"
#include "data/fragments.h"
#include "data/hero_levels.h"
#include "data/heroes.h"
#include "data/monsters.h"
#include "data/props.h"
#include "data/stages.h"
#include "data/texts.h"
#include "places.h"

// Adds the real package to the empty device, so that the tables come from there and not from
// write().
class Package : public Device {
protected:
  Package() { eng::files::setPackage(places::package); }
};

// Follows the serial numbers from table to table, as a missing row would otherwise show only when
// a player gets there: card to skills, stage to boss to monster and equipment, and compound to its
// fragments.
TEST_F(Package, HoldsWhatBelongsTogether) {
  auto* hero = eng::make<KCardInfoList>()->getCardInfoByCardSerialNum(1006113);
  EXPECT_EQ(hero->getCardName(), "Liriel Thornmace");
  EXPECT_EQ(hero->getCardLevelLimit(), 45);
  EXPECT_GT(hero->getCardSpeed(), 80);
  EXPECT_EQ(hero->getCardTollLuckValue(), 60); // the last column
  auto* skills = KSkillSystem::shareKSkillSystem();
  auto* skill = skills->getSkillInfoBySkillSerialNum(hero->cardSkillSerialNums[0]);
  EXPECT_EQ(skill->getSkillSerialNum(), 100171);
  // The skill was taken from place 0 of the card, so looking it up backwards must give 0.
  EXPECT_EQ(hero->getSkillIndexBySkillInfo(skill), 0);
  EXPECT_EQ(skills->getSkillLevelUpInfoBySkillSerialNum(100171)->getPay(), 2000);
  EXPECT_EQ(skills->getSkillLinkInfoList()->getSkillLinkInfoByCardSerialNum(1006113)->getCardLinkSerialNumArr().size(),
            2u);

  auto bosses = eng::make<LBossInfoList>();
  auto equipment = eng::make<KEquipInfoList>();
  for (auto& stage : eng::make<KStageInfoList>()->rows()) {
    if (stage->getStageSerialNum() % 100 == 0) continue; // the head of a chapter
    auto* boss = bosses->getBossInfoByBossSerialNum(stage->getStageSerialNum());
    // Stops the test here, because the boss is read in the next line.
    ASSERT_TRUE(boss) << stage->getStageSerialNum();
    auto* monster = KMonsterSystem::shareKMonsterSystem()->getMonsterInfoFromListByMonsterSerialNum(boss->getBossID());
    EXPECT_GT(monster->getMonsterBlood(), 0);
    EXPECT_TRUE(monster->monsterSkills[0]);
    for (int item : boss->getEquipSerialNum())
      EXPECT_GT(equipment->getEquipInfoByEquipSerialNum(item)->getLuckVal(), 0) << "each battle would bring " << item;
  }
  auto fragments = eng::make<KFragmentInfoList>();
  for (auto& compound : eng::make<ZCompoundFragmentInfoList>()->rows()) {
    const int pieces = int(compound->getFragmentArr().size());
    EXPECT_TRUE(pieces == 4 || pieces == 5) << compound->getHeroId(); // there are pictures for these
    for (int i = 0; i < pieces; i++) {
      auto* fragment = fragments->getFragmentInfoByFragmentSerialNum(compound->getFragmentArr()[i].serial);
      EXPECT_EQ(fragment->getCardSerialNum(), compound->getHeroId());
      // Parts count from 1 and the array from 0, so the pieces must also be stored in order: the
      // one at 0 is part 1.
      EXPECT_EQ(fragment->getPartId(), i + 1);
    }
  }
  EXPECT_EQ(eng::make<KRewardItemInfoList>()->getRewardItemInfoBySerialNum(31000001)->getRewardItemName(), "Coins");
  // The number has to end up inside the text.
  EXPECT_EQ(words("Z-730", 5), "Unknown (5)");
}

// Reads each rule by its declared type, which must give a value. For a DICT the colons in the raw
// text are counted as well: two colons ask for two entries, so one that is lost in reading, or a
// key that comes twice, shows as a smaller count.
TEST_F(Package, SetsEveryRuleInTheFormOfItsType) {
  for (auto& row : KBaseConfigInfoList::shareKBaseConfigInfoList()->rows()) {
    auto& value = row->data();
    EXPECT_TRUE(value) << row->getValueKey();
    if (row->getValueType() != "DICT") continue;
    int entries = int(std::count(row->getValueStr().begin(), row->getValueStr().end(), ':'));
    EXPECT_EQ(value.dict()->count(), entries) << row->getValueKey();
    // An empty DICT would pass the comparison above with 0 on both sides.
    EXPECT_GT(entries, 0) << row->getValueKey();
  }
  EXPECT_EQ(config::num("Config_of_ItemStrength", "grade_line"), 40);
}
