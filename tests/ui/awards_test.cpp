/*
 * Checks how marked-up text is cut into labels, how award boxes follow each other on the screen,
 * and how awards reach the player's coins through the server. The text cases compare the labels
 * made by show() with the plain text and the measured size. Awards steps time and taps by hand, as
 * a box must have been open for a while before a tap closes it. Claims waits with soon(), since
 * the coins change only when the server has answered.
 */
#include "ui/awards.h"

#include "engine/io/notices.h"
#include "places.h"
#include "player/coins.h"
#include "player/play.h"
#include "ui/pictured.h"
#include "ui/rich_text.h"

#include <fstream>

using namespace eng;
using namespace testing;

TEST(RichText, IsCutIntoColouredPieces) {
  const struct {
    // A marked piece is # or @ with its text and three numbers for the colour, each closed by a
    // slash; anything less stays plain. The number is that of the last # piece, and @5 gives 0.
    // Each piece adds two labels, itself and the text after it, even if that is empty: two pieces
    // make 5.
    const char *text, *plain;
    int number = 0, labels = 1;
  } cases[] = {
      {"", ""},
      {"1/2 of a/b/c/d/", "1/2 of a/b/c/d/"},
      {"Win #50/255/200/0/ gold @today/0/255/0/!", "Win 50 gold today!", 50, 5},
      {"@5/0/0/0/", "5", 0, 3},
      {"#5/0/0/0/#-7/0/0/0/", "5-7", -7, 5},
      {"#a@b/1/2/3/", "a@b", 0, 3},
      {"me@home #1/2", "me@home #1/2"},
      {"a@b #9/1/2/", "a@b #9/1/2/"},
      {"#1/red/2/3/", "#1/red/2/3/"},
  };
  Rig rig;
  files::setPackage(places::package);
  for (auto& one : cases) {
    auto line = make<Node>();
    EXPECT_EQ(FuctionSet::show(one.text, {10, 20}, line.get(), 12, 7), one.number) << one.text;
    EXPECT_EQ(FuctionSet::getStr(one.text), one.plain);
    ASSERT_EQ(line->count(), one.labels) << one.text;
    const Node* last = line->childAt(one.labels - 1);
    EXPECT_EQ(last->tag(), 7);
    const Size size = FuctionSet::getRetSize(one.text, 12);
    // The last label must end where the measured width says, counted from the start at 10.
    EXPECT_FLOAT_EQ(last->at().x + last->size().w, 10 + size.w);
    EXPECT_GT(size.h, 0);
  }
}

struct Awards : GamePictures {
  eng::Ref<YDropNode> coins(int count) { return make<YDropNode>(DropCoin, 0, 0, count); }
  // Looks only at the topmost child of the scene and gives null when that is something else, which
  // is how the tests see that the awards are gone.
  Node* view() {
    Node* top = rig.scene()->childAt(rig.scene()->count() - 1);
    return as<LAwardAlertView>(top);
  }
  int boxes() { return view() ? view()->count() : 0; }
  void tap() { rig.tap(Vec{10, 10}); }
};

TEST_F(Awards, ComeOneAfterTheOther) {
  int over = 0;
  notices::on(rig.scene(), "awards over", [&] { over++; });
  auto* awards = LAwardAlertView::shareAwardAlertView();
  const int shade = boxes();
  for (int i = 0; i < 3; i++) awards->addAlert(coins(i), i ? "First victory" : "");
  for (int i = 0; i < 3; i++) {
    tap(); // too early
    rig.step(.05, 12);
    EXPECT_EQ(boxes(), shade + 1);
    EXPECT_EQ(over, 0);
    tap();
  }
  // The third tap closes the last box and the view with it. The notice comes once for the whole
  // row, not once for each award.
  EXPECT_FALSE(view());
  EXPECT_EQ(over, 1);

  // One that comes while another is shown is shown at once.
  LAwardAlertView::shareAwardAlertView()->addAlert(coins(1));
  rig.step(.05, 12);
  LAwardAlertView::shareAwardAlertView()->gainAlert(coins(1), "Well done! ;Hero");
  EXPECT_EQ(boxes(), shade + 2);
  rig.step(.05, 12);
  // A single tap closes both boxes.
  tap();
  EXPECT_FALSE(view());

  // A scene takes its awards along.
  LAwardAlertView::shareAwardAlertView()->addAlert(coins(1));
  stage().replace(make<Scene>());
  rig.step();
  LAwardAlertView::shareAwardAlertView()->addAlert(coins(1));
  EXPECT_TRUE(view());
}

// Claims an award; the server tells what it is.
struct Claims : Play {
  Claims()
      : Play({}, [](const std::string& folder) {
          // The reply has to be in the folder before the awards are confirmed. Its 7 is what later
          // lifts the coins from 100500 to 100507.
          std::ofstream(folder + "85 confirmed awards.txt") << "0\n1; 0; 0; 7\n";
        }) {}
  int coins() { return int(KCoinSystem::shareKCoinSystem()->getCoin()); }
};

TEST_F(Claims, BringWhatTheServerGrants) {
  rig.scene();
  ASSERT_TRUE(soon([&] { return coins() == 100000; }));
  LAwardAlertView::initWithProtocol(62);
  EXPECT_TRUE(soon([&] { return coins() == 100500; }));
  EXPECT_EQ(rig.scene()->count(), 1);

  // Pushed awards are the player's once they are confirmed, also when he has closed their box by then.
  LAwardAlertView::shareAwardAlertView()->initWithAlertList({9, 1, 0, 0, 7, 1, 0}, true);
  LAwardAlertView::cleanAll();
  // Closing the box neither grants the coins at once nor calls off the confirmation that is under
  // way.
  EXPECT_EQ(coins(), 100500);
  EXPECT_TRUE(soon([&] { return coins() == 100507; }));
  LAwardAlertView::shareAwardAlertView()->initWithAlertList({9, 1, 0}, true);
  EXPECT_EQ(rig.scene()->count(), 0);
}
