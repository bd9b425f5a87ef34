// The champions of all wars.
#include "data/texts.h"
#include "engine/text/digits.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/buttons.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/level_plate.h"
#include "ui/moving_label.h"
#include "ui/table_view.h"
#include "war/screens.h"

using namespace eng;

namespace {

// Builds the whole row in its constructor and keeps no member, so a later change of the model does
// not reach a row that exists.
class UMultiSWarGodpalaceCell : public LTableViewCell {
public:
  explicit UMultiSWarGodpalaceCell(const UMSWMemberModel& champion) {
    setSize(DS(280, 160));
    setLooks(0);
    put(this, slice("other/msw_godpalace_cell_bg.png", size()), {.at = middle()});
    const float top = size().h;
    auto* bar = put(this, slice("recharge_pay_price_bar.png", DS(180, 30)), {.at = {D(120), top - D(30)}});
    const float height = bar->size().h / 2;
    put(bar, picture("msw_di_1.png"), {.at = {D(12), height}});
    auto* session = put(bar, digits(fmt("%d", champion.getSession()), "other/msw_num.png", DS(16, 22)),
                        {.at = {D(22), height}, .anchor = {0, .5f}, .scale = .7f});
    // Begins where the box of the digits ends, so a session number with more digits pushes the
    // picture to the right.
    put(bar, picture("msw_main_title_1.png"),
        {.at = {session->box().x + session->box().w + D(4), height}, .anchor = {0, .5f}});

    put(this, namePlate(champion.getMemberName(), D(10), D(100)), {.at = {D(80), top - D(60)}});
    put(this, levelPlate(champion.getLevel(), "parameter_red_min.png"), {.at = {D(155), top - D(60)}});

    // Each text is fitted into its own room and held at its left edge, so a long name cannot move
    // where the next text of the line begins.
    const auto line = [this](const std::string& told, Vec at, float room, Color color) {
      put(this, fitted(told, D(11), DS(room, 14)), {.at = at, .anchor = {0, .5f}, .color = color});
    };
    const std::string& guild = champion.getGuildName();
    line(words("B-785", champion.getFightValue()), {D(182), top - D(60)}, 85, black);
    if (const std::string& server = champion.getServerName(); !server.empty()) // it may be gone from the list
      line(words("B-786", server), {D(32), top - D(79)}, 115, {0, 0, 255});
    // Its place is fixed, so it does not move up or left when the server's line is left out.
    line(guild.empty() ? words("B-709") : words("B-708", guild), {D(152), top - D(79)}, 115, {255, 0, 0});

    auto* team = put(this, slice("msw_forecast_team_cell_bg.png", DS(210, 60)), {.at = DP(30, 12), .anchor = {0, 0}});
    // Five equal places: (210 - 20) / 5 = 38, so the heads begin at 12, 50, 88, 126 and 164, and
    // the last place ends at 202 of 210.
    const float room = (team->size().w - D(20)) / 5;
    for (size_t i = 0; i < champion.getCardInfoArray().size(); i++)
      put(team, warHead(*champion.getCardInfoArray()[i]),
          {.at = {room * float(i) + D(12), team->size().h / 2 - D(1)}, .anchor = {0, .5f}, .scale = .65f});
  }
};

// Asks for the champions as it is built; the list or the picture for an empty answer is added only
// once that answer reaches show().
class UMultiSWarGodpalaceLayer : public WarScreen {
public:
  UMultiSWarGodpalaceLayer() : WarScreen("msw_title_rank.png") {
    put(this, captioned("pvp_paiminmgjiangl.png", DS(90, 40), [] { pushScreen(warRewards()); }),
        {.at = {size().w / 2, D(33)}});
    ask();
  }

private:
  void ask() { UMultiSWarManager::shareMultiSWarManager()->request438({this, &UMultiSWarGodpalaceLayer::show}); }
  void show(const std::vector<Ref<UMSWMemberModel>>& champions) {
    // The flag is set even by an empty answer. Every later one is dropped, as it would lay a
    // second list over the first.
    if (std::exchange(isShown_, true)) return; // there is another one each month
    if (champions.empty()) {
      put(this, picture("msw_godpalace_tips.png"), {.at = middle() + DP(0, 50)});
      return;
    }
    auto* list = addList(56, 230);
    list->setSelectedCount(0);
    // Both functions copy the vector with its references, so the models live as long as the list
    // can still ask for rows.
    list->setRows([=] { return int(champions.size()); },
                  [=](int index) { return make<UMultiSWarGodpalaceCell>(*champions[size_t(index)]); });
    list->readData(true);
  }

  bool isShown_ = false;
  // Asks again when the hook fires. This matters only to a screen that has had no answer yet,
  // since show() ignores the rest.
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { ask(); }};
};

} // namespace

Ref<Node> warChampions() { return make<UMultiSWarGodpalaceLayer>(); }
