/*
 * Plays the ladder over one client line to a running server: 241 tells the player's standing, 242
 * a group's list, 246 fights and 247 settles. Orders to the server set the clock and the odds, so
 * a test decides both the day and who wins. A fight names both places as the player last saw them,
 * so the tests take a list first, fight by it and compare a later list with it. The server and its
 * clock carry the state from step to step, so the order of the steps matters.
 */
#include "shell/server/client.h"

#include <algorithm>

using testing::ElementsAre;
using testing::Gt;
using testing::SizeIs;

namespace {

// Places in the answer to 241. Group has no number of its own and so becomes 13, right behind
// Honour.
enum { Qualifying = 1, GroupRank = 4, Together = 7, Rank = 10, Honour = 12, Group };
constexpr int rowWidth = 9;

struct Ladder : ServerTest {
  Ladder() {
    client.ask(1, login("somebody"));
    client.ask(2, {"Alba"});
    server.control("clock Tuesday 12:00");
  }
  struct List {
    int place, best;
    std::vector<std::string> people;
  };
  // Four fields come first, the third and fourth being the own place and the best one to attack;
  // then come rows of nine, with the place first and the id third. An answer of 22 fields has rows
  // at 4 and 13. A refusal is too short for at(), which throws and so fails the test.
  List list(const std::string& group) {
    const Fields answer = client.answer(242, {group});
    List list{std::stoi(answer.at(2)), std::stoi(answer.at(3)), {}};
    for (std::size_t at = 4; at < answer.size(); at += rowWidth) {
      EXPECT_EQ(answer[at], std::to_string(list.people.size() + 1));
      list.people.push_back(answer[at + 2]);
    }
    return list;
  }
  // The last two fields are the places the caller believes in, the rival's and his own. Tests pass
  // wrong ones on purpose.
  Fields fight(const std::string& rival, int place, int own) {
    return client.answer(246, {rival, "1", "card-2009331", "0", "0", "0", "0", "0", "0", "0", "123",
                               std::to_string(place), std::to_string(own)});
  }
  int letters() { // that tell of the end of a season
    const Fields letters = client.answer(22);
    return int(std::ranges::count(letters, "600301"));
  }
  // Must stay above the client, which asks it for its port while it is being built.
  server::Server server{settings};
  Client client{server.gamePort()};
};

} // namespace

TEST_F(Ladder, VictoriesTakeThePlaceOfTheRival) {
  // A minute before midnight, so that the 120 seconds added below lead into the next day.
  server.control("clock 23:59");
  const Fields start = client.answer(241);
  ASSERT_THAT(start, SizeIs(16));
  // Joins two strings and adds no numbers: "1" for qualifying and "0" for together.
  EXPECT_EQ(start[Qualifying] + start[Together], "10");
  const std::string group = start[Group];
  const auto before = list(group);
  ASSERT_THAT(before.place, Gt(1));
  EXPECT_EQ(start[GroupRank], std::to_string(before.place));
  const int target = before.best;
  const std::string rival = before.people[std::size_t(target - 1)];

  EXPECT_THAT(client.answer(247), ElementsAre("2")) << "nothing to settle yet";
  // Each refusal has its own code: 6 for a wrong own place, 7 for a rival who is not at the place
  // named, 8 for a place above the best allowed, 10 for an unknown rival.
  EXPECT_THAT(fight(rival, target, before.place + 1), ElementsAre("6"));
  EXPECT_THAT(fight(rival, target + 1, before.place), ElementsAre("7"));
  // With a target of 1 nobody stands above, and the index target - 2 would wrap around.
  if (target > 1) {
    EXPECT_THAT(fight(before.people[std::size_t(target - 2)], target - 1, before.place), ElementsAre("8"));
  }
  EXPECT_THAT(fight("nobody", 1, before.place), ElementsAre("10"));

  server.control("set odds 1");
  ASSERT_THAT(fight(rival, target, before.place), SizeIs(Gt(3u)));
  EXPECT_EQ(list(group).place, before.place);
  EXPECT_EQ(client.answer(247)[1], "0");
  server.control("set odds 3000");
  Fields won = fight(rival, target, before.place);
  ASSERT_THAT(won, SizeIs(Gt(3u)));
  // Takes the cost out of the kept answer, as the repeated one must be the same but for a cost of
  // 0.
  EXPECT_EQ(std::exchange(won[1], "0"), "5") << "what it costs";
  EXPECT_EQ(list(group).place, target);
  server.control("clock +120");
  client.answer(1, login("somebody"));
  // Still names the old place, which would now be refused as wrong; the server has to know the
  // fight again and repeat its answer.
  EXPECT_EQ(fight(rival, target, before.place), won) << "the answer was lost with the line";
  const auto after = list(group);
  EXPECT_EQ(after.place, target);
  // Places count from 1 and indexes from 0: a rival from place 3 was people[2] and is now
  // people[3].
  EXPECT_EQ(after.people[std::size_t(target)], rival) << "moved down";
  const Fields settled = {"0", "1", std::to_string(before.place), std::to_string(target), "0"};
  EXPECT_EQ(client.answer(247), settled);
  EXPECT_EQ(client.answer(247), settled) << "also when the answer was lost";

  server.control("clock Saturday 12:00");
  EXPECT_THAT(client.answer(241)[Together], "1");
  const auto stale = list(group);
  EXPECT_EQ(stale.best, stale.place) << "nobody to fight there any more";
  EXPECT_THAT(fight(rival, target, before.place), ElementsAre("11")) << "whatever has changed since then";
}

TEST_F(Ladder, ADefeatThatWasNotSettledIsFoughtAnew) {
  const std::string group = client.answer(241)[Group];
  // The first round fights again at once, the second after more than an hour and a new login.
  for (bool longAgo : {false, true}) {
    // Taken anew in each round, since the victory of the first one has moved the player.
    const auto before = list(group);
    const std::string rival = before.people[std::size_t(before.best - 1)];
    server.control("set odds 1");
    fight(rival, before.best, before.place);
    EXPECT_EQ(list(group).place, before.place);
    if (longAgo) {
      server.control("clock +3660");
      client.answer(1, login("somebody"));
    }
    server.control("set odds 3000");
    fight(rival, before.best, before.place);
    EXPECT_EQ(list(group).place, before.best) << longAgo;
  }
}

TEST_F(Ladder, EachSeasonPaysOnceAlsoWhileNobodyLooks) {
  const int before = letters();
  const int honour = std::stoi(client.answer(241)[Honour]);
  server.control("clock Monday 0:01");
  EXPECT_EQ(letters(), before + 1);
  EXPECT_THAT(std::stoi(client.answer(241)[Honour]), Gt(honour)) << "for the places in the group";
  server.control("clock Wednesday 12:00");
  EXPECT_EQ(letters(), before + 1);
  // Each order leads to the next Wednesday, a week on, so two seasons end without a request
  // between them: one letter from before and two more make three.
  for (int week = 0; week < 2; week++) server.control("clock Wednesday 12:00");
  EXPECT_EQ(letters(), before + 3);
  EXPECT_EQ(client.answer(241)[Qualifying], "1");
}

TEST_F(Ladder, ExchangesHonourForAllThatIsAskedForOrNothing) {
  const int honour = std::stoi(client.answer(213).at(1));
  // One unknown thing spoils the whole order, though the first could be had; an empty order gets
  // the same code.
  EXPECT_THAT(client.answer(243, {"1", "no such goods"}), ElementsAre("2"));
  EXPECT_THAT(client.answer(243), ElementsAre("2"));
  EXPECT_THAT(client.answer(243, {"1", "2"}), ElementsAre("1")) << "1000 together";
  const std::string left = std::to_string(honour - 250);
  EXPECT_THAT(client.answer(243, {"3"}), ElementsAre("0", left, "4", "1043222", "1", "1"));
  EXPECT_THAT(client.answer(213), ElementsAre("0", left));
  // Counted from the start: 250 went for the first purchase and 250 go for the chest.
  const std::string none = std::to_string(honour - 500);
  EXPECT_THAT(client.answer(243, {"43"}),
              ElementsAre("0", none, "12", "0", "1", "10", "8", "0", "1", "20", "10", "19", "1", "3"))
      << "a chest";
}

TEST_F(Ladder, ShowsWhoSomebodyIs) {
  const auto people = list(client.answer(241)[Group]).people;
  constexpr std::size_t header = 8, heroWidth = 35;
  for (auto& id : {people.front(), people.back()}) {
    const Fields person = client.answer(209, {id});
    // Without this an answer of just the header would pass below, as 0 % 35 is 0. With two heroes
    // it has 8 + 70 fields.
    ASSERT_THAT(person, SizeIs(Gt(header)));
    EXPECT_EQ(person[1], id);
    EXPECT_EQ((person.size() - header) % heroWidth, 0u);
  }
  EXPECT_THAT(client.answer(209, {"nobody"}), ElementsAre("1"));
}
