#include "ui/labels.h"

#include "data/texts.h"

#include <cctype>

std::string told(std::string_view text) {
  const bool key = text.size() == 5 && std::isupper(uint8_t(text[0])) && text[1] == '-' && std::isdigit(uint8_t(text[2])) &&
                   std::isdigit(uint8_t(text[3])) && std::isdigit(uint8_t(text[4]));
  return key ? words(text) : std::string(text);
}

eng::Ref<eng::Label> fitted(std::string_view text, float fontSize, eng::Size room, eng::Style style) {
  const float smallest = fontSize / 2;
  for (; fontSize > smallest; fontSize -= fontSize / 16) {
    const auto size = eng::measure(text, style.font, fontSize, style.box.w);
    if (size.w <= room.w && size.h <= room.h) break;
  }
  return eng::text(text, fontSize, std::move(style));
}
