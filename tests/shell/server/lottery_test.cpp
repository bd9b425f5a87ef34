/*
 * Calls the commands of the lottery directly from the server's table, without a server or a line.
 * Each request gets a new call around the same player in memory, so what one command changes is
 * what the next one finds, and tests put values back where they need a fresh start. Draws are
 * random: the tests check either many of them against the table or what has to hold for each. The
 * test of the weekends also moves the clock that the whole process shares.
 */
#include "shell/server/client.h"
#include "shell/server/commands.h"
#include "shell/server/features/cards.h"
#include "shell/server/tables.h"

struct Lottery : testing::Test {
  server::Player player{"", server::readValues(std::filesystem::path(places::answers) / "new_player")};
  Lottery() {
    // Round sums to begin with, from which the tests work out exact prices.
    player.set("diamonds", 5000);
    player.set("coins", 100000);
  }
  Fields ask(int command, const Fields& request) {
    server::Player* whose = &player;
    server::Call call{request, whose, {}, {}, {}, {}};
    return server::gameCommands().at(command)(call);
  }
  // The quality of each thing that an answer lists from a field on, five fields for each.
  static std::vector<int> qualities(const Fields& answer, std::size_t from) {
    // A thing of kind "4" is looked up among the heroes, any other among the items. Ten things
    // from field 7 on fill 57 fields; a rest of fewer than five is left alone.
    std::vector<int> found;
    for (std::size_t i = from; i + 5 <= answer.size(); i += 5)
      found.push_back(server::rowOf(answer[i] == "4" ? "hero_info" : "item_info", answer[i + 1]).number("quality"));
    return found;
  }
};

TEST_F(Lottery, DrawsAsItsChancesAre) {
  std::map<int, int> drawn;
  constexpr int draws = 3000;
  for (int i = 0; i < draws; i++) {
    // Just enough for one draw. The other two lines take away what earlier rounds left, so each
    // round starts with the same draws and cards.
    player.set("diamonds", 100);
    player.set("today-draws", Fields());
    player.set("cards", Fields());
    for (int quality : qualities(ask(84, {"1"}), 7)) drawn[quality]++;
  }
  // Pairs of a quality and its chance in a thousand. A pair 3:250 would expect 3000 * 250 / 1000 =
  // 750 draws and accept 620 to 880. Independent draws spread by at most about 27, so 130 leaves
  // chance ample room.
  for (auto& chance : server::split(server::rowOf("lottery_info", "1").text("chances"), ',')) {
    const Fields parts = server::split(chance, ':');
    EXPECT_NEAR(drawn[std::stoi(parts[0])], draws * std::stoi(parts[1]) / 1000, 130) << "quality " << parts[0];
  }
}

TEST_F(Lottery, BeginsWithSomebodyNew) {
  const std::string common = "1031221";
  // Names are compared and not ids, so that another row with the same name counts as the same
  // hero.
  const auto nameOf = [](const std::string& hero) { return server::rowOf("hero_info", hero).text("name"); };
  // One draw could miss the known hero by luck; a hundred hardly would. Each begins with that hero
  // alone and no deeds.
  for (int i = 0; i < 100; i++) {
    player.set("cards", Fields());
    server::addCard(player, common);
    player.set("deeds", Fields());
    player.set("today-draws", Fields());
    EXPECT_NE(nameOf(ask(84, {"4"}).at(8)), nameOf(common));
  }
}

TEST_F(Lottery, GivesWhatIsPaidFor) {
  const auto cards = player.list("cards").size();
  const Fields ten = ask(84, {"2"});
  ASSERT_EQ(qualities(ten, 7).size(), 10u);
  EXPECT_GE(std::ranges::max(qualities(ten, 7)), 4);
  EXPECT_EQ(player.number("diamonds"), 5000 - 900);
  EXPECT_EQ(player.number("coins"), 100000 + 20000);
  // The list is flat and its size counts fields, of which new cards add tens.
  EXPECT_EQ((player.list("cards").size() - cards) % 10, 0u);

  EXPECT_EQ(ask(84, {"4"})[0], "0") << "one a day is free";
  EXPECT_EQ(ask(84, {"4"}), Fields{"2"});
  // One diamond less than a draw costs. Lack of diamonds is answered with 1 and lack of coins with
  // 3, and the last check shows that no refusal took anything.
  player.set("diamonds", 99);
  player.set("coins", 99);
  EXPECT_EQ(ask(84, {"1"}), Fields{"1"});
  EXPECT_EQ(ask(84, {"5"}), Fields{"3"});
  for (const char* none : {"3", "6", "99", ""}) EXPECT_EQ(ask(84, {none}), Fields{"2"}) << none;
  EXPECT_EQ(player.number("diamonds"), 99);
}

TEST_F(Lottery, BringsTheLuckyHeroWhenTheLuckSuffices) {
  EXPECT_EQ(ask(232, {"1050136"}), Fields{"1"}) << "nobody was offered";
  const Fields offer = ask(231, {"2"});
  ASSERT_EQ(offer.size(), 4u + 8);
  EXPECT_EQ(offer[2], "0");
  EXPECT_EQ(ask(232, {offer[4]}), (Fields{"0", offer[4]}));
  const int needed = server::rowOf("lottery_heros", offer[4]).number("luck");
  // Ten short of what the hero needs, so the draw itself has to bring the rest before it can give
  // him.
  player.set("lottery-luck", needed - 10);
  const Fields draw = ask(84, {"1"});
  EXPECT_EQ(draw[6], "1");
  EXPECT_EQ(draw[7], offer[4]);
  EXPECT_LT(std::stoi(draw[4]), 30);

  const Fields others = ask(231, {"1"});
  EXPECT_EQ(others[2], others[3]) << "they cost diamonds";
  EXPECT_EQ(others[4], offer[4]) << "the chosen one stays";
}

TEST_F(Lottery, DealsNineCardsAndTakesThemOneByOne) {
  const Fields board = ask(80, {"3"});
  ASSERT_EQ(board.size(), 3u + 9 * 5);
  // Asking again shows the same cards and deals no new ones.
  EXPECT_EQ(ask(80, {"3"}), board);
  // Each answer to 82 names the price just paid and the next one, so the loop follows the rising
  // price from card to card.
  int price = std::stoi(board[2]);
  for (int i = 0; i < 9; i++) {
    const long long coins = player.number("coins");
    const Fields won = ask(82, {"3"});
    ASSERT_EQ(won.size(), 9u);
    EXPECT_EQ(won[2], std::to_string(price));
    EXPECT_EQ(player.number("coins"), coins - price);
    price = std::stoi(won[3]);
  }
  EXPECT_EQ(ask(82, {"3"}), (Fields{"0", "1", "0", "0"})) << "none is left";
  const Fields dealt = ask(81, {"3"});
  EXPECT_EQ(dealt.size(), 4u + 9 * 4 + 1);
  EXPECT_EQ(dealt[3], board[2]) << "the first one costs least";
  EXPECT_EQ(player.number("diamonds"), 5000 - 10);
}

TEST_F(Lottery, OpensSomeOnlyAtWeekends) {
  const auto isOpen = [&](const char* moment) {
    // The clock is kept as a distance from the machine's time, so it runs on from the moment
    // given.
    server::putClock(server::readMoment(moment) - server::machineTime());
    const Fields list = ask(83, {});
    for (std::size_t i = 1; i < list.size(); i += 12)
      if (list[i] == "7") return std::stoll(list[i + 3]) - std::stoll(list[i + 2]);
    return 0LL;
  };
  EXPECT_EQ(isOpen("2027-01-01 12:00"), 0) << "a Friday";
  // Twelve hours of Saturday and all of Sunday make 36. Two seconds are allowed, as the clock runs
  // on.
  EXPECT_NEAR(double(isOpen("2027-01-02 12:00")), 36 * 3600, 2);
  EXPECT_NEAR(double(isOpen("2027-01-03 23:00")), 3600, 2);
  EXPECT_EQ(isOpen("2027-01-04 01:00"), 0);
  // Puts the process back on the machine's time, or tests that follow would live in 2027.
  server::putClock(0);
}
