/*
 * Keeps the messages about battles with other players, words them, and starts their records.
 * Request 364 fetches the whole list, 363 deletes from it and then fetches it again, and 361 gets
 * the record of one battle and switches to the replay. Each good list replaces the old one before
 * the news count is set and the listeners are told, so they find it complete.
 */
#include "mail/battle_messages.h"

#include "battle/replay/scene.h"
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "navigation/news.h"
#include "network/manager.h"
#include "support/systems.h"
#include "ui/alerts.h"

static const systems::Hook clean(systems::Clean::Tasks, BattleMessages::cleanBattleMessages);
static const systems::Hook load(systems::Load::Videos,
                                [] { BattleMessages::shareBattleMessages()->protocol_364_videoList(); });

// Their words.

std::string KVideoMessageInfoModel::title() const {
  struct Title {
    const char *today, *before;
  };
  // The first test relies on the order of the enum: whatever is not above LadderRevenge counts as
  // a ladder battle.
  const Title title = battleType <= LadderRevenge   ? Title{"B-469", "B-470"}
                      : battleType == FriendRaid    ? Title{"A-225", "A-226"}
                      : battleType == WarPrediction ? Title{"A-265", "A-265"}
                                                    : Title{"A-266", "A-267"};
  // time counts days. With 0 the title for today is used, and with 3 the other one, which is given
  // the 3.
  return time > 0 ? words(title.before, time) : words(title.today);
}

std::string KVideoMessageInfoModel::text() const {
  // The format comes from the config and is given the name first and the rank second, so both
  // texts have to take them in this order.
  const auto told = [this](const char* won, const char* lost) {
    return eng::fmt(config::text(isWon ? won : lost), nickName, rank);
  };
  switch (battleType) {
  case LadderAttack: return told("Be_Under_Attacked_Win", "Be_Under_Attacked_Lose");
  case LadderRevenge: return told("Be_Revenged_Win", "Be_Revenged_Lose");
  case FriendRaid: return isWon ? words("A-227", nickName) : words("A-228", nickName, rank);
  case WarPrediction: return nickName;
  case WarRound: return isWon ? words("A-246", matchType, nickName) : words("A-245", matchType, nickName);
  // A win in this stage has no text, so the result is empty, and whoever shows it must cope with
  // that. The same holds for the cases below.
  case WarQualifier: return isWon ? "" : words("A-248", words("A-255"), nickName);
  case WarGroupStage: return isWon ? "" : words("A-248", words("A-254"), nickName);
  default: return isWon ? "" : words("A-245", matchType, nickName);
  }
}

// The list.

bool BattleMessages::init() {
  // Requests for 364 carry no callback of their own, so their answer is registered here once. 363
  // and 361 pass theirs along with the request.
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{364, &BattleMessages::protocolCallback364}});
  // Attacks come while he plays.
  eng::notices::on(this, "home", [this] { protocol_364_videoList(false); });
  return true;
}

void BattleMessages::protocol_364_videoList(bool wait) {
  auto* net = YNetManager::shareYNetManager();
  // Either way the answer ends in protocolCallback364(); the choice is only whether the request is
  // watched for a timeout.
  wait ? net->sendDataAndTestTimeout(364) : net->sendDataToGameConnectServer(364);
}

// After a failure the old messages stay, and neither the news nor the listeners hear of it.
void BattleMessages::protocolCallback364(bool failed, const Fields& answer) {
  enum { Code, Count, Messages };
  // These names are positions within one message, and Width is their number, 9. A new field must
  // go before Width and in the server's order. The messages begin at field 2, so the second one
  // starts at 11.
  enum { Id, User, Name, Type, Won, RankOrRound, CanRevenge, Days, Power, Width };
  if (answer.result(failed, Count) != 0) return;
  messages_.clear();
  for (auto& fields : answer.groups(Messages, Width)) {
    KVideoMessageInfoModel message{.messageId = fields.text(Id),
                                   .userId = fields.text(User),
                                   .nickName = fields.text(Name),
                                   .battleType = fields.num(Type),
                                   .isWon = fields.num(Won) == 1,
                                   .canRevenge = fields.flag(CanRevenge),
                                   .time = fields.num(Days),
                                   .teamPower = fields.num(Power)};
    // The same field has two meanings: the name of the match for a war round, and the opponent's
    // rank as a number for the other types. That is why it is read only once the type is known.
    if (message.battleType == WarRound) message.matchType = fields.text(RankOrRound);
    else message.rank = fields.num(RankOrRound);
    messages_.push_back(std::move(message));
  }
  setNews("KMailBoxLayer", "battles", int(messages_.size()));
  listeners_.tell(&BattleMessagesNotification::requestVideoListNotification);
}

void BattleMessages::protocol_363_deleteVideo(const std::vector<std::string>& messageIds, Answer<> told) {
  YNetManager::shareYNetManager()->ask(363, Fields(messageIds), {this, [=, this](bool failed, const Fields& answer) {
                                                                   // Nothing is removed locally; the fresh list shows
                                                                   // what has gone. It is requested even if the server
                                                                   // refused the deletion, since only a failed request
                                                                   // prevents it. told is called without waiting for
                                                                   // that list, so the messages are still the old ones
                                                                   // at that moment.
                                                                   if (!failed) protocol_364_videoList();
                                                                   told(answer.result(failed));
                                                                 }});
}

// Records.

void BattleMessages::protocol_361_playVideo(int kind, const std::string& id, bool fromOtherSide) {
  YNetManager::shareYNetManager()->ask(361, {kind, id}, [=](bool failed, const Fields& answer) {
    enum { Code, Kind, Size };
    // A failed request ends here without a word. The alert below is for an answer that came but
    // holds no battle to play.
    if (failed) return;
    auto battle = answer.result(failed, Size) == 0 ? BattleInitInfo::read(answer, Size) : nullptr;
    // The kind comes from the answer and not from the request, so the server decides how the
    // record is shown.
    if (battle) BattleScene::replaceToPvpReplayScene(battle, answer.num(Kind), fromOtherSide);
    else alert("B-963");
  });
}

void BattleMessages::playVideo(const KVideoMessageInfoModel& message) {
  const int type = message.battleType;
  // Relies on the enum keeping the war stages together, from WarQualifier to WarRound.
  const bool war = type >= WarQualifier && type <= WarRound;
  using enum BattleScene::Video;
  // WarRound lies within the war range too, so it has to be tested before war. Types that match
  // none of the tests, such as the ladder battles, are played as PvpVideo.
  const int kind = type == FriendRaid ? FriendVideo : type == WarRound ? WarTurnVideo : war ? WarVideo : PvpVideo;
  // Outside the war, records are always shown from the other side. For war battles canRevenge
  // decides it, so there the field picks the side of the view.
  protocol_361_playVideo(kind, message.messageId, !war || message.canRevenge);
}
