/*
 * Draws the rows of the hero list. show() fills a row from its card, and the kind of choice
 * decides which figure or badge stands beside the hero. Badges go into marks_, which the selection
 * effects hide and show as one, while the veil of a closed row carries the reason given by
 * setLack(). A row keeps a reference to the HeroChoice of its list, so that choice must outlive
 * the row. linkedSkillsRow() builds a separate kind of row that does not redraw itself.
 */
#include "heroes/card_row.h"

#include "data/config.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "support/text.h"
#include "ui/hero_card.h"
#include "ui/number_slot.h"
#include "ui/skill_icon.h"

using namespace eng;

// marks_ must exist before show() is called, because show() clears it and adds to it.
LHeroTableCell::LHeroTableCell(Ref<KCardInfoModel> card, const HeroChoice& about)
    : HeroRow(std::move(card)), about_(about), marks_(put(this, make<Node>(), {.z = 2})) {
  show();
}

// The level needed is the fourth part of a text split at "/": from "a/b/c/40" it is 40, and with
// fewer than four parts it is 0. The next step may be 9 at most, so a card at 9 is never ready.
static bool mayBreakThrough(const KCardInfoModel& card) {
  const int next = card.getCardStrengthLev() + 1;
  const auto needs = KCommonFunction::getArrformStringBySymbol(config::text("Hero_Breakup_Need", next), "/");
  return next <= 9 && card.getCardLevel() >= (needs.size() > 3 ? toInt(needs[3]) : 0);
}

void LHeroTableCell::show() {
  const auto& card = *getCard();
  showHero(card.getCardInfo()->getCardName(), about_.kind == HeroChoice::Equip);
  // show() runs again on the same row when a card changes, so the old marks and the lock have to
  // go first or they would pile up.
  marks_->clear();
  if (lock_) lock_->remove();
  if (card.getCardIsProtect())
    lock_ = put(this, picture("card_protect_icon.png"), {.at = {D(40), size().h}, .anchor = {0, 1}, .z = 2});
  switch (about_.kind) {
  case HeroChoice::Sell: {
    auto* price = addWorth("jinbi.png", card.getCardModelTotalPrice());
    put(front(), picture("box_title_card_cost.png"),
        {.at = {price->box().x - D(2), price->at().y}, .anchor = {1, .5f}});
    break;
  }
  case HeroChoice::Contribute:
    // The fraction is cut off for each card here, but HeroChoice::worth() cuts the sum. At a rate
    // of 0.5 two cards of 15 show 7 each, while the counter says 15.
    addWorth("ico_contribution.png", int(float(card.getCardModelTotalPrice()) * about_.rate));
    break;
  case HeroChoice::Devour: addWorth("box_title_card_exp.png", card.getCardModelTotalLickExp()); break;
  case HeroChoice::Immolation: addWorth("card_ghost_icon.png", card.getCardCore()); break;
  case HeroChoice::Evolve:
    // The card is passed through the filter as a list of one. If it is still there afterwards, it
    // can evolve.
    if (!KCardSystem::getCardInfoModelListByStrainer({getCard()}, CardCanEvolve, "").empty())
      addReady("card_list_can_evolve.png");
    break;
  case HeroChoice::Breakthrough:
    if (mayBreakThrough(card)) addReady("card_list_can_breakthrough.png");
    break;
  case HeroChoice::BreakthroughMaterial:
  case HeroChoice::LinkSub: break;
  default:
    addAmount("box_title_battle.png", 0, int(card.getCardModelTotalIntegratedSub()), {230, 80, 80});
    addAmount("box_title_leadership.png", 1, card.getCardModelImperiumNeed(), {230, 150, 40});
  }
  // Returns early, so a row for equipment shows no link badges. They would take the same corner as
  // the marks for level and full equipment.
  if (about_.kind == HeroChoice::Equip && about_.equip) return addEquipAddValue();
  const auto linked = card.getLinkedState();
  if (linked == KCardInfoModel::LinkedToOther && about_.kind != HeroChoice::LinkSub)
    addMark("card_skill_linked_icon.png");
  if (linked == KCardInfoModel::OwnLink) addMark("card_open_link_icon.png");
}

NumberSlot* LHeroTableCell::addWorth(std::string_view mark, int worth) {
  return put(front(), make<NumberSlot>(mark, 45, fmt("%d", worth)),
             {.at = {size().w - D(50), size().h - D(24)}, .anchor = {1, .5f}});
}

void LHeroTableCell::addReady(std::string_view words) {
  put(front(), picture(words), {.at = {size().w - D(50), size().h - D(24)}, .anchor = {1, .5f}});
}

void LHeroTableCell::addMark(std::string_view name, float scale) {
  put(marks_, picture(name), {.at = {0, size().h + D(1)}, .anchor = {0, 1}, .scale = scale});
}

// What the piece would add, or why the hero cannot wear it.
void LHeroTableCell::addEquipAddValue() {
  const auto& card = *getCard();
  // Set before the return below, because setPitchOnEffect() reads it to leave the mark for the
  // level in view.
  setIsLevelNotEnough(card.getCardLevel() < about_.equip->getEquipInfo()->getEquipLevNeed());
  if (getIsLevelNotEnough()) return addMark("level_notEnough_title.png", .7f);
  if (card.getEquipNumFromCardModel() > 5) return addMark("equip_full_title.png");
  // The gain is measured on a copy of the card that wears the piece, against the card as it is.
  const auto with = KCardSystem::copyCardInfoModel(card, {about_.equip});
  for (float x = 95; auto value : {CardBlood, CardMana, CardDamage, CardSpeed}) {
    const int gain = int(KCardSystem::getAddValueByAttributeType(*with, card, value));
    if (gain > 0) {
      auto* box = put(front(), slice("reward_progress_base.png", DS(38, 9)), {.at = DP(x, 29), .opacity = 204});
      put(front(), text(fmt("+%d", gain), D(9), {.font = "Helvetica-Bold"}),
          {.at = box->at(), .color = Color{0, 235, 255}});
    }
    // x moves on even when nothing is gained, so each attribute keeps its column: 95, 147, 199 and
    // 251.
    x += 52;
  }
}

void LHeroTableCell::setPitchOnEffect() {
  if (getIsLevelNotEnough()) return; // that stays to be read
  marks_->setVisible(false);
  // The picture is made at the first choice and from then on just hidden and shown.
  if (!chosen_)
    chosen_ = put(this, picture("card_have_chosen_icon.png"), {.at = {0, size().h}, .anchor = {0, 1}, .z = 2});
  chosen_->setVisible(true);
}
void LHeroTableCell::setNoPitchOnEffect() {
  marks_->setVisible(true);
  if (chosen_) chosen_->setVisible(false);
}

void LHeroTableCell::setLack(std::string_view words) {
  // Without a veil the row takes taps, and there is nothing to explain. With one, the old picture
  // is cleared first, so an empty text leaves the veil bare.
  if (!veil_) return;
  veil_->clear();
  if (!words.empty()) put(veil_.get(), picture(words), {.at = veil_->middle()});
}

// Builds four slots at x 90, 143, 196 and 249. A card without link data, or a slot whose skill
// number is 0, gets the default icon, and a head that cannot be made is left out.
Ref<LTableViewCell> linkedSkillsRow(const KCardInfoModel& card) {
  auto row = LTableViewCell::create("table_cell_bg_base.png");
  const float middle = row->size().h / 2;
  if (auto head = LHearCard::createHead(card.getCardInfo()->getCardSerialNum(), card.getCardStrengthLev())) {
    head->setLevel(card.getCardLevel(), true);
    put(row.get(), head, {.at = {D(3), middle}, .anchor = {0, .5f}});
  }
  const auto* link = KSkillSystem::shareKSkillSystem()->getCardSkillLinkInfoByCardId(card.getCardId());
  for (int i = 0; i < 4; i++) {
    auto* slot =
        put(row.get(), picture("skill_equipment_slot.png"), {.at = {D(90 + 53 * float(i)), middle}, .scale = .85f});
    const int skill = link ? toInt(link->links[i].skillSerialNum) : 0;
    if (skill) put(slot, LSkillShow::create(skill, true), {.at = slot->middle()});
    else put(slot, picture("skill_link_default_icon.png"), {.at = slot->middle()});
  }
  if (card.getLinkedState() == KCardInfoModel::OwnLink)
    put(row.get(), picture("card_open_link_icon.png"), {.at = {0, row->size().h + D(1)}, .anchor = {0, 1}});
  return row;
}
