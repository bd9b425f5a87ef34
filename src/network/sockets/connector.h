#pragma once
#include <atomic>
#include <condition_variable>
#include <functional>
#include <future>
#include <list>
#include <memory>
#include <mutex>
#include <set>
#include <string>

namespace network {

class IChannel;
class Message;

// Why a request failed.
enum class errcode {
  expired = 0,    // no answer came in time, or the line broke before
  notWritten = 1, // there was no connection
};

enum class ConnEvent {
  connected = 0,
  connectFailed = 1,
  disconnected = 2, // on request
  lost = 3,         // and opened again at once, or connectFailed follows; an idle line waits for the next request
};

// The connector calls all of these on its own threads, or in giveUp(). They hand over what they are told and return.
// Only onResponse() may call the connector, to send.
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

// One client connection with its threads: requests are written in turn, an answer goes to the oldest request of the
// same command, every other message to the listeners. A lost line is opened again by itself, at once and then after
// growing pauses, in which requests fail.
class Connector {
public:
  explicit Connector(std::shared_ptr<IChannel> channel);
  ~Connector();

  // How long a request waits for its line, and then for its answer, and a connection for the server.
  int getDefaultTimeout() const { return defaultTimeout_; }
  void setDefaultTimeout(int ms); // at least 5000
  bool isConnected() const;
  bool isAutoReconnect() const { return autoReconnect_; }
  void setAutoReconnect(bool on) { autoReconnect_ = on; }
  void setHandshake(std::shared_ptr<Handshake> handshake);

  // Makes a new connection in the background; one that exists is closed first. Who wants to wait for the outcome, or
  // for its error, asks the result. A time-out below 0 stands for the default.
  std::future<void> connect(const std::string& host, unsigned short port, int timeoutMs = -1);
  // To the same place again, unless connected. Raises runtime_error before the first connect and after shutdown.
  void reconnect();
  // Somebody waits: a line that is away is tried now, whatever the pause, and the outcome told. An attempt under way is
  // left alone unless it seems to hang. False when the line was closed on request.
  bool hurry();
  bool isKept() const;                 // there, or opened again by itself
  int lines() const { return lines_; } // made so far
  // The line then stays down until the next connect or reconnect, also when one is being made.
  void disconnect();
  // Ends the threads. No listener and no callback is called afterwards.
  void shutdown();

  // Both raise runtime_error before the first connect and after shutdown.
  void send(std::shared_ptr<Message> message);
  void send(std::shared_ptr<Message> message, std::shared_ptr<Callback> callback, int timeoutMs = -1);
  // The request fails now, and the next answer to its command belongs to who asks after it.
  void giveUp(const std::shared_ptr<Callback>& callback);

  void addMessageListener(std::shared_ptr<MessageListener> listener);
  void removeMessageListener(const std::shared_ptr<MessageListener>& listener);
  void addConnectListener(std::shared_ptr<ConnectListener> listener);
  void removeConnectListener(const std::shared_ptr<ConnectListener>& listener);

  // A connection on which nothing came for so long, and nothing is awaited, is lost until the next request or hurry().
  void setIdleLimit(int ms) { idleLimit_ = ms; }

private:
  struct Request;
  using Requests = std::list<std::shared_ptr<Request>>;
  using Lock = std::unique_lock<std::mutex>;
  struct Server {
    std::string host;
    unsigned short port = 0;
    int timeoutMs = 0;
  };
  enum class Opens { onConnect, onRequest, byItself };
  // What becomes of a line that is not there. Times are those of now().
  struct Plan {
    Opens opens = Opens::onConnect;
    bool asked = false;     // to open it at once; a failure before that goes untold
    long long nextTry = 0;  // by itself, not before
    long long pause = 0;    // after the next attempt
    long long patience = 0; // so long hurry() leaves an attempt under way alone
    std::promise<void> outcome;
  };

  void checkRunning() const;
  void enqueue(std::shared_ptr<Request> request);
  void wake();

  // With state_ locked.
  void tell(ConnEvent event);
  long long untilOpened(bool wanted) const;
  void rest(bool failed);
  void drop(ConnEvent event); // and requests_

  void open();
  void lose();
  void fail(Lock& lock, Requests& requests, errcode code);

  void writeLoop();
  void writeQueue(Lock& lock);
  void readLoop();
  void deliver(const std::shared_ptr<Message>& message);
  void watchLoop();

  const std::shared_ptr<IChannel> channel_;
  std::atomic<int> defaultTimeout_ = 5000;
  std::atomic<int> idleLimit_ = 300000;
  std::atomic<bool> autoReconnect_ = true;
  std::atomic<bool> running_ = false; // from the first connect to shutdown
  std::atomic<long long> lastActivity_ = 0;

  // Who needs several of these locks takes them in this order.
  std::mutex reading_; // held while messages are read and delivered, or a connection is opened

  std::mutex requests_; // guards the following
  std::condition_variable work_, watch_;
  Requests queue_;
  Requests waiting_;       // for their answers, in the order in which they were written
  long long nextLook_ = 0; // when the watcher wakes by itself

  mutable std::mutex state_; // guards the following; also held while listeners are told, so that events come in order
  std::condition_variable ready_;
  Plan plan_;
  std::atomic<bool> connected_ = false; // the handshake has passed, too; both are read without the lock
  std::atomic<int> lines_ = 0;
  Server server_;
  std::shared_ptr<Handshake> handshake_;
  std::set<std::shared_ptr<MessageListener>> messageListeners_;
  std::set<std::shared_ptr<ConnectListener>> connectListeners_;

  std::future<void> writer_, reader_, watcher_;
};

} // namespace network
