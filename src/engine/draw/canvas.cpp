/*
 * Draws nodes into a texture through a framebuffer, to be shown, read back or saved afterwards. A
 * draw gathers the quads of a node in painter_ and sends them off at once, while withTarget() has
 * the framebuffer bound. Clearing, drawing and reading share target(), so they agree on size and
 * scale. The framebuffer is made at its first use and again after a change of graphics context.
 */
#include "engine/draw/canvas.h"

#include "engine/core/clock.h"
#include "engine/draw/batch.h"
#include "engine/draw/graphics.h"
#include "engine/io/files.h"
#include "engine/scene/stage.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cmath>

namespace eng {

Canvas::Canvas(Size size) {
  setAnchor({0.5f, 0.5f});
  setTintable(true);
  static constexpr float most = 4096; // pixels
  auto whole = [](float side) { return std::clamp(std::floor(side), 1.f, most); };
  size = Size{whole(size.w), whole(size.h)};
  // The resolution gives way where the surface scale would pass 4096 pixels a side: 2048 by 1000
  // points at a view scale of 3 get 4096 / 2048 = 2 pixels a point.
  detail_ = std::min(stage().viewScale(), most / std::max(size.w, size.h));
  frame_ = frameOf(blank(size, detail_));
  frame_->lowestFirst = true;
  Node::setSize(frame_->full);
}

Painter::Target Canvas::target() const {
  const int w = std::max(1, int(std::lround(frame_->full.w * detail_))),
            h = std::max(1, int(std::lround(frame_->full.h * detail_)));
  return {w, h, detail_, {}, {0, 0, w, h}};
}

Canvas::~Canvas() {
  // In a newer context the same name may belong to something else, so only a framebuffer of the
  // current generation is deleted.
  if (framebuffer_ && graphics::ready() && generation_ == graphics::generation())
    glDeleteFramebuffers(1, &framebuffer_);
}

// Whatever else is being drawn at the moment goes on undisturbed afterwards.
template <class F> bool Canvas::withTarget(F function) {
  if (!graphics::ready()) return false;
  GLint before = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
  if (!framebuffer_ || generation_ != graphics::generation()) {
    unsigned name = frame_->texture->bind();
    glGenFramebuffers(1, &framebuffer_);
    generation_ = graphics::generation();
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
  function();
  glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
  return true;
}

void Canvas::begin(Color color, int alpha) {
  withTarget([&] { graphics::clear(target(), color, alpha); });
}

void Canvas::begin() {}

// Each node is drawn at once, as the same one may come again with another text, place or blend.
void Canvas::draw(Node* node) {
  if (!node) return;
  painter_.begin(target());
  node->visit(painter_);
  // Without graphics end() must still run, as it empties the batches and so lets go of their
  // textures.
  if (!withTarget([&] { painter_.end(); })) painter_.end();
}

// Nothing is left to send, since draw() has finished each node by itself.
void Canvas::end() {}

Ref<Sprite> Canvas::picture() { return make<Sprite>(frame_); }
Ref<Texture> Canvas::texture() { return frame_->texture; }

Pixels Canvas::image(bool flipped) {
  const auto [w, h, scale, origin, area] = target();
  Pixels pixels{w, h, {}};
  size_t row = size_t(pixels.w) * 4;
  pixels.bytes.resize(row * size_t(pixels.h));
  withTarget([&] { glReadPixels(0, 0, pixels.w, pixels.h, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data()); });
  // OpenGL delivers the lowest row first, so an upright picture needs its rows exchanged: of 5
  // rows, 0 swaps with 4 and 1 with 3, while 2 stays.
  if (!flipped)
    for (int y = 0; y < pixels.h / 2; ++y) {
      auto upper = pixels.bytes.begin() + ptrdiff_t(y * row),
           lower = pixels.bytes.begin() + ptrdiff_t((pixels.h - 1 - y) * row);
      std::swap_ranges(upper, upper + ptrdiff_t(row), lower);
    }
  return pixels;
}

bool Canvas::save(std::string_view path) {
  size_t dot = path.rfind('.');
  auto bytes = encodePicture(image(), dot == std::string_view::npos ? std::string_view() : path.substr(dot));
  return !bytes.empty() && files::write(path, bytes);
}

void Canvas::draw(Painter& painter) {
  paint(painter, *frame_, {0, 0, frame_->full.w, frame_->full.h}, {0, 0, frame_->full.w, frame_->full.h}, blend_);
}

Ref<Canvas> snapshot(Node* node, Size size, Color clear, int alpha) {
  auto canvas = make<Canvas>(size);
  canvas->begin(clear, alpha);
  canvas->draw(node);
  canvas->end();
  return canvas;
}

} // namespace eng
