#pragma once
// What the player gets for friends who come by his invitation code.
//
//   requestInvitationTaskList({this, &WInvitationLayer::told});
#include "data/table.h"
#include "player/rewards.h"

class WInvitationTaskInfo : public eng::Object {
  CELL(0, int, InvitationTaskId)
  CELL(1, std::string, InvitationTaskName)
  CELL(3, int, InvitationTaskGoal, 1)
  CELL(4, int, InvitationTaskType)
  CELL(6, std::string, InvitationTaskDescrption)
  CELL(7, std::string, RewardIcons)    // {'1':'TYPE/THING',…}
  CELL(8, std::string, RewardCaptions) // by the same keys: {'1':'NAMEXCOUNT',…}
  CELL(11, std::string, ActivityTime)
  CELL(12, std::string, ActivitySubDescription) // two parts with a # between them
};

// How far the player has come with one of these tasks.
struct WTaskServerInfo {
  enum Kind { Guests = 1, OwnFriend, GuestLevel, EachGuest };
  enum State { Running, Finished, Claimed };
  int id = 0, kind = 0;
  int claimable = 0; // how often
  int progress = 0;
  int state = Running;
  eng::Ref<WInvitationTaskInfo> info{}; // never none

  struct Gift {
    eng::Ref<YDropNode> reward;
    std::string caption;
  };
  std::vector<Gift> gifts() const;
};

namespace WInvitationConnectServer {
struct Tasks {
  int code = 0;
  std::vector<WTaskServerInfo> tasks{};
};
void requestInvitationTaskList(Answer<Tasks> told);

struct Claimed {
  int code = 0;
  std::vector<eng::Ref<YDropNode>> rewards{}; // the player has them already
};
void receiveInvitationAwards(int task, Answer<Claimed> told);
void sendFriendInvitationCode(const std::string& code, Answer<> told);
} // namespace WInvitationConnectServer
