/*
 * Gives the dialog another frame at the same size and centres a title near its top.
 */
#include "battle/view/congratulation.h"

#include "support/layout.h"

using namespace eng;

KCongratulateAlert::KCongratulateAlert(Size size) : KBanlanceAlert(size, false) {
  setFrame(findPicture("other/award_alert_view.png"));
  setSize(size);
  put(this, picture("alert_title.png"), {.at = {size.w / 2, size.h - D(45)}});
}
