/*
 * Reads and writes property lists as text, without touching the disk. One test reads a list by
 * hand behind several heads, one offers broken input, and one prints values and parses them again,
 * so that writer and reader are checked against each other.
 */
#include "engine/io/files.h"

#include <gtest/gtest.h>

using namespace eng;

TEST(PropertyList, ReadsEveryKindInOrder) {
  std::string body =
      "<plist version='1.0'><dict>"
      "<key>z</key><string>a &amp; b\n</string><key>int</key><integer>5</integer><key>real</key><real>1.5</real>"
      "<key>yes</key><true/><key>no</key><false/><key>empty</key><string/><key>date</key><date>2020</date>"
      "<key>list</key><array><string>1</string><dict/><array/></array>"
      "</dict></plist>";
  // A > inside quotes does not end the document type, and one inside a comment does not count, so
  // looking for the next > would cut the head in the wrong place.
  for (std::string head :
       {"", "<!DOCTYPE plist PUBLIC \"-//A\" \"http://x/>\">", "<!DOCTYPE plist PUBLIC \"-//A\" \"http://x/>\"/>",
        "<?xml version=\"1.0\"?><!-- <!DOCTYPE a/> --><!DOCTYPE plist />\n"}) {
    auto value = files::parseList(head + body);
    auto* dict = value.dict();
    ASSERT_TRUE(dict) << head;
    // The date is of no known kind, so its key is left out and the reading goes on behind it.
    EXPECT_EQ(dict->keys(), (std::vector<std::string>{"z", "int", "real", "yes", "no", "empty", "list"}));
    EXPECT_EQ(dict->get("z"), "a & b\n");
    EXPECT_EQ(dict->get("int").number(), 5);
    EXPECT_EQ(dict->get("real").real(), 1.5f);
    EXPECT_EQ(dict->get("yes"), "1");
    EXPECT_EQ(dict->get("no"), "0");
    // An empty string element is a text without letters, not a missing value.
    EXPECT_TRUE(dict->get("empty").isText());
    ASSERT_EQ(dict->get("list").list()->count(), 3);
    EXPECT_TRUE(dict->get("list").list()->at(1).dict());
  }
}

TEST(PropertyList, RefusesWhatIsBroken) {
  std::string deep;
  // Nesting this deep must be refused rather than followed until the stack runs out.
  for (int i = 0; i < 100000; i++) deep += "<array>";
  for (int i = 0; i < 100000; i++) deep += "</array>";
  for (std::string bytes : {std::string(), std::string("junk"), std::string("<plist><dict><key>a</key>"),
                            std::string("<!DOCTYPE"), std::string("<plist/>"), deep})
    EXPECT_FALSE(files::parseList(bytes)) << bytes.substr(0, 30);
}

TEST(PropertyList, ReadsBackWhatItWrote) {
  auto inner = make<Dict>();
  inner->set("<&>\"'", " both blanks stay ");
  // An XML reader turns a plain carriage return with its line feed into one line feed, so the
  // writer has to escape it for the pair to come back.
  inner->set("line", "a\r\n\tb");
  inner->set("signs", "武将 ％");
  inner->set("gone", Value()); // missing, not empty
  auto written = list({"", inner, list(), "]]>"});
  auto read = files::parseList(files::printList(written));
  ASSERT_TRUE(read.list());
  EXPECT_EQ(read.list()->at(0), written->at(0));
  EXPECT_EQ(read.list()->at(3), written->at(3));
  EXPECT_EQ(read.list()->at(2).list()->count(), 0);
  auto* dict = read.list()->at(1).dict();
  ASSERT_TRUE(dict);
  // The null entry was not written, so it has to go before the keys are compared.
  inner->remove("gone");
  EXPECT_EQ(dict->keys(), inner->keys());
  for (auto& key : inner->keys()) EXPECT_EQ(dict->get(key), inner->get(key)) << key;

  // What XML cannot carry is left out, so that one broken name never costs the whole file.
  auto broken = files::parseList(files::printList(list({std::string_view("a\1\0b\xff"
                                                                         "c",
                                                                         6)})));
  // Of the six bytes, 1 and 0 are dropped and 0xff, which is no UTF-8, becomes the replacement
  // character. The literals are split so that c is not read as another hex digit.
  EXPECT_EQ(broken.list()->text(0), "ab\xEF\xBF\xBD"
                                    "c");
}
