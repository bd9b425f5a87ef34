#include "network/connector.h"

#include "network/sockets/encrypt_channel.h"
#include "network/sockets/log.h"
#include "network/sockets/message.h"
#include "network/sockets/socket_channel.h"
#include "support/systems.h"

using network::ConnEvent;
using network::Message;

static const systems::Hook launch(systems::Launch::Network, [] {
  network::setLogSink([](const char* line) { eng::log("network", eng::Debug, "%s", line); });
});

struct CCConnector::Listener : network::MessageListener, network::ConnectListener {
  explicit Listener(CCConnector& connector) : connector(connector) {}
  void onReceived(const std::shared_ptr<Message>& message) override {
    connector.handOver([&connector = connector, message] {
      connector.received(message->getCommandId(), Fields(network::splitFields(message->getData())));
    });
  }
  void onEvent(ConnEvent event) override {
    connector.handOver(
        [&connector = connector, event, line = connector.connector_.lines()] { connector.happened(event, line); });
  }
  CCConnector& connector;
};

struct CCConnector::Request : network::Callback {
  Request(CCConnector& connector, int number) : connector(connector), number(number) {}
  void onResponse(const std::shared_ptr<Message>& answer) override { finish(false, answer); }
  void exceptionCaught(network::errcode, const std::shared_ptr<Message>& request) override { finish(true, request); }
  void finish(bool failed, const std::shared_ptr<Message>& message) {
    connector.handOver([&connector = connector, number = number, failed, message] {
      connector.finished(number, failed, message->getCommandId(), message->getData());
    });
  }
  CCConnector& connector;
  const int number;
};

CCConnector::CCConnector()
    : connector_(
          std::make_shared<network::EncryptChannel>(std::make_shared<network::SocketChannel>(), network::channelKey)),
      delivery_(1.f / 60, {this, &CCConnector::deliver}, .1f) {
  auto listener = std::make_shared<Listener>(*this);
  connector_.addMessageListener(listener);
  connector_.addConnectListener(listener);
  connector_.setDefaultTimeout(10000);
}

CCConnector::~CCConnector() { connector_.shutdown(); }

void CCConnector::handOver(std::function<void()> entry) {
  std::unique_lock lock(lock_);
  // Who sends faster than the game hears has to wait. Not for long: the game may be about to end this thread.
  constexpr size_t most = 1000;
  room_.wait_for(lock, std::chrono::milliseconds(100), [this] { return queue_.size() < most; });
  queue_.push_back(std::move(entry));
}

void CCConnector::deliver() {
  std::function<void()> entry;
  {
    std::lock_guard lock(lock_);
    if (queue_.empty()) return;
    entry = std::move(queue_.front());
    queue_.pop_front();
  }
  room_.notify_one();
  entry();
}

void CCConnector::happened(ConnEvent what, int line) {
  line_ = line;
  if (connector_.isKept()) open_.emplace();
  else if (what == ConnEvent::connectFailed) open_.reset();
  event(what);
}

void CCConnector::finished(int request, bool failed, int id, const std::string& data) {
  auto awaited = awaited_.extract(request);
  if (awaited) awaited.mapped().answered(failed, id, Fields(network::splitFields(data)));
}

void CCConnector::connect(const std::string& host, unsigned short port) {
  open_.emplace();
  connector_.connect(host, port);
}

bool CCConnector::reconnect() {
  try {
    connector_.reconnect();
    open_.emplace();
    return true;
  } catch (const std::runtime_error&) { return false; } // it was never connected
}

void CCConnector::disconnect() {
  open_.reset();
  connector_.disconnect();
}

int CCConnector::send(int id, const Fields& fields, Answered answered, int timeoutMs) {
  auto message = std::make_shared<Message>(id, network::joinFields(fields.texts()));
  auto request = std::make_shared<Request>(*this, ++lastRequest_);
  awaited_[request->number] = {std::move(answered), request};
  try {
    connector_.send(message, request, timeoutMs);
  } catch (const std::runtime_error&) { request->finish(true, message); } // it was never connected
  return request->number;
}

void CCConnector::giveUp(int request) {
  auto awaited = awaited_.find(request);
  if (awaited != awaited_.end()) connector_.giveUp(awaited->second.request);
}

void CCConnector::forget() {
  disconnect();
  awaited_.clear();
  std::lock_guard lock(lock_);
  queue_.clear();
}

void CCConnector::ask(const std::string& host, unsigned short port, int id, const Fields& fields, Answered answered) {
  auto finish = [=, this](bool failed, int id, const Fields& fields) {
    event = nullptr;
    forget();
    answered(failed, id, fields);
  };
  event = [=, this](ConnEvent what) {
    if (what == ConnEvent::connected) send(id, fields, finish);
    else if (what != ConnEvent::disconnected) finish(true, id, fields);
  };
  forget();
  setAutoReconnect(false);
  connect(host, port);
}
