/*
 * Plays a player's daily climb through a tower against a running server. A floor takes two
 * requests: Battle fixes the fight and sends its record, Result settles it, and both can be
 * repeated after a lost connection without counting twice. A Blessing has to come before the first
 * Battle of a day. Control commands set odds, health and foes, so that wins, defeats and wounds
 * can be arranged; State, LineUp and the battle record then show what the server kept.
 */
#include "battle/record/battle.pb.h"
#include "battle/record/frames.h"
#include "shell/server/client.h"

using testing::ElementsAre;

namespace {
// The numbers run on from 179, so Records is 182; Battle skips 183 and starts again at 184, which
// makes Blessing 192. A name put in the middle would shift the requests after it.
enum Command {
  FloorsAhead = 179,
  State,
  LineUp,
  Records,
  Battle = 184,
  Result,
  Reward,
  PriceOfRevival,
  Revival,
  Offers,
  Purchase,
  Ranking,
  Blessing
};
// Positions in the answer to State, counted from 1 because a field stands before them, up to Stars
// at 11. The tests also cut ranges out of it, such as Floor to Blessed, so the order matters.
enum RunField { Floor = 1, NextFloor, Dead, Tries, Blessed, Attack, Health, Mana, ToReward, ToShop, Stars };

// Ten places and two pets.
const Fields team = {"card-2009331", "card-2005331", "card-2001331", "card-1006113", "card-9"};
// Pads the heroes with "0" to twelve fields, cuts off what goes beyond, and adds a thirteenth. The
// usual team becomes five ids, seven zeros and the last field.
Fields lineUp(Fields heroes = team) {
  heroes.resize(12, "0");
  heroes.push_back("1700000000");
  return heroes;
}

// As the first wave begins: how many heroes, and the enemies' health.
struct Sides {
  std::size_t red = 0;
  std::vector<float> blue{};
};
Sides sides(const Fields& battle) {
  std::string record;
  // The record comes in pieces from field 3 on. They are joined before frames are taken, so it
  // does not matter where the cuts fall. The view below points into this string, which must
  // outlive the loop.
  for (std::size_t piece = 3; piece < battle.size(); piece++) record += battle[piece];
  Sides sides;
  std::string_view rest = record;
  while (const auto frame = battle::takeFrame(rest))
    if (const auto event = frame->event(); auto* round = dynamic_cast<battle::RoundEvent*>(event.get())) {
      sides.red = std::size_t(round->red_soldier_size());
      for (auto& enemy : round->blue_soldier()) sides.blue.push_back(float(enemy.hp_rate()));
    }
  return sides;
}

struct Tower : ServerTest {
  Tower() {
    // The copy of the settings exists before this body runs, and the starting values must be in it
    // before the server is made. The 50 diamonds pay for a first revival at 20, but not for a
    // second at 40.
    begins.begin = {{"tower-star-floor", {"45"}}, {"odds", {"100000"}}, {"diamonds", {"50"}}};
    server = std::make_unique<server::Server>(begins);
    client = enter();
  }
  // When the result is assigned to client, the new connection has logged in before the old one is
  // closed.
  std::unique_ptr<Client> enter() {
    auto entered = std::make_unique<Client>(server->gamePort());
    entered->ask(1, login("somebody"));
    return entered;
  }
  Fields ask(int command, const Fields& fields = {}) { return client->answer(command, fields); }
  std::string run(RunField field) { return ask(State)[field]; }
  // Whether a floor was won is not checked, so with low odds the same loop uses up tries instead.
  Fields climb(int floors) { // the last result
    Fields result;
    for (; floors > 0; floors--) {
      EXPECT_EQ(ask(Battle, lineUp())[0], "0");
      result = ask(Result, {"0"});
    }
    return result;
  }
  server::Settings begins = settings;
  std::unique_ptr<server::Server> server;
  std::unique_ptr<Client> client;
};
} // namespace

TEST_F(Tower, KeepsARunThroughALostLine) {
  EXPECT_THAT(ask(Battle, lineUp()), ElementsAre("2")) << "without the blessing of the day";
  EXPECT_THAT(ask(Blessing, {"4"}), ElementsAre("1"));
  EXPECT_THAT(ask(Blessing, {"2"}), ElementsAre("0"));
  EXPECT_THAT(ask(Blessing, {"1"}), ElementsAre("1")) << "one for each day";
  for (const Fields& wrong :
       {Fields{"0"}, {"card-9", "card-9"}, {"somebody-elses"}, {"0", "0", "0", "0", "0", "0", "0"}})
    EXPECT_THAT(ask(Battle, lineUp(wrong)), ElementsAre("1"));

  const Fields battle = ask(Battle, lineUp());
  EXPECT_EQ(battle.at(1), "1");
  client = enter();
  // Odds of 1 would turn a new fight into a defeat. The equal answer shows that the first Battle
  // fixed the fight and that it is only sent again, whatever line-up comes with the request.
  server->control("set odds 1");
  for (const Fields& other : {lineUp({"card-10"}), {"1700000000"}})
    EXPECT_EQ(ask(Battle, other), battle) << "it cannot be fought in another way";
  EXPECT_THAT(ask(Result, {"0"}), ElementsAre("0", "3"));
  client = enter();
  EXPECT_THAT(ask(Result, {"0"}), ElementsAre("0", "3")) << "the answer was lost";
  // Result was asked twice, yet the floor counts once.
  EXPECT_EQ(run(Floor), "1");
  EXPECT_EQ(run(Stars), "3");
  EXPECT_THAT(ask(Battle, lineUp({"card-10"})), ElementsAre("1")) << "others may come on the tenth floor";
}

TEST_F(Tower, GivesAndSellsOnTheWay) {
  ask(Blessing, {"1"});
  const int blessing = std::stoi(run(Attack));
  EXPECT_THAT(ask(Purchase, {"1"}), ElementsAre("3")) << "the shop is closed";
  EXPECT_THAT(ask(Reward, {"0"}), ElementsAre("1"));
  climb(5);
  EXPECT_EQ(run(ToShop), "0") << "it waits until he has been there";
  EXPECT_EQ(run(ToReward), "0");
  EXPECT_THAT(ask(Purchase, {"3"}), ElementsAre("0", "10", "2", "10"));
  EXPECT_EQ(run(Attack), std::to_string(blessing + 10));
  EXPECT_EQ(run(Health), "10");
  EXPECT_EQ(run(ToShop), "1");
  const Fields reward = ask(Reward, {"0"});
  EXPECT_THAT(Fields(reward.begin(), reward.begin() + 3), ElementsAre("0", "15", "200"));
  EXPECT_THAT(ask(Reward, {"0"}), ElementsAre("1")) << "it is given once";
  climb(1);
  EXPECT_THAT(ask(Reward, {"0"}), ElementsAre("1"));
  climb(4);
  ask(Purchase, {"1"});
  EXPECT_EQ(ask(Purchase, {"1"})[0], "3");

  // On the tenth floor he may jump, as far as half his record.
  EXPECT_THAT(ask(Reward, {"30"}), ElementsAre("4"));
  // Half of the record of 45 is 22, so floor 20 can be reached while 30, refused above, cannot.
  // The climb goes on from 21.
  const Fields jump = ask(Reward, {"20"});
  EXPECT_THAT(Fields(jump.begin(), jump.begin() + 3), ElementsAre("2", "30", "900"));
  EXPECT_EQ(run(NextFloor), "21");
  EXPECT_THAT(ask(Reward, {"20"}), ElementsAre("4")) << "he is there";
  EXPECT_EQ(run(NextFloor), "21");
}

TEST_F(Tower, EndsWithADefeatUnlessTheHeroesStandUpAgain) {
  ask(Blessing, {"2"});
  climb(1);
  EXPECT_EQ(ask(PriceOfRevival)[0], "2") << "nobody has fallen";
  server->control("set odds 1");
  ask(Battle, lineUp());
  EXPECT_THAT(ask(PriceOfRevival), ElementsAre("0", "2", "20"));
  EXPECT_THAT(ask(Revival), ElementsAre("0", "2", "20"));
  // Asking again costs nothing: 30 of the 50 diamonds are left.
  EXPECT_THAT(ask(Revival), ElementsAre("0", "0", "0")) << "the answer was lost";
  // After a paid revival this Result keeps the run on floor 1. The later one, with no revival
  // before it, ends the run: floor 0 and one try fewer.
  EXPECT_THAT(ask(Result, {"0"}), ElementsAre("0", "0")) << "he leaves for now";
  EXPECT_EQ(run(Floor), "1");
  // Health is given in thousandths and 0 means fallen, so of the two foes named only the third
  // still stands, at 0.4.
  server->control("set today-tower-foes floor-1; 0; floor-3; 400");
  EXPECT_THAT(sides(ask(Battle, lineUp())).blue, ElementsAre(testing::FloatNear(.4f, .01f))) << "who still stood there";
  EXPECT_THAT(ask(Revival), ElementsAre("1", "2", "40")) << "he has 30 diamonds left";
  EXPECT_THAT(ask(Result, {"0"}), ElementsAre("0", "0"));
  const Fields over = ask(State);
  EXPECT_THAT(Fields(over.begin() + Floor, over.begin() + Blessed + 1), ElementsAre("0", "1", "1", "2", "1"));
  // Three tries make a day. One is gone, and as the odds are still 1, these two climbs are lost as
  // well.
  for (int tries = 2; tries > 0; tries--) climb(1);
  EXPECT_THAT(ask(Battle, lineUp()), ElementsAre("3"));
  server->control("clock +86400");
  const Fields next = ask(State);
  EXPECT_THAT(Fields(next.begin() + Floor, next.begin() + Blessed + 1), ElementsAre("0", "1", "0", "3", "0"));
}

TEST_F(Tower, HeroesGoOnWithTheirWounds) {
  ask(Blessing, {"2"});
  climb(1);
  const auto wounds = [&] {
    // Thirteen fields come first, then 54 for each hero, with the health as a fraction at offset
    // 50. Five heroes make 13 + 5 * 54 = 283 fields.
    constexpr std::size_t firstHero = 13, width = 54, health = 50;
    const Fields told = ask(LineUp);
    EXPECT_EQ(told.size(), firstHero + team.size() * width);
    double wounds = 0;
    for (std::size_t hero = firstHero; hero < told.size(); hero += width) wounds += 1 - std::stod(told[hero + health]);
    return wounds;
  };
  EXPECT_EQ(wounds(), 0);
  server->control("set today-tower-health card-9; 400; card-2001331; 0");
  // A health of 400 thousandths is a wound of 0.6 and a fallen hero counts 1, together 1.6. The
  // checks after a fight leave a margin of 0.5, since the fight itself moves the sum.
  EXPECT_NEAR(wounds(), 1.6, 1e-6);
  climb(1);
  EXPECT_NEAR(wounds(), 1.6, .5);
  const Fields line = ask(LineUp);
  EXPECT_EQ(Fields(line.begin() + 1, line.begin() + 6).back(), "card-2001331") << "who has fallen stands last";
  climb(1);
  ask(Purchase, {"1"});
  EXPECT_NEAR(wounds(), 1.4, .5) << "which the shop does not change";
  // Three floors are behind him, so seven more complete the tenth.
  climb(7);
  EXPECT_EQ(wounds(), 0) << "the tenth floor heals them all";

  // Who had fallen there joins the others on their field; whoever comes from the line-up stands there from the start.
  server->control("set today-tower-walked 3");
  const Fields next = ask(LineUp);
  EXPECT_EQ(sides(ask(Battle, lineUp({next.begin() + 1, next.begin() + 11}))).red, 3u);
}

TEST_F(Tower, GoesOnWithOthersWhenAllWhoCouldFightAreGone) {
  ask(Blessing, {"2"});
  ask(Battle, lineUp({"card-9", "card-10"}));
  ask(Result, {"0"});
  // Both who fought are put at 0. Holding to the rule that others come only on the tenth floor
  // would leave nobody to fight, so the five may join, card-9 among them.
  server->control("set today-tower-health card-9; 0; card-10; 0");
  EXPECT_EQ(ask(Battle, lineUp())[0], "0");
  EXPECT_EQ(sides(ask(Battle, lineUp())).red, 5u) << "also who had fallen";

  ask(Result, {"0"});
  // A line-up that names only a card he does not have is treated like one in which all have
  // fallen.
  server->control("set today-tower-line card-gone");
  EXPECT_EQ(sides(ask(Battle, lineUp())).red, 5u);
}
