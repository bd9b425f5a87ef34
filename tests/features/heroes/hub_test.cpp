/*
 * Checks how the hub orders the player's heroes, changes the team and lets heroes grow by
 * devouring others. Its lists come from the card system and the team from the team manager, so the
 * tests wait until the server has filled both. Changes go out as requests, and the team or the
 * experience is read again once the answer has arrived.
 */
#include "heroes/hub.h"

#include "player/play.h"

using testing::ElementsAre;

struct Heroes : Play {
  Heroes() {
    // The team has to be there before its id is asked for below. More than one member is needed,
    // since the tests use the first two.
    EXPECT_TRUE(soon([this] { return KCardSystem::shareKCardSystem()->getIsInited() && team().size() > 1; }));
    hub->setTempTeamId(WHeroTeamManager::shareWHeroTeamManager()->getTeamId(StageMode));
  }
  // This is a live view of the team that changes with the answers, so a test that wants to compare
  // has to keep a copy.
  static const std::vector<std::string>& team() {
    return WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode).heroes;
  }
  CardList spare(int count) const { // cards that stand in no team
    // filterRanks puts the team in front, so the last cards are outside it as long as there are
    // enough of them.
    CardList cards = hub->filterRanks(hub->getAllCardArray());
    return {cards.end() - count, cards.end()};
  }
  LHeroCardListController* hub = LHeroCardListController::shareHeroCardListController();
};

TEST_F(Heroes, StandInTheirOrder) {
  const auto& all = hub->getAllCardArray();
  ASSERT_GT(all.size(), 2u);
  for (size_t i = 1; i < all.size(); i++)
    EXPECT_GE(all[i - 1]->getCardInfo()->getCardQuality(), all[i]->getCardInfo()->getCardQuality());
  EXPECT_EQ(all.size(), hub->getCardArray(StrengthType).size() + hub->getCardArray(AgilityType).size() +
                            hub->getCardArray(IntelligenceType).size());
  const auto first = hub->filterRanks(all);
  for (size_t i = 0; i < team().size(); i++) EXPECT_EQ(first[i]->getCardId(), team()[i]);
  // The hero in the given place goes behind the rest of the team: with A and B in the team and
  // place 0 given, the order is B, A.
  EXPECT_EQ(hub->filterRanks(all, 0)[team().size() - 1]->getCardId(), team()[0]);

  // The size is kept as a number, because all refers to the list that is built anew below.
  const size_t before = all.size();
  KCardSystem::shareKCardSystem()->addCardInfoModelToList(eng::make<KCardInfoModel>("of a newer version", 77));
  hub->readDateCardList();
  EXPECT_EQ(hub->getAllCardArray().size(), before);
}

TEST_F(Heroes, KeepTheirPlacesInTheTeam) {
  const auto before = team();
  const auto others = spare(2);
  // The second hero is named again and keeps his place; the newcomer takes the next free one,
  // although he was named first.
  hub->sendRanks({others[0], KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(before[1])}, false);
  EXPECT_TRUE(soon([&] { return team() != before; }));
  EXPECT_THAT(team(), ElementsAre(before[0], before[1], others[0]->getCardId()));
  // The third member disappears from the cards, and the next request has to leave him out instead
  // of sending an unknown id.
  KCardSystem::shareKCardSystem()->removeCardInfoModelFromListByCardId(others[0]->getCardId());
  hub->sendRanks({others[1]}, true);
  EXPECT_TRUE(soon([&] { return team()[0] == others[1]->getCardId(); }));
  EXPECT_THAT(team(), ElementsAre(others[1]->getCardId(), before[1])) << "without him who is gone";
  KCardSystem::shareKCardSystem()->addCardInfoModelToList(others[0]);
  // An empty choice must neither clear the team nor get in the way of the request after it.
  hub->sendRanks({}, true);
  hub->sendRanks({others[0]}, true);
  EXPECT_TRUE(soon([&] { return team()[0] == others[0]->getCardId(); }));
  EXPECT_THAT(team(), ElementsAre(others[0]->getCardId(), before[1]));
  EXPECT_EQ(hub->getRanks(1)->getCardId(), before[1]);
  EXPECT_FALSE(hub->getRanks(2));
  EXPECT_FALSE(hub->getRanks(-1));
}

TEST_F(Heroes, GrowByThoseTheyDevour) {
  const auto cards = spare(2);
  // Two of the three drop out: cards[0], as he is the one to grow and cannot devour himself, and
  // the one the card system does not know.
  hub->choose(LHeroCardListController::Devour, {cards[0], cards[1], eng::make<KCardInfoModel>("long gone", 1036111)});
  EXPECT_TRUE(hub->goUpHeroCard({cards[0]}));
  ASSERT_THAT(hub->getChosen(LHeroCardListController::Devour), ElementsAre(cards[1]));
  const int before = cards[0]->getCardTotalExp();
  hub->goUpHeroReady();
  EXPECT_TRUE(soon([&] { return cards[0]->getCardTotalExp() > before; }));
  const int grown = cards[0]->getCardTotalExp();
  hub->goUpHeroReady();
  // The code says success, but the values after it are missing: no experience may be added.
  KCardConnectionServer::shareKCardConnectionServer()->protocolCallback33(false, {0}); // cut short
  EXPECT_EQ(cards[0]->getCardTotalExp(), grown);
  EXPECT_TRUE(soon([&] { return hub->getAllCardArray().back() != cards[1]; }));
  EXPECT_TRUE(hub->getChosen(LHeroCardListController::Devour).empty());
}
