/*
 * Checks that a screen's Followed heroes keep up with the card list, and which handler runs when a
 * hero is there, replaced or gone. Cards are put into KCardSystem, pushes go through
 * protocolCallback7, and the counters of Screen tell what was called. The counts run on through
 * the whole test, so each step builds on the ones before.
 */
#include "player/follow.h"

#include "player/card_requests.h"
#include "player/game.h"

namespace {
struct Follow : Game {
  struct Screen : eng::Node {
    Followed<KCardInfoModel> hero{this, &Screen::show}, closing{this, &Screen::show, &Screen::leave};
    int shown = 0, left = 0;
    void show() { shown++; }
    void leave() { left++; }
  };
  eng::Ref<KCardInfoModel> card(const char* id) const { return eng::make<KCardInfoModel>(id, 20); }
  void tell(const Fields& push) {
    KCardConnectionServer::shareKCardConnectionServer()->protocolCallback7(false, push);
    rig.step();
  }
  KCardSystem* cards = KCardSystem::shareKCardSystem();
  eng::Ref<Screen> screen = put(rig.scene(), eng::make<Screen>());
};
} // namespace

TEST_F(Follow, HeroIsAlwaysThePresentOne) {
  const auto first = card("a"), again = card("a");
  cards->addCardInfoModelToList(first);
  screen->hero = first;
  screen->closing = first;
  cards->addCardInfoModelToList(again); // the lists came anew
  EXPECT_EQ(screen->hero.get(), again.get());
  tell({2, 0});
  // One call for each of the two members; assigning them called nothing.
  EXPECT_EQ(screen->shown, 2);

  tell({0, 0, "a"}); // sold
  EXPECT_FALSE(screen->hero);
  EXPECT_EQ(screen->closing.get(), again.get()) << "the last state can still be shown";
  // Three shows and one leave: hero, without a leaving handler, calls show once more, while
  // closing calls leave instead.
  EXPECT_EQ(screen->shown * 10 + screen->left, 31);
  tell({2, 0});
  EXPECT_EQ(screen->shown * 10 + screen->left, 31) << "nothing is followed any more";

  // Others' heroes, and what the player's might become, are held as they are.
  cards->addCardInfoModelToList(again);
  // It has the listed hero's id but is another object, so the sale of that id must not clear it.
  const auto preview = card("a");
  screen->hero = preview;
  tell({0, 0, "a"});
  EXPECT_EQ(screen->hero.get(), preview.get());
}
