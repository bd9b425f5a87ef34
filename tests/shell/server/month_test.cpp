// Two players who live among all others, and what has become of everything a month later.
#include "shell/server/client.h"

#include <ctime>
#include <set>

namespace {

// Logs in, takes the name and only then asks for the id. The account follows from the name, so a
// second Player with the same name comes back as the same person.
struct Player : Client {
  Player(const server::Server& server, const std::string& name) : Client(server.gamePort()) {
    ask(1, login(name + "-account"));
    answer(2, {name});
    id = answer(45, {"0"}).at(1);
  }
  // Of those whom a list tells of, from the given field on.
  Fields people(int command, const Fields& request, std::size_t first, std::size_t width) {
    const Fields told = answer(command, request);
    Fields ids;
    for (std::size_t at = first; at < told.size(); at += width) ids.push_back(told[at]);
    return ids;
  }
  // Rows start at field 4 and hold the id third, hence 6.
  Fields ladder() { return people(242, {"0"}, 6, 9); }
  Fields tower() { return people(191, {}, 3, 7); }
  std::string id;
};

struct Month : ServerTest {
  // Names the day of the month and the hour in a fixed zone, so the zone of the machine does not
  // matter.
  void at(const std::string& moment) { server.control("clock day " + moment + " +0800"); }
  // Declared before the players, who connect to it while they are built.
  server::Server server{settings};
  Player ann{server, "Annis"}, ben{server, "Bennet"};
};

const Fields team = {"card-2009331", "card-2005331", "card-2001331", "card-1006113", "0"};
// Takes its first list by value and adds to that copy, so the shared team stays as it is.
Fields with(Fields first, const Fields& more) {
  first.insert(first.end(), more.begin(), more.end());
  return first;
}

} // namespace

TEST_F(Month, PlayersMeetTheSamePeopleAndEachOther) {
  const Fields ladder = ann.ladder();
  EXPECT_EQ(ben.ladder(), ladder);
  // Both are in the one list, so they compete with each other and not each in a world of his own.
  EXPECT_THAT(ladder, testing::IsSupersetOf({ann.id, ben.id}));
  EXPECT_EQ(ben.tower(), ann.tower());
  EXPECT_EQ(ben.answer(209, {ann.id}).at(2), "Annis");

  // Who stands at the top leads a guild, has a bottle to be robbed, and can be asked to be a friend.
  const std::string best = ladder.at(0), name = ann.answer(209, {best}).at(2);
  const auto guilds = ann.people(382, {"1"}, 1, 7);
  // Members follow eight leading fields in rows of eight: id, name, and "1" for the leader. The
  // guild that the best of the ladder leads has to be among those of the first list.
  EXPECT_TRUE(std::ranges::any_of(guilds, [&](auto& guild) {
    const Fields told = ann.answer(394, {guild});
    for (std::size_t at = 8; at + 8 <= told.size(); at += 8)
      if (told[at] == best && told[at + 1] == name && told[at + 2] == "1") return true;
    return false;
  })) << name;
  EXPECT_EQ(ann.answer(419, {best}).at(0), "0");
  EXPECT_THAT(ann.answer(77, {best}), testing::Contains(name));
}

TEST_F(Month, BringsAllThatIsDue) {
  at("2 10:00");
  // Fights should be won, as what is due later depends on them.
  server.control("set odds 3000");
  ann.answer(431); // into the war
  ann.answer(381, {"Night Owls", "We sleep late."});
  ann.answer(423, {ann.answer(386).at(6)});
  EXPECT_EQ(ann.answer(422, with(team, {"0", "0"})).at(0), "0");
  // The fight needs two fields of this answer to name its rival, so it has to be asked for first.
  const Fields rivals = ann.answer(208, {"2"});
  EXPECT_EQ(ann.answer(211, with({rivals[1], rivals[7], "1"}, with(team, {"0", "0", "0", "123"}))).at(0), "0");
  ann.answer(192, {"1"});
  EXPECT_EQ(ann.answer(184, with(team, Fields(8, "0"))).at(0), "0");
  ann.answer(185, {"0"});
  EXPECT_EQ(ann.answer(180).at(1), "1") << "floor of the tower";
  const Fields boss = ann.answer(161);
  // Before the boss appears, the third field tells how many seconds are left, and the clock moves
  // there.
  if (boss[1] == "0") server.control("clock +" + boss[2]);
  EXPECT_EQ(ann.answer(164, with({"400001", "4"}, with(team, {"0", "0", "0", "1", "0"}))).at(0), "0");
  const Fields before = ann.ladder();
  // Cuts the lines, so nobody is connected while the month passes. The old client is of no use
  // after this.
  server.control("drop");

  // 31 days of 86400 seconds.
  server.control("clock +2678400");
  Player later(server, "Annis");
  const Fields letters = later.answer(22);
  for (auto letter : {"600301", "600311", "600401", "600901"})
    EXPECT_THAT(letters, testing::Contains(letter)) << "seasons of the ladder and the arena, the boss, the war";
  const std::string report = "6";
  EXPECT_THAT(later.people(384, {"0"}, 1, 13), testing::Contains(report)) << "of the guild's war";
  EXPECT_EQ(later.answer(180).at(1), "0") << "a new run in the tower";
  EXPECT_EQ(later.answer(438).at(1), "1") << "the war has a champion";
  EXPECT_EQ(later.answer(206).at(3), "1") << "a new season in the arena";
  EXPECT_NE(later.ladder(), before);
}

TEST_F(Month, ManyCanPassBeforeSomebodyLooks) {
  at("1 10:00");
  server.control("drop");
  // Ninety days in one step without a player, so the server has to catch up with several wars when
  // the next one asks.
  server.control("clock +7776000");
  Player later(server, "Annis");
  const Fields champions = later.answer(438);
  EXPECT_GE(std::stoi(champions.at(1)), 2) << "of the war";
  // Asking again must not hold the wars a second time or choose others.
  EXPECT_EQ(later.answer(438), champions);
}

// Of the process itself, as other programs may take their share of the time. 5 ms are the aim; tests are built without
// optimization, and take twice as long.
TEST_F(Month, AnswersCostLittle) {
  at("17 19:00");
  // The map sorts by command, so they run from 45 up to 439, whatever the order here.
  for (const auto& [command, request] : std::map<int, Fields>{{207, {}},
                                                              {208, {"1"}},
                                                              {241, {}},
                                                              {242, {"0"}},
                                                              {382, {"1"}},
                                                              {386, {}},
                                                              {388, {}},
                                                              {191, {}},
                                                              {163, {}},
                                                              {437, {"0"}},
                                                              {438, {}},
                                                              {439, {"0", "1"}},
                                                              {45, {"0"}}}) {
    // Disturbances only add time, so the least of five rounds comes nearest to the true cost. One
    // slow round does no harm.
    double least = 1000;
    for (int i = 0; i < 5; i++) {
      // Moves on a second, so that the five rounds do not ask at the same moment.
      server.control("clock +1");
      const std::clock_t start = std::clock();
      ann.answer(command, request);
      // Processor time of the whole process in milliseconds, with the server's threads and this
      // client. At a million ticks a second, 7500 ticks are 7.5 ms.
      least = std::min(least, double(std::clock() - start) * 1000 / CLOCKS_PER_SEC);
    }
    EXPECT_LT(least, 10) << command;
  }
}
