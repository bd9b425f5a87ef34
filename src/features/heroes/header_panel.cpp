/*
 * Builds the panels at the top of the screen that sum up a hero, a pet or a piece of equipment.
 * WheaderParent supplies the board and the helpers for names, values and gains; each panel fills
 * the board in its constructor. panelFor() picks the panel by the kind of value it is given.
 * WHeaderCardRecommd is not among its choices: it keeps its labels, so that resetInfo() can
 * compare the hero with a differently dressed one again and again.
 */
#include "heroes/header_panel.h"

#include "data/texts.h"
#include "effects/steps.h"
#include "engine/core/text.h"
#include "heroes/combination_row.h"
#include "heroes/hero_skills.h"
#include "navigation/screens.h"
#include "player/combinations.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/pet_card.h"
#include "ui/skill_icon.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

// A piece of equipment or a bare card, taken as a pet, is passed directly. A hero comes as a list:
// his card, the ids of the pets, the cards of the formation. Anything else gives no panel.
static Ref<Node> panelFor(const Value& about) {
  if (auto* piece = about.as<KEquipInfoModel>()) return make<WHeaderEquipRecommd>(*piece);
  if (auto* pet = about.as<KCardInfoModel>()) return make<WHeaderPetDetail>(*pet);
  const List* hero = about.list();
  auto* card = hero ? hero->at(0).as<KCardInfoModel>() : nullptr;
  if (!card) return nullptr;
  std::vector<std::string> pets;
  std::vector<KCardInfoModel*> formation;
  if (const List* ids = hero->at(1).list())
    for (int i = 0; i < ids->count(); i++) pets.emplace_back(ids->text(i));
  if (const List* cards = hero->at(2).list())
    for (int i = 0; i < cards->count(); i++) formation.push_back(cards->at(i).as<KCardInfoModel>());
  // Entries that are not cards have come through as null and must go before the formation is
  // handed on.
  std::erase(formation, nullptr);
  return make<WHeaderCardDetail>(*card, pets, formation);
}
static const screens::Row row("WHeaderDetailInfo", panelFor);

using Values = std::array<int, 4>;
// The order is blood, mana, damage, speed. The index also picks the box in addValue() and the
// place in the grid, so all of them have to change together.
static Values valuesOf(const KCardInfoModel& hero) {
  return {hero.getCardModelBlood(), hero.getCardModelMana(), hero.getCardModelDamage(), hero.getCardModelSpeed()};
}

// What all of them have.

WheaderParent::WheaderParent()
    : board(put(this, picture("yemei_background.png"), {.at = {size().w / 2, size().h}, .anchor = {.5f, 1}})) {
  takeTouches({.priority = -128, .swallow = true, .leads = true});
}

void WheaderParent::glint() {
  auto glint = YParticleShow::create("A0073_01.plist", board->middle(), .3f, .5f);
  if (auto* particles = glint->getParticle()) particles->setScale(3.2f);
  glint->startActionIn(board, 2);
}

void WheaderParent::addName(std::string_view name, Size size, Vec at) {
  auto* box = put(board, slice("nickname_box.png", size), {.at = at, .anchor = {0, 0}});
  put(box, fittedName(name, size.h * .55f, size.w - D(8)), {.at = box->middle()});
}

// place must be 0 to 3, as it indexes the boxes unchecked. The text keeps to the right: in a box
// 100 wide it gets 72 around 61, from 25 to 97. The label is returned so that a caller can change
// the number later.
Label* WheaderParent::addValue(int place, int value, Vec at, float scale) {
  static constexpr const char* boxes[] = {"box_hp.png", "box_mp.png", "box_ap.png", "box_sp.png"};
  auto* box = put(board, picture(boxes[place]), {.at = at, .anchor = {1, 1}, .scale = scale});
  return put(box, fitted(fmt("%d", value), D(14), {box->size().w - D(28), box->size().h}, {.font = "Helvetica-Bold"}),
             {.at = {(box->size().w + D(22)) / 2, box->size().h / 2}});
}

// Returns the label and not the plate around it; hiding a gain therefore goes through parent().
Label* WheaderParent::addGain(int gain, Vec at) {
  auto* plate = put(board, slice("reward_progress_base.png", DS(36, 9)), {.at = at, .anchor = {1, 0}, .opacity = 150});
  return put(plate, text(fmt("+%d", gain), D(8), {.font = "Helvetica-Bold"}), {.at = plate->middle()});
}

// A hero in a formation.

WHeaderCardDetail::WHeaderCardDetail(const KCardInfoModel& hero, const std::vector<std::string>& pets,
                                     const std::vector<KCardInfoModel*>& formation) {
  addName(hero.getCardInfo()->getCardName(), DS(105, 20), DP(23, 50));
  addValues(hero, pets);
  addSkills(hero);
  addEquipment(hero);
  // The combinations are worked out for the whole formation and then narrowed to those of this
  // hero. If none is left, the strip is not made at all.
  const auto groups = MCardsCombSystem::shareMCardsCombSystem()->getCardCombDICTByTeamCardID(formation);
  if (const auto ids = MCardsCombSystem::combinationsOf(hero, groups); !ids.empty()) addCombinations(ids);
  addCross(board, {this, [this] { closeScreen(this); }}, Cross::Box);
}

void WHeaderCardDetail::addValues(const KCardInfoModel& hero, const std::vector<std::string>& pets) {
  const Values values = valuesOf(hero);
  // Speed has a fixed 0 here, so it never gets a plate with a gain.
  const Values fromPets{hero.getCardModelBloodWithPetAdd(pets), hero.getCardModelManaWithPetAdd(pets),
                        hero.getCardModelDamageWithPetAdd(pets), 0};
  for (int i = 0; i < 4; i++) {
    // Two columns and two rows: the values 0 to 3 stand at (69, 47), (128, 47), (69, 29) and (128,
    // 29).
    const Vec at = DP(69 + 59 * float(i % 2), 47 - 18 * float(i / 2));
    auto* value = addValue(i, values[i], at, .6f);
    // Kept for setRemainBlood(), which overwrites this number and so depends on addValues() having
    // run.
    if (i == 0) blood_ = value;
    if (fromPets[i] != 0) addGain(fromPets[i], at - DP(0, 5))->setColor({255, 255, 0});
  }
}

void WHeaderCardDetail::setRemainBlood(int blood) { blood_->setText(fmt("%d", blood)); }

void WHeaderCardDetail::addSkills(const KCardInfoModel& hero) {
  for (int i = 0; i < 4; i++) {
    auto* slot =
        put(board, picture("employHero_skill_info.png"), {.at = DP(131 + 35 * float(i), 71), .anchor = {0, 1}});
    const auto skill = skillOf(hero, i);
    // The slot is drawn before this test, so a missing skill still shows as an empty place.
    if (!skill.serial) continue;
    auto* icon = put(slot, LSkillShow::create(skill.serial, true), {.at = slot->middle(), .scale = .55f});
    icon->setSkillLevel(skill.level());
    if (!skill.learnt) icon->setColor({100, 100, 100});
  }
}

void WHeaderCardDetail::addEquipment(const KCardInfoModel& hero) {
  auto* places =
      put(board, picture("employHero_equip_info.png"), {.at = {board->size().w - D(1), D(3)}, .anchor = {1, 0}});
  // x moves on for an empty place too, so that each piece stays over its own: 25.5, 53.7, 81.9 and
  // so on.
  for (float x = 25.5f; auto& piece : hero.cardEquips) {
    if (piece) put(places, LEquipShow::create(*piece), {.at = {D(x), places->size().h / 2}, .scale = .45f});
    x += 28.2f;
  }
}

static Ref<LTableViewCell> combinationRow(int id) {
  auto row = LTableViewCell::create(DS(310, 52));
  row->setTouchEnabled(false);
  put(row.get(), slice("table_cell_seperate_line.png"), {.at = {row->size().w / 2, 0}, .anchor = {.5f, 0}});
  // Lit in every case, because the ids come from the formation itself.
  addCombination(row.get(), id, true);
  return row;
}

void WHeaderCardDetail::addCombinations(std::vector<int> combinations) {
  auto* strip = put(board, picture("other/head_cardgroup_bg.png"), {.anchor = {0, 1}, .z = -1});
  const Size size = strip->size();
  put(strip, picture("head_decoration.png"), {.at = {0, size.h}, .anchor = {0, .5f}, .z = 2});
  put(strip, picture("head_decoration.png"), {.at = {size.w, size.h}, .anchor = {0, .5f}, .z = 2, .turn = 180});
  // Both closures share one list, which lives as long as the table holds them.
  const auto ids = std::make_shared<std::vector<int>>(std::move(combinations));
  auto* table = put(strip, LTableView::create(D(69)), {.at = DP(5, 15)});
  table->setRows([ids] { return int(ids->size()); }, [ids](int index) { return combinationRow((*ids)[index]); });
  table->setIndicatorPointOff(-D(7));
}

// The choice of equipment for a hero.

WHeaderCardRecommd::WHeaderCardRecommd(Ref<KCardInfoModel> hero) : hero_(std::move(hero)) {
  glint();
  put(board, LHearCard::createHead(hero_->getCardInfo()->getCardSerialNum()), {.at = DP(3, 8), .anchor = {0, 0}});
  addName(hero_->getCardInfo()->getCardName(), DS(67, 22), DP(61, 46));
  auto* bar = put(board, picture("yemei_equip_title_bg.png"), {.at = DP(61, 24), .anchor = {0, 0}});
  free_ = put(bar, text("", D(11)), {.at = {D(4), bar->size().h / 2}, .anchor = {0, .5f}});
  const Values values = valuesOf(*hero_);
  for (int i = 0; i < 4; i++) {
    const Vec at = DP(225 + 88 * float(i % 2), 68 - 30 * float(i / 2));
    addValue(i, values[i], at, .8f);
    gains_[i] = addGain(0, at - DP(0, 5));
    gains_[i]->setColor({0, 235, 255});
  }
  // Compares the hero with himself, which sets the count of free places and hides the four gains.
  // It needs free_ and gains_, so it comes last.
  resetInfo(*hero_);
}

// Both sets of values are read now, so dressed has to be a separate card from hero_ for a gain to
// show. From 500 to 520 gives +20; a loss or no change hides the plate.
void WHeaderCardRecommd::resetInfo(const KCardInfoModel& dressed) {
  const Values before = valuesOf(*hero_), now = valuesOf(dressed);
  for (int i = 0; i < 4; i++) {
    gains_[i]->setText(fmt("+%d", now[i] - before[i]));
    gains_[i]->parent()->setVisible(now[i] > before[i]);
  }
  // With 6 places and 2 pieces worn, 4 are shown as free.
  const int places = int(dressed.cardEquips.size());
  free_->setText(words("Z-170") + fmt("%d", places - dressed.getEquipNumFromCardModel()));
}

// The choice of a hero for a piece of equipment.

WHeaderEquipRecommd::WHeaderEquipRecommd(const KEquipInfoModel& piece) {
  glint();
  const auto& info = *piece.getEquipInfo();
  put(board, LEquipShow::create(piece), {.at = DP(21, 14), .anchor = {0, 0}});
  auto name = fitted(info.getEquipName(), D(12), DS(110, 19));
  // The bar is cut to the name, which is why the name is made and measured first.
  auto* bar = put(board, slice("yemei_equip_title_bg.png", {name->size().w + D(15), D(19)}),
                  {.at = DP(82, 52), .anchor = {0, 0}});
  put(bar, name, {.at = bar->middle()});

  // Whom it suits: one kind of heroes, or all.
  const int kind = toInt(info.getCommendCard());
  float right = board->size().w - D(19);
  // Counts down because the icons are set from the right edge leftwards: for 4 they then read 1,
  // 2, 3. right ends beside the last icon, where the title goes.
  for (int i = 3; i > 0; i--) {
    if (kind != i && kind != 4) continue;
    auto* box =
        put(board, picture("card_hero/card_icon_box.png"), {.at = {right, D(51)}, .anchor = {1, 0}, .scale = .6f});
    put(box, picture(fmt("card_hero/card_icon_%d.png", i)), {.at = box->middle() + DP(-1, 1)});
    right -= box->box().w + D(1);
  }
  if (kind >= 1 && kind <= 4)
    put(board, picture("recommendHero_title.png"), {.at = {right - D(2), D(60)}, .anchor = {1, .5f}});

  auto* plate = put(board, picture("yemei_di.png"), {.at = DP(77, 14), .anchor = {0, 0}});
  const Size room{plate->size().w - D(10), plate->size().h - D(6)};
  put(plate, fitted(piece.getEquipDescription(), D(9), room, {.box = {room.w, 0}, .align = Align::Left}),
      {.at = {D(5), plate->size().h - D(3)}, .anchor = {0, 1}});
}

// A pet.

WHeaderPetDetail::WHeaderPetDetail(const KCardInfoModel& pet) {
  glint();
  // Everything below comes from this info, so two pets that share it give the same panel.
  const auto& info = *pet.getCardInfo();
  put(board, YPetShow::create(info.getCardSerialNum(), true), {.at = DP(15, 6), .anchor = {0, 0}, .scale = .52f});
  addName(info.getCardName(), DS(90, 22), DP(69, 48));
  put(board, fitted(petHelps(info), D(10), DS(140, 20)),
      {.at = DP(165, 59), .anchor = {0, .5f}, .color = Color{251, 198, 118}});
  addPetValues(board, info, {DP(69, 28), DP(139, 28), DP(209, 28)});
}
