#include "network/sockets/message.h"

#include "network/sockets/channel.h"
#include "network/sockets/errors.h"

#include <algorithm>

namespace network {

static constexpr unsigned headerSize = 3;
static constexpr unsigned maxSize = 16 << 20;

std::string frameOf(const Message& message) {
  unsigned size = headerSize + message.getData().size();
  unsigned command = message.getCommandId();
  std::string frame;
  frame.reserve(4 + size);
  for (unsigned byte : {size >> 24, size >> 16, size >> 8, size, 0u, command >> 8, command}) frame += char(byte);
  frame += message.getData();
  return frame;
}

void writeMessage(IChannel& channel, const Message& message) {
  auto frame = frameOf(message);
  channel.write(reinterpret_cast<const unsigned char*>(frame.data()), frame.size());
}

std::shared_ptr<Message> readMessage(IChannel& channel) {
  unsigned char start[4];
  channel.read(start, sizeof start);
  unsigned size = start[0] << 24 | start[1] << 16 | start[2] << 8 | start[3];
  if (size < headerSize || size > maxSize) {
    channel.disconnect();
    throw io_error("message of " + std::to_string(size) + " bytes");
  }
  std::string data;
  while (data.size() < size) { // memory for what arrives, not for what is announced
    const std::size_t begin = data.size(), count = std::min<std::size_t>(size - begin, 1 << 16);
    data.resize(begin + count);
    channel.read(reinterpret_cast<unsigned char*>(data.data()) + begin, count);
  }
  auto* bytes = reinterpret_cast<const unsigned char*>(data.data());
  unsigned short command = bytes[1] << 8 | bytes[2];
  data.erase(0, headerSize);
  return std::make_shared<Message>(command, std::move(data));
}

std::string joinFields(const std::vector<std::string>& fields) {
  std::string data;
  for (const std::string& field : fields) {
    std::size_t length = std::min<std::size_t>(field.size(), 255);
    data += char(length);
    data.append(field, 0, length);
  }
  return data;
}

std::vector<std::string> splitFields(std::string_view data) {
  constexpr std::size_t most = 1 << 18; // empty ones take many times the memory of their bytes
  std::vector<std::string> fields;
  while (!data.empty() && fields.size() < most) {
    std::size_t length = std::min<std::size_t>(static_cast<unsigned char>(data[0]), data.size() - 1);
    fields.emplace_back(data.substr(1, length));
    data.remove_prefix(1 + length);
  }
  return fields;
}

} // namespace network
