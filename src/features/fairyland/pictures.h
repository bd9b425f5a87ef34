#pragma once
#include "ui/held_sheet.h"

// The pictures of the fairyland, for its screens to derive from.
struct FairylandPictures : HeldSheet {
  FairylandPictures() : HeldSheet("fairyland.plist") {}
  const eng::Sheet panels{"pushTowerShop.plist"};
};
