#pragma once
// One of the shop's goods, as a row of its list. A tap on the button counts as one on the row; the goods are its
// picture.
#include "shop/gift_packs.h"
#include "ui/table_cell.h"

class LPeckGiftsCell : public LTableViewCell {
public:
  LPeckGiftsCell(const LPeckGiftsInfo& goods, const LPeckGiftsUserInfo& state, bool sells);

private:
  void addPrice(const LPeckGiftsInfo& goods, const LPeckGiftsUserInfo& state);
  void addLimits(const LPeckGiftsUserInfo& state, int leftToday);
  void setNoClickEffect() override {} // only the button takes taps
};
