#include "navigation/home_team.h"

#include "data/config.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/hero_card.h"
#include "ui/number_slot.h"

#include <algorithm>

using namespace eng;

static constexpr float page = 280;

WHomeTeamLayer::WHomeTeamLayer() {
  setSize(DS(284, 104));
  numbers_ = put(this, make<Node>());
  auto* window = put(this, make<Node>(), {.at = DP(0, 20)});
  window->setSize(DS(page, 84));
  window->setClip(true);
  places_ = put(window, make<Node>(), {.at = DP(2, 2)});
  show();
  notices::on(this, "W_Recieve_TeamHero_Notification", [this] { show(); });
}

void WHomeTeamLayer::petTeamSwitch(bool pets, bool animated) {
  places_->stopActions();
  places_->run(sineOut(moveTo(animated ? .25f : 0, DP(pets ? 2 - page : 2, 2))));
}

void WHomeTeamLayer::show() {
  const auto& team = WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode);
  numbers_->clear();
  places_->clear();
  addNumbers(team);
  addHeroes(team);
  addPets(team);
}

void WHomeTeamLayer::addNumbers(const WTeamInfoModel& team) {
  const auto leadership = fmt("%d/%d", WHeroTeamManager::getTeamLeaderShip(team),
                              KUserInformationModel::shareKUserInformationModel()->getImperium());
  const auto strength = fmt("%d", WHeroTeamManager::getTeamStrength(team));
  auto* first = put(numbers_, make<NumberSlot>("box_title_leadership_red.png", 50, leadership),
                    {.at = DP(2, 11), .anchor = {0, .5f}});
  put(numbers_, make<NumberSlot>("box_title_team_number.png", 45, strength),
      {.at = {first->size().w + D(5), D(11)}, .anchor = {0, .5f}});
}

static void dressUp(LHearCard& head) {
  switch (config::num("Config_of_Snow")) {
  case 1: return head.makeSnow();
  case 2: return head.makeBianPao();
  case 3: return head.makeChunjieBianPao();
  }
}

void WHomeTeamLayer::addHeroes(const WTeamInfoModel& team) {
  const auto cards = WHeroTeamManager::cardsOf(team);
  for (int place = 0; place < 5; place++) {
    const bool captain = place == 0;
    auto* slot =
        put(places_, LButton::create("empty_card_slot.png"),
            {.at = captain ? Vec() : DP(5 + 55 * float(place), 6.3f), .anchor = {0, 0}, .scale = captain ? 1.1f : 1.f});
    slot->setTarget([this, place] { tapped(place); });
    if (size_t(place) >= cards.size()) continue;
    const auto& card = *cards[place];
    const int hero = card.getCardInfo()->getCardSerialNum(), breakthroughs = card.getCardStrengthLev();
    auto head = captain ? LHearCard::createHeadCap(hero, breakthroughs) : LHearCard::createHeadMem(hero, breakthroughs);
    if (!head) continue;
    head->setLevel(card.getCardLevel(), true);
    dressUp(*head);
    head->setScale(1 / slot->scale()); // a captain's head is larger by itself
    slot->setSprite(Normal, head);
  }
}

void WHomeTeamLayer::addPets(const WTeamInfoModel& team) {
  for (int place = 0; place < 2; place++) {
    const bool locked = size_t(place) < team.pets.size() && team.pets[place] == "-1";
    auto* slot = put(places_, LButton::create(locked ? "none_card_slot_lock_small.png" : "home_team_pet_slot.png"),
                     {.at = DP(page + 55 * float(place), 6.3f), .anchor = {0, 0}});
    slot->setTarget([this, place] { petTapped(place); });
  }
}
