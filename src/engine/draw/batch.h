#pragma once
// What a painter gathers and the graphics context then draws.
#include "engine/draw/painter.h"

namespace eng {

struct Vertex {
  Vec at; // in the world, times w
  Vec texel;
  uint32_t color; // premultiplied
  float w = 1;    // grows with the distance of tilted pictures
};

struct PixelBox {
  int x, y, w, h; // from the lower left
  friend bool operator==(const PixelBox&, const PixelBox&) = default;
};

struct Batch { // neighbours that go out in one call
  Ref<Texture> texture;
  Blend blend;
  PixelBox clip;
  int first, quads;
};

struct Painter::Target { // where the world stands in the surface or canvas
  int w, h;              // pixels
  float scale;           // pixels a point
  Vec origin;            // pixels from the lower left
  PixelBox area;         // nothing is drawn outside
};

Ref<Texture> blank(Size points, float pixelsPerPoint); // what a canvas draws into

namespace graphics {
void clear(const Painter::Target& target, Color color, int alpha);
void draw(const Painter::Target& target, const Vertex* vertices, int quads, const std::vector<Batch>& batches);
inline constexpr int quadsPerCall = 1 << 14; // as 16-bit indices allow
} // namespace graphics

} // namespace eng
