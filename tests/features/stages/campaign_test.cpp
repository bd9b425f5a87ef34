#include "player/game.h"
#include "player/prepaid.h"
#include "stages/chapters.h"
#include "stages/purchases.h"

using testing::ElementsAre;

struct Stages : Game {
  Stages() {
    write("stage_info",
          "1\n\n100100;\n100101;\n100105;\n100106;\n100200;\n100201;\n100300;\n100301;\n100305;\n100306;\n"
          "200100;\n200101;\n200105;\n200106;\n200200;\n200201;\n200300;\n200301;\n300100;\n300101;\n");
    write("base_config", "1\nkey;type;value;\nPurchaseVigor_of_EliteStage;DICT;{'1':'10','2':'20','3':'40'};\n"
                         "PurchaseVigor_of_ActivityStage;DICT;{'1':'10/20/40','4':'7'};\n"
                         "PurchaseTimes_of_Stage;DICT;{'300104':'2'};\n");
    progress = StageProgress::shareStageProgress();
  }
  // Chapters as their heads, each followed by its stages.
  static std::vector<int> serials(const std::vector<StageChapter>& chapters) {
    std::vector<int> all;
    for (auto& chapter : chapters) {
      all.push_back(chapter.head->getStageSerialNum());
      for (auto& stage : chapter.stages) all.push_back(stage->getStageSerialNum());
    }
    return all;
  }
  StageProgress* progress;
};

TEST_F(Stages, OpenOneAfterAnother) {
  const struct {
    int normal, elite;
    std::vector<int> shownNormal, shownElite;
    int corrected;
  } cases[] = {
      {100305,
       200105,
       {100300, 100305, 100301, 100200, 100201, 100100, 100106, 100105, 100101},
       {200200, 200100, 200105, 200101},
       200105},
      {100105, 200105, {100100, 100105, 100101}, {200100}, 200105},
      {100201,
       200301,
       {100200, 100201, 100100, 100106, 100105, 100101},
       {200200, 200100, 200106, 200105, 200101},
       200201},
      {100101, 200001, {100100, 100101}, {200100}, 200001},
  };
  for (auto& [normal, elite, shownNormal, shownElite, corrected] : cases) {
    progress->setCurrPlainProgressID(normal);
    progress->setCurrPickProgressID(elite);
    const auto open = openChapters(*progress);
    EXPECT_EQ(serials(open.normal), shownNormal) << normal;
    EXPECT_EQ(serials(open.elite), shownElite) << elite;
    EXPECT_EQ(progress->getCurrPickProgressID(), corrected);
  }
}

TEST_F(Stages, CanBeTriedMoreOftenForDiamonds) {
  auto* purchases = ZTollGateSystem::getInstance();
  // The most that can be bought, what was, what the day has left, and diamonds; then what the screens ask.
  const struct {
    int stage, most, bought, left, diamonds;
    int tries, priceOfOne, priceOfThree, payable;
    bool more;
  } cases[] = {
      {100101, 3, 0, 0, 100, ZTollGateSystem::unlimited, 0, 0, 0, true},
      {200101, -1, 0, 1, 100, ZTollGateSystem::unlimited, 0, 30, 4, false},
      {200101, 3, 1, 2, 100, 4, 0, 60, 3, true},
      {200101, 5, 3, 0, 100, 2, 40, 120, 2, true},
      {200101, 2, 0, 0, 25, 2, 10, 70, 1, true},
      {200101, 3, 3, 0, 100, 0, 0, 0, 0, false},
      {300101, 6, 5, 0, 100, 1, 40, 40, 0, true},
      {300104, 6, 0, 0, 100, 2, 7, 7, 0, true},
      {300102, 6, 0, 0, 100, 6, 9999, 9999, 0, true}, // it has no price
  };
  for (auto& c : cases) {
    progress->protocolCallback27(false, {0, 0, c.stage, c.left});
    purchases->protocolCallback140(false, {0, c.most, c.most, c.most, c.most, c.stage, c.bought, 7});
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(c.diamonds);
    SCOPED_TRACE(testing::Message() << c.stage << ", " << c.most << " to buy, " << c.bought << " bought");
    EXPECT_EQ(purchases->todayDemainderTimes(c.stage), c.tries);
    EXPECT_EQ(purchases->needCashForBuy(c.stage, 1), c.priceOfOne);
    EXPECT_EQ(purchases->needCashForBuy(c.stage, 3), c.priceOfThree);
    EXPECT_EQ(purchases->playCountWithPrepaid(c.stage), c.payable);
    EXPECT_EQ(purchases->didMaxBuyTimes(c.stage), c.more);
  }
}
