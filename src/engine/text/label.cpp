#include "engine/text/label.h"

#include "engine/text/glyphs.h"
#include "engine/text/layout.h"

#include <algorithm>
#include <cmath>

namespace eng {
namespace {

constexpr float largest = 200; // pixels; larger texts are drawn from glyphs of this size

// The glyphs of a layout at so many pixels per point, each on its place in pixels from the lower left.
template <class F> void eachGlyph(const Layout& layout, float fontSize, float scale, F function) {
  float pixels = fontSize * scale;
  if (!(pixels >= 1)) return; // nobody could see it
  float drawn = std::min(largest, std::round(pixels * 8) / 8);
  float enlarged = pixels > largest ? pixels / largest : 1;
  for (auto& glyph : layout.glyphs) {
    if (!glyph.face) continue;
    // Whole pixels in height keep the strokes sharp, quarters in width keep the distances even.
    int quarters = int(std::lround(glyph.pen.x * scale * 4));
    Vec pen{std::floor(float(quarters) / 4), std::round(glyph.pen.y * scale)};
    function(glyph, drawn, quarters & 3, pen, enlarged);
  }
}

} // namespace

Label::Label(std::string_view text, float fontSize, Style style)
    : text_(text), fontSize_(fontSize), style_(std::move(style)) {
  Node::setColor(style_.color);
  Label::layOutAnew();
}

void Label::setText(std::string_view text) {
  if (text == text_) return;
  text_ = text;
  layOutAnew();
}

void Label::setFontSize(float size) {
  if (size == fontSize_) return;
  fontSize_ = size;
  layOutAnew();
}

void Label::setStyle(Style style) {
  setColor(style.color);
  style_.color = style.color;
  if (style == style_) return;
  style_ = std::move(style);
  layOutAnew();
}

Style Label::style() const {
  Style style = style_;
  style.color = color();
  return style;
}

void Label::layOutAnew() {
  layout_ = std::make_shared<Layout>(layOut(shown(), fontSize_, style_));
  strokesScale_ = 0;
  texture_ = nullptr;
  auto frame = make<Frame>(); // its size alone: the label draws itself
  frame->full = layout_->size;
  setFrame(std::move(frame));
}

void Label::cutStrokes(float scale) {
  strokesScale_ = scale;
  strokes_.clear();
  eachGlyph(*layout_, fontSize_, scale,
            [&](const Layout::Glyph& glyph, float pixels, int shift, Vec pen, float enlarged) {
              auto picture = glyphPicture(*glyph.face, glyph.number, pixels, shift);
              if (!picture.sheet) return;
              const Rect& area = picture.area;
              Size sheet = picture.sheet->size();
              Vec corner = (pen + picture.corner * enlarged) / scale;
              strokes_.push_back({picture.sheet,
                                  {area.x / sheet.w, area.y / sheet.h, area.w / sheet.w, area.h / sheet.h},
                                  {corner.x, corner.y, area.w * enlarged / scale, area.h * enlarged / scale}});
            });
}

void Label::draw(Painter& painter) {
  if (layout_->glyphs.empty()) return;
  Transform view = painter.view(), place = painter.transform().in(view);
  float scale = std::max(std::hypot(place.a, place.b), std::hypot(place.c, place.d));
  if (!(scale > 0)) return;
  // Glyphs are cut for the size that they are shown in, but not again for each frame of a growing or shrinking node.
  bool settled = scale == seenScale_;
  seenScale_ = scale;
  if (scale > 2 * strokesScale_ || (settled && scale != strokesScale_))
    cutStrokes(settled ? scale : std::max(scale, view.a));

  Size full = layout_->size;
  Rect shown{part().x, full.h - part().y - part().h, part().w, part().h}; // from the lower left
  bool whole = shown == Rect{0, 0, full.w, full.h};
  Vec origin{-shown.x, -shown.y};
  bool upright = place.a > 0 && place.d > 0 && place.b == 0 && place.c == 0;
  if (upright && scale == strokesScale_) { // onto whole pixels, where the glyphs are sharp
    Vec at = place(origin);
    origin += Vec{std::round(at.x) - at.x, std::round(at.y) - at.y} / scale;
  }
  Color color = ink(painter);
  int opacity = painter.opacity();
  for (auto& stroke : strokes_) {
    Rect box{stroke.box.x + origin.x, stroke.box.y + origin.y, stroke.box.w, stroke.box.h};
    Rect seen = whole ? box : box.cut({0, 0, shown.w, shown.h});
    if (!(seen.w > 0) || !(seen.h > 0)) continue;
    const Rect& texels = stroke.texels;
    auto corner = [&](float x, float y) {
      float u = texels.x + (x - box.x) / box.w * texels.w, v = texels.y + (box.y + box.h - y) / box.h * texels.h;
      return Corner{flippedX() ? shown.w - x : x, flippedY() ? shown.h - y : y, u, v};
    };
    const float share = softEdges_ ? seen.w / box.w : 1;
    painter.quad(*stroke.sheet,
                 {corner(seen.x, seen.y), corner(seen.x + seen.w, seen.y), corner(seen.x, seen.y + seen.h),
                  corner(seen.x + seen.w, seen.y + seen.h)},
                 blend(), color, int(float(opacity) * share * share));
  }
}

Ref<Texture> Label::texture() const {
  if (texture_ || !(layout_->size.w >= 1) || !(layout_->size.h >= 1)) return texture_;
  Pixels image{int(std::ceil(layout_->size.w)), int(std::ceil(layout_->size.h)), {}};
  image.bytes.resize(size_t(image.w) * image.h * 4);
  eachGlyph(*layout_, fontSize_, 1, [&](const Layout::Glyph& glyph, float pixels, int shift, Vec pen, float) {
    auto coverage = faces::draw(*glyph.face, glyph.number, pixels, shift);
    for (int i = 0; i < coverage.w * coverage.h; i++) {
      // The outermost pixels stay empty, so that a part that reaches beyond the edge repeats nothing.
      int x = int(pen.x) + coverage.left + i % coverage.w, y = image.h - int(pen.y) - coverage.top + i / coverage.w;
      if (x < 1 || y < 1 || x >= image.w - 1 || y >= image.h - 1) continue;
      uint8_t* pixel = &image.bytes[(size_t(y) * image.w + x) * 4];
      std::fill_n(pixel, 4, std::max(*pixel, coverage.bytes[i]));
    }
  });
  return texture_ = Texture::fromPixels(std::move(image));
}

Ref<Label> text(std::string_view text, float fontSize, Style style) {
  return make<Label>(text, fontSize, std::move(style));
}

} // namespace eng
