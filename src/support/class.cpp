#include "support/class.h"

#include <map>

static auto& classMap() { // ready for registrations before main()
  static std::map<std::string, Class, std::less<>> map;
  return map;
}

const Class* Class::Register(std::string_view name, Factory factory) {
  return &classMap().try_emplace(std::string(name), Class(name, std::move(factory))).first->second;
}

const Class* Class::forName(std::string_view name) {
  auto found = classMap().find(name);
  return found == classMap().end() ? nullptr : &found->second;
}
