/*
 * Builds small archives for tests with libzip, replacing a file already at the path.
 */
#pragma once
#include <gtest/gtest.h>
#include <string>
#include <utility>
#include <vector>
#include <zip.h>

// Writes a zip, uncompressed, with these names and contents; folders end in "/".
inline void writeZip(const std::string& path, const std::vector<std::pair<std::string, std::string>>& entries) {
  auto* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (auto& [name, bytes] : entries) {
    if (name.ends_with('/')) zip_dir_add(archive, name.c_str(), 0);
    else
      zip_set_file_compression(
          archive, zip_file_add(archive, name.c_str(), zip_source_buffer(archive, bytes.data(), bytes.size(), 0), 0),
          ZIP_CM_STORE, 0);
  }
  // The sources only point at the callers' bytes, and libzip reads them here, so the entries must
  // live until this call.
  EXPECT_EQ(zip_close(archive), 0);
}
