#pragma once
// Makes objects by the name of their class.
#include "engine/core/object.h"

#include <functional>
#include <string>
#include <string_view>

class Class {
public:
  using Factory = std::function<eng::Ref<eng::Object>()>;
  // The first registration of a name stays.
  static const Class* Register(std::string_view name, Factory factory);
  template <class T> static const Class* Register(std::string_view name) {
    return Register(name, [] { return eng::Ref<eng::Object>(eng::construct<T>()); });
  }
  static const Class* forName(std::string_view name); // none when nobody registered it

  eng::Ref<eng::Object> newInstance() const { return factory_(); } // without init(): its user configures it
  const std::string& getName() const { return name_; }

private:
  Class(std::string_view name, Factory factory) : factory_(std::move(factory)), name_(name) {}

  Factory factory_;
  std::string name_;
};
