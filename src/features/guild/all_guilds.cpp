// All guilds: who is in none searches for one here, and everybody can see the ranking.
#include "data/texts.h"
#include "engine/io/notices.h"
#include "engine/text/edit_box.h"
#include "guild/guild.h"
#include "navigation/controller.h"
#include "navigation/framed_screen.h"
#include "navigation/player_row.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "support/systems.h"
#include "support/text.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/table_view.h"

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }

namespace {

// Shared ground of the ranking and the search. A subclass asks in askGuilds() and hands the answer
// to showGuilds(), from which the table draws its rows; buttonsOf() may add buttons to them.
class GuildListScreen : public FramedScreen {
protected:
  // Does not ask for guilds itself: a virtual call from here would not reach the subclass, so the
  // subclasses do it in their own constructors.
  GuildListScreen(std::string_view title, float foot, float height)
      : FramedScreen(title), list_(addList(foot, height)) {
    // The rows are read from guilds_ on demand, so showGuilds() must store the new list before it
    // calls readData().
    list_->setRows([this] { return int(guilds_.size()); }, [this](int index) { return row(guilds_[size_t(index)]); });
    list_->setSelectedCount(0);
  }
  void showGuilds(const GuildList& guilds, const char* ifNone = "B-389") {
    // Asked before the old list is replaced: a first answer starts at the top, while a reload over
    // a filled list does not ask for that.
    const bool fromTop = guilds_.empty();
    guilds_ = guilds;
    list_->setEmptyNote(ifNone);
    list_->readData(fromTop);
  }
  virtual void askGuilds() = 0;
  virtual std::vector<RowButton> buttonsOf(const NGuildInfoItem&) const { return {}; }

private:
  Ref<LTableViewCell> row(const NGuildInfoItem& guild) const {
    return make<GuildRow>(GuildEntry{.id = guild.guildId,
                                     .signet = guild.guildSignet,
                                     .name = guild.guildName,
                                     .level = guild.guildLevel,
                                     .members = guild.guildCurCount,
                                     .room = guild.guildTotalCount,
                                     .text = KCommonFunction::getStringWithout(guild.guildDes, "\n"),
                                     .buttons = buttonsOf(guild)});
  }

  GuildList guilds_;
  LTableView* list_;
  // Repeats the current question. Declared last, it is destroyed first, before the list and the
  // guilds that an answer would touch.
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askGuilds(); }};
};

class UGuildRankLayer : public GuildListScreen {
public:
  UGuildRankLayer() : GuildListScreen("title_text_guild_rank.png", 24, 262) { askGuilds(); }

private:
  void askGuilds() override {
    guild()->request382(true, {this, [this](const GuildList& guilds) { showGuilds(guilds); }});
  }
};
const screens::Row ranking("UGuildRankLayer", [] { return make<UGuildRankLayer>(); });

class NGuildSearch : public GuildListScreen {
public:
  NGuildSearch() : GuildListScreen("guild_main_title_text.png", 54, 190) {
    const float y = size().h - D(57);
    field_ = put(this, make<EditBox>(DS(232, 30), slice("bg_words.png"), D(16)), {.at = {D(140), y}});
    field_->field().setPlaceholder(words("B-209"));
    field_->field().limit = 20;
    field_->field().bytes = 255;
    put(this, LMenu::create("menu_search.png"), {.at = {D(280), y}})->setTarget(this, &NGuildSearch::search);
    put(this, captioned("guild_search_rank_text.png", DS(90, 40), [] { pushScreen(screen("UGuildRankLayer")); }),
        {.at = DP(101, 31)});
    put(this,
        captioned("guild_search_createGuild_text.png", DS(90, 40), [] { pushScreen(screen("UGuildCreateLayer")); }),
        {.at = DP(219, 31)});
    askGuilds();
    notices::on(this, "guild", &NGuildSearch::enter);
  }

private:
  // He has founded one, or was taken in, perhaps while other screens come or go.
  void enter() {
    // With a guild id of 0 the test ends before enters_ is set, so a later notice can still get
    // through. Once opening has begun, further notices are turned away.
    if (!guild()->getGuildId() || std::exchange(enters_, true)) return;
    guild()->openGuild({this, [this](bool opened) {
                          // Cleared before the retry, which would otherwise be turned away by its
                          // own flag. A failure is tried again after a second if a change of
                          // screens is running; otherwise it waits for another notice.
                          enters_ = false;
                          if (!opened && LTabBarController::shareLTabBarController()->getReplaceRuning())
                            after("enter", 1, {this, &NGuildSearch::enter});
                        }});
  }

  void search() {
    const std::string name = field_->text();
    field_->field().close();
    if (name.empty()) return void(alert("B-209"));
    // Stays set after the field is emptied, so a reload repeats this search and not the general
    // list. An empty name never gets here.
    searched_ = name;
    // Clears the old rows at once and makes the coming result start at the top.
    showGuilds({});
    askGuilds();
    field_->setText("");
  }

  void askGuilds() override {
    const char* ifNone = searched_.empty() ? "B-389" : "X-057";
    // Carries the note chosen when the question was asked, whatever searched_ holds by the time
    // the answer comes.
    const Answer<GuildList> shown{this, [=, this](const GuildList& guilds) { showGuilds(guilds, ifNone); }};
    if (searched_.empty()) guild()->request382(false, shown);
    else guild()->request397(searched_, shown);
  }

  std::vector<RowButton> buttonsOf(const NGuildInfoItem& guild) const override {
    // A full guild, say 30 of 30, is listed without a button to apply.
    if (guild.guildCurCount >= guild.guildTotalCount) return {};
    // Copies the id, as the guild referred to may be gone from the list by the time of the tap.
    return {{.caption = "guild_search_apply.png", .tapped = [id = guild.guildId] {
               overlayScreen(screen("NGuildInputLayer", list({ApplicationInput, words("B-206"), id})));
             }}};
  }

  EditBox* field_;
  std::string searched_; // none: all that have room are listed
  bool enters_ = false;
};
const screens::Row search("NGuildSearch", [] { return make<NGuildSearch>(); });

} // namespace
