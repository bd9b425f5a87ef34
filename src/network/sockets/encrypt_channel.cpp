#include "network/sockets/encrypt_channel.h"

#include <algorithm>
#include <vector>

namespace network {

EncryptChannel::EncryptChannel(std::shared_ptr<IChannel> channel, const ChannelKey& key)
    : channel_(std::move(channel)) {
  ChannelKey inverse;
  for (int i = 0; i < 16; i++) inverse[key[i]] = i;
  for (int b = 0; b < 256; b++) table_[b] = 16 * key[b % 16] + inverse[b / 16];
}

void EncryptChannel::read(unsigned char* buffer, std::size_t count) {
  channel_->read(buffer, count);
  std::transform(buffer, buffer + count, buffer, [this](unsigned char b) { return table_[b]; });
}

void EncryptChannel::write(const unsigned char* bytes, std::size_t count) {
  std::vector<unsigned char> substituted(count);
  std::transform(bytes, bytes + count, substituted.begin(), [this](unsigned char b) { return table_[b]; });
  channel_->write(substituted.data(), count);
}

} // namespace network
