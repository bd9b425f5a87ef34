#include "ui/modal_page.h"

#include "ui/alerts.h"

using namespace eng;

ModalPage::ModalPage(int priority, int dim) : Modal(priority, dim) { takeKeys(true); }

bool ModalPage::key(Key key) {
  if (key != Key::Back) return false;
  const Ref<Node> keep(this);
  if (!GAlertView::open()) leave();
  return true;
}
