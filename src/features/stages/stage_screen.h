#pragma once
// The campaign: its chapters, and the stages of the one that was chosen.
#include "navigation/framed_screen.h"
#include "stages/chapters.h"
#include "tasks/tasks.h"
#include "ui/table_view.h"

class LTollGateCell;
class TNumberIcon;

class LTollGateLayer : public FramedScreen,
                       public LTableViewDelegate,
                       public YTaskSystemNotification,
                       public StageProgressListener {
public:
  LTollGateLayer();
  void joinLastToll();       // back at the stages of the chapter where the last battle was
  void showLuckyStageGuid(); // enters the last open stage
  void reloadData(bool toTop);

private:
  const std::vector<StageChapter>& chapters() const;
  const StageChapter* chapter() const; // whose stages are listed; none for the list of chapters
  void showTab(StageKind kind);
  void showStages(int chapter);
  void goBack();
  void tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned row) override; // the stars
  void slide(bool fromRight);

  int rows() const;
  eng::Ref<LTableViewCell> row(int index) const;
  eng::Ref<LTollGateCell> chapterRow(const StageChapter& chapter) const;
  eng::Ref<LTollGateCell> stageRow(const StageChapter& chapter, KStageInfo& stage) const;
  void tapped(int row);
  void enterActivity(KStageInfo& stage);
  void battleToTheStage(KStageInfo& stage);

  void showNews();
  bool hasNewElite() const;
  void seeElite() const;
  void readChapters(); // also while the player looks at one of them
  void taskListNotification() override { readChapters(); }
  void flexibleStagesNotification() override { readChapters(); }

  OpenChapters open_;
  std::vector<StageChapter> flexible_;
  StageKind kind_ = StageKind::Normal;
  int chapter_ = -1;
  LTableView* list_;
  eng::Node* tabs_;
  TNumberIcon* news_[3];
  eng::Weak<eng::Node> heading_; // with the way back, while stages are listed
};
