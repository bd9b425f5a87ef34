// What is paid arrives once, whenever the server hears of it.
#include "shell/server/client.h"

// The server is declared before the client that needs its port, and the login comes last, once
// both exist.
struct Payments : ServerTest {
  server::Server server{settings};
  Client client{server.gamePort()};
  Payments() { client.ask(1, login("somebody")); }
  // The purchase holds the goods, a name for the payment and, if wanted, a delay in seconds.
  void pay(const std::string& purchase) { server.control("paid 1 somebody " + purchase); }
  long long balance() { return std::stoll(client.answer(10).at(7)); }
};

TEST_F(Payments, ArriveOnce) {
  const long long before = balance();
  enum { Arrived = 2 };
  EXPECT_EQ(client.answer(91).at(Arrived), "0");
  pay("102 first");
  // The name of the payment tells that it is the same one, so the balance grows by 315 once.
  pay("102 first"); // told twice
  EXPECT_EQ(client.answer(91).at(Arrived), "1");
  EXPECT_EQ(balance(), before + 315);
  // News of a payment is given once; the balance stays.
  EXPECT_EQ(client.answer(91).at(Arrived), "0");

  pay("101 second 3600"); // late
  EXPECT_EQ(client.answer(91).at(Arrived), "0");
  EXPECT_EQ(balance(), before + 315);
  // One second past the delay. The 60 of the second payment make 315 + 60 = 375.
  server.control("clock +3601");
  client.ask(1, login("somebody"));
  EXPECT_EQ(balance(), before + 375);
  pay("101 third 3600");
  EXPECT_EQ(client.answer(91).at(Arrived), "0") << "only the second has";

  // No goods, no name and unknown goods: each order fails as a whole and leaves the balance alone.
  for (auto wrong : {"", "102", "nothing third"}) EXPECT_ANY_THROW(pay(wrong));
  EXPECT_EQ(balance(), before + 375);
}

TEST_F(Payments, RaiseTheVipLevelAndWhatItBrings) {
  pay("103 first");
  // Sends 91 and then reads the notice that comes as command 9.
  client.ask(91);
  const Fields notice = client.read(9);
  // Names without a number go on counting: Now is 4, Vigour 7, Bag 8 and Heroes 9.
  enum { Before = 3, Now, Refills = 6, Vigour, Bag, Heroes, Total = 15 };
  EXPECT_EQ(notice.at(Before), "1");
  EXPECT_EQ(notice.at(Now), "3");
  EXPECT_EQ(notice.at(Refills), "6");
  EXPECT_EQ(notice.at(Vigour), "115");
  EXPECT_EQ(notice.at(Bag), "75");
  EXPECT_EQ(notice.at(Heroes), "104");
  EXPECT_EQ(notice.at(Total), "1040");

  client.answer(100, {"1"}); // the player has seen it
  server.control("clock +86400");
  const Fields state = client.answer(11);
  EXPECT_EQ(Fields(state.begin() + 7, state.begin() + 9), (Fields{"0", "6"})) << "refills of the next day";
}

TEST_F(Payments, RebateCardBringsDiamondsEachDay) {
  // These go on from 1, so Diamonds is field 2 and Left field 3.
  enum { State = 1, Diamonds, Left };
  EXPECT_EQ(client.answer(92, {"201"}).at(0), "0");
  EXPECT_EQ(client.answer(92, {"7"}).at(0), "2");
  pay("201 card");
  client.answer(91);
  EXPECT_EQ(client.answer(92, {"201"}).at(0), "1") << "while one runs";
  const Fields today = client.answer(174);
  EXPECT_EQ(today.at(Diamonds), "30");
  EXPECT_EQ(client.answer(174).at(Diamonds), "0");
  // Two days bring 2 * 30, also when nobody asked on the first of them.
  server.control("clock +172800");
  EXPECT_EQ(client.answer(174).at(Diamonds), "60");
  // More than 34 days, but the card ends after 30: 30 + 60 + 810 = 900, which is 30 * 30.
  server.control("clock +3000000");
  EXPECT_EQ(client.answer(174).at(Diamonds), "810");
  EXPECT_EQ(client.answer(174).at(Left), "0");
}

TEST_F(Payments, GoodsAreSoldForWhatTheTableSays) {
  const struct {
    std::string order, goods;
    Fields answer; // its beginning
  } cases[] = {
      {"", "3", {"0", "2", "48"}}, // with its discount
      {"", "9", {"2"}},            // for a higher VIP level
      {"", "7", {"2"}},            // has a command of its own
      {"", "11", {"2"}},           // for money
      {"", "99", {"2"}},
      {"set diamonds 10", "6", {"0", "2", "10", "6", "9", "4"}},
      {"", "6", {"1"}},
      {"set level 1", "2", {"2"}},
  };
  // The rows run in order on one player. The purchase with ten diamonds leaves too few for the
  // same goods in the next row.
  for (auto& [order, goods, answer] : cases) {
    if (!order.empty()) server.control(order);
    Fields told = client.answer(67, {goods});
    // Cuts the answer to the part that is compared. A shorter one is filled with empty fields and
    // so does not match.
    told.resize(answer.size());
    EXPECT_EQ(told, answer) << goods;
  }
  EXPECT_EQ(client.answer(240, {"2"}), (Fields{"0", "0", "1", "0", "0", "0", "2", "1", "7", "10", "1", "1", "100", "2",
                                               "10", "10", "1", "1", "100"}));
  EXPECT_EQ(client.answer(240, {""}).at(0), "1");
}
