#include "engine/draw/painter.h"

#include "engine/scene/node.h"

#include <cstring>

namespace eng {
namespace {

// Where a node stands and how it looks, until leave().
struct Level {
  const Node* node = nullptr;
  Transform place; // to the world
  Color color;
  uint8_t opacity = 255;
  bool passesOpacity = false, passesColor = false;
};

uint8_t product(int a, int b) { return uint8_t(a * b / 255); }

} // namespace

struct Painter::State {
  std::vector<Level> levels{Level()};
  std::vector<Drawn>* record = nullptr;
  int calls = 0;
};

Painter::Painter() : state_(std::make_unique<State>()) {}
Painter::~Painter() = default;

void Painter::begin() { state_->levels.resize(1); }
void Painter::end() {}

void Painter::enter(const Node& node) {
  const Level above = state_->levels.back();
  Level level;
  level.node = &node;
  level.place = node.toParent().in(above.place);
  level.color = node.color();
  level.opacity = uint8_t(node.opacity());
  if ((above.passesOpacity || above.passesColor) && node.inherits()) {
    if (above.passesOpacity) level.opacity = product(level.opacity, above.opacity);
    if (above.passesColor)
      level.color = {product(level.color.r, above.color.r), product(level.color.g, above.color.g),
                     product(level.color.b, above.color.b)};
  }
  level.passesOpacity = node.cascadesOpacity();
  level.passesColor = node.cascadesColor();
  state_->levels.push_back(level);
}

void Painter::leave(const Node&) { state_->levels.pop_back(); }

void Painter::quad(Texture& texture, const Corner (&corners)[4], Blend blend) {
  quad(texture, corners, blend, color(), opacity());
}

void Painter::quad(Texture&, const Corner (&)[4], Blend, Color, int opacity) {
  const Level& level = state_->levels.back();
  if (auto* record = state_->record)
    if (level.node && opacity && (record->empty() || record->back().node != level.node))
      record->push_back({const_cast<Node*>(level.node), level.node->worldBox(), opacity});
}

const Transform& Painter::transform() const { return state_->levels.back().place; }
int Painter::opacity() const { return state_->levels.back().opacity; }
Color Painter::color() const { return state_->levels.back().color; }
int Painter::calls() const { return state_->calls; }

std::vector<Painter::Drawn> Painter::record(Node& node) {
  std::vector<Drawn> drawn;
  Painter painter;
  painter.state_->record = &drawn;
  painter.begin();
  node.visit(painter);
  painter.end();
  return drawn;
}

} // namespace eng
