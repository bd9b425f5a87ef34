/*
 * Checks how talents are read from a table and from answers, and what raising them costs and
 * gives. The first test writes a small table and hands answers straight to the callbacks; the
 * second sends requests to the test server. Both collect the result codes through a listener, so
 * the number and order of the reports can be compared.
 */
#include "player/talents.h"

#include "player/card_system.h"
#include "player/coins.h"
#include "player/levels.h"
#include "player/play.h"
#include "player/user.h"

using testing::ElementsAre;

// Stays registered exactly as long as it lives, so the shared system is not left with a pointer to
// a destroyed listener. Codes are kept in order of arrival.
struct HeardTalents : WTalentSystemNotification {
  HeardTalents() { WTalentSystem::shareSystem()->registerNotificationList(this); }
  ~HeardTalents() override { WTalentSystem::shareSystem()->removeFromNotificationList(this); }
  void TalentUpdate(int result) override { results.push_back(result); }
  std::vector<int> results;
};

struct TalentTable : Game {};
TEST_F(TalentTable, IsReadWithWhatThePlayerHasLearned) {
  // Talent 1 has two levels with skills 11 and 12. Talent 2 needs talent 1 at level 2 and names
  // talent 3 without a level. Talent 3 belongs to kind 2 and has no skill.
  write("talent", "1\nid;kind;levels;player;needs;costs;skills;;;\n"
                  "1;1;2;{'1':'10'};;{'1':'1200/5'};11;12;\n2;1;1;;{'1':'2','3':''};;21;\n3;2;1;;;;;\n");
  auto* talents = WTalentSystem::shareSystem();
  HeardTalents heard;
  // Each tree is a kind, a count and pairs of id and level. The last one promises nine pairs but
  // holds one, which still counts: talent 2 gets level 1.
  talents->protocolCallback356(false, {0, 1, 2, 1, 2, 77, 1, 2, 1, 3, 1, 3, 9, 2, 1}); // the last tree is cut short
  EXPECT_EQ(talents->getCurLevel(1), 2);
  EXPECT_EQ(talents->getCurLevel(2), 1);
  EXPECT_EQ(talents->getCurLevel(77), 0) << "not in the table";
  // The level picks the skill: talent 1 at level 2 gives 12, talent 2 at level 1 gives 21. A
  // learned talent without skills gives -1.
  EXPECT_THAT(talents->skillsOf(1), ElementsAre(12, 21));
  EXPECT_THAT(talents->skillsOf(2), ElementsAre(-1));
  EXPECT_TRUE(talents->getChildReqirementByFaminlyId(1, 2));
  EXPECT_FALSE(talents->getChildReqirementByFaminlyId(3, 2)) << "an empty requirement";
  EXPECT_FALSE(talents->getChildReqirementByFaminlyId(2, 1));
  EXPECT_EQ(talents->getTalentInfoByTalentId(1)->getLevelupCostInfo(1).honour, 5);

  // A refused list, an answer cut short and a failed call change no level and reach no listener.
  // Only the refusal with code 3 is passed on.
  talents->protocolCallback356(false, {1, 1, 0});
  talents->protocolCallback357(false, {0, 1}); // cut short
  talents->protocolCallback357(true, {});
  EXPECT_EQ(talents->getCurLevel(1), 2);
  talents->protocolCallback357(false, {3});
  EXPECT_THAT(heard.results, ElementsAre(3));
}

struct Talents : Play {};
TEST_F(Talents, RiseAndStrengthenTheHeroesOfTheirType) {
  auto* cards = KCardSystem::shareKCardSystem();
  auto* talents = WTalentSystem::shareSystem();
  ASSERT_TRUE(
      soon([&] { return cards->getCardInfoModelList().size() >= 4 && KCoinSystem::shareKCoinSystem()->getCoin(); }));
  HeardTalents heard;
  const auto* hero = cards->getCardInfoModelFromListByCardId("card-2009331");
  // Talent ids begin with the type of the hero, so type 2 would give 201.
  const int first = 100 * hero->getCardInfo()->getCardType() + 1;
  const auto damage = hero->getCardModelAddDamage();
  const auto coins = KCoinSystem::shareKCoinSystem()->getCoin();
  const int honour = KUserInformationModel::shareKUserInformationModel()->getMarking();

  // The talent after first is asked for while first is unlearned and gets 3; the unknown 9999 gets
  // 5. Only the accepted request is paid for.
  for (int talent : {first + 1, 9999, first}) talents->requestTalentLevelup(talent);
  ASSERT_TRUE(soon([&] { return heard.results.size() == 3; }));
  EXPECT_THAT(heard.results, ElementsAre(3, 5, 0));
  EXPECT_EQ(talents->getCurLevel(first), 1);
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), coins - 1000);
  EXPECT_EQ(KUserInformationModel::shareKUserInformationModel()->getMarking(), honour - 10);
  EXPECT_GT(hero->getCardModelAddDamage(), damage);

  heard.results.clear();
  // From level 1 these ask for levels 2, 3 and 4.
  for (int i = 0; i < 3; i++) talents->requestTalentLevelup(first);
  ASSERT_TRUE(soon([&] { return heard.results.size() == 3; }));
  EXPECT_THAT(heard.results, ElementsAre(0, 0, 4)) << "the fourth level takes a rare soul";
}
