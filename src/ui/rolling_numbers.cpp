/*
 * Shows whole numbers in pictures of digits, in two ways. LNumberAtlas keeps one label for the
 * number: setString() sets a goal and a step, and update() draws nearer to it frame by frame,
 * adding a flame and telling the delegate when the number grows longer. LNumber splits its value
 * over a row of cells, and a timer in each cell turns its digit on by one until it fits.
 */
#include "ui/rolling_numbers.h"

#include "effects/steps.h"
#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/scene/action.h"
#include "engine/text/digits.h"
#include "support/layout.h"

#include <algorithm>

using namespace eng;

Ref<LNumberAtlas> LNumberAtlas::create(std::string_view text, std::string_view picture, Size cell, char first) {
  return make<LNumberAtlas>(text, picture, cell, first);
}

// The text is just drawn: shown_ stays 0, so a first animated setString() counts up from 0
// whatever the text says.
LNumberAtlas::LNumberAtlas(std::string_view text, std::string_view picture, Size cell, char first) {
  auto label = digits(text, picture, cell, first);
  setSize(label->size());
  setAnchor({.5f, 0});
  cascade(true, true);
  label_ = put(this, label, {.at = middle(), .anchor = {1, 1}});
}

void LNumberAtlas::setPicture(std::string_view picture, Size cell, char first) {
  label_->setPicture(picture, cell, first);
}

void LNumberAtlas::setLabelAnchorPoint(Vec anchor) { label_->setAnchor(anchor); }

int LNumberAtlas::getBit() const { return int(std::to_string(shown_).size()); }

void LNumberAtlas::show(int64_t value) {
  shown_ = value;
  label_->setText(std::to_string(value));
}

void LNumberAtlas::setString(int64_t value, bool animated) {
  target_ = value;
  if (!animated) return show(value);
  // Integer steps, larger for a longer way: 1000 to go gives 1000 / 300 * 10 + 3 = 33 a frame, 299
  // gives 3. The 3 keeps a short climb from standing still.
  step_ = (target_ - shown_) / 300 * 10 + 3;
  everyFrame(true);
}

// A frame of rolling. What has fallen is there at once.
void LNumberAtlas::update(float) {
  show(std::min(shown_ + step_, target_));
  if (shown_ == target_) everyFrame(false);
  // digits_ remembers the longest number reached by rolling, so a drop from 100 to 99 and a climb
  // back tell the delegate nothing new.
  if (getBit() <= digits_) return;
  digits_ = getBit();
  if (burning_) burn(digits_ - 1);
  delegate_.tell(&LNumberAtlasDelegate::numberAtlasCurBit, digits_, label_->size().w);
}

void LNumberAtlas::addEffects() {
  auto sweep = [this](const char* file) {
    return YParticleMove::create(file, {label_->size().w, 0}, {-D(10), 0}, .3f, .5f);
  };
  auto light = [this] {
    burning_ = true;
    for (int digit = 0; digit < getBit(); digit++) burn(digit);
  };
  YParticleSequence::create({YParticleSpawn::create({sweep("jihuo_03_01.plist"), sweep("jihuo_03_02.plist")}),
                             YParticleCallfunc::create({this, light})})
      ->startActionIn(label_);
}

void LNumberAtlas::burn(int digit) {
  const Vec at{(float(digit) + .5f) * label_->size().w / float(getBit()), 0};
  YParticleSpawn::create({YParticleShow::create("jihuo_07_01.plist", at, 999, .5f),
                          YParticleShow::create("jihuo_07_02.plist", at, 999, .5f)})
      ->startActionIn(label_);
}

void LNumberAtlas::delEffects() {
  burning_ = false;
  label_->clear();
}

// One digit of an LNumber.
class LNumber::Cell : public Digits {
public:
  Cell() : Digits("0", "other/fps_images.png", DS(12, 32), '.') {}
  void show(int digit) {
    digit_ = target_ = digit;
    setText(std::to_string(digit));
  }
  void rollTo(int digit) {
    target_ = digit;
    pace_ = .1f + float(rnd(10)) / 100;
    // A roll under way gets the new target and keeps its timer.
    if (!std::exchange(rolling_, digit_ != target_)) every("roll", pace_, {this, &Cell::step});
  }

private:
  void step() {
    if (digit_ == target_) {
      rolling_ = false;
      return stopTimer("roll");
    }
    // Forward only, through 0: from 7 to 2 takes five steps, and the call after them stops the
    // timer.
    digit_ = (digit_ + 1) % 10;
    setText(std::to_string(digit_));
    setScale(2);
    stopActions();
    run(all(scaleTo(pace_, 1), fadeIn(pace_ / 2)));
  }
  int digit_ = 0, target_ = 0;
  float pace_ = 0;
  bool rolling_ = false;
};

LNumber* LNumber::create(Node* parent, Vec at) { return put(parent, make<LNumber>(), {.at = at}); }

LNumber::LNumber() {
  setTintable(true);
  cascade(true, false);
  float x = -D(4.5f);
  for (auto& cell : cells_) {
    cell = put(this, make<Cell>(), {.at = {x, 0}, .anchor = {.5f, .25f}, .hidden = x < -D(5)});
    x -= D(9);
  }
}

void LNumber::setString(int64_t value, bool animated) {
  if (value == value_) return;
  value_ = value;
  for (auto* cell : cells_) {
    // Leading zeros are hidden: 305 fills the cells with 5, 0 and 3 and leaves 0 for the rest.
    // Zero and negative values show a single 0.
    cell->setVisible(cell == cells_[0] || value > 0);
    const int digit = int(std::max<int64_t>(value, 0) % 10);
    animated ? cell->rollTo(digit) : cell->show(digit);
    value /= 10;
  }
}

void LNumber::setColor(Color color) {
  for (auto* cell : cells_) cell->setColor(color);
}
