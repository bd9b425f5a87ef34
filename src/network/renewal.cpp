#include "network/renewal.h"

#include "network/manager.h"
#include "support/systems.h"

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
  watch();
  answered(++number_, [] { systems::Hook<systems::Load>::run(); });
}

// When nothing of it has come for a while, one more question finds out whether the server is there. If it answers that,
// it has left the others out, and the player goes on without them.
void Renewal::watch() {
  using Clock = std::chrono::steady_clock;
  heard_ = Clock::now();
  watch_ = eng::Ticker(1, [this](float) {
    if (Clock::now() < heard_ + std::chrono::seconds(5)) return;
    heard_ = Clock::now();
    const auto answered = [this, asked = number_, since = heard_](bool failed, const Fields&) {
      if (!failed && state_ == Renewing && asked == number_ && heard_ == since) end();
    };
    auto* net = YNetManager::shareYNetManager();
    net->askQuietly(stateOfThePlayer, {}, {net, answered});
  });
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
  if (--open_ == 0) end();
}
