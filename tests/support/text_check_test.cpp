/*
 * Checks the rules for what people type: addresses, passwords, lengths and forbidden words. The
 * words come from an encrypted list in the writable folder, so the last test looks at the checks
 * first without that list and then with it.
 */
#include "engine/io/files.h"
#include "folder.h"
#include "support/local_files.h"
#include "support/text_check.h"

#include <gtest/gtest.h>

TEST(TextCheck, Formats) {
  struct Case {
    bool (*check)(std::string_view);
    std::string text;
    bool good;
  };
  using namespace CommonFunction;
  for (auto& [check, text, good] :
       {Case{validateEmail, "first.last@mail.example.com", true}, Case{validateEmail, "name@example", false},
        Case{validateEmail, "", false}, Case{validatePassword, "a/b;c{}", true}, Case{validatePassword, "a b", false},
        Case{validatePassword, "", false}})
    EXPECT_EQ(check(text), good) << text;
  // A pattern that cannot be compiled gives the third argument as the result.
  EXPECT_TRUE(match("x", "(", true));
  EXPECT_FALSE(match("x", "(", false));
  EXPECT_FALSE(match(std::string(40, 'a') + "b", "^(a+)+$", false)); // ends in time, whatever the list holds

  // A Chinese character counts as two, so the six here are 12, as the exact limits below confirm.
  for (auto& [text, fits] :
       {std::pair<std::string, bool>{"六个汉字名称", true}, {std::string(37, 'x'), false}, {"", false}})
    EXPECT_EQ(isInControlLength(1, 36, text), fits) << text;
  EXPECT_TRUE(isInControlLength(12, 12, "六个汉字名称"));
}

TEST(TextCheck, ForbiddenWords) {
  const Folder folder;
  const std::string& root = folder.root;
  std::filesystem::create_directory(root + "/other");
  eng::files::setWritable(root);
  eng::files::setPackage(root + "/package");
  // Without a list every name is refused, true meaning refused, and the filter leaves a single
  // blank.
  EXPECT_TRUE(CommonFunction::validateNickName("anything"));
  EXPECT_EQ(CommonFunction::filterString("anything"), " ");

  // Entries are patterns: w.rse finds "worse". The broken "(" and the empty entry must not make
  // "good" forbidden. Each character found becomes one star, so two Chinese ones give two.
  ASSERT_TRUE(
      FSFileManager::writeStringToFile("bad[|]w.rse[|]([|][|]脏话", "other/filter_zh.ins", WritableFolder, BuiltInKey));
  for (auto [text, refused, filtered] : {std::tuple{"good", false, "good"},
                                         {"xbadx bad", true, "x***x ***"},
                                         {"worse", true, "*****"},
                                         {"说脏话", true, "说**"}}) {
    EXPECT_EQ(CommonFunction::validateNickName(text), refused) << text;
    EXPECT_EQ(CommonFunction::filterString(text), filtered);
  }
}
