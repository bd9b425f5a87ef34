/*
 * Builds actions that callers run on their own nodes, and draws nodes into canvases for outlines
 * and saved pictures. The actions hold no state here. The drawing functions borrow a live node:
 * they move it into the canvas, draw it, and put it back as it was.
 */
#include "ui/effects.h"

#include "engine/widgets/menu.h"
#include "ui/pictures.h"

#include <cmath>

using namespace eng;

Action KCommonFunction::rotateBySpeedShift(float duration, float rate, float angle) {
  // Half the time and half the angle, so that both parts together make the whole turn.
  const Action half = turnBy(duration / 2, angle / 2);
  return seq(easeIn(rate, half), easeOut(rate, half));
}

Action KCommonFunction::rock(float angle) {
  // The turns are absolute: a node that stood at an angle ends upright, after 0.4 s.
  return seq(turnTo(.05f, -angle), turnTo(.1f, angle), turnTo(.1f, -angle), turnTo(.1f, angle), turnTo(.05f, 0));
}

void KCommonFunction::addLockActions(Node* sprite, Node* node) {
  node->run(rock(3));
  sprite->run(rock(3));
}

Action KCommonFunction::glint(float t1, float o1, float wait, float t2, float o2) {
  return forever(seq(fadeTo(t2, int(o2)), fadeTo(t1, int(o1)), delay(wait)));
}

Action KCommonFunction::glint_2(float t1, float o1, float wait, float t2, float o2) {
  return seq(fadeTo(t1, int(o1)), delay(wait), fadeTo(t2, int(o2)));
}

Action KCommonFunction::shakeAction(float angle, float scaleDelta, float count, float step) {
  // Each round has eight steps, so a count of 3 with steps of .05 takes 1.2 s. A fraction of the
  // count is cut off, and the node ends upright at scale 1.
  return times(uint32_t(count),
               seq(turnTo(step, angle), scaleTo(step, 1 + scaleDelta), turnTo(step, 0), scaleTo(step, 1),
                   turnTo(step, -angle), scaleTo(step, 1 - scaleDelta), turnTo(step, 0), scaleTo(step, 1)));
}

float KCommonFunction::getDoublePointRotation(Vec from, Vec to) {
  const float dx = to.x - from.x, dy = to.y - from.y;
  // Straight to the right, and also two equal points, which would divide 0 by 0.
  if (dy == 0 && dx >= 0) return 90;
  float angle = float(std::atan(double(dy / dx)) * 180 / 3.14); // paths and pictures were made with this value
  // The slope alone gives -90 to 90 and is the same in opposite directions; these two steps bring
  // it to the full circle, counterclockwise from the right. For dx 10 and dy -10, -45 becomes 135,
  // then 315, and the result is 135: right and down.
  if (angle <= 0) angle += 180;
  if (dy < 0) angle += 180;
  return 450 - angle;
}

Ref<Canvas> KCommonFunction::createStroke(Label* label, float width, Color color) {
  const Vec at = label->at(), anchor = label->anchor();
  const Color own = label->color();
  // Taken before the label is moved, as the stroke is centred on it at the end.
  const Rect box = label->box();
  const Size size = label->size();

  label->setAnchor({.5f, .5f});
  label->setColor(color);
  auto stroke = make<Canvas>(Size{size.w + 2 * width, size.h + 2 * width});
  stroke->begin(black, 0);
  // Draws the label 24 times in the outline's colour, on a circle as wide as the outline; together
  // the copies make its rim. The canvas is wider by that much on each side, so nothing is cut off.
  for (int angle = 0; angle < 360; angle += 15) {
    const Angle way{float(angle)};
    label->setAt({size.w / 2 + width + way.sin * width, size.h / 2 + width + way.cos * width});
    stroke->draw(label);
  }
  stroke->end();
  label->setAt(at);
  label->setAnchor(anchor);
  label->setColor(own);
  stroke->setAt(box.middle());
  return stroke;
}

void KCommonFunction::setColorBySprite(Node* node, Color color) {
  if (!node) return;
  node->setColor(color);
  if (node->cascadesColor()) return; // they darken with it
  for (int i = 0; i < node->count(); i++) node->childAt(i)->setColor(color);
}

void outline(Label* label, float width, Color color) {
  constexpr int tag = 5004;
  // Without this, each new text would add another outline to the old ones.
  if (auto* old = label->child(tag)) old->remove();
  label->cascade(true, false);
  // createStroke() places the stroke for the label's parent; as a child of the label it needs the
  // label's own middle instead.
  put(label, KCommonFunction::createStroke(label, width, color), {.at = label->middle(), .z = -1, .tag = tag});
}

Action popUp() {
  // The scaling begins 0.1 s after the fade, from whatever scale the panel has then, and settles
  // at 1 after 0.52 s.
  return all(fadeIn(.4f),
             seq(delay(.1f), backOut(scaleTo(.2f, 1.05f)), backOut(scaleTo(.12f, .97f)), backOut(scaleTo(.1f, 1))));
}

Ref<LMarquee> LMarquee::create() {
  auto marquee = make<LMarquee>();
  marquee->setPicture("click_select.png");
  marquee->run(pulse(1.2f, .6f));
  return marquee;
}

Action WFlopCardAnimation::createWithSprite(Node* front, Ref<Node> back) {
  return turnOver(.8f, {front, [=] {
                          // An item changes its pictures and a plain node its children; a node of
                          // another kind turns but keeps its face.
                          if (auto* item = as<Item>(front)) {
                            item->setPictures(back);
                          } else if (exactly<Node>(front)) {
                            front->clear();
                            front->add(back);
                          }
                        }});
}

bool YCardImage::importImg(Node* node, const std::string& path) {
  const Vec at = node->at(), anchor = node->anchor();
  // With its lower left corner at the origin, the node fills the snapshot exactly.
  node->setAnchor({0, 0});
  node->setAt({0, 0});
  auto picture = snapshot(node, node->size());
  node->setAnchor(anchor);
  node->setAt(at);
  return picture->save(path);
}
