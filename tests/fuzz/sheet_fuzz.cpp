// Loads any bytes as a sheet over a small picture, and draws each frame whole and in part.
#include "engine/draw/sprite.h"
#include "input.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  using namespace eng;
  static const auto picture = Texture::blank({16, 8});
  fuzzedFile("/tmp/fuzzed.sheet").assign(reinterpret_cast<const char*>(data), size);
  Texture::keep("picture", picture);
  Sheet sheet("/tmp/fuzzed.sheet", "picture");
  // Parsed a second time here, only to learn the names of the frames.
  auto list = files::parseList({reinterpret_cast<const char*>(data), size});
  Dict* frames = list.dict() ? list.dict()->get("frames").dict() : nullptr;
  for (int i = 0; frames && i < frames->count(); ++i) {
    auto frame = findFrame(frames->keyAt(i).text());
    if (!frame) continue;
    Rect area = frame->area;
    // The picture is 16 by 8, so a frame at x 10 may be at most 6 wide; an empty area may lie
    // anywhere.
    bool inside = area.x >= 0 && area.y >= 0 && area.x + area.w <= 16 && area.y + area.h <= 8;
    if (!inside && area.w != 0 && area.h != 0) __builtin_trap();
    auto sprite = make<Sprite>(frame);
    Painter::record(*sprite);
    // Shifted by one but of full size, so the part reaches past the frame's edges.
    sprite->setPart({-1, 1, frame->full.w, frame->full.h});
    Painter::record(*sprite);
    Painter::record(*make<Slice>(frame));
  }
  return 0;
}
