#pragma once
#include "support/single.h"

// Tells that a data table is missing, once. Its button has the tables loaded again from their first version on.
class KDataVersionAlert : public eng::Object {
public:
  SINGLETON(KDataVersionAlert)
  bool init() override;

private:
  void show();
  void needUpdate();
};
