// What members give their guild, and what it gives them.
#include "guild/donation_amount.h"
#include "guild/signets.h"
#include "navigation/main_scene.h"
#include "navigation/screens.h"
#include "player/game.h"

using namespace eng;

TEST(Contribution, CostsWholeCoins) {
  const struct {
    int points;
    float pointsForOne;
    int price;
  } cases[] = {{1, .01f, 100},   {3, .01f, 300}, {11, .01f, 1101}, // the last one by the rounding of small numbers
               {5, .001f, 5000}, {10, 10, 1},    {15, 10, 2},      {5, 0, 0}};
  // The price is points divided by points for one coin, rounded up: 15 at 10 for a coin cost 2. A
  // rate of 0 gives the price 0 instead of a division by zero.
  for (auto& [points, pointsForOne, price] : cases)
    EXPECT_EQ(priceOfPoints(points, pointsForOne), price) << points << " points";
}

TEST_F(Game, ASignetCanBeFollowedByLaterOnesOfOtherLevels) {
  write("base_config",
        "1\nkey;type;value;\n"
        "Config_of_Guild_Logo;DICT;{'9':'3/1/0','1':'1/1/0','2':'1/1/5','3':'3/2/10','4':'5','5':'2/1/7'};\n");
  const struct {
    int present;
    std::vector<int> later;
  } cases[] = {{1, {3, 5}}, {9, {1, 2, 5}}, {3, {5}}, {5, {}}, {77, {}}};
  // Later means further on in the config's own order, not a higher id, so 9 comes before 1.
  // Signets sharing the first number are left out: from 1 that drops 2 and keeps 3 and 5. Entry 4,
  // with a single number, never appears, and an unknown id has no successors.
  for (auto& [present, expected] : cases) {
    NGuildManager::shareGuildSystem()->setSignetSkillId(present);
    std::vector<int> later;
    for (auto& signet : laterSignets()) later.push_back(signet.signetId);
    EXPECT_EQ(later, expected) << present;
  }
}

TEST_F(MainScene, GoodsAreMarkedAsFarAsTheContributionReaches) {
  auto* guild = NGuildManager::shareGuildSystem();
  guild->setGuildLevel(1);
  guild->setGuildContribution(1300);
  openScreen(screen("GuildShopLayer"));
  rig.step(.1, 10);
  constexpr auto marked = "world_yixuanze.png", tooDear = "guild_shopgongxianbuzu.png";
  EXPECT_FALSE(rig.shown(tooDear));
  rig.tap("Tessa Crossfield");
  EXPECT_TRUE(rig.shown(marked) && rig.shown(tooDear));
  rig.tap("Snik Boltbiter");
  // Of 1300, the first choice takes 1200. The 100 left do not cover the second, so tapping it
  // changes nothing.
  EXPECT_TRUE(rig.shown("1200")) << "the other one is too dear now";

  rig.tap("s2_material_unselected.png");
  rig.step(.1, 10);
  EXPECT_FALSE(rig.shown(marked));
  rig.tap("Copper Ingot");
  // The sum runs across tabs: 1200 + 50 = 1250.
  EXPECT_TRUE(rig.shown("1250"));
  rig.tap("pvp_yingxiongzia.png");
  rig.step(.1, 10);
  rig.tap("image_hero_head"); // only tells what it is
  // A second tap takes the mark away, leaving 1250 - 1200 = 50.
  rig.tap("Tessa Crossfield");
  EXPECT_TRUE(rig.shown("50")) << "goods of the other tab stay marked";
  EXPECT_FALSE(rig.shown(tooDear));
}
