#include "navigation/controller.h"
#include "navigation/screens.h"
#include "page.h"
#include "player/equipment.h"
#include "player/levels.h"
#include "player/user.h"

using namespace eng;

static void show(Scene* scene, const char* name, const Value& about = {}) {
  put(scene, make<LTabBarController>())->setLayerNoVisible(screen(name, about));
}

// At a level that opens some of what he does, the first one still under its chain.
static Page smith("blacksmith", [](Scene* scene) {
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(20);
  KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic() = {"Config_of_EquipStrengthen",
                                                                            "Config_of_Smelt", "Config_of_Baptize"};
  show(scene, "KBlacksmithMenu");
});
static Page book("equipment book", [](Scene* scene) { show(scene, "KSynthesizeMenu"); });
static Page attribute("strengthen one attribute", [](Scene* scene) {
  keepSheets();
  Sheet::keep("equipment_stren_default.plist");
  scene->add(screen("KStrengthenDetailLayer", list({make<KEquipInfoModel>("0", 130050), 1})));
});
