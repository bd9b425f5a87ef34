/*
 * Keeps chat messages until a screen asks for one, and remembers the latest partners. Messages
 * from the server and the player's own both pass through read() into separate lists, newest at the
 * front. takeNext() moves one at a time from the back of such a list into the shown record and
 * then tells the listeners.
 */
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

// Without a name or a text there is nothing to show.
static std::optional<LBigHornPlayer> read(const Fields& message, int from) {
  constexpr int urgent = 3;
  const int channel = message.num(from);
  if (message.text(from + 3).empty() || message.text(from + 5).empty()) return {};
  // Channel 3 goes among the public messages, marked urgent. Other unknown numbers become public
  // too, which keeps the index channel - 1 at 0 or 1.
  return LBigHornPlayer{channel == PrivateChat ? PrivateChat : PublicChat,
                        message.flag(from + 1),
                        message.text(from + 2),
                        message.text(from + 3),
                        message.num(from + 4),
                        message.text(from + 5),
                        channel == urgent};
}

void ChatMessages::protocolCallback111(bool failed, const Fields& message) {
  if (failed) return;
  if (auto said = read(message, 1)) putFirst(queues_[said->channel - 1].waiting, *said, mostMessages);
}

void ChatMessages::insertNewMessgae(const Fields& message) {
  // Checked before read(), which would turn an unknown channel into the public one.
  if (message.num(0) != PublicChat && message.num(0) != PrivateChat) return;
  if (auto said = read(message, 0)) queues_[said->channel - 1].own.push_front(*said);
}

bool ChatMessages::isWaiting(ChatChannel channel) const {
  const auto& queue = queues_[channel - 1];
  return !queue.own.empty() || !queue.waiting.empty();
}

std::optional<LBigHornPlayer> ChatMessages::takeNext(ChatChannel channel) {
  auto& queue = queues_[channel - 1];
  if (!isWaiting(channel)) return {};
  // Own messages go first and leave the mark alone; it is set when somebody else's is about to be
  // taken.
  if (channel == PrivateChat && queue.own.empty()) setHasUnreadPrivate(true);
  auto& from = queue.own.empty() ? queue.waiting : queue.own;
  auto next = std::move(from.back());
  from.pop_back();
  // Recorded before the listeners are told, so getRecord() already has it.
  putFirst(queue.shown, next, mostMessages);
  listeners_.tell(&ChatNotification::chatNotification, next);
  return next;
}

void ChatMessages::insertNewRecenter(KRecentChatPlayerInfo partner) {
  if (!partners_.empty() && partners_.front().userId == partner.userId) return;
  // Nobody is listed twice: A, B, C becomes B, A, C when B speaks again.
  std::erase_if(partners_, [&](auto& known) { return known.userId == partner.userId; });
  putFirst(partners_, std::move(partner), mostPartners);
}
