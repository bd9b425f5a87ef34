// The world boss, whom everybody fights together.
#include "shell/server/client.h"

#include "shell/server/clock.h"

using testing::ElementsAre;

namespace {

// The enumerators are positions in an answer's fields. Code is the first field, "0" when a request
// was accepted. Open is read from the answers to 161 and 162, while Position, Health and CoolDown
// are read here from 162 alone.
enum Event { Code, Open, Players, Stage, Position, Health, CoolDown };

// Builds the fields of request 164. Only the last one varies: "0" asks for a free battle, while
// "1" and "2" are accepted even during the waiting time as long as the diamonds last.
Fields battle(const std::string& revival = "0") {
  return {"400001", "4", "card-2009331", "card-2005331", "card-2001331", "card-1006113", "0", "0", "0",
          "0",      "1", revival};
}

struct WorldBossTest : ServerTest {
  server::Server server{settings};
  Client client{server.gamePort()};
  WorldBossTest() {
    client.ask(1, login("somebody"));
    client.answer(2, {"Somebody"});
    goToBeginning();
  }
  // Of an event, wherever the clock stands.
  void goToBeginning() {
    // Each round moves the clock by the seconds told in field 2. If the event is open, that leads
    // to its end, and the next round, now told "0", moves on to the following beginning. If it is
    // closed, one round is enough.
    while (true) {
      const Fields told = client.answer(161);
      server.control("clock +" + told[2]);
      // The answer was taken before the clock moved, so "0" here means that the event has just
      // begun.
      if (told[Open] == "0") return;
    }
  }
  double health() { return std::stod(client.answer(162)[Health]); }
};

} // namespace

TEST_F(WorldBossTest, ComesAndGoesByTheCalendar) {
  const Fields told = client.answer(161);
  EXPECT_EQ(told[Open], "1");
  // The margin of 5 allows for seconds that pass between setting the clock and asking.
  EXPECT_NEAR(std::stoi(told[2]), 1800, 5);
  EXPECT_THAT(client.answer(164, battle())[Code], "0");
  server.control("clock +1800");
  EXPECT_EQ(client.answer(162)[Open], "0");
  EXPECT_THAT(client.answer(164, battle()), ElementsAre("2")) << "he has gone";
}

TEST_F(WorldBossTest, FallsToTheBlowsOfManyPeople) {
  // The player has not struck yet, so whatever health is lost in these two minutes was taken by
  // others.
  const double before = health();
  server.control("clock +120");
  EXPECT_LT(health(), before);
  server.control("clock +900");
  EXPECT_GE(std::stoi(client.answer(162)[Position]), 2);

  Fields ranking = client.answer(163);
  // The ranking has three leading fields, the last of them the number of killers, and then rows of
  // seven: first the killers, then twenty more. One killer makes 3 + 7 * 21 = 150 fields.
  const auto killers = std::size_t(std::stoi(ranking[2]));
  ASSERT_GE(killers, 1u);
  EXPECT_EQ(ranking[3], "4000001");
  EXPECT_EQ((ranking.size() - 3) / 7, killers + 20);
  // The player strikes, too, and finds himself.
  const Fields shown = client.answer(164, battle());
  ASSERT_GT(shown.size(), 6u);
  EXPECT_EQ(shown[4], "1") << "his first time with this boss";
  ranking = client.answer(163);
  EXPECT_EQ((ranking.size() - 3) / 7, killers + 21);
  // The player's row is the last one, and size - 5 is the third of its seven fields, the name.
  EXPECT_EQ(ranking[ranking.size() - 5], "Somebody");
}

TEST_F(WorldBossTest, LetsThePlayerFightAgainAfterAWhileOrForDiamonds) {
  server.control("set diamonds 75");
  EXPECT_EQ(client.answer(164, battle())[Code], "0");
  const Fields spoils = client.answer(165, {"400001", "1"});
  // Nine leading fields are followed by groups of four, so 13 fields would be one group.
  EXPECT_EQ((spoils.size() - 9) % 4, 0u);
  EXPECT_EQ(spoils[6], "1");
  EXPECT_EQ(client.answer(165, {"400001", "1"}), spoils) << "the same, and nothing more";
  EXPECT_NEAR(std::stoi(client.answer(162)[CoolDown]), 120, 3);
  // The waiting time of about 120 seconds still runs, so a free battle is refused with the single
  // field "8".
  EXPECT_THAT(client.answer(164, battle()), ElementsAre("8"));
  EXPECT_EQ(client.answer(164, battle("1"))[Code], "0");
  EXPECT_EQ(client.answer(164, battle("2"))[Code], "0");
  // Two paid battles have used up the 75 diamonds, and the third is refused with "6".
  EXPECT_THAT(client.answer(164, battle("1")), ElementsAre("6"));
  server.control("clock +121");
  EXPECT_EQ(client.answer(164, battle())[Code], "0") << "free of charge";
}

TEST_F(WorldBossTest, TellsWhoSlewHim) {
  client.answer(162);
  // With such odds a single battle fells the boss, which shows in Position going to "2".
  server.control("set odds 100000000");
  EXPECT_EQ(client.answer(164, battle())[Code], "0");
  EXPECT_EQ(client.answer(162)[Position], "2");
  const Fields spoils = client.answer(165, {"400001", "1"});
  EXPECT_EQ(spoils[3], "4000001");
  EXPECT_EQ(spoils[4], "1");
  EXPECT_GE(std::stoi(spoils[7]), 50000);
  // Diamonds are set anew before each battle, so that none is refused for want of them. With the
  // battle above that makes four, after which the event is closed although the clock has not
  // moved.
  for (int i = 0; i < 3; i++) {
    server.control("set diamonds 75");
    EXPECT_EQ(client.answer(164, battle("1"))[Code], "0");
  }
  EXPECT_EQ(client.answer(161)[Open], "0") << "no other comes";
  EXPECT_EQ(client.answer(163)[Code], "1") << "the ranking is being counted";
}

TEST_F(WorldBossTest, ReportsWhenAllIsOver) {
  client.answer(164, battle());
  client.answer(165, {"400001", "1"});
  server.control("clock +1800");
  EXPECT_EQ(client.answer(163)[Code], "1");
  server.control("clock +61");
  const Fields report = client.answer(168);
  ASSERT_EQ(report.size() % 4, 1u);
  EXPECT_EQ(report[2], "1");
  const Fields again = client.answer(168);
  ASSERT_EQ(again.size() % 4, 2u) << "nothing to take any more";
  // The first report has five leading fields, the second only two, and the groups of four behind
  // them are equal. With two groups that is 13 and 10 fields, leaving 1 and 2 when divided by 4.
  EXPECT_TRUE(std::equal(again.begin() + 2, again.end(), report.begin() + 5));
  EXPECT_EQ(client.answer(163)[Code], "0");
  goToBeginning();
  EXPECT_THAT(client.answer(168), ElementsAre("0", "0")) << "of an event without him";

  // Who is away finds a letter.
  client.answer(164, battle());
  server.control("drop");
  // 1861 is the 1800 seconds of the event and the 61 after which the report above was ready.
  server.control("clock +1861");
  Client later(server.gamePort());
  later.ask(1, login("somebody"));
  EXPECT_THAT(later.answer(22), testing::Contains("600401"));
  EXPECT_GT(later.answer(168).size(), 2u) << "and what there was";
}

TEST_F(WorldBossTest, WritesWhatABattleBroughtToWhoNeverSawItsEnd) {
  // Drops the connection and logs the same account in again. The client is held by pointer because
  // the test replaces it halfway through.
  const auto comeBack = [this] {
    server.control("drop");
    auto later = std::make_unique<Client>(server.gamePort());
    later->ask(1, login("somebody"));
    return later;
  };
  // Field 6 of the answer to 11 names the battle still to be finished, or is "0".
  const auto goesOn = [](Client& client) { return client.answer(11)[6]; };
  const Fields battleSeen = client.answer(164, battle());
  auto later = comeBack();
  EXPECT_EQ(goesOn(*later), "pve.400001");
  EXPECT_EQ(later->answer(161)[Open], "1");
  EXPECT_EQ(later->answer(164, battle()), battleSeen) << "the same boss, the same battle";
  later->answer(165, {"400001", "1"});
  EXPECT_THAT(later->answer(22), testing::Not(testing::Contains("600401")));

  server.control("set odds 100000000");
  later->answer(164, battle("1"));
  EXPECT_EQ(later->answer(162)[Position], "2") << "he watches how the first one falls";
  EXPECT_THAT(later->answer(22), testing::Not(testing::Contains("600401")));
  later = comeBack();
  EXPECT_EQ(goesOn(*later), "0");
  EXPECT_THAT(later->answer(22), testing::Not(testing::Contains("600401"))) << "he may still watch it";
  // The letter comes only once this time has passed, not at the return itself; the spoils can
  // still be asked for afterwards.
  server.control("clock +121");
  EXPECT_EQ(goesOn(*later), "0");
  EXPECT_THAT(later->answer(22), testing::Contains("600401"));
  EXPECT_EQ(later->answer(165, {"400001", "1"})[4], "1") << "if he watches it even now";
}
