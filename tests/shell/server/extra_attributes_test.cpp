/*
 * A single sword is rerolled and trained over the wire, and the answers are held against the piece
 * as the list of command 12 then shows it. Refusals come first, because they must leave the sword
 * as it was. Each success is followed by a message 8, which has to be read before the next ask, as
 * read would take it for a wrong answer.
 */
#include "shell/server/client.h"

using testing::ElementsAre;

// A new player has a sword with two extra attributes, of which the second is locked, and two free rerolls a day.
TEST_F(ServerTest, ChangesAndTrainsExtraAttributes) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  const std::string sword = "sword-1";
  const auto piece = [&] {
    const Fields all = client.ask(12);
    const auto at = std::ranges::find(all, sword);
    // Thirty fields are taken from the sword's id on, so the list must hold it with at least 29
    // fields after it.
    return Fields(at, at + 30);
  };
  enum { FirstExtra = 19 };

  const struct {
    int command;
    Fields request;
    const char* code;
  } refusals[] = {
      {90, {}, "4"},
      {90, {"nobody's", "0"}, "4"},
      {90, {sword, "2"}, "5"},
      {90, {sword, "-1"}, "5"},
      {90, {"equip-1", "0"}, "5"},
      {236, {"nobody's", "0", "1"}, "4"},
      {236, {sword, "1", "1"}, "5"}, // locked
      {236, {sword, "0", "0"}, "5"},
      {236, {sword, "0", "1000000"}, "2"}, // to the highest value: at least 13 times
  };
  const Fields before = piece();
  for (auto& [command, request, code] : refusals)
    EXPECT_THAT(client.ask(command, request), ElementsAre(code)) << command << " " << server::formatFields(request);
  EXPECT_EQ(piece(), before);

  EXPECT_THAT(client.ask(90, {sword, "1"}), ElementsAre("0", sword, "1", "307", "0", "0", "0", "0", "0"));
  EXPECT_EQ(client.read(8)[0], "3");
  EXPECT_EQ(piece()[FirstExtra + 5], "1");

  const Fields trained = client.ask(236, {sword, "0", "1"});
  client.read(8);
  EXPECT_THAT(Fields(trained.begin() + 5, trained.end()), ElementsAre("5000", "5", "0"));
  // 105 is the value before training, so a gain of 7 would make 112.
  EXPECT_EQ(std::stoi(trained[4]), 105 + std::stoi(trained[3]));
  EXPECT_EQ(piece()[FirstExtra + 1], trained[4]);

  // Two rerolls are free and the third costs 10; opening the second attribute above has used up
  // neither.
  for (const char* price : {"0", "0", "10"}) {
    const std::string old = piece()[FirstExtra];
    const Fields changed = client.ask(90, {sword, "0"});
    client.read(8);
    EXPECT_EQ(changed[6], price);
    EXPECT_EQ(changed[7], "1");
    EXPECT_EQ(changed[8], std::to_string(changed.size() - 9));
    // The list from field 9 on holds attributes by their last two digits: 307 would be there as 7.
    EXPECT_THAT(Fields(changed.begin() + 9, changed.end()),
                testing::Contains(std::to_string(std::stoi(changed[3]) % 100)));
    EXPECT_NE(changed[3], old);
    const Fields now = piece();
    EXPECT_EQ(now[FirstExtra], changed[3]);
    EXPECT_EQ(now[FirstExtra + 1], "0");
  }
  const Fields after = piece();
  EXPECT_THAT(Fields(after.end() - 4, after.end()), ElementsAre("124000", "160", "4", "8"))
      << "what a purge gives back";
  EXPECT_THAT(client.ask(230), ElementsAre("0", "0"));
  const Fields state = client.ask(10);
  // 5000 diamonds less the 10 of the third reroll.
  EXPECT_EQ(state[7], "4990");
  EXPECT_EQ(state[8], "95000");
}
