// Starts the game itself, without a window.
#include "folder.h"

#include <array>
#include <cstdio>
#include <fstream>
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/wait.h>

namespace fs = std::filesystem;
using testing::HasSubstr;
using testing::Not;

class Play : public Folder, public testing::Test {
protected:
  // The exit code; what was said stands in said.
  int play(const std::string& arguments, const std::string& road = {}) {
    // The temporary stream closes at the end of this statement, so the road is completely written
    // before the game reads it.
    std::ofstream(folder / "road") << road;
    // Errors go into the same pipe as the output, so said holds both. The relative paths in a road
    // are resolved inside the test's folder.
    const std::string command =
        "cd " + folder.string() + " && '" GAME "' --headless --data data " + arguments + " 2>&1 </dev/null";
    FILE* pipe = popen(command.c_str(), "r");
    said.clear();
    std::array<char, 4096> part;
    while (size_t count = fread(part.data(), 1, part.size(), pipe)) said.append(part.data(), count);
    const int status = pclose(pipe);
    // A game ended by a signal has no exit code and gives -1, which no test expects.
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }

  const fs::path folder = root;
  std::string said;
};

TEST_F(Play, WalksARoad) {
  // The faulty tenth line stands after quit, so it is found only if the whole road is checked
  // before playing. Such a fault ends with 2.
  EXPECT_EQ(play("--road road",
                 "wait 0.5\npicture before.png\ntap 100 200\ndrag 100 200 300 200 1\nbackground\nwait 1\nforeground\n"
                 "picture after.png\nquit\ntap -1"),
            2);
  EXPECT_THAT(said, HasSubstr("road, line 10: expected tap X Y"));

  EXPECT_EQ(play("--road road --picture last.png",
                 "wait 0.5\npicture before.png\ntap 100 200\nbackground\nwait 1\nforeground\nquit"),
            0)
      << said;
  EXPECT_TRUE(fs::exists(folder / "before.png"));
  EXPECT_GT(fs::file_size(folder / "last.png"), 1000u);
}

TEST_F(Play, KeepsItsFilesInANewFolder) {
  // The game has to start, run its second and end well even if it reaches no server.
  EXPECT_EQ(play("--server localhost:1 --seconds 1"), 0) << said;
  EXPECT_THAT(said, Not(HasSubstr("cannot save")));
  EXPECT_FALSE(fs::is_empty(folder / "data"));
}

TEST_F(Play, TellsWhereARoadEnds) {
  // These roads are well formed or fail only at the line being carried out. They end with 1, and
  // the reason names that line.
  struct {
    const char *arguments, *road, *reason;
  } cases[] = {
      {"", "wait 1\ntap 1000 10", "line 2: the point lies outside of the screen"},
      {"--seconds 1", "wait 0.5\nwait 1\n", "line 2: the game has ended"},
      {"", "type name", "line 1: no text field is open"},
      {"", "background\ntap 1 1", "line 2: the app is in the background"},
      {"", "server late 10\nserver sleep", "line 2: unknown order"},
      {"--server localhost:1", "server drop", "line 1: there is no local server"},
      {"", "foreground", "line 1: the app is not in the background"},
      {"", "picture nowhere/a.png", "line 1: cannot write nowhere/a.png"},
      {"--small", "tap dragon", "line 1: \"dragon\" does not appear, but \"Ver. "},
  };
  for (auto& [arguments, road, reason] : cases) {
    EXPECT_EQ(play(std::string("--road road ") + arguments, road), 1) << road;
    EXPECT_THAT(said, HasSubstr(reason));
  }
}

// Days of players, each with a server of its own. The game starts anew for each road; the last one finds what the
// others have brought.
struct Day {
  const char* surface;
  std::vector<std::string> roads; // of tests/roads
  // GoogleTest finds this friend through its argument and uses it to print the day when a test
  // fails.
  friend void PrintTo(const Day& day, std::ostream* out) { *out << day.roads[0] << " " << day.surface; }
};
static constexpr const char *usual = "", *small = "--small";

static const std::vector<Day> days = {
    {usual, {"first_day", "team_day", "team_next_day"}},
    {small, {"first_day", "team_day", "team_next_day"}},
    {small, {"guest_demo"}},
    {small, {"first_levels", "first_defeat"}},
    {small, {"old_oak"}},
    {usual, {"forge_day", "forge_next_day"}},
    {small, {"growth_day", "growth_next_day"}},
    {usual, {"battle_day", "battle_next_day"}},
    {small, {"campaign_day", "spoils_day", "campaign_next_day"}},
    {small, {"lottery_day", "lottery_next_day"}},
    {small, {"shop_day", "shop_next_day"}},
    {usual, {"tasks_day", "tasks_next_day"}},
    {small, {"friends_day", "friends_next_day"}},
    {small, {"boss_day", "boss_next_day"}},
    {small, {"boss_invitation"}},
    {small, {"activities_day", "activities_next_day"}},
    {small, {"guild_day", "guild_next_day"}},
    {small, {"guild_shop_day"}},
    {small, {"fairyland_day", "fairyland_next_day"}},
    {small, {"arena_day", "arena_next_day"}},
    {small, {"ladder_day", "ladder_next_day"}},
    {usual, {"chat_day"}},
    {small, {"war_month", "war_next_day"}},
    {usual, {"options_day", "options_next_day"}},
    {small, {"tower_day", "tower_next_day"}},
};

class Days : public Play, public testing::WithParamInterface<Day> {};
// Test names must be unique and may hold only letters, digits and underscores, so "_small" is
// added instead of "--small". It tells the two first_day entries apart. The comparison is between
// pointers, which works because the days use the constants above.
INSTANTIATE_TEST_SUITE_P(Roads, Days, testing::ValuesIn(days),
                         [](auto& day) { return day.param.roads[0] + (day.param.surface == small ? "_small" : ""); });

// The most that any run has taken so far, in MB.
static long memory() {
  rusage used{};
  // Counts only children that have been waited for, which pclose has done by then. Linux gives the
  // size in kilobytes.
  getrusage(RUSAGE_CHILDREN, &used);
  return used.ru_maxrss / 1024;
}

// The roads of a day share one folder and so the saved data. The first failure stops the test,
// since later roads build on earlier ones. The run without a road writes to a folder of its own
// and leaves theirs untouched.
TEST_P(Days, EndWell) {
  // The driver and the Java machine take their part before there is a game to play.
  ASSERT_EQ(play("--data bare --server localhost:1 --seconds 1"), 0) << said;
  const long bare = memory();
  for (auto& road : GetParam().roads)
    ASSERT_EQ(play(std::string(GetParam().surface) + " --speed 10 --road '" ROADS "/" + road + ".txt'"), 0) << said;
  // The figure is the largest single run, not a sum, so a day with more roads has no smaller
  // allowance.
  EXPECT_LT(memory() - bare, 200) << "MB";
}
