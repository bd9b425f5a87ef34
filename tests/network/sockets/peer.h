/*
 * Listens on a loopback port that the system picks and wraps the connections it accepts in
 * channels. The constructor leaves the number in port, for a client to connect to. The encrypted
 * channel is built on the plain one, so both come with the same time limits.
 */
#pragma once
#include "network/sockets/encrypt_channel.h"
#include "network/sockets/message.h"
#include "network/sockets/socket_channel.h"

#include <arpa/inet.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

// The other end of the line, on the loopback address.
class Peer {
public:
  explicit Peer(int backlog = 8) : listener_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* generic = reinterpret_cast<sockaddr*>(&address);
    // Port 0 in the zeroed address makes bind choose a free one; getsockname writes it back into
    // address, so it must come last.
    if (bind(listener_, generic, size) < 0 || listen(listener_, backlog) < 0 ||
        getsockname(listener_, generic, &size) < 0)
      throw std::runtime_error("no loopback");
    port = ntohs(address.sin_port);
  }
  ~Peer() { close(listener_); }

  // The next connection; raises when none comes in time.
  std::shared_ptr<network::SocketChannel> acceptPlain(std::chrono::seconds patience = std::chrono::seconds(5)) {
    timeval limit = {patience.count(), 0};
    // Linux applies the receive timeout to accept too; a patience of 0 would wait for ever.
    setsockopt(listener_, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof limit);
    int descriptor = ::accept(listener_, nullptr, nullptr);
    if (descriptor < 0) throw std::runtime_error("nobody connected");
    auto channel = std::make_shared<network::SocketChannel>(descriptor);
    channel->limitReads(5000);
    return channel;
  }
  std::shared_ptr<network::IChannel> accept(std::chrono::seconds patience = std::chrono::seconds(5)) {
    return std::make_shared<network::EncryptChannel>(acceptPlain(patience), network::channelKey);
  }

  unsigned short port;

private:
  int listener_;
};
