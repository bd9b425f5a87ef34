/*
 * Checks reading numbers from text, filling patterns, and cutting text by characters or bytes.
 * Input that does not fit gives a number, an unfilled placeholder or a shorter text, never an
 * error.
 */
#include "engine/core/text.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace eng;
using namespace std::string_literals;

TEST(Texts, BeginWithANumberOrCountAsNothing) {
  const struct {
    // Blanks and one sign may lead; reading stops at the first character that does not fit, here
    // also at a zero byte.
    std::string text;
    int64_t whole;
    float real;
  } cases[] = {
      {"8080x", 8080, 8080},
      {"12.7", 12, 12.7f},
      {"3.000000", 3, 3},
      {" \t\r\n -1", -1, -1},
      {"+5", 5, 5},
      {"007", 7, 7},
      {"1.5x", 1, 1.5f},
      {".5", 0, 0.5f},
      {"4.99", 4, 4.99f},
      {"", 0, 0},
      {"-", 0, 0},
      {"- 1", 0, 0},
      {"--1", 0, 0},
      {"+-1", 0, 0},
      {"x1", 0, 0},
      {"nan", 0, 0},
      {"inf", 0, 0},
      {"1\0002"s, 1, 1},
      {"2147483648", 2147483648, 2147483648.f},
      {"-99999999999999999999", INT64_MIN, -1e20f},
      {"99999999999999999999", INT64_MAX, 1e20f},
  };
  for (auto& [text, whole, real] : cases) {
    EXPECT_EQ(toInt64(text), whole) << text;
    // Too large a number is held at the end of its range and does not wrap: 2147483648 becomes
    // 2147483647.
    EXPECT_EQ(toInt(text), std::clamp<int64_t>(whole, INT32_MIN, INT32_MAX)) << text;
    // Goes by the whole part, so ".5" is false.
    EXPECT_EQ(toBool(text), whole != 0) << text;
    EXPECT_FLOAT_EQ(toReal(text), real) << text;
  }
}

// Patterns are downloaded: whatever they hold, nothing is read that was not given.
TEST(Texts, FillTheirPlaceholdersWithWhatFits) {
  const std::string name = "英雄";
  const struct {
    // A placeholder whose kind does not match stays as written and leaves the argument to the next
    // one. Widths count characters, not bytes: the two of the name get one blank to fill three.
    // "(s)" follows the number before it and stays when there is none.
    std::string filled, expected;
  } cases[] = {
      {fmt("%d of %i, %u, %ld, %lld", 1, 2u, int64_t(3), 4.9, -5.9f), "1 of 2, 3, 4, -5"},
      {fmt("%f %.2f %.0f", 1.5, 2, 3.7f), "1.500000 2.00 4"},
      {fmt("%s/%s/%s", "a", name, std::string_view("b")), "a/英雄/b"},
      {fmt("[%5d|%-5d|%05d|%+d|%3s|%-3s|%.1s]", 42, 42, 42, 42, "ab", name, "xyz"),
       "[   42|42   |00042|+42| ab|英雄 |x]"},
      {fmt("100%% %"), "100% %"},
      {fmt("%d %s %d", "text", 7), "%d text 7"},
      {fmt("%s %d", 7), "%s 7"},
      {fmt("%d %d", 1), "1 %d"},
      {fmt("none", 1, "more"), "none"},
      {fmt("%d day(s) ago, %d day(s)", 1, 2), "1 day ago, 2 days"},
      {fmt("day(s): %d", 1), "day(s): 1"},
      {fmt("%n %p %x %*d %", 1), "%n %p %x %*d %"},
      {fmt("%d", UINT64_MAX), "18446744073709551615"},
      {fmt("%d", 1e300), "9223372036854775807"},
      {fmt("%s"s + '\0' + "%d", "a", 1), "a\0001"s},
  };
  for (auto& [filled, expected] : cases) EXPECT_EQ(filled, expected);
  // Huge widths and precisions are capped, so a pattern cannot ask for endless memory.
  EXPECT_LT(fmt("%999999999d %.999999999f", 1, 1.0).size(), 10000u);
}

TEST(Texts, AreNeverCutInsideACharacter) {
  const std::string text = "a英雄é";
  EXPECT_EQ(chars(text), 4u);
  EXPECT_EQ(cutChars(text, 2), "a英");
  EXPECT_EQ(cutChars(text, 9), text);
  // The characters take 1, 3, 3 and 2 bytes. Room for 5 or 6 still gives the 4 bytes of "a英", and
  // the last one needs all 9.
  const char* kept[] = {"", "a", "a", "a", "a英", "a英", "a英", "a英雄", "a英雄", "a英雄é"};
  for (size_t bytes = 0; bytes < std::size(kept); bytes++) EXPECT_EQ(cutBytes(text, bytes), kept[bytes]) << bytes;
}
