// The rivals whom the server offers. Others can be asked for, first free and then for a price.
#include "arena/screens.h"
#include "data/texts.h"
#include "engine/draw/sheet.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/price.h"
#include "ui/table_view.h"

using namespace eng;

namespace {

// show() is the one way for rivals to reach the screen, whether they come from the constructor,
// the refresh button or the hook.
class RCCPvpSelectOpp : public FramedScreen {
public:
  explicit RCCPvpSelectOpp(const RCCPvpFindOpponent& rivals) : FramedScreen("pvp_pipeizhanchang.png") {
    list_ = addList(47, 242);
    list_->setRows([this] { return int(rivals_.players.size()); }, {this, &RCCPvpSelectOpp::row});
    list_->setEmptyNote("B-380");
    // After the list is made, since show() fills it.
    show(rivals);
  }

private:
  void show(const RCCPvpFindOpponent& rivals) {
    // The player was shown a free search that is no longer free, so the data are asked for anew.
    if (rivals.code == RCCPvpFindOpponent::NoneFree) YNetManager::shareYNetManager()->renew();
    // A refused request leaves the old rivals and the old price on the screen.
    if (rivals.code != 0) return;
    // Stored before the list is read, because its callbacks look at rivals_ and not at the
    // argument.
    rivals_ = rivals;
    list_->readData(false);
    const bool qualifies = rivals.type == Qualifier;
    setTitle(qualifies ? "pvp_inte_que_title.png" : "pvp_pipeizhanchang.png");
    // The foot depends on type and price, so it is made anew for each accepted answer.
    if (foot_) foot_->remove();
    foot_ = put(this, make<Node>(), {.at = {size().w / 2, D(27)}});
    // Rivals of a qualifying fight cannot be exchanged: the foot holds a note, and the refresh
    // button is left out.
    if (qualifies) return void(put(foot_.get(), fitted(words("B-390"), D(10), DS(290, 14))));
    // A free search has its button in the middle. Otherwise the button moves 45 to the left and
    // the price stands 50 to the right.
    const bool free = rivals.nextCurrency == 0;
    put(foot_.get(), captioned("btn_refresh_normal.png", DS(90, 38), {this, &RCCPvpSelectOpp::refresh}),
        {.at = {free ? 0 : -D(45), 0}});
    if (!free)
      put(foot_.get(), priceSlot(rivals.nextCurrency, rivals.nextPrice, 55), {.at = DP(50, 0), .anchor = {.5f, .5f}});
  }

  void refresh() { request210(rivals_, {this, &RCCPvpSelectOpp::show}); }

  Ref<LTableViewCell> row(int index) {
    const auto& rival = rivals_.players[size_t(index)];
    auto entry = entryOf(rival);
    // The id is copied, as show() may replace rivals_ while the row's button still exists.
    entry.buttons = {{.picture = "pvp_battle_pk.png", .tapped = {this, [this, id = rival.userId] { choose(id); }}}};
    return make<PlayerRow>(entry);
  }

  void choose(const std::string& userId) {
    // Type and user are copied too, since the wheels may call this later, when rivals_ has
    // changed.
    const Call<void()> fight = [type = rivals_.type, userId] { prepareFight(type, userId); };
    // A qualifying fight goes straight to the team's screen. Before others come the wheels, which
    // receive the fight as the call to go on with.
    if (rivals_.type == Qualifier) fight();
    else pushScreen(bonusWheels(fight));
  }

  const Sheet sheet_{"pvp_war.plist"};
  RCCPvpFindOpponent rivals_;
  LTableView* list_;
  Weak<Node> foot_;
  // Declared last, so it is destroyed first and cannot call into members that are gone. It asks by
  // the stored type, which may differ from the one first asked for.
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] {
                                        request208(rivals_.type, {this, &RCCPvpSelectOpp::show});
                                      }};
};

} // namespace

Ref<Node> rivalChoice(const RCCPvpFindOpponent& rivals) { return make<RCCPvpSelectOpp>(rivals); }
