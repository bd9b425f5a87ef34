#include "navigation/team_switch.h"

#include "effects/steps.h"
#include "support/layout.h"
#include "ui/buttons.h"

using namespace eng;

TeamSwitch::TeamSwitch(bool plate, Call<void(bool)> switched) {
  setPicture(plate ? "home_team_pet_bg.png" : "home_team_pet_bg1.png");
  Node* hollow = plate ? put(this, picture("home_team_pet_bg1.png"), {.at = middle()}) : this;
  button_ = put(hollow, LButton::create(DS(40, 40)), {.at = hollow->middle()});
  button_->setTarget(this, [this, switched] {
    show(!pets_);
    switched(pets_);
  });
  show(false);
  if (plate)
    every("sparkle", 3, [button = button_] {
      YParticleShow::create("A0070_08.plist", button->middle(), .5f, .2f)->startActionIn(button);
    });
}

void TeamSwitch::show(bool pets) {
  pets_ = pets;
  button_->setSprite(Normal, picture(pets ? "home_team_hero.png" : "home_team_pet.png"));
}
