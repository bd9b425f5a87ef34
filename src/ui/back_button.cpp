/*
 * Lays the button on a plate that hangs by its upper right corner, so the plate carries it along.
 */
#include "ui/back_button.h"

using namespace eng;

LButton* addBackButton(Node* panel, Vec corner, Call<void()> tapped) {
  auto* plate = put(panel, picture("backBg_button_unselected.png"), {.at = corner, .anchor = {1, 1}, .z = 5});
  auto* button = put(plate, LButton::create("back_button_unselected.png"), {.anchor = {0, 0}});
  button->setTarget([tapped] { tapped(); });
  return button;
}
