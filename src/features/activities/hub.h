#pragma once
#include "navigation/tab_hub.h"

// What there is to do and to get: events, the tasks of the day, awards, invitations and news.
class JActivityLayer : public TabHub {
public:
  explicit JActivityLayer(int tab = 0);
};
