/*
 * Checks how offers of heroes for hire are read, sorted and taken, first with answers made by hand
 * and then against a server, where a hired hero goes after one battle.
 */
#include "heroes/hire.h"

#include "player/card_system.h"
#include "player/coins.h"
#include "player/play.h"

using testing::ElementsAre;

// One record has a fixed length of 40 fields: 11 here, then 12, 16 and the cost. Several records
// simply follow one another in an answer, so a field more or less would shift those behind it.
static Fields offer(int owner, int hero, int experience, int level = 5) {
  Fields fields{0, owner, "Somebody", level, hero, 2, experience, 100111, 0, 0, 0};
  for (int i = 0; i < 12; i++) fields.add(i == 0 ? 130005 : 0);
  for (int i = 0; i < 16; i++) fields.add(KCardInfoModel::notTold);
  fields.add(50);
  return fields;
}
static std::vector<int> owners(const HeroesForHire::Offers& offers) {
  std::vector<int> ids;
  for (auto& offer : offers) ids.push_back(offer->getUID());
  return ids;
}

TEST_F(Game, HeroesForHireComeTheStrongestFirst) {
  eng::files::setPackage(places::package);
  std::filesystem::remove_all(root + "/game_rec_default");
  auto* heroes = HeroesForHire::shareHeroesForHire();
  Fields answer{0, 0};
  // Offer 8 leads by its experience, 7 and 10 are equal and keep the order they came in, and 9
  // names a hero that is not in the table. The single text after them is too short for a record.
  for (auto& one : {offer(7, 1006114, 0), offer(8, 1006114, 900000), offer(9, 55, 0), offer(10, 1006114, 0)})
    for (auto& text : one.texts()) answer.add(text);
  answer.add("a part of one more");
  heroes->protocolCallback23(false, answer);
  EXPECT_THAT(owners(heroes->getOffers()), ElementsAre(8, 7, 10)) << "none whose hero is unknown";
  // Neither a failed answer nor one with a code other than 0 may empty the list.
  heroes->protocolCallback23(true, {});
  heroes->protocolCallback23(false, {2});
  EXPECT_EQ(heroes->getOffers().size(), 3u);
  EXPECT_EQ(heroes->take("7")->getCost(), 50);
  // Taking an offer removes it, so the second attempt finds nothing.
  EXPECT_FALSE(heroes->take("7"));
  EXPECT_THAT(owners(heroes->getOffers()), ElementsAre(8, 10));
}

TEST_F(Play, HeroesAreHiredForOneBattle) {
  ASSERT_TRUE(soon([] { return KCardSystem::shareKCardSystem()->getIsInited(); }));
  auto* heroes = HeroesForHire::shareHeroesForHire();
  heroes->askEmployHero();
  ASSERT_TRUE(soon([=] { return !heroes->getOffers().empty(); }));
  const auto before = owners(heroes->getOffers());
  const auto coins = KCoinSystem::shareKCoinSystem()->getCoin();
  heroes->reLoadEmployHero();
  ASSERT_TRUE(soon([=] { return owners(heroes->getOffers()) != before; }));
  EXPECT_LT(KCoinSystem::shareKCoinSystem()->getCoin(), coins);

  const int owner = heroes->getOffers()[0]->getUID();
  // The battle is reported straight to the server, with the owner of the hired hero as the eighth
  // value. It has to go out before the offers are asked for again, or the new list could still
  // contain him.
  net->sendDataAndTestTimeout(55, {100101, 1, "card-2009331", 0, 0, 0, 0, owner, 0, 0, 0, 0});
  heroes->askEmployHero();
  EXPECT_TRUE(soon([=] { return !std::ranges::count(owners(heroes->getOffers()), owner); }));
}
