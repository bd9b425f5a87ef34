/*
 * Shows what lies ahead in the tower, in three tabs, and carries out a jump to a higher floor.
 * What is drawn comes from the manager's run; show() rebuilds the heading and the open tab from it
 * whenever the run has changed. A jump is a chain of callbacks: confirmation, the request for the
 * rewards, the sweep animation, the rewards, fresh data on the floors, and last a choice of bonus.
 * Each step starts the next one, and jumped_ carries the pending bonus over the wait for the
 * floors.
 */
#include "tower/floors.h"

#include "battle/view/sweep_animation.h"
#include "data/config.h"
#include "data/monsters.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/scene/stage.h"
#include "engine/text/digits.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "tower/controller.h"
#include "tower/jump.h"
#include "ui/buttons.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/over_scene.h"
#include "ui/pet_card.h"
#include "ui/rich_text.h"
#include "ui/tab_strip.h"

using namespace eng;

static const Color pale{226, 226, 185}, golden{255, 233, 130}, green{73, 223, 0}, red{240, 53, 53};

static const ZPushTowerDataModel& climb() { return ZPushTowerManager::getInstance()->run(); }

// Takes a share of the record and rounds it down to a full stretch. With a ratio of .5 and a
// stretch of 10, a record of 47 gives 23 and then 20, while 19 gives 9 and then 0.
int YPushTowerStageInfoView::jumpTarget(int record) {
  const int reach = int(float(record) * config::real("Tower_Jump_Ratio", {}, .5f));
  return reach / ZPushTowerDataModel::stretch * ZPushTowerDataModel::stretch;
}

YPushTowerStageInfoView::YPushTowerStageInfoView() : FramedScreen("title_push_tower_info.png") {
  put(body, slice("bg_title_alert.png", DS(268, 23)), {.at = DP(160, 293)});
  put(body, slice("yemei_equip_title_bg.png", DS(280, 18)), {.at = DP(160, 270)});
  put(body, fitted(words("B-521"), D(11), DS(70, 14)), {.at = DP(75, 270), .color = pale});
  heading_ = put(body, make<Node>());
  auto* frame = put(body, slice("boss_words_bg.png", DS(280, 159)), {.at = DP(160, 140), .z = 2});
  // Tabs draw into this node inside the frame, so their coordinates count from the frame and
  // clearing it leaves the frame alone.
  panel_ = put(frame, make<Node>());

  auto* tabs =
      put(body,
          tabStrip({{"push_tower_info_tab_card_addition_unsel.png", "push_tower_info_tab_card_addition_sel.png"},
                    {"world_pet_add_text.png", "world_pet_add_text_select.png"},
                    {"push_tower_info_tab_stage_info_unsel.png", "push_tower_info_tab_stage_info_sel.png"}},
                   280, 26),
          {.at = DP(160, 230), .z = 1});
  tabs->setTarget(this, [this](LButton* tab) { showTab(tab->tag()); });

  put(body, captioned("cell_next.png", DS(100, 39), [] { ZPushTowerManager::getInstance()->openFormationInterface(); }),
      {.at = DP(252, 40)});
  jump_ = put(body, captioned("btn_skip_normal.png", DS(100, 39), {this, &YPushTowerStageInfoView::askToJump}),
              {.at = DP(70, 40)});
  // Comes after heading_, panel_ and jump_ have been set, since it uses all three.
  show();
  notices::on(this, towerRenewed, [this] {
    showAhead();
    ZPushTowerManager::getInstance()->bringUnseen(); // or tells that the run has ended with the day
  });
}

void YPushTowerStageInfoView::show() {
  heading_->clear();
  const int floor = climb().getCurrentLevId();
  auto* number = put(heading_, digits(fmt("%d", floor), "other/push_tower_info_number.png", DS(16, 19)),
                     {.at = DP(160, 293), .anchor = {.5f, .5f}});
  // Half the number's width plus a small gap. The two labels are anchored at their inner edges, so
  // they keep clear of the number however many digits it has.
  const float half = number->size().w / 2 + D(3);
  put(heading_, picture("push_tower_label_di.png"), {.at = number->at() - Vec{half, 0}, .anchor = {1, .5f}});
  put(heading_, picture("push_tower_label_guan.png"), {.at = number->at() + Vec{half, 0}, .anchor = {0, .5f}});
  put(heading_,
      fitted(words("Z-320", climb().getTotalAttackBuff(), climb().getTotalHpBuff(), climb().getTotalMagicBuff()), D(10),
             DS(185, 14)),
      {.at = DP(113, 270), .anchor = {0, .5f}, .color = Color{255, 228, 1}});
  const std::string goal = words("A-176", climb().getLevsToReward(), climb().getLevsToShop());
  // Measured at size 9, the size it is drawn with, to centre the line on 160; the two sizes must
  // change together.
  FuctionSet::showRetSize(goal, {D(160) - FuctionSet::getRetSize(goal, 9).w / 2, D(251)}, heading_, 9, 0, pale);
  // A jump must not lead back: with a target of 20 the button works up to floor 20. A target of 0
  // leaves it disabled, as floors count from 1.
  jump_->setTouchEnabled(floor <= jumpTarget(climb().getTopStar()));
  showTab(tab_);
}

// Tabs.

void YPushTowerStageInfoView::showTab(int tab) {
  // Remembered so that show() can redraw the same tab after new data has come.
  tab_ = tab;
  panel_->clear();
  put(panel_, picture("push_tower_stage_boss_info_bar.png"), {.at = DP(140, 132)});
  put(panel_, picture("push_tower_info_ segmentation_bar.png"), {.at = DP(140, 102)});
  // Same order as the pictures in the constructor's tab strip, because the tab's tag is the index
  // here.
  constexpr void (YPushTowerStageInfoView::*tabs[])() = {
      &YPushTowerStageInfoView::showHeroes, &YPushTowerStageInfoView::showPets, &YPushTowerStageInfoView::showEnemies};
  (this->*tabs[tab])();
}

static void putHeading(Node* panel, const std::string& heading) {
  put(panel, fitted(heading, D(10), DS(250, 14)), {.at = DP(140, 132), .color = golden});
}
static void putLine(Node* panel, const char* caption, const std::string& text, float y, Color color) {
  put(panel, fitted(words(caption), D(9), DS(60, 12)), {.at = DP(12, y), .anchor = {0, .5f}, .color = pale});
  // The box fixes only the width, so a long text wraps; fitted() gets the height as its limit.
  const Size room = DS(194, 22);
  put(panel, fitted(text, D(9), room, {.box = {room.w, 0}, .align = Align::Left}),
      {.at = DP(76, y), .anchor = {0, .5f}, .color = color});
}
static std::string theseFloors() {
  constexpr int count = ZPushTowerDataModel::stretch;
  // Subtracting 1 first keeps the last floor of a stretch in it: with ten floors, 20 gives 11 to
  // 20, and 21 gives 21 to 30.
  const int first = (climb().getCurrentLevId() - 1) / count * count + 1;
  return words("B-522", first, first + count - 1);
}

void YPushTowerStageInfoView::showHeroes() {
  const auto& ahead = *climb().ahead;
  constexpr const char* types[]{"T-001", "T-002", "T-003"};
  constexpr const char* attributes[]{"B-525", "B-526", "B-527", "B-528"};
  const int type = ahead.getHeroType(), attribute = ahead.getBuffType();
  // Both numbers count from 1 and index the tables above, so they are checked before use. Outside
  // the range, or without a percentage, the line shows the same text as an empty list does.
  const bool known = type >= 1 && type <= 3 && attribute >= 1 && attribute <= 4;
  putHeading(panel_, theseFloors());
  putLine(panel_, "B-523",
          known && ahead.getPercentage() > 0
              ? words("B-529", words(types[type - 1]), ahead.getPercentage(), words(attributes[attribute - 1]))
              : words("A-139"),
          114, green);
  const auto& heroes = ahead.getSpecificHeroArr();
  putLine(panel_, "B-524", heroes.empty() ? words("A-139") : words("B-531", ahead.getSpecificPercentage()), 92, green);
  for (int i = 0; int hero : heroes)
    put(panel_, LHearCard::createCard(hero), {.at = DP(40 + 51 * float(i++), 42), .scale = .5f});
}

void YPushTowerStageInfoView::showPets() {
  const auto& ahead = *climb().ahead;
  const auto& pets = ahead.getPetArr();
  putHeading(panel_, theseFloors());
  putLine(panel_, "B-532", pets.empty() ? words("A-139") : words("B-533", ahead.getPetPercentage()), 114, green);
  for (int i = 0; int pet : pets) {
    // An entry of 0 or less draws nothing but still counts, so the pets after it keep their
    // places.
    if (pet > 0) put(panel_, YPetShow::create(pet, true), {.at = DP(45 + 60 * float(i), 50), .scale = .6f});
    i++;
  }
}

void YPushTowerStageInfoView::showEnemies() {
  putHeading(panel_, words("B-534"));
  for (int i = 0; int enemy : climb().ahead->getEnemyArr()) {
    const auto* monster = KMonsterSystem::shareKMonsterSystem()->getMonsterInfoFromListByMonsterSerialNum(enemy);
    const int hero = monster->getMonsterCardPicSerialNum();
    // The first enemy in the list is the boss: a larger card, and the only one with a line of
    // description. The others follow to its right, the second at 97, then every 49.
    const bool boss = i == 0;
    if (boss)
      putLine(panel_, "B-535",
              KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero)->getCardDetail(), 113, red);
    put(panel_, LHearCard::createCard(hero),
        {.at = boss ? DP(40, 50) : DP(48 + 49 * float(i), 45), .scale = boss ? .58f : .48f});
    i++;
  }
}

// Jumps.

static void putOver(Ref<Node> page) { put(stage().running(), page, {.z = over::page.z}); }

void YPushTowerStageInfoView::askToJump() {
  putOver(make<RPushTowerJumpAlert>(climb().getTopStar(), Call<void()>{this, &YPushTowerStageInfoView::jump}));
}

void YPushTowerStageInfoView::jump() {
  // The same target as the confirmation has shown. The sweep starts only when the server has
  // agreed, and by then the run holds the rewards.
  ZPushTowerManager::getInstance()->jumpStageInterface(jumpTarget(climb().getTopStar()),
                                                       {this, &YPushTowerStageInfoView::sweep});
}

void YPushTowerStageInfoView::sweep() {
  // Prevents a second jump while this one is being shown; show() later decides anew from the new
  // floor.
  jump_->setTouchEnabled(false);
  auto sweep = make<RSweepAnimation>(1);
  sweep->stopped = {this, [this, sweep = sweep.get()] {
                      sweep->remove();
                      showRewards();
                    }};
  putOver(sweep);
}

void YPushTowerStageInfoView::showRewards() {
  constexpr int highest = 199; // who has been above it goes on from the tower's first screen
  Call<void()> closed{this, &YPushTowerStageInfoView::lookAhead};
  // A record of 199 still goes on to the floors and the bonus; from 200 on, closing the rewards
  // leads to the first screen and no bonus is offered here.
  if (climb().getTopStar() > highest) closed = [] { ZPushTowerManager::getInstance()->openBeginInterface(); };
  putOver(make<RPushTowerjumpRewardLayer>(climb().rewards, closed));
}

void YPushTowerStageInfoView::lookAhead() {
  // Set before asking, so that the bonus is still offered if the new floors arrive through the
  // towerRenewed notice and not as the answer to this request.
  jumped_ = true;
  ZPushTowerManager::getInstance()->lookAhead({this, &YPushTowerStageInfoView::showAhead});
}

void YPushTowerStageInfoView::showAhead() {
  show();
  // Cleared before the offers are requested: showAhead() also runs at each renewal, and one jump
  // must bring one offer only.
  if (!std::exchange(jumped_, false)) return;
  ZPushTowerManager::getInstance()->requestOffers({this, &YPushTowerStageInfoView::offerBonus});
}

void YPushTowerStageInfoView::offerBonus() {
  // The page reads the second and third offers, so fewer than three would take it past the end of
  // the list.
  if (climb().offers.size() < 3) return;
  const Call<void(int)> buy{
      this, [this](int offer) {
        // Passing show() replaces the way's usual end, which would leave the battle's shop. The
        // purchase also asks for the run again, so the heading shows the new bonuses.
        ZPushTowerManager::getInstance()->buyNewBuff(offer, {this, &YPushTowerStageInfoView::show});
      }};
  putOver(make<RPushTowerJumpSelectReward>(climb().offers, buy));
}
