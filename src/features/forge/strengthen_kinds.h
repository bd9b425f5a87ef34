#pragma once
// How the smith strikes: by chance, or surely twice or three times as well for a higher price.
#include "ui/alert_views.h"

#include <array>

class KEquipInfo;
class LButton;

enum eStrengthenType { NormalStrengthen = 1, CritStrengthen, PerfectStrengthen };
int costLevel(const KEquipInfo& equip, eStrengthenType kind); // the column of the cost table that prices it

// Asks for one of the three.
class TEquipStrengthenMode : public TCommonAlertView {
public:
  using Chosen = eng::Call<void(eStrengthenType)>;
  explicit TEquipStrengthenMode(Chosen chosen) : chosen_(std::move(chosen)) {}

protected:
  bool initView() override;
  virtual void describe(LButton* button, eStrengthenType kind);
  virtual const char* refusal(eStrengthenType) const { return nullptr; } // why the player cannot have it
  virtual void choose(eStrengthenType kind);

private:
  const Chosen chosen_;
};

// The same, with the prices of one level.
class TEquipStrengthenType : public TEquipStrengthenMode {
public:
  TEquipStrengthenType(const KEquipInfo& equip, int level, Chosen chosen);

private:
  void describe(LButton* button, eStrengthenType kind) override;
  const char* refusal(eStrengthenType kind) const override;
  void choose(eStrengthenType kind) override;

  struct Price {
    int coins = 0, smelt = 0;
    bool coinsSuffice = true, smeltSuffices = true; // when the dialog opened
  };
  std::array<Price, 3> prices_;
};
