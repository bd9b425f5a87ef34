// The way to all that is done with skills.
#include "growth/way_menu.h"
#include "heroes/card_list.h"
#include "navigation/guide.h"
#include "navigation/screens.h"

using namespace eng;

static void chooseWhoIsLentSkills() {
  pushScreen(make<LCardListShow>(HeroChoice{.kind = HeroChoice::LinkMaster}));
  // Follows the push, so that the list is already open when the guide begins.
  guideOnce(35, 1086);
}

class KSkillMenuLayer : public WayMenu {
public:
  KSkillMenuLayer()
      : WayMenu(
            "title_skills.png",
            {{"skill_upgrade_words.png", "skill_upgrade_icon.png", "", [] { pushScreen(screen("GTechUpgradeUI")); }},
             {"skill_linkage_words.png", "skill_linkage_icon.png", "Config_of_Skill_Chain", chooseWhoIsLentSkills}}) {
    // Told as soon as the menu is made, whichever way the player then takes, or none.
    guideDid({1095});
  }
};
static const screens::Row row("KSkillMenuLayer", [] { return make<KSkillMenuLayer>(); });
