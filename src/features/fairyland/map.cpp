/*
 * Turns what fairyland() knows into the map screen. The constructor makes one clipped map with
 * three layers: life_ for endless particles, places_ for buttons and panels, effects_ for bursts
 * and flights. It then registers as a listener and asks for the state, and the map stays hidden
 * until the first notification. A notification clears places_ and builds it again from the current
 * state, while running effects go on in their own layer. New adventures are held back from places_
 * until they have been shown to the player and marked as seen.
 */
#include "fairyland/map.h"

#include "data/config.h"
#include "data/texts.h"
#include "effects/light.h"
#include "engine/draw/particles.h"
#include "engine/io/notices.h"
#include "fairyland/rules.h"
#include "fairyland/shop.h"
#include "fairyland/stage_info.h"
#include "navigation/screens.h"
#include "player/hooks.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/badge.h"
#include "ui/buttons.h"
#include "ui/countdown.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/pictures.h"

#include <algorithm>

using namespace eng;

static const screens::Row row("PFairylandExploreMainView", [] { return make<PFairylandExploreMainView>(); });

namespace {

// Where the gates stand, by their numbers; after the last one come the adventures.
struct Spot {
  int kind = 0; // none: the settings do not name it
  Vec at{};
};
// An entry reads "kind/x/y", and all three numbers must parse, or the spot stays empty with kind
// 0. So "2/100/150" gives kind 2 at DP(100, 150).
Spot spotOf(int number) {
  int kind = 0;
  float x = 0, y = 0;
  const std::string told = config::text("SecretPlace_Pos", number);
  return std::sscanf(told.c_str(), "%d/%f/%f", &kind, &x, &y) == 3 ? Spot{kind, DP(x, y)} : Spot{};
}
// The numbering goes on after the ten gates: StageAdventure is 10 + 1 + 0 = 11, TaskAdventure 12
// and TraderAdventure 13. The kind in the entry is not used here.
Vec spotOf(TOLLGATETYPE adventure) {
  return spotOf(PFairylandConnectionServer::gates + 1 + adventure - StageAdventure).at;
}

// Kinds begin at 1, so entry 0 is a filler. Check that a kind lies between NormalGate and BossGate
// before using it as an index, since an entry in the settings can give other numbers.
constexpr const char* bursts[] = {"", "A0118_02.plist", "A0118_01.plist", "A0118_03.plist"}; // by the kind of gate

} // namespace

PFairylandExploreMainView::PFairylandExploreMainView() : FramedScreen("fairyland_title.png") {
  auto* room = put(this, make<Node>(), {.at = {size().w / 2, D(19)}, .anchor = {.5f, 0}});
  room->setSize({D(280), D(275) + CCPDefine::extraHeight()});
  map_ = put(room, picture("other/fairyland_map_bg.png"), {.at = room->middle() + DP(0, 2), .hidden = true});
  map_->setClip(true);
  life_ = put(map_, make<Node>());
  places_ = put(map_, make<Node>());
  effects_ = put(map_, make<Node>());
  // The listener is registered before the question goes out, so that no answer can come too early
  // for it.
  fairyland()->registerNotificationList(this);
  fairyland()->explore();
}

PFairylandExploreMainView::~PFairylandExploreMainView() { notices::post("getFruit_back"); }

void PFairylandExploreMainView::onEnter() {
  FramedScreen::onEnter();
  if (std::ranges::any_of(adventures, PFairylandConnectionServer::isNew))
    after("greet", 1, untouched(this, {this, &PFairylandExploreMainView::isFirstAdventure}));
}

void PFairylandExploreMainView::fairylandNotification() {
  const Size size = map_->size();
  map_->setVisible(true);
  // Nothing may keep a plain pointer to a child of places_ beyond this call, as all of them are
  // replaced.
  places_->clear();
  put(places_, LButton::create("fairyland_play_intro.png"), {.at = {D(42), size.h - D(42)}})->setTarget([] {
    overlayScreen(make<PFairylandIntro>());
  });
  put(places_, LButton::create("fairyland_mystery_shop.png"), {.at = {size.w - D(60), size.h - D(25)}})->setTarget([] {
    pushScreen(make<PMysteryShop>());
  });
  // Must run before the count of life_ is looked at below: when a gate has just opened, addGates
  // empties life_, and addLife then builds it with the longer walk.
  addGates();
  addResets();
  addBags();
  // An adventure that is still new is left out here. It gets its button when showAdventures has
  // marked it as seen and calls for a rebuild.
  for (auto kind : adventures)
    if (fairyland()->getAdventure(kind).present && !PFairylandConnectionServer::isNew(kind)) addAdventure(kind);
  if (life_->count() == 0) addLife();
}

// Leaves fall, fireflies dance, and a light walks the way as far as it is open.
void PFairylandExploreMainView::addLife() {
  const Size size = map_->size();
  put<Node>(life_, particles("fairyland_leaves.plist"), {.at = {size.w / 2, size.h}});
  put<Node>(life_, particles("fairyland_fireflies.plist"), {.at = {size.w / 2, size.h / 2}});
  // One round starts at gate 1 with a second's rest and takes 1.2 seconds for each further gate.
  // With four gates open that is 1 + 3 * 1.2 = 4.6 seconds, then the light jumps back. The first
  // locked gate ends the walk, but a gate without a spot is merely skipped.
  std::vector<Action> walk = {place(spotOf(1).at), delay(1)};
  for (int gate = 2; gate <= PFairylandConnectionServer::gates && fairyland()->stateOf(gate) != GateLocked; gate++)
    if (const Spot spot = spotOf(gate); spot.kind) walk.push_back(moveTo(1.2f, spot.at));
  if (auto* light = put<Node>(life_, particles("fairyland_light.plist"))) light->run(forever(seq(walk)));
}

// Gates

void PFairylandExploreMainView::addGates() {
  static constexpr const char* names[] = {"", "normal", "elite", "boss"};
  // Asking sets the value back to 0, so this is done once, before the loop. A later rebuild gets 0
  // and does not play the opening again.
  const int opened = fairyland()->takeOpenedGate();
  for (int gate = 1; gate <= PFairylandConnectionServer::gates; gate++) {
    const auto [kind, at] = spotOf(gate);
    // Keeps names and bursts within their bounds, and passes over gates that the settings do not
    // place.
    if (kind < NormalGate || kind > BossGate) continue;
    const auto state = fairyland()->stateOf(gate);
    const char* const face = state == GateCurrent ? "tollgate_%s_cur.png" : "tollgate_%s.png";
    auto* button = put(places_, LButton::create(fmt(face, names[kind])), {.at = at});
    // Fought and locked gates share this look, since the button takes touches only while its gate
    // is open or current.
    button->setBgTexture(Disabled, fmt("tollgate_%s_pass.png", names[kind]));
    button->setTouchEnabled(state == GateOpen || state == GateCurrent);
    // The stage's serial is the setting plus the gate's number: were the setting 1000, gate 3
    // would lead to stage 1003. Both values are copied, because the loop's variables are gone when
    // the tap comes.
    button->setTarget([stage = config::num("SecretPlace_Stageid") + gate, kind = kind] {
      pushScreen(make<PStageInfoView>(stage, TOLLGATETYPE(kind)));
    });
    if (state != GateCurrent) continue;
    put(places_, picture("arrow_down.png"), {.at = at + Vec{0, button->size().h / 2 + D(2)}, .z = 99})
        ->run(forever(jumpBy(2, {}, D(10), 4)));
    // Gate 1 has no gate before it from which the light could come, so it appears without the
    // show.
    if (gate != opened || gate == 1) continue;
    // The light reaches it from the gate before, and it opens.
    const float scale = button->scale();
    // The button grows back to the scale it had, which is read before this line. It is full size
    // after 0.6 + 0.4 = 1 second.
    button->setScale(0);
    button->run(seq(delay(.6f), backOut(scaleTo(.4f, scale))));
    // Runs in effects_, because a notification during the flight would clear it out of places_.
    YParticleSequence::create({YParticleMove::create("A0060_02.plist", spotOf(gate - 1).at, at, 1),
                               YParticleShow::create(bursts[kind], at, 1, .2f)})
        ->startActionIn(effects_);
    life_->clear(); // the walking light has farther to go
  }
}

void PFairylandExploreMainView::addResets() {
  const int left = fairyland()->getResets(), price = fairyland()->getResetPrice();
  auto* panel = put(places_, picture("chall_num_bg.png"), {.at = DP(40, 30)});
  put(panel, fitted(words("B-682", left), D(9), DS(66, 11)),
      {.at = {D(2), panel->size().h - D(1)}, .anchor = {0, 1}, .color = Color{255, 215, 80}});
  put(panel, picture("mozuan.png"), {.at = DP(25, 8), .scale = .5f});
  put(panel, text(fmt("%d", price), D(8)), {.at = DP(40, 8)});
  auto* button =
      put(panel, captioned("chongxintiaozhan.png", DS(60, 22), {this, &PFairylandExploreMainView::resetChallTimes}),
          {.at = DP(35, 23)});
  // The button is dead when no reset is left, and also when the settings hold no list of costs.
  button->setTouchEnabled(left > 0 && !config::list("SecretPlace_ExtraTime_Cost").empty());
}

// At least one gate must have been fought, or the player is told so and no request goes out.
// Otherwise he sees the price first, and the reset is asked for in the callback of that question.
void PFairylandExploreMainView::resetChallTimes() {
  bool fought = false;
  for (int gate = 1; gate <= PFairylandConnectionServer::gates; gate++)
    fought |= fairyland()->stateOf(gate) == GateFought;
  if (!fought) return void(alert("B-273"));
  ask(words("B-198", fairyland()->getResetPrice()),
      {this, [this] {
         fairyland()->resetGates({this, &PFairylandExploreMainView::gatesReset});
       }});
}

// Plays only the bursts. Buttons, resets left and price are redrawn by fairylandNotification.
void PFairylandExploreMainView::gatesReset(const PFairylandConnectionServer::Reset& reset) {
  constexpr int tooFewDiamonds = 3;
  // Comes before refused, because too few diamonds lead to the recharge hook instead of a message.
  if (reset.code == tooFewDiamonds) return playerHooks.recharge("Fairyland_Prepaid_Shortage");
  if (refused(reset.code, {"B-683", nullptr, nullptr, "B-197"})) return;
  for (int gate : reset.gates)
    if (const auto [kind, at] = spotOf(gate); kind >= NormalGate && kind <= BossGate)
      YParticleShow::create(bursts[kind], at, 1, .2f)->startActionIn(effects_);
}

// Bags

void PFairylandExploreMainView::addBags() {
  // The bags stand 37 units apart, at 157, 194 and 231.
  float x = 157;
  for (auto [bag, face] : {std::pair{CopperBag, "fairyland_copper_bag.png"},
                           {GoldBag, "fairyland_gold_bag.png"},
                           {SilverBag, "fairyland_silver_bag.png"}}) {
    const int count = fairyland()->getBags(bag);
    auto* button = put(places_, LButton::create(face), {.at = DP(x, 15)});
    put(button, TNumberIcon::create(count), {.at = Vec{button->size().w, button->size().h} - DP(5, 5), .scale = .7f});
    button->setTouchEnabled(count > 0);
    // The count is not lowered here; the number on the button changes with the next rebuild, which
    // reads getBags again.
    button->setTarget([bag = bag] { fairyland()->openBag(bag); });
    x += 37;
  }
}

// Adventures

void PFairylandExploreMainView::addAdventure(TOLLGATETYPE kind) {
  // The order must follow the enum from StageAdventure on: the trader is 6 - 4 = 2, the third
  // entry.
  static constexpr struct {
    const char *face, *name;
  } looks[] = {{"adventure_tollgate.png", "adventure_stage_icon_down.png"},
               {"adventure_task.png", "adventure_task_icon_down.png"},
               {"mystery_trader.png", "mystery_trader_icon_down.png"}};
  const auto& look = looks[kind - StageAdventure];
  auto* button = put(places_, LButton::create(look.face), {.at = spotOf(kind)});
  button->setTarget(this, [this, kind] { open(kind); });
  const float middle = button->size().w / 2;
  auto* name = put(button, picture(look.name));
  const Size plate = name->size();
  const bool stage = kind == StageAdventure;
  // The stage adventure carries name and clock on the button itself, the clock lower. For the
  // others the name lies on the lower edge and the clock one plate's height below.
  name->setAt(stage ? Vec{middle + D(5), plate.h + D(10)} : Vec{middle, 0});
  auto* clock =
      put(button, picture("count_down_bg.png"), {.at = stage ? Vec{middle + D(5), D(10)} : Vec{middle, -plate.h}});
  // A finished task has no more need of a clock; a pulsing sign for the reward takes its place.
  if (kind == TaskAdventure && fairyland()->isTaskDone())
    put(clock, picture("fairyland_task_recieve.png"), {.at = clock->middle()})
        ->run(forever(seq(fadeTo(1, 125), fadeTo(1, 255))));
  else addClock(clock, kind);
}

// Label and countdown hang on the same plate, so the plain pointer in the callback goes together
// with the label when the map is rebuilt. The time left is read once, here.
void PFairylandExploreMainView::addClock(Node* plate, TOLLGATETYPE kind) {
  auto* time = put(plate, text("", D(10)), {.at = plate->middle()});
  put(plate, make<Countdown>(Countdown::Shown([time](int64_t seconds) { time->setText(clockText(seconds)); })))
      ->set(fairyland()->getAdventure(kind).left());
}

// Only a tap on the map leads the stage adventure straight to its stage. When it is new,
// isFirstAdventure shows it in the alert view like the others.
void PFairylandExploreMainView::open(TOLLGATETYPE kind) {
  if (kind == StageAdventure) return pushScreen(make<PStageInfoView>(config::num("SecretPlace_Special_Stageid"), kind));
  overlayScreen(make<PAdventureAlertView>(kind, PAdventureAlertView::Told{this, &PFairylandExploreMainView::left}));
}

// What the last battle has met comes by itself, unless it has gone meanwhile.
void PFairylandExploreMainView::isFirstAdventure() {
  for (auto kind : adventures) {
    if (!PFairylandConnectionServer::isNew(kind)) continue;
    // A hidden map means that the state has not come yet, so "not present" proves nothing then and
    // the adventure is shown all the same. Once the map is there, a missing one is marked as seen
    // without being shown.
    if (map_->visible() && !fairyland()->getAdventure(kind).present) PFairylandConnectionServer::setSeen(kind);
    else
      overlayScreen(make<PAdventureAlertView>(kind, PAdventureAlertView::Told{this, &PFairylandExploreMainView::left}));
  }
}

void PFairylandExploreMainView::left(PAdventureAlertView::End end) {
  if (end == PAdventureAlertView::Over) return; // the map has changed already
  if (end == PAdventureAlertView::Left || !map_->visible()) return showAdventures();
  // Adventures opened from the map have been seen already, so this loop finds nothing to fly for
  // them.
  for (auto kind : adventures)
    if (PFairylandConnectionServer::isNew(kind)) arrive(kind);
}

// It flies from the middle of the map to its place.
void PFairylandExploreMainView::arrive(TOLLGATETYPE kind) {
  const Vec from = map_->middle(), to = spotOf(kind);
  auto burst = YParticleShow::create("A0060_01.plist", from, .8f);
  burst->setScale(.3f);
  auto flight = light::straying(YParticleMove::create("A0060_02.plist", from, to, .7f, .7f), .4f);
  // The three parts run together: the burst in the middle at once, the flight after 0.4 seconds,
  // the burst at the goal after 0.9. The callback follows when all are done, so the button does
  // not appear before the light has arrived.
  YParticleSequence::create(
      {YParticleSpawn::create({burst, YParticleSequence::create({YParticleDelay::create(.4f), flight}),
                               YParticleSequence::create(
                                   {YParticleDelay::create(.9f), YParticleShow::create("A0060_03.plist", to, .5f)})}),
       YParticleCallfunc::create({this, &PFairylandExploreMainView::showAdventures})})
      ->startActionIn(effects_);
}

void PFairylandExploreMainView::showAdventures() {
  // The marks are set before the rebuild, which would otherwise leave the same adventures out
  // again.
  for (auto kind : adventures) PFairylandConnectionServer::setSeen(kind);
  if (map_->visible()) fairylandNotification(); // else they come with the map
}
