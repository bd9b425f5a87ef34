/*
 * Keeps what is known of the player's guild, fills it from the server's answers and posts the
 * notice "guild" when it changes, upon which screens read the getters again. Requests that alter
 * the guild can go through change(), which applies a success, posts the notice and then tells the
 * caller; a refusal leads to a message and to asking for everything anew. Opening the guild takes
 * two requests: 387 tells whether there is one, and 386 brings its page or the reason why it stays
 * shut. Losing the guild ends in forgetGuild, which sets the values back to those of a player
 * without one.
 */
#include "guild/guild.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "engine/io/prefs.h"
#include "navigation/controller.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "network/manager.h"
#include "player/cards.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "player/vigor.h"
#include "support/systems.h"
#include "team/pre_battle.h"
#include "team/special_starts.h"
#include "ui/alerts.h"

#include <algorithm>

using namespace eng;

static auto* net() { return YNetManager::shareYNetManager(); }
static auto* guild() { return NGuildManager::shareGuildSystem(); }

static const systems::Hook clean(systems::Clean::Guild, NGuildManager::cleanGuildSystem);
static const systems::Hook load(systems::Load::Guild, [] { guild()->askAll(); });
static const systems::Hook launch(systems::Launch::Player, [] {
  // Lets other code change the contribution through playerHooks without knowing the guild manager.
  playerHooks.guildContribution = [](int change) { guild()->rectifyGuildContribution(change); };
});
static const CardBonus bonus(CardBonus::Guild, [](const KCardInfoModel&) {
  // Looks for the manager without creating it, and a card gets an empty list while there is none.
  // With a manager but no guild, the list holds two zeros.
  const auto* guild = NGuildManager::isExistGuildSystem();
  return guild ? std::vector{guild->getGuildSkillId(), guild->getSignetSkillId()} : std::vector<int>();
});

bool NGuildManager::init() {
  notices::on(this, "GuildMessageGetCountNotify", &NGuildManager::askAll); // a letter has come, or the guild has news
  notices::on(this, "W_Request_Guild_Info_Notification", [this] {          // the player joins the war
    FightStatus_ = GuildStart::Joined;
    // Counts the player at once, so that screens need not wait; the answer to request386 then
    // replaces the number with the server's.
    FightCount_++;
    changed();
    request386(); // others may have joined, too
  });
  return true;
}

// What is known.

void NGuildManager::changed() const { notices::post("guild"); }

// Sets everything back that belongs to one guild, but leaves the letters, as they are not part of
// it. A new field of the guild has to be added here too, or it would outlive the guild. The notice
// comes last, when all getters agree.
void NGuildManager::forgetGuild() {
  for (int* value : {&GuildId_, &GuildLevel_, &GuildExp_, &GuildSkillId_, &SignetSkillId_, &GuildContribution_,
                     &CanContribution_, &FightGuildId_, &FightCount_, &FightTotalCount_, &FightStatus_})
    *value = 0;
  MemberType_ = Member;
  dismissTime_ = 0;
  neighbours_.clear();
  own_ = {};
  changed();
}

void NGuildManager::rectifyGuildContribution(int change) {
  // The contribution does not fall below 0: 30 with a change of -50 becomes 0.
  GuildContribution_ = std::max(0, GuildContribution_ + change);
  changed();
}

int64_t NGuildManager::getRemainTime() const {
  if (!dismissTime_) return 0;
  auto* user = KUserInformationModel::shareKUserInformationModel();
  // The end is given in the server's time and is converted before the device's time is taken off,
  // so a wrong clock on the device does not matter. A moment that has passed gives 0, the same as
  // no disbanding at all.
  return std::max<int64_t>(0, user->toDevice(dismissTime_) - user->deviceTime());
}

Ref<Sprite> NGuildManager::getResIcon(int kind) {
  static const std::map<int, const char*> icons = {{1, "jinbi.png"},
                                                   {2, "mozuan.png"},
                                                   {8, "card_ghost_icon.png"},
                                                   {11, "equip_smelt.png"},
                                                   {12, "equip_rare_smelt.png"},
                                                   {13, "cardCoreSingularity.png"},
                                                   {18, "normal_marking.png"}};
  const auto icon = icons.find(kind);
  // An unknown kind gives a null reference, which the caller has to expect.
  return icon == icons.end() ? nullptr : picture(icon->second);
}

int NGuildManager::getGuildLvSkillID(int level) {
  const std::string row = config::text("Config_of_Guild_Level", level); // "experience/skill"
  const auto slash = row.find('/');
  // From "500/1203" it takes 1203. A row without a slash gives -1.
  return slash == row.npos ? -1 : toInt(std::string_view(row).substr(slash + 1));
}

// What changes the guild goes this way: the player hears why the server refuses, and everybody of the change.
void NGuildManager::change(const Deed& deed, const Call<void(const Fields&)>& done, const Answer<>& told) {
  net()->ask(deed.command, deed.request,
             {this,
              [=, this](bool failed, const Fields& answer) {
                // Besides the failure flag, result() is told the last field that the deed needs,
                // so that done can read up to there.
                const int code = answer.result(failed, deed.lastField);
                if (code == 0) {
                  // The order matters: done stores the new values, changed() lets the screens read
                  // them, and told runs last, when everything is up to date. After a refusal done
                  // is skipped, but told still gets the code.
                  done(answer);
                  changed();
                } else tellRefusal(code, deed.reasons);
                told(code);
              }},
             deed.timeoutMs);
}

// What the player sees is old by now.
void NGuildManager::tellRefusal(int code, const Reasons& reasons) {
  // A code of 0 or less is no refusal by the server, so there is no reason to show and nothing is
  // asked again.
  if (code <= 0) return;
  // Codes count from 1 and the list from 0, so code 2 shows the second reason. A null entry or a
  // code beyond the list shows no message, yet the data is still refreshed.
  if (const char* reason = size_t(code) <= reasons.size() ? reasons[size_t(code) - 1] : nullptr) alert(reason);
  askAll();
}

// The letters last: by then it is known what they tell of.
void NGuildManager::askAll() {
  requstGuildSkill({}, false);
  // Tests what earlier answers have left in GuildId_, as the one to the request above is not
  // awaited. The members are asked for again only if they were loaded before.
  if (GuildId_) request386();
  if (!own_.members.empty()) request388(false);
  request384(false);
}

// The way in.

void NGuildManager::requstGuildSkill(Answer<> told, bool wait) {
  // Both ways share one handler, so the values are stored alike whether or not the player has to
  // wait.
  const YNetManager::Handler heard{this,
                                   [=, this](bool failed, const Fields& answer) { told(infoTold(failed, answer)); }};
  wait ? net()->ask(387, {}, heard) : net()->askQuietly(387, {}, heard);
}

// Stores the answer to 387. Being in no guild is a success here: it clears the values and returns
// 0, so callers have to look at GuildId_ as well as at the code. Other codes leave the old values
// untouched.
int NGuildManager::infoTold(bool failed, const Fields& answer) {
  // The positions of the fields in the answer, so the order of these names must not change.
  enum { Code, Guild, Signet, Skill, Experience, Level, Contribution, Allowance, Fight };
  constexpr int inNoGuild = 1;
  const int code = answer.result(failed, Guild);
  if (code == inNoGuild || (code == 0 && answer.num(Guild) == 0)) {
    forgetGuild();
    return 0;
  }
  if (code != 0) return code;
  GuildId_ = answer.num(Guild);
  SignetSkillId_ = answer.num(Signet);
  GuildSkillId_ = answer.num(Skill);
  GuildExp_ = answer.num(Experience);
  GuildLevel_ = answer.num(Level);
  GuildContribution_ = answer.num(Contribution);
  CanContribution_ = answer.num(Allowance);
  FightStatus_ = answer.num(Fight);
  changed();
  return 0;
}

static bool openSearch() {
  const bool opened = openScreen(screen("NGuildSearch"));
  // The guide starts only if the search has really opened.
  if (opened) guideOnce(38, 1126);
  return opened;
}

void NGuildManager::openGuild(Answer<bool> opened) {
  requstGuildSkill({this, [=, this](int code) {
                      // The second request goes out only when the first has confirmed a guild, and
                      // openPage decides about its answer. Without a guild the search opens
                      // instead; after a failure nothing opens, and opened hears false.
                      if (code == 0 && GuildId_) return net()->ask(386, {}, this, &NGuildManager::openPage, opened);
                      opened(code == 0 && openSearch());
                    }});
}

void NGuildManager::closeWithGuild(Node* box) {
  // The notice comes after any change of the guild, so the number is remembered now and compared
  // later. A mere gain in experience leaves the box open.
  notices::on(box, "guild", [box, id = guild()->getGuildId()] {
    if (guild()->getGuildId() != id) closeScreen(box);
  });
}

void NGuildManager::openFight() {
  // The status is fetched first, because the player may have joined since it was last read.
  // Without a guild, or after a failure, no screen is opened.
  requstGuildSkill({this, [this](int code) {
                      if (code != 0 || !GuildId_) return;
                      // The server's number is forced into the range of the enum before the cast,
                      // so a value above Running counts as Running.
                      auto start =
                          make<GuildStart>(GuildStart::Status(std::clamp(FightStatus_, 0, int(GuildStart::Running))));
                      // The listener captures a plain pointer, so that it does not itself hold on
                      // to start. It serves the case that the player joins while the team screen
                      // is open.
                      notices::on(start.get(), "guild", [start = start.get()] {
                        if (guild()->getFightStatus()) start->joined();
                      });
                      pushScreen(make<WStarGameLayer>(start));
                    }});
}

// The page of the guild.

enum { Done, InNoGuild, GuildFailed, GuildGone, Closed, Ends }; // results
enum { Code, Type, DismissTime, Target, Fighters, FighterPlaces, Neighbours };
constexpr auto noticed = "guild_dimiss_gm"; // that his guild is going to end

void NGuildManager::request386() {
  net()->askQuietly(386, {}, {this, [this](bool failed, const Fields& answer) {
                                const int code = answer.result(failed, FighterPlaces);
                                // Only these two results bring a page. The others are passed over
                                // in silence, since this request runs in the background; openPage
                                // deals with them when the player enters.
                                if (code == Done || code == Ends) readPage(answer);
                              }});
}

void NGuildManager::readPage(const Fields& answer) {
  // A guild that is not about to end clears the mark, so that a later disbanding is announced
  // again.
  if (answer.num(Code) == Done) prefs::set(noticed, false);
  MemberType_ = answer.num(Type) ? Leader : Member;
  dismissTime_ = answer.num64(DismissTime);
  FightGuildId_ = answer.num(Target);
  FightCount_ = answer.num(Fighters);
  FightTotalCount_ = answer.num(FighterPlaces);
  readNeighbours(answer, Neighbours);
  changed();
}

// Returns true when a screen has opened or will open after a message, and false when the player
// stays where he is.
bool NGuildManager::openPage(bool failed, const Fields& answer) {
  const int code = answer.result(failed, FighterPlaces);
  // Builds the action of a leave button: a question first, then request389 if the player agrees,
  // or stay if he does not.
  const auto leave = [this](const Call<void()>& stay) {
    return Call<void()>{this, [=, this] { ask("B-203", {this, &NGuildManager::request389}, stay); }};
  };
  switch (code) {
  case Done: break;
  case InNoGuild: tellRefusal(code, {"B-229"}); return false;
  case GuildFailed: alert("B-221"); [[fallthrough]];
  case GuildGone: {
    // The search opens before forgetGuild posts its notice, so listeners learn of the loss when
    // the next screen is already there.
    const bool opened = openSearch();
    forgetGuild();
    return opened;
  }
  case Closed: {
    // With this result field 1 holds the seconds that are left, not the member type. 3725 of them
    // are shown as 1 hour, 2 minutes and 5 seconds.
    const int64_t left = answer.num64(1);
    const std::string text = words("B-249", int(left / 3600), int(left % 3600 / 60), int(left % 60));
    // The leader just reads the time, whereas a member is also offered to leave. The type is the
    // one known from earlier, as this answer does not bring it.
    if (MemberType_ == Leader) alert(text);
    else GAlertView::create(text, {{words("B-208"), leave({})}, {words("T-009")}});
    return false;
  }
  case Ends:
    if (!prefs::flag(noticed)) {
      // The mark is set before the page is asked for again. The second answer then finds it and
      // goes on to readPage, where otherwise the warning would come back without end.
      prefs::set(noticed, true);
      const Call<void()> enter{this, [this] { net()->ask(386, {}, this, &NGuildManager::openPage); }};
      if (answer.num(Type) == Leader) alert("B-202", enter);
      else GAlertView::create("B-202", {{words("B-208"), leave(enter)}, {words("T-009"), enter}});
      return true; // after that
    }
    break;
  default: return false;
  }
  readPage(answer);
  return openScreen(screen("NGuildMain"));
}

// The tab opens what the server tells: there is no screen yet. When there will be none, the player stays where he is.
static const screens::Row tab("NGuildManager", []() -> Ref<Node> {
  guild()->openGuild([](bool opened) {
    auto* main = LTabBarController::shareLTabBarController();
    // If nothing opens, the tab bar is told to change its last button, for no new screen does it.
    // The controller may be missing.
    if (main && !opened) main->getTabBar()->changeLastBtnSprite();
  });
  return nullptr;
});

// Replaces the neighbours with the groups that start at the given field. Width comes last in the
// enum and so equals the fields of one group, here 5; a new field belongs before it. Posting the
// notice is left to the caller.
void NGuildManager::readNeighbours(const Fields& answer, int from) {
  enum { Id, Name, Level, Signet, Resource, Width };
  neighbours_.clear();
  for (auto& fields : answer.groups(from, Width))
    neighbours_.push_back({.guildId = fields.num(Id),
                           .guildLevel = fields.num(Level),
                           .guildSignet = fields.num(Signet),
                           .guildRes = fields.num(Resource),
                           .guildName = fields.text(Name)});
}

// All guilds.

void NGuildManager::request381(const std::string& name, const std::string& description, Answer<> told) {
  // The reasons stand in the order of the server's codes, and the 3 demands the fields up to the
  // guild's skill, which are read below.
  change(
      {381, {name, description}, {"B-247", "B-224", "B-248", "B-221", "B-129"}, 3},
      [this](const Fields& answer) {
        // Clears first, so that nothing of an earlier guild remains; experience and contribution
        // thereby start at 0. What the answer does not tell is filled in here: level 1, a full
        // allowance from the config, and the founder as leader.
        forgetGuild();
        GuildId_ = answer.num(1);
        SignetSkillId_ = answer.num(2);
        GuildSkillId_ = answer.num(3);
        GuildLevel_ = 1;
        CanContribution_ = config::num("Config_of_Guild_Contribute_Limit");
        MemberType_ = Leader;
        // Takes the price off the known balance, since the answer brings no new one.
        KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-config::num("Config_of_Guild_Cost"));
      },
      told);
}

static GuildList guildsOf(const Fields& answer) {
  enum { Id, Name, Level, Description, Signet, Members, Room, Width };
  GuildList guilds;
  // Field 0 is the result, so the groups of seven start at 1.
  for (auto& fields : answer.groups(1, Width))
    guilds.push_back({.guildId = fields.num(Id),
                      .guildLevel = fields.num(Level),
                      .guildSignet = fields.num(Signet),
                      .guildCurCount = fields.num(Members),
                      .guildTotalCount = fields.num(Room),
                      .guildName = fields.text(Name),
                      .guildDes = fields.text(Description)});
  return guilds;
}

void NGuildManager::request382(bool ranking, Answer<GuildList> shown) {
  // Lists of guilds change nothing that the getters tell, so they bypass change() and post no
  // notice. After a refusal shown is not called.
  net()->ask(382, {int(ranking)}, {this, [=](bool failed, const Fields& answer) {
                                     if (!refused(answer.result(failed), {"B-221"})) shown(guildsOf(answer));
                                   }});
}

void NGuildManager::request397(const std::string& name, Answer<GuildList> shown) {
  net()->ask(397, {name}, {this, [=](bool failed, const Fields& answer) {
                             if (!refused(answer.result(failed), {"B-221", "B-223"})) shown(guildsOf(answer));
                           }});
}

void NGuildManager::request383(int guildId, const std::string& text, Answer<> told) {
  // An application leaves the player's guild as it is, so success gives a message instead of a
  // notice. A refusal still asks for everything again.
  net()->ask(383, {guildId, text}, {this, [=, this](bool failed, const Fields& answer) {
                                      const int code = answer.result(failed);
                                      if (code == 0) alert("B-222");
                                      else tellRefusal(code, {"B-223", "B-224", "B-221"});
                                      told(code);
                                    }});
}

// The last field of the head differs between the player's own guild and others.
NGuildOtherInfoModel NGuildManager::headOf(const Fields& answer) {
  // The initialisers follow the order of the struct's members, as C++ demands, and not that of the
  // answer; hence the numbers jump. Field 7 is left to the caller.
  return {.guild = {.guildId = answer.num(1),
                    .guildLevel = answer.num(3),
                    .guildSignet = answer.num(5),
                    .guildCurCount = answer.num(6),
                    .guildName = answer.text(2),
                    .guildDes = answer.text(4)}};
}

void NGuildManager::request394(int guildId, Answer<NGuildOtherInfoModel> shown) {
  enum { Resource = 7, Members };
  enum { User, Name, Identity, Fights, Attack, Hero, Breakthroughs, Level, Width };
  net()->ask(394, {guildId}, {this, [=](bool failed, const Fields& answer) {
                                // The head has to be complete up to field 7. The members follow
                                // from field 8 in groups of eight, and a guild without any gives
                                // an empty list.
                                if (refused(answer.result(failed, Resource), {"B-223"})) return;
                                auto guild = headOf(answer);
                                guild.guild.guildRes = answer.num(Resource);
                                for (auto& fields : answer.groups(Members, Width))
                                  guild.members.push_back({.uid = fields.text(User),
                                                           .userName = fields.text(Name),
                                                           .identity = fields.num(Identity) ? Leader : Member,
                                                           .attack = fields.num(Attack),
                                                           .fights = fields.flag(Fights),
                                                           .heroId = fields.num(Hero),
                                                           .breakthroughtLevel = fields.num(Breakthroughs),
                                                           .userLevel = fields.num(Level)});
                                shown(guild);
                              }});
}
