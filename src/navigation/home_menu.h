#pragma once
// The home screen: the player's team, and the buttons to what he does with it.
#include "engine/draw/sprite.h"
#include "player/equipment_system.h"

#include <vector>

class LButton;
class TeamSwitch;
class WHomeTeamLayer;

class LHomeMenu : public eng::Layer, public KEquipSystemNotification {
public:
  LHomeMenu();
  void onEnter() override; // posts the notice "home": systems may ask what has happened meanwhile
  WHomeTeamLayer* getTeam() const { return team_; }
  void setTeamView(bool pets, bool animated = false);

private:
  struct Feature;
  static const std::vector<Feature> features;
  void addTeam();
  void addFeature(int index);
  void addRound(const char* icon, const char* caption, float y, const char* screen);
  void enter(int index);
  void rockNews();
  void canSynthesizedNotification() override;
  void timeOutRewardItemInfoNotification(int count) override;

  eng::Node* board_; // of the team
  eng::Sprite* title_;
  WHomeTeamLayer* team_;
  TeamSwitch* switch_;
  std::vector<LButton*> buttons_;                       // by feature
  std::vector<std::pair<eng::Node*, eng::Node*>> news_; // buttons with their badges
  eng::Node *smithMark_, *bagMark_, *strengthenMark_;
};
