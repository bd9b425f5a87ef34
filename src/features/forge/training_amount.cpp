/*
 * Asks for a number of trainings on top of AmountView. initView works out how many the player can
 * pay for and opens the slider there, and start either tells what is short or passes the amount
 * on.
 */
#include "forge/training_amount.h"

#include "data/texts.h"
#include "player/coins.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/labels.h"

#include <algorithm>

using namespace eng;

PMultTrainingConfrimView::PMultTrainingConfrimView(int coins, int rareSmelt, Call<void(int)> chosen)
    : AmountView(std::move(chosen)), each_{coins, rareSmelt} {}

bool PMultTrainingConfrimView::initView() {
  const Cost owned = this->owned();
  int64_t most = 1 << 24; // the slider counts no further
  // The scarcer means decides: 5000 coins at 300 allow 16, 40 points at 5 allow 8, so 8 remain. A
  // price of 0 sets no limit and must not be divided by.
  if (each_.coins > 0) most = std::min(most, owned.coins / each_.coins);
  if (each_.points > 0) most = std::min(most, owned.points / each_.points);
  // Keeps the slider's range from ending below its start at 1.
  const int affordable = std::max(1, int(most)); // the price of one shows in red
  auto title = fitted(words("A-269"), D(19), DS(240, 26));
  title->setColor({237, 210, 77});
  build(title, "equip_rare_smelt.png", "start_training_btn_title.png", {1, affordable}, affordable);
  tellEnd("A-262", "1", 58);
  tellEnd("A-263", fmt("%d", most), 200);
  put(box, fitted(words("A-270"), D(10), DS(230, 14)), {.at = DP(150, 73)});
  return true;
}

AmountView::Cost PMultTrainingConfrimView::owned() const {
  return {KCoinSystem::shareKCoinSystem()->getCoin(),
          KUserInformationModel::shareKUserInformationModel()->getFusionRarePoints()};
}

std::string PMultTrainingConfrimView::told(int times) const { return words("A-264", times); }

void PMultTrainingConfrimView::start() {
  // If both are short, the coins are told first.
  if (coinsShort) alert("B-015");
  else if (pointsShort) alert("A-220");
  else confirm(amount);
}
