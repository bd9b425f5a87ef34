#pragma once
// The player's level and experience, and what a level opens.
#include "support/notifier.h"
#include "support/property.h"
#include "support/single.h"

#include <string_view>

class KExpLevelSystemNotification {
public:
  virtual ~KExpLevelSystemNotification() = default;
  virtual void expPercentNotification() = 0;
  virtual void levelNotification() = 0;
};

class KExpLevelSystem : public eng::Object, public Notifier<KExpLevelSystemNotification> {
public:
  SINGLETON(KExpLevelSystem)

  int getLevel() const { return level_; }
  void setLevel(int level); // listeners are told each time

  // Totals over the whole game: the player's, and those at which this level and the next one begin.
  void setExp(int total, int levelStart, int nextLevelStart);
  void addExp(int amount); // up to the next level, which only the server gives
  PROP(int, CurrTotalExp)
  PROP(int, CurrLevelTotalExp)
  PROP(int, NextLevelTotalExp)

  // What a bar shows: the experience within the level, and how much the level holds.
  int getCurrExp() const;
  int getCurrExpMaxLimit() const;

private:
  int level_ = 0;
};

// The level that opens a feature, by its key in the configuration; 0 for an unknown key, below 0 for one that stays
// shut.
int levelOpenClass(std::string_view key);
bool isOpenForPlayer(std::string_view key);
