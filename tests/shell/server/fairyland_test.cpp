/*
 * Fights, resets, adventures and trades are played by calling the command handlers directly on a
 * player in memory; the last test alone goes through a running server, to see what it tells by
 * itself. The tests write the player's stored values to reach a state at once, then ask a command
 * and compare the code and fields it answers. A battle takes two commands, 409 to begin and 410 to
 * end it, and 401 shows the state they leave.
 */
#include "shell/server/client.h"
#include "shell/server/clock.h"
#include "shell/server/commands.h"
#include "shell/server/features/tasks.h"

using testing::ElementsAre;

struct Fairyland : testing::Test {
  server::Player player{"", server::firstValues(places::answers, server::Account::Veteran)};
  std::vector<std::pair<int, Fields>> pushes;

  // Runs the function on a fresh call for the same player, so stored values last from one to the
  // next while pushes hold those of the latest call alone. They are copied out before returning,
  // as the call ends here. A function without a result needs its own branch, because nothing can
  // be kept of void.
  template <class F> auto with(const Fields& request, F function) {
    server::Player* whose = &player;
    server::Call call{request, whose, {}, {}, {}, {}};
    if constexpr (std::is_void_v<std::invoke_result_t<F, server::Call&>>) {
      function(call);
      pushes = call.pushes;
    } else {
      const auto answer = function(call);
      pushes = call.pushes;
      return answer;
    }
  }
  Fields ask(int command, const Fields& request = {}) { return with(request, server::gameCommands().at(command)); }
  Fields fight(const std::string& stage,
               Fields heroes = {"card-2009331", "card-2005331", "card-2001331", "card-1006113"}) {
    // Six places are sent whoever fights, the free ones as 0, so an empty list makes eleven
    // fields: stage, 1, six zeros and the three at the end.
    heroes.resize(6, "0");
    heroes.insert(heroes.begin(), {stage, "1"});
    heroes.insert(heroes.end(), {"0", "-1", "1700000000"});
    return ask(409, heroes);
  }
  // Places in the answer to 401, counted on from Gate: Stage is 5 and TraderLeft 10.
  enum { Gate = 1, Copper, Gold, Silver, Stage, StageLeft, Task, TaskLeft, Trader, TraderLeft, Resets = 12 };
};

TEST_F(Fairyland, OpensGateAfterGate) {
  player.set("odds", 3000);
  // Far enough below the 2 used for adventures later that this win meets none, and field 16 is 0.
  player.set("fairyland-calm", -100);
  const std::pair<const char*, const char*> refusals[] = {
      {"500102", "1"}, {"500111", "1"}, {"100101", "1"}, {"none", "1"}, {"500150", "2"}};
  for (auto& [stage, code] : refusals) EXPECT_THAT(fight(stage), ElementsAre(code)) << stage;
  EXPECT_THAT(fight("500101", {}), ElementsAre("13"));
  EXPECT_THAT(fight("500101", {"1000007"}), ElementsAre("10")) << "nobody's heroes are for hire here";
  EXPECT_THAT(ask(410), ElementsAre("1"));

  const Fields first = fight("500101");
  ASSERT_EQ(first.at(0), "0");
  EXPECT_EQ(fight("500101"), first) << "who has left it goes on with the same battle";
  const Fields won = ask(410);
  EXPECT_EQ(won.at(1), "1");
  EXPECT_EQ(won.at(16), "0");
  EXPECT_EQ(ask(410), won) << "the answer may have been lost";
  EXPECT_THAT(fight("500101"), ElementsAre("11"));
  EXPECT_EQ(ask(401)[Gate], "2");
  EXPECT_EQ(ask(401)[Copper], "2");

  player.set("odds", 1);
  ASSERT_EQ(fight("500102").at(0), "0");
  EXPECT_EQ(ask(410).at(1), "0");
  EXPECT_EQ(ask(401)[Gate], "2");
  EXPECT_THAT(ask(412), ElementsAre("0", "0", "0", "1", "1", "1", "1", "1", "1", "1", "1"));
  EXPECT_THAT(ask(411), ElementsAre("0", "20"));
  EXPECT_THAT(ask(411), ElementsAre("4")) << "nothing is closed";

  player.set("fairyland-gate", 10);
  EXPECT_THAT(fight("500105", {"card-2001331"})[0], testing::AnyOf("0", "13"));
  // One level short of 27, at which the fights further down are still allowed.
  player.set("level", 26);
  EXPECT_THAT(ask(401), ElementsAre("1"));
}

TEST_F(Fairyland, ResetsBecomeDearerAndEnd) {
  // A reset needs something fought today, or 411 answers 4; each one clears it, hence the call
  // before each price.
  const auto close = [&] { player.set("today-fairyland-fought", Fields{"1", "1"}); };
  for (const char* price : {"20", "50", "100"}) {
    close();
    EXPECT_THAT(ask(411), ElementsAre("0", price));
  }
  close();
  EXPECT_THAT(ask(411), ElementsAre("1"));
  // 20, 50 and 100 make 170; the refused fourth reset has cost nothing.
  EXPECT_EQ(player.number("diamonds"), 5000 - 170);
  player.set("today-fairyland-resets", 5); // more than there are prices
  EXPECT_THAT(ask(411), ElementsAre("0", "20"));
  close();
  player.set("diamonds", 1);
  EXPECT_THAT(ask(411), ElementsAre("3"));
}

TEST_F(Fairyland, MeetsEachAdventureInTurn) {
  player.set("odds", 3000);
  for (const char* met : {"1", "2", "3"}) {
    player.set("fairyland-calm", 2);
    // The stage won in the round before would be refused with 11 if it still counted as fought
    // today.
    player.set("today-fairyland-fought", Fields());
    ASSERT_EQ(fight("500101").at(0), "0");
    EXPECT_EQ(ask(410).at(16), met);
  }
  const Fields all = ask(401);
  EXPECT_EQ(std::pair(all[Stage], all[StageLeft]), std::pair(std::string("1"), std::string("10800")));
  EXPECT_EQ(std::pair(all[Task], all[TaskLeft]), std::pair(std::string("1"), std::string("86400")));
  EXPECT_EQ(std::pair(all[Trader], all[TraderLeft]), std::pair(std::string("1"), std::string("7200")));

  for (int i = 0; i < 20; i++) {
    player.set("level", 27);
    player.set("fairyland-calm", 2);
    player.set("fairyland-next", 5);
    player.set("fairyland-task", Fields());
    player.set("today-fairyland-fought", Fields());
    ASSERT_EQ(fight("500101").at(0), "0");
    ASSERT_EQ(ask(410).at(16), "2");
    EXPECT_NE(ask(402).at(1), "701006") << "he cannot strengthen equipment yet";
  }
}

TEST_F(Fairyland, TasksAreDoneBoughtOrGivenUp) {
  const std::string later = std::to_string(server::now() + 100);
  // The last field is the count of raised heroes at the start, and progress is what has come
  // since. With 0 two raises are enough; after the three below, 3 begins again from nothing.
  const auto begin = [&](const char* before) { player.set("fairyland-task", Fields{later, "701001", before}); };
  begin("0");
  EXPECT_THAT(ask(402), ElementsAre("0", "701001", "0"));
  EXPECT_THAT(ask(405), ElementsAre("1")) << "not yet";
  for (int i = 0; i < 2; i++) with({}, [](server::Call& call) { server::did(call, "hero raised"); });
  ASSERT_EQ(pushes.back().first, 401);
  EXPECT_EQ(pushes.back().second[Task], "2");
  with({}, [](server::Call& call) { server::did(call, "hero raised"); });
  EXPECT_TRUE(std::ranges::none_of(pushes, [](auto& push) { return push.first == 401; })) << "it is told once";
  const auto fruit = player.number("burning-fruit");
  EXPECT_EQ(ask(405).size(), 9u);
  EXPECT_EQ(player.number("burning-fruit"), fruit + 8);
  EXPECT_THAT(ask(405), ElementsAre("1"));

  begin("3");
  EXPECT_THAT(ask(403)[1], "15");
  begin("3");
  // One less than the price of 15 just paid.
  player.set("diamonds", 14);
  EXPECT_THAT(ask(403), ElementsAre("2"));
  EXPECT_THAT(ask(404), ElementsAre("0"));
  EXPECT_THAT(ask(402), ElementsAre("1"));
  player.set("fairyland-task", Fields{"1", "701001", "0"}); // its time has run out, though it would be done
  EXPECT_THAT(ask(402), ElementsAre("1"));
}

TEST_F(Fairyland, SellsWhatItOffers) {
  player.set("fairyland-trader", Fields{std::to_string(server::now() + 100), "201", "0", "205", "0"});
  EXPECT_THAT(ask(406), ElementsAre("0", "201", "0", "205", "0"));
  EXPECT_THAT(ask(407, {"201"}), ElementsAre("0", "2", "30", "20", "0", "1", "15"));
  EXPECT_THAT(ask(407, {"201"}), ElementsAre("3"));
  EXPECT_THAT(ask(407, {"101"}), ElementsAre("3")) << "that is the shop's";
  // The price is 9000: one coin less is refused, the exact sum is enough.
  player.set("coins", 8999);
  EXPECT_THAT(ask(407, {"205"}), ElementsAre("5"));
  player.set("coins", 9000);
  EXPECT_THAT(ask(407, {"205"})[0], "0");
  EXPECT_THAT(ask(407, {"205"}), ElementsAre("4")) << "he has sold everything, and is gone";

  player.set("goddess-tears", 60);
  EXPECT_THAT(ask(408, {"115", "115", "119"}), ElementsAre("1"));
  EXPECT_THAT(ask(408, {"115", "201"}), ElementsAre("2"));
  EXPECT_THAT(ask(408), ElementsAre("2"));
  EXPECT_THAT(ask(408, {"115", "119"}), ElementsAre("0", "5", "5", "130057", "1", "1", "10", "11", "1", "1"));
  // The two goods cost 55 of the 60, so the refused requests before have taken nothing.
  EXPECT_EQ(player.number("goddess-tears"), 5);

  EXPECT_THAT(ask(413, {"1"})[0], "0");
  for (const char* bag : {"1", "0", "4", ""}) EXPECT_THAT(ask(413, {bag}), ElementsAre("1")) << bag;
}

TEST_F(ServerTest, TheTraderComesToTheFairylandAtNoon) {
  server::Server server(settings);
  const auto pass = [&](long long seconds) { server.control("clock +" + std::to_string(seconds)); };
  // Half a minute before noon, so the client is there when the next 60 seconds carry the clock to
  // 12:00:30.
  pass(server::secondsUntil(server::dailyAt(12)) - 30);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  EXPECT_EQ(client.ask(401).at(Fairyland::Trader), "0");
  pass(60);
  // Sent without a request; read does not skip a 401 when 401 is what it waits for.
  const Fields told = client.read(401);
  EXPECT_EQ(told.at(Fairyland::Trader), "1");
  // The two hours of his stay end at 14:00, and it is now 14:00:30.
  pass(7200);
  EXPECT_EQ(client.ask(401).at(Fairyland::Trader), "0");
}
