// Measures requests and answers over the loopback against a plain blocking socket that carries the same frames, and
// prints the ratio of their rates. Both talk to the same plain server.
#include "network/sockets/connector.h"
#include "network/sockets/encrypt_channel.h"
#include "network/sockets/message.h"
#include "network/sockets/socket_channel.h"

#include <algorithm>
#include <arpa/inet.h>
#include <chrono>
#include <cstdio>
#include <netinet/tcp.h>
#include <semaphore>
#include <sys/socket.h>
#include <thread>
#include <vector>

using namespace network;

namespace {

constexpr int inFlight = 8, requests = 20000, rounds = 9;
const std::string payload = joinFields({"1200933125b3a3193eedff7bad9b12df520b3433b", "20"});

// Reads a frame as its length and the rest. They are all of one length, so nobody has to look into them.
struct Plain {
  explicit Plain(int descriptor) : descriptor(descriptor) {
    int on = 1;
    setsockopt(descriptor, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
  }
  bool read() {
    return recv(descriptor, frame.data(), 4, MSG_WAITALL) > 0 &&
           recv(descriptor, frame.data() + 4, frame.size() - 4, MSG_WAITALL) > 0;
  }
  bool write() { return send(descriptor, frame.data(), frame.size(), MSG_NOSIGNAL) > 0; }
  int descriptor;
  std::string frame = std::string(7 + payload.size(), 'x');
};

// Sends the next request as soon as one is answered.
struct Client : Callback, std::enable_shared_from_this<Client> {
  explicit Client(Connector& connector) : connector(connector) {}
  void onResponse(const std::shared_ptr<Message>&) override {
    if (left-- > 0) connector.send(std::make_shared<Message>(40, payload), shared_from_this());
    else done.release();
  }
  void exceptionCaught(errcode, const std::shared_ptr<Message>&) override { std::terminate(); }
  Connector& connector;
  int left = 0; // only the reader's thread counts
  std::counting_semaphore<> done{0};
};

template <class F> double rate(F function) {
  auto start = std::chrono::steady_clock::now();
  function();
  return requests / std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

} // namespace

int main() {
  sockaddr_in address = {};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  auto* generic = reinterpret_cast<sockaddr*>(&address);
  socklen_t size = sizeof address;
  const int listener = socket(AF_INET, SOCK_STREAM, 0);
  if (bind(listener, generic, size) || listen(listener, 2) || getsockname(listener, generic, &size)) return 1;
  auto serve = [&] { // every frame goes back as it came
    std::thread([line = Plain(accept(listener, nullptr, nullptr))]() mutable {
      while (line.read() && line.write()) {}
    }).detach();
  };

  Connector connector(std::make_shared<EncryptChannel>(std::make_shared<SocketChannel>(), channelKey));
  connector.connect("127.0.0.1", ntohs(address.sin_port)).get();
  serve();
  auto asking = std::make_shared<Client>(connector);
  auto ours = [&] {
    asking->left = requests - inFlight;
    for (int i = 0; i < inFlight; i++) connector.send(std::make_shared<Message>(40, payload), asking);
    for (int i = 0; i < inFlight; i++) asking->done.acquire();
  };

  Plain client(socket(AF_INET, SOCK_STREAM, 0));
  if (connect(client.descriptor, generic, size)) return 1;
  serve();
  auto plain = [&] {
    for (int i = 0; i < requests + inFlight; i++) {
      if (i >= inFlight) client.read();
      if (i < requests) client.write();
    }
  };

  std::vector<double> a, b; // in turns, so that a busy moment hits both
  for (int i = 0; i < rounds; i++) {
    a.push_back(rate(ours));
    b.push_back(rate(plain));
  }
  std::sort(a.begin(), a.end());
  std::sort(b.begin(), b.end());
  const double ratio = a[rounds / 2] / b[rounds / 2];
  std::printf("requests and answers, %d in flight: %.0f a second, plain %.0f, ratio %.2f (at least 0.50)%s\n", inFlight,
              a[rounds / 2], b[rounds / 2], ratio, ratio < .5 ? "  TOO SLOW" : "");
}
