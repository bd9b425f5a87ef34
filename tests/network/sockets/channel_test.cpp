#include "network/sockets/errors.h"
#include "peer.h"

#include <chrono>
#include <future>
#include <gmock/gmock.h>

using namespace network;
using namespace std::chrono_literals;
using testing::ElementsAre;
using Bytes = std::vector<unsigned char>;

static void send(IChannel& channel, const Bytes& bytes) { channel.write(bytes.data(), bytes.size()); }

TEST(Channel, SubstitutesEveryByteOfAMessage) {
  Peer peer;
  // Moves each half of a byte up by one, and swaps them.
  ChannelKey key;
  for (int i = 0; i < 16; i++) key[i] = (i + 1) % 16;
  EncryptChannel client(std::make_shared<SocketChannel>(), key);
  client.cconnect("localhost", peer.port, 1000);
  auto line = peer.acceptPlain();

  writeMessage(client, Message(0x0191, joinFields({"a", "", "bc"})));
  Bytes sent(13);
  line->read(sent.data(), sent.size());
  // 00 00 00 09, 00, 01 91, 01 61, 00, 02 62 63
  EXPECT_THAT(sent, ElementsAre(0x1f, 0x1f, 0x1f, 0xaf, 0x1f, 0x2f, 0x28, 0x2f, 0x25, 0x1f, 0x3f, 0x35, 0x45));

  send(*line, sent);
  auto back = readMessage(client);
  EXPECT_EQ(back->getCommandId(), 401);
  EXPECT_THAT(splitFields(back->getData()), ElementsAre("a", "", "bc"));
}

TEST(Channel, PutsPiecesTogetherAndRefusesWhatIsNoMessage) {
  struct Case {
    const char* name;
    std::vector<Bytes> pieces;
    int command; // -1: refused
  };
  const Case cases[] = {
      {"pieces", {{0, 0}, {0, 5, 0}, {0, 7, 1}, {'x'}}, 7},
      {"no payload", {{0, 0, 0, 3, 0, 0, 7}}, 7},
      {"too short", {{0, 0, 0, 2, 0, 0}}, -1},
      {"too long", {{1, 0, 0, 1}}, -1},
      {"negative", {{255, 255, 255, 255}}, -1},
      {"cut off", {{0, 0, 0, 9, 0, 0, 7}}, -1},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    Peer peer;
    SocketChannel client;
    client.cconnect("127.0.0.1", peer.port, 1000);
    auto sending = std::async([&] {
      auto line = peer.acceptPlain();
      for (const Bytes& piece : c.pieces) {
        send(*line, piece);
        std::this_thread::sleep_for(5ms);
      }
      line->disconnect();
    });
    if (c.command < 0) EXPECT_THROW(readMessage(client), io_error);
    else EXPECT_EQ(readMessage(client)->getCommandId(), c.command);
    EXPECT_EQ(client.isConnected(), c.command >= 0);
  }
}

TEST(Channel, FieldsEndWithThePayload) {
  EXPECT_THAT(splitFields(std::string("\1a\5bc", 5)), ElementsAre("a", "bc"));
  EXPECT_THAT(splitFields(joinFields({std::string(300, 'x'), "y"})), ElementsAre(std::string(255, 'x'), "y"));
}

// Whoever waits for a silent server comes back soon when the time is over, or when another thread disconnects.
TEST(Channel, SilentServerHoldsNobody) {
  Peer peer;
  SocketChannel client;
  unsigned char byte;
  auto start = std::chrono::steady_clock::now();

  client.cconnect("127.0.0.1", peer.port, 1000);
  client.limitReads(50);
  EXPECT_THROW(client.read(&byte, 1), io_error);
  EXPECT_FALSE(client.isConnected());
  client.limitReads(0);

  client.cconnect("127.0.0.1", peer.port, 1000);
  auto reading = std::async([&] { client.read(&byte, 1); });
  EXPECT_EQ(reading.wait_for(50ms), std::future_status::timeout);
  client.disconnect();
  EXPECT_THROW(reading.get(), conn_error);
  EXPECT_THROW(client.read(&byte, 1), conn_error);

  // A full queue of callers leaves the next one without any answer.
  Peer busy(0);
  SocketChannel first, second, third;
  first.cconnect("127.0.0.1", busy.port, 1000);
  EXPECT_THROW(second.cconnect("127.0.0.1", busy.port, 50), conn_error);
  auto connecting = std::async([&] { third.cconnect("127.0.0.1", busy.port, 60000); });
  EXPECT_EQ(connecting.wait_for(50ms), std::future_status::timeout);
  third.disconnect();
  EXPECT_THROW(connecting.get(), conn_error);
  EXPECT_THROW(third.cconnect("127.0.0.1", peer.port, 1000), conn_error) << "it was ended before it began";
  third.prepare();
  third.cconnect("127.0.0.1", peer.port, 1000);

  EXPECT_LT(std::chrono::steady_clock::now() - start, 20s);
}
