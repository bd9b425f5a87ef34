// What the tower gives and sells, with its answer lost.
#include "player/lost_answers.h"
#include "tower/run.h"

// Sets up a run where rewards, the blessing shop and, later, a fallen battle are due, then gives
// showsWhatIsTrue four named steps to try with a lost answer. ask() only builds a step; nothing is
// sent until that step is called.
TEST_P(LostAnswers, OfTheTower) {
  const auto run = eng::make<ZPushTowerDataModel>();
  const auto ask = [=](ZPushTowerDataModel::Question question, const Fields& fields = {}) {
    return [=] { run->ask(question, fields, false, {}); };
  };
  ASSERT_TRUE(upToDate());
  server->control("set diamonds 500");
  server->control("set tower-star-floor 45");
  server->control("set tower-rewards 5; 10");
  server->control("set today-tower-shop 1");
  server->control("set today-tower-blessing 1");
  showsWhatIsTrue({{"rewards are taken", ask(ZPushTowerDataModel::Rewards, {0})},
                   {"a bonus is bought", ask(ZPushTowerDataModel::Purchase, {2})},
                   {"he jumps", ask(ZPushTowerDataModel::Rewards, {20})},
                   {"heroes are revived", [=, this] {
                      // Set inside the step, so that the three before it still meet the run
                      // without a battle.
                      server->control("set today-tower-battle 0; floor-1; 500");
                      ask(ZPushTowerDataModel::Revival)();
                    }}});
}
