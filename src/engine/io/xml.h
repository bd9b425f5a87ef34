#pragma once
// Reads XML as events; lenient about the document type, which some of our files carry as an empty element.
#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace eng::xml {

struct Events {
  std::function<void(std::string_view name, const std::map<std::string, std::string>& attributes)> start;
  std::function<void(std::string_view name)> end;
  std::function<void(std::string_view piece)> text; // in pieces, UTF-8
};
bool read(std::string_view bytes, const Events& events); // false when broken
std::string escaped(std::string_view text);              // for between tags; what XML cannot carry is left out

} // namespace eng::xml
