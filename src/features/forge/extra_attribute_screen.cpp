/*
 * Exchanges one extra attribute of a piece by the spin of a wheel, or raises its value by
 * training. Both ways run alike: the player's means are checked, a request goes out, the answer is
 * written into the piece, and an effect plays. While it plays, playing_ makes refresh() return at
 * once, so the result does not show early. The end of the effect clears the flag first and then
 * calls refresh(), which copies the piece's data into attribute_ and redraws.
 */
#include "forge/extra_attribute_screen.h"

#include "data/config.h"
#include "data/texts.h"
#include "effects/light.h"
#include "engine/scene/actions.h"
#include "engine/text/digits.h"
#include "equipment/attributes.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "support/layout.h"
#include "support/text.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/number_slot.h"
#include "ui/picker.h"

#include <algorithm>
#include <numeric>

using namespace eng;

static constexpr int preciousStep = 3;
static auto* requests() { return KEquipConnectionServer::shareKEquipConnectionServer(); }

// The name of a type where the room is small.
static std::string shortName(int type) {
  static constexpr int criticalDamage = 8;
  return attributeName(type == criticalDamage ? 0 : type);
}

static std::vector<int> allTypes() {
  // Types 1 to 15; 0 is left out because it stands for a place without an attribute.
  std::vector<int> types(15);
  std::iota(types.begin(), types.end(), 1);
  return types;
}

// What a step costs at a place of a piece: three numbers, or none when the configuration does not tell.
static std::vector<int> prices(const char* key, int quality, int place) {
  using KCommonFunction::getArrformStringBySymbol;
  // Places are separated by "-" and the numbers of one place by "/". From "5/2/10-8/3/20", place 1
  // gets 8, 3 and 20.
  const auto places = getArrformStringBySymbol(config::text(key, quality), "-");
  std::vector<int> prices;
  if (place < int(places.size()))
    for (auto& price : getArrformStringBySymbol(places[size_t(place)], "/")) prices.push_back(toInt(price));
  // Anything but three numbers becomes an empty list, so a caller that has checked for empty may
  // use the indices 0 to 2.
  return prices.size() == 3 ? prices : std::vector<int>();
}

PBaptizeOperationView::PBaptizeOperationView(Ref<KEquipInfoModel> equip, const TExtAttributeInfo& attribute)
    : FramedScreen("equip_baptize_title.png"), quality_(equip->getEquipInfo()->getEquipQuality()),
      rerollPrice_(prices("baptize_cost", quality_, attribute.place)),
      trainingPrice_(prices("baptize_attr_cost", quality_, attribute.place)), attribute_(attribute),
      types_(allTypes()) {
  // Moved only here, since the initialisers above still read the quality from the parameter.
  equip_ = std::move(equip);
  addHeader();
  addWheel();
  addTraining();
  put(ground, fitted(words("B-556"), D(10), DS(280, 14)), {.at = DP(163, 41), .color = Color{190, 170, 132}});
  // Needs the labels, slots and wheel from the add functions above. The request for free turns
  // comes last, because its answer redraws the prices.
  show();
  showPrices();
  askFreeRerolls();
}

void PBaptizeOperationView::addHeader() {
  auto* slot = put(ground, picture("skill_equipment_slot.png"), {.at = DP(80, 280)});
  put(slot, LEquipShow::create(*equip_), {.at = slot->middle()});
  plate_ = put(ground, picture("baptize_equipDis_bg.png"), {.at = DP(193, 280)});
}

static NumberSlot* addPrice(Node* plate, const char* icon, float x) {
  return put(plate, make<NumberSlot>(icon, 56, "999999", "level_frame.png"), {.at = DP(x, 16.5f)});
}

static Node* addPlate(Node* ground, float y) {
  auto* plate = put(ground, picture("baptize_bigAndSmall_bg.png"), {.at = {ground->size().w / 2, D(y)}});
  // The border lies on the ground instead of the plate, and its z of 2 puts it above the wheel's
  // slot, which has 1.
  put(ground, picture("baptize_border.png"), {.at = plate->at() + DP(0, 20), .z = 2});
  return plate;
}

void PBaptizeOperationView::addWheel() {
  auto* plate = addPlate(ground, 200);
  wheel_ = put(
      plate,
      make<CCPickerView>(DS(203.5f, 28.5f),
                         std::vector<CCPickerView::Wheel>{{DS(69.5f, 62), {this, &PBaptizeOperationView::wheelRows}}}),
      {.at = {plate->size().w / 2, D(68)}});
  wheel_->setDoneSpinning({this, &PBaptizeOperationView::spun});
  // The wheel starts on the present type without a spin.
  wheel_->selectRowInComponentAnimated(positionOf(attribute_.type), 0, false);
  wheelSlot_ = put(ground, picture("baptize_slot_bg_new.png"), {.at = {ground->size().w / 2, D(219)}, .z = 1});
  reroll_ = put(plate, captioned("baptize_str_xilian.png", DS(67, 35), {this, &PBaptizeOperationView::askToReroll}),
                {.at = DP(47, 16.5f)});
  diamonds_ = addPrice(plate, "mozuan.png", 128);
}

void PBaptizeOperationView::addTraining() {
  auto* plate = addPlate(ground, 100);
  auto* slot = put(plate, picture("baptize_slot_right_bg.png"), {.at = {plate->size().w / 2, D(68)}});
  number_ = put(slot, digits("0", "other/baptize_num_yellow.png", {std::floor(D(16)), std::floor(D(17))}),
                {.at = slot->middle(), .anchor = {.5f, .5f}});
  put(plate, captioned("baptize_str_peiyang.png", DS(67, 35), {this, &PBaptizeOperationView::train}),
      {.at = DP(47, 16.5f)});
  coins_ = addPrice(plate, "jinbi.png", 128);
  rareSmelt_ = addPrice(plate, "equip_rare_smelt.png", 210);
}

void PBaptizeOperationView::refresh() {
  // The answer has already changed the piece by now; going on would give the result away before
  // the effect ends.
  if (playing_) return;
  // The record is found by its place, not by its index, as extraPlaces() may leave some out. If
  // none matches, the old attribute stays.
  for (auto& now : extraPlaces(*equip_))
    if (now.type && now.place == attribute_.place) {
      // A fall in value is the sign of an exchange, because rerolled() writes 0. The warning
      // earned by the old attribute goes with it, and show() sets it again if the new one deserves
      // it.
      if (now.value < attribute_.value) precious_ = false; // it is another one
      attribute_ = now;
    }
  // An exchange can leave a shorter list on the wheel. If the present type is not in it, the full
  // list comes back, so that positionOf() finds the type.
  if (std::ranges::find(types_, attribute_.type) == types_.end()) {
    types_ = allTypes();
    wheel_->reloadComponent(0);
  }
  wheel_->selectRowInComponentAnimated(positionOf(attribute_.type), 0, false);
  show();
  showPrices();
}

void PBaptizeOperationView::show() {
  const int step = trainedStep(attribute_.value, attribute_.most, quality_);
  // Set here but not cleared, so the warning stays when more training lifts the value beyond this
  // step. Only refresh() takes it back.
  if (step == preciousStep) precious_ = true;
  const std::string value = fmt("%d", attribute_.value);
  // These labels are made anew each time, while the big number below is kept and changed, since
  // showGain() animates it.
  plate_->clear();
  put(plate_, text(shortName(attribute_.type), D(13)), {.at = {plate_->size().w / 2, D(36.5f)}});
  putRimmed(plate_, value, D(13), {.at = DP(50, 23), .color = stepColor(step)});
  putRimmed(plate_, words("Z-787", attribute_.most), D(13), {.at = DP(115, 23), .color = qualityColor(quality_)});
  number_->setText(value);
  number_->setColor(stepColor(step));
}

// Of a price that the configuration does not tell, only the server knows whether the player has enough.
static bool lacks(const std::vector<int>& price, size_t part, int64_t owned) {
  // Owning exactly the price is enough: with 50 to pay and 50 owned nothing is lacking. An empty
  // price lacks nothing either, so the request goes out.
  return !price.empty() && price[part] > owned;
}
bool PBaptizeOperationView::lacksDiamonds() const {
  // Of the three numbers of an exchange, this screen uses just the last one.
  return lacks(rerollPrice_, 2, KPrepaidSystem::shareKPrepaidSystem()->getPrepaid());
}
bool PBaptizeOperationView::lacksCoins() const {
  return lacks(trainingPrice_, 0, KCoinSystem::shareKCoinSystem()->getCoin());
}
bool PBaptizeOperationView::lacksRareSmelt() const {
  return lacks(trainingPrice_, 1, KUserInformationModel::shareKUserInformationModel()->getFusionRarePoints());
}

void PBaptizeOperationView::showPrices() {
  const auto show = [](NumberSlot* slot, const std::vector<int>& price, size_t part, bool free, bool lacking) {
    // With an unknown price the slot keeps the text it has, unless the step is free and shows 0.
    if (free || !price.empty()) slot->setText(fmt("%d", free ? 0 : price[part]), lacking ? Color{255, 0, 0} : white);
  };
  // At the highest value both training prices show 0; train() then answers with a message instead
  // of a request.
  const bool free = freeRerolls_ > 0, trained = attribute_.value == attribute_.most;
  reroll_->setSprite(picture(free ? "baptize_str_free.png" : "baptize_str_xilian.png"));
  show(diamonds_, rerollPrice_, 2, free, !free && lacksDiamonds());
  show(coins_, trainingPrice_, 0, trained, lacksCoins());
  show(rareSmelt_, trainingPrice_, 1, trained, lacksRareSmelt());
}

// Another attribute

std::vector<Ref<Node>> PBaptizeOperationView::wheelRows() const {
  std::vector<Ref<Node>> rows;
  // The rows follow the order of types_, on which positionOf() relies. Whoever changes types_ must
  // reload the wheel.
  for (int type : types_) {
    auto row = picture("baptize_button_bg.png");
    put(row.get(), fitted(shortName(type), D(17), {row->size().w - D(6), row->size().h}), {.at = row->middle()});
    rows.push_back(row);
  }
  return rows;
}

// At which the wheel shows a type; the first one for a type that is not on it.
int PBaptizeOperationView::positionOf(int type) const {
  const auto found = std::ranges::find(types_, type);
  // Positions count down while the list counts up: of 15 types the first is at 15 and the last at
  // 1. In a list of 4, 9 and 2, type 9 is at 2.
  return int(types_.size()) - (found == types_.end() ? 0 : int(found - types_.begin()));
}

void PBaptizeOperationView::askFreeRerolls() {
  requests()->protocol_230_freeBaptize({this, [this](int free) {
                                          // A negative answer leaves the last known count as it
                                          // is.
                                          if (free < 0) return;
                                          freeRerolls_ = free;
                                          showPrices();
                                        }});
}

void PBaptizeOperationView::askToReroll() {
  const int price = rerollPrice_.empty() ? 0 : rerollPrice_[2];
  // Four texts, by whether the turn is free and whether the attribute is worth a warning. Only the
  // paid ones name the price, which is 0 if unknown.
  ask(freeRerolls_ > 0 ? words(precious_ ? "B-559" : "B-560") : words(precious_ ? "B-557" : "B-558", price),
      {this, &PBaptizeOperationView::reroll});
}

void PBaptizeOperationView::reroll() {
  // Checked once the player has agreed, so it uses the balance of that moment. One free turn is
  // enough to skip the check.
  if (freeRerolls_ == 0 && lacksDiamonds()) return void(alert("Z-120"));
  requests()->protocol_90_baptize(equip_->getEquipId(), attribute_.place, {this, &PBaptizeOperationView::rerolled});
}

void PBaptizeOperationView::rerolled(const EquipRerolled& done) {
  if (refused(done.result, {"B-015", "B-565", "Z-120", "B-566", "B-567"})) return;
  // The same request also unlocks a place, and this flag tells an exchange from that. The id drops
  // an answer for another piece.
  if (!done.rerolled || done.equipId != equip_->getEquipId()) return;
  // Counted down here, so the price below is right without asking the server again.
  if (freeRerolls_ > 0) freeRerolls_--;
  const auto* row =
      KEquipSystem::shareKEquipSystem()->getStrengthenExtAttModel()->getStrengthenExtAttInfoByID(done.attribute);
  if (row) {
    // The new attribute takes over the place and starts from the value 0. An id that the table
    // does not know changes nothing in the piece and spins nothing.
    equip_->setArrExtAttribute(withPlace(equip_->getArrExtAttribute(), attribute_.place, done.attribute));
    equip_->setArrExtAttValue(withPlace(equip_->getArrExtAttValue(), attribute_.place, 0));
  }
  showPrices();
  if (!row) return;

  types_.clear();
  // The wheel turns through the types that the answer names, or through all of them if it names
  // none. This must come before positionOf() below, which counts from the size of this list.
  for (auto& type : done.types) types_.push_back(toInt(type));
  if (types_.empty()) types_ = allTypes();
  wheel_->reloadComponent(0);
  playing_ = true;
  // Taps stay blocked until spun() lifts this.
  LNoClickLayer::shareLNoAllClickLayer(this);
  // The last argument is the row to stop at. A wheel of three types or fewer gets a 4 before it
  // instead of a 3.
  wheel_->spinComponentSpeedEaseRateRepeatStopRow(1, 0, 15, 1, types_.size() <= 3 ? 4 : 3, positionOf(row->gettype()));
  // One light at each end of the slot; the right one is turned by 180 degrees.
  for (int side : {-1, 1}) {
    const Vec end{float(side) * (wheelSlot_->size().w / 2 - D(5)), 0};
    light::shaped(YParticleShow::create("A0082_01.plist", wheelSlot_->at() + end, 2.2f, .5f), 1.5f, 1.5f,
                  side > 0 ? 180 : 0)
        ->startActionIn(ground);
  }
}

void PBaptizeOperationView::spun() {
  // Must be cleared first, or refresh() would return without showing the new attribute.
  playing_ = false;
  refresh();
  LNoClickLayer::RemoveNoClickLayer(this);
}

// Training

void PBaptizeOperationView::train() {
  const bool coins = lacksCoins(), rareSmelt = lacksRareSmelt();
  // Asked before the lack of means, so a finished attribute is reported as such even to a player
  // who could not pay.
  if (attribute_.value == attribute_.most) return void(alert("B-561"));
  // Three messages: both are lacking, only the coins, or only the rare smelt points.
  if (coins || rareSmelt) return void(alert(coins && rareSmelt ? "B-568" : coins ? "B-015" : "B-565"));
  comfrimViewReturn(1);
}

void PBaptizeOperationView::comfrimViewReturn(int times) {
  requests()->protocol_236_baptizeConfrim(equip_->getEquipId(), attribute_.place, times,
                                          {this, &PBaptizeOperationView::trained});
}

void PBaptizeOperationView::trained(const EquipTrained& done) {
  if (refused(done.result, {"B-015", "B-565", "B-565", "B-566", "B-567"})) return;
  if (done.value < 1 || done.equipId != equip_->getEquipId()) return;
  // The answer carries the new total as value and the increase as gain. The total is stored now;
  // the screen shows it when the glow is over.
  equip_->setArrExtAttValue(withPlace(equip_->getArrExtAttValue(), attribute_.place, done.value));
  showPrices();
  playing_ = true;
  const auto shown = untouched(this, {this, [this, gain = done.gain] { showGain(gain); }});
  // The number lies inside a slot and the effect on the ground, so its centre is converted by way
  // of world coordinates.
  const auto glow = light::shaped(
      YParticleShow::create("faguang_orange.plist", ground->fromWorld(number_->toWorld(number_->middle())), .3f, .4f),
      2.63f, .514f);
  glow->startActionIn(ground);
  // The gain shows a tenth of a second after the glow has ended.
  after(glow->getTotalDuration() + .1f, shown);
}

// The number jumps before the player reads about it.
void PBaptizeOperationView::showGain(int gain) {
  playing_ = false;
  refresh();
  TExtAttributeInfo before = attribute_;
  // refresh() has just loaded the new value, so the old one is worked out backwards: 120 after a
  // gain of 20 makes the dialog read 100 + 20.
  before.value -= gain;
  number_->run(seq(scaleTo(.1f, 1.6f), scaleTo(.2f, 1)));
  // The jump above takes .3 seconds, so the dialog opens just after it.
  after(.4f,
        untouched(this, {this, [=, this] { TEquipExtAttributeView::createWhthTrainingInfo(before, gain, quality_); }}));
}
