/*
 * Shows what a player can share: a level, a chapter, an invitation, a card and a photo. The first
 * two put a controller on the scene before they call the sharing code; the others need none.
 */
#include "heroes/stage_progress.h"
#include "navigation/controller.h"
#include "page.h"
#include "sharing/box.h"
#include "sharing/panel.h"
#include "sharing/picture.h"

using namespace eng;

static Page level(
    "share 1 a level",
    [](Scene* scene) {
      put(scene, make<LTabBarController>());
      LShareAccountUi::showUpGrade(60);
    },
    1);
static Page chapter(
    "share 2 an elite chapter",
    [](Scene* scene) {
      put(scene, make<LTabBarController>());
      // The result of getStage is dereferenced at once, so stage 200300 must exist.
      LShareAccountUi::showClearance(*StageProgress::shareStageProgress()->getStage(200300), true, scene);
    },
    1);
static Page invitation("share 3 an invitation", [](Scene*) { LShareLayer::invite(); });
static Page card("share 4 a card", [](Scene* scene) {
  // The slice is a temporary that lives until the call to create is over.
  scene->add(KShareImgLayer::create(slice("other/award_alert_view.png", DS(200, 250)).get(), ShareEvolution));
});
static Page photo(
    "share 5 a photo",
    [](Scene* scene) {
      auto photo = pictureOf(picture("other/card_detail_background_lottery.jpg").get());
      scene->add(KShareImgLayer::create(photo, "I passed three friends!", ShareScore));
    },
    2);
