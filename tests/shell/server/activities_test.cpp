/*
 * Plays the client's side of the daily card, the timed draws, the wishes and the friend codes
 * against a server in the same process. Each test logs in first, as the later requests act on that
 * account, and then compares the answers to numbered requests, where a lone field other than "0"
 * is a refusal. Orders to the server move its clock between requests, so that days pass at once.
 */
#include "shell/server/client.h"

using testing::ElementsAre;
using testing::SizeIs;

TEST_F(ServerTest, LetsACardBeTurnedOnceADay) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  // The second round repeats the first after a day has been added, which shows that the card can
  // be turned again and not just once per account.
  for (int day = 0; day < 2; day++) {
    EXPECT_EQ(client.answer(11).at(4), "1");
    EXPECT_THAT(client.answer(26), SizeIs(1 + 6 * 4));
    EXPECT_THAT(client.answer(26), ElementsAre("0"));
    EXPECT_EQ(client.answer(11).at(4), "0");
    server.control("clock +86400");
  }
}

TEST_F(ServerTest, DrawsOnlyWhenAClockHasRunOut) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  EXPECT_THAT(client.answer(365), ElementsAre("0", "0", "0"));
  EXPECT_THAT(client.answer(366, {"1"}), SizeIs(4 + 4));
  EXPECT_THAT(client.answer(366, {"1"}), ElementsAre("1"));
  EXPECT_THAT(client.answer(366, {"3"}), ElementsAre("1"));
  EXPECT_THAT(client.answer(366, {"2"}), SizeIs(4 + 4));
  // 14400 seconds are four hours: enough for the first draw to be free again, but not for the
  // second.
  server.control("clock +14400");
  EXPECT_THAT(client.answer(366, {"1"}), SizeIs(4 + 4));
  EXPECT_THAT(client.answer(366, {"2"}), ElementsAre("1")) << "this one takes a day";
}

TEST_F(ServerTest, FulfilsAWishForWhichThePlayerPraysEachDay) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  // Offsets within one offer. Width comes last and so equals the number of fields, 8; with the
  // code in front, 18 offers make 145 fields.
  enum { Id, Kind, Drop, Prayers, Thing, Count, Days, Type, Width };
  const Fields offers = client.answer(95, {"2"});
  ASSERT_THAT(offers, SizeIs(1 + 18 * Width));
  EXPECT_EQ(client.answer(95, {"2"}), offers) << "they stay";
  EXPECT_THAT(client.answer(95, {"1"}), ElementsAre("2")) << "without a candle";

  Fields wish;
  // Starts behind the code and keeps the last offer that fits. At most five prayers keep the loop
  // below short.
  for (std::size_t at = 1; at < offers.size(); at += Width)
    if (std::stoi(offers[at + Prayers]) <= 5 && offers[at + Kind] != "1")
      wish = Fields(&offers[at], &offers[at] + Width);
  ASSERT_THAT(wish, SizeIs(Width));
  EXPECT_THAT(client.answer(98), ElementsAre("2")) << "for nothing";
  EXPECT_THAT(client.answer(97, {"9999"}), ElementsAre("3"));
  EXPECT_THAT(client.answer(97, {wish[Id]}), ElementsAre("0", wish[Id]));
  // Runs one time less than the wish needs, since the last prayer has another answer: with three
  // prayers, two are made here and the third below.
  for (int prayers = 1; prayers < std::stoi(wish[Prayers]); prayers++) {
    const Fields prayed = client.answer(98);
    EXPECT_THAT(Fields(prayed.begin(), prayed.end() - 1), ElementsAre("0", "1", std::to_string(prayers)));
    EXPECT_THAT(client.answer(98), ElementsAre("3")) << "once a day";
    EXPECT_THAT(client.answer(97, {wish[Id]}), ElementsAre("2")) << "has one";
    server.control("clock +86400");
  }
  EXPECT_THAT(client.answer(98), ElementsAre("0", "0", wish[Prayers], "0", wish[Thing], wish[Type], "1", wish[Count]));
  EXPECT_THAT(client.answer(96), ElementsAre("0", "0", "0", "0", "0", "", "0", "0"));
}

TEST_F(ServerTest, GivesUpAWishThatTakesTooLong) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  // Field 0 is the code, so field 1 is the id of the first offer.
  client.answer(97, {client.answer(95, {"2"}).at(1)});
  // 5184000 seconds are 60 days. The first prayer after that reports the end of the wish, and the
  // second finds none, like a prayer without a wish.
  server.control("clock +5184000");
  EXPECT_THAT(client.answer(98), ElementsAre("4"));
  EXPECT_THAT(client.answer(98), ElementsAre("2"));
}

TEST_F(ServerTest, RewardsThePlayerForFriendsWhoComeByHisCode) {
  server::Server server(settings);
  Client client(server.gamePort()), guest(server.gamePort());
  const std::string code = client.ask(1, login("somebody")).at(1), guestCode = guest.ask(1, login("newcomer")).at(1);
  const std::string firstGuest = "1", ownFriend = "11", eachGuest = "31";
  EXPECT_THAT(client.answer(238, {firstGuest}), ElementsAre("2"));
  EXPECT_THAT(guest.answer(239, {"no code"}), ElementsAre("1"));
  EXPECT_THAT(guest.answer(239, {guestCode}), ElementsAre("2")) << "his own";
  EXPECT_THAT(guest.answer(239, {code}), ElementsAre("0"));
  EXPECT_THAT(guest.answer(239, {code}), ElementsAre("2")) << "once";
  EXPECT_THAT(client.answer(239, {guestCode}), ElementsAre("2")) << "not each other";
  EXPECT_THAT(guest.answer(238, {ownFriend}), SizeIs(2 + 3 * 4));

  EXPECT_THAT(client.answer(238, {firstGuest}), SizeIs(2 + 2 * 4));
  EXPECT_THAT(client.answer(238, {firstGuest}), ElementsAre("3"));
  EXPECT_THAT(client.answer(238, {eachGuest}), ElementsAre("0", eachGuest, "2", "0", "1", "10"));
  EXPECT_THAT(client.answer(238, {eachGuest}), ElementsAre("2"));
}
