#pragma once
// The operator's web pages: the local server has them while there is one.
#include "engine/app/app.h"

#include <string>

inline std::string operatorPage(const std::string& address) {
  const std::string local = eng::platform().publicAddressHost();
  for (std::string_view host : {"http://herocards.example/", "https://herocards.example/"})
    if (!local.empty() && address.starts_with(host))
      return local + (address.size() == host.size() ? "home" : address.substr(host.size()));
  return address;
}
