#pragma once
// The screen before a battle: the player arranges his team, hires a hero, and starts.
#include "navigation/framed_screen.h"
#include "team/battle_start.h"

class PetPlaces;
class WMyTeamLayer;

class WStarGameLayer : public FramedScreen {
public:
  explicit WStarGameLayer(eng::Ref<BattleStart> battle);
  void showEmployHero(eng::Ref<KCardInfoModel> hero); // none takes him off
  void heroEffect();                                  // the heroes burn for revenge
  void onExit() override;

private:
  void sendHeroPositions();
  void addButtons();
  void addTeam();
  void showPets();
  void selectTeam();
  void start();
  void enter(eng::Ref<BattleInitInfo> battle);
  void refuse(int reason);

  eng::Ref<BattleStart> battle_;
  eng::Node *panel_, *buttons_;
  eng::Weak<WMyTeamLayer> team_;
  std::vector<std::string> told_; // who stands where, as the server told it when the team was shown
  PetPlaces* pets_;
  eng::Ref<KCardInfoModel> hired_;
  bool burns_ = false;
  enum { Ready, Waiting, Entering, Entered } state_ = Ready;
};
