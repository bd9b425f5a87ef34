#pragma once
// One connection as the game thread sees it. Answers, pushes and events arrive in the order in which they came in, one
// a frame, so that a screen which opens on one of them stands before the next.
#include "engine/core/clock.h"
#include "engine/scene/stage.h"
#include "network/fields.h"
#include "network/sockets/connector.h"

#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <optional>

class CCConnector : public eng::Object {
public:
  // When a request has failed, the fields are its own.
  using Answered = eng::Call<void(bool failed, int id, const Fields& fields)>;

  CCConnector();
  ~CCConnector() override;

  eng::Call<void(int id, const Fields& fields)> received; // what answers no request
  eng::Call<void(network::ConnEvent)> event;

  // Both in the background; the outcome arrives as an event.
  void connect(const std::string& host, unsigned short port);
  bool reconnect();                           // to the same place; not before the first connect
  void disconnect();                          // the line stays down until the next connect or reconnect
  bool hurry() { return connector_.hurry(); } // the player waits: a line that is away is tried now
  bool isConnected() const { return connector_.isConnected() && connector_.lines() == line_; } // and event has told it
  void setAutoReconnect(bool on) { connector_.setAutoReconnect(on); }
  void setHandshake(std::shared_ptr<network::Handshake> handshake) { connector_.setHandshake(std::move(handshake)); }

  // Below 0 the answer is awaited for 10 seconds. Returns a number, with which it can be given up before.
  int send(int id, const Fields& fields, Answered answered, int timeoutMs = -1);
  void giveUp(int request);
  // For servers that are asked one thing at a time: connects, asks, and disconnects again. What was asked before is
  // forgotten.
  void ask(const std::string& host, unsigned short port, int id, const Fields& fields, Answered answered);

private:
  struct Listener;
  struct Request;

  void handOver(std::function<void()> entry); // from any thread
  void forget();                              // the line, and what was asked and heard on it
  void deliver();
  void happened(network::ConnEvent what, int line);
  void finished(int request, bool failed, int id, const std::string& data);

  std::mutex lock_;              // guards queue_
  std::condition_variable room_; // in it
  std::deque<std::function<void()>> queue_;
  struct Awaited {
    Answered answered; // stays on the game thread, with all that it holds
    std::shared_ptr<Request> request;
  };
  std::map<int, Awaited> awaited_;
  int lastRequest_ = 0;
  int line_ = 0;                     // of the last event
  std::optional<eng::Outside> open_; // while something may come
  network::Connector connector_;
  eng::Ticker delivery_;
};
