#pragma once
// One of the adventures of the fairyland in a pop-up: a strong enemy, a task, or the mystery trader with his goods.
#include "engine/scene/node.h"
#include "fairyland/exploration.h"
#include "fairyland/pictures.h"
#include "support/systems.h"

class LMenu;
class YTaskInfo;

class PAdventureAlertView : FairylandPictures, public eng::Modal, public FairylandNotification {
public:
  enum End {
    Closed,
    Left, // for another screen
    Over, // the adventure has ended
  };
  using Told = eng::Call<void(End end)>; // before it goes
  PAdventureAlertView(TOLLGATETYPE kind, Told told);
  void onExit() override;

private:
  void leave(End end, const eng::Call<void()>& then = {});
  void fairylandNotification() override; // its time may be up
  eng::Node* addButton(const char* caption, eng::Vec at, eng::Call<void()> tapped);
  eng::Node* addPanel(int place); // from the top
  void addText(const std::string& text);
  void offerDiamonds();

  void askContent();

  // The task
  void showTask(bool failed, const Fields& answer);
  void addTaskButtons(const YTaskInfo& task, int progress);
  void taskFinished(int code);
  void giveUpTask();

  // The trader
  void showGoods(bool failed, const Fields& answer);
  void addGoods(int place, int id, bool sold);
  void buy(int goods, eng::Weak<LMenu> button);
  void sendAway();

  const TOLLGATETYPE kind_;
  Told told_; // empty once it has been called
  eng::Node *middle_, *foot_, *panels_;
  int goodsLeft_ = 0;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askContent(); }};
};
