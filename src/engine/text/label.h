#pragma once
// Labels: texts drawn with the shipped faces, and numbers drawn from a picture of characters.
#include "engine/draw/sprite.h"

#include <string>

namespace eng {

enum class Align { Left, Centre, Right };
enum class VAlign { Top, Centre, Bottom };

struct Style {
  std::string font = "Tahoma";
  Size box{}; // 0 wide: no wrapping; 0 high: as high as the wrapped text
  Align align = Align::Centre;
  VAlign valign = VAlign::Top;
  Color color{};
  friend bool operator==(const Style&, const Style&) = default;
};

class Label : public Sprite {
public:
  Label(std::string_view text, float fontSize, Style style = {});
  virtual void setText(std::string_view text); // the size is exact at once; the same text again costs nothing
  const std::string& text() const { return text_; }
  void setFontSize(float size);
  float fontSize() const { return fontSize_; }
  void setStyle(Style style);
  const Style& style() const { return style_; }

protected:
  void draw(Painter& painter) override;
  void render(std::string_view shown); // sets the picture; the text itself stays

private:
  std::string text_;
  float fontSize_;
  Style style_;
};

Ref<Label> text(std::string_view text, float fontSize, Style style = {});
Size measure(std::string_view text, std::string_view font, float fontSize, float width = 0);

// Drawn from a picture cut into cells: cell = character code - first.
class Digits : public Node {
public:
  Digits(std::string_view text, std::string_view picture, Size cell, char first = '0');
  void setText(std::string_view text);
  const std::string& text() const { return text_; }
  void setPicture(std::string_view picture, Size cell, char first = '0');

protected:
  void draw(Painter& painter) override;

private:
  std::string text_;
  Ref<Frame> frame_;
  Size cell_;
  char first_;
};
Ref<Digits> digits(std::string_view text, std::string_view picture, Size cell, char first = '0');

} // namespace eng
