#include "network/renewal.h"

#include "network/manager.h"
#include "support/systems.h"

#include <algorithm>
#include <utility>

void Renewal::become(State state, bool waited) {
  const bool covered = covers();
  state_ = state;
  waited_ = waited;
  if (state != Renewing) watch_.stop();
  if (covers() != covered) YNetManager::hooks.busy(covers());
}

void Renewal::begin() {
  become(Renewing, waited_);
  open_ = 1; // until all is asked
  requests_.clear();
  doubted_ = false;
  watch();
  answered(++number_, [] { systems::Hook<systems::Load>::run(); });
}

// When nothing of it has come for a while, one more question finds out whether the server is there. If it answers that,
// it has left the others out, and the player goes on without them.
void Renewal::watch() {
  using Clock = std::chrono::steady_clock;
  heard_ = Clock::now();
  watch_ = eng::Ticker(1, [this, last = heard_](float) mutable {
    if (Clock::now() < std::max(heard_, last) + std::chrono::seconds(5)) return;
    last = Clock::now();
    doubted_ = true;
    const auto answered = [this, renewal = number_, since = last](bool failed, const Fields&) {
      if (!failed && state_ == Renewing && renewal == number_ && heard_ < since) leaveOut();
    };
    auto* net = YNetManager::shareYNetManager();
    net->askQuietly(stateOfThePlayer, {}, {net, answered});
  });
}

// Answers go to the oldest question of their command: those that are left out would take the ones to what he asks next.
void Renewal::leaveOut() {
  end();
  for (int request : std::exchange(requests_, {})) YNetManager::shareYNetManager()->giveUp(request);
}

bool Renewal::fail() {
  const bool waited = waited_;
  become(Away, false);
  return waited;
}

int Renewal::ask() {
  if (state_ != Renewing || asks_ != number_) return 0;
  open_++;
  return number_;
}

void Renewal::answered(int renewal, const std::function<void()>& hear) {
  const int outer = std::exchange(asks_, renewal);
  hear();
  asks_ = outer;
  if (state_ != Renewing || renewal != number_) return;
  heard_ = std::chrono::steady_clock::now();
  if (--open_ == 0) doubted_ ? leaveOut() : end();
}
