#pragma once
// Labels: texts drawn with the shipped faces.
#include "engine/draw/sprite.h"

#include <string>

namespace eng {

struct Layout;

enum class Align { Left, Centre, Right };
enum class VAlign { Top, Centre, Bottom };

struct Style {
  std::string font = "Tahoma"; // names with "Bold" or "Black" mean the bold face, all others the regular one
  Size box{};                  // 0 wide: no wrapping; 0 high: as high as the wrapped text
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
  Style style() const;
  Ref<Texture> texture() const override; // a picture of the text as it stands; later texts leave it alone

protected:
  void draw(Painter& painter) override;
  virtual std::string shown() const { return text_; } // what is drawn for the text
  virtual Color ink(const Painter& painter) const { return painter.color(); }
  void layOutAnew();       // after shown() has changed
  bool softEdges_ = false; // letters that the part cuts fade

private:
  struct Stroke { // a glyph as it lies in its sheet and in the label
    Ref<Texture> sheet;
    Rect texels, box;
  };
  void cutStrokes(float scale);

  std::string text_;
  float fontSize_;
  Style style_;
  std::shared_ptr<const Layout> layout_;
  mutable Ref<Texture> texture_;
  std::vector<Stroke> strokes_;
  float strokesScale_ = 0, seenScale_ = 0; // in pixels per point: of the strokes, and of the last drawing
};

Ref<Label> text(std::string_view text, float fontSize, Style style = {});
Size measure(std::string_view text, std::string_view font, float fontSize, float width = 0);

} // namespace eng
