/*
 * Offers three ways to strengthen and hands the chosen one to a callback. The base dialog lays out
 * the buttons in initView() and leaves three things to its subclass: how a button looks, whether a
 * kind is refused, and what happens on a choice. The priced dialog works out its costs in the
 * constructor, and both the look and the refusal read them from there. A refused kind gives an
 * alert and leaves the dialog open; an accepted one closes it before the callback runs.
 */
#include "forge/strengthen_kinds.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/draw/sprite.h"
#include "engine/text/label.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"
#include "ui/labels.h"

using namespace eng;

// Anything outside the three kinds falls back to column 1.
int costLevel(const KEquipInfo& equip, eStrengthenType kind) {
  switch (kind) {
  case NormalStrengthen: return equip.getCostLevel1();
  case CritStrengthen: return equip.getCostLevel2();
  case PerfectStrengthen: return equip.getCostLevel3();
  }
  return 1;
}

static const char* wordsOf(eStrengthenType kind) {
  static constexpr const char* names[] = {"stren_random_words_max.png", "stren_crit_words_max.png",
                                          "stren_perfect_words_max.png"};
  // The kinds count from 1 and the table from 0. The same shift is used for the button grounds and
  // the prices.
  return names[kind - 1];
}

bool TEquipStrengthenMode::initView() {
  auto* box = put(this, slice("alertView_box.png", DS(250, 305)), {.at = middle()});
  put(box, picture("stren_choose_mode.png"), {.at = {box->size().w / 2, box->size().h - D(35)}});
  put(box, fitted(words("X-055"), D(9.5f), DS(205, 28), {.box = DS(205, 0)}), {.at = DP(125, 238)});
  put(box, slice("alert_txt_bg.png", DS(205, 160)), {.at = DP(125, 140)});
  static constexpr const char* grounds[] = {"table_cell_bg_base.png", "table_cell_bg_base2.png",
                                            "table_cell_bg_base3.png"};
  for (auto kind : {NormalStrengthen, CritStrengthen, PerfectStrengthen}) {
    // The button gets the size of its ground picture at the same .7 scale, so the touch area
    // matches what is seen.
    auto button = LButton::create(DS(282 * .7f, 71 * .7f));
    put(button.get(), picture(grounds[kind - 1]), {.anchor = {0, 0}, .scale = .7f});
    describe(button.get(), kind);
    // The refusal is asked for at the press, so a kind that cannot be had still looks like a
    // button and tells why.
    button->setTarget(this, [this, kind] {
      if (const char* why = refusal(kind)) alert(why);
      else choose(kind);
    });
    // The kind also sets the height: 186, 138 and 90 for the three, from top to bottom.
    put(box, button, {.at = DP(125, 234 - 48 * float(kind))});
  }
  put(box, captioned("btn_cancel_normal.png", DS(100, 39), {this, [this] { remove(); }}), {.at = DP(125, 40)});
  return true;
}

// The plain look without prices; the subclass replaces it altogether.
void TEquipStrengthenMode::describe(LButton* button, eStrengthenType kind) {
  put(button, slice("bg_title_second.png", DS(104, 22)), {.at = button->middle()});
  put(button, picture(wordsOf(kind)), {.at = button->middle()});
}

void TEquipStrengthenMode::choose(eStrengthenType kind) {
  // Removing the dialog may drop its last reference, and chosen_ is a member that is still needed
  // afterwards.
  Ref<Node> keep(this);
  remove();
  chosen_(kind);
}

// With prices

TEquipStrengthenType::TEquipStrengthenType(const KEquipInfo& equip, int level, Chosen chosen)
    : TEquipStrengthenMode(std::move(chosen)) {
  // The prices must be ready before initView() runs, as describe() draws them.
  const auto* costs = KEquipSystem::shareKEquipSystem()->getStrengthenCostLevelModel();
  for (auto kind : {NormalStrengthen, CritStrengthen, PerfectStrengthen}) {
    auto& price = prices_[size_t(kind - 1)];
    costs->getStrengthenCostByLevel(level, costLevel(equip, kind), price.coins, price.smelt);
    // Must come before the comparison below, so that a lack of smelt never bars the normal kind.
    if (kind == NormalStrengthen) price.smelt = 0; // only coins are asked for
    price.coinsSuffice = KCoinSystem::shareKCoinSystem()->getCoin() >= price.coins;
    price.smeltSuffices = KUserInformationModel::shareKUserInformationModel()->getFusionPoints() >= price.smelt;
  }
}

void TEquipStrengthenType::describe(LButton* button, eStrengthenType kind) {
  const auto& price = prices_[size_t(kind - 1)];
  // Draws one cost as an icon and a number in a dark slot, with the number in red when the player
  // has too little.
  const auto tell = [&](const char* icon, int number, bool suffices, float x) {
    auto* slot = put(button, slice("parameter_black_min.png", DS(50, 17)), {.at = DP(x, 15)});
    put(slot, text(fmt("%d", number), D(10)),
        {.at = slot->middle() + DP(1, 0), .color = suffices ? white : Color{255, 0, 0}});
    put(slot, picture(icon), {.at = {-D(3), slot->size().h / 2}, .scale = .67f});
  };
  // The normal kind has a single cost, set near the middle of a button about 197 wide. The others
  // put coins at 60 and smelt at 140.
  tell("jinbi.png", price.coins, price.coinsSuffice, kind == NormalStrengthen ? 100 : 60);
  if (kind != NormalStrengthen) tell("equip_smelt.png", price.smelt, price.smeltSuffices, 140);
  const Vec title{button->size().w / 2, button->size().h - D(14.5f)};
  put(button, slice("bg_title_second.png", DS(130, 23)), {.at = title, .scale = .8f});
  put(button, picture(wordsOf(kind)), {.at = title, .scale = .8f});
}

const char* TEquipStrengthenType::refusal(eStrengthenType kind) const {
  const auto& price = prices_[size_t(kind - 1)];
  // Coins are named first when both are short. Null means that the kind can be had.
  return !price.coinsSuffice ? "B-015" : !price.smeltSuffices ? "B-649" : nullptr;
}

void TEquipStrengthenType::choose(eStrengthenType kind) {
  TEquipStrengthenMode::choose(kind);
  // Reached only by an accepted choice, so neither a cancel nor a refusal counts as this step of
  // the guide.
  guideDid({1101});
}
