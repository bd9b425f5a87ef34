#pragma once
// The player's heroes as a list: to look through, to sell, or to choose some of them for the screen that opens it.
//
//   pushScreen(make<LCardListShow>({.kind = HeroChoice::Devour, .limit = 6, .chosen = {this, &LHearUpgrade::show}}));
//
// What was chosen last is chosen already (see LHeroCardListController::getChosen). As a row of the table of screens it
// takes "tavern", "sell", a place of the campaign's team, or a place and a team.
#include "engine/text/label.h"
#include "heroes/hero_choice.h"
#include "heroes/hub.h"
#include "navigation/framed_screen.h"
#include "navigation/guide.h"
#include "player/skill_requests.h"
#include "ui/table_view.h"

class LMenu;

class LCardListShow : public FramedScreen,
                      public LTableViewDelegate,
                      public KCardConnectionServerNotification,
                      public KSkillConnectionServerNotification,
                      public KPlayerGuideNotification {
public:
  static constexpr int Remembered = -1;
  explicit LCardListShow(HeroChoice about, int tab = Remembered);
  void onEnter() override;
  void onExit() override;

private:
  eng::Ref<LTableViewCell> rowOf(const eng::Ref<KCardInfoModel>& card) const;
  bool isDone() const;
  void addButtons();
  void showTab(int tab);
  void keepPlace();
  void refresh(void (LCardListShow::*show)()); // once for all that a frame brings
  void readRows();
  void showRows();   // who is there now
  void showCards();  // as they are now, each in its place
  void showChoice(); // and who may still be chosen
  void showLacks();
  void showCounts();

  void selectAll();
  void confirm();
  void askAll(std::vector<const char*> questions);
  void finish();
  void openSale();
  void expand();
  void openDetail(const eng::Ref<KCardInfoModel>& card);

  void tableCellTouched(LTableView*, LTableViewCell* row, unsigned index) override;
  void tableCellNoTouched(LTableView*, LTableViewCell* row, unsigned index) override;
  void tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell* row, unsigned index) override;
  void tableViewUpdate(LTableView*) override { showLacks(); }
  void cardListRefreshNotification(int kind) override;
  void cardListNotification(int) override { refresh(&LCardListShow::showRows); }
  void cardSaleNotification(int code) override;
  void cardProtectNotification(int, int) override { refresh(&LCardListShow::showCards); }
  void cardPackExtendNotification(int) override { showCounts(); }
  void guideEndNotification(int next) override;
  void skillLinkListNotification(int) override { refresh(&LCardListShow::showRows); }
  void openSkillLinkNotification(int result) override;

  const HeroChoice about_;
  LHeroCardListController::ListPlace place_; // the tab that shows, and where each of them was left
  eng::Weak<eng::Node> piece_;
  LTableView* table_;
  eng::Label *first_, *second_; // small lines that count
  LMenu *confirm_ = nullptr, *all_ = nullptr;
  CardList cards_, chosen_;
  bool clears_ = false; // the button for all cards takes them back
  int sold_ = 0;        // coins that a sale will bring
};
