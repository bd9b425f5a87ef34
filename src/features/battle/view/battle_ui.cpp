/*
 * Builds the display over a battle, keeps its figures and turns taps into calls to the host. The
 * owner sets the host and the options first, then calls initUI(); parts that the options leave out
 * stay null, and the methods for counters, clock and score check for that. Points are gathered,
 * pop up together and then roll into the total. The question about leaving pauses the game, and
 * onExit() undoes both that pause and the half speed of a flash.
 */
#include "battle/view/battle_ui.h"

#include "app/exit_scene.h"
#include "app/game_application.h"
#include "data/settings.h"
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "engine/text/digits.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/prompt.h"

#include <algorithm>

using namespace eng;

static Vec lt(float x, float y) { return CCPDefine::ltCCPointMake(x, y); }
static Vec rt(float x, float y) { return CCPDefine::rtCCPointMake(x, y); }

static constexpr int mostSpeed = 4;

// The saved speed picks a picture by its number, so it is brought into 1 to 4 before use.
// maxSpeedLevel can only be set later and first counts at the next tap.
YBattleUI::YBattleUI() : speedLevel_(std::clamp(YSettingSystem::shareYSettingSystem()->battleSpeed, 1, mostSpeed)) {
  for (auto name : {"battle_ui/battle_ui", "battle_ui/battle_converge", "battle_ui/battle_skill_link", "words_default",
                    "words_default2", "usually_2_default", "usually_4_default", "button_bg_default"})
    sheets_.emplace_back(fmt("%s.plist", name));
  takeTouches({.swallow = true});
  takeKeys(true);
}

// Falls back to a host whose methods do nothing, so callers need no check when none is set.
BattleHost& YBattleUI::host() {
  static BattleHost none;
  BattleHost* host = &none;
  host_.each([&](BattleHost& found) { host = &found; });
  return *host;
}

void YBattleUI::initUI() {
  if (!hideCounters) addCounters();
  time_ = put(this, digits("0:00", "battle_ui/battle_number.png", DS(12, 15)), {.at = lt(227, 17), .anchor = {0, .5f}});
  put(this, picture("battle_timeline.png"), {.anchor = {0, 0}});
  armor_ = put(this, picture("battle_attack_armor.png"), {.at = lt(7, hideCounters ? 15 : 30), .anchor = {0, 1}});
  addSpeedButton();
  // Without a score, score_ and scoreNode_ stay null, which makes setScore() and scoreAction() do
  // nothing.
  if (speedLocked) return; // the player has not come into the game yet
  if (!hideScore) addScore();
  const Size window = CCPDefine::getWindowSize();
  put(this, tryScreen("LBigHornShowController"), {.at = {window.w / 2, window.h - D(33)}, .z = 1000000});
}

// Counters

void YBattleUI::addCounters() {
  const auto counter = [this](const char* icon, float x, float labelX) {
    return Counter{
        0, put(this, picture(icon), {.at = lt(x, 15)}),
        put(this, digits("0", "battle_ui/battle_number.png", DS(12, 15)), {.at = lt(labelX, 17), .anchor = {0, .5f}})};
  };
  cards_ = counter("battle_card_icon.png", 16, 32);
  equips_ = counter("battle_equipment_icon.png", 70, 86);
  coins_ = counter("battle_coin_icon.png", 126, 140);
  timeIcon_ = put(this, picture("battle_time_icon.png"), {.at = lt(215, 15)});
}

void YBattleUI::Counter::add(int count) {
  if (!label || count < 1) return;
  total += count;
  label->setText(fmt("%d", total));
  icon->run(seq(scaleTo(.2f, 1.1f), scaleTo(.1f, 1)));
}

void YBattleUI::addCardCount() { cards_.add(1); }
void YBattleUI::addEquipCount() { equips_.add(1); }
void YBattleUI::addGoldCount(int coins) { coins_.add(coins); }

void YBattleUI::timeChange(int minutes, int seconds) {
  if (time_) time_->setText(fmt("%d:%02d", minutes, seconds));
}

// Score

static Ref<LNumberAtlas> scoreDigits(const std::string& text) {
  return LNumberAtlas::create(text, "battle_ui/point_number_2.png", DS(13, 20.5f), '0');
}

void YBattleUI::addScore() {
  badgeGround_ = put(this, picture("battle_point_bg.png"), {.at = rt(0, 42), .anchor = {1, 1}});
  badge_ = put(this, picture("battle_point.png"), {.at = rt(3, 35), .anchor = {1, 1}});
  scoreNode_ = put(this, make<Node>(), {.at = rt(5, 60), .z = 10000, .scale = .8f});
  score_ = put(scoreNode_, scoreDigits("0"));
  score_->setDelegate(this);
  numberAtlasCurBit(1, score_->size().w);
}

void YBattleUI::numberAtlasCurBit(int, float width) {
  if (badgeGround_) badgeGround_->setScaleX((width + D(20)) / badgeGround_->size().w);
}

void YBattleUI::showScoreLabel(int points) {
  if (hideScore || hideCounters) return;
  pendingScore_ += points;
  // Each call starts this wait anew, so 100 and 50 points in quick succession show as one gain of
  // 150.
  after("score", .3f, {this, &YBattleUI::showScoreLabelAction});
}

void YBattleUI::showScoreLabelAction() {
  auto* gain =
      put(this, scoreDigits(fmt(";%d", pendingScore_)), {.at = rt(5, 78), .scale = .6f}); // ';' shows as a plus
  // Emptied here so that the next burst starts from zero. The total is copied into the call below,
  // so gains that come during its delay do not show early: from 1000, a gain of 150 pops up at
  // once and the score rolls to 1150 a second later.
  scoreTotal_ += std::exchange(pendingScore_, 0);
  const auto count = [this, total = scoreTotal_] { setScore(total); };
  gain->run(seq(delay(1), Call<void()>{this, count}, all(fadeOut(.5f), moveBy(.5f, DP(0, 15))), removeSelf()));
}

void YBattleUI::setScore(int score) {
  if (!score_) return;
  // From 200,000 points on the digits use another picture, and the score stays larger by .05 after
  // a short swell: from .8 to .935, then .85. The final score keeps its own picture.
  const int style = score < 200 * 1000 ? 1 : 2;
  if (style != scoreStyle_ && !finalScore_) {
    score_->setPicture(fmt("battle_ui/point_number_%d.png", style + 1), DS(13, 20.5f));
    scoreStyle_ = style;
    const float scale = scoreNode_->scale() + .05f;
    scoreNode_->run(seq(scaleTo(.2f, scale * 1.1f), scaleTo(.2f, scale)));
  }
  score_->setString(score, true);
}

// The final score takes the place of the running one in score_, so later calls of setScore() reach
// it; the old one is only hidden. The badge needs no check of its own, since addScore() builds it
// together with score_.
void YBattleUI::scoreAction(int score) {
  if (!score_) return;
  finalScore_ = true;
  for (Node* part : {badge_, badgeGround_, static_cast<Node*>(score_)}) part->setVisible(false);
  scoreNode_->run(all(elasticOut(.5f, moveTo(.5f, DP(160, 415))), scaleTo(.5f, 1.4f)));
  score_ = put(scoreNode_, LNumberAtlas::create(fmt("%d", score), "other/score_figure.png", DS(15, 23), '0'));
  score_->setString(score, false);
  score_->setLabelAnchorPoint({.5f, .5f});
}

// Speed

void YBattleUI::addSpeedButton() {
  speed_ = put(this, picture(fmt("battle_speed_x%d.png", speedLevel_)), {.at = rt(20, 20), .z = 2});
  speedButton_ = put(this, LButton::create(DS(80, 50)), {.at = rt(15, 15), .z = 1}); // down to the other buttons
  speedButton_->setCloseTapSound(true);
  speedButton_->setTarget(this, &YBattleUI::addSpeed, TouchBegin);
}

void YBattleUI::addSpeed() {
  guideDid({1048});
  if (speedLocked || !speedChangeAllowed) return;
  sound::effect("audio/tap.mp3");
  // Past the highest level allowed it starts again at 1: with a maximum of 2, taps go 1, 2, 1, and
  // the step back shows a prompt. A saved 4 drops to 1 at the first tap.
  if (++speedLevel_ > std::min(maxSpeedLevel, mostSpeed)) {
    if (maxSpeedLevel == 2) LPromptBox::shareLPromptBox("prompt_recharge_open.png");
    if (maxSpeedLevel == 1) LPromptBox::shareLPromptBox("prompt_5_open.png");
    speedLevel_ = 1;
  }
  speed_->setPicture(fmt("battle_speed_x%d.png", speedLevel_));
  auto* settings = YSettingSystem::shareYSettingSystem();
  settings->battleSpeed = speedLevel_;
  settings->saveDataWithArray();
  host().setBattleSpeed(speedLevel_);
}

// The time bar

static Vec onTimeBar(float progress) { return {D(10) + progress * float(int(D(300))), 5}; }

LHearCard* YBattleUI::initHero(int hero) {
  return put(this, LHearCard::createHead(hero), {.at = onTimeBar(0), .anchor = {.5f, 0}, .scale = .35f});
}

void YBattleUI::setHeroStep(LHearCard* head, float progress) { head->setAt(onTimeBar(progress)); }

void YBattleUI::addHeroStep(LHearCard* head, float progress, int step) {
  const Vec to = onTimeBar(progress);
  if (step == Blink) head->run(seq(fadeOut(.16f), place(to), delay(.6f), fadeIn(.16f)));
  if (step == Hop) {
    const float third = D((to.x - head->at().x) / 3);
    const Vec top{head->at().x + third, third};
    head->run(curveTo(1, top, top, to));
  }
}

// Other buttons

void YBattleUI::addJumpMenu() {
  constexpr auto look = "word_boss_pass_mode_bt_normal.png.png";
  auto button = LButton::create(look, look);
  button->setBgTexture(Disabled, look);
  button->setTarget([this] { host().pvpJumpAction(); });
  skip_ = put(this, button, {.at = DP(290, 260)});
}

void YBattleUI::holdJumpButton() {
  if (skip_) skip_->setVisible(false);
}

// Builds the button anew, because both its look and its action depend on the state. A tap only
// asks the host; the look changes when this is called again.
void YBattleUI::setAutoPushTower(bool on) {
  if (auto_) auto_->remove();
  const auto look = on ? "btn_auto_power_2.png" : "btn_auto_power_1.png";
  auto button = LButton::create(look, look);
  button->setTarget([=, this] { on ? host().concelAutoPushTower() : host().openAutoPushTower(); });
  auto_ = put(this, button, {.at = DP(290, 420)});
}

void YBattleUI::addRecMenu() {
  put(this, picture("battleui_rec.png"), {.at = DP(80, 462)})->run(forever(seq(fadeTo(1.2f, 155), fadeTo(1.2f, 255))));
}

// Parts that were not built are null. Without alsoSpeed the speed button is shown, even if it was
// hidden before.
void YBattleUI::hideParts(bool alsoSpeed) {
  const std::initializer_list<Node*> parts{cards_.label, cards_.icon, equips_.label, equips_.icon,
                                           coins_.label, coins_.icon, time_,         timeIcon_,
                                           armor_,       badge_,      badgeGround_,  scoreNode_};
  for (Node* part : parts)
    if (part) part->setVisible(false);
  for (Node* part : {static_cast<Node*>(speed_), static_cast<Node*>(speedButton_)})
    if (part) part->setVisible(!alsoSpeed);
}

// Touches and keys

bool YBattleUI::ccTouchBegan(const Touch&) {
  stopAsking();
  host().viewBeTouch();
  host().hurryOn();
  return false;
}

// Answers true for the back key also while exitAlertOpen is set; the flag only keeps the question
// from opening.
bool YBattleUI::key(Key key) {
  if (key != Key::Back) return false;
  if (!exitAlertOpen) askToLeave();
  return true;
}

// The game pauses only if the question has reached the stage, as otherwise no answer could resume
// it. Both answers resume it, and leaving does so before the scene is replaced.
void YBattleUI::askToLeave() {
  const auto leave = [this] {
    pauseGame(false);
    stage().replace(LNullLayer::scene());
  };
  const auto stay = [this] {
    pauseGame(false);
    exitAlertOpen = false;
  };
  auto opened = GAlertView::create("A-023", {{"T-009", {this, leave}}, {"T-010", {this, stay}}}, {99999999, -9999});
  exitAlertOpen = opened->onStage();
  stage().running()->setTurn(0); // it may just shake, and would stand still askew
  stage().running()->setScale(1);
  pauseGame(exitAlertOpen);
}

// Remembers the state, so the game hears of each change once and onExit() may call this without a
// pause before it.
void YBattleUI::pauseGame(bool on) {
  if (std::exchange(paused_, on) == on) return;
  if (auto* game = GameApplication::shareGameApplication()) on ? game->gamePause() : game->gameResume();
}

void YBattleUI::onExit() {
  // The scene may change at any moment.
  pauseGame(false);
  // The host runs at half speed while a flash shows, so leaving in the middle of one has to set it
  // back.
  if (flash_) host().halveSpeed(false);
  Layer::onExit();
}
