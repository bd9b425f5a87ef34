/*
 * Lists guide topics as buttons on a scrolling board. A tap on an open topic runs show(), which
 * builds its screen, opens it in the way its row names and then starts its guide step; a closed
 * topic only prompts. Count, buttons and taps all draw on the topics vector, so a new entry needs
 * just a row.
 */
#include "navigation/guide_menu.h"

#include "navigation/controller.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/prompt.h"
#include "ui/scroll_board.h"

using namespace eng;

static const screens::Row row("KGuideMenu", [] { return make<KGuideMenu>(); });

namespace {
struct Topic {
  const char *icon, *lock, *screen;
  Value about;
  int step;
  int level = 0; // that opens it, where no lock tells
  // How the screen opens, unless it takes the place of all others with a slide.
  enum { Slides, Stages, Overlay } way = Slides;
};
const std::vector<Topic> topics{
    {"cell_tavern_guide.png", "", "LCardListShow", "tavern", 301},
    {"cell_blacksmith_guide.png", "Config_of_Item", "KEquipPack", {}, 302},
    {"cell_skills_guide.png", "Config_of_HeroSkill", "GTechUpgradeUI", {}, 303},
    {"cell_upgrade_guide.png", "Config_of_HeroUpgrade", "LHearUpgrade", {}, 304},
    {"cell_evlove_guide.png", "Config_of_HeroEvolve", "WEvoleHeroLayer", {}, 305},
    {"cell_equipment_guide.png", "Config_of_ItemCombine", "KBlacksmithMenu", {}, 306},
    {"Luck_hero.png", "Config_of_LotteryList", "GLotteryList", {}, 1105},
    {"Luck_Number.png", "", "LTollGateLayer", "lucky stage", 1113, 2, Topic::Stages},
    {"PrayDesire.png", "Config_of_Supplication", "KWelfareLayer", 3, 1112, 0, Topic::Overlay},
    {"btn_challenge_stage.png", "", "LTollGateLayer", {}, 1061, 0, Topic::Stages},
};

int opening(const Topic& topic) { return topic.level ? topic.level : levelOpenClass(topic.lock); }
bool isOpen(const Topic& topic) {
  // A negative opening level means closed for everyone; without the first test, any level would
  // pass against -1.
  return opening(topic) >= 0 && KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= opening(topic);
}

// The menu may be gone when this returns.
void show(const Topic& topic) {
  // Tested again, because the touch-begin handler only prompts and the tap handler does not ask.
  if (!isOpen(topic)) return;
  auto opened = screen(topic.screen, topic.about);
  if (!opened) return;
  auto* main = LTabBarController::shareLTabBarController();
  if (topic.way == Topic::Slides) {
    // A screen that does not open ends the matter: the step would otherwise cover whatever is in
    // front.
    if (!openScreen(opened)) return;
  } else if (topic.way == Topic::Stages) {
    main->setLayerNoVisible(opened);
    main->getTabBar()->setBattleSelected();
  } else overlayScreen(opened);
  // Comes last, so the step starts with its screen in place. topic is still valid if the menu is
  // gone, since it lives in the static vector.
  KPlayerGuideSystem::shareKPlayerGuideSystem()->setGuideState(topic.step);
}

Ref<LButton> buttonOf(const Topic& topic) {
  auto button = LButton::create("cell_bg.png");
  button->setSprite(Normal, picture(topic.icon));
  // Capturing a reference works because topics outlives the buttons.
  button->setTarget(
      [&topic] {
        if (!isOpen(topic)) LPromptBox::shareLPromptBox(opening(topic));
      },
      TouchBegin);
  button->setTarget([&topic] { show(topic); });
  return button;
}
} // namespace

KGuideMenu::KGuideMenu() : FramedScreen("title_newbie_guide.png") {
  auto* frame = addFrame(19, 266, 270);
  const Size board{D(220), frame->size().h - D(1)};
  auto* slider = put(frame, KSlider::create(), {.at = {frame->size().w - D(12), frame->size().h / 2}});
  slider->setSize({slider->size().w, board.h - D(30)});
  put(frame, KScrollBoard::create(board, slider), {.at = DP(25, 1)})
      ->addPage(
          {board.w, D(60)}, [] { return int(topics.size()); }, [](int index) { return buttonOf(topics[index]); });
}
