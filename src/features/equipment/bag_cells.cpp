/*
 * Draws the boxes that fill the bag, one kind for equipment and one for props. What an equipment
 * box shows besides icon and name depends on the purpose in EquipChoice: a price, fusion points, a
 * needed level or a badge. The constructor lays out the fixed parts once, and mark() then changes
 * only the count, the tick and the badge, so choosing a piece needs no new box. A prop's box is a
 * plain button filled in one go, with nothing to update later.
 */
#include "equipment/bag_cells.h"

#include "data/texts.h"
#include "equipment/prop_detail.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/equipment_icon.h"
#include "ui/labels.h"
#include "ui/moving_label.h"

using namespace eng;

static constexpr char face[] = "euipment_box_a_unselected.png";
static const Style bold{.font = "Helvetica-Bold"};
static constexpr int material = 2;
static constexpr int unknown = 130019; // whose picture stands for what has none

EquipCell::EquipCell(const KEquipInfoModel& equip, const EquipChoice& about) : equip_(&equip) {
  const KEquipInfo& row = *equip.getEquipInfo();
  const int serial = row.getEquipSerialNum();
  auto* bag = KEquipSystem::shareKEquipSystem();
  setBgTexture(Normal, ::face);
  setSize(getBackGround(Normal)->size());

  icon = put(this, LButton::create(DS(50, 50)), {.at = DP(32, 32), .z = 2});
  icon->setTouchDispatcher(true, -129); // before the cell
  auto face = LEquipShow::create(equip);
  icon->setSprite(Normal, face ? face : LEquipShow::create(unknown, false));
  // The caption of an unwearable material takes the place of the one for worn pieces, so the two
  // never overlap.
  const bool unwearable = row.getEquipType() == material && about.kind == EquipChoice::Dress;
  if (equip.isWorn() || unwearable)
    put(icon, make<GLabelMoveable>(words(unwearable ? "K-002" : "K-014"), D(unwearable ? 9 : 13)),
        {.at = DP(25, 12), .z = 5})
        ->makeLabel(D(40), .1f);

  auto* name = put(this, fitted(row.getEquipName(), D(11), DS(66, 32), {.box = DS(66, 0)}), {.at = DP(97, 36)});
  if (about.kind == EquipChoice::Sell) addBelowName("coin_cost.png", equip.getFinalEquipPrice());
  if (about.kind == EquipChoice::Fuse) addBelowName("equip_smelt.png", equip.getFusionPoints());
  // The name moves up by 6 to make room for the line at height 18.
  if (about.kind == EquipChoice::Sell || about.kind == EquipChoice::Fuse) name->setAt(DP(97, 42));

  auto* hero = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(about.card);
  if (about.kind == EquipChoice::Dress) {
    // Without a known hero the level stays white and no badge appears.
    const bool tooWeak = hero && hero->getCardLevel() < row.getEquipLevNeed();
    if (row.getEquipLevNeed() > 0) {
      auto* need = put(this, fitted(words("Z-737", row.getEquipLevNeed()), D(10), DS(66, 12)),
                       {.at = DP(97, 12), .color = tooWeak ? Color{255, 125, 105} : white});
      outline(need, D(.5f)); // red on brown
    }
    if (hero && row.getEquipType() != material && suits(equip, *hero))
      best_ = put(this, picture("commend_icon.png"), {.at = DP(21, 53), .z = 4});
  }
  const bool makeable = about.kind == EquipChoice::MaterialRecipes ? bag->analyzeCanSynthesized(serial, 1)
                        : about.kind == EquipChoice::Synthesize || about.kind == EquipChoice::Contribute
                            ? bag->analyzeCanSynthesized(serial, 0)
                            : false;
  if (makeable) put(this, picture("can_synthesized_icon.png"), {.at = {0, size().h}, .anchor = {0, 1}, .z = 4});
  if (isPile(equip)) count_ = put(this, text("", D(11), bold), {.at = DP(55, 15), .anchor = {1, .5f}, .z = 3});
  // Fills the count, which was created empty, so it has to come after count_ and best_ are set.
  mark(false);

  if (unwearable) {
    setTouchSpecially(false);
    setTouchEnabled(false);
  }
}

// Takes the worth of a single piece and shows that of the whole pile: 50 for each of 12 gives 600.
void EquipCell::addBelowName(std::string_view coin, int worth) {
  put(this, picture(coin), {.at = DP(72, 18), .scale = coin == "equip_smelt.png" ? .56f : 1});
  put(this, fitted(fmt("%d", worth * countOf(*equip_)), D(11), DS(46, 14), bold), {.at = DP(106, 18)});
}

// A pile of 12 with 3 chosen reads "3/12", otherwise "12". The tick covers nearly the same corner
// as the badge, so only one of them is visible. Calling it again while chosen renews the number
// without adding a second tick.
void EquipCell::mark(bool chosen) {
  if (count_)
    count_->setText(chosen ? fmt("%d/%d", equip_->getChooseNum(), countOf(*equip_)) : fmt("%d", countOf(*equip_)));
  if (best_) best_->setVisible(!chosen);
  if (chosen && !tick_) tick_ = put(this, picture("card_have_chosen_icon.png"), {.at = DP(16, 50), .z = 99});
  if (!chosen && tick_) tick_->remove();
}

// The rim and the amount hang on the icon, so without a picture they are left out too, while the
// texts remain. The box keeps no link to the prop: a changed count or lifetime needs a new box.
Ref<LButton> propCell(const KRewardItemInfoModel& prop) {
  static constexpr Color glow{255, 144, 0};
  const KRewardItemInfo& row = *prop.getRewardItemInfo();
  auto cell = LButton::create(::face);
  if (auto icon = tryPicture("icon_item/" + row.getIconFileName())) {
    auto* face = put(cell.get(), icon, {.at = DP(32, 32)});
    if (auto rim = tryPicture(fmt("card_hero/smallRim%d.png", row.getQuality())))
      put(face, rim, {.at = face->middle()});
    if (row.getViewNum() != "0")
      put(face, text("x" + row.getViewNum(), D(12), bold), {.at = {face->size().w - D(2), 0}, .anchor = {1, 0}});
  }
  put(cell.get(), fitted(row.getRewardItemName(), D(11), DS(66, 26), {.box = DS(66, 0)}), {.at = DP(97, 47)});
  put(cell.get(), fitted(words("B-598") + " " + lifeOf(prop), D(10), DS(68, 12)), {.at = DP(97, 27), .color = glow});
  put(cell.get(), fitted(words("B-599"), D(10), DS(28, 12)), {.at = DP(77, 13)});
  auto* slot = put(cell.get(), slice("parameter_black_min.png", DS(36, 14)), {.at = DP(111, 13)});
  put(slot, text(fmt("%d", prop.getStackCount()), D(11)), {.at = slot->middle()});
  return cell;
}
