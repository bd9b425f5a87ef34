/*
 * Shows the player's vigour as a bar with numbers, the time that remains, and a button that opens
 * the screen for buying more. The strip registers with KVigorSystem and redraws when told, reading
 * the values afresh each time instead of keeping them.
 */
#include "arena/energy_strip.h"

#include "engine/core/text.h"
#include "engine/text/label.h"
#include "engine/widgets/bar.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"

#include <algorithm>

using namespace eng;

static auto* vigour() { return KVigorSystem::shareKVigorSystem(); }

RCCVigourStrip::RCCVigourStrip() {
  setSize(DS(200, 36));
  const float y = size().h / 2;
  put(this, picture("pvp_tilizaza.png"), {.at = {D(20), y}});
  auto* slot = put(this, picture("pvp_tilicao1.png"), {.at = {D(98), y}});
  fill_ = put(slot, bar("pvp_tilicao2.png"), {.at = slot->middle()});
  number_ = put(slot, text("", D(8), {.font = "Helvetica-Bold"}), {.at = slot->middle(), .z = 1});
  auto* clock = put(this, slice("level_frame.png", DS(42, 16)), {.at = {D(179), y}});
  time_ = put(clock, text("", D(11), {.font = "Helvetica-Bold"}), {.at = clock->middle()});

  auto* buy = put(this, LButton::create(DS(60, 30)), {.at = {D(26), y}});
  put(buy, picture("pvp_tilicaobutton.png"), {.at = {buy->size().w - D(13), D(9)}});
  buy->setTarget([] { overlayScreen(screen("RBuyPower", 1)); });

  vigour()->registerNotificationList(this);
  // Both are called once by hand after the labels exist, so the strip is filled before the first
  // notification.
  energyNotification();
  energyRemainTimeNotification();
}

void RCCVigourStrip::energyNotification() {
  const int energy = vigour()->getEnergy(), most = vigour()->getEnergyMaxLimit();
  // Whole percents, rounded down: 37 of 120 gives 30. Energy above the limit fills the bar to 100
  // while the text still says 130/120, and a limit of 0 leaves it empty without dividing.
  fill_->setPercent(most > 0 ? float(std::clamp(energy * 100 / most, 0, 100)) : 0);
  number_->setText(fmt("%d/%d", energy, most));
}

void RCCVigourStrip::energyRemainTimeNotification() {
  // A time already past counts as 0. 125 seconds read 02:05, and an hour reads 60:00, as minutes
  // are not carried over.
  const int seconds = std::max(0, vigour()->getEnergyRemainTime());
  time_->setText(fmt("%02d:%02d", seconds / 60, seconds % 60));
}
