#pragma once
// Leads the player through the tower: each screen, and each battle, only says where he wants to go. The table in
// controller.cpp tells what the server is asked on the way, and what follows.
//
//   ZPushTowerManager::getInstance()->openBeginInterface(); // the tower's first screen, from everywhere
#include "engine/scene/stage.h"
#include "support/single.h"
#include "support/systems.h"
#include "tower/run.h"

inline constexpr char towerRenewed[] = "tower renewed"; // a notice: the run was asked for anew

class ZPushTowerManager : public eng::Object {
public:
  static ZPushTowerManager* getInstance() { return Single<ZPushTowerManager>::share(); }
  static void destroy() { Single<ZPushTowerManager>::clean(); }
  bool init() override;
  const ZPushTowerDataModel& run() const { return *model_; }

  // Screens may say what is to follow in their case. Nothing happens while he is on a way already.
  using Then = eng::Call<void()>;
  void lookAround(Then then = {});               // how far he has come
  void bringUnseen();                            // the battle whose answer was lost, if there is one
  void selectedBasicBuff(zPTBuffType blessing);  // then the floors ahead
  void beginInterfaceToNewInterface();           // from the start
  void openFormationInterface();                 // the heroes, to arrange them
  void beginToBattle(const Fields& lineUp);      // as they stand there
  void jumpStageInterface(int floor, Then then); // with what the floors between have given
  void lookAhead(Then then);                     // at the next ten floors
  void requestOffers(Then then);                 // of the shop
  void buyNewBuff(int offer, Then then = {});    // from 1 on
  void requestRankInfo(Then then);
  void openBeginInterface();
  static void serveBattles(); // fills battleHooks

private:
  struct Way;
  struct Ways;
  void go(const Way& way, const Fields& first = {}, Then then = {});
  void ask(const Way& way, size_t next, const Fields& fields, const Then& then);
  void refuse(ZPushTowerDataModel::Question question, int code);
  void cannotPay();

  // Where ways end.
  void openBasicBuffInterface();
  void goUp();
  void stay() {}
  void showFloors();
  void showHeroes();
  void openShop();
  void enterBattle();
  void bringEnemies();
  void bringHeroes();
  void count();
  void leaveShop();
  void takeRewards();
  void askRevival();
  void standUp();
  void renew();

  // From battles.
  void battleFinishedToNextStep();
  void battleToNext();
  void battleToFormationInterface();
  void cancelResurgence();
  void openBuffShopInterface();
  bool isAutomatic() const;
  bool isAtTop();
  void showFloor(BattleInitInfo& battle) const;

  eng::Ref<ZPushTowerDataModel> model_;
  eng::Weak<eng::Node> shop_;               // waits for him to buy something
  bool shopped_ = false, rewarded_ = false; // since the last floor
  bool revived_ = false;                    // his heroes, and he has not seen them fight yet
  bool busy_ = false;                       // on a way
  eng::Ticker later_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { renew(); }};
};
