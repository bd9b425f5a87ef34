// The player signs up for the war, and the answer is lost.
#include "player/lost_answers.h"
#include "war/manager.h"

TEST_P(LostAnswers, OfTheWar) {
  ASSERT_TRUE(upToDate());
  server->control("clock day 2 10:00 +0800");
  const auto war = UMultiSWarManager::shareMultiSWarManager;
  showsWhatIsTrue({{"he signs up", [=] { war()->request431(); }}},
                  [=] { return eng::fmt("war %d", war()->getPlayerState()); });
}
