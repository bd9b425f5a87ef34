// pack SOURCES PACKAGE: stores each table and text of a folder the way the game reads it from its package.
#include "engine/io/files.h"
#include "support/local_files.h"

#include <cstdio>
#include <filesystem>

namespace fs = std::filesystem;

int main(int count, char** arguments) {
  if (count != 3) return 2;
  fs::path sources = fs::absolute(arguments[1]);
  eng::files::setWritable(fs::absolute(arguments[2]));
  for (auto& entry : fs::recursive_directory_iterator(sources)) {
    if (!entry.is_regular_file()) continue;
    auto name = entry.path().lexically_relative(sources);
    auto text = eng::files::read(entry.path().string());
    eng::files::makeFolder(eng::files::writable() + name.parent_path().string());
    if (text && FSFileManager::writeStringToFile(*text, name, WritableFolder, BuiltInKey)) continue;
    std::fprintf(stderr, "cannot pack %s\n", name.c_str());
    return 1;
  }
}
