#include "network/sockets/connector.h"

#include "network/sockets/channel.h"
#include "network/sockets/errors.h"
#include "network/sockets/log.h"
#include "network/sockets/message.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace network {

static constexpr long long never = 3600000; // milliseconds until the writer looks again unasked

// Milliseconds that also pass while the device sleeps, and that nobody sets.
static long long now() {
  timespec time;
  clock_gettime(CLOCK_BOOTTIME, &time);
  return time.tv_sec * 1000LL + time.tv_nsec / 1000000;
}

// A listener that raises disturbs neither the others nor the thread that tells it.
template <class Call> static void guarded(Call call) {
  try {
    call();
  } catch (const std::exception& error) { log("listener raised: %s", error.what()); }
}

struct Connector::Request {
  std::shared_ptr<Message> message;
  std::shared_ptr<Callback> callback; // none: no answer is awaited
  int wait = 0;
  long long expiry = now() + wait;

  void fail(errcode code) const {
    if (callback) guarded([&] { callback->exceptionCaught(code, message); });
  }
};

Connector::Connector(std::shared_ptr<IChannel> channel) : channel_(std::move(channel)) {}

Connector::~Connector() { shutdown(); }

void Connector::setDefaultTimeout(int ms) { defaultTimeout_ = std::max(ms, 5000); }

bool Connector::isConnected() const { return connected_ && channel_->isConnected(); }

void Connector::setHandshake(std::shared_ptr<Handshake> handshake) {
  std::lock_guard lock(state_);
  handshake_ = std::move(handshake);
}

void Connector::addMessageListener(std::shared_ptr<MessageListener> listener) {
  std::lock_guard lock(state_);
  messageListeners_.insert(std::move(listener));
}

void Connector::removeMessageListener(const std::shared_ptr<MessageListener>& listener) {
  std::lock_guard lock(state_);
  messageListeners_.erase(listener);
}

void Connector::addConnectListener(std::shared_ptr<ConnectListener> listener) {
  std::lock_guard lock(state_);
  connectListeners_.insert(std::move(listener));
}

void Connector::removeConnectListener(const std::shared_ptr<ConnectListener>& listener) {
  std::lock_guard lock(state_);
  connectListeners_.erase(listener);
}

void Connector::tell(ConnEvent event) {
  log("event %d", int(event));
  for (auto& listener : connectListeners_) guarded([&] { listener->onEvent(event); });
}

std::future<void> Connector::connect(const std::string& host, unsigned short port, int timeoutMs) {
  disconnect();
  if (!running_.exchange(true)) {
    lastActivity_ = now();
    writer_ = std::async(std::launch::async, [this] { writeLoop(); });
    reader_ = std::async(std::launch::async, [this] { readLoop(); });
    watcher_ = std::async(std::launch::async, [this] { watchLoop(); });
  }
  Lock state(state_);
  server_ = {host, port, timeoutMs < 0 ? defaultTimeout_.load() : timeoutMs};
  plan_.opens = Opens::onRequest;
  plan_.asked = true;
  auto outcome = plan_.outcome.get_future();
  state.unlock();
  wake();
  return outcome;
}

void Connector::reconnect() {
  checkRunning();
  Lock state(state_);
  if (isConnected()) return;
  plan_.opens = Opens::byItself;
  plan_.asked = true;
  state.unlock();
  wake();
}

void Connector::wake() {
  std::lock_guard lock(requests_);
  work_.notify_all();
}

bool Connector::hurry() {
  Lock state(state_);
  if (!autoReconnect_ || plan_.opens == Opens::onConnect) return false;
  plan_.opens = Opens::byItself;
  if (isConnected() || now() < plan_.patience) return true;
  plan_.asked = true;
  plan_.nextTry = 0;      // the pauses grow anew
  channel_->disconnect(); // an attempt may hang, and is begun anew
  state.unlock();
  wake();
  return true;
}

bool Connector::isKept() const {
  std::lock_guard state(state_);
  return untilOpened(false) < never;
}

void Connector::disconnect() {
  std::scoped_lock both(requests_, state_);
  plan_ = {};
  drop(ConnEvent::disconnected);
}

// Also ends an attempt that is under way, which then tells of it. What was asked on a line goes with it, and the reader
// tells who asked: the next line must neither be asked it nor give it an answer.
void Connector::drop(ConnEvent event) {
  channel_->disconnect();
  if (!connected_.exchange(false)) return;
  waiting_.splice(waiting_.end(), queue_);
  tell(event);
}

// When the line has ended by itself, and in any case before the next one. Tells of it, unless that has been done, and
// then who asked on it.
void Connector::lose() {
  Lock lock(requests_);
  {
    std::lock_guard state(state_);
    if (connected_) {
      drop(ConnEvent::lost);
      const auto pause = untilOpened(false);
      if (pause > 0 && pause < never) tell(ConnEvent::connectFailed); // nobody shall wait for the next one
    }
  }
  work_.notify_all();
  fail(lock, waiting_, errcode::expired);
}

void Connector::shutdown() {
  if (!running_.exchange(false)) return;
  log("shut down");
  {
    std::lock_guard state(state_);
    plan_ = {};
    connected_ = false;
    channel_->disconnect();
    tell(ConnEvent::disconnected);
    connectListeners_.clear();
    messageListeners_.clear();
    ready_.notify_all();
  }
  {
    std::lock_guard lock(requests_);
    work_.notify_all();
    watch_.notify_all();
  }
  for (auto* thread : {&writer_, &reader_, &watcher_}) thread->wait();
  queue_.clear();
  waiting_.clear();
}

void Connector::checkRunning() const {
  if (!running_) throw std::runtime_error("not connected yet, or shut down");
}

void Connector::send(std::shared_ptr<Message> message) {
  enqueue(std::make_shared<Request>(Request{std::move(message), nullptr}));
}

void Connector::send(std::shared_ptr<Message> message, std::shared_ptr<Callback> callback, int timeoutMs) {
  int wait = timeoutMs < 0 ? defaultTimeout_.load() : timeoutMs == 0 ? 5000 : timeoutMs;
  enqueue(std::make_shared<Request>(Request{std::move(message), std::move(callback), wait}));
}

void Connector::giveUp(const std::shared_ptr<Callback>& callback) {
  Requests given;
  Lock lock(requests_);
  for (auto* requests : {&queue_, &waiting_}) {
    auto found = std::ranges::find(*requests, callback, [](auto& request) { return request->callback; });
    if (found != requests->end()) given.splice(given.end(), *requests, found);
  }
  fail(lock, given, errcode::expired);
}

void Connector::enqueue(std::shared_ptr<Request> request) {
  checkRunning();
  std::lock_guard lock(requests_);
  if (request->callback && request->expiry < nextLook_) watch_.notify_all();
  queue_.push_back(std::move(request));
  work_.notify_all();
}

// How long no line is opened; wanted: there are requests for it.
long long Connector::untilOpened(bool wanted) const {
  if (plan_.asked) return 0;
  if (!autoReconnect_ || plan_.opens == Opens::onConnect || (plan_.opens == Opens::onRequest && !wanted)) return never;
  return std::max(plan_.nextTry - now(), 0LL);
}

// Each attempt lets the next one wait longer, unless there was peace for a while; only the first line that is lost is
// opened again at once. All games lose their lines at once when a server ends, and must not come back at once: how long
// a device has been running stands for chance.
void Connector::rest(bool failed) {
  constexpr long long least = 1000, most = 60000;
  const auto time = now();
  auto& pause = plan_.pause;
  if (time > plan_.nextTry + most) pause = std::min(pause, least);
  if (failed) pause = std::max(pause, least);
  plan_.nextTry = time + pause / 2 + time % (pause / 2 + 1);
  pause = std::clamp(2 * pause, least, most);
  plan_.patience = 0;
}

// Only the writer makes connections, so none is made twice and no request slips in before the handshake.
void Connector::open() {
  std::lock_guard reading(reading_); // the reader may still be in a message of the old connection
  lose();
  Lock state(state_);
  if (plan_.opens == Opens::onConnect) return; // disconnected in the meantime
  log("connects");
  const auto server = server_;
  const auto handshake = handshake_;
  // What somebody has asked for has its whole time: else who taps often would never get a slow line.
  plan_.patience = now() + (std::exchange(plan_.asked, false) ? server.timeoutMs : 3000);
  channel_->prepare(); // who wants this attempt to end disconnects the channel
  state.unlock();
  try {
    channel_->limitReads(server.timeoutMs);
    channel_->cconnect(server.host, server.port, server.timeoutMs);
    if (handshake) handshake->handshake(*channel_);
    channel_->limitReads(0);
    state.lock();
    if (!channel_->isConnected()) throw conn_error("closed while it was made");
    rest(false);
    plan_.opens = Opens::byItself;
    plan_.asked = false;
    lastActivity_ = now();
    lines_++;
    connected_ = true;
    tell(ConnEvent::connected);
    ready_.notify_all();
    std::exchange(plan_.outcome, {}).set_value();
  } catch (const std::exception&) {
    if (!state) state.lock();
    channel_->disconnect();
    if (plan_.asked) return; // begun anew
    const bool ended = plan_.opens == Opens::onConnect;
    if (!ended) rest(true);
    tell(ended ? ConnEvent::disconnected : ConnEvent::connectFailed);
    std::exchange(plan_.outcome, {}).set_exception(std::current_exception());
  }
}

// With requests_ locked, which is free while they are told.
void Connector::fail(Lock& lock, Requests& requests, errcode code) {
  const auto failed = std::exchange(requests, {});
  lock.unlock();
  for (auto& request : failed) request->fail(code);
  lock.lock();
}

void Connector::writeLoop() {
  Lock lock(requests_);
  while (running_) {
    if (connected_) { // when the line has ended, the reader tells of it first
      if (queue_.empty() || !isConnected()) work_.wait(lock);
      else writeQueue(lock);
      continue;
    }
    Lock state(state_);
    const auto pause = untilOpened(!queue_.empty());
    state.unlock();
    if (pause == 0) {
      lock.unlock();
      open();
      lock.lock();
    } else if (queue_.empty()) work_.wait_for(lock, std::chrono::milliseconds(pause));
    else fail(lock, queue_, errcode::notWritten); // one attempt counts for all
  }
}

// All that waits goes out together. Called with requests_ locked.
void Connector::writeQueue(Lock& lock) {
  const auto requests = std::exchange(queue_, {});
  std::string frames;
  for (auto& request : requests) {
    frames += frameOf(*request->message);
    if (!request->callback) continue;
    request->expiry = now() + request->wait; // however long the line has taken
    waiting_.push_back(request);             // before it is written: the answer may be here at once
  }
  lock.unlock();
  try {
    channel_->write(reinterpret_cast<const unsigned char*>(frames.data()), frames.size());
    for (auto& request : requests)
      log("wrote command %d, %zu bytes", request->message->getCommandId(), request->message->getData().size() + 3);
  } catch (const std::exception& error) { log("cannot write: %s", error.what()); } // which ends the line
  lock.lock();
}

void Connector::readLoop() {
  for (int line = 0; running_;) {
    {
      Lock state(state_);
      ready_.wait(state, [&] { return lines_ != line || !running_; });
      line = lines_;
    }
    std::lock_guard reading(reading_); // the next connection neither gets this one's answers nor ends with it
    try {
      while (true) deliver(readMessage(*channel_));
    } catch (const std::exception& error) {
      log("cannot read: %s", error.what());
      lose();
    }
  }
}

void Connector::deliver(const std::shared_ptr<Message>& message) {
  log("read command %d, %zu bytes", message->getCommandId(), message->getData().size() + 3);
  lastActivity_ = now();
  Lock lock(requests_);
  auto found = std::find_if(waiting_.begin(), waiting_.end(), [&](auto& request) {
    return request->callback && request->message->getCommandId() == message->getCommandId();
  });
  if (found != waiting_.end()) {
    auto request = *found;
    waiting_.erase(found);
    lock.unlock();
    guarded([&] { request->callback->onResponse(message); });
    return;
  }
  lock.unlock();
  std::lock_guard state(state_);
  for (auto& listener : messageListeners_) guarded([&] { listener->onReceived(message); });
}

void Connector::watchLoop() {
  Lock lock(requests_);
  while (running_) {
    const auto time = now();
    nextLook_ = time + defaultTimeout_ / 2;
    if (queue_.empty() && waiting_.empty() && time > lastActivity_ + idleLimit_) {
      std::lock_guard state(state_);
      if (connected_) {
        plan_.opens = Opens::onRequest;
        drop(ConnEvent::lost);
      }
    }
    const bool connected = connected_;
    const auto look = [this](const Requests& requests) {
      for (auto& request : requests)
        if (request->callback) nextLook_ = std::min(nextLook_, request->expiry + 1);
    };
    look(queue_);
    if (connected) look(waiting_); // else the reader tells them anyway
    if (nextLook_ > time) {
      watch_.wait_for(lock, std::chrono::milliseconds(nextLook_ - time));
      continue;
    }
    log("a request has had no answer in time");
    if (connected) { // the line is taken for dead, so the others will have no answer either
      std::lock_guard state(state_);
      drop(ConnEvent::lost);
      tell(ConnEvent::connectFailed); // nobody shall wait for the next one
    } else fail(lock, queue_, errcode::expired);
  }
}

} // namespace network
