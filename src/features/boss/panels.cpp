/*
 * Builds the three panels below the boss on one base, which holds a board with a countdown and
 * places the buttons. The room passes in what to call when a time is over, and hands on news
 * through refresh() and show(). The two panels for a running event keep the stage from show() and
 * start the battle with it through fight(), after a check of the price where a rest is cut short.
 * The panel for the boss's absence takes no news but the time and leads to rewards and the last
 * ranking.
 */
#include "boss/panels.h"

#include "boss/ranking.h"
#include "boss/reward_tables.h"
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "heroes/stage_progress.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "team/pre_battle.h"
#include "team/special_starts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/pictures.h"
#include "ui/price.h"

using namespace eng;

static constexpr float width = 320;

// The board comes first, as the countdown lies on it. The height y is measured on the board,
// whereas addButton() places its buttons on the panel itself.
WorldBossPanel::WorldBossPanel(std::string_view caption, float fontSize, float y, Call<void()> over) {
  setSize(DS(width, 131));
  board_ = put(this, picture("wb_damage_bg.png"), {.at = DP(width / 2, 93)});
  time_ = put(board_, make<TimeLeft>(caption, fontSize, Color{255, 95, 80}, std::move(over)),
              {.at = {board_->size().w / 2, D(y)}, .anchor = {.5f, .5f}});
}

// The parameter width hides the panel's constant of the same name.
LMenu* WorldBossPanel::addButton(std::string_view caption, Vec at, float width, Call<void()> tapped) {
  return put(this, captioned(caption, DS(width, 38), std::move(tapped)), {.at = at});
}

// Shared by both panels that lead to a battle. The hint stands at 18 in one and at 27 in the
// other, where the line about the bonus needs the place below it.
static void addHint(Node* board, float y) {
  put(board, fitted(words("B-290"), D(12), DS(265, 16), {.color = Color{170, 165, 240}}),
      {.at = {board->size().w / 2, D(y)}});
}

static void fight(int stage, BossStart::Revival revival) {
  // If the stage is not found, an empty KStageInfo takes its place, so BossStart is given an
  // object in either case.
  Ref row(StageProgress::shareStageProgress()->getStage(stage));
  auto screen = make<WStarGameLayer>(make<BossStart>(row ? row : make<KStageInfo>(), revival));
  if (revival == BossStart::Super) screen->heroEffect();
  pushScreen(screen);
}

// The player can fight.

WWorldBossNormalLayer::WWorldBossNormalLayer(Call<void()> over)
    : WorldBossPanel("worldboss_title_timeForClose.png", D(12), 36, std::move(over)) {
  put(board_, picture("worldboss_title_battleForHorn.png"),
      {.at = {board_->size().w / 2, board_->size().h - D(9)}, .anchor = {.5f, 1}});
  addHint(board_, 18);
  addButton("worldboss_btnTitle_rank.png", DP(84, 37), 87, [] { pushScreen(make<RWorldBossCompleteRank>()); });
  // The stage is read at the tap and not when the button is made, so the battle goes to the boss
  // of the latest show().
  addButton("worldboss_btnTitle_beginBattle.png", DP(223, 37), 87, {this, [this] { fight(stage_, BossStart::None); }});
}

// He rests.

WWorldBossRevivalLayer::WWorldBossRevivalLayer(Call<void()> over, Call<void()> rested)
    : WorldBossPanel("worldboss_title_timeForClose.png", D(12), 43, std::move(over)) {
  // A second clock beside the base's: this one runs to the end of the rest and calls rested, the
  // other to the end of the event and calls over.
  rest_ =
      put(board_, make<TimeLeft>("worldboss_btnTitle_reviveTime.png", D(16), Color{255, 200, 65}, std::move(rested)),
          {.at = {board_->size().w / 2, D(60)}, .anchor = {.5f, .5f}});
  addHint(board_, 27);
  // The small part makes up for what a decimal fraction lacks.
  const int bonus = int(config::real("Boss_Parameter", "attribute_bonus", 1) * 100 - 100 + .001f);
  // The words get the gain in per cent: a factor of 1.2 gives 20, and the default of 1 gives 0.
  put(board_, fitted(words("B-291", bonus), D(10), DS(265, 12), {.color = Color{90, 255, 0}}),
      {.at = {board_->size().w / 2, D(13)}});
  addButton("worldboss_btnTitle_rank.png", DP(64, 39), 93, [] { pushScreen(make<RWorldBossCompleteRank>()); });
  // The same order holds for prices_ here, in show() and in revive(): 0 is the plain revival, 1
  // the super one. With the ranking at 64, the buttons stand 96 apart and are 93 wide, so a wider
  // one would overlap its neighbour.
  for (int kind : {BossStart::Plain, BossStart::Super}) {
    const bool super = kind == BossStart::Super;
    const float x = super ? 160 : 256;
    auto* button = addButton(super ? "worldboss_btbTitle_superRevive.png" : "worldboss_btnTitle_normalRevive.png",
                             DP(x, 39), 93, {this, [this, kind] { revive(kind); }});
    if (super)
      put(button, picture("worldboss_btbTitle_superRevive_light.png"), {.at = button->middle(), .z = 2})
          ->run(pulse(.8f, .8f));
    prices_[super].slot =
        put(this, make<NumberSlot>("mozuan.png", 48, "0", "parameter_brown_min.png"), {.at = DP(x, 14), .z = 3});
  }
}

void WWorldBossRevivalLayer::show(const BossEvent& event) {
  stage_ = event.stage;
  rest_->set(event.coolDown);
  // The amount is kept as well as shown, so that revive() checks the very number the player sees.
  for (auto [price, amount] : {std::pair{&prices_[0], event.revival}, {&prices_[1], event.super}}) {
    price->amount = amount;
    price->slot->setText(fmt("%d", amount), Color{230, 130, 230});
  }
}

void WWorldBossRevivalLayer::revive(int kind) {
  // This compares the price with the player's diamonds and stops there if they fall short. The
  // kind of revival travels on in the BossStart.
  if (diamondsSuffice(prices_[kind == BossStart::Super].amount, "WorldBoss_Revial_Prepaid_Shortage"))
    fight(stage_, BossStart::Revival(kind));
}

// The boss is away.

WActivityEndInfoLayer::WActivityEndInfoLayer(Call<void()> over)
    : WorldBossPanel("worldboss_title_timeForOpen.png", D(14), 48, std::move(over)) {
  const float x = board_->size().w / 2;
  put(board_, fitted(words(CCPDefine::screenClass() == 2 ? "Z-782" : "X-053"), D(17.5f), DS(280, 24)),
      {.at = {x, D(24)}, .color = Color{166, 166, 166}});
  std::string times;
  // The blank goes before every time but the first, so two times read "12:00 20:00" with nothing
  // loose at either end.
  for (auto& time : config::list("Boss_Time")) times += (times.empty() ? "" : " ") + time;
  const Style bold{.font = "Helvetica-Bold", .color = Color{170, 205, 255}};
  put(board_, make<GLabelMoveable>(times, D(15), bold), {.at = {x, D(24)}})->makeLabel(D(180), .4f);
  addButton("worldboss_btnTitle_killerGift.png", DP(64, 37), 93, [] { pushScreen(make<TKillerReward>()); });
  addButton("worldboss_btnTitle_top10gift.png", DP(160, 37), 93, [] { pushScreen(make<TTopTenReward>()); });
  addButton("worldboss_btnTitle_lastTimeRanks.png", DP(256, 37), 93,
            [] { pushScreen(make<RWorldBossCompleteRankCom>()); });
}
