// The player's friends, others who may become some, and those who have asked him.
#include "friends/friends_page.h"
#include "friends/player_menu.h"
#include "friends/raid_screen.h"
#include "navigation/controller.h"
#include "navigation/framed_screen.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/guide_hooks.h"
#include "ui/toggles.h"

using namespace eng;

static auto* friends() { return KFriendConnectionServer::shareKFriendConnectionServer(); }

namespace {

// Shows the first page at once and fetches the lists afterwards. The pages are told of news by the
// server object, with which each registers, so the order of the answers does not matter to them.
class GFriendView : public FramedScreen {
public:
  // After a raid the player goes on with the next one.
  explicit GFriendView(bool afterRaid) : FramedScreen("title_socialization.png"), afterRaid_(afterRaid) {
    auto* tabs = addTabs({"s2_my_friend", "s2_add_friend", "s2_friend_notice"});
    tabs->setTarget(this, [this](LButton* tab) { showTab(tab->tag()); });
    put(tabs, newsBadge("GFriendView"), {.at = {tabs->size().w - D(4), D(2)}, .z = 10, .scale = .7f});
    showTab(0);
    // The friend list is asked for once the other list is there: at once if it has come before,
    // else from its answer.
    if (friends()->getXKFriendListIsInit()) askFriends();
    else friends()->requestXKFriendList(true, {this, &GFriendView::askFriends});
    friends()->requestApplication(true);
  }

private:
  void showTab(int tab) {
    // A page is built anew at each change of tab, so what it held, such as the finds of a search,
    // is gone on return. The table below follows the order of the tabs.
    if (page_) page_->remove();
    Ref<Node> (*const pages[])() = {myFriendsPage, findFriendsPage, applicationsPage};
    page_ = put(this, pages[tab]());
  }
  void askFriends() { friends()->requestFriendList(true, {this, &GFriendView::listed}); }
  void listed() {
    // The flag is used up here, so a later answer does not open the raid screen again.
    if (!std::exchange(afterRaid_, false)) return;
    // Once this screen stands.
    after(0, [] { LTabBarController::shareLTabBarController()->pushLayerNoVisible(make<HFriendStealView>()); });
  }

  bool afterRaid_;
  Node* page_ = nullptr;
};

const screens::Row row("GFriendView",
                       [](const Value& about) { return make<GFriendView>(about.text() == "after a raid"); });

} // namespace

// Pages

FriendsPage::FriendsPage(float foot, float height) {
  setSize(LTabBarController::shareLTabBarController()->getWindowSize());
  auto* frame = put(this, insetFrame({D(284), D(height) + CCPDefine::extraHeight()}),
                    {.at = {size().w / 2, D(foot)}, .anchor = {.5f, 0}});
  list = put(frame, LTableView::create(frame->size().h - D(2)), {.at = DP(1, 1)});
  list->setIndicatorPointOff(-D(7));
  // Both calls read players_, the page's own copy, which is empty until a subclass calls refresh.
  list->setRows({this, [this] { return int(players_.size()); }},
                {this, [this](int index) { return rowOf(*players_[size_t(index)], index); }});
  list->setTapped({this, [this](LTableViewCell*, int index) {
                     // The index may lie beyond a list that has shrunk. The reference holds the
                     // player while his menu opens, even if a refresh replaces players_ meanwhile.
                     if (size_t(index) < players_.size()) tapped(*Ref(players_[size_t(index)]));
                   }});
  friends()->registerNotificationList(this);
}

void FriendsPage::refresh() {
  // The copy has to be renewed before the table reads, since it takes its count and rows from
  // there.
  players_ = shown();
  list->readData(false);
}

void FriendsPage::tapped(KFriendModel& player) {
  showPlayerMenu(parent(), player.getUserId(), player.getNickName());
  guideDid({1051});
}
