#pragma once
#include "shell/server/clock.h"
#include "shell/server/world/world.h"

#include <algorithm>
#include <functional>

namespace server {

inline const std::string everybody;

// One request, as its handler sees it.
struct Call {
  const Fields& request;
  Player*& player; // whose connection this is; none before the login
  std::function<Player*(const std::string& account)> account;
  std::function<std::string(const std::string& value, const std::string& text)> holder; // the account that has it
  std::function<Fields(const std::string& name)> file; // the answer that a text file gives
  std::vector<std::pair<int, Fields>> pushes;          // sent behind the answer
  // What other players hear, if they are logged in: call.tell(friendId, 112, {"3", …}), call.tell(everybody, 401, {…}).
  // A client takes the commands in the list of YNetManager::onPush().
  std::function<void(const std::string& userId, int command, const Fields&)> tell = {};
  std::function<std::vector<Player*>()> players = {}; // all accounts, also those of players who are away
  World* world = nullptr;                             // everybody on this server, and what they share
  std::function<bool(const Player&)> isHere = {};     // logged in

  std::string field(std::size_t index) const { return index < request.size() ? request[index] : ""; }
  Fields fields(std::size_t from, std::size_t to = -1) const { // as many of them as there are
    to = std::min(to, request.size());
    return {request.begin() + long(std::min(from, to)), request.begin() + long(to)};
  }
};

// The commands that change something, or whose answer depends on more than values. Text files answer all others.
using Commands = std::map<int, Fields (*)(Call&)>;

extern const Commands accountCommands; // of the account server
extern const Commands packCommands;    // of the one that distributes players, when it has packs for them
const Commands& gameCommands();        // of the game server: those of all features

} // namespace server
