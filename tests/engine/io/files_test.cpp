/*
 * Runs the file functions against a real folder tree: a package that is searched, a writable
 * folder for relative names, and a folder outside both. The package, the writable folder, the
 * search paths and the read hook are state of the whole program, so the fixture sets them up anew
 * for each test. Results are checked by reading files back and by listing folders, which also
 * shows leftovers.
 */
#include "engine/io/files.h"

#include "folder.h"

#include <gtest/gtest.h>

namespace fs = std::filesystem;
using namespace eng;

// A package and a writable folder of its own for each test.
class Files : public Folder, public testing::Test {
protected:
  Files() {
    for (auto folder : {"package/pictures", "package/late", "data", "outside"})
      fs::create_directories(root + "/" + folder);
    files::setPackage(root + "/package");
    files::setWritable(root + "/data");
    files::clearPaths();
  }
  // The hook and the paths would otherwise stay in force for whatever test runs next in this
  // process.
  ~Files() override {
    files::onRead({});
    files::clearPaths();
  }
};

TEST_F(Files, AreFoundInOrderOfThePaths) {
  for (auto [path, bytes] : {std::pair{"package/one.txt", "package"},
                             {"package/pictures/one.txt", "shadowed"},
                             {"package/pictures/two.txt", "pictures"},
                             {"package/late/two.txt", "late"},
                             {"outside/three.txt", "outside"},
                             {"data/secret.txt", "secret"}})
    ASSERT_TRUE(files::write(root + "/" + path, bytes));
  fs::create_directories(root + "/package/three.txt"); // a folder hides no file
  // Paths may end in a slash, come twice or be absolute. The package itself is searched before
  // them, which is why one.txt is not the shadowed one.
  for (auto path : {std::string("pictures"), std::string("late/"), std::string("pictures"), root + "/outside"})
    files::addPath(path);

  // A name that begins with assets/ is looked up in the package alone: assets/two.txt is missing
  // although pictures has a two.txt. Names that climb out with .. find nothing, even where such a
  // file exists; an absolute path does reach it.
  for (auto [name, bytes] : {std::pair{"one.txt", "package"},
                             {"two.txt", "pictures"},
                             {"three.txt", "outside"},
                             {"assets/late/two.txt", "late"},
                             {"assets/two.txt", nullptr},
                             {"four.txt", nullptr},
                             {"../data/secret.txt", nullptr},
                             {"assets/../../data/secret.txt", nullptr},
                             {"", nullptr}}) {
    auto read = files::read(name);
    EXPECT_EQ(read.value_or("missing"), bytes ? bytes : "missing") << name;
  }
  EXPECT_EQ(files::read(root + "/data/secret.txt"), "secret");
}

TEST_F(Files, AreWrittenWholeOrNotAtAll) {
  // Six bytes with a zero, a line end and a byte that is no UTF-8: they must come back unchanged,
  // not as text.
  std::string bytes("a\0b\r\n\xff", 6);
  EXPECT_TRUE(files::write("record", bytes));
  EXPECT_EQ(files::read(files::writable() + "record"), bytes);
  EXPECT_TRUE(files::write("record", ""));
  EXPECT_EQ(files::read(files::writable() + "record"), "");

  fs::create_directories(root + "/data/folder/inner");
  EXPECT_FALSE(files::write("folder", "x")); // the rename fails, and leaves nothing behind
  EXPECT_FALSE(files::write("absent/record", "x"));
  // The folder outside does exist, so it is the climbing name that is refused, not a missing
  // folder.
  EXPECT_FALSE(files::write("../outside/record", "x"));
  EXPECT_EQ(files::entries(""), std::vector<std::string>()); // no name is no folder
  EXPECT_EQ(files::entries(files::writable()), (std::vector<std::string>{"folder", "record"}));
}

TEST_F(Files, AreMappedAndDecodedByTheHook) {
  files::write(root + "/package/x.map", "encoded");
  files::write(root + "/package/plain.png", "plain");
  // The first function turns the name asked for into the name of the stored file, and the second
  // gets the bytes with the name asked for, x.png and not x.map. For plain.png neither changes
  // anything.
  files::onRead({[](std::string_view name) { return name == "x.png" ? "x.map" : ""; },
                 [](std::string_view name, std::string bytes) { return name == "x.png" ? "decoded" : bytes; }});
  EXPECT_EQ(files::read("x.png"), "decoded");
  EXPECT_EQ(files::read("plain.png"), "plain");
  EXPECT_TRUE(files::exists("x.png"));
}

TEST_F(Files, FoldersAreCopiedAndEmptied) {
  ASSERT_TRUE(files::makeFolder("from/deep/er"));
  files::write("from/a", "1");
  files::write("from/deep/er/b", "2");
  ASSERT_TRUE(files::makeFolder("to"));
  files::write("to/a", "old");
  // Copying merges into a folder that is already there and replaces files of the same name, so a
  // goes from old to 1.
  EXPECT_TRUE(files::copyTree("from", "to"));
  EXPECT_EQ(files::read(files::writable() + "to/a"), "1");
  EXPECT_EQ(files::read(files::writable() + "to/deep/er/b"), "2");
  EXPECT_FALSE(files::copyTree("absent", "to"));

  EXPECT_TRUE(files::emptyFolder("from"));
  EXPECT_TRUE(files::isFolder("from"));
  EXPECT_TRUE(files::entries("from").empty());
  EXPECT_FALSE(files::emptyFolder("absent"));
  EXPECT_TRUE(files::rename("to", "moved"));
  EXPECT_TRUE(files::remove("moved"));
  // The first call took the folder with its contents; with nothing left to remove the answer is
  // false.
  EXPECT_FALSE(files::remove("moved"));
}
