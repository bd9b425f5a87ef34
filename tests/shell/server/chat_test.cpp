/*
 * Two clients, or one client and the server's own inhabitants, talk through a local server, and
 * the tests compare fields of the answers and of the lines passed on. Command 110 says something
 * and 111 brings it to the listener. Clock orders take the place of waiting, so the end of a mute
 * or a late reply comes within the test.
 */
#include "shell/server/client.h"

using testing::ElementsAre;

static const std::string everyone = "1", alone = "2", nobody = "-1";

TEST_F(ServerTest, PassesOnWhatIsSaid) {
  server::Server server(settings);
  Client ann(server.gamePort()), ben(server.gamePort());
  const std::string annsId = ann.ask(1, login("first one"))[1], bensId = ben.ask(1, login("other one"))[1];
  // The order reaches both players, since Ann's lines below arrive under the name Ben as well.
  server.control("set nickname Ben");

  EXPECT_EQ(ann.answer(110, {everyone, nobody, "0", "Hello\nthere"})[3], "-1");
  EXPECT_THAT(ben.read(111), ElementsAre("0", "1", "0", annsId, "Ben", "1", "Hello there"));
  EXPECT_EQ(ann.answer(110, {alone, bensId, "1", "Psst"})[3], "Ben");
  EXPECT_THAT(ben.read(111), ElementsAre("0", "2", "0", annsId, "Ben", "1", "Psst"));
  for (const Fields& refused : {Fields{everyone, nobody, "0", ""},
                                {"7", nobody, "0", "Hi"},
                                {alone, annsId, "0", "Me"},
                                {alone, "12", "0", "Who?"},
                                {}})
    EXPECT_THAT(ann.answer(110, refused), ElementsAre("7"));

  // One horn pays for one loud line: the first leaves 0, and the same request is then refused with
  // 1.
  server.control("set horns 1");
  EXPECT_EQ(ann.answer(110, {everyone, nobody, "1", "Loud"})[2], "0");
  EXPECT_THAT(ben.read(111)[2], "1");
  EXPECT_THAT(ann.answer(110, {everyone, nobody, "1", "Loud"}), ElementsAre("1"));
}

TEST_F(ServerTest, MutesWhoSaysTooMuch) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  Fields answer;
  // The ninth reply is the one checked; its last field is 60, so the 61 seconds below go just past
  // it.
  for (int i = 0; i < 9; i++) answer = client.answer(110, {everyone, nobody, "0", "Buy my boots!"});
  EXPECT_THAT(answer, ElementsAre("2", "1", "60"));
  server.control("clock +61");
  const std::string again = network::joinFields({"5"});
  for (auto told = network::readMessage(client.channel); told->getCommandId() != 9 || told->getData() != again;)
    told = network::readMessage(client.channel);
  EXPECT_EQ(client.answer(110, {everyone, nobody, "0", "Sorry."})[0], "0");
}

TEST_F(ServerTest, LetsItsPeopleAnswer) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  EXPECT_GT(client.answer(13).size(), 2u);
  const std::string first = "900001"; // of the inhabitants
  const Fields answer = client.answer(110, {alone, first, "0", "Are you there?"});
  ASSERT_EQ(answer[0], "0");
  server.control("clock +300000");
  // An empty answer starts the loop, and its size is tested first so that fields 1 and 3 are there
  // to read.
  Fields said;
  while (said.size() < 7 || said[1] != alone || said[3] != first) said = client.answer(111);
  EXPECT_EQ(said[4], answer[3]);
}
