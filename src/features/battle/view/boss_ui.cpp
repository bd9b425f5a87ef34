/*
 * Puts a boss's health, damage, wave and lines over the common battle display, most of which it
 * hides. The running damage total takes the place of gains that pop up. A button lets the player
 * go straight to the result.
 */
#include "battle/view/boss_ui.h"

#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"

using namespace eng;

ZWorldbossBattleUI::ZWorldbossBattleUI() {
  health_ = put(this, ZWorldbossHpBar::create(ZWorldbossHpBar::InBattle), {.at = {size().w / 2, D(465)}});
  auto* caption = put(this, picture("worldboss_battle_damage.png"), {.at = DP(40, 434)});
  damage_ = put(this, LNumberAtlas::create("0", "battle_ui/worldboss_labelAtlas_2.png", DS(19, 23), '0'),
                {.at = {D(39) + caption->size().w / 2, D(422.5f)}});
  damage_->setLabelAnchorPoint({0, .5f});
  auto* boss = put(this, picture("worldboss_battle_icon.png"), {.at = DP(271, 420), .anchor = {1, 0}});
  wave_ = put(this, digits("0:0", "battle_ui/worldboss_labelAtlas_1.png", DS(16, 20)),
              {.at = boss->at() - Vec{4, 0}, .anchor = {0, 0}});
  addPassButton();
}

void ZWorldbossBattleUI::onEnter() {
  YBattleUI::onEnter();
  // Hides only what exists by now, so initUI() has to be called before this enters the stage.
  hideParts(true);
}

void ZWorldbossBattleUI::setWorldBossWave(int boss, int count) { wave_->setText(fmt("%d:%d", boss, count)); }

// Skips the rest of the battle, once.
void ZWorldbossBattleUI::addPassButton() {
  constexpr auto look = "word_boss_pass_mode_bt_normal.png.png";
  auto* button = put(this, LButton::create(look, look), {.at = DP(36, 389)});
  button->setBgTexture(Disabled, look);
  button->getBackGround(Disabled)->setColor({155, 155, 155});
  // Deaf for the first 2.5 seconds.
  button->setTouchEnabled(false);
  after(2.5f, [button] { button->setTouchEnabled(true); });
  button->setTarget(this, [this](LButton* pressed) {
    // Disabled by the first tap, so that the result is asked for once, a second later.
    pressed->setTouchState(Disabled);
    after(1, [this] { host().sendBalanceData(); });
  });
}

void ZWorldbossBattleUI::showBossDialog(const std::string& line, Vec at, Call<void()> then) {
  // A new line takes the place of one that still shows.
  if (speech_) speech_->remove();
  auto* bubble = put(this, slice("worldboss_dialogbox.png"), {.at = at, .anchor = {0, 0}, .turn = 75, .opacity = 0});
  speech_ = bubble;
  auto* words =
      put(bubble, fitted(line, D(8), DS(90, 30), {.box = DS(90, 0), .align = Align::Left, .color = {229, 59, 59}}),
          {.at = bubble->middle() + DP(3, 8), .hidden = true});
  // The words show when the bubble has stopped swinging, after .75 seconds. Three seconds later
  // the caller's action runs, while the bubble is still there, and then the bubble goes.
  bubble->run(seq(all(fadeIn(.35f), turnTo(.35f, 0)), turnTo(.2f, 10), turnTo(.2f, 0), on(words, show()), delay(3),
                  then, removeSelf()));
}
