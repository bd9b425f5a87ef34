#include "engine/draw/canvas.h"

#include "engine/core/clock.h"
#include "engine/draw/batch.h"
#include "engine/draw/graphics.h"
#include "engine/io/files.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <cmath>

namespace eng {
namespace {

Painter::Target targetOf(const Texture& texture) {
  int w = int(texture.size().w), h = int(texture.size().h);
  return {w, h, 1, {}, {0, 0, w, h}};
}

} // namespace

Canvas::Canvas(Size size) {
  setAnchor({0.5f, 0.5f});
  setTintable(true);
  auto whole = [](float side) { return std::clamp(std::floor(side), 1.f, 4096.f); };
  frame_ = frameOf(Texture::blank({whole(size.w), whole(size.h)}));
  frame_->lowestFirst = true;
  Node::setSize(frame_->full);
}

Canvas::~Canvas() {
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
  withTarget([&] { graphics::clear(targetOf(*frame_->texture), color, alpha); });
}

void Canvas::begin() {}

// Each node is drawn at once, as the same one may come again with another text, place or blend.
void Canvas::draw(Node* node) {
  if (!node) return;
  painter_.begin(targetOf(*frame_->texture));
  node->visit(painter_);
  if (!withTarget([&] { painter_.end(); })) painter_.end();
}

void Canvas::end() {}

Ref<Sprite> Canvas::picture() { return make<Sprite>(frame_); }
Ref<Texture> Canvas::texture() { return frame_->texture; }

Pixels Canvas::image(bool flipped) {
  Pixels pixels{int(frame_->full.w), int(frame_->full.h), {}};
  size_t row = size_t(pixels.w) * 4;
  pixels.bytes.resize(row * size_t(pixels.h));
  withTarget([&] { glReadPixels(0, 0, pixels.w, pixels.h, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data()); });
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
