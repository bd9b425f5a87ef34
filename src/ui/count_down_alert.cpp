/*
 * Shows a modal message box whose button cannot be tapped at first. Two timers run meanwhile: one
 * lowers the number beside the button's label, the other moves the dots behind it. At zero both
 * stop, number and dots vanish and the button opens, after which a tap closes the box through the
 * base class.
 */
#include "ui/count_down_alert.h"

#include "engine/core/text.h"
#include "engine/scene/stage.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/labels.h"
#include "ui/over_scene.h"

using namespace eng;

Ref<KCountDownAlert> KCountDownAlert::create(int seconds, std::string_view message) {
  auto alert = make<KCountDownAlert>(seconds, message);
  const Size window = stage().windowSize();
  put(stage().running(), alert, {.at = {window.w / 2, window.h / 2}, .z = over::dialog.z});
  return alert;
}

KCountDownAlert::KCountDownAlert(int seconds, std::string_view message)
    : KBanlanceAlert(DS(284, 135), true), secondsLeft_(seconds) {
  put(this, alertTitle(), {.at = {middle().x, size().h - D(26)}});
  put(this, fitted(told(message), D(11), DS(240, 40), {.box = {D(240), 0}}), {.at = middle() + DP(0, 12)});

  auto button = LMenu::create("button_bg.png", "button_bg_pressed.png");
  button->setSize(DS(90, 39));
  // Left of the button's middle, to leave room for the number; updateCountDown() centres it at the
  // end.
  button->setSprite(fitted(told("T-009"), D(12), DS(46, 25)), DP(35, 19.5f));
  button->setTouchEnabled(false);
  confirm_ = button.get();
  addBtn(button, {middle().x, D(40)}, true);

  const Style bold{.font = "Helvetica-Bold"};
  count_ = put(this, text(fmt("%d", seconds), D(10), bold), {.at = {middle().x + D(20), D(40)}});
  dots_ =
      put(this, text("", D(8), bold), {.at = count_->at() + Vec{count_->size().w / 2 + D(1), 0}, .anchor = {0, .5f}});
  every("count", 1, {this, &KCountDownAlert::updateCountDown});
  every("dots", .3f, {this, &KCountDownAlert::updatePoints});
}

// One dot, two, none, and so on.
void KCountDownAlert::updatePoints() { dots_->setText(std::string((dots_->text().size() + 1) % 3, '.')); }

void KCountDownAlert::updateCountDown() {
  // From 3 it shows 2 and 1, and the third tick opens the button; 0 or less opens it at the first
  // tick.
  if (--secondsLeft_ > 0) return count_->setText(fmt("%d", secondsLeft_));
  stopTimers();
  count_->setVisible(false);
  dots_->setVisible(false);
  confirm_->getSprite()->setAt(confirm_->middle());
  confirm_->setTouchEnabled(true);
}
