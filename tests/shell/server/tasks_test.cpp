/*
 * Checks that the server counts what a player does for tasks, pays each reward once and lets timed
 * tasks come due. A real client talks to a running server over its game port, while control
 * commands move the clock or set counters, so that days pass without waiting. Requests 22 and 38
 * list and claim one kind of task, 170 to 173 serve the daily kind. Wherever a server is started,
 * the client logs in with request 1 before anything else.
 */
#include "shell/server/client.h"

#include "shell/server/clock.h"
#include "shell/server/tables.h"

#include <fstream>

using testing::ElementsAre;

// The fields behind an id.
static Fields behind(const Fields& answer, const std::string& id, int count) {
  const auto found = std::ranges::find(answer, id);
  // The id itself takes one place, so more than count fields must remain from it on. A missing id
  // leaves 0 and gives an empty result, as does one too near the end.
  if (answer.end() - found <= count) return {};
  return {found + 1, found + 1 + count};
}

static void putOn(server::Server& server, long long seconds) { server.control("clock +" + std::to_string(seconds)); }

TEST_F(ServerTest, CountsWhatIsDoneForTasksAndPaysOnce) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  EXPECT_THAT(behind(client.ask(22), "100101", 2), ElementsAre("1", "1")) << "a day that is played counts";
  EXPECT_THAT(client.ask(38, {"100101"}), ElementsAre("0", "100101", "1", "0", "1", "1000"));
  EXPECT_THAT(client.ask(38, {"100101"}), ElementsAre("1"));
  EXPECT_THAT(client.ask(38, {"100102"}), ElementsAre("1")) << "not reached";
  EXPECT_EQ(client.ask(38, {"600101"})[0], "0") << "a letter";
  EXPECT_THAT(client.ask(38, {"600101"}), ElementsAre("1"));
  EXPECT_THAT(behind(client.ask(22), "100101", 2), ElementsAre("1", "-1"));

  EXPECT_THAT(behind(client.ask(170), "301001", 3), ElementsAre("1", "1", "1"));
  EXPECT_THAT(behind(client.ask(170), "401001", 3), ElementsAre()) << "an event of the week";
  EXPECT_THAT(client.ask(172, {"301001", "1"}), testing::IsSupersetOf({"301001", "9", "10", "300"}));
  EXPECT_THAT(client.ask(172, {"301001", "1"}), ElementsAre("1"));
  EXPECT_EQ(client.ask(170)[1], "10");
  EXPECT_THAT(client.ask(171, {"0", "30"}), ElementsAre("1"));
  server.control("set today-degree 30");
  EXPECT_THAT(client.ask(171, {"0", "30"}), testing::Contains("2000"));
  EXPECT_THAT(client.ask(171, {"0", "30"}), ElementsAre("1"));

  // A whole day crosses one midnight at whatever hour the test runs. The count is back at 0 until
  // request 22 is asked, so 170 has to be read before it.
  putOn(server, 86400);
  EXPECT_THAT(behind(client.ask(170), "301001", 3), ElementsAre("0", "1", "0")) << "new tasks";
  client.ask(22);
  EXPECT_THAT(behind(client.ask(170), "301001", 3), ElementsAre("1", "1", "1"));
}

TEST_F(ServerTest, CountsADareFromWhenItIsAccepted) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  const std::string dares[] = {"302001", "302002", "302003", "302004"};
  const Fields tasks = client.ask(170);
  const auto dare = std::ranges::find_if(dares, [&](auto& id) { return std::ranges::count(tasks, id) > 0; });
  ASSERT_NE(dare, std::end(dares)) << "one each day";
  // The day's dare may be any of the four, so a counter is raised for each kind of deed.
  // Acceptance turns state 3 into 0 although the counters stay. The second setting adds 10 to
  // three of them and 100 to the vigour, enough for whichever dare it is.
  server.control(
      "set today-deeds \"battle won\"; 9; \"elite battle won\"; 9; \"hero raised\"; 9; \"vigour spent\"; 99");
  EXPECT_EQ(behind(client.ask(170), *dare, 3)[2], "3");
  EXPECT_THAT(client.ask(172, {*dare, "2"}), ElementsAre("1"));
  EXPECT_EQ(client.ask(173, {*dare})[2], "0");
  EXPECT_THAT(client.ask(173, {*dare}), ElementsAre("1"));
  EXPECT_EQ(behind(client.ask(170), *dare, 3)[2], "0");
  server.control(
      "set today-deeds \"battle won\"; 19; \"elite battle won\"; 19; \"hero raised\"; 19; \"vigour spent\"; 199");
  EXPECT_EQ(client.ask(172, {*dare, "2"})[0], "0");
}

// Each thing happens at its time, also when the clock leaps over it or the server was not running.
TEST_F(ServerTest, LetsMomentsPassWithTheClock) {
  const auto noon = [](Client& client) { return behind(client.read(9), "200101", 2); };
  {
    server::Server server(settings);
    Client client(server.gamePort());
    client.ask(1, login("somebody"));
    putOn(server, server::secondsUntil(server::dailyAt(23)));
    EXPECT_THROW(server.control("clock 2020-01-01 00:00"), std::invalid_argument);
    putOn(server, 1);
  }
  std::ofstream(folder / "clock.txt"); // what a power cut leaves of it
  server::Server server(settings);
  // The first server stopped at 23:00:01, which leaves 3599 seconds to midnight.
  EXPECT_LT(server::secondsUntil(server::dailyAt(0)), 3601) << "goes on where it was";
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  putOn(server, 14 * 3600); // 13:00
  while (noon(client) != Fields{"1", "1"}) {}
  EXPECT_THAT(client.ask(38, {"200101"}), ElementsAre("0", "200101", "3", "0", "1", "40"));
  EXPECT_THAT(client.ask(38, {"200102"}), ElementsAre("1")) << "in the evening only";
  // After 31 whole days it is 13:00 again, so that day's noon has been leapt over too and the
  // reward can be claimed anew.
  putOn(server, 31 * 86400LL);
  client.ask(22);
  EXPECT_THAT(client.ask(38, {"200101"}), testing::Contains("200101"));
}

// The client looks for a task in both tables.
TEST(Tasks, HaveNumbersOfTheirOwn) {
  for (auto& [id, task] : server::table("activity")) EXPECT_FALSE(server::findRow("task_info", id)) << id;
}
