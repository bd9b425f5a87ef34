/*
 * Takes players through a month's war, from signing up to the champion, against a running server.
 * Request 431 signs up; then each fight of the early stages needs a rival, a fight and a
 * settlement in that order, 433 to 435 in the qualifiers and 443 to 445 in the group stage. From
 * the 16th on pairs meet day by day, and the clock alone moves them forward. The tests jump to a
 * day, set odds or wins by control commands and read the outcome mostly from 437 and 439. The last
 * test checks the bounds of the months by themselves.
 */
#include "shell/server/client.h"
#include "shell/server/features/war_calendar.h"

#include <algorithm>

using testing::ElementsAre;
using testing::SizeIs;

namespace {

struct WarTest : ServerTest {
  WarTest() {
    client.ask(1, login("somebody"));
    client.ask(2, {"Alba"});
  }
  // The zone is written out, so the hours hold wherever the test runs. A day that has passed means
  // the one in the next month: from the 25th, "1 10:00" leads into a new war.
  void at(const std::string& day) { server.control("clock day " + day + " +0800"); }
  // An answer without fields throws here and fails the test, instead of being read past its end.
  std::string code(int command, const Fields& fields = {}) { return client.answer(command, fields).at(0); }
  std::string state() { return client.answer(437, {"0"}).at(1); }
  // The members of a day's pairs, and how many fights each has won.
  struct Member {
    std::string id, name;
    int wins;
  };
  // Each pair has two fields of its own, then two members of 7 fields plus 16 for each entry
  // counted in the seventh; five entries make 87. The members come out in one flat list, so pair n
  // sits at 2n - 2 and 2n - 1.
  std::vector<Member> members(int day) {
    const Fields told = client.answer(439, {"0", std::to_string(day)});
    std::vector<Member> members;
    std::size_t at = 4 + std::stoul(told.at(3)); // behind those whom the player backs
    const int pairs = std::stoi(told.at(at++));
    for (int pair = 0; pair < pairs; pair++) {
      at += 2;
      for (int member = 0; member < 2; member++) {
        members.push_back({told.at(at), told.at(at + 1), std::stoi(told.at(at + 5))});
        at += 7 + 16 * std::stoul(told.at(at + 6));
      }
    }
    // Stopping exactly at the end shows that no length was misread on the way.
    EXPECT_EQ(at, told.size());
    return members;
  }
  // The server must be declared before the client, which needs its port. The same order closes the
  // client first.
  server::Server server{settings};
  Client client{server.gamePort()};
};

} // namespace

TEST_F(WarTest, LastsAMonth) {
  at("2 10:00");
  const Fields team = {"card-2009331", "card-2005331", "0", "0", "0", "3003323", "-1"};
  EXPECT_EQ(code(432, team), "2") << "he has not signed up";
  EXPECT_EQ(code(433, {"0"}), "1");
  EXPECT_EQ(code(431), "0");
  EXPECT_EQ(code(431), "1");
  EXPECT_EQ(state(), "2");
  EXPECT_EQ(code(432, {"card-2009331", "card-2009331", "0", "0", "0", "0", "-1"}), "1");
  EXPECT_EQ(code(432, team), "0");
  EXPECT_THAT(client.answer(446), ElementsAre("0", "card-2009331", "card-2005331", "0", "0", "0", "3003323", "-1"));

  // Three wins lead through the qualifiers, and three through the group stage.
  server.control("set odds 30000");
  // Counts on through both stages, 1 to 3 and then 4 to 6, because a settlement has to name its
  // fight.
  int fights = 0;
  const auto win = [&](int ask, int fight, int settle) {
    for (int left = 3; left > 0; left--) {
      const Fields rival = client.answer(ask, {"0"});
      EXPECT_THAT(Fields(rival.begin(), rival.begin() + 2), ElementsAre("0", std::to_string(left)));
      EXPECT_EQ(rival.at(2) == "0", left == 3) << "he has to wait after a fight";
      // These 300 seconds outlast the wait that follows a fight; without them the second fight
      // would come too early.
      server.control("clock +300");
      const Fields fought = client.answer(fight);
      EXPECT_EQ(fought.at(0), "0");
      EXPECT_EQ(client.answer(fight), fought) << "the answer was lost";
      EXPECT_EQ(code(settle, {std::to_string(++fights)}), "0");
      EXPECT_EQ(code(fight), "1") << "only with a rival";
    }
    EXPECT_EQ(code(ask, {"0"}), "2") << "he is through";
    EXPECT_EQ(state(), "4");
  };
  at("10 13:00");
  win(433, 434, 435);
  at("15 09:00");
  EXPECT_EQ(code(433, {"0"}), "2");
  at("15 12:00");
  win(443, 444, 445);

  // He backs his rival, and wins against him.
  at("16 10:00");
  EXPECT_EQ(state(), "3");
  const auto before = members(1);
  // Day 1 is the 16th, with 64 members in 32 pairs. Half of them go on each day, 32, 16, 8 and 4,
  // until 2 are left on day 6, the 21st.
  ASSERT_THAT(before, SizeIs(64));
  EXPECT_EQ(before[1].name, "Alba");
  EXPECT_EQ(code(436, {"0", "1", before[0].id}), "0");
  EXPECT_EQ(code(436, {"0", "1", before[1].id}), "1") << "one of each pair";
  EXPECT_EQ(code(436, {"0", "2", before[2].id}), "1") << "not before the day";
  at("16 12:10");
  EXPECT_EQ(code(436, {"0", "1", before[2].id}), "1") << "the first fight is on";
  EXPECT_EQ(code(441, {"0", "card-2009331", "0", "0", "0", "0", "0", "-1"}), "3");
  EXPECT_EQ(code(440, {"0", "1", "1", "1"}), "1") << "nobody knows its end";
  // By now the first fight of the day is over, so its record can be seen and the team changed
  // before the next one. By 17:00 the whole pairing is decided.
  at("16 12:40");
  EXPECT_EQ(code(441, {"0", "card-2009331", "0", "0", "0", "0", "0", "-1"}), "0");
  EXPECT_EQ(members(1)[1].wins, 1);
  EXPECT_EQ(code(440, {"0", "1", "1", "1"}), "0");
  at("16 17:00");
  EXPECT_EQ(members(1)[1].wins, 3);
  EXPECT_EQ(state(), "4");
  EXPECT_TRUE(std::ranges::any_of(client.answer(364), [](auto& text) { return text.ends_with("but Alba has won."); }));

  // He is beaten, as he has foreseen.
  server.control("set odds 1");
  at("17 10:00");
  EXPECT_EQ(code(436, {"0", "2", members(2)[0].id}), "0");
  at("17 17:00");
  const Fields out = client.answer(437, {"0"});
  // Field 1 is the state, 5 for one who is out. Field 3 turns to 1 once there is a champion, and
  // still says so in the next month.
  EXPECT_THAT(Fields(out.begin(), out.begin() + 4), ElementsAre("0", "5", "2", "0")) << "no champion yet";
  EXPECT_EQ(code(447, {"0"}), "0") << "he may see how he lost";
  EXPECT_EQ(std::ranges::count(client.answer(22), "600902"), 1) << "a letter with his reward";
  EXPECT_EQ(code(442, {"0"}), "0");

  at("21 17:00");
  const auto final = members(6);
  ASSERT_THAT(final, SizeIs(2));
  // Three wins decide a pair, so if the first finalist does not have them, the second is the
  // champion.
  const auto& champion = final[final[0].wins == 3 ? 0 : 1];
  EXPECT_EQ(client.answer(442, {"0"}).at(1), champion.id);
  EXPECT_EQ(std::ranges::count(client.answer(22), "600901"), 1) << "and one for his place";
  const Fields hall = client.answer(438);
  EXPECT_THAT(Fields(hall.begin(), hall.begin() + 4), ElementsAre("0", "1", "1", champion.name));

  at("25 10:00");
  EXPECT_EQ(state(), "6") << "nobody fights any more";

  // Another month, another war.
  at("1 10:00");
  EXPECT_EQ(state(), "1");
  EXPECT_EQ(client.answer(437, {"0"}).at(3), "1");
}

TEST_F(WarTest, EndsWithALostFight) {
  server.control("set odds 1");
  at("2 10:00");
  client.answer(431);
  at("10 13:00");
  client.answer(433, {"0"});
  // The only card named here is not his, so the fight can take place only if the server falls back
  // on another team.
  server.control("set war-team card-gone; 0; 0; 0; 0; 0; -1");
  EXPECT_EQ(code(434), "0") << "with his other team";
  EXPECT_EQ(code(433, {"0"}), "3");
  EXPECT_EQ(state(), "5");
  at("16 10:00");
  // He fell in the qualifiers and never stood in a pair, so there is no lost fight to show him.
  EXPECT_EQ(code(447, {"0"}), "2");
  EXPECT_EQ(state(), "5");
}

// Players first meet inhabitants, and each other only when they have won.
TEST_F(WarTest, LetsPlayersMeet) {
  Client other{server.gamePort()};
  other.ask(1, login("somebody else"));
  other.ask(2, {"Ben"});
  server.control("set odds 30000");
  at("2 10:00");
  EXPECT_EQ(code(431), "0");
  EXPECT_EQ(other.answer(431).at(0), "0");
  // Three wins in each stage put both players through without the six fights.
  server.control("set war-wins 3; 3");
  at("16 10:00");
  // They stand in pairs 1 and 2, whose winners meet on day 2. The high odds carry both of them
  // through day 1.
  const auto first = members(1);
  EXPECT_EQ(first[1].name, "Alba");
  EXPECT_EQ(first[3].name, "Ben");
  at("16 17:00");
  EXPECT_EQ(state(), "4");
  EXPECT_EQ(other.answer(437, {"0"}).at(1), "4");
  at("17 17:00");
  const auto second = members(2);
  const bool won = second[0].name == "Alba" ? second[0].wins == 3 : second[1].wins == 3;
  // Exactly one of the two may have three wins, and the states told to both players have to agree
  // with that.
  EXPECT_EQ(second[0].wins == 3, second[1].wins != 3);
  EXPECT_EQ(state(), won ? "4" : "5");
  EXPECT_EQ(other.answer(437, {"0"}).at(1), won ? "5" : "4");
  for (auto* one : {&client, &other}) EXPECT_EQ(one->answer(447, {"0"}).at(2), one == &client ? "Alba" : "Ben");
}

TEST_F(WarTest, ARivalOfTheQualifiersLeadsNoFurther) {
  at("2 10:00");
  client.answer(431);
  at("10 13:00");
  EXPECT_EQ(code(433, {"0"}), "0");
  at("15 12:00");
  // The rival asked for on the 10th was never fought, and must not serve as one of the group
  // stage.
  EXPECT_EQ(code(444), "1") << "he has won nothing";
}

// Those to whom nobody came have no record.
TEST_F(WarTest, ShowsEachFightThatWasFought) {
  at("17 09:00");
  EXPECT_EQ(code(440, {"0", "90", "1", "1"}), "1");
  const auto all = members(1);
  for (std::size_t i = 0; i < all.size(); i += 2) {
    // Wins below 0 mark a member whose fight did not take place. Pairs are numbered from 1, so
    // members 2 and 3 are pair 2.
    const bool fought = all[i].wins >= 0 && all[i + 1].wins >= 0;
    EXPECT_EQ(code(440, {"0", "1", std::to_string(i / 2 + 1), "1"}), fought ? "0" : "1");
  }
}

// Requests that no client sends.
TEST_F(WarTest, RefusesNonsense) {
  at("16 10:00");
  // No fields, too few, negative or unreadable numbers and a day after the sixth all have to be
  // answered with a refusal; an empty answer would throw in code().
  for (int command : {432, 433, 434, 435, 436, 439, 440, 441, 443, 444, 445, 447})
    for (const Fields& fields : {Fields(), Fields{"0"}, Fields{"0", "-1", "x", "99"}, Fields{"0", "7", "../world"}})
      EXPECT_NE(code(command, fields), "0") << command;
}

TEST(WarMonths, FollowTheClocksOfAnotherPlace) {
  // The months begin at midnight in +0800, eight hours ahead of UTC. There 1798732799 is the last
  // second of December 2026, and one second later January begins. February has 28 days in 2027 and
  // 29 in 2028.
  const struct {
    long long time;
    int month, days;
  } cases[] = {{1798732799, 202612, 31},
               {1798732800, 202701, 31},
               {1801411200, 202702, 28},
               {1835539200, 202803, 31},
               {1833033600, 202802, 29}};
  for (auto& [time, month, days] : cases) {
    const server::WarMonth war(time);
    EXPECT_EQ(war.number, month) << time;
    EXPECT_EQ(war.ends - war.begins, days * 86400) << time;
  }
}
