/*
 * Cuts the chapter lists of the player's progress down to what he may see. openChapters first
 * pulls the elite progress back if it has run ahead of the normal one, then works out the last
 * visible elite chapter. lastShown may move the end of each list one stage on, and upTo copies the
 * chapters within those bounds.
 */
#include "stages/chapters.h"

// Chapters up to a limit, with their stages up to another one.
static std::vector<StageChapter> upTo(const std::vector<StageChapter>& all, int last, int limit) {
  std::vector<StageChapter> shown;
  for (auto chapter : all) {
    const int head = chapter.head->getStageSerialNum();
    if (head > limit || (head == limit && stageKind(head) == StageKind::Normal)) continue;
    // An elite chapter right at the limit is shown closed, so it keeps no stages. The loop works
    // on copies, and the lists in the progress stay whole.
    if (head == limit) chapter.stages.clear();
    std::erase_if(chapter.stages, [last](auto& stage) { return stage->getStageSerialNum() > last; });
    shown.push_back(std::move(chapter));
  }
  return shown;
}

// The stage behind the last open one when only the player's level keeps it closed, else that one.
static int lastShown(const StageProgress& progress, int last) {
  // Without stars on the last stage nothing can match, and that stage itself remains the end.
  for (auto& chapter : progress.getChapters(stageKind(last)))
    for (auto& stage : chapter.stages)
      if (progress.getStars(last) && stage->getLockStageQualification() == last) return stage->getStageSerialNum();
  return last;
}

OpenChapters openChapters(StageProgress& progress) {
  constexpr int eliteFromNormal = 100000;
  const int normal = progress.getCurrPlainProgressID();
  int elite = progress.getCurrPickProgressID();
  if (stageChapter(elite) > stageChapter(normal)) progress.setCurrPickProgressID(elite = normal + eliteFromNormal);
  // Elite 110203 gives 110300, the head of the next chapter; a serial that is itself a head is
  // taken as it is.
  int limit = stageNumber(elite) == 0 ? elite : (elite / 100 + 1) * 100;
  // The elite chapters may not pass the normal ones: with normal 10305 the limit is 110300.
  if (stageChapter(elite) >= stageChapter(normal)) limit = normal / 100 * 100 + eliteFromNormal;
  const int next = lastShown(progress, normal);
  return {upTo(progress.getChapters(StageKind::Normal), next, next),
          upTo(progress.getChapters(StageKind::Challenge), lastShown(progress, elite), limit), limit};
}
