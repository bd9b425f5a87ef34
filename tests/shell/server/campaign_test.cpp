/*
 * Plays the campaign through a client: request 55 begins a battle and answers with its record, 56
 * ends it and brings the rewards, and 58 sweeps stages without fighting. A battle that has begun
 * stays with the account until it is ended, even over a new login. The tests prepare accounts by
 * orders to the server or by editing their files, and then check refusals, prices and which stages
 * open.
 */
#include "shell/server/client.h"

using testing::ElementsAre;
namespace fs = std::filesystem;

// A request to fight: the stage, the team, six places, two pets, the time, and whether a further try is paid.
static Fields battle(const std::string& stage,
                     Fields heroes = {"card-2009331", "card-2005331", "card-2001331", "card-1006113"},
                     const char* paid = "0") {
  // Empty places become "0". With the stage and the team in front and four fields behind, a
  // request always has twelve fields.
  heroes.resize(6, "0");
  heroes.insert(heroes.begin(), {stage, "1"});
  heroes.insert(heroes.end(), {"0", "-1", "1700000000", paid});
  return heroes;
}

// Of the answer to a battle: everything behind the code and the size.
static std::string recordOf(const Fields& answer) {
  // The record may be spread over several fields, which are joined in order; field 1 must equal
  // the length of the whole.
  std::string record;
  for (std::size_t i = 2; i < answer.size(); i++) record += answer[i];
  EXPECT_EQ(answer.at(1), std::to_string(record.size()));
  return record;
}

TEST_F(ServerTest, LeadsThroughTheCampaign) {
  server::Server server(settings);
  // These orders come before the first login. With them 100101 is open, while 100102 and the elite
  // stage 200101 are still closed.
  for (auto order : {"begin stage 100101", "begin challenge-stage 200100", "begin stage-stars"}) server.control(order);
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  const std::pair<Fields, const char*> refusals[] = {{battle("100102"), "1"},
                                                     {battle("100100"), "1"},
                                                     {battle("none"), "1"},
                                                     {battle("200101"), "1"},
                                                     {battle("100101", {"0"}), "13"},
                                                     {battle("100101", {"card-of-somebody-else-altogether"}), "10"},
                                                     {battle("100101", {"1000007"}), "11"},
                                                     {{"100101"}, "13"}};
  for (auto& [request, code] : refusals) EXPECT_THAT(client.ask(55, request), ElementsAre(code)) << request[0];
  // No battle has begun, as all requests above were refused, so there is none to end.
  EXPECT_THAT(client.ask(56, {"100101", "0"}), ElementsAre("1"));

  // Who has left a battle goes on with the same after the next login.
  const std::string record = recordOf(client.ask(55, battle("100101")));
  EXPECT_GT(record.size(), 1000u);
  Client later(server.gamePort());
  later.ask(1, login("somebody"));
  EXPECT_EQ(recordOf(later.ask(55, battle("100101"))), record);
  EXPECT_EQ(later.ask(11)[6], "pve.100101");

  // Positions in the answer to 56. The last one holds how many stages have opened, and their ids
  // follow it.
  enum { Stars = 2, Vigour, Coins, Experience = 6, CoinsNow = 8, TotalExperience = 10, Unlocked = 19 };
  Fields won;
  // A battle can be lost, so there are up to 30 tries. The first round ends the battle begun
  // above; only the later ones begin another.
  for (int tries = 0; tries < 30 && (won.empty() || won[Stars] == "0"); tries++) {
    if (tries > 0) client.ask(55, battle("100101"));
    won = client.ask(56, {"100101", "0"});
  }
  ASSERT_NE(won[Stars], "0") << "a new player wins the first stage";
  EXPECT_EQ(won[Vigour], "5");
  // The account starts with 100000 coins, so a reward of 50 would give 100050.
  EXPECT_EQ(won[CoinsNow], std::to_string(100000 + std::stoi(won[Coins])));
  EXPECT_EQ(won[TotalExperience], won[Experience]);
  EXPECT_EQ(won[Unlocked], "1");
  EXPECT_EQ(won[Unlocked + 1], "100102");
  Client again(server.gamePort());
  again.ask(1, login("somebody"));
  EXPECT_EQ(again.ask(56, {"100101", "0"}), won) << "an answer that was lost is given again";
  EXPECT_THAT(again.ask(19), ElementsAre("0", "100102"));
  EXPECT_THAT(again.ask(54), ElementsAre("0", "100101", won[Stars]));
  EXPECT_EQ(again.ask(10)[8], won[CoinsNow]);
  // The field that named the open battle is "0" again once the battle has ended.
  EXPECT_EQ(again.ask(11)[6], "0");
  EXPECT_THAT(again.ask(234, {"100101", "5", "130035"}), ElementsAre("0", "100101", "5", "130035"));
  EXPECT_THAT(again.ask(233), testing::Contains("130035"));
  EXPECT_THAT(again.ask(234, {"100101", "4", "1050136"}), ElementsAre("1")) << "the boss does not have that";
}

TEST_F(ServerTest, SweepsWhatHasBeenWonWell) {
  {
    // The block ends this server before its account files are edited; the next server then starts
    // from the new values.
    server::Server server(settings);
    Client client(server.gamePort());
    client.ask(1, login("somebody"));
  }
  for (auto& file : fs::directory_iterator(folder / "accounts")) {
    auto values = server::readValues(file);
    // Pairs of a stage and its stars. 100102 has only two, and so its sweep below is refused.
    values["stage-stars"] = {"100101", "3", "100102", "2", "200101", "3"};
    values["stage"] = {"100201"};
    values["challenge-stage"] = {"200101"};
    server::writeValues(file, values);
  }
  server::Server server(settings);
  const auto sweep = [&](const char* stage, const char* times, const char* paid) {
    // Each sweep has its own connection and login, so what it leaves behind must be kept by the
    // account and not by the connection.
    Client client(server.gamePort());
    client.ask(1, login("somebody"));
    return client.ask(58, {stage, times, paid});
  };
  EXPECT_THAT(sweep("100102", "1", "0"), ElementsAre("8"));
  EXPECT_THAT(sweep("100101", "22", "0"), ElementsAre("5"));
  const Fields won = sweep("100101", "4", "0");
  ASSERT_GT(won.size(), 22u);
  // Four times the five that one victory takes.
  EXPECT_EQ(won[3], "20");
  EXPECT_EQ(won[4], "760");
  EXPECT_EQ(won[6], "120");
  // Three tries a day, then 20, 40 and 80 diamonds.
  EXPECT_THAT(sweep("200101", "4", "0"), ElementsAre("10"));
  EXPECT_EQ(sweep("200101", "3", "0")[18], "0");
  // Both tries are beyond the three free ones and cost 20 and 40 diamonds. Only the one for 80 is
  // left after that, so two more are refused.
  EXPECT_EQ(sweep("200101", "2", "1")[0], "0");
  EXPECT_THAT(sweep("200101", "2", "1"), ElementsAre("10"));
  Client client(server.gamePort());
  client.ask(1, login("somebody"));
  // Three sweep requests have succeeded, for nine runs in all. The extra diamond is taken per
  // request and not per run, which leaves 4937.
  EXPECT_EQ(client.ask(10)[7], std::to_string(5000 - 60 - 3)) << "each sweep costs one, too";
  EXPECT_THAT(client.ask(140), ElementsAre("0", "3", "4", "4", "4", "200101", "2"));
}

// A defeat costs nothing, as the client does not hear of it either.
TEST_F(ServerTest, TakesTriesForVictoriesOnly) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.answer(1, login("somebody"));
  enum { Stars = 2, Left = 18 };
  // Fights once with a certain outcome and returns the tries left and the diamonds in one text, so
  // that a single comparison covers both.
  const auto fight = [&](bool wins, const char* paid) {
    server.control(wins ? "set odds 9000" : "set odds 1");
    EXPECT_EQ(client.answer(55, battle("200101", {"card-2009331", "card-2005331"}, paid))[0], "0");
    const Fields end = client.answer(56, {"200101", "0"});
    EXPECT_EQ(end[Stars] != "0", wins);
    return end[Left] + ", " + client.answer(10)[7];
  };
  server.control("set challenge-stage 200101");
  EXPECT_EQ(fight(false, "0"), "3, 5000");
  EXPECT_EQ(fight(true, "0"), "2, 5000");
  // No tries are left for today, so a request that does not pay is refused.
  server.control("set today-attempts 200101; 0");
  EXPECT_EQ(client.answer(55, battle("200101")), Fields{"14"});
  // Even a paid try costs nothing when it is lost; the 20 diamonds go only with the victory below,
  // from 5000 to 4980.
  EXPECT_EQ(fight(false, "1"), "0, 5000");
  EXPECT_EQ(fight(true, "1"), "0, 4980");
}

TEST_F(ServerTest, OpensStagesOnceTheirLevelIsReached) {
  server::Server server(settings);
  Client client(server.gamePort());
  client.answer(1, login("somebody"));
  for (auto order : {"set odds 9000", "set stage 100108", "set challenge-stage 200100", "set stage-stars",
                     "set level 4", "set experience 0; 0; 1000"})
    server.control(order);
  // Wins a stage and returns what that has opened. Field 19 is the count: with "1" only field 20
  // is taken, with "0" nothing.
  const auto opened = [&](const char* stage) {
    client.answer(55, battle(stage));
    const Fields end = client.answer(56, {stage, "0"});
    return Fields(end.begin() + 20, end.begin() + 20 + std::stoi(end[19]));
  };
  EXPECT_THAT(opened("100108"), ElementsAre()) << "the next one is for level 5";
  EXPECT_EQ(client.answer(55, battle("100201")), Fields{"1"});
  server.control("set level 5");
  // Winning an old stage again is enough to open 100201, which was held back only by the level.
  EXPECT_THAT(opened("100101"), ElementsAre("100201")) << "the elite stages are for level 10";
  server.control("set level 10"); // by battles that are no stages
  // Asking for the stages opens the elite ones at level 10, without another victory.
  EXPECT_EQ(client.answer(19)[1], "100201");
  EXPECT_EQ(client.answer(20)[1], "200101");
  EXPECT_EQ(client.answer(55, battle("200101")).at(0), "0");
  // Even with 200201 set as the next elite stage, the request is refused.
  server.control("set challenge-stage 200201");
  EXPECT_EQ(client.answer(55, battle("200201")), Fields{"1"}) << "the normal campaign is not further yet";
}
