/*
 * Checks that preferences reach the disk with each set and can still be used during static
 * destruction. They live in the writable folder, and changing that folder makes them be read anew.
 */
#include "engine/io/files.h"
#include "engine/io/prefs.h"
#include "folder.h"

#include <gtest/gtest.h>

using namespace eng;

TEST(PrefsDeathTest, CanBeSetWhileTheProgramEnds) {
  const Folder folder;
  EXPECT_EXIT(
      {
        static const struct Last {
          // Static objects are destroyed in reverse order, so this one, built first, goes after
          // those first built by the calls below. Calling _exit here replaces the code 2 with the
          // result of the check.
          ~Last() {
            prefs::set("late", 1);
            _exit(prefs::number("late") == 1 && files::readList(files::writable() + "preferences.plist").dict() ? 0
                                                                                                                : 1);
          }
        } last; // goes behind all that comes later
        files::setWritable(folder.root);
        prefs::set("early", std::string(100, 'x'));
        std::exit(2);
      },
      testing::ExitedWithCode(0), "");
}

TEST(Prefs, AreOnDiskAtOnceAndHaveDefaults) {
  const Folder folder;
  const std::string& root = folder.root;
  files::setWritable(root);
  EXPECT_EQ(prefs::text("name", "none"), "none");
  EXPECT_EQ(prefs::number("count", 7), 7);
  EXPECT_FALSE(prefs::flag("on"));
  prefs::set("name", "a&b");
  prefs::set("count", -3);
  prefs::set("on", true);

  files::setWritable(root + "/other"); // another start of the program: nothing is remembered
  std::filesystem::create_directory(root + "/other");
  EXPECT_EQ(prefs::text("name"), "");
  // Back in the first folder the values can only come from its file.
  files::setWritable(root);
  EXPECT_EQ(prefs::text("name"), "a&b");
  EXPECT_EQ(prefs::number("count"), -3);
  EXPECT_TRUE(prefs::flag("on"));
}
