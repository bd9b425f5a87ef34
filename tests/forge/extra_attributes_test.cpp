/*
 * Checks which step a trained value gets within its range, and that a tap unlocks an attribute.
 * The fixture gives the sword three attributes in parallel lists, with only the first one active,
 * and passes server answers straight to the callbacks. The test opens the screen, taps, answers
 * and lets time pass, in that order.
 */
#include "equipment/bag_fixture.h"
#include "forge/extra_attribute_screen.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/prepaid.h"

using namespace eng;
using testing::ElementsAre;

// A step is a fifth of the range and includes its upper edge: 20 of 100 gives 1, 21 gives 2. A
// value above the most, a most of 0 and quality 1 give 0.
TEST_F(Equipment, ColoursShowHowFarAnAttributeIsTrained) {
  const struct {
    int value, most, quality, step;
  } cases[] = {{0, 100, 3, 1},   {20, 100, 3, 1},  {21, 100, 3, 2}, {50, 100, 3, 3}, {80, 100, 3, 4},
               {100, 100, 3, 5}, {101, 100, 3, 0}, {5, 0, 3, 0},    {0, 0, 3, 0},    {50, 100, 1, 0}};
  for (auto& [value, most, quality, step] : cases) EXPECT_EQ(trainedStep(value, most, quality), step) << value;
}

struct ExtraAttributes : Equipment {
  KEquipInfoModel* sword = add("a", Dawnblade, 20);
  KEquipConnectionServer* requests = KEquipConnectionServer::shareKEquipConnectionServer();
  ExtraAttributes() {
    sword->setArrExtAttribute({"305", "999", "307"}); // the table does not know the second one
    sword->setArrExtAttValue({"105", "0", "6"});
    sword->setArrExtAttIsAct({"1", "0", "0"});
    sword->setExtAttLevel({"10", "20", "35"});
    KPlayerGuideSystem::shareKPlayerGuideSystem()->raiseGuideFinishState(36, 1);
    KCoinSystem::shareKCoinSystem()->setCoin(100000);
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(10);
    KUserInformationModel::shareKUserInformationModel()->setFusionRarePoints(5);
  }
  void answer(void (KEquipConnectionServer::*callback)(bool, const Fields&), const Fields& fields) {
    (requests->*callback)(false, fields);
  }
  void settle(float seconds) {
    for (; seconds > 0; seconds -= .1f) rig.step(.1f);
  }
};

TEST_F(ExtraAttributes, UnlocksTheOneThatWasTapped) {
  open(screen("TEquipBaptizeView", Ref<KEquipInfoModel>(sword)));
  settle(1);
  // Index 2 is the third attribute, so the last flag is the one to turn.
  const Fields unlocked{0, "a", 2, 307, 0, 0, 0, 0, 0};
  answer(&KEquipConnectionServer::protocolCallback90, unlocked); // nobody has asked
  EXPECT_THAT(sword->getArrExtAttIsAct(), ElementsAre("1", "0", "0"));
  // The refusal, code 5, comes first: the attribute must still answer to the next tap.
  for (int result : {5, 0}) {
    tap(160, 160);
    answer(&KEquipConnectionServer::protocolCallback90, result ? Fields{result} : unlocked);
  }
  EXPECT_TRUE(LNoClickLayer::getIsExist());
  settle(1.5f);
  EXPECT_FALSE(LNoClickLayer::getIsExist());
  EXPECT_THAT(sword->getArrExtAttIsAct(), ElementsAre("1", "0", "1"));
}
