/*
 * Makes a hero of his pieces twice: first with enough of them, then with a number in which only
 * the client believes. The fixture listens to the fragment system and collects the codes and
 * levels, while a notice of the main scene shows what lists below would read.
 */
#include "engine/io/notices.h"
#include "navigation/at_home.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/fragments.h"

using namespace eng;

// Pieces for one hero, and some that are left over.
struct Compound : AtHome, KFragmentSystemNotification {
  // The number of a piece is that of its hero with the part appended: 1028124 and 1 give 10281241.
  static constexpr int hero = 1028124, firstPiece = 10281241;
  std::vector<std::pair<int, int>> answers; // codes and levels
  Compound()
      : AtHome(
            {{"fragments", server::parseFields("10281241; 7; 10281242; 5; 10281243; 5; 10281244; 5; 10341251; 1")}}) {}
  void fragmentCompoundNotification(int code, int level) override { answers.emplace_back(code, level); }
};

TEST_F(Compound, AHeroIsMadeOnceOfHisPieces) {
  auto* fragments = KFragmentSystem::shareKFragmentSystem();
  auto* cards = KCardSystem::shareKCardSystem();
  auto* coins = KCoinSystem::shareKCoinSystem();
  const size_t before = cards->getCardInfoModelList().size();
  fragments->registerNotificationList(this);
  main->pushLayerNoVisible(screen("ZCompoundFragmentView", list({list({hero}), 0})));
  int left = -1;
  notices::on(main, "K_Fragment_refresh_notification", [&] { left = fragments->countOf(firstPiece); });
  fragments->protocol_131_compound(hero);
  EXPECT_TRUE(soon([] { return LNoClickLayer::getIsExist(); })) << "the effect plays";
  EXPECT_TRUE(soon([] { return !LNoClickLayer::getIsExist(); })) << "and ends";
  EXPECT_EQ(cards->getCardInfoModelList().size(), before + 1);
  EXPECT_EQ(coins->getCoin(), 80000);
  // Five pieces of each part are used, so 2 of the 7 are left.
  EXPECT_EQ(left, 2) << "for lists that lie below";
  // The server still has 2 and refuses with code 2. Its answer must also bring the client's 7 back
  // to 2.
  fragments->updataFragmentFromList(firstPiece, 7); // as if the answer had been lost
  fragments->protocol_131_compound(hero);
  EXPECT_TRUE(soon([this] { return answers.size() == 2; }));
  EXPECT_TRUE(soon([&] { return fragments->countOf(firstPiece) == 2; }));
  EXPECT_EQ(answers, (std::vector<std::pair<int, int>>{{0, 1}, {2, 0}}));
  EXPECT_EQ(coins->getCoin(), 80000);
  fragments->removeFromNotificationList(this);
}
