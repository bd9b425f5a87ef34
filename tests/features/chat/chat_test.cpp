/*
 * Drives the chat window, the banner for horns and the notices of players' deeds, from incoming
 * messages to what is seen on the screen. Messages are handed straight to the shared message store
 * or the loudspeaker, which pass them on over the following frames, so a test has to step the rig
 * before it looks. What the player sends is held as a request until the test answers it, and that
 * leaves room to check the moments in between. The level decides whether the chat can be opened,
 * so the fixture sets one that is high enough.
 */
#include "player/chat.h"

#include "chat/loudspeaker.h"
#include "data/texts.h"
#include "engine/text/field.h"
#include "navigation/chat_hooks.h"
#include "navigation/main_scene.h"
#include "navigation/notice_board.h"
#include "network/stand_in.h"
#include "player/user.h"

#include <gmock/gmock.h>

using namespace eng;
using testing::ElementsAre;

struct Chat : MainScene, StandIn {
  ChatMessages* messages = ChatMessages::shareChatMessages();
  static constexpr Vec handle{12, 260};

  // With Waits a request stays open until answer() is called, so a test can look at it first or
  // let several pile up.
  Chat() : StandIn(Waits) {
    systems::Hook<systems::Launch>::run(systems::Launch::Player, systems::Launch::Player);
    KUserInformationModel::shareKUserInformationModel()->setUserId("1");
    KUserInformationModel::shareKUserInformationModel()->setNickName("Me");
    KExpLevelSystem::shareKExpLevelSystem()->setLevel(30);
    enter();
  }
  void enter() {
    main = open(LTabBarController::goBackScene());
    rig.settle();
    // Entering the main scene makes requests of its own; they are dropped here so that asked shows
    // only what the chat does.
    asked.clear();
  }
  // Each speaker is called Ada unless a test builds the message itself; only the id tells them
  // apart.
  void hear(const std::string& text, int channel = PublicChat, bool horn = false, const char* id = "7") {
    messages->protocolCallback111(false, {0, channel, int(horn), id, "Ada", 0, text});
  }
  // Needs an open window with an empty field, since it finds the field by its hint.
  void say(const std::string& text) {
    rig.tap("Tap to write");
    rig.type(text);
    rig.tap("btn_send.png");
  }
  void show() { // the window
    chatHooks.open();
    rig.settle(1);
  }
  bool isOpen() const { return bool(rig.shown("btn_chat_top.png")); }
};

TEST_F(Chat, OpensByATapOrAPull) {
  // A way of 0 is a tap. The half-way move makes the rest a drag with more than one step, and the
  // frames afterwards let the window slide to its end.
  const auto pull = [&](Vec from, float way) {
    rig.down(from);
    rig.move(from + Vec{way / 2, 0});
    rig.move(from + Vec{way, 0});
    rig.up(from + Vec{way, 0});
    rig.step(.1, 5);
    return isOpen();
  };
  EXPECT_TRUE(pull(handle, 0));
  // The handle travels with the window, so closing starts from about 280 further right. In both
  // directions 20 is too short a pull and 40 is enough.
  EXPECT_FALSE(pull(handle + Vec{285, 0}, 0));
  EXPECT_FALSE(pull(handle, 20)) << "springs back";
  EXPECT_TRUE(pull(handle, 40));
  EXPECT_TRUE(pull(handle + Vec{281, 0}, -20));
  EXPECT_FALSE(pull(handle + Vec{281, 0}, -40));
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(7);
  rig.step();
  EXPECT_FALSE(pull(handle, 0)) << "not open to him yet";
}

TEST_F(Chat, ListsWhatIsSaidWhereItBelongs) {
  hear("before");
  show();
  hear("hello");
  hear("secret", PrivateChat);
  rig.step(.1, 3);
  // A private message that comes while the public list is open shows only as a mark. Opening the
  // private list removes the mark.
  EXPECT_TRUE(rig.shown("before") && rig.shown("hello") && rig.shown("friend_n.png") && !rig.shown("secret"));
  rig.tap("btn1_pravite_chat.png");
  rig.step(.1, 3);
  EXPECT_TRUE(rig.shown("From Ada") && rig.shown("secret") && !rig.shown("hello") && !rig.shown("friend_n.png"));
}

TEST_F(Chat, ShowsAHundredMessagesOneAFrame) {
  show();
  for (int i = 0; i < 100; i++) hear(std::to_string(i));
  rig.step();
  rig.step();
  EXPECT_LE(messages->getRecord(PublicChat).size(), 2u);
  // 62 frames at one message each cannot carry all hundred. That the last one is shown means that
  // older ones were dropped, and the record holds 50.
  rig.step(1.0 / 60, 60);
  EXPECT_EQ(messages->getRecord(PublicChat).size(), 50u);
  EXPECT_TRUE(rig.shown("99"));
}

TEST_F(Chat, LetsHornsRunThroughTheBanner) {
  hear("first", PublicChat, true);
  hear("second", PublicChat, true);
  hear("quiet");
  hear("secret", PrivateChat, true);
  // A waiting horn cuts the first one short; the last one runs until it is through and then takes
  // the frame with it. Public messages queue up behind the horns, private ones do not.
  rig.step(.1, 10);
  EXPECT_TRUE(rig.shown("first"));
  EXPECT_EQ(messages->getRecord(PrivateChat).size(), 1u) << "does not wait";
  rig.step(.1, 20);
  EXPECT_TRUE(rig.shown("second")) << "the first made way";
  rig.step(.1, 50);
  EXPECT_FALSE(rig.shown("second") || rig.shown("quiet") || rig.shown("horn_frame.png"));
  EXPECT_EQ(messages->getRecord(PublicChat).size(), 3u);
}

TEST_F(Chat, LeavesNothingBehindAtALogout) {
  hear("on its way", PublicChat, true);
  rig.step(.1, 5);
  // A message is still under way here. The frame after the logout must neither use the systems
  // that are gone nor bring them back.
  YNetManager::cleanAllSystem(); // the scene goes at the end of the frame
  rig.step();
  EXPECT_FALSE(ChatMessages::isExistChatMessages() || KExpLevelSystem::isExistKExpLevelSystem());
}

TEST_F(Chat, TellsWhatBecameOfTheWords) {
  // 3725 seconds are told as 1 hour and 2 minutes, the rest left out. A first field of 0 means
  // that the words were sent, and the 2 in its third field is the number of horns left.
  const struct {
    Fields answer;
    std::string told;
  } cases[] = {
      {{1}, words("L-129")}, {{2, 3, 3725}, words("L-137", 3, 1, 2)}, {{7}, words("B-688")}, {{0, 5, 2, -1}, "Me:"}};
  show();
  for (auto& one : cases) {
    say("Hello");
    // Channel, partner, horn and text; -1 stands for nobody in particular.
    EXPECT_THAT(requests[110].texts(), ElementsAre("1", "-1", "0", "Hello"));
    answer(110, one.answer);
    rig.step(.1, 3);
    EXPECT_TRUE(rig.shown(one.told)) << one.told;
    if (rig.shown("OK")) rig.tap("OK");
    rig.step(.1, 3);
  }
  EXPECT_EQ(KUserInformationModel::shareKUserInformationModel()->getHornToHaveNumber(), 2);
}

TEST_F(Chat, KeepsTwoMessagesApartThatAreOnTheirWay) {
  show();
  say("one");
  say("two");
  // The answers are alike and do not carry the text, so the chat itself has to remember which
  // words each one belongs to.
  for (int i = 0; i < 2; i++) answer(110, {0, 5, 2, -1});
  rig.step(.1, 3);
  EXPECT_TRUE(rig.shown("one") && rig.shown("two"));
}

TEST_F(Chat, SpeaksToOneAlone) {
  show();
  rig.tap("btn1_pravite_chat.png");
  // Without a partner nothing is sent, only a prompt appears.
  say("Anybody?");
  rig.step(.1, 3);
  EXPECT_TRUE(rig.shown(words("B-687")) && asked.empty());
  rig.tap("OK");
  chatHooks.talkTo("9", "Bo");
  rig.tap("btn_send.png");
  EXPECT_THAT(requests[110].texts(), ElementsAre("2", "9", "0", "Anybody?")) << "what he has typed is still there";
  answer(110, {0, 5, 2, "Bo"});
  rig.step(.1, 3);
  EXPECT_TRUE(rig.shown("To Bo"));

  messages->insertNewRecenter({"7", "Ada"});
  rig.tap("recent.png");
  rig.step();
  // The back key closes the chat while the list of partners is open. If the list stayed behind, it
  // would still be there when the chat is opened again.
  rig.key(Key::Back);
  rig.settle(1);
  rig.tap(handle);
  rig.settle(1);
  EXPECT_TRUE(isOpen()) << "the list of partners has closed with the chat";
  rig.tap("recent.png");
  rig.step();
  rig.tap("Ada");
  rig.step();
  say("Hi");
  EXPECT_EQ(requests[110].text(1), "7");

  rig.tap("left_quanmin_btn1.png");
  hear("one", PublicChat, false, "8");
  rig.step();
  // The menu belongs to the message that was tapped. The one from 9 arrives under the same name
  // and moves the list, but the partner must remain 8.
  rig.tap("Ada:");
  rig.step();
  hear("two", PublicChat, false, "9"); // while he chooses
  rig.step(.1, 3);
  rig.tap("fasong_information.png");
  rig.step(.1, 3);
  say("Hi");
  EXPECT_EQ(requests[110].text(1), "8");
}

TEST_F(Chat, TakesNoMoreThanAMessageHolds) {
  show();
  rig.tap("Tap to write");
  std::string text;
  for (int i = 0; i < 99; i++) text += "天";
  rig.type(text);
  // 99 characters of three bytes are 297; the field takes 255 bytes, which is 85 whole characters,
  // so none is cut in the middle.
  EXPECT_EQ(TextField::current()->text().size(), 255u);
}

// Notices.

static std::string told(const std::optional<Notice>& notice) {
  // An empty text stands for no notice. Otherwise kind, player, names and level are run together,
  // as in "4Ada Troll30".
  if (!notice) return "";
  std::string all = std::to_string(notice->kind) + notice->text;
  for (auto& name : notice->names) all += " " + name;
  return all + notice->level;
}

TEST_F(Chat, ReadsWhatPlayersHaveAchieved) {
  // Messages may be shorter than their kind asks for. A second or third thing without its last
  // field is left out: Elf without the 4 turns kind 3 into the notice for one name, and Axe is
  // dropped. If nothing complete remains, there is no notice.
  const struct {
    Fields message;
    std::string notice;
  } cases[] = {{{1, 7, "Ada", "Troll", 3}, "1Ada Troll"},
               {{2, 7, "Ada", "Troll"}, ""},
               {{3, 7, "Ada", "Troll", 3, "Elf"}, "2Ada Troll"},
               {{3, 7, "Ada", "Troll", 3, "Elf", 4}, "3Ada Troll Elf"},
               {{5, 7, "Ada", "Troll", 30}, "4Ada Troll30"},
               {{6, 7, "Ada", "Chest"}, "5Ada Chest"},
               {{7, 7, "Ada", "Chest", 0, "Sword", 3, 0, "Axe"}, "6Ada Chest Sword"},
               {{4, 7, "Ada", "Chest", 0}, ""},
               {{}, ""}};
  for (auto& one : cases) {
    RLoudSystem112Model queue;
    queue.setData(one.message);
    EXPECT_EQ(told(queue.getNextAndremove()), one.notice);
  }
  RLoudSystem112Model queue;
  // Players 0 to 150 are queued and the oldest 51 fall out, so 51 is the next.
  for (int i = 0; i < 151; i++) queue.setData({6, 7, i, "Chest"});
  EXPECT_EQ(told(queue.getNextAndremove()), "551 Chest") << "a hundred are left";
  // The player's own deed, known by his id 1, goes ahead of the hundred that wait.
  queue.setData({6, 1, "Me", "Chest"});
  EXPECT_EQ(told(queue.getNextAndremove()), "5Me Chest");
}

TEST_F(Chat, NoticesTakeTurns) {
  noticeHooks.begin();
  // The empty text between S1 and S2 is passed over and takes no turn.
  answer(13, {0, 4, "S1", "", "S2"});
  for (int i = 1; i < 7; i++)
    RCCLoudSpeakController::shareRCCLoudSpeakController()->protocolCallback112(false, {6, 7, fmt("P%d", i), "Chest"});
  std::string order;
  for (int i = 0; i < 10; i++) {
    rig.step(.1, 3);
    for (auto name : {"S1", "S2", "P1", "P2", "P3", "P4", "P5", "P6"})
      if (rig.shown(name)) order += std::string(name) + " ";
    noticeHooks.next();
  }
  // Each system notice is shown once first. After that five notices of players pass before a
  // system notice gets its turn again, so P6 has to wait for S1; with no player left, S2 follows.
  EXPECT_EQ(order, "S1 S2 P1 P2 P3 P4 P5 S1 P6 S2 ");
}

TEST_F(Chat, NoticesOfPlayersComeAtOnceWhileThereAreNoOthers) {
  noticeHooks.begin();
  answer(13, {0, 4});
  for (int i = 1; i < 8; i++) {
    const std::string name = fmt("P%d", i);
    RCCLoudSpeakController::shareRCCLoudSpeakController()->protocolCallback112(false, {6, 7, name, "Chest"});
    // next() is not called here: with no system notices to take turns with, a new notice shows by
    // itself within .3 seconds.
    rig.step(.1, 3);
    EXPECT_TRUE(rig.shown(name)) << name;
  }
}
