/*
 * Checks how semicolon-separated text becomes cells, then rows of typed models, and how those rows
 * are found by key. Most tests write a table and then build the list that reads it, so the write
 * has to come first. Shared systems keep what they have read and must be cleaned before a changed
 * table shows. What a repeated key or an unknown one gives differs from list to list, and the
 * tests pin each case down.
 */
#include "data/config.h"
#include "data/device.h"
#include "data/equipment.h"
#include "data/fragments.h"
#include "data/hero_levels.h"
#include "data/heroes.h"
#include "data/monsters.h"
#include "data/props.h"
#include "data/stages.h"
#include "data/texts.h"

// What a table's text becomes: "+" begins a row, then each cell with its row and column.
struct Told : YGameDataModel {
  void addModel() override { told += "+"; }
  // The numbers come from the reader and not from counting addModel calls, so skipped lines show
  // up as gaps in the row numbers.
  void setData(int row, int column, std::string_view cell) override {
    told += eng::fmt("%d.%d=%s ", row, column, cell);
  }
  std::string told;
};

// The first line is a heading and is dropped. A sign at the end of a line opens one more, empty
// cell: "a;b;c;" gives four. Lines without a sign are skipped but still counted, which is why "c"
// lands in row 3. A row that begins with an empty cell ends the table, so "b;" behind ";;" is
// lost, yet as the very first row ";;" is told as three empty cells.
TEST(TableText, IsCutIntoCells) {
  struct {
    const char *text, *told;
  } cases[] = {
      {"", ""},
      {"id;name;", ""},
      {"id;name;\n", ""},
      {"id;name;\na;b;c;\n", "+0.0=a 0.1=b 0.2=c 0.3= "},
      {"id\na;;\nb;\n", "+0.0=a 0.1= 0.2= +1.0=b 1.1= "},
      {"id\na;b\nc;\n", "+0.0=a 0.1=b +1.0=c 1.1= "},
      {"id\na;b\n", "+0.0=a 0.1=b "}, // the last cell needs no sign behind it
      {"id\na;\n\nb\nc;\n", "+0.0=a 0.1= +3.0=c 3.1= "},
      {"id\na;\nb;", "+0.0=a 0.1= "}, // a line without its end may have been cut off
      {"id\na;\n;;\nb;\n", "+0.0=a 0.1= "},
      {"id\n;;\n", "+0.0= 0.1= 0.2= "},
  };
  for (auto& c : cases) {
    Told table;
    table.initWithString(c.text);
    EXPECT_EQ(table.told, c.told) << c.text;
  }
}

using Tables = Device;

// Lookups differ on repeated keys: for stages the last row wins, for reward items the first.
// Either way both rows stay in rows().
TEST_F(Tables, FindRowsByTheirKey) {
  // The empty line makes no model, so three rows remain of the four lines below the two headings.
  write("stage_info", "v\nh\n101;Gate;\n102;;7;\n\n101;Gate again;3;\n");
  auto stages = eng::make<KStageInfoList>();
  EXPECT_EQ(stages->rows().size(), 3u);
  EXPECT_EQ(stages->getStageInfoByStageSerialNum(101)->getStageName(), "Gate again");
  EXPECT_EQ(stages->getStageInfoByStageSerialNum(102)->getStageType(), 7);
  // The row of 102 ends before this column, so the field keeps its default "0".
  EXPECT_EQ(stages->getStageInfoByStageSerialNum(102)->getStageNum(), "0");
  EXPECT_EQ(stages->getStageInfoByStageSerialNum(103), nullptr);

  write("award_items", "v\nh\n5;first;\n5;second;;;;;;;;;2;\n");
  auto props = eng::make<KRewardItemInfoList>();
  EXPECT_EQ(props->getRewardItemInfoBySerialNum(5)->getRewardItemName(), "first");
  EXPECT_EQ(props->rows()[1]->getUseType(), 2);
  EXPECT_EQ(props->rows()[1]->getUseTypeConst(), 2);
}

// An unknown number gives a made-up model whose name comes from notice_info, not null as with
// stages. Callers can therefore show the result without a check.
TEST_F(Tables, NameWhatIsMissing) {
  write("notice_info", "h\nZ-730;No. %d is missing %s;\nZ-731;Piece %d;\n");
  write("hero_info", "v\nh\n7;Ann;\n");
  auto heroes = eng::make<KCardInfoList>();
  auto* missing = heroes->getCardInfoByCardSerialNum(8);
  // The number fills %d; with no argument for it, %s stays as written.
  EXPECT_EQ(missing->getCardName(), "No. 8 is missing %s");
  EXPECT_EQ(missing->getCardSerialNum(), 8);
  EXPECT_EQ(missing->getCardType(), 1);
  // The made-up card must not join the list, or a failed lookup would change what the game goes
  // through.
  EXPECT_EQ(heroes->rows().size(), 1u);
  EXPECT_EQ(heroes->getCardInfoByCardSerialNum(7)->getCardName(), "Ann");

  write("chip_info", "v\nh\n71;2;Helmet;;;7;\n");
  auto fragments = eng::make<KFragmentInfoList>();
  EXPECT_EQ(fragments->getFragmentInfoByFragmentSerialNum(71)->getCardSerialNum(), 7);
  EXPECT_EQ(fragments->getFragmentInfoByFragmentSerialNum(72)->getFragmentName(), "Piece 72");
  EXPECT_EQ(fragments->getFragmentInfoByFragmentSerialNum(72)->getFragmentSerialNum(), 72);

  auto* skill = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(31);
  EXPECT_EQ(skill->getSkillName(), "No. 31 is missing %s");
  // Unlike cards and fragments, an unknown skill does not carry the number that was asked for.
  EXPECT_EQ(skill->getSkillSerialNum(), 0);
  EXPECT_EQ(words("T-009"), "未找到");
}

TEST_F(Tables, FillFieldsOfTheirOwnKind) {
  write("skill_info", "v\nh\n3011;Blow;\n");
  // Counted from 0, the skill number falls into column 9 and the two 12.7 into columns 28 and 41.
  // One of these is read as a real number, the other as a whole one that is cut to 12.
  write("item_info", "v\nh\n1;Sword;" + std::string(7, ';') + "3011;" + std::string(18, ';') + "12.7;" +
                         std::string(12, ';') + "12.7;\n");
  auto* sword = eng::make<KEquipInfoList>()->getEquipInfoByEquipSerialNum(1);
  EXPECT_EQ(sword->equipSkills[0]->getSkillName(), "Blow");
  // An empty skill cell leaves the slot null and does not fetch the made-up skill for an unknown
  // number.
  EXPECT_FALSE(sword->equipSkills[1]);
  EXPECT_FLOAT_EQ(sword->getStrGrowVal(), 12.7f);
  EXPECT_EQ(sword->getHitVal(), 12);

  // Materials come as pairs of serial and amount: 3002 twice and 3007 once, with zeros for the two
  // unused places. The comma list behind the 500 becomes a vector, and a lone 0 there means an
  // empty one.
  write("item_combine", "v\nh\n5001;3002;2;3007;1;0;0;0;0;500;6001,6002;1;2;1;\n5002;0;0;0;0;0;0;0;0;0;0;\n");
  auto recipes = eng::make<KEquipSynthesizeInfoList>();
  auto* recipe = recipes->getEquipSynthesizeInfoByEquipSerialNum(5001);
  EXPECT_EQ(recipe->materialSerialNums, (std::array{3002, 3007, 0, 0}));
  EXPECT_EQ(recipe->materialNums, (std::array{2, 1, 0, 0}));
  EXPECT_EQ(recipe->getCanSynthesizeArr(), (std::vector{6001, 6002}));
  EXPECT_TRUE(recipes->rows()[1]->getCanSynthesizeArr().empty());

  // From the third cell on, kinds and serials alternate: 4 with 201 is a hero, 5 with 305 and 5
  // with 306 are equipment.
  write("boss_info", "v\nh\n101;7;4;201;5;305;5;306;\n102;8;0;307;9;1;6;0;\n");
  auto bosses = eng::make<LBossInfoList>();
  auto* boss = bosses->getBossInfoByBossSerialNum(101);
  EXPECT_EQ(boss->getHeroSerialNum(), std::vector{201});
  EXPECT_EQ(boss->getEquipSerialNum(), (std::vector{305, 306}));
  EXPECT_EQ(boss->getDropType(), (std::vector{4, 5, 5}));
  // The second row opens with kind 0, so 307 follows the 5 that ended the row before. The kind is
  // carried across rows, which makes their order matter.
  EXPECT_EQ(bosses->rows()[1]->getEquipSerialNum(), std::vector{307}); // of the kind that was given last
  // The 0 itself is not noted as a drop type, so three pairs leave two types.
  EXPECT_EQ(bosses->rows()[1]->getDropType(), (std::vector{9, 6}));

  // Needs are joined by "+", with serial and count around "*". The sign at the end adds no third
  // need, and "+73", which has no count, gives none.
  write("hero_chip", "v\nh\n7;0;71*10+72*20+;500;\n8;0;+73;;\n");
  auto compounds = eng::make<ZCompoundFragmentInfoList>();
  auto& needs = compounds->getCompoundFragmentInfoByHeroId(7)->getFragmentArr();
  ASSERT_EQ(needs.size(), 2u);
  EXPECT_EQ(needs[1].serial, 72);
  EXPECT_EQ(needs[1].count, 20);
  EXPECT_TRUE(compounds->getCompoundFragmentInfoByHeroId(8)->getFragmentArr().empty());

  // A bonus cell holds blood, damage and mana in that order. A short one such as "20" sets the
  // blood and leaves the others 0.
  write("hero_breakup", "v\nh\n7;Ann;10:5:8;20;1:2:3:4;\n7;Bea;\n");
  auto breakups = eng::make<KCardStrengthInfoList>();
  auto* ann = breakups->getCardStrengthInfoByCardSerialNum(7);
  // Both rows have key 7; the first one wins.
  EXPECT_EQ(ann->getCardName(), "Ann");
  EXPECT_EQ(ann->breakupBonus[0].mana, 8);
  EXPECT_EQ(ann->breakupBonus[1].blood, 20);
  EXPECT_EQ(ann->breakupBonus[1].damage, 0);
}

TEST_F(Tables, AddUpTheCostOfStrengthening) {
  // Behind the level come pairs of coin and smelt, one pair for each kind.
  write("strengthen_cost", "v\nh\n1;10;1;20;2;\n2;30;3;40;4;\n");
  auto costs = eng::make<TStrengthenCostLevelModel>();
  // Totals add the levels up to the one asked for: kind 1 at level 2 costs 10 + 30 coins and 1 + 3
  // smelt. Level 5 is unknown, so its total stops at 40 and 4 and reports false. Level 0 and the
  // kinds 0 and 10 cost nothing and still count as known.
  struct {
    int level, kind;
    bool known;
    int coin, smelt;
    bool totalKnown;
    int totalCoin, totalSmelt;
  } cases[] = {{0, 1, true, 0, 0, true, 0, 0},    {2, 1, true, 30, 3, true, 40, 4}, {2, 2, true, 40, 4, true, 60, 6},
               {5, 1, false, 0, 0, false, 40, 4}, {1, 0, false, 0, 0, true, 0, 0},  {1, 10, false, 0, 0, true, 0, 0}};
  for (auto& c : cases) {
    // Starting from -1 shows that both results are written even when the answer is false.
    int coin = -1, smelt = -1;
    EXPECT_EQ(costs->getStrengthenCostByLevel(c.level, c.kind, coin, smelt), c.known) << c.level << " " << c.kind;
    EXPECT_EQ(coin, c.coin);
    EXPECT_EQ(smelt, c.smelt);
    // Takes the same variables again, so the total has to start from 0 and not from the cost just
    // written.
    EXPECT_EQ(costs->getStrengthenTotalCostByLevel(c.level, c.kind, coin, smelt), c.totalKnown);
    EXPECT_EQ(coin, c.totalCoin);
    EXPECT_EQ(smelt, c.totalSmelt);
  }
}

TEST_F(Tables, ForgetTheSkillLinksOfACardThatIsGone) {
  auto* skills = KSkillSystem::shareKSkillSystem();
  for (auto id : {"A", "B"}) {
    skills->getSkillLinkArr().push_back(eng::make<KCardSkillLinkInfo>());
    skills->getSkillLinkArr().back()->setCardId(id);
  }
  auto* a = skills->getCardSkillLinkInfoByCardId("A");
  auto* b = skills->getCardSkillLinkInfoByCardId("B");
  a->setCardSkillLink("C", "11", 2);
  a->setCardSkillLink("C", "11", 4); // there is no such place
  b->setCardSkillLink("C", "12", 0);
  skills->delLinkedByCardId("C");
  // A freed place holds "0", not an empty string.
  EXPECT_EQ(a->links[2].cardId, "0");
  EXPECT_EQ(b->links[0].cardId, "C"); // one a call
  skills->delLinkByCardId("A");
  // C was linked by others but has no entry of its own, so nothing is removed.
  skills->delLinkByCardId("C");
  EXPECT_FALSE(skills->getCardSkillLinkInfoByCardId("A"));
  EXPECT_EQ(skills->getSkillLinkArr().size(), 1u);
}

TEST_F(Tables, TakeThePlaceOfTheOneWithTheirName) {
  auto* manager = YGameDataManager::shareGameDataManager();
  // Such a length puts the characters on the heap, where a use after their release can be noticed.
  const std::string name = "a name that is too long to lie in its string";
  // The reference returned by make ends with this statement, so the manager has to hold the model
  // itself.
  manager->initDataByPfile(name, *eng::make<YGameDataModel>(), false);
  auto model = eng::make<YGameDataModel>();
  // The name passed in belongs to the model that is being replaced. The manager must be done with
  // it, or have its own copy, before it lets the old model go.
  manager->initDataByPfile(manager->getDataModel(name)->fileName, *model, false);
  EXPECT_EQ(manager->getDataModel(name), model.get());
}

TEST_F(Tables, TellTheLevelOfAHero) {
  write("hero_upgrade", "v\nh\n1;0;;5;\n2;100;\n3;300;\n");
  auto* levels = KCardLevelSystem::shareKCardLevelSystem();
  // Experience counts from the start of the level: 299 is 199 past the 100 that level 2 needs. At
  // the limit or the last level nothing is left over, so 150 with limit 2 gives 0. A limit of -1,
  // or one beyond the table, does not hold the hero back, and a negative total gives level 0.
  struct {
    int total, limit, level, exp;
  } cases[] = {{0, 3, 1, 0},   {99, 3, 1, 99}, {100, 3, 2, 0},   {299, 3, 2, 199}, {300, 3, 3, 0},
               {900, 3, 3, 0}, {150, 2, 2, 0}, {150, 50, 2, 50}, {150, -1, 2, 50}, {-5, 3, 0, -5}};
  for (auto& c : cases) {
    auto reached = levels->getCurrLevelAndCurrExpByTotalExp(c.total, c.limit, 1);
    EXPECT_EQ(reached.level, c.level) << c.total;
    EXPECT_EQ(reached.exp, c.exp) << c.total;
  }
  EXPECT_EQ(levels->getTotalExpByLevel(1, 2), 5); // an empty cell leaves no gap
  // A level and a kind beyond the table fall back to the last row and its last value.
  EXPECT_EQ(levels->getTotalExpByLevel(9, 9), 300);
  // No level follows the third, so there is nothing to reach.
  EXPECT_EQ(levels->getExpLimitByLevel(3, 1), 0);
  KCardLevelSystem::cleanKCardLevelSystem();
  write("hero_upgrade", "v\nh\n");
  EXPECT_EQ(KCardLevelSystem::shareKCardLevelSystem()->getTotalExpByLevel(1, 1), 0);
}

TEST_F(Tables, GiveConfigurationByType) {
  write("base_config", "v\nh\n"
                       "Count;INT;12;\nRate;FLOAT;1.5;\nName;STR;words;\nlower;int;3;\n"
                       "Row;ARR;1,,3,;\nList;LIST;['a','b'];\nNone;LIST;[];\n"
                       "Steps;DICT;{'1':'10','grade':'2.5','a':'b':'c':'d'};\nEmpty;DICT;{};\n"
                       "Price;INT;1;\nPrice_xk;INT;2;\n");
  using V = std::vector<std::string>;
  EXPECT_EQ(config::num("Count"), 12);
  EXPECT_FLOAT_EQ(config::real("Rate"), 1.5f);
  EXPECT_EQ(config::text("Name"), "words");
  // An empty piece between two commas is kept, the one behind the last comma is not.
  EXPECT_EQ(config::list("Row"), (V{"1", "", "3"}));
  EXPECT_EQ(config::list("List"), (V{"a", "b"}));
  EXPECT_EQ(config::list("None"), V{"]"});
  // A whole number as key is matched against its text, here '1'.
  EXPECT_EQ(config::num("Steps", 1), 10);
  EXPECT_FLOAT_EQ(config::real("Steps", "grade"), 2.5f);
  // In a run of colons the pieces still pair up two by two, so 'c' leads to 'd'.
  EXPECT_EQ(config::text("Steps", "c"), "d");
  EXPECT_EQ(config::num("Steps", 2, 7), 7);
  EXPECT_EQ(config::num("Nowhere", {}, 7), 7);
  // Asking for text where a list is stored counts as not found and gives the fallback.
  EXPECT_EQ(config::text("Row", {}, "no text"), "no text");
  // Type names are matched by case: "int" is not INT, and the row is dropped.
  EXPECT_FALSE(KBaseConfigInfoList::shareKBaseConfigInfoList()->getDataByKey("lower"));
  EXPECT_EQ(config::num("Price"), 1);

  // With this account stored, Price_xk takes the place of Price. The choice is made while the list
  // is built, hence the clean before the next look.
  auto account = eng::list({"key", "-1", "-1", "1", "2", "3.4.1", "2"});
  FSFileManager::writeArrayToFile(*account, "accountInfo.plist", WritableFolder, DeviceKey);
  KBaseConfigInfoList::cleanKBaseConfigInfoList();
  EXPECT_EQ(config::num("Price"), 2);
}
