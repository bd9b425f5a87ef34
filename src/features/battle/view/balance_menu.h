#pragma once
// What the player can do next when a battle is over: look at his rank among friends, share a picture, go on.
#include "player/friends.h"
#include "ui/dialog.h"
#include "ui/table_view.h"

class KBalanceMenuDelegate {
public:
  virtual ~KBalanceMenuDelegate() = default;
  virtual void eixtBalanceMenu(int /*menu*/, int /*button*/) {} // the menu stays until it is removed
};

enum tBalanceMenuType { WonStage, PassedFloor, PassedTenthFloor, LostTower, WonArena, WonGuildBattle };
enum tBalanceMenuBtnTag { RankButton, ParadeButton, ContinueButton, EmbattleButton, ReliveButton, ExitButton };

// What a floor of the tower has given, beside the buttons. Shared pictures show no more than three of it.
class FloorRewards : public eng::Node {
public:
  virtual eng::Ref<eng::Node> firstThree() const = 0; // in the same place; none when there are no more
};

class KBalanceMenu : public eng::Node, public KBanlanceAlertDelegate {
public:
  // Score and the new level count after a won stage: there they enter the ranking of friends.
  static eng::Ref<KBalanceMenu> create(int score, int level, tBalanceMenuType type) {
    return eng::make<KBalanceMenu>(score, level, type);
  }
  KBalanceMenu(int score, int level, tBalanceMenuType type);
  void setDelegate(eng::Listener<KBalanceMenuDelegate> delegate) { delegate_.set(delegate); }

  static constexpr int RewardsTag = 13; // of the FloorRewards
  bool locked = false;                  // all buttons but sharing do nothing
  int towerFloor = 0;                   // for the text of a shared picture
  eng::Weak<eng::Node> hiddenShade;     // what darkens the battle, and shared pictures go without

  void callback_rankAlert();                             // opens the ranking
  void callback_paradeAlert(const KFriendModel& passed); // offers to tell him

private:
  void addRankUpTitle();
  void rankUpAnimation();
  void initMenu();
  void addBtn(tBalanceMenuBtnTag button, float x);
  void btnCallback(tBalanceMenuBtnTag button);
  int risen() const { return oldRank_ - newRank_; }
  eng::Ref<LTableViewCell> rankRow(int index);
  void eixtBalanceAlert(KBanlanceAlert*) override;
  std::string shareText() const;
  void share(const std::string& text, bool withRanking);
  eng::Ref<eng::Node> watermark() const;

  const tBalanceMenuType type_;
  const int score_;
  int oldRank_ = 1, newRank_ = 1;
  std::vector<eng::Sheet> sheets_;
  eng::Node* buttons_;
  eng::Listeners<KBalanceMenuDelegate, 1> delegate_;
  Friends ranked_; // as they stood when the ranking was opened
  eng::Weak<KBanlanceAlert> ranking_;
};
