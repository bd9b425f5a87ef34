#pragma once
#include "network/sockets/channel.h"

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <string>

namespace server {

// What is on its way to one client, who reads it in his own time, so that nobody else waits for him.
class Outbox {
public:
  explicit Outbox(std::shared_ptr<network::IChannel> channel) : channel_(std::move(channel)) {}
  void send(std::string bytes); // closes the channel when the client has left too much unread
  void run();                   // writes until the channel is closed
  void close();

private:
  static constexpr std::size_t most = 32 << 20;

  std::shared_ptr<network::IChannel> channel_;
  std::mutex lock_;
  std::condition_variable changed_;
  std::deque<std::string> waiting_;
  std::size_t size_ = 0; // of all that waits
  bool closed_ = false;
};

} // namespace server
