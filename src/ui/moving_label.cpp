/*
 * Shows a long text through a window as wide as its room and shifts that window frame by frame.
 * makeLabel() and makeLoop() choose the way and call start(), which measures the text and asks for
 * frames only if it is too wide. From then on update() moves the offset, and a changed text begins
 * anew.
 */
#include "ui/moving_label.h"

#include "engine/draw/sprite.h"
#include "support/layout.h"
#include "ui/labels.h"

#include <algorithm>
#include <cmath>

using namespace eng;

static constexpr float restAtEnds = 1.5f;

void GLabelMoveable::makeLabel(float room, float speed) {
  way_ = ToAndFro;
  room_ = room;
  speed_ = speed;
  start();
}

void GLabelMoveable::makeLoop(float room, float speed) {
  way_ = Loop;
  room_ = room;
  speed_ = speed;
  start();
}

void GLabelMoveable::setText(std::string_view text) {
  if (text == this->text()) return;
  Label::setText(text);
  if (way_ != Still) start();
}

std::string GLabelMoveable::shown() const { return way_ == Loop ? "  " + text() + "  " : text(); }

void GLabelMoveable::start() {
  // Comes before the measuring, because shown() adds spaces in a loop and so changes the width.
  layOutAnew();
  offset_ = 0;
  rest_ = way_ == ToAndFro ? restAtEnds : 0;
  // A run back to the start leaves the speed negative.
  speed_ = std::abs(speed_);
  const bool moves = pictureSize().w > room_;
  everyFrame(moves);
  softEdges_ = true;
  if (moves) setPart({0, 0, room_, pictureSize().h});
}

void GLabelMoveable::update(float seconds) {
  if (rest_ > 0) return void(rest_ -= seconds);
  // A text 100 wide in a room of 54 goes to and fro between 0 and 46. In a loop it runs on to 100,
  // when nothing of it shows, and comes in again from -54.
  const float end = way_ == Loop ? pictureSize().w : pictureSize().w - room_;
  offset_ += speed_ * 60 * seconds;
  if (way_ == Loop) {
    if (offset_ >= end) offset_ = -room_;
  } else if (offset_ <= 0 || offset_ >= end) {
    offset_ = std::clamp(offset_, 0.f, end);
    // The clamping makes the comparison with 0 exact. The sign follows from the end that was
    // reached.
    speed_ = offset_ == 0 ? std::abs(speed_) : -std::abs(speed_);
    rest_ = restAtEnds;
  }
  setPart({offset_, 0, room_, pictureSize().h});
}

Ref<GLabelMoveable> fittedName(std::string_view name, float fontSize, float room) {
  // At size 10, a name that would fit only at 4 gets 6 and moves.
  const float smallest = fontSize * .6f, fitting = fitted(name, fontSize, {room, fontSize * 2})->fontSize();
  auto label = make<GLabelMoveable>(name, std::max(smallest, fitting));
  label->makeLabel(room);
  return label;
}

Ref<Node> namePlate(std::string_view name, float fontSize, float width) {
  auto plate = slice("nickname_box.png", {width, D(22)});
  put(plate.get(), fittedName(name, fontSize, width - D(9)), {.at = plate->middle()});
  return plate;
}
