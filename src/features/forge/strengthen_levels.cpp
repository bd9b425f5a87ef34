/*
 * Lets the player pick a level to strengthen up to, and prices the whole way there. The level he
 * can afford is found once, at construction, and serves as the starting amount and as the offer
 * when his pick is too dear.
 */
#include "forge/strengthen_levels.h"

#include "data/texts.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/user.h"
#include "ui/alerts.h"

using namespace eng;

static const auto* costs() { return KEquipSystem::shareKEquipSystem()->getStrengthenCostLevelModel(); }

// The search reads the other three fields, so they must be declared before affordable_.
TMultStrengthenConfrimView::TMultStrengthenConfrimView(int level, int most, int costLevel, Call<void(int)> chosen)
    : AmountView(std::move(chosen)), now_(level), most_(most), costLevel_(costLevel), affordable_(findAffordable()) {}

// Adds up the levels one by one and stops before the first that is too dear. From level 10, at 100
// coins a level and with 250 owned, the sum reaches 300 at the third, so 12 comes back. If not
// even one can be paid, it is the present level.
int TMultStrengthenConfrimView::findAffordable() const {
  const Cost owned = this->owned();
  Cost sum;
  for (int level = now_; level < most_; level++) {
    int coins, smelt;
    // A level without a price ends the search at the one before it.
    if (!costs()->getStrengthenCostByLevel(level + 1, costLevel_, coins, smelt)) return level;
    sum.coins += coins;
    sum.points += smelt;
    if (sum.coins > owned.coins || sum.points > owned.points) return level;
  }
  return most_;
}

bool TMultStrengthenConfrimView::initView() {
  build(picture("stren_mult_title_words.png"), "equip_smelt.png", "stren_start_words.png", {now_ + 1, most_},
        affordable_);
  tellEnd("B-660", told(now_), 58);
  tellEnd("B-661", told(most_), 200);
  return true;
}

AmountView::Cost TMultStrengthenConfrimView::costOf(int level) const {
  int coins, smelt, coinsBefore, smeltBefore;
  costs()->getStrengthenTotalCostByLevel(level, costLevel_, coins, smelt);
  costs()->getStrengthenTotalCostByLevel(now_, costLevel_, coinsBefore, smeltBefore);
  // The table holds totals, so what was paid up to the present level is taken off: 1200 less 900
  // leaves 300.
  return {coins - coinsBefore, smelt - smeltBefore};
}

AmountView::Cost TMultStrengthenConfrimView::owned() const {
  return {KCoinSystem::shareKCoinSystem()->getCoin(),
          KUserInformationModel::shareKUserInformationModel()->getFusionPoints()};
}

std::string TMultStrengthenConfrimView::told(int level) const { return words("B-420", level); }

void TMultStrengthenConfrimView::start() {
  if (now_ >= most_) alert("B-579");
  else if (!coinsShort && !pointsShort) confirm(amount);
  else if (affordable_ > now_ + 1) ask(words("B-662", affordable_), {this, [this] { confirm(affordable_); }});
  else alert(coinsShort ? "B-015" : "B-649");
}
