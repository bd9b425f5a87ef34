#pragma once
#include "navigation/tab_hub.h"

// Rewards that came by mail, messages about battles, and the letters of the guild.
class KMailBoxLayer : public TabHub {
public:
  enum tMailBoxLayerTabType { Rewards, Messages, Guild };
  explicit KMailBoxLayer(int tab = Rewards);
};
