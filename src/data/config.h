#pragma once
// The numbers, texts and addresses that the game's rules are set with:
//
//   config::num("Coin_of_HireRefresh")
//   config::num("Config_of_ItemStrength", "grade_line")   // an entry of a dictionary
//   config::real("Factor_of_HeroQuality", quality, 1)     // 1 when it is missing
#include "data/table.h"

class KBaseConfigInfo : public eng::Object {
  CELL(0, std::string, ValueKey, "0")
  CELL(1, std::string, ValueType, "0")
  CELL(2, std::string, ValueStr, "0")

  const eng::Value& data(); // as its type tells; read from the text once

private:
  eng::Value data_;
};

class KBaseConfigInfoList : public Table<KBaseConfigInfo, std::string> {
public:
  SINGLETON(KBaseConfigInfoList)
  KBaseConfigInfoList();
  bool init() override;

  // A text, a list or a dictionary, shared by all who ask for it; none for a missing key. A value set for the platform
  // of the player's account goes before the general one.
  eng::Value getDataByKey(std::string_view key) const;

private:
  std::string platform_;
};

namespace config {

// Names an entry of a dictionary; without name, the whole value.
struct Entry {
  Entry() = default;
  Entry(const char* name) : name(name) {}
  Entry(std::string name) : name(std::move(name)) {}
  Entry(int number) : name(std::to_string(number)) {}
  std::string name;
};

int num(std::string_view key, const Entry& entry = {}, int fallback = 0);
float real(std::string_view key, const Entry& entry = {}, float fallback = 0);
std::string text(std::string_view key, const Entry& entry = {}, std::string_view fallback = {});
std::vector<std::string> list(std::string_view key); // empty when missing

} // namespace config
