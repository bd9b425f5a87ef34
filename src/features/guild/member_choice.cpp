// The leader chooses members: those who have to go, or the one who shall lead in his place.
#include "engine/io/notices.h"
#include "engine/io/sound.h"
#include "guild/guild.h"
#include "guild/member_row.h"
#include "guild/settings.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/listed.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/marks.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }

namespace {

class MemberList : public FramedScreen {
public:
  explicit MemberList(MemberChoice what)
      : FramedScreen(what == MemberChoice::ToRemove ? "guild_drop_title.png" : "guild_transfer_title.png"), what_(what),
        list_(addList(62, 236)) {
    // The list asks for its count and rows anew each time, so after a change of members_ or
    // chosen_ a call of readData is enough.
    list_->setRows([this] { return int(members_.size()); }, {this, &MemberList::rowOf});
    list_->setTapped({this, [this](LTableViewCell*, int index) { tap(members_[size_t(index)].uid); }});
    list_->setEmptyNote("X-058");
    put(this, captioned("btn_confirm_normal.png", DS(70, 40), {this, &MemberList::confirm}),
        {.at = {size().w - D(58), D(36)}});
    notices::on(this, "guild", &MemberList::refresh);
    refresh();
  }

private:
  // Who has given least stands first among those who can go, and last among those who can lead.
  void refresh() {
    // A copy, since the player is taken out and the rest sorted, which must not change the
    // manager's own record.
    members_ = guild()->getMyGuild().members;
    // The leader can neither remove himself nor hand the guild to himself.
    std::erase_if(members_, [](auto& member) { return isMe(member.uid); });
    // The sign turns the order round: 50, 10 and 30 become 10, 30, 50 for removal, and with the
    // keys -50, -10 and -30 they become 50, 30, 10 for the lead. Members with equal contributions
    // keep the guild's order.
    const int order = what_ == MemberChoice::ToRemove ? 1 : -1;
    std::ranges::stable_sort(members_, {}, [=](auto& member) { return order * member.contribution; });
    std::vector<std::string> ids;
    for (auto& member : members_) ids.push_back(member.uid);
    // Marks of members who have left meanwhile are dropped, so confirm does not send them.
    chosen_.keepOnly(ids);
    list_->readData(false);
  }

  Ref<LTableViewCell> rowOf(int index) {
    const auto& member = members_[size_t(index)];
    auto row = memberRow(member, contributionOf(member));
    if (chosen_.has(member.uid))
      put(row.get(), picture("card_have_chosen_icon.png"), {.at = {0, row->size().h}, .anchor = {0, 1}, .z = 2});
    return row;
  }

  void tap(const std::string& uid) {
    constexpr size_t most = 10;
    // For the lead a tap on another member replaces the choice, so there is at most one. A tap on
    // the chosen one leaves the mark for toggle to take off.
    if (what_ == MemberChoice::ToLead && !chosen_.has(uid)) chosen_.clear();
    // An eleventh member is refused without a sound, but one already chosen can still be taken
    // off.
    if (!chosen_.has(uid) && chosen_.ids().size() == most) return;
    chosen_.toggle(uid);
    sound::effect("audio/tap.mp3");
    list_->readData(false);
  }

  void confirm() {
    if (chosen_.ids().empty()) return void(alert("B-281"));
    // The ids are copied when the question is put, so later changes of the marks do not alter what
    // was asked. The page stays open after a removal.
    if (what_ == MemberChoice::ToRemove) ask("B-212", [ids = chosen_.ids()] { guild()->request390(ids); });
    else
      ask("B-211", {this, [this, id = chosen_.ids()[0]] { // who may have left before the answer
                      // The page closes without waiting for the answer.
                      guild()->request421(id);
                      closeScreen(this);
                    }});
  }

  MemberChoice what_;
  std::vector<NGuildMemberInfoItem> members_;
  // Marks are kept by uid and not by row, so they stay with the right member when the list is
  // sorted anew.
  Marks<std::string> chosen_;
  LTableView* list_;
};

} // namespace

Ref<Node> chooseMembers(MemberChoice what) { return make<MemberList>(what); }
