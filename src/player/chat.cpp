#include "player/chat.h"

#include "network/manager.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Friends, ChatMessages::cleanChatMessages);
static const systems::Hook load(systems::Load::Friends, [] { ChatMessages::shareChatMessages(); }); // hears from now on

template <class T> static void putFirst(std::deque<T>& list, T entry, size_t most) {
  list.push_front(std::move(entry));
  if (list.size() > most) list.resize(most);
}
static constexpr size_t mostMessages = 50, mostPartners = 10;

bool ChatMessages::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{111, &ChatMessages::protocolCallback111}});
  return true;
}

static LBigHornPlayer read(const Fields& message, int from, ChatChannel channel) {
  return {channel,
          message.flag(from + 1),
          message.text(from + 2),
          message.text(from + 3),
          message.text(from + 4),
          message.text(from + 5)};
}

void ChatMessages::protocolCallback111(bool failed, const Fields& message) {
  if (failed) return;
  const ChatChannel channel = message.num(1) == PrivateChat ? PrivateChat : PublicChat;
  putFirst(queues_[channel - 1].waiting, read(message, 1, channel), mostMessages);
  listeners_.tell(&ChatNotification::chatNotification, channel);
}

void ChatMessages::insertNewMessgae(const Fields& message) {
  const auto channel = ChatChannel(message.num(0));
  if (channel != PublicChat && channel != PrivateChat) return;
  queues_[channel - 1].own.push_front(read(message, 0, channel));
  listeners_.tell(&ChatNotification::chatNotification, channel);
}

std::optional<LBigHornPlayer> ChatMessages::takeNext(ChatChannel channel) {
  auto& queue = queues_[channel - 1];
  auto& from = queue.own.empty() ? queue.waiting : queue.own;
  if (from.empty()) return {};
  auto next = std::move(from.back());
  from.pop_back();
  putFirst(queue.shown, next, mostMessages);
  return next;
}

void ChatMessages::insertNewRecenter(KRecentChatPlayerInfo partner) {
  if (!partners_.empty() && partners_.front().userId == partner.userId) return;
  std::erase_if(partners_, [&](auto& known) { return known.userId == partner.userId; });
  putFirst(partners_, std::move(partner), mostPartners);
}
