#pragma once
#include <cstddef>
#include <string>

namespace network {

// A connection that carries bytes. One thread may read while another writes and a third closes.
// Transfers raise io_error, or conn_error when there is no connection (any more); both leave the channel closed.
class IChannel {
public:
  virtual ~IChannel() = default;

  virtual bool isConnected() const = 0;
  // Does nothing when connected already.
  virtual void cconnect(const std::string& host, unsigned short port, int timeoutMs) = 0;
  // Also ends a cconnect, read or write that is under way on another thread, and each cconnect until prepare().
  virtual void disconnect() = 0;
  virtual void prepare() = 0;

  virtual void read(unsigned char* buffer, std::size_t count) = 0;
  virtual void write(const unsigned char* bytes, std::size_t count) = 0;
  // All reads from now on must be done within so many milliseconds; 0 lifts the limit.
  virtual void limitReads(int ms) = 0;
};

} // namespace network
