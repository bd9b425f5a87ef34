/*
 * Shows pictures as textured boxes. What is set on a sprite is only stored, and changed marks the
 * cached patch as stale; the next draw rebuilds it in refresh, then sends either that one patch or
 * the general way through paint, which also handles trimmed edges, turned frames and the nine
 * pieces of a slice. A sprite that refresh finds plain may skip draw on later visits until changed
 * is called again. Picture coordinates run down from the upper left while boxes in a node run up
 * from the lower left, so heights are turned over on the way.
 */
#include "engine/draw/sprite.h"

#include "engine/core/clock.h"
#include "engine/io/files.h"

#include <algorithm>

namespace eng {
namespace {

struct Span { // along one side of a picture: from and to in the picture, texel and texelTo in what is stored of it
  float from, to, texel, texelTo;
};

// Cuts a stretch of the picture into what is stored and, beyond the picture's edges, what repeats the outermost texels.
int split(float from, float length, float stored, float storedLength, float full, Span (&spans)[3]) {
  // With from -2, length 14 and texels 0 to 10 stored of a full 10, the spans are -2 to 0 on texel
  // 0.5, 0 to 10 on 0 to 10, and 10 to 12 on 9.5.
  float to = from + length, end = stored + storedLength;
  if (from >= stored && to <= end) {
    spans[0] = {from, to, from - stored, to - stored};
    return 1;
  }
  int count = 0;
  auto add = [&](float a, float b, float texel, float texelTo) {
    if (b > a) spans[count++] = {a, b, texel, texelTo};
  };
  // Half a texel in is the middle of the outermost one, so smoothing blends in no neighbour from
  // the sheet. A trimmed side, with stored above 0, adds nothing: what was cut off stays undrawn.
  if (stored <= 0) add(from, std::min(to, stored), 0.5f, 0.5f);
  float a = std::max(from, stored), b = std::min(to, end);
  add(a, b, a - stored, b - stored);
  if (end >= full) add(std::max(from, end), to, storedLength - 0.5f, storedLength - 0.5f);
  // 0 when the stretch lies wholly in a trimmed margin; the loops in paint then draw nothing.
  return count;
}

void logMissing(std::string_view name) {
  if (!files::exists(name)) log("draw", Warning, "no picture %s", name); // else its reader has told what is wrong
}

} // namespace

void paint(Painter& painter, const Frame& frame, Rect part, Rect box, Blend blend, Flips flips) {
  Texture* texture = frame.texture.get();
  // Written as !(w > 0) so that NaN is turned away along with zero and negative sizes, before the
  // divisions by part.w and part.h.
  if (!texture || !(part.w > 0) || !(part.h > 0) || box.w == 0 || box.h == 0) return;
  Size stored = frame.stored();
  Span columns[3], rows[3];
  int columnCount = split(part.x, part.w, frame.offset.x, stored.w, frame.full.w, columns);
  int rowCount = split(part.y, part.h, frame.offset.y, stored.h, frame.full.h, rows);

  float perX = box.w / part.w, perY = box.h / part.h;
  auto corner = [&](float x, float y, float texelX, float texelY) {
    x = (x - part.x) * perX;
    y = (y - part.y) * perY;
    Vec at = frame.texturePoint(texelX, texelY);
    // y counts down from the top of the part, so it is taken off the top of the box. A flip
    // mirrors the position and leaves the texel alone.
    return Corner{flips.x ? box.x + box.w - x : box.x + x, flips.y ? box.y + y : box.y + box.h - y, at.x, at.y};
  };
  for (int r = 0; r < rowCount; ++r)
    for (int c = 0; c < columnCount; ++c) {
      const Span &column = columns[c], &row = rows[r];
      painter.quad(*texture,
                   {corner(column.from, row.to, column.texel, row.texelTo),
                    corner(column.to, row.to, column.texelTo, row.texelTo),
                    corner(column.from, row.from, column.texel, row.texel),
                    corner(column.to, row.from, column.texelTo, row.texel)},
                   blend);
    }
}

Sprite::Sprite() {
  setAnchor({0.5f, 0.5f});
  setTintable(true);
}

Sprite::Sprite(Ref<Frame> frame) : Sprite() { Sprite::setFrame(std::move(frame)); }

void Sprite::setPicture(std::string_view name) {
  auto frame = findPicture(name);
  if (!frame) logMissing(name);
  setFrame(std::move(frame));
}

void Sprite::setFrame(Ref<Frame> frame) {
  frame_ = std::move(frame);
  // The part goes back to the whole picture and the size follows; without a frame both become
  // zero.
  setPart({0, 0, pictureSize().w, pictureSize().h});
}

void Sprite::setTexture(Ref<Texture> texture) {
  if (!frame_ || !texture) return setFrame(frameOf(std::move(texture)));
  // Changes a copy, because others may hold the same frame. Part and size stay as they were.
  auto frame = make<Frame>(*frame_);
  frame->texture = std::move(texture);
  frame_ = std::move(frame);
  changed();
}

Ref<Texture> Sprite::texture() const { return frame_ ? frame_->texture : nullptr; }
Size Sprite::pictureSize() const { return frame_ ? frame_->full : Size(); }

void Sprite::setPart(Rect part) {
  part_ = part;
  changed();
  setSize({part.w, part.h});
}

Rect Sprite::part() const { return part_; }

void Sprite::setBlend(Blend blend) {
  blend_ = blend;
  changed();
}

// Clearing plain_ matters as much as the stale mark: the short way in visit does not reach draw,
// so the old patch would go on being shown.
void Sprite::changed() {
  patchStale_ = true;
  plain_ = false;
}

void Sprite::flip(bool x, bool y) {
  flips_ = {x, y};
  changed();
}

// Screens are full of plain sprites, so these take the short way.
void Sprite::visit(Painter& painter) {
  // plain_ is only set once refresh has found a frame with a texture, so neither is tested here.
  if (plain_ && visible() && count() == 0) painter.lone(*this, *frame_->texture, patch_);
  else Node::visit(painter);
}

void Sprite::draw(Painter& painter) {
  if (!frame_) return;
  if (patchStale_) refresh();
  // Both ways draw at the size of the part, not of the node; Slice overrides this to fill size().
  if (onePatch_) painter.patch(*frame_->texture, patch_, blend_);
  else paint(painter, *frame_, part_, {0, 0, part_.w, part_.h}, blend_, flips_);
}

// A part inside what is stored of an upright picture, as most are, is one box that stays the same from frame to frame.
void Sprite::refresh() {
  patchStale_ = false;
  Size stored = frame_->stored();
  Vec offset = frame_->offset;
  // A trimmed picture shown whole fails here: with 10 of 14 stored from offset 2, the part 0 to 14
  // starts before 2 and goes through paint. A turned one fails because its corners cannot be mixed
  // from the x and y of two points.
  onePatch_ = frame_->texture && !frame_->turned && part_.w > 0 && part_.h > 0 && part_.x >= offset.x &&
              part_.y >= offset.y && part_.x + part_.w <= offset.x + stored.w &&
              part_.y + part_.h <= offset.y + stored.h;
  if (!onePatch_) return;
  Vec from = frame_->texturePoint(part_.x - offset.x, part_.y - offset.y);
  Vec to = frame_->texturePoint(part_.x + part_.w - offset.x, part_.y + part_.h - offset.y);
  if (flips_.x) std::swap(from.x, to.x);
  if (flips_.y) std::swap(from.y, to.y);
  // Lower left, lower right, upper left, upper right, the same order as the quads in paint.
  patch_ = {{part_.w, part_.h}, {{from.x, to.y}, to, from, {to.x, from.y}}};
  // lone is given no blend, and a derived class may draw differently, so either rules out the
  // short way.
  plain_ = blend_ == Blend() && typeid(*this) == typeid(Sprite);
}

Ref<Sprite> picture(std::string_view name) {
  auto frame = findPicture(name);
  if (!frame) logMissing(name);
  return make<Sprite>(std::move(frame));
}

Ref<Sprite> tryPicture(std::string_view name) {
  auto frame = findPicture(name);
  return frame ? make<Sprite>(std::move(frame)) : nullptr;
}

Ref<Sprite> frame(std::string_view name, std::string_view sheet) {
  auto frame = findFrame(name, sheet);
  return frame ? make<Sprite>(std::move(frame)) : picture(name);
}

Slice::Slice(Ref<Frame> frame, Rect stretch) : Sprite(std::move(frame)), stretch_(stretch) {}

// Needs no changed(): a slice cuts its pieces anew in each draw and uses no cached patch.
void Slice::setStretch(Rect stretch) { stretch_ = stretch; }

void Slice::setFrame(Ref<Frame> frame) {
  // The base call sets the size to that of the new picture, so the drawn size is saved first and
  // put back.
  Size drawn = size();
  Sprite::setFrame(std::move(frame));
  if (drawn != Size{}) setSize(drawn); // else the first picture's own
}

namespace {

struct Piece { // along one side: from where in the picture to where in the node
  float from, length, at, drawn;
};

// Borders keep their length and the middle takes the rest; without room for them, they shrink in proportion.
void cutPieces(float full, float stretch, float stretchLength, float drawn, Piece (&pieces)[3]) {
  // The clamps leave the middle at least one unit where the picture has one: with full 30, a
  // stretch from 40 becomes 29 to 30.
  float start = std::clamp(stretch, 0.f, std::max(0.f, full - 1));
  float end = std::clamp(stretch + stretchLength, std::min(start + 1, full), full);
  float before = start, after = full - end, borders = before + after;
  // With full 30 and a stretch from 10 to 20, drawn 100 gives 10, 80, 10. Drawn 10 makes k 0.5 and
  // gives 5, 0, 5, and paint skips the empty middle.
  float k = borders > drawn ? drawn / borders : 1;
  pieces[0] = {0, before, 0, before * k};
  pieces[1] = {start, end - start, before * k, std::max(0.f, drawn - borders)};
  pieces[2] = {end, after, drawn - after * k, after * k};
}

} // namespace

void Slice::draw(Painter& painter) {
  if (!frame()) return;
  Size full = pictureSize(), drawn = size();
  Rect stretch = stretch_ == Rect{} ? Rect{full.w / 3, full.h / 3, full.w / 3, full.h / 3} : stretch_;
  Piece columns[3], rows[3];
  cutPieces(full.w, stretch.x, stretch.w, drawn.w, columns);
  cutPieces(full.h, stretch.y, stretch.h, drawn.h, rows);
  for (auto& row : rows)
    for (auto& column : columns) {
      // at counts from the top, box.y from the bottom: in a height of 100, a top row drawn 10 high
      // lands on y 90.
      Rect box{column.at, drawn.h - row.at - row.drawn, column.drawn, row.drawn};
      // A flip moves the piece to the opposite side, and paint mirrors it inside; both are needed
      // for a whole mirror image.
      if (flippedX()) box.x = drawn.w - box.x - box.w;
      if (flippedY()) box.y = drawn.h - box.y - box.h;
      paint(painter, *frame(), {column.from, row.from, column.length, row.length}, box, blend(),
            {flippedX(), flippedY()});
    }
}

Ref<Slice> slice(std::string_view name, Size size, Rect stretch) {
  auto result = trySlice(name, size, stretch);
  if (result) return result;
  logMissing(name);
  result = make<Slice>(nullptr, stretch);
  result->setSize(size);
  return result;
}

Ref<Slice> trySlice(std::string_view name, Size size, Rect stretch) {
  auto frame = findPicture(name);
  if (!frame) return nullptr;
  auto result = make<Slice>(std::move(frame), stretch);
  if (size != Size{}) result->setSize(size);
  return result;
}

Shade::Shade(Color color, int opacity, Size size) {
  setTintable(true);
  Node::setColor(color);
  Node::setOpacity(opacity);
  if (size != Size{}) Node::setSize(size);
}

void Shade::draw(Painter& painter) {
  // One white pixel fills any size; the colour comes from the node, not from the patch.
  painter.patch(*Texture::whitePixel(), {size(), {{0, 1}, {1, 1}, {0, 0}, {1, 0}}}, blend_);
}

Ref<Shade> shade(Color color, int opacity, Size size) { return make<Shade>(color, opacity, size); }

} // namespace eng
