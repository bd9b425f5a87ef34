#include "engine/draw/batch.h"
#include "engine/draw/graphics.h"
#include "engine/scene/stage.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstddef>
#include <cstring>

namespace eng {
namespace {

// A plane seen in perspective: x and y as a Transform has them, and how w, the distance, changes with x and y.
struct View {
  Transform flat;
  float wx = 0, wy = 0, w = 1;
  View of(const Transform& inner) const { return of(View{inner, 0, 0, 1}); }
  View of(const View& in) const {
    View out;
    out.flat = {flat.a * in.flat.a + flat.c * in.flat.b + flat.tx * in.wx,
                flat.b * in.flat.a + flat.d * in.flat.b + flat.ty * in.wx,
                flat.a * in.flat.c + flat.c * in.flat.d + flat.tx * in.wy,
                flat.b * in.flat.c + flat.d * in.flat.d + flat.ty * in.wy,
                flat.a * in.flat.tx + flat.c * in.flat.ty + flat.tx * in.w,
                flat.b * in.flat.tx + flat.d * in.flat.ty + flat.ty * in.w};
    out.wx = wx * in.flat.a + wy * in.flat.b + w * in.wx;
    out.wy = wx * in.flat.c + wy * in.flat.d + w * in.wy;
    out.w = wx * in.flat.tx + wy * in.flat.ty + w * in.w;
    return out;
  }
};

// Where a node stands and how it looks, until leave(). Kept small, as every node has one in every frame.
struct Level {
  Transform place; // to the world
  const Node* node = nullptr;
  int clip = 0;      // in State::clips
  uint32_t tint = 0; // colour and opacity in one
  Color color;
  uint8_t opacity = 255;
  bool passes = false; // to its children: colour, opacity or both
  bool tilted = false; // this node or one above: State::views ends with how it is shown
};

uint8_t product(int a, int b) { return uint8_t(a * b / 255); }
Color product(Color a, Color b) { return {product(a.r, b.r), product(a.g, b.g), product(a.b, b.b)}; }

struct Solid { // a point in space, z away from the eye
  float x, y, z;
};

// About an axis through the origin of the picture plane that leans clockwise from upright; the right side moves away.
Solid turned(Solid p, Angle turn, Angle lean) {
  float along = p.x * lean.sin + p.y * lean.cos, across = p.x * lean.cos - p.y * lean.sin;
  float acrossTurned = across * turn.cos - p.z * turn.sin, z = across * turn.sin + p.z * turn.cos;
  return {along * lean.sin + acrossTurned * lean.cos, along * lean.cos - acrossTurned * lean.sin, z};
}

// How the tilts and the orbit of a node show its parent's plane, seen by an eye in front of the node's anchor.
View tiltOf(const Node& node, Vec centre, float eye) {
  Orbit orbit = node.orbitState();
  auto show = [&](Solid p) {
    p = turned(p, Angle(node.tiltX()), Angle(-90)); // about the horizontal, the upper side moves away
    p = turned(p, Angle(node.tiltY()), Angle(0));
    return turned(p, Angle(orbit.turn), Angle(orbit.axis));
  };
  Solid x = show({1, 0, 0}), y = show({0, 1, 0});
  View view;
  view.wx = x.z / eye;
  view.wy = y.z / eye;
  view.flat = {x.x + centre.x * view.wx,
               x.y + centre.y * view.wx,
               y.x + centre.x * view.wy,
               y.y + centre.y * view.wy,
               centre.x,
               centre.y};
  return view.of(Transform{1, 0, 0, 1, -centre.x, -centre.y});
}

PixelBox common(const PixelBox& a, const PixelBox& b) {
  int x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0, std::min(a.x + a.w, b.x + b.w) - x), std::max(0, std::min(a.y + a.h, b.y + b.h) - y)};
}

// Red lies first in memory; colour is multiplied by opacity, as in pictures.
[[gnu::noinline]] uint32_t mixed(Color color, unsigned opacity) {
  auto channel = [=](unsigned c) { return (c * opacity + 128) * 257 >> 16; }; // rounded, as after a division by 255
  return channel(color.r) | channel(color.g) << 8 | channel(color.b) << 16 | opacity << 24;
}
inline uint32_t tintOf(Color color, int opacity) {
  bool plain = (color.r & color.g & color.b) == 255;
  return plain ? unsigned(opacity) * 0x01010101u : mixed(color, unsigned(opacity));
}

} // namespace

struct Painter::State {
  Target target{};
  float eye = 1; // its distance in points
  std::vector<Level> levels{64};
  Level* level = levels.data(); // of the node entered last
  std::vector<View> views;
  std::vector<PixelBox> clips;
  std::vector<Batch> batches;
  std::unique_ptr<Vertex[]> vertices;
  Vertex *next = nullptr, *end = nullptr; // room for the next quad
  const Texture* texture = nullptr;       // of the last batch, as are the next two
  Blend blend;
  int lastClip = 0;
  int calls = 0;
  std::vector<Drawn>* record = nullptr;

  int quads() const { return int((next - vertices.get()) / 4); }

  // Whether a quad of the node entered last would be seen; notes the node when asked to.
  bool seen(Blend blend, int opacity) {
    if (opacity == 0 && (blend.destination == Factor::One || blend.destination == Factor::OneMinusSourceAlpha))
      return false;
    const PixelBox& box = clips[size_t(level->clip)];
    if (box.w == 0 || box.h == 0) return false;
    if (record && level->node && (record->empty() || record->back().node != level->node))
      record->push_back({const_cast<Node*>(level->node), level->node->worldBox(), opacity});
    return true;
  }

  Vertex* add(Texture& with, Blend how, int count) {
    // Light added without alpha is what the normal blend does with clear pixels, so it needs no call of its own.
    if (how == additive) how = {};
    if (&with != texture || how != blend || level->clip != lastClip) [[unlikely]]
      start(with, how);
    if (end - next < count * 4) [[unlikely]]
      grow(count);
    next += count * 4;
    return next - count * 4;
  }

  [[gnu::noinline]] void start(Texture& with, Blend how) {
    texture = &with;
    blend = how;
    lastClip = level->clip;
    batches.push_back({&with, how, clips[size_t(lastClip)], quads(), 0});
  }

  [[gnu::noinline]] void grow(int count) {
    size_t used = size_t(next - vertices.get()), room = std::max<size_t>(1024, 2 * (used + size_t(count) * 4));
    std::unique_ptr<Vertex[]> larger(new Vertex[room]);
    std::copy_n(vertices.get(), used, larger.get());
    vertices = std::move(larger);
    next = vertices.get() + used;
    end = vertices.get() + room;
  }

  [[gnu::noinline]] void deepen() {
    size_t depth = size_t(level - levels.data());
    levels.resize(levels.size() * 2);
    level = &levels[depth];
  }

  // Whether a box of the node entered last hides everything drawn before, as the background of a page does.
  bool covered(Size size) const {
    const Transform& place = level->place;
    if (level->clip != 0 || place.b != 0 || place.c != 0) return false;
    Rect box = place(Rect{0, 0, size.w, size.h});
    constexpr float slack = 0.01f; // of a pixel
    float left = box.x * target.scale + target.origin.x - slack, right = left + box.w * target.scale + 2 * slack;
    float bottom = box.y * target.scale + target.origin.y - slack, top = bottom + box.h * target.scale + 2 * slack;
    const PixelBox& area = target.area;
    return left <= float(area.x) && bottom <= float(area.y) && right >= float(area.x + area.w) &&
           top >= float(area.y + area.h);
  }

  void forget() { // what was gathered so far
    batches.clear();
    texture = nullptr;
    next = vertices.get();
  }

  // The rare cases stand apart, as enter() runs for every node in every frame.
  [[gnu::noinline]] void clip(const Node& node) {
    PixelBox box = common(clips[size_t(level->clip)], pixels(level->place(Rect{0, 0, node.size().w, node.size().h})));
    level->clip = int(clips.size());
    clips.push_back(box);
  }

  [[gnu::noinline]] void tilt(const Node& node, const Level& above) {
    View parent = above.tilted ? views.back() : View{above.place};
    if (node.tilted()) {
      // The eye keeps its distance in the world, whatever the scale of the parent.
      float scale = std::sqrt(std::abs(above.place.a * above.place.d - above.place.b * above.place.c));
      Vec centre = node.toParent()(Vec{node.anchor().x * node.size().w, node.anchor().y * node.size().h});
      parent = parent.of(tiltOf(node, centre, eye / std::max(scale, 1e-3f)));
    }
    views.push_back(parent.of(node.toParent()));
  }

  PixelBox pixels(Rect box) const {
    auto cut = [](float value) { return int(std::floor(std::clamp(value, -1e6f, 1e6f) + 1e-3f)); };
    return {cut(box.x * target.scale + target.origin.x), cut(box.y * target.scale + target.origin.y),
            cut(box.w * target.scale), cut(box.h * target.scale)};
  }
};

Painter::Painter() : state_(std::make_unique<State>()) {}
Painter::~Painter() = default;

void Painter::begin() {
  Size surface = stage().surfaceSize(), window = stage().windowSize();
  Target target{int(surface.w), int(surface.h), stage().viewScale(), stage().viewOrigin(), {}};
  state_->target = target;
  target.area = common(state_->pixels({0, 0, window.w, window.h}), {0, 0, target.w, target.h});
  graphics::clear(target, black, 255);
  begin(target);
}

void Painter::begin(const Target& target) {
  auto& s = *state_;
  s.target = target;
  s.eye = std::max(1.f, stage().windowSize().h);
  s.level = s.levels.data();
  s.clips.assign(1, target.area);
  s.views.clear();
  s.forget();
}

void Painter::end() {
  auto& s = *state_;
  s.calls = 0;
  for (size_t i = 0; i < s.batches.size(); ++i) {
    auto& batch = s.batches[i];
    batch.quads = (i + 1 < s.batches.size() ? s.batches[i + 1].first : s.quads()) - batch.first;
    s.calls += (batch.quads + graphics::quadsPerCall - 1) / graphics::quadsPerCall;
  }
  graphics::draw(s.target, s.vertices.get(), s.quads(), s.batches);
  s.batches.clear(); // lets the textures go
}

void Painter::enter(const Node& node) {
  auto& s = *state_;
  if (s.level + 1 == s.levels.data() + s.levels.size()) s.deepen();
  const Level& above = *s.level;
  Level& level = *++s.level;
  level.node = &node;
  level.place = node.toParent().in(above.place);
  Color color = node.color();
  int opacity = node.opacity();
  if (above.passes && node.inherits()) [[unlikely]] {
    if (above.node->cascadesOpacity()) opacity = product(opacity, above.opacity);
    if (above.node->cascadesColor()) color = product(color, above.color);
  }
  level.color = color;
  level.opacity = uint8_t(opacity);
  level.passes = node.cascadesOpacity() || node.cascadesColor();
  level.tint = tintOf(color, opacity);
  level.clip = above.clip;
  level.tilted = above.tilted || node.tilted();
  if (node.clips()) [[unlikely]]
    s.clip(node);
  if (level.tilted) [[unlikely]]
    s.tilt(node, above);
}

void Painter::leave(const Node&) {
  if (state_->level->tilted) state_->views.pop_back();
  --state_->level;
}

namespace {

// Most of what a frame costs the processor happens here, so it works on four numbers at a time.
using Four = float __attribute__((vector_size(16)));
static_assert(offsetof(Transform, tx) == sizeof(Four) && offsetof(Vertex, color) == sizeof(Four));

template <class To, class From> To load(const From& from) {
  To to;
  std::memcpy(&to, &from, sizeof to);
  return to;
}

struct Wide {
  Four axes;   // a b c d of a Transform
  Four origin; // tx ty tx ty
  explicit Wide(const Transform& t) : axes(load<Four>(t.a)), origin{t.tx, t.ty, t.tx, t.ty} {}
  void moveInto(const Transform& outer) {
    Four x{outer.a, outer.b, outer.a, outer.b}, y{outer.c, outer.d, outer.c, outer.d};
    axes = x * __builtin_shufflevector(axes, axes, 0, 0, 2, 2) + y * __builtin_shufflevector(axes, axes, 1, 1, 3, 3);
    origin = x * __builtin_shufflevector(origin, origin, 0, 0, 0, 0) +
             y * __builtin_shufflevector(origin, origin, 1, 1, 1, 1) + Four{outer.tx, outer.ty, outer.tx, outer.ty};
  }
};

inline void fill(Vertex* out, const Wide& place, const Patch& patch, uint32_t tint) {
  Four sides = place.axes * Four{patch.size.w, patch.size.w, patch.size.h, patch.size.h};
  Four up = __builtin_shufflevector(sides, sides, 2, 3, 2, 3), right = place.origin + sides;
  uint64_t look = uint64_t(std::bit_cast<uint32_t>(1.f)) << 32 | tint; // colour and w
  Four lower = load<Four>(patch.texels[0]), upper = load<Four>(patch.texels[2]);
  auto corner = [&](int i, Four both) {
    std::memcpy(static_cast<void*>(&out[i]), &both, sizeof both);
    std::memcpy(&out[i].color, &look, sizeof look);
  };
  corner(0, __builtin_shufflevector(place.origin, lower, 0, 1, 4, 5));
  corner(1, __builtin_shufflevector(right, lower, 0, 1, 6, 7));
  corner(2, __builtin_shufflevector(place.origin + up, upper, 0, 1, 4, 5));
  corner(3, __builtin_shufflevector(right + up, upper, 0, 1, 6, 7));
}

} // namespace

void Painter::patch(Texture& texture, const Patch& patch, Blend blend) {
  auto& s = *state_;
  if (s.level->tilted) {
    auto& [size, texels] = patch;
    return quad(texture,
                {{0, 0, texels[0].x, texels[0].y},
                 {size.w, 0, texels[1].x, texels[1].y},
                 {0, size.h, texels[2].x, texels[2].y},
                 {size.w, size.h, texels[3].x, texels[3].y}},
                blend);
  }
  if (!s.seen(blend, s.level->opacity)) return;
  uint32_t tint = blend == additive ? s.level->tint & 0x00ffffffu : s.level->tint;
  if (texture.opaque() && tint >> 24 == 255 && blend == Blend() && s.covered(patch.size)) s.forget();
  fill(s.add(texture, blend, 1), Wide(s.level->place), patch, tint);
}

void Painter::lone(Node& node, const Texture& texture, const Patch& patch) {
  auto& s = *state_;
  const Level& above = *s.level;
  bool goesOn = &texture == s.texture && s.blend == Blend() && above.clip == s.lastClip && s.end - s.next >= 4;
  if (!goesOn || above.passes || above.tilted || s.record || node.tilted() || node.clips())
    return node.Node::visit(*this);
  uint32_t tint = tintOf(node.color(), node.opacity());
  if (tint == 0) return;
  Wide place(node.toParent());
  place.moveInto(above.place);
  fill(s.next, place, patch, tint);
  s.next += 4;
}

void Painter::quad(Texture& texture, const Corner (&corners)[4], Blend blend) {
  quad(texture, corners, blend, state_->level->color, state_->level->opacity);
}

void Painter::quad(Texture& texture, const Corner (&corners)[4], Blend blend, Color color, int opacity) {
  auto& s = *state_;
  if (!s.seen(blend, opacity)) return;
  const View view = s.level->tilted ? s.views.back() : View{s.level->place};
  uint32_t tint = tintOf(color, opacity) & (blend == additive ? 0x00ffffffu : 0xffffffffu);
  Vertex* out = s.add(texture, blend, 1);
  for (const Corner& corner : corners) {
    Vec at = view.flat(Vec{corner.x, corner.y});
    *out++ = {at, {corner.u, corner.v}, tint, view.wx * corner.x + view.wy * corner.y + view.w};
  }
}

Vertex* Painter::reserve(Texture& texture, Blend blend, int quads) {
  auto& s = *state_;
  if (quads <= 0 || !s.seen(blend, s.level->opacity)) return nullptr;
  return s.add(texture, blend, quads);
}

// Affine places are kept; for tilted ones the point is taken back into the node and seen from there.
void Painter::finish(Vertex* vertices, int quads) {
  if (!state_->level->tilted) return;
  View view = state_->views.back().of(state_->level->place.inverse());
  for (Vertex* v = vertices; v != vertices + size_t(quads) * 4; ++v) {
    v->w = view.wx * v->at.x + view.wy * v->at.y + view.w;
    v->at = view.flat(v->at);
  }
}

const Transform& Painter::transform() const { return state_->level->place; }
Transform Painter::view() const {
  const Target& target = state_->target;
  return {target.scale, 0, 0, target.scale, target.origin.x, target.origin.y};
}
int Painter::opacity() const { return state_->level->opacity; }
Color Painter::color() const { return state_->level->color; }
int Painter::calls() const { return state_->calls; }

std::vector<Painter::Drawn> Painter::record(Node& node) {
  std::vector<Drawn> drawn;
  Painter painter;
  painter.state_->record = &drawn;
  Size window = stage().windowSize();
  painter.begin({int(window.w), int(window.h), 1, {}, {0, 0, int(window.w), int(window.h)}});
  node.visit(painter);
  return drawn;
}

} // namespace eng
