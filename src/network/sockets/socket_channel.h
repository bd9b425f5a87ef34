#pragma once
#include "network/sockets/channel.h"

#include <atomic>
#include <chrono>
#include <memory>
#include <mutex>

namespace network {

// A TCP connection.
class SocketChannel : public IChannel {
public:
  SocketChannel();
  // Takes over a connected socket.
  explicit SocketChannel(int descriptor);
  ~SocketChannel() override;

  bool isConnected() const override { return connected_; }
  void cconnect(const std::string& host, unsigned short port, int timeoutMs) override;
  void disconnect() override;
  void prepare() override;
  void read(unsigned char* buffer, std::size_t count) override;
  void write(const unsigned char* bytes, std::size_t count) override;
  void limitReads(int ms) override;

private:
  struct Socket;
  using Clock = std::chrono::steady_clock;

  std::shared_ptr<Socket> connected();
  bool isCurrent(const std::shared_ptr<Socket>& socket);
  void close(const std::shared_ptr<Socket>& socket);
  void release();

  std::mutex lock_;                // guards socket_ and ended_
  std::shared_ptr<Socket> socket_; // shared with transfers under way, so that its number is not reused under them
  bool ended_ = false;             // by disconnect()
  std::atomic<bool> connected_ = false;
  std::atomic<Clock::time_point> readLimit_ = Clock::time_point::max();
};

} // namespace network
