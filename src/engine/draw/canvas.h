#pragma once
// A picture that nodes are drawn into, in the resolution of the surface; itself a node to add.
#include "engine/draw/sprite.h"

namespace eng {

class Canvas : public Node {
public:
  explicit Canvas(Size size); // cut to whole points
  ~Canvas() override;
  void begin(Color clear, int alpha = 255);
  void begin();          // draws on
  void draw(Node* node); // any node, as it stands now: place, colour and blend are taken at each draw
  void end();

  Ref<Sprite> picture();  // upright
  Ref<Texture> texture(); // lowest row first: a sprite made from it must be flipped in y
  Pixels image(bool flipped = false);
  bool save(std::string_view path); // .png or .jpg, below the writable folder
  void setBlend(Blend blend) { blend_ = blend; }
  Blend blend() const { return blend_; }

protected:
  void draw(Painter& painter) override;

private:
  template <class F> bool withTarget(F function); // false without graphics
  Painter::Target target() const;
  float detail_; // pixels a point
  Ref<Frame> frame_;
  Painter painter_;
  Blend blend_;
  unsigned framebuffer_ = 0;
  int generation_ = 0; // of the graphics context that made it
};

Ref<Canvas> snapshot(Node* node, Size size, Color clear = {}, int alpha = 0);
std::string encodePicture(const Pixels& pixels, std::string_view ending); // ".png" or ".jpg"

} // namespace eng
