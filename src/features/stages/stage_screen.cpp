/*
 * Runs the campaign in a single list that shows either the chapters of the kind in kind_ or, when
 * chapter_ points at one, its stages. The list asks rows and row, which look at both fields anew,
 * so a change to either must be followed by readData. A tap on a chapter goes through tapped to
 * showStages; a tap on a stage ends in battleToTheStage, for activities by way of enterActivity.
 * Notifications lead to readChapters. Scroll places and the current stage are kept in
 * StageProgress, where a later screen finds them.
 */
#include "stages/stage_screen.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/prefs.h"
#include "heroes/hire.h"
#include "navigation/controller.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/levels.h"
#include "player/user.h"
#include "player/vigor.h"
#include "stages/boss_info.h"
#include "stages/purchases.h"
#include "stages/stage_row.h"
#include "stages/star_rewards.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/back_button.h"
#include "ui/badge.h"
#include "ui/guide_hooks.h"
#include "ui/labels.h"
#include "ui/price.h"
#include "ui/table_view.h"
#include "ui/toggles.h"

#include <algorithm>

using namespace eng;

// The follow-ups run a tenth of a second later, when the screen has already been handed back to
// whoever asked for it.
static const screens::Row screenRow("LTollGateLayer", [](const Value& about) {
  auto screen = make<LTollGateLayer>();
  if (about.string() == "last stage") screen->after(.1f, {screen.get(), &LTollGateLayer::joinLastToll});
  if (about.string() == "lucky stage") screen->after(.1f, {screen.get(), &LTollGateLayer::showLuckyStageGuid});
  return screen;
});

LTollGateLayer::LTollGateLayer() : FramedScreen("title_toll_gate.png") {
  auto* tabs = addTabs({"s2_normal", "s2_pick", "s2_activity"});
  // Tags are taken to count from 0 and kinds from 1, so the second tab gives kind 2. joinLastToll
  // takes the one off again.
  tabs->setTarget([this](LButton* tab) { showTab(StageKind(tab->tag() + 1)); });
  tabs_ = tabs;
  for (int i = 0; i < 3; i++)
    news_[i] =
        put(tabs, TNumberIcon::create(-1),
            {.at = {tabs->size().w * (float(i) + .5f) / 3 + D(32), D(15)}, .z = 2, .scale = .6f, .hidden = true});
  list_ = addList(24, 242);
  list_->parent()->cascade(true, false);
  list_->setRows({this, &LTollGateLayer::rows}, {this, &LTollGateLayer::row});
  list_->setTapSound(true);
  list_->setTapped({this, [this](LTableViewCell*, int row) { tapped(row); }});
  list_->setTableViewDelegate(this);
  // Uses list_ and news_, so both must exist by now. It shows what StageProgress already holds,
  // without waiting for the requests below.
  readChapters();

  auto* progress = StageProgress::shareStageProgress();
  progress->registerNotificationList(this);
  progress->askTollProtocol(); // a level that he has reached elsewhere may have opened a stage
  auto* heroes = HeroesForHire::shareHeroesForHire();
  if (heroes->getOffers().empty()) heroes->askEmployHero();
  auto* tasks = YTaskSystem::shareYTaskSystem();
  tasks->registerNotificationList(this);
  tasks->requestList();
  KPlayerGuideSystem::shareKPlayerGuideSystem()->judgeIsInsertNeedGuide();
}

void LTollGateLayer::reloadData(bool toTop) { list_->readData(toTop); }

// The lists

const std::vector<StageChapter>& LTollGateLayer::chapters() const {
  // Hands out the member itself, so references and pointers into it end when readChapters fills
  // the lists again.
  return kind_ == StageKind::Normal ? open_.normal : kind_ == StageKind::Challenge ? open_.elite : flexible_;
}
const StageChapter* LTollGateLayer::chapter() const {
  // An index outside the list counts as no chapter, and rows and row then fall back to the
  // chapters.
  return chapter_ >= 0 && size_t(chapter_) < chapters().size() ? &chapters()[chapter_] : nullptr;
}

void LTollGateLayer::readChapters() {
  const auto serialOf = [](auto& chapter) { return chapter.head->getStageSerialNum(); };
  // Taken before the lists are refilled, because the same chapter may come back at another index.
  // 0 stands for the list of chapters being shown.
  const int listed = chapter() ? serialOf(*chapter()) : 0;
  auto* progress = StageProgress::shareStageProgress();
  open_ = openChapters(*progress);
  flexible_.clear();
  // The outer loop gives the order, so activities stand as the server data lists them, and
  // chapters that are not told of are left out.
  for (auto& told : progress->getFlexibleTollArray())
    for (auto& chapter : progress->getChapters(StageKind::Flexible))
      if (chapter.head->getStageSerialNum() == told.chapter) flexible_.push_back(chapter);
  const auto now = std::ranges::find(chapters(), listed, serialOf);
  // showStages refreshes the list and the news itself, so nothing below is needed in this case.
  if (listed && now == chapters().end()) return showStages(-1); // others have taken its place
  chapter_ = listed ? int(now - chapters().begin()) : -1;
  list_->readData(false);
  showNews();
}

int LTollGateLayer::rows() const { return int(chapter() ? chapter()->stages.size() : chapters().size()); }
Ref<LTableViewCell> LTollGateLayer::row(int index) const {
  return chapter() ? stageRow(*chapter(), *chapter()->stages[index]) : chapterRow(chapters()[index]);
}

// With the level that its first stage wants, if the player has not reached it.
static void closeRow(LTollGateCell& row, const KStageInfo* first) {
  row.setTollState(TollClosed);
  // A missing stage asks for level 0, so the row is closed without naming a level.
  const int level = first ? first->getLockLevelQualification() : 0;
  if (KExpLevelSystem::shareKExpLevelSystem()->getLevel() < level) row.setLevelNeeded(level);
}

Ref<LTollGateCell> LTollGateLayer::chapterRow(const StageChapter& chapter) const {
  auto* progress = StageProgress::shareStageProgress();
  const int head = chapter.head->getStageSerialNum();
  auto row = make<LTollGateCell>(kind_, chapter.head->getStageName());
  // An activity gets its state and its remaining time from one call, with time that has run out
  // shown as 0, and skips numbers, stars and progress.
  if (kind_ == StageKind::Flexible) {
    for (auto& told : progress->getFlexibleTollArray())
      if (told.chapter == head)
        row->setTimeBackLabel(int(std::max<int64_t>(0, told.changes - KUserInformationModel::deviceTime())), told.open);
    return row;
  }
  row->setTollNumber(fmt("%d", stageChapter(head)));
  int stars = 0;
  // Stages are numbered straight after their head: a head of 300 with 7 stages adds up the stars
  // of 301 to 307, out of 21. More than 99 would run into the numbers of the next chapter.
  const int stages = std::min(chapter.head->getSubStageNum(), 99); // what numbers of stages have room for
  for (int stage = 1; stage <= stages; stage++) stars += progress->getStars(head + stage);
  // A reward to collect wins over everything else. Otherwise one task with a value of 0 or more
  // keeps the button at Shown. With no tasks at all neither test holds, and the row says Received.
  const auto tasks = YTaskSystem::shareYTaskSystem()->starTasks(head / 100);
  const bool ready = YTaskSystem::getRewardCount(tasks) > 0;
  const bool more = std::ranges::any_of(tasks, [](auto& task) { return task->getTaskCurrentValue() >= 0; });
  row->setTollMaxStarNumber(stars, 3 * stages,
                            ready  ? LTollGateCell::Ready
                            : more ? LTollGateCell::Shown
                                   : LTollGateCell::Received);
  const int last = progress->furthest(kind_);
  // With the furthest stage at 305, a head of 400 is closed and one of 300 is not. The level comes
  // from stage head + 1, the first of the chapter. An open chapter is done once the player is in a
  // later one or has stars for its final stage.
  if (head > last || head == open_.eliteLimit) closeRow(*row, progress->getStage(head + 1));
  else
    row->setTollState(stageChapter(head) < stageChapter(last) || progress->getStars(head + stages) ? TollDone
                                                                                                   : TollAhead);
  return row;
}

Ref<LTollGateCell> LTollGateLayer::stageRow(const StageChapter& chapter, KStageInfo& stage) const {
  auto* progress = StageProgress::shareStageProgress();
  auto* purchases = ZTollGateSystem::getInstance();
  const int serial = stage.getStageSerialNum();
  auto row = make<LTollGateCell>(kind_, stage.getStageName());
  row->setUseUpVigLabel(stage.getVigorCost());
  const int last = progress->furthest(kind_);
  // Progress does not close activities. For the other kinds the furthest stage itself is open, and
  // it counts as ahead until it has stars.
  const bool closed = kind_ != StageKind::Flexible && serial > last;
  if (kind_ == StageKind::Flexible) {
    row->setTollState(TollOpen);
  } else {
    if (stage.getStageBossType()) row->setStageBossType();
    if (!closed) row->setTollState(serial < last || progress->getStars(serial) ? TollDone : TollAhead);
    row->setTollNumber(fmt("%d-%d", stageChapter(chapter.head->getStageSerialNum()), stageNumber(serial)));
    if (const int stars = progress->getStars(serial)) row->setRelustLevel(stars);
  }
  if (kind_ != StageKind::Normal) {
    const int left = purchases->todayDemainderTimes(serial);
    row->setCountBackLabel(left, purchases->needCashForBuy(serial, 1));
    // Has to come after setTollState, which switches touch on for an open row.
    if (kind_ == StageKind::Flexible && left == 0) row->setTouchEnabled(false);
  }
  if (closed) closeRow(*row, &stage); // which darkens what is there
  return row;
}

// Tabs and levels

void LTollGateLayer::showTab(StageKind kind) {
  // Set first, since showStages picks its list by this kind.
  kind_ = kind;
  if (kind == StageKind::Challenge) {
    seeElite();
    guideDid({1061});
  }
  showStages(-1);
}

// Takes -1 for the list of chapters. It builds the heading afresh each time and puts it where the
// tabs are, which hide meanwhile. The list always starts at its top, so callers that want an old
// place set it afterwards.
void LTollGateLayer::showStages(int index) {
  chapter_ = index;
  if (heading_) heading_->remove();
  const auto* shown = chapter();
  tabs_->setVisible(!shown);
  if (shown) {
    auto* heading = put(this, slice("bg_title_second.png", DS(280, 23)), {.at = tabs_->at(), .z = 5});
    heading->cascade(true, false);
    const std::string number = shown->head->getStageNum() == "0" ? "" : shown->head->getStageNum();
    put(heading, fitted(shown->head->getStageName() + number, D(14), DS(260, 20)),
        {.at = heading->middle(), .color = Color{200, 170, 150}});
    // The button is a child of the heading but belongs near the corner of the screen, so the
    // heading's own offset is taken off: 320 + 3 - 20 = 303 for a heading that begins at 20.
    addBackButton(heading, {size().w + D(3) - heading->box().x, size().h + D(5) - heading->box().y},
                  {this, &LTollGateLayer::goBack});
    heading_ = heading;
  }
  showNews();
  list_->readData(true);
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  constexpr int firstChallenge = 21;
  // guideOnce stands last so that it is only asked when the chapter, the kind and the condition
  // fit. The condition is cleared only if it agrees.
  if (shown && kind_ == StageKind::Normal && guide->getInsertCondition() == firstChallenge &&
      guideOnce(firstChallenge, 1060))
    guide->setInsertCondition(0);
}

void LTollGateLayer::goBack() {
  showStages(-1);
  guideDid({1060});
  auto* progress = StageProgress::shareStageProgress();
  // Must follow showStages, which has sent the list to its top. The page comes before the exact
  // place, and a stored 0 means that the top is right already.
  if (progress->chaptersPage) list_->setPage(progress->chaptersPage);
  if (progress->chaptersY != 0) list_->setNodePosY(progress->chaptersY);
  slide(false);
}

// The screen lies below all others, so its place is known while it still slides.
void LTollGateLayer::slide(bool fromRight) {
  // Ends a slide that is still running, so that two of them don't pull at the place at once. The
  // new one starts half a width to the side and comes to rest at 0.
  stopActions();
  setAt({(fromRight ? .5f : -.5f) * size().w, 0});
  run(backOut(moveTo(.5f, {})));
  for (int i = 0; auto* part = childAt(i); i++) part->run(fadeIn(.6f));
}

void LTollGateLayer::joinLastToll() {
  auto* progress = StageProgress::shareStageProgress();
  const int stage = progress->getCurrTollID();
  // Any kind other than the first two is treated as an activity. For those the index below stays
  // at -1, so their chapters are listed and not their stages.
  kind_ = stageKind(stage) == StageKind::Normal || stageKind(stage) == StageKind::Challenge ? stageKind(stage)
                                                                                            : StageKind::Flexible;
  as<WMenuToggle>(tabs_)->setSelectedMenuItem(int(kind_) - 1);
  int index = -1;
  for (size_t i = 0; kind_ != StageKind::Flexible && i < chapters().size(); i++)
    if (stageChapter(chapters()[i].head->getStageSerialNum()) == stageChapter(stage)) index = int(i);
  // Behind the end of a chapter the player sees what the next one waits for.
  const int last = progress->furthest(kind_);
  // Holds only if the stage is the furthest one, has stars and stands first among those of its
  // chapter. A chapter at index 0 is left out, so its stages are shown even then.
  if (index > 0 && stage == last && progress->getStars(stage) &&
      chapters()[size_t(index)].stages[0]->getStageSerialNum() == stage)
    index = -1;
  showStages(index);
  if (index >= 0 && progress->stagesY != 0) list_->setNodePosY(progress->stagesY);
  const int step = guideHooks.getGuideSerialNum(); // below 0 it was the way into a battle
  if (step == -20 || step == -21 || step == -27) KPlayerGuideSystem::shareKPlayerGuideSystem()->setGuideState(50);
}

void LTollGateLayer::tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned row) {
  // While a guide step above 0 is running the button does nothing. The row indexes chapters
  // directly, which holds because only chapter rows carry this button.
  if (guideHooks.getGuideSerialNum() <= 0)
    pushScreen(make<WTollGateRewardLayer>(chapters()[row].head->getStageSerialNum()));
}

// Into a stage

void LTollGateLayer::tapped(int index) {
  auto* progress = StageProgress::shareStageProgress();
  // The first row is stored as 0, which goBack and joinLastToll read as the top of the list.
  const float y = index == 0 ? 0 : list_->getNode()->at().y;
  if (!chapter()) {
    // Both are noted before showStages, which would reset them.
    progress->chaptersY = y;
    progress->chaptersPage = list_->getPage() - 1;
    showStages(index);
    slide(true);
    return guideDid({7});
  }
  progress->stagesY = y;
  // Holds the stage by itself, so it stays alive even if the chapters are read again meanwhile.
  const Ref stage = chapter()->stages[index];
  if (kind_ == StageKind::Flexible) return enterActivity(*stage);
  ZTollGateSystem::getInstance()->setIsCostCash(false);
  battleToTheStage(*stage);
}

void LTollGateLayer::enterActivity(KStageInfo& stage) {
  auto* purchases = ZTollGateSystem::getInstance();
  const int serial = stage.getStageSerialNum();
  purchases->setIsCostCash(false);
  // Vigour is checked before tries, so nobody is asked to pay for a stage that he could not enter
  // anyway.
  if (stage.getVigorCost() > KVigorSystem::shareKVigorSystem()->getVigor()) return overlayScreen(screen("LBuyVig"));
  const auto& left = StageProgress::shareStageProgress()->getTollResCount();
  const auto found = left.find(serial);
  // A stage without an entry counts as one with tries left; only an entry of exactly 0 leads to
  // buying.
  if (found == left.end() || found->second != 0) return battleToTheStage(stage);
  const int price = purchases->needCashForBuy(serial, 1);
  if (!diamondsSuffice(price, "Stage_Prepaid_Shortage")) return;
  if (!purchases->didMaxBuyTimes(serial)) return void(alert("L-139"));
  // The question may stay open for long, so it keeps its own reference to the stage. The cash flag
  // is raised only in the answer; until then it stays as cleared above.
  ask(words("L-140", price), {this, [this, stage = Ref(&stage)] {
                                ZTollGateSystem::getInstance()->setIsCostCash(true);
                                battleToTheStage(*stage);
                              }});
}

void LTollGateLayer::battleToTheStage(KStageInfo& stage) {
  auto* progress = StageProgress::shareStageProgress();
  // joinLastToll reads this number to find its way back after the battle.
  progress->setCurrTollID(stage.getStageSerialNum());
  progress->setUnchainNewToll(-1);
  // Goes by the kind of the open tab and not by the stage: activities skip the boss page and go
  // straight to the team.
  if (kind_ == StageKind::Flexible) return chooseTeam(stage);
  pushScreen(make<LBossInfoLayer>(&stage));
  guideDid({8, 30});
}

void LTollGateLayer::showLuckyStageGuid() {
  auto* progress = StageProgress::shareStageProgress();
  // Without such a stage nothing happens and the list stays.
  if (auto* stage = progress->getStage(progress->getCurrPlainProgressID())) battleToTheStage(*stage);
}

// News on the tabs

void LTollGateLayer::showNews() {
  auto* tasks = YTaskSystem::shareYTaskSystem();
  const int ready[] = {YTaskSystem::getRewardCount(tasks->starTasks(1)),
                       YTaskSystem::getRewardCount(tasks->starTasks(2)), 0};
  const bool fresh[] = {false, hasNewElite(), StageProgress::shareStageProgress()->getActiveOpenNumber() > 0};
  for (int i = 0; i < 3; i++) {
    // Rewards that wait show their number. News alone shows the badge with -1, the value it was
    // created with, and with neither it is hidden.
    news_[i]->setVisible(ready[i] > 0 || fresh[i]);
    news_[i]->setNumber(ready[i] > 0 ? ready[i] : -1);
  }
}

// The player has not opened the elite stages since the last chapter came.
static std::string eliteKey() {
  // User and server are both part of the key, so players who share a device don't share the entry.
  return fmt("pickOpen_%s_%d", KUserInformationModel::shareKUserInformationModel()->getMyUserId(),
             YNetManager::shareYNetManager()->getServerData()->getServerId());
}
bool LTollGateLayer::hasNewElite() const {
  const int elite = StageProgress::shareStageProgress()->getCurrPickProgressID();
  return elite != open_.eliteLimit && elite / 100 > prefs::number(eliteKey());
}
void LTollGateLayer::seeElite() const {
  if (hasNewElite()) prefs::set(eliteKey(), StageProgress::shareStageProgress()->getCurrPickProgressID());
}
