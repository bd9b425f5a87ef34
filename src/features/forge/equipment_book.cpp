// The equipment book: all recipes, by grade.
#include "equipment/bag.h"
#include "navigation/screens.h"
#include "navigation/way_menu.h"
#include "ui/guide_hooks.h"
#include "ui/scroll_board.h"

using namespace eng;

// The grade is captured by value, so the returned function can run long after this call; each run
// builds a new pack in library mode.
static Call<Ref<Node>()> recipes(EquipChoice::Kind grade) {
  return [=] { return make<KEquipPack>(EquipChoice{.kind = grade, .library = true}); };
}

class KSynthesizeMenu : public WayMenu {
public:
  KSynthesizeMenu()
      : WayMenu("title_equipment_illustrated.png",
                {{"cell_base_illustrated.png", "", "", recipes(EquipChoice::BasicRecipes), {1004}},
                 {"cell_senior_illustrated.png", "", "", recipes(EquipChoice::AdvancedRecipes)},
                 {"cell_god_illustrated.png", "", "", recipes(EquipChoice::GodRecipes)}}) {
    // The base constructor has finished by now, so the board exists. Only at guide number 110 is
    // it moved to its bottom.
    if (guideHooks.getGuideSerialNum() == 110) board->setBottom();
  }
};
static const screens::Row row("KSynthesizeMenu", [] { return make<KSynthesizeMenu>(); });
