#pragma once
#include "network/sockets/channel.h"
#include "network/sockets/key.h"

#include <memory>

namespace network {

// Substitutes every byte that passes through it, by a table that is its own inverse.
class EncryptChannel : public IChannel {
public:
  EncryptChannel(std::shared_ptr<IChannel> channel, const ChannelKey& key);

  bool isConnected() const override { return channel_->isConnected(); }
  void cconnect(const std::string& host, unsigned short port, int timeoutMs) override {
    channel_->cconnect(host, port, timeoutMs);
  }
  void disconnect() override { channel_->disconnect(); }
  void prepare() override { channel_->prepare(); }
  void read(unsigned char* buffer, std::size_t count) override;
  void write(const unsigned char* bytes, std::size_t count) override;
  void limitReads(int ms) override { channel_->limitReads(ms); }

private:
  std::array<unsigned char, 256> table_;
  std::shared_ptr<IChannel> channel_;
};

} // namespace network
