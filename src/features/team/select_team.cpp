/*
 * Shows the team used for one mode at the top and the other teams as rows below, each with the
 * means to edit it or to choose it. The rows keep no state of their own: others_ gives their team
 * ids, turned_ remembers which show pets, and row() builds a cell from both and the manager's
 * current data. Choosing a team only asks the manager; the notice of success then closes the
 * screen.
 */
#include "team/select_team.h"

#include "engine/core/text.h"
#include "engine/draw/sprite.h"
#include "engine/io/notices.h"
#include "navigation/controller.h"
#include "navigation/home_team.h"
#include "navigation/screens.h"
#include "navigation/team_heroes.h"
#include "navigation/team_pets.h"
#include "navigation/team_switch.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/number_slot.h"
#include "ui/table_view.h"

using namespace eng;

static const screens::Row selection("WSelectTeamLayer",
                                    [](const Value& mode) { return make<WSelectTeamLayer>(tGameMode(mode.number())); });

// The list of cards is told the place in the team, 0 for the captain, and the team.
static void chooseHero(int team, int place) { pushScreen(screen("LCardListShow", list({place, team}))); }

WSelectTeamLayer::WSelectTeamLayer(tGameMode mode) : mode_(mode) {
  setSize(LTabBarController::shareLTabBarController()->getWindowSize());
  auto face = slice("other/main_interface_optin_box.png");
  // The extra height all goes to the list: the parts above it move up by as much, and the list
  // grows by it. Without any, the list reaches from 40 to 195, below the team at 215.
  const float longer = CCPDefine::extraHeight();
  face->setStretch({0, D(200), face->size().w, 1});
  face->setSize({face->size().w, face->size().h + longer});
  Node* ground = put(this, face, {.at = middle() - DP(0, 4)});
  put(this, picture("title_team_setting.png"), {.at = {size().w / 2, size().h}, .anchor = {.5f, 1}});

  const auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  const int chosen = teams->getTeamId(mode);
  team_ = put(ground, make<WHomeTeamLayer>(chosen), {.at = {D(18), D(215) + longer}, .z = 10});
  // chosen can be fixed here, because a successful change of team closes this screen.
  team_->tapped = {this, [chosen](int place) { chooseHero(chosen, place); }};
  const Call<void(bool)> turn{this, [this](bool pets) { team_->petTeamSwitch(pets, true); }};
  put(ground, make<TeamSwitch>(true, turn), {.at = {D(29), D(325) + longer}});

  // Rows are counted without the chosen team: with teams 1, 2 and 3 and 2 chosen, row 1 is team 3.
  for (auto& team : teams->getTeams())
    if (team.id != chosen) others_.push_back(team.id);
  list_ = put(ground, LTableView::create(D(155) + longer), {.at = DP(15, 40)});
  list_->setRows({this, [this] { return int(others_.size()); }},
                 {this, [this](int index) { return row(others_[index]); }});
  list_->setIndicatorPointOff(-D(7));
  for (const char* changed :
       {"W_Recieve_TeamHero_Notification", "W_Change_TeamHero_Notification", "W_Change_TeamPet_Notification"})
    notices::on(this, changed, [this] { list_->readData(false); });
  notices::on(this, "W_Change_TeamId_Notification", [this](const Value& result) {
    // A first number other than 0 leaves the screen open to choose again.
    if (result.list()->number(0) == 0) closeScreen(this);
  });
}

Ref<LTableViewCell> WSelectTeamLayer::row(int id) {
  const auto& team = WHeroTeamManager::shareWHeroTeamManager()->getTeamById(id);
  auto row = LTableViewCell::create(DS(285, 80));
  row->setTouchEnabled(false);
  put(row.get(), slice("table_cell_bg_base.png", row->size()), {.at = row->middle()});

  // Looked up by team id, so a row built anew after readData() shows the same side as before.
  const bool turned = turned_.contains(id);
  auto* heroes = put(row.get(), make<WTeamHeroShow>(id, WTeamHeroShow::Plain, "none_card_slot_small.png"),
                     {.at = DP(18, 19), .scale = .75f, .hidden = turned});
  heroes->tapped = {this, [id](int place) { chooseHero(id, place); }};
  auto* pets = put(row.get(), make<WTeamPetShow>(id, "none_pet_slot_small.png"),
                   {.at = DP(18, 19), .scale = .75f, .hidden = !turned});
  // heroes and pets are copied as plain pointers; they are put into the same row as the switch.
  // Both exist from the start, so a turn changes only which is visible.
  auto* turn = put(row.get(),
                   make<TeamSwitch>(false, Call<void(bool)>{this,
                                                            [=, this](bool showsPets) {
                                                              if (showsPets) turned_.insert(id);
                                                              else turned_.erase(id);
                                                              heroes->setVisible(!showsPets);
                                                              pets->setVisible(showsPets);
                                                            }}),
                   {.at = DP(12, 80), .anchor = {.5f, 1}, .z = 10});
  turn->show(turned);

  const auto leadership = fmt("%d/%d", WHeroTeamManager::getTeamLeaderShip(team),
                              KUserInformationModel::shareKUserInformationModel()->getImperium());
  const auto strength = fmt("%d", WHeroTeamManager::getTeamStrength(team));
  auto* first = put(row.get(), make<NumberSlot>("box_title_leadership_red.png", 50, leadership),
                    {.at = DP(63, 14), .anchor = {0, .5f}, .scale = .9f});
  // Placed by the measured end of the first box, which therefore has to be put before.
  put(row.get(), make<NumberSlot>("box_title_team_number.png", 45, strength),
      {.at = {first->box().x + first->box().w + D(3), D(14)}, .anchor = {0, .5f}, .scale = .9f});

  auto* choose =
      put(row.get(),
          captioned("btn_select_team.png", DS(55, 38),
                    {this, [this, id] { WHeroTeamManager::shareWHeroTeamManager()->changeGameModeTeamId(mode_, id); }}),
          {.at = DP(252.5f, 40)});
  choose->getSprite()->setScale(.8f);
  return row;
}
