#pragma once
// The tasks of the day, and above them the active degree with its chests.
#include "engine/draw/sheet.h"
#include "navigation/content_page.h"
#include "tasks/active_degree.h"

class Countdown;
class LButton;
class LTableViewCell;
namespace eng {
class Label;
}

class RTaskLayer : public RMessageContentBaseLayer, public TActiveDegreeDelegate {
public:
  RTaskLayer();

private:
  void addDegrees();
  void addChests();
  void addRules();
  void addFoot();
  void activeDegreeNotification() override;
  void showChest(int chest);
  void rockChests();
  eng::Ref<LTableViewCell> rowOf(int index);

  eng::Label *day_, *week_;
  Countdown *dayLeft_, *weekLeft_;
  eng::Node* weekBox_;
  std::array<LButton*, TActiveDegreeController::Chests> chests_;
  std::array<eng::Node*, TActiveDegreeController::Chests> marks_; // what stands on them
  LTableView* list_;
  const eng::Sheet sheets_[2]{eng::Sheet("messageBox.plist"), eng::Sheet("award_detail.plist")};
};
