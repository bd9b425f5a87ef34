#pragma once
// A pet that the shop offers, as a row of its list. A tap on the button counts as one on the row; the pet is its
// picture.
#include "data/combinations.h"
#include "ui/table_cell.h"

class YPetStoreCell : public LTableViewCell {
public:
  explicit YPetStoreCell(const YPetInfo& offer);

private:
  void setNoClickEffect() override {} // only the button takes taps
};
