#pragma once
#include <string>
#include <vector>

class Desktop;

// A list of steps that plays the game by itself.
struct Step {
  std::string place; // file and line, for complaints
  std::string verb;
  std::vector<double> numbers;
  std::string text; // what is typed, the key, or the file
};

// Raises invalid_argument that names the fault and its line.
std::vector<Step> readRoad(const std::string& file);
std::vector<Step> readRoads(const std::vector<std::string>& files); // as one

// Raises runtime_error that names the line where it cannot go on, and why.
void walk(const std::vector<Step>& road, Desktop& desktop);
