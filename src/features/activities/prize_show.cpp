/*
 * Plays a ceremony of particles on a stage and then reveals a prize. The constructor builds the
 * stage first, because lamps and bursts are placed by board_, then starts the ceremony and takes
 * touches and keys. ceremony_ is the state they share: while it is set, a tap or the Back key cuts
 * the show short; showPrize clears it and lets the confirm button work. finish removes the node
 * and calls closed_.
 */
#include "activities/prize_show.h"

#include "data/texts.h"
#include "effects/steps.h"
#include "engine/io/sound.h"
#include "navigation/tab_hub.h"
#include "player/card_system.h"
#include "player/equipment_system.h"
#include "player/fragments.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/labels.h"
#include "ui/reward_icon.h"

using namespace eng;

// Qualities 0 and 1 are white, as is any number outside the table; 2 is green and 6 orange.
static Color colorOf(int quality) {
  static constexpr Color colors[] = {white,           white,         {6, 255, 0},  {90, 150, 255},
                                     {245, 130, 255}, {255, 240, 0}, {255, 132, 0}};
  return quality > 0 && quality < int(std::size(colors)) ? colors[quality] : white;
}

struct PrizeName {
  std::string name;
  int quality = 0;
};

static PrizeName heroName(int serial) {
  const auto* hero = KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(serial);
  return {hero->getCardName(), hero->getCardQuality()};
}

static PrizeName nameOf(const YDropNode& prize) {
  const int serial = prize.getDropThingNumber();
  auto* bag = KEquipSystem::shareKEquipSystem();
  switch (prize.getDropType()) {
  case DropCard: return heroName(serial);
  case DropFragment: {
    // A fragment only leads to the serial number of its card, so it is shown with the name and
    // quality of that hero.
    const auto fragment = KFragmentSystem::shareKFragmentSystem()->getFragmentInfoModelByFragmentSerialNum(serial);
    return heroName(fragment->getFragmentInfo()->getCardSerialNum());
  }
  case DropEquip: {
    const auto* item = bag->getEquipInfoFromListByEquipSerialNum(serial);
    return {item->getEquipName(), item->getEquipQuality()};
  }
  case DropProp:
    // A prop that the list lacks falls through to the default: a general text with quality 0,
    // shown in white.
    if (const auto* prop = bag->getRewardItemList()->getRewardItemInfoBySerialNum(serial))
      return {prop->getRewardItemName(), prop->getQuality()};
    [[fallthrough]];
  default: return {words("B-462")};
  }
}

JShowAward::JShowAward(Ref<YDropNode> prize, Call<void()> closed)
    : prize_(std::move(prize)), closed_(std::move(closed)) {
  // Must come before addStage, which places everything by size().
  setSize(TabHub::getRoom());
  setAnchor({.5f, .5f});
  addStage();
  addLamps();
  startCeremony();
  // Swallowing keeps a tap that hurries the ceremony from also reaching what lies beneath.
  takeTouches({.priority = -129, .swallow = true, .leads = true});
  takeKeys(true);
}

void JShowAward::addStage() {
  const float middle = size().w / 2, top = size().h;
  put(this, slice("carnival/upbg.png"), {.at = {middle, top - D(44)}});
  title_ = put(this, picture("carnival/congratulate_title.png"), {.at = {middle, top - D(44)}, .z = 2});
  board_ = put(this, picture("carnival/back.png"), {.at = {middle, top - D(192)}});
  confirm_ = put(board_, captioned("btn_confirm_normal.png", DS(75, 38)), {.at = {board_->size().w / 2, D(42)}});
  // Off until showPrize, so the window cannot be confirmed before the prize is seen.
  confirm_->setTouchEnabled(false);
  confirm_->setTarget(this, &JShowAward::finish);
  put(this, picture("carnival/downbg.png"), {.at = {middle, D(24)}});
}

// In the corners; they sway and shine for ever.
void JShowAward::addLamps() {
  const float right = board_->size().w, top = board_->size().h;
  const struct {
    const char* look;
    Vec at, inwards;
  } lamps[] = {{"carnival/left_up.png", {D(32), top - D(3)}, DP(4, -4)},
               {"carnival/right_up.png", {right - D(32), top - D(3)}, DP(-4, -4)},
               {"carnival/left_down.png", DP(34, 18), DP(4, 4)},
               {"carnival/right_down.png", {right - D(34), D(18)}, DP(-4, 4)}};
  for (auto& [look, at, inwards] : lamps) {
    auto* lamp = put(board_, picture(look), {.at = at});
    // Swaying takes 1.6 seconds there and back, shining 2, so the two fall into step again only
    // every 8 seconds.
    lamp->run(forever(seq(moveTo(.8f, at + inwards), moveTo(.8f, at))));
    put(lamp, picture("carnival/light.png"), {.at = lamp->middle()})->run(forever(seq(fadeOut(1), fadeIn(1))));
  }
}

// Bursts in the corners fly together in the middle, and out of them comes the prize.
void JShowAward::startCeremony() {
  // The effects are placed around the board's position in this node; ceremony_, which holds them,
  // is given no position of its own.
  const Vec centre = board_->at();
  std::vector<EffectStep> steps;
  const struct {
    const char* burst;
    Vec at;
    float trail;
  } corners[] = {{"A0101_01.plist", DP(-94, 95), 1},
                 {"A0101_02.plist", DP(94, 95), 1},
                 {"A0101_03.plist", DP(-96, -84), 1},
                 {"A0101_04.plist", DP(94, -84), 1.5f}};
  for (auto& corner : corners) {
    // The times overlap on purpose: a burst swells for 1.5 seconds and shrinks in .2, while its
    // trail appears at 1.6, rests for .2 and flies for .2. It thus reaches the middle at 2.0, when
    // the first of the bursts below goes off. The particles may be null, so each is checked.
    auto burst = YParticleShow::create(corner.burst, centre + corner.at, 3);
    if (auto* particles = burst->getParticle()) particles->run(seq(scaleTo(1.5f, 1.05f), scaleTo(.2f, .2f)));
    auto trail = YParticleShow::create("A0101_05.plist", centre + corner.at, corner.trail);
    if (auto* particles = trail->getParticle()) particles->run(seq(delay(.2f), moveTo(.2f, centre)));
    steps.push_back(burst);
    steps.push_back(YParticleSequence::create({YParticleDelay::create(1.6f), trail}));
  }
  const struct {
    float wait;
    const char* file;
    float seconds, linger, scale;
  } bursts[] = {{2.1f, "A0101_06.plist", 2, .4f, 1},
                {2.7f, "A0071_03.plist", .5f, .4f, 1.5f},
                {2.9f, "A0071_05.plist", .2f, .4f, 1},
                {2, "A0071_05.plist", .2f, .4f, .3f}};
  for (auto& burst : bursts) {
    auto show = YParticleShow::create(burst.file, centre, burst.seconds, burst.linger);
    if (auto* particles = show->getParticle()) particles->setScale(burst.scale);
    steps.push_back(YParticleSequence::create({YParticleDelay::create(burst.wait), show}));
  }
  // A node of its own, so that a single remove takes away all effects still playing.
  ceremony_ = put(this, make<Node>(), {.z = 5});
  // The spawn runs the steps side by side, and the callback follows when they are over.
  YParticleSequence::create(
      {YParticleSpawn::create(steps), YParticleCallfunc::create({this, [this] { showPrize(false); }})})
      ->startActionIn(ceremony_);
}

void JShowAward::onEnter() {
  Node::onEnter();
  sound::effect("audio/JShowAward.mp3");
}

// Runs only while ceremony_ is set: it ends by removing that node and leaves null behind, which is
// why touches and keys check the pointer first. rushed leaves out nothing but the growing of the
// name.
void JShowAward::showPrize(bool rushed) {
  const auto [name, quality] = nameOf(*prize_);
  auto* icon = put(board_, TDropIcon::createWithInfo(prize_), {.at = board_->middle() + DP(0, 8)});
  // The icon may be null, and a single prize carries no number.
  if (icon && prize_->getDropThingCount() > 1)
    put(icon, text(fmt("x%d", prize_->getDropThingCount()), D(12)), {.at = {icon->size().w / 2, -D(9)}});
  auto* label =
      put(title_, fitted(name, D(12), DS(150, 16), {.color = colorOf(quality)}), {.at = {title_->size().w / 2, D(13)}});
  outline(label, D(1));
  if (!rushed) label->run(seq(scaleTo(.3f, 2), scaleTo(.03f, 1)));
  confirm_->setTouchEnabled(true);
  // Stays last, as the call may come from an action running in ceremony_, which can be freed along
  // with it.
  std::exchange(ceremony_, nullptr)->remove();
}

// Claims the touch after the ceremony too, so the page beneath stays out of reach until finish.
bool JShowAward::ccTouchBegan(const Touch&) {
  if (ceremony_) showPrize(true);
  return true;
}

// The first Back reveals the prize, the next one closes. Other keys are not taken.
bool JShowAward::key(Key key) {
  if (key != Key::Back) return false;
  ceremony_ ? showPrize(true) : finish();
  return true;
}

void JShowAward::finish() {
  // remove can drop the last reference to this node. keep holds it until closed_, which is a
  // member, has returned.
  const Ref<Node> keep(this);
  remove();
  closed_();
}
