#pragma once
// What those on the field ask of whoever runs their battle, and what they tell him.
#include "engine/scene/node.h"

#include <string>

class BattleCardNode;
class YBattleUI;

class BattleLaw {
public:
  virtual YBattleUI* getBattleUI() const = 0;    // none before it is built
  virtual eng::Node* getUiShowLayer() const = 0; // above the formations: figures rise there
  virtual BattleCardNode* getBattleCardNode(int color, const std::string& id) const = 0; // none when it is not there

  virtual void parseNextMessage() = 0;        // a turn is over, with all that it brought
  virtual void changeFormationFinished() = 0; // for one soldier
  virtual void selfShowFinishedNotify() = 0;
  virtual void enemyShowFinishedNotify() = 0;
  virtual void selfReviveFinishedNotify() = 0;
  virtual void gotoEmbattleFinishedNotify() = 0;
  virtual void addDamageScore(int damage) = 0; // dealt to the enemy
  virtual void addCardScore(int score) = 0;    // of a card that has survived

protected:
  ~BattleLaw() = default;
};
