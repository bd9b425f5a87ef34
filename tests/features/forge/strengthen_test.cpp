/*
 * Tests the anvil on a hammer of level 3. Most tests press a stroke and then give the answer to
 * request 42 by hand, so that they can look at the screen before, during and after the fall of the
 * hammer. The last one lays the layer for a single attribute over the anvil and hands result codes
 * straight to its dialog.
 */
#include "data/texts.h"
#include "equipment/bag_fixture.h"
#include "forge/strengthen_attribute.h"
#include "navigation/screens.h"

using namespace eng;
using testing::HasSubstr;

struct Anvil : Equipment {
  KEquipInfoModel* hammer = add("hammer", 130013, 3);
  // The hammer is a member and so exists before this body opens the screen with it. The 10000
  // coins and 10 points are what the prices below are measured against.
  Anvil() {
    KCoinSystem::shareKCoinSystem()->setCoin(10000);
    KUserInformationModel::shareKUserInformationModel()->setFusionPoints(10);
    open(screen("KEquipFusion", list({0, hammer})));
  }
  // A failed ASSERT_TRUE returns from strike() alone, and the calling test goes on.
  void strike() {
    ASSERT_TRUE(press("btn_stren.png"));
    ASSERT_TRUE(press("stren_random_words_max.png"));
  }
  // The level before and after, and the lucky strokes.
  static Fields risen(int from, int to, int lucky = 0) { return {0, "hammer", from, to, 0, 480, 0, lucky, 0, 0}; }
};

TEST_F(Anvil, TellsWhyThePieceDidNotRise) {
  // The last case has the code of success but no gain, 3 to 3, and must be told to the player like
  // a refusal.
  const struct {
    Fields answer;
    const char* told;
  } cases[] = {{{1}, "B-015"}, {{2}, "B-587"}, {{3}, "B-588"},        {{4}, "B-589"},
               {{5}, "B-590"}, {{6}, "B-591"}, {risen(3, 3), "K-013"}};
  for (auto& [reason, told] : cases) {
    strike();
    answer(42, reason);
    rig.settle();
    EXPECT_THAT(read(), HasSubstr(words(told)));
    tap("OK");
    EXPECT_EQ(GAlertView::open(), 0) << told;
  }
  // An empty answer, a bare code, an unknown code and a different piece: none may raise an alert
  // or leave the screen blocked.
  for (auto& cut : {Fields{}, Fields{0}, Fields{-1}, Fields{0, "another"}}) {
    strike();
    answer(42, cut);
    rig.settle();
    EXPECT_EQ(GAlertView::open(), 0);
    EXPECT_FALSE(LNoClickLayer::getIsExist());
  }
}

TEST_F(Anvil, TheHammerFallsOnceForEachAnswerThatIsAwaited) {
  EXPECT_EQ(waiting(42), 0);
  strike();
  answer(42, risen(3, 4));
  // The piece itself is at level 4 before the effect has ended, so the label has to hold back the
  // new level on its own.
  hammer->setStrengthenLevel(4);
  push({4, 0});
  EXPECT_EQ(waiting(42), 0) << "one stroke at a time";
  EXPECT_THAT(read(), HasSubstr("Lv. 3/30")) << "until the hammer has fallen";
  EXPECT_GT(blocked(), 2);
  EXPECT_THAT(read(), HasSubstr("Lv. 4/30"));
  EXPECT_THAT(read(), HasSubstr(words("B-663", 1)));
  ASSERT_TRUE(press("btn_confirm_normal.png"));
  EXPECT_EQ(GAlertView::open(), 0);

  strike();
  answer(42, risen(4, 5));
  // Three short steps, so that the screen is replaced while the hammer is still falling.
  rig.step(.1, 3);
  main->setLayerNoVisible(make<Layer>());
  rig.settle();
  EXPECT_FALSE(LNoClickLayer::getIsExist()) << "the screen has gone";
  EXPECT_EQ(waiting(42), 0);
  EXPECT_EQ(GAlertView::open(), 0);
}

TEST_F(Anvil, NewExtraAttributesCanBeRerolledAtOnce) {
  // Confirming the same answer leaves no alert at level 1 and one at level 40. The press after the
  // loop accepts that one.
  for (int level : {1, 40}) { // the second is high enough
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(level);
    strike();
    answer(42, {0, "hammer", 9, 10, 0, 1920, 0, 0, 0, 1, 205});
    blocked();
    ASSERT_TRUE(press("btn_confirm_normal.png"));
    EXPECT_EQ(GAlertView::open(), level > 1);
  }
  ASSERT_TRUE(press("btn_confirm_normal.png"));
  rig.settle();
  EXPECT_TRUE(main->getLayer(2)) << "over the anvil";
}

TEST_F(Anvil, ThePlayerChoosesWhatHeCanPay) {
  // Hides the fixture's open() in this test.
  const auto open = [&] {
    ASSERT_TRUE(press("stren_mult_words.png"));
    ASSERT_TRUE(press("stren_perfect_words_max.png"));
  };
  // A perfect stroke from level 3 to 4 costs 4320 coins and 5 smelt points, and the next one 5040 and 5.
  open();
  // Two strokes are chosen at first: 4320 + 5040 = 9360 coins and 5 + 5 = 10 points.
  EXPECT_THAT(read(), HasSubstr("|9360|10|Lv. 5|"));
  ASSERT_TRUE(press("menu_add.png"));
  // The third stroke adds 5760 coins and 10 points, which is more than the player has of either.
  EXPECT_THAT(read(), HasSubstr("|15120|20|Lv. 6|"));
  ASSERT_TRUE(press("stren_start_words.png"));
  // What he owns, 10000 coins and 10 points, pays for 9360 and 10 but not for 15120 and 20, so the
  // question names level 5.
  EXPECT_THAT(read(), HasSubstr(words("B-662", 5)));
  tap("Cancel");
  // Three steps down from level 6 would end at 3, where the hammer already is. The choice stops at
  // 4, one stroke.
  for (int i = 0; i < 3; i++) ASSERT_TRUE(press("menu_reduce.png"));
  EXPECT_THAT(read(), HasSubstr("Lv. 4|"));
  ASSERT_TRUE(press("btn_cancel_normal.png"));

  KUserInformationModel::shareKUserInformationModel()->setFusionPoints(0);
  open();
  ASSERT_TRUE(press("stren_start_words.png"));
  EXPECT_THAT(read(), HasSubstr(words("B-649")));
  tap("OK");
  ASSERT_TRUE(press("btn_cancel_normal.png"));

  ASSERT_TRUE(press("btn_stren.png"));
  ASSERT_TRUE(press("stren_crit_words_max.png"));
  EXPECT_THAT(read(), HasSubstr(words("B-649")));
  tap("OK");
  ASSERT_TRUE(press("btn_cancel_normal.png"));

  // The label "Lv. 3/30" has 30 as its upper end, so here even a plain stroke is refused.
  hammer->setStrengthenLevel(30);
  ASSERT_TRUE(press("stren_mult_words.png"));
  ASSERT_TRUE(press("stren_random_words_max.png"));
  ASSERT_TRUE(press("stren_start_words.png"));
  EXPECT_THAT(read(), HasSubstr(words("B-579")));
}

TEST_F(Anvil, OneAttributeRisesByItself) {
  bool left = false;
  auto attribute = make<KStrengthenDetailLayer>(hammer, StrengthTrack, [&] { left = true; });
  overlayScreen(attribute);
  rig.settle();
  const auto refused = [&](int points, int coins) {
    KUserInformationModel::shareKUserInformationModel()->setFusionPoints(points);
    KCoinSystem::shareKCoinSystem()->setCoin(coins);
    press("btn_stren.png");
    const std::string said = read();
    tap("OK");
    return said;
  };
  // Both are too few here, and the points are told first. With 5 points the coins are next, and
  // 119 is still one short.
  EXPECT_THAT(refused(4, 119), HasSubstr(words("Z-749")));
  EXPECT_THAT(refused(5, 119), HasSubstr(words("B-015")));
  ASSERT_TRUE(press("menu_add.png"));
  EXPECT_THAT(refused(5, 120), HasSubstr(words("Z-743"))) << "a better chance costs diamonds";

  const std::pair<int, const char*> answers[] = {{1, "Z-743"}, {2, "Z-749"}, {3, "Z-750"}, {4, "B-116"},
                                                 {5, "Z-744"}, {6, "Z-751"}, {7, nullptr}, {-99, nullptr}};
  for (auto& [code, told] : answers) {
    // The weak reference turns empty once the dialog has gone. It closes after each code, with OK
    // where there is a text and by itself where there is none, so each code needs a new dialog.
    Weak<KStrengthenEquipment> dialog = put(attribute.get(), make<KStrengthenEquipment>(Call<void()>{}));
    dialog->equipStrengthenNotification(code);
    rig.settle();
    EXPECT_EQ(GAlertView::open(), told ? 1 : 0) << code;
    if (!told) {
      EXPECT_FALSE(dialog) << code;
      continue;
    }
    EXPECT_THAT(read(), HasSubstr(words(told)));
    tap("OK");
    EXPECT_FALSE(dialog) << code;
  }

  attribute->strengthenSuccess();
  EXPECT_GT(blocked(), 2);
  ASSERT_TRUE(press("info_close_left_btn.png"));
  EXPECT_TRUE(left);
}
