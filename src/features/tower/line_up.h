#pragma once
// The heroes of the tower: up to five who fight, and five who come when others fall. On each tenth floor the player
// chooses them anew, with their pets; between these he arranges those whom he has.
#include "navigation/framed_screen.h"
#include "team/fighters.h"
#include "tower/run.h"

class PetPlaces;
class WChangeQueueLayer;

class WStartGamePTLayer : public FramedScreen {
public:
  WStartGamePTLayer();
  ~WStartGamePTLayer() override;
  void recieveChooseHeroInfo(const CardList& heroes);

private:
  static CardList suggested(size_t count);
  void addButtons();
  void arrange();
  void showHeroes();
  eng::Ref<eng::Node> groundOf(int place) const;
  void tap(int place);
  void showHero(const ZPushTowerHeroInfo& hero);
  void chooseHero();
  void choosePets();
  void opened(const eng::Value& answer);
  void goToNext();
  void starToBattle();

  static constexpr int relief = 5;
  int fighting() const { return int(shown_.size()) - relief; }
  int openPlaces() const;
  Fighters fighters() const;

  bool chooses_;                   // else he can only arrange them
  std::vector<TowerPlace> places_; // all ten, as the server counts them
  std::vector<TowerPlace> shown_;  // as they stand: those who fight, and the relief
  int free_ = 0;                   // open places that he has left so; not those that he opens afterwards
  int opening_ = -1;               // a locked place that the player pays for
  eng::Weak<WChangeQueueLayer> queue_;
  eng::Weak<eng::Node> lines_;
  PetPlaces* pets_;
};
