/*
 * Checks how cards are reckoned, sorted, filtered and kept in step with the server, on small
 * tables that the fixture writes. A card draws its values from the hero's row, its skills, the
 * worn pieces and bonuses of other systems, and the tests vary one source at a time. The cards
 * made by the fixture's helper share one hero object, so a later change to the hero shows in a
 * card made before. Answers of the server are built as flat field lists and handed straight to the
 * callbacks, without a connection.
 */
#include "data/hero_book.h"
#include "player/card_requests.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/game.h"
#include "player/prepaid.h"

using testing::ElementsAre;

namespace {
// Fills the columns between the given ones with empty cells, so a wide table row can be told by
// its few used columns: cells 0 and 3 give "a;;;b;". The map must not be empty, as its last key
// sets the width. It is taken by value because reading a missing column inserts it.
std::string row(std::map<int, std::string> cells) {
  std::string line;
  for (int column = 0; column <= cells.rbegin()->first; column++) line += cells[column] + ";";
  return line + "\n";
}

struct Cards : Game {
  Cards() {
    write("base_config", "1\nkey;type;value;\n"
                         "Factor_of_HeroQuality;DICT;{'2':'15','3':'25'};\n"
                         "Factor_of_HeroUpgrade;INT;5;\n"
                         "Factor_of_HeroPrice;INT;10;\n"
                         "Config_of_Card_Sale_Breakup;DICT;{'1':'0.5'};\n"
                         "Breakup_Add_Imperium;DICT;{'1':'3'};\n"
                         "Hero_Soul_Output_Special;DICT;{'20':'10/2/5'};\n"
                         "Hero_Soul_Output_Reg;DICT;{'2':'7/0/1'};\n"
                         "Config_of_ManaCost_CardType;DICT;{'str':'0.5','agi':'0.25'};\n"
                         "Config_of_ManaCost_CardQuality;DICT;{'green':'0.5'};\n"
                         "Config_of_ManaCost_CardQuality_Type;DICT;{'str':'2','agi':'4'};\n");
    // Columns: 4 trigger, 23 strength, 28 speed, 35 next skill, 39 target, 45 adds up, 53 shoes, 54 kind, 61 tenacity
    write("skill_info",
          "1\n\n" + row({{0, "1"}, {23, "*1.5"}, {39, "1"}}) + row({{0, "2"}, {23, "12"}, {39, "1"}}) +
              row({{0, "3"}, {4, "2"}, {23, "12"}, {39, "1"}}) +
              row({{0, "4"}, {23, "10"}, {39, "1"}, {45, "0"}, {54, "7"}}) +
              row({{0, "5"}, {28, "30"}, {39, "1"}, {53, "1"}}) + row({{0, "6"}, {28, "20"}, {39, "1"}, {53, "1"}}) +
              row({{0, "7"}, {39, "1"}, {61, "5"}, {67, "10"}, {69, "20"}}) +
              row({{0, "8"}, {6, "40"}, {23, "3.7"}, {39, "1"}}) + row({{0, "9"}, {23, "1"}, {35, "10"}, {39, "1"}}) +
              row({{0, "10"}, {23, "2"}, {35, "9"}, {39, "1"}}));
    // Rows 20 and 21 serve as heroes, 30 and 31 as pets. Hero 21 has a level limit of 3, which
    // several tests below run into; hero 77 is left out on purpose of having an unknown one.
    write("hero_info", "1\n\n" + row({{0, "20"}, {1, "Ann"}, {2, "1"}, {4, "2"}, {7, "30"}, {11, "2"}, {41, "1"}}) +
                           row({{0, "21"}, {1, "Bob"}, {2, "2"}, {4, "3"}, {7, "3"}, {41, "1"}}) +
                           row({{0, "30"}, {1, "Cat"}, {2, "6"}, {17, "-10"}}) + row({{0, "31"}, {2, "4"}, {17, "7"}}));
    write("hero_breakup", "1\n\n20;Ann;1:2:3;2:2:2;20:10:30;\n");
    write("hero_evolve", "1\n\n22;0;0;0;0;0;0;5;\n");
    // The experience from which a level counts: 100 is just enough for level 2, and 250 gives
    // level 3.
    write("hero_upgrade", "1\n\n1;0;\n2;100;\n3;200;\n4;300;\n");
    write("hero_pro", "1\n\n1;20;\n2;21;\n");
    write("heros_book", "1\n\n1;20;\n2;21;\n");
    write("strengthen_adds", "1\n\n1;;;1;\n2;;;7;\n");
    // This hero is built by hand and not read from row 20, but bears its number, so tables keyed
    // by hero still find him. Attributes not set here are left to the tests.
    hero->setCardSerialNum(20);
    hero->setCardQuality(2);
    hero->setCardLevelLimit(30);
    cards = KCardSystem::shareKCardSystem();
  }
  // Gives a new card at each call, without experience, on the shared hero.
  eng::Ref<KCardInfoModel> card(const KCardInfoModel::Texts& skills = {}) {
    return eng::make<KCardInfoModel>("1", hero, 0, 0, 0, skills);
  }
  // Makes a row of its own for the piece, so changing it touches no other piece. Without a skill
  // the skill places stay as they were made, and the row has no serial number until a test sets
  // one.
  static eng::Ref<KEquipInfoModel> piece(const char* id, int skill = 0) {
    auto info = eng::make<KEquipInfo>();
    if (skill) info->equipSkills[0] = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(skill);
    return eng::make<KEquipInfoModel>(id, info);
  }

  eng::Ref<KCardInfo> hero = eng::make<KCardInfo>();
  KCardSystem* cards = nullptr;
};

// Puts a blank after each id, the last one too, so one text shows both the members and their
// order.
std::string ids(const CardList& list) {
  std::string result;
  for (auto& card : list) result += card->getCardId() + " ";
  return result;
}

// A card as the server lists it.
Fields listed(const char* id, int hero, const char* link = "0", int exp = 0, int isProtect = 0,
              const char* equip = "0") {
  // Fields are read by position. Field 4 is the experience, field 5 the protection that a push
  // leaves out, the 2 in field 7 becomes the first skill, and field 11 names the piece in the
  // first place.
  return {id, hero, link, 1, exp, isProtect, 9, 2, 0, 0, 0, equip, 0, 0, 0, 0, 0};
}
Fields list(const std::vector<Fields>& cards) {
  // The result and the limit of the pack come first, then the cards one after another with nothing
  // between them.
  Fields answer{0, 50};
  for (auto& card : cards)
    for (auto& field : card.texts()) answer.add(field);
  return answer;
}
// The same unasked, which tells no protection.
Fields pushed(int kind, const Fields& card) {
  Fields push{kind, 0};
  // Leaving out field 5 moves the later fields one forward, so a pushed card has 16 fields where a
  // listed one has 17.
  for (int i = 0; i < card.count(); i++)
    if (i != 5) push.add(card.text(i));
  return push;
}
} // namespace

// Whichever list comes first, and the present piece after each later one.
TEST_F(Cards, WearTheirEquipment) {
  // Makes a new object under the same id each time. A card that held on to the first one would go
  // on showing the old strength.
  const auto tellPiece = [](const char* owner, int strength) {
    auto piece = eng::make<KEquipInfoModel>("sword", 100, owner);
    piece->setStrVal(strength);
    KEquipSystem::shareKEquipSystem()->addEquipInfoModelToList(piece);
  };
  const auto strength = [&] {
    auto& worn = cards->getCardInfoModelFromListByCardId("a")->cardEquips[0];
    return worn ? worn->getStrVal() : 0;
  };
  // The card names a piece that is not known yet. It must remember the id, since the piece is told
  // later and has to find its place then. The cards begin at field 2, behind the result and the
  // limit.
  cards->addArrayToList(list({listed("a", 20, "0", 0, 0, "sword")}), 2);
  EXPECT_EQ(strength(), 0);
  tellPiece("a", 5);
  EXPECT_EQ(strength(), 5);
  tellPiece("a", 7);
  EXPECT_EQ(strength(), 7);
}

TEST_F(Cards, SkillsAddToAttributes) {
  hero->setCardStrength(200);
  hero->setTenacityValue(50);
  // Of 200 strength, "*1.5" adds 100. Skill 3 has another trigger and adds nothing. Skill 7 gives
  // 5 tenacity, then 10 and 20 percent of the hero's 50. Skills 9 and 10 name each other as the
  // next one, and 1 + 2 shows that each counts once and the chain ends. In the last case the 12 is
  // not multiplied.
  struct {
    KCardInfoModel::Texts skills;
    float strength, tenacity;
  } cases[] = {{{"1"}, 100, 0},        {{"2"}, 12, 0}, {{"3"}, 0, 0},
               {{"7"}, 0, 5 + 5 + 10}, {{"9"}, 3, 0},  {{"1", "2"}, 112, 0}};
  for (auto& c : cases) {
    EXPECT_EQ(card(c.skills)->getCardModelAddStrength(), c.strength) << c.skills[0];
    EXPECT_EQ(card(c.skills)->getCardModelAddTenacity(), c.tenacity) << c.skills[0];
  }
}

TEST_F(Cards, EquipmentAddsToAttributes) {
  // Skill 4 is marked as not adding up: two of them still give 20, but a third gives nothing more,
  // while three of the unmarked skill 2 give 36. Of two shoe skills the greater counts, whichever
  // is worn first.
  struct {
    std::vector<int> skills;
    float strength, speed;
  } cases[] = {{{4}, 10, 0}, {{4, 4}, 20, 0}, {{4, 4, 4}, 20, 0}, {{2, 2, 2}, 36, 0}, {{5, 6}, 0, 30}, {{6, 5}, 0, 30}};
  for (auto& c : cases) {
    auto worn = card();
    for (size_t i = 0; i < c.skills.size(); i++) worn->cardEquips[i] = piece("1", c.skills[i]);
    EXPECT_EQ(worn->getCardModelAddStrength(), c.strength) << c.skills.size();
    EXPECT_EQ(worn->getCardModelAddSpeed(), int(c.speed));
  }

  // Extra attributes count while they are active and known.
  auto worn = card();
  worn->cardEquips[2] = piece("1");
  worn->cardEquips[2]->setStrVal(4);
  worn->cardEquips[2]->setStrCritVal(2);
  worn->cardEquips[2]->getEquipInfo()->setCritVal(3);
  worn->cardEquips[2]->setArrExtAttribute({"1", "1", "2", "9", "1"});
  worn->cardEquips[2]->setArrExtAttValue({"100", "200", "400", "800", "1600"});
  // One flag fewer than there are attributes: the fifth has none and must not count. The values
  // double from one to the next, so a wrong sum tells which of them slipped in.
  worn->cardEquips[2]->setArrExtAttIsAct({"1", "0", "1", "1"});
  // 4 and 2 of the piece and the active 100 make 106; the 200 is not active. For the critical
  // value the row's 3 and the active 400 count, while kind 9 is unknown.
  EXPECT_EQ(worn->getCardModelStrength(), 106);
  EXPECT_EQ(worn->getCardModelCri(), 403);
}

TEST_F(Cards, AttributesGrowOutOfEachOther) {
  hero->setCardType(2);
  hero->setCardStrength(10);
  hero->setCardStrengthGrowth(1.5f);
  hero->setCardAgility(100);
  hero->setCardAgilityGrowth(20);
  hero->setCardBlood(500);
  hero->setCardDamage(7);
  hero->setCardSpeed(99.9f);
  auto plain = card({"2"});
  // At level 5 strength is 10 + 5 * 1.5 = 17.5 and agility 100 + 5 * 20 = 200.
  plain->setCardLevel(5);
  EXPECT_EQ(plain->getCardModelStrength(), 29); // 17.5 + 12
  // A point of strength is worth 10 blood: 17.5 give 175 and the skill's 12 give 120. The fraction
  // is kept for this, though the strength itself is shown as 29.
  EXPECT_EQ(plain->getCardModelBlood(), 500 + 175 + 120);
  // The hero's own 7 and the 200 of agility, which counts for this type of hero.
  EXPECT_EQ(plain->getCardModelDamage(), 207);
  EXPECT_EQ(plain->getCardModelSpeed(), 100);
  EXPECT_EQ(plain->getCardModelAddSkillBlood(), 175 + 120);

  // A breakthrough gives a share of what the hero has at his last level.
  hero->setCardStrength(0);
  hero->setCardStrengthGrowth(0);
  hero->setCardBlood(1234.9f);
  plain->setCardStrengthLev(3);
  // A fifth of 1234.9 is 246.98, of which 246 are added. The hero's own fraction stays.
  EXPECT_EQ(plain->getCardModelBaseBlood(), 1234.9f + 246);
  // The hero's breakthrough row has three entries, so a level of 10 finds nothing there and must
  // add nothing.
  plain->setCardStrengthLev(10);
  EXPECT_EQ(plain->getCardModelBaseBlood(), 1234.9f);
}

TEST_F(Cards, OtherSystemsStrengthenCards) {
  // Captured by reference, so that a case can change what the bonuses give without registering
  // them again. They are declared before the bonuses and so outlive them.
  std::vector<int> guildSkills, combinations;
  CardBonus talents(CardBonus::Talents, [](auto&) { return std::vector{8, -1}; });
  CardBonus guild(CardBonus::Guild, [&](auto&) { return guildSkills; });
  CardBonus combined(CardBonus::Combinations, [&](auto&) { return combinations; });
  auto own = card();
  // The talents' 3.7 stays whole here, and the unknown skill -1 beside it is passed over.
  EXPECT_EQ(own->getCardModelAddStrength(), 3.7f);
  EXPECT_EQ(own->getCardModelTotalIntegratedSub(), 40);
  struct {
    std::vector<int> guild, combinations;
    float strength;
  } cases[] = {{{0, 2}, {}, 0}, {{2, 0}, {}, 12}, {{8, 8}, {}, 6}, {{}, {0, 2}, 12}, {{2}, {8, 2}, 27}};
  // Takes the talents out, so the cases show the guild and the combinations alone.
  own->setTakeOutTalentEffect(true);
  // In the guild's list a 0 ends the reading: {0, 2} gives nothing, {2, 0} gives 12. Among
  // combinations it is passed over. Fractions are dropped for each guild skill, so twice 3.7 makes
  // 6. The last case is 12 from the guild and 3 + 12 from the combinations.
  for (auto& c : cases) {
    guildSkills = c.guild;
    combinations = c.combinations;
    EXPECT_EQ(own->getCardModelAddStrength(), c.strength);
  }
  own->setTakeOutGuildEffect(true);
  own->setTakeOutCardCombEffect(true);
  EXPECT_EQ(own->getCardModelAddStrength(), 0);

  // What the server reckons lacks the talents alone.
  own->setCardStrengthServer(50);
  // The skill of this piece would add 12, but a strength told by the server stands as it is and
  // stays 50.
  own->cardEquips[0] = piece("1", 2);
  EXPECT_EQ(own->getCardModelStrength(), 50);
  own->setTakeOutTalentEffect(false);
  // 50 + 3.7, cut to a whole number. Leaving out the equipment below changes nothing, as the told
  // value is used there too.
  EXPECT_EQ(own->getCardModelStrength(), 53);
  EXPECT_EQ(own->getCardInfoModelWithoutEquip()->getCardModelStrength(), 53);
}

TEST_F(Cards, PetsAddToHeroesOfTheirTypes) {
  hero->setCardBlood(1000);
  // Pet 30 gives a tenth of the 1000 blood to types 1 and 3, pet 31 gives a plain 7 to all three:
  // 107, 7 and 107.
  for (auto [type, more] : {std::pair{1, 107}, {2, 7}, {3, 107}}) {
    hero->setCardType(type);
    EXPECT_EQ(card()->getCardModelBloodWithPetAdd({"30", "31"}), more) << type;
  }
}

TEST_F(Cards, CostsAndYields) {
  auto own = card();
  own->setCardLevel(20);
  own->setCardStrengthLev(1);
  EXPECT_EQ(own->getCardEatCost(3), 15 * 20 * 3);
  EXPECT_EQ(own->getCardModelTotalLickExp(), 20 * 2 * 5);
  // Level 20 * quality 2 * factor 10 is 400, and the first breakthrough raises it by half.
  EXPECT_EQ(own->getCardModelTotalPrice(), 600);
  EXPECT_EQ(own->getCardModelImperiumNeed(), 3);
  own->setCardStrengthLev(3);
  // The table has an amount for the first breakthrough alone, so at the third nothing is needed.
  EXPECT_EQ(own->getCardModelImperiumNeed(), 0);
  // Hero 20 has an entry of his own, 10/2/5: 10 + 2 * level 20 + 5 * breakthrough 3.
  EXPECT_EQ(own->getCardCore(), 65);
  // Without an entry of his own the one for quality 2 is taken, 7/0/1: 7 + 0 + 3. A level limit of
  // 1 then outweighs both and leaves 1.
  hero->setCardSerialNum(99);
  EXPECT_EQ(own->getCardCore(), 10);
  hero->setCardLevelLimit(1);
  EXPECT_EQ(own->getCardCore(), 1);

  hero->setCardMana(100);
  hero->setCardIntelligence(10);
  hero->setCardQualityValue(2);
  EXPECT_EQ(own->getManaCost1BySkillIndex(), 100);
  EXPECT_EQ(own->getManaCost2BySkillIndex(), 200);
  hero->setCardQualityValue(6);
  EXPECT_EQ(own->getManaCost2BySkillIndex(), 0);

  // A value set on the hero takes the place of the 200 reckoned above. The other one is set to 0
  // so that the piece alone shows below.
  hero->setCardLickExp(80);
  hero->setCardIntegratedSub(0);
  own->cardEquips[0] = piece("1");
  auto info = own->cardEquips[0]->getEquipInfo();
  info->setEquipIntegratedSub(12.7f);
  info->setEquipQuality(4);
  EXPECT_EQ(own->getCardModelTotalLickExp(), 80 + 480);
  own->cardEquips[0]->setStrengthenLevel(10);
  own->cardEquips[0]->setCritCount(2);
  own->cardEquips[0]->setPerfectCritCount(1);
  // The strengthening makes a factor of 1.42 on value times quality; the comparison leaves room
  // for float rounding.
  EXPECT_NEAR(own->getCardModelTotalIntegratedSub(), 12.7 * 4 * 1.42, 0.001);
  EXPECT_EQ(own->getEquipNumFromCardModel(), 0); // no true piece
  info->setEquipSerialNum(5);
  EXPECT_EQ(own->getEquipNumFromCardModel(), 1);
}

TEST_F(Cards, KindsOfCards) {
  auto* bag = KEquipSystem::shareKEquipSystem();
  bag->addEquipInfoModelToList(eng::make<KEquipInfoModel>("sword", 100));
  // The bag had to be filled first, as the pieces are looked up by id. "0" leaves its place bare,
  // and 250 experience gives level 3.
  auto own =
      eng::make<KCardInfoModel>("1", 20, 250, 1, 5, KCardInfoModel::Texts{"2"}, KCardInfoModel::Texts{"0", "sword"});
  EXPECT_EQ(own->getCardLevel(), 3);
  EXPECT_EQ(own->cardEquips[0], nullptr);
  EXPECT_EQ(own->cardEquips[1], bag->getEquipInfoModelFromListByEquipId("sword"));
  own->setAdscriptionCardId("1");
  own->setCardBloodServer(7);
  // The copy shares the pieces instead of copying them, but takes over neither the link nor what
  // the server told, so it is reckoned anew.
  auto copy = own->copyWithZone();
  EXPECT_EQ(copy->cardEquips[1], own->cardEquips[1]);
  EXPECT_EQ(copy->getLinkedState(), KCardInfoModel::NotLinked);
  EXPECT_EQ(copy->getCardBloodServer(), KCardInfoModel::notTold);

  // The texts are pairs of a piece's row and its strengthening. "0" leaves a place bare, and the
  // last "100" has no partner. 1000 experience would go beyond level 3, but that is the limit of
  // hero 21.
  auto hired = KCardInfoModel::createStrengthen(21, 1000, {}, {"100", "4", "101", "5", "0", "0", "100"});
  EXPECT_TRUE(hired->isGotLevelLimit());
  EXPECT_EQ(hired->cardEquips[1]->getStrengthenLevel(), 5);
  EXPECT_EQ(hired->cardEquips[2], nullptr);

  // Putting a piece on takes the other one off.
  auto shield = eng::make<KEquipInfoModel>("shield", 101);
  // The sword lies in cardEquips[1] and must make way, so this index counts from 1, and 7 is the
  // first beyond the six places.
  EXPECT_TRUE(own->installEquipByIndex(shield, 2));
  EXPECT_EQ(shield->getEquipAdscriptionCardId(), "1");
  EXPECT_FALSE(bag->getEquipInfoModelFromListByEquipId("sword")->isWorn());
  EXPECT_FALSE(own->installEquipByIndex(shield, 7));
  // Taking off goes by the piece itself and not by its place; the second time it is no longer
  // worn, hence false.
  EXPECT_TRUE(own->uninstallEquip(shield.get()));
  EXPECT_FALSE(own->uninstallEquip(shield.get()));

  // A piece with the id "0" stands for none and must not fill a place.
  EquipList more{eng::make<KEquipInfoModel>("0", 100)};
  for (auto id : {"a", "b", "c", "d", "e", "f", "g"}) {
    more.push_back(eng::make<KEquipInfoModel>(id, 100));
    bag->addEquipInfoModelToList(more.back());
  }
  // One place is taken by the sword, so five of the seven spare pieces fit and f and g are left
  // over. The loop below needs all six places filled.
  own->installEquipByIndex(bag->getEquipInfoModelFromListByEquipId("sword"), 4);
  std::string worn;
  copy = KCardSystem::copyCardInfoModel(*own, more);
  for (auto& equip : copy->cardEquips) worn += equip->getEquipId() + " ";
  EXPECT_EQ(worn, "sword a b c d e ");
}

TEST_F(Cards, ListsOfCards) {
  CardList list;
  for (auto [id, serial, exp] : {std::tuple{"a", 21, 0}, {"b", 20, 200}, {"c", 21, 300}, {"d", 20, 200}})
    list.push_back(eng::make<KCardInfoModel>(id, serial, exp));
  // A card without a hero row has nothing to be compared by. It drops out of sorted lists, and a
  // filter leaves it among the others.
  list.push_back(eng::make<KCardInfoModel>("none", eng::Ref<KCardInfo>()));
  // Cards that are equal keep the order of the list in both directions, so falling is not simply
  // rising reversed. b, c and d are all at level 3: c has 300 experience, but his hero stops
  // there. An attribute that cannot be sorted by gives an empty list.
  struct {
    tCardAttributeType type;
    const char *rising, *falling;
  } orders[] = {{CardQuality, "b d a c ", "a c b d "}, {CardLevel, "a b c d ", "b c d a "}, {CardCanEvolve, "", ""}};
  for (auto& o : orders) {
    EXPECT_EQ(ids(KCardSystem::sortCardInfoModelList(list, o.type, Ascending)), o.rising) << o.type;
    EXPECT_EQ(ids(KCardSystem::sortCardInfoModelList(list, o.type, Descending)), o.falling) << o.type;
  }
  // Keeping the others must give exactly the rest of the list. Card c alone has reached the level
  // limit of his hero. An unknown attribute matches no card, so the rest is then the whole list.
  struct {
    tCardAttributeType type;
    const char *value, *kept, *others;
  } filters[] = {{CardSerial, "20", "b d ", "a c none "},
                 {CardStrength, "12", "b d ", "a c none "},
                 {CardCanEvolve, "0", "c ", "a b d none "},
                 {tCardAttributeType(31), "0", "", "a b c d none "}};
  // Strength 12 comes from this skill alone, so the filter must look at reckoned values and not at
  // the hero's row.
  list[1]->cardSkills[0] = list[3]->cardSkills[0] = KSkillSystem::shareKSkillSystem()->find(2);
  for (auto& f : filters) {
    EXPECT_EQ(ids(KCardSystem::getCardInfoModelListByStrainer(list, f.type, f.value)), f.kept) << f.type;
    EXPECT_EQ(ids(KCardSystem::getCardInfoModelListByStrainer(list, f.type, f.value, KeepOthers)), f.others) << f.type;
  }
  // The 12 strength by which the one card is ahead are worth 120 blood.
  EXPECT_EQ(KCardSystem::getAddValueByAttributeType(*list[1], *list[0], CardBlood), 120);
}

TEST_F(Cards, CardsComeFromTheServer) {
  auto* server = KCardConnectionServer::shareKCardConnectionServer();
  Fields answer = list({listed("a", 20, "0", 200, 1), listed("b", 77), listed("c", 21, "c"), listed("d", 21, "c")});
  answer.add("cut off");
  // The same answer twice must not double the cards, and a failed one must not touch the limit.
  // The stray field at the end is too short for a card and is dropped.
  server->protocolCallback14(false, answer);
  server->protocolCallback14(false, answer);
  server->protocolCallback14(false, {5, 99});
  EXPECT_EQ(ids(cards->getCardInfoModelList()), "a b c d ");
  EXPECT_EQ(cards->getCardPackLimit(), 50);
  // Holds on to the object itself, so the checks after the push fail if the card was replaced
  // instead of changed.
  eng::Ref<KCardInfoModel> a = cards->getCardInfoModelFromListByCardId("a");
  EXPECT_EQ(a->getCardLevel(), 3);
  EXPECT_EQ(a->cardSkills[0]->getSkillSerialNum(), 2);

  // Changes come unasked. The card stays the same object, and protected.
  auto& links = KSkillSystem::shareKSkillSystem()->getSkillLinkArr();
  links.push_back(eng::make<KCardSkillLinkInfo>());
  links[0]->setCardId("c");
  links[0]->setCardSkillLink("d", "2", 1);
  // A change to an unknown card, as for f, adds it. A new card whose hero is unknown is passed
  // over here, although the full list above accepted b.
  server->protocolCallback7(false, pushed(2, listed("a", 21, "0", 100)));
  server->protocolCallback7(false, pushed(1, listed("e", 20)));
  server->protocolCallback7(false, pushed(2, listed("f", 20)));
  server->protocolCallback7(false, pushed(1, listed("unknown hero", 77)));
  EXPECT_EQ(ids(cards->getCardInfoModelList()), "a b c d e f ");
  EXPECT_EQ(a->getCardInfo()->getCardName(), "Bob");
  EXPECT_EQ(a->getCardLevel(), 2);
  EXPECT_EQ(a->getCardIsProtect(), 1);

  // Links end with the cards that lend, and with the one that heads them.
  server->protocolCallback7(false, {0, 0, "d", "nobody"});
  // The lender d is gone, so his place is cleared while the link of c lives on.
  EXPECT_EQ(links[0]->links[1].cardId, "0");
  // As long as c still names itself as head the link stays; with "0" it is dropped altogether.
  server->protocolCallback7(false, pushed(2, listed("c", 21, "c")));
  EXPECT_EQ(links.size(), 1u);
  server->protocolCallback7(false, pushed(2, listed("c", 21, "0")));
  EXPECT_EQ(links.size(), 0u);

  // After a loss of step the list stands for all cards, when it is whole.
  cards->requestList();
  // A whole card followed by the beginning of another. Taking this list for complete would throw
  // away the remaining cards.
  Fields cut = list({listed("e", 20)});
  cut.add("a");
  const size_t all = cards->getCardInfoModelList().size();
  server->protocolCallback14(false, cut);
  // A good result without a limit is cut short as well and changes nothing.
  server->protocolCallback14(false, {0});
  EXPECT_EQ(cards->getCardInfoModelList().size(), all);
  EXPECT_EQ(cards->getCardPackLimit(), 50);
  server->protocolCallback14(false, list({listed("e", 20)}));
  EXPECT_EQ(ids(cards->getCardInfoModelList()), "e ");
}

TEST_F(Cards, CardsOfABattle) {
  // One card in a battle takes 140 fields. The first piece starts with its row, 100, followed by
  // pairs of an attribute and its value, of which the third, 3 and 33, is the intelligence. Zeros
  // fill up the rest.
  Fields record{"x", 20, 2, 100, 2, 0, 0, 0, 100, 1, 11, 2, 22, 3, 33};
  while (record.count() < 140) record.add(0);
  record.add("cut off");
  EXPECT_THAT(cards->addBattleArray(record), ElementsAre("x"));
  auto* card = cards->getCardInfoModelFromBattleDicByCardId("x");
  EXPECT_EQ(card->getCardLevel(), 2);
  EXPECT_EQ(card->cardEquips[0]->getEquipInfo()->getEquipName(), "Sword");
  EXPECT_EQ(card->cardEquips[0]->getValueOfIntelligence(), 33);
  // Even a place filled with zeros gets a piece, unlike in the lists of the bag's owner.
  EXPECT_NE(card->cardEquips[5], nullptr);
}

TEST_F(Cards, ActivitiesAreAskedForOnce) {
  // Takes over protocol 122 and counts what reaches it, so the first request is still open when
  // the same thing is asked for again.
  struct Spy : eng::Object {
    void heard(bool, const Fields&) { requests++; }
    int requests = 0;
  } spy;
  auto* server = KCardConnectionServer::shareKCardConnectionServer();
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(&spy,
                                                                    {{122, &Spy::heard}}); // keeps the answer back
  EXPECT_EQ(cards->getCardActivityInfoFromArr(20), nullptr);
  EXPECT_EQ(cards->getCardActivityInfoFromArr(20), nullptr);
  // The answer is handed over by hand. Row 2 of the hero books is hero 21, so he has an activity,
  // and asking for 20 afterwards must not send a second request.
  server->protocolCallback122(false, {0, 9, 2});
  EXPECT_EQ(cards->getCardActivityInfoFromArr(20), nullptr);
  EXPECT_NE(cards->getCardActivityInfoFromArr(21), nullptr);
  EXPECT_EQ(spy.requests, 1);
}

TEST_F(Cards, BuyingPets) {
  struct : KCardConnectionServerNotification {
    void petbuyNotification(int code, const std::string& pet) override { told += std::to_string(code) + pet + " "; }
    std::string told;
  } listener;
  std::string offered;
  playerHooks.recharge = [&](const char* reason) { offered += reason; };
  auto* server = KCardConnectionServer::shareKCardConnectionServer();
  server->registerNotificationList(&listener);
  KCoinSystem::shareKCoinSystem()->setCoin(100);
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(100);
  // A good answer holds the pet, the currency and the cost: 10 in coins, 20 in diamonds, and 50 in
  // a third currency that leaves both balances alone. The others are refusals, which name no pet
  // and cost nothing.
  for (auto& answer : {Fields{0, 30, 1, 10}, {0, 31, 2, 20}, {0, 30, 3, 50}, {1, 2}, {1, 1}, {2}, {7}})
    server->protocolCallback195(false, answer);
  EXPECT_EQ(listener.told, "030 031 030 1 1 2 7 ");
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 90);
  EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 80);
  // Recharging is offered for one of the refusals alone.
  EXPECT_EQ(offered, "Buy_Pet_Prepaid_Shortage");
  ASSERT_EQ(alerts.size(), 2u);
  EXPECT_EQ(alerts[0].message + alerts[1].message, "B-132A-179");
  server->protocolCallback196(false, {0, 31});
  EXPECT_EQ(ids(cards->getPetInfoModelList()), "31 ");
  // The listener lives on the stack, so it has to be taken off before the test ends.
  server->removeFromNotificationList(&listener);
}
