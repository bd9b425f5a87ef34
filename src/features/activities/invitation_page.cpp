// Friends come by a code: a field for that of the player's own friend, what friends bring him, and his code to share.
#include "activities/invitation_row.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "engine/text/edit_box.h"
#include "navigation/content_page.h"
#include "navigation/screens.h"
#include "platform/components.h"
#include "platform/guest_binding.h"
#include "platform/platform_service.h"
#include "player/user.h"
#include "sharing/box.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/awards.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/table_view.h"

using namespace eng;
namespace Server = WInvitationConnectServer;

namespace {

// Puts the list of tasks between the field for a friend's code and the player's own code. The
// server's list drives the page: told rebuilds the groups and decides whether a code may still be
// entered, and the steps that change something there ask for the list again.
class WInvitationLayer : public RMessageContentBaseLayer, public VJPlatformDelegate {
public:
  WInvitationLayer() {
    const float top = size().h - D(17);
    code_ =
        put(this, make<EditBox>(DS(180, 30), slice("bg_words.png"), D(14)), {.at = {D(90), top}, .anchor = {.5f, .5f}});
    code_->field().setPlaceholder(words("Z-780"));
    code_->field().limit = 20;
    confirm_ = put(this, captioned("btn_confirm_normal.png", DS(80, 38)), {.at = {D(232), top}});
    confirm_->setTarget(this, &WInvitationLayer::confirmCode);
    // Off until told finds the OwnFriend task Running; before that it is not known whether a code
    // may still be given.
    confirm_->setTouchEnabled(false);

    list_ = addList(44, 36);
    // Both callbacks read groups_ when they are called, so groups_ has to be filled before
    // readData.
    list_->setRows({this, [this] { return int(groups_.size()); }},
                   {this, [this](int index) {
                      return Ref<LTableViewCell>(make<WInvitationCell>(
                          groups_[size_t(index)], Call<void(int)>{this, &WInvitationLayer::claim}));
                    }});

    put(this, fitted(words("Z-781"), D(13), DS(100, 16), {.color = {191, 191, 191}}), {.at = DP(54, 29)});
    put(this, fitted(ownCode(), D(14), DS(100, 17), {.color = {255, 233, 113}}), {.at = DP(54, 12)});
    put(this, captioned("btn_title_copy.png", DS(75, 38), {this, &WInvitationLayer::copyCode}), {.at = DP(155, 20)});
    put(this, captioned("btn_send_invitation_code.png", DS(75, 38), {this, &WInvitationLayer::share}),
        {.at = DP(236, 20)});
    VJPlatformService::sharedVJPlatformService()->registerDelegate(this);
  }

  void onEnter() override {
    RMessageContentBaseLayer::onEnter();
    requestInvitationList();
  }

private:
  static std::string ownCode() { return KUserInformationModel::shareKUserInformationModel()->getInvitationCode(); }
  void requestInvitationList() { Server::requestInvitationTaskList({this, &WInvitationLayer::told}); }

  // Groups the tasks in the order of the loop, with the player's own friend first, whatever the
  // order of the answer. A failed or refused answer leaves the old rows standing.
  void told(const Server::Tasks& list) {
    if (list.code != 0) return;
    groups_.clear();
    for (int kind : {WTaskServerInfo::OwnFriend, WTaskServerInfo::Guests, WTaskServerInfo::GuestLevel,
                     WTaskServerInfo::EachGuest}) {
      std::vector<WTaskServerInfo> group;
      for (auto& task : list.tasks) {
        if (task.kind != kind) continue;
        const bool own = kind == WTaskServerInfo::OwnFriend;
        // Only a Running task lets the button work. If the list has no task of this kind, the
        // button keeps the state it had.
        if (own) confirm_->setTouchEnabled(task.state == WTaskServerInfo::Running);
        // A claimed OwnFriend task drops out, while claimed tasks of the other kinds stay and are
        // shown as received.
        if (!own || task.state != WTaskServerInfo::Claimed) group.push_back(task);
      }
      // A cell reads the first task of its group, so an empty group must not get in.
      if (!group.empty()) groups_.push_back(group);
    }
    list_->readData(false);
  }

  void confirmCode() {
    if (code_->text().empty()) return void(alert("W-045"));
    // The code is read when the player agrees, not when the question is put. Declining empties the
    // field.
    ask("W-037",
        {this,
         [this] {
           Server::sendFriendInvitationCode(code_->text(), {this, &WInvitationLayer::codeSent});
         }},
        {this, [this] { code_->setText(""); }});
  }
  // A failed request keeps the text for another try; any other answer clears it. After a refusal
  // the button still works. Success turns it off at once, without waiting for the new list.
  void codeSent(int code) {
    if (code == Fields::failed) return;
    code_->setText("");
    if (refused(code, {"W-043", "W-044"})) return;
    confirm_->setTouchEnabled(false);
    alert("W-042");
    requestInvitationList();
  }

  void claim(int task) {
    // A refusal does not end this: rewards stays empty unless the code is 0, so the loop has
    // nothing to show, and the list is asked for again since the one on screen may be out of date.
    Server::receiveInvitationAwards(task, {this, [this](const Server::Claimed& claimed) {
                                             if (claimed.code == Fields::failed) return;
                                             refused(claimed.code, {"W-039", "W-040", "W-041"});
                                             for (auto& reward : claimed.rewards)
                                               LAwardAlertView::shareAwardAlertView()->addAlert(reward);
                                             requestInvitationList();
                                           }});
  }

  void copyCode() {
    Clipboard::setClipboard(ownCode());
    alert("W-038");
    requestInvitationList();
  }
  void share() {
    if (VJGuestBinding::mayShare()) LShareLayer::invite();
  }
  // Every result goes to tellShared, but the notice is posted only for a flag other than 0.
  void OnShareNotify(const ShareRet& result) override {
    tellShared(result);
    if (result.flag != 0) notices::post("friendButtonUp"); // he can try again
  }

  EditBox* code_;
  LMenu* confirm_;
  LTableView* list_;
  std::vector<std::vector<WTaskServerInfo>> groups_; // by kind, none empty
  // As a member, the hook lives no longer than the page that its lambda captures.
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { requestInvitationList(); }};
};
const screens::Row row("WInvitationLayer", [] { return make<WInvitationLayer>(); });

} // namespace
