/*
 * Lays out the shared part of the tool screens and guards their button. show puts a piece on the
 * ground and has the subclass fill the board through showResult, showTool keeps track of whether
 * the tool is owned, and press hands over to work once both are there. While an effect plays or an
 * answer is awaited, refresh leaves the picture alone.
 */
#include "forge/tool_screen.h"

#include "data/texts.h"
#include "effects/light.h"
#include "engine/core/clock.h"
#include "engine/scene/actions.h"
#include "equipment/bag.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/labels.h"
#include "ui/no_click.h"

using namespace eng;

static auto* bag() { return KEquipSystem::shareKEquipSystem(); }

// Does not call show, because showResult is pure virtual here. A subclass has to call it once it
// is built itself.
ToolScreen::ToolScreen(const Trade& trade) : FramedScreen(trade.title), trade_(trade) {
  board = put(ground, slice("bg_layer.png", DS(250, 126)), {.at = DP(162.5f, 178)});
  put(ground, fitted(words("B-637"), D(10), DS(100, 12)), {.at = DP(77.5f, 108)});
  auto* lies = put(ground, LButton::create(DS(48, 48)), {.at = DP(77.5f, 77)});
  // The serial is copied, since the button outlives the reference to trade.
  lies->setTarget([serial = trade.tool] { overlayScreen(screen("KEquipDetail", serial)); });
  tool = lies;
  button_ = put(ground, captioned(trade.work, DS(80, 39), {this, &ToolScreen::press}), {.at = DP(249.5f, 77)});
  put(ground, fitted(words(trade.note), D(10), DS(270, 12)), {.at = DP(162.5f, 43)});
  followBelongings(this, &ToolScreen::showTool);
}

void ToolScreen::show(Ref<KEquipInfoModel> equip) {
  equip_ = std::move(equip);
  if (piece) piece->remove();
  piece = put(ground, make<ChosenPiece>(DP(115, 19), Call<void()>{this, &ToolScreen::choose}), {.at = DP(87.5f, 270)});
  board->clear();
  button_->setTouchEnabled(bool(equip_));
  showTool();
  // Without a piece the screen stays with an empty place, an empty board and a dead button.
  if (!equip_) return;
  piece->show(*equip_, extraSlots(*equip_));
  showResult(*equip_);
}

void ToolScreen::showTool() {
  // Settled before the icon is made, so press has the right answer even if no icon comes.
  hasTool_ = !bag()->getArrOfEquipBySerialNum(trade_.tool).empty();
  tool->clear();
  auto* icon = put(tool, LEquipShow::create(trade_.tool), {.at = tool->middle()});
  if (!icon || hasTool_) return;
  icon->setColor({128, 128, 128});
  put(tool, fitted(words("K-013"), D(8), {icon->size().w - D(4), D(10)}),
      {.at = icon->at() - DP(0, 14), .color = Color{185, 185, 185}});
}

void ToolScreen::refresh() {
  // A skipped refresh is not made up for here; whoever clears asked, or gets the call at the end
  // of play, has to show the piece again.
  if (!playing_ && !asked) show(equip_);
}

void ToolScreen::choose() {
  EquipChoice choice{.kind = trade_.lists, .chosen = {this, [this](const EquipList& chosen) { show(chosen.at(0)); }}};
  if (equip_) choice.ignored = {equip_};
  pushScreen(make<KEquipPack>(choice));
}

void ToolScreen::press() {
  if (!equip_) return void(alert("B-586"));
  if (!hasTool_) return void(alert("K-013"));
  work(*equip_);
}

void ToolScreen::play(const std::vector<EffectStep>& steps, Call<void()> then) {
  playing_ = true;
  playThen(ground, light::together(steps), {this, [=, this] {
                                              // Cleared before then() is called, so that refresh
                                              // works from inside it.
                                              playing_ = false;
                                              then();
                                            }});
}

Vec ToolScreen::placeOf(const Node* node) const { return ground->fromWorld(node->toWorld(node->middle())); }

EffectStep ToolScreen::stray(const char* file, Vec from, Vec to, Area first, Area second) {
  const auto somewhere = [](Area area) {
    // Each coordinate is its lower bound plus a random part of the width: for x from 100 to 200
    // that is 100 + rnd(100).
    return DP(float(area.x.from + rnd(area.x.to - area.x.from)), float(area.y.from + rnd(area.y.to - area.y.from)));
  };
  auto flight = YParticleMove::create(file, from, to, 1, .5f);
  // The flight itself goes from one place to the other. If it has particles, they swerve through
  // the two points meanwhile and end at their own zero point.
  if (auto* particles = flight->getParticle()) particles->run(curveTo(.5f, somewhere(first), somewhere(second), {}));
  return flight;
}
