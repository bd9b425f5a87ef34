#pragma once
#include "player/boss_report.h"
#include "ui/held_sheet.h"
#include "ui/modal_page.h"

// What an event with the world boss has brought the player, over everything but alerts. He can share it.
//
//   KWorldBossReportLayer::show({{own, KWorldBossReportLayer::Own}, {ofRank, KWorldBossReportLayer::TopTen}});
class KWorldBossReportLayer : HeldSheet, public ModalPage {
public:
  enum Kind { Own, TopTen };
  struct Report {
    eng::Ref<ZWorldbossResultInfo> result;
    Kind kind;
  };
  static void show(std::vector<Report> reports); // one after the other
  explicit KWorldBossReportLayer(std::vector<Report> reports);

private:
  void shareAction();
  void leave() override;        // to the next one
  std::vector<Report> reports_; // this one first
  eng::Node* panel_;
};
