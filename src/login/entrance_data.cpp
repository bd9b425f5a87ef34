#include "login/entrance_data.h"

#include "engine/io/notices.h"
#include "support/systems.h"

using systems::Load;

void KEntranceData::startLoadData() {
  KUserInformationModel::shareKUserInformationModel()->registerNotificationList(this);
  KEquipConnectionServer::shareKEquipConnectionServer()->registerNotificationList(this);
  KCardConnectionServer::shareKCardConnectionServer()->registerNotificationList(this);

  awaited_ = {User, UserState, Equipment, Cards, Pets};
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
  done_(code == 0 ? 0 : step);
}
