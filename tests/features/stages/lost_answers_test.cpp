// What the campaign costs and gives, with its answer lost.
#include "heroes/hire.h"
#include "heroes/stage_progress.h"
#include "player/lost_answers.h"
#include "stages/purchases.h"

TEST_P(LostAnswers, OfStages) {
  constexpr int normal = 100101, elite = 200101;
  const auto heroes = [] { return HeroesForHire::shareHeroesForHire(); };
  const auto standing = [&] {
    if (heroes()->getOffers().empty()) heroes()->askEmployHero();
    EXPECT_TRUE(soon([&] { return !net->awaits(); }));
    auto* progress = StageProgress::shareStageProgress();
    const auto luck = progress->getLuck(normal);
    std::string all = eng::fmt("stages %d %d, luck %d for %d, tries %d\n", progress->getCurrPlainProgressID(),
                               progress->getCurrPickProgressID(), luck.value, luck.serial,
                               ZTollGateSystem::getInstance()->todayDemainderTimes(elite));
    for (auto& offer : heroes()->getOffers()) all += eng::fmt("hero of %d\n", offer->getUID());
    return all;
  };
  ASSERT_TRUE(upToDate());
  server->control("set today-attempts 200101; 1");
  const auto sweep = [this](int stage, int count) {
    return [=, this] { net->sendDataAndTestTimeout(58, {stage, count, 1}); };
  };
  showsWhatIsTrue(
      {{"sweeps", sweep(normal, 3)},
       {"the last free try at an elite stage", sweep(elite, 1)},
       {"one that is bought", sweep(elite, 1)},
       {"a prize to hope for", [] { StageProgress::shareStageProgress()->sendSelectLuckyObject(normal, 5, 130035); }},
       {"other heroes for hire", [&] { heroes()->reLoadEmployHero(); }}},
      standing);
}
