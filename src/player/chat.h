#pragma once
// Messages of the chat: those that wait, those that have been shown, and with whom the player spoke last. Whoever shows
// them takes one at a time; all who list them are told of it.
#include "network/fields.h"
#include "support/notifier.h"
#include "support/property.h"
#include "support/single.h"

#include <array>
#include <deque>
#include <optional>

enum ChatChannel { PublicChat = 1, PrivateChat };

struct LBigHornPlayer {
  ChatChannel channel = PublicChat;
  bool isHorn = false;          // loud: everybody sees it pass by
  std::string userId, nickName; // who says it; of the player's own private messages, to whom
  int vipLevel = 0;
  std::string text;
  bool isUrgent = false; // of the operator, in red

  static constexpr const char* server = "-100000"; // in place of a user
};
struct KRecentChatPlayerInfo {
  std::string userId, nickName;
  int vipLevel = 0;
};

class ChatNotification {
public:
  virtual ~ChatNotification() = default;
  virtual void chatNotification(const LBigHornPlayer& message) = 0; // has been taken
};

class ChatMessages : public eng::Object, public Notifier<ChatNotification> {
public:
  SINGLETON(ChatMessages)
  bool init() override;

  void insertNewMessgae(const Fields& message); // the player's own: six fields from the channel on
  bool isWaiting(ChatChannel channel) const;
  // The oldest one that waits, the player's own before others. It is then one of those that have been shown.
  std::optional<LBigHornPlayer> takeNext(ChatChannel channel);
  const std::deque<LBigHornPlayer>& getRecord(ChatChannel channel) const { return queues_[channel - 1].shown; }
  PROP(bool, HasUnreadPrivate) // somebody wrote to the player, who has not looked yet

  void insertNewRecenter(KRecentChatPlayerInfo partner);
  const std::deque<KRecentChatPlayerInfo>& getRecentPartners() const { return partners_; } // the last one first

  void protocolCallback111(bool failed, const Fields& message);

private:
  using Messages = std::deque<LBigHornPlayer>; // the newest first
  struct Queue {
    Messages waiting, own, shown;
  };
  std::array<Queue, 2> queues_; // of the channels
  std::deque<KRecentChatPlayerInfo> partners_;
};
