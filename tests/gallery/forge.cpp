/*
 * Shows the smith's screens with invented pieces and fixed amounts of coins. Most go through
 * show(), which sets a named screen into a fresh tab bar controller; the others are added to the
 * scene directly. Level, coins and bag live in shared systems, so each page sets what it needs
 * before it builds its screen.
 */
#include "forge/training_amount.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "page.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/levels.h"
#include "player/user.h"

using namespace eng;

// The value is passed on to the named screen; left out, the screen gets an empty one.
static void show(Scene* scene, const char* name, const Value& about = {}) {
  put(scene, make<LTabBarController>())->setLayerNoVisible(screen(name, about));
}

// At a level that opens some of what he does, the first one still under its chain.
static Page smith("blacksmith", [](Scene* scene) {
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(20);
  // Replaces the whole list through the returned reference, so only these three entries count as
  // opened.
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

// The serial picks the kind and the level its strength; the amounts to be restored are the same
// for all pieces.
static Ref<KEquipInfoModel> piece(int serial, int level) {
  auto equip = make<KEquipInfoModel>("piece", serial);
  equip->setStrengthenLevel(level);
  equip->setExtAttLevelByQuality();
  equip->setPurgeRestoreCoin(12345678);
  equip->setPurgeRestoreSmelt(1234);
  equip->setPurgeRestoreRareSmelt(25);
  equip->setPurgeRestorePrepaid(130);
  return equip;
}
static Page disassembly("forge 1 disassembly", [](Scene* scene) { show(scene, "TEquipDisassembly", 0); });
static Page apart("forge 2 disassembly", [](Scene* scene) {
  // This piece goes into the shared bag, while the one to take apart is handed straight to the
  // screen.
  KEquipSystem::shareKEquipSystem()->addEquipInfoModelToList(make<KEquipInfoModel>("tool", 500005));
  // The first entry picks the part of the screen, 0 for disassembly and 1 for purge, and the
  // second is the piece. The page before passes just 0 and so no piece.
  show(scene, "TEquipDisassembly", list({0, piece(130027, 0)}));
});
static Page purge("forge 3 purge", [](Scene* scene) {
  show(scene, "TEquipDisassembly", list({1, piece(130050, 60)}));
});
static Page fusion("forge 4 fusion", [](Scene* scene) { show(scene, "KFusionMenu"); });

static Page extras("forge 5 extra attributes", [](Scene* scene) {
  auto equip = piece(130051, 50);
  // Three lists read by index: the last attribute, "308", has the value "0" and isn't active.
  equip->setArrExtAttribute({"305", "304", "315", "308"});
  equip->setArrExtAttValue({"300", "420", "10", "0"});
  equip->setArrExtAttIsAct({"1", "1", "1", "0"});
  show(scene, "TEquipBaptizeView", equip);
});
// Sets the coins outright instead of adding, so the two training pages don't depend on which was
// shown first.
static void giveCoins(int64_t coins) {
  KCoinSystem::shareKCoinSystem()->setCoin(coins);
  KUserInformationModel::shareKUserInformationModel()->setFusionRarePoints(9999);
}
static Page trainings("forge 6 many trainings", [](Scene* scene) {
  keepSheets();
  Sheet::keep("equipment_stren_default.plist");
  giveCoins(7000000);
  // The callback is empty, as the page only shows the view.
  scene->add(make<PMultTrainingConfrimView>(5500, 6, Call<void(int)>{}));
});
static Page noTraining("forge 7 no training", [](Scene* scene) {
  giveCoins(0);
  scene->add(make<PMultTrainingConfrimView>(5500, 6, Call<void(int)>{}));
});
