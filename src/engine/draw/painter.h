#pragma once
// Turns nodes into triangles: neighbours in drawing order that share texture, blend and clip go out in one call.
#include "engine/core/geometry.h"
#include "engine/core/object.h"
#include "engine/draw/texture.h"

#include <memory>
#include <vector>

namespace eng {

class Node;

enum class Factor : uint8_t {
  Zero,
  One,
  SourceAlpha,
  OneMinusSourceAlpha,
  DestinationAlpha,
  OneMinusDestinationAlpha,
  SourceColor,
  OneMinusSourceColor,
  DestinationColor,
  OneMinusDestinationColor
};
struct Blend {
  Factor source = Factor::SourceAlpha, destination = Factor::OneMinusSourceAlpha;
  friend bool operator==(Blend, Blend) = default;
};
inline constexpr Blend additive{Factor::SourceAlpha, Factor::One};

struct Corner { // of a quad, in the node's own space
  float x, y;
  float u, v; // in the texture, 0 to 1, v down from the highest row
};

struct Patch { // a box from the node's lower left, and what its corners show of the texture
  Size size;
  Vec texels[4]; // lower left, lower right, upper left, upper right
};

struct Vertex;

class Painter {
public:
  Painter();
  ~Painter();
  struct Target;
  void begin();                     // a frame of the stage, on a cleared surface
  void begin(const Target& target); // anything else
  void end();                       // sends all to the graphics driver

  // Node::visit stands between these: place, look and clip of the node count for what is drawn until leave().
  void enter(const Node& node);
  void leave(const Node& node);

  // Draws in the space of the node entered last, with its colour and opacity as shown.
  void patch(Texture& texture, const Patch& patch, Blend blend);
  // The visit of a node without children that only draws this patch: one step when it goes on where its neighbour
  // ended.
  void lone(Node& node, const Texture& texture, const Patch& patch);
  // Corners: lower left, lower right, upper left, upper right.
  void quad(Texture& texture, const Corner (&corners)[4], Blend blend);
  void quad(Texture& texture, const Corner (&corners)[4], Blend blend, Color color, int opacity);

  // Room for many quads at once, whose corners the caller then sets in the world, colour multiplied by opacity; none
  // when they would not be seen. finish() brings them into perspective where a tilt asks for it.
  Vertex* reserve(Texture& texture, Blend blend, int quads);
  void finish(Vertex* vertices, int quads);

  const Transform& transform() const; // of the node entered last, to the world
  Transform view() const;             // of the world, to the pixels that are drawn on
  int opacity() const;                // as shown, cascades included
  Color color() const;
  int calls() const; // drawing calls of the last frame

  // What a visit of this node would draw, in order.
  struct Drawn {
    Node* node;
    Rect box; // in the world
    int opacity;
  };
  static std::vector<Drawn> record(Node& node);

private:
  struct State;
  std::unique_ptr<State> state_;
};

} // namespace eng
