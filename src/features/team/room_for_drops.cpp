/*
 * Checks whether heroes and equipment still fit before a stage that drops them, and opens an alert
 * with the ways to make room when they do not. The stage's drop type decides which of the two
 * stores is compared with its limit.
 */
#include "team/room_for_drops.h"

#include "data/stages.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/equipment_system.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/alerts.h"

// The last button is the one that costs diamonds.
static void showFull(const char* message, std::vector<GButtonParameter> buttons) {
  // Taken before the move: two buttons give index 1.
  const int last = int(buttons.size()) - 1;
  GAlertView::create(message, std::move(buttons))->changeButtonSprite(last, "bg_alert_1-1.png", "bg_alert_1-2.png");
}

void showHeroFullAlert() {
  std::vector<GButtonParameter> buttons;
  const int level = KExpLevelSystem::shareKExpLevelSystem()->getLevel();
  const bool upgrades = level >= levelOpenClass("Config_of_HeroUpgrade");
  if (upgrades) buttons.push_back({"T-006", [] { pushScreen(screen("LHearUpgrade")); }});
  // Evolving is offered only where upgrading is too, whatever its own level says.
  if (upgrades && level >= levelOpenClass("Config_of_HeroEvolve"))
    buttons.push_back({"B-701", [] { pushScreen(screen("ZHeroImmolationView")); }});
  buttons.push_back({"T-007", [] { pushScreen(screen("LCardListShow", "sell")); }});
  buttons.push_back({"T-008", [] { overlayScreen(screen("LExpandTavern")); }});
  showFull("B-009", std::move(buttons));
}

void showPackFullAlert() {
  showFull("B-028", {{"T-007", [] { pushScreen(screen("KEquipPack", "sell")); }},
                     {"T-008", [] { overlayScreen(screen("KExpandEquipPack")); }}});
}

bool jugeBeforeToStart(const KStageInfo& stage) {
  enum { Both, Heroes, Equipment };
  const int drops = stage.getDropType();
  const auto* cards = KCardSystem::shareKCardSystem();
  const auto* bag = KEquipSystem::shareKEquipSystem();
  // A store at its limit counts as full, so 50 of 50 refuses. Heroes are looked at first: with
  // both full, only their alert appears.
  if ((drops == Both || drops == Heroes) && int(cards->getCardInfoModelList().size()) >= cards->getCardPackLimit())
    return showHeroFullAlert(), false;
  if ((drops == Both || drops == Equipment) && bag->getEquipNum() >= bag->getEquipPackLimit())
    return showPackFullAlert(), false;
  return true;
}
