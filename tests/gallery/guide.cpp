/*
 * Shows single steps of the player's guide over the home screen. show() puts a tab bar controller
 * with the home menu in the scene, looks the step up by its serial in a newly read table, lets the
 * page change its cells and then lays the guide view over it all. The last page goes without a
 * step and shows the guide menu in the controller.
 */
#include "navigation/controller.h"
#include "navigation/guide_menu.h"
#include "navigation/guide_view.h"
#include "navigation/home_menu.h"
#include "page.h"

using namespace eng;

// A step over the home screen, with cells other than those of the table.
static void show(
    Scene* scene, int serial, void (*change)(KGuideInfo&) = [](KGuideInfo&) {}) {
  put(scene, make<LTabBarController>())->setLayerNoVisible(make<LHomeMenu>());
  // Each call makes its own table, so cells changed for one page do not turn up in the next.
  auto table = make<KGuideInfoList>();
  table->init();
  Ref<KGuideInfo> step = table->find(serial);
  // Runs before the view is made from the step. The default change does nothing and leaves the
  // cells of the table.
  change(*step);
  make<KPlayerGuideView>(step)->showGuide(true);
}

static Page talk("guide talks", [](Scene* scene) { show(scene, 1); });
static Page board("guide shows the heroes", [](Scene* scene) { show(scene, 2); });
static Page features("guide shows the features", [](Scene* scene) { show(scene, 3); });
static Page bar("guide shows the upper bar", [](Scene* scene) { show(scene, 4); });
static Page tabs("guide shows the tabs", [](Scene* scene) { show(scene, 5); });
static Page tab("guide shows a tab", [](Scene* scene) { show(scene, 1045); });
static Page feature("guide shows a feature", [](Scene* scene) { show(scene, 1020); });
static Page question("guide asks", [](Scene* scene) { show(scene, 200); });
static Page hand("guide drags, and can be skipped", [](Scene* scene) {
  // Step 1 serves as the base. These six cells are overwritten with text, as a table would bring
  // them, and the other cells stay as they were read.
  show(scene, 1, [](KGuideInfo& step) {
    step.fill(Column<23>(), "2");
    step.fill(Column<24>(), "200");
    step.fill(Column<25>(), "400");
    step.fill(Column<26>(), "500");
    step.fill(Column<27>(), "300");
    step.fill(Column<33>(), "50");
  });
});
static Page menu("guide menu",
                 [](Scene* scene) { put(scene, make<LTabBarController>())->setLayerNoVisible(make<KGuideMenu>()); });
