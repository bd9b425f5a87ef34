/*
 * Feeds chat messages and partners in by hand and checks in which order they come out. Waiting
 * messages are kept apart by channel, and one enters the record when it is taken.
 */
#include "player/chat.h"

#include "player/game.h"

using testing::ElementsAre;

TEST_F(Game, ChatMessagesPopUpInTheirOrder) {
  auto* chat = ChatMessages::shareChatMessages();
  // One more than the fifty that are kept, so message 0 falls out.
  for (int i = 0; i < 51; i++) chat->protocolCallback111(false, {0, 1, 0, 7, "Ada", -1, i});
  chat->protocolCallback111(false, {0, 2, 0, 8, "Bo", 1, "secret"});
  chat->protocolCallback111(true, {});
  chat->insertNewMessgae({1, 0, 1, "Me", -1, "mine"});
  // Belongs to no known channel and must not turn up in either.
  chat->insertNewMessgae({3, 0, 1, "Me", -1, "nowhere"});
  EXPECT_EQ(chat->takeNext(PublicChat)->text, "mine") << "the player's own first";
  EXPECT_EQ(chat->takeNext(PublicChat)->text, "1") << "the oldest of fifty";
  EXPECT_EQ(chat->takeNext(PrivateChat)->text, "secret");
  EXPECT_FALSE(chat->takeNext(PrivateChat));
  EXPECT_EQ(chat->getRecord(PublicChat)[0].text, "1");
  EXPECT_EQ(chat->getRecord(PublicChat).size(), 2u);
}

TEST_F(Game, ThoseWhomThePlayerSpokeToLastComeFirst) {
  auto* chat = ChatMessages::shareChatMessages();
  // Ten partners are kept, so the first drops out; speaking to 5 again moves him instead of
  // listing him twice.
  for (int i = 0; i < 11; i++) chat->insertNewRecenter({std::to_string(i), "", 0});
  chat->insertNewRecenter({"5", "", 0});
  std::vector<std::string> ids;
  for (auto& partner : chat->getRecentPartners()) ids.push_back(partner.userId);
  EXPECT_THAT(ids, ElementsAre("5", "10", "9", "8", "7", "6", "4", "3", "2", "1"));
}
