/*
 * Puts the logo in the middle of a 320 by 480 screen and runs the animation that the box itself
 * supplies.
 */
#include "app/logo_box.h"
#include "page.h"

static Page logo("animated logo", [](eng::Scene* scene) {
  auto* box = put(scene, eng::make<LogoBox>(), {.at = DP(160, 240)});
  box->run(box->getAnimation());
});
