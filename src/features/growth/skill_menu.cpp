// The way to all that is done with skills.
#include "heroes/card_list.h"
#include "navigation/screens.h"
#include "navigation/way_menu.h"
#include "ui/feature_lock.h"
#include "ui/guide_hooks.h"

using namespace eng;

static Ref<Node> whoIsLentSkills() { return make<LCardListShow>(HeroChoice{.kind = HeroChoice::LinkMaster}); }

static std::vector<Way> ways() {
  // One name serves both dropOldChain and the second way, so the two stay in step. As a static
  // array it outlives this call, even if the way holds just the pointer.
  static constexpr char links[] = "Config_of_Skill_Chain";
  dropOldChain(links);
  return {{"skill_upgrade_words.png", "skill_upgrade_icon.png", "", [] { return screen("GTechUpgradeUI"); }},
          {"skill_linkage_words.png", "skill_linkage_icon.png", links, whoIsLentSkills, {}, {35, 1086}}};
}

class KSkillMenuLayer : public WayMenu {
public:
  // ways() is evaluated before the base is built, so dropOldChain has run by the time the menu
  // exists.
  KSkillMenuLayer() : WayMenu("title_skills.png", ways()) { guideDid({1095}); }
};
static const screens::Row row("KSkillMenuLayer", [] { return make<KSkillMenuLayer>(); });
