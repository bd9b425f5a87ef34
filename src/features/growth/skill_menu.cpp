// The way to all that is done with skills.
#include "heroes/card_list.h"
#include "navigation/screens.h"
#include "navigation/way_menu.h"
#include "ui/guide_hooks.h"

using namespace eng;

static Ref<Node> whoIsLentSkills() { return make<LCardListShow>(HeroChoice{.kind = HeroChoice::LinkMaster}); }

class KSkillMenuLayer : public WayMenu {
public:
  KSkillMenuLayer()
      : WayMenu("title_skills.png",
                {{"skill_upgrade_words.png", "skill_upgrade_icon.png", "", [] { return screen("GTechUpgradeUI"); }},
                 {"skill_linkage_words.png",
                  "skill_linkage_icon.png",
                  "Config_of_Skill_Chain",
                  whoIsLentSkills,
                  {},
                  {35, 1086}}}) {
    guideDid({1095});
  }
};
static const screens::Row row("KSkillMenuLayer", [] { return make<KSkillMenuLayer>(); });
