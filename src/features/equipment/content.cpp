/*
 * Draws a page about one piece of equipment: head, attributes, tabs and the buttons that suit the
 * page's type and the state of the piece. show() first brings the piece, its recipe and the number
 * of materials up to date, since the drawing methods rely on them, then throws away the old face
 * and builds a new one. refresh() puts that off to a later call and skips it while an effect
 * plays. Choices that must outlive a rebuild, such as the attribute tab, are kept in the page and
 * not in the face.
 */
#include "equipment/content.h"

#include "data/texts.h"
#include "engine/text/label.h"
#include "equipment/attributes.h"
#include "equipment/equip_choice.h"
#include "player/coins.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/equipment_icon.h"
#include "ui/labels.h"
#include "ui/number_slot.h"
#include "ui/prompt.h"
#include "ui/toggles.h"

using namespace eng;

static constexpr int equipment = 1, material = 2; // types
static constexpr float buttonRow = 35;
static auto* bag() { return KEquipSystem::shareKEquipSystem(); }

KEquipContent::KEquipContent(KEquipDetail& detail, Ref<KCardInfoModel> hero, Ref<KEquipInfoModel> equip,
                             tEquipContentTypeTag type)
    : Sprite(findPicture("other/card_detail_background_lottery.jpg")), detail_(detail), equip_(std::move(equip)),
      type_(type) {
  // Assigned here because an entry in the initialiser list would replace the default initialiser,
  // and with it the two callbacks given there.
  hero_ = std::move(hero);
  cascade(true, true);
  show();
}

void KEquipContent::refresh() {
  // A change that arrives during an effect is not queued. play() asks for a refresh at its end,
  // and show() reads everything afresh, so one call makes up for all that were skipped.
  if (!playing_) after("refresh", 0, {this, &KEquipContent::show});
}

void KEquipContent::show() {
  // The player's own model, found by id, replaces the one held. If there is none, the page goes on
  // with a blank model of id "0" and the same serial number, so it still describes that kind of
  // piece. Pages of type EquipToView and piles keep the model they have.
  if (auto* own = bag()->getEquipInfoModelFromListByEquipId(equip_->getEquipId())) equip_ = own;
  else if (type_ != EquipToView && !isPile(*equip_))
    equip_ = make<KEquipInfoModel>("0", row().getEquipSerialNum()); // it has gone
  recipe_ = bag()->getEquipSynthesizeInfoByEquipSerialNum(row().getEquipSerialNum());
  // Counts the places in use, as a serial of 0 marks an empty one: {7, 0, 9} gives 2. Without a
  // recipe it stays 0, and this is what keeps addButtons() from reading an empty recipe_.
  materialCount_ = 0;
  if (recipe_)
    for (int serial : recipe_->materialSerialNums) materialCount_ += serial != 0;

  if (face_) face_->remove();
  auto* face = put(this, make<Node>(), {.at = {0, 0}});
  face->setSize(size());
  face->cascade(true, true);
  face_ = face;
  const char* title = row().getEquipType() == material ? "bg_title_material.png"
                      : type_ == EquipToRepair         ? "title_equipment_repair.png"
                                                       : "title_equipment.png";
  put(face, picture(title), {.at = DP(155, 447)});
  addCross(face, {this, &KEquipContent::leave});
  // A page for repair shares only the title and the cross with the others.
  if (type_ == EquipToRepair) return addRepair();
  addHead();
  addAttributes();
  addTabs();
  addButtons();
}

// The head

void KEquipContent::addHead() {
  auto* face = face_.get();
  put(face, picture("skill_equipment_slot.png"), {.at = DP(91, 385)});
  if (auto icon = LEquipShow::create(*equip_)) {
    if (equip_->isWorn()) put(icon.get(), fitted(words("K-014"), D(13), DS(46, 16)), {.at = DP(25, 12), .z = 4});
    put(face, icon, {.at = DP(90, 385)});
  }

  // A piece that can be strengthened needs room for its slots and level bar, so the name goes up
  // by 15 and the needed level down by 15.
  const bool strengthens = equip_->getEquipStrengthenMaxLevel() >= 1 && row().getEquipType() == equipment;
  const float y = strengthens ? 410 : 395;
  put(face, slice("bg_title_second.png", DS(143, 23)), {.at = DP(203, y)});
  auto* name = put(face, fitted(row().getEquipName(), D(13), DS(132, 20)),
                   {.at = DP(203, y), .z = 1, .color = Color{228, 202, 202}});
  outline(name, D(1.5f));
  if (strengthens) addStrengthening();
  if (row().getEquipType() != equipment || row().getEquipLevNeed() < 1) return;
  auto* need = put(face, slice("reward_progress_base.png", DS(80, 14)), {.at = DP(205, strengthens ? 359 : 374)});
  const bool tooWeak = hero_ && hero_->getCardLevel() < row().getEquipLevNeed();
  auto* level = put(need, fitted(words("B-570", row().getEquipLevNeed()), D(10), DS(76, 14)),
                    {.at = need->middle(), .color = tooWeak ? Color{255, 125, 105} : white});
  outline(level, D(.5f)); // red on brown
}

void KEquipContent::addStrengthening() {
  put(face_.get(), Ref<Node>(extraSlots(*equip_)), {.at = DP(205, 389), .anchor = {.5f, .5f}});
  auto* bar = put(face_.get(), picture("reward_progress_base.png"), {.at = DP(205, 373)});
  const int level = equip_->getStrengthenLevel(), most = equip_->getEquipStrengthenMaxLevel();
  put(bar, text(level == most ? "LV MAX" : fmt("LV %d/%d", level, most), D(10)),
      {.at = bar->middle(), .color = Color{255, 255, 0}});
}

void KEquipContent::addAttributes() {
  auto* toggle = put(face_.get(), WMenuToggle::createWithBackground("bg_title_second.png", DS(275, 23), -128),
                     {.at = DP(160, 335)});
  for (int i = 0; i < 2; i++) {
    const char* name = i ? "tab_battle_attribute_%d.png" : "tab_base_attribute_%d.png";
    toggle->addMenuItem(DP(70 + 135 * float(i), 10.5f), fmt(name, 1), fmt(name, 2), i);
  }
  // Restores the choice after a rebuild, since the toggle itself is new each time.
  toggle->setSelectedMenuItem(battleAttributes_);
  toggle->setTarget(this, [this](LButton* tab) {
    battleAttributes_ = tab->tag() == 1;
    after(0, {this, &KEquipContent::showAttributes}); // the lists below stay where they are
  });
  showAttributes();
}

void KEquipContent::showAttributes() {
  if (attributes_) attributes_->remove();

  std::vector<Ref<TEquipAttributeNode>> rows;
  auto add = [&](Ref<TEquipAttributeNode> row) {
    // Rows that could not be created are dropped here, so the panel gets no empty entries.
    if (row) rows.push_back(std::move(row));
  };
  const auto& e = *equip_;
  if (battleAttributes_) {
    for (auto& [kind, value, active] : extraAttributes(e))
      if (active) add(TEquipAttributeNode::createWithInfo(kind, value));
  } else if (row().getEquipType() == equipment) {
    // The order matters: the position, counted from 1, is passed on as the kind of attribute. HP
    // stands fourth and so becomes kind 4; a pair inserted in between would shift all that follow.
    const int values[][2] = {{e.getStrVal(), e.getStrCritVal()}, {e.getAgiVal(), e.getAgiCritVal()},
                             {e.getIntVal(), e.getIntCritVal()}, {e.getHPVal(), e.getHPCritVal()},
                             {e.getAPVal(), e.getAPCritVal()},   {e.getMPVal(), e.getMPCritVal()}};
    for (int kind = 1; auto& [value, lucky] : values)
      add(TEquipAttributeNode::createWithInfo(kind++, value, lucky, TEquipAttributeNode::lucky));
  }
  const char* none = battleAttributes_ ? "B-573" : row().getEquipType() == equipment ? "B-572" : "B-571";
  attributes_ = put(face_.get(), attributePanel(rows, none), {.at = DP(160, 285)});
}

// The buttons

Node* KEquipContent::addButton(const char* caption, float x, void (KEquipContent::*tapped)()) {
  // x counts from the middle of the page, so -90 puts the button at 70.
  return put(face_.get(), captioned(caption, DS(90, 39), {this, tapped}), {.at = DP(160 + x, buttonRow), .z = 3});
}

// To a feature that opens at a level. Until then a finger on the button sees which.
void KEquipContent::addGate(const char* caption, float x, const char* key, void (KEquipContent::*tapped)()) {
  auto* button = as<LMenu>(addButton(caption, x, tapped));
  if (isOpenForPlayer(key)) return;
  button->setColor({128, 128, 128});
  button->setTarget([key] { LPromptBox::shareLPromptBox(levelOpenClass(key)); }, TouchBegin);
  // Replaces the action given to addButton(), so lifting the finger does nothing. The button is
  // only greyed and not disabled, as it still has to report the start of a touch.
  button->setTarget([] {});
}

void KEquipContent::addPrice(Vec at, int price) {
  // Having exactly the price is enough: 500 coins for 500 stay white.
  const bool enough = KCoinSystem::shareKCoinSystem()->getCoin() >= price;
  put(face_.get(), make<NumberSlot>("coin_bg.png"), {.at = at, .z = 4})
      ->setText(fmt("%d", price), enough ? white : Color{250, 0, 0});
}

// Needs a recipe_, so callers check materialCount_ first. Coins are tested before pieces, so a
// player short of both gets Coins. The two lists run in parallel: with 3 wanted at a place and 2
// at hand the answer is Pieces.
KEquipContent::Lack KEquipContent::lackToMake() const {
  if (KCoinSystem::shareKCoinSystem()->getCoin() < recipe_->getPay()) return Coins;
  for (size_t i = 0; i < recipe_->materialSerialNums.size(); i++)
    if (const int serial = recipe_->materialSerialNums[i];
        serial && int(bag()->getArrOfEquipBySerialNum(serial).size()) < recipe_->materialNums[i])
      return Pieces;
  return Nothing;
}

void KEquipContent::addButtons() {
  static constexpr float left = -90, middle = 0, right = 90;
  const bool broken = row().getIsFray() == 1, makes = materialCount_ > 0, wears = equip_->isWorn();
  auto onOrOff = [&](float x) {
    if (wears) addButton("btn_unsnatch_normal.png", x, &KEquipContent::uninstall);
    else addButton("btn_freight_normal.png", x, &KEquipContent::install);
  };
  auto make = [&](float x) {
    auto* button = as<LMenu>(addButton("btn_compose_normal.png", x, &KEquipContent::synthesize));
    addPrice(button->at() + DP(0, 25), recipe_->getPay());
    // The button stays in sight with its price, so the player sees what the piece would cost.
    if (lackToMake() != Nothing) {
      button->setTouchEnabled(false);
      button->setColor({128, 128, 128});
    }
  };
  auto repair = [&] {
    addGate("btn_equipment_repair_normal.png", left, "Config_of_EquipFix", &KEquipContent::gotoFix);
  };
  auto strengthen = [&](float x) {
    addGate("btn_stren.png", x, "Config_of_EquipStrengthen", &KEquipContent::gotoStrengthen);
  };

  switch (type_) {
  case EquipInBag: {
    const bool isMaterial = row().getEquipType() == material, strengthens = equip_->getEquipCanStrengthen();
    if (isMaterial) {
      if (makes) make(middle);
    } else if (broken) {
      // Being broken goes before being makeable: such a piece offers repair even if it has a
      // recipe.
      repair();
      onOrOff(right);
    } else if (makes) {
      make(left);
      if (strengthens) strengthen(middle);
      onOrOff(right);
    } else {
      // Two buttons stand at the sides, a single one in the middle.
      onOrOff(strengthens ? left : middle);
      if (strengthens) strengthen(right);
    }
    break;
  }
  case EquipOnHero:
    if (broken) repair();
    else if (makes) make(left);
    // On a hero's page a piece can only be taken off, so one that is not worn gets no button here.
    if (wears) onOrOff(broken || makes ? right : middle);
    break;
  case EquipToMakeAndPutOn:
    // made_ is set once the synthesis is done, and the refresh after the effect then swaps the
    // button for making with the one for putting on.
    if (made_) addButton("btn_freight_normal.png", middle, &KEquipContent::install);
    else if (makes) make(middle);
    break;
  case EquipRecipe:
    if (makes) make(middle);
    break;
  case EquipToPutOn: addButton("btn_freight_normal.png", middle, &KEquipContent::install); break;
  case EquipToTakeOff: addButton("btn_unsnatch_normal.png", middle, &KEquipContent::uninstall); break;
  default: break;
  }
}
