#pragma once
// The war between servers from the player's side: how he stands, what he asks the server for, and the way into his
// fights and back.
//
//   auto* war = UMultiSWarManager::shareMultiSWarManager();
//   if (war->refreshTimeState() == SignUp) war->request431();
//
// What changes by itself is told by notices: warTimeChanged when the war goes on, or the player's state has changed;
// warHomeChanged when the server has told anew how the war stands, and warPairsChanged how the pairs do; warTeamChanged
// when he has another team.
#include "engine/scene/stage.h"
#include "player/user.h"
#include "war/calendar.h"
#include "war/members.h"

inline constexpr char warTimeChanged[] = "UMultiSWarNotifyTimeStateChange";
inline constexpr char warHomeChanged[] = "UMultiSWarNotifyRefreshMianLayer";
inline constexpr char warTeamChanged[] = "UMultiSWarNotifyTeamChange";
inline constexpr char warPairsChanged[] = "war pairs";

enum EMSW_Player_State { NotJoined = 1, Joined, Fighting, Qualified, Out, NoMoreFights };

struct Opponent {
  int code = 0; // above 0: the player meets nobody now
  int needWin = 0;
  eng::Ref<UMSWMemberModel> member{};
};

class UMultiSWarManager : public eng::Object, public WarCalendar, public KUserInformationNotification {
public:
  static UMultiSWarManager* shareMultiSWarManager() { return Single<UMultiSWarManager>::share(); }
  static void cleanMultiSWarManager() { Single<UMultiSWarManager>::clean(); }
  bool init() override;

  PROP(EMSW_Player_State, PlayerState, NotJoined)
  void changePlayerState(EMSW_Player_State state); // tells the screens
  PROP(int, LostRound)                             // the day of the finals on which he lost; 0 for none
  PROP(eng::Ref<UMSWMemberModel>, MainMember)      // the champion
  PROP(eng::Ref<UMSWMemberModel>, myMember)        // the player in his present fight
  bool IsMultiSWarWinner(const std::string& userId) const;
  int getFightCD() const; // seconds until he may fight again

  // Each refusal is told to the player.
  void request431();                           // signs up, and goes on to the team
  void request432(const Fields& team);         // five heroes and two pets, during the sign-up
  void request441(const Fields& team);         // the same between the fights of the finals
  void request446();                           // opens the screen of the team,
  void request448();                           // during the finals,
  void request433(bool showMove);              // that of the next rival, in the qualifiers
  void request443(bool showMove);              // and in the group stage,
  void request447();                           // and that of his pair in the finals;
  void refreshOpponent(Answer<Opponent> told); // it is open, and the war may have gone on
  void request434();                           // fights, in the qualifiers
  void request444();                           // and in the group stage
  void request437(bool enterMain);             // how the war stands: opens its main screen, or only refreshes it
  void request438(Answer<std::vector<eng::Ref<UMSWMemberModel>>> told); // all champions, the latest first
  void request439(int day, bool opens); // that day's pairs: opens their screen, or only refreshes it
  void request436(int day, const std::string& guid, Answer<> told); // backs somebody
  void request440(int day, int pair, int fight);                    // shows a fight of the finals, each from 1 on
  void request442();                                                // who has won the last war

  // After a fight: into the main scene, to where the player came from.
  void setFightWin(bool won) { fightWon_ = won; }
  void request435(int count);
  enum Way { FromQualifiers = 1, FromGroupStage, FromReplay };
  void goBackFight(int way);

  // The pairs that the player looked at last.
  struct Pairs {
    int day = 0, forecastsLeft = 0;
    std::vector<UMSWForecatUnit> pairs{};
  };
  Pairs lastPairs;

private:
  void userInformationNotification(int code) override;
  void updateState();
  void askOpponent(int command, bool quietly, Answer<Opponent> told);
  void fight(int command);
  void askTeam(int command);
  void beginFightCD(int seconds) { fightAgain_ = KUserInformationModel::deviceTime() + seconds; }
  void protocolCallback445(bool failed, const Fields& answer);
  void settled(bool failed, const Fields& answer, Way way);

  EMSW_Time_State timeState_ = BeforeSignUp;
  int day_ = 0; // of the finals
  int session_ = 0;
  int needWin_ = 0;
  bool fightWon_ = false;
  int64_t fightAgain_ = 0; // a moment of this device
  std::vector<std::string> winners_;
  eng::Ticker clock_;
};
