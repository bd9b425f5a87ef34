#pragma once
// A folder of its own for a test; it goes with the test.
#include <cstdlib>
#include <filesystem>
#include <string>

struct Folder {
  Folder() = default;
  ~Folder() { std::filesystem::remove_all(root); }
  Folder(const Folder&) = delete;

  const std::string root = [] {
    char name[] = "/tmp/game_test.XXXXXX";
    return std::string(mkdtemp(name));
  }();
};
