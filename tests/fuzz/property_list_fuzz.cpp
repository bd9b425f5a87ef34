// Reads any bytes as a property list; what could be read must survive being written and read again.
#include "engine/io/files.h"

#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  using namespace eng::files;
  auto value = parseList({reinterpret_cast<const char*>(data), size});
  if (!value) return 0;
  auto written = printList(value);
  if (printList(parseList(written)) != written) __builtin_trap();
  return 0;
}
