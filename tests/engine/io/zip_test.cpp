#include "engine/io/files.h"
#include "engine/io/zip.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <zip.h>

using namespace eng;

class ZipFile : public testing::Test {
protected:
  ZipFile() {
    char name[] = "/tmp/zip_test.XXXXXX";
    root = std::string(mkdtemp(name)) + "/";
  }
  ~ZipFile() override { std::filesystem::remove_all(root); }
  std::string pack(std::vector<std::pair<std::string, std::string>> entries) {
    auto path = root + "pack.zip";
    auto* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (auto& [name, bytes] : entries) {
      if (name.ends_with('/')) zip_dir_add(archive, name.c_str(), 0);
      else
        zip_set_file_compression(
            archive, zip_file_add(archive, name.c_str(), zip_source_buffer(archive, bytes.data(), bytes.size(), 0), 0),
            ZIP_CM_STORE, 0);
    }
    EXPECT_EQ(zip_close(archive), 0);
    return path;
  }
  std::string root;
};

TEST_F(ZipFile, UnpacksInOrderAndTellsHowFar) {
  std::string large(200000, 'x');
  Zip zip(pack({{"folder/", ""}, {"folder/a", "1"}, {"deep/er/b", large}, {"empty", ""}}));
  ASSERT_TRUE(zip.good());
  ASSERT_EQ(zip.entries().size(), 4u);
  EXPECT_EQ(zip.entries()[0].name, "folder/");
  EXPECT_EQ(zip.entries()[2].size, large.size());

  int pieces = 0;
  EXPECT_TRUE(zip.read(2, [&](auto) { return ++pieces > 0; }));
  EXPECT_GT(pieces, 1);
  EXPECT_FALSE(zip.read(2, [](auto) { return false; }));
  EXPECT_FALSE(zip.read(4, [](auto) { return true; }));

  std::string told;
  EXPECT_TRUE(zip.unpack(
      root + "out", [&](int done, int count) { told += std::to_string(done) + "/" + std::to_string(count) + " "; }));
  EXPECT_EQ(told, "1/4 2/4 3/4 4/4 ");
  EXPECT_EQ(files::read(root + "out/deep/er/b"), large);
  EXPECT_EQ(files::read(root + "out/empty"), "");
}

TEST_F(ZipFile, RefusesWhatIsBrokenOrLeavesTheFolder) {
  for (std::string name : {"../evil", "a/../../evil", "/tmp/evil", "a\\..\\..\\evil"}) {
    Zip zip(pack({{"good", "1"}, {name, "2"}}));
    EXPECT_FALSE(zip.unpack(root + "out/inner")) << name;
    EXPECT_NE(zip.error(), "");
    EXPECT_FALSE(files::isFolder(root + "out")) << name;
  }
  auto bytes = files::read(pack({{"a", "the same letters"}})).value();
  bytes[bytes.find("same")] = 'S'; // the checksum tells
  files::write(root + "damaged.zip", bytes);
  Zip damaged(root + "damaged.zip");
  ASSERT_TRUE(damaged.good());
  EXPECT_FALSE(damaged.unpack(root + "out"));
  EXPECT_FALSE(files::exists(root + "out/a"));

  files::write(root + "junk.zip", "no archive");
  for (auto path : {"junk.zip", "absent.zip"}) {
    Zip zip(root + path);
    EXPECT_FALSE(zip.good());
    EXPECT_NE(zip.error(), "");
    EXPECT_FALSE(zip.unpack(root + "out"));
  }
}
