#pragma once
#include "battle/record/battle.pb.h"

#include <memory>
#include <optional>
#include <string_view>

namespace battle {

// A record is a row of frames. Each begins with the length of what follows (32 bits, the highest byte first), then come
// the length of the event's name (8 bits), the name and the event's message.
struct Frame {
  std::string_view name; // such as "InitEvent"
  std::string_view message;

  // None when the schema has no such message. What cannot be read keeps its default.
  std::unique_ptr<google::protobuf::Message> event() const;
};

// Cuts the first frame off a record. None at its end, and where the bytes are no whole frame: then nothing can follow.
std::optional<Frame> takeFrame(std::string_view& record);

// Also takes an incomplete event.
void addFrame(std::string& record, const google::protobuf::Message& event);

} // namespace battle
