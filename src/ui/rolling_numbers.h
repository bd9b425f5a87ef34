#pragma once
// Numbers drawn with pictures of digits, which roll to a new value.
#include "engine/draw/sprite.h"

#include <array>
#include <cstdint>

namespace eng {
class Digits;
}

class LNumberAtlasDelegate {
public:
  virtual ~LNumberAtlasDelegate() = default;
  virtual void numberAtlasCurBit(int digits, float width) = 0; // the rolling number has grown a digit
};

// A score that runs up to its new value, and can burn.
class LNumberAtlas : public eng::Sprite {
public:
  static eng::Ref<LNumberAtlas> create(std::string_view text, std::string_view picture, eng::Size cell, char first);
  LNumberAtlas(std::string_view text, std::string_view picture, eng::Size cell, char first);
  void setDelegate(eng::Listener<LNumberAtlasDelegate> delegate) { delegate_.set(delegate); }
  void setPicture(std::string_view picture, eng::Size cell, char first = '0');
  void setLabelAnchorPoint(eng::Vec anchor);
  void setString(int64_t value, bool animated);
  int getBit() const; // digits of what is shown
  void addEffects();  // flames sweep over the digits and stay on them
  void delEffects();

protected:
  void update(float dt) override;

private:
  void show(int64_t value);
  void burn(int digit);

  eng::Digits* label_;
  eng::Listeners<LNumberAtlasDelegate, 1> delegate_;
  int64_t target_ = 0, shown_ = 0, step_ = 0;
  int digits_ = 1; // reached by rolling
  bool burning_ = false;
};

// A count whose digits roll like those of a meter, each at its own pace. Its right end stays.
class LNumber : public eng::Node {
public:
  static LNumber* create(eng::Node* parent, eng::Vec at);
  LNumber();
  void setString(int64_t value, bool animated);
  void setColor(eng::Color color) override;

private:
  class Cell;
  std::array<Cell*, 19> cells_; // ones first
  int64_t value_ = 0;
};
