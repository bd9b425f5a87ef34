/*
 * Builds the page before a battle: the boss, the buttons for sweeps and battle, the prizes in rows
 * of four, and the player's luck. The trophies are read first, since the parts made after them
 * draw on that data. A tap on a prize changes the hoped-for thing at once and sends it on, and a
 * later notice replaces it if it differs. The way into battle goes through a check of vigour and
 * price, which runs the call it was given only when both are settled.
 */
#include "stages/boss_info.h"

#include "data/config.h"
#include "data/monsters.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "engine/widgets/bar.h"
#include "navigation/controller.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/equipment_system.h"
#include "player/follow.h"
#include "player/fragments.h"
#include "player/vigor.h"
#include "stages/boss_pages.h"
#include "stages/mop_up.h"
#include "stages/purchases.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/mark_row.h"
#include "ui/price.h"
#include "ui/prompt.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

static constexpr int perRow = 4;

void chooseTeam(KStageInfo& stage) {
  const int serial = stage.getStageSerialNum();
  pushScreen(screen("LEmployLayer", serial));
  guideDid({11, 31});
}

// The parameter is empty after the move, so luck_ is read by way of stage_. This works because
// stage_ is declared before luck_ in the class; swapping them there would read a reference not yet
// set.
LBossInfoLayer::LBossInfoLayer(Ref<KStageInfo> stage)
    : FramedScreen("title_boss_info.png"), stage_(std::move(stage)),
      luck_(StageProgress::shareStageProgress()->getLuck(stage_->getStageSerialNum())) {
  // Sets boss_ and trophies_, which decide below whether the boss is drawn and how many rows of
  // prizes there are.
  readTrophies();
  // Has to exist before addButtons, which asks it whether sweeps are open.
  sweep_ = put(this, make<LMopUpBattleObject>(stage_));
  if (boss_) addBoss();
  addButtons();
  addTrophies(put(this, make<BossPages>(boss_), {.at = {size().w / 2, D(178)}})->prizes());
  // Registered after addTrophies, because a notice redraws luckBar_ and list_, which are unset
  // until then.
  StageProgress::shareStageProgress()->registerNotificationList(this);

  // The guide explains luck on the first visit, and sweeps once they are open.
  if (!guideOnce(34, 1113) && sweep_->isOpen()) guideOnce(22, sweep_->hasStars() ? 1063 : 1064);
}

void LBossInfoLayer::readTrophies() {
  auto* row = StageProgress::shareStageProgress()->getBossInfo(stage_->getStageSerialNum());
  // Without a row boss_ stays null and there are no trophies; the constructor then leaves out the
  // boss's part.
  if (!row) return;
  boss_ = KMonsterSystem::shareKMonsterSystem()->getMonsterInfoFromListByMonsterSerialNum(row->getBossID());
  for (int hero : row->getHeroSerialNum()) trophies_.push_back({Trophy::Hero, hero, hero});
  // Collected apart, so that the search for duplicates sees fragments only and a hero who also
  // drops whole does not hide his fragment.
  std::vector<Trophy> fragments;
  for (int serial : row->getFragmentSerialNum()) {
    const int hero = KFragmentSystem::shareKFragmentSystem()
                         ->getFragmentInfoModelByFragmentSerialNum(serial)
                         ->getFragmentInfo()
                         ->getCardSerialNum();
    // One fragment is kept for each hero, the first in the row: if 7 and 8 both belong to hero 3,
    // only 7 is shown. Their icons would look alike, as they are made from the hero alone.
    if (std::ranges::find(fragments, hero, &Trophy::hero) == fragments.end())
      fragments.push_back({Trophy::Fragment, serial, hero});
  }
  trophies_.insert(trophies_.end(), fragments.begin(), fragments.end());
  // Equipment belongs to no hero, hence the 0. This also fixes the order on the page: heroes,
  // fragments, equipment.
  for (int item : row->getEquipSerialNum()) trophies_.push_back({Trophy::Equipment, item, 0});
}

// What it shows

void LBossInfoLayer::addBoss() {
  // Reads boss_ without a check, so it may be called only when readTrophies has found one. The
  // value left is the edge shared by difficulty, power and their captions.
  const float w = size().w, h = size().h, left = w / 2 - D(45);
  // The number of the monster's picture is a hero's card number, and serves for both the card and
  // the name.
  const int hero = boss_->getMonsterCardPicSerialNum();
  put(this, LHearCard::createCard(hero), {.at = {D(65), h - D(92)}, .scale = .78f});
  auto* plate = put(this, slice("bg_title_second.png", DS(160, 23)), {.at = {w - D(115), h - D(50)}, .z = 5});
  put(plate,
      fitted(KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero)->getCardName(), D(15),
             DS(150, 20)),
      {.at = plate->middle()});
  auto* difficulty = put(this, picture("boss_difficulty.png"), {.at = {left, h - D(75)}, .anchor = {0, .5f}});
  put(this, markRow("bossInfo_level.png", stage_->getBossLv(), D(24)),
      {.at = {left + difficulty->size().w + D(15), h - D(75)}});
  auto* power = put(this, picture("boss_fighting_capacity.png"), {.at = {left, h - D(95)}, .anchor = {0, .5f}});
  put(this, text(fmt("%d", stage_->getCommendIntegratedSub()), D(13)),
      {.at = {left + power->size().w + D(4), h - D(95)}, .anchor = {0, .5f}});
  auto* bubble = put(this, picture("say_bubble.png"), {.at = {w / 2 - D(54), h - D(125)}, .anchor = {0, .5f}});
  put(bubble, fitted(stage_->getBossSay(), D(13), {bubble->size().w - D(20), bubble->size().h - D(8)}),
      {.at = bubble->middle() + DP(3, 2), .color = black});
}

static void grey(LMenu& button) {
  // Changes looks and sound but leaves the button open to touches, so that a press can still tell
  // the player why it is closed.
  button.setTex("button_bg_disabled.png");
  button.getSprite()->setColor({127, 127, 127});
  button.setTouchSpecially(false);
  button.setCloseTapSound(true);
}

void LBossInfoLayer::addButtons() {
  const int serial = stage_->getStageSerialNum();
  const bool normal = stageKind(serial) == StageKind::Normal, manyOpen = config::num("Keep_Fighting_Switch", {}, 1);
  // Only a count of exactly 0 stops the buttons; any other count, a negative one too, leaves them
  // usable.
  const auto playable = [serial] { return ZTollGateSystem::getInstance()->todayDemainderTimes(serial) != 0; };
  const auto add = [&](const char* caption, float x, bool open) {
    auto* button = put(this, captioned(caption, DS(90, 39)), {.at = {x, D(28)}});
    // Two separate conditions: tries left today decide whether the button reacts at all, while
    // open decides only whether it looks grey.
    button->setTouchEnabled(playable());
    if (!open) grey(*button);
    return button;
  };
  auto* once = add("btn_2_battlefield_normal.png", D(65), sweep_->isOpen());
  once->setTarget([this] { sweep_->mopUp(*this); });
  // A second target for the moment the finger goes down, which names the level that sweeps need if
  // they are still closed.
  once->setTarget(
      [this] {
        if (!sweep_->isOpen()) sweep_->promptLevel();
      },
      TouchBegin);
  auto* many = add(normal ? "btn_sweep_10.png" : "btn_sweep_5.png", D(160), sweep_->isOpen() && manyOpen);
  many->setTarget([this, manyOpen] {
    if (manyOpen) sweep_->repeateSweep();
  });
  many->setTarget(
      [this, manyOpen] {
        // The switch is looked at first: while repeated sweeps are off as a whole, the hint about
        // the level would not help.
        if (!manyOpen) LPromptBox::shareLPromptBox(-1);
        else if (!sweep_->isOpen()) sweep_->promptLevel();
      },
      TouchBegin);
  auto* next = add("cell_next.png", size().w - D(65), true);
  // The team is chosen only after vigour and price are settled, since the check gets chooseTeam as
  // the call to run at its end.
  next->setTarget([this] { adjustStageInfo({this, [this] { chooseTeam(*stage_); }}); });
  // Captures by value, as the call outlives this method: it keeps copies of the three pointers and
  // of playable with its serial.
  followBelongings(this, [=] { // all is asked anew, as on the next day
    for (auto* button : {once, many, next}) button->setTouchEnabled(playable());
  });
}

void LBossInfoLayer::addTrophies(Node* page) {
  const float h = page->size().h;
  // Rounded up: 9 trophies give (9 + 3) / 4 = 3 rows, 8 give 2, and none gives 0.
  const int rows = int(trophies_.size() + perRow - 1) / perRow;
  put(page, fitted(words("B-700"), D(12), DS(240, 15)),
      {.at = {D(8), h - D(8)}, .anchor = {0, 1}, .color = Color{170, 170, 170}});
  put(page, picture("toll_luck_name.png"), {.at = {D(8), h - D(24)}, .anchor = {0, 1}});
  luckBar_ = put(page, make<Node>(), {.at = {D(80), h - D(32)}});
  list_ = put(page, LTableView::create(h - D(50)), {.at = DP(4, 9)});
  list_->setRows([rows] { return rows; }, {this, &LBossInfoLayer::trophyRow});
  list_->setTouchMoved(rows > 1);
  // Needs luckBar_, made just above, and must stay before the return for short lists, or these
  // would show no luck.
  showLuck();
  // A single row has nothing to scroll to, so the arrows and their timer are made only from two
  // rows on.
  if (rows < 2) return;
  list_->setIndicatorPointOff(-D(6));
  for (int i = 0; i < 2; i++) {
    auto* arrow = put(page, picture("boss_indstruct.png"),
                      {.at = {page->size().w - D(18), i ? D(14) : h - D(14)}, .turn = i ? 180.f : 0.f});
    arrow->run(forever(seq(fadeTo(.7f, 255), fadeTo(.7f, 50))));
    arrows_[i] = arrow;
  }
  every("arrows", 0, [this](float) {
    const float y = list_->getNode()->at().y;
    // For a list 100 high with 300 of rows, y = 100 hides the upper arrow and shows the lower one,
    // y = 300 does the reverse, and between them both are shown.
    arrows_[0]->setVisible(y > list_->size().h);
    arrows_[1]->setVisible(y < list_->getTableViewHight());
  });
}

// Luck

Ref<LTableViewCell> LBossInfoLayer::trophyRow(int row) {
  auto cell = LTableViewCell::create(Size{D(263), list_->size().h + D(3)});
  cell->setTouchEnabled(false);
  // The last row may be short: with 6 trophies row 1 shows numbers 4 and 5 and stops.
  for (int i = 0; i < perRow && size_t(row * perRow + i) < trophies_.size(); i++) {
    const Trophy trophy = trophies_[row * perRow + i];
    Ref<Node> icon;
    if (trophy.kind == Trophy::Hero) icon = LHearCard::createHead(trophy.hero);
    else if (trophy.kind == Trophy::Fragment) icon = LHearCard::createHeadFragmentWithHeroId(trophy.hero);
    else icon = LEquipShow::create(trophy.serial);
    // The place stays empty and the others keep theirs, because the position comes from i and not
    // from a count of icons.
    if (!icon) continue;
    const Size size = icon->size();
    auto* button =
        put(cell.get(), LMenu::create(size), {.at = {D(8 + 65 * float(i)) + size.w / 2, cell->size().h / 2}});
    button->setSprite(icon);
    button->setTouchSpecially(false);
    // Holds its own copy of the trophy, so it does not depend on this loop or on the vector.
    button->setTarget(this, [this, trophy] { choose(trophy); });
    if (luck_.serial == trophy.serial && luck_.type == trophy.kind)
      put(button, picture("luck_icon.png"), {.at = {-D(1), size.h + D(1)}, .anchor = {0, 1}, .z = 99, .scale = .85f});
  }
  return cell;
}

// A second tap takes the choice back. Fragments cannot be hoped for.
void LBossInfoLayer::choose(const Trophy& trophy) {
  if (trophy.kind == Trophy::Fragment) return void(alert("B-699"));
  const bool chosen = luck_.serial == trophy.serial;
  luck_.type = chosen ? 0 : trophy.kind;
  luck_.serial = chosen ? 0 : trophy.serial;
  // Sent after luck_ has changed, so it carries the new choice, or 0 and 0 if it was taken back.
  // The page is redrawn below without waiting for an answer.
  StageProgress::shareStageProgress()->sendSelectLuckyObject(stage_->getStageSerialNum(), luck_.type, luck_.serial);
  showLuck();
  list_->readData(false);
}

// The stages ask for it when they open, and the player may be faster than the answer.
void LBossInfoLayer::stageLuckNotification() {
  const auto told = StageProgress::shareStageProgress()->getLuck(stage_->getStageSerialNum());
  // A notice that only confirms what a tap has already shown changes nothing; otherwise the bar
  // would run up from 0 again.
  if (told == luck_) return;
  luck_ = told;
  showLuck();
  list_->readData(false);
}

// The points alone, or how near they have brought the thing that the player hopes for.
void LBossInfoLayer::showLuck() {
  // Each call builds the display anew, so the old parts must go first or they would pile up.
  luckBar_->clear();
  // A serial of 0 means that nothing is hoped for, so there is no goal to measure against.
  if (!luck_.serial) {
    put(luckBar_, digits(fmt("%d", luck_.value), "other/number_1.png", DS(11, 15)), {.anchor = {0, .5f}});
    return;
  }
  // The goal is in the hero's card or in the item's entry, depending on the type. Fragments do not
  // come this far by a tap, as choose turns them away.
  const int need =
      luck_.type == Trophy::Hero
          ? KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(luck_.serial)->getCardTollLuckValue()
          : KEquipSystem::shareKEquipSystem()->getEquipInfoFromListByEquipSerialNum(luck_.serial)->getLuckVal();
  // With 30 of 120 this is 25; too many points stop at 100, and a need of 0 shows a full bar
  // without dividing.
  const float percent = need > 0 ? std::min(100.f, 100.f * float(luck_.value) / float(need)) : 100;
  auto* ground = put(luckBar_, picture("luck_progress_bg.png"), {.anchor = {0, .5f}});
  auto* progress = put(ground, eng::bar("progress_inside.png"), {.at = ground->middle(), .z = 1});
  progress->setScaleY(1.7f);
  progress->run(fillFromTo(percent * .005f, 0, percent));
  put(ground, picture("progress_inside_Box.png"), {.at = ground->middle(), .z = 2})->setScaleY(1.7f);
  put(ground, text(fmt("%d/%d", luck_.value, need), D(11), {.font = "Helvetica-Bold"}),
      {.at = ground->middle(), .z = 5});
}

// Into the battle

void LBossInfoLayer::adjustStageInfo(Call<void()> then) {
  auto* purchases = ZTollGateSystem::getInstance();
  // Vigour comes first, so a player who lacks it is not asked to pay for a try he could not begin.
  if (stage_->getVigorCost() > KVigorSystem::shareKVigorSystem()->getVigor()) return overlayScreen(screen("LBuyVig"));
  const int price = purchases->needCashForBuy(stage_->getStageSerialNum(), 1);
  // The flag lives in a shared object and may still be set from an earlier paid try. Cleared here,
  // it stays false for a free try and also if the player declines the price.
  purchases->setIsCostCash(false);
  if (price <= 0) return then();
  if (!diamondsSuffice(price, "Stage_Prepaid_Shortage")) return;
  // The call is moved into the question and runs only on consent. The flag is set before it, so
  // whatever the call starts already finds the try marked as paid.
  ask(words("L-140", price), [then = std::move(then)] {
    ZTollGateSystem::getInstance()->setIsCostCash(true);
    then();
  });
}
