/*
 * Shows boxes from a queue of callbacks that fill them. show() opens the next box at once unless
 * one is still popping up; leaving removes the current box and opens the next, or calls over()
 * when none waits.
 */
#include "ui/pop_up_queue.h"

#include "effects/steps.h"
#include "engine/scene/stage.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/over_scene.h"

using namespace eng;

void openOnScene(Ref<Node> view) {
  if (auto* scene = stage().running()) scene->add(view, over::news.z);
  else park(view);
}

WPartentAlertView::WPartentAlertView() : ModalPage(over::news.priority, 155) {}

void WPartentAlertView::show(Call<void(Node* box)> fill) {
  waiting_.push_back(std::move(fill));
  if (!appearing_) showNext();
}

void WPartentAlertView::leave() {
  if (box_) box_->remove();
  if (waiting_.empty()) over();
  else showNext();
}

void WPartentAlertView::showNext() {
  // Taken out of the queue before it is called, as it may call show() and change the queue.
  const auto fill = std::move(waiting_.front());
  waiting_.pop_front();
  // Set before the filling, so that a show() from there only queues. It also makes mayLeave()
  // refuse taps until the box has popped up.
  appearing_ = true;
  auto* box = put(this, picture("other/award_alert_view.png"), {.at = middle() + DP(0, 30), .scale = .8f});
  box->cascade(true, true);
  box_ = box;
  const auto [w, h] = box->size();
  YParticleShow::create("A0054_01.plist", {w / 2, h / 2}, .5f, 1)->startActionIn(box, 0); // below what follows
  put(box, picture("alert_title.png"), {.at = {w / 2, h - D(45)}});
  fill(box);
  box->run(seq(popUp(), Call<void()>{this, [this] { appearing_ = false; }}));
}
