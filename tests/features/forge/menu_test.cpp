/*
 * Opens the blacksmith menu at level 36 and checks that two of the four chained names are taken
 * out of the player's set.
 */
#include "equipment/bag.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "player/user.h"

using namespace eng;

struct Smith : MainScene {
  // A reference to the player's own set, so assigning to it replaces what the menu will find.
  std::set<std::string, std::less<>>& chained() {
    return KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic();
  }
  void enter(int level) {
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(level);
    main->setLayerNoVisible(screen("KBlacksmithMenu"));
    rig.step();
  }
};

TEST_F(Smith, OnlyTheFirstChainWaitsForThePlayerToBreakIt) {
  chained() = {"Config_of_EquipStrengthen", "Config_of_Smelt", "Config_of_Baptize", "Config_of_Equipment_Purify"};
  enter(36);
  EXPECT_EQ(chained(), (std::set<std::string, std::less<>>{"Config_of_EquipStrengthen", "Config_of_Baptize"}));
}
