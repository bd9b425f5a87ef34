#pragma once
// A test on a device without any saved file.
#include "data/model.h"
#include "engine/io/files.h"
#include "support/local_files.h"

#include <filesystem>
#include <gtest/gtest.h>

class Device : public testing::Test {
protected:
  Device() {
    char name[] = "/tmp/data_test.XXXXXX";
    root = mkdtemp(name);
    eng::files::setWritable(root);
  }
  ~Device() override {
    YGameDataManager::cleanGameDataManager();
    std::filesystem::remove_all(root);
  }
  // Puts a table where a resource update would.
  static void write(const std::string& table, const std::string& text) {
    eng::files::makeFolder("game_rec_default");
    FSFileManager::writeStringToFile(text, "game_rec_default/" + table, WritableFolder, BuiltInKey);
  }
  std::string root;
};
