/*
 * Builds a tab strip above a panel with two stacked pages, one of them visible at a time. The
 * first page is left empty for the owner to fill, and the second gets a row of skill buttons when
 * a boss is given. A touched tab hands its tag to showPage, so the tags have to match the indices
 * 0 and 1 of pages_.
 */
#include "stages/boss_pages.h"

#include "data/monsters.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/skill_icon.h"
#include "ui/tab_strip.h"

using namespace eng;

static void addSkills(Node* page, const KMonsterInfo& boss) {
  float x = D(11);
  for (auto& skill : boss.monsterSkills) {
    // A skipped skill leaves no gap, since x moves on only after a button has been placed.
    if (!skill || !skill->getSkillSerialNum()) continue;
    const int serial = skill->getSkillSerialNum();
    auto icon = LSkillShow::create(serial, true);
    // The level is the last digit of the serial number: 1203 gives 3.
    icon->setSkillLevel(serial % 10);
    auto* button = put(page, LMenu::create(icon->size()), {.at = {x + icon->size().w / 2, page->size().h / 2}});
    button->setSprite(icon);
    button->setTouchSpecially(false);
    button->setTarget([serial] { overlayScreen(screen("GTechInfor", serial)); });
    x += D(65);
  }
}

BossPages::BossPages(const KMonsterInfo* boss) {
  auto* tabs = put(this, tabStrip({{"s2_bossTrophy_unselected.png", "s2_bossTrophy_selected.png"},
                                   {"s2_bossSkill_unselected.png", "s2_bossSkill_selected.png"}},
                                  275));
  tabs->setTarget(this, [this](LButton* tab) { showPage(tab->tag()); });
  auto* panel = put(this, slice("boss_words_bg.png", DS(275, 115)), {.at = DP(0, -70)});
  for (auto& page : pages_) {
    page = put(panel, make<Node>());
    page->setSize(panel->size());
  }
  if (boss) addSkills(pages_[1], *boss);
  showPage(0);
}

void BossPages::showPage(int page) {
  for (int i = 0; i < 2; i++) {
    pages_[i]->setVisible(i == page);
    pages_[i]->setScale(i == page ? 1 : 0); // hidden lists and buttons would still take touches
  }
}
