#pragma once
// Nodes that show pictures: sprites, nine-slices, colour layers.
#include "engine/draw/painter.h"
#include "engine/draw/sheet.h"
#include "engine/scene/node.h"

namespace eng {

// Draws a part of a picture, counted from its upper left, into a box of the node entered last. Beyond its edge a
// picture repeats its last row or column.
struct Flips {
  bool x = false, y = false;
};
void paint(Painter& painter, const Frame& frame, Rect part, Rect box, Blend blend = {}, Flips flips = {});

class Sprite : public Node {
public:
  Sprite(); // draws nothing, but has a size and children
  explicit Sprite(Ref<Frame> frame);

  // Another picture on a live sprite: picture and size change, all else stays.
  void setPicture(std::string_view name); // a loaded frame, else a file
  virtual void setFrame(Ref<Frame> frame);
  void setTexture(Ref<Texture> texture); // replaces only the texture and keeps the rectangle
  const Ref<Frame>& frame() const { return frame_; }
  virtual Ref<Texture> texture() const;
  Size pictureSize() const; // of the whole picture

  void setPart(Rect part); // shows a part, from the upper left of the upright picture; the size follows
  Rect part() const;
  void flip(bool x, bool y); // the picture only
  bool flippedX() const { return flips_.x; }
  bool flippedY() const { return flips_.y; }
  void setBlend(Blend blend);
  Blend blend() const { return blend_; }

  void visit(Painter& painter) override;

protected:
  void draw(Painter& painter) override;

private:
  void changed();
  void refresh();
  Ref<Frame> frame_;
  Rect part_;
  Patch patch_; // what draw() shows, as long as one box holds it
  bool patchStale_ = true, onePatch_ = false;
  bool plain_ = false; // one patch, the usual blend, and no kind of its own
  Blend blend_;
  Flips flips_;
};

Ref<Sprite> picture(std::string_view name);    // frames first, then files; a missing one is empty, with one log line
Ref<Sprite> tryPicture(std::string_view name); // none, quietly, when missing
Ref<Sprite> frame(std::string_view name, std::string_view sheet); // one sheet before the rest

// A picture stretched between its borders. setSize is the drawn size.
class Slice : public Sprite {
public:
  explicit Slice(Ref<Frame> frame, Rect stretch = {});
  void setStretch(Rect stretch); // what stretches, from the upper left of the picture; thirds when empty
  void setFrame(Ref<Frame> frame) override;

protected:
  void draw(Painter& painter) override;

private:
  Rect stretch_;
};
Ref<Slice> slice(std::string_view name, Size size = {}, Rect stretch = {});
Ref<Slice> trySlice(std::string_view name, Size size = {}, Rect stretch = {});

// A plain colour, as large as the window unless told otherwise.
class Shade : public Layer {
public:
  explicit Shade(Color color = black, int opacity = 255, Size size = {});
  void setBlend(Blend blend) { blend_ = blend; }
  Blend blend() const { return blend_; }

protected:
  void draw(Painter& painter) override;

private:
  Blend blend_;
};
Ref<Shade> shade(Color color, int opacity, Size size = {});

} // namespace eng
