#include "login/entrance_data.h"

#include "engine/draw/texture.h"
#include "engine/io/notices.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/teams.h"
#include "support/systems.h"
#include "ui/busy.h"

using systems::Load;

void KEntranceData::startLoadData() {
  KUserInformationModel::shareKUserInformationModel()->registerNotificationList(this);
  KEquipConnectionServer::shareKEquipConnectionServer()->registerNotificationList(this);
  KCardConnectionServer::shareKCardConnectionServer()->registerNotificationList(this);

  awaited_ = {User, UserState, Equipment, Cards, Pets, Pictures};
  KLoadingLayer::loadingStar();
  eng::decodeLoaded([loading = eng::Weak(this)] {
    KLoadingLayer::loadingStop();
    if (loading) loading->report(Pictures, 0);
  });
  struct Later {
    Step step;
    Load system;
    const char* notice;
  };
  for (auto [step, system, notice] :
       {Later{Tasks, Load::Tasks, "W_Recieve_TaskList_Notification"},
        {TeamHeroes, Load::HeroTeams, "W_Recieve_TeamHero_Notification"},
        {TeamPositions, Load::TeamPositions, "W_Recieve_TeamHero_Position_Notification"}}) {
    if (!systems::Hook<Load>::filled(system)) continue;
    awaited_.insert(step);
    eng::notices::on(this, notice, [this, step](const eng::Value& told) {
      report(step, told.list() ? told.list()->number(0) : Fields::failed);
    });
  }
  systems::Hook<Load>::run();
}

void KEntranceData::report(Step step, int code) {
  if (!awaited_.contains(step)) return;
  if (code == 0 && awaited_.size() > 1) {
    awaited_.erase(step);
    return;
  }
  block();
  if (code != 0 || !requestEnterGame()) done_(code == 0 ? 0 : step, nullptr);
}

bool KEntranceData::requestEnterGame() {
  enum { Stage = 55, WorldBoss = 164, Fairyland = 409 };
  constexpr int firstBoss = 400000, lastBoss = 499999;
  const auto [kind, sender] = KUserInformationModel::shareKUserInformationModel()->getContinueBattleInfo();
  if ((kind != StageBattle && kind != MysticBattle) || !screens::filled("BattleScene")) return false;

  const auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  const int stage = eng::toInt(sender);
  Fields fields{stage, teams->getTeamId(StageMode)};
  for (auto* members : {&teams->getTeam(StageMode).queue, &teams->getTeam(StageMode).pets})
    for (auto& id : *members) fields.add(id);
  fields.add(KUserInformationModel::deviceTime());
  if (kind == StageBattle) fields.add(0);

  auto* net = YNetManager::shareYNetManager();
  net->setCallBackTargetAndProtocolList(this, {{Stage, &KEntranceData::enterGame},
                                               {WorldBoss, &KEntranceData::enterWorldBoss},
                                               {Fairyland, &KEntranceData::enterGame}});
  const bool boss = stage >= firstBoss && stage <= lastBoss;
  awaited_ = {Battle};
  net->sendDataAndTestTimeout(kind == MysticBattle ? Fairyland : boss ? WorldBoss : Stage, fields);
  return true;
}

// The record begins with its size. Before it stand the numbers of a boss.
void KEntranceData::openBattle(int code, const Fields& answer, int record) {
  if (!awaited_.contains(Battle)) return;
  block();
  constexpr int notNow = 99;
  if (code < 0 || code == notNow) return done_(code, nullptr);
  const std::string bytes = answer.record(record);
  eng::Ref<eng::Scene> battle;
  if (code == 0 && !bytes.empty()) {
    auto about = eng::list({bytes});
    for (int i = 1; i < record; i++) about->add(answer.text(i));
    battle = eng::as<eng::Scene>(tryScreen("BattleScene", about));
  }
  done_(0, battle);
}
