/*
 * Counts derived boxes among the open alerts while they are on stage, and shows queued nodes one
 * by one under a controller that is held weakly and added to the running scene; the tap that takes
 * the last node away removes the controller too.
 */
#include "ui/alert_views.h"

#include "engine/scene/stage.h"
#include "ui/alerts.h"

using namespace eng;

void TCommonAlertView::onEnter() {
  ModalPage::onEnter();
  GAlertView::countOpen(1);
}

void TCommonAlertView::onExit() {
  GAlertView::countOpen(-1);
  ModalPage::onExit();
}

static Weak<TAlertController> current;

TAlertController* TAlertController::shareAlertController() {
  if (!current && stage().running()) {
    auto controller = make<TAlertController>();
    current = controller;
    stage().running()->add(controller, over::newsQueue.z);
  }
  return current.get();
}

void TAlertController::release() {
  // The Ref keeps the controller alive while it is removed, after current has been cleared.
  if (Ref<TAlertController> controller = std::exchange(current, nullptr).get()) controller->remove();
}

void TAlertController::addAlert(Ref<Node> alert) {
  if (!alert) return;
  queue_.push_back(alert);
  if (!alert_) showAlert();
}

void TAlertController::showAlert() {
  alert_ = put(this, queue_.front());
  queue_.pop_front();
  showing_ = true;
  after("shown", .5f, [this] { showing_ = false; });
}

void TAlertController::leave() {
  if (alert_) alert_->remove();
  if (queue_.empty()) release();
  else showAlert();
}
