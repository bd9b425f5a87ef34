/*
 * Checks how events become frames in a string of bytes and come back: addFrame appends, takeFrame
 * cuts one from the front of the view, and the frame turns into its event. A reader relies on the
 * view getting shorter, so broken bytes and unknown events are tried as well as whole ones.
 */
#include "battle/record/frames.h"

#include <google/protobuf/descriptor.pb.h>
#include <gtest/gtest.h>

namespace battle {

// Each name, number, label and type of the schema is in these bytes, which the servers have, too.
TEST(BattleMessages, AreThoseOfTheServers) {
  // CopyTo leaves out the comments of the schema, so editing those does not change the size.
  google::protobuf::FileDescriptorProto file;
  InitEvent::descriptor()->file()->CopyTo(&file);
  EXPECT_EQ(file.ByteSizeLong(), 2420u);
}

TEST(BattleFrames, BringBackTheEventsInTheirOrder) {
  InitEvent init;
  init.set_id(1);
  init.set_kind(-3);
  init.set_stage_id(101);
  TurnEvent turn;
  turn.set_id(2);
  turn.set_kind(0);
  turn.set_gank_target(std::string(300, 'x')); // longer than one byte of the length tells
  std::string record;
  addFrame(record, init);
  addFrame(record, turn);

  std::string_view rest = record;
  for (const google::protobuf::Message* sent :
       {static_cast<google::protobuf::Message*>(&init), static_cast<google::protobuf::Message*>(&turn)}) {
    auto frame = takeFrame(rest);
    ASSERT_TRUE(frame);
    auto event = frame->event();
    ASSERT_TRUE(event);
    EXPECT_EQ(event->GetDescriptor(), sent->GetDescriptor());
    EXPECT_EQ(event->DebugString(), sent->DebugString());
  }
  EXPECT_FALSE(takeFrame(rest));
}

TEST(BattleFrames, EndWhereTheBytesAreNoWholeFrame) {
  using namespace std::string_literals;
  // The s suffix keeps the zero bytes, at which a plain literal would end. Some literals are split
  // because a and b would count as further digits of the hex escape before them. In the fifth, a
  // length of 3 promises a name of 3 letters, but just two follow.
  for (const std::string& bytes : {""s, "\0\0\0"s, "\0\0\0\x1"s, "\0\0\0\0\0"s,
                                   "\0\0\0\x3\x3"
                                   "ab"s,
                                   "\0\0\0\x9\x1"
                                   "a"s,
                                   "\xff\xff\xff\xff\x1"
                                   "a"s}) {
    std::string_view rest = bytes;
    EXPECT_FALSE(takeFrame(rest)) << bytes.size();
    EXPECT_TRUE(rest.empty());
  }
}

TEST(BattleFrames, OfUnknownEventsAreStepsToTheNext) {
  // Nine bytes stop before "but": the length 5 covers the byte with the name's length and the four
  // letters of None, with no body.
  std::string record("\0\0\0\x5\x4Nonebut", 9);
  addFrame(record, NextRoundEvent());
  std::string_view rest = record;
  EXPECT_FALSE(takeFrame(rest)->event());
  EXPECT_TRUE(takeFrame(rest)->event());
}

} // namespace battle
