// The blacksmith: the way to all that is done with equipment.
#include "equipment/bag.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "navigation/way_menu.h"
#include "ui/feature_lock.h"
#include "ui/scroll_board.h"

using namespace eng;

// Gives back a maker, so the bag page is built when the way is taken and not when the table is
// filled.
static Call<Ref<Node>()> toBag(EquipChoice::Kind kind) {
  return [=] { return make<KEquipPack>(EquipChoice{.kind = kind}); };
}

// These count from 0 in the table below: the synthesis row is its fourth entry, the material
// recipes its seventh. Moving a way means changing them too, or the marks land on the wrong rows.
enum { Equipment = 3, Materials = 6 }; // rows
static const std::vector<Way> ways = {
    {"blacksmith_strengthen_words.png",
     "blacksmith_strengthen_icon.png",
     "Config_of_EquipStrengthen",
     opens("KEquipFusion"),
     {111, 1098}},
    {"equip_fusion.png", "equip_fusion_icon.png", "Config_of_Smelt", opens("KEquipFusion", 1)},
    {"equip_baptize.png", "equip_baptize_icon.png", "Config_of_Baptize", opens("TEquipBaptizeView")},
    {"blacksmith_item_words.png", "blacksmith_item_icon.png", "", toBag(EquipChoice::Synthesize), {1004}},
    {"equip_disassembly.png",
     "equip_disassembly_icon.png",
     "Config_of_Equipment_Disassembly",
     opens("TEquipDisassembly", 0),
     {},
     {30, 1083}},
    {"equip_purge.png",
     "equip_purge_icon.png",
     "Config_of_Equipment_Purify",
     opens("TEquipDisassembly", 1),
     {},
     {31, 1082}},
    {"blacksmith_material_words.png", "blacksmith_material_icon.png", "", toBag(EquipChoice::MaterialRecipes), {118}},
    {"blacksmith_fix_words.png", "blacksmith_fix_icon.png", "Config_of_EquipFix", toBag(EquipChoice::Repair)}};

// Only the chain of the first way is there for the player to break.
static const std::vector<Way>& withoutOldChains() {
  // Entries are told apart by address, so the loop has to go by reference; with copies, the first
  // would lose its chain as well.
  for (auto& way : ways)
    if (&way != &ways[0]) dropOldChain(way.lock);
  return ways;
}

class KBlacksmithMenu : public WayMenu, public KEquipSystemNotification, public KPlayerGuideNotification {
public:
  // The chains are dropped while the argument for WayMenu is worked out, before the base builds
  // its rows. The marks come after the base, as addMark() needs those rows.
  KBlacksmithMenu()
      : WayMenu("title_my_equipment.png", withoutOldChains()), equipment_(addMark(Equipment, picture("friend_n.png"))),
        materials_(addMark(Materials, picture("friend_n.png"))) {
    // Sets the marks once by hand, since the registration that follows only serves later changes.
    canSynthesizedNotification();
    KEquipSystem::shareKEquipSystem()->registerNotificationList(this);

    const int step = guideHooks.getGuideSerialNum();
    if (step == 1003 || step == 1004) scrollDown(1); // to the equipment
    // Only at this step does the menu listen to the guide, and it does so until
    // guideEndNotification() is told of 1077.
    if (step == 1097) KPlayerGuideSystem::shareKPlayerGuideSystem()->setDelegate(this);
  }

private:
  // What could be made at once.
  void canSynthesizedNotification() override {
    // A mark shows exactly when its list has something in it, so an emptied list hides it again.
    auto* bag = KEquipSystem::shareKEquipSystem();
    equipment_->setVisible(!bag->getCanSynthesizeEquipList().empty());
    materials_->setVisible(!bag->getCanSynthesizeMaterialList().empty());
  }

  // The list stands still while the guide points at one of its rows.
  void guideEndNotification(int next) override {
    // Step 1098 locks the list and 1077 frees it. Other steps change nothing, so the lock lasts
    // through whatever comes between the two.
    if (next == 1098) board->setVerticalDragging(false);
    if (next != 1077) return;
    board->setVerticalDragging(true);
    KPlayerGuideSystem::shareKPlayerGuideSystem()->setDelegate({});
  }

  Node *const equipment_, *const materials_;
};
static const screens::Row row("KBlacksmithMenu", [] { return make<KBlacksmithMenu>(); });
