/*
 * Turns the server's messages about players into notices and keeps them in a queue. setData reads
 * one message, queues what it yields and then trims; getNextAndremove hands out the front.
 */
#include "chat/player_notices.h"

#include "player/listed.h"

// Field 0 is the kind and decides which further field must be present. An unlisted kind, such as
// 4, or a message too short for its kind yields nothing.
static std::optional<Notice> read(const Fields& message) {
  enum Kind { Evolved = 1, Drawn, SeveralDrawn, Raised = 5, PackBought, PackOpened };
  const std::string &player = message.text(2), &what = message.text(3);
  std::vector<std::string> names = {what};
  switch (message.num(0)) {
  case Evolved:
    if (message.has(4)) return Notice{Notice::HeroEvolved, player, names};
    break;
  case Drawn:
    if (message.has(4)) return Notice{Notice::HeroDrawn, player, names};
    break;
  case SeveralDrawn: { // each hero with his quality
    names.clear();
    for (auto& hero : message.groups(3, 2)) names.push_back(hero.text(0));
    if (!names.empty()) return Notice{names.size() > 1 ? Notice::HeroesDrawn : Notice::HeroDrawn, player, names};
    break;
  }
  case Raised:
    if (message.has(4)) return Notice{Notice::HeroRaised, player, names, message.text(4)};
    break;
  case PackBought:
    if (message.has(3)) return Notice{Notice::PackBought, player, names};
    break;
  case PackOpened:
    for (auto& goods : message.groups(4, 3)) names.push_back(goods.text(1));
    if (message.has(3)) return Notice{Notice::PackOpened, player, names};
    break;
  }
  return {};
}

void RLoudSystem112Model::setData(const Fields& message) {
  if (auto notice = read(message)) {
    const bool own = isMe(message.text(1));
    // The player's own goes in front, so of two own ones the later is shown first.
    items_.insert(own ? items_.begin() : items_.end(), {*notice, own});
  }
  removePlayerFrom150To100();
}

// The player's own are never dropped.
void RLoudSystem112Model::removePlayerFrom150To100() {
  // Trimming waits for the 151st item and then goes down to 100 at once, from the front, where the
  // longest waiting of the others stand when no own one is before them.
  if (items_.size() <= 150) return;
  while (items_.size() > 100 && !items_.front().isSelf) items_.pop_front();
}

std::optional<Notice> RLoudSystem112Model::getNextAndremove() {
  if (items_.empty()) return {};
  auto next = std::move(items_.front().notice);
  items_.pop_front();
  return next;
}
