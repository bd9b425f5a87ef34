#pragma once
#include <optional>
#include <string>
#include <vector>

// What the command line of ./play asks for.
struct Options {
  bool small = false, headless = false, fresh = false;
  bool packs = true;             // the local server sends newer tables and pictures
  std::optional<double> seconds; // of game time; none = until the game ends
  std::optional<double> speed;   // game seconds a second; none = 1, and headless as fast as it can
  std::string picture, data, server;
  std::vector<std::string> orders; // for the local server
  std::vector<std::string> roads;

  int width() const { return small ? 320 : 640; }
  int height() const { return small ? 480 : 960; }
};

// Raises invalid_argument with one line that names the fault.
Options readOptions(const std::vector<std::string>& arguments);

// A finite number that fills the whole text.
std::optional<double> readNumber(const std::string& text);
