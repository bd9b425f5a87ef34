/*
 * Sorts a touch on a table row by where it lands: on the row, its image or its delete button.
 * press_ keeps that choice until the finger lifts on the same target, and then the table is told;
 * dragging from the row or image cancels it, and a flat swipe from the row calls joinEditing() on
 * the table. The delete button is slid by update(), in the direction that deleteShows_ gives, and
 * the table hears when it is gone.
 */
#include "ui/table_cell.h"

#include "support/layout.h"
#include "ui/table_view.h"

#include <cmath>

using namespace eng;

namespace {
constexpr float slideTime = .3f; // of the delete button
}

LTableViewCell::LTableViewCell() {
  cascade(true, false);
  takeTouches({.priority = -128, .afterChildren = true}); // the row is asked before the buttons on it
}

Ref<LTableViewCell> LTableViewCell::create(std::string_view picture) {
  auto cell = make<LTableViewCell>();
  cell->setPicture(picture);
  return cell;
}

Ref<LTableViewCell> LTableViewCell::create(Size size) {
  auto cell = make<LTableViewCell>();
  cell->setSize(size);
  return cell;
}

void LTableViewCell::setTouchEnabled(bool enabled) {
  if (enabled == enabled_) return;
  // Before enabled_ changes, since setTouchBegin() does nothing on a disabled row and the pressed
  // look would stay.
  setTouchBegin(false);
  enabled_ = enabled;
  if (enabled) setClickEffect();
  else if (getLooks() & ShowsDisabled) setNoClickEffect();
}

void LTableViewCell::setTouchBegin(bool pressed) {
  if (pressed == pressed_ || !enabled_) return;
  pressed_ = pressed;
  if (!pressed) setNoTouchedEffect();
  else if (getLooks() & ShowsPress) setTouchedEffect();
}

void LTableViewCell::setPitchOn(bool selected) {
  if (selected == selected_) return;
  selected_ = selected;
  if (!selected) setNoPitchOnEffect();
  else if (getLooks() & ShowsChoice) setPitchOnEffect();
}

void LTableViewCell::setPitchOnEffect() {
  selectedLook_.darken(this);
  for (int i = 0; i < count(); i++) selectedLook_.darken(childAt(i));
}

void LTableViewCell::setImageView(Ref<Sprite> picture) {
  if (!picture) return;
  if (imageView_) imageView_->remove();
  // Shrinks a picture but does not enlarge it: one 120 high in a row of 60 gets .5. The lower
  // limit of 1 prevents a division by zero.
  const float scale = std::min(1.f, size().h / std::max(picture->size().h, 1.f));
  imageView_ = put(this, picture, {.at = {picture->size().w / 2 * scale, size().h / 2}, .scale = scale});
}

void LTableViewCell::setImageInvariability(Sprite* child) {
  if (!child) return;
  if (imageView_ && imageView_.get() != child) imageView_->remove();
  imageView_ = child;
}

// Touches

bool LTableViewCell::lies(const Touch& touch, Press press) const {
  const Vec point = fromWorld(touch.at);
  if (press == Press::Row) return Rect{1, 1, size().w - 2, size().h - 2}.has(point);
  if (press == Press::Image) return imageView_ && imageView_->hit(touch.at);
  // deleteShows_ falls as soon as the button starts to leave, so it takes no tap on its way out.
  if (press == Press::None || !deleteShows_) return false;
  const Size full = deleteButton_->pictureSize(); // also while it slides in
  return Rect{deleteButton_->at().x - full.w, deleteButton_->at().y - full.h / 2, full.w, full.h}.has(point);
}

bool LTableViewCell::ccTouchBegan(const Touch& touch) {
  if (finger_ != -1 || leaves_ || !reachable(touch.at) || drags(parent())) return false;
  press_ = Press::None;
  // The button is asked first because it lies over the row.
  if (lies(touch, Press::Delete)) {
    press_ = Press::Delete;
  } else if (deleteShows_) {
    removeDelBtnParent(); // wherever the finger lies on the list
    return false;
  } else if (!lies(touch, Press::Row)) {
    return false;
  } else if (lies(touch, Press::Image)) {
    press_ = Press::Image;
  } else if (enabled_) {
    press_ = Press::Row;
    setTouchBegin(true);
  } else {
    return false;
  }
  finger_ = touch.finger;
  start_ = touch.view;
  return true;
}

void LTableViewCell::ccTouchMoved(const Touch& touch) {
  const Vec way = touch.view - start_;
  const float far = std::hypot(way.x, way.y);
  if (far < D(3) || press_ == Press::None || press_ == Press::Delete) return;
  // A swipe rises by less than .4 of its length: 10 across and 3 up is 10.4 long, and 3 is below
  // 4.2.
  const bool swiped = press_ == Press::Row && std::abs(way.y) < far * .4f;
  press_ = Press::None; // no tap any more
  setTouchBegin(false);
  if (swiped && table_) table_->joinEditing(this);
}

void LTableViewCell::ccTouchEnded(const Touch& touch) {
  finger_ = -1;
  const Press press = std::exchange(press_, Press::None);
  // Asked before the button is told to leave, as lies() rejects it from then on.
  const bool inside = lies(touch, press);
  setTouchBegin(false);
  if (!inside || !table_) return;
  if (press == Press::Row) setTouchPitchOn();
  if (press == Press::Image) setTouchImageView();
  if (press == Press::Delete) {
    removeDelBtnParent();
    removeThisAndActions();
  }
}

void LTableViewCell::setTouchPitchOn() {
  if (table_) table_->setTouchPitchOn(this);
}

void LTableViewCell::setTouchImageView() {
  if (table_) table_->setTouchImageView(this);
}

void LTableViewCell::onExit() {
  finger_ = -1; // the end of the touch will not be heard
  press_ = Press::None;
  setTouchBegin(false);
  Sprite::onExit();
}

// Deleting

void LTableViewCell::showDelBtn() {
  if (deleteButton_) return;
  auto button = picture("share_py.png");
  deleteButton_ = put(this, button, {.at = {size().w - button->size().w / 2, size().h / 2}, .anchor = {1, .5f}});
  button->setPart({button->size().w, 0, 0, button->size().h});
  deleteShows_ = true;
  everyFrame(true);
}

// Turns the slide round; update() goes on while the button exists, and removes it once it is
// covered.
void LTableViewCell::removeDelBtnParent() { deleteShows_ = false; }

// The button's right edge stands still, and its picture is uncovered from there.
void LTableViewCell::update(float dt) {
  if (!deleteButton_) return everyFrame(false);
  const Size full = deleteButton_->pictureSize();
  // A button 60 wide moves 20 in a frame of .1 seconds, whichever way it goes.
  const float way = full.w * dt / slideTime;
  const float shown = std::clamp(deleteButton_->size().w + (deleteShows_ ? way : -way), 0.f, full.w);
  deleteButton_->setPart({full.w - shown, 0, shown, full.h});
  if (shown > 0 || deleteShows_) return;
  deleteButton_->remove();
  everyFrame(false);
  if (table_) table_->closeEditing();
}

void LTableViewCell::removeThisAndActions() {
  leaves_ = true;
  run(all(moveBy(.15f, {-size().w, 0}), fadeOut(.15f)));
  // Later than the .15 of the animation, so the row has moved off before the table is asked to
  // remove it. leaves_ bars touches meanwhile.
  after("delete", .25f, {this, &LTableViewCell::removeThis});
}

void LTableViewCell::removeThis() {
  // Cleared first, as the table may let go of the row in the next call.
  leaves_ = false;
  if (table_) table_->removeTableCell(this);
}
