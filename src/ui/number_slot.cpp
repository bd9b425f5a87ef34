/*
 * Draws a slot with a mark before it, or takes a plate that has its mark inside, and writes a text
 * into it. Each setText() makes a new label, since the font size depends on how long the text is.
 */
#include "ui/number_slot.h"

#include "engine/draw/sprite.h"
#include "support/layout.h"
#include "ui/labels.h"

#include <algorithm>

using namespace eng;

NumberSlot::NumberSlot(std::string_view name, float width, std::string_view text, std::string_view slotPicture) {
  const Size slot = DS(width, 15);
  auto mark = picture(name);
  // Shrinks a mark higher than 18 units but enlarges none; the inner maximum prevents a division
  // by zero.
  mark->setScale(std::min(1.f, D(18) / std::max(1.f, mark->size().h)));
  const float before = mark->box().w + D(1);
  setAnchor({.5f, .5f});
  setSize({before + slot.w, slot.h});
  put(this, mark, {.at = {0, slot.h / 2}, .anchor = {0, .5f}, .scale = mark->scale()});
  slot_ = put(this, slice(slotPicture, slot), {.at = {before, 0}, .anchor = {0, 0}});
  setText(text);
}

NumberSlot::NumberSlot(std::string_view plate)
    : slot_(put(this, picture(plate), {.anchor = {0, 0}})), markWidth_(D(16)) {
  setAnchor({.5f, .5f});
  setSize(slot_->size());
}

void NumberSlot::setText(std::string_view text) {
  if (text_) text_->remove();
  const Size room{slot_->size().w - markWidth_ - D(6), slot_->size().h};
  // The text is centred in what the mark leaves: 16 units of mark move it 8 to the right.
  text_ = put(slot_, fitted(text, D(11), room), {.at = slot_->middle() + Vec{markWidth_ / 2, 0}, .color = color_});
}

void NumberSlot::setText(std::string_view text, Color color) {
  color_ = color;
  setText(text);
}
