/*
 * Lays out a full-screen page in its constructor, with title picture and cross as options, and
 * closes itself through leave().
 */
#include "navigation/detail_page.h"

#include "engine/draw/sprite.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"

using namespace eng;

DetailPage::DetailPage(std::string_view title, bool cross) : ModalPage(-128) {
  auto face = slice("other/card_detail_background_lottery.jpg");
  face->setSize({face->size().w, face->size().h + CCPDefine::extraHeight()});
  ground = put(this, face, {.at = middle()});
  // The ground grew by the extra height; half of it below the body keeps the body in the middle.
  body = put(ground, make<Node>(), {.at = {0, CCPDefine::extraHeight() / 2}});
  body->setSize(DS(320, 480));
  if (!title.empty()) put(ground, picture(title), {.at = {ground->size().w / 2 - D(4), ground->size().h - D(32)}});
  if (cross) addCross(ground, {this, &DetailPage::tryToLeave});
}

void DetailPage::leave() { closeScreen(this); }
