// The player's battles with others: a row for each kind, which leads there, and the energy that they cost.
#include "arena/energy_strip.h"
#include "arena/screens.h"
#include "data/texts.h"
#include "ladder/fights.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "navigation/server_war.h"
#include "player/teams.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/feature_lock.h"
#include "ui/held_sheet.h"
#include "ui/labels.h"
#include "ui/table_view.h"

using namespace eng;

namespace {

// One row of the list: two picture names, the key that lockFeature gets, and what opens when the
// row is entered.
struct Kind {
  const char *ground, *title, *lock;
  void (*enter)();
};
const std::vector<Kind> kinds{
    {"pvp_huangdiban.png", "pvp_paiweisai.png", "",
     [] { RHightLadderController::shareHightLadderController()->open(); }},
    {"pvp_huangdiban1.png", "pvp_jifensai.png", "Config_of_PVP_Score_Match", [] { openArena(); }}};

// Bases are built in the order written, so HeldSheet's constructor runs before FramedScreen's and
// its destructor after it. Keep that order, as the frame is made while the sheet is held.
class RPvpInter : HeldSheet, public FramedScreen {
public:
  RPvpInter() : HeldSheet("pvp_war.plist"), FramedScreen("pvp_duizhandabiao.png") {
    constexpr float foot = 12, height = 245; // the back button hangs over the strip's right end
    auto* list = addList(foot, height);
    // An open server war adds one row after the two kinds, so the list has 2 rows or 3.
    list->setRows([] { return int(kinds.size()) + serverWarIsOpen; }, {this, &RPvpInter::row});
    // The handler ignores the index, so it fits the server war's row alone; row() turns off touch
    // for the others.
    list->setTapped([](LTableViewCell*, int) { pushScreen(screen("UMultiSWarMainLayer")); }); // others have buttons
    // The energy and the team button share this height: 12 + 245 + 17 = 274 units, plus the extra
    // height of taller screens.
    const float y = D(foot + height + 17) + CCPDefine::extraHeight();
    put(this, make<RCCVigourStrip>(), {.at = {D(14), y}, .anchor = {0, .5f}});
    auto* teams = put(this, LMenu::create("btn_bg_team_setting.png"), {.at = {D(262), y}});
    teams->setSprite(picture("btn_team_setting.png"));
    teams->setTarget([] { pushScreen(screen("WSelectTeamLayer", int(PvpMode))); });
  }

private:
  Ref<LTableViewCell> row(int index) {
    // Index 2 is one past the last kind and stands for the server war. This has to return before
    // kinds is indexed below.
    if (index == int(kinds.size())) return as<LTableViewCell>(screen("UPvpMultiSWarCell").get());
    const Kind& kind = kinds[size_t(index)];
    auto button = LButton::create(kind.ground);
    put(button.get(), picture(kind.title), {.at = DP(129, 78)});
    put(button.get(), fitted(words("B-405"), D(13), DS(140, 16)),
        {.at = DP(258, 18), .anchor = {1, .5f}, .color = Color{254, 205, 33}});
    // The action goes in together with the lock's key, so the button gets no target of its own
    // here.
    lockFeature(button.get(), kind.lock, kind.enter, button->middle());
    auto row = LTableViewCell::create(Size{D(280), button->size().h + D(6)});
    row->setTouchEnabled(false);
    put(row.get(), button, {.at = row->middle()});
    return row;
  }
};

// Registers the screen under the name by which returnToArena() asks for it.
const screens::Row entry("RPvpInter", [] { return make<RPvpInter>(); });

} // namespace
