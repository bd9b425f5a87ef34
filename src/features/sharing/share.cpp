/*
 * Gives the sharing screens their card snapshot, button and result alert.
 */
#include "sharing/share.h"

#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"

using namespace eng;

Ref<Canvas> pictureOf(Node* card) {
  const Vec anchor = card->anchor();
  // The snapshot is taken with the anchor in the corner; afterwards the card gets its own back, so
  // its place on screen is kept.
  card->setAnchor({0, 0});
  auto picture = snapshot(card, card->size());
  card->setAnchor(anchor);
  return picture;
}

Ref<LMenu> shareButton() {
  auto button = LMenu::create("share/fackbookbt.png");
  put(button.get(), picture("share/fackbookfont.png"), {.at = {button->size().w / 2, -D(7)}});
  return button;
}

void tellShared(const ShareRet& result) {
  GAlertView::create(result.flag == 0 ? "A-155" : "A-156", {{"T-009"}}, overGuide);
}
