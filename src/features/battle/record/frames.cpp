/*
 * Cuts battle records into frames, turns a frame into the protobuf event it names, and writes
 * events back in the same layout. Reading moves the caller's view forward frame by frame. Frames
 * are views too and copy nothing, so the record's bytes must outlive them.
 */
#include "battle/record/frames.h"

namespace battle {

std::optional<Frame> takeFrame(std::string_view& record) {
  // Emptied at the outset, so that each early return leaves nothing to read.
  const std::string_view rest = std::exchange(record, {});
  const auto byte = [&](std::size_t at) { return std::uint32_t(static_cast<unsigned char>(rest[at])); };
  constexpr std::size_t header = 4;
  if (rest.size() <= header) return {};
  // The length counts the name's length byte, the name and the message: 1 + 9 + 20 gives 30, and
  // the whole frame takes 34 bytes.
  const std::size_t length = byte(0) << 24 | byte(1) << 16 | byte(2) << 8 | byte(3), name = byte(header);
  if (length > rest.size() - header || length < 1 + name) return {};
  record = rest.substr(header + length);
  return Frame{rest.substr(header + 1, name), rest.substr(header + 1 + name, length - 1 - name)};
}

std::unique_ptr<google::protobuf::Message> Frame::event() const {
  using namespace google::protobuf;
  // The name in a frame lacks the package, which is put before it here.
  const auto* type = DescriptorPool::generated_pool()->FindMessageTypeByName("battle." + std::string(name));
  const Message* prototype = type ? MessageFactory::generated_factory()->GetPrototype(type) : nullptr;
  std::unique_ptr<Message> event(prototype ? prototype->New() : nullptr);
  if (event) event->ParsePartialFromArray(message.data(), int(message.size()));
  return event;
}

void addFrame(std::string& record, const google::protobuf::Message& event) {
  const std::string name = event.GetDescriptor()->name(), message = event.SerializePartialAsString();
  const std::size_t length = 1 + name.size() + message.size();
  // The cast keeps the lowest 8 bits: a length of 300 is written as 0, 0, 1, 44.
  for (int shift = 24; shift >= 0; shift -= 8) record += char(length >> shift);
  // One byte holds the length, so a name may have at most 255 bytes.
  record += char(name.size());
  record += name + message;
}

} // namespace battle
