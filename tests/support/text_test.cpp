/*
 * Checks the small helpers for texts: cutting, joining and filling them, and reading dictionaries
 * from them, with a few for dates, sorting and chance. Most cases are about the edges, such as
 * empty texts and separators at the end.
 */
#include "engine/core/clock.h"
#include "support/text.h"

#include <gmock/gmock.h>

using namespace KCommonFunction;
using testing::ElementsAre;
using Pieces = std::vector<std::string>;

TEST(Text, IsCutAtSeparators) {
  struct Case {
    std::string text, separator;
    Pieces pieces;
  };
  // A single comma at the end adds no empty piece, but "[|]" at the end does. An empty separator
  // leaves the text whole.
  for (auto& [text, separator, pieces] :
       {Case{"a,b,", ",", {"a", "b"}}, Case{",a", ",", {"", "a"}}, Case{"a,,b", ",", {"a", "", "b"}},
        Case{"", ",", {""}}, Case{",", ",", {""}}, Case{"a[|]b[|]", "[|]", {"a", "b", ""}}, Case{"a,b", "", {"a,b"}}})
    EXPECT_EQ(getArrformStringBySymbol(text, separator), pieces) << text;

  EXPECT_EQ(getStringWithout("a-b-c", "-"), "abc");
  EXPECT_EQ(getStringWithout("{{", "{"), "{{");
  EXPECT_EQ(getSwapString("a|b", "|"), "a\nb\n");
  // 511 is 255 + 255 + 1, while 510 divides evenly and must not leave an empty third piece.
  EXPECT_THAT(seperateStringByLength(std::string(511, 'x'), 255),
              ElementsAre(std::string(255, 'x'), std::string(255, 'x'), "x"));
  EXPECT_EQ(seperateStringByLength(std::string(510, 'x'), 255).size(), 2u);
  EXPECT_TRUE(seperateStringByLength("", 255).empty());
}

TEST(Text, BecomesADictionaryAndFillsPatterns) {
  // Pairs may be parted by a colon as well as by a comma.
  for (auto text : {"{'a':'1','ab':'2'}", "{'a':'1':'ab':'2'}"}) {
    auto dict = getDictionaryByString(text);
    EXPECT_THAT(dict->keys(), ElementsAre("a", "ab"));
    EXPECT_EQ(dict->get("ab"), "2");
  }
  EXPECT_EQ(getDictionaryByString("{'a'}")->count(), 0);
  EXPECT_EQ(getDictionaryByString("")->count(), 0);

  auto values = getDictionaryByString("{'hp':'10','long':'" + std::string(3000, 'x') + "'}");
  // A placeholder is % and a name, without a closing sign: %hp becomes 10 and the % behind it
  // stays. Unknown names are left as they are.
  EXPECT_EQ(replaceEx("+%hp% of %mp %", *values), "+10% of %mp %");
  EXPECT_EQ(replaceEx("%long.", *values), std::string(3000, 'x') + ".");
}

TEST(Text, Helpers) {
  EXPECT_EQ(CCStringExtend::getStringMd5("abc"), "900150983CD24FB0D6963F7D28E17F72");
  EXPECT_EQ(CCStringExtend::trimLeftAndRightBlank("  x y  "), "x y");
  EXPECT_EQ(CCStringExtend::trimLeftAndRightBlank("   "), "");
  eng::setClock([] { return 1394063999000; }); // a second before midnight
  // Month and day are written without leading zeros.
  EXPECT_EQ(getDate(), "2014-3-5");
  eng::setClock(nullptr);

  std::vector<int> order;
  // Sorted by the second number, largest first; the cells 0 and 2, both with 1, keep their order.
  for (auto& cell : BubbleSort({{0, 1}, {1, 3}, {2, 1}, {3, 2}}, true)) order.push_back(cell.index);
  EXPECT_THAT(order, ElementsAre(1, 3, 0, 2));
  EXPECT_TRUE(getProbability(5, 5));
  EXPECT_FALSE(getProbability(0, 5));
  // Nothing out of zero is never a hit, whatever the first number.
  EXPECT_FALSE(getProbability(1, 0));
}
