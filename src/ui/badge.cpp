/*
 * Draws a count on a ground that grows wider only for 99+.
 */
#include "ui/badge.h"

#include "engine/core/text.h"
#include "support/layout.h"

using namespace eng;

TNumberIcon::TNumberIcon(int number) : Slice(nullptr), label_(put(this, text("", D(12), {.font = "Helvetica-Bold"}))) {
  setPicture("reward_number.png");
  setNumber(number);
}

void TNumberIcon::setNumber(int number) {
  number_ = number;
  label_->setText(number == -1 ? "N" : number < 100 ? fmt("%d", number) : "99+");
  const Size ground = pictureSize();
  // Needs the new text in place: from 100 on, the label's width decides.
  setSize({number < 100 ? ground.w : label_->size().w + D(5), ground.h});
  label_->setAt(middle());
}
