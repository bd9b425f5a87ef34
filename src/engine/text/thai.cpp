#include "engine/text/thai.h"

#include "engine/core/text.h"
#include "engine/io/files.h"

#include <string>
#include <thai/thbrk.h>

namespace eng {

// Read when a text first needs it, and kept. Without it, Thai is broken like other writing.
static ThBrk* dictionary() {
  static ThBrk* words = nullptr;
  if (!words)
    if (const auto file = files::find("fonts/thai-words.tri"); !file.empty()) words = th_brk_new(file.c_str());
  return words;
}

std::vector<size_t> thaiWords(std::string_view text) {
  constexpr char32_t first = 0x0E01, last = 0x0E5B;
  std::vector<size_t> result, bytes; // of the letters of one run
  std::string run;                   // in the encoding that the dictionary knows
  const auto finish = [&] {
    if (run.size() > 1 && dictionary()) {
      std::vector<int> breaks(run.size());
      const int count = th_brk_find_breaks(dictionary(), reinterpret_cast<const thchar_t*>(run.c_str()), breaks.data(),
                                           breaks.size());
      for (int i = 0; i < count; i++)
        if (breaks[i] > 0 && size_t(breaks[i]) < bytes.size()) result.push_back(bytes[breaks[i]]);
    }
    run.clear();
    bytes.clear();
  };
  for (auto rest = text; !rest.empty();) {
    const size_t at = text.size() - rest.size();
    const char32_t character = nextChar(rest);
    if (character < first || character > last) {
      finish();
      continue;
    }
    run += char(0xA1 + (character - first));
    bytes.push_back(at);
  }
  finish();
  return result;
}

} // namespace eng
