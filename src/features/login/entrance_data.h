#pragma once
// Loads the player's data after the login. Most of the systems that systems::Load names may take their time. These have
// to be there before the main scene opens, and end with a list whose first entry is the server's result, -99 without an
// answer: Tasks posts the notice "W_Recieve_TaskList_Notification", HeroTeams "W_Recieve_TeamHero_Notification" and
// TeamPositions "W_Recieve_TeamHero_Position_Notification".
// What the next scene has loaded to show is decoded meanwhile, and has to be there, too.
// A battle that the player left in the middle goes on first, once "BattleScene" has a row in the table of screens. It
// is given the battle's record, and for a world boss his count, sequence, health and how often he was attacked.
#include "engine/scene/node.h"
#include "network/fields.h"
#include "player/card_requests.h"
#include "player/equipment_requests.h"
#include "player/user.h"

#include <set>

class KEntranceData : public eng::Object,
                      public KUserInformationNotification,
                      public KCardConnectionServerNotification,
                      public KEquipConnectionServerNotification {
public:
  // Told once of each loading: 0 when the game can open, with a battle that goes on before the main scene, or none;
  // else what failed.
  using Done = eng::Call<void(int code, eng::Ref<eng::Scene> battle)>;
  explicit KEntranceData(Done done) : done_(std::move(done)) {}

  // The requests cover the screen, and tell the player when no answer comes. He can then start it again.
  void startLoadData();
  void block() { awaited_.clear(); } // ends the loading untold: the player has to do with something else first

private:
  enum Step { User = 1, UserState, Equipment, Cards, Tasks, TeamHeroes, Pets, TeamPositions, Pictures, Battle };
  void report(Step step, int code);
  bool requestEnterGame(); // false when there is no battle to go on with
  void enterGame(bool failed, const Fields& answer) { openBattle(answer.result(failed), answer, 1); }
  void enterWorldBoss(bool failed, const Fields& answer) { openBattle(answer.result(failed), answer, 5); }
  void openBattle(int code, const Fields& answer, int record);

  void userInformationNotification(int code) override { report(User, code); }
  void userStateNotification(int code) override { report(UserState, code); }
  void equipListNotification(int code) override { report(Equipment, code); }
  void cardListNotification(int code) override { report(Cards, code); }
  void petListNotification(int code) override { report(Pets, code); }

  Done done_;
  std::set<Step> awaited_; // empty while nothing is loaded
};
