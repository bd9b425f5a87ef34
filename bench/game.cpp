#include "compare.h"
#include "data/heroes.h"
#include "engine/io/files.h"
#include "support/local_files.h"

#include <filesystem>

// A hero table of 2,000 rows, against reading its file and cutting it into cells.
static void tables() {
  char folder[] = "/tmp/game_bench.XXXXXX";
  eng::files::setWritable(mkdtemp(folder));
  std::string text = "1\n" + std::string(73, ';') + "\n";
  for (int row = 1; row <= 2000; row++) {
    text += std::to_string(1000000 + row) + ";Hero;1;";
    for (int column = 3; column < 73; column++) text += std::to_string(row % 97 * column) + (column < 17 ? ";" : ".5;");
    text += "\n";
  }
  std::string name = "game_rec_default/hero_info";
  eng::files::makeFolder("game_rec_default");
  FSFileManager::writeStringToFile(text, name, WritableFolder, BuiltInKey);
  compare(
      "hero table of 2,000 rows", 6, [] { eng::make<KCardInfoList>(); },
      [&] {
        auto text = *FSFileManager::readStringFromFile(name, WritableFolder, BuiltInKey);
        std::vector<std::string_view> cells;
        for (size_t start = 0, end; (end = text.find(';', start)) != std::string::npos; start = end + 1)
          cells.emplace_back(text.data() + start, end - start);
      });
  YGameDataManager::cleanGameDataManager();
  std::filesystem::remove_all(folder);
}

int main() { tables(); }
