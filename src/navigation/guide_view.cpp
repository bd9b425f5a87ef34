/*
 * Shows one step of the guide over the running scene and turns touches into the next step. The
 * constructor builds shade, talk box, arrow and hand from the step's row, and showGuide puts the
 * result on the stage. For a step with an arrow, update() looks for something touchable under the
 * hole; while waits_ is set, the view is hidden but still takes touches. Tapping the target or a
 * button calls setGuideState, which removes this view, so that call has to come last.
 */
#include "navigation/guide_view.h"

#include "engine/io/notices.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "navigation/guide.h"
#include "ui/alerts.h"
#include "ui/busy.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/over_scene.h"
#include "ui/pictures.h"

#include <algorithm>

using namespace eng;

static constexpr int priority = over::guide.priority;

static bool empty(Rect rect) { return rect.w <= 0 || rect.h <= 0; }

// Claims touches outside open_, so that only those in the hole get through. An empty rectangle
// leaves no opening, which the view uses for a hole that is lit but not to be touched.
KTouchNode::KTouchNode(Rect open) : open_(open) { takeTouches({.priority = priority + 1, .swallow = true}); }
bool KTouchNode::ccTouchBegan(const Touch& touch) {
  return reachable(touch.at) && (empty(open_) || !open_.has(touch.at));
}

KPlayerGuideView::KPlayerGuideView(Ref<KGuideInfo> step) : step_(step) {
  setSize(CCPDefine::getWindowSize());
  setAnchor({0, 0});
  cascade(true, false);
  takeTouches({.priority = priority});
  takeKeys(true);
  const Rect hole = KGuideInfo::rect(step->hole);
  put(this, make<KTouchNode>(step->getShowFieldTouchEbable() ? hole : Rect()));
  addShade(hole);
  if (step->getTextFieldW() > 0 && step->getTextFieldH() > 0) addTalk();
  if (step->getArrowType()) {
    addArrow();
    everyFrame(true);
  }
  if (step->getHandType()) addHand();
  // An alert lies below, and has to be answered first.
  notices::on(this, "alerts", &KPlayerGuideView::showOrHide);
}

// Both reasons to hide are tested together, so the end of one does not show the view while the
// other lasts.
void KPlayerGuideView::showOrHide() { setVisible(!waits_ && !GAlertView::open()); }

// What the arrow points at may still slide in, or come with an answer of the server.
void KPlayerGuideView::update(float) {
  if (LNoClickLayer::getIsExist() || KLoadingLayer::isLoading()) return;
  waits_ = !stage().hasTouchable(KGuideInfo::rect(step_->hole).middle());
  everyFrame(waits_);
  showOrHide();
}

void KPlayerGuideView::showGuide(bool follows) {
  showOrHide();
  put(stage().running(), Ref<Node>(this), {.z = over::guide.z});
  const bool atOnce = step_->getGuideSerialNum() == 27; // in the middle of a battle
  if (!follows && !atOnce) {
    setOpacity(0);
    run(fadeIn(1));
  }
  if (talkHint_ && !atOnce) talkHint_->run(forever(seq(delay(1), fadeOut(1), fadeIn(1.5f))));
}

// Around the hole, and darker towards its edges.
void KPlayerGuideView::addShade(Rect hole) {
  constexpr int dark = 178;
  const auto [w, h] = size();
  if (empty(hole)) {
    put(this, shade(black, dark, size()));
    return;
  }
  // Four strips that do not overlap, or the dark would double. In a 320 x 480 window the hole
  // {100, 200, 50, 40} leaves 320 x 200 below, 320 x 240 above, 100 x 40 at the left and 170 x 40
  // at the right.
  const float right = hole.x + hole.w, top = hole.y + hole.h;
  for (Rect part :
       {Rect{0, 0, w, hole.y}, {0, top, w, h - top}, {0, hole.y, hole.x, hole.h}, {right, hole.y, w - right, hole.h}})
    if (!empty(part)) put(this, shade(black, dark, {part.w, part.h}), {.at = {part.x, part.y}});
  put(this, slice("guide_shade.png", {hole.w, hole.h}), {.at = hole.middle(), .opacity = dark});
  put(this, slice("guide_light_frame.png", {hole.w + D(10), hole.h + D(10)}), {.at = hole.middle()})
      ->run(pulse(.7f, 1));
}

void KPlayerGuideView::addTalk() {
  const Size box{step_->getTextFieldW(), step_->getTextFieldH()};
  const Vec anchor = KGuideInfo::vec(step_->npc);
  // The npc cells give the talk box's upper left corner. She stands 18 units lower than that and
  // behind the box, which covers that part of her.
  auto* npc = put(this, picture("guide_npc.png"), {.at = anchor + DP(0, -18), .anchor = {0, 0}, .z = 3});
  // Where she hides what she speaks of, she stands at the other end, if that is better.
  const Rect lit = KGuideInfo::rect(step_->hole), left = npc->box();
  // With a box 200 wide and a figure 60 wide, the other place begins 140 from the left. She stays
  // if the hole meets both.
  const Rect right{anchor.x + box.w - left.w, left.y, left.w, left.h};
  if (!empty(lit.cut(left)) && empty(lit.cut(right))) {
    npc->flip(true, false);
    npc->setAt({right.x, right.y});
  }
  talkBox_ = put(this, slice("guide_npc_talk_box.png", box), {.at = anchor - Vec{0, box.h}, .anchor = {0, 0}, .z = 4});
  talkBox_->cascade(true, false);

  // Grows with what stands at the foot: 8 units, 24 with skip, 50 with an answer button. The text
  // gets the height left between this and 8 units below the top.
  float foot = D(8); // below the text
  if (step_->ends() == GuideEnd::Tap) {
    auto hint = picture("guide_talk_skip.png");
    talkHint_ = put(talkBox_, hint, {.at = {box.w - hint->size().w, hint->size().h / 2 + D(9)}});
  }
  auto answer = [&](const char* caption, float fromRight, Call<void()> tapped) {
    addButton(captioned(caption, DS(70, 40)), {box.w - D(fromRight), D(30)}, tapped);
    foot = D(50);
  };
  if (step_->ends() == GuideEnd::Button) {
    if (step_->getComfirmType())
      answer("btn_yes.png", 120, {this, [this] {
                                    auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
                                    const int step = guide->getGuideSerialNum();
                                    guide->gotoLayerBySerialNum(step);
                                    // A screen that is not open yet has ended the guide.
                                    if (guide->getGuideSerialNum() == step)
                                      guide->setGuideState(step_->getComfirmNext());
                                  }});
    if (step_->getCancelType())
      answer("btn_no.png", 50,
             {this, [this] { KPlayerGuideSystem::shareKPlayerGuideSystem()->setGuideState(step_->getCancelNext()); }});
  }
  if (const int target = step_->getSkipToSerialNum()) {
    auto skip = LMenu::create(DS(70, 40));
    auto face = picture("guide_skip.png");
    face->setScale(.6f);
    skip->setSprite(face);
    foot = std::max(foot, D(24));
    addButton(skip, DP(30, 14), [target] {
      if (target == 20) guideNeeds.firstStage();
      KPlayerGuideSystem::shareKPlayerGuideSystem()->setGuideState(target);
    });
  }
  const Size room{box.w - 2.5f * D(11), box.h - foot - D(8)};
  put(talkBox_, fitted(step_->getText(), D(11), room, {.box = {room.w, 0}, .align = Align::Left}),
      {.at = {box.w / 2, foot + room.h / 2}});
}

void KPlayerGuideView::addButton(Ref<LMenu> button, Vec at, Call<void()> tapped) {
  button->setTouchDispatcher(true, priority);
  button->setTarget([tapped] { tapped(); });
  put(talkBox_, button, {.at = at});
}

// Its tip is at the lower right as drawn, and it bobs towards the tip.
void KPlayerGuideView::addArrow() {
  // Type 1 points right and down, 2 right and up, 3 left and down, 4 left and up; for type 1 the
  // way is 6 to the right and 8 down.
  const int type = step_->getArrowType();
  const bool left = type == 3 || type == 4, up = type == 2 || type >= 4;
  auto arrow = picture("guide_arrow.png");
  arrow->flip(left, type == 2 || type == 4);
  const Vec way = DP(left ? -6 : 6, up ? 8 : -8);
  put(this, arrow, {.at = KGuideInfo::vec(step_->arrow), .z = 5})
      ->run(forever(seq(easeOut(1.9f, moveBy(.5f, way)), easeOut(1.9f, moveBy(.5f, Vec{} - way)))));
}

void KPlayerGuideView::addHand() {
  const Vec start = KGuideInfo::vec(step_->handStart), end = KGuideInfo::vec(step_->handEnd);
  const int turned = step_->gethandArrow();
  auto* ring = put(this, picture("guide_hand_circle.png"), {.at = start, .z = 9, .hidden = true});
  auto hand = picture("guide_hand.png");
  // Mirroring moves the fingertip to the other upper corner, so the anchor changes sides with it
  // and the tip stays on the start point.
  const bool mirrored = turned == 3 || turned == 4;
  hand->flip(mirrored, false);
  auto* shown = put(this, hand,
                    {.at = start,
                     .anchor = {mirrored ? 1.f : 0.f, 1},
                     .z = 10,
                     .turn = turned == 2   ? -45.f
                             : turned == 4 ? 45.f
                                           : 0.f});
  // Under the finger's tip, where it presses, drags and lets go.
  auto effect = [ring, shown](Action action) {
    // The last release left the ring invisible and at double size, so its place, scale and opacity
    // are set anew before it is shown.
    return [=] {
      ring->stopActions();
      ring->setAt(shown->at());
      ring->setScale(.7f);
      ring->setOpacity(255);
      ring->setVisible(true);
      ring->run(action);
    };
  };
  // The release takes .5 seconds, shorter than the .7 that follow it in a tap, so the ring has
  // faded before the next press.
  auto press = effect({}), drag = effect(moveTo(2, end)), release = effect(all(fadeOut(.5f), scaleTo(.5f, 2)));
  if (step_->getHandType() == 1)
    shown->run(forever(seq(scaleTo(.15f, .8f), press, delay(.05f), release, scaleTo(.15f, 1), delay(.55f))));
  else
    shown->run(
        forever(seq(scaleTo(1, .8f), drag, moveTo(2, end), release, scaleTo(1, 1), delay(1), moveTo(.2f, start))));
}

// Taps.

bool KPlayerGuideView::isTarget(Vec point) const {
  const bool inHole = KGuideInfo::rect(step_->hole).has(point);
  switch (step_->ends()) {
  case GuideEnd::Tap: return true;
  case GuideEnd::TapInHole: return inHole;
  case GuideEnd::TapInField: return KGuideInfo::rect(step_->touchField).has(point) || (step_->getArrowType() && inHole);
  default: return false;
  }
}

bool KPlayerGuideView::ccTouchBegan(const Touch& touch) {
  // Hidden only by an alert, the view leaves the touch to others. Hidden because it waits, it
  // takes the touch but not as a press on the target, so it can only count as vain.
  if (!visible() && !waits_) return false;
  pressed_ = !waits_ && isTarget(touch.at);
  return true;
}

void KPlayerGuideView::ccTouchEnded(const Touch& touch) {
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  if (std::exchange(pressed_, false) && visible() && isTarget(touch.at)) {
    if (step_->ends() == GuideEnd::Tap) sound::effect("audio/tap.mp3"); // else what lies below sounds
    guide->setGuideState(step_->getNextGuideSerialNum());
    return;
  }
  // Without an arrow, the screen may need many touches there.
  const bool used =
      !step_->getArrowType() && step_->getShowFieldTouchEbable() && KGuideInfo::rect(step_->hole).has(touch.at);
  // show() makes a new view for a step, so vain touches are counted per view, not over the whole
  // guide.
  if (!used && ++vainTouches_ == 10) guide->stop(); // whatever the player is to do here, he cannot
}
