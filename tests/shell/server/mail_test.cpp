/*
 * Lets days pass on a running server and reads what a player finds on his return. The list from
 * 364 gives the ids by which 361 shows a battle, 362 takes revenge and 363 deletes, so each test
 * lists first. The player is known before the clock moves, as the attacks happen to him while he
 * is away.
 */
#include "shell/server/client.h"

using testing::ElementsAre;
using testing::SizeIs;

// Rows of this width follow the two leading fields of the list.
static constexpr int messageWidth = 9;

TEST_F(ServerTest, TellsOfAttacksAndLetsThePlayerTakeRevengeOnce) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  client.ask(2, {"Alba"});
  EXPECT_THAT(client.ask(364), ElementsAre("0", "0"));
  server.control("clock +86400");
  const Fields messages = client.answer(364);
  ASSERT_THAT(messages, SizeIs(2 + 2 * messageWidth)) << "in the morning and in the evening";
  const std::string& message = messages[2];
  EXPECT_NE(messages[4], "") << "the name of who it was";

  Fields video = client.answer(361, {"1", message});
  ASSERT_GT(video.size(), 3u);
  EXPECT_THAT(Fields(video.begin(), video.begin() + 2), ElementsAre("0", "1"));
  // The video comes in pieces behind three fields, and the third tells the length of all pieces
  // together.
  std::size_t size = 0;
  for (auto piece = video.begin() + 3; piece != video.end(); ++piece) size += piece->size();
  EXPECT_EQ(std::to_string(size), video[2]);

  const Fields team = {message, "1", "card-2009331", "0", "0", "0", "0", "0", "0", "0", "123"};
  Fields nobody = team;
  // Empties the place of the only card, which leaves a team of nobody.
  nobody[2] = "0";
  EXPECT_THAT(client.answer(362, nobody), ElementsAre("2"));
  EXPECT_THAT(client.answer(362, {message}), ElementsAre("12"));
  Fields battle = client.answer(362, team);
  ASSERT_GT(battle.size(), 3u);
  EXPECT_THAT(Fields(battle.begin(), battle.begin() + 2), ElementsAre("0", "5"));
  battle[1] = "0"; // it costs nothing a second time
  // A new login and a new list, as after a broken line. The same request then gets the kept answer
  // once, and the one after it is refused.
  client.answer(1, login("somebody"));
  client.answer(364);
  EXPECT_EQ(client.answer(362, team), battle) << "the answer was lost with the line";
  EXPECT_THAT(client.answer(362, team), ElementsAre("6")) << "once";
  EXPECT_THAT(client.answer(362, {"../world"}), ElementsAre("12"));

  // An unknown id beside a good one does no harm.
  EXPECT_THAT(client.answer(363, {message, "no such message"}), ElementsAre("0"));
  EXPECT_THAT(client.answer(364), SizeIs(2 + messageWidth));
  EXPECT_THAT(client.answer(361, {"1", message}), ElementsAre("1"));
}

TEST_F(ServerTest, TellsOfRaidsAndOfTheMonthAndKeepsTheLastMessages) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  client.ask(2, {"Alba"});
  client.answer(71);               // he gets to know his friends,
  client.answer(419, {"1000001"}); // and his bottle
  server.control("clock +86400");
  const Fields attacks = client.answer(364);
  ASSERT_THAT(attacks, SizeIs(2 + 3 * messageWidth));
  // Rows begin at 2, 11 and 20, and their fourth field, at 5, 14 or 23, tells the kind. A raid may
  // be any of the three.
  EXPECT_TRUE(attacks[5] == "2" || attacks[5 + messageWidth] == "2" || attacks[5 + 2 * messageWidth] == "2")
      << "a raid";
  server.control("clock +" + std::to_string(31 * 86400));
  EXPECT_THAT(client.answer(22), testing::Contains(testing::StartsWith("60020")));
  EXPECT_THAT(client.answer(364), SizeIs(2 + 50 * messageWidth));
  // A month brings more than the fifty messages that are kept. The count of files shows that
  // records of dropped messages go too.
  int records = 0;
  for (auto& file : std::filesystem::directory_iterator(folder / "shared"))
    records += file.path().filename().string().starts_with("battle-");
  EXPECT_EQ(records, 2 * 50) << "each with its copy";
}
