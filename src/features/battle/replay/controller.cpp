/*
 * Plays a battle record as a chain: parseBuffer() takes a frame, finds the show for its event and
 * runs it, and the report at the end of that show calls parseNextMessage(), which schedules the
 * next reading. showing_ lets one report through for each event. The run along the time bar is
 * driven by update() frame by frame and reports in the same way. Changes of speed meet in
 * setSpeed(), which passes them to the stage's time scale.
 */
#include "battle/replay/controller.h"

#include "battle/field/battlefield.h"
#include "battle/field/formation.h"
#include "battle/record/frames.h"
#include "battle/replay/scene.h"
#include "data/settings.h"
#include "engine/core/clock.h"
#include "engine/scene/stage.h"
#include "player/user.h"

using namespace eng;

static Weak<BattleLawController> latest;
BattleLawController* BattleLawController::getInstance() { return latest.get(); }

BattleLawController::BattleLawController(Ref<BattleInitInfo> battle) : info_(std::move(battle)) {
  int z = 1;
  for (Node** layer : {&fieldLayer_, &armyLayer_, &effectLayer_, &uiLayer_}) *layer = add(make<Node>(), z++);
  clock_ = put(this, YGameTimeManager::create());
  clock_->setDelegate(this);
  latest = this;
}
BattleLawController::~BattleLawController() = default;

void BattleLawController::onEnter() { // now: the scene before it may have set the speed back when it left
  Node::onEnter();
  initBattleSpeed();
}

void BattleLawController::initBattleSpeed() {
  // What the player may no longer have, he does not get either.
  auto& level = YSettingSystem::shareYSettingSystem()->battleSpeed;
  // level refers to the stored setting, so the lowered value is written back there too.
  level = std::min(level, KUserInformationModel::shareKUserInformationModel()->getBattleSpeedTime());
  setBattleSpeed(level);
}
void BattleLawController::setBattleSpeed(int level) {
  constexpr float scales[] = {1.300135f, 2.001320f, 3.600656f, 4.500043f};
  // Levels outside 1 to 4 are drawn to the nearest: 0 plays at 1.300135, 7 at 4.500043.
  setSpeed(scales[std::clamp(level, 1, 4) - 1]);
}
void BattleLawController::setSpeed(float speed) {
  // speed_ keeps the full value even while halved, so that halveSpeed(false) can restore it: at
  // speed 2 the stage runs at 1 and then at 2 again.
  speed_ = speed;
  stage().timeScale = halved_ ? speed / 2 : speed;
}
void BattleLawController::halveSpeed(bool on) {
  halved_ = on;
  setSpeed(speed_);
}
void BattleLawController::hurryOn() {
  constexpr float most = 4;
  // The limit is tested before the step, so the speed may end above it: 3.6 becomes 4.6, and then
  // no more is added.
  if (canSpeedUpBalance_ && speed_ < most) setSpeed(speed_ + 1);
}

BattleCardNode* BattleLawController::getBattleCardNode(int color, const std::string& id) const {
  auto* side = getArrayNode(color);
  return side ? side->getCardNodeById(id) : nullptr;
}

// Reading

struct Shows {
  using Law = BattleLawController;
  using Message = google::protobuf::Message;
  std::map<const google::protobuf::Descriptor*, std::function<void(Law*, const Message&)>> all;

  template <class Event> void add(void (Law::*show)(const Event&)) {
    // The cast holds because the function is filed under the descriptor of its own event type and
    // is looked up by that of the event at hand.
    all[Event::descriptor()] = [show](Law* battle, const Message& event) {
      (battle->*show)(static_cast<const Event&>(event));
    };
  }
  Shows() {
    add(&Law::executeInitEvent);
    add(&Law::executeRoundEvent);
    add(&Law::executeMoveEvent);
    add(&Law::executeTurnEvent);
    add(&Law::executeUnboundEvent);
    add(&Law::executeRetransformBody);
    add(&Law::executeCampChangedEvent);
    add(&Law::executeNextRoundEvent);
    add(&Law::executeFinishedEvent);
  }
};

void BattleLawController::startInitBattleAndPlay() {
  // rest_ is only a view into info_->record; whoever replaces that string must set rest_ anew.
  rest_ = info_->record;
  // Stands for an event just shown; without it parseNextMessage() would do nothing.
  showing_ = true;
  parseNextMessage();
}

void BattleLawController::goOnWith(Ref<BattleInitInfo> battle) {
  // Kind and stage are carried over while info_ still holds the old battle, as getBattleType()
  // reads them from there.
  battle->setBattleType(getBattleType());
  battle->setStageId(info_->getStageId());
  info_ = std::move(battle);
  rest_ = info_->record;
  showing_ = true;
  // Cleared so that the new record can come to its own end and be settled again.
  ended_ = balanceSent_ = canSpeedUpBalance_ = false;
  refreshTime();
}

void BattleLawController::parseNextMessage() {
  // The first report clears showing_ and later ones for the same event are ignored, so two sides
  // reporting do not skip an event. The short delay lets the caller return before the next event
  // is shown.
  if (std::exchange(showing_, false)) after(.01f, {this, &BattleLawController::parseBuffer});
}

void BattleLawController::parseBuffer() {
  static const Shows shows;
  // A live battle yields its record piece by piece. The new piece is stored in info_ first, since
  // rest_ needs a string that stays.
  if (rest_.empty() && info_->getLive()) rest_ = info_->record = info_->getLive()->goOn();
  const auto frame = battle::takeFrame(rest_);
  if (!frame) return mode_ ? mode_->cutShort() : BattleScene::leave();

  // Set before the show runs, as a show may report its end at once; the discarding below needs it
  // as well to read on.
  showing_ = true;
  const auto event = frame->event();
  const auto show = event ? shows.all.find(event->GetDescriptor()) : shows.all.end();
  // Before the opening there is nothing to show anything on.
  if (show != shows.all.end() && (mode_ || event->GetDescriptor() == battle::InitEvent::descriptor()))
    return show->second(this, *event);
  log("battle", Warning, "Discarding %s", frame->name);
  parseNextMessage();
}

// The clock runs while the heads run along the time bar.

void BattleLawController::timeChange(int minutes, int seconds) {
  if (hud_) hud_->timeChange(minutes, seconds);
}

void BattleLawController::update(float dt) {
  // Never more than what is left, so that the clock does not overrun: with .02 seconds left, a
  // frame of .05 counts as .02.
  const float step = std::min(dt, moveLeft_);
  moveLeft_ -= step;
  clock_->updateAction(step);
  auto* side = timedSide();
  // With .5 of 2 seconds left the progress is .75. The end is given as exactly 1, which also
  // avoids dividing by a length of 0.
  if (side) side->timeMoveAction(moveLeft_ > 0 ? 1 - moveLeft_ / moveLength_ : 1);
  if (moveLeft_ > 0) return;
  everyFrame(false);
  if (side) side->timeStopAction();
  parseNextMessage();
}
