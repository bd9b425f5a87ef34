#pragma once
// A talent as a button with its level, bright when the player meets what the next one needs. It opens the talent.
#include "ui/buttons.h"

class LSkillShow;

class MTalentIcon : public LButton {
public:
  explicit MTalentIcon(int talent);
  void reload();

private:
  const int talent_;
  LSkillShow* icon_;
};
