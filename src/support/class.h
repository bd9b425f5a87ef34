#pragma once
// Makes objects by the name of their class.
#include "engine/core/object.h"

#include <string>
#include <string_view>

class Class {
public:
  // The first registration of a name stays.
  template <class T> static const Class* Register(std::string_view name) {
    return add(name, [] { return eng::Ref<eng::Object>(eng::construct<T>()); });
  }
  static const Class* forName(std::string_view name); // none when nobody registered it

  eng::Ref<eng::Object> newInstance() const { return factory_(); } // without init(): its user configures it
  const std::string& getName() const { return name_; }

private:
  using Factory = eng::Ref<eng::Object> (*)();
  Class(std::string_view name, Factory factory) : factory_(factory), name_(name) {}
  static const Class* add(std::string_view name, Factory factory);

  Factory factory_;
  std::string name_;
};
