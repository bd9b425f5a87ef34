/*
 * Fills a bar, either once to a fraction or through several full bars and then to a fraction.
 * take() splits the value into fullBars_ and fraction_; setProgress runs a single fill, while
 * setExpProgress starts a chain in which fillNext and startNextBar call each other until fullBars_
 * is 0. The timed steps are actions on bar_, and those of the chain carry a tag that shows whether
 * it still runs.
 */
#include "ui/progress_view.h"

#include "engine/scene/action.h"
#include "engine/widgets/bar.h"

#include <algorithm>
#include <cmath>

using namespace eng;

static constexpr int experience = 1; // the tag of its steps

Ref<LProgressView> LProgressView::create(std::string_view background, std::string_view bar) {
  return make<LProgressView>(background, bar);
}

LProgressView::LProgressView(std::string_view background, std::string_view bar) {
  cascade(true, false);
  setPicture(background);
  bar_ = put(this, eng::bar(bar), {.at = {0, size().h / 2}, .anchor = {0, .5f}});
  bar_->setPercent(0);
}

void LProgressView::setUpdateRate(float rate) { rate_ = std::clamp(rate, .1f, 5.f); }

void LProgressView::setColor(Color color) { bar_->setColor(color); }

// Three decimals count.
void LProgressView::take(float value) {
  // The small addend makes up for floats that fall just short: 2.3f gives about 2299.99995, which
  // would be cut to 2299, but becomes 2300, so two full bars and .3. The cap keeps fullBars_
  // within an int.
  const double thousandths = std::trunc(double(std::min(value, 1e6f)) * 1000 + 1e-3);
  fullBars_ = int(thousandths / 1000);
  fraction_ = float(std::fmod(thousandths, 1000) / 1000);
}

void LProgressView::setProgress(float value, bool animated) {
  // Put this way round, the test turns away NaN as well as negative values.
  if (!(value >= 0)) return;
  take(value);
  // Exactly 1 splits into one full bar and no fraction, and would show as empty.
  if (fullBars_ == 1 && fraction_ == 0) fraction_ = 1;
  progress_ = fraction_;
  bar_->stopActions();
  if (!animated) return bar_->setPercent(fraction_ * 100);
  bar_->run(seq(backInOut(fillTo(rate_ * .8f, fraction_ * 100)),
                call({this, [this] { delegate_.tell(&LProgressViewDelegate::isFinish); }})));
}

void LProgressView::setExpProgress(float value, bool animated) {
  if (!(value >= 0)) return;
  take(value);
  progress_ = value;
  // The chain reads the new fullBars_ and fraction_ at its next step, so it needs no restart.
  if (animated && bar_->actions(experience)) return;
  bar_->stopActions();
  if (animated) fillNext();
  else bar_->setPercent(std::max(fraction_, .01f) * 100);
}

// One bar after another; a bar that is partly full takes only its share of the time.
void LProgressView::fillNext() {
  const float time = rate_ * .4f;
  if (fullBars_ > 0) {
    fullBars_--;
    // From 75 % the rest takes a quarter of the time, .1 s at rate 1.
    bar_->run(seq(fillTo(time * (1 - bar_->percent() / 100), 100), delay(time / 10),
                  call({this, &LProgressView::startNextBar}))
                  .tag(experience));
  } else {
    bar_->run(seq(fillTo(time, fraction_ * 100), call({this,
                                                       [this] {
                                                         // Brings progress_ down to the fraction: after 2.3,
                                                         // getProgress() gives .3.
                                                         setExpProgress(fraction_, false);
                                                         delegate_.tell(&LProgressViewDelegate::isFinish);
                                                       }}))
                  .tag(experience));
  }
}

void LProgressView::startNextBar() {
  delegate_.tell(&LProgressViewDelegate::isFull);
  if (!bar_->actions(experience)) return; // it has set something else
  bar_->run(seq(fillTo(0, 0), delay(1 / 60.f),
                call({this, [this] { delegate_.tell(&LProgressViewDelegate::isEmpty); }}),
                call({this, &LProgressView::fillNext}))
                .tag(experience));
}

void LProgressView::pauseAllSchedulerAndActions() { bar_->pause(); }
void LProgressView::resumeAllSchedulerAndActions() { bar_->resume(); }
