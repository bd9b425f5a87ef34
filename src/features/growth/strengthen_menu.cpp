// The way to all that makes heroes stronger.
#include "navigation/screens.h"
#include "navigation/way_menu.h"
#include "player/levels.h"
#include "ui/badge.h"
#include "ui/guide_hooks.h"

using namespace eng;

// The order of the ways matters, since the constructor marks the first by its index and scrolls to
// the breakthroughs by a fixed amount. Whoever adds or moves a way must adjust both.
class YCardIntensifyMenu : public WayMenu {
public:
  // The last two ways open the same view, told apart by the value 0 or 1 that goes with its name.
  YCardIntensifyMenu()
      : WayMenu(
            "blacksmith_strengthe_title.png",
            {{"CardComb_titletxt_row.png", "CardComb_Icon.png", "Config_of_HeroTeam", opens("MCardCombView"), {1122}},
             {"talent_title_row.png", "talent_icon.png", "Config_of_Talent", opens("MTalentSelect"), {1117}},
             {"blacksmith_evolution_titile.png", "blacksmith_evolution_icon.png", "", opens("WEvoleHeroLayer"), {1065}},
             {"blacksmith_fragment_words.png",
              "blacksmith_fragment_icon.png",
              "",
              opens("KFragmentLayer"),
              {},
              {23, 1067}},
             {"blacksmith_breakthrough_title.png", "blacksmith_breakthrough_icon.png", "Config_of_Breakup",
              opens("YCardBreakthrough")},
             {"blacksmith_immolation_title.png",
              "blacksmith_immolation_icon.png",
              "Hero_Sacrifice",
              opens("ZHeroImmolationView", 0),
              {},
              {24, 1069}},
             {"blacksmith_fragemtn_immolation_title.png",
              "blacksmith_fragment_immolation_icon.png",
              "BreakCard_Sacrifice",
              opens("ZHeroImmolationView", 1),
              {},
              {25, 1070}}}) {
    // Index 0 is the way to MCardCombView. The name asked about must stay the one given in that
    // entry, or the mark could appear while the way is still closed.
    if (isOpenForPlayer("Config_of_HeroTeam")) addMark(0, TNumberIcon::create(-1));
    const int step = guideHooks.getGuideSerialNum();
    if (step == 1072 || step == 1073) scrollDown(2); // to the breakthroughs
  }
};
static const screens::Row row("YCardIntensifyMenu", [] { return make<YCardIntensifyMenu>(); });
