#pragma once
#include "forge/strengthen_kinds.h"
#include "player/equipment_requests.h"

// Tells what a strengthening has brought: the levels, and what each attribute has gained by which kind of strokes.
class TMultStrengthenSucceedView : public TCommonAlertView {
public:
  TMultStrengthenSucceedView(eStrengthenType kind, EquipStrengthened done, eng::Call<void()> read)
      : kind_(kind), done_(std::move(done)), read_(std::move(read)) {}

private:
  bool initView() override;
  const eStrengthenType kind_;
  const EquipStrengthened done_;
  const eng::Call<void()> read_;
};
