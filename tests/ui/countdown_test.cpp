#include "ui/countdown.h"

#include "player/game.h"

using Countdowns = Game;

TEST_F(Countdowns, AskUntilAnAnswerBringsMoreTime) {
  int64_t shown = -1;
  int asked = 0;
  auto* left = put(rig.scene(), eng::make<Countdown>([&](int64_t seconds) { shown = seconds; }, [&] { asked++; }));
  left->set(3);
  EXPECT_EQ(shown, 3);
  wait(2);
  EXPECT_EQ(shown * 10 + asked, 10);
  wait(2);
  EXPECT_EQ(shown * 10 + asked, 1);
  wait(10);
  EXPECT_EQ(asked, 1);
  wait(6); // no answer
  EXPECT_EQ(asked, 2);
  left->set(0); // nothing new: no flood of questions
  wait(10);
  EXPECT_EQ(asked, 2);
  left->set(100);
  wait(20);
  EXPECT_EQ(shown * 10 + asked, 802);
}

TEST_F(Countdowns, TimeInWords) {
  const std::vector<TimeText> rows = {{86400, "%d days", {86400}}, {60, "%d:%02d:%02d", {3600, 60, 1}}, {0, "soon"}};
  EXPECT_EQ(timeText(3 * 86400 + 5, rows), "3 days");
  EXPECT_EQ(timeText(3725, rows), "1:02:05");
  EXPECT_EQ(timeText(59, rows), "soon");
  EXPECT_EQ(timeText(-1, rows), "");
}
