/*
 * Packs small archives, opens them with Zip and checks what lands on disk. Names are judged when
 * an archive is opened, contents only when an entry is unpacked.
 */
#include "engine/io/archive.h"
#include "engine/io/files.h"
#include "engine/io/zip.h"
#include "folder.h"

#include <gtest/gtest.h>

using namespace eng;

class ZipFile : public Folder, public testing::Test {
protected:
  std::string pack(const std::vector<std::pair<std::string, std::string>>& entries) {
    // Each call replaces the same file, so a Zip opened earlier should be done with it.
    writeZip(root + "/pack.zip", entries);
    return root + "/pack.zip";
  }
};

TEST_F(ZipFile, UnpacksFilesAndFolders) {
  std::string large(200000, 'x');
  Zip zip(pack({{"folder/", ""}, {"folder/a", "1"}, {"deep/er/b", large}, {"empty", ""}}));
  ASSERT_TRUE(zip.good());
  ASSERT_EQ(zip.entries().size(), 4u);
  EXPECT_EQ(zip.entries()[0].name, "folder/");
  EXPECT_EQ(zip.entries()[2].size, large.size());

  int pieces = 0;
  // The function gets the contents piece by piece and returns whether to go on; stopping early
  // makes the read fail. Index 4 below is one past the last entry.
  EXPECT_TRUE(zip.read(2, [&](auto) { return ++pieces > 0; }));
  EXPECT_GT(pieces, 1);
  EXPECT_FALSE(zip.read(2, [](auto) { return false; }));
  EXPECT_FALSE(zip.read(4, [](auto) { return true; }));

  for (int i = 0; i < 4; i++) EXPECT_TRUE(zip.unpack(i, root + "/out")) << zip.error();
  EXPECT_TRUE(files::isFolder(root + "/out/folder"));
  EXPECT_EQ(files::read(root + "/out/deep/er/b"), large);
  EXPECT_EQ(files::read(root + "/out/empty"), "");
}

TEST_F(ZipFile, RefusesWhatIsBrokenOrLeavesTheFolder) {
  for (std::string name : {"../evil", "a/../../evil", "/tmp/evil", "a\\..\\..\\evil"}) {
    Zip zip(pack({{"good", "1"}, {name, "2"}}));
    // One bad name spoils the whole archive: even the good entry 0 is not unpacked.
    EXPECT_FALSE(zip.good()) << name;
    EXPECT_NE(zip.error(), "");
    EXPECT_FALSE(zip.unpack(0, root + "/out"));
  }
  auto bytes = files::read(pack({{"a", "the same letters"}})).value();
  // This works because the contents are stored uncompressed. The size stays the same, so the
  // archive still opens, and the unpacking that fails must leave no file.
  bytes[bytes.find("same")] = 'S'; // the checksum tells
  files::write(root + "/damaged.zip", bytes);
  Zip damaged(root + "/damaged.zip");
  ASSERT_TRUE(damaged.good());
  EXPECT_FALSE(damaged.unpack(0, root + "/out"));
  EXPECT_FALSE(files::exists(root + "/out/a"));

  files::write(root + "/junk.zip", "no archive");
  for (auto path : {"junk.zip", "absent.zip"}) {
    Zip zip(root + "/" + path);
    EXPECT_FALSE(zip.good());
    EXPECT_NE(zip.error(), "");
  }
}
