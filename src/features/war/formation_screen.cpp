// The player's team for the war: its heroes in their places, and two pets.
#include "data/texts.h"
#include "engine/io/notices.h"
#include "heroes/card_list.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "team/formation_board.h"
#include "team/pet_list.h"
#include "team/pet_places.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "war/screens.h"

#include <algorithm>

using namespace eng;

namespace {

constexpr int mostHeroes = 5;

UMultiSWarManager* war() { return UMultiSWarManager::shareMultiSWarManager(); }
LHeroCardListController* hub() { return LHeroCardListController::shareHeroCardListController(); }

class HMultiSWarFormationLayer : public WarScreen {
public:
  HMultiSWarFormationLayer(const std::vector<std::string>& heroes, const std::vector<std::string>& pets)
      : WarScreen("title_my_ranks.png") {
    hub()->listPlaces.erase(HeroChoice::MultiSwar);
    panel_ =
        put(body, slice("other/upgrade_evolve_background.png", DS(297, 240)), {.at = DP(160, 313), .anchor = {.5f, 1}});
    if (const char* hint = hintFor(war()->refreshTimeState()))
      put(body, fitted(words(hint), D(11), DS(290, 12)), {.at = DP(160, 67), .color = Color{195, 195, 195}});
    const auto add = [this](const char* caption, float x, void (HMultiSWarFormationLayer::*action)()) {
      put(body, captioned(caption, DS(92, 40), {this, action}), {.at = DP(x, 22), .anchor = {.5f, 0}});
    };
    add("btn_title_change_pet.png", 60, &HMultiSWarFormationLayer::choosePets);
    add("btn_title_choose_hero.png", 160, &HMultiSWarFormationLayer::chooseHero);
    add("msw_formation_save.png", 260, &HMultiSWarFormationLayer::saveHero);

    petPlaces_ = put(body, make<PetPlaces>());
    petPlaces_->emptyTapped = {this, &HMultiSWarFormationLayer::choosePets};
    for (auto& id : pets) {
      auto* pet = KCardSystem::shareKCardSystem()->getPetInfoModelFromListByPetId(id);
      pets_.push_back({.pet = pet, .locked = id == "-1"});
    }
    petPlaces_->show(pets_);
    CardList cards;
    for (auto& id : heroes) cards.push_back(KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(id));
    showTeam(cards);
    notices::on(this, "W_Open_Slot_Notification", [this](const Value& told) {
      enum { Opened, AlreadyOpen = 2 };
      const int code = told.list()->number(0);
      if (code == Opened || code == AlreadyOpen) openPetPlace();
    });
  }
  ~HMultiSWarFormationLayer() override {
    if (auto* chosen = LHeroCardListController::peekHeroCardListController())
      chosen->choose(LHeroCardListController::MultiSwar, {});
  }

private:
  static const char* hintFor(EMSW_Time_State time) {
    switch (time) {
    case SignUp: return "B-787";
    case Qualifiers:
    case GroupStage: return "B-788";
    case BetweenFights: return "B-780";
    default: return nullptr;
    }
  }

  // Heroes.

  void showTeam(const CardList& heroes) {
    if (team_) team_->remove();
    const Rect panel = panel_->box(), room{D(20), panel.y + D(10), D(275), panel.h - D(18)};
    team_ = put(body,
                make<WMyTeamLayer>(Vec{}, room, heroes, Call<std::vector<PetPlace>()>{this, [this] { return pets_; }}),
                {.z = 3});
    team_->emptyTapped = {this, &HMultiSWarFormationLayer::chooseHero};
  }

  void chooseHero() {
    CardList heroes;
    for (auto& id : team_->getPlaces())
      if (auto* hero = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(id)) heroes.push_back(hero);
    hub()->choose(LHeroCardListController::MultiSwar, heroes);
    pushScreen(make<LCardListShow>(HeroChoice{
        .kind = HeroChoice::MultiSwar, .limit = mostHeroes, .chosen = {this, &HMultiSWarFormationLayer::showTeam}}));
  }

  // Pets. Places open one after the other.

  void choosePets() {
    CardList pets;
    for (auto& place : pets_)
      if (place.pet) pets.push_back(place.pet);
    const auto open = std::ranges::count(pets_, false, &PetPlace::locked);
    pushScreen(make<KPetListShow>(PetChoice{
        .limit = int(open), .before = pets, .chosen = {this, &HMultiSWarFormationLayer::exitPackWithPetArr}}));
  }

  void exitPackWithPetArr(const CardList& chosen) {
    size_t next = 0;
    for (auto& place : pets_)
      if (!place.locked) place.pet = next < chosen.size() ? chosen[next++] : nullptr;
    petPlaces_->show(pets_);
  }

  void openPetPlace() {
    const auto place = std::ranges::find(pets_, true, &PetPlace::locked);
    if (place == pets_.end()) return;
    place->locked = false;
    petPlaces_->show(pets_);
  }

  void saveHero() {
    if (team_->isEmpty()) return void(alert("B-508"));
    auto ids = team_->getPlaces();
    ids.resize(mostHeroes);
    Fields team(ids);
    for (auto& place : pets_) team.add(place.locked ? "-1" : place.pet ? place.pet->getCardId() : "0");
    const auto time = war()->refreshTimeState();
    if (time == SignUp && war()->getPlayerState() == Joined) war()->request432(team);
    else if (time == BetweenFights) war()->request441(team);
    else alert(time == FightOn ? "B-768" : "B-719"); // the war has gone on while this screen was open
  }

  Node* panel_;
  Weak<WMyTeamLayer> team_;
  PetPlaces* petPlaces_;
  std::vector<PetPlace> pets_;
};

} // namespace

Ref<Node> warFormation(const std::vector<std::string>& heroes, const std::vector<std::string>& pets) {
  return make<HMultiSWarFormationLayer>(heroes, pets);
}
