#include "mail/mailbox.h"

#include "data/texts.h"
#include "mail/battle_messages.h"
#include "navigation/main_scene.h"
#include "navigation/news.h"
#include "network/stand_in.h"

using testing::ElementsAre;

struct MailBox : MainScene, StandIn {
  MailBox() {
    answers[363] = {0};
    answers[364] = {0, 0, 5, 77, "Ben", 0, 1, 7, 1, 0, 0, 6, 78, "Cleo", 6, 1, 7, 1, 0, 0};
    main->addLayer(eng::make<KMailBoxLayer>(KMailBoxLayer::Messages));
    rig.settle();
  }
};

TEST_F(MailBox, DeletesWhatIsChosenOrAll) {
  EXPECT_TRUE(rig.shown("btn_replay_normal") && rig.shown("btn_revenge_normal"));
  tap("btn_delete_normal");
  EXPECT_FALSE(rig.shown("btn_replay_normal"));
  tap("btn_confirm_normal");
  EXPECT_TRUE(rig.shown(words("B-310")));
  tap(words("T-009"));
  tap("Cleo");
  // The second tap on Ben lets him go again, so only Cleo's message 6 is sent.
  tap("Ben");
  tap("Ben");
  tap("btn_confirm_normal");
  EXPECT_THAT(requests[363].texts(), ElementsAre("6"));

  tap("btn_cancel_normal");
  tap("btn_allDelete_normal");
  tap(words("T-010"));
  EXPECT_EQ(std::ranges::count(asked, 363), 1);
  tap("btn_allDelete_normal");
  // Set before the yes, so that the list fetched after the deletion is empty.
  answers[364] = {0, 0};
  tap(words("T-009"));
  EXPECT_THAT(requests[363].texts(), ElementsAre("5", "6"));
  tap("btn_allDelete_normal");
  EXPECT_TRUE(rig.shown(words("B-271")));
}

TEST_F(MailBox, CountsTheAttacksOfTheDayAtHome) {
  EXPECT_EQ(newsOf("KMailBoxLayer", "battles"), 2);
  answers[364] = {0, 0, 5, 77, "Ben", 0, 1, 7, 1, 0, 0};
  main->gotoHomeMenuLayer();
  rig.settle();
  EXPECT_EQ(newsOf("KMailBoxLayer", "battles"), 1);
}
