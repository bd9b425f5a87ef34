// Decodes any bytes as a picture, which must be as large as its head says.
#include "engine/draw/texture.h"

#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  std::string_view bytes(reinterpret_cast<const char*>(data), size);
  auto pixels = eng::decodePicture(bytes);
  if (pixels && eng::pictureSize(bytes) != eng::Size{float(pixels.w), float(pixels.h)}) __builtin_trap();
  return 0;
}
