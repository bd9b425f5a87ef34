/*
 * Starts a stage of the campaign from the team screen. When the program loads, it registers how
 * that screen is opened for a stage, and gives the guide a way to open it for the first one. The
 * screen then calls dress() for the extras on its board, mayStart() for the check, and start(),
 * which goes through BattleStart with one more field at the end of the request.
 */
#include "team/campaign_start.h"

#include "battle/replay/scene.h"
#include "heroes/stage_progress.h"
#include "navigation/controller.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/user.h"
#include "support/layout.h"
#include "support/systems.h"
#include "team/pre_battle.h"
#include "team/room_for_drops.h"
#include "ui/buttons.h"

using namespace eng;

// A plain value is the stage's number; a list has the number first and the hired hero's card
// second. An unknown stage gives no screen.
static Ref<Node> beforeStage(const Value& about) {
  const auto* list = about.list();
  Ref<KStageInfo> stage = StageProgress::shareStageProgress()->getStage(list ? list->number(0) : about.number());
  if (!stage) return nullptr;
  auto screen = make<WStarGameLayer>(make<CampaignStart>(stage));
  if (list) screen->showEmployHero(list->at(1).as<KCardInfoModel>());
  return screen;
}
static const screens::Row row("WStarGameLayer", beforeStage);
static const systems::Hook guide(systems::Launch::Entrance,
                                 [] { guideNeeds.firstStage = [] { pushScreen(screen("WStarGameLayer", 100101)); }; });

// The base is built before stage_, so the serial number is read before the move empties the
// parameter.
CampaignStart::CampaignStart(Ref<KStageInfo> stage)
    : BattleStart(StageMode, 55, {stage->getStageSerialNum()}), stage_(std::move(stage)) {}

// Heroes are hired on the screen before this one.
void CampaignStart::dress(Node* board) {
  const float middle = board->size().w / 2;
  if (KUserInformationModel::shareKUserInformationModel()->getIsOwnGuildBuff()) {
    const Vec at{board->size().w - D(52), D(30)};
    put(board, picture("guild_my_cheer_normal.png"), {.at = at, .anchor = {.5f, 0}});
    put(board, picture("other/guild_buff_txt.png"), {.at = at});
  }
  auto* hire = put(board, LMenu::create("button_employ.png"), {.at = {middle, D(35)}});
  hire->setSprite(picture("btn_weird_employ_hero.png"));
  hire->setTarget([] {
    if (guideHooks.getGuideSerialNum() != 19) LTabBarController::shareLTabBarController()->goBackLayer();
  });
}

bool CampaignStart::mayStart() {
  // Step 20 is reported before the check, so it counts even when the stage may not be started.
  guideDid({20});
  return jugeBeforeToStart(*stage_);
}

void CampaignStart::start(const BattleTeam& team) {
  // In simulation mode the server is not asked, and neither enter() nor refuse() is called here.
  if (YNetManager::shareYNetManager()->getSataSimulationMode()) BattleScene::gotoFristHeroBattleScene();
  else BattleStart::start(team);
}

// Normal stages never cost diamonds.
Fields CampaignStart::request(const BattleTeam& team) const {
  Fields fields = BattleStart::request(team);
  // The flag comes after the device time: 1 when the stage is not normal and costs diamonds, else
  // 0. For a normal stage costsDiamonds is not even called, as && stops at the kind.
  fields.add(int(stageKind(stage_->getStageSerialNum()) != StageKind::Normal && costsDiamonds()));
  return fields;
}
