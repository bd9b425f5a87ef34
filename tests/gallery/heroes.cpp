/*
 * Lays out hero cards, heads, battle actions and icons in grids, so that many variants can be
 * compared in one picture. Three of the four functions have a local next() that puts a node in the
 * next cell and returns it, so the caller can go on to set a level or start an action. The order
 * of the calls is therefore the order on the page.
 */
#include "engine/core/text.h"
#include "page.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/skill_icon.h"

using namespace eng;

namespace {

void cards(Scene* scene) {
  keepSheets();
  const struct {
    int hero, breakthroughs, level;
  } shown[] = {{1031221, 0, 1},  {1031222, 1, 20}, {1031223, 3, 0}, {1028124, 5, 99}, {1028125, 9, 0},
               {1041236, 9, 60}, {1002114, 8, 0},  {55, 0, 0},      {2001331, 0, 5}};
  for (int i = 0; auto& one : shown) {
    auto* card = put(scene, LHearCard::createCard(one.hero, one.breakthroughs),
                     {.at = DP(54 + 106 * float(i % 3), 395 - 135 * float(i / 3))});
    card->setLevel(one.level);
    i++;
  }
}
// The digit in the name orders the pages, because the gallery sorts them by name.
Page cardPage("heroes 1 cards", cards);

void heads(Scene* scene) {
  keepSheets();
  float x = 0, y = 430;
  const auto next = [&](Ref<LHearCard> head) {
    auto* shown = put(scene, head, {.at = DP(36 + x, y)});
    x += 62;
    // Five heads fit in a row: after the fifth, x is 310, which passes 300 and starts the next row
    // 72 lower.
    if (x > 300) x = 0, y -= 72;
    return shown;
  };
  for (int hero : {1031221, 1031222, 1031223, 1028124, 1028125, 1041236})
    next(LHearCard::createHead(hero, hero % 10))->setLevel(hero % 100);
  next(LHearCard::createHead(1031221, 9))->setLevel(200, true);
  next(LHearCard::createHeadMem(1028124, 2))->setLevel(35);
  next(LHearCard::createHeadMem(1028125))->setLevel(200, true);
  next(LHearCard::createHeadCap(1028124, 7))->setLevel(35);
  next(LHearCard::createHeadCap(1002115))->setLevel(200, true);
  next(LHearCard::createHeadFragmentWithFragmentId(10281243));
  next(LHearCard::createHeadFragmentWithHeroId(1034125));
  next(LHearCard::createHead(1028124))->makeGetMeRay();
  next(LHearCard::createHead(1028124))->makeSnow();
  next(LHearCard::createHeadCap(1028124))->makeSnow();
  next(LHearCard::createHead(1028124))->makeBianPao();
  next(LHearCard::createHeadCap(1028124))->makeChunjieBianPao();
  next(LHearCard::createHead(1028124, 3))->setCardColor({110, 110, 110});
  next(LHearCard::createHead(1028124, 3))->setOpacity(110);
  next(LHearCard::createHead(55));
  next(LHearCard::createHead(1028124))->makeCincture();
  // Kept in a variable because the animation is made by the same head that runs it.
  auto* turned = next(LHearCard::createHead(1028124));
  turned->run(turned->flopAnimation(.3f));
}
Page headPage("heroes 2 heads", heads);

void battle(Scene* scene) {
  keepSheets();
  int i = 0;
  const auto next = [&](const char* name) {
    // Taken before i goes up, so the card and its caption, 70 below the card's middle, share one
    // cell.
    const Vec at = DP(54 + 106 * float(i % 3), 395 - 145 * float(i / 3));
    i++;
    put(scene, text(name, D(8)), {.at = at - DP(0, 70)});
    return put(scene, LHearCard::createCard(1028124, 5), {.at = at});
  };
  next("attack")->runAttackAction(.4f, .7f, 1, .3f);
  next("go")->runGoAction(0, .2f, .1f, 1, .2f, 4);
  next("stand")->runStandAction();
  next("walk")->runMoveAction();
  next("turned into a frog")->changeAction(9999999);
  next("fading into a frog")->changeAction1(1);
  auto* late = next("burning");
  // The others start at once; this one begins to burn 0.2 seconds later. The object and its method
  // together form the call.
  late->after(.2f, {late, &LHearCard::burningAnimation});
  next("turns in")->addTurn();
  next("rays")->makeRay();
}
Page battlePage("heroes 3 in battle", battle);

void icons(Scene* scene) {
  keepSheets();
  float x = 0, y = 430;
  // Generic, because skills and equipment are shown by different types, and each caller needs its
  // own type back for the setters.
  const auto next = [&](auto icon) {
    auto* shown = put(scene, icon, {.at = DP(36 + x, y)});
    x += 62;
    if (x > 300) x = 0, y -= 62;
    return shown;
  };
  // Five serials from 100010 to 100050 with levels 0 to 4. The loop after it keeps one serial and
  // goes through talent levels 5 to 9.
  for (int level = 0; level < 5; level++) next(LSkillShow::create(100010 + level * 10))->setSkillLevel(level);
  for (int level = 5; level < 10; level++) next(LSkillShow::create(200630, true))->setTalentLevel(level);
  next(LSkillShow::create(77));
  // The last two digits serve as the strengthening: 130001 gets 1 and 130060 gets 60.
  for (int serial : {130001, 130005, 130010, 130020, 130030, 130040, 130050, 130060})
    next(LEquipShow::create(serial))->addStrengthenLv(serial % 100);
  next(LEquipShow::create(130003, false));
  next(LEquipShow::create(130003))->setGap(true);
  next(LEquipShow::create(1));
}
Page iconPage("icons of skills and equipment", icons);

} // namespace
