#include "battle/replay/controller.h"
#include "battle/replay/scene.h"
#include "battle/simulation/entry.h"
#include "engine/app/rig.h"
#include "engine/scene/stage.h"
#include "line_ups.h"
#include "support/layout.h"

using namespace eng;

class ShownBattle : public LineUps {
protected:
  ShownBattle() {
    files::addPath("iphone");
    CCPDefine::unitIdentifier();
  }
  Rig rig{{320, 480}};
};

TEST_F(ShownBattle, IsTheComputedOne) {
  for (unsigned seed = 1; seed <= 6; seed++) {
    auto setUp = any(seed);
    auto computed = make<YGameManager>(setUp, seed);
    computed->calculateBattleResult();
    auto info = BattleShow::of(make<YGameManager>(setUp, seed));
    stage().replace(make<BattleScene>(info));
    auto* battle = BattleLawController::getInstance();
    double time = 0;
    const auto& shown = static_cast<BattleShow&>(*info->getLive()).battle().law();
    for (; time < 900 && !(shown.isOver() && battle->getCanSpeedUpBalance()); time += .1) {
      rig.step(.1);
      stage().timeScale = 1;
    }
    EXPECT_EQ(shown.getIsWin(), computed->law().getIsWin());
    EXPECT_EQ(shown.getScore(), computed->law().getScore());
    EXPECT_EQ(battle->getIsWin(), computed->law().getIsWin());
    EXPECT_EQ(battle->getStarCount(), computed->law().starLevel);
  }
}
