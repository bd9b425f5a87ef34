#pragma once
#include "engine/scene/node.h"

// What a member can do about his membership: leave, or what only the leader may. He cannot leave: he hands the guild
// over first, or disbands it.
class NGuildAlert : public eng::Modal {
public:
  NGuildAlert();
};

// Members of whom the leader chooses those who have to go, or the one who shall lead.
enum class MemberChoice { ToRemove, ToLead };
eng::Ref<eng::Node> chooseMembers(MemberChoice what);
