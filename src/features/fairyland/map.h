#pragma once
// The fairyland as the player explores it: a way with ten gates, bags that were found behind them, and adventures that
// come and go.
#include "fairyland/adventure.h"
#include "fairyland/pictures.h"
#include "navigation/framed_screen.h"
#include "support/systems.h"

class PFairylandExploreMainView : FairylandPictures, public FramedScreen, public FairylandNotification {
public:
  PFairylandExploreMainView();
  ~PFairylandExploreMainView() override; // posts the notice "getFruit_back"
  void onEnter() override;

private:
  void fairylandNotification() override; // builds all that stands on the map anew
  void addLife();
  void addGates();
  void addResets();
  void addBags();

  void resetChallTimes();
  void gatesReset(const PFairylandConnectionServer::Reset& reset);

  void addAdventure(TOLLGATETYPE kind);
  void addClock(eng::Node* plate, TOLLGATETYPE kind);
  void open(TOLLGATETYPE kind);
  void isFirstAdventure();
  void left(PAdventureAlertView::End end);
  void arrive(TOLLGATETYPE kind);
  void showAdventures(); // those that are new have been seen

  eng::Sprite* map_;
  eng::Node *life_, *places_, *effects_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [] { fairyland()->explore(); }};
};
