/*
 * Makes labels that shrink, shorten or wrap their text to fit a room. heroName() and emptyNote()
 * prepare the text and leave the rest to fitted(), which measures ever smaller sizes before it
 * makes the label.
 */
#include "ui/labels.h"

#include "data/texts.h"
#include "support/layout.h"

#include <algorithm>
#include <cctype>

std::string told(std::string_view text) {
  // The casts keep bytes above 127 from turning negative, for which isupper() and isdigit() are
  // undefined.
  const bool key = text.size() == 5 && std::isupper(uint8_t(text[0])) && text[1] == '-' &&
                   std::isdigit(uint8_t(text[2])) && std::isdigit(uint8_t(text[3])) && std::isdigit(uint8_t(text[4]));
  return key ? words(text) : std::string(text);
}

// Words of letters stay whole; Chinese breaks anywhere.
static bool wordsFit(std::string_view text, const std::string& font, float fontSize, float width) {
  while (!text.empty()) {
    const auto word = text.substr(0, text.find_first_of(" \n"));
    const bool letters = std::all_of(word.begin(), word.end(), [](uint8_t byte) { return byte < 128; });
    if (letters && eng::measure(word, font, fontSize).w > width) return false;
    text.remove_prefix(std::min(word.size() + 1, text.size()));
  }
  return true;
}

// Each step takes a sixteenth off the current size, and the last size is used even if the text
// does not fit: from 12 the loop ends at about 5.9.
eng::Ref<eng::Label> fitted(std::string_view text, float fontSize, eng::Size room, eng::Style style) {
  const float smallest = fontSize / 2;
  for (; fontSize > smallest; fontSize -= fontSize / 16) {
    const auto size = eng::measure(text, style.font, fontSize, style.box.w);
    if (size.w <= room.w && size.h <= room.h && (!style.box.w || wordsFit(text, style.font, fontSize, style.box.w)))
      break;
  }
  return eng::text(text, fontSize, std::move(style));
}

// "Archmage Caelon" is Caelon, and "Kargath the Red" Kargath.
eng::Ref<eng::Label> heroName(std::string_view name, float fontSize, float room) {
  if (eng::measure(name, eng::Style().font, fontSize * .8f).w > room) {
    const size_t byname = name.find(" the "), last = name.rfind(' ');
    // A name without a space stays whole, as npos + 1 is 0.
    name = byname != name.npos ? name.substr(0, byname) : name.substr(last + 1);
  }
  return fitted(name, fontSize, {room, fontSize * 2});
}

eng::Ref<eng::Label> emptyNote(std::string_view keyOrText, float width) {
  const eng::Size room{width - D(30), D(60)};
  return fitted(told(keyOrText), D(12), room, {.box = {room.w, 0}, .color = {200, 185, 160}});
}
