#include "engine/draw/batch.h"
#include "engine/draw/graphics.h"
#include "engine/scene/stage.h"

#include <algorithm>
#include <cmath>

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

// Red lies first in memory; colour is multiplied by opacity, as in pictures.
uint32_t tintOf(Color color, int opacity) {
  unsigned a = unsigned(opacity);
  if (color == white) return a * 0x01010101u;
  auto channel = [a](unsigned c) { return (c * a + 127) / 255; };
  return channel(color.r) | channel(color.g) << 8 | channel(color.b) << 16 | a << 24;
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
  int lastClip = 0; // of the last batch
  std::unique_ptr<Vertex[]> vertices;
  int quads = 0, room = 0;
  int calls = 0;
  std::vector<Drawn>* record = nullptr;

  // Whether a quad of the node entered last would be seen; notes the node when asked to.
  bool seen(Blend blend, int opacity) {
    if (opacity == 0 && (blend.destination == Factor::One || blend.destination == Factor::OneMinusSourceAlpha)) return false;
    if (clips[size_t(level->clip)].w == 0 || clips[size_t(level->clip)].h == 0) return false;
    if (record && level->node && (record->empty() || record->back().node != level->node))
      record->push_back({const_cast<Node*>(level->node), level->node->worldBox(), opacity});
    return true;
  }

  Vertex* add(Texture& texture, Blend blend, int count) {
    // Light added without alpha is what the normal blend does with clear pixels, so it needs no call of its own.
    if (blend == additive) blend = {};
    if (batches.empty() || batches.back().texture != &texture || batches.back().blend != blend || lastClip != level->clip) {
      lastClip = level->clip;
      batches.push_back({&texture, blend, clips[size_t(lastClip)], quads, 0});
    }
    batches.back().quads += count;
    if (quads + count > room) grow(quads + count);
    Vertex* added = &vertices[size_t(quads) * 4];
    quads += count;
    return added;
  }

  void deepen() {
    size_t depth = size_t(level - levels.data());
    levels.resize(levels.size() * 2);
    level = &levels[depth];
  }

  void grow(int needed) {
    room = std::max({256, room * 2, needed});
    std::unique_ptr<Vertex[]> larger(new Vertex[size_t(room) * 4]);
    std::copy_n(vertices.get(), size_t(quads) * 4, larger.get());
    vertices = std::move(larger);
  }

  // How a node is seen, when it or one above is tilted.
  View shown(const Node& node, const Level& above) const {
    View parent = above.tilted ? views.back() : View{above.place};
    if (node.tilted()) {
      // The eye keeps its distance in the world, whatever the scale of the parent.
      float scale = std::sqrt(std::abs(above.place.a * above.place.d - above.place.b * above.place.c));
      Vec centre = node.toParent()(Vec{node.anchor().x * node.size().w, node.anchor().y * node.size().h});
      parent = parent.of(tiltOf(node, centre, eye / std::max(scale, 1e-3f)));
    }
    return parent.of(node.toParent());
  }

  PixelBox pixels(Rect box) const {
    auto cut = [](float value) { return int(std::floor(std::clamp(value, -1e6f, 1e6f) + 1e-3f)); };
    return {cut(box.x * target.scale + target.origin.x), cut(box.y * target.scale + target.origin.y),
            cut(box.w * target.scale), cut(box.h * target.scale)};
  }
};

namespace {

PixelBox common(const PixelBox& a, const PixelBox& b) {
  int x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0, std::min(a.x + a.w, b.x + b.w) - x), std::max(0, std::min(a.y + a.h, b.y + b.h) - y)};
}

} // namespace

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
  s.batches.clear();
  s.quads = 0;
}

void Painter::end() {
  auto& s = *state_;
  graphics::draw(s.target, s.vertices.get(), s.quads, s.batches);
  s.calls = 0;
  for (auto& batch : s.batches) s.calls += (batch.quads + graphics::quadsPerCall - 1) / graphics::quadsPerCall;
  s.batches.clear(); // lets the textures go
}

void Painter::enter(const Node& node) {
  auto& s = *state_;
  if (s.level + 1 == s.levels.data() + s.levels.size()) s.deepen();
  const Level& above = *s.level;
  Level& level = *++s.level;
  level.node = &node;
  level.place = node.toParent().in(above.place);
  level.color = node.color();
  level.opacity = uint8_t(node.opacity());
  if (above.passes && node.inherits()) {
    if (above.node->cascadesOpacity()) level.opacity = product(level.opacity, above.opacity);
    if (above.node->cascadesColor()) level.color = product(level.color, above.color);
  }
  level.passes = node.cascadesOpacity() || node.cascadesColor();
  level.tint = tintOf(level.color, level.opacity);
  level.clip = above.clip;
  if (node.clips()) {
    level.clip = int(s.clips.size());
    s.clips.push_back(common(s.clips[size_t(above.clip)], s.pixels(level.place(Rect{0, 0, node.size().w, node.size().h}))));
  }
  level.tilted = above.tilted || node.tilted();
  if (level.tilted) s.views.push_back(s.shown(node, above));
}

void Painter::leave(const Node&) {
  if (state_->level->tilted) state_->views.pop_back();
  --state_->level;
}

void Painter::patch(Texture& texture, const Patch& patch, Blend blend) {
  auto& s = *state_;
  const Level& level = *s.level;
  if (level.tilted)
    return quad(texture,
                {{patch.left, patch.bottom, patch.u, patch.vTo}, {patch.right, patch.bottom, patch.uTo, patch.vTo},
                 {patch.left, patch.top, patch.u, patch.v}, {patch.right, patch.top, patch.uTo, patch.v}},
                blend);
  if (!s.seen(blend, level.opacity)) return;
  uint32_t tint = blend == additive ? level.tint & 0x00ffffffu : level.tint;
  Vertex* out = s.add(texture, blend, 1);
  const Transform& t = level.place;
  Vec at = t(Vec{patch.left, patch.bottom});
  float w = patch.right - patch.left, h = patch.top - patch.bottom;
  Vec right{t.a * w, t.b * w}, up{t.c * h, t.d * h};
  out[0] = {at.x, at.y, 1, patch.u, patch.vTo, tint};
  out[1] = {at.x + right.x, at.y + right.y, 1, patch.uTo, patch.vTo, tint};
  out[2] = {at.x + up.x, at.y + up.y, 1, patch.u, patch.v, tint};
  out[3] = {at.x + right.x + up.x, at.y + right.y + up.y, 1, patch.uTo, patch.v, tint};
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
    *out++ = {at.x, at.y, view.wx * corner.x + view.wy * corner.y + view.w, corner.u, corner.v, tint};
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
    Vec at = view.flat(Vec{v->x, v->y});
    v->w = view.wx * v->x + view.wy * v->y + view.w;
    v->x = at.x;
    v->y = at.y;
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
