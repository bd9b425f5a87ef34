/*
 * Checks how files are encrypted, named and found again. The cipher and the hashing of names are
 * tried alone first, and then through FSFileManager, which joins them, in a package and a writable
 * folder made anew for each test. The folders are settings of eng::files, so the fixture has to
 * set them before anything is read or written.
 */
#include "engine/io/files.h"
#include "folder.h"
#include "support/local_files.h"
#include "support/secure_files.h"

#include <gtest/gtest.h>

using namespace eng;

class LocalFiles : public Folder, public testing::Test {
protected:
  LocalFiles() {
    std::filesystem::create_directories(root + "/package/game_rec_default");
    std::filesystem::create_directory(root + "/data");
    files::setPackage(root + "/package");
    files::setWritable(root + "/data");
  }
};

// The stored form is fixed: other builds and the packaged files rely on it.
TEST(SecureFiles, EncryptBlockByBlock) {
  // Only the first 32 characters are the key; the rest may be there but changes nothing.
  AesCipher cipher("0123456789abcdef0123456789abcdef, and more that is not used");
  // Lengths are rounded up to whole blocks of 16, and a full block gets no further one: 16 stays
  // 16, while 33 becomes 48.
  for (auto [length, stored] : {std::pair{0, 0}, {1, 16}, {16, 16}, {32, 32}, {33, 48}}) {
    std::string text(length, 'x');
    auto bytes = cipher.encryptString(text);
    EXPECT_EQ(bytes.size(), size_t(stored));
    EXPECT_EQ(cipher.decryptString(bytes), text);
  }
  // The published example of AES-256 by single blocks.
  AesCipher example("\x60\x3d\xeb\x10\x15\xca\x71\xbe\x2b\x73\xae\xf0\x85\x7d\x77\x81"
                    "\x1f\x35\x2c\x07\x3b\x61\x08\xd7\x2d\x98\x10\xa3\x09\x14\xdf\xf4");
  EXPECT_EQ(example.encryptString("\x6b\xc1\xbe\xe2\x2e\x40\x9f\x96\xe9\x3d\x7e\x11\x73\x93\x17\x2a"),
            "\xf3\xee\xd1\xbd\xb5\xd2\xa0\x3c\x06\x4b\x5a\x7e\x3d\xb1\x81\xf8");
  // These 13 bytes are no whole number of blocks, so there is nothing to decrypt.
  EXPECT_FALSE(cipher.decryptString("not from here"));
}

TEST(LocalFileNames, AreHashedBehindTheirFolder) {
  // Only the part behind the last separator is hashed, and the folder is kept. Without a folder
  // the result is empty, and with an empty name the folder stays alone, its last separator written
  // as a slash.
  for (auto [path, stored] : {std::pair{"/data/setting.plist", "/data/2888A9323BF632D0147BD49471F6D535"},
                              {"word", ""},
                              {"/word", ""},
                              {"", ""},
                              {"/data/", "/data/"},
                              {"a\\b\\", "a\\b/"}})
    EXPECT_EQ(FSFileManager::hashFileName(path), stored) << path;
}

TEST_F(LocalFiles, KeepListsAndDictionaries) {
  auto inner = make<Dict>();
  // The key contains a character that XML has to escape, so it shows that escaping works in both
  // directions.
  inner->set("a&b", "1");
  auto array = list({"first", inner});
  // Each kind of key must read what it wrote itself and not what the other one wrote.
  for (auto kind : {BuiltInKey, DeviceKey}) {
    EXPECT_TRUE(FSFileManager::writeArrayToFile(*array, "card.plist", WritableFolder, kind));
    auto read = FSFileManager::readArrayFromFile("card.plist", WritableFolder, kind);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->text(0), "first");
    EXPECT_EQ(read->at(1).dict()->get("a&b"), "1");
    EXPECT_FALSE(FSFileManager::readDictionaryFromFile("card.plist", WritableFolder, kind)); // another kind of root
    EXPECT_FALSE(FSFileManager::readArrayFromFile("card.plist", WritableFolder,
                                                  kind == DeviceKey ? BuiltInKey : DeviceKey)); // wrong key
    EXPECT_FALSE(FSFileManager::readArrayFromFile("card.plist", WritableFolder, PlainNames));
  }
  // Under its plain name the file does not exist; it lies under the hashed one, which
  // FSFileManager finds below.
  EXPECT_FALSE(files::exists(files::writable() + "card.plist"));
  EXPECT_TRUE(FSFileManager::existFileAtPath("card.plist", WritableFolder, BuiltInKey));
  EXPECT_TRUE(FSFileManager::deleteFileAtPath("card.plist", WritableFolder, BuiltInKey));
  EXPECT_FALSE(FSFileManager::deleteFileAtPath("card.plist", WritableFolder, BuiltInKey));
  // A missing folder is not created on writing, and the package cannot be written to at all.
  EXPECT_FALSE(FSFileManager::writeArrayToFile(*array, "absent/card.plist", WritableFolder, BuiltInKey));
  EXPECT_FALSE(FSFileManager::writeArrayToFile(*array, "card.plist", PackagedAssets, BuiltInKey));
}

// Texts in the package lie under hashed names, lists under their own.
TEST_F(LocalFiles, ReadThePackage) {
  auto name = std::string("game_rec_default/hero_info");
  // The manager does not write to the package, so the file is first written to the cache, and its
  // stored bytes are then copied into the package under both sorts of name.
  ASSERT_TRUE(FSFileManager::writeArrayToFile(*list({"x"}), "any", CacheFolder, BuiltInKey));
  auto stored = files::read(FSFileManager::hashFileName(files::writable() + "cache/any")).value();
  files::write(FSFileManager::hashFileName(root + "/package/" + name), stored);
  files::write(root + "/package/plain.plist", stored);
  auto text = FSFileManager::readStringFromFile(name, PackagedAssets, BuiltInKey);
  EXPECT_TRUE(text && text->starts_with("<?xml"));
  // The same name in another folder is not found: there is no falling back to the package.
  EXPECT_FALSE(FSFileManager::readStringFromFile(name, WritableFolder, BuiltInKey));
  EXPECT_TRUE(FSFileManager::readArrayFromFile("plain.plist", PackagedAssets, BuiltInKey));
}

TEST_F(LocalFiles, RenameEmptiesTheTargetOnlyWhenItCanWork) {
  for (auto folder : {"old", "new"}) {
    EXPECT_TRUE(FSDirectoryManager::creatChildDirectoryAtPath(folder, WritableFolder));
    EXPECT_FALSE(FSDirectoryManager::creatChildDirectoryAtPath(folder, WritableFolder));
    // Each folder holds one file called like itself, so the entries tell later whose contents are
    // there.
    files::write(std::string(folder) + "/" + folder, folder);
  }
  files::write("file", "1");
  // A missing source, a plain file and the target itself all have to fail before the target is
  // emptied.
  for (auto source : {"absent", "file", "new"}) {
    EXPECT_FALSE(FSFileManager::renameFileAtPath(source, "new", WritableFolder, PlainNames)) << source;
    EXPECT_EQ(files::entries("new"), std::vector<std::string>{"new"}) << source;
  }
  EXPECT_TRUE(FSFileManager::renameFileAtPath("old", "new", WritableFolder, PlainNames));
  // The target's former contents are gone, not mixed with the new ones.
  EXPECT_EQ(files::entries("new"), std::vector<std::string>{"old"});
  EXPECT_FALSE(FSFileManager::deleteFileAtPath("", WritableFolder, PlainNames)); // no name is not the whole folder
  EXPECT_TRUE(files::isFolder("new"));
}
