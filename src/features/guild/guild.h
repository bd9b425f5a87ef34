#pragma once
// The player's guild, and everything that he can ask of guilds:
//
//   auto* guild = NGuildManager::shareGuildSystem();
//   notices::on(this, "guild", &Screen::refresh);         // after every change of what its getters tell
//   guild->request397(name, {this, &Screen::showGuilds}); // void showGuilds(const GuildList&)
//   guild->request399(signet, {this, &Screen::changed});  // void changed(int code)
//
// Who asks is told the server's code, 0 for success; the player knows by then, also why he was refused. Lists come only
// with a success. What an answer costs and gives has been taken and given.
//
// Screens open each other by name: "NGuildSearch" for who is in no guild, "NGuildOther" with the number of a guild,
// "UGuildCreateLayer", "UGuildRankLayer", "GuildShopLayer", "GuildDonateLayer", "UGuildSignetLayer"; and
// "NGuildInputLayer", an overlay for what the player writes, with list({kind, text so far, number of the guild}).
#include "engine/draw/sprite.h"
#include "engine/scene/stage.h"
#include "guild/records.h"
#include "network/fields.h"
#include "support/property.h"
#include "support/single.h"

class BattleInitInfo;
class WPvpIntegralResultInfo;

enum NGuildInputType { DescriptionInput = 1, ApplicationInput };

class NGuildManager : public eng::Object {
public:
  static NGuildManager* shareGuildSystem() { return Single<NGuildManager>::share(); }
  static NGuildManager* isExistGuildSystem() { return Single<NGuildManager>::peek(); }
  static void cleanGuildSystem() { Single<NGuildManager>::clean(); }
  bool init() override;

  // The player's guild. All is 0 when he is in none.
  PROP(int, GuildId)
  PROP(int, GuildLevel)
  PROP(int, GuildExp) // since that level
  PROP(int, GuildSkillId)
  PROP(int, SignetSkillId)
  PROP(int, GuildContribution) // that he can spend
  PROP(int, CanContribution)   // that he can still gain today
  PROP(GuildMemberType, MemberType)
  // Its war: whom it fights, 0 while the leader has not chosen; who takes part; and the player, see GuildStart::Status.
  PROP(int, FightGuildId)
  PROP(int, FightCount)
  PROP(int, FightTotalCount)
  PROP(int, FightStatus)
  int64_t getRemainTime() const; // seconds until it is disbanded, 0 when it is not
  const std::vector<NGuildIconInfoItem>& getGuildIconInfoArray() const { return neighbours_; }
  const NGuildOtherInfoModel& getMyGuild() const { return own_; } // with its members, once request388 is answered
  void rectifyGuildContribution(int change);

  static eng::Ref<eng::Sprite> getResIcon(int kind); // what a victory over a guild brings; none for other kinds
  static int getGuildLvSkillID(int level);           // -1 when there is no such level

  // The way in: the page of the guild, or the search for who is in none; and the team for its war.
  void openGuild(Answer<bool> opened = {}); // false: he stays where he is
  void openFight();
  void askAll();                                               // quietly, for all that is known
  void requstGuildSkill(Answer<> told = {}, bool wait = true); // all about the player's guild
  void request386();                                           // what others have changed on its page

  // All guilds.
  void request381(const std::string& name, const std::string& description, Answer<> told = {}); // founds one
  void request382(bool ranking, Answer<GuildList> shown);                                       // or those to join
  void request383(int guildId, const std::string& text, Answer<> told = {});                    // applies
  void request394(int guildId, Answer<NGuildOtherInfoModel> shown);
  void request397(const std::string& name, Answer<GuildList> shown); // searches

  // What members do.
  void request388(bool wait = true);                                                    // who they are
  void request389();                                                                    // leaves
  void request392(const std::string& uid, Answer<> told = {});                          // cheers somebody
  void request396(const std::vector<std::string>& goods, int cost, Answer<> told = {}); // takes goods from the shop
  enum Donation { Coins = 1, Diamonds, Heroes = 4, Equipment };
  void request398(Donation kind, int amount, const std::vector<std::string>& ids = {}, Answer<> told = {});

  // What their leader does.
  void request390(const std::vector<std::string>& uids, Answer<> told = {}); // sends members away
  void request391(bool disband, Answer<> told = {});                         // or keeps the guild after all
  void request393(const std::string& description, Answer<> told = {});
  void request399(int signet, Answer<> told = {});
  void request421(const std::string& uid, Answer<> told = {}); // makes somebody else the leader
  void request423(int guildId, Answer<> told = {});            // chooses whom to fight
  void request424(Answer<> told = {});                         // looks for other neighbours

  // Letters. Each change of them posts the notice "guild letters".
  const GuildMessages& getMessages() const { return messages_; }
  int getMailCount() const; // that he has not read
  void request384(bool reads);
  void request385(bool accept, const std::string& messageId);                      // an application
  void request400(const std::vector<std::string>& messageIds, Answer<> told = {}); // deletes them
  void request425(const std::string& messageId);                                   // takes the reward of a war

  // The battles of a war, which are shown one after another; then comes its result.
  void playFights(const NGuildMessageInfoItem& report, const std::vector<std::string>& fights);
  bool requstNextFight(); // if there is one: then the notice "NGuildRefreshFightContinuNotify" with it, or with none
  void cleanFightData() { fights_.clear(); }
  eng::Ref<WPvpIntegralResultInfo> getFightResult() const;

  static void closeWithGuild(eng::Node* box); // as soon as the player is in another one, or in none any more

private:
  using Reasons = std::vector<const char*>; // why the server refuses, as refused() takes them
  struct Deed {
    int command;
    Fields request;
    Reasons reasons;
    int lastField = 0; // that a success has to bring
    int timeoutMs = -1;
  };
  void change(const Deed& deed, const eng::Call<void(const Fields&)>& done, const Answer<>& told = {});
  void tellRefusal(int code, const Reasons& reasons);
  void changed() const;
  void forgetGuild();
  void readPage(const Fields& answer);
  void readMembers(const Fields& answer);
  bool openPage(bool failed, const Fields& answer);
  int infoTold(bool failed, const Fields& answer);
  void readNeighbours(const Fields& answer, int from);
  static NGuildOtherInfoModel headOf(const Fields& answer);
  void lettersTold(const Fields& answer);
  void tellNews(const std::string& news);
  void dropLetters(const std::vector<std::string>& ids);
  void tellLetters();

  std::vector<NGuildIconInfoItem> neighbours_;
  NGuildOtherInfoModel own_;
  GuildMessages messages_;
  bool hasLetters_ = false; // they were read since the login
  eng::Ticker later_;
  int64_t dismissTime_ = 0; // by the server's clock
  // Of the war that is shown.
  void askFight(eng::Call<void(eng::Ref<BattleInitInfo>)> told, eng::Call<void()> lost = {});
  NGuildMessageInfoItem report_;
  std::vector<std::string> fights_; // those that are still to be shown
};
