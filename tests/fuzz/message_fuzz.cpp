// Feeds any bytes to the reader of messages and fields.
#include "network/sockets/channel.h"
#include "network/sockets/errors.h"
#include "network/sockets/message.h"

#include <cstdint>
#include <cstring>

// A channel over a block of memory: it counts as connected from the start, and only read does
// anything.
struct Bytes : network::IChannel {
  bool isConnected() const override { return true; }
  void cconnect(const std::string&, unsigned short, int) override {}
  void prepare() override {}
  void disconnect() override {}
  void write(const unsigned char*, std::size_t) override {}
  void limitReads(int) override {}
  void read(unsigned char* buffer, std::size_t count) override {
    // Checked before the copy, so a short read takes nothing; the throw is what ends the loop
    // below.
    if (count > size) throw network::io_error("end");
    std::memcpy(buffer, at, count);
    at += count;
    size -= count;
  }

  // Borrowed bytes: both fields have to be set before the first read.
  const uint8_t* at;
  std::size_t size;
};

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, std::size_t size) {
  Bytes channel;
  channel.at = data;
  channel.size = size;
  try {
    while (true) {
      auto message = network::readMessage(channel);
      std::size_t total = 0;
      // Each field takes one byte more than its text: "a" and "bc" make 2 + 3 = 5.
      for (auto& field : network::splitFields(message->getData())) total += 1 + field.size();
      if (total != message->getData().size()) __builtin_trap(); // a byte was lost or read twice
    }
  } catch (const network::io_error&) {}
  return 0;
}
