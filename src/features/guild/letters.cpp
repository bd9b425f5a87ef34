// What the guild's letters bring: requests to join, news of the player's membership, and wars with their battles.
#include "battle/replay/hooks.h"
#include "battle/replay/mode.h"
#include "battle/replay/scene.h"
#include "data/config.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "guild/guild.h"
#include "navigation/controller.h"
#include "navigation/news.h"
#include "network/manager.h"
#include "player/rewards.h"
#include "support/systems.h"
#include "tasks/tasks.h"
#include "ui/alerts.h"
#include "ui/awards.h"

#include <algorithm>

using namespace eng;

using Message = NGuildMessageInfoItem;

static auto* net() { return YNetManager::shareYNetManager(); }

// Empty pieces are dropped, so "a//b/" split at '/' gives "a" and "b". When no separator is left,
// find returns npos and the min turns it into the length of the text; the rest then becomes the
// last piece and the loop ends.
static std::vector<std::string> parts(std::string_view text, char separator) {
  std::vector<std::string> result;
  while (!text.empty()) {
    const size_t end = std::min(text.find(separator), text.size());
    if (end > 0) result.emplace_back(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return result;
}

// The player's own fights stand before the "-", and those of all behind it.
static Message messageOf(const Fields& fields) {
  // The order is that of the fields in the answer. These thirteen entries have to agree with the
  // width of 13 that lettersTold gives to groups.
  enum { Type, Id, Guild, Name, Leader, NewLeader, Contribution, ResType, ResCount, Fights, Text, Days, Opened };
  const std::string_view fights = fields.text(Fights);
  // "a/b-a/b/c" gives a and b as own fights, and a, b and c as all fights. Without a "-"
  // everything counts as own and the other list is empty; the second min below then keeps substr
  // from starting behind the end, which would throw.
  const size_t own = std::min(fights.find('-'), fights.size());
  return {.messageType = fields.num(Type),
          .messageId = fields.text(Id),
          .guildName = fields.text(Guild),
          .memberName = fields.text(Name),
          .masterName = fields.text(Leader),
          .masterNameNew = fields.text(NewLeader),
          .contribution = fields.num(Contribution),
          .resType = fields.num(ResType),
          .resCount = fields.num(ResCount),
          .ownFights = parts(fights.substr(0, own), '/'),
          .allFights = parts(fights.substr(std::min(own + 1, fights.size())), '/'),
          .message = fields.text(Text),
          .time = fields.num(Days),
          .opened = fields.flag(Opened)};
}

// Nobody waits for them but who reads them.
void NGuildManager::request384(bool reads) {
  // The flag decides three things: the field sent, whether the request is quiet, and whether a
  // refusal is shown. After any code but 0 the letters already held stay as they are.
  const YNetManager::Handler told{this, [=, this](bool failed, const Fields& answer) {
                                    const int code = answer.result(failed);
                                    if (code == 0) lettersTold(answer);
                                    else if (reads) refused(code, {"B-221"});
                                  }};
  reads ? net()->ask(384, {1}, told) : net()->askQuietly(384, {0}, told);
}

// Wherever he is, the player hears that he is a member now, or none any more.
void NGuildManager::lettersTold(const Fields& answer) {
  // The old list moves out, so messages_ is filled from nothing and letters that the server no
  // longer sends disappear. The old ids are still needed below to find out what is new.
  const GuildMessages known = std::exchange(messages_, {});
  for (auto& fields : answer.groups(1, 13)) messages_.push_back(messageOf(fields));
  tellLetters();
  // Only the first membership letter with an id not seen before is picked, even if several have
  // come at once.
  const auto news = std::ranges::find_if(messages_, [&](auto& one) {
    return (one.messageType == Message::Accepted || one.messageType == Message::Left) &&
           !std::ranges::count(known, one.messageId, &Message::messageId);
  });
  // The first list only sets the flag: nothing was known before it, so every old letter would pass
  // for news. The exchange stands on the left of the || so that the flag is set even when there is
  // nothing to tell.
  if (!std::exchange(hasLetters_, true) || news == messages_.end()) return;
  const bool accepted = news->messageType == Message::Accepted;
  // The letter must agree with the present state, or it is out of date: an acceptance is told only
  // while GuildId_ is set, a departure only while it is 0.
  if (accepted == (GuildId_ != 0)) tellNews(words(accepted ? "B-266" : "B-268", news->guildName, news->masterName));
}

// After a battle that he watches.
void NGuildManager::tellNews(const std::string& news) {
  // Without a tab bar the news is put off, and the ticker calls this method again until the bar is
  // there. The lambda holds its own copy of the text, because the reference may be gone by then.
  if (LTabBarController::shareLTabBarController()) alert(news);
  else later_ = Ticker(1, {this, [=, this] { tellNews(news); }}, -1, 1);
}

void NGuildManager::tellLetters() {
  // Both ways in which this file changes messages_, a new list and dropped letters, end here, so
  // the count and an open letters page follow the list.
  setNews("KMailBoxLayer", "guild", getMailCount());
  notices::post("guild letters");
}

int NGuildManager::getMailCount() const { return int(std::ranges::count(messages_, false, &Message::opened)); }

void NGuildManager::dropLetters(const std::vector<std::string>& ids) {
  std::erase_if(messages_, [&](auto& letter) { return std::ranges::count(ids, letter.messageId) > 0; });
  tellLetters();
}

// The letter has done its work, also when the server refuses.
void NGuildManager::request385(bool accept, const std::string& messageId) {
  net()->ask(385, {int(accept), messageId},
             {this, [this](bool failed, const Fields& answer) {
                // When the request itself has failed the letter stays and can be answered again.
                // With any other code it goes, under the id that the answer carries in field 1.
                const int code = answer.result(failed);
                if (code == Fields::failed) return;
                tellRefusal(code, {"B-223", "B-225", "B-226", "B-227", "B-228", "B-221", "Z-001"});
                dropLetters({answer.text(1)});
              }});
}

void NGuildManager::request400(const std::vector<std::string>& messageIds, Answer<> told) {
  net()->ask(400, Fields(messageIds), {this, [=, this](bool failed, const Fields& answer) {
                                         const int code = answer.result(failed);
                                         // The letters are dropped before told runs, so the caller
                                         // already finds the shorter list. It hears the code after
                                         // a refusal too.
                                         if (!refused(code, {"B-221"})) {
                                           alert("B-244");
                                           dropLetters(messageIds);
                                         }
                                         told(code);
                                       }});
}

void NGuildManager::request425(const std::string& messageId) {
  net()->ask(425, {messageId},
             {this, [=, this](bool failed, const Fields& answer) {
                // Fields 1 and 2 are the type and the count of the reward. A refusal returns
                // before anything is granted, and the letter stays in the list.
                const int code = answer.result(failed, 2);
                if (code != 0) return tellRefusal(code, {"B-221", "B-229", "B-223", "A-296"});
                // The task only lends its title to the alert; when it is not found the title is
                // empty and the reward is still granted.
                const auto* task =
                    YTaskSystem::shareYTaskSystem()->getTaskInfoByTaskId(config::num("Guild_War_Win_Taskid"));
                auto reward = make<YDropNode>(answer.num(1), 0, 0, answer.num(2));
                LAwardAlertView::shareAwardAlertView()->addAlert(reward, task ? task->getTaskFinishTitle() : "");
                reward->getAwardLogic();
                dropLetters({messageId});
              }});
}

// Wars.

constexpr int guildVideo = 2;

// Tells the next battle, or none when it cannot be had any more. While its answer is lost, it stays the next one.
void NGuildManager::askFight(Call<void(Ref<BattleInitInfo>)> told, Call<void()> lost) {
  enum { Code, Kind, Size };
  // A lost answer leaves fights_ untouched, so the next call asks for the same battle. Any answer
  // that arrives, a refusal too, takes the first id off, so a battle that cannot be had does not
  // block those behind it. The list is tested again because it may have changed since the question
  // was sent.
  const auto heard = [=, this](bool failed, const Fields& answer) {
    if (failed) return lost();
    if (!fights_.empty()) fights_.erase(fights_.begin());
    told(answer.result(failed, Size) == 0 ? BattleInitInfo::read(answer, Size) : nullptr);
  };
  // fights_ must not be empty here; both callers see to that.
  net()->ask(361, {guildVideo, report_.messageId, fights_[0]}, {this, heard});
}

void NGuildManager::playFights(const Message& report, const std::vector<std::string>& fights) {
  if (fights.empty()) return;
  // Both are copied into the manager, for they outlive the letter's row: report_ serves the later
  // requests and getFightResult, and fights_ shrinks with each answer.
  report_ = report;
  fights_ = fights;
  askFight([](Ref<BattleInitInfo> battle) {
    if (battle) BattleScene::replaceToPvpReplayScene(battle, guildVideo, false);
    else alert("B-963");
  });
}

// True means only that a request is under way; the battle comes with the notice, and is null when
// the server refuses. With two fights, playFights takes the first, one call here asks for the
// second, and after its answer the next call returns false.
bool NGuildManager::requstNextFight() {
  if (fights_.empty()) return false;
  askFight([](Ref<BattleInitInfo> battle) { notices::post("NGuildRefreshFightContinuNotify", battle); },
           BattleMode::unanswered);
  return true;
}

// The replay reaches the guild through these hooks alone. Each of them fetches the manager when it
// is called, so no pointer to it is kept.
static const systems::Hook launch(systems::Launch::Player, [] {
  const auto guild = NGuildManager::shareGuildSystem;
  battleHooks.guild.requstNextFight = [=] { return guild()->requstNextFight(); };
  battleHooks.guild.cleanFightData = [=] { guild()->cleanFightData(); };
  battleHooks.guild.result = [=] { return guild()->getFightResult(); };
});

// Built from the report that playFights kept last, whichever of its battles were watched. A count
// of 0 leaves the drops unset.
Ref<WPvpIntegralResultInfo> NGuildManager::getFightResult() const {
  auto result = make<WPvpIntegralResultInfo>();
  result->setCurScore(report_.contribution);
  if (report_.resCount > 0) result->setdropArr({make<YDropNode>(report_.resType, 0, 0, report_.resCount)});
  return result;
}
