/*
 * Shows how a battle has ended and carries its outcome over into the player's data. The
 * constructor applies a victory first and then draws the title, the gains, the experience bar and
 * either the spoils or tips after a defeat. The bar reports back through isFull, isEmpty and
 * isFinish, and its end opens the way out after a victory; a defeat opens it at once. When a level
 * was gained, showUpgrade later replaces the spoils inside content_. leave picks the next screen
 * by the kind of battle.
 */
#include "stages/result.h"

#include "data/config.h"
#include "data/texts.h"
#include "effects/steps.h"
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "heroes/hire.h"
#include "heroes/stage_progress.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "platform/platform_service.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/equipment_system.h"
#include "player/friends.h"
#include "player/levels.h"
#include "player/user.h"
#include "player/vigor.h"
#include "sharing/panel.h"
#include "stages/defeat_tips.h"
#include "stages/purchases.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/reward_icon.h"

#include <algorithm>

using namespace eng;

static const screens::Row row("GAccountUI",
                              [](const Value& about) { return make<GAccountUI>(about.as<YBalanceDataNode>()); });

static constexpr Color bonusColor{237, 165, 51}, growth{132, 233, 83};

// levels_ is computed from the member won_, as the parameter has been moved from by then. This
// needs won_ to be declared before levels_.
GAccountUI::GAccountUI(Ref<YBalanceDataNode> won)
    : ModalPage(-128), won_(std::move(won)), levels_(won_->getNewLevel() - won_->getOldLevel()) {
  // This count must be taken back exactly once. Either the timer in showExit or the destructor
  // does so, and alerts_ tells whether it is still owed.
  GAlertView::countOpen(1); // the guide waits
  const bool win = won_->getIsWin();
  auto box = slice("other/card_upgrade_evolve_background_box.png", DS(320, 402));
  box_ = put(this, box, {.at = {LTabBarController::shareLTabBarController()->getWindowSize().w / 2, D(191)}});
  const float w = box_->size().w, h = box_->size().h;
  // The player's data changes before anything is drawn. showUpgrade relies on that, because it
  // reads the new vigour and the new limits from the systems.
  if (win) {
    openStages();
    upgrade();
  }
  put(box_, picture(win ? "win_title.png" : "failed_title.png"), {.at = {w / 2, h - D(20)}});
  auto* name = put(box_, slice("bg_title_second.png", DS(281, 23)), {.at = {w / 2, h - D(50)}});
  put(name, fitted(won_->getStageName(), D(15), DS(260, 20)), {.at = name->middle()});
  // Holds what a new level replaces; the title, the gains and the bar hang on box_ and stay.
  content_ = put(box_, make<Node>(), {.at = {0, h - D(70)}});
  addGains();
  addBar();
  if (win) addSpoils();
  else addDefeatTips(this);
  // Comes after addSpoils, which sets lucky_ when one of the drops was a lucky one; the text
  // depends on it.
  addLuck();
  // After a victory the bar calls showExit when it has finished. After a defeat it never moves, so
  // the exit has to be opened here.
  if (!win) showExit();
  if (won_->getAdventureState() == -1) // the battle may have been a bought one
    after(.1f, [] { ZTollGateSystem::getInstance()->refreshData(); });
}

GAccountUI::~GAccountUI() {
  if (alerts_) GAlertView::countOpen(-1);
}

// What a victory changes

void GAccountUI::openStages() {
  auto* progress = StageProgress::shareStageProgress();
  const int here = progress->getCurrTollID();
  for (int opened : won_->getUnlockStageNumber()) {
    progress->setUnchainToll(opened);
    // The head of the chapter is found by dropping the last two digits: 10305 gives 10300. Sharing
    // is offered when an unlocked stage belongs to a later chapter than this one. It is put off
    // with after(0), since the constructor is still building the screen.
    if (Ref<KStageInfo> chapter = progress->getStage(here / 100 * 100);
        chapter && stageKind(here) != StageKind::Flexible && stageChapter(opened) > stageChapter(here))
      after(0,
            [=, this] { LShareAccountUi::showClearance(*chapter, stageKind(opened) == StageKind::Challenge, this); });
  }
  progress->setTollCount(won_->getSurplusAttackTime());
}

void GAccountUI::upgrade() {
  auto* user = KUserInformationModel::shareKUserInformationModel();
  auto* levels = KExpLevelSystem::shareKExpLevelSystem();
  auto* vigour = KVigorSystem::shareKVigorSystem();
  auto* heroes = KCardSystem::shareKCardSystem();
  auto* pieces = KEquipSystem::shareKEquipSystem();
  // All may have been asked anew since the battle ended: who has his new level then has what it gives, too.
  if (levels->getLevel() < won_->getNewLevel()) {
    // The gains are added to the present values, so doing this twice would count them double. The
    // check of the level prevents that when fresh data has arrived already.
    user->setImperium(user->getImperium() + won_->getAddLeadership());
    heroes->setCardPackLimit(heroes->getCardPackLimit() + won_->getaddHeroCountLimit());
    pieces->setEquipPackLimit(pieces->getEquipPackLimit() + won_->getaddEquipCountLimit());
  }
  levels->setExp(won_->getCurrentExp(), won_->getThisLevelExp(), won_->getNextLevelExp());
  // Takes the difference as one change: 20 restored and 6 consumed make 14 more.
  vigour->rectifyVigor(won_->getRestoreVigour() - won_->getConsumeVigour());
  KCoinSystem::shareKCoinSystem()->setCoin(won_->getCurrentCoin());
  if (levels_ > 0) {
    // Must stay behind the comparison of levels above. Raised earlier, the level would no longer
    // be below the new one, and the larger limits would be left out.
    levels->setLevel(won_->getNewLevel());
    constexpr int doubleSpeed = 5;
    // Only the plain speed of 1 is raised, so another setting is kept.
    if (levels->getLevel() == doubleSpeed && user->getBattleSpeedTime() == 1) user->setBattleSpeedTime(2);
  }
  // Asks for the user's data again shortly afterwards. The function captures nothing of this
  // screen, which may be gone by the time an answer comes.
  after(.1f, [] { KUserInformationModel::shareKUserInformationModel()->requestUserInformation(false); });
}

// Coins and experience

void GAccountUI::addGains() {
  const float w = box_->size().w, y = box_->size().h / 2 - D(112);
  const bool win = won_->getIsWin();
  // A defeat shows 0, whatever the outcome holds. The factor doesn't change the number, which is
  // printed as it came; above 1 it only gives the number another colour.
  const auto add = [&](const char* slot, float x, int gain, float factor) {
    put(box_, picture(slot), {.at = {x, y}, .scale = .9f});
    put(box_, text(fmt("%d", win ? gain : 0), D(12), {.font = "Arial"}),
        {.at = {x + D(60), y}, .anchor = {1, .5f}, .color = win && factor > 1 ? bonusColor : white});
  };
  const bool member = win && KUserInformationModel::shareKUserInformationModel()->getMyIsXK_VIP();
  // The 2 for a member isn't multiplied with anything: being above 1, it picks the bonus colour.
  add("get_coin_box.png", w - D(90), won_->getCoin(), member ? 2 : won_->getCoinTime());
  add("get_exp_box.png", D(90), won_->getExp(), won_->getExpTime());
  if (!win) return;
  const Vec coins{D(292), box_->size().h / 2 - D(134)}, exp{D(152), coins.y};
  addBonus(coins, won_->getCoinTime(), KUserInformationModel::CoinBuff);
  addBonus(exp, won_->getExpTime(), KUserInformationModel::ExpBuff);
  if (!member) return;
  const bool bonus = won_->getCoinTime() > 1 || won_->getExpTime() > 1;
  // When a bonus is shown for coins or experience, the badge moves down by 30 units to leave room
  // for the figure and its remaining time.
  auto* badge = put(box_, make<Node>(), {.at = coins - DP(0, bonus ? 30 : 0), .scale = .9f});
  auto* share = put(badge, text(fmt("+%.0f%%", 100 * won_->getCoinXKVipTime()), D(13), {.font = "Helvetica-Bold"}),
                    {.at = DP(0, -3), .anchor = {1, 0}, .color = Color{255, 255, 0}});
  // The badge is laid out from right to left: the share ends at the origin, the coin ends where
  // the share begins, and the icon ends where the coin begins. A longer number therefore pushes
  // both pictures to the left.
  auto* coin = put(badge, picture("vip_xk_coin.png"), {.at = {-share->size().w, -D(7)}, .anchor = {1, 0}});
  put(badge, picture("vip_xk_icon.png"),
      {.at = coin->at() + Vec{-coin->size().w, D(1)}, .anchor = {1, 0}, .scale = .75f});
}

// By how much a factor raises it, and how long that still holds.
void GAccountUI::addBonus(Vec at, float factor, int buff) {
  if (factor <= 1) return;
  // A factor of 1.5 is shown as 50.
  put(box_, digits(fmt(";%.0f:", (factor - 1) * 100), "other/report_plus_number.png", DS(17, 18)),
      {.at = at, .anchor = {1, 0}, .scale = .63f});
  const int left = KUserInformationModel::shareKUserInformationModel()->getBuffTime(KUserInformationModel::Buff(buff));
  // A started minute counts as a whole one, and one is added even to full minutes. So 30 seconds
  // give 1 and show no time, 150 give 3, and 3540 give 60, which is written as 1 hour and 0
  // minutes.
  const int minutes = left / 60 + 1;
  if (minutes <= 1) return;
  put(box_,
      text(minutes <= 59 ? words("G-031", minutes) : words("G-030", minutes / 60, minutes % 60), D(11),
           {.font = "Arial"}),
      {.at = at - DP(0, 15), .anchor = {1, 0}});
}

// The level

static float part(int total, int from, int to) { return to > from ? float(total - from) / float(to - from) : 0; }

// Draws the bar as it stood before the battle and, after a victory, sends it to its new place.
// Progress is measured in levels: two levels gained and 30 of 100 points into the next make 2.3.
// The whole part makes the bar fill up and start again, and the fraction is where it stops.
void GAccountUI::addBar() {
  const float w = box_->size().w, y = box_->size().h / 2 - D(89);
  put(box_, picture("other/level.png"), {.at = {D(70), y}});
  auto* frame = put(box_, picture("level_frame.png"), {.at = {D(100), y}});
  level_ = put(frame, text(fmt("%d", won_->getOldLevel()), D(12)), {.at = frame->middle()});
  put(box_, picture("exp/report_exp_slot.png"), {.at = {w / 2 + D(35), y - D(1)}});
  bar_ = put(box_, LProgressView::create("exp/report_exp_full_empty.png", "exp/report_exp_full.png"),
             {.at = {w / 2 + D(34), y}});
  // The screen gets the bar's reports, on which the level's number and the way out depend, so this
  // comes before the first progress is set.
  bar_->setDelegate(this);
  bar_->setUpdateRate(4);
  // The bounds of the old level are used here, since the old experience would give a wrong share
  // between the new ones.
  bar_->setExpProgress(part(won_->getOldCurrentExp(), won_->getOldThisLevelExp(), won_->getOldNextLevelExp()), false);
  if (!won_->getIsWin()) return;
  const float to = float(levels_) + part(won_->getCurrentExp(), won_->getThisLevelExp(), won_->getNextLevelExp());
  after(.5f, [this, to] { bar_->setExpProgress(std::max(0.f, to), true); });
  // Runs on its own timer, beside the bar's movement. With spoils to see it starts after 1.5
  // seconds, without them after 2.
  if (levels_ > 0) after(won_->getdropArr().empty() ? 2 : 1.5f, {this, &GAccountUI::showUpgrade});
}

// Stops the bar while the burst is shown and lets it go on after 1.2 seconds. The timer belongs to
// this screen and not to the bar, where the pause would hold it up as well.
void GAccountUI::isFull() {
  bar_->pauseAllSchedulerAndActions();
  auto burst = YParticleShow::create("A0065_01.plist", bar_->at(), 1);
  burst->setScaleX(2.3f);
  burst->setScaleY(2.45f);
  burst->startActionIn(box_);
  after(1.2f, [this] { bar_->resumeAllSchedulerAndActions(); });
}
// The text itself is the counter: each time the bar starts anew, the level shown grows by one, but
// not beyond the new level.
void GAccountUI::isEmpty() { level_->setText(fmt("%d", std::min(toInt(level_->text()) + 1, won_->getNewLevel()))); }
// Sets the level outright, so the end is right whatever number of steps was counted before.
void GAccountUI::isFinish() {
  level_->setText(fmt("%d", won_->getNewLevel()));
  showExit();
}

// Spoils

void GAccountUI::addSpoils() {
  constexpr int perRow = 5;
  static constexpr int order[] = {DropCard, DropFragment, DropEquip, DropProp, DropSmelt};
  // Sorts by place in order first. Among cards a higher last digit comes first, as its negative is
  // smaller: -4 stands before -2. Types that aren't listed get the place behind the last one, by
  // which they are removed below.
  const auto rank = [](auto& drop) {
    const size_t place = std::ranges::find(order, int(drop->getDropType())) - std::begin(order);
    return std::pair(place, drop->getDropType() == DropCard ? -(drop->getDropThingNumber() % 10) : 0);
  };
  put(content_, picture("spoils.png"), {.at = {box_->size().w / 2, 0}});
  // This is a copy, so sorting and erasing leave the drops in won_ as they are. The stable sort
  // keeps equal ones in the order in which they came.
  auto drops = won_->getdropArr();
  std::ranges::stable_sort(drops, {}, rank);
  std::erase_if(drops, [&](auto& drop) { return rank(drop).first == std::size(order); });

  const int count = int(drops.size());
  // Centres the first row. In a box 320 units wide, three icons have their middles at 105, 160 and
  // 215, and five reach from 50 to 270.
  const float first = (box_->size().w - D(55) * float(std::min(count, perRow)) + D(5)) / 2 + D(25);
  for (int i = 0; i < count; i++) {
    auto& drop = *drops[i];
    const int thing = drop.getDropThingNumber();
    Ref<Node> icon;
    if (drop.getDropType() == DropCard) {
      // An unknown card may give no head, so it is tested before it is dressed up. Cards whose
      // number ends in 4 also get rays.
      auto head = LHearCard::createHead(thing);
      if (head) head->setLevel(drop.getDropThingLevel(), true);
      if (head && thing % 10 == 4) head->makeGetMeRay();
      icon = head;
    } else if (drop.getDropType() == DropEquip) {
      auto item = LEquipShow::create(thing);
      if (item) item->makeGetMeRay();
      icon = item;
    } else if (drop.getDropType() == DropFragment) {
      icon = LHearCard::createHeadFragmentWithFragmentId(thing);
    } else {
      icon = TDropIcon::createWithInfo(&drop);
    }
    // A drop without an icon leaves its place empty, because the places follow i and not the
    // number of icons shown.
    if (!icon) continue;
    // A single row hangs at -118; with more than five drops the rows start at -80 and go down by
    // 80 each.
    const float y = count > perRow ? -D(80 + 80 * float(i / perRow)) : -D(118);
    auto* shown =
        put(content_, icon, {.at = {first + D(55) * float(i % perRow), y}, .anchor = {.5f, 0}, .scale = .95f});
    // Pairs the icon with its drop, so that ccTouchEnded can find what was touched.
    spoils_.emplace_back(shown, drops[i]);
    if (drop.getLuckyObject()) {
      lucky_ = true;
      put(shown, picture("luck_icon.png"), {.at = {D(1), shown->size().h + D(2)}, .anchor = {0, 1}, .z = 99});
    }
    const bool several = drop.getDropThingCount() > 1;
    if (several)
      put(content_, digits(fmt(":%d", drop.getDropThingCount()), "other/number_1.png", DS(11, 15)),
          {.at = shown->at() + DP(0, 1), .anchor = {.5f, 1}, .scale = .8f});
    // This second icon isn't shown; it is made just to ask for the name. The name moves from 2 to
    // 13 units below the icon when a count stands between them.
    if (auto known = TDropIcon::createWithInfo(drops[i]))
      put(content_, fitted(known->getIconName(), D(8), DS(53, 20), {.box = DS(53, 20)}),
          {.at = shown->at() - DP(0, several ? 13 : 2), .anchor = {.5f, 1}});
  }
}

void GAccountUI::addLuck() {
  if (won_->getLuckyValueAdded() == 0) return;
  auto* strip = put(box_, slice("recharge_pay_price_bar.png", DS(281, 25)), {.at = {box_->size().w / 2, D(140)}});
  // A lucky drop goes before a critical gain, and that before the plain one. The text for the
  // lucky drop takes no number.
  put(strip,
      fitted(lucky_                     ? words("A-060")
             : won_->getCritValue() > 0 ? words("A-061", won_->getLuckyValueAdded())
                                        : words("A-059", won_->getLuckyValueAdded()),
             D(11), DS(270, 20)),
      {.at = strip->middle(), .color = Color{255, 222, 0}});
  // Kept for showUpgrade, which removes the strip to make room.
  luck_ = strip;
}

// A new level, in place of the spoils

void GAccountUI::showUpgrade() {
  // The old content fades within 0.3 seconds and is cleared after 1.5, when the new lines are
  // built in the same node. The loop ends at the first index without a child.
  for (int i = 0; auto* spoil = content_->childAt(i); i++) spoil->run(fadeOut(.3f));
  after(1.5f, [this] {
    content_->clear();
    if (luck_) luck_->remove();
    const float w = box_->size().w;
    put(content_, picture("account_up_icon.png"), {.at = {w / 2 + D(15), -D(15)}});
    auto* title = put(content_, picture("account_upgrade_ttf.png"), {.at = {w / 2, -D(15)}});
    YParticleShow::create("A0064_02.plist", title->at(), 1, 1)->startActionIn(content_);
    auto light = YParticleShow::create("A0064_01.plist", title->at(), 1, 1);
    light->setScale(1.22f);
    light->startActionIn(content_);

    float y = -D(50);
    // Takes the value after the gain and works out the one before: 120 with a gain of 20 is shown
    // as 100, an arrow and 120. The parts appear one after the other: the icon at once, then the
    // gain, the old value, the arrow and the new value from 0.7 to 2.2 seconds.
    const auto add = [&](const char* icon, int now, int gain) {
      auto* strip =
          put(content_, slice("recharge_pay_price_bar.png", DS(245, 23.5f)), {.at = {w / 2, y}, .opacity = 0});
      const float middle = strip->size().h / 2, right = strip->size().w;
      const auto appear = [&](Ref<Node> node, float x, Vec anchor, float wait, float seconds, Color color = white) {
        put(strip, node, {.at = {x, middle}, .anchor = anchor, .opacity = 0, .color = color})
            ->run(seq(delay(wait), fadeIn(seconds)));
      };
      const auto number = [](const char* format, int value) {
        return text(fmt(format, value), D(12), {.font = "Arial"});
      };
      strip->run(fadeIn(.5f));
      appear(picture(icon), D(35), {.5f, .5f}, 0, .5f);
      appear(number("+%d", gain), D(75), {1, .5f}, .7f, .3f, growth);
      appear(number("%d", now - gain), right - D(90), {1, .5f}, 1.2f, .3f);
      appear(picture("account_arrow.png"), right - D(70), {.5f, .5f}, 1.7f, .3f);
      appear(number("%d", now), right - D(30), {1, .5f}, 2.2f, .3f, growth);
      // Moves the next line down, so the order of the calls is the order on the screen.
      y -= D(30);
    };
    add("GAccount_vigor.png", KVigorSystem::shareKVigorSystem()->getVigor(), won_->getRestoreVigour());
    add("GAccount_leadership.png", won_->getOldLeadership() + won_->getAddLeadership(), won_->getAddLeadership());
    // There is one line for both limits: the one for heroes is taken if it has grown, and the one
    // for equipment only otherwise.
    if (const int gain = won_->getaddHeroCountLimit(); gain > 0)
      add("GAccount_tavern.png", KCardSystem::shareKCardSystem()->getCardPackLimit(), gain);
    else if (const int gain = won_->getaddEquipCountLimit(); gain > 0)
      add("GAccount_tools.png", KEquipSystem::shareKEquipSystem()->getEquipPackLimit(), gain);
  });
}

// The way out

void GAccountUI::showExit() {
  const int level = won_->getNewLevel();
  auto* user = KUserInformationModel::shareKUserInformationModel();
  // Without the setting the level compared is -1, which a level just reached doesn't equal, so
  // nothing opens.
  if (levels_ > 0 && level == config::num("VIP_Show_Level", {}, -1) && user->getRechargeLevel() == 1)
    overlayScreen(tryScreen("WRechargeAlertView", 1));
  const auto worthTelling = config::list("Config_of_LevelShare");
  // Sharing a new level is offered only for the levels listed in the configuration and with
  // Facebook installed.
  if (levels_ > 0 && std::ranges::any_of(worthTelling, [=](auto& each) { return toInt(each) == level; }) &&
      VJPlatformService::sharedVJPlatformService()->isPlatformInstalled(FacebookPlatform))
    LShareAccountUi::showUpGrade(level);
  // Looks every half second whether another layer still covers the result, such as one of the
  // screens opened above. Once it is free, the timer stops itself, so the hint is added once,
  // leaving is allowed and the count of open alerts is given back.
  every("exit", .5f, [this](float) {
    if (LTabBarController::shareLTabBarController()->getShowLayer(1)) return; // something lies above
    stopTimer("exit");
    mayLeave_ = true;
    put(box_, fitted(words("B-371"), D(12), DS(280, 16)), {.at = {box_->size().w / 2, D(44)}, .opacity = 0})
        ->run(forever(seq(fadeTo(.8f, 180), fadeTo(.8f, 0))));
    // The exchange clears the mark, so the destructor won't lower the count a second time.
    if (std::exchange(alerts_, false)) GAlertView::countOpen(-1);
  });
}

void GAccountUI::ccTouchEnded(const Touch& touch) {
  // A touch on a spoil shows its details and doesn't close the result; any other tries to leave.
  // The icon is tested before its box is asked for.
  for (auto& [icon, spoil] : spoils_)
    if (icon && icon->worldBox().has(touch.at)) return spoil->addAwardDetail(); // what it is
  tryToLeave();
}

static bool isFriend(const LEmployHeroInfoModel& hired) {
  // The friends carry their number as text, so the owner's is turned into text before they are
  // compared.
  const std::string owner = std::to_string(hired.getUID());
  return hired.getIsFriend() ||
         std::ranges::any_of(KFriendConnectionServer::shareKFriendConnectionServer()->getFriendList(),
                             [&](auto& each) { return each->getUserId() == owner; });
}

void GAccountUI::leave() {
  // Closing may destroy this object, so the outcome is copied first and no member is used
  // afterwards.
  const auto won = won_;
  closeScreen(this);
  auto* main = LTabBarController::shareLTabBarController();
  if (!main) return;
  // A state of -1 marks a battle on a stage. Other states lead back to the map of the adventure,
  // if that screen is available, and mark its tab.
  if (won->getAdventureState() != -1) {
    if (auto map = tryScreen("PFairylandExploreMainView")) main->setLayerNoVisible(map);
    main->getTabBar()->setExperienceSelected();
    return;
  }
  // The owner of a hired hero may become a friend; his screen leads back to the stages.
  if (auto* hired = as<LEmployHeroInfoModel>(won->getEmployHeroInfoModel()); hired && !isFriend(*hired))
    if (auto owner = tryScreen("GFriendCardDetail", won->getEmployHeroInfoModel())) return overlayScreen(owner);
  openScreen(screen("LTollGateLayer", "last stage"));
  main->getTabBar()->setBattleSelected();
}
