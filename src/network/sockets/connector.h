#pragma once
#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <list>
#include <memory>
#include <mutex>
#include <set>
#include <shared_mutex>
#include <string>
#include <thread>

namespace network {

class IChannel;
class Message;

// Why a request failed.
enum class errcode {
  expired = 0,    // no answer came in time
  notWritten = 1, // there was no connection, or it broke while writing
};

enum class ConnEvent {
  connected = 0,
  connectFailed = 1,
  disconnected = 2, // on request
  lost = 3,         // and could not be repaired silently
};

// The connector calls all of these on its own threads. They hand over what they are told and return; they must not call
// the connector.
class Callback {
public:
  virtual ~Callback() = default;
  virtual void onResponse(const std::shared_ptr<Message>& answer) = 0;
  virtual void exceptionCaught(errcode code, const std::shared_ptr<Message>& request) = 0;
};

class MessageListener {
public:
  virtual ~MessageListener() = default;
  virtual void onReceived(const std::shared_ptr<Message>& message) = 0;
};

class ConnectListener {
public:
  virtual ~ConnectListener() = default;
  virtual void onEvent(ConnEvent event) = 0;
};

// Runs on every new connection before any request. It writes and reads whole messages, and refuses the connection by
// disconnecting the channel and raising handshake_error.
class Handshake {
public:
  virtual ~Handshake() = default;
  virtual void handshake(IChannel& channel) = 0;
};

// One client connection with its threads: requests are written in turn, answers go to the oldest request of the same
// command, other messages to the listeners, and a broken line is repaired when the next request needs it or at once.
// Held by a shared_ptr.
class Connector : public std::enable_shared_from_this<Connector> {
public:
  explicit Connector(std::shared_ptr<IChannel> channel);
  ~Connector();

  int getDefaultTimeout() const { return defaultTimeout_; }
  // At least 5000.
  void setDefaultTimeout(int ms);
  bool isConnected() const;
  bool isAutoReconnect() const { return autoReconnect_; }
  void setAutoReconnect(bool on) { autoReconnect_ = on; }
  void setHandshake(std::shared_ptr<Handshake> handshake);

  // A new connection; one that exists is closed first. With async it is made on a thread of its own and only the
  // listeners hear how it went, otherwise a failure is raised as well. A time-out below 0 stands for the default.
  void connect(const std::string& host, unsigned short port, bool async, int timeoutMs = -1);
  // The same place again, unless connected.
  void reconnect(bool async);
  // No repair is tried until the next connect or reconnect.
  void disconnect();
  // Ends all threads; no listener or callback is called afterwards.
  void shutdown();

  // Both raise runtime_error before the first connect and after shutdown.
  void send(std::shared_ptr<Message> message);
  void send(std::shared_ptr<Message> message, std::shared_ptr<Callback> callback, int timeoutMs = -1);

  void addMessageListener(std::shared_ptr<MessageListener> listener);
  void removeMessageListener(const std::shared_ptr<MessageListener>& listener);
  void addConnectListener(std::shared_ptr<ConnectListener> listener);
  void removeConnectListener(const std::shared_ptr<ConnectListener>& listener);
};

} // namespace network
