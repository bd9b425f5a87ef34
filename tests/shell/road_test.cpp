/*
 * Checks how readRoad turns a text file into steps with a verb, numbers, a text and a place. As
 * the reader takes a path, each sample is first written to a temporary file. Good input is
 * compared field by field, while a fault has to throw std::invalid_argument with its line in the
 * message.
 */
#include "shell/road.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <unistd.h>

namespace {

std::vector<Step> read(const std::string& text) {
  const auto file = std::filesystem::temp_directory_path() / ("road." + std::to_string(getpid()));
  // The unnamed stream is destroyed at the end of this statement, so the text is on disk before
  // readRoad opens the file.
  std::ofstream(file) << text;
  // The destructor also runs when readRoad throws, so a refused sample leaves no file behind.
  struct Removal {
    std::filesystem::path file;
    ~Removal() { std::filesystem::remove(file); }
  } removal{file};
  return readRoad(file);
}

} // namespace

TEST(Road, StepsAreRead) {
  const auto road = read("# to the shop\n\n"
                         "wait 1.5  # until the title has come in\r\n"
                         "  drag 10 20 30 40\n"
                         "type  two words # and a sign \n"
                         "key back # out\n"
                         "picture my shop.png\n"
                         "tap main_title_mall\n"
                         "quit");
  struct {
    const char *verb, *line;
    std::vector<double> numbers;
    const char* text;
  } expected[] = {
      {"wait", "line 3: ", {1.5}, ""},
      {"drag", "line 4: ", {10, 20, 30, 40}, ""},
      {"type", "line 5: ", {}, "two words # and a sign"},
      {"key", "line 6: ", {}, "back"},
      {"picture", "line 7: ", {}, "my shop.png"},
      {"tap", "line 8: ", {}, "main_title_mall"},
      {"quit", "line 9: ", {}, ""},
  };
  ASSERT_EQ(road.size(), std::size(expected));
  for (size_t i = 0; i < road.size(); i++) {
    EXPECT_EQ(road[i].verb, expected[i].verb);
    EXPECT_THAT(road[i].place, testing::EndsWith(expected[i].line));
    EXPECT_EQ(road[i].numbers, expected[i].numbers);
    EXPECT_EQ(road[i].text, expected[i].text);
  }
}

TEST(Road, FaultsAreNamedWithTheirLine) {
  for (const char* line : {"jump 3", "wait", "wait soon", "wait -1", "wait 1 2", "tap 3", "tap 3 4 5", "drag 1 2 3",
                           "drag mall", "type", "key home", "picture a.jpg", "quit now"}) {
    try {
      read(std::string("wait 1\n") + line + "\nwait 1\n");
      ADD_FAILURE() << "accepted " << line;
    } catch (const std::invalid_argument& error) { EXPECT_THAT(error.what(), testing::HasSubstr("line 2: ")); }
  }
  EXPECT_THROW(readRoad("/nowhere/at/all"), std::invalid_argument);
  EXPECT_THROW(readRoad("/"), std::invalid_argument);
}
