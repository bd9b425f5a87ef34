#pragma once
// What one kind of battle does in its own way: its look, how sides come in, how it ends and what follows. A feature
// derives its own and hooks it in beside its code:
//
//   static const BattleMode::Row<TowerMode> row(TowerBattle);
//
// Kinds without a row are fought like battles between players, and then lead home.
#include "engine/core/object.h"

#include <functional>
#include <map>
#include <string>

class BattleFieldShow;
class BattleInitInfo;
class BattleLawController;
class YBattleUI;
namespace battle {
class FinishedEvent;
class InitEvent;
} // namespace battle

class BattleMode : public eng::Object {
public:
  template <class Mode> struct Row {
    explicit Row(int type) {
      rows()[type] = [] { return eng::make<Mode>(); };
    }
  };
  static eng::Ref<BattleMode> of(int type, BattleLawController* battle); // none for what is no kind of battle

  // The opening.
  virtual eng::Ref<YBattleUI> createHud(); // before it builds itself
  virtual void hudReady() {}               // buttons of its own
  virtual void showField(BattleFieldShow& field, const battle::InitEvent& opening);
  virtual const char* timeLimit() const { return "stage"; }
  virtual std::string music() const;

  // Waves, counted from 0. The red side stays as long as it is not new.
  virtual bool bringsRed(int wave) const { return wave == 0; }
  virtual bool bringsBlue(int) const { return true; }
  virtual void enter(int wave); // lets the sides come in
  virtual void redShown();      // the side that came in first is there; the other follows
  virtual void blueShown();     // reads on
  virtual bool hasBossWave() const { return true; }
  virtual void nextWave(); // reads on, at once or when the sides have walked there
  virtual void damaged(int damage);

  // The end.
  virtual void finished(const battle::FinishedEvent& event); // shows it
  virtual void cut();                                        // the record ends without it
  virtual int stars() const { return -1; }                   // see YBattleUI::balanceAnimation
  virtual int kills() const { return 0; }
  virtual void settle();  // asks the server for what the battle has brought, and leads out of it
  virtual void touched(); // after the end
  virtual void jump();    // the button that skips the rest
  virtual void menu(int type, int button) { (void)type, (void)button; } // of the end menu

  // The tower's button that goes on by itself, and its way back to the formation screen.
  virtual void openAuto() {}
  virtual void closeAuto() {}
  virtual void walkedBack() {}

protected:
  BattleInitInfo& about() const;
  BattleLawController* battle = nullptr;

private:
  static std::map<int, std::function<eng::Ref<BattleMode>()>>& rows();
};
