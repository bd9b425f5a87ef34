// Friends, what they give each other, and what they take.
#include "shell/server/client.h"

#include "shell/server/clock.h"

using testing::ElementsAre;

namespace {

// The numbers of those whom a list tells of.
Fields idsOf(const Fields& answer, std::size_t from, std::size_t width) {
  // The first id stands at from, and width is the length of one person's record; a rest shorter
  // than a record is left out. Nine fields read from 1 by 8 give one id, and an answer of a bare
  // code gives none.
  Fields ids;
  for (std::size_t at = from; at + width <= answer.size(); at += width) ids.push_back(answer[at]);
  return ids;
}

struct FriendsTest : ServerTest {
  // The order matters: the client connects to the port of a server already running, and the
  // constructor logs in once both are there.
  server::Server server{settings};
  Client client{server.gamePort()};
  FriendsTest() { client.ask(1, login("somebody")); }
};

} // namespace

TEST_F(FriendsTest, ComeAndGo) {
  const Fields platform = idsOf(client.answer(45, {"0"}), 1, 9), first = idsOf(client.answer(71), 3, 10),
               asking = idsOf(client.answer(70), 1, 8);
  EXPECT_EQ(platform.size(), 5u) << "with the player himself";
  EXPECT_EQ(first.size(), 5u);
  ASSERT_EQ(asking.size(), 2u);

  EXPECT_THAT(client.answer(73, {asking[0], "1"}), ElementsAre("0", asking[0], "1"));
  EXPECT_THAT(client.answer(73, {asking[0], "1"}), ElementsAre("1")) << "he is one already";
  EXPECT_THAT(client.answer(73, {asking[1], "0"}), ElementsAre("0", asking[1], "0"));
  EXPECT_THAT(idsOf(client.answer(71), 3, 10), testing::Contains(asking[0]));
  EXPECT_EQ(client.answer(70).size(), 1u);

  // An unknown name in the request is passed over: the answer lists just the friend who has gone.
  EXPECT_THAT(client.answer(74, {asking[0], "nobody"}), ElementsAre("0", asking[0]));
  EXPECT_EQ(idsOf(client.answer(71), 3, 10), first);
}

TEST_F(FriendsTest, AreFoundAndAsked) {
  Client other(server.gamePort());
  other.ask(1, login("otherone"));
  other.answer(2, {"Rosalind"});
  // Part of the name in other capitals is enough, and nine fields mean one person found; an empty
  // search finds nobody.
  const Fields found = client.answer(77, {"rosaL"});
  ASSERT_EQ(found.size(), 9u);
  const std::string id = found[1];
  EXPECT_EQ(client.answer(77, {id}), found) << "by his code";
  EXPECT_EQ(client.answer(77, {""}).size(), 1u);

  EXPECT_THAT(client.answer(72, {id}), ElementsAre("0"));
  const Fields asking = idsOf(other.read(70), 1, 8); // at once
  const std::string own = asking.back();
  EXPECT_THAT(client.answer(72, {"nobody"}), ElementsAre("-1"));
  EXPECT_THAT(client.answer(72, {own}), ElementsAre("-1"));
  EXPECT_THAT(other.answer(72, {own}), ElementsAre("1")) << "both want it";
  EXPECT_THAT(idsOf(client.answer(71), 3, 10), testing::Contains(id));

  // Vigour goes from one to the other, once a day.
  EXPECT_THAT(client.answer(75, {id}), ElementsAre("0", "29", id));
  EXPECT_THAT(client.answer(75, {id}), ElementsAre("1"));
  const Fields presents = other.answer(76);
  const auto from = std::find(presents.begin(), presents.end(), own);
  ASSERT_NE(from, presents.end());
  // A present is named by its giver and its time, which stands six fields after his id.
  const std::string time = *(from + 6);
  EXPECT_THAT(other.answer(79, {own, time}), ElementsAre("3")) << "there is no room for it yet";
  // The present adds 5, from 90 to 95.
  server.control("set vigour 90; 100");
  EXPECT_THAT(other.answer(79, {own, time}), ElementsAre("0", "19", "95"));
  EXPECT_THAT(other.answer(79, {own, time}), ElementsAre("2")) << "it has gone";
}

TEST_F(FriendsTest, FillBottlesAndLoseThem) {
  const Fields platform = idsOf(client.answer(45, {"0"}), 1, 9);
  const std::string own = platform[0], rival = platform[1];
  EXPECT_THAT(client.answer(419, {own}), ElementsAre("0", own, "0"));
  server.control("clock +7200");
  EXPECT_THAT(client.answer(419, {own}), ElementsAre("0", own, "800"));
  EXPECT_THAT(client.answer(416), ElementsAre("0", "800"));
  EXPECT_THAT(client.answer(416), ElementsAre("0", "0"));

  const Fields raid = {rival, "1", "card-2009331", "card-2005331", "card-2001331", "card-1006113", "0", "0", "0", "0"};
  const auto coinsOf = [&](const std::string& id) { return std::stoi(client.answer(419, {id})[2]); };
  const auto waitForCoins = [&] {
    // Moves on by whole hours until there are 500 coins to take; the limit of 48 keeps a failure
    // from looping for ever.
    for (int hours = 0; coinsOf(rival) < 500 && hours < 48; hours++) server.control("clock +3600");
  };
  server.control("clock 22:59");
  waitForCoins();
  // The raid begins a minute before midnight and is asked for again at 00:01, so the lost answer
  // has to outlast the change of day.
  server.control("clock 23:59");
  const int coins = coinsOf(rival);
  server.control("set odds 9000");
  const auto balance = [&] { return std::stoi(client.answer(10)[8]); };
  const int before = balance();
  const Fields fought = client.answer(417, raid);
  ASSERT_EQ(fought[0], "0");
  EXPECT_EQ(balance(), before + coins / 2) << "whether or not he sees the end";
  // Half is taken, rounded down: of 501 coins 250 go and 251 stay, which the tolerance allows.
  EXPECT_NEAR(coinsOf(rival), coins / 2, 2);
  server.control("clock 00:01");
  client.answer(1, login("somebody"));
  EXPECT_EQ(client.answer(417, raid), fought) << "the answer was lost with the line";
  // Until 418 ends the raid, 417 brings back the same battle; afterwards the next day's raid is a
  // new one.
  EXPECT_THAT(client.answer(418), ElementsAre("0", rival, "1", std::to_string(coins / 2)));
  EXPECT_EQ(balance(), before + coins / 2) << "they are paid once";
  client.answer(1, login("somebody"));
  server.control("clock +86400");
  waitForCoins();
  const Fields nextDay = client.answer(417, raid);
  ASSERT_EQ(nextDay[0], "0");
  EXPECT_NE(nextDay, fought);
  server.control("set today-raids 5");
  EXPECT_EQ(client.answer(417, {own})[0], "1");
}
