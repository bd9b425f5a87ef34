// Who wants to be the player's friend.
#include "friends/friends_page.h"
#include "navigation/player_row.h"
#include "ui/alerts.h"

using namespace eng;

static auto* friends() { return KFriendConnectionServer::shareKFriendConnectionServer(); }

class ApplicationsPage : public FriendsPage {
public:
  // The base constructor cannot fill the list, as shown and rowOf exist from here on.
  ApplicationsPage() : FriendsPage(24, 242) { refresh(); }

private:
  void friendApplicationNotification() override { refresh(); }
  Friends shown() const override { return friends()->getApplicationList(); }

  Ref<LTableViewCell> rowOf(KFriendModel& player, int) override {
    auto entry = entryOf(player);
    const auto answer = [&](const char* caption, bool accept) {
      // The id is copied, because the player's model may be replaced before the button is tapped.
      return RowButton{.caption = caption, .tapped = {this, [this, id = player.getUserId(), accept] {
                                                        friends()->dealApplication(id, accept, {this, tellResult});
                                                      }}};
    };
    entry.buttons = {answer("friend_invite_agree.png", true), answer("friend_invite_cancel.png", false)};
    return make<PlayerRow>(entry);
  }

  // Takes no row away: the list is read again when friendApplicationNotification comes. Codes
  // other than 2 pass without a word.
  static void tellResult(int code) {
    constexpr int noRoom = 2;
    if (code == noRoom) alert("B-041");
  }
};

Ref<Node> applicationsPage() { return make<ApplicationsPage>(); }
