/*
 * Turns the back key into a request to leave, which mayLeave() can refuse; the key counts as used
 * either way.
 */
#include "ui/modal_page.h"

using namespace eng;

ModalPage::ModalPage(int priority, int dim) : Modal(priority, dim) { takeKeys(true); }

bool ModalPage::key(Key key) {
  if (key != Key::Back) return false;
  tryToLeave();
  return true;
}

void ModalPage::tryToLeave() {
  // leave() may remove the page, so this reference keeps it alive until the call is over.
  const Ref<Node> keep(this);
  if (mayLeave()) leave();
}
