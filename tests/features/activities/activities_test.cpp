// Answers that are late, cut, refused or come twice.
#include "activities/prize_show.h"
#include "activities/raffle.h"
#include "activities/wishes.h"
#include "data/texts.h"
#include "navigation/main_scene.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/coins.h"
#include "player/user.h"

#include <deque>

namespace {

// A main scene whose requests are answered at once from queues that the test fills, one queue for
// each command number.
struct Activities : MainScene {
  Activities() {
    // The command is noted before it is answered, so asks also counts what is lost. With no answer
    // waiting, the caller gets true, which means failure, and its own request back.
    YNetManager::hooks.line = [this](int command, const Fields& request, const auto& answered) {
      asked.push_back(command);
      if (auto& waiting = answers[command]; !waiting.empty()) {
        // The answer is copied and taken off the queue before the callback runs, since that may
        // send the same command again.
        const Fields answer = waiting.front();
        waiting.pop_front();
        answered(false, answer);
      } else answered(true, request);
    };
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(30);
  }
  // The hook is static and holds this, so it must not outlast the fixture.
  ~Activities() override { YNetManager::hooks.line = {}; }
  long asks(int command) const { return std::ranges::count(asked, command); }
  void wait(double seconds) {
    // Short steps let timers and animations run one after another; rounding can add one step more
    // than the division suggests.
    for (; seconds > 0; seconds -= .1) rig.step(.1);
  }

  std::map<int, std::deque<Fields>> answers;
  std::vector<int> asked;
};

TEST_F(Activities, ACardIsTurnedOnceAndItsWindowCanAlwaysBeLeft) {
  auto* coins = KCoinSystem::shareKCoinSystem();
  KUserInformationModel::shareKUserInformationModel()->setIsLoginRewards(1);
  main->addLayer(screen("WDailyLogRewardLayer"));
  wait(1);
  const auto before = coins->getCoin();
  rig.key(eng::Key::Back);
  wait(1);
  EXPECT_TRUE(rig.shown("card_hero/card_back")) << "he is to choose first, and the guide waits for it";
  // After its code 0 the second answer has two groups of four fields and half of a third. The
  // first group brings the 5001 coins that are checked below.
  answers[26] = {{1}, {0, 1, 0, 1, 5001, 2, 0, 1, 51, 3, 0}}; // refused; then two cards, and one that was cut off
  rig.tap("card_hero/card_back");
  wait(1);
  EXPECT_TRUE(rig.shown("cell_next"));
  rig.tap("OK");
  wait(1);
  // The refusal leaves the card closed, so it can be tapped again. Of these two taps just one may
  // ask, which makes two requests in all.
  rig.tap("card_hero/card_back");
  rig.tap("card_hero/card_back");
  wait(1);
  EXPECT_EQ(asks(26), 2);
  EXPECT_TRUE(rig.shown("reward_jin5"));
  wait(3);
  EXPECT_EQ(coins->getCoin(), before + 5001);
  rig.tap("cell_next");
  wait(1);
  EXPECT_FALSE(rig.shown("cell_next"));
  EXPECT_EQ(KUserInformationModel::shareKUserInformationModel()->getIsLoginRewards(), 0);
}

TEST_F(Activities, TheBackKeyLeadsThroughAPrizeAsATapDoes) {
  int closed = 0;
  main->addLayer(screen("KWelfareLayer"));
  auto* hub = main->getShowLayer(0);
  put(hub, eng::make<JShowAward>(eng::make<YDropNode>(DropCoin, 0, 1, 300), eng::Call<void()>([&] { closed++; })),
      {.at = hub->middle()});
  wait(.5);
  EXPECT_FALSE(rig.shown("x300"));
  // The first Back uncovers the prize without calling closed, the second one closes it. Neither
  // may fall through to the window below, which has to remain.
  rig.key(eng::Key::Back);
  wait(.5);
  EXPECT_TRUE(rig.shown("x300"));
  EXPECT_EQ(closed, 0);
  rig.key(eng::Key::Back);
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(main->getShowLayer(0), hub);
}

TEST_F(Activities, TheRaffleTellsWhatIsFree) {
  auto* raffle = JCarnivalSystem::shareJCarnivalSystem();
  const auto news = [] { return newsOf("KWelfareLayer", "raffle"); };
  // One field less than the answer that follows; such a piece must not change the news.
  raffle->protocolCallback365(false, {0, 100});
  EXPECT_EQ(news(), 0) << "cut off";
  raffle->protocolCallback365(false, {0, 0, 100});
  EXPECT_EQ(news(), 1);

  JCarnivalSystem::Drawn drawn;
  const auto draw = [&] {
    raffle->requestLuckDraw(LuckyDraw, [&](const JCarnivalSystem::Drawn& result) { drawn = result; });
  };
  const auto before = KCoinSystem::shareKCoinSystem()->getCoin();
  // The first draw brings 700 coins, the second is refused with code 1, and the third finds the
  // queue empty and fails. Answers come within the call, so drawn can be read right after draw.
  answers[366] = {{0, 3600, 50, 1, 1, 0, 1, 700}, {1}};
  draw();
  EXPECT_EQ(drawn.prizes.size(), 1u);
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), before + 700);
  EXPECT_EQ(news(), 0);
  // A refusal makes the raffle ask for its state once more.
  const long asked365 = asks(365);
  draw();
  EXPECT_EQ(drawn.code, 1);
  EXPECT_EQ(asks(365), asked365 + 1) << "the clocks differ";
  draw();
  EXPECT_EQ(drawn.code, Fields::failed);
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), before + 700);
}

TEST_F(Activities, ThePrayerOfTheDayWaitsForWhoeverGrowsOldEnoughOrLetsHisWishEnd) {
  const auto news = [] { return newsOf("KWelfareLayer", "wishes"); };
  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  auto* wishes = WPrayDesireConnectServer::shareWPrayDesireConnectServer();
  const int opening = WPrayDesireConnectServer::opensAt();
  levels->setLevel(opening - 1);
  // These are used in order: by the level that passes the opening, then by the two requests made
  // by hand. The jump starts one level too low and skips the opening level itself, and a further
  // level must not ask again.
  answers[96] = {{0, 1, 0, 0, 0, "", 0, 0}, {1}, {2, 1}};
  const long before = asks(96);
  levels->setLevel(opening + 1); // two levels at once
  levels->setLevel(opening + 2);
  EXPECT_EQ(asks(96), before + 1);
  EXPECT_EQ(news(), 1);
  wishes->requestPrayDesireInfo({});
  EXPECT_EQ(news(), 0) << "closed";
  wishes->requestPrayDesireInfo({});
  EXPECT_EQ(news(), 1) << "ended";
}

TEST_F(Activities, AWishIsShownAsTheServerKnowsIt) {
  // The same answer waits three times, so that the page may ask more than once while it opens.
  answers[96] = {{0, 1, 2, 1, 5, "130014", 8, 5}, {0, 1, 2, 1, 5, "130014", 8, 5}, {0, 1, 2, 1, 5, "130014", 8, 5}};
  main->addLayer(screen("KWelfareLayer", 3));
  wait(1);
  EXPECT_TRUE(rig.shown("/5") && rig.shown("Thunder Hammer") && rig.shown("btn_title_cancel_praydesire"));
  // Assigning drops whatever is left of the old answers. The refused prayer must lead to this
  // newer state, after which the news is gone and a second tap sends nothing.
  answers[96] = {{0, 0, 3, 1, 5, "130014", 7, 5}};
  answers[98] = {{3}}; // this one was too late
  rig.tap("btn_title_praydesire");
  wait(1);
  EXPECT_TRUE(rig.shown(words("W-050")));
  EXPECT_EQ(newsOf("KWelfareLayer", "wishes"), 0);
  rig.tap("OK");
  wait(1);
  rig.tap("btn_title_praydesire");
  EXPECT_EQ(asks(98), 1) << "not again today";
}

} // namespace
