/*
 * Runs the player's systems against a test server and checks that both sides end up with the same
 * numbers. A test sends requests through the shared systems, then polls with soon until the answer
 * has changed the local state, because answers arrive some time after the call returns. Orders
 * given to server->control change the account on the server's side. Some tests lose one answer on
 * purpose with loseNextAnswer and check that the local state still catches up.
 */
#include "player/card_requests.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/combinations.h"
#include "player/equipment_system.h"
#include "player/fragments.h"
#include "player/play.h"
#include "player/prepaid.h"
#include "player/talents.h"
#include "player/teams.h"
#include "player/user.h"
#include "player/vigor.h"

using namespace std::literals;

TEST_F(Play, LoadsWhatTheServerKeeps) {
  auto* bag = KEquipSystem::shareKEquipSystem();
  auto* user = KUserInformationModel::shareKUserInformationModel();
  auto* vigor = KVigorSystem::shareKVigorSystem();
  // Only the reward items are waited for. The checks that follow read at once, so they count on
  // the other first answers having come by then.
  ASSERT_TRUE(soon([&] { return !bag->getRewardItemInfoModelList().empty(); }));
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 100000);
  EXPECT_EQ(user->getGuideFinishStateArr().size(), 39u);
  EXPECT_EQ(vigor->getCanBuyVigorCount(), 4);
  EXPECT_EQ(bag->getEquipPackLimit(), 65);
  ASSERT_FALSE(bag->getEquipInfoModelList().empty());
  // Only equipment at strengthen level 0 can be compared with the table, so strengthened pieces
  // are passed over.
  for (auto& equip : bag->getEquipInfoModelList())
    if (equip->getStrengthenLevel() == 0) { // as the tables say
      EXPECT_EQ(equip->getAPVal(), equip->getEquipInfo()->getAPVal()) << equip->getEquipId();
    }

  auto* fragments = KFragmentSystem::shareKFragmentSystem();
  EXPECT_EQ(fragments->getFragmentInfoModelByFragmentSerialNum(10281241)->getFragmentNum(), 6);
  EXPECT_EQ(fragments->getFragmentInfoModelByFragmentSerialNum(10281244)->getFragmentNum(), 4);
  // After the leading 0 come pairs of serial number and count: none of 10281241 and five of
  // 10281242. A kind with count 0 must not keep an entry, or the list would hold more than one.
  fragments->protocolCallback130(false, {0, 10281241, 0, 10281242, 5});
  EXPECT_EQ(fragments->getFragmentInfoModelList().size(), 1u) << "nothing is left of the other kind";

  server->control("set vigour 75; 105");
  vigor->buyVigor();
  EXPECT_TRUE(soon([&] { return vigor->getCanBuyVigorCount() == 3; }));
  // Read without waiting, so the vigour and the diamonds must have changed by the time the count
  // falls from 4 to 3.
  EXPECT_EQ(vigor->getVigor(), vigor->getVigorMaxLimit());
  EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 5000 - 10);
}

TEST_F(Play, KeepsTheTeams) {
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  // Cards and teams must both be there, since cardsOf looks up the heroes of a team among the
  // player's cards.
  ASSERT_TRUE(
      soon([&] { return KCardSystem::shareKCardSystem()->getIsInited() && !teams->getTeam(BossMode).pets.empty(); }));
  const auto& team = teams->getTeam(StageMode);
  EXPECT_EQ(team.heroes.size(), 5u);
  // In a pet slot "0" means open but empty and "-1" means still closed; openSlot below turns the
  // second into "0".
  EXPECT_THAT(team.pets, testing::ElementsAre("0", "-1"));
  const auto cards = teams->cardsOf(team);
  ASSERT_EQ(cards.size(), 5u);
  const int leadership = teams->getTeamLeaderShip(team);
  EXPECT_GT(leadership, cards[0]->getCardModelImperiumNeed());
  // cardsOf leaves out a hero whose card is gone, so five cards become four and the leadership
  // needed falls with them.
  KCardSystem::shareKCardSystem()->removeCardInfoModelFromListByCardId(team.heroes[0]); // sold
  EXPECT_EQ(teams->cardsOf(team).size(), 4u);
  EXPECT_LT(teams->getTeamLeaderShip(team), leadership);

  // The record of team 1 announces 1000000 heroes and then holds a single text. Such an answer
  // must be dropped whole, without trusting the count, and the four cards stay.
  teams->protocolCallback18(false, {0, 1, 1, 1, 1, 0, 0, 1000000, "cut short"});
  EXPECT_EQ(teams->cardsOf(teams->getTeam(StageMode)).size(), 4u);

  // Only PvpMode is sent, yet FriendMode must report team 3 as well.
  teams->changeGameModeTeamId(PvpMode, 3);
  // The list starts with the team id, and the heroes follow in their order.
  teams->changeTeamHeros({3, team.heroes[2], team.heroes[1]});
  EXPECT_TRUE(soon([&] { return teams->getTeam(FriendMode).id == 3 && teams->getTeam(PvpMode).heroes.size() == 2; }));
  // The queue has six places with "0" for an empty one. It need not follow the order of the
  // heroes: here the second hero stands in place 2 and the first in place 3.
  const std::string first = teams->getTeam(PvpMode).heroes[0], second = teams->getTeam(PvpMode).heroes[1];
  EXPECT_TRUE(
      soon([&] { return teams->getTeam(PvpMode).queue == std::vector{"0"s, second, first, "0"s, "0"s, "0"s}; }));
  teams->openSlot(WHeroTeamManager::PetSlot, 1);
  EXPECT_TRUE(soon([&] { return teams->getTeam(StageMode).pets[1] == "0"; }));
  EXPECT_EQ(KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(), 5000 - 100);
}

TEST_F(Play, ChangesCardsWithTheServer) {
  auto* cards = KCardSystem::shareKCardSystem();
  auto* server = KCardConnectionServer::shareKCardConnectionServer();
  ASSERT_TRUE(soon([&] { return cards->getIsInited(); }));
  ASSERT_GE(cards->getCardInfoModelList().size(), 3u);
  // The check below reads the new serial number through this same object, so an evolution has to
  // change the card in place and not put another one in the list.
  eng::Ref<KCardInfoModel> evolved = cards->getCardInfoModelFromListByCardId("card-1036111");
  server->protocol_35_cardEvolution(evolved->getCardId(), {"equip-4", "equip-7"});
  EXPECT_TRUE(soon([&] { return evolved->getCardInfo()->getCardSerialNum() == 1036112; }));
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 97000);

  eng::Ref<KCardInfoModel> grown = cards->getCardInfoModelList()[0];
  // Ids, cost, price and experience are all taken before the requests go out, because both cards
  // leave the list once the answers are in.
  const std::string devoured = cards->getCardInfoModelList()[1]->getCardId(),
                    sold = cards->getCardInfoModelList()[2]->getCardId();
  const int cost = grown->getCardEatCost(1), price = cards->getCardInfoModelList()[2]->getCardModelTotalPrice(),
            experience = cards->getCardInfoModelList()[1]->getCardModelTotalLickExp();
  // The sale is sent without waiting for the strengthening. The coins come out as 97000 - cost +
  // price only when both have been answered.
  server->protocol_33_cardStrengthen(grown->getCardId(), {devoured});
  server->protocol_31_cardSale({sold});
  EXPECT_TRUE(soon([&] {
    return !cards->getCardInfoModelFromListByCardId(devoured) && !cards->getCardInfoModelFromListByCardId(sold) &&
           KCoinSystem::shareKCoinSystem()->getCoin() == 97000 - cost + price;
  }));
  // Fetching the list again compares the result with what the server keeps. The card is looked up
  // by id at each poll, as the new list may hold another object. Its total equals the devoured
  // card's experience, so it had none before.
  KCardConnectionServer::shareKCardConnectionServer()->protocol_14_cardList();
  EXPECT_TRUE(soon([&] {
    auto* card = cards->getCardInfoModelFromListByCardId(grown->getCardId());
    return card && card->getCardTotalExp() == experience;
  }));
}

// The server has done it, but the line breaks before it can say so.
TEST_F(Play, CatchesUpWithWhatItNeverHeard) {
  auto* cards = KCardSystem::shareKCardSystem();
  auto* coins = KCoinSystem::shareKCoinSystem();
  ASSERT_TRUE(upToDate());
  // The Ref keeps the card usable after it has left the list, which the last lookup by its id
  // depends on.
  const eng::Ref<KCardInfoModel> sold = cards->getCardInfoModelList().back();
  const int price = sold->getCardModelTotalPrice();
  const auto sell = [&] {
    KCardConnectionServer::shareKCardConnectionServer()->protocol_31_cardSale({sold->getCardId()});
  };
  loseNextAnswer();
  sell();
  // The coins catch up without another request from the test, while the sold card still stands in
  // the local list.
  EXPECT_TRUE(soon([&] { return coins->getCoin() == 100000 + price; }));
  EXPECT_TRUE(cards->getCardInfoModelFromListByCardId(sold->getCardId()));
  // Selling the same card a second time must take it out of the list without paying the price
  // again.
  sell();
  EXPECT_TRUE(soon([&] { return !cards->getCardInfoModelFromListByCardId(sold->getCardId()); }));
  EXPECT_EQ(coins->getCoin(), 100000 + price);

  auto* diamonds = KPrepaidSystem::shareKPrepaidSystem();
  const auto buy = [] { KCardConnectionServer::shareKCardConnectionServer()->protocol_195_buyPet("3002322"); };
  // The pet may cost coins or diamonds, so the sum is watched: it falls in either case.
  const int64_t before = coins->getCoin() + diamonds->getPrepaid();
  loseNextAnswer();
  buy();
  EXPECT_TRUE(soon([&] { return coins->getCoin() + diamonds->getPrepaid() < before; }));
  buy();
  EXPECT_TRUE(soon([&] { return cards->getPetInfoModelFromListByPetId("3002322"); }));
}

TEST_F(Play, AsksAgainForTeamsAndLevelsAfterALostAnswer) {
  auto* talents = WTalentSystem::shareSystem();
  auto* combinations = MCardsCombSystem::shareMCardsCombSystem();
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  // Unlike the sale above, no request is repeated here. Each new level or team id must arrive
  // although the answer to its only request was lost.
  loseNextAnswer();
  talents->requestTalentLevelup(101);
  EXPECT_TRUE(soon([&] { return talents->getCurLevel(101) == 1; }));
  loseNextAnswer();
  combinations->requestCardCombLevelup(101);
  EXPECT_TRUE(soon([&] { return combinations->getCardsCombLevel(101) == 2; }));
  loseNextAnswer();
  teams->changeGameModeTeamId(StageMode, 3);
  EXPECT_TRUE(soon([&] { return teams->getTeamId(StageMode) == 3; }));
}

TEST_F(Play, KeepsHeroesWhoAreInNoTableAnyMore) {
  auto* coins = KCoinSystem::shareKCoinSystem();
  // Waiting for the starting sum first makes the 7 below a real change.
  ASSERT_TRUE(soon([&] { return coins->getCoin() == 100000; }));
  server->control("set cards ghost; 55; 0; 0; 0; 0; 20; 0; 0; 0; 0; 0; 0; 0; 0; 0; 0");
  server->control("set coins 7");
  // The coins became 7 on the server only, so seeing 7 here shows that answers still get through
  // after a sale of a card without a table entry.
  KCardConnectionServer::shareKCardConnectionServer()->protocol_31_cardSale({"ghost"});
  KUserInformationModel::shareKUserInformationModel()->requestUserInformation(false);
  EXPECT_TRUE(soon([&] { return coins->getCoin() == 7; }));
}

TEST_F(Play, RaisesCombinationsOfHeroes) {
  auto* combinations = MCardsCombSystem::shareMCardsCombSystem();
  auto* user = KUserInformationModel::shareKUserInformationModel();
  ASSERT_TRUE(soon([&] { return user->getBurningFruit() == 100; }));
  // Level 2 costs 20 of the 100 burning fruits, and level 3 takes the other 80.
  combinations->requestCardCombLevelup(101);
  EXPECT_TRUE(soon([&] { return combinations->getCardsCombLevel(101) == 2 && user->getBurningFruit() == 80; }));
  combinations->requestCardCombLevelup(101); // takes all that is left
  EXPECT_TRUE(soon([&] { return combinations->getCardsCombLevel(101) == 3 && user->getBurningFruit() == 0; }));
  // Whatever this bare answer does to the levels, asking for the details must bring level 3 back
  // from the server.
  combinations->protocolCallback368(false, {0});
  combinations->requestCardCombDetail();
  EXPECT_TRUE(soon([&] { return combinations->getCardsCombLevel(101) == 3; }));
}
