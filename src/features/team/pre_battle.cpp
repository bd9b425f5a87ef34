/*
 * Carries the player from arranging a team to the battle scene. start() checks the team and hands
 * it to battle_, whose reply comes back through enter() or refuse(). state_ moves from Ready to
 * Waiting, then on to Entering and Entered, or back to Ready after a refusal, and decides whether
 * a tap counts and whether leaving still sends the places. The team node is replaced when the team
 * changes, so hired_ and burns_ live here and are applied to each new one.
 */
#include "team/pre_battle.h"

#include "battle/replay/scene.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "heroes/hire.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/pet_teams.h"
#include "player/user.h"
#include "support/layout.h"
#include "team/formation_board.h"
#include "team/pet_places.h"
#include "team/refusals.h"
#include "ui/alerts.h"
#include "ui/busy.h"
#include "ui/buttons.h"
#include "ui/labels.h"

#include <algorithm>
#include <map>

using namespace eng;

static std::vector<std::string> placesOf(tGameMode mode) {
  return WHeroTeamManager::shareWHeroTeamManager()->getTeamHeroQueneWithoutEmployByGameModeId(mode);
}

// panel_ has to stand before addTeam(), which measures it, and pets_ before showPets().
WStarGameLayer::WStarGameLayer(Ref<BattleStart> battle)
    : FramedScreen("title_my_ranks.png"), battle_(std::move(battle)) {
  panel_ =
      put(body, slice("other/upgrade_evolve_background.png", DS(297, 240)), {.at = DP(160, 313), .anchor = {.5f, 1}});
  battle_->dress(panel_);
  buttons_ = put(body, make<Node>());
  addButtons();
  addTeam();
  pets_ = put(body, make<PetPlaces>());
  showPets();

  battle_->enter = {this, &WStarGameLayer::enter};
  battle_->refuse = {this, &WStarGameLayer::refuse};
  notices::on(this, "W_Change_TeamId_Notification", [this](const Value& result) {
    if (result.list()->number(0) != 0) return;
    addTeam();
    showPets();
  });
  notices::on(this, "W_Recieve_TeamHero_Position_Notification", [this] {
    if (placesOf(battle_->mode) != told_) addTeam(); // else what the player has arranged since then stays
  });
  for (const char* changed : {"W_Recieve_TeamHero_Notification", "W_Change_TeamPet_Notification"})
    notices::on(this, changed, [this] { showPets(); });
}

void WStarGameLayer::addButtons() {
  const auto look = battle_->look();
  buttons_->clear();
  Ref<Node> hint = picture("drag_intruduction.png");
  if (look.hint) hint = fitted(words(look.hint), D(12), DS(280, 12));
  put(buttons_, hint, {.at = DP(160, 66)});
  // Alone, the button at 105 with a width of 110 is centred on 160; beside the team button it
  // moves to 180.
  put(buttons_, captioned(look.start, DS(110, 39), {this, &WStarGameLayer::start}),
      {.at = DP(look.choosesTeam ? 180 : 105, 22), .anchor = {0, 0}})
      ->setTouchEnabled(look.open);
  if (look.choosesTeam)
    put(buttons_, captioned("btn_team_setting.png", DS(110, 39), {this, &WStarGameLayer::selectTeam}),
        {.at = DP(30, 22), .anchor = {0, 0}});
}

// The team.

void WStarGameLayer::addTeam() {
  told_ = placesOf(battle_->mode);
  if (team_) team_->remove();
  const Rect panel = panel_->box(), room{D(20), panel.y + D(10), D(275), panel.h - D(18)};
  team_ = put(body, make<WMyTeamLayer>(Vec{}, room, battle_->mode), {.z = 3});
  if (hired_) team_->addEmployHero(hired_);
  if (burns_) team_->heroEffect();
}

void WStarGameLayer::showEmployHero(Ref<KCardInfoModel> hero) {
  // Kept for addTeam(), which applies it again to the next team node. Null is kept too, so a hero
  // taken off does not come back.
  hired_ = hero;
  team_->addEmployHero(std::move(hero));
}

void WStarGameLayer::heroEffect() {
  burns_ = true;
  team_->heroEffect();
}

// The places are kept first: they are read anew when the team changes.
void WStarGameLayer::selectTeam() {
  sendHeroPositions();
  pushScreen(screen("WSelectTeamLayer", int(battle_->mode)));
}

void WStarGameLayer::showPets() { pets_->show(TPetTeamController::getPetTeamModelWithGameMode(battle_->mode)); }

// The battle.

void WStarGameLayer::start() {
  if (state_ != Ready || !battle_->mayStart()) return;
  if (team_->isEmpty()) return void(alert("B-508"));
  // Equality passes: a leadership of 50 is refused at an imperium of 49, not at 50.
  if (team_->getLeaderShip() > KUserInformationModel::shareKUserInformationModel()->getImperium())
    return refuse(TooHeavy);
  state_ = Waiting;
  // Pets start as "0" and only filled places overwrite that, so a pet in the second place alone
  // gives "0" and his id.
  BattleTeam team{WHeroTeamManager::shareWHeroTeamManager()->getTeamId(battle_->mode), team_->getPlaces(), {"0", "0"}};
  const auto pets = TPetTeamController::getPetTeamModelWithGameMode(battle_->mode);
  for (size_t i = 0; i < std::min(pets.size(), team.pets.size()); i++)
    if (pets[i].pet) team.pets[i] = pets[i].pet->getCardId();
  battle_->start(team);
}

void WStarGameLayer::enter(Ref<BattleInitInfo> battle) {
  auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  // Must happen here, since onExit() sends no places once the state is Entering or later.
  teams->keepPlaces(teams->getTeamId(battle_->mode), team_->getPlaces());
  // Null means that no scene follows, as when GuildStart::joined() calls this. The buttons are
  // drawn again because look() may have changed.
  if (!battle) {
    state_ = Entered;
    return addButtons();
  }
  if (hired_) battle->setEmployHeroInfoModel(HeroesForHire::shareHeroesForHire()->take(hired_->getCardId()));
  state_ = Entering;
  KLoadingLayer::loadingStar();
  // During this half second the state is Entering; if the screen goes meanwhile, onExit() stops
  // the loading layer.
  after(.5f, [this, battle] {
    state_ = Entered;
    BattleScene::replaceToBattleScene(battle);
    KLoadingLayer::loadingStop();
  });
}

void WStarGameLayer::refuse(int reason) {
  state_ = Ready;
  // Numbers told here come before those of tellRefusal(): 8 gives "B-132", while 5 is not in the
  // map and goes on.
  static const std::map<int, const char*> told = {{8, "B-132"},  {10, "B-510"}, {11, "B-511"}, {12, "B-512"},
                                                  {13, "B-513"}, {14, "Z-839"}, {15, "W-029"}, {16, "A-298"}};
  constexpr int hiredHeroGone = 11;
  if (reason == hiredHeroGone) { // the others can fight without him
    if (hired_) HeroesForHire::shareHeroesForHire()->take(hired_->getCardId());
    showEmployHero(nullptr);
  }
  if (auto text = told.find(reason); text != told.end()) alert(text->second);
  else tellRefusal(reason);
}

void WStarGameLayer::sendHeroPositions() {
  auto* teams = WHeroTeamManager::peekWHeroTeamManager();
  auto* net = YNetManager::peekYNetManager();
  if (!teams || !net || net->getSataSimulationMode()) return;
  Fields places{teams->getTeamId(battle_->mode)};
  for (auto& id : team_->getPlaces()) places.add(id);
  teams->changeTeamHeroPositions(places);
}

// Whoever leaves without a battle keeps the places that he has chosen.
void WStarGameLayer::onExit() {
  if (state_ == Entering) KLoadingLayer::loadingStop();
  // Rests on the order of the enum: Ready and Waiting come before Entering.
  if (state_ < Entering) sendHeroPositions();
  battle_->left();
  Layer::onExit();
}
