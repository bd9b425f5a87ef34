/*
 * Drives the furnace and the tool screens of the forge with a shield and a sword in the bag. The
 * tests choose pieces by taps and then play the server by hand: answer() replies to a request by
 * its number, and push() delivers a change of the bag, which may come before or after that reply.
 * In the text that read() returns, bars part the labels, so "|7|" matches a whole label and not a
 * piece of a longer number.
 */
#include "data/texts.h"
#include "equipment/bag_fixture.h"
#include "navigation/screens.h"
#include "ui/equipment_icon.h"

using namespace eng;
using testing::HasSubstr;

struct Recycling : Equipment {
  KUserInformationModel* player = KUserInformationModel::shareKUserInformationModel();
  KEquipInfoModel* shield = add("shield", 130027);
  KEquipInfoModel* sword = add("sword", Dawnblade, 20);
};

TEST_F(Recycling, WhatIsChosenMelts) {
  // These two values make the sum expected on the screen: 250 + 40 = 290.
  shield->setRestoreSmelt(250);
  sword->setRestoreSmelt(40);
  player->setFusionPoints(7);
  open(screen("KFusionMenu"));
  tap(160, 165); // a slot
  tapCell(0);
  tapCell(1);
  confirm();
  EXPECT_THAT(read(), HasSubstr("|7|"));
  EXPECT_THAT(read(), HasSubstr("|+290|"));

  ASSERT_TRUE(press("btn_fusion_normal.png"));
  EXPECT_THAT(read(), HasSubstr(words("Z-741")));
  tap("OK");
  answer(41, {1});
  rig.settle();
  EXPECT_THAT(read(), HasSubstr(words("Z-742")));
  // The total rises from 7 to 8 while the refusal is still open, so the screen has to follow it
  // without dropping the chosen pieces.
  player->rectifyFusionPoints(1); // from elsewhere
  tap("OK");
  EXPECT_THAT(read(), HasSubstr("|8|"));
  EXPECT_THAT(read(), HasSubstr("|+290|")) << "what was chosen stays";

  ASSERT_TRUE(press("btn_fusion_normal.png"));
  tap("OK");
  answer(41, {0, 290, 2});
  // The total stays at 8 until blocked() has seen the effect through, and then becomes 8 + 290 =
  // 298.
  push({0, 0, "shield", "sword"});
  EXPECT_THAT(read(), HasSubstr("|8|")) << "until the glow arrives";
  EXPECT_GT(blocked(), 4);
  EXPECT_THAT(read(), HasSubstr("|298|"));
  EXPECT_THAT(read(), HasSubstr(words("B-582", 290)));
  EXPECT_THAT(read(), HasSubstr(words("B-581")));
}

TEST_F(Recycling, APileGivesPointsForEachOfItsPieces) {
  bag->getEquipInfoFromListByEquipSerialNum(Copper)->setIfSmelt(1);
  for (auto id : {"a", "b", "c", "d", "e"}) add(id, Copper)->setRestoreSmelt(20);
  shield->setRestoreSmelt(35);
  open(screen("KFusionMenu"));
  tap(160, 165); // a slot
  // Cells are tapped by their index in this list, so the sword can be left out wherever it stands.
  const auto list = EquipChoice{.kind = EquipChoice::Fuse}.tabs()[0];
  for (int i = 0; i < int(list.size()); i++) {
    if (list[size_t(i)].get() == sword) continue;
    tapCell(i);
    if (isPile(*list[size_t(i)])) press("btn_confirm_normal.png"); // all of them
  }
  confirm();
  // Five pieces of 20 points and the shield: 5 * 20 + 35 = 135. A pile counted as one piece would
  // give 55.
  EXPECT_THAT(read(), HasSubstr("|+135|"));
  EXPECT_THAT(read(), HasSubstr("|5|"));
}

TEST_F(Recycling, PiecesThatGoMeanwhileLeaveTheFurnace) {
  shield->setRestoreSmelt(250);
  sword->setRestoreSmelt(40);
  open(screen("KFusionMenu"));
  tap(160, 165); // a slot
  tapCell(0);
  tapCell(1);
  confirm();
  // With the shield given to a hero, its 250 points leave the sum of 290 and the sword's 40
  // remain.
  push({2, 0, "shield", "a hero"});
  rig.step();
  EXPECT_THAT(read(), HasSubstr("|+40|"));
  push({0, 0, "sword"});
  rig.step();
  EXPECT_FALSE(press("card_hero/smallRim5.png"));
}

TEST_F(Recycling, PiecesFlyAlsoWhenTheyAreGoneBeforeTheAnswer) {
  shield->setRestoreSmelt(250);
  open(screen("KFusionMenu"));
  tap(160, 165); // a slot
  tapCell(0);
  tapCell(1);
  confirm();
  ASSERT_TRUE(press("btn_fusion_normal.png"));
  tap("OK");
  // The bag has lost both pieces before the answer starts the effect, yet two of them must still
  // fly.
  push({0, 0, "shield", "sword"});
  answer(41, {0, 250, 0});
  const auto flying = [&] { return allOf<LEquipShow>(rig.scene()).size(); };
  EXPECT_EQ(flying(), 2);
  EXPECT_GT(blocked(), 4);
  EXPECT_EQ(flying(), 0);
}

TEST_F(Recycling, ToolsAreUsedOnThePieceThatTheyAreFor) {
  // Opens the screen anew for each try. Mode 1 goes with the purge button and mode 0 with
  // disassembly.
  const auto tryOn = [&](int mode, KEquipInfoModel* piece, const char* button) {
    open(screen("TEquipDisassembly", list({mode, Ref(piece)})));
    press(button);
    return read();
  };
  const char *purge = "btn_purge.png", *disassembly = "btn_disassembly.png";
  // This try has to come before the two tools are added, since it expects the message for a bag
  // without them.
  EXPECT_THAT(tryOn(1, sword, purge), HasSubstr("|" + words("K-013") + "|Notice|"));
  tap("OK");
  add("stone", 500004);
  add("chisel", 500005);
  EXPECT_THAT(tryOn(1, shield, purge), HasSubstr(words("B-641")));
  tap("OK");
  EXPECT_THAT(tryOn(0, sword, disassembly), HasSubstr(words("B-642")));
  tap("Cancel");

  const char* refusals[] = {"B-643", "B-644", "B-627", "B-645", "B-646"};
  // Code 1 belongs to refusals[0], so code 3 expects "B-627".
  for (int code = 1; code <= 5; code++) {
    tryOn(0, shield, disassembly);
    answer(94, {code});
    rig.settle();
    EXPECT_THAT(read(), HasSubstr(words(refusals[code - 1])));
    tap("OK");
  }
  EXPECT_EQ(waiting(94), 0);
  EXPECT_FALSE(LNoClickLayer::getIsExist());

  tryOn(0, shield, disassembly);
  answer(94, {0, 130015, 2});
  EXPECT_TRUE(LNoClickLayer::getIsExist());
  main->setLayerNoVisible(make<Layer>());
  rig.settle();
  EXPECT_FALSE(LNoClickLayer::getIsExist()) << "the screen has gone";

  tryOn(0, shield, disassembly);
  push({0, 0, "shield", "chisel"}); // may come first
  rig.step();
  // The last number has lost its count, but the complete pair before it, 130015 and 2, must still
  // be told to the player.
  answer(94, {0, 130015, 2, 130053}); // cut off
  EXPECT_GT(blocked(), 3);
  rig.step(.1, 10);
  EXPECT_THAT(
      read(),
      HasSubstr("You got: |" +
                KEquipSystem::shareKEquipSystem()->getEquipInfoFromListByEquipSerialNum(130015)->getEquipName()));
}
