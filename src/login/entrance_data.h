#pragma once
// Loads the player's data after the login.
#include "engine/core/call.h"
#include "login/login_push.h"
#include "player/card_requests.h"
#include "player/equipment_requests.h"
#include "player/user.h"

#include <set>

class KEntranceData : public eng::Object,
                      KUserInformationNotification,
                      KCardConnectionServerNotification,
                      KEquipConnectionServerNotification,
                      WLoginNotificationDelegate {
public:
  // Told once of each loading: 0 when the main scene can open, else the step that failed.
  explicit KEntranceData(eng::Call<void(int code)> done);
  ~KEntranceData() override;

  void startLoadData();
  void block(); // ends the loading untold: the player has to do with something else first

private:
  enum Step { User = 1, UserState, Equipment, Cards, Tasks, TeamHeroes, Pets, TeamPositions };
  void report(Step step, int code);
  void finish(int code);

  void userInformationNotification(int code) override { report(User, code); }
  void userStateNotification(int code) override { report(UserState, code); }
  void equipListNotification(int code) override { report(Equipment, code); }
  void cardListNotification(int code) override { report(Cards, code); }
  void petListNotification(int code) override { report(Pets, code); }
  void accountExceptionNotification() override { block(); }

  eng::Call<void(int)> done_;
  std::set<Step> awaited_; // empty while nothing is loaded
};
