/*
 * Runs a dialog box from its entering the scene to its closing, and builds plain framed boxes.
 * Every button added reports to the box, which remembers the closing ones. A tap on one of these
 * and the back key both end in leave(), which tells the listener and removes the box.
 */
#include "ui/dialog.h"

#include "ui/alerts.h"
#include "ui/over_scene.h"

#include <algorithm>

using namespace eng;

Ref<KBanlanceAlert> KBanlanceAlert::create(Size size, bool modal) { return make<KBanlanceAlert>(size, modal); }

KBanlanceAlert::KBanlanceAlert(Size size, bool modal) : Slice(findPicture("alertView_box.png")), modal_(modal) {
  setSize(size);
  takeTouches({.priority = modal ? over::dialog.priority : -128, .swallow = true, .leads = true});
  takeKeys(true);
}

void KBanlanceAlert::onEnter() {
  Slice::onEnter();
  // Paired with onExit(), so that the count comes out even however the box is removed.
  if (modal_) GAlertView::countOpen(1);
}

void KBanlanceAlert::onExit() {
  if (modal_) GAlertView::countOpen(-1);
  Slice::onExit();
}

void KBanlanceAlert::addBtn(Ref<LMenu> menu, Vec point, bool closes) {
  if (!menu) return;
  if (closes) closing_.push_back(menu);
  menu->setDelegate(this);
  put(this, menu, {.at = point});
}

void KBanlanceAlert::setTouchUpInSide(LMenu* menu, Vec) {
  // Taps on other buttons reach this too, but leave the box open.
  if (std::none_of(closing_.begin(), closing_.end(), [=](auto& closing) { return closing.get() == menu; })) return;
  leave();
}

bool KBanlanceAlert::key(Key key) {
  if (key != Key::Back) return false;
  leave();
  return true;
}

void KBanlanceAlert::leave() {
  // Told first, while the box is still in its place.
  delegate_.tell(&KBanlanceAlertDelegate::eixtBalanceAlert, this);
  remove();
}

Ref<Node> boxFace(Size size, Vec anchor, Color color) {
  const Sheet fill("usually_1_default.plist"), rim("usually_2_default.plist"); // sprites keep their pictures
  auto face = make<Node>();
  // The face itself has no size, so the anchor is worked into the places of its parts: anchor 0
  // puts the middle at half the size, .5 puts it at the origin.
  const Vec middle{size.w * (.5f - anchor.x), size.h * (.5f - anchor.y)};
  const Size corner = picture("dialogBoxCorner.png")->size(), edge = picture("dialogBoxFrame.png")->size();
  auto add = [&](const char* name, Vec at, Size size, float turn = 0) {
    auto part = put(face.get(), picture(name), {.at = middle + at, .turn = turn});
    // A picture without a size cannot be stretched; dividing by it would give an endless scale.
    if (!part->size().w || !part->size().h) return part;
    part->setScaleX(size.w / part->size().w);
    part->setScaleY(size.h / part->size().h);
    return part;
  };
  add("dialogBoxContent.png", {}, {size.w - 2 * edge.h, size.h - 2 * edge.h})->setColor(color);
  const float x = size.w / 2, y = size.h / 2;
  // Bottom, left, top and right, each half a rim's thickness inside the edge.
  const Vec sides[] = {{0, edge.h / 2 - y}, {edge.h / 2 - x, 0}, {0, y - edge.h / 2}, {x - edge.h / 2, 0}};
  const Vec corners[] = {{-x, -y}, {-x, y}, {x, y}, {x, -y}}; // clockwise, as the pictures are turned
  for (int i = 0; i < 4; i++) {
    // Lengths are those before the turn: the left and right sides (odd i) take the height, less
    // the two corners.
    add("dialogBoxFrame.png", sides[i], {i % 2 ? size.h - 2 * corner.h : size.w - 2 * corner.w, edge.h}, 90 * i);
    // Anchored at its own lower left, each corner piece turns about the corner of the box and so
    // always reaches inwards.
    add("dialogBoxCorner.png", corners[i], corner, 90 * i)->setAnchor({0, 0});
  }
  return face;
}
