// The player and his friends, the best score first. He gives them vigour, and can remove several at once.
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "friends/friends_page.h"
#include "friends/player_menu.h"
#include "friends/raid_screen.h"
#include "friends/vigour_gift.h"
#include "navigation/guide.h"
#include "navigation/player_row.h"
#include "navigation/screens.h"
#include "platform/guest_binding.h"
#include "platform/platform_service.h"
#include "platform/tracking.h"
#include "player/listed.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/marks.h"

using namespace eng;

static auto* friends() { return KFriendConnectionServer::shareKFriendConnectionServer(); }

class MyFriendsPage : public FriendsPage, public VJPlatformDelegate {
public:
  MyFriendsPage() : FriendsPage(49, 217) {
    // showButtons() clears this node before filling it, so it has to exist first.
    buttons_ = put(this, make<Node>());
    showButtons();
    refresh();
    VJPlatformService::sharedVJPlatformService()->registerDelegate(this);
  }
  ~MyFriendsPage() override {
    // The service may no longer be there when the page goes, hence the test. While it is, the page
    // must take itself off, or the service would keep a delegate that has been destroyed.
    if (auto* service = VJPlatformService::peekVJPlatformService()) service->unregisterDelegate(this);
  }

  // The list.

private:
  // Both modes share one list view, and removing_ decides what fills it. After a change of the
  // flag the list must be refreshed, as setRemoving() does.
  Friends shown() const override {
    return removing_ ? friends()->getFriendListWithSort() : friends()->getRankListWithSort();
  }

  // While removing, a tap on the row marks it, so the vigour button is left out and the face opens
  // the hero instead. The id is copied into the callback, which runs long after this call. Places
  // count from one: index 0 shows 1.
  Ref<LTableViewCell> rowOf(KFriendModel& player, int index) override {
    auto entry = entryOf(player);
    entry.place = index + 1;
    entry.score = player.getUserScore();
    if (player.getOnlineState()) entry.text = words("G-008");
    if (removing_) entry.faceTapped = {this, [this, id = player.getUserId()] { showPlayersHero(this, id); }};
    else entry.buttons = {vigourButton(player)};
    auto row = make<PlayerRow>(entry);
    if (removing_ && marked_.has(player.getUserId()))
      put(row.get(), picture("cell_friend_selected.png"),
          {.at = {row->size().w - D(45), row->size().h - D(20)}, .z = 10});
    return row;
  }

  // The mark is drawn when a row is built, so the list has to be read again after each change
  // before it shows.
  void tapped(KFriendModel& player) override {
    if (!removing_) return FriendsPage::tapped(player);
    marked_.toggle(player.getUserId());
    list->readData(false);
    countMarked();
  }

  // Drops the marks of those who are no longer friends, so that confirm() can't ask to remove
  // them. With 3 and 5 marked and 5 and 7 still friends, 5 alone stays marked.
  void friendListNotification() override {
    std::vector<std::string> ids;
    for (auto& player : friends()->getFriendList()) ids.push_back(player->getUserId());
    marked_.keepOnly(ids);
    countMarked();
    refresh();
  }

  // Vigour. The player's own button says whether he takes any himself.

  RowButton vigourButton(const KFriendModel& player) {
    const std::string id = player.getUserId();
    const int state = player.getPresentState();
    // In the player's own row any state but 0 counts as on. Turning it off is asked about first,
    // turning it on happens at once.
    if (isMe(id))
      return {.picture = state ? "friend_vigor.png" : "friend_vigor_half.png",
              .caption = state ? "friend_on.png" : "friend_off.png",
              .tapped = {this, [this, state] { state ? void(ask("A-126", switchOwn)) : switchOwn(); }}};
    // The values index the captions, so both must keep the same order. The clamp keeps an
    // unexpected state inside the array: 5 shows the last caption, -1 the first. The button itself
    // compares the raw state, so it works for 1 alone.
    enum { Refuses, Takes, Given };
    const char* const captions[] = {"friend_refuse.png", "friend_quest.png", "friend_quested.png"};
    return {.picture = state == Takes ? "friend_vigor.png" : "friend_vigor_gray.png",
            .caption = captions[std::clamp(state, int(Refuses), int(Given))],
            .tapped = {this, [this, id] { give(id); }},
            .enabled = state == Takes,
            .darkens = false};
  }
  // The same request as a gift, but with "0" in place of a friend's id.
  static void switchOwn() { friends()->sendVigorToFriend("0"); }

  // Does nothing during the one step of the guide that is about friends. The player is looked up
  // again by id, since the list may have changed after the row was built; giveVigour() ignores a
  // null one.
  void give(const std::string& id) {
    constexpr int explainsFriends = 1051;
    if (KPlayerGuideSystem::shareKPlayerGuideSystem()->getGuideSerialNum() == explainsFriends) return;
    Ref<KFriendModel> player = KFriendConnectionServer::getFriendInfoByUID(friends()->getRankListWithSort(), id);
    giveVigour(this, player);
  }

  // The buttons below the list.

  void showButtons() {
    buttons_->clear();
    const float w = size().w, y = D(30);
    if (removing_) {
      put(buttons_, captioned("btn_confirm_normal.png", DS(88, 39), {this, &MyFriendsPage::confirm}),
          {.at = {D(61), y}});
      put(buttons_, captioned("btn_back_normal.png", DS(88, 39), {this, [this] { setRemoving(false); }}),
          {.at = {w - D(61), y}});
      count_ = put(buttons_, fitted(words("W-027"), D(12), DS(108, 30), {.box = DS(108, 30), .valign = VAlign::Centre}),
                   {.at = {w / 2, y}});
      return;
    }
    // Buttons start at the left edge, and the caller then sets x. Without the raid button the one
    // for removing takes its place on the right, otherwise it moves to the middle.
    const auto add = [&](const char* picture, Call<void()> tapped) {
      auto* button = put(buttons_, LMenu::create(picture), {.at = {0, y}});
      button->setTarget([tapped] { tapped(); });
      return button;
    };
    add("friend_add.png", invite)->setAt({D(61), y});
    add("friend_delete.png", {this, [this] { setRemoving(true); }})->setAt({raidsFromFriends ? w / 2 : w - D(67), y});
    if (raidsFromFriends) put(buttons_, raidButton(), {.at = {w - D(67), y}});
  }

  // Friends of the platform are invited there.
  static void invite() {
    // Where sharing isn't allowed, nothing is sent or tracked. The event counts the invitations
    // opened, not those that succeed, as it is sent before any result is known.
    if (!VJGuestBinding::mayShare()) return;
    VJPlatformService::sharedVJPlatformService()->shareFacebookInvite(words("A-145"));
    AppsFlyManager::addTrackEvent("addfriend");
  }
  void OnShareCallback(const ShareRet& result) override { alert(result.flag == 0 ? "A-127" : "Z-160"); }

  // Removing.

  void setRemoving(bool removing) {
    // The flag comes first, because the buttons, the choice of list and the rows all read it.
    // Marks are cleared on the way in and out, so a selection given up doesn't come back next
    // time.
    removing_ = removing;
    marked_.clear();
    showButtons();
    refresh();
    list->readData(true);
  }
  void countMarked() {
    const int count = int(marked_.ids().size());
    if (removing_) count_->setText(count ? words("W-028", count) : words("W-027"));
  }
  // The ids are read when the player agrees, not when he is asked, so marks dropped meanwhile by
  // friendListNotification() are left out.
  void confirm() {
    if (marked_.ids().empty()) return void(alert("W-027"));
    ask("A-129", {this, [this] { friends()->removeFriends(marked_.ids()); }});
  }

  Node* buttons_;
  // Points into buttons_ and is valid only while removing_ is set, since showButtons() clears the
  // label away with the rest. countMarked() tests the flag for that reason.
  Label* count_ = nullptr;
  bool removing_ = false;
  // Ids rather than row numbers, so marks stay with their players when the list changes order.
  Marks<std::string> marked_;
};

Ref<Node> myFriendsPage() { return make<MyFriendsPage>(); }
