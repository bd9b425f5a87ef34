/*
 * Shows the trees of talents, single talents and the combinations of heroes. play gives the player
 * points, coins, a level and a server's answer about learned talents, then opens the chooser and,
 * if asked, a layer above it. The pages of combinations use openCombinations instead, which needs
 * no talents.
 */
#include "player/talents.h"
#include "heroes/combination_level.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "page.h"
#include "player/coins.h"
#include "player/levels.h"
#include "player/user.h"
#include "talents/detail.h"
#include "talents/tree.h"

using namespace eng;

// Some talents of each tree, in all states.
static void play(Scene* scene, Call<Ref<Node>()> over = {}) {
  KUserInformationModel::shareKUserInformationModel()->setMarking(240);
  KCoinSystem::shareKCoinSystem()->setCoin(900);
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(24);
  // After the leading 0 each tree gives its number, how many talents follow, and pairs of id and
  // level. Tree 1 has seven, from 101 at level 5 to 108 at level 1. The counts must match the
  // pairs, or the next tree is read from the wrong place.
  WTalentSystem::shareSystem()->protocolCallback356(
      false,
      {0, 1, 7, 101, 5, 102, 5, 103, 3, 104, 2, 105, 3, 107, 3, 108, 1, 2, 3, 201, 5, 202, 3, 203, 3, 3, 1, 301, 3});
  auto* controller = put(scene, make<LTabBarController>());
  controller->setLayerNoVisible(screen("MTalentSelect"));
  // The layer comes as a function, so that it is made only after the talents are known.
  if (over) controller->addLayer(over());
}
static Page chooser("talents", [](Scene* scene) { play(scene); });
static Page power("talents of strength",
                  [](Scene* scene) { play(scene, [] { return make<MTalentTree>(WTalentSystem::PowerTalents); }); });
static Page agility("talents of agility",
                    [](Scene* scene) { play(scene, [] { return make<MTalentTree>(WTalentSystem::AgilityTalents); }); });
static Page intelligence("talents of intellect", [](Scene* scene) {
  play(scene, [] { return make<MTalentTree>(WTalentSystem::IntelligenceTalents); });
});
// 109 is missing from the answer in play, which makes it a talent not learned.
static Page unlearned("talent not learned", [](Scene* scene) { play(scene, [] { return make<MTalentDesc>(109); }); });
static Page last("talent of two others", [](Scene* scene) { play(scene, [] { return make<MTalentDesc>(111); }); });
static Page highest("talent at its highest level",
                    [](Scene* scene) { play(scene, [] { return make<MTalentDesc>(101); }); });

static void openCombinations(Scene* scene, Call<Ref<Node>()> shown) {
  auto* controller = put(scene, make<LTabBarController>());
  KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic().clear();
  controller->setLayerNoVisible(shown());
}
static Page combinations("combinations",
                         [](Scene* scene) { openCombinations(scene, [] { return screen("MCardCombView"); }); });
static Page combination("combination to raise", [](Scene* scene) {
  openCombinations(scene, [] { return make<MCardCombLevelup>(101, Call<void()>{}); });
});
