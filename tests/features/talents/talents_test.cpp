#include "data/texts.h"
#include "navigation/main_scene.h"
#include "player/coins.h"
#include "player/user.h"
#include "talents/detail.h"

struct TalentScreens : MainScene {};

TEST_F(TalentScreens, TellFirstWhatIsMissingMost) {
  const struct {
    int talent, playerLevel, honour, coins, cardCores;
    std::string told;
  } cases[] = {
      {103, 17, 0, 0, 0, words("B-622")},
      {111, 60, 0, 0, 0, words("A-168", "Stone Flesh")}, // of two the last
      {101, 60, 0, 0, 0, words("Z-797", "Hard Training")},
      {102, 60, 0, 0, 0, words("B-015")},
      {102, 60, 0, 90000, 0, words("B-418")},
      {102, 60, 0, 90000, 9, words("B-419")},
  };
  auto* talents = WTalentSystem::shareSystem();
  talents->protocolCallback356(false, {0, 1, 3, 101, 5, 102, 3, 109, 2});
  for (auto& one : cases) {
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(one.playerLevel);
    KUserInformationModel::shareKUserInformationModel()->setMarking(one.honour);
    KUserInformationModel::shareKUserInformationModel()->setCardCoreSingularity(one.cardCores);
    KCoinSystem::shareKCoinSystem()->setCoin(one.coins);
    main = open(LTabBarController::goBackScene());
    main->addLayer(eng::make<MTalentDesc>(one.talent));
    rig.settle();
    rig.tap({160, 48});
    EXPECT_TRUE(rig.shown(one.told)) << one.told;
  }
}

TEST_F(TalentScreens, ShowTheNewLevelWhenTheHonourHasArrived) {
  auto* talents = WTalentSystem::shareSystem();
  main->addLayer(eng::make<MTalentDesc>(101));
  rig.settle();
  const auto skill = [](int level) { return "Strength heroes have " + std::to_string(2 * level) + "% more strength."; };
  EXPECT_TRUE(rig.shown(words("B-408")) && rig.shown(skill(1)) && !rig.shown(skill(2)));
  talents->protocolCallback357(false, {0, 101, 1, 1000, 10, 0});
  rig.step(.05);
  EXPECT_FALSE(rig.shown(skill(2))) << "while it flies";
  for (int i = 0; i < 100 && !rig.shown(skill(2)); i++) rig.step(.05);
  EXPECT_TRUE(rig.shown(skill(1)) && rig.shown(skill(2)) && !rig.shown(words("B-408")));
  EXPECT_GT(blocked(), 2) << "while the texts light up";
}
