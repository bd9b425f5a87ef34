#include "network/sockets/socket_channel.h"

#include "network/sockets/errors.h"
#include "network/sockets/log.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <future>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace network {

struct SocketChannel::Socket {
  explicit Socket(int descriptor) : descriptor(descriptor) {}
  ~Socket() { ::close(descriptor); }
  const int descriptor;
  std::array<unsigned char, 4096> ahead; // what came together with what was read last,
  std::size_t begin = 0, end = 0;        // and what is left of it
};

// The system's reason for the last failure, behind what did not work.
static std::string failed(const std::string& what) { return what + ": " + std::strerror(errno); }

static in_addr resolve(const std::string& host) {
  addrinfo wanted = {}, *found = nullptr;
  wanted.ai_family = AF_INET;
  wanted.ai_socktype = SOCK_STREAM;
  if (const int error = getaddrinfo(host.c_str(), nullptr, &wanted, &found))
    throw conn_error("cannot find " + host + ": " + gai_strerror(error));
  in_addr address = reinterpret_cast<sockaddr_in*>(found->ai_addr)->sin_addr;
  freeaddrinfo(found);
  return address;
}

// Waits until the socket is ready; false when the time is over first.
static bool waitFor(int descriptor, short event, std::chrono::steady_clock::time_point limit) {
  using namespace std::chrono;
  pollfd entry = {descriptor, event, 0};
  int ready;
  do {
    auto left = ceil<milliseconds>(limit - steady_clock::now()).count();
    if (left <= 0) return false;
    ready = poll(&entry, 1, left);
  } while (ready < 0 && errno == EINTR);
  return ready > 0;
}

SocketChannel::SocketChannel() = default;

SocketChannel::SocketChannel(int descriptor) : socket_(std::make_shared<Socket>(descriptor)), connected_(true) {}

SocketChannel::~SocketChannel() = default;

void SocketChannel::cconnect(const std::string& host, unsigned short port, int timeoutMs) {
  if (connected_) return;
  auto limit = Clock::now() + std::chrono::milliseconds(timeoutMs);
  try {
    int descriptor = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (descriptor < 0) throw conn_error(failed("cannot make a socket"));
    auto socket = std::make_shared<Socket>(descriptor);
    {
      std::lock_guard lock(lock_);
      if (ended_) throw conn_error("ended before it began");
      socket_ = socket;
    }
    int on = 1;
    setsockopt(descriptor, SOL_SOCKET, SO_KEEPALIVE, &on, sizeof on);
    setsockopt(descriptor, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    timeval sendLimit = {timeoutMs / 1000, timeoutMs % 1000 * 1000};
    setsockopt(descriptor, SOL_SOCKET, SO_SNDTIMEO, &sendLimit, sizeof sendLimit);

    // A look-up cannot be interrupted and may take long when the network is down: it is left behind then.
    std::packaged_task<in_addr()> lookUp([host] { return resolve(host); });
    auto found = lookUp.get_future();
    std::thread(std::move(lookUp)).detach();
    while (found.wait_for(std::chrono::milliseconds(20)) != std::future_status::ready)
      if (Clock::now() > limit || !isCurrent(socket)) throw conn_error("cannot find " + host + " in time");
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr = found.get();

    int error = ::connect(descriptor, reinterpret_cast<sockaddr*>(&address), sizeof address) < 0 ? errno : 0;
    if (error == EINPROGRESS) {
      socklen_t size = sizeof error;
      if (isCurrent(socket) && waitFor(descriptor, POLLOUT, limit))
        getsockopt(descriptor, SOL_SOCKET, SO_ERROR, &error, &size);
      else error = ETIMEDOUT;
    }
    fcntl(descriptor, F_SETFL, 0); // blocking from now on
    std::lock_guard lock(lock_);
    if (error == 0 && socket_ != socket) error = ECONNABORTED;
    if (error != 0) {
      errno = error;
      throw conn_error(failed("cannot connect"));
    }
    connected_ = true;
  } catch (const conn_error& error) {
    log("%s", error.what());
    std::lock_guard lock(lock_);
    release();
    throw;
  }
}

void SocketChannel::disconnect() {
  std::lock_guard lock(lock_);
  ended_ = true;
  release();
}

void SocketChannel::prepare() {
  std::lock_guard lock(lock_);
  ended_ = false;
}

// After a failed transfer. A newer connection that has taken the socket's place stays.
void SocketChannel::close(const std::shared_ptr<Socket>& socket) {
  std::lock_guard lock(lock_);
  if (socket_ == socket) release();
}

void SocketChannel::release() {
  if (!socket_) return;
  ::shutdown(socket_->descriptor, SHUT_RDWR); // wakes whoever waits for it
  socket_ = nullptr;
  connected_ = false;
  log("closed");
}

bool SocketChannel::isCurrent(const std::shared_ptr<Socket>& socket) {
  std::lock_guard lock(lock_);
  return socket_ == socket;
}

std::shared_ptr<SocketChannel::Socket> SocketChannel::connected() {
  std::lock_guard lock(lock_);
  if (!connected_) throw conn_error("not connected");
  return socket_;
}

void SocketChannel::read(unsigned char* buffer, std::size_t count) {
  auto socket = connected();
  auto& [descriptor, ahead, begin, end] = *socket;
  while (true) {
    const auto ready = std::min(count, end - begin);
    buffer = std::copy_n(ahead.begin() + begin, ready, buffer);
    begin += ready;
    count -= ready;
    if (count == 0) return;

    auto limit = readLimit_.load();
    ssize_t got = -1;
    if (limit == Clock::time_point::max() || waitFor(descriptor, POLLIN, limit))
      got = recv(descriptor, ahead.data(), ahead.size(), 0);
    else errno = ETIMEDOUT;
    begin = 0;
    end = std::max<ssize_t>(got, 0);
    if (got > 0 || (got < 0 && errno == EINTR)) continue;
    const std::string reason = failed("cannot receive");
    close(socket);
    if (got == 0) throw conn_error("closed by the other side");
    throw io_error(reason);
  }
}

void SocketChannel::write(const unsigned char* bytes, std::size_t count) {
  auto socket = connected();
  while (count > 0) {
    ssize_t sent = send(socket->descriptor, bytes, count, MSG_NOSIGNAL);
    if (sent < 0 && errno == EINTR) continue;
    if (sent <= 0) {
      const std::string reason = failed("cannot send");
      close(socket);
      throw io_error(reason);
    }
    bytes += sent;
    count -= sent;
  }
}

void SocketChannel::limitReads(int ms) {
  readLimit_ = ms > 0 ? Clock::now() + std::chrono::milliseconds(ms) : Clock::time_point::max();
}

} // namespace network
