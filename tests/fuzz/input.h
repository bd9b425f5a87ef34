#pragma once
// Stands the fuzzer's bytes in for a file that the engine reads.
#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "engine/io/files.h"

#include <cstdint>
#include <string>

inline std::string& fuzzedFile(std::string_view name) {
  static std::string bytes;
  static const bool ready = [&] {
    eng::files::setWritable("/tmp");
    eng::files::write(std::string(name), "some");
    eng::files::onRead({{}, [&](std::string_view, std::string) { return bytes; }});
    eng::setLog([](auto, int, auto) {});
    return true;
  }();
  (void)ready;
  return bytes;
}
