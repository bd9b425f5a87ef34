#pragma once
// The pages of the friends' screen, each with a list in its frame that always shows what is known by now.
#include "engine/scene/node.h"
#include "player/friends.h"
#include "ui/table_view.h"

class FriendsPage : public eng::Node, public KFriendConnectionServerNotification {
public:
  FriendsPage(float foot, float height); // of the frame, in units

protected:
  virtual Friends shown() const = 0;
  virtual eng::Ref<LTableViewCell> rowOf(KFriendModel& player, int index) = 0;
  virtual void tapped(KFriendModel& player); // opens his menu
  void refresh();                            // leaves the list where it is
  LTableView* list;

private:
  Friends players_;
};

eng::Ref<eng::Node> myFriendsPage();
eng::Ref<eng::Node> findFriendsPage();
eng::Ref<eng::Node> applicationsPage();
