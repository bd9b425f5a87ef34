// How the events of a record are shown.
#include "battle/field/battlefield.h"
#include "battle/field/formation.h"
#include "battle/replay/controller.h"
#include "battle/replay/scene.h"
#include "data/config.h"
#include "engine/core/clock.h"
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "heroes/stage_progress.h"
#include "player/user.h"

using namespace eng;

static std::string oneOfTwo(const char* music) { return fmt(music, rnd(2) + 1); }

// The type is settled first because it decides the mode, and the mode then shapes the field, the
// HUD, the time limit and the music.
void BattleLawController::executeInitEvent(const battle::InitEvent& event) {
  if (hud_) return parseNextMessage(); // the battle goes on where it is

  const bool war = event.kind() >= WarBattle;
  // A replay between players becomes a ReplayBattle whatever its kind, so ReplayMode shows it.
  // From WarBattle upwards the kind is kept, and the mode of that kind runs even in a replay.
  info_->setBattleType(info_->getIsPvpReplay() && !war ? int(ReplayBattle) : event.kind());
  info_->setStageId(event.stage_id());
  StageProgress::shareStageProgress()->setCurrTollID(event.stage_id());
  mode_ = BattleMode::of(getBattleType(), this);
  if (!mode_) return BattleScene::leave();

  auto field = make<BattleFieldShow>();
  field->setDelegate({this, &BattleLawController::moveFinishedNotify});
  mode_->showField(*field, event, fieldLayer_, effectLayer_);
  // showField() may already have given the field a parent of its own choice, which must not be
  // changed here.
  if (!field->parent()) put(fieldLayer_, field);
  field_ = field.get();

  auto hud = mode_->createHud();
  hud_ = hud.get();
  hud->setHost(this);
  hud->maxSpeedLevel = KUserInformationModel::shareKUserInformationModel()->getBattleSpeedTime();
  hud->initUI();
  mode_->hudReady();
  put(uiLayer_, hud);
  clock_->setMaxCurrentTime(info_->getLive() ? info_->getLive()->timeLimit()
                                             : config::real("Battle_Time_limit", mode_->timeLimit(), 120));
  clock_->refreshTime();
  sound::music(oneOfTwo(mode_->music()));
  after(1, {this, &BattleLawController::parseNextMessage});
}

// Waves

void BattleLawController::executeRoundEvent(const battle::RoundEvent& event) {
  const int wave = waves_++;
  const bool mirrored = getBattleType() >= WarBattle && info_->getIsMultiSWar(); // the player stands on the blue side
  // Replaces a side and stores the new one in red_ or blue_ through the reference. Enemies
  // normally stand above: isEnemy true against a replay flag of false gives true. In a replay both
  // sides change places, so the player's own side, false against true, stands above.
  const auto bring = [&](BattleArrayNode*& side, bool isEnemy, auto&... members) {
    if (side) side->remove();
    const bool isAbove = isEnemy != info_->getIsPvpReplay();
    side = put(armyLayer_, make<BattleArrayNode>(BattleArrayInfo(isEnemy, isAbove, members...), *this));
  };
  if (!red_ || mode_->bringsRed(wave)) {
    if (event.red_soldier().empty()) sendBalanceData(); // nobody is left to fight
    bring(red_, mirrored, event.red_soldier(), event.red_chain_soldier(), event.red_pet());
  } else {
    red_->refresh(event.red_soldier());
  }
  if (!blue_ || mode_->bringsBlue(wave))
    bring(blue_, !mirrored, event.blue_soldier(), event.blue_chain_soldier(), event.blue_pet());
  else blue_->refresh(event.blue_soldier());

  mode_->enter();
  // waves_ was raised at the top, so 3 means the wave with index 2.
  if (waves_ != 3 || !mode_->hasBossWave()) return;
  sound::music(oneOfTwo("audio/bossout%d.mp3"));
  field_->bossShowAnimation(.1f, 5);
}

void BattleLawController::executeNextRoundEvent(const battle::NextRoundEvent&) { mode_->nextWave(); }

void BattleLawController::moveFinishedNotify() {
  if (red_) red_->cardStopAction();
  parseNextMessage();
}

// Turns

BattleArrayNode* BattleLawController::timedSide() const {
  return red_ && red_->getArrayInfo().isAbove ? blue_ : red_; // only those below have heads there
}

// dt() is divided by 1000 to match the clock, so 3000 becomes 3. Zero or less gives a length of 0.
void BattleLawController::executeMoveEvent(const battle::MoveEvent& event) {
  // No run takes longer than a battle may.
  moveLength_ = moveLeft_ = event.dt() > 0 ? std::min(event.dt() / 1000, clock_->getMaxCurrentTime()) : 0;
  if (auto* side = timedSide()) side->timeStartAction(event);
  everyFrame(true);
}

// When teaches() returns true, calling then is left to it; otherwise then runs here at once.
void BattleLawController::teach(LiveBattle::Moment moment, Call<void()> then) {
  if (!info_->getLive() || !info_->getLive()->teaches(moment, then)) then();
}

enum { Converge = 1, Combo, Link }; // kinds of turns

void BattleLawController::executeTurnEvent(const battle::TurnEvent& event) {
  // The event is captured by value, since a lesson can hold the turn back until the caller's event
  // is gone.
  if (event.kind() == Converge) teach(LiveBattle::AllStrikeOne, {this, [this, event] { showTurn(event); }});
  else showTurn(event);
}

void BattleLawController::showTurn(const battle::TurnEvent& event) {
  const std::vector<battle::Attack> attacks(event.attack().begin(), event.attack().end());
  const auto* attacker = attacks.empty() ? nullptr : &attacks[0].attacker();
  auto* card = attacker ? getBattleCardNode(attacker->color(), attacker->id()) : nullptr;
  // A turn without attacks, or whose attacker has no card, is skipped by reading on; a plain
  // return would leave the record standing still.
  if (!card) return parseNextMessage();

  auto* side = getArrayNode(attacker->color());
  if (event.kind() == Converge)
    side->convergeNotify(attacks, getBattleCardNode(event.gank_target_color(), event.gank_target()));
  // A card was found, so there is at least one attack and begin() + 1 is valid. Of three attacks
  // the card is given the last two, and the first is struck below.
  if (event.kind() == Combo) card->setSkillComboInfo({attacks.begin() + 1, attacks.end()});
  if (event.kind() == Link) side->skillLinkNotify(attacks, card);
  card->attackAction(attacks[0]);
}

// What ends or changes between turns

void BattleLawController::executeUnboundEvent(const battle::UnboundEvent& event) {
  if (auto* card = getBattleCardNode(event.color(), event.target_id())) card->unBoundAction(event.kind());
  parseNextMessage();
}

void BattleLawController::executeRetransformBody(const battle::RetransformBody& event) {
  if (auto* card = getBattleCardNode(event.color(), event.target_id())) card->cardRestore();
  parseNextMessage();
}

void BattleLawController::executeCampChangedEvent(const battle::CampChangedEvent& event) {
  // The 1 stands for this method and is taken back by its last line. Two red and three blue
  // soldiers make 6: one call of changeFormationFinished() for each of the five, and one from
  // here. Without it, red soldiers who finish at once could bring the count to zero before the
  // blue ones are counted. If nobody moves, 1 falls to 0 and reading goes on directly.
  formationChanges_ = 1;
  const auto change = [this](BattleArrayNode* side, auto& soldiers) {
    if (!side) return;
    formationChanges_ += soldiers.size();
    for (auto& soldier : soldiers) side->changeFormation(soldiers.size(), soldier);
  };
  change(red_, event.red_soldier());
  change(blue_, event.blue_soldier());
  changeFormationFinished();
}

void BattleLawController::changeFormationFinished() {
  if (--formationChanges_ == 0) parseNextMessage();
}
