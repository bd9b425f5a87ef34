// Seasons of the arena: rivals, fights, and what the end brings.
#include "shell/server/client.h"

using testing::ElementsAre;

namespace {

// The server is declared before the client, which needs its port; members are built in this order
// and destroyed in reverse, so the client goes first.
struct ArenaTest : ServerTest {
  server::Server server{settings};
  Client client{server.gamePort()};
  ArenaTest() {
    client.ask(1, login("somebody"));
    client.answer(2, {"Rosalind"});
    server.control("set energy 100; 100");
  }
  static Fields rivalsOf(const Fields& answer) {
    Fields ids;
    // Seven fields lead the answer, then each rival takes nine, with the id first. Five rivals
    // make 52 fields, with ids at 7, 16, 25, 34 and 43; a group that is cut short is left out.
    for (std::size_t at = 7; at + 9 <= answer.size(); at += 9) ids.push_back(answer[at]);
    return ids;
  }
  // Fills the heroes up to six places with "0", so that a request has twelve fields however few of
  // them fight.
  Fields begin(const std::string& type, const std::string& rival, Fields heroes) {
    heroes.resize(6, "0");
    Fields request = {type, rival, "1"};
    request.insert(request.end(), heroes.begin(), heroes.end());
    request.insert(request.end(), {"0", "0", "0"});
    return client.answer(211, request);
  }
  enum { Kills = 5 };
  // With the strength that the order "odds" gives.
  Fields fight(int odds) {
    // The odds stay as they are set, so they also hold for fights that a test begins later without
    // this method.
    server.control("set odds " + std::to_string(odds));
    const Fields offer = client.answer(208, {"2"});
    return begin(offer.at(1), rivalsOf(offer).at(0), {"card-2009331", "card-2005331"});
  }
  // Asks anew each time, so it shows the state after the latest request. Text that is no number
  // counts as 0, but an answer that is too short throws.
  long long standing(int field) { return std::atoll(client.answer(206).at(std::size_t(field)).c_str()); }
  enum { Rank = 1, Score, Qualifies, Joined, Left };
  std::vector<std::string> letters() {
    std::vector<std::string> ids;
    // Looks through all fields of the list of letters instead of taking it apart, and keeps only
    // the two ids that the tests await, in the order of the list.
    for (auto& field : client.answer(22))
      if (field == "600311" || field == "600312") ids.push_back(field);
    return ids;
  }
};

} // namespace

TEST_F(ArenaTest, ASeasonIsJoinedByAVictory) {
  EXPECT_EQ(standing(Qualifies), 1);
  EXPECT_EQ(fight(1).at(Kills), "0");
  EXPECT_EQ(standing(Joined), 0) << "he has lost";
  EXPECT_EQ(fight(3000).at(Kills), "1");
  EXPECT_EQ(standing(Joined), 1);
  EXPECT_GE(standing(Score), 10);
  EXPECT_GT(standing(Rank), 0);
  const Fields result = client.answer(212);
  EXPECT_GE(std::stoi(result.at(1)) + std::stoi(result.at(2)), 10);
  EXPECT_NE(client.answer(172, {"301711", "1"}).at(0), "1") << "a task of the day, also for who leads on the ladder";
}

TEST_F(ArenaTest, RefusesWhatCannotBe) {
  const Fields offer = client.answer(208, {"0"});
  EXPECT_EQ(rivalsOf(offer).size(), 5u);
  EXPECT_EQ(client.answer(208, {"0"}), offer) << "others are not for nothing";
  // Counts up until the number is none of the five offered, as a fixed id might be among them by
  // chance.
  int other = 900001;
  while (std::ranges::count(rivalsOf(offer), std::to_string(other))) other++;
  EXPECT_THAT(begin(offer.at(1), std::to_string(other), {"card-2009331"}), ElementsAre("2")) << "he is not offered";
  EXPECT_THAT(begin("9", "0", {"card-2009331"}), ElementsAre("2"));
  EXPECT_THAT(begin(offer.at(1), rivalsOf(offer)[0], {"card-2009331", "card-2009331"}), ElementsAre("5"));
  server.control("set level 9");
  EXPECT_THAT(begin(offer.at(1), rivalsOf(offer)[0], {"card-2009331"}), ElementsAre("2")) << "it is not open to him";
  server.control("set level 60");
  // One less than the five that a fight takes in the next test.
  server.control("set energy 4; 20");
  EXPECT_THAT(begin(offer.at(1), rivalsOf(offer)[0], {"card-2009331"}), ElementsAre("2"));
}

TEST_F(ArenaTest, TellsOfAFightAgainUntilItIsSettled) {
  // Just before midnight, so that the request is repeated on another day and after another login.
  server.control("clock 23:59");
  server.control("set odds 3000");
  const std::string rival = rivalsOf(client.answer(208, {"0"})).at(0);
  Fields fought = begin("3", rival, {"card-2009331"});
  // The cost is compared and then replaced by "0", because the repeated answer has to be the same
  // but for this field: the energy is not taken twice.
  EXPECT_EQ(std::exchange(fought.at(4), "0"), "5") << "what it costs";
  const int score = int(standing(Score));
  server.control("clock 00:01");
  client.answer(1, login("somebody"));
  EXPECT_EQ(begin("3", rival, {"card-2009331"}), fought) << "the answer was lost with the line";
  EXPECT_EQ(standing(Score), score);
  // This settles the fight. The same request is then a new one and is refused, while before it
  // brought the old answer again.
  client.answer(212);
  EXPECT_THAT(begin("3", rival, {"card-2009331"}), ElementsAre("2"));
}

TEST_F(ArenaTest, OthersCostMoreAndMore) {
  fight(3000);
  Fields offer = client.answer(208, {"2"});
  // Three changes of rivals are free, and the fourth is refused unless it is paid.
  for (int i = 0; i < 3; i++) {
    const Fields next = client.answer(210, {"2", "0"});
    EXPECT_NE(rivalsOf(next), rivalsOf(offer));
    offer = next;
  }
  EXPECT_THAT(client.answer(210, {"2", "0"}), ElementsAre("1"));
  server.control("set coins 2500");
  Fields paid = client.answer(210, {"2", "1"});
  // Cuts off the rivals, which differ from run to run, and leaves the seven leading fields.
  paid.resize(7);
  EXPECT_THAT(paid, ElementsAre("0", "2", "1", "2000", "0", "1", "4000"));
  EXPECT_THAT(client.answer(210, {"2", "1"}), ElementsAre("3"));
}

TEST_F(ArenaTest, ABonusCountsOnce) {
  server.control("set coins 5000");
  EXPECT_THAT(client.answer(205, {"0"}), ElementsAre("0", "0", "5000", testing::StartsWith("7001")));
  EXPECT_THAT(client.answer(205, {"0"}), ElementsAre("1"));
  server.control("set diamonds 9");
  EXPECT_THAT(client.answer(205, {"1"}), ElementsAre("2"));
  EXPECT_EQ(fight(3000).at(0), "0");
}

TEST_F(ArenaTest, PaysOnceForEachSeason) {
  fight(3000);
  for (int kills = 2; kills <= 5; kills++) EXPECT_EQ(fight(3000).at(Kills), std::to_string(kills));
  const int score = standing(Score);
  EXPECT_NE(client.answer(207).at(1), "0") << "what he would get";
  server.control("clock Sunday 21:59");
  // A minute before ten on Sunday at most 60 seconds are left, so the season ends at 22:00.
  EXPECT_LE(standing(Left), 60);
  EXPECT_THAT(letters(), testing::IsEmpty());
  server.control("clock Sunday 22:01");
  EXPECT_THAT(letters(), ElementsAre("600311", "600312"));
  EXPECT_EQ(standing(Joined), 0);
  EXPECT_EQ(standing(Score), score) << "of the last one";
  // Once both letters have been answered with "0" here, the list below no longer has them.
  EXPECT_EQ(client.answer(38, {"600311"}).at(0), "0");
  EXPECT_EQ(client.answer(38, {"600312"}).at(0), "0");

  // Away for two more.
  server.control("clock +1209600");
  // 1209600 seconds are two weeks, thus two seasons without a fight: they bring no letters and
  // leave the old score standing.
  EXPECT_THAT(letters(), testing::IsEmpty());
  EXPECT_EQ(standing(Score), score);
  fight(3000);
  EXPECT_EQ(standing(Joined), 1);
  server.control("clock Sunday 22:01");
  // A single victory brings one letter, where five had brought both.
  EXPECT_THAT(letters(), ElementsAre("600311"));
}
