/*
 * Keeps the player's campaign progress: furthest stages, attempts, stars, hoped-for rewards and
 * the chapters open at times. On creation it sorts the stage table into chapters and registers its
 * callbacks with the network manager. The load hook then sends the requests, and each answer fills
 * its own part of the state independently, so a reader may meet some parts still empty. Battle
 * results change the same maps directly, mostly for the stage set as CurrTollID, which has to be
 * set first. Listeners are told only about flexible stages and luck.
 */
#include "heroes/stage_progress.h"

#include "navigation/guide.h"
#include "network/manager.h"
#include "platform/push.h"
#include "player/user.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::HeroHub, StageProgress::cleanStageProgress);
static const systems::Hook load(systems::Load::Stages, [] { StageProgress::shareStageProgress()->askTollProtocol(); });

bool StageProgress::init() {
  stages_ = eng::make<KStageInfoList>();
  bosses_ = eng::make<LBossInfoList>();
  for (auto& stage : stages_->rows()) {
    const int serial = stage->getStageSerialNum();
    auto& chapters = chapters_[stageKind(serial)];
    auto chapter = std::ranges::find(chapters, stageChapter(serial),
                                     [](auto& known) { return stageChapter(known.head->getStageSerialNum()); });
    // The first row met of a chapter becomes its head, so 100300 must precede 100301 in the table.
    // Later rows go in front: 100301 and then 100302 end up as 100302, 100301.
    if (chapter == chapters.end()) chapters.push_back({stage, {}});
    else chapter->stages.insert(chapter->stages.begin(), stage);
  }
  // Heads are compared in descending order, so 100300 comes before 100200 and the latest chapter
  // leads.
  for (auto& [kind, chapters] : chapters_)
    std::ranges::sort(chapters, std::greater(), [](auto& chapter) { return chapter.head->getStageSerialNum(); });

  // Six of these commands are requested together on loading; 234 is sent only when the player
  // picks a reward.
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this, {{19, &StageProgress::protocolCallback19},
                                                                           {20, &StageProgress::protocolCallback20},
                                                                           {21, &StageProgress::protocolCallback21},
                                                                           {27, &StageProgress::protocolCallback27},
                                                                           {54, &StageProgress::protocolCallback54},
                                                                           {233, &StageProgress::protocolCallback233},
                                                                           {234, &StageProgress::protocolCallback234}});
  return true;
}

void StageProgress::askTollProtocol() {
  for (int command : {19, 20, 21, 27, 54, 233}) YNetManager::shareYNetManager()->sendDataToGameConnectServer(command);
}
void StageProgress::askTollCount() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(27); }
void StageProgress::sendSelectLuckyObject(int stage, int type, int serial) {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(234, {stage, type, serial});
}

const std::vector<StageChapter>& StageProgress::getChapters(StageKind kind) const {
  // A kind without stages has no entry, and the returned reference needs something lasting to
  // refer to.
  static const std::vector<StageChapter> none;
  auto found = chapters_.find(kind);
  return found == chapters_.end() ? none : found->second;
}

// The serial of a chapter stands for its first stage.
static int firstOf(int serial) { return stageNumber(serial) == 0 ? serial + 1 : serial; }

// Overwrites the progress without comparing, so a lower serial would move it back. For a normal
// chapter serial such as 100300, the number noted is 0 while the progress becomes 100301. A
// flexible stage changes only the noted number.
void StageProgress::setUnchainToll(int stage) {
  setUnchainNewToll(stageNumber(stage));
  auto* push = MorvelPushManager::shareMorvelPushManager();
  if (stageKind(stage) == StageKind::Normal) {
    setCurrPlainProgressID(firstOf(stage));
    push->setTag("normal_stage", getCurrPlainProgressID());
  } else if (stageKind(stage) == StageKind::Challenge) {
    setCurrPickProgressID(firstOf(stage));
    push->setTag("challenge_stage", getCurrPickProgressID());
  }
  constexpr int firstChallenge = 200101, itsGuide = 21;
  if (stage == firstChallenge) KPlayerGuideSystem::shareKPlayerGuideSystem()->setInsertCondition(itsGuide);
}

void StageProgress::setTollCount(int attempts) {
  // Attempts at normal stages are not recorded; the call does nothing when the screens are at one.
  if (stageKind(getCurrTollID()) != StageKind::Normal) attempts_[getCurrTollID()] = attempts;
}

int StageProgress::getStars(int stage) const {
  auto found = stars_.find(stage);
  return found == stars_.end() ? 0 : found->second;
}
void StageProgress::setTollResStarLevel(int stars) {
  // A stage without stars gets an entry of 0 here, so its first result counts. Winning 2 stars
  // after 3 leaves 3.
  auto& best = stars_[getCurrTollID()];
  best = std::max(best, stars);
}

WTollGateLuckInfo StageProgress::getLuck(int stage) const {
  auto found = luck_.find(stage);
  return found == luck_.end() ? WTollGateLuckInfo() : found->second;
}

// Combines the answers to 21 and 27. An open chapter 300100 offers 300101 to 300103; a stage
// without an entry counts as playable, so with only 300102 at 0 the result is 2.
int StageProgress::getActiveOpenNumber() const {
  int count = 0;
  for (auto& [chapter, open, changes] : flexible_)
    for (int stage = chapter + 1; open && stage <= chapter + 3; stage++) {
      auto left = attempts_.find(stage);
      count += left == attempts_.end() || left->second > 0;
    }
  return count;
}

void StageProgress::protocolCallback19(bool failed, const Fields& answer) {
  if (answer.result(failed, 1) != 0) return;
  // Zero means that no progress is stored, and the player starts at 100101. A chapter serial such
  // as 100300 becomes 100301.
  setCurrPlainProgressID(answer.num(1) == 0 ? 100101 : firstOf(answer.num(1)));
  MorvelPushManager::shareMorvelPushManager()->setTag("normal_stage", getCurrPlainProgressID());
}

void StageProgress::protocolCallback20(bool failed, const Fields& answer) {
  if (answer.result(failed, 1) != 0) return;
  // Zero becomes 200001, which lies below the first challenge stage, 200101.
  setCurrPickProgressID(answer.num(1) == 0 ? 200001 : answer.num(1));
  MorvelPushManager::shareMorvelPushManager()->setTag("challenge_stage", getCurrPickProgressID());
}

void StageProgress::protocolCallback21(bool failed, const Fields& answer) {
  if (answer.result(failed) != 0) return;
  flexible_.clear();
  for (auto& fields : answer.groups(1, 3))
    flexible_.push_back({fields.num(0), fields.num(1) == 1, KUserInformationModel::deviceTime() + fields.num(2)});
  listeners_.tell(&StageProgressListener::flexibleStagesNotification);
}

void StageProgress::protocolCallback27(bool failed, const Fields& answer) {
  if (answer.result(failed, 1) != 0) return;
  setPickCountAdd(answer.num(1));
  // Cleared first, so that a stage absent from the new answer has no entry instead of an outdated
  // count. Field 1 is the added count, hence the pairs start at 2.
  attempts_.clear();
  for (auto& fields : answer.groups(2, 2)) attempts_[fields.num(0)] = fields.num(1);
}

void StageProgress::protocolCallback54(bool failed, const Fields& answer) {
  if (answer.result(failed) != 0) return;
  // Unlike the attempts, stars are not cleared. A stage in the answer takes the server's value
  // even if it is lower, and others keep theirs.
  for (auto& fields : answer.groups(1, 2)) stars_[fields.num(0)] = fields.num(1);
}

void StageProgress::protocolCallback233(bool failed, const Fields& answer) {
  if (answer.result(failed) != 0) return;
  // The answer replaces the whole map, and listeners hear of it only when it is complete.
  luck_.clear();
  for (auto& fields : answer.groups(1, 4)) luck_[fields.num(0)] = {fields.num(1), fields.num(2), fields.num(3)};
  listeners_.tell(&StageProgressListener::stageLuckNotification);
}

void StageProgress::protocolCallback234(bool failed, const Fields& answer) {
  if (answer.result(failed, 3) != 0) return;
  // Only type and serial change. The value stays as it was, or is 0 for a stage that had no entry.
  auto& luck = luck_[answer.num(1)];
  luck.type = answer.num(2);
  luck.serial = answer.num(3);
  listeners_.tell(&StageProgressListener::stageLuckNotification);
}
