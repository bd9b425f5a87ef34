// Names from archives and servers: a safe one never leaves its folder.
#include "engine/io/files.h"

#include <cstdint>
#include <filesystem>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  std::string name(reinterpret_cast<const char*>(data), size);
  if (!eng::files::safeName(name)) return 0;
  auto path = (std::filesystem::path("/root/folder") / name).lexically_normal().string();
  if (!(path + "/").starts_with("/root/folder/")) __builtin_trap();
  return 0;
}
