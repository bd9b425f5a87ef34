#pragma once
// The player's fights on the ladder, from the list of rivals until he is back there.
//
//   auto* ladder = RHightLadderController::shareHightLadderController();
//   ladder->open();                       // the ladder's first screen, RPvpHightLadderStartLayer
//   ladder->fight(rival, myRank, …);      // the screen before the battle
//   ladder->balanceAction();              // settles the battle, and leads back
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
  // After a fight on the ladder, settles it and leads back to the list of rivals; after a revenge back to the mailbox.
  // From the battle as well as from the main scene.
  void balanceAction();

private:
  void settled(bool failed, const Fields& answer);
  void comeBack(int code, int places); // so many better than before

  bool qualifying_ = false, revenge_ = false;
};

// The four groups of the qualifying stage; none when one of them is missing.
using LadderGroups = std::vector<RHightLadderRankData>;
void requestGroups(Answer<LadderGroups> told, LadderGroups known = {});
