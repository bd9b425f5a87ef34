// The player's guild among its neighbours, with the ways to all that its members do.
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/text/digits.h"
#include "guild/guild.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/countdown.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/price.h"

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }

namespace {

// Has to match the table of places in addPlate; refresh draws this many plates, however many
// neighbours there are.
constexpr size_t neighbourPlaces = 6;

class NGuildMain : public FramedScreen {
public:
  NGuildMain() : FramedScreen("guild_main_title_text.png") {
    map_ = put(body, picture("guild_main_back.png"), {.at = body->middle() + DP(0, 12)});
    // A node of its own for the plates, so that refresh can clear them all without touching the
    // two buttons on the map.
    plates_ = put(map_, make<Node>());
    auto* ranking = put(map_, LButton::create("guild_main_rank.png"), {.at = {D(30), map_->size().h - D(30)}});
    ranking->setSprite(Normal, picture("guild_main_rank_text.png"), {ranking->size().w / 2, D(2)});
    ranking->setTarget([] { pushScreen(screen("UGuildRankLayer")); });
    search_ = put(map_, LButton::create("guild_main_flush.png"), {.at = {map_->size().w - D(26), D(24)}});
    search_->setTarget(this, &NGuildMain::askForOthers);

    const auto add = [this](const char* caption, float x, Call<void()> tapped) {
      put(body, captioned(caption, DS(90, 40), tapped), {.at = DP(x, 32)});
    };
    add("guild_main_shop_text.png", 60, [] { pushScreen(screen("GuildShopLayer")); });
    add("guild_my_fighting_text.png", 160, {this, &NGuildMain::goToWar});
    add("guild_main_sell_text.png", 260, [] { pushScreen(screen("GuildDonateLayer")); });

    // Both labels start empty. ends_ is written by the countdown and fighters_ by refresh, so they
    // must exist before either runs.
    ends_ = put(body, text("", D(10)), {.at = DP(24, 62), .anchor = {0, .5f}, .color = Color{255, 90, 80}});
    fighters_ = put(body, text("", D(10)), {.at = DP(296, 62), .anchor = {1, .5f}, .color = Color{255, 228, 185}});
    left_ = put(this, make<Countdown>(Countdown::Shown{this, &NGuildMain::showEnd},
                                      Call<void()>{[] { guild()->requstGuildSkill(); }}));
    // This stands last because refresh writes to the nodes made above. The direct call fills the
    // page at once, without waiting for a notice.
    notices::on(this, "guild", &NGuildMain::refresh);
    refresh();
  }

private:
  void refresh() {
    // Without a guild there is nothing to show, so the plates stay as they are until the other
    // screen opens.
    if (!guild()->getGuildId()) return leave();
    plates_->clear();
    addOwnPlate();
    const auto& neighbours = guild()->getGuildIconInfoArray();
    // A place without a neighbour gets null and becomes an empty plate. Neighbours beyond the
    // sixth are not shown.
    for (size_t i = 0; i < neighbourPlaces; i++) addPlate(i, i < neighbours.size() ? &neighbours[i] : nullptr);

    // Other neighbours can be sought only by the leader, and only until a guild to fight is
    // chosen. The picture and the touch are switched together, so the button never looks usable
    // when it is not.
    const bool mayChoose = guild()->getMemberType() == Leader && !guild()->getFightGuildId();
    search_->setBgTexture(Normal, mayChoose ? "guild_main_flush.png" : "guild_main_flush_disable.png");
    search_->setTouchEnabled(mayChoose);
    fighters_->setText(
        guild()->getFightCount() ? words("A-273", guild()->getFightCount(), guild()->getFightTotalCount()) : "");
    // With no time left the countdown stops, and the text it wrote last has to be wiped by hand.
    if (const int64_t left = guild()->getRemainTime()) left_->set(left);
    else {
      left_->stop();
      ends_->setText("");
    }
  }

  // The guild has gone, or the player has. Another change of screens may still be running.
  void leave() {
    // openScreen says whether the change was taken up. If not, this method is called again later,
    // until it is.
    if (!openScreen(screen("NGuildSearch"))) after("leave", 1, {this, &NGuildMain::leave});
  }

  // The units are an hour, a minute and a second in seconds, so 3725 stands for 1, 2 and 5.
  void showEnd(int64_t seconds) { ends_->setText(timeText(seconds, {{0, "B-215", {3600, 60, 1}}})); }

  // Plates.

  LButton* addPlate(Vec at, float scale, int guildId) {
    // An id of 0 must be ruled out first: with no war the target is 0 as well, and every empty
    // place would be marked. The mark is put before the button so that it lies behind it.
    if (guildId && guildId == guild()->getFightGuildId())
      put(plates_, picture("guild_main_target_back.png"), {.at = at, .scale = 1.05f});
    return put(plates_, LButton::create("guild_main_otherGuld.png"), {.at = at, .scale = scale});
  }

  void addOwnPlate() {
    // The own plate passes 0 as its id and so is never marked as the target. Without a signet it
    // still opens the own guild, but carries neither icon nor caption.
    const Vec at = DP(142, 88);
    addPlate(at, 1.2f, 0)->setTarget([] { pushScreen(screen("NGuildMyGuild")); });
    if (!guild()->getSignetSkillId()) return;
    put(plates_, picture(fmt("skill_icon/skill_%d.png", guild()->getSignetSkillId())),
        {.at = at + DP(0, 20), .scale = .6f});
    put(plates_, picture("guild_main_myGuild_text.png"), {.at = at - DP(0, 15)});
  }

  void addPlate(size_t place, const NGuildIconInfoItem* neighbour) {
    // Centres of the plates in the order of the neighbours, in the units that DP converts.
    static constexpr Vec places[neighbourPlaces] = {{72, 33}, {195, 30}, {51, 108}, {236, 91}, {102, 170}, {211, 163}};
    const Vec at = DP(places[place].x, places[place].y);
    auto* button = addPlate(at, 1, neighbour ? neighbour->guildId : 0);
    // The empty plate is already drawn by now; it has no target, so a tap on it opens nothing.
    if (!neighbour) return;
    // Only the id is copied. The neighbour lies in the manager's array, which a search for others
    // fills anew while the page is open.
    button->setTarget([id = neighbour->guildId] { pushScreen(screen("NGuildOther", id)); });
    put(plates_, picture(fmt("skill_icon/skill_%d.png", neighbour->guildSignet)), {.at = at + DP(0, 20), .scale = .6f});
    put(plates_, picture("guild_main_lv_text.png"), {.at = at - DP(8, 5)});
    put(plates_, digits(fmt("%d", neighbour->guildLevel), "other/guild_level_number.png", DS(10, 14)),
        {.at = at + DP(8, -5), .anchor = {.5f, .5f}});
    put(plates_, NGuildManager::getResIcon(neighbour->guildRes), {.at = at + DP(25, -5), .scale = .7f});
    auto* name = put(plates_, picture("guild_main_otherGuld_nameBack.png"), {.at = at - DP(0, 17)});
    put(name, fittedName(neighbour->guildName, D(10), name->size().w - D(4)), {.at = name->middle()});
  }

  // The war.

  void goToWar() {
    // Without a chosen opponent there is no war to open. The leader gets another text than the
    // members, since choosing is up to him.
    if (guild()->getFightGuildId()) guild()->openFight();
    else alert(guild()->getMemberType() == Leader ? "A-289" : "A-288");
  }

  static int priceOfOthers() { return config::num("Config_of_Guild_Refresh_Neighbour_Cost"); }
  void askForOthers() {
    // The diamonds are checked only after the player has agreed. Nothing is deducted here:
    // request424 takes off the amount that the server names in its answer.
    ask(words("A-297", priceOfOthers()), [] {
      if (diamondsSuffice(priceOfOthers(), "Guild_Refresh_Neighbour")) guild()->request424();
    });
  }

  // These point to nodes that put has hung into the tree, and the page only borrows them. Single
  // plates are not kept, because each refresh replaces them.
  Node *map_, *plates_;
  LButton* search_;
  Label *ends_, *fighters_;
  Countdown* left_;
};

const screens::Row row("NGuildMain", [] { return make<NGuildMain>(); });

} // namespace
