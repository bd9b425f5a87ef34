#pragma once
#include "engine/draw/sheet.h"

// Holds the pictures of the fairyland. Its screens derive from this first, so that they are there for their titles,
// too.
struct FairylandPictures {
  const eng::Sheet pictures{"fairyland.plist"}, panels{"pushTowerShop.plist"};
};
