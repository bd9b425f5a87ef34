/*
 * Builds the screen for raising one combination. The constructor lays out the fixed pictures and
 * buttons once; reload() then fills texts_, a node of its own, with what depends on the level or
 * the fruit, so that this part can be emptied and rebuilt alone. A tap passes the checks in
 * btnLevelUpClicked() before it becomes a request to MCardsCombSystem. The answer comes back as a
 * code to updateCardCombInfo(), which shows a refusal, or redraws and calls raised_ for whoever
 * opened the screen.
 */
#include "heroes/combination_level.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "navigation/screens.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/number_slot.h"

using namespace eng;

static int fruit() { return KUserInformationModel::shareKUserInformationModel()->getBurningFruit(); }

MCardCombLevelup::MCardCombLevelup(int combination, Call<void()> raised)
    : FramedScreen("CardComb_titletxt.png"), id_(combination), raised_(std::move(raised)) {
  put(ground, slice("bg_title_second.png", DS(288, 23)), {.at = DP(160, 278)});
  put(ground, slice("bg_words.png", DS(256, 115)), {.at = DP(160, 206)});
  put(ground, slice("bg_words.png", DS(256, 90)), {.at = DP(160, 100)});
  put(ground, fitted(words("Z-834"), D(10), DS(240, 14)), {.at = DP(160, 100), .color = Color{150, 150, 150}});
  put(ground, captioned("CardCombLevelUp.png", DS(80, 34), {this, &MCardCombLevelup::btnLevelUpClicked}),
      {.at = DP(216, 171)});
  put(ground, captioned("go_to_get.png", DS(80, 34), [] { pushScreen(screen("PFairylandExploreMainView")); }),
      {.at = DP(244, 34)});
  texts_ = put(ground, make<Node>());
  MCardsCombSystem::shareMCardsCombSystem()->registDelegate(this);
  // Fruit and levels can both change while the screen is open, and either one alters the cost
  // line.
  for (const char* changed : {"getFruit_back", "combinations"}) notices::on(this, changed, &MCardCombLevelup::reload);
  reload();
}

// An id without info counts as highest. cost() relies on this: it looks the info up again without
// a test, which is fine only after isHighest() has said no.
bool MCardCombLevelup::isHighest() const {
  const auto* system = MCardsCombSystem::shareMCardsCombSystem();
  const auto* info = system->getCardsCombInfoById(id_);
  return !info || system->getCardsCombLevel(id_) >= info->getMaxLevel();
}

int MCardCombLevelup::cost() const {
  const auto* system = MCardsCombSystem::shareMCardsCombSystem();
  return isHighest() ? 0 : system->getCardsCombInfoById(id_)->getLevelCost(system->getCardsCombLevel(id_));
}

void MCardCombLevelup::reload() {
  const auto* system = MCardsCombSystem::shareMCardsCombSystem();
  const auto* info = system->getCardsCombInfoById(id_);
  texts_->clear();
  // The old texts are cleared by now, so an unknown id leaves this part of the screen empty.
  if (!info) return;
  const int level = system->getCardsCombLevel(id_);
  put(texts_, fitted(info->getCardCombName(), D(15), DS(280, 20)), {.at = DP(160, 301), .color = Color{255, 224, 220}});
  put(texts_, fittedName(system->getCombsHeroDesc(id_), D(10), D(276)),
      {.at = DP(160, 278), .color = Color{248, 208, 69}});
  const auto describe = [&](const std::string& text, float y, Color color) {
    const Size room = DS(236, 30);
    put(texts_, fitted(text, D(10), room, {.box = room, .align = Align::Left}), {.at = DP(160, y), .color = color});
  };
  describe(words("M-002", level, system->getCombsDescByID(id_)), 243, white);
  // At the highest level there is no next effect to describe, so M-001 takes its place; below it,
  // level 3 is followed by the text of level 4.
  describe(isHighest() ? words("M-001") : words("M-002", level + 1, system->getCombsDescByLevel(id_, level + 1)), 211,
           {6, 255, 0});
  put(texts_, make<NumberSlot>("Fruit.png", 60), {.at = DP(100, 171)})
      ->setText(fmt("%d", cost()), fruit() < cost() ? Color{255, 110, 90} : white);
  put(texts_, fitted(words("Z-835"), D(12), DS(50, 16)), {.at = DP(46, 34)});
  put(texts_, make<NumberSlot>("Fruit.png", 76, fmt("%d", fruit())), {.at = DP(122, 34)});
}

void MCardCombLevelup::btnLevelUpClicked() {
  // This test has to come first: at the highest level cost() is 0, so the fruit test alone would
  // let the request through.
  if (isHighest()) alert("M-005");
  else if (fruit() < cost()) alert("M-003");
  else MCardsCombSystem::shareMCardsCombSystem()->requestCardCombLevelup(id_);
}

// 0 means raised, 1 to 4 pick a refusal from the table, and any other code, such as 5 or -1, gives
// B-499. The empty first entry just keeps the codes in step with the indexes.
void MCardCombLevelup::updateCardCombInfo(int result) {
  static constexpr const char* refusals[] = {"", "M-003", "M-004", "B-498", "M-005"};
  if (result != 0) return void(alert(result > 0 && result < int(std::size(refusals)) ? refusals[result] : "B-499"));
  reload();
  raised_();
  alert(words("B-497", MCardsCombSystem::shareMCardsCombSystem()->getCardsCombLevel(id_)));
}
