/*
 * Fills the shared bag with a piece of each kind and shows it in lists made for different choices,
 * and one piece in detail. The list pages go through the same helper and differ only in the choice
 * they pass on. The bag outlives a page, so it is filled just once and must be ready before a
 * screen is made.
 */
#include "equipment/bag.h"
#include "equipment/detail.h"
#include "equipment/prop_detail.h"
#include "navigation/controller.h"
#include "page.h"

using namespace eng;

namespace {

auto* bag() { return KEquipSystem::shareKEquipSystem(); }

// Some of everything, strengthened and worn, with the longest names.
void fillBag() {
  // Pages share the bag; filling it again would add every piece twice.
  if (!bag()->getEquipInfoModelList().empty()) return;
  int id = 0;
  for (auto& row : bag()->getEquipList()->rows()) {
    id++;
    // Ids start at 1, and each fifth piece belongs to somebody.
    auto equip = make<KEquipInfoModel>(std::to_string(id), row, id % 5 ? "0" : "somebody");
    // The remainder keeps the level below the maximum: id 20 with a maximum of 60 gives 140 % 60,
    // so 20.
    if (equip->getEquipCanStrengthen()) equip->setStrengthenLevel(id * 7 % equip->getEquipStrengthenMaxLevel());
    equip->setRestoreSmelt(row->getSmeltCount());
    equip->setExtAttLevelByQuality();
    bag()->addEquipInfoModelToList(equip);
  }
  bag()->getEquipInfoModelList()[0]->getEquipInfo()->setEquipName("ดาบแห่งรุ่งอรุณของกษัตริย์องค์สุดท้าย");
  // Comes last, because it works from the finished list.
  bag()->analyzeSynthesizeInfoFromList();
}

Page list(std::string name, EquipChoice about) {
  // The choice is copied, since the function runs after list() has returned.
  return {"equipment " + name, [about](Scene* scene) {
            fillBag();
            auto* main = put(scene, make<LTabBarController>());
            main->setLayerNoVisible(make<KEquipPack>(about));
          }};
}
Page sale = list("1 to sell", {.kind = EquipChoice::Sell});
Page strengthening = list("2 to strengthen", {.kind = EquipChoice::Strengthen});
Page fusion = list("3 to fuse", {.kind = EquipChoice::Fuse});
Page recipes = list("4 recipes", {.kind = EquipChoice::BasicRecipes, .library = true});
Page materials = list("5 recipes of materials", {.kind = EquipChoice::MaterialRecipes});
Page guild = list("6 for the guild", {.kind = EquipChoice::Contribute, .rate = .1f, .allowance = [] { return 300; }});

Page piece("equipment 7 piece", [](Scene* scene) {
  fillBag();
  // Takes the 27th piece, so the bag must hold that many, and copies it to keep the changes below
  // out of the bag.
  auto equip = bag()->getEquipInfoModelList()[26]->copyWithZone();
  equip->setEquipId("nobody's"); // own ones show as they are in the bag
  equip->setStrengthenLevel(50);
  equip->setStrCritVal(1234);
  equip->setHPVal(123456);
  equip->setHPCritVal(12345);
  // The three lists belong together by index: attribute "101" has the value "12" and is active.
  equip->setArrExtAttribute({"101", "104"});
  equip->setArrExtAttValue({"12", "120"});
  equip->setArrExtAttIsAct({"1", "1"});
  keepSheets();
  Sheet::keep("equipment_stren_default.plist");
  scene->add(make<KEquipDetail>(nullptr, equip, DP(160, 240), EquipToView));
});

} // namespace
