/*
 * Drives the sound functions first without an output and then with one that records its calls, and
 * compares the calls with the expected list. Volumes and the output are state of the whole
 * program, so the order of the calls matters.
 */
#include "engine/core/text.h"
#include "engine/io/sound.h"

#include <gtest/gtest.h>

using namespace eng;

namespace {

struct Recorder : sound::Output {
  std::vector<std::string> calls;
  void preload(std::string_view) override {}
  bool start(int number, std::string_view path, bool loop) override {
    calls.push_back(fmt("start %d %s %d", number, path, loop));
    return path != "missing";
  }
  void stop(int number) override { calls.push_back(fmt("stop %d", number)); }
  void pause(int number, bool paused) override { calls.push_back(fmt("pause %d %d", number, paused)); }
  void volumes(float music, float effects) override { calls.push_back(fmt("volumes %.1f %.1f", music, effects)); }
  bool plays(int) override { return true; }
};

} // namespace

TEST(Sound, WorksInSilenceAndClampsVolumes) {
  EXPECT_EQ(sound::effect("missing.mp3"), 0);
  sound::music("missing.mp3");
  EXPECT_FALSE(sound::musicPlays());
  sound::volumes(80, 0.1f);

  Recorder recorder;
  sound::setOutput(&recorder); // the volumes hold for what comes later
  int first = sound::effect("a"), second = sound::effect("a", true);
  EXPECT_GT(first, 0);
  EXPECT_NE(first, second);
  // The failed start has used up a number, second + 1, but the caller gets 0.
  EXPECT_EQ(sound::effect("missing"), 0);
  // Leaves no call behind: 0 means no effect here, while the output knows the music by that
  // number.
  sound::stopEffect(0);
  sound::stopEffect(second);
  sound::volumes(0, 100);
  sound::music("m");
  sound::pauseEffects();
  // Stops the effects, as -1, and then the music, as 0. What is called afterwards no longer
  // reaches the output.
  sound::end();
  sound::effect("late");
  sound::music("late");
  sound::volumes(1, 1);
  EXPECT_EQ(recorder.calls,
            (std::vector<std::string>{"volumes 1.0 0.1", fmt("start %d a 0", first), fmt("start %d a 1", second),
                                      fmt("start %d missing 0", second + 1), fmt("stop %d", second), "volumes 0.0 1.0",
                                      "start 0 m 1", "pause -1 1", "stop -1", "stop 0"}));
  // The recorder dies with this test, so the pointer to it must go first.
  sound::setOutput(nullptr);
}
