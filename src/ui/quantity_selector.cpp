/*
 * Builds a pop-up with a slider, two number fields and two buttons, and reports the number chosen.
 * The slider holds both the number and its maximum, and the getters and setters pass through to
 * it. Each change comes back through sliderChanged(), which refreshes the fields and the confirm
 * button; close() ends the pop-up for both buttons.
 */
#include "ui/quantity_selector.h"

#include "engine/core/text.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "ui/buttons.h"

#include <algorithm>

using namespace eng;

LSelectLayer::LSelectLayer() : Modal(-128) {
  auto* box = put(this, slice("alertView_box.png", DS(258, 169)), {.at = middle()});
  auto at = [=](float x, float y) { return box->middle() + DP(x, y); };
  put(box, picture("other_select_title.png"), {.at = at(0, 50)});

  auto number = [&](const char* caption, float x, float slotX) {
    put(box, picture(caption), {.at = at(x, 22)});
    auto* slot = put(box, slice("parameter_brown_min.png", DS(43, 18)), {.at = at(slotX, 22)});
    return put(slot, text("", D(14), {.font = "Helvetica-Bold"}), {.at = DP(38, 9), .anchor = {1, .5f}});
  };
  number_ = number("box_title_curr.png", -80, -40);
  total_ = number("box_title_total.png", 18, 60);

  auto button = [&](const char* caption, float x, bool confirms) {
    // confirms is captured by value, because the tap comes long after this helper has returned.
    return put(box, captioned(caption, DS(85, 39), {this, [=, this] { close(confirms); }}), {.at = at(x, -48)});
  };
  confirm_ = button("btn_confirm_normal.png", -50, true);
  button("btn_cancel_normal.png", 50, false);

  slider_ = put(box, LSlider::create(), {.at = at(0, -10)});
  slider_->setDelegate(this);
  // Fills the fields for the first time. It uses both labels, the confirm button and the slider,
  // so it has to come after them.
  sliderChanged();
}

static void show(Label* label, int number) {
  label->setText(fmt("%d", number));
  // Long numbers shrink to fit: a text twice as wide as D(34) gets scale .5, while short ones stay
  // at 1.
  label->setScale(std::min(1.f, D(34) / label->size().w));
}

void LSelectLayer::sliderChanged() {
  show(number_, getNumber());
  show(total_, getMaxNumber());
  // With 0 chosen there is nothing to confirm.
  confirm_->setTouchEnabled(getNumber() >= 1);
}

void LSelectLayer::close(bool confirmed) {
  const int number = getNumber();
  // Cancelling closes without a word to the delegate.
  if (confirmed) delegate_.tell(&LSelectDelegate::relustNumber, number);
  remove();
}
