/*
 * Declares a modal page that keeps the won balance data for its whole life and follows one
 * progress bar through the delegate calls. Leaving is governed by mayLeave_, which starts out
 * false, so the page holds the player until that flag is set.
 */
#pragma once
// What a battle has brought, over the main scene.
#include "battle/view/balance_data.h"
#include "engine/draw/sheet.h"
#include "engine/text/label.h"
#include "ui/modal_page.h"
#include "ui/progress_view.h"

class GAccountUI : public ModalPage, public LProgressViewDelegate {
public:
  explicit GAccountUI(eng::Ref<YBalanceDataNode> won);
  ~GAccountUI() override;
  void ccTouchEnded(const eng::Touch&) override;

private:
  void openStages();
  void upgrade();
  void addGains();
  void addBonus(eng::Vec at, float factor, int buff);
  void addBar();
  void addSpoils();
  void addLuck();
  void showUpgrade();

  void isFull() override;
  void isEmpty() override;
  void isFinish() override;
  void showExit();
  void leave() override;
  bool mayLeave() const override { return mayLeave_; }

  eng::Sheet sheets_[2]{eng::Sheet("words_default2.plist"), eng::Sheet("pvp_war.plist")};
  eng::Ref<YBalanceDataNode> won_;
  // Members are initialised in the order they are declared, so this constant may be worked out
  // from won_ only while it stands below it.
  const int levels_; // gained
  eng::Node *box_, *content_;
  eng::Label* level_ = nullptr;
  LProgressView* bar_ = nullptr;
  eng::Weak<eng::Node> luck_;
  std::vector<std::pair<eng::Weak<eng::Node>, eng::Ref<YDropNode>>> spoils_;
  bool lucky_ = false, mayLeave_ = false, alerts_ = true;
};
