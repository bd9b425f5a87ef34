// Loads any bytes as a particle file and lets the system run for some frames.
#include "engine/draw/particles.h"
#include "engine/scene/stage.h"
#include "input.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  using namespace eng;
  static const auto picture = Texture::blank({16, 8});
  fuzzedFile("/tmp/fuzzed.particles").assign(reinterpret_cast<const char*>(data), size);
  Texture::keep("picture", picture);
  Particles::forgetFiles();
  auto system = particles("/tmp/fuzzed.particles");
  if (!system) return 0;
  auto holder = make<Node>();
  holder->add(system);
  holder->runAlone(true);
  for (int i = 0; i < 4; ++i) {
    Particles::advanceAll(0.1f);
    Painter::record(*holder);
  }
  holder->runAlone(false);
  if (system->living() < 0 || system->living() > 10000) __builtin_trap();
  return 0;
}
