#pragma once
// Loads the player's data after the login. Most of the systems that systems::Load names may take their time. These have
// to be there before the main scene opens, and end with a list whose first entry is the server's result, -99 without an
// answer: Tasks posts the notice "W_Recieve_TaskList_Notification", HeroTeams "W_Recieve_TeamHero_Notification" and
// TeamPositions "W_Recieve_TeamHero_Position_Notification".
#include "player/card_requests.h"
#include "player/equipment_requests.h"
#include "player/user.h"

#include <set>

class KEntranceData : public eng::Object,
                      public KUserInformationNotification,
                      public KCardConnectionServerNotification,
                      public KEquipConnectionServerNotification {
public:
  // Told once of each loading: 0 when the main scene can open, else the step that failed.
  explicit KEntranceData(eng::Call<void(int code)> done) : done_(std::move(done)) {}

  // The requests cover the screen, and tell the player when no answer comes. He can then start it again.
  void startLoadData();
  void block() { awaited_.clear(); } // ends the loading untold: the player has to do with something else first

private:
  enum Step { User = 1, UserState, Equipment, Cards, Tasks, TeamHeroes, Pets, TeamPositions };
  void report(Step step, int code);

  void userInformationNotification(int code) override { report(User, code); }
  void userStateNotification(int code) override { report(UserState, code); }
  void equipListNotification(int code) override { report(Equipment, code); }
  void cardListNotification(int code) override { report(Cards, code); }
  void petListNotification(int code) override { report(Pets, code); }

  eng::Call<void(int)> done_;
  std::set<Step> awaited_; // empty while nothing is loaded
};
