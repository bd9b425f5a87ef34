#include "mail/mailbox.h"

#include "data/texts.h"
#include "mail/battle_messages.h"
#include "navigation/main_scene.h"
#include "navigation/news.h"
#include "network/manager.h"

using testing::ElementsAre;
using testing::IsEmpty;

struct MailBox : MainScene {
  MailBox() {
    YNetManager::hooks.line = [this](int command, const Fields& request, const auto& answered) {
      if (command == 363) deleted.push_back(request.texts());
      if (command == 364) answered(false, messages);
      else answered(false, {0});
    };
    main->addLayer(eng::make<KMailBoxLayer>(KMailBoxLayer::Messages));
    rig.settle();
  }
  ~MailBox() override { YNetManager::hooks.line = {}; }
  void tap(const std::string& name) {
    rig.tap(name);
    rig.settle();
  }

  Fields messages{0, 0, 5, 77, "Ben", 0, 1, 7, 1, 0, 0, 6, 78, "Cleo", 6, 1, 7, 1, 0, 0};
  std::vector<std::vector<std::string>> deleted;
};

TEST_F(MailBox, DeletesWhatIsChosenOrAll) {
  EXPECT_TRUE(rig.shown("btn_replay_normal") && rig.shown("btn_revenge_normal"));
  tap("btn_delete_normal");
  EXPECT_FALSE(rig.shown("btn_replay_normal"));
  tap("btn_confirm_normal");
  EXPECT_TRUE(rig.shown(words("B-310")));
  tap(words("T-009"));
  tap("Cleo");
  tap("Ben");
  tap("Ben");
  tap("btn_confirm_normal");
  EXPECT_THAT(deleted, ElementsAre(ElementsAre("6")));

  tap("btn_cancel_normal");
  tap("btn_allDelete_normal");
  tap(words("T-010"));
  EXPECT_EQ(deleted.size(), 1u);
  tap("btn_allDelete_normal");
  messages = {0, 0};
  tap(words("T-009"));
  EXPECT_THAT(deleted.back(), ElementsAre("5", "6"));
  tap("btn_allDelete_normal");
  EXPECT_TRUE(rig.shown(words("B-271")));
}

TEST_F(MailBox, CountsTheAttacksOfTheDayAtHome) {
  EXPECT_EQ(newsOf("KMailBoxLayer", "battles"), 2);
  messages = {0, 0, 5, 77, "Ben", 0, 1, 7, 1, 0, 0};
  main->gotoHomeMenuLayer();
  rig.settle();
  EXPECT_EQ(newsOf("KMailBoxLayer", "battles"), 1);
}
