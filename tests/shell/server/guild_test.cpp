// Guilds, which several players change side by side.
#include "shell/server/client.h"

#include <random>
#include <set>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Member : Client {
  // Logs in and takes the account as nickname, by which join later finds his letter; his id is the
  // first in the list of 45, where the player himself stands.
  Member(const server::Server& server, const std::string& account) : Client(server.gamePort()), name(account) {
    ask(1, login(account));
    answer(2, {account});
    id = answer(45, {"0"}).at(1);
  }
  std::string code(int command, const Fields& fields = {}) { return answer(command, fields).at(0); }
  std::string guild() {
    const Fields own = answer(387);
    return own.size() > 1 ? own[1] : "";
  }
  struct Letter {
    std::string kind, id, name;
  };
  std::vector<Letter> letters() {
    std::vector<Letter> letters;
    const Fields told = answer(384, {"0"});
    // Thirteen fields make a letter; the kind, the id and the name stand at 0, 1 and 3 in it.
    for (std::size_t at = 1; at + 13 <= told.size(); at += 13)
      letters.push_back({told[at], told[at + 1], told[at + 3]});
    return letters;
  }
  std::string letterOf(const std::string& kind) {
    for (auto& letter : letters())
      if (letter.kind == kind) return letter.id;
    return "";
  }
  std::string id, name;
};

struct Guilds : ServerTest {
  // Declared before the members, who connect to it while the fixture is being built.
  server::Server server{settings};
  Member leader{server, "leader"}, member{server, "member"};

  std::string found(const std::string& name = "Night Owls") {
    return leader.answer(381, {name, "We sleep late."}).at(1);
  }
  void join(Member& who, const std::string& guild) {
    who.answer(383, {guild, "Hello!"});
    // The request has reached the leader as a letter; the first with this name is accepted and the
    // search ends. Without one nothing happens, and the player stays outside.
    for (auto& letter : leader.letters())
      if (letter.name == who.name) return void(leader.answer(385, {"1", letter.id}));
  }
};

} // namespace

TEST_F(Guilds, AreFoundedJoinedAndLed) {
  EXPECT_THAT(leader.answer(387), ElementsAre("1"));
  const std::string guild = found();
  EXPECT_EQ(leader.code(381, {"Another", ""}), "2") << "he is in one";
  EXPECT_EQ(member.code(381, {"night OWLS", ""}), "1") << "the name is taken";
  EXPECT_EQ(member.code(381, {std::string(5000, 'w'), ""}), "3");
  EXPECT_EQ(member.answer(397, {"owls"}).at(1), guild);
  join(member, guild);
  EXPECT_EQ(member.guild(), guild);
  // Nine fields come first, then ten for each of the two members: 29.
  EXPECT_EQ(leader.answer(388).size(), 9u + 2 * 10);

  EXPECT_EQ(leader.code(389), "3") << "no guild is without a leader";
  for (auto& [command, fields] : std::vector<std::pair<int, Fields>>{{390, {leader.id}},
                                                                     {391, {"1"}},
                                                                     {421, {member.id}},
                                                                     {423, {"1"}},
                                                                     {424, {}},
                                                                     {399, {"500105"}},
                                                                     {393, {""}}})
    EXPECT_THAT(member.code(command, fields), testing::AnyOf("3", "4", "5", "7")) << command;

  // Handing over the lead frees the old leader to go, which 389 has just refused him.
  EXPECT_EQ(leader.code(421, {member.id}), "0");
  EXPECT_EQ(leader.code(389), "0");
  EXPECT_EQ(leader.guild(), "");
  EXPECT_EQ(member.code(391, {"1"}), "0");
  EXPECT_EQ(member.code(386), "5");
  // 25 hours, after which the guild that 391 has closed is gone.
  server.control("clock +90000");
  EXPECT_EQ(member.guild(), "");
  EXPECT_NE(member.letterOf("4"), "") << "he is told";
  EXPECT_THAT(member.answer(394, {guild}), ElementsAre("1"));
}

TEST_F(Guilds, CheersCountForWhoComesLaterThatDay) {
  join(member, found());
  server.control("clock +86400");
  EXPECT_EQ(leader.code(392, {member.id}), "0");
  member.answer(388);
  for (auto& file : std::filesystem::directory_iterator(folder / "accounts")) {
    // The files on disk are read, not the answers, and one in which the bonus is missing fails
    // too: the member cheered for has 1 and everyone else 0.
    const auto kept = server::readValues(file.path());
    EXPECT_EQ(kept.at("today-guild-bonus"), Fields{kept.at("user-id") == Fields{member.id} ? "1" : "0"});
  }
}

TEST_F(Guilds, GrowByWhatTheirMembersGive) {
  found();
  server.control("set coins 9000000");
  EXPECT_THAT(leader.answer(398, {"1", "80000"}), ElementsAre("0", "0", "2", "2000", "3000", "1", "80000"));
  EXPECT_EQ(leader.answer(387).at(3), "500202");
  EXPECT_EQ(leader.code(398, {"1", "160000"}), "5") << "more than he may give in a day";
  EXPECT_EQ(leader.code(398, {"1", "-5"}), "1");
  EXPECT_EQ(leader.code(398, {"4", "0", "nobody"}), "4");

  EXPECT_THAT(leader.answer(399, {"500105"}), ElementsAre("0", "500105", "1", "50000"));
  EXPECT_EQ(leader.code(399, {"500105"}), "4");
  EXPECT_EQ(leader.code(399, {"500109"}), "5");

  EXPECT_THAT(leader.answer(396, {"0", "30", "46"}),
              ElementsAre("0", "350", "5", "130009", "1", "1", "5", "130015", "1", "5"));
  EXPECT_EQ(leader.code(396, {"0", "45"}), "5") << "for better guilds";
  EXPECT_EQ(leader.code(396, {"0", "1", "1"}), "6");
  // Of the 2000 earned by giving, 350 went for the goods, and the refused orders took nothing.
  EXPECT_EQ(leader.answer(387).at(6), "1650");
}

TEST_F(Guilds, FightEachOtherInTheEvening) {
  const std::string guild = found();
  join(member, guild);
  const Fields team = {"card-2009331", "card-2005331", "card-2001331", "0", "0", "0", "0"};
  EXPECT_EQ(leader.code(422, team), "6") << "nobody is chosen";
  server.control("set diamonds 5");
  EXPECT_EQ(leader.code(424), "6");
  server.control("set diamonds 50");
  // The old list is read before the new one is paid for, so that the loops can compare the ids in
  // both.
  const Fields known = leader.answer(386), others = leader.answer(424);
  ASSERT_EQ(others.size(), 2u + 6 * 5);
  for (std::size_t at = 2; at < others.size(); at += 5)
    for (std::size_t old = 6; old < known.size(); old += 5)
      EXPECT_NE(others[at], known[old]) << "he has paid for new ones";
  const std::string rival = leader.answer(386).at(6);
  EXPECT_THAT(leader.answer(423, {rival}), ElementsAre("0", rival));
  EXPECT_EQ(leader.code(423, {rival}), "7");
  EXPECT_NE(member.letterOf("7"), "");
  EXPECT_EQ(leader.code(422, {"nobody", "0", "0", "0", "0", "0", "0"}), "7");
  EXPECT_EQ(leader.code(422, team), "0");
  EXPECT_EQ(leader.code(422, team), "4");
  EXPECT_THAT(member.answer(422, team), ElementsAre("0", "50"));
  // Leaving and coming back lets him put up a team again, though not be paid again.
  member.answer(389);
  join(member, guild);
  EXPECT_THAT(member.answer(422, team), ElementsAre("0", "0")) << "he was paid for this war";
  // Set before the clock moves, because the war is fought as the day passes.
  server.control("set odds 9000");
  server.control("clock +86400");

  const Fields told = leader.answer(384, {"1"});
  Fields report, reward;
  // A later letter of a kind takes the place of an earlier one, and a kind not found leaves its
  // fields empty.
  for (std::size_t at = 1; at + 13 <= told.size(); at += 13)
    for (auto [kind, letter] : {std::pair{"6", &report}, {"8", &reward}})
      if (told[at] == kind) *letter = {told.begin() + long(at), told.begin() + long(at + 13)};
  ASSERT_FALSE(report.empty());
  EXPECT_EQ(report[5], "1") << "won";
  // The text up to the first slash or dash names a battle; without either, the whole field is
  // taken.
  const std::string first = report[9].substr(0, report[9].find_first_of("/-"));
  EXPECT_EQ(leader.code(361, {"2", report[1], first}), "0");
  EXPECT_EQ(leader.code(361, {"2", report[1], "99999"}), "1");
  ASSERT_FALSE(reward.empty());
  // Each round hands the lead over and back, so he keeps it, and 65 rounds bring more letters than
  // the 60 that are kept.
  for (int i = 0; i < 65; i++) {
    leader.answer(421, {member.id});
    member.answer(421, {leader.id});
  }
  EXPECT_EQ(leader.letters().size(), 60u) << "the oldest make room";
  EXPECT_EQ(leader.letterOf("8"), reward[1]) << "but no reward does";
  EXPECT_THAT(leader.answer(425, {reward[1]}), ElementsAre("0", reward[7], reward[8]));
  EXPECT_EQ(leader.code(425, {reward[1]}), "4") << "it is given once";
}

// Whatever players do, and in whatever order: everybody is in one guild at most, and each guild has its leader.
TEST_F(Guilds, StayWholeAfterAnyOrderOfSteps) {
  // The account is split after five letters by login, so a name needs at least that many.
  Member third(server, "third1");
  server.control("set diamonds 100000");
  Member* const players[] = {&leader, &member, &third};
  // A fixed seed gives the same steps in each run, so a failure can be repeated; the plain
  // remainder avoids the library's distributions, whose results may differ between platforms.
  std::mt19937 random(7);
  const auto any = [&](std::size_t count) { return random() % count; };
  const auto someGuild = [&] { return std::to_string(21 + any(6)); };
  for (int step = 0; step < 400; step++) {
    // Both may be the same player, so turning out or promoting oneself is tried too.
    Member &who = *players[any(3)], &other = *players[any(3)];
    switch (any(10)) {
    case 0: who.answer(381, {"Guild " + std::to_string(step), ""}); break;
    case 1:
    case 2: who.answer(383, {someGuild(), ""}); break;
    case 3:
    case 4: who.answer(385, {"1", who.letterOf("1")}); break;
    case 5: who.answer(389); break;
    case 6: who.answer(390, {other.id}); break;
    case 7: who.answer(421, {other.id}); break;
    case 8: who.answer(391, {std::to_string(any(2))}); break;
    case 9:
      // About a tenth of the steps come here and a quarter of those move the clock, some ten times
      // in 400 steps, by 8 hours and 20 minutes.
      if (any(4) == 0) server.control("clock +30000");
    }
  }
  // Shared by all the guilds, so somebody listed in two fails at the second insert.
  std::set<std::string> seen;
  const Fields guilds = leader.answer(382, {"1"});
  for (std::size_t at = 1; at + 7 <= guilds.size(); at += 7) {
    const Fields guild = leader.answer(394, {guilds[at]});
    int leaders = 0;
    for (std::size_t one = 8; one + 8 <= guild.size(); one += 8) {
      EXPECT_TRUE(seen.insert(guild[one]).second) << guild[one];
      leaders += guild[one + 2] == "1";
    }
    EXPECT_EQ(leaders, 1) << guilds[at];
  }
}
