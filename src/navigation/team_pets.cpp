#include "navigation/team_pets.h"

#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/pet_teams.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/locked_places.h"
#include "ui/pet_card.h"

using namespace eng;

WTeamPetShow::WTeamPetShow(int team, std::string_view emptySlot) : team_(team) {
  auto pets = TPetTeamController::getPetTeamModelWithTeamId(team);
  pets.resize(2);
  for (int place = 0; place < 2; place++) {
    const auto& [pet, locked] = pets[place];
    auto* slot = put(this, LButton::create(locked ? "none_card_slot_lock_small.png" : emptySlot),
                     {.at = DP(55 * float(place), 6.3f), .anchor = {0, 0}});
    if (pet) {
      auto card = YPetShow::create(pet->getCardInfo()->getCardSerialNum(), true);
      card->setScale(slot->size().h / card->size().h);
      slot->setSprite(Normal, card);
    }
    if (locked) slot->setTarget([place] { unlockPetPlace(place); });
    else slot->setTarget(this, &WTeamPetShow::choose);
  }
}

void WTeamPetShow::choose() {
  constexpr int petsOfShop = 3;
  if (KCardSystem::shareKCardSystem()->getPetInfoModelList().empty())
    ask("X-022", [] { pushScreen(screen("LPeckGiftsLayer", petsOfShop)); });
  else pushScreen(screen("KPetListShow", team_));
}
