#pragma once
// What one kind of battle does in its own way: its look, how the sides come in, how it ends and where it leads. As it
// stands here, it looks like a battle between players, and leads home. Each kind derives its own, and has a row beside
// its code:
//
//   static const BattleMode::Row<TowerMode> row(TowerBattle);
//
// What features have to do for their battles goes through hooks.h.
#include "battle/replay/set_up.h"
#include "battle/view/balance_menu.h"
#include "battle/view/battle_ui.h"
#include "support/systems.h"

#include <functional>
#include <map>

class BattleFieldShow;
class BattleLawController;
namespace battle {
class FinishedEvent;
class InitEvent;
} // namespace battle

class BattleMode : public eng::Object, public KBalanceMenuDelegate {
public:
  template <class Mode> struct Row {
    explicit Row(int type) {
      rows()[type] = [] { return eng::make<Mode>(); };
    }
  };
  static eng::Ref<BattleMode> of(int type, BattleLawController* battle); // none for what is no kind of battle

  // The opening.
  virtual void showField(BattleFieldShow& field, const battle::InitEvent& opening, eng::Node* below, eng::Node* above);
  virtual eng::Ref<YBattleUI> createHud();                                   // before it builds itself,
  virtual void hudReady() {}                                                 // and after
  virtual const char* timeLimit() const { return "stage"; }                  // in the configuration
  virtual const char* music() const { return "audio/zhandoubeijing%d.mp3"; } // 1 or 2

  // Waves, counted from 0. A side that is not new keeps its cards.
  virtual bool bringsRed(int wave) const { return wave == 0; }
  virtual bool bringsBlue(int) const { return true; }
  virtual void enter(); // lets those who are new come in, the player's side first
  virtual void selfShown();
  virtual void enemyShown();                        // reads on
  virtual bool hasBossWave() const { return true; } // the third one
  virtual void damaged(int damage);                 // the enemy
  virtual void nextWave();                          // reads on, at once or when the own side has walked there

  // The end.
  virtual void finished(const battle::FinishedEvent& event);
  virtual void cutShort();           // the record ends without that event
  virtual void showBanner(bool win); // which asks for the settlement when it is over
  virtual void settle();             // asks the server what the battle has brought, and leads out of it
  virtual void jump();               // the button that skips the rest

  // The latest battle tells the player so, and settles anew with his next touch, unless its menu is open.
  static void unanswered();

  // Of the tower: the button that lets it go on by itself, and the own side's way back to the formation screen.
  virtual void openAuto() {}
  virtual void closeAuto() {}
  virtual void walkedBack() {}

protected:
  BattleInitInfo& about() const;
  void finishWithSurvivors(const battle::FinishedEvent& event); // those of a victory give score before the banner
  void showBanner(bool win, int mode, int kills = 0);           // see YBattleUI::Mode

  // A settlement that stays unanswered is asked for again by the next touch, or when the line is back. Of one that is
  // refused or cannot be read, the player is told, and goes home.
  void request(int command, const Fields& fields = {});
  Fields told(const Fields& usual) const; // unless this device has more to tell of the battle
  static int now();                       // as these requests tell the time
  virtual bool settled(int /*code*/, const Fields& /*answer*/) { return false; } // whether it could be read
  virtual const char* refusal() const { return "A-148"; }

  void openMenu(tBalanceMenuType type, int level = 0); // in place of the one that is open
  eng::Weak<KBalanceMenu> menu;
  BattleLawController* battle = nullptr; // which owns it

private:
  static std::map<int, std::function<eng::Ref<BattleMode>()>>& rows();
  void hear(bool failed, const Fields& answer);
  void lineIsBack();

  bool unanswered_ = false;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { lineIsBack(); }};
};
