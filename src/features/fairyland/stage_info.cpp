/*
 * Shows who waits at a stage and what can be won there, and leads on to the choice of the team.
 * The boss comes from the progress data by the stage's serial; the prize depends only on the kind
 * of gate. Captions run down the left side, each with its content beside it.
 */
#include "fairyland/stage_info.h"

#include "data/monsters.h"
#include "data/texts.h"
#include "heroes/stage_progress.h"
#include "navigation/screens.h"
#include "stages/boss_pages.h"
#include "support/layout.h"
#include "team/pre_battle.h"
#include "team/special_starts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/mark_row.h"
#include "ui/reward_icon.h"

using namespace eng;

// A bag of its own lies behind each kind of gate.
static Ref<TDropIcon> prizeOf(TOLLGATETYPE kind) {
  // The bags' serials follow the enum: NormalGate gives 30000076, EliteGate 30000077 and BossGate
  // 30000078. The enum's order therefore matters here.
  constexpr int firstBag = 30000076;
  return TDropIcon::createWithInfo(kind == StageAdventure
                                       ? make<YDropNode>(DropBossRank, 0, 0, 1)
                                       : make<YDropNode>(DropProp, firstBag + kind - NormalGate, 1, 1));
}

PStageInfoView::PStageInfoView(int serial, TOLLGATETYPE kind) : FramedScreen("fairyland_stage_info_btn.png") {
  const auto* progress = StageProgress::shareStageProgress();
  Ref<KStageInfo> stage = progress->getStage(serial);
  const auto* row = progress->getBossInfo(serial);
  // Without a row for this serial the pages are built with a null boss.
  const auto* boss =
      row ? KMonsterSystem::shareKMonsterSystem()->getMonsterInfoFromListByMonsterSerialNum(row->getBossID()) : nullptr;
  auto* prizes = put(body, make<BossPages>(boss), {.at = DP(160, 175)})->prizes();
  put<Node>(prizes, prizeOf(kind), {.at = prizes->middle(), .scale = kind == StageAdventure ? 1.5f : 1});
  if (kind != StageAdventure)
    put(prizes, fitted(words("B-279"), D(12), DS(240, 15)), {.at = {prizes->size().w / 2, prizes->size().h - D(20)}});
  // Everything below reads the stage. If there is none, the screen keeps boss and prize but has no
  // way into battle.
  if (!stage) return;

  // Gives back the point 7 units right of the caption's edge, at its middle height, so that the
  // content clears the picture whatever its width.
  const auto addCaption = [this](const char* caption, float y) {
    auto* shown = put(body, picture(caption), {.at = DP(67, y)});
    return shown->at() + Vec{shown->size().w / 2 + D(7), 0};
  };
  auto* bar = put(body, slice("bg_title_second.png", DS(200, 25)),
                  {.at = addCaption("fairyland_stage_intro_btn.png", 290), .anchor = {0, .5f}});
  put(bar, fitted(stage->getStageName(), D(12), DS(190, 20)), {.at = bar->middle()});
  put(body, markRow("bossInfo_level.png", stage->getBossLv(), D(24)),
      {.at = addCaption("fairyland_stage_difficulty_btn.png", 263) + DP(10, 0)});
  const Size room = DS(175, 42);
  put(body, fitted(stage->getBossSay(), D(11), room, {.box = {room.w, 0}, .align = Align::Left}),
      {.at = addCaption("fairyland_stageInfo_title.png", 238) + DP(0, 9),
       .anchor = {0, 1},
       .color = Color{255, 211, 115}});
  // The callback holds its own Ref, which keeps the stage alive as long as the button can be
  // tapped.
  put(body, captioned("fairyland_enter_btn.png", DS(75, 35)), {.at = DP(264, 22)})->setTarget([stage] {
    pushScreen(make<WStarGameLayer>(make<FairylandStart>(stage)));
  });
}
