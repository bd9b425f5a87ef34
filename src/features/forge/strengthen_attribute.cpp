/*
 * Lets the player strengthen one attribute and buy a better chance of a perfect stroke with
 * diamonds. The level read from the piece picks the next row of the cost table, and from that row
 * come the gains, the costs and the lowest chance. The slider sets the rate, and the price follows
 * from it. ask() checks what the player owns before it opens the dialog, whose success callback
 * plays the hammer. When the hammer strikes, the piece is read again and the page redrawn.
 */
#include "forge/strengthen_attribute.h"

#include "data/texts.h"
#include "forge/hammer.h"
#include "navigation/screens.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/number_slot.h"

#include <algorithm>

using namespace eng;

// Expects a list with the piece first and the number of the attribute second.
static const screens::Row row("KStrengthenDetailLayer", [](const Value& about) {
  return make<KStrengthenDetailLayer>(about.list()->at(0).as<KEquipInfoModel>(),
                                      tEquipTypeTag(about.list()->at(1).number()));
});

// The slider's cell, the rounding of the rate and the count of paid steps all rest on this one
// value, so they cannot drift apart.
static constexpr int step = 5; // of the chance, in percent

KStrengthenDetailLayer::KStrengthenDetailLayer(Ref<KEquipInfoModel> equip, tEquipTypeTag attribute, Call<void()> left)
    : equip_(std::move(equip)), attribute_(attribute), left_(std::move(left)) {
  // Both tables are indexed by the attribute, so it must be 0, 1 or 2, in the order strength,
  // agility, intelligence.
  static constexpr const char* titles[] = {"K-003", "K-004", "K-005"};
  static constexpr const char* icons[] = {"strength.png", "agility.png", "intelligence.png"};
  // Has to come before the slider is set up, which takes its lowest value from next_.
  readLevel();
  auto* board = put(body, make<Node>(), {.at = body->middle()});
  auto* title = put(board, fitted(words(titles[attribute_]), D(16), DS(190, 22)), {.at = DP(-3, 210)});
  outline(title, D(1.5f));
  put(board, picture(icons[attribute_]), {.at = DP(-90, 130)});
  levelText_ = put(board, text("", D(13)), {.at = DP(-90, 95)});

  // Builds one line of caption, present value and gain. The value's label is kept in values_ and
  // the gain's is given back, as showLevel() fills both later.
  const auto row = [&](int index, const char* caption, const char* number, float y) {
    put(board, picture(caption), {.at = DP(18, y), .anchor = {1, .5f}});
    auto* slot = put(board, slice("parameter_red_min.png", DS(60, 15)), {.at = DP(53, y)});
    values_[index] = put(slot, text("", D(13)), {.at = DP(58, 7.5f), .anchor = {1, .5f}});
    return put(board, digits("", number, DS(15, 17)), {.at = DP(89, y), .anchor = {0, .5f}});
  };
  normalGain_ = row(0, "stren_normal_words.png", "other/stren_normal_number.png", 144);
  perfectGain_ = row(1, "stren_perfect_words.png", "other/stren_perfect_number.png", 117);

  const auto* caption = put(board, picture("stren_perfect_probability_words.png"), {.at = DP(-45, 50)});
  // Placed after the right edge of the caption, so it follows the width of that picture.
  chance_ = put(board, digits("", "other/stren_perfect_rate_number.png", DS(25, 25)),
                {.at = {caption->box().x + caption->size().w + D(5), D(50)}, .anchor = {0, .5f}});
  put(board, picture("stren_min_words.png"), {.at = DP(0, -50)});
  price_ = put(board, make<NumberSlot>("mozuan.png", 60), {.at = DP(-8, -90)});
  put(board, captioned("btn_stren.png", DS(90, 39), {this, &KStrengthenDetailLayer::ask}), {.at = DP(0, -125)});
  put(board, picture("stren_coin_cost_words.png"), {.at = DP(-77, -153)});
  coins_ = put(board, make<NumberSlot>("jinbi.png", 70), {.at = DP(-84, -180)});
  put(board, picture("stren_fusion_cost_words.png"), {.at = DP(77, -153)});
  smelt_ = put(board, make<NumberSlot>("equip_smelt.png", 70), {.at = DP(70, -180)});

  slider_ = put(board, LSlider::create());
  slider_->setSliderMax(100);
  slider_->setCellSize(step);
  slider_->setSliderMin(next_->getBaseRate());
  slider_->setSlider(next_->getBaseRate());
  slider_->setDelegate(this);
  // Comes last because it writes into the labels, slots and slider made above. It also works out
  // the first rate and price.
  showLevel();
}

// Fills level_, value_ and next_ together. Whoever changes equip_ must call this and then
// showLevel(), or the page shows the old level.
void KStrengthenDetailLayer::readLevel() {
  switch (attribute_) {
  case StrengthTrack: level_ = equip_->getLevelOfStrength(), value_ = equip_->getValueOfStrength(); break;
  case AgilityTrack: level_ = equip_->getLevelOfAgility(), value_ = equip_->getValueOfAgility(); break;
  case IntelligenceTrack: level_ = equip_->getLevelOfIntelligence(), value_ = equip_->getValueOfIntelligence(); break;
  }
  next_ = table_->getStrengthenInfoByLevel(level_ + 1);
}

void KStrengthenDetailLayer::showLevel() {
  levelText_->setText(words("Z-643", level_));
  // The normal and the perfect line start from the same present value and differ only in the gain.
  for (auto* label : values_) label->setText(fmt("%d", value_));
  normalGain_->setText(fmt(":%d", next_->getNormalValue()));
  perfectGain_->setText(fmt(":%d", next_->getPerfectValue()));
  coins_->setText(fmt("%d", next_->getCoinCost()));
  smelt_->setText(fmt("%d", next_->getFusionCost()));
  sliderChanged();
}

// The chance rises in steps, and is never below the one that costs nothing.
void KStrengthenDetailLayer::sliderChanged() {
  // Division drops the remainder: 37 becomes 35. With a base rate of 12 the slider's lowest
  // position would give 10, so the base rate is put back.
  rate_ = std::max(slider_->getSlider() / step * step, next_->getBaseRate());
  chance_->setText(fmt("%d:", rate_));
  price_->setText(fmt("%d", diamonds()));
}

int KStrengthenDetailLayer::diamonds() const {
  // Only the steps above the base rate cost anything. With a base of 10 and a rate of 35 that is
  // 25 / 5 = 5 steps, so 10 diamonds at 2 a step. It reads rate_, which sliderChanged() must have
  // set first.
  return next_->getPrepaidCostPerCell() * ((rate_ - next_->getBaseRate()) / step);
}

void KStrengthenDetailLayer::ask() {
  // Names only the first thing that is lacking: smelt, then coins, then diamonds. Owning exactly
  // the cost is enough.
  if (KUserInformationModel::shareKUserInformationModel()->getFusionPoints() < next_->getFusionCost()) alert("Z-749");
  else if (KCoinSystem::shareKCoinSystem()->getCoin() < next_->getCoinCost()) alert("B-015");
  else if (KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() < diamonds()) alert("Z-743");
  else put(this, make<KStrengthenEquipment>(Call<void()>{this, &KStrengthenDetailLayer::strengthenSuccess}));
}

void KStrengthenDetailLayer::strengthenSuccess() {
  // Blocks touches until the scene has lit up again, so nothing can be pressed during the blow.
  // The callback given to lightUp() lifts the block.
  LNoClickLayer::shareLNoAllClickLayer(this);
  // The pointer is weak, so it is empty if the earlier scene has already gone by itself.
  if (scene_) scene_->remove();
  scene_ = put(this,
               make<HammerScene>(
                   1.f, DP(0, 50),
                   Call<void()>{this,
                                [this] {
                                  strengthened_ = true;
                                  // The system may hold a newer model under the same id. If it has
                                  // none, the page goes on with the one it knows.
                                  if (auto* now = KEquipSystem::shareKEquipSystem()->getEquipInfoModelFromListByEquipId(
                                          equip_->getEquipId()))
                                    equip_ = now;
                                  // The new row must be read before the slider's lowest value is
                                  // taken from it. showLevel() then works the rate and price out
                                  // anew.
                                  readLevel();
                                  slider_->setSliderMin(next_->getBaseRate());
                                  showLevel();
                                  scene_->lightUp({this, [this] { LNoClickLayer::RemoveNoClickLayer(this); }});
                                }}),
               {.z = 10});
}

void KStrengthenDetailLayer::leave() {
  // The page may lose its last reference in the base call, yet strengthened_ and left_ are read
  // after it.
  Ref<Node> keep(this);
  DetailPage::leave();
  if (strengthened_) left_();
}

void KStrengthenEquipment::equipStrengthenNotification(int result) {
  // The order gives the result codes, from 0 for success to 6, so new ones belong at the end.
  enum { Success, NoDiamonds, NoSmelt, NoCoins, Stale, LevelTooLow, AtMost };
  switch (result) {
  case Success: return succeed();
  case NoDiamonds: return tell("Z-743", &KStrengthenEquipment::close);
  case NoSmelt: return tell("Z-749", &KStrengthenEquipment::close);
  case NoCoins: return tell("Z-750", &KStrengthenEquipment::close);
  // The only refusal that leads to resync(); the others just close the dialog.
  case Stale: return tell("B-116", &KStrengthenEquipment::resync);
  case LevelTooLow: return tell("Z-744", &KStrengthenEquipment::close);
  case AtMost: return tell("Z-751", &KStrengthenEquipment::close);
  // An unknown code closes the dialog without a word.
  default: close();
  }
}
