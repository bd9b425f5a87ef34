#pragma once
#include "engine/draw/sprite.h"

#include <string>

namespace eng {

// Numbers drawn from a picture that is cut into cells: cell = character code - first.
class Digits : public Node {
public:
  Digits(std::string_view text, std::string_view picture, Size cell, char first = '0');
  void setText(std::string_view text);
  const std::string& text() const { return text_; }
  void setPicture(std::string_view picture, Size cell, char first = '0');
  void setBlend(Blend blend) { blend_ = blend; }

protected:
  void draw(Painter& painter) override;

private:
  std::string text_;
  Ref<Frame> frame_;
  Size cell_;
  char first_ = '0';
  Blend blend_;
};
Ref<Digits> digits(std::string_view text, std::string_view picture, Size cell, char first = '0');

} // namespace eng
