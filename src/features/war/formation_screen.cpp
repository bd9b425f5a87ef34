// The player's team for the war: its heroes in their places, and two pets.
#include "data/texts.h"
#include "engine/io/notices.h"
#include "heroes/card_list.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "team/formation_board.h"
#include "team/pet_places.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "war/screens.h"

#include <algorithm>

using namespace eng;

namespace {

// Lets the player arrange heroes and pets for the war and sends the team to the server. The
// constructor turns the ids it is given into cards and pets and draws the board. chooseHero hands
// the present heroes to the card list, whose choice comes back through showTeam, and that builds a
// new board. saveHero gathers the ids from the board and the pet places and picks the request by
// the state of the war. The pet places must be filled before the board is made, as the board is
// given a call that reads them.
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
    hint_ = put(body, make<Node>(), {.at = DP(160, 67)});
    showHint();
    notices::on(this, warTimeChanged, [this] { showHint(); });
    petPlaces_ = put(body, make<PetPlaces>());
    petPlaces_->emptyTapped = {petPlaces_, &PetPlaces::choose};
    std::vector<PetPlace> places;
    // The id "-1" stands for a locked place, and saveHero writes the same mark back.
    for (auto& id : pets)
      places.push_back(
          {.pet = KCardSystem::shareKCardSystem()->getPetInfoModelFromListByPetId(id), .locked = id == "-1"});
    petPlaces_->show(std::move(places));
    const auto add = [this](const char* caption, float x, Call<void()> action) {
      put(body, captioned(caption, DS(92, 40), action), {.at = DP(x, 22), .anchor = {.5f, 0}});
    };
    add("btn_title_change_pet.png", 60, {petPlaces_, &PetPlaces::choose});
    add("btn_title_choose_hero.png", 160, {this, &HMultiSWarFormationLayer::chooseHero});
    add("msw_formation_save.png", 260, {this, &HMultiSWarFormationLayer::saveHero});

    CardList cards;
    // Nothing is left out here, not even an id without a card, so each hero stays at the position
    // its id had in the list.
    for (auto& id : heroes) cards.push_back(KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(id));
    showTeam(cards);
    notices::on(this, "W_Open_Slot_Notification", [this](const Value& told) {
      if (isPlaceOpen(told)) petPlaces_->openNext();
    });
  }
  ~HMultiSWarFormationLayer() override {
    // Empties the selection that chooseHero left with the controller. It is fetched by peek and
    // tested, because the controller may be gone before this screen is.
    if (auto* chosen = LHeroCardListController::peekHeroCardListController())
      chosen->choose(LHeroCardListController::MultiSwar, {});
  }

private:
  void showHint() {
    hint_->clear();
    if (const char* hint = hintFor(war()->refreshTimeState()))
      put(hint_, fitted(words(hint), D(11), DS(290, 12)), {.color = Color{195, 195, 195}});
  }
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
    // A board is made for one list of heroes, so a new choice replaces it. On the first call there
    // is none to remove.
    if (team_) team_->remove();
    const Rect panel = panel_->box(), room{D(20), panel.y + D(10), D(275), panel.h - D(18)};
    team_ = put(body,
                make<WMyTeamLayer>(Vec{}, room, heroes,
                                   Call<std::vector<PetPlace>()>{this, [this] { return petPlaces_->places(); }}),
                {.z = 3});
    team_->emptyTapped = {this, &HMultiSWarFormationLayer::chooseHero};
  }

  void chooseHero() {
    CardList heroes;
    // Places whose id has no card are skipped, so the card list receives just the heroes that are
    // there.
    for (auto& id : team_->getPlaces())
      if (auto* hero = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(id)) heroes.push_back(hero);
    hub()->choose(LHeroCardListController::MultiSwar, heroes);
    pushScreen(make<LCardListShow>(HeroChoice{
        .kind = HeroChoice::MultiSwar, .limit = mostHeroes, .chosen = {this, &HMultiSWarFormationLayer::showTeam}}));
  }

  void saveHero() {
    if (team_->isEmpty()) return void(alert("B-508"));
    auto ids = team_->getPlaces();
    // Pads a short list with empty ids, so that the pets begin at the sixth field: three heroes
    // still give five fields, then the pets.
    ids.resize(mostHeroes);
    Fields team(ids);
    for (auto& place : petPlaces_->places()) team.add(place.locked ? "-1" : place.pet ? place.pet->getCardId() : "0");
    // Asked at the tap and not when the screen opened. During sign-up a joined player sends 432;
    // between two fights it is 441, which also renews the team shown on the fight's screen.
    const auto time = war()->refreshTimeState();
    if (time == SignUp && war()->getPlayerState() == Joined) war()->request432(team);
    else if (time == BetweenFights) war()->request441(team);
    else alert(time == FightOn ? "B-768" : "B-719"); // the war has gone on while this screen was open
  }

  Node *panel_, *hint_;
  // Weak, since showTeam removes the board and puts another in its place.
  Weak<WMyTeamLayer> team_;
  PetPlaces* petPlaces_;
};

} // namespace

Ref<Node> warFormation(const std::vector<std::string>& heroes, const std::vector<std::string>& pets) {
  return make<HMultiSWarFormationLayer>(heroes, pets);
}
