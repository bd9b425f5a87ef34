// Marks the way to the friends' screen while something waits there.
#include "navigation/news.h"
#include "data/config.h"
#include "friends/raid_screen.h"
#include "support/systems.h"

namespace {

class FriendsNews : public eng::Object, public KFriendConnectionServerNotification {
  void friendApplicationNotification() override {
    // The whole count is set each time, so an emptied list brings it back to 0.
    setNews("GFriendView", "applications", int(friends()->getApplicationList().size()));
  }
  void coinBackNotification() override {
    // With a limit of 100, 100 coins give -1 and 99 give 0. Nothing is set while raids are closed
    // from the friends' screen.
    if (raidsFromFriends)
      setNews("GFriendView", "bottle", friends()->getUserBottleCoin() >= config::num("down_limit_of_friends") ? -1 : 0);
  }

public:
  static KFriendConnectionServer* friends() { return KFriendConnectionServer::shareKFriendConnectionServer(); }
  bool init() override {
    friends()->registerNotificationList(this);
    return true;
  }
};

// Creating the single instance is what registers it for notifications, through init().
const systems::Hook load(systems::Load::Friends, [] { Single<FriendsNews>::share(); });
const systems::Hook clean(systems::Clean::Friends, Single<FriendsNews>::clean);

} // namespace
