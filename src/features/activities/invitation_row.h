#pragma once
#include "activities/invitations.h"
#include "ui/table_cell.h"

// All tasks of one kind: a head that explains them, and a board for each with its rewards.
class WInvitationCell : public LTableViewCell {
public:
  WInvitationCell(const std::vector<WTaskServerInfo>& tasks, eng::Call<void(int task)> claim);

private:
  void addHead(const WTaskServerInfo& first);
  void addTask(const WTaskServerInfo& task, float top, const eng::Call<void(int task)>& claim);
};
