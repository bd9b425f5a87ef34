/*
 * Feeds the notice board from two sources: the operator's texts, which go round, and the players'
 * notices, which are taken once. A round starts with each of the operator's texts; after that, up
 * to five notices of players come between two of them. The board's hooks drive it: begin starts a
 * round, next asks for one more notice.
 */
#include "chat/loudspeaker.h"

#include "network/manager.h"
#include "player/user.h"
#include "support/systems.h"

static auto* speaker() { return RCCLoudSpeakController::shareRCCLoudSpeakController(); }
static const systems::Hook launch(systems::Launch::Player, [] {
  noticeHooks = {.begin = [] { speaker()->request13pro(); }, .next = [] { speaker()->requestUINotice(); }};
});
static const systems::Hook load(systems::Load::Messages, [] { speaker(); }); // hears from now on
static const systems::Hook clean(systems::Clean::Player, RCCLoudSpeakController::cleanRCCLoudSpeakController);

bool RCCLoudSpeakController::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(
      this, {{112, &RCCLoudSpeakController::protocolCallback112}});
  return true;
}

void RCCLoudSpeakController::request13pro() {
  // With the same version the texts at hand are used again, without a request.
  if (KUserInformationModel::shareKUserInformationModel()->getLoudspeakerVersion() == version_) return beginAnew();
  YNetManager::shareYNetManager()->askQuietly(13, {}, {this, &RCCLoudSpeakController::protocolCallback13});
}

void RCCLoudSpeakController::protocolCallback13(bool failed, const Fields& answer) {
  // After a failure the former texts and version stay, so the next begin asks again.
  if (answer.result(failed) != 0) return;
  version_ = answer.num(1);
  system_ = answer.rest(2).texts();
  std::erase_if(system_, [](auto& text) { return text.empty() || text == "0"; });
  // The new list may be shorter than the old one, and next_ must lie within it.
  next_ = 0;
  beginAnew();
}

void RCCLoudSpeakController::beginAnew() {
  // next_ is left alone, so a new round goes on with the text that is due.
  systemShown_ = 0;
  playersShown_ = 0;
  freshSystemNotice();
}

void RCCLoudSpeakController::freshSystemNotice() {
  auto* board = LNoticeBoard::shareLNoticeBoard();
  // Nothing is counted unless it is shown; an empty list would also make the remainder below
  // divide by zero.
  if (!board || system_.empty()) return;
  board->freshNotice({.text = system_[next_]});
  next_ = (next_ + 1) % system_.size();
  systemShown_++;
}

void RCCLoudSpeakController::requestUINotice() {
  auto* board = LNoticeBoard::shareLNoticeBoard();
  if (!board) return;
  if (systemShown_ < system_.size()) return freshSystemNotice();
  std::optional<Notice> notice;
  // Without texts of the operator, the limit of five doesn't apply.
  if (playersShown_ < 5 || system_.empty()) notice = players_.getNextAndremove();
  if (!notice) {
    // Five have been shown or none waits, so one text of the operator follows and the count starts
    // again.
    playersShown_ = 0;
    return freshSystemNotice();
  }
  playersShown_++;
  board->freshNotice(*notice);
}

// While there are notices of the operator, the board goes on by itself.
void RCCLoudSpeakController::protocolCallback112(bool failed, const Fields& message) {
  if (failed) return;
  players_.setData(message);
  if (system_.empty()) requestUINotice();
}
