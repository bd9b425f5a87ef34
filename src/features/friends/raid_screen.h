#pragma once
// The coins in the bottles of the player and his friends. He empties his own, and fights for those of the others.
#include "navigation/framed_screen.h"
#include "player/friends.h"
#include "support/systems.h"

class LTableView;
class LTableViewCell;
namespace eng {
class Label;
}

// The operator has closed the way here from the friends' list. What remains is that after a raid, or a revenge.
inline constexpr bool raidsFromFriends = false;
eng::Ref<eng::Node> raidButton(); // for that list

class HFriendStealView : public FramedScreen {
public:
  HFriendStealView();

private:
  void askBottles();
  void show(const FriendBottles& bottles);
  void arrange();
  eng::Ref<LTableViewCell> rowOf(int index);
  void open(const std::string& userId); // a bottle
  void collected(const CollectedCoins& coins);
  void raid(const FriendBottle& bottle);
  void filter();
  void refresh();

  enum Order { ByScore, PlatformFirst, GameFirst } order_ = ByScore;
  Friends friends_, rows_; // those who were asked for, and those who are shown
  FriendBottles bottles_;
  int line_ = -1; // the row below the line between two groups
  bool collecting_ = false, refreshing_ = false;
  LTableView* list_;
  eng::Label* left_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askBottles(); }};
};
