#pragma once
// A test on a device without any saved file, which leaves no system behind.
#include "engine/io/files.h"
#include "folder.h"
#include "support/local_files.h"
#include "support/systems.h"

#include <gtest/gtest.h>

class Device : public Folder, public testing::Test {
protected:
  Device() {
    eng::files::setPackage({}); // that of the test before
    eng::files::setWritable(root);
  }
  ~Device() override { systems::Hook<systems::Clean>::run(); }
  // Puts a table where a resource update would.
  static void write(const std::string& table, const std::string& text) {
    eng::files::makeFolder("game_rec_default");
    FSFileManager::writeStringToFile(text, "game_rec_default/" + table, WritableFolder, BuiltInKey);
  }
};
