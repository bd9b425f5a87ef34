/*
 * Splits, joins and converts byte strings for the rest of the game. The splitter
 * getArrformStringBySymbol() is the base of several others: removing a part, reading a dictionary
 * and putting pieces on lines go through it, so a change to how it treats empty pieces reaches
 * them too. No function here keeps state of its own.
 */
#include "support/text.h"

#include "engine/core/clock.h"

#include <algorithm>
#include <ctime>
#include <openssl/evp.h>

namespace KCommonFunction {

std::vector<std::string> getArrformStringBySymbol(std::string_view text, std::string_view separator) {
  std::vector<std::string> pieces;
  while (true) {
    // An empty separator counts as not found and the whole text comes back as one piece; find()
    // would report it at 0 again and again.
    size_t end = separator.empty() ? std::string_view::npos : text.find(separator);
    pieces.emplace_back(text.substr(0, end));
    // "a,b," gives a and b, while "a,,b" gives a, an empty piece and b. An empty text still gives
    // one empty piece.
    if (end == std::string_view::npos || end + 1 == text.size()) return pieces;
    text.remove_prefix(end + separator.size());
  }
}

std::string getStringWithout(std::string_view text, std::string_view part) {
  std::string result;
  for (auto& piece : getArrformStringBySymbol(text, part)) result += piece;
  return result.empty() ? std::string(text) : result;
}

eng::Ref<eng::Dict> getDictionaryByString(std::string_view text) {
  std::string plain(text);
  // "{}" shrinks to "}", which getStringWithout() then leaves as it is; having no colon, it adds
  // no entry, and the dictionary stays empty.
  for (auto sign : {"{", "}", "'"}) plain = getStringWithout(plain, sign);
  auto result = eng::make<eng::Dict>();
  for (auto& entry : getArrformStringBySymbol(plain, ",")) {
    auto parts = getArrformStringBySymbol(entry, ":");
    for (size_t i = 0; i + 1 < parts.size(); i += 2) result->set(parts[i], parts[i + 1]);
  }
  return result;
}

std::string getSwapString(std::string_view text, std::string_view separator) {
  std::string result;
  for (auto& piece : getArrformStringBySymbol(text, separator)) result += piece + "\n";
  return result;
}

std::vector<std::string> seperateStringByLength(std::string_view text, size_t length) {
  std::vector<std::string> pieces;
  // A length of 0 gives no pieces instead of looping for ever; five bytes at length 2 give 2, 2
  // and 1.
  for (; length && !text.empty(); text.remove_prefix(std::min(length, text.size())))
    pieces.emplace_back(text.substr(0, length));
  return pieces;
}

std::string replaceEx(std::string_view pattern, const eng::Dict& values) {
  std::string result;
  auto keys = values.keys();
  while (!pattern.empty()) {
    size_t percent = pattern.find('%');
    result += pattern.substr(0, percent);
    if (percent == std::string_view::npos) break;
    pattern.remove_prefix(percent + 1);
    auto key =
        std::find_if(keys.begin(), keys.end(), [&](auto& key) { return !key.empty() && pattern.starts_with(key); });
    // A percent sign that no key follows stays, so "100%" comes out unchanged. Values go straight
    // to the result and are not searched for further keys.
    result += key == keys.end() ? "%" : values.get(*key).text();
    if (key != keys.end()) pattern.remove_prefix(key->size());
  }
  return result;
}

std::string getDate() {
  time_t seconds = eng::nowMs() / 1000;
  tm date{};
  gmtime_r(&seconds, &date);
  return eng::fmt("%d-%d-%d", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
}

bool getProbability(int chance, int range) { return range > 0 && eng::rnd(range) < chance; }

std::vector<KSortCell> BubbleSort(std::vector<KSortCell> cells, bool descending) {
  std::stable_sort(cells.begin(), cells.end(),
                   [&](auto& a, auto& b) { return descending ? a.key > b.key : a.key < b.key; });
  return cells;
}

} // namespace KCommonFunction

std::string CCStringExtend::getStringMd5(std::string_view text) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  EVP_Digest(text.data(), text.size(), digest, &size, EVP_md5(), nullptr);
  std::string result;
  for (unsigned i = 0; i < size; i++)
    for (int half : {digest[i] >> 4, digest[i] & 15}) result += "0123456789ABCDEF"[half];
  return result;
}

std::string CCStringExtend::trimLeftAndRightBlank(std::string_view text) {
  size_t first = text.find_first_not_of(' ');
  // Without this, a text of blanks alone would reach substr() with npos and throw.
  if (first == std::string_view::npos) return {};
  return std::string(text.substr(first, text.find_last_not_of(' ') + 1 - first));
}
