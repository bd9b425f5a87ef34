/*
 * Checks how chapters are built from the table of stages and how the player's progress is read
 * from answers, including those that failed, were refused or break off in the middle of a record.
 */
#include "heroes/stage_progress.h"

#include "player/game.h"

using testing::ElementsAre;

// The table is written before the progress is fetched, so that this small campaign is there when
// its chapters are built. That is why the pointer is set in the body.
struct Campaign : Game {
  Campaign() {
    write("stage_info", "1\n\n100100;\n100101;\n100102;\n100200;\n100201;\n200100;\n200101;\n300100;\n300101;\n");
    progress = StageProgress::shareStageProgress();
  }
  StageProgress* progress;
};

TEST_F(Campaign, KnowsItsChapters) {
  auto& chapters = progress->getChapters(StageKind::Normal);
  ASSERT_EQ(chapters.size(), 2u);
  // The newest comes first, for chapters as for stages. A number ending in 00 is the head of its
  // chapter and not one of its stages, so the older chapter has the two stages 100102 and 100101.
  EXPECT_EQ(chapters[0].head->getStageSerialNum(), 100200);
  ASSERT_EQ(chapters[1].stages.size(), 2u);
  EXPECT_EQ(chapters[1].stages[0]->getStageSerialNum(), 100102);
  EXPECT_EQ(progress->getChapters(StageKind::Flexible).size(), 1u);
}

TEST_F(Campaign, OpensStages) {
  // The number of a chapter, 100300, leads to its first stage 100301 in the normal progress, but
  // stays as it is in the other. A 0 stands for a player who has just begun.
  const struct {
    int told, normal, challenge;
  } cases[] = {{0, 100101, 200001}, {100300, 100301, 100300}, {100305, 100305, 100305}};
  for (auto& [told, normal, challenge] : cases) {
    progress->protocolCallback19(false, {0, told});
    progress->protocolCallback20(false, {0, told});
    EXPECT_EQ(progress->getCurrPlainProgressID(), normal);
    EXPECT_EQ(progress->getCurrPickProgressID(), challenge);
  }
  // Too short, failed and refused: the progress stays at 100305 each time.
  progress->protocolCallback19(false, {0});
  progress->protocolCallback19(true, {});
  progress->protocolCallback19(false, {1, 7});
  EXPECT_EQ(progress->getCurrPlainProgressID(), 100305);
  progress->setUnchainToll(200200);
  EXPECT_EQ(progress->getCurrPickProgressID(), 200201);
  // A stage of the third kind leaves the normal progress alone and is kept by its last two digits,
  // here 5.
  progress->setUnchainToll(300105);
  EXPECT_EQ(progress->getCurrPlainProgressID(), 100305);
  EXPECT_EQ(progress->getUnchainNewToll(), 5);
}

TEST_F(Campaign, CountsAttemptsAndStars) {
  // Records have three values here, so 300300 at the end is only the start of one and is left out.
  progress->protocolCallback21(false, {0, 300100, 1, 3600, 300200, 0, 60, 300300});
  ASSERT_EQ(progress->getFlexibleTollArray().size(), 2u);
  progress->protocolCallback27(false, {0, 2, 300101, 0, 300103, 2, 5});
  EXPECT_EQ(progress->getActiveOpenNumber(), 2);
  progress->protocolCallback54(false, {0, 100101, 3, 100102});
  // The two setters below take no stage and work on the current one, so this has to come first.
  // For a normal stage no attempts are counted, and 2 stars do not replace the 3 won before.
  progress->setCurrTollID(100101);
  progress->setTollCount(4);
  progress->setTollResStarLevel(2);
  EXPECT_FALSE(progress->getTollResCount().contains(100101));
  EXPECT_EQ(progress->getStars(100101), 3);
  progress->setCurrTollID(300101);
  progress->setTollCount(4);
  progress->setTollResStarLevel(2);
  EXPECT_EQ(progress->getTollResCount()[300101], 4);
  EXPECT_EQ(progress->getStars(300101), 2);
}

TEST_F(Campaign, RemembersWhatThePlayerHopesFor) {
  progress->protocolCallback233(false, {0, 100101, 40, 4, 1002114, 100102});
  // The second answer brings a new type and serial number for 100101, but the value 40 from the
  // first has to survive. The lone 100102 above is cut off; its entry comes from the answer below.
  progress->protocolCallback234(false, {0, 100101, 5, 130001});
  progress->protocolCallback234(false, {0, 100102, 4, 1002114});
  EXPECT_EQ(progress->getTollLuckInfoDic()[100101].value, 40);
  EXPECT_EQ(progress->getTollLuckInfoDic()[100101].serial, 130001);
  EXPECT_EQ(progress->getTollLuckInfoDic()[100102].type, 4);
}
