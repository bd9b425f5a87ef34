/*
 * Keeps a caption and a running time side by side. Whatever changes the picture or the text calls
 * arrange afterwards, which fits the node's size to both.
 */
#include "boss/time_left.h"

#include "support/layout.h"

#include <algorithm>

using namespace eng;

TimeLeft::TimeLeft(std::string_view caption, float fontSize, Color color, Call<void()> ended) {
  caption_ = put(this, picture(caption));
  time_ = put(this, text("0:00:00", fontSize, {.font = "Helvetica-Bold", .color = color}));
  countdown_ = put(this, make<Countdown>(Countdown::Shown{this, &TimeLeft::show}, std::move(ended)));
  arrange();
}

void TimeLeft::setCaption(std::string_view picture) {
  caption_->setPicture(picture);
  arrange();
}

void TimeLeft::show(int64_t seconds) {
  time_->setText(clockText(seconds));
  arrange();
}

void TimeLeft::arrange() {
  const Size caption = caption_->size(), time = time_->size();
  setSize({caption.w + D(3) + time.w, std::max(caption.h, time.h)});
  caption_->setAt({caption.w / 2, size().h / 2});
  // Measured from the right edge: a caption of 40 and a time of 50 give a width of 93 with the
  // gap, and centres at 20 and 68.
  time_->setAt({size().w - time.w / 2, size().h / 2});
}
