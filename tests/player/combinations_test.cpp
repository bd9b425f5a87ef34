/*
 * Checks which cards make up a combination, how its level follows the server, and how pets fill
 * their places. The fixture writes the tables, gives the player cards of four heroes and sets up a
 * team, all before the system under test is fetched. A combination depends on the cards in the
 * team and not just on those the player owns.
 */
#include "player/combinations.h"

#include "player/game.h"
#include "player/pet_teams.h"
#include "player/user.h"

using testing::ElementsAre;

// Combinations 1 of heroes 1 and 2, 2 of 2 and 4, 3 of hero 3, 4 of two cards of hero 5.
struct Combinations : Game {
  // Hero 4 is in no table and on no card, so combination 2 can never be complete here. Hero 5 has
  // a card but no place in the team.
  Combinations() {
    write("combine", "1\nid;name;type;heroes;break;skills;max;costs;\n"
                     "1;One;;[2,1];;{'1':'11-12'};;{'1':'100-200'};\n2;Two;;[2,4];;{'2':'21'};;;\n"
                     "3;Three;;[3];;{'1':'31'};;;\n4;Four;;[5,5];;;;;\n");
    write("skill_info", "1\nserial;name;description;\n11;;first;\n12;;second;\n31;;third;\n");
    write("hero_info",
          "1\nserial;name;type;camp;quality;stars;price;levelLimit;leadership;rating;\n"
          "1;Ada;1;1;1;1;0;9;1;10;\n2;Bo;1;1;1;1;0;9;1;10;\n3;Cy;1;1;1;1;0;9;1;10;\n5;Eve;1;1;1;1;0;9;1;10;\n");
    for (int hero : {1, 2, 3, 5}) add(std::to_string(hero), hero);
    // The 4 counts the card ids behind it; "sold" is a card the player does not own. After them
    // come the places of pets, where "-1" marks a locked one.
    WHeroTeamManager::shareWHeroTeamManager()->protocolCallback18(
        false, {0, 7, 7, 7, 7, 0, 0, 4, "1", "2", "sold", "3", "8001", "-1"});
    system = MCardsCombSystem::shareMCardsCombSystem();
  }
  // The returned pointer is borrowed: the card list holds the card.
  KCardInfoModel* add(const std::string& id, int hero, int level = 1) {
    auto card = eng::make<KCardInfoModel>(id, hero);
    card->setCardLevel(level);
    KCardSystem::shareKCardSystem()->addCardInfoModelToList(card);
    return card.get();
  }
  KCardInfoModel* card(const char* id) { return KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(id); }
  static std::vector<int> ids(const MCardsCombSystem::Combinations& rows) {
    std::vector<int> ids;
    for (auto* row : rows) ids.push_back(row->getMCardsCombInfoID());
    return ids;
  }
  MCardsCombSystem* system = nullptr; // has read the tables
};

TEST_F(Combinations, AreMadeUpByTheRightCards) {
  // The active ones come first, 1 and 3, then the rest, each in the order of the table.
  EXPECT_THAT(ids(system->getAllCardCombs()), ElementsAre(1, 3, 2, 4));
  EXPECT_THAT(ids(system->getAllCardComsByheroModel(*card("2"))), ElementsAre(1, 2));
  EXPECT_THAT(system->getActiveCardCombsByHeroModel(*card("2")), ElementsAre(1));
  EXPECT_TRUE(system->getActiveCardCombsByHeroModel(*add("another 2", 2)).empty()) << "not in the team";

  // Combination 4 needs two cards of hero 5, so one alone makes nothing. Of three the two with the
  // highest levels, 3 and 2, are taken in that order, and the weak one has no share in it.
  auto *weak = card("5"), *strong = add("strong", 5, 3), *middling = add("middling", 5, 2);
  EXPECT_TRUE(system->getCardCombDICTByTeamCardID({weak}).empty());
  const auto groups = system->getCardCombDICTByTeamCardID({weak, strong, middling, card("3")});
  ASSERT_EQ(groups.size(), 2u);
  EXPECT_EQ(groups[0].first, 3);
  EXPECT_THAT(groups[1].second, ElementsAre(strong, middling));
  EXPECT_TRUE(MCardsCombSystem::combinationsOf(*weak, groups).empty());
}

TEST_F(Combinations, RiseAsTheServerSays) {
  struct Heard : CardsCombsNoti {
    void updateCardCombInfo(int result) override { results.push_back(result); }
    std::vector<int> results;
  } heard;
  system->registDelegate(&heard);
  system->protocolCallback368(false, {0, 99, 1, 0, 0, 3, 3, 0, 1, 2, 0, 0, 9, 0, 0, 7, 4, -1, 0, 0, 5, 1, 0, 0, 6});
  EXPECT_EQ(system->getCardsCombLevel(3), 1) << "no level was told";
  EXPECT_EQ(system->getCardsCombLevel(1), 7) << "the last level counts";
  EXPECT_EQ(system->getCombsDescByID(1), "second") << "beyond the table's last level";
  KUserInformationModel::shareKUserInformationModel()->setBurningVolume(500);
  // Raises combination 3 to level 2 for 100, which leaves 400 of the 500. The refusal is heard
  // too, but the answer that is cut short and the one that failed are not.
  system->protocolCallback369(false, {0, 3, 0, 2, 1, 100});
  system->protocolCallback369(false, {2});
  system->protocolCallback369(false, {0, 3}); // cut short
  system->protocolCallback369(true, {3, 1});
  EXPECT_THAT(heard.results, ElementsAre(0, 2));
  EXPECT_EQ(system->getCardsCombLevel(3), 2);
  EXPECT_EQ(KUserInformationModel::shareKUserInformationModel()->getBurningVolume(), 400);
  // The listener is a local object and must not stay registered longer than it lives.
  system->removeDelegate();

  EXPECT_EQ(system->getCombsDescByLevel(1, 0), "first");
  EXPECT_THAT(system->getCombsHeroDesc(1), testing::EndsWith(" Ada, Bo"));
  EXPECT_EQ(system->getCombsHeroDesc(77), "nohero");
  // With this name in the set the feature counts as closed: even a known combination then has no
  // description.
  KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic().insert("Config_of_HeroTeam");
  EXPECT_TRUE(system->getAllCardCombs().empty());
  EXPECT_EQ(system->getCombsHeroDesc(1), "");
}

TEST_F(Combinations, FreeThePlacesOfPetsThatHaveGone) {
  const auto pets = [] { return TPetTeamController::getPetTeamModelWithGameMode(PvpMode); };
  // The first place names pet 8001, whom the player does not have, so it reads as free but not
  // locked. Once he is in the list the same place shows him, without a new answer about the team.
  ASSERT_EQ(pets().size(), 2u);
  EXPECT_FALSE(pets()[0].pet || pets()[0].locked);
  EXPECT_TRUE(pets()[1].locked);
  KCardSystem::shareKCardSystem()->setPetInfoModelList({KCardSystem::shareKCardSystem()->createPetInfoModel("8001")});
  EXPECT_EQ(pets()[0].pet->getCardId(), "8001");
}
