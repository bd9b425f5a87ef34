#pragma once
// How a kind of battle begins. The screen where the player checks his team knows no kinds: a feature derives its own,
// and pushes the screen with it.
//
//   pushScreen(make<WStarGameLayer>(make<CampaignStart>(stage)));
#include "battle/replay/set_up.h"
#include "engine/scene/node.h"
#include "player/teams.h"

struct BattleTeam {
  int id = 0;
  std::vector<std::string> heroes; // ids of cards in the six places, "0" for nobody; a hired hero has his owner's id
  std::vector<std::string> pets;   // two, "0" for none
};

class BattleStart : public eng::Object {
public:
  // The server fights when it gets the command with these fields first; then come team, heroes, pets and the time.
  BattleStart(tGameMode mode, int command, Fields first) : mode(mode), command_(command), first_(std::move(first)) {}
  const tGameMode mode;

  struct Look {
    const char* start = "btn_1_battlefield_normal.png"; // caption of the start button
    bool open = true;                                   // it can be pressed
    bool choosesTeam = true;                            // another button leads to the choice of a team
    const char* hint = nullptr;                         // a text in place of the picture about dragging
  };
  virtual Look look() const { return {}; }
  virtual void dress(eng::Node*) {}           // adds to the team's board what only this kind has
  virtual bool mayStart() { return true; }    // else it has told the player why not
  virtual void start(const BattleTeam& team); // ends with enter() or refuse()
  eng::Call<void()> left;                     // the screen goes, with or without a battle

  // Filled by the screen. Without a battle to show it stays, and reads its look anew.
  eng::Call<void(eng::Ref<BattleInitInfo> battle)> enter;
  eng::Call<void(int reason)> refuse; // the player can start again; the reason is told when it is a known one

protected:
  virtual Fields request(const BattleTeam& team) const;
  // What the player is told of a refusal; below 0 nothing.
  virtual int reasonOf(int code, const Fields& /*answer*/) const { return code; }
  virtual void begin(const Fields& answer); // after a success, with the battle that it brings
  virtual eng::Ref<BattleInitInfo> battleOf(const Fields& answer) const { return BattleInitInfo::read(answer, 1); }

private:
  void answered(bool failed, const Fields& answer);
  int command_;
  Fields first_;
};
