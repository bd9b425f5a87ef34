#include "network/sockets/connector.h"

#include "network/sockets/channel.h"
#include "network/sockets/errors.h"
#include "network/sockets/log.h"
#include "network/sockets/message.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace network {

using namespace std::chrono_literals;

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
  long long expiry = 0;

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

// With state_ locked.
void Connector::tell(ConnEvent event) {
  log("event %d", int(event));
  for (auto& listener : connectListeners_) guarded([&] { listener->onEvent(event); });
}

std::future<void> Connector::connect(const std::string& host, unsigned short port, int timeoutMs) {
  {
    std::lock_guard lock(state_);
    server_ = {host, port, timeoutMs < 0 ? defaultTimeout_.load() : timeoutMs};
  }
  if (!running_.exchange(true)) {
    lastActivity_ = now();
    writer_ = std::async(std::launch::async, [this] { writeLoop(); });
    reader_ = std::async(std::launch::async, [this] { readLoop(); });
    watcher_ = std::async(std::launch::async, [this] { watchLoop(); });
  }
  disconnect();
  nextTry_ = 0;
  return attempt([this, wish = disconnects_.load()] {
    close(Opens::onConnect); // an attempt that was under way may have reached the old place in the meantime
    open(wish, Opens::onRequest);
  });
}

std::future<void> Connector::reconnect() {
  checkRunning();
  nextTry_ = 0;
  return attempt([this, wish = disconnects_.load()] { open(wish, Opens::byItself); });
}

bool Connector::hurry() {
  if (!running_ || !autoReconnect_ || opens_ == Opens::onConnect) return false;
  std::lock_guard lock(requests_);
  opens_ = Opens::byItself;
  nextTry_ = 0;
  if (opening_.exchange(false)) channel_->disconnect(); // it may hang, and is begun anew
  work_.notify_all();
  return true;
}

void Connector::disconnect() {
  {
    std::lock_guard lock(requests_);
    attempts_.clear();
  }
  disconnects_++;
  close(Opens::onConnect);
}

// Also ends an attempt that is under way.
void Connector::close(Opens again) {
  std::lock_guard lock(state_);
  const bool open = isConnected();
  opens_ = again;
  connected_ = false;
  channel_->disconnect();
  if (open) tell(again == Opens::onConnect ? ConnEvent::disconnected : ConnEvent::lost);
}

// Whoever notices it first tells of it, before what was asked on the line fails: it stays without answer, and must not
// take that of a later request.
void Connector::lose(bool late) {
  {
    std::lock_guard lock(state_);
    if (connected_.exchange(false)) {
      channel_->disconnect();
      tell(ConnEvent::lost);
      if (late || (isKept() && nextTry_ > now())) tell(ConnEvent::connectFailed); // nobody shall wait for the next one
    }
  }
  fail(waiting_, errcode::expired);
  std::lock_guard lock(requests_);
  work_.notify_all();
}

void Connector::shutdown() {
  if (!running_.exchange(false)) return;
  log("shut down");
  {
    std::lock_guard lock(state_);
    opens_ = Opens::onConnect;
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
  // A connection may be in the making: it is closed under the writer until that gives up.
  for (auto* thread : {&writer_, &reader_, &watcher_})
    while (thread->wait_for(5ms) != std::future_status::ready) channel_->disconnect();
  attempts_.clear();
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
  enqueue(std::make_shared<Request>(Request{std::move(message), std::move(callback), now() + wait}));
}

void Connector::enqueue(std::shared_ptr<Request> request) {
  checkRunning();
  std::lock_guard lock(requests_);
  if (request->callback && request->expiry < nextLook_) watch_.notify_all();
  queue_.push_back(std::move(request));
  work_.notify_all();
}

// The writer makes all connections, so none is made twice and no request slips in before the handshake.
std::future<void> Connector::attempt(std::function<void()> how) {
  std::lock_guard lock(requests_);
  work_.notify_all();
  return attempts_.emplace_back(std::move(how)).get_future();
}

void Connector::open(int wish, Opens again) {
  try {
    if (!running_) throw std::runtime_error("shut down");
    if (isConnected()) return;
    log("connects");
    opening_ = true;
    std::lock_guard reading(reading_); // the reader may still be in a message of the old connection
    lose();
    std::unique_lock state(state_);
    if (wish != disconnects_) throw conn_error("disconnected on request");
    opens_ = again;
    auto server = server_;
    auto handshake = handshake_;
    state.unlock();

    channel_->limitReads(server.timeoutMs);
    channel_->cconnect(server.host, server.port, server.timeoutMs);
    if (handshake) handshake->handshake(*channel_);
    channel_->limitReads(0);

    state.lock();
    if (opens_ == Opens::onConnect) throw conn_error("disconnected on request");
    if (!opening_.exchange(false)) throw conn_error("begun anew");
    opens_ = Opens::byItself;
    connected_ = true;
    lastActivity_ = now();
    tell(ConnEvent::connected);
    ready_.notify_all();
  } catch (const std::exception&) {
    channel_->disconnect();
    if (!opening_.exchange(false)) throw; // the next attempt tells
    if (nextTry_ <= now()) rest();
    std::lock_guard lock(state_);
    tell(opens_ == Opens::onConnect ? ConnEvent::disconnected : ConnEvent::connectFailed);
    throw;
  }
}

// Each attempt lets the next one wait longer, unless there was peace for a while. All games lose their lines at once
// when a server ends, and must not come back at once: how long a device has been running stands for chance.
void Connector::rest() {
  constexpr long long least = 1000, most = 60000;
  const auto time = now();
  pause_ = time > nextTry_ + most ? least : std::clamp(2 * pause_.load(), least, most);
  nextTry_ = time + pause_ / 2 + time % (pause_ / 2);
}

bool Connector::reopen() {
  const int wish = disconnects_;
  if (!autoReconnect_ || opens_ == Opens::onConnect) return false;
  rest();
  try {
    log("connects again by itself");
    open(wish, opens_);
    return true;
  } catch (const std::exception&) { return nextTry_ == 0; } // begun anew
}

void Connector::fail(std::list<std::shared_ptr<Request>>& requests, errcode code) {
  std::unique_lock lock(requests_);
  const auto failed = std::exchange(requests, {});
  lock.unlock();
  for (auto& request : failed) request->fail(code);
}

void Connector::writeLoop() {
  std::unique_lock lock(requests_);
  while (running_) {
    if (!attempts_.empty()) {
      auto attempt = std::move(attempts_.front());
      attempts_.pop_front();
      lock.unlock();
      attempt();
      lock.lock();
    } else if (isConnected()) {
      if (queue_.empty()) work_.wait(lock);
      else writeQueue(lock);
    } else if (queue_.empty() && !isKept()) work_.wait(lock);
    else if (const auto pause = nextTry_ - now(); pause > 0 && queue_.empty())
      work_.wait_for(lock, std::chrono::milliseconds(pause));
    else {
      lock.unlock();
      if (pause > 0 || !reopen()) fail(queue_, errcode::notWritten); // one attempt counts for all
      lock.lock();
    }
  }
}

// All that waits goes out together. Called with requests_ locked.
void Connector::writeQueue(std::unique_lock<std::mutex>& lock) {
  const auto requests = std::exchange(queue_, {});
  std::string frames;
  for (auto& request : requests) {
    frames += frameOf(*request->message);
    if (request->callback) waiting_.push_back(request); // before it is written: the answer may be here at once
  }
  lock.unlock();
  try {
    channel_->write(reinterpret_cast<const unsigned char*>(frames.data()), frames.size());
    for (auto& request : requests)
      log("wrote command %d, %zu bytes", request->message->getCommandId(), request->message->getData().size() + 3);
    lock.lock();
  } catch (const std::exception& error) {
    log("cannot write: %s", error.what());
    lock.lock();
    for (auto& request : requests) {
      if (!std::erase(waiting_, request)) continue; // it has expired and been told so
      lock.unlock();
      request->fail(errcode::notWritten);
      lock.lock();
    }
  }
}

void Connector::readLoop() {
  while (running_) {
    {
      std::unique_lock lock(state_);
      ready_.wait(lock, [this] { return isConnected() || !running_; });
    }
    std::lock_guard reading(reading_); // the next connection neither gets this one's answers nor ends with it
    try {
      deliver(readMessage(*channel_));
    } catch (const std::exception& error) {
      log("cannot read: %s", error.what());
      lose();
    }
  }
}

void Connector::deliver(const std::shared_ptr<Message>& message) {
  log("read command %d, %zu bytes", message->getCommandId(), message->getData().size() + 3);
  lastActivity_ = now();
  std::unique_lock lock(requests_);
  auto found = std::find_if(waiting_.begin(), waiting_.end(),
                            [&](auto& request) { return request->message->getCommandId() == message->getCommandId(); });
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
  std::unique_lock lock(requests_);
  while (running_) {
    const auto time = now();
    nextLook_ = time + defaultTimeout_ / 2;
    const bool idle = queue_.empty() && waiting_.empty() && time > lastActivity_ + idleLimit_;
    if (idle && isConnected()) close(Opens::onRequest);
    for (auto& request : waiting_) nextLook_ = std::min(nextLook_, request->expiry + 1);
    for (auto& request : queue_) // a server that drops each new line lets none of them out
      if (request->callback) nextLook_ = std::min(nextLook_, request->expiry + 1);
    if (nextLook_ <= time) {
      // The line is taken for dead, so the others will have no answer either.
      log("a request has had no answer in time");
      waiting_.splice(waiting_.end(), queue_);
      lock.unlock();
      lose(true);
      lock.lock();
    } else watch_.wait_for(lock, std::chrono::milliseconds(nextLook_ - time));
  }
}

} // namespace network
