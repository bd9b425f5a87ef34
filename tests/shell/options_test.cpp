/*
 * Checks how the command line is read: one long line of valid options, then faulty ones that must
 * each raise std::invalid_argument with a message naming the fault.
 */
#include "shell/options.h"

#include <gmock/gmock.h>

using Arguments = std::vector<std::string>;

TEST(Options, AreRead) {
  const Options options =
      readOptions({"--small", "--seconds", "0", "--speed", "2.5", "--picture", "a b.png", "--server", "localhost:8000",
                   "--data", "/tmp", "--road", "a", "--road", "b", "--order", "late 5", "--new"});
  EXPECT_EQ(options.width(), 320);
  EXPECT_EQ(options.height(), 480);
  // Zero seconds are allowed, while a speed of 0 is among the faults below.
  EXPECT_EQ(options.seconds, 0);
  EXPECT_EQ(options.speed, 2.5);
  EXPECT_EQ(options.picture, "a b.png");
  EXPECT_EQ(options.server, "localhost:8000");
  EXPECT_EQ(options.data, "/tmp");
  // A repeated option collects its values in the order given.
  EXPECT_EQ(options.roads, (Arguments{"a", "b"}));
  EXPECT_EQ(options.orders, (Arguments{"late 5"}));
  EXPECT_TRUE(options.fresh);
  EXPECT_FALSE(options.headless);
}

TEST(Options, FaultsAreNamed) {
  // An option in the place of a value is not taken as one. A number must be the whole argument,
  // which rules out "2x", and ports end at 65535.
  struct {
    Arguments arguments;
    const char* named;
  } cases[] = {
      {{"--headles"}, "\"--headles\""},     {{"road.txt"}, "\"road.txt\""},
      {{"--seconds"}, "--seconds needs N"}, {{"--seconds", "--headless"}, "not \"--headless\""},
      {{"--seconds", "-1"}, "not \"-1\""},  {{"--seconds", "nan"}, "not \"nan\""},
      {{"--speed", "0"}, "not \"0\""},      {{"--speed", "2x"}, "not \"2x\""},
      {{"--picture", "a.jpg"}, "FILE.png"}, {{"--server", "localhost"}, "HOST:PORT"},
      {{"--server", ":8000"}, "HOST:PORT"}, {{"--server", "localhost:65536"}, "HOST:PORT"},
  };
  for (auto& [arguments, named] : cases) {
    try {
      readOptions(arguments);
      // Reached only when nothing was thrown; the loop still goes on to the next case.
      ADD_FAILURE() << "accepted " << testing::PrintToString(arguments);
    } catch (const std::invalid_argument& error) {
      EXPECT_THAT(error.what(), testing::HasSubstr(named));
      EXPECT_THAT(error.what(), testing::Not(testing::HasSubstr("\n")));
    }
  }
}
