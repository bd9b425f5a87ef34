#pragma once
// The player's fights on the ladder, from the list of rivals until he is back there.
//
//   auto* ladder = RHightLadderController::shareHightLadderController();
//   ladder->open();                       // the ladder's first screen, RPvpHightLadderStartLayer
//   ladder->fight(rival, myRank, …);      // the screen before the battle
//   ladder->balanceAction(won);           // settles the battle, and leads back, past the screen of a defeat
#include "ladder/records.h"
#include "support/single.h"

class RHightLadderController : public eng::Object {
public:
  static RHightLadderController* shareHightLadderController() { return Single<RHightLadderController>::share(); }

  void open(); // the ladder

  // The server may know better who stands where: then the list is asked for anew.
  void fight(const RHightLadderRankItem& rival, int myRank, bool qualifying, eng::Call<void()> outdated);
  void takeRevenge(const std::string& message, std::string name, int power); // for a battle that the mailbox tells of

  // Of the last fight, for who shows how it has ended.
  PROP(std::string, NickName) // of the rival
  PROP(int, TeamPower)
  void balanceAction(bool won); // settles a fight, then shows a defeat, or comes back
  void comeBack();              // to the list of rivals; after a revenge to the mailbox

private:
  void settled(bool won, bool failed, const Fields& answer);

  bool qualifying_ = false, revenge_ = false;
  int settlement_ = 0, places_ = 0; // its code, and by how many places he has risen
};

// The four groups of the qualifying stage; none when one of them is missing.
using LadderGroups = std::vector<RHightLadderRankData>;
void requestGroups(Answer<LadderGroups> told, LadderGroups known = {});
