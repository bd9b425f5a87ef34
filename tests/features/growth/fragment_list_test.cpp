/*
 * Tests the list in which the player chooses fragments by kind and number, up to a limit of kinds.
 * open() passes in the last choice, and confirming stores the new one there, so each round of the
 * test goes on from what the round before has confirmed.
 */
#include "growth/fragment_choice.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "ui/alerts.h"
#include "ui/quantity_selector.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;
using testing::Pair;

struct Fragments : MainScene {
  // All of one hero, so that they stand in the order of their parts.
  static constexpr int First = 10021141, Second = 10021142, Third = 10021143, Fourth = 10021144;
  KFragmentSystem* fragments = KFragmentSystem::shareKFragmentSystem();
  FragmentList last;
  std::vector<std::pair<int, int>> chosen; // kinds and pieces

  Fragments() { receive(); }
  // Pairs of a kind and its number, out of order on purpose: the cells still run from First to
  // Fourth, so cell 1 has 7 pieces.
  void receive() { fragments->protocolCallback130(false, {0, Third, 2, First, 1, Second, 7, Fourth, 1}); }
  void open(int limit) {
    main->setLayerNoVisible(make<Layer>());
    main->pushLayerNoVisible(
        screen("KFragmentLayer",
               make<FragmentChoice>(limit, last, Call<void(const FragmentList&)>{[this](const FragmentList& list) {
                                      last = list;
                                      chosen.clear();
                                      for (auto& one : list)
                                        chosen.emplace_back(one->getFragmentSerialNum(), one->getFragmentNum());
                                    }})));
    rig.step();
  }
  void tap(float x, float y) { // in the units of the screen
    rig.tap(main->getOffPoint() + Vec{x, y});
    rig.settle();
  }
  // Cells are 67 apart, so cell 3 is tapped at 54 + 3 * 67 = 255.
  void tapCell(int cell) { tap(54 + 67 * float(cell), 239); }
  void confirm() { tap(256, 34); }
  // Null while no question is open, which is how the test sees that a single piece is taken
  // without asking.
  LSelectLayer* picker() { return as<LSelectLayer>(main->getShowLayer(0)); }
  void pick(int number) {
    picker()->setNumber(number);
    receive(); // they may come anew behind the question
    // The tap(x, y) of this fixture hides the inherited one that takes a name, so that one has to
    // be called with its class.
    MainScene::tap("btn_confirm_normal");
  }
};

TEST_F(Fragments, AreChosenByKindAndNumber) {
  open(2);
  tapCell(0); // the only piece
  EXPECT_FALSE(picker());
  tapCell(1);
  ASSERT_TRUE(picker());
  EXPECT_EQ(picker()->getMaxNumber(), 7);
  EXPECT_EQ(picker()->getNumber(), 7);
  pick(3);
  tapCell(3); // one kind too many
  confirm();
  EXPECT_THAT(chosen, ElementsAre(Pair(First, 1), Pair(Second, 3)));

  open(2);
  tapCell(0); // takes it back, which makes room
  tapCell(3);
  confirm();
  EXPECT_THAT(chosen, ElementsAre(Pair(Second, 3), Pair(Fourth, 1)));
  EXPECT_EQ(fragments->getFragmentInfoModelByFragmentSerialNum(Second)->getFragmentNum(), 7) << "owned as before";

  // Both kinds of the last choice are taken back. Confirming nothing raises an alert and does not
  // call back, so `chosen` keeps its two entries.
  open(2);
  tapCell(1);
  tapCell(3);
  confirm();
  EXPECT_EQ(GAlertView::open(), 1) << "nothing is chosen";
  EXPECT_EQ(chosen.size(), 2u);
}
