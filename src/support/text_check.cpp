/*
 * Tests typed text against regular expressions and covers forbidden words with stars. findIn()
 * compiles the pattern for each search and reports a group count or a negative error; match()
 * turns that into yes or no, while filterString() uses the byte positions. The word list is read
 * from its file whenever a name is checked or a text filtered, so nothing is kept between calls.
 */
#include "support/text_check.h"

#include "engine/core/clock.h"
#include "support/local_files.h"
#include "support/text.h"

#define PCRE2_CODE_UNIT_WIDTH 8
#include <memory>
#include <pcre2.h>

namespace CommonFunction {
namespace {

struct Match {
  int result; // number of groups found, or an error
  size_t begin = 0, end = 0;
};

// Negative like the errors of PCRE2 but different from PCRE2_ERROR_NOMATCH, so match() answers
// with otherwise when a pattern does not compile.
constexpr int brokenPattern = PCRE2_ERROR_BADDATA;

// On bytes: a Chinese character in a pattern stands for the bytes of its UTF-8 form.
Match findIn(std::string_view text, std::string_view pattern, size_t from = 0) {
  int error;
  size_t where;
  std::unique_ptr<pcre2_code, decltype(&pcre2_code_free)> code(
      pcre2_compile(reinterpret_cast<PCRE2_SPTR>(pattern.data()), pattern.size(), 0, &error, &where, nullptr),
      pcre2_code_free);
  if (!code) return {brokenPattern};
  std::unique_ptr<pcre2_match_data, decltype(&pcre2_match_data_free)> found(
      pcre2_match_data_create_from_pattern(code.get(), nullptr), pcre2_match_data_free);
  int result =
      pcre2_match(code.get(), reinterpret_cast<PCRE2_SPTR>(text.data()), text.size(), from, 0, found.get(), nullptr);
  if (result < 0) return {result};
  auto* places = pcre2_get_ovector_pointer(found.get());
  return {result, places[0], places[1]};
}

// Each word is a regular expression; an empty one would match every text. The list may be replaced while the game runs.
std::vector<std::string> readForbiddenWords() {
  for (auto folder : {WritableFolder, PackagedAssets})
    if (auto list = FSFileManager::readStringFromFile(forbiddenWords, folder, BuiltInKey)) {
      auto words = KCommonFunction::getArrformStringBySymbol(*list, "[|]");
      // A list that ends in the separator, or has two in a row, leaves empty words.
      std::erase(words, "");
      if (!words.empty()) return words;
    }
  return {};
}

} // namespace

bool match(std::string_view text, std::string_view pattern, bool otherwise) {
  int result = findIn(text, pattern).result;
  return result >= 0 || (result != PCRE2_ERROR_NOMATCH && otherwise);
}

bool validateEmail(std::string_view text) {
  return match(text, R"(^\w+([-+.]\w+)*@\w+([-.]\w+)*\.\w+([-.]\w+)*$)", true);
}
bool validatePassword(std::string_view text) {
  return match(text, R"(^[A-Za-z0-9~!@#$%^&#$%^&*_+-=.?:,\(\)\{\}\[\]]+$)", true);
}

bool isInControlLength(int min, int max, std::string_view text) {
  // A character of three bytes counts as 3 - (3 - 1) / 2 = 2, an ASCII one as 1. One of each makes
  // 4 bytes and 2 characters, so 4 - 2 / 2 = 3.
  int bytes = int(text.size()), width = bytes - (bytes - int(eng::chars(text))) / 2;
  return min <= width && width <= max;
}

bool validateNickName(std::string_view text) {
  auto words = readForbiddenWords();
  for (auto& word : words)
    if (match(text, word, false)) {
      eng::log("text", eng::Info, "illigal caracter %s", word);
      return true;
    }
  return words.empty();
}

std::string filterString(std::string_view text) {
  const auto words = readForbiddenWords();
  std::string result(words.empty() ? " " : text);
  for (auto& word : words) {
    const std::string stars(eng::chars(word), '*');
    for (size_t from = 0; from < result.size();) {
      const Match found = findIn(result, word, from);
      // A pattern such as "a*" can match nothing at all; putting stars in there would lengthen the
      // text on each round, and the loop would not end.
      if (found.result < 0 || found.end == found.begin) break;
      result.replace(found.begin, found.end - found.begin, stars);
      // Goes on behind the stars, so that a pattern which fits stars does not match its own.
      from = found.begin + stars.size();
    }
  }
  return result;
}

} // namespace CommonFunction
