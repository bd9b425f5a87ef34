/*
 * Tests equipment and props, the first through a client and the second by calling the commands
 * directly. Equipment goes over the connection to a running server after a login. For props a
 * Player is made by hand and put into a Call, so that its values can be chosen freely and looked
 * at afterwards.
 */
#include "shell/server/client.h"
#include "shell/server/commands.h"
#include "shell/server/features/goods.h"

TEST_F(ServerTest, TellsWhatAHeroWears) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  const std::string hero = "card-2009331";
  EXPECT_EQ(client.ask(36, {hero, "2", "equip-1", "1"})[0], "0");
  // Two further messages come after the answer and are read here, before the next question.
  client.read(7);
  client.read(8);
  const Fields worn = client.ask(367, {hero, "1"});
  EXPECT_THAT(Fields(worn.begin(), worn.begin() + 4), testing::ElementsAre("0", "equip-1", "130004", hero));
  // Places 0 and 6 lie just outside the range, and an unknown hero and an empty request get the
  // same code.
  for (const Fields& request : {Fields{hero, "0"}, Fields{hero, "6"}, Fields{"nobody", "1"}, Fields{}})
    EXPECT_EQ(client.ask(367, request), Fields{"1"}) << server::formatFields(request);
}

TEST_F(ServerTest, DressesAHeroOnlyAsHeCanBeDressed) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  const std::string hero = "card-2009331"; // of level 1
  EXPECT_EQ(client.ask(36, {hero, "1", "equip-8", "1"}), Fields{"5"}) << "it is for level 5";
  EXPECT_EQ(client.ask(36, {hero, "1", "equip-7", "1", "2", "equip-7"}), Fields{"3"}) << "one sword for two places";
  EXPECT_EQ(client.ask(36, {hero, "1", "equip-7", "1", "2", "equip-1"})[0], "0");
}

TEST(Props, LetBattlesGiveMoreForAnHour) {
  server::Player player("", server::firstValues(places::answers, server::Account::Veteran));
  // Three fields for each prop: its id, its kind and a time.
  player.set("props", Fields{"scroll", "15", "0", "coin-1", "16", "0", "coin-2", "16", "0"});
  server::Player* whose = &player;
  for (std::string prop : {"scroll", "coin-1", "coin-2"}) {
    const Fields request{prop};
    server::Call call{request, whose, {}, {}, {}, {}};
    EXPECT_EQ(server::gameCommands().at(228)(call)[0], "0");
  }
  EXPECT_EQ(server::timesNow(player, "exp-buff"), 2);
  // One scroll gives an hour from now and two coins give two, so the ends lie 3600 seconds apart.
  EXPECT_EQ(player.number("coin-buff") - player.number("exp-buff"), 3600) << "the second hour follows the first";
}

TEST(Props, AreGoneOnceTheyHaveExpired) {
  // The time 1 is long past, 0 means no end, and the last one is far ahead.
  server::Player player("", {{"props", {"old", "13", "1", "lasting", "9", "0", "new", "13", "99999999999"}}});
  server::Player* whose = &player;
  const Fields request;
  // The callback reads the props at the moment it is called, so the answer shows what is left
  // after the expired one has gone.
  server::Call call{request, whose, {}, {}, [&](auto&) { return player.list("props"); }, {}};
  EXPECT_THAT(server::gameCommands().at(227)(call),
              testing::ElementsAre("lasting", "9", "0", "new", "13", "99999999999"));
}
