// What the lotteries give and take, with its answer lost.
#include "lottery/system.h"
#include "player/lost_answers.h"

TEST_P(LostAnswers, OfTheLotteries) {
  ASSERT_TRUE(upToDate());
  // Held in a local, so that it stays in force until the test ends.
  const systems::Hook list(systems::Load::Screens, [] { lotteries()->refreshTaskList(); }); // as an open one does
  lotteries()->refreshTaskList();
  // Looks lottery 1 up at each call instead of keeping its pointer, and gives an empty text while
  // the list lacks it.
  const auto luck = [] {
    const auto* lottery = lotteries()->find(1);
    return lottery ? eng::fmt("luck %d, lucky hero %d", lottery->luck, lottery->luckyHero) : "";
  };
  // Four steps pass an empty callback and the fifth asks the net directly, so no step waits for
  // its own answer.
  showsWhatIsTrue({{"a hero is drawn", [] { lotteries()->sendLottery(1, {}); }},
                   {"ten heroes are drawn", [] { lotteries()->sendLottery(2, {}); }},
                   {"a board is dealt", [] { lotteries()->refreshEquipLottery(3, {}); }},
                   {"a card of it is drawn", [] { lotteries()->drawEquipLottery(3, {}); }},
                   {"others are offered as lucky heroes", [this] { net->ask(231, {1}, {}); }}},
                  luck);
}
