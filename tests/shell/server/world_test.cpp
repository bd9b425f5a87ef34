/*
 * Checks the people, guilds, rankings and plans that fill the game around the players. Most tests
 * build a World directly on the fixture's folder and two accounts, without any network; a second
 * World on the same folder shows what the first one saved. Time is moved with putClock, which
 * reaches beyond a single World and has to be put back. The last two tests run a whole server and
 * look at how several accounts get on with each other.
 */
#include "shell/server/battle/requests.h"
#include "shell/server/client.h"
#include "shell/server/commands.h"
#include "shell/server/world/world.h"

#include <set>
#include <thread>

using server::Person;
using server::Player;
using server::World;

namespace {

// A world without a server around it, with two accounts.
struct WorldTest : Folder, testing::Test {
  WorldTest() {
    for (auto name : {"Ann", "Ben"}) {
      // The entry is in the map before its size is taken below, so Ann becomes 1000001 and Ben
      // 1000002. The tests rely on these numbers.
      auto& player = accounts[name] = std::make_unique<Player>("", fresh);
      player->set("nickname", name);
      player->set("user-id", 1000000 + std::ssize(accounts));
    }
  }
  World world() {
    // The map holds unique pointers and cannot be copied, so a World works on the fixture's own
    // players, and what it does to them is still there for the next World. Both accounts count as
    // online.
    return World(
        {.texts = places::answers, .data = root, .fresh = fresh, .accounts = accounts, .isOnline = [](const Player&) {
           return true;
         }});
  }
  // The values of a new player, read once and given both to the accounts and to each World.
  const server::Values fresh = server::readValues(std::filesystem::path(places::answers) / "new_player");
  std::map<std::string, std::unique_ptr<Player>> accounts;
};

} // namespace

TEST_F(WorldTest, IsTheSameAfterARestart) {
  std::vector<std::string> before;
  const auto names = [](World world) {
    std::vector<std::string> names;
    for (auto& row : world.ranking("coins", 1000).rows) names.push_back(row.person.name + row.person.guild);
    return names;
  };
  // Each call builds its own World, so equal lists mean that names, guilds and order do not depend
  // on chance at the start.
  EXPECT_EQ(names(world()), names(world()));
  EXPECT_GT(names(world()).size(), 200u);
}

TEST_F(WorldTest, KeepsWhatIsDoneToItsPeople) {
  std::string rich, guild;
  {
    World first = world();
    const auto ranking = first.ranking([](const Person& person) { return person.isInhabitant ? person.coins : 0; });
    rich = ranking.rows.at(0).person.id;
    EXPECT_EQ(ranking.placeOf(rich), 1);
    // An account is given 0 by the function above, and who has 0 gets no place; places count from
    // 1.
    EXPECT_EQ(ranking.placeOf("1000001"), 0);
    EXPECT_TRUE(first.player(rich).pay("coins", 100));
    first.player(rich).set("battle-score", 123456789);
    // One point more than the richest inhabitant puts Ann before him, which shows that accounts
    // and inhabitants share one ranking.
    first.player("1000001").set("battle-score", 123456790);
    EXPECT_EQ(first.guildOf("1000001"), nullptr);
    guild = first.foundGuild("Us", "1000001").text("id");
    // Membership follows from this list: Ben's person below tells guild "1" though nothing was set
    // on Ben himself.
    first.shared("guild-1").change("members").push_back("1000002");
    first.save();
  }
  World again = world();
  EXPECT_EQ(again.player(rich).number("coins"), again.person(rich).coins);
  const auto best = again.ranking("battle-score", 1000);
  EXPECT_EQ(best.placeOf("1000001"), 1);
  EXPECT_EQ(best.placeOf(rich), 2);
  EXPECT_EQ(again.person("1000001").guild, guild);
  EXPECT_EQ(again.person("1000002").guild, "1");
  EXPECT_EQ(again.guild(guild), again.guildOf("1000001"));
  again.remove("guild-" + guild);
  EXPECT_EQ(again.guild(guild), nullptr);
  // This is a third World, built without a save of the second, so removing a guild must take
  // effect at once.
  EXPECT_EQ(world().guildOf("1000001"), nullptr);
  EXPECT_THROW(again.player("12"), std::runtime_error);
  // Names that are empty or contain a slash are refused, since they do not name one shared thing
  // in its place.
  for (auto name : {"../people/1", "", "guild-/1"}) EXPECT_THROW(again.shared(name), std::runtime_error) << name;
}

// Everybody's teams stand on the field like a player's own, and levels decide.
TEST_F(WorldTest, FightsLikeThePlayer) {
  // The local variable hides the method of the same name, hence this->.
  World world = this->world();
  auto people = world.people();
  std::ranges::sort(people, std::ranges::greater(), &Person::power);
  // The two accounts are taken out, so that only inhabitants fight.
  std::erase_if(people, [](auto& person) { return !person.isInhabitant; });
  int won = 0;
  for (std::size_t i = 0; i < 20; i++) {
    // The strongest meets the weakest, the second strongest the second weakest, and so on. In
    // round 19 it is people[19] against people[size - 20].
    Player &strong = world.player(people[i].id), &weak = world.player(people[people.size() - 1 - i].id);
    using namespace server::combat;
    const auto red = keptTeam(strong, Arena);
    EXPECT_EQ(red.cards.size(), 5u);
    won += battle(strong, {.kind = Arena, .red = red, .blue = {keptTeam(weak, Arena)}}, unsigned(i)).won;
  }
  EXPECT_EQ(won, 20);
  // Who has the same cards as the player meets him, too.
  using namespace server::combat;
  const auto team = keptTeam(*accounts.at("Ann"), Ladder);
  const auto result = battle(*accounts.at("Ann"), {.kind = Ladder, .red = team, .blue = {team}}, 1);
  // Both sides have the same cards here, and the record tells them apart by putting "other-"
  // before the name of the opponent's.
  EXPECT_THAT(result.record, testing::HasSubstr("other-" + team.cards[0].id));
}

// People climb, and earn again what they have lost; what they got stays.
TEST_F(WorldTest, MovesWithTheCalendar) {
  World world = this->world();
  // A copy of the people as they are now, to compare with after the clock has moved.
  const auto before = world.people();
  const std::string rich = before[0].id;
  world.player(rich).set("coins", 0LL);
  // Something that holds for one day only; below it must be empty again, while the honour stays at
  // 77.
  world.player(rich).set("today-packs", "1");
  world.player(rich).set("honour", 77);
  server::putClock(30 * 86400);
  const auto after = world.people();
  int climbed = 0;
  for (std::size_t i = 0; i < before.size(); i++) {
    // The lists are compared by index, so people must also keep their order while time passes.
    EXPECT_GE(after[i].level, before[i].level);
    climbed += after[i].level > before[i].level;
  }
  EXPECT_GT(climbed, 100);
  EXPECT_GT(world.person(rich).coins, 0) << "earned again";
  EXPECT_EQ(world.player(rich).number("coins"), world.person(rich).coins);
  EXPECT_EQ(world.player(rich).number("honour"), 77);
  EXPECT_EQ(world.player(rich).text("today-packs"), "");
  // Three years on, some people must still be below level 20, however far the others have climbed.
  server::putClock(3 * 365 * 86400ll);
  const auto beginners = std::ranges::count_if(world.people(), [](auto& person) { return person.level < 20; });
  EXPECT_GT(beginners, 7) << "whom a new player can beat";
  // The clock is not part of the World, so it would stay moved for the tests that follow.
  server::putClock(0);
}

// Who is away answers when he is back, and plans come true in their order.
TEST_F(WorldTest, LetsPeopleAnswerInTime) {
  World world = this->world();
  std::string said;
  const Fields request;
  Player* nobody = nullptr;
  // The plans need a call to run with; here it has an empty request and no player, which is enough
  // because the plans below ignore it.
  server::Call call{request, nobody, {}, {}, {}, {}};
  for (auto& person : world.people()) {
    if (!person.isInhabitant) continue;
    // An answer comes later than now, but within seven days.
    EXPECT_GT(world.answersAt(person, server::now()), server::now());
    EXPECT_LT(world.answersAt(person, server::now()), server::now() + 7 * 86400);
    EXPECT_NE(world.says(person, "reply", 5, "Ann"), "");
  }
  world.later(server::now() + 1000, [&](server::Call&) { said += "later"; });
  // Entered second but already due, so passPlans runs it and leaves the other, which nextPlan then
  // still tells of.
  world.later(server::now() - 1, [&](server::Call&) { said += "now"; });
  world.passPlans(call);
  EXPECT_EQ(said, "now");
  EXPECT_GT(world.nextPlan(), server::now());
}

TEST_F(ServerTest, LetsPlayersLendEachOtherTheirHeroes) {
  server::Server server(settings);
  server.control("begin level 99");
  Client ann(server.gamePort()), ben(server.gamePort());
  for (auto [client, name] : {std::pair{&ann, "Ann"}, {&ben, "Ben"}}) {
    client->ask(1, login(name + std::string("-account")));
    client->ask(2, {name});
  }
  bool met = false;
  // One list of offers need not contain Ben, so Ann asks again, up to 45 times. The first request
  // carries "0" and the later ones "1".
  for (int tries = 0; tries < 45 && !met; tries++) {
    const Fields offers = ann.ask(23, {tries ? "1" : "0"});
    // Two leading fields and 40 offers of eight fields make 322.
    ASSERT_EQ(offers.size(), 2 + 8 * 40u) << offers[0];
    EXPECT_THAT(offers, testing::Not(testing::Contains("Ann")));
    met = std::ranges::count(offers, "Ben") > 0;
  }
  EXPECT_TRUE(met);
}

TEST_F(ServerTest, GivesEachOfManyWhoComeAtOnceANumberOfHisOwn) {
  constexpr std::size_t count = 12;
  server::Server server(settings);
  std::vector<std::thread> threads;
  // i is captured by value, because the loop changes it while the threads are running.
  for (std::size_t i = 0; i < count; i++)
    threads.emplace_back([&, i] { Client(server.gamePort()).ask(1, login("account-" + std::to_string(i))); });
  for (auto& thread : threads) thread.join();
  // A set keeps equal numbers only once, so its size is 12 only if no two accounts share one. The
  // files are read while the server still runs, so they must have been written by the time the
  // logins are answered.
  std::set<Fields> numbers;
  for (auto& file : std::filesystem::directory_iterator(folder / "accounts"))
    numbers.insert(server::readValues(file.path()).at("user-id"));
  EXPECT_EQ(numbers.size(), count);
}
