/*
 * Lets the player choose a level with a slider and hands it to the caller; nothing is spent here.
 * Thumb and buttons both work through the slider, whose changes reach slid(). That sets the level
 * and has showCost() work out the price and note what is short. start() decides by these notes,
 * and confirm() closes the window before it passes the level on. What the player can afford is
 * found once, when the window is made, while the price is compared with his present coins and
 * smelt.
 */
#include "forge/strengthen_levels.h"

#include "data/texts.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/slider.h"

#include <algorithm>

using namespace eng;

static const auto* costs() { return KEquipSystem::shareKEquipSystem()->getStrengthenCostLevelModel(); }
static int64_t coins() { return KCoinSystem::shareKCoinSystem()->getCoin(); }
static int smelt() { return KUserInformationModel::shareKUserInformationModel()->getFusionPoints(); }

// affordable_ comes last because findAffordable() reads now_ and costLevel_; members are
// initialised in the order of their declaration, so the header must keep it.
TMultStrengthenConfrimView::TMultStrengthenConfrimView(int level, int most, int costLevel, Call<void(int)> chosen)
    : now_(level), most_(most), costLevel_(costLevel), chosen_(std::move(chosen)), affordable_(findAffordable()) {}

// Adds up the steps until one can't be paid or has no cost. From level 10 with 100 coins and steps
// of 40, 50 and 60, the sums are 40, 90 and 150, so the answer is 12. It is now_ if even the first
// step is too dear. most_ sets no limit here; slid() does that.
int TMultStrengthenConfrimView::findAffordable() const {
  int64_t coinSum = 0, smeltSum = 0;
  for (int level = now_;; level++) {
    int coin, smelts;
    if (!costs()->getStrengthenCostByLevel(level + 1, costLevel_, coin, smelts)) return level;
    coinSum += coin;
    smeltSum += smelts;
    if (coinSum > coins() || smeltSum > smelt()) return level;
  }
}

bool TMultStrengthenConfrimView::initView() {
  auto* box = put(this, slice("alertView_box.png", DS(300, 250)), {.at = middle()});
  put(box, picture("stren_mult_title_words.png"), {.at = DP(150, 218)});
  put(box, slice("alert_txt_bg.png", DS(250, 145)), {.at = DP(150, 130)});
  const Color grey{128, 128, 128};
  const auto tell = [&](const std::string& words, float x, Color color) {
    put(box, fitted(words, D(10), DS(58, 14)), {.at = DP(x, 185), .color = color});
  };
  tell(words("B-660"), 58, grey);
  tell(words("B-420", now_), 105, white);
  put(box, picture("account_arrow.png"), {.at = DP(150, 185)});
  tell(words("B-661"), 200, grey);
  tell(words("B-420", most_), 247, white);

  const auto price = [&](const char* icon, float x) {
    auto* slot = put(box, slice("parameter_black_min.png", DS(50, 17)), {.at = DP(x + 30, 100)});
    put(box, picture(icon), {.at = DP(x, 100), .scale = .67f});
    return put(slot, text("", D(10)), {.at = slot->middle() + DP(1, 0)});
  };
  coins_ = price("jinbi.png", 73);
  smelt_ = price("equip_smelt.png", 172);

  slider_ =
      put(box, TSlider::create("exp/report_exp_slot.png", "exp/stren_slider_progress.png", "exp/stren_slider.png"),
          {.at = DP(150, 130)});
  slider_->setProgressSpriteOffset(DP(7, 1.5f));
  slider_->setProressBgOffset(int(D(7)));
  slider_->setMinimumValue(float(now_ + 1));
  slider_->setMaximumValue(float(most_));
  bubble_ = put(slider_, picture("stren_level_bg.png"), {.anchor = {.5f, 0}});
  levelText_ = put(bubble_, text("", D(9)), {.at = bubble_->middle() + DP(0, 2), .color = Color{110, 50, 20}});
  // Set before the first value, so that this one too can go through slid(). The labels that slid()
  // and showCost() write to must exist by now.
  slider_->onChange({this, &TMultStrengthenConfrimView::slid});
  slider_->setValue(float(affordable_));
  const auto step = [&](const char* face, float x, int way) {
    put(box, LButton::create(face), {.at = DP(x, 130)})->setTarget(this, [this, way] {
      // Judges by level_, which is already a whole level within the range, and ignores a step that
      // would leave it.
      if (level_ + way > now_ && level_ + way <= most_) slider_->setValue(slider_->getValue() + float(way));
    });
  };
  step("menu_reduce.png", 50, -1);
  step("menu_add.png", 250, 1);

  put(box, captioned("stren_start_words.png", DS(100, 39), {this, &TMultStrengthenConfrimView::start}),
      {.at = DP(85, 38)});
  put(box, captioned("btn_cancel_normal.png", DS(100, 39), {this, [this] { remove(); }}), {.at = DP(218, 38)});
  return true;
}

// The thumb may stand between two levels, or below the next one, where there is only that.
void TMultStrengthenConfrimView::slid() {
  // 12.7 counts as level 12. The upper limit is applied last: with now_ and most_ both 20, the
  // lower one gives 21, and this brings it back to 20.
  const int level = std::min(std::max(int(slider_->getValue()), now_ + 1), most_);
  bubble_->setAt({slider_->getThumbSpritePoint().x, slider_->size().h + D(2)});
  levelText_->setText(words("B-420", level));
  // Stores the new level and compares the old one, so dragging within a level doesn't work out the
  // price again. level_ starts at 0, so the first call shows it.
  if (std::exchange(level_, level) != level) showCost();
}

// The price is the difference of two totals: 900 up to the chosen level and 400 up to the present
// one make 500. If either total is missing, the old price and the old notes stay.
void TMultStrengthenConfrimView::showCost() {
  int coin, smelts, coinBefore, smeltBefore;
  if (!costs()->getStrengthenTotalCostByLevel(level_, costLevel_, coin, smelts) ||
      !costs()->getStrengthenTotalCostByLevel(now_, costLevel_, coinBefore, smeltBefore))
    return;
  const auto tell = [](Label* label, int cost, bool isShort) {
    label->setText(fmt("%d", cost));
    label->setColor(isShort ? Color{255, 0, 0} : white);
    return isShort;
  };
  coinsShort_ = tell(coins_, coin - coinBefore, coins() < coin - coinBefore);
  smeltShort_ = tell(smelt_, smelts - smeltBefore, smelt() < smelts - smeltBefore);
}

void TMultStrengthenConfrimView::start() {
  // Comes first, since at the highest level there is nothing to buy, whatever the price says. If
  // both coins and smelt are short, the last branch names the coins.
  if (now_ >= most_) alert("B-579");
  else if (!coinsShort_ && !smeltShort_) confirm(level_);
  else if (affordable_ > now_ + 1) ask(words("B-662", affordable_), {this, [this] { confirm(affordable_); }});
  else alert(coinsShort_ ? "B-015" : "B-649");
}

void TMultStrengthenConfrimView::confirm(int level) {
  // The window may lose its last owner in remove(), yet chosen_ is its member and is still to be
  // called.
  Ref<Node> keep(this);
  remove();
  chosen_(level);
}
