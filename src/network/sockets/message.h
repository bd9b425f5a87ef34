#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace network {

class IChannel;

// A command with its payload, as requests, answers and pushes carry it.
class Message {
public:
  Message(unsigned short commandId, std::string data) : commandId_(commandId), data_(std::move(data)) {}

  int getCommandId() const { return commandId_; }
  const std::string& getData() const { return data_; }

private:
  unsigned short commandId_;
  std::string data_;
};

// On the wire a message is a length (4 bytes, high byte first), a zero byte, the command (2 bytes) and the payload.
std::string frameOf(const Message& message);
void writeMessage(IChannel& channel, const Message& message);
// Raises io_error and closes the channel when the length is not one that a message can have.
std::shared_ptr<Message> readMessage(IChannel& channel);

// The payload of the game's messages: text fields of at most 255 bytes, each behind its length. Longer ones are cut.
std::string joinFields(const std::vector<std::string>& fields);
std::vector<std::string> splitFields(std::string_view data);

} // namespace network
