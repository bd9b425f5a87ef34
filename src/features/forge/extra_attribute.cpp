/*
 * Turns the parallel lists that a piece keeps for its extra attributes into one record per place,
 * and rates how far a value has come towards its maximum. That rating picks a colour, which the
 * rimmed labels here and on the screens use. Two static functions open a dialog on the running
 * scene, one to confirm an exchange and one to report a gain. Both fill the plate that initView()
 * creates, so they give up when no view was made.
 */
#include "forge/extra_attribute.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/scene/stage.h"
#include "equipment/attributes.h"
#include "player/equipment_system.h"
#include "support/layout.h"
#include "support/text.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/labels.h"
#include "ui/over_scene.h"
#include "ui/rich_text.h"

#include <algorithm>
#include <array>

using namespace eng;

std::vector<TExtAttributeInfo> extraPlaces(const KEquipInfoModel& equip) {
  std::vector<TExtAttributeInfo> places;
  const auto &ids = equip.getArrExtAttribute(), &values = equip.getArrExtAttValue(),
             &active = equip.getArrExtAttIsAct();
  const auto* table = KEquipSystem::shareKEquipSystem()->getStrengthenExtAttModel();
  // The shortest of the three lists bounds the loop. A record keeps its index in those lists as
  // its place, which can differ from its index in the result: if the second of three ids is
  // unknown, the result holds places 0 and 2.
  for (size_t i = 0; i < std::min({ids.size(), values.size(), active.size()}); i++)
    if (const auto* row = table->getStrengthenExtAttInfoByID(toInt(ids[i])))
      places.push_back({int(i), row->gettype(), toInt(values[i]), row->getMaxVal(), toInt(active[i]) != 0});
  // Fills up with empty records for places that have no attribute yet; the maximum keeps the
  // resize from cutting off real ones. An added record has type 0 and also place 0, so check the
  // type before using the place.
  places.resize(std::max(places.size(), equip.getExtAttLevel().size()));
  return places;
}

std::vector<std::string> withPlace(std::vector<std::string> list, int place, int number) {
  // The lists hold numbers as text. A place past the end leaves the copy unchanged; a negative one
  // must not be passed.
  if (place < int(list.size())) list[size_t(place)] = fmt("%d", number);
  return list;
}

int trainedStep(int value, int most, int quality) {
  const auto ends = KCommonFunction::getArrformStringBySymbol(config::text("Baptize_Color_Radio", quality), "/");
  const float reached = float(double(value) / most) * 100;
  // The comparison is negated on purpose: 0 of 0 gives NaN, which fails every comparison and so
  // ends here with 0.
  if (ends.size() < 6 || !(reached >= float(toInt(ends[0])))) return 0;
  // Upper ends are inclusive, and the first that fits wins. With bounds of 0/20/40/60/80/100, for
  // example, 25 of 50 is 50 percent, which passes 20 and 40 and gives step 3.
  for (int step = 1; step < 6; step++)
    if (reached <= float(toInt(ends[size_t(step)]))) return step;
  return 0;
}

Color stepColor(int step) {
  static constexpr std::array<Color, 6> colors{
      {white, {6, 255, 0}, {0, 59, 228}, {228, 0, 255}, {255, 132, 0}, {255, 240, 0}}};
  // A step outside 1 to 5 falls back to the first colour, white, so the index stays inside the
  // array.
  return colors[size_t(step > 0 && step < int(colors.size()) ? step : 0)];
}

// Qualities are shifted by one against steps: 1 is white, 2 is green, and 6 takes the last colour.
Color qualityColor(int quality) { return stepColor(quality - 1); }

Label* putRimmed(Node* ground, const std::string& text, float fontSize, Place place) {
  auto* label = put(ground, eng::text(text, fontSize), place);
  const Color ink = label->color();
  // Weighs the channels roughly by how bright they look, up to 2550 in all. Blue {0, 59, 228}
  // comes to 582 and gets a light rim; orange {255, 132, 0} comes to 1557 and gets a black one.
  const bool dark = 3 * ink.r + 6 * ink.g + ink.b < 900;
  outline(label, D(.5f), dark ? Color{225, 225, 225} : black);
  return label;
}

void TEquipExtAttributeView::createWhthInfo(const std::string& equip, int level, Call<void()> accepted) {
  auto* view = put(stage().running(), make<TEquipExtAttributeView>("A-175"), {.z = over::dialog.z});
  if (!view) return;
  FuctionSet::show(words("Z-788", equip, level), DP(15, 48), view->plate_, 12);
  const Size room{view->plate_->size().w - D(10), D(30)};
  put(view->plate_, fitted(words("B-648"), D(12), room, {.box = {room.w, 0}}),
      {.at = {view->plate_->size().w / 2, D(19)}});
  view->addButton("btn_confirm_normal.png", 75, std::move(accepted));
  view->addButton("btn_cancel_normal.png", 165);
}

void TEquipExtAttributeView::createWhthTrainingInfo(const TExtAttributeInfo& before, int gain, int quality) {
  auto* view = put(stage().running(), make<TEquipExtAttributeView>("B-647"), {.z = over::dialog.z});
  if (!view) return;
  const Size room = view->plate_->size();
  put(view->plate_, text(attributeName(before.type), D(12)), {.at = {room.w / 2, room.h * 2 / 3}});
  // The step is that of the value before the training, and the gain is written in the same colour.
  const Color reached = stepColor(trainedStep(before.value, before.most, quality));
  float x = D(50);
  auto add = [&](const std::string& part, Color color) {
    // Each part starts where the last one ended, so the line closes up for numbers of any length.
    x += putRimmed(view->plate_, part, D(12), {.at = {x, room.h / 3}, .anchor = {0, .5f}, .color = color})->size().w;
  };
  add(fmt("%d", before.value), reached);
  add(fmt("  + %d", gain), reached);
  x += D(5);
  add(words("Z-787", before.most), qualityColor(quality));
  view->addButton("btn_confirm_normal.png", 118);
}

bool TEquipExtAttributeView::initView() {
  box_ = put(this, slice("alertView_box.png", DS(236, 180)), {.at = middle()});
  plate_ = put(box_, slice("bg_layer.png", DS(190, 65)), {.at = box_->middle() + DP(0, 12)});
  put(box_, text(words(title_), D(15)), {.at = {box_->size().w / 2, D(148)}, .color = Color{255, 220, 79}});
  return true;
}

void TEquipExtAttributeView::addButton(const char* caption, float x, Call<void()> then) {
  put(box_,
      captioned(caption, DS(80, 39),
                {this,
                 [=, this] {
                   // The dialog goes before the callback runs, so whatever that opens does not
                   // share the scene with it.
                   remove();
                   then();
                 }}),
      {.at = DP(x, 25), .anchor = {.5f, 0}});
}
