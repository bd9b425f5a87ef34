/*
 * Draws the scroll bar beside a list and the hints beyond its first and last rows. refresh() has
 * to run before setIndicator(), which fits the bar into the height set there. A hint changes
 * between pulling, letting go and waiting, and show() ends the waiting that inWaiting() starts.
 */
#include "ui/table_hints.h"

#include "data/texts.h"
#include "support/layout.h"

#include <algorithm>

using namespace eng;

namespace {
Ref<Slice> upright(std::string_view name) { // its round ends keep their shape
  auto made = slice(name);
  made->setStretch({0, made->size().h / 2 - D(.25f), made->size().w, D(.5f)});
  return made;
}
} // namespace

LIndicator::LIndicator() {
  cascade(true, false);
  track_ = put(this, upright("tableView_slider_out2.png"));
  bar_ = put(this, upright("tableView_slider_in2.png"));
}

void LIndicator::refresh(Size list) {
  setSize({track_->size().w, list.h - D(3)});
  track_->setSize({size().w, list.h - D(1.5f)});
  track_->setAt(middle());
  beside_ = list.w;
  setAt({beside_ + size().w * scaleX() / 2 + offset_, list.h / 2});
}

void LIndicator::setPointOff(float x) {
  // Takes the old offset back first, so a second call replaces it: 5 and then 8 ends at 8, not 13.
  setAt(at() + Vec{x - offset_, 0});
  offset_ = x;
}

void LIndicator::setIndicator(float viewHeight, float rowsHeight, float scrolled) {
  const float way = std::max(rowsHeight - viewHeight, 0.f), seen = std::clamp(scrolled, 0.f, way);
  // Pulled 40 past an end of a 400 high view, the bar keeps 1 - 40 * 2.5 / 400 = 0.75 of its
  // length.
  const float squeezed = 1 - std::abs(scrolled - seen) * 2.5f / viewHeight;
  const float share = std::min(viewHeight / std::max(rowsHeight, 1.f), 1.f);
  // A pull of more than 0.4 of the view makes squeezed negative; the least length covers that.
  const float length = std::max(size().h * share * squeezed, bar_->size().w + D(1));
  bar_->setSize({bar_->size().w, length});
  bar_->setAt({size().w / 2, size().h - length / 2 - (size().h - length) * (way > 0 ? seen / way : 0)});
}

LPullShowSprite::LPullShowSprite(bool nextPage) : nextPage_(nextPage) {
  cascade(true, false);
  arrow_ = put(this, picture("tableView_arrows_down.png"));
  tip_ = put(this, text("", D(11)));
  pullWhack();
}

void LPullShowSprite::show(bool release) {
  stopTimer("dots");
  arrow_->setVisible(true);
  arrow_->setTurn(nextPage_ != release ? 180 : 0); // away from the rows, and back on release
  tip_->setText(words(nextPage_ ? release ? "K-010" : "K-009" : release ? "K-008" : "K-007"));
  refurbishPoint();
}

void LPullShowSprite::refurbishPoint() {
  const float arrow = arrow_->size().w;
  setSize({arrow + tip_->size().w, arrow_->size().h});
  arrow_->setAt({arrow / 2, size().h / 2});
  tip_->setAt({arrow + tip_->size().w / 2, size().h / 2});
}

void LPullShowSprite::inWaiting() {
  arrow_->setVisible(false);
  tip_->setText(words("B-698"));
  tip_->setAt(middle());
  // Adds a dot every 0.05 s until show() stops the timer by its name.
  every("dots", .05f, {this, [this] { tip_->setText(tip_->text() + "."); }});
}
