// The way to all that makes heroes stronger.
#include "growth/way_menu.h"
#include "navigation/guide.h"
#include "navigation/screens.h"

using namespace eng;

// What a way leads to.
struct Goal {
  const char* screen;
  // Handed to the screen as it is made, so one screen can serve two entries: ZHeroImmolationView
  // gets 0 from one and 1 from the other.
  Value about{};
  int step = 0;              // of the guide, that leads there
  int guide = 0, begins = 0; // what begins on the first visit
};

// Makes the call for an entry. The goal is copied into it, because the one passed in is a
// temporary that is gone before the player taps.
static Call<void()> to(const Goal& goal) {
  return [goal] {
    auto opened = screen(goal.screen, goal.about);
    // Without a screen the guide isn't told either, so neither the step counts as done nor a new
    // guide begins.
    if (!opened) return;
    pushScreen(opened);
    if (goal.step) guideDid({goal.step});
    if (goal.guide) guideOnce(goal.guide, goal.begins);
  };
}

// The numbers after the screen's argument are step, guide and beginning: {}, 0, 23, 1067 finishes
// no step, but begins guide 23 with 1067.
static std::vector<Way> ways() {
  return {
      {"CardComb_titletxt.png", "CardComb_Icon.png", "Config_of_HeroTeam", to({"MCardCombView", {}, 1122}), true},
      {"talent_title.png", "talent_icon.png", "Config_of_Talent", to({"MTalentSelect", {}, 1117})},
      {"blacksmith_evolution_titile.png", "blacksmith_evolution_icon.png", "", to({"WEvoleHeroLayer", {}, 1065})},
      {"blacksmith_fragment_words.png", "blacksmith_fragment_icon.png", "", to({"KFragmentLayer", {}, 0, 23, 1067})},
      {"blacksmith_breakthrough_title.png", "blacksmith_breakthrough_icon.png", "Config_of_Breakup",
       to({"YCardBreakthrough"})},
      {"blacksmith_immolation_title.png", "blacksmith_immolation_icon.png", "Hero_Sacrifice",
       to({"ZHeroImmolationView", 0, 0, 24, 1069})},
      {"blacksmith_fragemtn_immolation_title.png", "blacksmith_fragment_immolation_icon.png", "BreakCard_Sacrifice",
       to({"ZHeroImmolationView", 1, 0, 25, 1070})},
  };
}

class YCardIntensifyMenu : public WayMenu {
public:
  YCardIntensifyMenu() : WayMenu("blacksmith_strengthe_title.png", ways()) {
    const int step = guideHooks.getGuideSerialNum();
    // Tied to the order of ways(): the breakthroughs are its fifth entry, so moving entries means
    // adapting the distance.
    if (step == 1072 || step == 1073) scrollDown(2); // to the breakthroughs
  }
};
static const screens::Row row("YCardIntensifyMenu", [] { return make<YCardIntensifyMenu>(); });
