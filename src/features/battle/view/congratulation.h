#pragma once
#include "ui/dialog.h"

// A golden box that congratulates; its caller adds the rest.
class KCongratulateAlert : public KBanlanceAlert {
public:
  static eng::Ref<KCongratulateAlert> create(eng::Size size) { return eng::make<KCongratulateAlert>(size); }
  explicit KCongratulateAlert(eng::Size size);
};
