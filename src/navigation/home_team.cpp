/*
 * Shows one team as a row of two number slots and, above it, a clipped window onto heroes and pets
 * standing side by side. show clears and rebuilds the contents of both nodes, at the start and
 * again whenever a team notice or a change of belongings arrives. petTeamSwitch rebuilds nothing;
 * it only slides places_ under the window, so a rebuild keeps the side that is in view.
 */
#include "navigation/home_team.h"

#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "navigation/team_heroes.h"
#include "navigation/team_pets.h"
#include "player/follow.h"
#include "player/teams.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/no_click.h"
#include "ui/number_slot.h"

using namespace eng;

// Width of the window and also distance from heroes to pets. Pets stand at 280, so moving places_
// to 2 - 280 = -278 brings them to 2, where the heroes were.
static constexpr float page = 280;

WHomeTeamLayer::WHomeTeamLayer(int team) : team_(team) {
  setSize(DS(284, 104));
  numbers_ = put(this, make<Node>());
  auto* window = put(this, make<Node>(), {.at = DP(0, 20)});
  window->setSize(DS(page, 84));
  window->setClip(true);
  places_ = put(window, make<Node>(), {.at = DP(2, 2)});
  show();
  for (const char* notice : {"W_Recieve_TeamHero_Notification", "W_Change_TeamHero_Notification",
                             "W_Change_TeamPet_Notification", "W_Change_TeamId_Notification"})
    notices::on(this, notice, [this] { show(); });
  followBelongings(this, [this] { show(); });
}

void WHomeTeamLayer::petTeamSwitch(bool pets, bool animated) {
  const Vec at = DP(pets ? 2 - page : 2, 2);
  LNoClickLayer::RemoveNoClickLayer(this);
  // A slide still under way would go on pulling places_ away from the new position.
  places_->stopActions();
  if (!animated) return places_->setAt(at);
  places_->run(seq(sineOut(moveTo(.25f, at)), untouched(this)));
}

void WHomeTeamLayer::show() {
  const auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  // With 0 the id is looked up at each rebuild, so the strip follows when another team is chosen
  // for the stages.
  const int id = team_ ? team_ : teams->getTeamId(StageMode);
  const auto& team = teams->getTeamById(id);
  numbers_->clear();
  places_->clear();

  const auto leadership = fmt("%d/%d", WHeroTeamManager::getTeamLeaderShip(team),
                              KUserInformationModel::shareKUserInformationModel()->getImperium());
  const auto strength = fmt("%d", WHeroTeamManager::getTeamStrength(team));
  auto* first = put(numbers_, make<NumberSlot>("box_title_leadership_red.png", 50, leadership),
                    {.at = DP(2, 11), .anchor = {0, .5f}});
  put(numbers_, make<NumberSlot>("box_title_team_number.png", 45, strength),
      {.at = {first->size().w + D(5), D(11)}, .anchor = {0, .5f}});

  auto* heroes = put(places_, make<WTeamHeroShow>(id, WTeamHeroShow::AtHome));
  // Reads the outer tapped only at the tap, so the owner may set it after construction, and
  // rebuilt heroes still reach it.
  heroes->tapped = {this, [this](int place) { tapped(place); }};
  put(places_, make<WTeamPetShow>(id), {.at = DP(page, 0)});
}
